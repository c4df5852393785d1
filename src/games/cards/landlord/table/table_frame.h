// What surrounds the cards of a Landlord table from game to game: the bar above with stake, multiple and the
// landlord's cards, the three players and how many cards they hold, and the counter of the cards still out.
#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "engine/text.h"
#include "games/cards/landlord/rules/card_list.h"
#include "ui/dd_menu_item.h"

class TableFrame : public engine::Layer {
 public:
  struct Actions {
    std::function<void()> leave, autoPlay, sound, cardCounter;
  };
  bool init(const Actions& actions);
  void addCardCounter(engine::Node& parent, int z);  // above the cards of the game

  void reset();  // as before a game
  void showStake(int stake);
  void setMultiple(std::int64_t multiple);
  std::int64_t getMultiple() const { return multiple_; }
  void showGold(std::int64_t gold);
  void showSound(bool on);
  void setLandlordFlag(int position) { showHead(position, true); }
  void setNextCardNum(int count) { showCardNum(1, count); }  // 0: nothing is shown
  void setPrevCardNum(int count) { showCardNum(2, count); }
  void setBaseCard(const DdzCards& cards);
  void setRemindCardNum(const std::array<std::uint8_t, 15>& unseen);  // in the panel, which may be hidden
  void toggleUnseen();
  void hideUnseen() { unseen_->setVisible(false); }

 private:
  void addTopBar(const Actions& actions);
  void addCounters();
  void showHead(int position, bool isLandlord);
  void showCardNum(int position, int count);
  void exec_baseCard_action();
  std::shared_ptr<engine::Text> addText(engine::Node& parent, const char* name, engine::Vec2 at, float size);

  std::shared_ptr<engine::Text> stake_, multipleText_, gold_;
  std::shared_ptr<engine::Node> baseCards_, unseen_;
  std::array<std::shared_ptr<engine::Sprite>, 3> heads_;
  std::array<std::shared_ptr<engine::Sprite>, 3> counterBacks_;  // none for the player himself
  std::array<std::shared_ptr<engine::NumberLabel>, 3> counters_;
  std::shared_ptr<engine::Sprite> soundOn_, soundOff_;
  std::int64_t multiple_ = 1;
};
