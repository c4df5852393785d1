// The tasks that a player takes from room to room: a chain for newcomers, and those of the day.
#pragma once

#include <functional>
#include <vector>

#include "net/protocol/tasks.h"
#include "tests/peer/fishing/shots.h"
#include "tests/peer/world.h"

namespace peer {

class PlayerTasks {
 public:
  enum Goal : int {  // as the client knows them
    kCatchAny = 3,
    kSpinWheel = 5,
    kPlayPrix = 8,
    kCatchKind = 14,
    kPlayChallenge = 16,
    kComeBack = 20
  };

  explicit PlayerTasks(World& world);
  void beginDay();

  mtPtclHallTaskList_resp list(const mtPtclHallTaskList_invoke& request) const;
  mtPtclHallTaskRewards_resp reward(int taskId);
  mtPtclHallActivityInfo_resp activity() const { return activity_; }
  mtPtclHallActivityRewards_resp open(int boxId);
  void count(const std::vector<Catch>& caught);  // by the player
  void count(Goal reached);                      // once more

  std::function<void(const mtPtclHallTaskSchedule_bc&)> progressed;
  std::function<void(const mtPtclHallTaskFinished_bc&)> finished;

 private:
  enum Type : int { kNewcomer = 1, kDaily = 2 };
  struct Task {
    Type type;
    mtHallTaskListItem item;
  };

  bool isCurrent(const Task& task) const;  // of the newcomers' chain only one is under way
  template <class F>
  void add(F more);  // by how much each has come on
  template <class Reply, class Item>
  void give(const Item& item, Reply& reply);

  World& world_;
  std::vector<Task> tasks_;
  mtPtclHallActivityInfo_resp activity_;
};

}  // namespace peer
