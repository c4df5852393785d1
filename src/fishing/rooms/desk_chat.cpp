/*
 * Decides whether the player may open the chat window, and passes on what is said at the desk. A
 * pushed message goes into the stored history, then into a bubble beside its speaker, then to the
 * chat window. Two wall clock times, one for the arrival and one for the last message, hold the
 * window back until the configured waits are over.
 */
#include "fishing/rooms/desk_chat.h"

#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/clock.h"
#include "engine/named_nodes.h"
#include "ui/kit/speech_bubble.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr const char *kLevelTip = "CHAT_CANNON_NOT_ENOUGH", *kStayTip = "CHAT_STAYTIME_NOT_ENOUGH",
                     *kTooFastTip = "CHAT_TOOFAST";

int setting(const char* key) {
  return FishData::getInstance().getChatConfig(key).integer();
}

bool isWithin(std::int64_t start, int seconds) {
  constexpr std::int64_t kSecond = 1'000'000;
  // The clock counts microseconds. The product is made in 64 bits through kSecond, since 3,000
  // seconds would already be too many for an int.
  return engine::wallClock() - start < seconds * kSecond;
}

std::string bubbleName(int seat) {
  return formatText("Node_ChatInfo_%d", seat);
}

// Of what the server says in tenths; too short or long a time is not meant.
double shownFor(int duration) {
  // 25 gives 2.5 seconds; 2 would give 0.2 and 150 would give 15, so both become 3.5.
  const double seconds = duration / 10.0;
  return 0.3 <= seconds && seconds <= 10 ? seconds : 3.5;
}

}  // namespace

DeskChat::DeskChat(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().onPush<mtDeskCIChat>([this](const auto& said) { dealDeskSIChat(said); });
  view().onReply<mtDeskCRChat>([this](const auto& reply) { dealDeskCRChat(reply); });
}

void DeskChat::reset() {
  // Both waits begin on arrival, so the first message has to wait for the longer of the two.
  stayStart_ = lastChat_ = engine::wallClock();
}

void DeskChat::build(engine::Node& layout) {
  for (int seat = 0; seat < kSeats; ++seat) engine::setVisible(&layout, bubbleName(seat), false);
}

void DeskChat::showPopChat() {
  const PaoTai* const cannon = seats_.ownCannon();
  const int level = setting("chat_gunlevel");
  // Without a cannon there is no level to compare, and the two waits alone decide.
  if (cannon && cannon->levels.getimaxLevel() < level) {
    const int multiple = FishData::getInstance().getCannonMuliInfo(level).GOLD_VALE;
    return seats_.showTipAboveOwn(kLevelTip, texts::get(kLevelTip, multiple));
  }
  if (isWithin(stayStart_, setting("chat_staytime"))) return seats_.showUserSelfPaoOnTips(kStayTip);
  if (isWithin(lastChat_, setting("chat_interval"))) return seats_.showUserSelfPaoOnTips(kTooFastTip);
  if (!windows::isOpen(windows::kPopChat)) windows::open(windows::kPopChat);
  for (const char* tip : {kLevelTip, kStayTip, kTooFastTip}) view().removeSmallTips(tip);
}

void DeskChat::setPopChatOneTime() {
  lastChat_ = engine::wallClock();
}

void DeskChat::dealDeskSIChat(const mtDeskCIChat& said) {
  if (!seats_.cannon(said.ucSeatId)) return;
  UserData& user = UserData::getInstance();
  if (user.iosReview != 0 && !seats_.isOwn(said.ucSeatId)) return;
  const stChatInfo line{widgets::oneLine(seats_.player(said.ucSeatId).info.pcUserNick) + ":",
                        widgets::oneLine(said.szMsg)};
  user.pushChatInfo(line);
  // The message flag carries the duration in tenths of a second.
  showUserChat(line.message, seats_.map().onScreen(said.ucSeatId), said.ucMsgFlag);
  windows::hand(windows::kPopChat, line);
}

void DeskChat::showUserChat(const std::string& message, UserSeat seat, int duration) {
  constexpr std::size_t kLong = 100;           // bytes
  constexpr float kNarrow = 200, kWide = 360;  // of a long one less of the sea is hidden in a wide bubble
  if (!layout()) return;
  // Hides the bubbles of all seats, so a new message takes the place of whatever another seat has
  // just said.
  build(*layout());
  engine::Node* const bubble = layout()->find(bubbleName(seat));
  if (!bubble) return;
  speech_bubble::setText(*bubble, message, "Text_chatinfo", message.size() < kLong ? kNarrow : kWide);
  // The hide that still waits from an earlier message would otherwise cut this one short.
  bubble->stopActions();
  bubble->run(act::sequence({act::show(), act::wait(shownFor(duration)), act::hide()}));
}

void DeskChat::dealDeskCRChat(const mtDeskCRChat& reply) {
  // The reply is captured by value, because the callback may run after this method has returned.
  if (reply.sResult != OK)
    view().showFailure(reply.sResult, [reply] { windows::hand(windows::kPopChat, reply); });
}
