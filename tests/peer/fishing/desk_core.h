// What the parts of a desk share: its time, its chance, who sits there, what they own, and the way to the
// player's client.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/goods.h"
#include "core/random.h"
#include "fishing/world/fish_state.h"
#include "net/protocol/desk.h"
#include "tests/peer/fishing/desk_tables.h"
#include "tests/peer/fishing/server_sea.h"
#include "tests/peer/world.h"

namespace peer {

struct DeskPlan {
  std::uint32_t seed = 1;
  int seat = -1;             // the player's; −1: by chance, as are the first fish
  int rivals = 3;            // who may come
  std::vector<int> friends;  // user ids of others who are there already
  // Those of whoever may come at all; none: anybody may.
  std::optional<std::vector<int>> guests;
  bool events = true;
  int roomId = 1;
  int bullets = 0, seconds = 0;  // of a contest; 0: as many as usual
  int chosenDesk = -1;           // its place in the list of the hall; −1: he has not chosen one
};

inline constexpr int kAllSeats = 4;
inline constexpr std::uint8_t kNobody = 4;

// Seconds since the desk was opened, and what happens in them.
class DeskTime {
 public:
  double now() const { return now_; }
  void after(double seconds, std::function<void()> f) { tasks_.emplace(now_ + seconds, std::move(f)); }
  void advance(double seconds) {
    const double end = now_ + seconds;
    while (!tasks_.empty() && tasks_.begin()->first <= end) {
      now_ = std::max(now_, tasks_.begin()->first);
      tasks_.extract(tasks_.begin()).mapped()();
    }
    now_ = end;
  }

 private:
  double now_ = 0;
  std::multimap<double, std::function<void()>> tasks_;
};

// In a dragon fight.
struct Fighter {
  static constexpr int kBlood = 120;
  int blood = kBlood, shield = 0;
  std::array<double, 3> skillEnds{};  // of the three for the team, when each has rested
  int poison = 0;                     // hurts to come
  double silenceEnds = 0;             // with the life of the fish that silences him, or then
  std::uint32_t silencer = 0;
  double stoneEnds = 0;
};

struct DeskPlayer {
  int userId = 0;  // 0: the seat is free
  std::string nick;
  std::uint16_t icon = 0, level = 1;
  std::uint8_t vip = 0;
  int gunLevel = 1, highestLevel = 1, gunId = 1;
  std::int64_t gold = 0, diamonds = 0;  // of the others; the player's are in the world's book
  int bullets = 0, points = 0;          // in a contest
  std::vector<mtCompPokerIt> hand;      // in the poker room

  Fighter fighter{};

  // What skills have given. Times are those of the desk.
  int lockSkill = 0, rageSkill = 0;
  double lockEnd = 0, rageEnd = 0, rapidEnd = 0;
  double doubleEnd = 0, silentEnd = 0;  // in a duel
  double callEnd = 0;                   // of his conch
  std::uint32_t lockedFish = 0;
  int torpedo = 0;         // armed …
  bool hasTarget = false;  // … and aimed
  bool hasBomb = false;    // granted and not yet dropped
};

class DeskCore {
 public:
  using Send = std::function<void(const std::vector<char>& message)>;

  DeskCore(const DeskTables& tables, World& world, Send send, const DeskPlan& plan);

  const DeskTables& tables;
  World& world;
  const DeskPlan plan;
  Random chance;
  DeskTime time;
  ServerSea sea;
  std::array<DeskPlayer, kAllSeats> players;
  int own = 0;
  bool isListening = true;  // else the player's client is gone or in the background
  bool isClosed = false;    // a contest has ended: nobody shoots or catches any more
  std::int64_t jackpot;     // that the Lucky Puffer shares out
  std::uint32_t clown = 0;  // uid of the Clown King, whom the sea doesn't know; 0: he is away

  DeskPlayer& player(int seat) { return players[static_cast<std::size_t>(seat)]; }
  const DeskPlayer& player(int seat) const { return players[static_cast<std::size_t>(seat)]; }
  bool isTaken(int seat) const { return 0 <= seat && seat < kAllSeats && player(seat).userId != 0; }
  bool isRaging(int seat) const { return player(seat).rageEnd > time.now(); }
  bool isLocking(int seat) const { return isRaging(seat) || player(seat).lockEnd > time.now(); }
  bool canBeAimedAt(std::uint32_t uid) const { return uid != 0 && (uid == clown || sea.find(uid)); }

  RoomType kind() const { return roomTypeOf(plan.roomId); }
  const RoomRules& rules() const { return rulesOf(kind()); }

  // What a shot costs. Contests hand out bullets, and most of them take no gold.
  bool takesGold() const { return rules().takesGold; }
  bool countsBullets() const { return rules().countsBullets; }
  bool countsPoints() const { return rules().countsScore || (takesGold() && countsBullets()); }
  int firstBullets() const;
  // Those of the Treasure Cave, which cost nothing.
  bool hasExtraBullets(int seat) const { return !countsBullets() && player(seat).bullets > 0; }
  int rivals() const { return rules().isForTwo ? std::min(plan.rivals, 1) : plan.rivals; }
  int contestSeconds() const;
  int price(int seat) const { return tables.multiple(player(seat).gunLevel) * (isRaging(seat) ? 2 : 1); }
  std::int64_t jackpotShare(std::int64_t stake) const;
  std::int16_t mayFire(int seat) const;  // OK, or what is missing
  // A dragon has silenced or petrified him: the player's client holds his fire by itself.
  bool isSpellbound(int seat) const;
  mtGoodsVal entryPrice() const;  // of the contest

  // The book. Nobody owns less than nothing; a negative number takes away.
  std::int64_t owned(int seat, int goods) const;
  std::int32_t gold(int seat) const { return static_cast<std::int32_t>(owned(seat, kGold)); }
  void earn(int seat, int goods, std::int64_t number);

  // To the player's client: what everybody at the desk hears, and answers to his commands.
  template <class Record>
  void push(const Record& record) {
    push(Record::kId, record);
  }
  template <class Record>
  void push(mteCmdDeskId command, const Record& record) {
    say(kPush, command, record);
  }
  template <class Record>
  void reply(const Record& record) {
    reply(Record::kId, record);
  }
  template <class Record>
  void reply(mteCmdDeskId command, const Record& record) {
    say(kReply, command, record);
  }
  template <class Record>
  void send(const Record& record) {  // what is no desk record
    if (isListening) send_(messageOf(record));
  }

  bool happens(double probability) { return chance.between(0, 1) < probability; }
  int fromTheMiddle();  // a track that begins where everybody sees it

 private:
  static constexpr int kReply = 0x8019, kPush = 0x9019;

  template <class Record>
  void say(int id, mteCmdDeskId command, const Record& record) {
    if (!isListening) return;
    mtPtclFLDesk_All all{};
    static_assert(sizeof record <= sizeof all.pucRecord);
    std::memcpy(all.pucRecord, &record, sizeof record);
    all.ucCMDId = command;
    all.usServerFrame = static_cast<std::uint16_t>(sea.frame());
    send_(messageOf(id, all));
  }

  Send send_;
};

}  // namespace peer
