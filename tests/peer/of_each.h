// What the servers keep of each player until their end, so that the next one who logs in finds none of it:
//
//   const OfEach letters(world, Letters(world));
//   letters->read(id);  // those of whoever is logged in
//
// A T that counts by the day has `beginDay`, which is called when a new one has begun.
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
  OfEach(const World& world, T first)
      : all_(std::make_shared<All>(All{world, std::move(first), world.day, {}})) {}

  T& operator*() const {
    if constexpr (requires(T own) { own.beginDay(); })
      if (std::exchange(all_->day, all_->world.day) != all_->world.day)
        for (auto& [id, own] : all_->own) own.beginDay();
    return all_->own.try_emplace(all_->world.userId, all_->first).first->second;
  }
  T* operator->() const { return &**this; }

 private:
  struct All {
    const World& world;
    const T first;
    int day;
    std::map<int, T> own;  // by user id
  };
  std::shared_ptr<All> all_;
};

}  // namespace peer
