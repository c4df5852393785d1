/*
 * Lets the player step through the stakes of the server's rooms and start a game. The buttons that
 * need a room stay disabled until setRooms() has copied the list; from then on chosen_ is the
 * index that the shown stake, stake() and roomId() share.
 */
#include "games/cards/landlord/table/stake_choice.h"

#include <algorithm>
#include <string>
#include <utility>

#include "games/cards/landlord/table/table_button.h"
#include "ui/kit/effects.h"

namespace {

constexpr int kMostOffered = 3;

}  // namespace

bool StakeChoice::init(const Actions& actions) {
  constexpr float kStakeHeight = 355;
  constexpr engine::Color kGreen{0, 255, 0};
  effects::addPicture(*this, {568, 320}, "ddz_select_bg.png");
  effects::addPicture(*this, {568, 430}, "ddz_basenum.png");
  const auto frame = effects::addPicture(*this, {568, kStakeHeight}, "ddz_num_bg.png");
  stake_ = engine::make<engine::Text>("50", 30.0f);
  stake_->setName("stake");
  stake_->setTextColor(kGreen);
  stake_->setBold();
  stake_->setWidest(116);  // beside the coin
  stake_->setPosition(frame->size().width / 2, frame->size().height / 2);
  frame->add(stake_);
  previous_ =
      addButton("previous stake", "ddz_del_btn.png", {408, kStakeHeight}, [this] { setBaseNumShow(-1); });
  next_ = addButton("next stake", "ddz_add_btn.png", {728, kStakeHeight}, [this] { setBaseNumShow(1); });
  start_ = addButton("start", "ddz_startgame_btn.png", {578, 250}, actions.start);
  addButton("rules", "ddz_btn_game_rule.png", {778, 225}, actions.rules);
  addButton("shop", "ddz_btn_charge.png", {115, 590}, actions.shop);
  // Rules and shop need no room and can be pressed from the start.
  for (const auto& button : {previous_, next_, start_}) button->setEnabled(false);
  return true;
}

std::shared_ptr<DDMenuItem> StakeChoice::addButton(const char* name, const char* picture, engine::Vec2 at,
                                                   std::function<void()> pressed) {
  constexpr int kAbovePictures = 10;
  auto button = tableButton(name, picture, at, std::move(pressed));
  const auto grey = engine::make<engine::Sprite>(picture);
  grey->setGrey(true);
  button->setDisabledSprite(grey);  // until the server has named its rooms
  add(button, kAbovePictures);
  return button;
}

void StakeChoice::setRooms(const mtCmdDDZCRRoom& rooms) {
  rooms_ = rooms;
  // Keeps the earlier choice if the new list still reaches that far: with chosen_ at 2 and two
  // rooms it becomes 1.
  chosen_ = std::min(chosen_, std::min<int>(rooms.ucNum, kMostOffered) - 1);
  for (const auto& button : {previous_, next_, start_}) button->setEnabled(true);
  show();
}

void StakeChoice::setBaseNumShow(int step) {
  const int offered = std::clamp<int>(rooms_.ucNum, 1, kMostOffered);
  // Wraps at both ends. With three offered, a step back from 0 gives (0 - 1 + 3) % 3 = 2, and a
  // step on from 2 gives 6 % 3 = 0.
  chosen_ = (chosen_ + step + offered) % offered;
  show();
}

void StakeChoice::show() {
  stake_->setText(std::to_string(stake()));
}

int StakeChoice::stake() const {
  return rooms_.kRoom[chosen_].iScore;
}

int StakeChoice::roomId() const {
  // Relies on the rooms being numbered in a row from the first, within one byte: 255 is followed
  // by 0.
  return (rooms_.kRoom[0].ucRoomId + chosen_) % 256;
}
