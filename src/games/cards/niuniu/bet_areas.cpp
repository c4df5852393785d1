/*
 * Draws the betting areas and moves chips between them, the player, the banker and the others at
 * the table. A chip is remembered in chips_ as soon as it sets off for an area, and shown_ keeps
 * the last total so that only growth throws new ones. Paying the player copies chips from a pile,
 * while rolling it back empties it, so the payment has to come first.
 */
#include "games/cards/niuniu/bet_areas.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/named_nodes.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kMostChips = 100, kAboveTable = 1;
constexpr char kChip[] = "nn_money_flag.png", kStack[] = "nn_money_icon_more.png";

void playSound(const char* file) {
  MusicMgr::getInstance().playSoundEffet(file, false, kSoundNiuNiu, true);
}

// Chips start 0.002 seconds apart and the index wraps at 100, so even a huge pile is on its way
// within 0.2 seconds. Old actions are stopped first because a chip may still be flying in.
void flyAway(engine::Node& chip, Vec2 to, int index) {
  constexpr double kEach = 0.002, kFlies = 0.6;
  chip.stopActions();
  chip.run(act::sequence(
      {act::wait(index % kMostChips * kEach), act::backIn(act::moveTo(kFlies, to)), act::removeSelf()}));
}

}  // namespace

engine::Node* BetAreas::area(int area) const {
  return engine::find(table_.layout(), formatText("Node_bet_pool/Panel_bet_pool_%02d", area + 1));
}

void BetAreas::initBetPanel() {
  for (int each = 0; each < kNiuAreas; ++each) {
    updateBetPanelFrame(each, false);
    showOwn(each, 0);
    showTotal(each, 0, false);
  }
}

void BetAreas::updateBetPanelFrame(int area, bool on) {
  engine::setVisible(this->area(area), "nn_bet_pool_sel", on);
}

void BetAreas::showOwn(int area, std::int32_t amount) {
  engine::setVisible(this->area(area), "nn_bet_pool_black", amount > 0);
  engine::setNumber(this->area(area), "AtlasLabel_my_bet", amount);
}

void BetAreas::showTotal(int area, std::int32_t total, bool animate) {
  constexpr int kFew = 9'999, kMany = 99'999;
  constexpr double kEach = 0.1;
  // Stored even when nothing is animated, so that the next growth counts from here: from 5,000 to
  // 25,000 is 20,000 more, which throws three chips.
  std::int32_t& shown = shown_[static_cast<std::size_t>(area)];
  const std::int32_t more = total - std::exchange(shown, total);
  engine::setText(this->area(area), "Text_Sum", total > 0 ? std::to_string(total) : "");
  if (total <= 0) return actionClearPanelCoins(area);
  if (!animate || more <= 0) return;
  throwChips(kOthers, area, more <= kFew ? 1 : more <= kMany ? 3 : 5, kEach, "niu_fly_icon_singer.ogg");
}

void BetAreas::showLatePile(int area) {
  const int tenThousands = 30 + random_.below(40);
  // This random sum isn't put into shown_: the next showTotal replaces the text and counts from
  // the last total it was given itself.
  engine::setText(this->area(area), "Text_Sum", std::to_string(tenThousands * 10'000));
  for (int i = 0; i < tenThousands; ++i) actionChipIn(kOthers, isSingle(), area);
}

// Chips.

void BetAreas::actionClearPanelCoins(int area) {
  auto& chips = chips_[static_cast<std::size_t>(area)];
  for (const auto& chip : chips) chip->removeSelf();
  chips.clear();
}

void BetAreas::throwChips(Vec2 from, int area, int count, double each, const char* sound) {
  for (int i = 0; i < count; ++i) {
    // An empty node is the timer of one chip and then removes itself. The chip joins chips_ only
    // when its time has come, so chips() doesn't count those still waiting.
    const auto hand = std::make_shared<engine::Node>();
    table_.layout()->add(hand);
    hand->run(act::sequence({act::wait(each * (i + 1)), act::call([this, from, area, sound] {
                               if (sound) playSound(sound);
                               actionChipIn(from, isSingle(), area);
                             }),
                             act::removeSelf()}));
  }
}

void BetAreas::actionChipIn(Vec2 from, bool single, int area) {
  constexpr double kFlies = 0.4, kSettles = 0.05;
  const engine::Node* const place = this->area(area);
  if (!place) return;
  const engine::Size size = place->size();
  // From the anchor to the middle: a width of 200 with anchor 0 adds 100, with anchor 0.5 nothing.
  // The parent's position is added because the chip goes into the layout, not into the area.
  const Vec2 middle = place->position() + place->parent()->position() +
                      Vec2{size.width * (0.5f - place->anchor().x), size.height * (0.5f - place->anchor().y)};
  const Vec2 spot = middle + Vec2{random_.between(-70, 70), random_.between(-50, 50)};
  const auto chip = effects::addPicture(*table_.layout(), from, single ? kChip : kStack);
  chip->setZ(kAboveTable);
  chip->setScale(1.05f);
  chip->run(act::sequence({act::moveTo(kFlies, spot), act::scaleTo(kSettles, 1)}));
  chips_[static_cast<std::size_t>(area)].push_back(chip);
}

void BetAreas::actionRollBackMoney(Vec2 to, int area) {
  auto& chips = chips_[static_cast<std::size_t>(area)];
  if (chips.empty()) return;
  playSound("niu_fly_icon.ogg");
  int index = 0;
  for (const auto& chip : chips) flyAway(*chip, to, index++);
  chips.clear();
}

void BetAreas::actionMoneyToMe(int area, std::int64_t count) {
  const auto& chips = chips_[static_cast<std::size_t>(area)];
  if (chips.empty()) return;
  playSound("niu_fly_icon.ogg");
  // Limited before it is narrowed to int: a count of 250 over 40 chips sends 40. They are copies,
  // starting where the chips thrown last lie; the pile stays.
  const auto won = static_cast<int>(std::min<std::int64_t>({count, std::ssize(chips), kMostChips}));
  for (int i = 0; i < won; ++i) {
    const auto chip = effects::addPicture(
        *table_.layout(), chips[chips.size() - 1 - static_cast<std::size_t>(i)]->position(), kChip);
    chip->setZ(kAboveTable);
    flyAway(*chip, kPlayer, i);
  }
}

void BetAreas::actionBankerRollBackGold(int area, int count) {
  constexpr double kEach = 0.002;
  if (count <= 0) return;
  playSound("niu_fly_icon.ogg");
  // No sound for the single chips, which start only 0.002 seconds apart; the one above stands for
  // them all.
  throwChips(kBanker, area, std::min(count, kMostChips), kEach, nullptr);
}
