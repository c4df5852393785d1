// The tasks of the day, a row each: what is to be done, how far it is, and the reward.
#pragma once

#include <memory>
#include <vector>

#include "net/protocol/tasks.h"
#include "ui/kit/list_filler.h"

class TaskList {
 public:
  void take(engine::Node* layout);

  void put(const mtPtclHallTaskList_resp& page);  // tasks that are there already are changed
  void claimed(int taskId);
  const mtHallTaskListItem* find(int taskId) const;
  const mtHallTaskListItem* taskOf(const engine::Node& button) const;  // that lies in its row
  bool hasCompleteTask() const;
  bool isEmpty() const { return rows_.empty(); }

 private:
  struct Row {
    mtHallTaskListItem task;
    std::shared_ptr<engine::Node> node;
  };
  void put(const mtHallTaskListItem& task);
  void sort();

  ListFiller filler_;
  std::vector<Row> rows_;  // as they stand in the list
};
