// Smelting: materials and diamonds, or diamonds alone, for the next cannon level. It may fail.
#include <algorithm>
#include <span>
#include <string>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "popups/items/shop/melt_effects.h"
#include "popups/items/shop/smelt_cost.h"
#include "popups/items/shop/vip_cannon.h"
#include "ui/kit/bag_page.h"
#include "ui/kit/closing_tap.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

// The window opens above this multiple: a level with 999 is turned away in init(), one with 1000
// gets in.
constexpr int kBeforeMelt = 999;  // the multiple of a cannon level
constexpr const char* kUsesAid = "CheckBox_fsmelt_select_prop_4";

stCannonMuliInfo rowOf(int gunLevel) {
  return FishData::getInstance().getCannonMuliInfo(gunLevel);
}

// Has to be asked before the row of the next level is read, since the strongest has none.
bool isStrongest(int gunLevel) {
  return !FishData::getInstance().hasNextCannonLevel(gunLevel);
}

std::string percent(int number) {
  return std::to_string(number) + "%";
}

std::string bonusOf(const stCannonMuliInfo& row) {
  return percent(static_cast<int>(row.bonus_score));
}

std::uint32_t owned(int goods) {
  return UserData::getInstance().getPropNum(goods);
}

// Looks at the materials alone; the aid is optional and is checked in showCost(). The cmp
// functions compare the unsigned stock with the needed count without a conversion that would
// distort a negative number.
bool hasMaterials(const SmeltCost& cost) {
  return std::ranges::all_of(std::span(cost.goods).first<SmeltCost::kMaterials>(), [](UnlockItem item) {
    return std::cmp_greater_equal(owned(item.id), item.count);
  });
}

// The goods arrive page by page in receive(), and procFsMelt() then draws the state of the present
// level. smelt() and smeltWithDiamonds() both go through send(), and smelted() books the outcome,
// opens a dialog and calls procFsMelt() again for the level reached.
class PopMelt : public Window {
 public:
  PopMelt() : Window({.pressScale = 0.9f}) {}
  bool init() override;

 protected:
  void onExit() override;

 private:
  void askForData() override { request(kAllGoods); }
  void receive(const mtPtclGetPackage_resp& page);

  void procFsMelt();
  void showMax();
  void showCannon();
  void showNext(const stCannonMuliInfo& next);
  void showCost(const SmeltCost& cost);
  void allowAid(bool allowed);

  void smelt();
  void smeltWithDiamonds();
  bool send(const SmeltCost& cost, bool usesAid, bool usesDiamonds);
  void smelted(const mtPtclCRGunLevelup& reply, const SmeltCost& cost);
  static void pay(const SmeltCost& cost);
  void showSuccess();
  void showFail(int back);

  windows::OpenMark open_{windows::kPopMelt};
  // Keeps the cost with the request, so smelted() books what held when it was sent.
  SingleRequest<SmeltCost> smelt_{*this};
  SubDialog success_{*this}, fail_{*this};
  // Also set after a failed smelting and a lost reply, since both may have changed the goods.
  bool hasSmelted_ = false;
};

bool PopMelt::init() {
  const int level = UserData::getInstance().gunLevel;
  // The level is tested first, so a cannon that is too weak doesn't get as far as Window::init().
  if (rowOf(level).GOLD_VALE <= kBeforeMelt || !Window::init()) return false;
  engine::pictures::addSheet("fsmelt.plist");
  const auto goOn = [this] {
    procFsMelt();
    fail_.close();
  };
  buttons({
      {"Image_fsmelt_confirm", kPressSound, [this] { smelt(); }},
      {"Image_fsmelt_diamond", kPressSound, [this] { smeltWithDiamonds(); }},
      {"Image_melt_close", kCloseSound, [this] { close(); }},
      {"Image_meltmax_close", kCloseSound, [this] { close(); }},
      {"Image_melt_fail_close", kPressSound, goOn},
      {"Image_melt_fail_confirm", kPressSound, goOn},
  });
  itemPictures(
      {"Sprite_prop_bg_1", "Sprite_prop_bg_2", "Sprite_prop_bg_3", "Sprite_prop_bg_4", "Sprite_prop_bg_5"});
  // No layout is set yet at this point. procFsMelt() brings it when the goods are here, and a
  // refusal gives the window up.
  onSuccess<mtPtclGetPackage_resp>([this](const auto& page) { receive(page); },
                                   [this](int result) { giveUp(result); });
  // Takes failures too: a smelting that fails still costs its materials and has to reach
  // smelted().
  smelt_.onReply<mtPtclCRGunLevelup>([this](const auto& reply, const auto& cost) { smelted(reply, cost); });
  smelt_.whenLost([this] {
    hasSmelted_ = true;  // perhaps
    dataOutdated();
  });
  // The strongest cannon needs no goods to be shown, so its layout comes at once.
  if (!isStrongest(level)) return true;
  dataArrived();
  showMax();
  return true;
}

