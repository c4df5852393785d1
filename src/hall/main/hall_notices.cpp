#include "hall/main/hall_notices.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "hall/main/game_main.h"
#include "net/protocol/social.h"

void HallNotices::judgeUseOfficalNotice() {
  const UserData& user = UserData::getInstance();
  if (user.iosReview) return;
  user.officialNotice ? startOfficalNotice() : sendOfficalNotice();
}

void HallNotices::sendOfficalNotice() {
  SceneMgr::getInstance().send(Request::officalNotice);
}

void HallNotices::dealOfficalNotice(const Message& message) {
  const auto reply = message.as<mtPtclOfficalNotice_resp>();
  if (reply.sResult != 1) return hall_.showFailure(reply.sResult);
  UserData& user = UserData::getInstance();
  user.officialNotice = 1;
  const int count = std::clamp<int>(reply.sNoticeNum, 0, std::size(reply.kNotice));
  for (const mtPtclNoticeItem& notice : std::span(reply.kNotice, static_cast<size_t>(count)))
    user.pushNoticeItem(notice);
  startOfficalNotice();
}

void HallNotices::startOfficalNotice() {
  constexpr int kOfHall = 0;
  std::vector<mtPtclNoticeItem> notices;
  if (showsOfficial_ || !UserData::getInstance().isHasNoticeItemsByType(notices, kOfHall)) return;
  std::vector<std::string> texts;
  for (const mtPtclNoticeItem& notice : notices) texts.emplace_back(notice.pcText);
  createMarquee(texts);
  const auto marquee = marquee_.lock();
  if (!marquee) return;
  marquee->pushComMessageIn(notices);
  showsOfficial_ = true;
}

void HallNotices::dealPtclNoticeBroadcast(const Message& message) {
  constexpr int kForOthers = 2;  // and above
  const auto notice = message.as<mtPctlNoticeBroadCast>();
  if (UserData::getInstance().iosReview || notice.ucType >= kForOthers) return;
  if (createMarquee({notice.pcContext})) return;
  if (const auto marquee = marquee_.lock()) marquee->pushMessageIn(notice.pcContext);
}

std::shared_ptr<MarQueueNode> HallNotices::createMarquee(const std::vector<std::string>& texts) {
  constexpr float kSpeaker = 40, kEdge = 15, kHeight = 40;
  engine::Node* layout = hall_.mainLayout();
  engine::Node* line = layout ? layout->find("Image_broad") : nullptr;
  if (!line || !marquee_.expired()) return nullptr;
  auto marquee = MarQueueNode::create(MarQueueNode::kMainHall, line, texts,
                                      line->size().width - kEdge - kSpeaker, kHeight);
  marquee->setPosition(line->position() + engine::Vec2{kEdge, 0});
  line->parent()->add(marquee);
  marquee_ = marquee;
  return marquee;
}
