#include "fishing/rooms/skills/skill_use.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/effects/skill_tips.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/question.h"

namespace {

constexpr std::string_view kButtons = "Image_skill_pos_";

void openVip() {
  windows::open(windows::kVipPop);
}
int itemOf(int id) {
  return FishData::getInstance().getSkillInfo(id).item_need;
}

constexpr std::array kAllSeats{0, 1, 2, 3};

static_assert(std::tuple_size_v<decltype(UserData::skillCostPrompt)> == skills::kIds);

}  // namespace

SkillUse::SkillUse(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Locking& locking, SeaSkills& seaSkills,
                   Torpedoes& torpedoes)
    : RoomPart(frame),
      seats_(seats),
      skillBar_(skillBar),
      locking_(locking),
      seaSkills_(seaSkills),
      torpedoes_(torpedoes) {
  view().onReply<mtDeskCRFishSkill>([this](const auto& refused) { dealDeskCRFishSkill(refused); });
  view().onPush<mtDeskSIFishSkill>([this](const auto& used) { dealDeskSIFishSkill(used); });
}

void SkillUse::brush() {
  torpedoes_.setTorpedoBulletBtnVisible(false);
  skillBar_.judgeSkillBtnUIVisible();
}

// A finger.

void SkillUse::touchUseSkill(const engine::Widget& widget) {
  if (!widget.name().starts_with(kButtons)) return;
  const int id = widget.tag();
  if (skills::isSkillForNormal(id)) {
    torpedoes_.setTorpedoBulletBtnVisible(false);
    touchUseSkill(id);
  } else if (id == skills::kTorpedoBar) {
    touchTorpedoBar();
  }
}

void SkillUse::touchTorpedoBar() {
  const PaoTai* const cannon = seats_.ownCannon();
  if (torpedoes_.isTorpedoArmed() && cannon)
    touchCancelSkill(cannon->modes.torpedoType());
  else if (torpedoes_.isNbombArmed())
    touchCancelSkill(E_SKILL_NBOMB);
  else
    torpedoes_.popTorpedoBulletBtn();
}

void SkillUse::touchUseSkill(int id) {
  const PaoTai* const cannon = seats_.ownCannon();
  if (FishMgr::getInstance().roomRules().tellsSilence && cannon && cannon->buffs.isSilent())
    seats_.showUserSelfPaoOnTips("GDH_USER_IS_SILENT");
  else if (skillBar_.isActive(id))
    touchCancelSkill(id);
  else if (isCanUseSkill(id))
    touchActiveSkill(id);
}

skills::Surroundings SkillUse::surroundings() const {
  return {
      .sea = FishMgr::getInstance().getState(),
      .isSelectionRoom = room().isSelectionRoom(),
      .isCompRoom = room().isCompRoom(),
      .hasTask = room().hasDeskTask(),
      .hasFishBoss = room().hasFishBoss(),
      .hasClownBoss = room().hasClownBoss(),
      .isTorpedoArmed = torpedoes_.isTorpedoInUse(),
  };
}

bool SkillUse::isCanUseSkill(int id) {
  const skills::Refusal refusal = skills::refusalOf(id, surroundings());
  if (refusal.form == skills::Refusal::kTip) seats_.showUserSelfPaoOnTips(refusal.text);
  if (refusal.form == skills::Refusal::kDialog) view().showNotice(texts::get(refusal.text));
  if (refusal.disarmsTheBomb) torpedoes_.cancelSkillForBeActived(E_SKILL_NBOMB);
  return !refusal;
}

// What it costs.

