// The sea as the server knows it: which fish are alive, where they are, and what comes next. Those of
// timelines and tides are numbered here and in the client from the same tables; only others are sent.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/geometry.h"
#include "fishing/world/fish_clock.h"
#include "fishing/world/fish_state.h"
#include "fishing/world/fresh_queue.h"
#include "net/protocol/desk_pushes.h"
#include "tests/peer/fishing/desk_tables.h"

namespace peer {

class ServerSea {
 public:
  struct Fish {
    std::uint32_t uid = 0;
    int fishId = 0;
    int trackId = 0;
    int bornFrame = 0;
    engine::Vec2 offset;          // beside the track
    std::array<float, 4> slow{};  // frames left, by the seat that slows it
    float lag = 0;                // frames by which it is behind
    // In a dragon fight: how it has left its track, and how many layers its shield has.
    struct Attack {
      engine::Vec2 from, to;
      int start = 0, frames = 0;
    };
    std::optional<Attack> attack{};
    int shield = 0;
  };

  static constexpr int kTimelines = 4;  // of each room, one after the other
  ServerSea(const DeskTables& tables, int roomId, int firstTimeline);

  void advance(double seconds);
  void freeze(double seconds) { frozen_ = seconds; }  // 0 ends it
  bool isFrozen() const { return frozen_ > 0; }

  FishState state() const { return state_; }
  int frame() const { return clock_.frame(); }
  bool isOver() const { return state_ == FishState::normal && queue_.fish().empty() && fish_.empty(); }
  bool mayShoot() const {
    return state_ == FishState::normal || state_ == FishState::tide || state_ == FishState::dragonFight;
  }

  const std::map<std::uint32_t, Fish>& fish() const { return fish_; }
  const Fish* find(std::uint32_t uid) const;
  std::vector<Fish> seen() const;  // on the screen now
  engine::Vec2 place(const Fish& fish) const;
  bool isSeen(const Fish& fish) const;
  void kill(std::uint32_t uid);
  void slow(std::uint32_t uid, int seat, int frames);

  // What changes the sea answers the record that tells the client.
  mtDeskSIFishTidePrepare startTide(int tideId);
  mtDeskSIFishNormalPrepare startTimeline();
  mtDeskSIFishAdd add(int fishId, int trackId, int delaySeconds = 0);
  mtDeskSIFishAdd addShoal(int formationId);

  // Dragon fights: the sea is empty, and after so many frames the fight is on. Its fish come from outside.
  void awaitFight(FishState state, int frames);
  void announceEnd(int frames) { fightEnd_ = frame() + frames; }
  int endFight();  // answers the timeline that follows
  std::uint32_t addDragon(std::uint16_t group, int member, Fish fish);
  void turn(std::uint32_t uid, const Fish::Attack& attack);
  int breakShield(std::uint32_t uid);  // answers the layers that went: 1, or 0

  mtDeskSIFishCur fullState() const;

 private:
  struct Change {
    FishState state;
    int frame;
  };
  struct Dead {
    std::uint32_t uid;
    int end;  // of its track
  };

  void step(int frame);
  void begin(FishState state, int frame);
  void beginTimeline();
  void beginTide();
  void empty(FishState state, int frames);
  void countSlowing(int frames);
  void takeUp(const stFishFreshItem& item);
  void expire(int frame);
  int end(const Fish& fish) const;
  std::uint16_t counter() const;
  std::uint16_t nextId();
  std::uint8_t stateForClient() const;

  const DeskTables& tables_;
  int roomId_;
  FishClock clock_, slowClock_;
  double frozen_ = 0;
  FishState state_ = FishState::normal;
  int stateFrame_ = 0;
  std::optional<Change> change_;
  std::optional<int> fightEnd_;  // frame
  int refreshId_, tideId_ = 0;
  mutable FishNumbers numbers_;
  std::uint16_t firstNumber_ = 1;  // of the running schedule
  std::uint16_t lastSent_ = 0;
  FreshQueue queue_;
  std::map<std::uint32_t, Fish> fish_;
  std::map<std::uint16_t, mtDeskFishInfo> sent_;  // not numbered by the client
  std::vector<Dead> dead_;
};

}  // namespace peer
