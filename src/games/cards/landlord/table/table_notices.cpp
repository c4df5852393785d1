/*
 * Shows three kinds of passing signs on the table: one notice at a time in a shared holder, one
 * call beside each player, and alarms for short hands. The alarm pictures are made once and
 * hidden; a single timer on the table blinks those marked in rings_ until stopAllAlarm(). The
 * table is kept by reference and must outlive this object.
 */
#include "games/cards/landlord/table/table_notices.h"

#include <algorithm>

#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kAboveAll = 128, kAboveCards = 20;
constexpr char kBlink[] = "updateAlarmState";
constexpr double kGrow = 0.5;

struct Notice {
  eNoticeType type;
  const char* picture;
  Vec2 at;
};
// eNoticeType::none has no entry here, and so setCardNotice() uses it to clear the notice without
// showing another.
constexpr Notice kNotices[] = {
    {eNoticeType::cannotFollow, "ddz_not_follow.png", {568, 90}},
    {eNoticeType::previousCalls, "ddz_wait_pre_call.png", {568, 240}},
    {eNoticeType::previousGrabs, "ddz_wait_pre_gard.png", {568, 240}},
    {eNoticeType::nextCalls, "ddz_wait_next_call.png", {568, 240}},
    {eNoticeType::nextGrabs, "ddz_wait_next_gard.png", {568, 240}},
    {eNoticeType::nobodyCalled, "ddz_recarddeal.png", {568, 240}},
};
// Indexed by the value of eCallNoticeType, so the order must follow that enum from 0 to 4.
constexpr const char* kCalls[] = {"ddz_play_notice_nocall.png", "ddz_play_notice_call.png",
                                  "ddz_play_notice_nogard.png", "ddz_play_notice_gard.png",
                                  "ddz_play_notice_noout.png"};
constexpr Vec2 kCallPlaces[] = {{568, 320}, {836, 480}, {300, 480}},
               kAlarmPlaces[] = {{250, 270}, {1080, 400}, {50, 400}};

}  // namespace

TableNotices::TableNotices(engine::Node& table) : table_(table), holder_(std::make_shared<engine::Node>()) {
  table_.add(holder_, kAboveAll);
  for (std::size_t i = 0; i < alarms_.size(); ++i) {
    alarms_[i] = effects::addPicture(table_, kAlarmPlaces[i], "ddz_alarm_0.png");
    alarms_[i]->setVisible(false);
  }
}

void TableNotices::setCardNotice(eNoticeType notice) {
  constexpr double kStays = 1, kFades = 0.5;
  holder_->removeChildren();
  const auto* const found = std::ranges::find(kNotices, notice, &Notice::type);
  if (found == std::end(kNotices)) return;
  const auto picture = effects::addPicture(*holder_, found->at, found->picture);
  picture->setScale(0);
  // This one only grows and then stays. The others grow, wait and fade in 0.5 + 1 + 0.5 = 2
  // seconds and then remove themselves.
  if (notice == eNoticeType::cannotFollow)
    picture->run(act::scaleTo(kGrow, 1));
  else
    picture->run(
        act::sequence({act::scaleTo(kGrow, 1), act::wait(kStays), act::fadeOut(kFades), act::removeSelf()}));
}

void TableNotices::showCall(int position, eCallNoticeType notice) {
  removeCall(position);
  const auto picture = effects::addPicture(table_, kCallPlaces[position], kCalls[static_cast<int>(notice)]);
  picture->setZ(kAboveCards);
  picture->setScale(0);
  picture->run(act::scaleTo(kGrow, 1));
  calls_[static_cast<std::size_t>(position)] = picture;
}

void TableNotices::removeCall(int position) {
  // calls_ holds weak pointers, so if the picture has already gone there is nothing to remove.
  if (const auto shown = calls_[static_cast<std::size_t>(position)].lock()) shown->removeSelf();
}

void TableNotices::cardOut_checkAlarm(int position, int count) {
  constexpr int kFew = 3;
  constexpr double kInterval = 0.2;
  // Three cards ring and four don't. A larger count doesn't silence an alarm already ringing;
  // stopAllAlarm() does that.
  if (count > kFew) return;
  rings_[static_cast<std::size_t>(position)] = true;
  // A second player running short joins the timer that already runs, so its rhythm isn't
  // disturbed.
  if (!engine::isScheduled(table_, kBlink))
    engine::every(table_, kBlink, kInterval, [this](double) { updateAlarmState(); });
}

void TableNotices::updateAlarmState() {
  // One flag serves all the alarms, which keeps them blinking in step.
  isSecondPicture_ = !isSecondPicture_;
  const std::string picture =
      ResourceMgr::getInstance().getTexSprName(isSecondPicture_ ? "ddz_alarm_1.png" : "ddz_alarm_0.png");
  for (std::size_t i = 0; i < alarms_.size(); ++i) {
    alarms_[i]->setVisible(rings_[i]);
    alarms_[i]->setPicture(picture);
  }
}

void TableNotices::stopAllAlarm() {
  rings_ = {};
  engine::cancel(table_, kBlink);
  for (const auto& alarm : alarms_) alarm->setVisible(false);
}
