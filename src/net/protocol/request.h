// Requests that are their header alone.
#pragma once

#include <cstdint>

enum class Request : std::uint16_t {
#define REQUEST(id, name) name = id,
#include "net/protocol/requests.def"
#undef REQUEST
};
