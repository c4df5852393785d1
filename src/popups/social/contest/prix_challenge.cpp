#include "popups/social/contest/prix_challenge.h"

#include "core/player/user_data.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/world/fish_mgr.h"
#include "popups/social/contest/contest_entry.h"
#include "ui/kit/room_entry.h"

namespace act = engine::act;

namespace {

constexpr const char *kJoin = "Button_freeChallenge", *kGiveUp = "Image_giveup_challenge";

// The room of a race that goes on; null elsewhere.
Room* raceAround() {
  FishMgr& sea = FishMgr::getInstance();
  return sea.getRoomType() == RoomType::prix ? sea.room() : nullptr;
}

}  // namespace

void PrixChallenge::take(engine::Node* layout) {
  layout_ = layout;
  window_.buttons({{kJoin, BaseView::kPressSound,
                    [this] {
                      if (isCanChallenge()) askBeforeContest(window_, [this] { challengeSignUp(); });
                    }},
                   {kGiveUp, BaseView::kPressSound, [this] { handleGiveUpChallenge(); }}});
  update();
}

void PrixChallenge::update() {
  updateChallengeBtnState(prix_rules::challengeState(info_));
  updateChallengeBtnVisible();
}

void PrixChallenge::updateChallengeBtnState(CBState state) {
  constexpr int kDim = 100, kBright = 255;
  constexpr double kSeconds = 0.3;
  engine::Node* const button = engine::find(layout_, kJoin);
  if (!button) return;
  button->setTag(static_cast<int>(state));
  if (engine::Node* const light = button->find("Image_subitem/Sprite_btn_signin_light")) {
    light->stopActions();
    light->setVisible(state == CBState::free);
    light->setOpacity(kDim);
    if (state == CBState::free)
      light->run(act::forever(act::sequence({act::fadeTo(kSeconds, kBright), act::fadeTo(kSeconds, kDim)})));
  }
  if (state == CBState::none) return;
  engine::setVisible(button, "Image_subitem", state != CBState::paid);
  engine::setVisible(button, "Image_subitem/word_complete_freechallenge", state == CBState::free);
  engine::setVisible(button, "Image_subitem/word_complete_continue", state == CBState::goOn);
  const auto& [goods, count] = info_.kPrixGoodsA;
  widgets::setPicture(button, "Sprite_cost_icon", FishData::getInstance().getPropPngName(goods));
  engine::setNumber(button, "AtlasLabel_cost", count);
}

// Who is in a race can only leave it. Nobody else enters before he knows the price.
void PrixChallenge::updateChallengeBtnVisible() {
  engine::setVisible(layout_, kJoin, !raceAround() && info_.sResult == OK);
  engine::setVisible(layout_, kGiveUp, raceAround());
}

// The first thing that stands in the way is told. The hours are the server's, and only its clock counts: whoever comes
// too early or too late is refused by the room.
bool PrixChallenge::isCanChallenge() {
  if (info_.ucIsOpen == 0) {
    window_.showFailure(FAIL_ROOM_NO_OPEN);
    return false;
  }
  const room_entry::Limits limits{.gold = info_.uiGoldMin, .gunLevel = info_.ucGunLevelLimit};
  return !room_entry::refuse(window_, room_entry::check(limits)) && isProcCBStateLimit();
}

bool PrixChallenge::isProcCBStateLimit() {
  const CBState state = prix_rules::challengeState(info_);
  if (state != CBState::paid) return state != CBState::none;
  const auto& [goods, count] = info_.kPrixGoodsA;
  if (goods != kGold && goods != kDiamond) return match_end::isHasNextCost(window_, info_.kPrixGoodsA);
  if (UserData::getInstance().getPropNum(goods) >= count) return true;
  const auto offer = [this, price = count](const char* text, ShopPop::ShopType shop) {
    window_.showNotice(texts::get(text, price), [shop] { SceneMgr::getInstance().offerShop(shop); });
  };
  goods == kGold ? offer("LROOM_ERR_2", ShopPop::kGold) : offer("LROOM_ERR_4", ShopPop::kDiamonds);
  return false;
}

// The desk hears nothing more until the player is in.
void PrixChallenge::challengeSignUp() const {
  constexpr int kUsualRoom = 11;  // it tells the server's type, whichever room is open
  UserData::getInstance().enteredGunLevelMin = info_.ucGunLevelLimitSwitch;
  UserData::getInstance().prixGoesOn = prix_rules::challengeState(info_) == CBState::goOn;
  enterContest(info_.ucRoomId, kReturnToPrix);
  session().g_norFishingToComp = 1;  // the room around him has said all
  SceneMgr::getInstance().setUISwitchToServerType(SceneMgr::getServerTypeByRoomId(kUsualRoom));
}

void PrixChallenge::handleGiveUpChallenge() {
  constexpr int kLeast = 50;  // bullets to be used before
  const Room* const race = raceAround();
  if (!race) return;
  const int granted = race->getTotalCompBulletNum();
  if (granted > 0 && race->getCurrCompBulletNum() + kLeast >= granted)
    return window_.showNotice(texts::get("PRIX_GIVEUP_LIMIT"));
  window_.showQuestion(texts::get("PRIX_GIVEUP"), [this] {
    if (Room* const room = raceAround()) room->onGiveUpPrixChallenge();
    window_.close();
  });
}
