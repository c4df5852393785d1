#include "ui/kit/bag_page.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <string>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/lasting.h"
#include "engine/timers.h"

namespace bag_page {
namespace {

// Halls, rooms and windows hear of the same page one after the other: the first of them asks.
struct NextPage : engine::Owner {
  void ask(int first, int count) {
    const std::string page = std::to_string(first);
    if (engine::isScheduled(*this, page)) return;
    engine::once(*this, page, 0, [] {});  // in this frame
    SceneMgr::getInstance().send(
        mtPtclGetPackage_body{static_cast<std::uint16_t>(first), static_cast<std::uint16_t>(count)});
  }
};

}  // namespace

bool askNext(const mtPtclGetPackage_resp& page) {
  const int next = page.usIdxBeg + page.usNumGoods;
  if (page.usNumGoods == 0 || next >= page.usTotal) return false;
  engine::lasting<NextPage>().ask(next, page.usTotal);
  return true;
}

bool takeOver(const mtPtclGetPackage_resp& page) {
  UserData& user = UserData::getInstance();
  if (page.usIdxBeg == 0) user.clearProp();
  const size_t count = std::min<size_t>(page.usNumGoods, std::size(page.kGoods));
  for (const mtGoodsItem& item : std::span(page.kGoods, count)) user.setPropNum(item.usType, item.uiNum);
  return askNext(page);
}

}  // namespace bag_page
