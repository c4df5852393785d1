/*
 * Lets coins appear, stay a while and fly to a seat. A drop is a node on the EffectLayer whose
 * timer makes the coins in steps; the coins themselves hang on the layer's coinBatch(), so they
 * fly on when the drop is removed. FishGold shows the gold of a fish, while LevelUpGold also pays
 * it out as the coins appear. The base class counts the player's living drops in worldMarks(), and
 * the last one to go clears the room's user info.
 */
#include "fishing/world/effects/drop_gold.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "fishing/world/effects/coin_places.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/marks.h"
#include "fishing/world/seat_place.h"

namespace act = engine::act;
using engine::Action;
using engine::Vec2;

namespace {

void playSound(const char* file) {
  MusicMgr::getInstance().playSoundEffet2(file);
}

// The pictures of a coin, looked up once for all coins of a drop.
class CoinPictures {
 public:
  CoinPictures(const CoinLook& look, double frameTime)
      : turning_(engine::makeAnimation(look.prefix + "_%02d.png", look.first, look.last, frameTime)) {
    // Without animation frames the coin falls back to a single picture, and coin() leaves it
    // still.
    first_ = turning_->steps.empty()
                 ? engine::pictures::frame(ResourceMgr::getInstance().getTexSprName(look.prefix + "_00.png"))
                 : turning_->steps.front().frame;
    turn_ = act::forever(act::animate(turning_));
  }

  std::shared_ptr<engine::Sprite> coin(Vec2 place) const {
    auto coin = engine::make<engine::Sprite>(first_);
    coin->setPosition(place);
    if (turning_->steps.size() > 1) coin->run(turn_);
    return coin;
  }

 private:
  std::shared_ptr<engine::Animation> turning_;
  engine::FramePtr first_;
  Action turn_;
};

// How the coins of a fish come, before they fly off.
struct Shower {
  DropGold::DropGoldType type;
  bool isOwn;
  int seat, gold;
  std::vector<Vec2> places;
  // A grid makes one column a step; rings and scattered coins come in a single step.
  int perStep, total;  // `total` may be less than there are places: the last step is whole
  Vec2 from;           // of scattered ones
};

class FishGold : public DropGold {
 public:
  // `shower_` must be declared before `pictures_`, whose frame time is read from it after the
  // parameter has been moved from.
  FishGold(Shower shower, const CoinLook& look)
      : DropGold(shower.isOwn),
        shower_(std::move(shower)),
        pictures_(look, shower_.type == kRandom ? 0.05 : 0.1) {
    constexpr double kStep = 0.05;
    // The steps are left to a timer because layer() needs a parent, which the drop doesn't have
    // while it is being constructed.
    engine::every(*this, "coins", kStep, [this](double) { makeStep(); }, engine::kForEver, 0);
  }

 private:
  void makeStep() {
    const auto winner = seatPlace(shower_.seat);
    // When the seat is empty no more coins are made; those already on their way keep flying.
    if (!winner) return removeSelf();
    const Vec2 counter = FishMgr::getInstance().room()->getGoldPosBySeatID(shower_.seat);
    double arrival = 0;
    for (int i = 0; i < shower_.perStep && made_ < shower_.places.size(); ++i)
      arrival = makeCoin(shower_.places[made_++], counter);
    if (made_ < shower_.places.size()) return;
    engine::cancel(*this, "coins");
    // `arrival` is that of the last coin made, so the drop outlives it by two seconds and counts
    // as running until then.
    leaveAfter(arrival + 2);
  }

  // Answers when it arrives.
  double makeCoin(Vec2 place, Vec2 counter) {
    // 500 points take 0.4 seconds. A bouncing coin stays 1.4 seconds before that, so it arrives
    // after 1.8.
    constexpr double kSecondsPerPoint = 0.8 / 1000;
    const bool isScattered = shower_.type == kRandom;
    const Action stay = stayAt(place);
    const double flight = place.distance(counter) * kSecondsPerPoint;
    const double arrival = stay.seconds() + flight;
    const auto coin = pictures_.coin(isScattered ? shower_.from : place);
    layer().coinBatch().add(coin);
    // `made_` already includes this coin, so the first is number 1. The second sound belongs to
    // the last but one: coin 9 of 10, or the only coin if there is just one.
    coin->run(act::sequence({soundAt(1, "gold_drop.ogg"), stay, act::easeIn(act::moveTo(flight, counter)),
                             soundAt(std::max(2, shower_.total) - 1, "gold_get.ogg"), act::removeSelf()}));
    // The amount is announced once, timed to the first coin's arrival.
    if (made_ == 1) announce(arrival);
    return arrival;
  }

