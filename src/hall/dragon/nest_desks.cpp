/*
 * Keeps a list of desks in step with the server and lets the player enter one. showRoom sends a
 * request and sets a timer that repeats it; a reply for the current room goes through show, which
 * fits the number of rows and rewrites the desks in place. The rows hold the desk items, while
 * desks_ has weak pointers to them in list order, so that an index in the reply is also an index
 * in desks_. The timer is cancelled when the server refuses or the player enters a desk.
 */
#include "hall/dragon/nest_desks.h"

#include <array>
#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "hall/dragon/nest_rules.h"
#include "net/transport/net_state.h"
#include "ui/base_view.h"

namespace act = engine::act;

// One desk, as it stands in the list.
class DNDeskItem : public engine::Image {
 public:
  // Looks as the template does.
  static std::shared_ptr<DNDeskItem> create(const engine::Node& cell, const DeskKind::Widgets& widgets);
  void updateDeskInfo(const mtPtclSelectionDeskList_resp& desks, int index);

  int players() const { return players_; }
  void sendCheckLoginRoom() const;  // to the fishing room, at this desk

 private:
  DeskKind::Widgets widgets_{};
  int position_ = 0;  // in the list, from 1
  int roomId_ = 0, deskId_ = 0, players_ = 0;
};

std::shared_ptr<DNDeskItem> DNDeskItem::create(const engine::Node& cell, const DeskKind::Widgets& widgets) {
  const auto desk = engine::make<DNDeskItem>();
  desk->copyFrom(cell);
  desk->widgets_ = widgets;
  return desk;
}

void DNDeskItem::updateDeskInfo(const mtPtclSelectionDeskList_resp& desks, int index) {
  position_ = index + 1;
  roomId_ = desks.ucRoomId;
  deskId_ = static_cast<int>(desks.puiDeskId[index]);
  players_ = desks.pucUserCnt[index];
  const bool isFull = players_ >= nest_rules::kSeats;
  engine::setText(this, widgets_.place, std::to_string(position_));
  // The 4 is written out here, while the bar and the mark for a full desk go by kSeats: whoever
  // changes the number of seats has to change both.
  engine::setText(this, widgets_.players, formatText("%d/4", players_));
  if (widgets_.full) engine::setVisible(this, widgets_.full, isFull);
  if (widgets_.pool) engine::setNumber(this, widgets_.pool, desks.piPoolGold[index]);
  if (auto* bar = find<engine::LoadingBar>(widgets_.bar)) {
    bar->setPercentage(static_cast<float>(players_) * 100 / nest_rules::kSeats);
    // A cell without a picture for the full desk keeps its bar, which then shows that the desk is
    // full.
    bar->setVisible(!isFull || !widgets_.full);
  }
}

void DNDeskItem::sendCheckLoginRoom() const {
  SceneMgr::getInstance().enterRoom(roomId_, deskId_, position_);
}

namespace {

constexpr char kRefresh[] = "checkUpdateDeskInfo";
constexpr int kDesksInRow = 2;

// The three arrows of the hint light up one after the other.
constexpr int kBright = 255, kDim = 40;
constexpr std::array kArrows{"Sprite_arrow_1", "Sprite_arrow_2", "Sprite_arrow_3"};

// Each arrow has three steps of 0.3 seconds, so a round takes 0.9. In the first step arrow 0 dims
// while 1 brightens, in the second 1 dims while 2 brightens, in the third 2 dims while 0
// brightens. This fits only if arrow 0 starts bright and the others dim, as showHint sets them.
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
    // Without this a second call would start another chase beside the one still running.
    arrow->stopActions();
    arrow->setOpacity(i == 0 ? kBright : kDim);
    if (on) arrow->run(act::forever(act::sequence(chase(i))));
  }
}

}  // namespace

// The kind is kept by reference and must outlive this object. A pressed widget that is no
// DNDeskItem becomes null in the cast, and enter ignores it.
NestDesks::NestDesks(BaseView& view, const DeskKind& kind, MayEnter mayEnter)
    : view_(view), kind_(kind), mayEnter_(std::move(mayEnter)) {
  const auto enterDesk = [this](engine::Widget& desk) { enter(dynamic_cast<DNDeskItem*>(&desk)); };
  view.buttons({
      {kind.cells[0], BaseView::kPressSound, enterDesk},
      {kind.cells[1], BaseView::kPressSound, enterDesk},
  });
  // The wait layer may be that of a window: only who has chosen a room waits for its desks.
  view.overhear<mtPtclSelectionDeskList_resp>(MessageKey::kReply + kind.request,
                                              [this](const auto& reply) { dealDeskList(reply); });
}

