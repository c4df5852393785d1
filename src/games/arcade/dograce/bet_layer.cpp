/*
 * Builds the betting screen once in init, which has to run first because the other methods work on
 * the nodes it creates. Presses leave through the callbacks in Actions: a pair's button reports
 * only its index and changes nothing on the screen itself. What was staked, the totals, the
 * player, the clock and the crowns appear when the owner passes them to the show and refresh
 * methods. The chips are the exception, as the layer itself keeps which one is chosen and answers
 * chosenChip() from it.
 */
#include "games/arcade/dograce/bet_layer.h"

#include <algorithm>
#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "games/arcade/dograce/crowd.h"
#include "games/arcade/dograce/dog_sprites.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr engine::Color kBlack{0, 0, 0}, kWhite{255, 255, 255}, kYellow{255, 232, 140}, kBrown{130, 27, 22},
    kRed{230, 20, 20};

// Where a dog's feet stand: dog 1 at x = 120, each further one 210 to the right, so dog 6 is at
// 1170. Its name, click area and crown are placed relative to this point.
Vec2 placeOf(int dog) {
  return {210 * static_cast<float>(dog) - 90, 555};
}

// Rows of five, four, three, two and one, all ending on the right.
Vec2 buttonOf(int pair) {
  // The lower dog number picks the row and the higher one the column. Dogs 2 and 4 give x = 120 +
  // 260 * 2 = 640 and y = 465 - 95 = 370.
  const DogPair dogs = kPairs[static_cast<std::size_t>(pair)];
  return {120 + 260 * static_cast<float>(dogs.second - 2), 465 - 95 * static_cast<float>(dogs.first - 1)};
}

// Never less than it costs.
std::string chipText(int value) {
  // 2,000,000 becomes 2M, 1,500,000 becomes 1500K and 1,550 stays as it is, so no digit is rounded
  // away. 0 would read 0K, but refreshChooseBetNum hides such a chip.
  constexpr int kThousand = 1000, kMillion = 1'000'000;
  if (value >= kMillion && value % kMillion == 0) return formatText("%dM", value / kMillion);
  return value % kThousand == 0 ? formatText("%dK", value / kThousand) : std::to_string(value);
}

}  // namespace

// The picture's file name doubles as the node's name. Callers that use one picture for several
// buttons, as addBoard does, must rename them afterwards to keep them distinct.
std::shared_ptr<DDMenuItem> BetLayer::addButton(const char* picture, Vec2 at, std::function<void()> pressed) {
  auto button = DDMenuItem::create(
      {picture}, [pressed = std::move(pressed)](DDMenuItem&) { pressed(); }, MenuSelectedMode::shrink);
  button->setName(picture);
  button->setPosition(at);
  add(button, 1);
  return button;
}

std::shared_ptr<engine::Text> BetLayer::addText(engine::Node& parent, Vec2 at, float font,
                                                engine::Color color) {
  auto text = engine::make<engine::Text>("", font);
  text->setTextColor(color);
  if (color == kWhite || color == kYellow) text->setBold();  // the dark ones lie on paper
  text->setPosition(at);
  parent.add(text);
  return text;
}

bool BetLayer::init(const Actions& actions) {
  // All positions below are in 1280 x 720 units; this one scale fits them to the design size, so
  // new nodes must use the same units.
  setScale(engine::kDesign.width / 1280, engine::kDesign.height / 720);
  effects::addPicture(*this, {640, 664}, "sea_view.png");
  // The crowd becomes a child of the room picture, not of the layer, because it has to be drawn
  // directly behind that picture.
  crowd::add(*effects::addPicture(*this, {640, 360}, "bg_room_01.png"));
  addDogs(actions);
  addBoard(actions);
  addChips(actions);
  addPanels(actions);
  return true;
}

void BetLayer::addDogs(const Actions& actions) {
  constexpr float kNameFont = 22;
  constexpr engine::Size kTouched{100, 113};
  constexpr const char* kCrowns[] = {"img_king.png", "img_queen.png"};
  for (int dog = 1; dog <= kDogs; ++dog) {
    dog_sprites::add(*this, dog, false, placeOf(dog));
    effects::addPicture(*this, placeOf(dog) - Vec2{0, 14}, "img_no.png");
    addText(*this, placeOf(dog) - Vec2{0, 14}, kNameFont, kWhite)
        ->setText(std::to_string(dog) + "  " + dog_sprites::nameOf(dog));
    const auto touched = engine::make<engine::Widget>();
    touched->setSize(kTouched);
    // Bottom centre, like the anchor of the dog's sprite, so the click area rises from the feet
    // and covers the dog.
    touched->setAnchor(0.5f, 0);
    touched->setPosition(placeOf(dog));
    touched->setTouchable(true);
    // The callback is copied and the number captured by value, so the handler doesn't depend on
    // the caller's Actions or on the loop variable.
    touched->onClick([bark = actions.bark, dog](engine::Widget&, const engine::WidgetEvent&) { bark(dog); });
    add(touched, 1);
  }
  for (std::size_t i = 0; i < crowns_.size(); ++i) {
    // The position doesn't matter yet: the crowns stay hidden until
    // refreshFirstPlaceAndSecondPlace places them.
    crowns_[i] = effects::addPicture(*this, {}, kCrowns[i]);
    crowns_[i]->setVisible(false);
    crowns_[i]->setScale(0.8f);
    crowns_[i]->setZ(2);
  }
}

