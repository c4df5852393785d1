/*
 * Builds what a player presses at a cannon and turns each press into an action. The add functions
 * create the nodes and hang them on the cannon, most of them without a position; placeParts gives
 * them one from the cannon's size and has to run after them. The buttons made by addButton pass
 * their name to a handler, which picks the action by that name. Auto fire is a single flag: the
 * row switches it on, a tap on the own cannon or a call of stopAutoFire switches it off.
 */
#include "fishing/world/cannon/cannon_buttons.h"

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/skill_ids.h"

namespace act = engine::act;
using engine::Vec2;

// The name is also the key that the press handlers compare, so a button that is renamed here needs
// the same change in its handler.
struct CannonButtons::Place {
  const char *name, *picture;
  Vec2 position;
  const char* sign = nullptr;  // on the picture
};

namespace {

constexpr float kClosed = 0.01f;  // the size of a closed row

std::string resolved(const std::string& picture) {
  return ResourceMgr::getInstance().getTexSprName(picture);
}

// Its sign shrinks with it.
void shrinkWhilePressed(engine::Widget& button, const engine::WidgetEvent&) {
  button.setScale(button.isPressed() ? 0.9f : 1);
}

}  // namespace

// Returns null when the picture gives no button, so whoever keeps the result has to check it. The
// click keeps a bare `this`: the CannonButtons must live as long as the button can be pressed.
std::shared_ptr<engine::Button> CannonButtons::addButton(engine::Node& parent, const Place& place,
                                                         void (CannonButtons::*pressed)(const std::string&)) {
  auto button = engine::make<engine::Button>(resolved(place.picture));
  if (!button) return nullptr;
  button->setName(place.name);
  button->setPosition(place.position);
  // A press scale of 1 leaves the shrinking to shrinkWhilePressed alone, which sets the scale of
  // the node itself.
  button->setPressScale(1);
  button->onTouch(shrinkWhilePressed);
  button->onClick([this, pressed](engine::Widget& sender, const auto&) { (this->*pressed)(sender.name()); });
  // The null check has to come before resolved(), which would otherwise build a std::string from a
  // null pointer. A sign whose picture is missing is left out and the button still works.
  if (const auto sign = place.sign ? engine::make<engine::Sprite>(resolved(place.sign)) : nullptr) {
    sign->setPosition(button->size().width / 2, button->size().height / 2);
    button->add(sign);
  }
  parent.add(button);
  return button;
}

// The cannon itself.

void CannonButtons::addTouchArea() {
  const auto area = engine::make<engine::Panel>();
  area->setName("paoselfbtn");
  // Anchored in its middle, because placeParts lays it on the barrel's place.
  area->setAnchor(0.5f, 0.5f);
  area->setSize({112, 78});
  area->setTouchable(true);
  area->onClick([this](engine::Widget&, const auto&) { onTouchPao(); });
  cannon_.add(area, 1);
  area_ = area;
}

// On the own cannon a tap either ends auto fire or, if that was off, opens the row; stopAutoFire
// asks and clears in one step. On another cannon it names the target of a duel while the room
// waits for one, and otherwise toggles that user's pop.
void CannonButtons::onTouchPao() {
  Room* const room = FishMgr::getInstance().room();
  if (!room) return;
  MusicMgr::getInstance().playSoundEffet("btn1.ogg");
  if (cannon_.isOwn())
    stopAutoFire() ? room->onCancelledShoot() : popAbovePaoTips(true);
  else if (room->waitsForCannonTarget())
    room->sendUserSkill(skills::kDuelTarget, 0, 0, 0, cannon_.serverSeat());
  else
    room->showUserPop(cannon_.getUserSeat(), !room->isUserPop(cannon_.getUserSeat()));
}

void CannonButtons::touched() {
  if (!cannon_.isOwn()) return;
  popAbovePaoTips(false);
  showTipsMyPosition();
}

// Never with a touch that opens a window or a panel: it would lie over that.
void CannonButtons::showTipsMyPosition() {
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  // The flag falls only when the tip is really added. A touch that comes without an effect layer,
  // or while isOwnCannonFree says no, leaves the tip pending for a later touch; once shown, it
  // doesn't come again.
  if (!positionTipPending_ || !effects || !effects->tips.isOwnCannonFree()) return;
  positionTipPending_ = false;
  effects->tips.addNewGuideTips(SkillTips::kMyPosition, cannon_.tipPlace(), 5);
}

