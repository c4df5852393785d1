/*
 * Carries one game from the deal to the result, driven by the server's pushes and by named timers
 * on this node. What the server says is entered in round_, and the handlers decide by its state,
 * turn and isRequestPending what to show and whether a message still counts. Positions are counted
 * from the player: 0 is himself, 1 the next, 2 the previous one. His own play goes through
 * sendAndPlay, which lays it on the table at once; the broadcast that follows confirms it or has
 * it replaced. The call, play and end pushes pass through answered(), which stops the waiting for
 * the server, and timed shows can be cut short when the next push overtakes them.
 */
#include "games/cards/landlord/table/network_play.h"

#include <algorithm>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "games/cards/landlord/table/game_end_layer.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Names of the timers that are cancelled or looked up elsewhere; the name is what ties a cancel to
// its timer.
constexpr char kNoAnswer[] = "waitForBroad", kAutoPlay[] = "dealAutoPlay", kLandlordShow[] = "base cards",
               kBusy[] = "hand slides", kRefused[] = "dealCardOutRespPtcl";
constexpr Vec2 kMiddle{568, 320}, kPile{568, 426.7f};

void playSound(const char* file) {
  MusicMgr::getInstance().playSoundEffet(file, false, kSoundLandlord, true);
}

int userId() {
  return UserData::getInstance().userId;
}

}  // namespace

std::shared_ptr<NetworkPlay> NetworkPlay::create(TableFrame& frame, Actions actions) {
  auto table = std::make_shared<NetworkPlay>(frame, std::move(actions));
  return table->init() ? table : nullptr;
}

// The frame is held by reference, so it must outlive the table.
NetworkPlay::NetworkPlay(TableFrame& frame, Actions actions) : frame_(frame), actions_(std::move(actions)) {}

bool NetworkPlay::init() {
  constexpr int kCards = 5, kAboveCards = 50;
  if (!BaseView::init()) return false;
  add(cardNode_, kCards);
  add(dealNode_, kCards);
  add(effect_, kAboveCards);
  hand_.changed = [this] { selectionChanged(); };
  clock_.clockTimeOut = [this](int position) { clockTimeOut(position); };
  // A good reply needs no handling, because the call itself arrives as a broadcast; the same holds
  // for a play below.
  onReply<mtCmdDDZCRCardGrab>([this](const auto& reply) {
    if (reply.sResult != OK) actions_.showNetError(eNetErrorNotice::callError);
  });
  onReply<mtCmdDDZCRCardOut>([this](const auto& reply) {
    // When the broadcast has come first, the flag is already cleared and a late refusal is
    // ignored.
    if (reply.sResult != OK && round_.isRequestPending) playIsRefused();
  });
  onPush<mtCmdDDZSICardDeal>([this](const auto& deal) { dealDealCardPtcl(deal); });
  onPush<mtCmdDDZSICardGrab>([this](const auto& grab) { dealCallBroadPtcl(grab); });
  onPush<mtCmdDDZSICardOut>([this](const auto& play) { dealCardOutBroadPtcl(play); });
  onPush<mtCmdDDZSICardOver>([this](const auto& over) { dealGameEndPtcl(over); });
  return true;
}

// Buttons and windows come first, the hand takes what is left.
void NetworkPlay::onEnter() {
  constexpr int kRank = 20;
  BaseView::onEnter();
  engine::TouchListener touches;
  touches.began = [this](const engine::Touch& touch) {
    // Cards may be picked during the others' turns too. While kBusy runs, the cards just played
    // are leaving the hand, and touches are refused.
    const bool isFree = round_.state == DDZGameState::play && !engine::isScheduled(*this, kBusy);
    if (!isFree || hand_.isDragging()) return false;
    const bool isOnCard = hand_.onTouchBegan(touch);
    // A touch beside the cards also ends the round of hints, so the next one is looked for from
    // the start.
    if (!isOnCard) hint_ = -1;
    return isOnCard;
  };
  touches.moved = [this](const engine::Touch& touch) { hand_.onTouchMoved(touch); };
  touches.ended = [this](const engine::Touch&) { hand_.onTouchEnded(); };
  touches.cancelled = [this](const engine::Touch&) { hand_.onTouchCancelled(); };
  engine::listenRanked(*this, kRank, std::move(touches));
}