void SkillUse::touchActiveSkill(int id) {
  const PaoTai* const cannon = seats_.ownCannon();
  if (!cannon) return;
  if (skills::isAiming(id)) skillBar_.popUseSkillTips(false, id, SkillTips::kUseFishLock);
  if ((skills::isAiming(id) || skills::isRage(id)) && cannon->modes.isRaging())
    return seats_.showUserSelfPaoOnTips("SKILL_RAGING");

  const UserData& user = UserData::getInstance();
  const stPropInfo item = FishData::getInstance().getPropInfo(itemOf(id));
  const int price = item.buyreq_indoor > 0 ? item.unit_price : 0;
  switch (skills::purchaseOf({
      .count = user.getPropNum(itemOf(id)),
      .price = price,
      .diamonds = user.getPropNum(kDiamond),
      .highestCannon = cannon->levels.getimaxLevel(),
      .vip = user.vipLevel(),
      .vipNeeded = item.buyreq_vip,
      .asksFirst = user.skillCostPrompt[id],
  })) {
    case skills::Purchase::none:
      return touchActiveSkillToSend(id, 0);
    case skills::Purchase::notForSale:
      return view().showNotice(texts::get("SKILL_NONE_TIPS"));
    case skills::Purchase::cannonTooWeak:
      return view().showNotice(texts::get("SKILL_CANNON_LESS30"), [this] { room().popUnlockPao(); });
    case skills::Purchase::vipTooLow:
      return view().showNotice(texts::get("PROP_BUY_VIPREQ", item.buyreq_vip), openVip);
    case skills::Purchase::ask:
      return touchActiveSkillForCostNotice(id, price);
    case skills::Purchase::tooDear:
    case skills::Purchase::buy:
      return buy(id, price);
  }
}

void SkillUse::touchActiveSkillForCostNotice(int id, int price) {
  offer_ = ask(
      view(),
      {.text = texts::get("SKILL_NONE", price),
       .confirmed = [this, id, price] { buy(id, price); },
       .buttons = PopTips::kConfirmClose,
       .nextTips = "SKILL_NEXT_TIPS",
       .nextTipsTicked = [id](bool isTicked) { UserData::getInstance().skillCostPrompt[id] = !isTicked; }});
}

void SkillUse::resultOpens() {
  if (const auto offer = offer_.lock()) BaseView::runPopOutAction(*offer);
}

void SkillUse::buy(int id, int price) {
  if (UserData::getInstance().getPropNum(kDiamond) < static_cast<unsigned>(price))
    room().popBuyDiamond();
  else
    touchActiveSkillToSend(id, 1);
}

// The request.

void SkillUse::touchActiveSkillToSend(int id, int isBuy) {
  if (isProcUseSkillVipLimit(id) || isAllUserVipLimitSkill(id) || isAllUserInDeskLimitSkill(id)) return;
  skillBar_.setActive(id, true);
  judgeSkillIsWating(id, isBuy);
}

bool SkillUse::isProcUseSkillVipLimit(int id) {
  stVipItem vip;
  if (!seats_.getAlternateVipInfo(UserData::getInstance().vipLevel(), vip) ||
      std::ranges::find(vip.skill_id, id) != vip.skill_id.end())
    return false;
  view().showNotice(texts::get("SKILL_NOTVIP", FishData::getInstance().getSkillInfo(id).unlock_vip), openVip);
  return true;
}

// Bait works for a whole desk of players who have paid.
bool SkillUse::isAllUserVipLimitSkill(int id) {
  constexpr int kTooLow = 3;  // SKILL_SELECTION_VIP and the item's text name the next level
  const auto isBelow = [this](int seat) {
    return seats_.player(seat).isSeated && seats_.player(seat).vipLevel <= kTooLow;
  };
  if (id != E_SKILL_BAIT || !room().isSelectionRoom() || std::ranges::none_of(kAllSeats, isBelow))
    return false;
  view().showNotice(texts::get("SKILL_SELECTION_VIP"));
  return true;
}

bool SkillUse::isAllUserInDeskLimitSkill(int id) {
  const auto isSeated = [this](int seat) { return seats_.player(seat).isSeated; };
  if (id != E_SKILL_NAVIGATION || !room().isDragonNestRoom() || std::ranges::all_of(kAllSeats, isSeated))
    return false;
  view().showNotice(texts::get("SKILL_DRAGON_USERNUM"));
  return true;
}

void SkillUse::judgeSkillIsWating(int id, int isBuy) {
  if (skills::isLock(id)) return locking_.calculateLockSkillState(id, 0, isBuy);
  if (id == E_SKILL_NBOMB) return torpedoes_.useNbombSkill(isBuy);
  skillBar_.awaitAnswer(id, [this, id] {
    if (skills::isAnyTorpedo(id)) torpedoes_.refuseTorpedo();
  });
  if (skills::isAnyTorpedo(id))
    torpedoes_.askForTorpedo(id, isBuy);
  else
    skillBar_.sendUserSkill(id, 0, isBuy, 0, 0);
}

