/*
 * Lets the player choose another skin for his cannon and keeps the shown gun in step with the
 * server. A change is displayed as soon as it is asked for and remembered in asked_; replies and
 * pushes then settle it, and only the last open request decides what is seen. The panel lists the
 * skins, and each item carries its skin id as its tag, from which a press knows what was chosen.
 */
#include "fishing/rooms/cannon/cannon_skins.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/widgets.h"
#include "fishing/rooms/unanswered.h"
#include "fishing/world/cannon/pao_tai.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/widget_values.h"

namespace {

bool isOwned(int skinId) {
  mtPtclUserGun gun;
  return UserData::getInstance().isHasGun(gun, skinId);
}

// A skin may list several looks; the first one stands for it, so the list must not be empty.
stCannonInfo looksOf(int skinId) {
  const FishData& tables = FishData::getInstance();
  return tables.getCannonInfo(tables.getCannonEquipInfo(skinId).canno_show.front());
}

// A picture that resolves to a name ending in default.png counts as missing.
bool hasPicture(int skinId) {
  const std::string picture = formatText("cannon_%d.png", looksOf(skinId).GUN_RES);
  return !ResourceMgr::getInstance().getTexSprName(picture).ends_with("default.png");
}

void showPart(engine::Node& item, const char* name, const std::string& picture, int raised) {
  auto* const image = item.find<engine::Image>(name);
  if (!image) return;
  image->setFollowsPicture(true);
  widgets::setPicture(image, picture);
  // The offset is added to the present position, so a second call for the same item would move it
  // again.
  image->setPosition(image->position() + engine::Vec2{0, static_cast<float>(raised)});
}

// How long the player has it.
void showTime(engine::Node& item, bool isVip) {
  constexpr std::int64_t kDay = 24 * 60 * 60;
  // Zeroed, because a skin that is not owned should count neither as permanent nor as rented: a
  // negative time means for ever, a positive one the seconds left.
  mtPtclUserGun gun{};
  const bool isOwned = UserData::getInstance().isHasGun(gun, item.tag());
  const bool isForEver = gun.lLastTime < 0;
  const bool isRented = gun.lLastTime > 0;
  engine::setVisible(&item, "word_equid", isOwned);
  engine::setVisible(&item, "word_get", !isOwned);
  engine::setVisible(&item, "word_equid/Image_w", isVip && isForEver);
  engine::setVisible(&item, "word_equid/Image_equip_forever", !isVip && isForEver);
  engine::setVisible(&item, "word_equid/Image_equip_day", !isVip && isRented);
  // Whole days, but at least one: 200000 seconds show 2, and a last hour shows 1 rather than 0.
  engine::setNumber(&item, "word_equid/Image_equip_day/DayNum",
                    std::max<std::int64_t>(gun.lLastTime / kDay, 1));
}

}  // namespace

CannonSkins::CannonSkins(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().buttons({
      {"cannon_item", BaseView::kPressSound,
       [this](engine::Widget& item) { confirmSwitchCannon(item.tag()); }, BaseView::kShrinks},
      {"swich_cannon_close", BaseView::kCloseSound, [this] { closeSwitchCannon(); }, BaseView::kShrinks},
  });
  view().onReply<mtDeskCRGunSwitch>([this](const auto& refused) { dealDeskCRGunSwitch(refused); });
  view().onPush<mtDeskCIGunSwitch>([this](const auto& change) { dealDeskSIGunSwitch(change); });
}

void CannonSkins::reset() {
  clear();
  // The starting point for chargeNotice, so that a level the player already had does not count as
  // a new one.
  vipLevel_ = UserData::getInstance().vipLevel();
}

void CannonSkins::brush() {
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->buttons.popAbovePaoTips(true);
}

// The panel.

void CannonSkins::showSwitchCannon() {
  if (panel_.isOpen()) return;
  engine::Node* const panel = panel_.open("SwichCannon.csb");
  if (!panel) return;
  panel->setName("cannon_pop");
  if (skins_.take(panel, "item_listview")) loadSwitchCannon();
}

