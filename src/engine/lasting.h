// State of the whole process that is never destroyed: what is released at exit may still call the layer.
#pragma once

#include <cstddef>
#include <memory>

namespace engine {

template <class T>
T& lasting() {
  alignas(T) static std::byte room[sizeof(T)];
  static T* const object = std::construct_at(reinterpret_cast<T*>(room));
  return *object;
}

}  // namespace engine
