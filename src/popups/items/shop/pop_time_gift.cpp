// The gift pack that is on sale for a limited time.
#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/goods.h"
#include "net/protocol/gifts.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

constexpr int kMostItems = 2;

std::int64_t wholeDays(std::int64_t seconds) {
  constexpr std::int64_t kDay = 86400;
  return seconds <= 0 ? 0 : std::max<std::int64_t>(seconds / kDay, 1);
}

class PopTimeGift : public Window {
 public:
  PopTimeGift() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  ~PopTimeGift() override { SceneMgr::getInstance().setFirstToTimedGift(false); }
  bool init() override;

 private:
  void showPrice();
  engine::Node* showItem(const std::string& picture, bool isGun);  // null when the layout has no more
  void showGoods(const mtGoodsVal& goods);
  void showGun(const mtPtclUserGun& gun);
  void buy();

  windows::OpenMark open_{windows::kPopTimeGift};
  const mtPtclTimedGift gift_ = SceneMgr::getInstance().getTimeGiftInfo();
  int items_ = 0;  // in use
};

bool PopTimeGift::init() {
  if (!Window::init() || !setLayout("PopTimeGift.csb")) return false;
  buttons({
      {"Image_TimeGiftX", kCloseSound, [this] { close(); }},
      {"Image_TimeGiftBuy", kPressSound, [this] { buy(); }},
  });
  showPrice();
  for (const mtGoodsVal& goods : received_goods::of(gift_.kGoods, gift_.ucNumGoods))
    goods.usType == kGold ? engine::setNumber(layout(), "Node_1/NumGold", goods.uiNum) : showGoods(goods);
  for (int i = 0; i < gift_.ucNumGun && items_ < kMostItems; ++i) showGun(gift_.kGun[i]);
  return true;
}

void PopTimeGift::showPrice() {
  constexpr engine::Vec2 kOnButton{0.3f, 0.47f};
  constexpr int kHundredths = 100;
  for (const char* number : {"Node_1/NumRMB", "Image_TimeGiftBuy/num"})
    engine::setNumber(layout(), number, gift_.iRMB / kHundredths);
  if (engine::Node* const number = layout()->find("Image_TimeGiftBuy/num"))
    number->setPositionPart(kOnButton);
}

engine::Node* PopTimeGift::showItem(const std::string& picture, bool isGun) {
  engine::Node* const item = layout()->find(formatText("Node_1/Item_%d", ++items_));
  if (!item) return nullptr;
  item->setVisible(true);
  widgets::setPicture(item, "Icon", picture);
  engine::setVisible(item, "Name", !isGun);
  engine::setVisible(item, "Name_Gun", isGun);
  if (engine::Node* const rays = item->find("Effect")) rays->run(act::forever(act::rotateBy(0.5, 45)));
  return item;
}

// The count stands before the name; together they are in the middle.
void PopTimeGift::showGoods(const mtGoodsVal& goods) {
  engine::Node* const item = showItem(formatText("time_gift_ico_goods_%d.png", goods.usType), false);
  engine::Node* const name = engine::find(item, "Name");
  widgets::setPicture(name, formatText("time_gift_name_goods_%d.png", goods.usType));
  engine::setNumber(name, "Num", goods.uiNum);
  const engine::Node* const count = engine::find(name, "Num");
  if (!count) return;
  const float way = (name->size().width - count->size().width) / 2;
  name->setPosition(name->position() - engine::Vec2{way, 0});
}

void PopTimeGift::showGun(const mtPtclUserGun& gun) {
  engine::Node* const item = showItem(formatText("time_gift_ico_gun_%d.png", gun.ucGunId), true);
  widgets::setPicture(item, "Name_Gun", formatText("time_gift_name_gun_%d.png", gun.ucGunId));
  engine::setNumber(item, "Name_Gun/Num", wholeDays(gun.lLastTime));
}

void PopTimeGift::buy() {
  constexpr int kEntrance = 2;
  SceneMgr::getInstance().charge(gift_.sPayPoint, gift_.iRMB, kEntrance);
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopTimeGift() {
  return engine::make<PopTimeGift>();
}
