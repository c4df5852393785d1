// Turns messages into packets and back.
//
// A record is a plain struct, its members in their order in memory, and one function template that lists them
// in the order of the wire. That list reads and writes, on the client and on the server:
//
//   struct mtPtclClownRankItem {
//     char pcNickName[64];
//     std::int64_t llScore;
//     std::int32_t iUserId;
//     std::uint8_t ucVipLevel;
//     std::uint8_t ucNum;
//     mtGoodsVal kRewards[4];
//   };
//   template <class Wire>
//   void fields(Wire& wire, mtPtclClownRankItem& r) {
//     wire(r.pcNickName, r.llScore, r.ucVipLevel, r.iUserId);
//     wire.counted(r.ucNum, r.kRewards);
//   }
//
// The type of a member decides how it travels:
//   integer            little-endian in its own width
//   char[N]            a text: length, bytes. wire.block(text) sends all N bytes instead, without a length
//   integer[N]         one raw block
//   record             framed by its length; without one after
//                        template <> inline constexpr bool kFramed<mtTaskItem> = false;
//   record[N], x[M][N] one after another
//
// Lists follow one rule. What comes in: a negative count is 0, the array's capacity is kept, the rest is read
// and dropped, and the count member holds the number kept. What goes out: the count is lowered first.
//   wire.counted(r.ucNum, r.kItem);            count, then elements
//   const auto n = wire.count(r.ucNum, r.kA, r.kB);    count now (pass every array that shares it), …
//   wire(r.between);
//   wire.list(n, r.kA); wire.list(n, r.kB);    … elements later, one array after the other
//   wire.list(n, r.kA, r.kB);                  or in turn: kA[0], kB[0], kA[1], kB[1], …
//
// Conditions are ordinary C++ on members already listed, on wire.version() (0: the older layout) and
// wire.id(). wire.recordLeft() and wire.textLeft() tell whether an older peer ended its record early; a
// writer has no end. wire.reading() is for the rare list whose two directions differ.
//
// A record's message is one line in the table of its group (table.h).
#pragma once

#include <cstddef>
#include <type_traits>

#include "net/protocol/message.h"

template <class Record>
inline constexpr bool kFramed = true;

namespace wire {

class Reading {
 public:
  Reading(mtInputStream& stream, const mtPtclHeader& header)
      : stream_(stream), header_(header), recordEnd_(stream.getPos() + stream.bytesLeft()) {}

  static constexpr bool reading() { return true; }
  int version() const { return header_.ucVersion; }
  int id() const { return header_.lPtclId; }
  int recordLeft() const { return recordEnd_ - stream_.getPos(); }
  bool textLeft() const;

 protected:
  struct Frame {
    int start;
    int outerEnd;
  };
  Frame beginRecord();
  void endRecord(Frame frame);
  int position() const { return stream_.getPos(); }
  void number(void* value, int width);
  void text(char* value, int capacity) { stream_.readString(value, capacity); }
  void raw(void* value, int bytes);
  void drop(std::uint32_t elements, int width);

 private:
  mtInputStream& stream_;
  mtPtclHeader header_;
  int recordEnd_;
};

class Writing {
 public:
  Writing(mtOutputStream& stream, const mtPtclHeader& header) : stream_(stream), header_(header) {}

  static constexpr bool reading() { return false; }
  int version() const { return header_.ucVersion; }
  int id() const { return header_.lPtclId; }
  int recordLeft() const { return kPacketCapacity; }
  bool textLeft() const { return true; }

 protected:
  struct Frame {
    int start;
  };
  Frame beginRecord();
  void endRecord(Frame frame);
  void number(const void* value, int width) { raw(value, width); }
  void text(const char* value, int capacity) { stream_.writeString(value, capacity); }
  void raw(const void* value, int bytes);

 private:
  mtOutputStream& stream_;
  mtPtclHeader header_;
};

template <class Way>
class Codec : public Way {
 public:
  using Way::Way;

  template <class... Field>
  void operator()(Field&... field) {
    (one(field), ...);
  }

  // A text that fills its block; the last byte is always 0.
  template <std::size_t N>
  void block(char (&text)[N]) {
    if (!Way::reading()) text[N - 1] = 0;
    this->raw(text, N);
    text[N - 1] = 0;
  }

  // The number announced, which `list` wants.
  template <class Number, class... Array>
  std::uint32_t count(Number& number, const Array&...) {
    constexpr std::uint32_t capacity = std::min({std::uint32_t{std::extent_v<Array>}...});
    if (Way::reading()) one(number);
    const std::uint32_t announced = number > 0 ? static_cast<std::uint32_t>(number) : 0;
    number = static_cast<Number>(std::min(announced, capacity));
    if (Way::reading()) return announced;
    one(number);
    return static_cast<std::uint32_t>(number);
  }

  template <std::size_t N, class... Element>
  void list(std::uint32_t announced, Element (&... array)[N]) {
    const std::uint32_t kept = std::min(announced, std::uint32_t{N});
    if constexpr (sizeof...(Element) == 1 && (std::is_integral_v<Element> && ...)) {
      (this->raw(array, static_cast<int>(kept * sizeof(Element))), ...);
      if constexpr (Way::reading()) (this->drop(announced - kept, sizeof(Element)), ...);
    } else {
      for (std::uint32_t i = 0; i < kept; ++i) (one(array[i]), ...);
      if constexpr (Way::reading()) dropRecords<Element...>(announced - kept);
    }
  }

  template <class Number, std::size_t N, class Element>
  void counted(Number& number, Element (&array)[N]) {
    list(count(number, array), array);
  }

 private:
  template <class Field>
  void one(Field& field) {
    if constexpr (std::is_integral_v<Field>) {
      this->number(&field, sizeof field);
    } else if constexpr (std::is_array_v<Field>) {
      several(field);
    } else if constexpr (!kFramed<Field>) {
      fields(*this, field);
    } else {
      const auto frame = this->beginRecord();
      fields(*this, field);
      this->endRecord(frame);
    }
  }

  template <class Element, std::size_t N>
  void several(Element (&array)[N]) {
    if constexpr (std::is_same_v<Element, char>) {
      this->text(array, N);
    } else if constexpr (std::is_integral_v<Element>) {
      this->raw(array, sizeof array);
    } else {
      for (Element& element : array) one(element);
    }
  }

  template <class... Element>
  void dropRecords(std::uint32_t elements) {
    for (int before = -1; elements > 0 && this->position() != before; --elements) {
      before = this->position();
      (dropOne<Element>(), ...);
    }
  }

  template <class Element>
  void dropOne() {
    Element element{};
    one(element);
  }
};

using Reader = Codec<Reading>;
using Writer = Codec<Writing>;

}  // namespace wire

// A message in memory → a packet in `out` (room for 4096 bytes). Answers its length, 0 for an id that the
// client never sends. `bytes`: how much of `msg` may be read; what its record has beyond them is sent as 0.
int mtPtclInvoke2StreamClient(char* out, const char* msg, int bytes = kPacketCapacity);

// A packet → a message in `out`, 4096 zeroed bytes. Answers 0 for an id that the client doesn't know; its
// header is there all the same.
int mtStream2PtclRespClient(char* out, const char* packet);

// The same for the other end of the connection: the server's replies and pushes out,
// the client's requests in.
int mtPtclResp2StreamServer(char* out, const char* msg, int bytes = kPacketCapacity);
int mtStream2PtclInvokeServer(char* out, const char* packet);
