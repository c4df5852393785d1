#include "app/tables.h"

#include "core/scene/scenes.h"
#include "hall/dragon/dragon_nest_hall.h"
#include "hall/gold/gold_diamd_hall.h"
#include "hall/login/fish_login.h"
#include "hall/main/game_main.h"
#include "popups/items/daily/pop_timed_reward.h"
#include "popups/items/pages/set_pop.h"
#include "ui/studio_node.h"

namespace tables {
namespace {

template <class Window>
void addWindow(const char* name) {
  windows::add(name, [] { return engine::make<Window>(); });
}

}  // namespace

void fill() {
  StudioNodeReader::install();
  scenes::add(kLoginScene, FishLogin::createScene);
  scenes::add(kMainHall, GameMain::createScene);
  scenes::add(kDragonNestHall, DragonNestHall::createScene);
  scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
  addWindow<SetPop>("SetPop");
  addWindow<PopTimedReward>("PopTimedReward");
}

}  // namespace tables