void BetLayer::addBoard(const Actions& actions) {
  constexpr float kFont = 25, kStakeFont = 23, kStakeWidth = 112;
  for (int i = 0; i < kDogPairs; ++i) {
    Pair& pair = pairs_[static_cast<std::size_t>(i)];
    const DogPair dogs = kPairs[static_cast<std::size_t>(i)];
    // The index i is the same in kPairs, pairs_ and the stakes of RaceBets, so the callback needs
    // to pass nothing else.
    pair.button = addButton("bt_combination_01.png", buttonOf(i), [bet = actions.bet, i] { bet(i); });
    pair.button->setName(formatText("pair %d-%d", dogs.first, dogs.second));
    const engine::Size size = pair.button->size();
    for (const auto& [dog, x] : {std::pair{dogs.first, 0.16f}, {dogs.second, 0.36f}})
      effects::addPicture(*pair.button, {size.width * x, size.height * 0.52f},
                          formatText("img_sequence_0%d.png", dog));
    // Created without a position, because showStakes moves it whenever a stake appears or goes.
    pair.pays = addText(*pair.button, {}, kFont, kYellow);
    pair.pays->setText(formatText("× %d", dogs.multiplier));
    pair.stake = addText(*pair.button, {size.width * 0.72f, size.height * 0.3f}, kStakeFont, kWhite);
    pair.stake->setWidest(kStakeWidth);
    pair.rising = addText(*pair.button, {95, 60}, kStakeFont, kYellow);
    // Invisible until addBetInfoAnim fades it in.
    pair.rising->setOpacity(0);
  }
  // An empty record brings all buttons into the state without stakes and gives the multipliers
  // their first position. It has to follow the loop, since it touches every pair.
  showStakes({});
}

void BetLayer::addChips(const Actions& actions) {
  constexpr float kFont = 25;
  effects::addPicture(*this, {272, 80}, "caokongtai.png");
  for (int i = 0; i < static_cast<int>(chips_.size()); ++i) {
    Chip& chip = chips_[static_cast<std::size_t>(i)];
    chip.button = DDMenuItem::create({.normal = "bt_bet_01.png", .disabled = "bt_bet_03.png"},
                                     [this, i, changed = actions.chip](DDMenuItem&) {
                                       // The choice is stored before the callback runs, so
                                       // chosenChip() already gives the new value there.
                                       setChooseBet(i);
                                       changed();
                                     });
    chip.button->setName(formatText("chip %d", i + 1));
    chip.button->setPosition(100 + 110 * static_cast<float>(i), 95);
    add(chip.button, 1);
    const engine::Size size = chip.button->size();
    chip.label = addText(*chip.button, {size.width / 2, size.height / 2}, kFont, kWhite);
    chip.label->setWidest(size.width * 0.7f);
    chip.label->setZ(10);
  }
  addButton("bt_repeat.png", {260, 25}, actions.repeat)->setScale(0.8f);
  addButton("bt_map.png", {900, 60}, actions.history);
}

void BetLayer::addPanels(const Actions& actions) {
  constexpr float kFont = 20, kNumbers = 24, kClock = 44, kGoldWidth = 136, kTotalWidth = 128;
  constexpr int kFirstIcon = 3;  // of a player who has chosen none
  constexpr engine::Size kName{220, 28};
  addButton("bt_back.png", {45, 675}, actions.back);
  addButton("voice.png", {40, 612}, actions.sound);
  loud_ = effects::addPicture(*this, {40, 612}, "voice_on.png");
  mute_ = effects::addPicture(*this, {40, 612}, "voice_off.png");
  // The sound button itself is at 1, so 2 keeps both symbols above it. showSound leaves exactly
  // one of them visible.
  for (const auto& picture : {loud_, mute_}) picture->setZ(2);
  effects::addPicture(*this, {145, 294}, "renwu.png");
  name_ = addText(*this, {145, 352}, kFont, kBrown);
  name_->setBox(kName);
  name_->setAlign(engine::Align::middle, engine::Align::middle);
  const int icon = UserData::getInstance().headIcon;
  effects::addPicture(*this, {80, 299}, formatText("select_head_icon_%d.png", icon == 0 ? kFirstIcon : icon))
      ->setScale(0.58f);
  vip_ = addText(*this, {182, 318}, kFont, kBrown);
  gold_ = addText(*this, {182, 282}, kNumbers, kBlack);
  gold_->setWidest(kGoldWidth);
  gold_->setName("gold");
  addButton("bt_gold.png", {145, 232}, actions.shop);
  effects::addPicture(*this, {392, 250}, "yazhu.png");
  total_ = addText(*this, {432, 268}, kNumbers, kWhite);
  total_->setName("all bets");
  own_ = addText(*this, {432, 233}, kNumbers, kWhite);
  own_->setName("own bets");
  for (const auto& text : {total_, own_}) text->setWidest(kTotalWidth);
  effects::addPicture(*this, {657, 190}, "txt_prompt.png");  // where no crown hides it
  effects::addPicture(*this, {657, 93}, "biao.png");
  clock_ = addText(*this, {657, 88}, kClock, kBlack);
  clock_->setName("clock");
}

