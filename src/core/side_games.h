// What the house knows of each side game. Whoever asks names a fact that he has:
//
//   const SideGame* const game = findSideGame(&SideGame::scene, kHoldem);
//
// A row that lacks a fact, or takes another game's, doesn't compile.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <iterator>
#include <string_view>
#include <type_traits>

#include "core/music_mgr.h"
#include "core/res_versions.h"
#include "core/scene_tags.h"
#include "engine/geometry.h"
#include "net/protocol/hall.h"

struct SideGame {
  int scene;                                   // a scenetag
  int serverType;                              // of the server that it is played on
  int resGroup;                                // a ResModule
  std::string_view folder;                     // of its resources
  std::array<std::string_view, 7> subfolders;  // that are searched, too, in this order; empty: no more
  std::string_view versionFile;                // in the folder
  std::string_view logo;                       // while it loads
  int sounds;                                  // a SoundCategory
  std::string_view soundSwitch;                // the setting that turns them off
  // Its door in the hall's list: the code by which the server orders them, its widget and picture, and what
  // the hall refresh says of it.
  char code;
  std::string_view door, doorPicture;
  std::uint8_t mtPtclHallRefresh_resp::* isOpen;
  std::int32_t mtPtclHallRefresh_resp::* leastGold;
  engine::Vec2 guildButton;  // a place of its own where bets lie under the usual one
};

inline constexpr engine::Vec2 kUsualGuildButton{1087, 271};

// Their folders are searched in this order.
inline constexpr SideGame kSideGames[] = {
    {.scene = kSlotMachine,
     .serverType = 6,
     .resGroup = kSlotRes,
     .folder = "ShzRes",
     .subfolders = {"sound"},
     .versionFile = "version_shz.data",
     .logo = "extend_shz_logo.png",
     .sounds = kSoundShuiHu,
     .soundSwitch = "music_shz_on",
     .code = 1,
     .door = "EXTEND_SHZ",
     .doorPicture = "ico_mini_game_shz.png",
     .isOpen = &mtPtclHallRefresh_resp::ucSHZCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iSHZGoldLimitMin,
     .guildButton = kUsualGuildButton},
    {.scene = kBullPoker,
     .serverType = 9,
     .resGroup = kBullPokerRes,
     .folder = "BRNN",
     .subfolders = {"sound"},
     .versionFile = "version_brnn.data",
     .logo = "extend_niuniu_logo.png",
     .sounds = kSoundNiuNiu,
     .soundSwitch = "music_brnn_on",
     .code = 2,
     .door = "EXTEND_NN",
     .doorPicture = "ico_mini_game_wzp.png",
     .isOpen = &mtPtclHallRefresh_resp::ucNNCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iNNGoldLimitMin,
     .guildButton = {1012, 566}},
    {.scene = kFruitMachine,
     .serverType = 8,
     .resGroup = kFruitRes,
     .folder = "FruitMachine",
     .subfolders = {"sound"},
     .versionFile = "version_fm.data",
     .logo = "extend_sgj_logo.png",
     .sounds = kSoundFruitMachine,
     .soundSwitch = "music_fm_on",
     .code = 3,
     .door = "EXTEND_SGJ",
     .doorPicture = "ico_mini_game_sgj.png",
     .isOpen = &mtPtclHallRefresh_resp::ucSGJCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iSGJGoldLimitMin,
     .guildButton = {152, 238}},
    {.scene = kHoldem,
     .serverType = 7,
     .resGroup = kHoldemRes,
     .folder = "DeZhouPuke/",
     .subfolders = {"card", "Operation", "sound"},
     .versionFile = "version_dzpk.data",
     .logo = "extend_dezhou_logo.png",
     .sounds = kSoundDeZhou,
     .soundSwitch = "music_dz_on",
     .code = 4,
     .door = "EXTEND_DZPK",
     .doorPicture = "ico_mini_game_hldz.png",
     .isOpen = &mtPtclHallRefresh_resp::ucDEPKCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iDEPKGoldLimitMin,
     .guildButton = {240, 592}},
    {.scene = kLandlord,
     .serverType = 10,
     .resGroup = kLandlordRes,
     .folder = "landlord",
     .subfolders = {"uiCardPlay/Effect", "uiCardPlay/Card", "uiCardPlay", "uiDesk/desk", "uiDesk/select",
                    "uiDesk", "sound"},
     .versionFile = "version_ddz.data",
     .logo = "extend_doudizhu_logo.png",
     .sounds = kSoundLandlord,
     .soundSwitch = "music_ddz_on",
     .code = 5,
     .door = "EXTEND_DDZ",
     .doorPicture = "ico_mini_game_ddz.png",
     .isOpen = &mtPtclHallRefresh_resp::ucDDZCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iDDZGoldLimitMin,
     .guildButton = kUsualGuildButton},
    {.scene = kDogRace,
     .serverType = 11,
     .resGroup = kDogRaceRes,
     .folder = "uiSaiGou",
     .subfolders = {"anim", "button", "racingFonts", "racing_sound"},
     .versionFile = "version_sg.data",
     .logo = "extend_saigou_logo.png",
     .sounds = kSoundSaiGou,
     .soundSwitch = "music_sg_on",
     .code = 6,
     .door = "EXTEND_DR",
     .doorPicture = "ico_mini_game_sg.png",
     .isOpen = &mtPtclHallRefresh_resp::ucDRCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iDRGoldLimitMin,
     .guildButton = {815, 600}},
    {.scene = kDrawPoker,
     .serverType = 12,
     .resGroup = kDrawPokerRes,
     .folder = "HappySix",
     .subfolders = {"Image", "Sound"},
     .versionFile = "version_sc.data",
     .logo = "extend_sixcards_logo.png",
     .sounds = kSoundHappySix,
     .soundSwitch = "music_hs_on",
     .code = 7,
     .door = "EXTEND_SC",
     .doorPicture = "ico_mini_game_lzp.png",
     .isOpen = &mtPtclHallRefresh_resp::ucSCCtrl,
     .leastGold = &mtPtclHallRefresh_resp::iSCGoldLimitMin,
     .guildButton = kUsualGuildButton},
};

