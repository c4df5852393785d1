// The sea under nonsense from outside: damaged tables, ids and seats that there are not, pictures that are
// missing, and every operation at any time, with resets and leaving in between. It must only go on.
#include <functional>

#include "core/random.h"
#include "tests/fishing/world/sea_test.h"
#include "tests/stage/in_source.h"

using engine::Vec2;

namespace {

// Resets and leaving come also in the middle of what the sea is doing.
class StormyRoom : public StandInRoom {
 public:
  using StandInRoom::StandInRoom;
  // These four are calls that the sea makes to its room while it is still at work on fish, bullets
  // or gold. Whoever makes them must be ready to find its lists emptied, or the sea left, when the
  // call returns.
  void sendFishing(std::uint8_t, const std::vector<FishPtr>&) override { reset(); }
  void bulletFishing(std::uint8_t, const std::vector<FishPtr>&) override { reset(); }
  void clearSilentFish(FishObject&, int) override { reset(); }
  void noticeSelfGold(int) override { reset(); }

 private:
  void reset() {
    FishMgr& sea = FishMgr::getInstance();
    // Counts the calls instead of drawing at random, so a seed repeats exactly. Of 16 calls the
    // third, sixth and eleventh do something and the other 13 pass, which gives the sea time to
    // fill again. Each new room starts counting anew.
    const int chance = ++told_ % 16;
    // Returns at once, because after leaving there is no layer that the lines below could clear.
    if (chance == 11) return sea.clear();
    // The layers are asked for first, as a call may still come in when the sea has already been
    // left.
    if (chance == 3 && sea.fishLayer()) sea.clearFishBullet();
    if (chance == 6 && sea.effectLayer()) sea.effectLayer()->clearNodeAndUnschdule();
  }
  int told_ = 0;
};

// The parameter is the seed, and one seed stands for one whole storm.
class SeaStorm : public SeaTest, public testing::WithParamInterface<std::uint32_t> {
 protected:
  // Takes one of the listed values with equal chance, so a value listed twice comes twice as
  // often. The list must not be empty.
  int pick(std::initializer_list<int> values) {
    return values.begin()[random_.below(static_cast<int>(values.size()))];
  }
  bool flag() { return random_.below(2) == 1; }
  // The four real seats are listed twice, which makes 8 of 12 picks valid. With fewer, most calls
  // would end at the check of the seat and reach nothing behind it.
  int seat() { return pick({0, 1, 2, 3, 0, 1, 2, 3, -1, 4, 255, -2147483647}); }
  // Callers often cast these to narrower types, which brings further odd values: 1000 becomes 232
  // as an unsigned byte and -24 as a signed one, and -1 becomes 255 or 65535.
  int number() {
    return pick({0, 1, 2, 3, 4, 5, 10, 50, 100, 1000, -1, -100, 65535, 2147483647, -2147483648});
  }
  int fishId() { return pick({kPlain, kBoss, kShow, kUnslowed, 3, 304, 401, 402, 410, 0, -1, 9999, 65535}); }
  int track() { return pick({kStill, kAcross, kUp, 4, 5, 10, 0, -1, 65535}); }
  int skill() { return pick({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 20, 301, -1, 65535}); }
  // Just twelve uids, so that calls often hit a fish that is there, and several fish may share
  // one.
  std::uint32_t uid() { return static_cast<std::uint32_t>(random_.below(12)); }
  // Short times come most often. The others are a negative one and one of more than a day, which
  // never runs out within a test.
  float seconds() { return static_cast<float>(pick({0, 0, 1, 1, 3, -1, 100000})); }
  Vec2 place() { return {random_.between(-300, 1400), random_.between(-300, 900)}; }
  clown::Kinds kinds() {
    clown::Kinds kinds{};
    for (auto& kind : kinds) kind = static_cast<std::uint8_t>(pick({0, 1, 2, 3, 4, 4, 5, 255}));
    return kinds;
  }
  // The count is picked apart from the entries and may be negative or far too large. All entries
  // are filled, so those that are read hold odd values too and not just zeros.
  stFishDeadInfo caught() {
    stFishDeadInfo info{.seat = static_cast<std::uint32_t>(seat()),
                        .count = pick({0, 1, 2, 10, 11, -1, 255})};
    for (auto& entry : info.entries)
      entry = {static_cast<std::int16_t>(pick({0, 1, 2, 15, 6, -1, 9999})), number(),
               static_cast<std::uint8_t>(number())};
    info.shownElsewhere = pick({0, 0, 1});
    return info;
  }
  // The kind of piece, its track and its two offsets are picked independently, so a piece may name
  // a track that does not exist or shift it by the limits of 16 bits.
  mtTrackItem piece() {
    return {static_cast<std::uint8_t>(pick({0, 1, 2, 3, 4, 255})), static_cast<std::uint16_t>(track()),
            static_cast<std::int16_t>(number()), static_cast<std::int16_t>(number())};
  }