// A broadcast has come, so neither the error notice nor the request for a restore is due any more.
// The menu belonged to the turn that is now over.
void NetworkPlay::answered() {
  engine::cancel(*this, kNoAnswer);
  engine::cancel(*this, kRefused);
  menu_.hide();
}

// The deal.

void NetworkPlay::dealDealCardPtcl(const mtCmdDDZSICardDeal& deal) {
  // Nothing on the table is touched before the round has accepted the deal. A player who isn't
  // seated in it asks for the state of his game instead.
  switch (round_.deal(deal, userId())) {
    case LandlordRound::Deal::ignored:
      return;
    case LandlordRound::Deal::notSeated:
      return SceneMgr::getInstance().send(E_CMD_FL_DDZ_RESTORE);
    case LandlordRound::Deal::dealt:
      break;
  }
  actions_.dealt();
  for (int position = 0; position < LandlordRound::kPlayers; ++position)
    setUserInfo(position, deal.kUserInfo[round_.seatOf(position)]);
  frame_.setRemindCardNum(round_.unseen);
  startDealCard();
}

void NetworkPlay::setUserInfo(int position, const mtDdzUserInfo& user) {
  if (position == 0) actions_.setGold(user.iUserGold);  // of the others nothing is shown
}

// A fan of backs is gathered, then card after card goes to the three players.
void NetworkPlay::startDealCard() {
  constexpr int kFan = 20;
  constexpr double kEach = 0.02, kGathers = 0.1, kFirst = 0.6, kNext = 0.1;
  removeAllOutCards();
  hand_.initSelfHandCard({});
  dealNode_->removeChildren();
  for (int i = 0; i < kFan; ++i) {
    // Twenty backs, 10 apart, lie from 95 left of the pile to 95 right of it.
    const auto back = effects::addPicture(*dealNode_, kPile + Vec2{10.0f * static_cast<float>(i) - 95, 0},
                                          "ddz_card_back_bg.png");
    back->setScale(0.6f);
    back->setVisible(false);
    // The two waits add up to 0.02 * 20 = 0.4 seconds for each back, so they gather together
    // although they appear one by one. They arrive at 0.5, before the first card is dealt at 0.6.
    // The back with i = 0 isn't hidden and stays as the pile.
    back->run(act::sequence({act::wait(kEach * i), act::show(), act::wait(kEach * (kFan - i)),
                             act::moveTo(kGathers, kPile), i > 0 ? act::hide() : engine::Action()}));
  }
  // Mixed for the show alone: this is a copy, and round_.hand keeps its order.
  std::vector<mtDdzCardInfo> mixed(round_.hand.begin(), round_.hand.end());
  random_.mix(mixed);
  DdzCards order;
  for (const mtDdzCardInfo card : mixed) order.add(card);
  int next = 0;
  engine::every(
      *this, "deal", kNext, [this, order, next](double) mutable { dealOne(order, next++); }, order.size(),
      kFirst);
}

void NetworkPlay::dealOne(const DdzCards& order, int index) {
  constexpr double kFlies = 0.1;
  constexpr Vec2 kWays[] = {{0, -150}, {150, 0}, {-150, 0}};
  // Once a landlord is known, getBaseCardActionEnd lays out the hand from round_; a late tick must
  // not add a card to it.
  if (round_.state > DDZGameState::call || round_.landlord != LandlordRound::kNobody) return;
  // The index after the last card closes the deal: with 17 cards, 0 to 16 are dealt and 17 ends
  // it.
  if (index >= order.size()) return dealCardActionEnd();
  playSound("deal.ogg");
  for (const Vec2 way : kWays)
    effects::addPicture(*dealNode_, kPile, "ddz_shuffle_card_effect.png")
        ->run(act::sequence({act::moveBy(kFlies, way), act::removeSelf()}));
  hand_.addCard(order[index]);
}

