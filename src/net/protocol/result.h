// What the server's replies carry in `sResult`.
#pragma once

#include <cstdint>

enum Result : std::int16_t {
#define RESULT(code, name) name = code,
#include "net/protocol/results.def"
#undef RESULT
};
