// The gift pack that is on sale for a limited time.
#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/goods.h"
#include "core/tables/fish_data.h"
#include "net/protocol/gifts.h"
#include "popups/items/shop/vip_cannon.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

constexpr int kMostItems = 2;
constexpr float kWidestName = 90;

// "6", or "6.50".
std::string priceOf(int hundredths) {
  // 600 gives "6", 650 gives "6.50" and 605 gives "6.05", where %02d keeps the zero that would
  // otherwise get lost.
  const int rest = hundredths % 100;
  return std::to_string(hundredths / 100) + (rest == 0 ? "" : formatText(".%02d", rest));
}

std::int64_t wholeDays(std::int64_t seconds) {
  constexpr std::int64_t kDay = 86400;
  // Rounds down, but not to nothing: 3600 seconds still count as 1 day, 172799 as 1 and 172800 as
  // 2. Zero or a negative time gives 0.
  return seconds <= 0 ? 0 : std::max<std::int64_t>(seconds / kDay, 1);
}

class PopTimeGift : public Window {
 public:
  PopTimeGift() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  // Done here and not in a button, so that the flag is cleared whichever way the window goes.
  ~PopTimeGift() override { SceneMgr::getInstance().setFirstToTimedGift(false); }
  bool init() override;

 private:
  void showPrice();
  // `usual`: its picture elsewhere, for what nobody has drawn for this window. Null when the layout has no more.
  engine::Node* showItem(const std::string& drawn, const std::string& usual, bool isGun);
  void showGoods(const mtGoodsVal& goods);
  void showGun(const mtPtclUserGun& gun);
  void showOther(const std::string& name);
  void buy();

  windows::OpenMark open_{windows::kPopTimeGift};
  // Held by the window since it was made, so the price shown and the one passed to charge() come
  // from the same record.
  const mtPtclTimedGift gift_ = SceneMgr::getInstance().getTimeGiftInfo();
  int items_ = 0;       // in use
  std::string others_;  // what finds no place there
};

bool PopTimeGift::init() {
  if (!Window::init() || !setLayout("PopTimeGift.csb")) return false;
  buttons({
      {"Image_TimeGiftX", kCloseSound, [this] { close(); }},
      {"Image_TimeGiftBuy", kPressSound, [this] { buy(); }},
  });
  showPrice();
  // Gold has a number of its own in the layout and uses up no item place. The other goods come
  // before the guns, which get the places that are left.
  for (const mtGoodsVal& goods : received_goods::of(gift_.kGoods, gift_.ucNumGoods))
    goods.usType == kGold ? engine::setNumber(layout(), "Node_1/NumGold", goods.uiNum) : showGoods(goods);
  for (int i = 0; i < gift_.ucNumGun; ++i) showGun(gift_.kGun[i]);
  return true;
}

void PopTimeGift::showPrice() {
  constexpr engine::Vec2 kOnButton{0.3f, 0.47f};
  for (const char* number : {"Node_1/NumRMB", "Image_TimeGiftBuy/num"})
    engine::setText(layout(), number, priceOf(gift_.iRMB));
  if (engine::Node* const number = layout()->find("Image_TimeGiftBuy/num"))
    number->setPositionPart(kOnButton);
}

// Takes the next place by counting items_ up, so the calls decide the order: the first gets
// Item_1, the second Item_2. The count rises also when the layout has no such node, and the caller
// then has to list the item in words.
engine::Node* PopTimeGift::showItem(const std::string& drawn, const std::string& usual, bool isGun) {
  constexpr float kHeight = 110;
  engine::Node* const item = layout()->find(formatText("Node_1/Item_%d", ++items_));
  if (!item) return nullptr;
  item->setVisible(true);
  engine::Node* const icon = item->find("Icon");
  widgets::setPicture(icon, drawn_words::isDrawn(drawn) ? drawn : usual);
  // Only the borrowed picture is fitted, by its height: one 220 high is scaled to 0.5.
  if (icon && !drawn_words::isDrawn(drawn)) icon->setScale(kHeight / icon->size().height);
  engine::setVisible(item, "Name", !isGun);
  engine::setVisible(item, "Name_Gun", isGun);
  if (engine::Node* const rays = item->find("Effect")) rays->run(act::forever(act::rotateBy(0.5, 45)));
  return item;
}

// The count stands before the name; together they are in the middle.
void PopTimeGift::showGoods(const mtGoodsVal& goods) {
  const FishData& tables = FishData::getInstance();
  engine::Node* const item = showItem(formatText("time_gift_ico_goods_%d.png", goods.usType),
                                      tables.getPropPngName(goods.usType), false);
  if (!item) return showOther(formatText("%d %s", goods.uiNum, tables.getPropName(goods.usType)));
  engine::Node* const name = engine::find(item, "Name");
  drawn_words::show(name, formatText("time_gift_name_goods_%d.png", goods.usType),
                    tables.getPropName(goods.usType), kWidestName);
  engine::setNumber(name, "Num", goods.uiNum);
  const engine::Node* const count = engine::find(name, "Num");
  if (!count) return;
  // Name and count must have their final texts before they are measured. With a name 80 wide and a
  // count 40 wide, the name moves 20 to the left; a count wider than the name makes the value
  // negative and moves it to the right.
  const float way = (name->size().width - count->box().width) / 2;
  name->setPosition(name->position() - engine::Vec2{way, 0});
}

void PopTimeGift::showGun(const mtPtclUserGun& gun) {
  const std::string name = FishData::getInstance().getCannonEquipInfo(gun.ucGunId).cannon_name;
  // Asked before showItem(), so that a gun without a place is not counted and needs no picture.
  // Only its name is listed then, without the days.
  if (items_ >= kMostItems) return showOther(name);
  const std::string usual = vip_cannon::gunPicture(vip_cannon::lookOfSkin(gun.ucGunId));
  engine::Node* const item = showItem(formatText("time_gift_ico_gun_%d.png", gun.ucGunId), usual, true);
  drawn_words::show(engine::find(item, "Name_Gun"), formatText("time_gift_name_gun_%d.png", gun.ucGunId),
                    name);
  engine::setNumber(item, "Name_Gun/Num", wholeDays(gun.lLastTime));
}

void PopTimeGift::showOther(const std::string& name) {
  others_ += (others_.empty() ? "+ " : ", ") + name;
  if (auto* const text = layout()->find<engine::Text>("Node_1/Text_Others")) setWhole(*text, others_);
}

void PopTimeGift::buy() {
  constexpr int kEntrance = 2;
  // gift_ belongs to the window, so it is used before close().
  SceneMgr::getInstance().charge(gift_.sPayPoint, gift_.iRMB, kEntrance);
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopTimeGift() {
  return engine::make<PopTimeGift>();
}
