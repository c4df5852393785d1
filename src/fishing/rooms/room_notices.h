// What the server tells everybody, goods that come with it, and the goods list.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <deque>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/guild.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/social.h"
#include "ui/mar_queue_node.h"

class RoomNotices : public RoomPart {
 public:
  explicit RoomNotices(RoomFrame& frame);

  void judgeUseOfficalNotice();
  // Shows the next notice that waits, unless a window is in the way.
  // Tried whenever the server says something.
  void handleNoticeWithGoods();

  void reset() override;
  void brush() override;
  void seated(const mtDeskSIUserInfo& user) override;
  void beLeft() override;

 private:
  struct Notice {
    std::vector<mtGoodsVal> goods;
    std::string text;  // shown when there are no goods
  };
  void dealPtclNoticeBroadcast(const mtPctlNoticeBroadCast& notice);
  std::shared_ptr<MarQueueNode> createMarquee(const std::vector<std::string>& texts);
  void dealPtclNoticeWithGoods(const mtPtclNoticeWithGoods_bc& notice);
  void dealGUNoticeBc(const mtPtclGUNotice_bc& notice);
  void dealGetGoodsPtcl(const mtPtclGetPackage_resp& page);
  void openGift(const mtDeskSIUserLevelup& levelup);
  bool comesByItself(const mtGoodsVal& reward);
  void dealPtclOpenGoods(const mtPtclOpenGoods_resp& opened);
  void getGoodsConfirm();

  std::weak_ptr<MarQueueNode> marquee_;
  std::deque<Notice> notices_;
  std::vector<int> opening_;  // goods that the server has been asked to open
  std::set<int> listed_;      // ids on the pages that have come
  std::size_t total_ = 0;     // as the first of them has said
  // Gold and diamonds, by id: what he had before he was given the last of those goods, with what has come out of them
  // since; and what the server has told of his seat meanwhile.
  std::array<std::uint32_t, kDiamond + 1> due_{}, told_{};
};