  // Some values of the pack's table are replaced.
  void damage(const std::string& name) {
    // Has empty values, words, numbers too large for 64 bits, the limits of int, ranges that run
    // backwards or over two thousand million steps, separators with nothing between them, floats
    // that are no numbers, format marks and a path that leads out of its folder.
    static constexpr const char* kNonsense[] = {"",
                                                "-1",
                                                "0",
                                                "abc",
                                                "99999999999999999999",
                                                "2147483647",
                                                "-2147483648",
                                                "5-2",
                                                "0-2000000000",
                                                "-",
                                                "1,",
                                                "|",
                                                "1|2|",
                                                ",|,",
                                                "1e30,nan|inf,3",
                                                "%s%s%n",
                                                "../../x",
                                                "1-3|2",
                                                "3"};
    const std::string whole = engine::files::read(inSource("pack/config/" + name));
    std::string damaged;
    for (std::size_t at = 0; at < whole.size();) {
      // The last line may lack its line break. The end is then the size of the text, and the step
      // to end + 1 finishes the loop.
      const std::size_t end = std::min(whole.find('\n', at), whole.size());
      std::string line = whole.substr(at, end - at);
      const std::size_t value = line.find('=');
      // Lines without an equals sign, such as section heads, stay as they are, and so do the keys.
      // The table can therefore still be found and read, and about one value in six is nonsense.
      if (value != std::string::npos && random_.below(6) == 0)
        line = line.substr(0, value + 1) + " " + kNonsense[random_.below(std::size(kNonsense))];
      damaged += line + "\n";
      at = end + 1;
    }
    table(name, damaged);
  }

  // Some numbers of the pack's tracks and timelines are replaced.
  void damageNumbers(const std::string& name) {
    std::string text = engine::files::read(inSource("pack/config/" + name));
    // Goes on by 1 to 500 characters at a time, so about one in 250 is replaced. Line breaks are
    // kept, which confines a fault to its line. The replacements are mostly the separators of
    // these formats, so brackets and lists break and not just numbers.
    for (std::size_t at = 0; at < text.size(); at += 1 + static_cast<std::size_t>(random_.below(500)))
      if (text[at] != '\n') text[at] = "-,x()9@[]|"[random_.below(10)];
    table(name, text);
  }

  // Gives nullptr when no fish is there, and callers pass that on where a fish is optional. The
  // shared pointer keeps the fish alive through a call that removes it from the layer.
  FishPtr anyFish() {
    const auto& fishes = fishLayer().fishes();
    if (fishes.empty()) return nullptr;
    return fishes[static_cast<std::size_t>(random_.below(static_cast<int>(fishes.size())))];
  }
  // Gives nullptr for an empty seat. The pointer is a plain one, so it is fetched anew for each
  // call and not kept over one that may remove the cannon.
  PaoTai* anyCannon() { return room().getPaoByUserSeat(static_cast<UserSeat>(random_.below(4))); }

  void callSea();
  void callFish();
  void callFishLayer();
  void callCannon();
  void callEffects();
  void callReveals();

