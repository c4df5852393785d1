/*
 * Builds a card from a cloned layout node and animates it with action sequences. Copies of a view
 * share one node, so the methods can be const and a callback can hold a view by value. Face and
 * back differ only in whether "imgCard" is visible, so setCardInfo() may fill in the face before
 * turnOver() shows it. A shaking card goes on until rest() stops it.
 */
#include "games/arcade/drawpoker/six_cards.h"

#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/named_nodes.h"
#include "games/arcade/drawpoker/keep_rules.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

// Keeps the pointer, not the text, so the name has to outlive the action, as a literal does.
engine::Action sound(const char* file) {
  return act::call([file] { MusicMgr::getInstance().playSoundEffet(file, false, kSoundHappySix); });
}

}  // namespace

void setBright(engine::Node& node, bool on) {
  constexpr engine::Color kBright{255, 255, 255}, kGrey{140, 140, 140};
  node.setColor(on ? kBright : kGrey);
}

SixCardView::SixCardView(const engine::Node& pattern, engine::Node& parent, engine::Vec2 at)
    : node_(pattern.clone()) {
  node_->setVisible(true);
  node_->setPosition(at);
  parent.add(node_);
  setFrontVisible(false);
  setKeep(false);
  setMark(nullptr);
}

void SixCardView::setCardInfo(const mtSCCard& card) const {
  constexpr int kWhite = 16, kGold = 17;
  if (!isSixCard(card)) return;
  engine::Node* const face = node_->find("imgCard");
  const bool isPlain = card.ucValue < kGhost;
  for (const char* const part : {"imgNum", "imgTypeSmall"}) engine::setVisible(face, part, isPlain);
  engine::setVisible(face, "imgTypeBig", isPlain);
  engine::setVisible(face, "imgSpecial", !isPlain);
  if (!isPlain)
    return widgets::setPicture(face, "imgSpecial",
                               card.ucValue == kWhite  ? "img_card_white.png"
                               : card.ucValue == kGold ? "img_card_gold.png"
                                                       : "img_card_14.png");
  // Types 2 and 4 are red: type 2 with value 10 takes img_card_1_10.png, type 1 takes
  // img_card_0_10.png.
  const bool isRed = card.ucType % 2 == 0;
  widgets::setPicture(face, "imgNum", formatText("img_card_%d_%d.png", isRed ? 1 : 0, card.ucValue));
  widgets::setPicture(face, "imgTypeSmall", formatText("img_card_type_s_%d.png", card.ucType));
  widgets::setPicture(face, "imgTypeBig", formatText("img_card_type_%d.png", card.ucType));
}

void SixCardView::setFrontVisible(bool visible) const {
  engine::setVisible(node_.get(), "imgCard", visible);
}

void SixCardView::setKeep(bool on) const {
  engine::setVisible(node_.get(), "imgKeep", on);
}

void SixCardView::setMark(const char* picture) const {
  engine::setVisible(node_.get(), "imgCardAdd", picture);
  if (picture) widgets::setPicture(node_.get(), "imgCardAdd", picture);
}

void SixCardView::move(engine::Vec2 to, double seconds, double pause, std::function<void()> ended) const {
  node_->run(act::sequence(
      {act::wait(pause), sound("cjdh_fapai.ogg"), act::moveTo(seconds, to), act::call(std::move(ended))}));
}

void SixCardView::turnOver(bool showsFront, double pause, std::function<void()> ended) const {
  constexpr double kHalf = 0.1;
  // The side is swapped while the card stands almost edge-on. The second half comes in from -89
  // degrees, so that the new side isn't mirrored.
  const auto turned = [view = *this, showsFront] { view.setFrontVisible(showsFront); };
  node_->run(act::sequence({act::wait(pause), sound("cjdh_flip_card.ogg"), act::turn(kHalf, 0, 89),
                            act::call(turned), act::turn(kHalf, -89, 89), act::call(std::move(ended))}));
}

void SixCardView::shake(const char* file) const {
  // The swings add up to -8 + 16 - 16 + 16 - 8 = 0, so the card doesn't drift however often they
  // repeat.
  node_->run(act::forever(
      act::sequence({act::wait(0.5), sound(file), act::rotateBy(0.05, -8), act::rotateBy(0.1, 16),
                     act::rotateBy(0.1, -16), act::rotateBy(0.1, 16), act::rotateBy(0.05, -8)})));
}

void SixCardView::rest() const {
  // Stopping can leave the card tilted or half turned, so both angles are set back. Callbacks
  // still waiting in the stopped sequences don't come, and the card stays where it was on its way.
  node_->stopActions();
  node_->setRotation(0);
  node_->setTurn(0);
}
