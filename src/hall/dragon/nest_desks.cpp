#include "hall/dragon/nest_desks.h"

#include <array>

#include "hall/dragon/nest_rules.h"

namespace act = engine::act;

namespace {

constexpr int kDesksInRow = 2;
constexpr std::array kCells{"Image_SelectDesk_1", "Image_SelectDesk_2"};

// The three arrows of the hint light up one after the other.
constexpr int kBright = 255, kDim = 40;
constexpr std::array kArrows{"Sprite_arrow_1", "Sprite_arrow_2", "Sprite_arrow_3"};

std::vector<engine::Action> chase(size_t arrow) {
  constexpr double kStep = 0.3;  // seconds
  const auto fade = [](int opacity) { return act::fadeTo(kStep, opacity); };
  const engine::Action rest = act::wait(kStep);
  if (arrow == 0) return {fade(kDim), rest, fade(kBright)};
  if (arrow == 1) return {fade(kBright), fade(kDim), rest};
  return {rest, fade(kBright), fade(kDim)};
}

void showHint(engine::Node& hint, bool on) {
  hint.setVisible(on);
  for (size_t i = 0; i < kArrows.size(); ++i) {
    engine::Node* arrow = hint.find(kArrows[i]);
    if (!arrow) continue;
    arrow->stopActions();
    arrow->setOpacity(i == 0 ? kBright : kDim);
    if (on) arrow->run(act::forever(act::sequence(chase(i))));
  }
}

}  // namespace

void NestDesks::take(engine::Node* layout) {
  rows_.take(layout, "ListView_SelectDesk");
  hint_ = engine::weak(layout ? layout->find("Sprite_Tips") : nullptr);
  if (const auto hint = hint_.lock()) showHint(*hint, true);
  if (auto* list = rows_.list()) list->setVisible(false);
}

void NestDesks::show(const mtPtclSelectionDeskList_resp& reply) {
  if (reply.ucNum == 0 || !rows_.list()) return;
  const bool hasFullRows = desks_.size() % kDesksInRow == 0;
  if (reply.ucNum != desks_.size() || !hasFullRows) return rebuild(reply);
  for (int i = 0; i < reply.ucNum; ++i)
    if (const auto desk = desks_[i].lock())
      desk->updateDeskInfo(i + 1, reply.ucRoomId, reply.puiDeskId[i], reply.pucUserCnt[i]);
}

void NestDesks::rebuild(const mtPtclSelectionDeskList_resp& reply) {
  if (const auto hint = hint_.lock()) showHint(*hint, false);
  engine::List& list = *rows_.list();
  list.setVisible(true);
  const float seen = list.percentage();
  clear();
  rows_.fill((reply.ucNum + 1) / kDesksInRow,
             [&](engine::Node& row, int index) { fillRow(row, index, reply); });
  list.jumpTo(seen);
  quickDesk_ = nest_rules::quickestDesk({reply.pucUserCnt, reply.ucNum});
}

// The cells of the template give way to desks.
void NestDesks::fillRow(engine::Node& row, int index, const mtPtclSelectionDeskList_resp& reply) {
  for (int i = 0, at = index * kDesksInRow; i < kDesksInRow; ++i, ++at) {
    engine::Node* cell = row.child(kCells[i]);
    if (!cell) continue;
    if (at < reply.ucNum) {
      const auto desk =
          DNDeskItem::create(*cell, at + 1, reply.ucRoomId, reply.puiDeskId[at], reply.pucUserCnt[at]);
      row.add(desk);
      desks_.push_back(desk);
    }
    row.removeChild(*cell);
  }
}

void NestDesks::clear() {
  rows_.clear();
  desks_.clear();
  quickDesk_ = -1;
}

std::shared_ptr<DNDeskItem> NestDesks::quickDesk() const {
  const bool isThere = quickDesk_ >= 0 && quickDesk_ < static_cast<int>(desks_.size());
  return isThere ? desks_[quickDesk_].lock() : nullptr;
}