void NetworkPlay::dealCardActionEnd() {
  engine::cancel(*this, "deal");
  dealNode_->removeChildren();
  // The cards were added in mixed order, so the hand is laid anew from round_.
  hand_.initSelfHandCard(round_.hand);
  // Two ways lead here. After the last card the state is still deal, and the calling starts. When
  // a call has cut the deal short, dealCallBroadPtcl has already set the state to call and names
  // the next caller itself, so the first one must not be asked again.
  if (round_.state != DDZGameState::deal) return;
  round_.state = DDZGameState::call;
  startCallLandlord();
}

// Who becomes the landlord.

void NetworkPlay::startCallLandlord() {
  if (round_.turn == LandlordRound::kNobody) return;
  if (round_.turn == 0)
    askForCall(false);
  else
    notices_.setCardNotice(round_.turn == 1 ? eNoticeType::nextCalls : eNoticeType::previousCalls);
  clock_.setClockTo(round_.turn, round_.turnLengths[static_cast<std::size_t>(round_.turn)]);
}

void NetworkPlay::askForCall(bool grabs, bool mustCall) {
  notices_.setCardNotice(eNoticeType::none);
  grabs ? menu_.initGrabLandlordBtn() : menu_.initCallLandlordBtn(mustCall);
  // Must follow the menu, since setAutoPlay does nothing while none is shown.
  setAutoPlay();
}

void NetworkPlay::dealCallBroadPtcl(const mtCmdDDZSICardGrab& grab) {
  answered();
  const int caller = round_.getUserIdxFromPosId(grab.ucSeatId);
  // Cleared before the check below, so that a call dropped there leaves no request pending; a
  // pending one would hold up the automatic play.
  round_.isRequestPending = false;
  if (caller == LandlordRound::kNobody || round_.state > DDZGameState::call) return;
  round_.takeTurnLengths(grab.pucWaitingTime);
  frame_.setMultiple(grab.iTimes);
  // With the landlord fixed nobody is asked next, so the notice and the next turn are skipped.
  if (grab.ucGrabType == kDdzLandlordFixed) {
    clock_.stop();
    if (round_.fixLandlord(grab)) setLandlord();
    return;
  }
  // Indexed by the server's grab type, so the order here must follow those values. A type beyond
  // the list gets no notice, but the calling goes on.
  constexpr eCallNoticeType kSaid[] = {eCallNoticeType::notCall, eCallNoticeType::notGrab,
                                       eCallNoticeType::call, eCallNoticeType::grab};
  if (round_.state != DDZGameState::call) {
    // Set before the call below, which would otherwise start the calling from the first caller.
    round_.state = DDZGameState::call;
    dealCardActionEnd();
  }
  if (grab.ucGrabType < std::size(kSaid)) playCallNotice(caller, kSaid[grab.ucGrabType]);
  continueCall(caller, grab.ucContinueType);
}

void NetworkPlay::continueCall(int caller, int continueType) {
  // Values above kDdzMustCall name no next caller. If nobody has called, the turn is cleared as
  // well, which also keeps the automatic play from acting.
  if (continueType > kDdzMustCall) {
    if (continueType == kDdzNobodyCalled) {
      notices_.setCardNotice(eNoticeType::nobodyCalled);
      round_.turn = LandlordRound::kNobody;
    }
    return clock_.stop();
  }
  const bool grabs = continueType == kDdzGrabsNext;
  // The turn goes round by position: after 2 comes (2 + 1) % 3 = 0, the player himself.
  const int next = round_.turn = (caller + 1) % LandlordRound::kPlayers;
  clock_.setClockTo(next, round_.turnLengths[static_cast<std::size_t>(next)]);
  if (next == 0)
    askForCall(grabs, continueType == kDdzMustCall);
  else if (next == 1)
    notices_.setCardNotice(grabs ? eNoticeType::nextGrabs : eNoticeType::nextCalls);
  else
    notices_.setCardNotice(grabs ? eNoticeType::previousGrabs : eNoticeType::previousCalls);
}

