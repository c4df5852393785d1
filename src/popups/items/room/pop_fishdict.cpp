// The fish that swim in the room: first the special ones with their names, below them all the others, and
// what each is worth.
#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/timers.h"
#include "fishing/world/fish_mgr.h"
#include "popups/items/room/fish_grid.h"
#include "ui/kit/effects.h"
#include "ui/kit/window.h"

namespace {

using Fish = std::vector<stFishDictItem>;

// Of these values, kSpecial alone changes how a cell looks; 2, 3 and 4 share one block and one
// layout.
enum FishDictType { kSpecial = 1, kLastType = 4 };  // those between are small like the last
constexpr float kWidth = 800;

// Outside the fishing room there is no room to ask, so the window then shows the fish of room 1.
int currentRoom() {
  return SceneMgr::getInstance().getCurSceneType() == kFishingRoom ? FishMgr::getInstance().getRoomId() : 1;
}

// Both bounds count. One pass for each type sorts the result by type while fish of the same type
// keep their order in `all`; a fish with a type outside the bounds is left out.
Fish getFishDict(const Fish& all, int firstType, int lastType) {
  Fish found;
  for (int type = firstType; type <= lastType; ++type)
    std::ranges::copy_if(all, std::back_inserter(found),
                         [type](const auto& fish) { return fish.TYPE == type; });
  return found;
}

// The worth comes from the fish's own record, found by FISH_ID. The anchor lies at the right end,
// so a longer number grows to the left and its last digit stays at `place`.
void addWorth(engine::Node& cell, const stFishDictItem& fish, engine::Vec2 place) {
  stFishSingleInfo info;
  FishData::getInstance().parseFishSingleInfo(info, fish.FISH_ID);
  const auto worth = std::make_shared<engine::NumberLabel>();
  worth->setPicture(ResourceMgr::getInstance().getTexSprName("num_fish_dict.png"), {16, 22}, '0');
  worth->setText(std::to_string(info.LIFE_GOLD_VALUE));
  worth->setScale(0.8f);
  worth->setAnchor(1, 0.5f);
  worth->setPosition(place);
  cell.add(worth);
}

// TYPE picks the background and FISH_ID the icon. Special cells are larger, so icon and worth have
// other places there, and only they get a name picture. A SHOW_RATE of 0 hides the worth.
void addCell(engine::Node& block, engine::Vec2 place, const stFishDictItem& fish) {
  const bool isSpecial = fish.TYPE == kSpecial;
  const auto cell = effects::addPicture(block, place, formatText("fish_dict_item_%d.png", fish.TYPE));
  const engine::Vec2 iconPlace = isSpecial ? engine::Vec2{54, 45} : engine::Vec2{55, 33};
  effects::addPicture(*cell, iconPlace, formatText("fish%02d_icon.png", fish.FISH_ID))
      ->setScale(fish.FISH_SIZE);
  if (isSpecial) effects::addPicture(*cell, {136, 37}, formatText("fish_dict_name%d.png", fish.FISH_ID));
  if (fish.SHOW_RATE != 0) addWorth(*cell, fish, isSpecial ? engine::Vec2{175, 15} : engine::Vec2{100, 17});
}

class PopFishdict : public Window {
 public:
  PopFishdict() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

 private:
  void loadFishDictBg(engine::List& list);
  // Null without fish; `height` is what it takes on the sheet.
  std::shared_ptr<engine::Node> createItems(int kind, const FishGrid& grid, Fish fish, float& height);
};

bool PopFishdict::init() {
  if (!Window::init() || !setLayout("PopFishdict.csb")) return false;
  buttons({{"FishDict_BtnX", kCloseSound, [this] { close(); }}});
  if (auto* const list = layout()->find<engine::List>("ListFish")) loadFishDictBg(*list);
  return true;
}

// The sheet must be as high as both blocks together, so they are built before anything is placed.
// With 200 above and 300 below it is 500 high, the others sit at y 130 and the special ones at
// 380.
void PopFishdict::loadFishDictBg(engine::List& list) {
  constexpr float kTitle = 20;
  list.setScrollBar(false);
  list.setAlignment(3);
  engine::Node* const sheet = list.item(0);
  if (!sheet) return;
  const Fish all = FishData::getInstance().getRoomFish(currentRoom());
  Fish special = getFishDict(all, kSpecial, kSpecial), others = getFishDict(all, kSpecial + 1, kLastType);
  // The sizes are read here, before the lists are moved into createItems().
  const FishGrid specialGrid{special.size(), 4, {198, 69}, kWidth},
      otherGrid{others.size(), 7, {109, 62}, kWidth};
  // A block without fish leaves its height at 0, so the other one gets the sheet to itself.
  float above = 0, below = 0;
  const auto first = createItems(kSpecial, specialGrid, std::move(special), above);
  const auto second = createItems(kLastType, otherGrid, std::move(others), below);
  sheet->setSize({kWidth, above + below});
  if (second) second->setPosition(kWidth / 2, below / 2 - kTitle);
  if (first) first->setPosition(kWidth / 2, above / 2 + below - kTitle);
  sheet->add(second);
  sheet->add(first);
  list.jumpToStart();
}

// The cells come one after the other.
std::shared_ptr<engine::Node> PopFishdict::createItems(int kind, const FishGrid& grid, Fish fish,
                                                       float& height) {
  constexpr double kPace = 0.05;  // seconds
  constexpr float kBetween = 20;
  if (fish.empty()) return nullptr;
  height = grid.height() + kBetween;
  auto block = std::make_shared<engine::Node>();
  effects::addPicture(*block, {0, grid.height() / 2 + 10}, formatText("fish_dict_title_%d.png", kind));
  // Read before the list moves into the callback below: the index of the final fish, 4 for five of
  // them.
  const int last = static_cast<int>(fish.size()) - 1;
  // The kind in the name keeps the timers of the two blocks apart. The window owns the timer, so
  // the callback holds the block only weakly.
  engine::every(
      *this, formatText("tmp_dict_%d", kind), kPace,
      [holder = std::weak_ptr(block), grid, fish = std::move(fish), next = size_t{0}](double) mutable {
        if (const auto node = holder.lock()) addCell(*node, grid.placeOf(next), fish[next]);
        ++next;
      },
      last);
  return block;
}

}  // namespace

std::shared_ptr<engine::Node> makePopFishdict() {
  return engine::make<PopFishdict>();
}
