// A board of nine cards that the server grants: each holds gold or a bomb. The server decides which, and when
// the game ends.
#include <algorithm>
#include <optional>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/room.h"
#include "popups/items/room/bonus_game.h"
#include "ui/kit/effects.h"
#include "ui/kit/music_hold.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

// Cards count from 0 to 8, in the layout's names as in the messages.
constexpr int kCards = 9;

std::string cardName(int index) {
  return formatText("OpenCard_BtnIdx%d", index);
}

// The smaller scale must be set first, as the action springs from there to full size.
void appear(engine::Node& node) {
  node.setScale(0.7f);
  node.run(act::elasticOut(act::scaleTo(0.5, 1)));
}

// A press goes through sendDeskOpenCard() to the server; its reply runs through answered(),
// openCard() and goOn(), which either lets the player pick again or ends the game. choice_ follows
// the talk with the server and canPick_ the input: the two differ while a card that is already
// answered still turns.
class PopOpenCard : public Window {
 public:
  PopOpenCard() : Window({.openingSound = "", .pressScale = 0.9f, .pressPause = 0}) {}
  bool init(const BonusOffer<mtDeskSIOpenCardInfo>& offer);
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  using Window::init;
  void showCards(const mtDeskSIOpenCardInfo& board);
  void showItem(engine::Node& card, int value);
  std::shared_ptr<engine::Node> createShowItem(int value) const;
  bool hasClosedCards() const;

  void sendDeskOpenCard(int index);
  void answered(const mtDeskCROpenCard& card);
  void openCard(const mtDeskCROpenCard& card);
  void goOn(const mtDeskCROpenCard& card);
  void finish(int gold);

  std::optional<windows::OpenMark> open_{windows::kPopOpenCard};  // the room grants no second board
  MusicHold music_;
  // The level turns a win into shots. Refusals count in a row; an accepted card sets them back to
  // 0.
  int cannonLevel_ = 0, refusals_ = 0;
  // It starts as answered because nothing is outstanding yet.
  Choice choice_ = Choice::answered;
  bool canPick_ = true;
};

bool PopOpenCard::init(const BonusOffer<mtDeskSIOpenCardInfo>& offer) {
  if (!Window::init() || !setLayout("PopOpenCard.csb")) return false;
  cannonLevel_ = offer.cannonLevel;
  for (int i = 0; i < kCards; ++i) buttons({{cardName(i), "", [this, i] { sendDeskOpenCard(i); }}});
  onReply<mtDeskCROpenCard>([this](const auto& card) { answered(card); });
  windows::listen<RoomRestored>(*this, windows::kPopOpenCard, [this](const auto&) {
    // With no choice open the board survives the restoring. After one that was sent or refused,
    // the window goes.
    if (choice_ == Choice::answered) return;
    open_.reset();  // the new grant may come in this very frame
    removeSelf();
  });
  showCards(offer.grant);
  // A board may arrive with every card already opened; no press could end it then.
  if (!hasClosedCards()) finish(0);
  return true;
}

void PopOpenCard::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  // Only the start of a touch is held back, so a button that was pressed before the lock still
  // gets its end.
  if (event == engine::kBegan && !canPick_) return;
  Window::onTouch(sender, event);
}

// The two arrays run in parallel: aucCardType holds the indexes of opened cards, auiCardValue what
// each held. With two entries {4, 0}, card 4 shows the first value, card 0 the second, and the
// other seven appear closed.
void PopOpenCard::showCards(const mtDeskSIOpenCardInfo& board) {
  // However many the message counts, no more than nine entries are searched.
  const auto* const end = board.aucCardType + std::min<int>(board.ucCardNum, kCards);
  for (int i = 0; i < kCards; ++i) {
    engine::Node* const card = layout()->find(cardName(i));
    if (!card) continue;
    const auto* const opened = std::find(board.aucCardType, end, i);
    if (opened == end)
      appear(*card);
    else
      showItem(*card, static_cast<std::int32_t>(board.auiCardValue[opened - board.aucCardType]));
  }
}

// In place of the card.
void PopOpenCard::showItem(engine::Node& card, int value) {
  // Hidden, not removed: hasClosedCards() takes each visible button for a closed card, and the
  // item needs the button's place and parent.
  card.setVisible(false);
  const auto item = createShowItem(value);
  item->setPosition(card.position());
  card.parent()->add(item);
  appear(*item);
}