// The three cards show themselves to all and go to the landlord.
void NetworkPlay::setLandlord() {
  constexpr double kOpens = 0.2, kStays = 1.5, kLeaves = 0.2;
  constexpr Vec2 kHands[] = {{636, 88}, {886, 344}, {250, 344}};
  removeAllOutCards();
  engine::cancel(*this, "deal");
  dealNode_->removeChildren();
  frame_.setLandlordFlag(round_.landlord);
  // Without exactly three cards there is no show and no timer; the state then stays at call until
  // the first play arrives and getBaseCardActionEnd moves it on.
  if (round_.landlordCards.size() != 3) return;
  for (int i = 0; i < 3; ++i) {
    const auto card = DDZCardSprite::create(round_.landlordCards[i]);
    card->setPosition(kMiddle.x, 480);
    card->setScale(0);
    dealNode_->add(card);
    // The three end up at x = 468, 568 and 668, then shrink towards the landlord's place in
    // kHands.
    const Vec2 shown{kMiddle.x - 100 + 100 * static_cast<float>(i), kPile.y};
    card->run(act::sequence(
        {act::together({act::scaleTo(kOpens, 1), act::moveTo(kOpens, shown)}), act::wait(kStays),
         act::together({act::moveTo(kLeaves, kHands[round_.landlord]), act::scaleTo(kLeaves, 0)})}));
  }
  // Due after 0.2 + 1.5 + 0.2 = 1.9 seconds, when the cards have reached the landlord.
  engine::once(*this, kLandlordShow, kOpens + kStays + kLeaves, [this] { getBaseCardActionEnd(); });
}

// Also when the first play comes before the show is over.
void NetworkPlay::getBaseCardActionEnd() {
  // Both the timer and each broadcast play lead here. The state set to play below lets the work be
  // done once, and without a landlord there is no one whose turn could start.
  if (round_.state != DDZGameState::call || round_.landlord == LandlordRound::kNobody) return;
  engine::cancel(*this, kLandlordShow);
  dealNode_->removeChildren();
  hand_.initSelfHandCard(round_.hand);
  updateCounters();
  frame_.setBaseCard(round_.landlordCards);
  round_.state = DDZGameState::play;
  startTurn(round_.landlord);
}

void NetworkPlay::updateCounters() {
  frame_.setNextCardNum(round_.counts[1]);
  frame_.setPrevCardNum(round_.counts[2]);
  frame_.setRemindCardNum(round_.unseen);
}

// Turns.

void NetworkPlay::startTurn(int position) {
  round_.turn = position;
  // Whoever has no cards left has ended the game, so no clock runs for him; the result comes with
  // dealGameEndPtcl.
  if (round_.counts[static_cast<std::size_t>(position)] == 0) return clock_.stop();
  clock_.setClockTo(position, round_.turnLengths[static_cast<std::size_t>(position)]);
  if (position == 0) return startOwnTurn();
  menu_.hide();
  if (position == 1) notices_.setCardNotice(eNoticeType::none);  // that he can't follow
}

void NetworkPlay::startOwnTurn() {
  // With a single card there is nothing to choose: it is played if it can be, otherwise the player
  // passes, without a menu.
  if (round_.hand.size() == 1) return playLastCard();
  if (!round_.canBeat()) notices_.setCardNotice(eNoticeType::cannotFollow);
  // selectionChanged ignores what is picked during the others' turns, so the play button has to
  // start from the selection as it is now.
  menu_.initOutCardBtn(!round_.leads(), !round_.playOf(hand_.getSelfSelectCards()).empty());
  setAutoPlay();
}

void NetworkPlay::playLastCard() {
  const DdzCards play = round_.playOf(round_.hand);
  if (play.empty()) notices_.setCardNotice(eNoticeType::cannotFollow);
  sendAndPlay(play);
}

void NetworkPlay::dealCardOutBroadPtcl(const mtCmdDDZSICardOut& play) {
  answered();
  // The first play may overtake the show of the landlord's cards. The state must become play here,
  // or the check below would drop it.
  getBaseCardActionEnd();
  const int player = round_.getUserIdxFromPosId(play.ucSeatId);
  // The exchange stands before the &&, so the flag is cleared whoever has played. A play at
  // position 0 without a pending request is no echo and is shown like anyone else's.
  const bool isEcho = std::exchange(round_.isRequestPending, false) && player == 0;
  if (player == LandlordRound::kNobody || round_.state != DDZGameState::play) return;
  round_.takeTurnLengths(play.pucWaitingTime);
  const DdzCards cards = tableCards(play.kCards);
  // An echo has been shown and counted by sendAndPlay; running it through cardOut again would
  // count it twice.
  isEcho ? checkSelfBroadCard(cards) : cardOut(cards, player);
  // Checked for the one who has just played; startTurn looks at the next player's count and would
  // start his clock.
  if (round_.counts[static_cast<std::size_t>(player)] == 0) return clock_.stop();
  startTurn((player + 1) % LandlordRound::kPlayers);
}