  Action stayAt(Vec2 place) const {
    const auto jump = [](double seconds, float height) {
      return act::sequence(
          {act::easeOut(act::moveBy(seconds, {0, height})), act::easeIn(act::moveBy(seconds, {0, -height}))});
    };
    // Up and down in 0.3 seconds each, again in 0.15 each, then a rest of 0.5: 1.4 seconds in all.
    static const Action kBounce = act::sequence({jump(0.3, 100), jump(0.15, 25), act::wait(0.5)});
    constexpr double kOutward = 0.2 / 100;  // seconds a point
    switch (shower_.type) {
      case kArray:
        return kBounce;
      case kRandom:
        return act::sequence(
            {act::easeOut(act::moveTo(shower_.from.distance(place) * kOutward, place)), act::wait(1)});
      default:
        return act::wait(2);
    }
  }

  // Of the coin that is being made; only the local player hears his coins.
  Action soundAt(int number, const char* file) const {
    // An empty action stands for no sound.
    if (!shower_.isOwn || static_cast<int>(made_) != number) return {};
    return act::call([file] { playSound(file); });
  }

  void announce(double arrival) {
    if (shower_.isOwn) FishMgr::getInstance().room()->scaleSelfGoldIcon(static_cast<float>(arrival), 1.5f);
    layer().gold.addGoldValueNumAtUser(shower_.type, static_cast<float>(arrival), shower_.seat, shower_.gold);
  }

  Shower shower_;
  CoinPictures pictures_;
  size_t made_ = 0;
};

// Rises from the cannon and falls back into it.
class LevelUpGold : public DropGold {
 public:
  explicit LevelUpGold(int gold) : DropGold(true), gold_(gold) {
    worldMarks().g_PaoIsLevelUpGivenGold = 1;  // the server's gold has the reward already
    if (Room* const room = FishMgr::getInstance().room()) room->stopCheckPaoIsLevelUp();
    // 60 coins at three a step take 20 steps: the first and 19 repeats.
    engine::every(*this, "coins", 0.1, [this](double) { makeStep(); }, kCoins / kPerStep - 1, 0);
  }

 protected:
  // Now, not when it is released: what the server says next has the whole reward in it.
  void onExit() override {
    // `made_` doubles as the mark that the reward is complete. Leaving early pays the rest here;
    // after a full run it is 60 already, so finish() isn't called again.
    if (std::exchange(made_, kCoins) < kCoins) finish();
    DropGold::onExit();
  }

 private:
  static constexpr int kCoins = 60, kPerStep = 3;

  void makeStep() {
    const auto own = seatPlace(kOwnSeat);
    // Removal leads to onExit, which pays what is still owed.
    if (!own) return removeSelf();
    Room& room = *FishMgr::getInstance().room();
    room.stopCheckPaoIsLevelUp();  // the reward for the level before may just have been given
    const int seat = room.seats().own();
    for (int i = 0; i < kPerStep; ++i) {
      ++made_;
      makeCoin(own->position);
      // The last coin brings what the division left: of 100 gold, 59 coins give 1 each and the
      // last gives 41. With 50 gold the share is 0, so the last coin brings it all.
      const int amount = made_ < kCoins ? gold_ / kCoins : gold_ - given_;
      if (amount == 0) continue;
      layer().gold.addGoldValueNumAtUser(kLevelUp, 0, seat, amount);
      give(amount);
    }
    if (made_ < kCoins) return;
    finish();
    // 0.1 + 0.3 + 0.5 + 0.3 seconds is the way of a coin, so the drop leaves as the last one falls
    // into the cannon.
    leaveAfter(1.2);
  }

