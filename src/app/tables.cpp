#include "app/tables.h"

#include "core/scene/scenes.h"
#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/world/fish_scene.h"
#include "games/cards/holdem/de_zhou_sence.h"
#include "games/cards/landlord/table/landlord.h"
#include "games/cards/niuniu/niu_niu_main_scene.h"
#include "hall/dragon/dragon_nest_hall.h"
#include "hall/gold/gold_diamd_hall.h"
#include "hall/login/fish_login.h"
#include "hall/main/game_main.h"
#include "popups/items/item_windows.h"
#include "popups/social/social_windows.h"
#include "ui/studio_node.h"

namespace tables {

void fill() {
  StudioNodeReader::install();
  scenes::add(kLoginScene, FishLogin::createScene);
  scenes::add(kMainHall, GameMain::createScene);
  scenes::add(kDragonNestHall, DragonNestHall::createScene);
  scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
  scenes::add(kFishingRoom, FishScene::createScene);
  scenes::add(kHoldem, DeZhouSence::createScene);
  scenes::add(kLandlord, Landlord::createScene);
  scenes::add(kBullPoker, NiuNiuMainScene::createScene);
  rooms::add(RoomType::normal, [] { return engine::make<FishAlternateNormal>(); });
  items::addWindows();
  social::addWindows();
}

}  // namespace tables