// Nothing else brings the gold that was given, and the price of diamonds alone.
void PopMelt::onExit() {
  GameMain* const hall = GameMain::current();
  if (hall && hasSmelted_) hall->startHallRefresh();
  Window::onExit();
}

void PopMelt::receive(const mtPtclGetPackage_resp& page) {
  bag_page::takeOver(page);
  // The counts are complete with the last page; drawing earlier could show too few materials.
  if (!isLast(page)) return;
  dataArrived();
  procFsMelt();
}

void PopMelt::procFsMelt() {
  const int level = UserData::getInstance().gunLevel;
  // Reached after the last possible smelting as well, when the window changes over to the other
  // layout.
  if (isStrongest(level)) return showMax();
  const stCannonMuliInfo now = rowOf(level), next = rowOf(level + 1);
  // Runs again after each smelting. The layout is kept, and the endless idle effects are started
  // along with it, so that they don't pile up.
  if (!layout()) {
    if (!setLayout("MeltCannon.csb")) return;
    melt_effects::startIdle(*layout());
  }
  showCannon();
  engine::setText(layout(), "Text_next_percent", texts::get("SMELT_NEXT_PROVI", percent(1)));
  engine::setText(layout(), "Text_cur_percent", texts::get("SMELT_CUR_PROVI", bonusOf(now)));
  showNext(next);
  showCost(SmeltCost::of(next));
}

void PopMelt::showMax() {
  if (!setLayout("MeltMax.csb")) return;
  // The pictures have to be set anew, because the layout has just been replaced.
  showCannon();
  const stCannonMuliInfo now = rowOf(UserData::getInstance().gunLevel);
  engine::setText(layout(), "Text_next_desc", texts::get("SMELT_MAX_PROVI", bonusOf(now)));
  melt_effects::startIdle(*layout());
}

void PopMelt::showCannon() {
  const stCannonInfo look = vip_cannon::look(UserData::getInstance().vipLevel());
  widgets::setPicture(layout(), "Sprite_cannon_base", vip_cannon::basePicture(look));
  widgets::setPicture(layout(), "Sprite_cannon_res", vip_cannon::gunPicture(look));
}

void PopMelt::showNext(const stCannonMuliInfo& next) {
  for (const char* number : {"AtlasLabel_melt_num", "AtlasLabel_curnum"})
    engine::setNumber(layout(), number, next.GOLD_VALE);
  engine::setText(layout(), "Text_fsmelt_prop4_num",
                  texts::get("SMELT_USE_ORIGINAL", next.pearl_need, next.pearl_need));
  engine::setNumber(layout(), "AtlasLabel_melt_build_diamond", next.SHOT_BUILD_DIAMOND);
  engine::setVisible(layout(), "AtlasLabel_melt_build_diamond", next.SHOT_BUILD_DIAMOND > 0);  // else unknown
}

void PopMelt::showCost(const SmeltCost& cost) {
  // Goods count from 0 and the nodes from 1: goods[0] belongs to Sprite_prop_bg_1 and Node_prop_1.
  // With 3 owned and 5 needed the label reads "3/5"; an id of 0 is an empty place and its label is
  // left alone.
  for (size_t i = 0; i < cost.goods.size(); ++i) {
    const UnlockItem item = cost.goods[i];
    if (engine::Node* const area = layout()->find(formatText("Sprite_prop_bg_%d", i + 1)))
      area->setTag(item.id);
    if (item.id != 0)
      engine::setText(layout(), formatText("Node_prop_%d/AtlasLabel_prop_num", i + 1),
                      formatText("%d/%d", owned(item.id), item.count));
  }
  engine::setNumber(layout(), "AtlasLabel_melt_need_diamond", cost.diamonds);
  allowAid(std::cmp_greater_equal(owned(SmeltCost::kAid), cost.aid().count));
}

void PopMelt::allowAid(bool allowed) {
  constexpr engine::Color kBright{255, 255, 255}, kDim{120, 120, 120};
  auto* const box = layout()->find<engine::CheckBox>(kUsesAid);
  if (!box) return;
  box->setEnabled(allowed);
  box->setColor(allowed ? kBright : kDim);
  // smelt() reads the tick without asking whether the box is enabled, so an old tick must go when
  // the aid runs short.
  if (!allowed) box->setOn(false);
}

