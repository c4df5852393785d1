/*
 * Builds a board of buttons that set off events of the sea by hand. The tables hold a name and an
 * act for each button, grouped by theme, and each theme becomes a column. A press hides the board
 * and runs the act with the room and the chosen seat, which many acts ignore. The choice is kept
 * as a distance from the player's own seat and moves on with each press of "whom". The room's view
 * owns the board, so this class holds only weak pointers to it.
 */
#include "tests/sea/sea_buttons.h"

#include <array>
#include <span>
#include <utility>

#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_scene.h"
#include "fishing/world/skill_ids.h"
#include "tests/sea/sea_program.h"
#include "tests/sea/sea_room.h"

using engine::Vec2;

namespace {

using Entry = SeaButtons::Entry;
// Where effects without a fish of their own appear, and around which the catching buttons look for
// fish.
constexpr Vec2 kMiddle{568, 320};

FishMgr& sea() {
  return FishMgr::getInstance();
}
EffectLayer& effects() {
  return SeaRoom::effects();
}

// The acts capture nothing: what they need comes as arguments or from the sea's shared managers.
// The tide button draws a number from 1 on, while 8 has the piranha button to itself.
const Entry kSea[] = {
    {"tide", [](SeaRoom& room, int) { room.sendTide(1 + room.chance().below(7)); }},
    {"piranhas", [](SeaRoom& room, int) { room.sendTide(8); }},
    {"timeline", [](SeaRoom& room, int) { room.sendTimeline(); }},
    {"freeze",
     [](SeaRoom&, int seat) {
       sea().freeze(5);
       effects().tips.addSkillTips(E_SKILL_FREEZE, seat);
     }},
    {"slow",
     [](SeaRoom& room, int seat) {
       // Both steps are needed for each fish: one sets its own state, the other enters it with the
       // manager.
       for (const FishPtr& fish : SeaRoom::fish().fishes()) {
         fish->setSlowState(seat, 100);
         SeaRoom::fish().addSlowFish(fish);
       }
       room.say("Every fish is slow for 5 s");
     }},
    {"background", [](SeaRoom&, int) { sea().delayChangeBgmBg(); }},
    {"nest",
     [](SeaRoom&, int) {
       // The first state begins at once and the fight is put off by a delay of 40. Without a scene
       // only the background is left out.
       sea().changeState(FishState::dragonStart, 0, 0);
       sea().delayChangeState(FishState::dragonFight, 40);
       if (const auto scene = sea().scene()) scene->loadDragonBackGroudBg();
     }},
    {"reset", [](SeaRoom& room, int) { room.restoreBehindLoading(); }},
    {"rivals", [](SeaRoom& room, int) { room.rivals().setShooting(!room.rivals().areShooting()); }},
    {"luck", [](SeaRoom& room, int) { room.catches().setSure(!room.catches().isSure()); }},
    {"leave", [](SeaRoom&, int) { SeaProgram::leave(); }},
};

// A fish that comes, with what announces it.
template <int fishId>
void come(SeaRoom& room, int) {
  // An act is given only room and seat, so the fish has to be a template argument:
  // come<kThunderEel> is an act of its own that fits the table.
  room.bring(fishId);
}
const Entry kFish[] = {
    {"next fish", [](SeaRoom& room, int) { room.bringNext(); }},
    {"boss",
     [](SeaRoom& room, int) {
       effects().events.addBosscoming(kGoldenWhale);
       room.bring(kGoldenWhale, 150);
     }},
    {"clown",
     [](SeaRoom&, int) {
       effects().events.addClownBosscoming(false);
       sea().addGlobalBoss({.uiId = 0x70000000,
                            .usFishId = kClownKing,
                            .ucTrackNum = 1,
                            .kTrack = {{0, 202, 0, 0}},
                            .usFrameCreat = 200,
                            .iLeftTime = 60});
     }},
    {"clown leaves", [](SeaRoom&, int) { sea().removeGlobalBoss(); }},
    {"piranha king",
     [](SeaRoom& room, int) {
       // Here the fish comes before its announcement, as the effect needs its position. If none
       // could be brought, nothing is announced.
       if (const FishPtr fish = room.bring(kPiranhaBoss))
         effects().events.addPiranhaBossAppear(fish->position());
     }},
    {"dragon",
     [](SeaRoom& room, int) {
       if (const FishPtr fish = room.bring(kNestDragon)) effects().events.addBossCall(fish->position());
     }},
    {"magic fish",
     [](SeaRoom&, int seat) {
       // One number and one place serve both calls, so that the moving effect and the fish belong
       // together.
       constexpr std::uint32_t kUid = 0x71000000;
       effects().events.aladinMove(kUid, seat, {300, 320});
       sea().addServerAladinFish(kUid, 202, 12, 0, 2, {300, 320});
     }},
    {"thunder", come<kThunderEel>},
    {"whirl", come<kWhirlJelly>},
    {"bomb fish", come<kBombPuffer>},
    {"bowl", come<kTreasureCrab>},
    {"wheel", come<kPagodaTurtle>},
    {"arowana", come<kGoldenArowana>},
    {"card fish", come<kCardFish>},
    {"wheel fish", come<kWheelFish>},
};

// The catches here go straight to settle(), so neither the odds nor the "luck" button has a say in
// them.
const Entry kCatches[] = {
    {"catch", [](SeaRoom& room, int seat) { room.catches().settle(seat, {room.anyFish()}); }},
    {"catch ten",
     [](SeaRoom& room, int seat) {
       auto seen = SeaRoom::fish().selectFish(kMiddle, 400);
       // Only ever shortens. Resizing a list of fewer than ten would fill it up with null
       // pointers, which settle() would follow.
       if (seen.size() > 10) seen.resize(10);
       room.catches().settle(seat, seen);
     }},
    {"catch thunder",
     [](SeaRoom& room, int seat) {
       auto all = SeaRoom::fish().selectFish(kMiddle, 300);
       // Put in front because settle() takes the first fish that draws others along as the leader.
       // At the end it could lose that place to another such fish near the middle.
       all.insert(all.begin(), room.bring(kThunderEel));
       room.catches().settle(seat, all);
     }},
    {"catch wheel",
     [](SeaRoom& room, int seat) { room.catches().settle(seat, {room.bring(kPagodaTurtle)}); }},
    {"catch arowana",
     [](SeaRoom& room, int seat) { room.catches().settle(seat, {room.bring(kGoldenArowana)}); }},
    {"catch bowl", [](SeaRoom& room, int seat) { room.catches().settle(seat, {room.bring(kTreasureCrab)}); }},
    {"catch boss", [](SeaRoom& room, int seat) { room.catches().settle(seat, {room.bring(kGoldenWhale)}); }},
    {"nuclear bomb",
     [](SeaRoom& room, int seat) {
       effects().events.addNbombEffect(kMiddle);
       // The victims are sought around the same point at which the explosion is shown.
       room.catches().settle(seat, SeaRoom::fish().nbombHurtFishes(kMiddle, 240));
     }},
    {"small notice", [](SeaRoom&, int seat) { effects().notices.addGoldNotice1(12, seat, 24'500); }},
    {"big notice", [](SeaRoom&, int) { effects().notices.addGoldNotice2(2, 1'234'500); }},
    {"huge notice",
     [](SeaRoom&, int seat) { effects().notices.addGoldNotice3(kGoldenWhale, seat, 9'876'500); }},
    {"notices",
     [](SeaRoom&, int seat) { effects().notices.showCenterNoticeByMulti(18, seat, 500'000, 200); }},
    {"critical", [](SeaRoom&, int seat) { effects().gold.addCriticalNum(1, seat, 3, kMiddle); }},
};

// No act in this table calls the room's earn(), so the amounts are for show and need not fit what
// the seat owns.
const Entry kGold[] = {
    {"coin circle",
     [](SeaRoom&, int seat) { effects().gold.addGoldCircle({seat, {"gold_100", 0, 3}, 3, 3000, kMiddle}); }},
    {"coin rain",
     [](SeaRoom&, int seat) {
       effects().gold.addGoldRandom({seat, {"gold_100", 0, 3}, 30, 20, 10, 3000, kMiddle});
     }},
    {"level gold", [](SeaRoom&, int) { effects().gold.addGoldForLevelUp(2000); }},
    {"robber",
     [](SeaRoom&, int seat) {
       effects().gold.showGoldValueNumAtUser(seat, -5000);
       effects().events.addRobberMoneyEffect(seat, kMiddle);
     }},
    {"item", [](SeaRoom&, int seat) { effects().items.addProp(seat, kMiddle, 3, 5); }},
    {"card", [](SeaRoom&, int seat) { effects().items.addOpenCardEff(seat, kMiddle, true); }},
    {"card gone", [](SeaRoom&, int seat) { effects().items.removeOpenCardEff(seat); }},
    {"clown items",
     [](SeaRoom&, int seat) {
       // Shows rewards of one to four items in one go. The kinds are 1, 2 and 3, and a fourth item
       // is 1 again, so the last round gives 1, 2, 3, 1.
       for (std::uint8_t count = 1; count <= 4; ++count) {
         clown::Kinds kinds{};
         for (std::uint8_t i = 0; i < count; ++i) kinds[i] = i == 3 ? 1 : static_cast<std::uint8_t>(i + 1);
         // The kind passed on its own is the last one filled in: 3 for three items, 1 for four.
         effects().clown.addClownBossReward(seat, 0, kinds, kinds[count - 1u], kMiddle);
       }
     }},
    {"clown gold",
     [](SeaRoom&, int seat) {
       // The reward is taken away before its treasures are shown, with the same four kinds in both
       // calls.
       effects().clown.removeClownBossReward(0, seat, {1, 2, 3, 1}, 0);
       effects().clown.showClownBossTreasures(1, seat, 0, {1, 2, 3, 1}, 50'000);
     }},
    {"clown critical", [](SeaRoom&, int seat) { effects().clown.showCriticalEffect(0, seat, 5); }},
    {"bankrupt", [](SeaRoom& room, int seat) { room.cannon(seat).levels.showBankRupt(true); }},
    {"rich again", [](SeaRoom& room, int seat) { room.cannon(seat).levels.showBankRupt(false); }},
};

// The torpedoes, the guide, the next skin, the new level and the hint take no seat, so "whom"
// makes no difference to them.
const Entry kSkills[] = {
    {"lock",
     [](SeaRoom& room, int seat) {
       room.cannon(seat).modes.displayPaoLocking(10);
       effects().tips.addSkillTips(E_SKILL_AIMING, seat);
     }},
    {"rage", [](SeaRoom& room, int seat) { room.cannon(seat).modes.displayPaoRaging(10); }},
    {"rapid fire", [](SeaRoom& room, int seat) { room.cannon(seat).modes.addRapidFire(10); }},
    {"torpedo", [](SeaRoom& room, int) { room.fireTorpedo(skills::kFirstTorpedo); }},
    {"gold torpedo", [](SeaRoom& room, int) { room.fireTorpedo(skills::kGoldTorpedo); }},
    {"bait", [](SeaRoom&, int seat) { effects().tips.fishBaitMove(seat); }},
    {"summon", [](SeaRoom&, int seat) { effects().tips.addNavigationMove(seat); }},
    {"double", [](SeaRoom&, int seat) { effects().tips.addBuffTips(1, seat); }},
    {"guide",
     [](SeaRoom& room, int) {
       // The tip speaks of the player's own position, so its place comes from his own cannon.
       effects().tips.addNewGuideTips("tips_my_position", room.cannon(room.own()).tipPlace(), 5);
     }},
    {"next skin", [](SeaRoom& room, int) { room.showSwitchCannon(); }},
    {"new level", [](SeaRoom& room, int) { room.popUnlockPao(); }},
    {"hint", [](SeaRoom& room, int) { room.cannon(room.own()).levels.showAddPaoTips(true); }},
};

// A fish of the nest attacks a seat, or whom else the number stands for.
template <int fishId, int skillId, int target = -1>
void attack(SeaRoom& room, int seat) {
  if (const FishPtr fish = room.bring(fishId))
    fish->castSkill(skillId, static_cast<std::uint32_t>(target < 0 ? seat : target));
}
// They share one number with the seats and therefore begin after the last seat, 3.
enum : int { kEverybody = 4, kEveryFish = 5 };
const Entry kNest[] = {
    {"jet", attack<kYoungNaga, 1>},
    {"charge", attack<kNestPiranha, 2>},
    {"link", attack<kNagaQueen, 4>},
    {"spit", attack<kSpitter, 3>},
    {"fire", attack<kNestDragon, 5, kEverybody>},
    {"stones", attack<kStoneCrab, 6>},
    {"blood", attack<kShamanSquid, 7, kEveryFish>},
    {"shells", attack<kShellGuard, 8, kEveryFish>},
    {"shielded fish",
     [](SeaRoom& room, int) {
       if (const FishPtr fish = room.bring(kShellGuard)) fish->fish().buffs.updateProtctNum(5);
     }},
};

template <int type, int value>
void buff(SeaRoom& room, int seat) {
  // Kind and value are template arguments for the same reason as the fish in come(): the table's
  // acts have no place for them.
  room.cannon(seat).buffs.addSkillBuff(type, value);
}
const Entry kCannon[] = {
    {"fast", buff<CannonBuffs::kBloodSuck, 8>},
    {"shield", buff<CannonBuffs::kShield, 50>},
    {"shield hit", [](SeaRoom& room, int seat) { room.cannon(seat).buffs.playImmuneEffct(20); }},
    {"silence", buff<CannonBuffs::kSilence, 5>},
    {"stone", buff<CannonBuffs::kStone, 5>},
    {"poison", buff<CannonBuffs::kPoison, 5>},
    {"clean", [](SeaRoom& room, int seat) { room.cannon(seat).buffs.playCleanBuff(); }},
    {"nest cannon", [](SeaRoom& room, int seat) { room.cannon(seat).changePaoNormalToDragonNest(true); }},
    {"sea cannon", [](SeaRoom& room, int seat) { room.cannon(seat).changePaoDragonNestToNormal(false); }},
    {"bleed",
     [](SeaRoom& room, int seat) {
       // The effect and the loss are separate calls, so the 30 has to be changed in both.
       room.cannon(seat).health.playbleed(30);
       room.cannon(seat).health.updateBloodValue(-30);
     }},
    {"heal", [](SeaRoom& room, int seat) { room.cannon(seat).health.playTreatBuff(50); }},
    {"dead", [](SeaRoom& room, int seat) { room.cannon(seat).health.judgeIsDead(true); }},
    {"revive", [](SeaRoom& room, int seat) { room.cannon(seat).health.playReviveOrHealFull(); }},
};

// The order here is the order of the columns from left to right. A span takes its length from the
// table, so a new entry needs no count to be changed.
const std::pair<const char*, std::span<const Entry>> kThemes[] = {
    {"Sea", kSea},       {"Fish", kFish}, {"Catches", kCatches}, {"Gold", kGold},
    {"Skills", kSkills}, {"Nest", kNest}, {"Cannon", kCannon},
};

}  // namespace

// These are also the node names that addButton() gives, so each button can be found by what is
// returned here. "board" and "whom" are not among them, as they stand in no table.
std::vector<std::string> SeaButtons::names() {
  std::vector<std::string> names;
  for (const auto& [title, entries] : kThemes)
    for (const Entry& entry : entries) names.emplace_back(entry.name);
  return names;
}

void SeaButtons::add() {
  // Higher than the 15 at which addButton() places its buttons, so the open board covers the one
  // that opened it.
  constexpr int kAboveAll = 20;
  constexpr float kColumn = 158, kRow = 38;
  const auto board = engine::make<engine::Panel>();
  board->setSize(engine::kDesign);
  board->setBackground({0, 15, 30}, 190);
  // Lets the board take taps between its buttons, where a click closes it.
  board->setTouchable(true);
  board->setVisible(false);
  board->onClick([](engine::Widget& sender, const auto&) { sender.setVisible(false); });
  room_.view().add(board, kAboveAll);
  board_ = board;

  // Titles stand at y = 590 with their buttons below, the first at 552. The seven columns run from
  // x = 94 to 1042.
  Vec2 place{94, 590};
  for (const auto& [title, entries] : kThemes) {
    const auto text = engine::make<engine::Text>(title, 22.0f);
    text->setPosition(place);
    board->add(text);
    // The longest column, with 15 fish buttons, ends at y = 20, so one more would fall below the
    // edge. The fourth column shares its x with "whom" and ends at 134, above that button's 40.
    float y = place.y;
    for (const Entry& entry : entries)
      addButton(*board, entry.name, {place.x, y -= kRow}, [this, act = entry.act] {
        // Hidden first, so that what the act sets off can be seen. Nothing of this object is used
        // after the act.
        board_.lock()->setVisible(false);
        // The seat is worked out at the press and not when the board is built, so the latest
        // choice counts.
        act(room_, seat());
      });
    place.x += kColumn;
  }
  // Unlike the others it leaves the board open, so the seat can be chosen and an act pressed right
  // after.
  const auto whom = addButton(*board, "whom", {568, 40}, [this] { nextSeat(); });
  seatText_ = engine::weak(whom->child<engine::Text>("text"));
  // Stands on the view and not on the board, or it would be hidden together with what it has to
  // open.
  addButton(room_.view(), "board", {1086, 320}, [this] { board_.lock()->setVisible(true); });
}

std::shared_ptr<engine::Panel> SeaButtons::addButton(engine::Node& parent, const std::string& name,
                                                     Vec2 place, std::function<void()> act) {
  const auto button = engine::make<engine::Panel>();
  button->setName(name);
  button->setAnchor(0.5f, 0.5f);
  // On the board a button leaves a gap of 10 to the next column and 6 to the next row. The one on
  // the view is narrower, to cover less of the sea.
  button->setSize(&parent == &room_.view() ? engine::Size{76, 32} : engine::Size{148, 32});
  button->setBackground({20, 90, 130}, 200);
  button->setPosition(place);
  button->setTouchable(true);
  button->onClick([act = std::move(act)](engine::Widget&, const auto&) { act(); });
  const auto text = engine::make<engine::Text>(name, 18.0f);
  text->setName("text");
  // Measured inside the button: 74 and 16 in one of 148 by 32.
  text->setPosition(button->size().width / 2, button->size().height / 2);
  button->add(text);
  parent.add(button, 15);
  return button;
}

int SeaButtons::seat() const {
  // A distance of 0 is the player himself. With four seats, own seat 2 and distance 3 give 5 % 4 =
  // 1.
  return (room_.own() + seat_) % kSeats;
}

void SeaButtons::nextSeat() {
  // Goes round through the other seats and back to the player himself.
  seat_ = (seat_ + 1) % kSeats;
  // Only the label's text changes; the button keeps the name "whom", by which it is found.
  if (const auto text = seatText_.lock())
    text->setText(seat_ == 0 ? "whom: me" : "whom: player " + std::to_string(seat()));
}
