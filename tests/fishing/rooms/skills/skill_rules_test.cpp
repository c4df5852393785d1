/*
 * Checks the two decisions behind a skill button, with plain values and without a room. refusalOf
 * takes a skill and its surroundings and tells whether, how and with which text it is refused;
 * purchaseOf takes an offer and tells whether a use can be bought. Both stop at the first reason
 * that applies, so most cases here set several reasons at once and expect the one that comes
 * first.
 */
#include "fishing/rooms/skills/skill_rules.h"

#include <gtest/gtest.h>

#include <string>

namespace {

using skills::Offer;
using skills::Purchase;
using skills::Refusal;
using skills::Surroundings;

// Several things may speak against a skill; the player hears of the first.
TEST(SkillRules, RefuseInTheirOrder) {
  constexpr FishState kPrepare = FishState::tidePrepare, kTide = FishState::tide;
  // The sea is normal and all six flags are set, so the answer shows which reason a skill looks at
  // first: the task for the bait, the contest room for the bomb, the armed torpedo for rage.
  const Surroundings everything{FishState::normal, true, true, true, true, true, true};
  // Fields that a case leaves out are false. The bait's cases show its order: the wrong room goes
  // before a task, a task before a boss, the tide before an armed torpedo, and that before the
  // clown.
  const struct {
    int id;
    Surroundings around;
    Refusal::Form form;
    std::string text;
  } cases[] = {
      {E_SKILL_FREEZE, {}, Refusal::kNone, ""},
      {E_SKILL_FREEZE, {.sea = kPrepare, .isCompRoom = true}, Refusal::kSilent, ""},
      {E_SKILL_BAIT, {.hasTask = true}, Refusal::kDialog, "SKILL_SELECTION"},
      {E_SKILL_BAIT, everything, Refusal::kTip, "SKILL_TASK_FOBBID"},
      {E_SKILL_BAIT, {.isSelectionRoom = true, .hasFishBoss = true}, Refusal::kTip, "SKILL_BOSS_FOBBID"},
      {E_SKILL_BAIT,
       {.sea = kTide, .isSelectionRoom = true, .isTorpedoArmed = true},
       Refusal::kTip,
       "SKILL_TIDE_FOBBID"},
      {E_SKILL_BAIT,
       {.isSelectionRoom = true, .hasClownBoss = true, .isTorpedoArmed = true},
       Refusal::kDialog,
       "SKILL_USECUR_SKILL"},
      {E_SKILL_BAIT,
       {.isSelectionRoom = true, .hasClownBoss = true},
       Refusal::kDialog,
       "SKILL_SELECTION_CLOWN"},
      {E_SKILL_BAIT, {.isSelectionRoom = true}, Refusal::kNone, ""},
      {E_SKILL_NBOMB, everything, Refusal::kTip, "SKILL_COMP_FOBBID"},
      {E_SKILL_NBOMB, {.hasTask = true, .isTorpedoArmed = true}, Refusal::kTip, "SKILL_TASK_FOBBID"},
      {E_SKILL_FREEZE2, {.hasTask = true, .hasFishBoss = true}, Refusal::kTip, "SKILL_BOSS_FOBBID"},
      {E_SKILL_FREEZE, {.isTorpedoArmed = true}, Refusal::kNone, ""},
      {E_SKILL_ALADIN, {.hasFishBoss = true, .isTorpedoArmed = true}, Refusal::kNone, ""},
      {E_SKILL_RAGE2, everything, Refusal::kDialog, "SKILL_USECUR_SKILL"},
      {skills::kLastTorpedo, everything, Refusal::kDialog, "SKILL_USECUR_SKILL"},
  };
  for (const auto& [id, around, form, text] : cases) {
    const Refusal refusal = refusalOf(id, around);
    EXPECT_EQ(refusal.form, form) << id << " " << text;
    EXPECT_EQ(refusal.text, text) << id;
    // The flag belongs to the bomb: both of its cases are refused and carry it, and no other skill
    // does.
    EXPECT_EQ(refusal.disarmsTheBomb, id == E_SKILL_NBOMB) << id;
  }
}

TEST(SkillRules, SellAUseOnlyToThoseWhoCanPayAndMayBuy) {
  // Price and VIP level are met exactly, 5 for 5 and 2 for 2, so one less of either is refused.
  const Offer plain{
      .price = 5, .diamonds = 5, .highestCannon = 14, .vip = 2, .vipNeeded = 2, .asksFirst = false};
  // Changes a copy, so that no case inherits from the one before.
  const auto with = [&](auto change) {
    Offer offer = plain;
    change(offer);
    return purchaseOf(offer);
  };
  EXPECT_EQ(purchaseOf(plain), Purchase::buy);
  EXPECT_EQ(with([](Offer& o) { o.diamonds = 4; }), Purchase::tooDear);
  // The question comes before the price: 4 diamonds for a price of 5, and he is still asked. The
  // next lines go up the order: VIP before the question, cannon before VIP, not for sale before
  // the cannon, and a use he owns before everything.
  EXPECT_EQ(with([](Offer& o) { o.asksFirst = true, o.diamonds = 4; }), Purchase::ask);
  EXPECT_EQ(with([](Offer& o) { o.vip = 1, o.asksFirst = true; }), Purchase::vipTooLow);
  EXPECT_EQ(with([](Offer& o) { o.highestCannon = 13, o.vip = 1; }), Purchase::cannonTooWeak);
  EXPECT_EQ(with([](Offer& o) { o.price = 0, o.highestCannon = 13; }), Purchase::notForSale);
  EXPECT_EQ(with([](Offer& o) { o.count = 1, o.price = 0; }), Purchase::none);
}

}  // namespace