// Levels.

void CannonButtons::addLevelButtons() {
  // The three buttons share one parent, so setBtnVisibleForChangeLevel hides them together. Their
  // places are left empty here and come from placeParts.
  levelMenu_ = std::make_shared<engine::Node>();
  levelMenu_->setName("CHANGELEVELBTN");
  const auto press = &CannonButtons::changLevelCall;
  minus_ = addButton(*levelMenu_, {"sublevel", "pao_bg.png", {}, "pao_flag_mul.png"}, press);
  plus_ = addButton(*levelMenu_, {"addlevel", "pao_bg.png", {}, "pao_flag_add.png"}, press);
  unlock_ = addButton(*levelMenu_, {"unlock", "unlock_lock.png", {}}, press);
  // The visibility of the lock is itself the state that isUnlock reads, and CannonFiring::fire
  // refuses to shoot while it shows. So it has to start hidden.
  if (unlock_) unlock_->setVisible(false);
  cannon_.add(levelMenu_, 1);
}

// Apart from "unlock" and "sublevel", any name raises the level. While the level can't be changed
// the press does nothing, and an open row stays open.
void CannonButtons::changLevelCall(const std::string& button) {
  if (cannon_.levels.isCannotChangeLevel()) return;
  popAbovePaoTips(false);
  // Leaves before the position tip at the end, which comes only with plus and minus.
  if (button == "unlock") return cannon_.levels.clickunlockPao();
  if (button == "sublevel") {
    cannon_.levels.decreasePaoLevel();
  } else {
    cannon_.levels.showAddPaoTips(false);
    cannon_.levels.increasePaoLevel();
  }
  showTipsMyPosition();
}

// Unlike changLevelCall it keeps the row open, as these two buttons stand in that row and several
// presses may follow each other.
void CannonButtons::changePaoLevelForDragonNestCall(const std::string& button) {
  if (cannon_.levels.isCannotChangeLevel()) return;
  button == "addlevel" ? cannon_.levels.increasePaoLevel() : cannon_.levels.decreasePaoLevel();
}

void CannonButtons::showUnlock(bool show) {
  // Stands before the null check, so that the preview ends also at a cannon that has no lock
  // button.
  if (!show) cannon_.levels.endPreview();
  if (!unlock_) return;
  unlock_->setVisible(show);
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (!show && effects) effects->tips.removeNewGuideTips(SkillTips::kUnlock);
}

void CannonButtons::setBtnVisibleForChangeLevel(bool visible) {
  if (levelMenu_) levelMenu_->setVisible(visible);
}

// The row above the cannon.

void CannonButtons::addRows(bool withDragonNest) {
  // A row starts just as Row::close leaves it, small, hidden and with isOpen false, so the first
  // opening runs like the later ones.
  const auto addRow = [this](Row& row) {
    row.node = std::make_shared<engine::Node>();
    row.node->setScale(kClosed);
    row.node->setVisible(false);
    cannon_.add(row.node, 10);
  };
  addRow(row_);
  // The buttons stand 70 apart around the middle of the row: -105, -35, 35 and 105.
  for (const Place& place : {Place{"infobtn", "paoself_info.png", {-105, 30}},
                             {"changegunbtn", "paoself_changegun.png", {-35, 30}},
                             {"talkbtn", "paosel_liaotian.png", {35, 30}},
                             {"autoshootbtn", "paoself_autoshoot.png", {105, 30}}})
    addButton(*row_.node, place, &CannonButtons::clickAbovePaoBtnCall);
  // Without the dragon nest its row keeps a null node, which open, close and placeParts pass over.
  if (!withDragonNest) return;

  addRow(dragonNestRow_);
  engine::Node& row = *dragonNestRow_.node;
  const auto step = &CannonButtons::changePaoLevelForDragonNestCall;
  addButton(row, {"sublevel", "dn_btn_cannon_sub.png", {-70, -15}}, step);
  addButton(row, {"addlevel", "dn_btn_cannon_add.png", {70, -15}}, step);
  // Chat and auto fire carry the same names as in the other row, so clickAbovePaoBtnCall serves
  // both.
  addButton(row, {"talkbtn", "dn_btn_chat.png", {-33, 30}}, &CannonButtons::clickAbovePaoBtnCall);
  addButton(row, {"autoshootbtn", "dn_btn_auto_s.png", {33, 30}}, &CannonButtons::clickAbovePaoBtnCall);
  const Vec2 numberPlace{0, -15};
  if (const auto back = engine::make<engine::Sprite>(resolved("dn_cannon_numbg.png"))) {
    back->setPosition(numberPlace);
    row.add(back, 5);
  }
  dragonNestMultiple_ = engine::make<engine::NumberLabel>(
      std::to_string(cannon_.look.getMuliteByLevel()), resolved("num_shop.png"), engine::Size{13, 18}, '0');
  if (!dragonNestMultiple_) return;
  dragonNestMultiple_->setAnchor(0.5f, 0.5f);
  dragonNestMultiple_->setPosition(numberPlace);
  row.add(dragonNestMultiple_, 5);
}

