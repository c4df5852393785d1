/*
 * Builds the matching panel for one of three modes and shows who has come and how the wait goes
 * on. It decides nothing itself: presses and the end of the countdown call leave, confirm and
 * countedDown, which the owner sets after create has returned. The duel panel has a clock that
 * runs up or down by direction_, and the poker panel shows a head count and a changing tip.
 * Widgets are looked up by name at each use, as the layouts differ and initPk removes some.
 */
#include "hall/gold/gdh_pk_matching.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "ui/kit/closing_tap.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr char kTimer[] = "GDHPkMatching_startMatchingTimer";

template <class Picture>
void showIfThere(engine::Node* layout, const std::string& path, const std::string& picture) {
  if (auto* node = engine::find<Picture>(layout, path)) node->setPicture(picture);
}

}  // namespace

std::shared_ptr<GDHPkMatching> GDHPkMatching::create(PkDzModeType kind, PkRankLevel tier, bool custom,
                                                     bool creator) {
  return engine::make<GDHPkMatching>(kind, tier, custom, creator);
}

bool GDHPkMatching::init(PkDzModeType kind, PkRankLevel tier, bool custom, bool creator) {
  if (!Window::init()) return false;
  custom_ = custom;
  // These read leave and confirm at the press, not now: the owner assigns them later, and copies
  // taken here would miss that.
  const auto leaves = [this] { leave(); };
  const auto confirms = [this] { confirm(); };
  buttons({
      {"PkCancelMatching", kPressSound, leaves},
      {"PkCreateRoomExit", kPressSound, leaves},
      {"PkMatchingRoomExit", kPressSound, leaves},
      {"PokerCreateRoomExit", kPressSound, leaves},
      {"GDHPokerMatchingX", kCloseSound, leaves},
      {"PkCreateRoomConfirm", kPressSound, confirms},
      {"PokerCreateRoomConfirm", kPressSound, confirms},
  });
  switch (kind) {
    case kDuel:
      return initPk(tier, creator);
    case kPoker:
      return initPoker(tier, creator);
    case kKnockout:  // there is no button to leave by
      closeByTap(*this, [this] { leave(); });
      return true;
  }
  return false;
}

bool GDHPkMatching::initPk(PkRankLevel tier, bool creator) {
  if (!setLayout("PopGDHPkSign.csb")) return false;
  widgets::setPicture(layout(), "start_top_3", formatText("pk_gdh_title_%d_%d.png", kDuel, tier));
  if (!custom_) {
    remove({"PkCreateRoomConfirm", "PkCreateRoomExit", "PkMatchingRoomExit", "RoomNoIcon"});
  } else {
    // A custom duel has no clock; if the timer is started all the same, its first tick finds no
    // text and stops it.
    remove({"PkCancelMatching", "PkMatchingTime"});
    // The creator keeps the button to confirm and his own exit, a guest just the other exit.
    creator ? remove({"PkMatchingRoomExit"}) : remove({"PkCreateRoomConfirm", "PkCreateRoomExit"});
    showRoomNumber("RoomNoIcon/roomno");
  }
  if (auto* timeline = engine::Timeline::of(layout())) {
    timeline->onEnd([this] {  // it may have shown the button again
      // A negative direction means the countdown to the start, for which setTimerRatio has hidden
      // this button.
      if (direction_ < 0) engine::setVisible(layout(), "PkCancelMatching", false);
    });
    timeline->play(false);
  }
  return true;
}

bool GDHPkMatching::initPoker(PkRankLevel tier, bool creator) {
  if (!setLayout(custom_ ? "PopGDHPokerCreating.csb" : "PopGDHPokerMatching.csb")) return false;
  widgets::setPicture(layout(), "Image_Infobg/title", formatText("poker_matching_title_%d.png", tier));
  // Past this line there is only the guest of a custom room. He has nothing to confirm, so his
  // exit is moved sideways and keeps its height.
  if (!custom_ || creator) return true;
  engine::setVisible(layout(), "PokerCreateRoomConfirm", false);
  if (auto* exit = layout()->find("PokerCreateRoomExit")) exit->setPosition(568, exit->position().y);
  return true;
}

