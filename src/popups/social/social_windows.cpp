/*
 * Ties the id of each social window to the function that makes it, so that a window can be opened
 * by its id without knowledge of its class. The classes are hidden in their own sources, which is
 * why only their makers are declared here. addWindows() has to run before one of these ids is
 * used.
 */
#include "popups/social/social_windows.h"

#include "core/scene/windows.h"
#include "net/protocol/ranks.h"
#include "popups/social/contest/prix_windows.h"

// Each is made in the source of its name, where its class is.
std::shared_ptr<engine::Node> makeInviteMain();
std::shared_ptr<engine::Node> makeMailShow();
// Some makers take an argument, which whoever opens the window has to supply. The parameters must
// be the same as in the definition: a difference compiles, as it declares another overload, and
// fails only when linking.
std::shared_ptr<engine::Node> makePopClownRank(const std::optional<mtPtclClownRankList_bc>& now);
std::shared_ptr<engine::Node> makePopDragonBox();
std::shared_ptr<engine::Node> makePopDragonHelp();
std::shared_ptr<engine::Node> makePopDragonLvUp(int progress);
std::shared_ptr<engine::Node> makePopDragonRank();
std::shared_ptr<engine::Node> makePopGuildJoin();
std::shared_ptr<engine::Node> makePopGuildNHall();
std::shared_ptr<engine::Node> makePopHallRank();
std::shared_ptr<engine::Node> makePopMiniGame();
std::shared_ptr<engine::Node> makePopPrix();
std::shared_ptr<engine::Node> makePopRankFamous();
std::shared_ptr<engine::Node> makePopSeaMap();
std::shared_ptr<engine::Node> makePopSelectRoom();
std::shared_ptr<engine::Node> makePopTzsInfo();

namespace social {

// A new window needs its maker declared above and a line here. makePopReward is the exception, as
// its declaration comes with an included header. Options that a line doesn't name keep their
// defaults.
void addWindows() {
  windows::add(windows::kInviteMain, makeInviteMain);
  windows::add(windows::kMailShow, makeMailShow);
  windows::add(windows::kPopClownRank, makePopClownRank);
  windows::add(windows::kPopDragonBox, makePopDragonBox);
  windows::add(windows::kPopDragonHelp, makePopDragonHelp, {.popIn = false});
  windows::add(windows::kPopDragonLvUp, makePopDragonLvUp);
  windows::add(windows::kPopDragonRank, makePopDragonRank, {.popIn = false});
  windows::add(windows::kPopGuildJoin, makePopGuildJoin);
  windows::add(windows::kPopGuildNHall, makePopGuildNHall);
  windows::add(windows::kPopHallRank, makePopHallRank, {.popIn = false, .dim = false, .opacity = 150});
  windows::add(windows::kPopMiniGame, makePopMiniGame);
  windows::add(windows::kPopPrix, makePopPrix);
  windows::add(windows::kPopRankFamous, makePopRankFamous);
  windows::add(windows::kPopReward, makePopReward);
  windows::add(windows::kPopSeaMap, makePopSeaMap);
  windows::add(windows::kPopSelectRoom, makePopSelectRoom);
  windows::add(windows::kPopTzsInfo, makePopTzsInfo, {.popIn = false, .dim = false, .opacity = 150});
}

}  // namespace social