std::shared_ptr<engine::Node> PopOpenCard::createShowItem(int value) const {
  constexpr int kBig = 51;  // shots that it pays
  constexpr float kWithinCard = 122;
  constexpr engine::Vec2 kNumber{0, -45};
  constexpr engine::Size kDigit{21, 33};
  auto item = std::make_shared<engine::Node>();
  // Zero or less stands for the bomb, which bears no number.
  if (value <= 0) {
    effects::addPicture(*item, {}, "opencard_reward_bomb.png");
    return item;
  }
  const int shots = getGoldMulti(static_cast<unsigned>(value), static_cast<unsigned>(cannonLevel_));
  // A win of 50 shots still gets the small picture, 51 the big one.
  effects::addPicture(*item, {}, shots < kBig ? "opencard_reward_small.png" : "opencard_reward_big.png");
  if (const auto number = engine::make<engine::NumberLabel>(
          std::to_string(value), ResourceMgr::getInstance().getTexSprName("num_opencard_award.png"), kDigit,
          '0')) {
    number->setPosition(kNumber);
    number->setWidest(kWithinCard);
    item->add(number);
  }
  return item;
}

// A button that the layout lacks counts as opened, so it can't keep the game from ending.
bool PopOpenCard::hasClosedCards() const {
  for (int i = 0; i < kCards; ++i)
    if (const engine::Node* const card = layout()->find(cardName(i)); card && card->isVisible()) return true;
  return false;
}

void PopOpenCard::sendDeskOpenCard(int index) {
  // Asked again here, since onTouch() lets the end of a touch through.
  if (!canPick_) return;
  canPick_ = false;
  choice_ = Choice::sent;
  MusicMgr::getInstance().playSoundEffet(kPressSound);
  desk::send(mtDeskCIOpenCard{.ucCardIdx = static_cast<std::uint8_t>(index)});
  // If the choice is still unanswered when the waiting is over, the game ends without gold.
  limitWaiting(*this, [this] { return choice_ == Choice::sent; }, [this] { finish(0); });
}

void PopOpenCard::answered(const mtDeskCROpenCard& card) {
  // A reply that comes twice, or after a refusal, finds no open choice and is dropped; otherwise
  // its gold would be booked again.
  if (choice_ != Choice::sent) return;
  if (card.sResult != OK) {
    choice_ = Choice::refused;
    canPick_ = true;
    return tellRefusal(*this, card.sResult, ++refusals_);
  }
  choice_ = Choice::answered;
  refusals_ = 0;
  // The total is booked with the reply, not after the animation, so the account doesn't depend on
  // the window living that long. A negative total counts as 0.
  if (card.ucIsEnd == 1) {
    open_.reset();  // the next board may come while this one is still seen
    UserData::getInstance().earnProp(kGold, std::max(card.iTotalGold, 0));
  }
  openCard(card);
}

void PopOpenCard::openCard(const mtDeskCROpenCard& card) {
  constexpr double kTurning = 0.2, kUntilShown = 0.3, kFrame = 0.1;
  constexpr int kLastFrame = 7;
  engine::Node* const button = card.ucCardIdx < kCards ? layout()->find(cardName(card.ucCardIdx)) : nullptr;
  // An index above 8 or a missing button has nothing to turn, but the game must still go on, or
  // the input would stay locked.
  if (!button) return goOn(card);
  const auto flash = [button] {
    effects::playFrames(*button->parent(), button->position(),
                        engine::makeAnimation("opencard_eff_%d.png", 0, kLastFrame, kFrame));
  };
  // The value appears half a second after the reply: 0.2 for shrinking and 0.3 behind the flash.
  // goOn() comes last because it unlocks the cards.
  button->run(act::sequence({act::scaleTo(kTurning, 0.01f), act::hide(), act::call(flash),
                             act::wait(kUntilShown), act::call([this, button, card] {
                               showItem(*button, card.iCardValue);
                               goOn(card);
                             })}));
}

// A board on which nothing is left to turn ends as well, whatever the server says.
void PopOpenCard::goOn(const mtDeskCROpenCard& card) {
  const bool isEnd = card.ucIsEnd == 1;
  canPick_ = !isEnd;
  if (isEnd) MusicMgr::getInstance().playSoundEffet("fish_bomb.ogg");
  // Without the server's end the total isn't final, so 0 is told.
  if (isEnd || !hasClosedCards()) finish(isEnd ? card.iTotalGold : 0);
}

void PopOpenCard::finish(int gold) {
  constexpr double kTimeToSee = 1.5;
  // The last card stays in view for a moment. The room may be gone by then, hence the checks
  // inside.
  engine::once(*this, "end", kTimeToSee, [this, gold] {
    close();
    const Room* const room = FishMgr::getInstance().room();
    if (EffectLayer* const effects = FishMgr::getInstance().effectLayer(); effects && room)
      effects->items.removeOpenCardEff(room->seats().own());
    tellWin(kCardFish, gold, cannonLevel_);
  });
}

}  // namespace

std::shared_ptr<engine::Node> makePopOpenCard(const BonusOffer<mtDeskSIOpenCardInfo>& offer) {
  return engine::make<PopOpenCard>(offer);
}