void GDHPkMatching::remove(std::initializer_list<const char*> widgets) {
  for (const char* name : widgets)
    if (auto* widget = layout()->find(name)) widget->removeSelf();
}

void GDHPkMatching::showRoomNumber(const char* path) {
  // Padded to four digits, so 57 is shown as 0057; a longer number is not cut.
  engine::setText(layout(), path, formatText("%04d", UserData::getInstance().roomNumber));
}

// Icons are other players' choice: one that this game does not have leaves the picture as it is.
void GDHPkMatching::setUserSignInfo(int seat, int icon, const std::string& name) {
  const std::string head = "start_head_" + std::to_string(seat);
  // An empty name stands for an empty seat: the head is hidden and its picture left alone, but the
  // name line is still written, so an old name goes. Icon 0 is shown with picture 3.
  engine::setVisible(layout(), head + "/Image_Hdbg", !name.empty());
  if (!name.empty())
    showIfThere<engine::Image>(layout(), head + "/Image_Hdbg/Image_Ico",
                               formatText("select_head_icon_%d.png", icon == 0 ? 3 : icon));
  widgets::setLine(layout(), "Nick" + std::to_string(seat), name);
}

// With 1 and 1 the clock counts up from one second, with -1 and 3 down from three. This sets the
// values but starts nothing; a timer that runs already goes on from them at its next tick.
void GDHPkMatching::setTimerRatio(int direction, double seconds) {
  direction_ = direction;
  seconds_ = seconds;
  if (direction < 0) engine::setVisible(layout(), "PkCancelMatching", false);
}

void GDHPkMatching::startMatchingTimer() {
  if (engine::isScheduled(*this, kTimer)) return;
  // Time that passed before the start must not count in the first tick.
  elapsed_.restart();
  engine::every(*this, kTimer, 0.5, [this](double) { tick(); });
}

void GDHPkMatching::stopMatchingTimer() {
  engine::cancel(*this, kTimer);
}

void GDHPkMatching::tick() {
  auto* text = engine::find<engine::Text>(layout(), "PkMatchingTime");
  if (!text) return stopMatchingTimer();
  // Measured time is used, not the nominal 0.5, so late ticks don't slow the clock. Counting down
  // from 3 with 0.5 gone gives 2.5, and max stops it at 0.
  seconds_ = std::max(seconds_ + direction_ * elapsed_.seconds(), 0.0);
  text->setText(texts::get(direction_ > 0 ? "GDH_PK_MATCHING_TIME1" : "GDH_PK_MATCHING_TIME2", seconds_));
  if (direction_ > 0 || seconds_ > 0) return;
  // The timer stops first, so the end is told once. The call comes last because the owner may
  // remove this panel in it.
  stopMatchingTimer();
  countedDown();
}

void GDHPkMatching::setPokerUserNum(int count) {
  showIfThere<engine::Sprite>(layout(), "Image_Infobg/usernum",
                              formatText("poker_matching_usernum%d.png", count));
  // The room number is written along with each head count, as initPoker doesn't show it.
  if (custom_) showRoomNumber("Image_Infobg/roomno");
}

void GDHPkMatching::setPokerMatchingXBtnVisible(bool visible) {
  engine::setVisible(layout(), "GDHPokerMatchingX", visible);
}

engine::Node* GDHPkMatching::waitingTip() const {
  return engine::find(layout(), "TextWaitingTip");
}

void GDHPkMatching::setPokerMatchingWaitingTip() {
  constexpr int kTexts = 4;
  engine::Node* tip = waitingTip();
  if (!tip) return;
  const auto next = [this] {
    // The remainder picks the texts 0 to 3 in turn; number 4 is kept for the start.
    engine::setText(layout(), "TextWaitingTip",
                    texts::get("GDH_POKER_WAIT_" + std::to_string(waitingText_++ % kTexts)));
  };
  tip->run(act::forever(act::sequence({act::call(next), act::wait(0.3)})));
}

void GDHPkMatching::setPokerStartLoginRoomTip() {
  // The endless change of texts has to stop first, or its next step would write over the one set
  // here.
  if (engine::Node* tip = waitingTip()) tip->stopActions();
  engine::setText(layout(), "TextWaitingTip", texts::get("GDH_POKER_WAIT_4"));
}
