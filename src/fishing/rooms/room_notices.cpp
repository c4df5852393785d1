#include "fishing/rooms/room_notices.h"

#include <algorithm>
#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "engine/timers.h"
#include "fishing/world/marks.h"
#include "fishing/world/room.h"
#include "ui/kit/received_goods.h"
#include "ui/pop_layer.h"

namespace act = engine::act;

namespace {

bool isMoney(int goodsId) {
  return goodsId == kGold || goodsId == kDiamond;
}

// A count that falls by itself points to a fault of the server.
void reportLoss(const mtGoodsItem& item, std::uint32_t before) {
  constexpr std::uint32_t kHarmless = 20;
  if (isMoney(item.usType) || before <= item.uiNum || before - item.uiNum <= kHarmless) return;
  ResourceMgr::getInstance().postResException("server_resp_error", 5100,
                                              formatText("%d_%d_%d", item.usType, item.uiNum, before));
}

}  // namespace

RoomNotices::RoomNotices(RoomFrame& frame) : RoomPart(frame) {
  view().onPush<mtPctlNoticeBroadCast>([this](const auto& notice) { dealPtclNoticeBroadcast(notice); });
  view().onPush<mtPtclNoticeWithGoods_bc>(mtPtclNoticeWithGoods_bc::kNotice,
                                          [this](const auto& notice) { dealPtclNoticeWithGoods(notice); });
  view().onPush<mtPtclAutoMail_bc>([] {
    UserData& user = UserData::getInstance();
    user.mailButton = user.mailDot = true;
  });
  view().onPush<mtPtclGUNotice_bc>([this](const auto& notice) { dealGUNoticeBc(notice); });
  view().onSuccess<mtPtclGetPackage_resp>([this](const auto& page) { dealGetGoodsPtcl(page); });
  view().onPush<mtDeskSIUserLevelup>([this](const auto& levelup) { openGift(levelup); });
  view().onReply<mtPtclOpenGoods_resp>([this](const auto& opened) { dealPtclOpenGoods(opened); });
  view().buttons({{"Image_getgoodsconfirm", BaseView::kPressSound, [this] { getGoodsConfirm(); }}});
}

void RoomNotices::reset() {
  notices_.clear();
}

void RoomNotices::brush() {
  constexpr double kAfter = 1;
  engine::once(view(), "BRUSHUI_COMPETE", kAfter, [this] { judgeUseOfficalNotice(); });
}

// The line of notices.

void RoomNotices::judgeUseOfficalNotice() {
  constexpr int kOfRooms = 2;
  const UserData& user = UserData::getInstance();
  std::vector<mtPtclNoticeItem> notices;
  if (user.iosReview || !user.officialNotice || !user.isHasNoticeItemsByType(notices, kOfRooms)) return;
  std::vector<std::string> texts;
  for (const mtPtclNoticeItem& notice : notices) texts.emplace_back(notice.pcText);
  createMarquee(texts);
  if (const auto marquee = marquee_.lock()) marquee->pushComMessageIn(notices);
}

void RoomNotices::dealPtclNoticeBroadcast(const mtPctlNoticeBroadCast& notice) {
  const bool isForRooms = notice.ucType == 1 || notice.ucType == 2;
  if (UserData::getInstance().iosReview || !isForRooms || createMarquee({notice.pcContext})) return;
  if (const auto marquee = marquee_.lock()) marquee->pushMessageIn(notice.pcContext);
}

// Null when it was there already, or there is no place for it.
std::shared_ptr<MarQueueNode> RoomNotices::createMarquee(const std::vector<std::string>& texts) {
  constexpr float kSpeaker = 40, kEdge = 15, kHeight = 40;
  engine::Node* const line = engine::find(layout(), "Image_broad");
  if (!line || !marquee_.expired()) return nullptr;
  auto marquee = MarQueueNode::create(MarQueueNode::kFishingRoom, line, texts,
                                      line->size().width - kEdge - kSpeaker, kHeight);
  if (!marquee) return nullptr;
  marquee->setPosition(line->position() + engine::Vec2{kEdge, 0});
  line->parent()->add(marquee);
  marquee_ = marquee;
  return marquee;
}

// Notices with goods: these belong to the player at once, only the show waits.

void RoomNotices::dealPtclNoticeWithGoods(const mtPtclNoticeWithGoods_bc& notice) {
  if (!layout()) return;
  const auto goods = received_goods::of(notice.kGoods, notice.ucNumItems);
  received_goods::credit(goods);
  notices_.push_back({{goods.begin(), goods.end()}, notice.pcNotice});
}

void RoomNotices::handleNoticeWithGoods() {
  if (notices_.empty() || view().getNowHasPops()) return;
  const Notice notice = std::move(notices_.front());
  notices_.pop_front();
  if (notice.goods.empty())
    view().showNotice(notice.text);
  else
    view().showGetGoods(GetGoods::kReceived, notice.goods);
}

void RoomNotices::dealGUNoticeBc(const mtPtclGUNotice_bc& notice) {
  enum { kJoined = 1, kLeft = 2, kExpelled = 3 };
  const bool hasJoined = notice.ucType == kJoined;
  const bool hasLeft =
      (notice.ucType == kLeft || notice.ucType == kExpelled) && !windows::isOpen(windows::kPopGuildNHall);
  if (!hasJoined && !hasLeft) return;
  if (hasLeft) {
    SceneMgr::getInstance().setNotificationNodeVisible(false);
    SceneMgr::getInstance().setNotificationNode(nullptr);
  }
  UserData::getInstance().inGuild = hasJoined;
  UserData::getInstance().clearGUApplyList();
  view().showNotice(notice.pcMsg);
}

