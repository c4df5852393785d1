/*
 * Registers what creates each scene and room, and the item and social windows, so that whoever
 * opens one needs its key and not its class. Scenes and rooms are handed over as functions that
 * create them, not as finished objects. The tables have to be filled before the first switch to a
 * scene.
 */
#include "app/tables.h"

#include "core/scene/scenes.h"
#include "fishing/rooms/duel/fish_alternate_pk.h"
#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/rooms/match/fish_alternate_match.h"
#include "fishing/rooms/nest/fish_alternate_dragon_nest.h"
#include "fishing/rooms/poker/fish_alternate_poker.h"
#include "fishing/rooms/sea_map/fish_alternate_sea_map.h"
#include "fishing/world/fish_scene.h"
#include "games/arcade/dograce/sai_gou_main_menu_scene.h"
#include "games/arcade/drawpoker/happy_six_main_scene.h"
#include "games/arcade/fruit/fruit_machine_scene.h"
#include "games/arcade/slot/shui_hu_main_scene.h"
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

namespace {

// Turns a room class into a plain function without arguments, whose address can stand in the
// table. A call makes a new room.
template <class Room>
std::shared_ptr<Room> room() {
  return engine::make<Room>();
}

// The entry for normal doubles as the fallback, so it has to stay even if that type gets a class
// of its own elsewhere.
void addRooms() {
  rooms::add(RoomType::normal, room<FishAlternateNormal>);  // also for types that are not named here
  // Three types lead to one class, so the class alone doesn't tell which kind of match is being
  // played.
  rooms::add(RoomType::prix, room<FishAlternateMatch>);
  rooms::add(RoomType::quickMatch, room<FishAlternateMatch>);
  rooms::add(RoomType::challenge, room<FishAlternateMatch>);
  rooms::add(RoomType::dragonNest, room<FishAlternateDragonNest>);
  rooms::add(RoomType::seaMap, room<FishAlternateSeaMap>);
  rooms::add(RoomType::duel, room<FishAlternatePk>);
  rooms::add(RoomType::poker, room<FishAlternatePoker>);
}

}  // namespace

namespace tables {

void fill() {
  StudioNodeReader::install();
  // The key is what a switch names: start-up goes to kLoginScene and so gets here. A new scene
  // needs its line in this list.
  scenes::add(kLoginScene, FishLogin::createScene);
  scenes::add(kMainHall, GameMain::createScene);
  scenes::add(kDragonNestHall, DragonNestHall::createScene);
  scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
  scenes::add(kFishingRoom, FishScene::createScene);
  scenes::add(kFruitMachine, FruitMachineScene::createScene);
  scenes::add(kSlotMachine, ShuiHuMainScene::createScene);
  scenes::add(kDrawPoker, HappySixMainScene::createScene);
  scenes::add(kDogRace, SaiGouMainMenuScene::createScene);
  scenes::add(kHoldem, DeZhouSence::createScene);
  scenes::add(kLandlord, Landlord::createScene);
  scenes::add(kBullPoker, NiuNiuMainScene::createScene);
  addRooms();
  items::addWindows();
  social::addWindows();
}

}  // namespace tables