void CannonSkins::loadSwitchCannon() {
  const std::vector<int> skins = skinsToShow();
  skins_.fill(static_cast<int>(skins.size()),
              [this, skins](engine::Node& item, int index) { showSkin(item, skins[index]); });
}

// What the player has bought comes first, the newest before the others.
std::vector<int> CannonSkins::skinsToShow() const {
  constexpr int kLastReviewed = 10;
  const auto all = FishData::getInstance().getCannonEquipList();
  std::vector<int> bought, others;
  for (const auto& [id, row] : all) {
    int vipLevel = 0;
    const bool isVip = getVipNumByEquipId(id, vipLevel);
    // VIP skins and the first skin of the table never count as bought, even if owned; they stay
    // among the others in the order of the table.
    const bool isBought = !isVip && isOwned(id) && id != all.begin()->first;
    if (!isBought && UserData::getInstance().iosReview == 1 && id > kLastReviewed) continue;
    // A VIP skin is listed even without a picture of its own; any other needs one. A row with
    // if_show 0 is left out even if bought.
    if (row.if_show == 0 || !(isVip || hasPicture(id))) continue;
    (isBought ? bought : others).push_back(id);
  }
  // Bought skins 3 and 7 thus appear as 7, 3, followed by the rest.
  std::ranges::reverse(bought);
  bought.insert(bought.end(), others.begin(), others.end());
  return bought;
}

void CannonSkins::showSkin(engine::Node& item, int skinId) const {
  // Must come before showTime, which reads the skin id from the tag.
  item.setTag(skinId);
  int vipLevel = 0;
  const bool isVip = getVipNumByEquipId(skinId, vipLevel);
  const stCannonInfo looks = looksOf(skinId);
  engine::setVisible(&item, "Image_Name", !isVip);
  engine::setVisible(&item, "Image_Vip", isVip);
  engine::setNumber(&item, "Image_Vip/VipNum", vipLevel);
  if (!isVip)
    drawn_words::show(item.find("Image_Name"), formatText("shop_cannon_name_%d.png", looks.cannon_name),
                      FishData::getInstance().getCannonEquipInfo(skinId).cannon_name);
  showPart(item, "Panel_Pao/Image_Base", formatText("cannonbase_%d.png", looks.BASE_RES), 0);
  showPart(item, "Panel_Pao/Image_Cannon", formatText("cannon_%d.png", looks.GUN_RES), looks.cannon_offsetY);
  showTime(item, isVip);
  const PaoTai* const cannon = seats_.ownCannon();
  const bool isWorn = cannon && cannon->look.getCannnonEquipId() == skinId;
  engine::setVisible(&item, "word_equid/word_use", !isWorn);
  engine::setVisible(&item, "word_equid/word_worn", isWorn);
}

void CannonSkins::confirmSwitchCannon(int skinId) {
  PaoTai* const cannon = seats_.ownCannon();
  int vipLevel = 0;
  // The panel closes whatever follows: an owned skin is put on, a VIP skin not owned leads to the
  // VIP window, and any other leads to the shop.
  panel_.close();
  if (isOwned(skinId)) {
    if (cannon) wear(*cannon, skinId);
  } else if (getVipNumByEquipId(skinId, vipLevel)) {
    windows::open(windows::kVipPop);
  } else {
    SceneMgr::getInstance().popBaseViewBuy(ShopPop::kCannons);
  }
}

// The level beyond the highest is only looked at.
void CannonSkins::wear(PaoTai& cannon, int skinId) {
  // While the player looks at level 12 but has only 11, the request is sent with 11.
  cannon.sendGunSwitch(skinId, std::min(cannon.look.getCurLevel(), cannon.levels.getimaxLevel()));
}

