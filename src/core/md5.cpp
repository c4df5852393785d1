/*
 * Computes MD5 digests of a file or of bytes in memory and converts between bytes and hex digits.
 * A Sum collects input in a block of 64 bytes and mixes each full block into its four state words;
 * finish() pads the rest and reads the digest from them. CMD5 makes a new Sum for each digest and
 * keeps only the result.
 */
#include "core/md5.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

namespace {

// The message digest of RFC 1321, block by block.
class Sum {
 public:
  void add(const uint8_t* bytes, size_t length) {
    size_ += length;
    while (length > 0) {
      const size_t part = std::min(length, sizeof block_ - filled_);
      std::memcpy(block_ + filled_, bytes, part);
      filled_ += part;
      bytes += part;
      length -= part;
      if (filled_ == sizeof block_) process();
    }
  }

  CMD5::Digest finish() {
    // Taken before the padding, because add() counts those bytes too.
    const uint64_t bits = size_ * 8;
    const uint8_t end = 0x80, zero = 0;
    // Three bytes of input get 0x80 and 52 zeros to reach 56, and the length fills the block to
    // 64. With 60 bytes, the padding first completes that block and runs on into another.
    add(&end, 1);
    while (filled_ != 56) add(&zero, 1);
    uint8_t size[8];
    // Lowest byte first, so 24 bits are stored as 0x18 and seven zeros.
    for (int i = 0; i < 8; ++i) size[i] = static_cast<uint8_t>(bits >> 8 * i);
    add(size, sizeof size);
    CMD5::Digest digest;
    for (size_t i = 0; i < digest.size(); ++i) digest[i] = static_cast<uint8_t>(state_[i / 4] >> i % 4 * 8);
    return digest;
  }

 private:
  void process() {
    static constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    static const auto kSines = [] {
      std::array<uint32_t, 64> sines;
      for (int i = 0; i < 64; ++i)
        sines[i] = static_cast<uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
      return sines;
    }();
    // Copies, as the old state is added to the result after the 64 steps.
    auto [a, b, c, d] = state_;
    for (unsigned i = 0; i < 64; ++i) {
      uint32_t mixed;
      unsigned word;
      switch (i / 16) {
        case 0:
          mixed = (b & c) | (~b & d), word = i;
          break;
        case 1:
          mixed = (d & b) | (~d & c), word = 5 * i + 1;
          break;
        case 2:
          mixed = b ^ c ^ d, word = 3 * i + 5;
          break;
        default:
          mixed = c ^ (b | ~d), word = 7 * i;
      }
      const uint32_t turned = std::rotl(a + mixed + kSines[i] + input(word % 16), kTurns[i / 16][i % 4]);
      a = d, d = c, c = b, b += turned;
    }
    state_ = {state_[0] + a, state_[1] + b, state_[2] + c, state_[3] + d};
    filled_ = 0;
  }

  uint32_t input(unsigned word) const {
    const uint8_t* b = block_ + word * 4;
    // Built from single bytes, so the byte order of the machine doesn't matter; the cast keeps the
    // top byte from being shifted into the sign of an int.
    return b[0] | b[1] << 8 | b[2] << 16 | static_cast<uint32_t>(b[3]) << 24;
  }

  std::array<uint32_t, 4> state_ = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  uint64_t size_ = 0;
  uint8_t block_[64];
  size_t filled_ = 0;
};

}  // namespace

CMD5::CMD5(std::FILE* file) {
  // The digest then stays all zeros.
  if (!file) return;
  Sum sum;
  uint8_t block[1024];
  while (const size_t count = std::fread(block, 1, sizeof block, file)) sum.add(block, count);
  digest_ = sum.finish();
}

void CMD5::GenerateMD5(const void* bytes, size_t length) {
  Sum sum;
  sum.add(static_cast<const uint8_t*>(bytes), length);
  digest_ = sum.finish();
}

std::string CMD5::getMd5Value() const {
  char text[33];
  getMd5Value(text, sizeof text);
  return text;
}

void CMD5::getMd5Value(char* out, int outSize) const {
  Bin2Hex(out, outSize, digest_.data(), static_cast<int>(digest_.size()));
}

void Bin2Hex(char* out, int outSize, const uint8_t* bytes, int count) {
  if (!out || outSize <= 0) return;
  // Leaves room for the zero: 16 bytes need an outSize of 33, where 16 < 17 holds, while 32 gives
  // 16 < 16 and an empty text.
  if (bytes && count >= 0 && count < (outSize + 1) / 2)
    for (; count > 0; --count, ++bytes) {
      *out++ = "0123456789abcdef"[*bytes >> 4];
      *out++ = "0123456789abcdef"[*bytes & 15];
    }
  *out = '\0';
}

int Hex2Bin(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
  if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
  return 0;
}
