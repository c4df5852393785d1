/*
 * Builds the fixed surroundings of the table once in init() and then changes only texts, pictures
 * and visibility as the game goes on. Places index the arrays, with 0 for the player himself, who
 * has a head but no card counter. The landlord's cards hang on a node of their own and are flipped
 * by a timer until reset() cancels it. The panel of unseen cards comes separately through
 * addCardCounter(), which must run before the panel is filled, toggled or hidden.
 */
#include "games/cards/landlord/table/table_frame.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "games/cards/landlord/table/ddz_card_sprite.h"
#include "games/cards/landlord/table/table_button.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// The key of the flip timer; setBaseCard() starts it and reset() cancels it by this name.
constexpr char kFlip[] = "base_card_action";

// Nodes of a layer are drawn by z; the cards of the game lie between.
enum Level : int { kTable = 0, kBand = 1, kCounters = 6 };

// How a player's picture is placed; a negative scaleX mirrors it, as for the player on the right.
struct Head {
  Vec2 at;
  int z;
  float scaleX, scale;
};
constexpr Head kHeads[] = {
    {{62, 100}, 2, 0.9f, 0.9f}, {{995, 410}, 0, -0.8f, 0.8f}, {{142, 410}, 0, 0.8f, 0.8f}};

// The first entry is a filler that keeps the index equal to the place, since the player himself
// has no counter.
constexpr Vec2 kCounterBacks[] = {{}, {930, 335}, {210, 335}},
               kCounterDigits[] = {{}, {930, 300}, {210, 300}};

// A button as large as its box, with one picture in the middle.
std::shared_ptr<DDMenuItem> boxButton(
    const char* name, engine::Size box, Vec2 at, std::function<void()> pressed,
    std::initializer_list<std::pair<const char*, std::shared_ptr<engine::Sprite>*>> pictures) {
  // The holder has no picture, only a size, so the button can be larger than what is drawn in its
  // middle.
  auto holder = std::make_shared<engine::Sprite>();
  holder->setSize(box);
  for (const auto& [picture, kept] : pictures) {
    auto sprite = effects::addPicture(*holder, {box.width / 2, box.height / 2}, picture);
    // Callers that must reach a picture later pass a pointer to receive it; the others pass null.
    if (kept) *kept = std::move(sprite);
  }
  return tableButton(name, holder, at, std::move(pressed));
}

}  // namespace

bool TableFrame::init(const Actions& actions) {
  effects::addPicture(*this, {568, 320}, "ddz_beijing.png")->setZ(kTable);
  const auto band = effects::addPicture(*this, {568, 0}, "ddz_paizhuo.png");
  band->setAnchor(0.5f, 0);
  band->setZ(kBand);
  effects::addPicture(*this, {28, 22}, "ddz_gold_icon.png")->setZ(4);
  const auto gold = effects::addPicture(*this, {100, 22}, "ddz_gold_label_bg.png");
  gold->setZ(3);
  gold_ = addText(*gold, "own gold", {72, 12}, 20);
  gold_->setBold();
  gold_->setWidest(86);  // between the coin and the first card of the hand
  addTopBar(actions);
  addCounters();
  // Must come last, because it writes to the multiple's text, the landlord's cards and the
  // counters made just above.
  reset();
  return true;
}

std::shared_ptr<engine::Text> TableFrame::addText(engine::Node& parent, const char* name, Vec2 at,
                                                  float size) {
  auto text = engine::make<engine::Text>("", size);
  text->setName(name);
  text->setPosition(at);
  parent.add(text);
  return text;
}

void TableFrame::addTopBar(const Actions& actions) {
  constexpr engine::Size kBox{80, 100}, kSoundBox{70, 100};
  const auto bar = effects::addPicture(*this, {568, 640}, "ddz_top_bg.png");
  bar->setAnchor(0.5f, 1);
  bar->setZ(kBand);
  const auto box = effects::addPicture(*this, {435, 608}, "ddz_base_label.png");
  box->setZ(kBand);
  stake_ = addText(*box, "table stake", {85, 36}, 20);
  multipleText_ = addText(*box, "multiple", {85, 14}, 20);
  for (const auto& text : {stake_, multipleText_}) {
    text->setBold();
    text->setWidest(70);  // beside the words of the box
  }
  baseCards_ = std::make_shared<engine::Node>();
  baseCards_->setPosition(448, 515);
  add(baseCards_, kBand);
  add(boxButton("leave", kBox, {870, 608}, actions.leave, {{"ddz_tuichu.png", nullptr}}), kBand);
  add(boxButton("auto play", kBox, {276, 608}, actions.autoPlay, {{"ddz_tuoguan.png", nullptr}}), kBand);
  // Both pictures lie on the same spot, and showSound() leaves one of them visible.
  add(boxButton("sound", kSoundBox, {800, 608}, actions.sound,
                {{"ddz_laba.png", &soundOn_}, {"ddz_jingyin.png", &soundOff_}}),
      kBand);
  add(boxButton("card counter", kBox, {341, 608}, actions.cardCounter, {{"ddz_jipaiqianniu.png", nullptr}}),
      kBand);
}

void TableFrame::addCounters() {
  constexpr engine::Size kCell{13, 20};
  // Starts at 1, so slot 0 stays null; showCardNum() relies on that to skip the player himself.
  for (std::size_t position = 1; position < counters_.size(); ++position) {
    counterBacks_[position] = effects::addPicture(*this, kCounterBacks[position], "ddz_card_num_bg_0.png");
    counterBacks_[position]->setZ(kCounters);
    counters_[position] = engine::make<engine::NumberLabel>(
        "0", ResourceMgr::getInstance().getTexSprName("ddz_card_num.png"), kCell, '0');
    counters_[position]->setAnchor(0.5f, 0.5f);
    counters_[position]->setPosition(kCounterDigits[position]);
    add(counters_[position], kCounters + 1);
  }
}