void CannonSkins::closeSwitchCannon() {
  panel_.close();
  PaoTai* const cannon = seats_.ownCannon();
  if (cannon && cannon->buttons.isUnlock()) cannon->levels.onPaoLevelUpBack();
}

// Skins of VIP levels.

bool CannonSkins::getVipNumByEquipId(int skinId, int& vipLevel) const {
  constexpr int kLastLevel = 9;
  stVipItem row;
  // The loop counts in the output parameter itself, so on success it already holds the matching
  // level. Without a match it is set back to 0.
  for (vipLevel = 0; vipLevel <= kLastLevel; ++vipLevel)
    if (seats_.getAlternateVipInfo(vipLevel, row) && row.cannon_id == skinId) return true;
  vipLevel = 0;
  return false;
}

void CannonSkins::chargeNotice() {
  constexpr int kLastPlainSkin = 9;
  const int vipLevel = UserData::getInstance().vipLevel();
  stVipItem row;
  if (!seats_.getAlternateVipInfo(vipLevel, row)) return;
  PaoTai* const cannon = seats_.ownCannon();
  // Only a rise in level changes the skin, and only if a plain one is worn, so a special skin the
  // player has chosen is kept.
  if (vipLevel_ < vipLevel && cannon && cannon->look.getCannnonEquipId() <= kLastPlainSkin)
    wear(*cannon, row.cannon_id);
  // Noted even if nothing was put on, so each rise is acted on once. The early return above leaves
  // the old level in place, and the next call compares with it again.
  vipLevel_ = vipLevel;
}

// What the server says.

void CannonSkins::handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) {
  asked_.push_back({change.ucDestGunLevel, change.ucDestGunId});
  // Comes before take, which does not touch the display while isUnlock holds.
  if (PaoTai* const cannon = seats_.ownCannon()) cannon->buttons.unLockPao();
  take(change.ucSeatId, asked_.back());
}

void CannonSkins::dealDeskCRGunSwitch(const mtDeskCRGunSwitch& refused) {
  seats_.showFailureAboveOwn(refused.sResult);
  const bool wasLastWish = settle(asked_, {refused.ucDestGunLevel, refused.ucDestGunId});
  // If a later request is still open, its gun stays on display and this refusal changes no more
  // than the list.
  if (!wasLastWish || refused.ucCurGunLevel == 0) return;  // there is no level 0
  seats_.setGun(seats_.own(), refused.ucCurGunLevel, refused.ucCurGunId);
  PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return;
  cannon->buttons.unLockPao();
  cannon->look.updateCannonDisplay(refused.ucCurGunLevel, refused.ucCurGunId);
}

void CannonSkins::dealDeskSIGunSwitch(const mtDeskCIGunSwitch& change) {
  const Gun gun{change.ucDestGunLevel, change.ucDestGunId};
  // Changes by others apply at once. For the own seat settle decides, so that a late answer to an
  // older request does not undo a newer choice. The order of the conditions keeps the changes of
  // others away from asked_.
  if (!seats_.isOwn(change.ucSeatId) || settle(asked_, gun)) take(change.ucSeatId, gun);
}

void CannonSkins::seated(const mtDeskSIUserInfo& user) {
  if (!seats_.isOwn(user.ucSeatId)) return;
  const Gun known{user.kUserInfo.ucGunLevel, user.kUserInfo.ucGunId};
  // What the server knows may be older than an open request, so the last request wins.
  take(user.ucSeatId, asked_.empty() ? known : asked_.back());
}

// Whoever looks at a locked level of his own goes on doing so.
void CannonSkins::take(int seat, Gun gun) {
  PaoTai* const cannon = seats_.cannon(seat);
  if (!cannon) return;
  // Recorded even if the display is left alone below.
  seats_.setGun(seat, gun.level, gun.skinId);
  if (seats_.isOwn(seat) && !cannon->buttons.isUnlock())
    cannon->look.updateCannonDisplay(gun.level, gun.skinId);
  view().updateUserInfo();
}
