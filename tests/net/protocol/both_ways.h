// Compares a record with the bytes that it should travel as, going out and coming in.
#pragma once

#include <gtest/gtest.h>

#include "tests/net/protocol/codec_bytes.h"

inline Bytes goods(int type, int number) {
  return Bytes().record(Bytes().i16(type).i32(number));
}

inline Bytes repeated(int times, const Bytes& element) {
  Bytes all;
  for (int i = 0; i < times; ++i) all.raw(element);
  return all;
}

template <class Record>
void expectBothWays(int id, const Record& record, const Bytes& bytes) {
  const std::string& expected = bytes;
  EXPECT_EQ(bodyOf(id, record), expected) << std::hex << id;
  EXPECT_EQ(bodyOf(id, received<Record>(id, bytes)), expected) << std::hex << id;
}