void NetworkPlay::checkSelfBroadCard(const DdzCards& cards) {
  // Read before confirm, because the type is needed afterwards to undo its doubling.
  const mtEDdzCardType shown = round_.ownPlayType();
  if (round_.confirm(cards)) return;
  actions_.showNetError(eNetErrorNotice::cardOutError);
  // cardOut doubled the multiple for the play now withdrawn: if it went from 8 to 16, it goes back
  // to 8. If the server's play doubles too, the cardOut below does that anew.
  if (doublesStake(shown)) frame_.setMultiple(frame_.getMultiple() / 2);
  // Laid from round_, so the cards shown by mistake are back before cardOut takes out the right
  // ones.
  hand_.initSelfHandCard(round_.hand);
  removeOutCards(0);
  cardOut(cards, 0);
}

void NetworkPlay::cardOut(const DdzCards& cards, int position) {
  DdzCards play = cards;
  // Sorted first, because play[0] gives the value that the effect announces. The empty play of a
  // pass returns before that.
  mtCardAI::SortMain(play);
  // The hints answered the play that lay there before.
  hint_ = -1;
  // Must be read before round_.play enters this play. Whoever plays again after his own last play
  // follows nobody.
  const bool follows = round_.hasAnyonePlayed() && round_.lastPlayer() != position;
  const mtEDdzCardType type = round_.play(position, play);
  // The turn moves on, so what the next player laid down in the last round is cleared, also after
  // a pass.
  removeOutCards((position + 1) % LandlordRound::kPlayers);
  if (type == kDdzNothing) return playCallNotice(position, eCallNoticeType::pass);
  // Reckoned here between the server's figures; the end of the game sets the multiple to the
  // server's own.
  if (doublesStake(type)) frame_.setMultiple(frame_.getMultiple() * 2);
  notices_.cardOut_checkAlarm(position, round_.counts[static_cast<std::size_t>(position)]);
  showPlay(play, position);
  cardOut_playEffect(position, type, play[0].cardValue, follows);
}

void NetworkPlay::showPlay(const DdzCards& cards, int position) {
  constexpr float kScale = 0.5f, kSpace = 30;
  constexpr double kSlides = 0.2;
  constexpr int kAboveHand = 30;
  const auto count = static_cast<float>(cards.size());
  // With five cards the player's row runs from 568 - 30 * 2 = 508 to 628, about the middle. The
  // next player's ends at 896 and so begins at 776; the previous player's begins at 260 and grows
  // to the right.
  const Vec2 first = position == 0   ? Vec2{568 - kSpace * static_cast<float>(cards.size() / 2), 347}
                     : position == 1 ? Vec2{896 - kSpace * (count - 1), 444}
                                     : Vec2{260, 444};
  removeOutCards(position);
  Cards& out = out_[static_cast<std::size_t>(position)];
  if (position == 0) {
    // The timer does nothing itself: while it is scheduled, onEnter's listener refuses touches.
    engine::once(*this, kBusy, kSlides, [] {});
    // The player's cards move from the hand to the table as the same nodes. What take doesn't
    // deliver is created in the loop below, as are the others' cards.
    for (const auto& card : hand_.take(cards)) out.push_back(card);
  } else {
    updateCounters();
  }
  const bool isLandlord = position == round_.landlord;
  for (int i = 0; i < cards.size(); ++i) {
    const auto at = static_cast<std::size_t>(i);
    if (at >= out.size()) {
      out.push_back(DDZCardSprite::create(cards[i], isLandlord));
      cardNode_->add(out.back());
    }
    auto& card = static_cast<DDZCardSprite&>(*out[at]);
    // A card from the hand may still be moving, and would be carried away from its new place.
    card.stopActions();
    // Written anew by index, so the row is in the sorted order whatever the order of the nodes
    // taken.
    card.setCardInfo(cards[i], isLandlord);
    card.setScale(kScale);
    card.setZ(kAboveHand + i);
    card.setPosition(first + Vec2{kSpace * static_cast<float>(i), 0});
  }
}

