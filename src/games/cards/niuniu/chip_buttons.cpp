/*
 * Paints the chip buttons from the state of the betting round and tells which chip a touched
 * widget stands for. Both ask statusOf(), so a chip can be picked only while its button would be
 * painted as normal.
 */
#include "games/cards/niuniu/chip_buttons.h"

#include "core/format.h"
#include "engine/animation.h"
#include "engine/named_nodes.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

std::string nameOf(std::size_t index) {
  return formatText("Panel_btn_wager_%02d", static_cast<int>(index) + 1);
}

}  // namespace

ChipButtons::BetBtnStatus ChipButtons::statusOf(int chip) const {
  // Tested first, so that even the active chip is disabled while no bets are taken. With 1,000
  // active and 5,000 the dearest, 200 and 5,000 are normal and the two above are disabled.
  if (!round_.takesBets() || chip > round_.dearestChip()) return BET_BTN_DISABLED;
  return chip == round_.activeChip() ? BET_BTN_SELECTED : BET_BTN_NORMAL;
}

void ChipButtons::update() {
  for (std::size_t i = 0; i < BettingRound::kChips.size(); ++i)
    if (engine::Node* const button = engine::find(table_.layout(), "Node_wager/" + nameOf(i)))
      updateBetBtnPanel(*button, statusOf(BettingRound::kChips[i]));
}

int ChipButtons::chipOf(const std::string& widget) const {
  for (std::size_t i = 0; i < BettingRound::kChips.size(); ++i)
    if (widget == nameOf(i) && statusOf(BettingRound::kChips[i]) == BET_BTN_NORMAL)
      return BettingRound::kChips[i];
  return 0;
}

void ChipButtons::updateBetBtnPanel(engine::Node& button, BetBtnStatus status) {
  constexpr char kGlow[] = "selectedAnimation";
  constexpr int kFrames = 18;
  engine::setVisible(&button, "Image_btn_normal", status == BET_BTN_NORMAL);
  engine::setVisible(&button, "Image_btn_disable", status == BET_BTN_DISABLED);
  engine::setVisible(&button, "Image_btn_selected", status == BET_BTN_SELECTED);
  engine::Node* const selected = button.find("Image_btn_selected");
  // update() comes here again and again; the name keeps a second glow from being laid over the
  // first.
  if (!selected || selected->child(kGlow)) return;
  const auto glow = effects::addPicture(*selected, {60, 42}, "nn_bet_btn_anim_0.png");
  glow->setName(kGlow);
  glow->run(act::forever(act::animate(engine::makeAnimation("nn_bet_btn_anim_%d.png", 0, kFrames - 1, 0.1))));
}