  void makeCoin(Vec2 cannon) {
    const float reach = nextReach();
    // `part` is the share of the sideways reach; heights are fixed and don't depend on the cannon.
    const auto beside = [&](float part, float height) { return Vec2{cannon.x + part * reach, height}; };
    const float up = random_.between(0, 1), control1 = random_.between(0, 1),
                control2 = random_.between(0, 1);
    const auto coin = pictures_.coin(beside(0, 300));
    layer().coinBatch().add(coin);
    coin->run(act::sequence({
        act::moveTo(0.1, beside(0, 370)),
        act::curveTo(0.3, beside(1.0f / 2, 380 + 20 * control1), beside(2.0f / 3, 375 + 10 * control2),
                     beside(1, 285 + 30 * up)),
        act::wait(0.5),
        act::easeIn(act::moveTo(0.3, cannon)),
        made_ % kPerStep == 1 ? act::call([] { playSound("gold_get.ogg"); }) : Action(),
        act::removeSelf(),
    }));
  }

  // To the right and to the left in turn, ever farther, and anew from the middle.
  float nextReach() {
    constexpr float kWidest = 70;
    // The bound grows by 10 to 20 a coin and starts anew once it has passed 70. Odd coins go
    // right, even ones left, so `made_` has to be raised before this is called.
    swing_ += 10 + 10 * random_.between(0, 1);
    const float reach = random_.between(0, 1) * swing_ * (made_ % 2 == 1 ? 1.0f : -1.0f);
    if (swing_ > kWidest) swing_ = 0;
    return reach;
  }

  void give(int amount) {
    UserData::getInstance().earnProp(kGold, amount);
    // Keeps `given_` in step with what UserData has received; the last coin and finish() work out
    // the rest from it.
    given_ += amount;
  }

  // The whole reward is given: the server's gold may count again.
  void finish() {
    give(gold_ - given_);
    if (Room* const room = FishMgr::getInstance().room()) room->startCheckPaoIsLevelUp();
  }

  CoinPictures pictures_{{"gold_100", 0, 3}, 0.1};
  Random random_;
  int gold_, given_ = 0, made_ = 0;
  float swing_ = 0;
};

}  // namespace

DropGold::DropGold(bool isOwn) : isOwn_(isOwn) {
  if (isOwn_) ++worldMarks().g_CountSelfGoldAnimation;
}

// The user info is cleared only when no other drop of the player is alive and no clown gold is
// still waiting to be settled. The floor at 0 keeps the count from going negative.
DropGold::~DropGold() {
  if (!isOwn_) return;
  WorldMarks& marks = worldMarks();
  int& alive = marks.g_CountSelfGoldAnimation;
  alive = std::max(0, alive - 1);
  const bool isLast = alive == 0 && marks.g_CountSelfClownGoldCnt == 0;
  if (Room* const room = FishMgr::getInstance().room(); room && isLast) room->clearUserInfoArray();
}

// Valid only while the drop is a direct child of an EffectLayer, since the cast is unchecked.
EffectLayer& DropGold::layer() const {
  return static_cast<EffectLayer&>(*parent());
}

void DropGold::leaveAfter(double seconds) {
  run(act::sequence({act::wait(seconds), act::removeSelf()}));
}

std::shared_ptr<DropGold> DropGold::create(bool isOwn, const stDeadGoldInfo& drop) {
  auto grid = coin_places::grid(drop.place, drop.count, drop.perRow);
  return std::make_shared<FishGold>(
      Shower{kArray, isOwn, drop.seat, drop.gold, std::move(grid.places), grid.rows, drop.count, {}},
      drop.coin);
}

std::shared_ptr<DropGold> DropGold::create(bool isOwn, const stDeadGoldCircleInfo& drop) {
  auto places = coin_places::rings(drop.place, drop.rings);
  // Counted before the places are moved away. Used as perStep too, it makes the rings appear all
  // at once.
  const int count = static_cast<int>(places.size());
  return std::make_shared<FishGold>(
      Shower{kCircle, isOwn, drop.seat, drop.gold, std::move(places), count, count, {}}, drop.coin);
}

std::shared_ptr<DropGold> DropGold::create(bool isOwn, const stDeadGoldRandomInfo& drop) {
  Random random;
  auto places = coin_places::scatter(drop.place, drop.count, drop.baseOffset, drop.spreadStep, random);
  const int count = static_cast<int>(places.size());
  // The place of the drop is passed as `from` as well: the coins start there and spread to their
  // places.
  return std::make_shared<FishGold>(
      Shower{kRandom, isOwn, drop.seat, drop.gold, std::move(places), count, count, drop.place}, drop.coin);
}

std::shared_ptr<DropGold> DropGold::createForLevelUp(int gold) {
  return std::make_shared<LevelUpGold>(gold);
}
