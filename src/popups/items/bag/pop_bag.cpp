// The bag: who the player is and what he owns, with everything that he can do about either.
#include <algorithm>
#include <iterator>
#include <set>
#include <span>

#include "net/protocol/hall_goods.h"
#include "popups/items/bag/bag_accounts.h"
#include "popups/items/bag/bag_header.h"
#include "popups/items/bag/head_icons.h"
#include "popups/items/bag/item_actions.h"
#include "ui/kit/bag_page.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/window.h"

namespace {

constexpr int kCaveTime = 33;  // goods

class PopBag : public Window {
 public:
  PopBag() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

  void onPress(engine::Widget& button) override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;
  void updateUserInfo() override { bag_header::show(layout()); }
  void chargeResult(const ChargeResultDetail& detail) override;

 private:
  void askForData() override { request(kAllGoods); }
  void answerLost();
  void dealGetGoodsPtcl(const mtPtclGetPackage_resp& page);

  std::set<int> listed_;  // goods ids
  BagParts bag_{*this};
  BagAccounts accounts_{bag_};
  HeadIcons icons_{bag_};
  Giving giving_{bag_, [this] { accounts_.showGivePassword(); }};
  ItemActions items_{bag_, giving_};
};

bool PopBag::init() {
  if (!Window::init() || !setLayout("PopBag.csb")) return false;
  buttons({
      {"popbag_close", kCloseSound, [this] { close(); }},
      {"vip_lookin", kPressSound, [] { windows::open(windows::kVipPop); }},
  });
  overhear<mtPtclGetPackage_resp>([this](const auto& page) { dealGetGoodsPtcl(page); });
  bag_.answerLost = [this] { answerLost(); };
  bag_.goods.take(layout());
  bag_header::show(layout());
  return true;
}

void PopBag::onPress(engine::Widget& button) {
  if (button.name() != "select_nickname") giving_.removeSelectNickname();
}

void PopBag::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  Window::onEvent(sender, event);
  if (event.kind == engine::WidgetEventKind::textField) giving_.removeSelectNickname();
}

// It may have been done: nobody shall do it again before he sees what he has.
void PopBag::answerLost() {
  bag_.dialog.close();
  goodsOutdated();
}

// The wait goes on until the last page. Others ask for the list, too: what hasn't changed stays under a finger.
void PopBag::dealGetGoodsPtcl(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK) return showFailure(page.sResult);
  bag_page::takeOver(page);
  isLast(page) ? dataArrived() : goOnWaiting<mtPtclGetPackage_resp>();
  if (page.usIdxBeg == 0) listed_.clear();
  const size_t count = std::min<size_t>(page.usNumGoods, std::size(page.kGoods));
  for (const mtGoodsItem& goods : std::span(page.kGoods, count)) {
    bag_.goods.put(goods);
    listed_.insert(goods.usType);
  }
  if (isLast(page)) bag_.goods.dropOthers(listed_);
  bag_.goods.loadProp();
}

void PopBag::chargeResult(const ChargeResultDetail& detail) {
  constexpr int kCaveTimeBought = 7;  // pay point
  if (detail.iResult != OK) return;
  if (detail.iFeeType == kCaveTimeBought && bag_.goods.getPropItem(kCaveTime)) bag_.goods.refresh(kCaveTime);
  bag_.showChanges();
}

}  // namespace

std::shared_ptr<engine::Node> makePopBag() {
  return engine::make<PopBag>();
}