void NetworkPlay::cardOut_playEffect(int position, mtEDdzCardType type, int value, bool follows) {
  constexpr int kToEffect = 4, kBeatVoices = 3;
  const int left = round_.counts[static_cast<std::size_t>(position)];
  // The warning of one or two cards left replaces the announcement of the play.
  if (left == 1) return effect_->play(eCardEffect::oneLeft);
  if (left == 2) return effect_->play(eCardEffect::twoLeft);
  const int voice = random_.below(kBeatVoices + 1);
  // The cast needs eCardEffect to list the types above a pair in the order of mtEDdzCardType, four
  // places further on.
  if (type > kDdzPair) return effect_->play(static_cast<eCardEffect>(type + kToEffect), value);
  // Of the four numbers drawn, 0 to 2 choose one of three voices for beating a play; 3 names the
  // card instead, as when the player leads.
  if (follows && voice < kBeatVoices)
    effect_->play(static_cast<eCardEffect>(static_cast<int>(eCardEffect::beaten) + voice));
  else
    effect_->play(type == kDdzSingle ? eCardEffect::single : eCardEffect::pair, value);
}

void NetworkPlay::playCallNotice(int position, eCallNoticeType notice) {
  removeOutCards((position + 1) % LandlordRound::kPlayers);
  // The cast relies on both enums using the same values for the calls.
  effect_->play(static_cast<eCardEffect>(notice));
  notices_.showCall(position, notice);
}

void NetworkPlay::removeOutCards(int position) {
  Cards& out = out_[static_cast<std::size_t>(position)];
  for (const auto& card : out) card->removeSelf();
  out.clear();
  notices_.removeCall(position);
}

void NetworkPlay::removeAllOutCards() {
  for (int position = 0; position < LandlordRound::kPlayers; ++position) removeOutCards(position);
}

// What the player does.

void NetworkPlay::selectionChanged() {
  if (round_.turn == 0) menu_.enable(kBtnPlay, !round_.playOf(hand_.getSelfSelectCards()).empty());
}

bool NetworkPlay::outCardPrompt() {
  hand_.cancelAllSelectCard();
  // After -1 the hints are found anew and the first is shown. With three of them, further requests
  // show 1, 2 and then 0 again; without any, hint_ stays at -1 and the callers pass.
  if (hint_ == -1) hints_ = round_.hints();
  if (hints_.empty()) return false;
  hint_ = (hint_ + 1) % static_cast<int>(hints_.size());
  hand_.select(hints_[static_cast<std::size_t>(hint_)]);
  menu_.enable(kBtnPlay, true);
  return true;
}

void NetworkPlay::menuCallbackSendPtcl(PlayBtnTag button) {
  playSound("click_ok.ogg");
  switch (button) {
    case kBtnNotCall:
    case kBtnCall:
      sendCallLandPtcl(button == kBtnCall ? kDdzCall : kDdzNotCall);
      return menu_.hide();
    case kBtnNotGrab:
    case kBtnGrab:
      sendCallLandPtcl(button == kBtnGrab ? kDdzGrab : kDdzNotGrab);
      // The menu stays until the broadcast comes and answered() hides it.
      return menu_.disableAll();
    case kBtnPass:
      return sendAndPlay({});
    case kBtnHint:
      // No hint means that nothing can be played, so the button passes.
      if (!outCardPrompt()) sendAndPlay({});
      return;
    case kBtnPlay:
      // The selection is judged again here; if it makes no play, nothing is sent and the turn goes
      // on.
      if (const DdzCards play = round_.playOf(hand_.getSelfSelectCards()); !play.empty()) sendAndPlay(play);
      return;
  }
}

void NetworkPlay::sendCallLandPtcl(DdzGrabType type) {
  round_.isRequestPending = true;
  SceneMgr::getInstance().send(mtCmdDDZCICardGrab{.ucGrabType = type});
}

