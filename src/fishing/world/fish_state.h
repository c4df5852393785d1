// What the sea is doing, and the kinds of rooms.
#pragma once

enum class FishState : int {
  idle = 0,           // no clock
  normal = 1,         // fish are born from the room's timeline
  tidePrepare = 2,    // the fish on screen are run out, a tide follows
  tide = 3,           // fish are born from a formation; afterwards the timeline goes on
  normalPrepare = 4,  // the fish on screen are run out, a new timeline follows
  dragonStart = 5,
  dragonNextWave = 6,
  dragonFight = 7,
};

enum class RoomType : int {
  normal = 0,
  prix = 1,
  quickMatch = 2,
  desk = 3,  // entered by desk or guild
  dragonNest = 4,
  seaMap = 5,
  duel = 6,
  poker = 7,
  knockout = 8,
  challenge = 9,
};
RoomType roomTypeOf(int roomId);

// What one kind of room is like, for the sea, the room and the server. (RoomKind has its layout and panels.)
struct RoomRules {
  RoomType type = RoomType::normal;
  // Shots and catches.
  bool takesGold = true;       // for a shot
  bool countsBullets = false;  // each player has a stock of them; only the server reads this
  bool countsScore = false;    // catches pay points, and coins show them
  bool bulletsFlyOn = false;   // through the point that was touched
  // The cannon. There is a lowest level in each room.
  bool showsMultiple = true;
  bool hasEntryLevel = false;     // the lowest level is that of the entry, not of the hall's list
  bool keepsLowestLevel = false;  // the cannon never fires below it
  bool raisesLevel = false;       // the cannon rises to it as soon as the gold lasts
  bool serverSetsLevel = false;   // with each shot
  // The players.
  bool isSelection = false;  // they have chosen their desk; bait works here alone
  bool isForTwo = false;     // with skills against each other; only the server reads this
  bool fightsDragons = false;
  bool tellsSilence = false;  // a silenced player's touches only tell him so
  // What is offered.
  bool guidesNewcomers = false;  // tasks for them, and the hint that shots may cost more
  bool offersContests = false;
  bool offersTimedGift = true;
};

// A new kind of room needs
// - a RoomType, the ids of its rooms in `roomTypeOf`, and a row here that says what is not as above;
// - these rooms in "room.conf", and the game server that they are on in core/scene/server_types.cpp;
// - a class derived from FishAlternateNormal, in a folder of its own in fishing/rooms, and a line for it in
//   `addRooms` (app/tables.cpp); its RoomKind names its layout;
// - a way in: a window or a hall that calls `SceneMgr::enterRoom`;
// - what happens there on the test server: `contestOf` in tests/peer/fishing/contest.cpp.
inline constexpr RoomRules kRoomRules[] = {
    {.type = RoomType::normal, .raisesLevel = true, .guidesNewcomers = true, .offersContests = true},
    {.type = RoomType::prix,
     .countsBullets = true,
     .hasEntryLevel = true,
     .keepsLowestLevel = true,
     .offersContests = true},
    {.type = RoomType::quickMatch,
     .takesGold = false,
     .countsBullets = true,
     .countsScore = true,
     .serverSetsLevel = true},
    {.type = RoomType::desk,
     .hasEntryLevel = true,
     .raisesLevel = true,
     .isSelection = true,
     .offersContests = true},
    {.type = RoomType::dragonNest, .fightsDragons = true},
    {.type = RoomType::seaMap},
    {.type = RoomType::duel,
     .takesGold = false,
     .countsBullets = true,
     .countsScore = true,
     .bulletsFlyOn = true,
     .showsMultiple = false,
     .isForTwo = true,
     .tellsSilence = true},
    {.type = RoomType::poker,
     .takesGold = false,
     .countsBullets = true,
     .bulletsFlyOn = true,
     .showsMultiple = false},
    {.type = RoomType::knockout,
     .takesGold = false,
     .countsBullets = true,
     .countsScore = true,
     .bulletsFlyOn = true,
     .showsMultiple = false,
     .tellsSilence = true},
    {.type = RoomType::challenge,
     .takesGold = false,
     .countsBullets = true,
     .countsScore = true,
     .showsMultiple = false,
     .offersTimedGift = false},
};

// Those of `normal` for a type without a row.
constexpr const RoomRules& rulesOf(RoomType type) {
  for (const RoomRules& rules : kRoomRules)
    if (rules.type == type) return rules;
  return kRoomRules[0];
}