  // The single source of chance here. A draw that is added, removed or moved shifts all those
  // after it, and the same seed then plays a different storm.
  Random random_{GetParam()};
};

void SeaStorm::callSea() {
  const auto state = static_cast<FishState>(pick({0, 1, 1, 1, 2, 3, 4, 5, 6, 7}));
  const int frame = pick({0, 0, 5, 100, 30000, 65535, -5});
  switch (random_.below(16)) {
    case 0:
      return sea.changeState(state, frame, frame);
    case 1:
      return sea.delayChangeState(state, frame);
    case 2:
      return sea.setCurFrame(frame);
    case 3:
      return sea.setRefreshNorConfig(number(), 0);
    case 4:
      return sea.setRefreshTideConfig(pick({1, 2, 8, 100, -1}), 0);
    case 5:
      // The fish is due now, in the next frame, or was due a second ago, as happens with a message
      // that comes late.
      return sea.addServerFish(uid(), track(), fishId(), sea.getCurFrame() + pick({0, 1, -20}));
    case 6:
      return sea.addServerAladinFish(uid(), track(), fishId(), frame,
                                     static_cast<std::uint8_t>(pick({0, 1, 255})), place());
    case 7: {
      mtPtclClownBoss boss{.uiId = uid(), .usFishId = static_cast<std::uint16_t>(fishId())};
      // The number of tracks and the place of the cut are picked apart, so the cut may lie behind
      // the last track and the number may exceed the array. The array is filled whole in any case.
      boss.ucCutTrack = static_cast<std::uint8_t>(pick({0, 1, 10, 255}));
      boss.ucTrackNum = static_cast<std::uint8_t>(pick({0, 1, 10, 255}));
      for (auto& part : boss.kTrack) part = piece();
      boss.usFrameCreat = static_cast<std::uint16_t>(frame);
      boss.iLeftTime = number();
      return sea.addGlobalBoss(boss);
    }
    case 8: {
      stFishFreshItem fish{.uid = uid(), .fishId = fishId(), .bornFrame = sea.getCurFrame()};
      fish.trackCount = pick({0, 1, 2, 10, 11, 255, -1});
      for (auto& part : fish.tracks) part = piece();
      fish.offsetX = static_cast<std::int16_t>(number());
      // Three ids, the same that callFishLayer gives to its groups and callFish to single fish, so
      // that fish and groups do find each other.
      fish.groupId = static_cast<std::uint16_t>(random_.below(3));
      fish.shieldCount = static_cast<std::int16_t>(number());
      fish.bornShift = static_cast<std::int16_t>(number());
      return sea.addServerFishWithTracks(fish);
    }
    case 9:
      return sea.removeGlobalBoss();
    case 10:
      return sea.clearBullets();
    case 11:
      return sea.clearFishs();
    case 12:
      return sea.clearFishBullet();
    case 13:
      return sea.setFrozenTime(seconds());
    case 14:
      return sea.setRoomId(number());
    default:
      enter(std::make_shared<StormyRoom>(random_.below(4)));  // leaves, and comes back
  }
}

void SeaStorm::callFish() {
  // Held here for the whole call, as several of the cases below end the fish.
  const FishPtr fish = anyFish();
  if (!fish) return;
  switch (random_.below(16)) {
    case 0:
      return fish->setGroupId(static_cast<std::uint16_t>(random_.below(3)));
    case 1:
      return fish->changeTracks(track(), sea.getCurFrame());
    case 2: {
      fish->changeTrackToPoint({.target = place(),
                                .startFrame = sea.getCurFrame(),
                                .speed = seconds() * 100,
                                .seconds = seconds()});
      return;
    }
    case 3:
      // The target is half of the time a uid that may exist and otherwise an arbitrary number,
      // where -1 turns into the largest unsigned one.
      return fish->castSkill(skill(), flag() ? uid() : static_cast<std::uint32_t>(number()));
    case 4:
      return fish->hurt();
    case 5:
      // Seats that do not exist meet lengths that the cast makes huge, such as 4294967295 for -1.
      return fish->setSlowState(seat(), static_cast<unsigned>(number()));
    case 6:
      return fish->setSlowTime(static_cast<unsigned>(number()));
    case 7:
      return fish->showLockedAt(flag());
    case 8:
      return fish->runLockedAt();
    case 9:
      return fish->removeLightEffect(seat());
    case 10:
      return fish->isbcatch(caught());
    case 11:
      return fish->disappear();
    case 12:
      return fish->clear();
    case 13:
      return fish->fish().buffs.addSkillBuff(number(), number());
    case 14:
      return fish->fish().buffs.removeSkillBuff(number());
    default:
      return fish->fish().buffs.updateProtctNum(number());
  }
}

void SeaStorm::callFishLayer() {
  FishLayer& layer = fishLayer();
  switch (random_.below(14)) {
    case 0:
    case 1:
    case 2: {
      // Two pieces, of which either may be bad. An unknown fish id or a useless track can yield no
      // fish, hence the check before the uid is set.
      const mtTrackItem tracks[] = {piece(), piece()};
      if (const FishPtr made =
              layer.produceFishWithTracks(fishId(), tracks, sea.getCurFrame(), place(), flag()))
        made->setUid(uid());
      return;
    }
    case 3:
      return layer.removeAllFish(flag());
    case 4:
      return layer.removeGlobalboss(flag());
    case 5:
      // The frame jumps far ahead and also back below zero, while the fish keep the start frames
      // they were made with.
      return layer.refreshTrack(pick({0, 50, 65535, -100}));
    case 6: {
      mtDragonFish group{.usDragonId = static_cast<std::uint16_t>(random_.below(3))};
      // The number of members is set without filling in their entries, and 255 is the most that
      // the field can hold.
      group.ucNumSingle = static_cast<std::uint8_t>(pick({0, 1, 20, 255}));
      const auto made = std::make_shared<CombFishObject>(group);
      layer.addCombFishObject(made);
      mtSelectTrack change{static_cast<std::uint16_t>(sea.getCurFrame()), static_cast<std::int8_t>(number())};
      change.ucSeatId = static_cast<std::uint8_t>(seat());
      change.sTime = static_cast<std::int16_t>(number());
      // The change goes to the group after it was put into the layer, so it can concern fish that
      // already carry its uids.
      return made->changeTrack(change);
    }
    case 7:
      return layer.removeBulletsBySeat(seat());
    case 8: {
      const auto bullet = Bullet::create({.seat = seat(), .isOwn = flag(), .skillId = skill()});
      // A bullet may be refused for its seat or skill, and there is nothing to add then.
      if (!bullet) return;
      bullet->setId(static_cast<std::uint8_t>(number()));
      bullet->setPosition(place());
      // The fish may be nullptr here, when the layer is empty, which amounts to a bullet without a
      // target.
      if (flag()) bullet->setLockedFish(anyFish());
      return layer.addBullet(bullet);
    }
    case 9:
      // The results of this and the next call are dropped on purpose. What matters is that any
      // place and size can be asked for.
      return (void)layer.polygonHurtFishes(place(), seconds(), seconds());
    case 10:
      return (void)layer.selectFishByTouchPos(place());
    case 11:
      // The three switches are set independently, so combinations come up that ordinary play may
      // not produce.
      layer.setCanCheckFishsLocked(flag());
      layer.setClearFishsLocked(flag());
      return layer.setFishsLockedOnToperdo(flag());
    case 12:
      return layer.removeFishsLocked();
    default:
      return layer.freshEffectFish(number(), flag());
  }
}

void SeaStorm::callCannon() {
  PaoTai* const cannon = anyCannon();
  const int seat = random_.below(4);
  if (!cannon) {
    // An empty seat is the chance to fill one. The seat is drawn separately, so it can also be one
    // where somebody sits already.
    room().sit(seat, pick({1, 5, 54}), pick({1, 2}));
    return;
  }
  switch (random_.below(30)) {
    case 0:
      return room().leave(cannon->serverSeat());
    // Four of the thirty cases shoot, so that enough bullets are under way when fish, layers or
    // the room vanish.
    case 1:
    case 2:
    case 3:
    case 4:
      // The cannon may refuse the shot, for instance for a skill that does not exist. A bullet
      // that is made gets its id and its target before it enters the layer.
      if (const auto bullet =
              cannon->firing.shotOneBulletToPoint(place(), {.isPaid = flag(), .skillId = skill()})) {
        bullet->setId(Bullet::getBulletId());
        bullet->setLockedFish(flag() ? anyFish() : nullptr);
        fishLayer().addBullet(bullet);
      }
      return;
    case 5:
      return cannon->look.updateCannonDisplay(number(), number());
    case 6:
      return cannon->look.changeGunLevel(number());
    case 7:
      return cannon->sendGunSwitch(number(), number());
    case 8:
      return (void)cannon->levels.canShot(number());
    case 9:
      return cannon->levels.increasePaoLevel();
    case 10:
      return cannon->levels.decreasePaoLevel();
    case 11:
      return cannon->levels.setMaxLevel(number());
    case 12:
      return cannon->levels.onPaoLevelUp();
    case 13:
      return cannon->setPaoInfo(flag());
    case 14:
      return cannon->modes.displayPaoLocking(seconds());
    case 15:
      return cannon->modes.setLockedFish(anyFish());
    case 16:
      return cannon->modes.displayPaoRaging(seconds());
    case 17:
      return cannon->modes.displayPaoTorpedo(number());
    case 18:
      return cannon->modes.playShotTorpedo(flag());
    case 19:
      return cannon->modes.addRapidFire(seconds());
    case 20:
      return cannon->buffs.addSkillBuff(pick({0, 1, 2, 3, 4, 5, 6, 7, -1, 999}), number());
    case 21:
      return cannon->buffs.setSilentCaster(anyFish());
    case 22:
      return cannon->buffs.clearBuffState();
    case 23:
      return cannon->health.initUserBlood(seconds(), seconds());
    case 24:
      return cannon->health.updateBloodValue(seconds());
    case 25:
      return cannon->health.judgeIsDead(flag());
    case 26:
      return cannon->health.playbleed(number());
    case 27:
      return cannon->modes.handleOutLockedFish(anyFish());
    case 28:
      return cannon->levels.showBankRupt(flag());
    default:
      return cannon->clear();
  }
}

void SeaStorm::callEffects() {
  EffectLayer& layer = effects();
  // The name none, a count of 0 and negative values try what the gold effects do when there is no
  // picture or nothing to show.
  const CoinLook coin{flag() ? "gold_100" : "none", pick({0, 5, -1}), pick({0, 3, -1})};
  switch (random_.below(24)) {
    case 0:
      return layer.clearNodeAndUnschdule();
    case 1:
      return layer.gold.addGoldValueNum(seat(), place(), number());
    case 2:
      return layer.gold.addGoldValueNumAtUser(number(), seconds(), seat(), number());
    case 3:
      return layer.gold.showGoldValueNumAtUser(seat(), number());
    case 4:
      return layer.gold.addGoldArray({seat(), coin, number(), number(), number(), place()});
    case 5:
      return layer.gold.addGoldCircle({seat(), coin, number(), number(), place()});
    case 6:
      return layer.gold.addGoldRandom({seat(), coin, number(), number(), number(), number(), place()});
    case 7:
      return layer.gold.addGoldForLevelUp(number());
    case 8:
      return layer.gold.addCriticalNum(fishId(), seat(), number(), place());
    case 9:
      return layer.gold.addFishDeadEffect("nothing", place());
    case 10:
      return layer.tips.addFrozen(seconds());
    case 11:
      return layer.tips.addNavigationMove(seat());
    case 12:
      return layer.tips.fishBaitMove(seat());
    case 13:
      return layer.tips.addSkillTips(number(), seat());
    case 14:
      return layer.tips.removeSkillTips(number());
    case 15:
      return layer.tips.addBuffTips(number(), seat());
    case 16:
      return layer.tips.addNewSkillTips("none", place(), seconds());
    case 17:
      return layer.items.addProp(place(), caught());
    case 18:
      return layer.items.addProp(seat(), place(), number(), number());
    case 19:
      return layer.items.addOpenCardEff(seat(), place(), flag());
    case 20:
      return layer.items.removeOpenCardEff(seat());
    case 21:
      return layer.tips.removeNavigation();
    case 22:
      return layer.tips.removefishBait();
    default:
      return layer.tips.addNewGuideTips("none", place(), seconds());
  }
}

void SeaStorm::callReveals() {
  EffectLayer& layer = effects();
  const FishPtr fish = anyFish();
  // Skills aim at fish or at seats, so the target comes from either range. Negative seats become
  // very large numbers through the cast.
  const auto target = flag() ? uid() : static_cast<std::uint32_t>(seat());
  switch (random_.below(30)) {
    case 0:
      return layer.notices.addGoldNotice(fishId(), seat(), pick({0, 1, 2, 3, 4}), number());
    case 1:
      return layer.notices.showCenterNotice(number(), number());
    case 2:
      return layer.notices.showSpecialGoldNotice(fishId(), seat(), number(), number());
    case 3:
      return layer.reveals.addLingLong(seat(), static_cast<std::uint8_t>(number()),
                                       static_cast<std::uint8_t>(number()), number(), number(), fishId());
    case 4:
      return layer.reveals.addCriticalJinLongEff(seat(), number(), number(), number(), fishId());
    case 5:
      return layer.reveals.addJuBaoPen(seat(), number(), number(), fishId());
    case 6:
      return layer.clown.addClownBossReward(seat(), number(), kinds(), number(), place());
    case 7:
      return layer.clown.addCurClownBossReward(seat(), number(), kinds());
    case 8:
      return layer.clown.removeClownBossReward(seconds(), seat(), kinds(), number());
    case 9:
      return layer.clown.removeAllClownBossReward();
    case 10:
      return layer.clown.showClownBossTreasures(seconds(), seat(), number(), kinds(), number());
    case 11:
      return layer.clown.showCriticalEffect(seconds(), seat(), number());
    case 12:
      return layer.clown.showClownBossProp(seconds(), seat(), number(), place(), caught());
    case 13:
      return layer.events.addBosscoming(fishId());
    case 14:
      return layer.events.addClownBosscoming(flag());
    case 15:
      return layer.events.runTideEffet();
    case 16:
      return layer.events.addPiranhaBossAppear(place());
    case 17:
      return layer.events.addBossCall(place());
    case 18:
      return layer.events.aladinMove(uid(), seat(), place());
    case 19:
      return layer.events.aladinAnimation(uid(), place());
    case 20:
      return layer.events.removeAllAladin();
    case 21:
      // The effects from here on that take the fish by reference can be called only if there is
      // one. An empty layer skips the call, and void() gives both branches the same type.
      return fish ? layer.events.addLightEffect(*fish, {place(), place()}) : void();
    case 22:
      return layer.events.addRobberMoneyEffect(seat(), place());
    case 23:
      return layer.events.addNbombEffect(place());
    case 24:
      return fish ? layer.skills.fishAttackOnePlayer(*fish, static_cast<unsigned>(seat()), skill()) : void();
    case 25:
      return fish ? layer.skills.fishAttackAllPlayer(*fish, skill()) : void();
    case 26:
      return fish ? layer.skills.fishAttackOneFish(*fish, target, skill()) : void();
    case 27:
      return fish ? layer.skills.fishAttackAllFish(*fish, skill()) : void();
    case 28:
      return layer.skills.removeLightBuffNodeByFishId(uid(), seat());
    default:
      return layer.skills.restoreSkillEffect(uid(), skill(), target, static_cast<std::uint16_t>(number()),
                                             place());
  }
}

TEST_P(SeaStorm, GoesOn) {
  constexpr int kCalls = 600;
  // The tables must be damaged before the two loading calls below, which read them.
  for (const char* name : {"fish.conf", "fishChildren.conf", "skill_fish.conf", "buff.conf", "cannon.conf",
                           "cannon_multiple.conf", "items.conf", "skill.conf", "refresh_path.conf"})
    damage(name);
  if (flag())
    for (const char* name : {"a.dat", "b.dat", "300.dat", "refresh_1.dat"}) damageNumbers(name);
  FishData::getInstance().loadGameConfig();
  loadTables();
  // In some storms these sheets are there and in others not, so effects run both with their
  // pictures and without.
  if (flag())
    for (const char* sheet : {"fish_effects.plist", "cannon.plist", "shot_net.plist"})
      engine::pictures::addSheet(sheet);
  enter(std::make_shared<StormyRoom>(random_.below(4)));
  run();
  for (int i = 0; i < kCalls; ++i) {
    // The call before, or the room in the middle of a frame, may have left the sea. The helpers
    // below go straight to the layers, so there must be a room again before any of them is called.
    if (!sea.room()) {
      enter(std::make_shared<StormyRoom>(random_.below(4)));
      run();
    }
    // Keeps some fish in the sea, since callFish does nothing without one. One is added per round
    // at most, and an unknown id or track may give none.
    if (fishLayer().getFishNum() < 8) {
      const FishPtr made = sea.produceFish(fishId(), track(), sea.getCurFrame(), {});
      if (made) made->setUid(uid());
    }
    switch (random_.below(6)) {
      case 0:
        callSea();
        break;
      case 1:
        callFish();
        break;
      case 2:
        callFishLayer();
        break;
      case 3:
        callCannon();
        break;
      case 4:
        callEffects();
        break;
      default:
        callReveals();
    }
    // Time passes after about one call in three, by 1 to 20 frames. Calls therefore pile up within
    // a single frame as well as meeting effects and bullets that are half done.
    if (sea.room() && random_.below(3) == 0) stage.frames(1 + random_.below(20));
  }
  sea.clear();
  // Whatever was still scheduled when the sea was left gets ten frames to run, now without a room
  // or layers.
  stage.frames(10);
  // The one thing that is compared. Otherwise the test passes by getting here without a crash.
  EXPECT_EQ(sea.room(), nullptr);
}

// The upper end is not included, so the seeds are 1, 2 and 3, with 600 calls each. A wider range
// tries more storms and leaves these three as they are.
INSTANTIATE_TEST_SUITE_P(Seeds, SeaStorm, testing::Range(1U, 4U));

}  // namespace
