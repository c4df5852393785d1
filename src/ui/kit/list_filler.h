// Fills a list row by row, so that a long one does not hold the game up. The rows are copies of the first
// item that the layout has in the list.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/scrolling.h"

// The row of that class in which a pressed widget lies; null when there is none.
template <class Row>
Row* rowOf(engine::Node& pressed) {
  for (engine::Node* node = &pressed; node; node = node->parent())
    if (auto* const row = dynamic_cast<Row*>(node)) return row;
  return nullptr;
}

// Changes the rows of a list, which stays where the player has moved it, also when they become more or fewer.
void changeInPlace(engine::List& list, const std::function<void()>& change);

class ListFiller {
 public:
  static constexpr double kAtOnce = 0;

  explicit ListFiller(double secondsPerRow = 0.01) : pace_(secondsPerRow) {}
  ListFiller(const ListFiller&) = delete;
  ListFiller& operator=(const ListFiller&) = delete;

  // Keeps the first item as the template, empties the list and takes its scroll bar off. False when the
  // layout has no such list.
  bool take(engine::Node* layout, const std::string& path);
  engine::List* list() const;  // null before that and after its end

  // `f(row, index)` fills in a copy of the template. With a class of its own for the rows
  // (`fill<MailItem>(…)`, derived from the template's class) the row takes the template's looks over.
  template <class Row = engine::Node, class F>
  void fill(int count, F f) {
    clear();
    append<Row>(count, std::move(f));
  }
  // The same for news of what is shown: the rows change at once, and the list stays where it is.
  template <class Row = engine::Node, class F>
  void refresh(int count, F f) {
    if (!list() || list()->count() == 0) return fill<Row>(count, std::move(f));
    const double pace = std::exchange(pace_, kAtOnce);
    changeInPlace(*list(), [&] { fill<Row>(count, std::move(f)); });
    pace_ = pace;
  }
  // Behind the rows that are there or still to come.
  template <class Row = engine::Node, class F>
  void append(int count, F f) {
    addRows(count, [pattern = pattern_, f = std::move(f)](int index) -> std::shared_ptr<engine::Node> {
      auto row = copy<Row>(*pattern);
      f(*row, index);
      return row;
    });
  }
  void clear();                                   // also drops the rows to come
  bool isFilling() const;                         // some are to come
  void whenFull(std::function<void()> f);         // once, after the last one; at once when none is to come
  std::shared_ptr<engine::Node> copyRow() const;  // for a row that the game places itself

 private:
  struct Queue;

  template <class Row>
  static std::shared_ptr<Row> copy(const engine::Node& pattern) {
    if constexpr (std::is_same_v<Row, engine::Node>) {
      return pattern.clone();
    } else {
      auto row = std::make_shared<Row>();
      row->copyFrom(pattern);
      return row;
    }
  }
  void addRows(int count, std::function<std::shared_ptr<engine::Node>(int index)> make);

  double pace_;
  std::shared_ptr<const engine::Node> pattern_;
  std::weak_ptr<engine::List> list_;
  std::shared_ptr<Queue> queue_;
};