// Null when there is none.
template <class Fact>
constexpr const SideGame* findSideGame(Fact SideGame::* fact, std::type_identity_t<Fact> value) {
  const SideGame* const found = std::ranges::find(kSideGames, value, fact);
  return found == std::end(kSideGames) ? nullptr : found;
}

// For the game itself, which doesn't compile without its row.
consteval const SideGame& sideGame(scenetag scene) {
  return *findSideGame(&SideGame::scene, scene);
}

namespace side_games {

template <class Fact>
constexpr bool eachHasItsOwn(Fact SideGame::* fact) {
  return !findSideGame(fact, Fact{}) && std::ranges::all_of(kSideGames, [fact](const SideGame& game) {
    return findSideGame(fact, game.*fact) == &game;
  });
}
static_assert(eachHasItsOwn(&SideGame::scene));
static_assert(eachHasItsOwn(&SideGame::serverType));
static_assert(eachHasItsOwn(&SideGame::resGroup));
static_assert(eachHasItsOwn(&SideGame::folder));
static_assert(!findSideGame(&SideGame::subfolders, {}));
static_assert(eachHasItsOwn(&SideGame::versionFile));
static_assert(eachHasItsOwn(&SideGame::logo));
static_assert(eachHasItsOwn(&SideGame::sounds));
static_assert(eachHasItsOwn(&SideGame::soundSwitch));
static_assert(eachHasItsOwn(&SideGame::code));
static_assert(eachHasItsOwn(&SideGame::door));
static_assert(eachHasItsOwn(&SideGame::doorPicture));
static_assert(eachHasItsOwn(&SideGame::isOpen));
static_assert(eachHasItsOwn(&SideGame::leastGold));
static_assert(!findSideGame(&SideGame::guildButton, {}));

}  // namespace side_games
