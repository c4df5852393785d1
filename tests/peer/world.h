// What the servers of ./play remember between two messages. Tests fill it as they need it.
#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "net/protocol/common.h"
#include "net/protocol/message_key.h"
#include "tests/peer/accounts.h"

namespace peer {

// What begins anew for each player at midnight, and with the next run.
struct Today {
  int freeRaces = 0;                    // left, in the grand prix
  std::map<int, int> challengeEntries;  // by room
  int caveSeconds = 300;                // left of his time in the sea cave
  std::uint8_t reliefClaimsLeft = 3;    // of the gold for players who have none left
  std::int64_t clownGold = 0;           // that the Clown King has paid him
};

// With the next run alone.
struct Run : Today {
  int unreadLetters = 0;
  std::map<Date, int> catches;  // what they were worth, but for contests
  std::uint32_t unopened = 0;   // gifts of new levels: their goods are his when he has opened them
};

// What is the player's stays with his account.
struct World : Belongings, Run {
  // He has logged in: what is his takes the place of what the last one had.
  void welcome(int newUserId);
  // Writes it down, with what others have given him. FAIL_REPLACE: he has logged in to another game, and what he had
  // under way here was settled.
  Result keep();
  // The same, but nothing is settled yet: for an answer that may still give something back.
  Result write();
  void leave();  // he goes for good: before the next one comes, and at the end of the servers
  Result recognise(int id, int key) const;  // who comes over a new connection; OK: the player
  void beginDay();                          // it is midnight
  void openGifts();

  // The only parts that both servers use.
  Accounts accounts;
  std::atomic<int> present = 0;  // the player's user id while he is logged in here, else 0

  int iosReview = 0;  // 1: the store reviews the game, and the client shows less

  static constexpr mtGoodsVal kGift[]{{1, 3000}, {2, 20}, {6, 2}};  // of each new level, and of a code
  static constexpr std::uint16_t kLevelGift = 106;                  // goods id

  // Of the player who logged in last.
  int userId = 0;
  int loginKey = 7;
  static constexpr std::uint8_t kVipLevel = 4;          // of every player, as SKILL_SELECTION_VIP wants it
  static constexpr mtGoodsVal kNamePrice{2, 50};        // of another name: diamonds
  static constexpr mtGoodsVal kGuildNamePrice{2, 100};  // of another name for his guild
  std::chrono::milliseconds guildPause{8000};           // between two things that happen there
  int logins = 0;                                       // with name and password
  bool isNew = false;                                   // he has registered, and not logged in since
  int day = 0;                                          // since the start
  static constexpr int kChallengeEntries = 5;           // a day, into each room
  bool greets = false;                                  // what may open when he arrives does so
  std::vector<mtRoomInfo> rooms;
  int firstRoom = 0;                                     // to which the hall sends him on, once; 0: none
  bool isSentOn = false;                                 // he has been, since he has logged in
  std::function<int()> openGoldHour = [] { return 0; };  // its number, as no other has; 0: none is open
  std::vector<int> opponents;                            // user ids: whom the hall has named for the match
  std::function<void()> contestOver;  // the one that the hall has brought its players together for
  // Seconds left of contests that go by the hall's clock; 0: there is none, or it is closed.
  std::function<int()> matchSeconds;
  std::function<mtGoodsVal()> matchFee;  // that he has paid for it
  std::function<int(int roomId)> challengeSeconds;
  std::function<void(MessageKey)> hasNoAnswer = [](MessageKey) {};  // hears of commands that nobody answers
  std::function<bool(int roomId)> goesOnIn;  // a contest that he has left and can come back to
  std::function<void()> hasSpun;             // the lucky wheel
  // What he has left at the desks of rooms and on the tables of side games is settled.
  std::vector<std::function<void()>> endGames;
  // It holds these goods of his, which are his again if the server is killed before that.
  std::vector<std::function<std::vector<mtGoodsVal>()>> stakes;
  std::function<bool()> isInNest;  // a seat there is kept for him: he can enter no other contest

 private:
  std::map<int, Run> runs_;  // by user id; 0: how each one's begins
  bool hasLeft_ = false;
};

}  // namespace peer
