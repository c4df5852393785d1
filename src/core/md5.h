// MD5 digests: of downloaded files, passwords and the tables that the server compares.
#pragma once

#include <array>
#include <cstdint>
#include <cstdio>
#include <string>
#include <string_view>

class CMD5 {
 public:
  using Digest = std::array<uint8_t, 16>;

  CMD5() = default;                // all zeros
  explicit CMD5(std::FILE* file);  // from its current position to its end
  explicit CMD5(std::string_view bytes) { GenerateMD5(bytes.data(), bytes.size()); }

  void GenerateMD5(const void* bytes, size_t length);

  const Digest& digest() const { return digest_; }
  std::string getMd5Value() const;                 // 32 lower-case hex digits
  void getMd5Value(char* out, int outSize) const;  // needs room for 33 bytes

 private:
  Digest digest_{};
};

// Two lower-case digits a byte and a closing zero; an empty text when `out` is too small.
void Bin2Hex(char* out, int outSize, const uint8_t* bytes, int count);
int Hex2Bin(char digit);  // 0 for what is no hex digit