void TableFrame::reset() {
  engine::cancel(*this, kFlip);
  baseCards_->removeChildren();
  // init() calls reset() before addCardCounter() can have made the panel, hence the check.
  if (unseen_) unseen_->setVisible(false);
  setMultiple(1);
  for (int position = 0; position < 3; ++position) {
    showHead(position, false);
    showCardNum(position, 0);
  }
}

void TableFrame::addCardCounter(engine::Node& parent, int z) {
  unseen_ = effects::addPicture(parent, {568, 0}, "ddz_remindcard_bg.png");
  unseen_->setAnchor(0.5f, 0);
  unseen_->setZ(z);
  unseen_->setVisible(false);
}

void TableFrame::showStake(int stake) {
  stake_->setText(std::to_string(stake));
}

void TableFrame::setMultiple(std::int64_t multiple) {
  constexpr std::int64_t kMost = std::int64_t{1} << 60;  // it can still be doubled
  // A multiple below 1 becomes 1, and getMultiple() answers the limited value. Twice the upper
  // limit is 2^61, which still fits in 64 bits.
  multiple_ = std::clamp<std::int64_t>(multiple, 1, kMost);
  multipleText_->setText(std::to_string(multiple_));
}

void TableFrame::showGold(std::int64_t gold) {
  gold_->setText(std::to_string(gold));
}

void TableFrame::showSound(bool on) {
  soundOn_->setVisible(on);
  soundOff_->setVisible(!on);
}

void TableFrame::showHead(int position, bool isLandlord) {
  auto& head = heads_[static_cast<std::size_t>(position)];
  // The landlord and the others have different pictures, so the old head is taken off and a new
  // one made. For the landlord at place 1 the name is ddz_comm_role_1_2.png.
  if (head) head->removeSelf();
  const Head& place = kHeads[position];
  head = effects::addPicture(*this, place.at,
                             formatText("ddz_comm_role_%d_%d.png", isLandlord ? 1 : 0, position + 1));
  head->setScale(place.scaleX, place.scale);
  head->setZ(place.z);
}

void TableFrame::showCardNum(int position, int count) {
  constexpr int kMostShown = 6;
  const auto& back = counterBacks_[static_cast<std::size_t>(position)];
  const auto& digits = counters_[static_cast<std::size_t>(position)];
  if (!back) return;
  back->setVisible(count > 0);
  digits->setVisible(count > 0);
  digits->setText(std::to_string(count));
  // The backs are numbered from 0 and the last serves for six cards or more: 2 gives number 1, and
  // 17 gives min(17, 6) - 1 = 5. A count of 0 has no back and is only hidden.
  if (count > 0)
    back->setPicture(ResourceMgr::getInstance().getTexSprName(
        formatText("ddz_card_num_bg_%d.png", std::min(count, kMostShown) - 1)));
}

// The landlord's three cards, which everybody has seen, turn over now and then.
void TableFrame::setBaseCard(const DdzCards& cards) {
  constexpr double kInterval = 12;
  constexpr float kScale = 0.3f;
  // A list of another length changes nothing, so cards already shown stay.
  if (cards.size() != 3) return;
  baseCards_->removeChildren();
  for (int i = 0; i < cards.size(); ++i) {
    const Vec2 at{135 + 50 * static_cast<float>(i), 95};
    const auto face = DDZCardSprite::create(cards[i]);
    face->setScale(kScale);
    face->setPosition(at);
    baseCards_->add(face);
    // Each face is followed at once by its back on the same spot. exec_baseCard_action() tells
    // them apart by this order alone, so nothing else may be added to baseCards_.
    const auto back = effects::addPicture(*baseCards_, at, "ddz_card_back_bg.png");
    back->setScale(kScale);
    back->setVisible(false);
  }
  engine::every(*this, kFlip, kInterval, [this](double) { exec_baseCard_action(); });
}

void TableFrame::exec_baseCard_action() {
  constexpr double kTurns = 0.5, kPause = 0.75, kHidden = 1.5;
  bool isFace = true;
  for (const auto& card : baseCards_->children()) {
    // Faces and backs run the same timings with hide and show exchanged, so one appears as the
    // other goes. The timed steps add up to 0.5 + 0.75 + 1.5 + 0.75 = 3.5, well inside the
    // interval of 12 between flips.
    const auto away = isFace ? act::hide() : act::show(), back = isFace ? act::show() : act::hide();
    card->run(act::sequence(
        {act::turn(kTurns, 0, 360), act::wait(kPause), away, act::wait(kHidden), back, act::wait(kPause)}));
    isFace = !isFace;
  }
}

void TableFrame::setRemindCardNum(const std::array<std::uint8_t, 15>& unseen) {
  constexpr float kFont = 28;
  // The numbers are made anew on each call, so the panel may have no other children. Its
  // visibility is left as it was.
  unseen_->removeChildren();
  for (std::size_t i = 0; i < unseen.size(); ++i) {
    // One column for each value, 33.5 apart: the first number stands at 28 and the fifteenth at 28
    // + 14 * 33.5 = 497.
    const auto text = addText(*unseen_, "", {28 + 33.5f * static_cast<float>(i), 27}, kFont);
    text->setTextColor({0, 0, 0});
    text->setText(std::to_string(unseen[i]));
  }
}

void TableFrame::toggleUnseen() {
  unseen_->setVisible(!unseen_->isVisible());
}
