// The side games that are open, in the server's order, and what one needs to play there.
#include <optional>
#include <string>

#include "core/player/user_data.h"
#include "core/side_games.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "ui/kit/closing_tap.h"
#include "ui/kit/window.h"

namespace {

constexpr int kReturnHere = 4;  // the hall opens this window again

bool isOpen(const SideGame& game) {
  return UserData::getInstance().sideGameOpen[game.scene] == 1;
}

int leastGold(const SideGame& game) {
  return UserData::getInstance().sideGameLeastGold[game.scene];
}

// A limit of 0 or less means that there is none. Testing this first keeps negative numbers away
// from the cast, which would turn them into huge ones.
bool hasEnough(const SideGame& game) {
  return leastGold(game) <= 0 ||
         UserData::getInstance().getPropNum(kGold) >= static_cast<unsigned>(leastGold(game));
}

class PopMiniGame : public Window {
 public:
  bool init() override;
  void updateUserInfo() override;

 private:
  void loadMiniItems();
  void addItem(const SideGame& game, int place);
  void showLock(engine::Node& item, const SideGame& game);
  static void showLeastGold(engine::Node& item, int gold);
  void enter(const SideGame& game);
  void popGoldLimitTips(int minimum);
  void leave();

  std::optional<windows::OpenMark> open_{windows::kPopMiniGame};
  // The pattern taken from the layout; addItem() clones it for each open game.
  std::shared_ptr<engine::Node> template_;
};

bool PopMiniGame::init() {
  engine::pictures::addSheet("side_games.plist");
  if (!Window::init() || !setLayout("PopMiniGame.csb")) return false;
  closeByTap(*this, [this] { leave(); });
  buttons({{"pop_close", kCloseSound, [this] { leave(); }}});
  // Handlers are bound by the door's name before any item exists. addItem() gives that name to the
  // clone and makes it touchable, so the names must agree. The handler refers to the entry in
  // kSideGames and does not copy it.
  for (const SideGame& game : kSideGames)
    buttons({{std::string(game.door), kPressSound, [this, &game] { enter(game); }}});
  template_ = widgets::takePattern(layout(), "Panel_Item");
  if (template_) loadMiniItems();
  // Stays set when a side game is entered and is cleared in leave(), so the hall opens this window
  // again only after a game, not after the player has closed it.
  UserData::getInstance().returnTarget = kReturnHere;
  return true;
}

// Each character of sideGameOrder stands for one game. Unknown codes and closed games are skipped
// without using up a place, so the items leave no gaps. Ten codes at most fill the two rows of
// five.
void PopMiniGame::loadMiniItems() {
  constexpr std::size_t kMostRead = 10;
  int place = 0;
  for (const char code : UserData::getInstance().sideGameOrder.substr(0, kMostRead)) {
    const SideGame* const game = findSideGame(&SideGame::code, code);
    if (game && isOpen(*game)) addItem(*game, place++);
  }
}

void PopMiniGame::addItem(const SideGame& game, int place) {
  constexpr int kInRow = 5;
  const auto item = template_->clone();
  item->setName(std::string(game.door));
  // Place 4 stands at 978, 400, the end of the upper row; place 6 stands at 378, 160, second in
  // the lower one.
  item->setPosition(178 + 200 * static_cast<float>(place % kInRow), place < kInRow ? 400 : 160);
  if (auto* const widget = dynamic_cast<engine::Widget*>(item.get())) widget->setTouchable(true);
  widgets::setPicture(item.get(), "Image_Bg", std::string(game.doorPicture));
  showLock(*item, game);
  layout()->add(item);
}

// The player may have bought gold.
void PopMiniGame::updateUserInfo() {
  // The items are found again by the door's name that addItem() gave them. Children with other
  // names are passed over.
  for (const auto& item : layout()->children())
    if (const SideGame* const game = findSideGame(&SideGame::door, item->name())) showLock(*item, *game);
}

// Sets both states, so an item that was locked becomes bright again once the gold suffices.
void PopMiniGame::showLock(engine::Node& item, const SideGame& game) {
  constexpr engine::Color kBright{255, 255, 255}, kDark{150, 150, 150};
  const bool isLocked = !hasEnough(game);
  for (const char* const part : {"Image_TopBg", "Image_Tips", "Image_Lock", "AtlasLabel_Gold"})
    engine::setVisible(&item, part, isLocked);
  if (engine::Node* const icon = item.find("Image_Bg")) icon->setColor(isLocked ? kDark : kBright);
  // Must follow the loop above, which shows Image_Tips: for a limit below 1,000 showLeastGold()
  // hides that picture again.
  if (isLocked) showLeastGold(item, leastGold(game));
}

// In thousands or ten thousands, which a picture beside the number says; less than one is written out.
void PopMiniGame::showLeastGold(engine::Node& item, int gold) {
  constexpr int kTenThousand = 10'000, kThousand = 1'000;
  // A limit of 500 is written as 500 without a picture, 5,000 as 5 with the picture for thousands,
  // and 50,000 as 5 with the picture that the layout has.
  const int unit = gold < kThousand ? 1 : gold < kTenThousand ? kThousand : kTenThousand;
  if (unit == kThousand) widgets::setPicture(&item, "Image_Tips", "ico_mini_game_limit_1.png");
  if (unit == 1) {
    engine::setVisible(&item, "Image_Tips", false);
    if (engine::Node* const label = item.find("AtlasLabel_Gold")) label->setAnchor(0.5f, 0.5f);
  }
  widgets::setNumber(&item, "AtlasLabel_Gold", gold / unit);
}

// Both conditions are tested again at the press, because the user data may have changed since the
// items were made. Too little gold leads to a notice that offers the shop.
void PopMiniGame::enter(const SideGame& game) {
  if (!isOpen(game)) return;  // any more
  if (!hasEnough(game)) return popGoldLimitTips(leastGold(game));
  SceneMgr::getInstance().enterGame(game.serverType);
}

void PopMiniGame::popGoldLimitTips(int minimum) {
  showNotice(texts::get("LROOM_ERR_2", minimum), [] { SceneMgr::getInstance().offerShop(); });
}

// The close button and the closing tap both end here.
void PopMiniGame::leave() {
  UserData::getInstance().returnTarget = 0;
  open_.reset();  // the hall comes back at once
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopMiniGame() {
  return engine::make<PopMiniGame>();
}
