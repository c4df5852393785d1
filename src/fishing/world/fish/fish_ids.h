// The fish that the code knows by name. "fish.conf" lists them all.
//
// A new fish needs
// - a row in "fish.conf" (stFishSingleInfo, where DeadTrigger tells what its death can do), and one in
//   "fishdict.conf" if players shall read about it;
// - a sheet of pictures, which "load.plist" names;
// - a place in the timelines, schools or tides, or a server that sends it;
// - a name here only if the code treats it in a way of its own.
// In the pack tools/draw-fish makes rows and sheet of a `Kind` in tools/sea/species.py, tools/draw-effects draws
// its name over a catch, tools/draw-windows that of a special fish in the book, and tools/draw-tracks writes who
// swims when.
#pragma once

enum FishId : int {
  kLuckyPuffer = 203,
  kGoldenWhale = 301,
  kGoldenShark = 302,
  kJadeTurtle = 303,
  kPiranhaBoss = 304,  // comes with a tide and leaves with it
  kPiranha = 305,      // dies with the boss
  kThunderEel = 306,
  kWhirlJelly = 307,
  kBombPuffer = 308,
  kIronShark = 310,
  kTreasureCrab = 314,
  kMapWhale = 315,
  kClownKing = 316,      // swims on a clock of its own
  kPagodaTurtle = 323,   // two wheels tell what it pays
  kGoldenArowana = 324,  // reveals its multiple in a show of its own
  kCardFish = 325,       // brings the board of cards
  kWheelFish = 326,      // brings the wheel

  // In the dragon nest.
  kNestPiranha = 401,
  kSpitter = 402,
  kShellGuard = 403,
  kYoungNaga = 404,
  kShamanSquid = 405,  // the cannon that catches it fires faster for a while
  kStoneCrab = 407,
  kNagaQueen = 409,
  kNestDragon = 410,  // comes when it is called
};