// Goods.

// The list names all his gold, also that whose coins still fly: the purse holds it back as before. While
// those for a new cannon level land, the gold stays as it is: it is asked for once more when they have. What a whole
// list lacks is used up; one whose length changes between two pages may have skipped it.
void RoomNotices::dealGetGoodsPtcl(const mtPtclGetPackage_resp& page) {
  UserData& user = UserData::getInstance();
  if (page.usIdxBeg == 0) {
    listed_.clear();
    total_ = page.usTotal;
  }
  const size_t count = std::min<size_t>(page.usNumGoods, std::size(page.kGoods));
  for (const mtGoodsItem& item : std::span(page.kGoods, count)) {
    listed_.insert(item.usType);
    if (item.usType == kGold && worldMarks().g_PaoIsLevelUpGivenGold) continue;
    reportLoss(item, user.getPropNum(item.usType));
    user.setPropNum(item.usType, item.uiNum);
  }
  if (!isLast(page)) return;
  const bool isWhole = total_ > 0 && page.usTotal == total_ && listed_.size() >= total_;
  for (int id = kDiamond + 1; isWhole && id <= kLastGoods; ++id)
    if (user.getPropNum(id) > 0 && !listed_.contains(id)) user.setPropNum(id, 0);
  view().updateUserInfo();
}

// For a new level of the player. Nobody else asks for it: until the server has heard that, its goods are not his.
void RoomNotices::openGift(const mtDeskSIUserLevelup& levelup) {
  if (!room().seats().isOwn(levelup.ucSeatId)) return;
  for (const int money : {kGold, kDiamond}) due_[money] = UserData::getInstance().getPropNum(money);
  told_ = {};
  opening_.push_back(levelup.usGiftGoodsId);
  SceneMgr::getInstance().askAFewTimes(mtPtclOpenGoods_body{levelup.usGiftGoodsId});
}

void RoomNotices::seated(const mtDeskSIUserInfo& user) {
  if (!room().seats().isOwn(user.ucSeatId)) return;
  for (const int money : {kGold, kDiamond}) told_[money] = UserData::getInstance().getPropNum(money);
}

// The request for them may be lost: the hall's server hears it, too, and its list of goods follows.
void RoomNotices::beLeft() {
  if (!scenes::isHall(SceneMgr::getInstance().getCurSceneType())) return;  // it comes again as the room ends
  for (const int gift : std::exchange(opening_, {}))
    SceneMgr::getInstance().askAFewTimes(mtPtclOpenGoods_body{static_cast<std::uint16_t>(gift)});
}

// Gold and diamonds come with the list of all goods, unless this server's leaves them out; and the desk may have told his
// new sums already.
bool RoomNotices::comesByItself(const mtGoodsVal& reward) {
  if (!isMoney(reward.usType)) return false;
  std::uint32_t& due = due_[reward.usType];
  due += reward.uiNum;
  return listed_.contains(reward.usType) || told_[reward.usType] >= due;
}

// Each is booked once.
void RoomNotices::dealPtclOpenGoods(const mtPtclOpenGoods_resp& opened) {
  const auto asked = std::ranges::find(opening_, opened.usTypeGoods);
  if (asked == opening_.end()) return;
  opening_.erase(asked);
  const auto rewards = received_goods::of(opened.kRewards, opened.ucNumRewards);
  if (opened.sResult != OK || rewards.empty()) return;
  SceneMgr::getInstance().goodsOutdated();
  view().showGetGoods(GetGoods::kOpenedInRoom, rewards);
  for (const mtGoodsVal& reward : rewards)
    if (!comesByItself(reward)) UserData::getInstance().earnProp(reward.usType, reward.uiNum);
  view().updateUserInfo();
  const bool hasDiamonds =
      std::ranges::any_of(rewards, [](const auto& each) { return each.usType == kDiamond; });
  if (hasDiamonds) room().popPaoTips();
}

// The goods of a new level fly from their list to the player's corner, and the panel goes.
void RoomNotices::getGoodsConfirm() {
  constexpr int kSeen = 4;
  constexpr float kFirst = 403, kApart = 110, kHeight = 320;
  const SeatMap& seats = room().seats();
  const engine::Vec2 corner{seats.onScreen(seats.own()) == kBottomRight ? 816.0f : 320.0f, 65};
  auto* const list = view().find<engine::List>("ListView_goods_list");
  if (!list) return;
  const auto items = list->inner().childrenNow();
  const float left = -list->inner().position().x;
  const auto first = std::ranges::find_if(
      items, [left](const auto& item) { return item->box().x + item->box().width > left; });
  for (auto item = first; item != items.end() && item - first < kSeen; ++item) {
    const auto copy = (*item)->clone();
    copy->setAnchor(0.5f, 0.5f);
    copy->setPosition(kFirst + kApart * static_cast<float>(item - first), kHeight);
    copy->run(act::sequence({act::wait(0.02 * static_cast<double>(item - items.begin())),
                             act::backIn(act::moveTo(1, corner)), act::removeSelf()}));
    view().add(copy);
  }
  // The panel is what lies in the room, or in its layer of windows.
  engine::Node* panel = list;
  while (panel->parent() != &view() && !dynamic_cast<PopLayer*>(panel->parent())) panel = panel->parent();
  panel->removeSelf();
}