void PopMelt::smelt() {
  SmeltCost cost = SmeltCost::of(rowOf(UserData::getInstance().gunLevel + 1));
  const auto* const box = layout()->find<engine::CheckBox>(kUsesAid);
  const bool usesAid = box && box->isOn();
  // Changes this copy of the cost, the one that is sent along for booking, so aid that wasn't
  // chosen isn't charged.
  if (!usesAid) cost.aid().count = 0;
  // Diamonds are checked before materials; a player short of both reads about the diamonds.
  if (std::cmp_less(owned(kDiamond), cost.diamonds))
    return showNotice(texts::get("SMELT_NO_DIAMOND", cost.diamonds));
  if (!hasMaterials(cost)) return showNotice(texts::get("SMELT_NO_METERIAL"));
  // The effect plays if the request really went out.
  if (send(cost, usesAid, false)) melt_effects::playSmelt(*layout());
}

// The server alone knows what they cost.
void PopMelt::smeltWithDiamonds() {
  // The empty cost makes pay() book nothing. The true price comes with the hall's refresh on
  // leaving, which hasSmelted_ asks for.
  send({}, false, true);
}

bool PopMelt::send(const SmeltCost& cost, bool usesAid, bool usesDiamonds) {
  // The request names the level wished for, one above the present.
  const int level = UserData::getInstance().gunLevel + 1;
  const bool isSent =
      smelt_.sendFor(cost, mtPtclCIGunLevelup{static_cast<std::uint8_t>(level), usesAid, usesDiamonds});
  if (isSent) MusicMgr::getInstance().playSoundEffet("smelt_start.ogg");
  return isSent;
}

void PopMelt::smelted(const mtPtclCRGunLevelup& reply, const SmeltCost& cost) {
  // Any other failure means that no smelting took place: nothing is paid and the view stays as it
  // is.
  if (reply.sResult != OK && reply.sResult != FAIL_GUN_LEVELUP) return showFailure(reply.sResult);
  hasSmelted_ = true;
  pay(cost);
  if (reply.sResult == OK) {
    // Set before showSuccess() and procFsMelt(), which both read the level from UserData.
    UserData::getInstance().gunLevel = reply.ucDestGunLevel;
    showSuccess();
  } else {
    // The full cost was booked above, so what comes back of the aid is added again: 10 used and 4
    // returned leave 6 spent.
    UserData::getInstance().earnProp(SmeltCost::kAid, reply.iPropReturn);
    showFail(reply.iPropReturn);
  }
  procFsMelt();
  engine::send(events::kUserInfo);
}

// A fishing room hears of the player's diamonds from its desk.
void PopMelt::pay(const SmeltCost& cost) {
  UserData& user = UserData::getInstance();
  for (const UnlockItem item : cost.goods) user.spendProp(item.id, item.count);
  // Booking the diamonds here as well would take them off twice in a fishing room.
  if (SceneMgr::getInstance().getCurSceneType() != kFishingRoom) user.spendProp(kDiamond, cost.diamonds);
}

void PopMelt::showSuccess() {
  constexpr double kShown = 7;
  engine::Node* const view = success_.open("MeltSuccess.csb");
  if (!view) return;
  for (const char* number : {"AtlasLabel_curnum", "AtlasLabel_melt_num"})
    engine::setNumber(view, number, rowOf(UserData::getInstance().gunLevel).GOLD_VALE);
  // 50 turns of half a second last 25 seconds, longer than the 7 the dialog stays, so the light
  // doesn't stop while it is seen.
  if (engine::Node* const light = view->find("Sprite_fsmelt_success_light"))
    light->run(act::repeat(act::rotateBy(0.5, 45), 50));
  closeByTap(*view, [this] { success_.close(); });
  // Closes the dialog if no tap has done so. The timer hangs on this view and not on the window,
  // so it goes with the dialog it was meant for.
  engine::once(*view, "shown", kShown, [this] { success_.close(); });
}

void PopMelt::showFail(int back) {
  engine::Node* const view = fail_.open("MeltFail.csb");
  // One of the two texts shows: with 4 returned the first, with 0 the second.
  engine::setVisible(view, "Text_SomeBack", back > 0);
  engine::setVisible(view, "Text_NoneBack", back <= 0);
  engine::setNumber(view, "AtlasLabel_back_prop_num", back);
}

}  // namespace

std::shared_ptr<engine::Node> makePopMelt() {
  return engine::make<PopMelt>();
}
