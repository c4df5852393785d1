// What the servers keep of each player until their end, so that the next one who logs in finds none of it:
//
//   const OfEach letters(world, Letters(world));
//   letters->read(id);  // those of whoever is logged in
#pragma once

#include <map>
#include <memory>
#include <utility>

#include "tests/peer/world.h"

namespace peer {

template <class T>
class OfEach {
 public:
  // Every player begins with a copy of `first`.
  OfEach(const World& world, T first) : all_(std::make_shared<All>(All{world, std::move(first), {}})) {}

  T& operator*() const { return all_->own.try_emplace(all_->world.userId, all_->first).first->second; }
  T* operator->() const { return &**this; }

 private:
  struct All {
    const World& world;
    const T first;
    std::map<int, T> own;  // by user id
  };
  std::shared_ptr<All> all_;
};

}  // namespace peer