void NestDesks::take(engine::Node* layout) {
  rows_.take(layout, kind_.list);
  hint_ = engine::weak(engine::find(layout, kind_.hint));
  showList(false);
}

void NestDesks::showList(bool on) {
  if (const auto hint = hint_.lock()) showHint(*hint, !on);
  if (auto* list = rows_.list()) list->setVisible(on);
}

// Another room's desks are dropped at once; a repeated call for the same room leaves them standing
// until the reply renews them.
void NestDesks::showRoom(int roomId, bool wait) {
  if (roomId != roomId_) clear();
  roomId_ = roomId;
  sendGetDragonHallDeskList(wait);
}

// Again and again, answered or not, until the server refuses.
void NestDesks::sendGetDragonHallDeskList(bool wait) {
  // While ServerSocket isn't positive a tick sends nothing, but the timer stays, so the asking
  // resumes by itself later.
  engine::every(view_, kRefresh, kind_.pause, [this](double) {
    if (ServerSocket > 0) sendGetDragonHallDeskList(kind_.waitsEachTime);  // else nobody does anything here
  });
  const mtPtclSelectionDeskList_invoke request{static_cast<std::uint8_t>(roomId_), kind_.argument};
  wait ? view_.request(kind_.request, request) : SceneMgr::getInstance().send(kind_.request, request);
}

void NestDesks::dealDeskList(const mtPtclSelectionDeskList_resp& reply) {
  // The player may have changed rooms since the request: the id keeps a late reply from filling
  // the new room's list with the old room's desks.
  if (reply.sResult == OK && reply.ucRoomId == roomId_) show(reply);
  if (isEmpty()) showList(false);
  if (reply.sResult == OK) return;
  engine::cancel(view_, kRefresh);
  view_.showFailure(reply.sResult);
}

// The last row may have but one.
void NestDesks::show(const mtPtclSelectionDeskList_resp& reply) {
  if (reply.ucNum == 0 || !rows_.list()) return;
  // Has to be checked before setRows fills desks_: only the change from no desks to some swaps the
  // hint for the list.
  if (isEmpty()) showList(true);
  // Rounded up: 5 desks give (5 + 1) / 2 = 3 rows with 6 places, and the loop below hides the
  // sixth.
  setRows((reply.ucNum + 1) / kDesksInRow);
  for (int i = 0; i < std::ssize(desks_); ++i)
    if (const auto desk = desks_[i].lock()) {
      desk->setVisible(i < reply.ucNum);
      if (i < reply.ucNum) desk->updateDeskInfo(reply, i);
    }
  quickDesk_ = nest_rules::quickestDesk({reply.pucUserCnt, reply.ucNum});
}

// Those that stay are the same as before: a finger may hold one of them, and move the list by it.
void NestDesks::setRows(int count) {
  engine::List& list = *rows_.list();
  while (list.count() > count) list.removeItem(list.count() - 1);
  // Cuts off the entries of the removed rows, so that fillRow appends those of new rows at the
  // right index. Going from 3 rows to 2 leaves 4 entries.
  desks_.resize(static_cast<std::size_t>(list.count()) * kDesksInRow);
  rows_.append(count - list.count(), [this](engine::Node& row, int) { fillRow(row); });
}

// The cells of the template give way to desks.
void NestDesks::fillRow(engine::Node& row) {
  for (const char* const name : kind_.cells) {
    // The entry is made before the cell is looked up: a row that lacks a cell still adds two
    // entries, and the desks after it keep their index.
    auto& desk = desks_.emplace_back();
    engine::Node* const cell = row.child(name);
    if (!cell) continue;
    const auto made = DNDeskItem::create(*cell, kind_.widgets);
    desk = made;
    row.add(made);
    row.removeChild(*cell);
  }
}

void NestDesks::clear() {
  rows_.clear();
  if (engine::List* const list = rows_.list()) list->jumpToStart();
  desks_.clear();
  quickDesk_ = -1;
}

void NestDesks::enterQuickDesk() {
  const bool isThere = quickDesk_ >= 0 && quickDesk_ < static_cast<int>(desks_.size());
  isThere ? enter(desks_[quickDesk_].lock().get()) : view_.showFailure(FAIL_NO_SEAT);
}

void NestDesks::enter(const DNDeskItem* desk) {
  // A player who is turned away stays in the hall, so the timer is cancelled only after this check
  // and the desks stay up to date for him.
  if (!desk || !mayEnter_(roomId_, desk->players())) return;
  engine::cancel(view_, kRefresh);
  desk->sendCheckLoginRoom();
}