void CannonButtons::showMultiple(int multiple) {
  if (dragonNestMultiple_) dragonNestMultiple_->setText(std::to_string(multiple));
}

void CannonButtons::Row::open() {
  if (!node || isOpen) return;
  isOpen = true;
  // Stops a closing that still runs; its final hide would make the newly opened row vanish.
  node->stopActions();
  node->run(act::sequence({act::show(), act::scaleTo(0.35, 1)}));
}

void CannonButtons::Row::close() {
  if (!node || !isOpen) return;
  // Falls before the shrinking begins, so clickAbovePaoBtnCall ignores presses during those 0.2
  // seconds.
  isOpen = false;
  node->stopActions();
  node->run(act::sequence({act::scaleTo(0.2, kClosed), act::hide()}));
}

// Opening chooses the row by the cannon's mode. Closing goes to both rows, so it needs no
// knowledge of the mode in which one was opened; a row that isn't open ignores it.
void CannonButtons::popAbovePaoTips(bool show) {
  Room* const room = FishMgr::getInstance().room();
  if (show && room) room->ownRowOpens();
  if (show) return (cannon_.isDragonNest() ? dragonNestRow_ : row_).open();
  row_.close();
  dragonNestRow_.close();
}

void CannonButtons::clickAbovePaoBtnCall(const std::string& button) {
  Room* const room = FishMgr::getInstance().room();
  if (!room || !isRowOpen()) return;
  MusicMgr::getInstance().playSoundEffet("btn1.ogg");
  // The row closes before the action, whichever button it was, so a window that opens next doesn't
  // share the screen with an open row.
  popAbovePaoTips(false);
  if (button == "infobtn") return room->showUserPop(cannon_.getUserSeat(), true);
  if (button == "changegunbtn") return room->showSwitchCannon();
  if (button == "talkbtn") return room->showPopChat();
  // What remains is the auto fire button. Without an active month card it leads to the card's
  // window, and the flag stays as it was.
  if (!UserData::getInstance().monthCardActive) return room->showMonthCard();
  // The exchange sets the flag and tells whether it was off, so the room hears of a start only
  // once.
  if (!std::exchange(autoFire_, true)) room->onStartShootForAuto();
}

bool CannonButtons::stopAutoFire() {
  return std::exchange(autoFire_, false);
}

void CannonButtons::placeParts() {
  // `height` is half of the cannon's height. For a cannon of 160 by 100 the level buttons come to
  // x 3 and 157, the lock to (80, 75) and the plain row to (80, 138).
  const float middle = cannon_.size().width / 2, height = cannon_.size().height / 2;
  const auto place = [](const std::shared_ptr<engine::Node>& part, Vec2 position) {
    if (part) part->setPosition(position);
  };
  place(area_, cannon_.look.barrelPlace());
  place(minus_, {middle - 77, 25});
  place(plus_, {middle + 77, 25});
  place(unlock_, {middle, height + 25});
  place(row_.node, {middle, height + 88});
  place(dragonNestRow_.node, {middle, height + 78});
}
