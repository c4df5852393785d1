// Where the player bets on a race: fifteen pairs of dogs, four chips, and what everybody has staked.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/sprite.h"
#include "engine/text.h"
#include "games/arcade/dograce/race_bets.h"
#include "ui/dd_menu_item.h"

// The caller creates it, runs init with its callbacks and then keeps it up to date. It decides
// nothing about bets: it reports the pair pressed, and the caller reads the amount from
// chosenChip().
class BetLayer : public engine::Node {
 public:
  struct Actions {
    std::function<void()> back, sound, shop, repeat, history;
    // Dogs are numbered from 1.
    std::function<void(int dog)> bark;
    // Pairs are counted from 0, as in kPairs.
    std::function<void(int pair)> bet;
    std::function<void()> chip;  // another one has been chosen
  };
  bool init(const Actions& actions);  // drawn for 1280 x 720

  // 0 until refreshChooseBetNum has brought a positive value for the chosen chip.
  int chosenChip() const { return chips_[static_cast<std::size_t>(chosen_)].value; }
  void refreshChooseBetNum(const std::int32_t (&values)[4]);  // 0 and less: the old value stays
  void showStakes(const RaceBets& bets);
  void showTotals(std::int64_t everybody, std::int64_t own);
  void showPlayer(const std::string& name, std::int64_t gold, int vipLevel);
  void showSound(bool isOn);
  void showTime(int seconds);  // below 0: none
  // The first gets the king's crown, the second the queen's.
  void refreshFirstPlaceAndSecondPlace(const std::uint8_t (&dogs)[2]);
  void addBetInfoAnim(int pair, std::int64_t amount);  // rises over the pair's button

 private:
  struct Pair {
    std::shared_ptr<DDMenuItem> button;
    std::shared_ptr<engine::Text> pays, stake, rising;
  };
  struct Chip {
    std::shared_ptr<DDMenuItem> button;
    std::shared_ptr<engine::Text> label;
    // What a bet with this chip costs; while it is 0 the chip is hidden.
    int value = 0;
  };
  std::shared_ptr<DDMenuItem> addButton(const char* picture, engine::Vec2 at, std::function<void()> pressed);
  std::shared_ptr<engine::Text> addText(engine::Node& parent, engine::Vec2 at, float font,
                                        engine::Color color);
  void addDogs(const Actions& actions);
  void addBoard(const Actions& actions);
  void addChips(const Actions& actions);
  void addPanels(const Actions& actions);
  void setChooseBet(int chip);

  // In the order of kPairs.
  std::array<Pair, kDogPairs> pairs_;
  std::array<Chip, 4> chips_;
  std::array<std::shared_ptr<engine::Sprite>, 2> crowns_;
  std::shared_ptr<engine::Sprite> loud_, mute_;
  std::shared_ptr<engine::Text> name_, gold_, vip_, total_, own_, clock_;
  // An index into chips_, not an amount. It must stay within 0 to 3, because chosenChip() uses it
  // unchecked.
  int chosen_ = 0;
};