void SkillUse::touchCancelSkill(int id) {
  if (skills::isLock(id))
    locking_.cancelLockWait(id);
  else if (id == E_SKILL_NBOMB && torpedoes_.isNbombArmed())
    torpedoes_.cancelNbomb();
  else if (skills::isTorpedo(id) && torpedoes_.isTorpedoArmed())
    torpedoes_.giveBack(id);
}

// The answer.

// What is granted comes as a push: every reply is a refusal. The player reads nothing of a torpedo that the room has
// asked for in vain.
void SkillUse::dealDeskCRFishSkill(const mtDeskCRFishSkill& refused) {
  const int id = refused.usSkillId;
  if (!skills::exists(id) || skills::isOfTeam(id)) return;
  if (refused.ucIsCancel && !torpedoes_.isTorpedoInUse()) return;
  skillBar_.answered(id);
  seats_.showFailureAboveOwn(refused.sResult);
  const bool isSecond = skills::isLock(id) && skillBar_.isResting(id);  // the first has been granted late
  if (refused.ucIsCancel || isSecond) return;                           // it stays as it is
  skillBar_.skillActiveNone(id);
  skillBar_.skillOutActive(id);
  if (skills::isAnyTorpedo(id) && !torpedoes_.isTorpedoArmed()) torpedoes_.refuseTorpedo();
  if (id == E_SKILL_NBOMB) torpedoes_.cancelNbomb();
  if (refused.sResult != FAIL_GOODS_NOT_ENOUGH) return;
  UserData::getInstance().setPropNum(itemOf(id), 0);
  view().updateUserInfo();
}

void SkillUse::dealDeskSIFishSkill(const mtDeskSIFishSkill& used) {
  const int id = used.usSkillId;
  if (!skills::exists(id) || skills::isOfTeam(id)) return;
  if (seats_.isOwn(used.ucSeatId)) skillBar_.answered(id);
  book(used);
  skillBar_.setSkillTime(id, used.usLastTime);
  if (!used.ucIsCancel)
    useSkill(used);
  else if (skills::isTorpedo(id))
    torpedoes_.cancelTorpedo(used.ucSeatId, id);
  view().updateUserInfo();
}

// A use that was bought costs diamonds and leaves the item alone.
void SkillUse::book(const mtDeskSIFishSkill& used) {
  const bool isOwn = seats_.isOwn(used.ucSeatId);
  const int item = itemOf(used.usSkillId);
  if (used.ucIsCancel) {
    if (isOwn) UserData::getInstance().earnProp(item, 1);
  } else if (used.uiDiamondCost > 0) {
    seats_.earnDiamonds(used.ucSeatId, -static_cast<std::int64_t>(used.uiDiamondCost));
  } else if (isOwn) {
    UserData::getInstance().spendProp(item, 1);
  }
}

void SkillUse::useSkill(const mtDeskSIFishSkill& used) {
  const int id = used.usSkillId, seat = used.ucSeatId;
  const float time = used.usLastTime, coolDown = FishData::getInstance().getSkillInfo(id).cool_down;
  constexpr bool kIsNew = true;
  if (skills::isFreeze(id))
    seaSkills_.useFreezeSkill(seat, id, time, coolDown);
  else if (skills::isAiming(id))
    locking_.useLockingSkill(seat, id, time, coolDown, kIsNew);
  else if (skills::isRage(id))
    locking_.useRageSkill(seat, id, time, coolDown, kIsNew);
  else if (id == E_SKILL_ALADIN)
    seaSkills_.useAladinSkill(seat, id, coolDown);
  else if (id == E_SKILL_BAIT)
    seaSkills_.useBaitSkill(seat, id, coolDown);
  else if (id == E_SKILL_NAVIGATION)
    seaSkills_.useNavigationSkill(seat, id, coolDown);
  else if (skills::isTorpedo(id))
    torpedoes_.useTorpedoSkill(seat, id);
  else if (id >= skills::kDuelRage)
    useGdhGeneralSkill(used);
}