// The chosen chip is the disabled one: it shows the other picture, while the rest can be pressed.
void BetLayer::setChooseBet(int chip) {
  chosen_ = chip;
  for (int i = 0; i < static_cast<int>(chips_.size()); ++i)
    chips_[static_cast<std::size_t>(i)].button->setEnabled(i != chip);
}

// The table may offer fewer than four.
void BetLayer::refreshChooseBetNum(const std::int32_t (&values)[4]) {
  for (std::size_t i = 0; i < chips_.size(); ++i) {
    // With old values 10, 20, 50, 100 and new ones 0, 30, -1, 200 the chips become 10, 30, 50,
    // 200.
    if (values[i] > 0) chips_[i].value = values[i];
    chips_[i].label->setText(chipText(chips_[i].value));
    chips_[i].button->setVisible(chips_[i].value > 0);
  }
  // The choice stays if its chip has a value, or if no chip has one. Otherwise it moves to the
  // first chip with a value: for 0, 0, 50, 100 and choice 0 that is index 2. Calling setChooseBet
  // in either case also brings the buttons up to date.
  const auto offered = std::ranges::find_if(chips_, [](const Chip& chip) { return chip.value > 0; });
  setChooseBet(chosenChip() > 0 || offered == chips_.end() ? chosen_
                                                           : static_cast<int>(offered - chips_.begin()));
}

void BetLayer::showStakes(const RaceBets& bets) {
  for (std::size_t i = 0; i < pairs_.size(); ++i) {
    const std::int64_t stake = bets.own()[i];
    pairs_[i].stake->setText(stake > 0 ? std::to_string(stake) : "");
    pairs_[i].button->getNormalSprite()->setPicture(stake > 0 ? "bt_combination_03.png"
                                                              : "bt_combination_01.png");
    const engine::Size size = pairs_[i].button->size();
    // With a stake the multiplier moves up from 0.52 to 0.68 of the height, to make room for the
    // amount at 0.3.
    pairs_[i].pays->setPosition(size.width * 0.72f, size.height * (stake > 0 ? 0.68f : 0.52f));
  }
}

void BetLayer::showTotals(std::int64_t everybody, std::int64_t own) {
  total_->setText(std::to_string(everybody));
  own_->setText(std::to_string(own));
}

void BetLayer::showPlayer(const std::string& name, std::int64_t gold, int vipLevel) {
  widgets::setLine(*name_, name);
  gold_->setText(std::to_string(gold));
  vip_->setText(formatText("VIP %d", vipLevel));
}

void BetLayer::showSound(bool isOn) {
  loud_->setVisible(isOn);
  mute_->setVisible(!isOn);
}

void BetLayer::showTime(int seconds) {
  constexpr int kLast = 3;
  clock_->setText(seconds < 0 ? "" : std::to_string(seconds));
  // A negative time also selects red, which doesn't show because the text is empty then.
  clock_->setTextColor(seconds <= kLast ? kRed : kBlack);
}

void BetLayer::refreshFirstPlaceAndSecondPlace(const std::uint8_t (&dogs)[2]) {
  constexpr Vec2 kOnHead{57, 122};
  constexpr float kBobs = 10;
  // Both numbers are checked before either crown changes, so one outside 1 to 6 leaves the crowns
  // as they were.
  for (const int dog : dogs)
    if (dog < 1 || dog > kDogs) return;
  for (std::size_t i = 0; i < crowns_.size(); ++i) {
    // The bobbing never ends by itself. Without stopping it, every refresh would add another
    // movement to the same crown.
    crowns_[i]->stopActions();
    crowns_[i]->setVisible(true);
    crowns_[i]->setPosition(placeOf(dogs[i]) + kOnHead);
    crowns_[i]->run(act::forever(act::sequence({act::moveBy(1, {0, kBobs}), act::moveBy(1, {0, -kBobs})})));
  }
}

void BetLayer::addBetInfoAnim(int pair, std::int64_t amount) {
  static constexpr Vec2 kFrom{95, 60}, kTo{95, 90};
  engine::Text& text = *pairs_[static_cast<std::size_t>(pair)].rising;
  // A second bet on the same pair can come while the first amount is still rising, which takes 1.1
  // seconds in all. Stopping and resetting position and opacity lets the new amount start from the
  // bottom.
  text.stopActions();
  text.setText("+" + std::to_string(amount));
  text.setPosition(kFrom);
  text.setOpacity(0);
  text.run(act::sequence(
      {act::together({act::moveTo(0.5, kTo), act::fadeIn(0.5)}), act::wait(0.1), act::fadeOut(0.5)}));
}
