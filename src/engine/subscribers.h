// Listeners of one kind with the owners they end with.
// Any of them may add and remove others while it is told.
#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/owner.h"

namespace engine {

template <class F>
class Subscribers {
 public:
  class Entry {
   public:
    Entry(const Owner& owner, F f) : f(std::move(f)), life_(owner.life()) {
      const auto mark = life_.lock();
      untilLeaving_ = mark && mark->entering;
      stay_ = mark ? mark->stay : 0;
    }
    // Removed, or its owner is gone, or what its enter hook began has ended with its leaving.
    bool isOver() const {
      const auto mark = life_.lock();
      return removed_ || !mark || (untilLeaving_ && mark->stay != stay_);
    }
    bool hears() const { return !isOver() && !life_.lock()->removed; }
    // Hears, and is no node outside the running scene.
    bool isAwake() const { return hears() && !life_.lock()->resting; }
    bool belongsTo(const Owner& owner) const { return life_.lock() == owner.life().lock(); }
    const std::weak_ptr<LifeMark>& life() const { return life_; }

    F f;

   private:
    friend class Subscribers;
    std::weak_ptr<LifeMark> life_;
    unsigned stay_;
    bool untilLeaving_, removed_ = false;
  };
  using List = std::vector<std::shared_ptr<Entry>>;

  void add(const Owner& owner, F f) {
    if (entries_.size() >= roomy_) {
      dropWhere([](const Entry& entry) { return entry.isOver(); });
      roomy_ = std::max<size_t>(16, 2 * entries_.size());
    }
    entries_.push_back(std::make_shared<Entry>(owner, std::move(f)));
  }
  void remove(const Owner& owner) {
    dropWhere([&](const Entry& entry) { return entry.belongsTo(owner); });
  }
  void clear() {
    dropWhere([](const Entry&) { return true; });
  }
  // Those there are now, in order of subscribing; ask each whether it still hears before telling it.
  List now() const { return entries_; }

 private:
  template <class Condition>
  void dropWhere(Condition condition) {
    const auto kept = std::stable_partition(entries_.begin(), entries_.end(),
                                            [&](const auto& entry) { return !condition(*entry); });
    // Released last: what a function holds may remove others.
    const List dropped(std::make_move_iterator(kept), std::make_move_iterator(entries_.end()));
    entries_.erase(kept, entries_.end());
    for (const auto& entry : dropped) entry->removed_ = true;
  }

  List entries_;
  size_t roomy_ = 16;
};

}  // namespace engine