// Shown at once; the server's echo is compared with it.
void NetworkPlay::sendAndPlay(const DdzCards& cards) {
  // Cleared by the braces, so that the places without a card go out as zeros.
  mtCmdDDZCICardOut request{};
  DdzCards play = cards;
  mtCardAI::SortMain(play);
  play.writeTo(request.kCards);
  request.ucCardNum = static_cast<std::uint8_t>(play.size());
  request.ucCardType = static_cast<std::uint8_t>(mtCardAI::Type(play));
  SceneMgr::getInstance().send(request);
  // Lets dealCardOutBroadPtcl know the broadcast as the echo of this play, and playIsRefused act
  // on a refusal.
  round_.isRequestPending = true;
  waitForBroad();
  clock_.stop();
  menu_.hide();
  cardOut(play, 0);
  // After a pass the picked cards are still in the hand and must be put back; played ones have
  // left it.
  if (play.empty()) hand_.cancelAllSelectCard();
}

// It lies on the table already. If the server doesn't say soon what has been played instead, it is still the player's
// turn.
void NetworkPlay::playIsRefused() {
  constexpr double kPatience = 2;
  actions_.showNetError(eNetErrorNotice::cardOutError);
  engine::once(*this, kRefused, kPatience, [] { SceneMgr::getInstance().send(E_CMD_FL_DDZ_RESTORE); });
}

void NetworkPlay::waitForBroad() {
  constexpr double kPatience = 5;
  // Started again by each play sent and each clock run out; answered() cancels it when a broadcast
  // comes.
  engine::once(*this, kNoAnswer, kPatience, [this] { actions_.showNetError(eNetErrorNotice::netError); });
}

void NetworkPlay::clockTimeOut(int position) {
  // Disabled and not hidden, because dealAutoPlay below acts only while the menu is shown.
  menu_.disableAll();
  waitForBroad();
  // For the others nothing can be done here: the server has to say what they played.
  if (position != 0) return;
  actions_.setAutoPlay(true);
  dealAutoPlay();
}

// With the menu hidden, an automatic play that is already scheduled finds nothing to do.
void NetworkPlay::rest() {
  clock_.stop();
  menu_.hide();
}

// Somebody plays for the player: he refuses to be landlord, and takes the first hint.

void NetworkPlay::setAutoPlay() {
  const bool acts = round_.turn == 0 && actions_.isAutoPlay() && menu_.isShown() && !round_.isRequestPending;
  // Three seconds before the first play of the game, the calling included, one second after it.
  if (acts) engine::once(*this, kAutoPlay, round_.hasAnyonePlayed() ? 1 : 3, [this] { dealAutoPlay(); });
}

void NetworkPlay::dealAutoPlay() {
  // Asked again, because the player may have acted or switched it off while the timer ran.
  if (round_.turn != 0 || !actions_.isAutoPlay() || !menu_.isShown() || round_.isRequestPending) return;
  if (round_.state == DDZGameState::call)
    return menuCallbackSendPtcl(menu_.has(kBtnNotCall) ? kBtnNotCall : kBtnNotGrab);
  if (round_.state != DDZGameState::play) return;
  // The player may have leafed through the hints; this brings back the first one. If there is
  // none, the empty play is a pass.
  hint_ = -1;
  sendAndPlay(outCardPrompt() ? round_.playOf(hand_.getSelfSelectCards()) : DdzCards());
}

// The end.

void NetworkPlay::dealGameEndPtcl(const mtCmdDDZSICardOver& over) {
  constexpr double kPause = 0.8;
  // An end told again must not start the show and its timers a second time.
  if (round_.state == DDZGameState::end) return;
  answered();
  notices_.setCardNotice(eNoticeType::none);
  engine::cancel(*this, kLandlordShow);
  dealNode_->removeChildren();
  clock_.stop();
  actions_.setAutoPlay(false);
  frame_.setMultiple(over.iTimes);
  result_ = round_.over(over);
  actions_.setGold(result_.gold);  // he may go before the show
  // The remaining cards appear after 0.8 seconds and the result 2 seconds later, so 2.8 after the
  // server's word.
  engine::once(*this, "gameEnd", kPause, [this] { gameEnd(); });
}

void NetworkPlay::gameEnd() {
  constexpr double kTimeToLook = 2;
  notices_.stopAllAlarm();
  showGameEndCard();
  engine::once(*this, "addGameEndInforpop", kTimeToLook, [this] { addGameEndInforpop(); });
}

