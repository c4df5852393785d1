// The side games that are open, in the server's order, and what one needs to play there.
#include <algorithm>
#include <string>

#include "core/player/user_data.h"
#include "core/scene/scenes.h"
#include "core/scene/server_types.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/touch.h"
#include "ui/kit/window.h"

namespace {

struct GameDoor {
  char code;  // in the server's order
  SideGame game;
  const char *name, *icon;
  int scene;
};
constexpr GameDoor kDoors[] = {
    {1, kSlotGame, "EXTEND_SHZ", "ico_mini_game_shz.png", kSlotMachine},
    {2, kBullPokerGame, "EXTEND_NN", "ico_mini_game_wzp.png", kBullPoker},
    {3, kFruitGame, "EXTEND_SGJ", "ico_mini_game_sgj.png", kFruitMachine},
    {4, kHoldemGame, "EXTEND_DZPK", "ico_mini_game_hldz.png", kHoldem},
    {5, kLandlordGame, "EXTEND_DDZ", "ico_mini_game_ddz.png", kLandlord},
    {6, kDogRaceGame, "EXTEND_DR", "ico_mini_game_sg.png", kDogRace},
    {7, kDrawPokerGame, "EXTEND_SC", "ico_mini_game_lzp.png", kDrawPoker},
};
constexpr int kReturnHere = 4;  // the hall opens this window again

bool isOpen(const GameDoor& door) {
  return UserData::getInstance().sideGameOpen[door.game] == 1;
}

int leastGold(const GameDoor& door) {
  return UserData::getInstance().sideGameLeastGold[door.game];
}

bool hasEnough(const GameDoor& door) {
  return leastGold(door) <= 0 ||
         UserData::getInstance().getPropNum(kGold) >= static_cast<unsigned>(leastGold(door));
}

class PopMiniGame : public Window {
 public:
  bool init() override;
  void updateUserInfo() override;

 private:
  void loadMiniItems();
  void addItem(const GameDoor& door, int place);
  void showLock(engine::Node& item, const GameDoor& door);
  void enter(const GameDoor& door);
  void popGoldLimitTips(int minimum);
  void leave();

  windows::OpenMark open_{windows::kPopMiniGame};
  std::shared_ptr<engine::Node> template_;
};

bool PopMiniGame::init() {
  engine::pictures::addSheet("side_games.plist");
  if (!Window::init() || !setLayout("PopMiniGame.csb")) return false;
  engine::TouchListener beside;
  beside.began = [](const engine::Touch&) { return true; };
  beside.ended = [this](const engine::Touch&) { leave(); };
  engine::blockTouches(*this, std::move(beside));
  buttons({{"pop_close", kCloseSound, [this] { leave(); }}});
  for (const GameDoor& door : kDoors) buttons({{door.name, kPressSound, [this, &door] { enter(door); }}});
  template_ = widgets::takePattern(layout(), "Panel_Item");
  if (template_) loadMiniItems();
  UserData::getInstance().returnTarget = kReturnHere;
  return true;
}

void PopMiniGame::loadMiniItems() {
  constexpr std::size_t kMostRead = 10;
  int place = 0;
  for (const char code : UserData::getInstance().sideGameOrder.substr(0, kMostRead)) {
    const auto* const door = std::ranges::find(kDoors, code, &GameDoor::code);
    if (door != std::end(kDoors) && isOpen(*door)) addItem(*door, place++);
  }
}

void PopMiniGame::addItem(const GameDoor& door, int place) {
  constexpr int kInRow = 5;
  const auto item = template_->clone();
  item->setName(door.name);
  item->setPosition(178 + 200 * static_cast<float>(place % kInRow), place < kInRow ? 400 : 160);
  if (auto* const widget = dynamic_cast<engine::Widget*>(item.get())) widget->setTouchable(true);
  widgets::setPicture(item.get(), "Image_Bg", door.icon);
  showLock(*item, door);
  layout()->add(item);
}

// The player may have bought gold.
void PopMiniGame::updateUserInfo() {
  for (const auto& item : layout()->children()) {
    const auto* const door = std::ranges::find(kDoors, item->name(), &GameDoor::name);
    if (door != std::end(kDoors)) showLock(*item, *door);
  }
}

void PopMiniGame::showLock(engine::Node& item, const GameDoor& door) {
  constexpr int kTenThousand = 10'000, kThousand = 1'000;
  constexpr engine::Color kBright{255, 255, 255}, kDark{150, 150, 150};
  const bool isLocked = !hasEnough(door), isSmall = leastGold(door) < kTenThousand;
  for (const char* const part : {"Image_TopBg", "Image_Tips", "Image_Lock", "AtlasLabel_Gold"})
    engine::setVisible(&item, part, isLocked);
  if (engine::Node* const icon = item.find("Image_Bg")) icon->setColor(isLocked ? kDark : kBright);
  if (!isLocked) return;
  if (isSmall) widgets::setPicture(&item, "Image_Tips", "ico_mini_game_limit_1.png");
  widgets::setNumber(&item, "AtlasLabel_Gold", leastGold(door) / (isSmall ? kThousand : kTenThousand));
}

void PopMiniGame::enter(const GameDoor& door) {
  if (!isOpen(door)) return;  // any more
  if (!hasEnough(door)) return popGoldLimitTips(leastGold(door));
  SceneMgr::getInstance().enterGame(server_types::ofScene(door.scene));
}

void PopMiniGame::popGoldLimitTips(int minimum) {
  showNotice(texts::get("LROOM_ERR_2", minimum), [] { SceneMgr::getInstance().popBaseViewBuy(); });
}

void PopMiniGame::leave() {
  UserData::getInstance().returnTarget = 0;
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopMiniGame() {
  return engine::make<PopMiniGame>();
}
