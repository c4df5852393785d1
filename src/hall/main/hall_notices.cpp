/*
 * Feeds official notices and broadcasts into one marquee. Official notices are asked for once,
 * kept in the player data and started from there; broadcasts go straight to the line. Whichever
 * comes first creates the marquee, and the other adds to it. The layout owns the marquee and
 * marquee_ only watches it.
 */
#include "hall/main/hall_notices.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/named_nodes.h"

HallNotices::HallNotices(SceneView& view) : view_(view) {
  view.overhear<mtPtclOfficalNotice_resp>([this](const auto& reply) { dealOfficalNotice(reply); });
  view.onPush<mtPctlNoticeBroadCast>([this](const auto& notice) { dealPtclNoticeBroadcast(notice); });
}

void HallNotices::judgeUseOfficalNotice() {
  const UserData& user = UserData::getInstance();
  if (user.iosReview) return;
  // A filled officialNotice means that the notices are stored already, so no request is needed.
  user.officialNotice ? startOfficalNotice() : SceneMgr::getInstance().ask(Request::officalNotice);
}

void HallNotices::dealOfficalNotice(const mtPtclOfficalNotice_resp& reply) {
  if (reply.sResult != OK) return view_.showFailure(reply.sResult);
  UserData& user = UserData::getInstance();
  if (std::exchange(user.officialNotice, 1)) return;  // asked for twice, around a lost connection
  // The server's count is held within the array: a negative one becomes 0, one too large stops at
  // the last entry.
  const int count = std::clamp<int>(reply.sNoticeNum, 0, std::size(reply.kNotice));
  for (const mtPtclNoticeItem& notice : std::span(reply.kNotice, static_cast<size_t>(count))) {
    const bool isEmpty = notice.pcText[0] == '\0';  // it would take its time to scroll by, like the others
    if (!isEmpty) user.pushNoticeItem(notice);
  }
  startOfficalNotice();
}

void HallNotices::startOfficalNotice() {
  constexpr int kOfHall = 0;
  std::vector<mtPtclNoticeItem> notices;
  if (showsOfficial_ || !UserData::getInstance().isHasNoticeItemsByType(notices, kOfHall)) return;
  std::vector<std::string> texts;
  for (const mtPtclNoticeItem& notice : notices) texts.emplace_back(notice.pcText);
  createMarquee(texts);
  // Taken from the member, not from the result of createMarquee, which is null also when a
  // broadcast has made the line before.
  const auto marquee = marquee_.lock();
  if (!marquee) return;
  marquee->pushComMessageIn(notices);
  // Set only once the notices are in the line, so a call that came before the layout can be
  // repeated.
  showsOfficial_ = true;
}

void HallNotices::dealPtclNoticeBroadcast(const mtPctlNoticeBroadCast& notice) {
  constexpr int kForOthers = 2;  // and above
  if (UserData::getInstance().iosReview || notice.ucType >= kForOthers) return;
  // A new marquee has the text from its creation; pushing it as well would show it twice. Types 0
  // and 1 get this far.
  if (createMarquee({notice.pcContext})) return;
  if (const auto marquee = marquee_.lock()) marquee->pushMessageIn(notice.pcContext);
}

std::shared_ptr<MarQueueNode> HallNotices::createMarquee(const std::vector<std::string>& texts) {
  constexpr float kSpeaker = 40, kEdge = 15, kHeight = 40;
  engine::Node* layout = view_.layout();
  engine::Node* line = engine::find(layout, "Image_broad");
  if (!line || !marquee_.expired()) return nullptr;
  auto marquee = MarQueueNode::create(MarQueueNode::kMainHall, line, texts,
                                      line->size().width - kEdge - kSpeaker, kHeight);
  marquee->setPosition(line->position() + engine::Vec2{kEdge, 0});
  line->parent()->add(marquee);
  marquee_ = marquee;
  return marquee;
}