void NetworkPlay::showGameEndCard() {
  constexpr float kScale = 0.45f, kTop = 495;
  constexpr float kFirst[] = {0, 700, 200};
  constexpr int kInRow = 10, kAboveCards = 10;
  // From 1, because the player's own cards lie open in his hand.
  for (int position = 1; position < LandlordRound::kPlayers; ++position) {
    const DdzCards& left = result_.left[static_cast<std::size_t>(position)];
    // Whoever has cards left shows them in place of his last play; the winning play of one without
    // cards stays.
    if (!left.empty()) removeOutCards(position);
    for (int i = 0; i < left.size(); ++i) {
      const auto card = DDZCardSprite::create(left[i]);
      const engine::Size size = card->size();
      card->setScale(kScale);
      // Ten to a row: card 12 stands third in the second row. At scale 0.45 the steps of 0.18 and
      // 0.225 are 0.4 of a card's width and half its height, so the cards overlap.
      card->setPosition(kFirst[position] + static_cast<float>(i % kInRow + 1) * 0.18f * size.width,
                        kTop - static_cast<float>(i / kInRow) * 0.225f * size.height);
      cardNode_->add(card, kAboveCards);
    }
  }
}

void NetworkPlay::addGameEndInforpop() {
  constexpr int kAboveAll = 100;
  frame_.hideUnseen();
  add(GameEndLayer::create(result_, actions_.ended), kAboveAll);
}

// Coming back.

bool NetworkPlay::restore(const mtCmdDDZCRRestore& record) {
  // Checked before anything is shown, so a table that isn't the player's is left untouched.
  if (!round_.restore(record, userId())) return false;
  for (int position = 0; position < LandlordRound::kPlayers; ++position)
    setUserInfo(position, record.kSeat[round_.seatOf(position)].kUserInfo);
  hand_.initSelfHandCard(round_.hand);
  frame_.setNextCardNum(round_.counts[1]);
  frame_.setPrevCardNum(round_.counts[2]);
  frame_.setRemindCardNum(round_.unseen);
  for (int position = LandlordRound::kPlayers - 1; position >= 0; --position)
    notices_.cardOut_checkAlarm(position, round_.counts[static_cast<std::size_t>(position)]);
  if (round_.turn == LandlordRound::kNobody) return true;
  // The rest of the turn that is running, not its full length.
  clock_.setClockTo(round_.turn, record.ucTimeLeft);
  if (round_.state == DDZGameState::call) {
    if (round_.turn == 0 && record.ucContinueType <= kDdzMustCall)
      askForCall(record.ucContinueType == kDdzGrabsNext);
    else if (round_.turn != 0)
      notices_.setCardNotice(round_.turn == 1 ? eNoticeType::nextCalls : eNoticeType::previousCalls);
  } else {
    restorePlay(record);
  }
  return true;
}

// The two plays before this turn lie on the table again, passes too.
void NetworkPlay::restorePlay(const mtCmdDDZCRRestore& record) {
  if (round_.landlord != LandlordRound::kNobody) frame_.setLandlordFlag(round_.landlord);
  frame_.setBaseCard(round_.landlordCards);
  // The cards come by value, since they are sorted here. An empty play has no type and is shown as
  // a pass.
  const auto show = [this](int position, DdzCards cards) {
    mtCardAI::SortMain(cards);
    if (mtCardAI::Type(cards) > kDdzNothing)
      showPlay(cards, position);
    else
      notices_.showCall(position, eCallNoticeType::pass);
  };
  if (round_.hasBegun()) {
    // Of three players the one after this turn played two plays ago, and the one after him last.
    // If it is the player's turn, these are positions 1 and 2.
    show((round_.turn + 1) % LandlordRound::kPlayers, tableCards(record.pkCardOutLastTwo));
    show((round_.turn + 2) % LandlordRound::kPlayers, tableCards(record.pkCardOutLastOne));
  }
  // Comes last: with one card left, startOwnTurn plays at once and clears the next player's cards,
  // which must be on the table by then.
  if (round_.turn == 0) startOwnTurn();
}
