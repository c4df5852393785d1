// The card table of one game of Landlord. The server deals, chooses the landlord and judges every play; the
// table shows a play of its player at once and corrects itself when the server says otherwise.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "games/cards/frame/net_notice.h"
#include "games/cards/landlord/table/action_menu.h"
#include "games/cards/landlord/table/card_play_effect.h"
#include "games/cards/landlord/table/hand_cards.h"
#include "games/cards/landlord/table/round.h"
#include "games/cards/landlord/table/table_frame.h"
#include "games/cards/landlord/table/table_notices.h"
#include "games/cards/landlord/table/turn_clock.h"
#include "ui/base_view.h"

class NetworkPlay : public BaseView {
 public:
  struct Actions {
    std::function<void()> dealt;  // the others are there
    std::function<void(std::int64_t gold)> setGold;
    std::function<void(eNetErrorNotice notice)> showNetError;
    std::function<bool()> isAutoPlay;
    std::function<void(bool on)> setAutoPlay;
    std::function<void()> ended;  // and its player has seen the result
  };
  static std::shared_ptr<NetworkPlay> create(TableFrame& frame, Actions actions);
  NetworkPlay(TableFrame& frame, Actions actions);
  bool init() override;

  DDZGameState getGameState() const { return round_.state; }
  const LandlordRound& round() const { return round_; }
  const LandlordResult& result() const { return result_; }
  void setRemindState(bool bought) { round_.hasCardCounter = bought; }

  bool restore(const mtCmdDDZCRRestore& record);  // false: the player isn't at this table
  void setAutoPlay();                             // it has been switched on, or the player's turn has come
  void rest();  // what it shows is old: nothing may be done with it until the server has told how it stands

 private:
  // The server's word.
  void dealDealCardPtcl(const mtCmdDDZSICardDeal& deal);
  void dealCallBroadPtcl(const mtCmdDDZSICardGrab& grab);
  void dealCardOutBroadPtcl(const mtCmdDDZSICardOut& play);
  void dealGameEndPtcl(const mtCmdDDZSICardOver& over);
  void setUserInfo(int position, const mtDdzUserInfo& user);
  void answered();

  // Dealing, calling, and the landlord's three cards.
  void startDealCard();
  void dealOne(const DdzCards& order, int index);
  void dealCardActionEnd();
  void startCallLandlord();
  void continueCall(int caller, int continueType);
  void askForCall(bool grabs, bool mustCall = false);
  void setLandlord();
  void getBaseCardActionEnd();

  // Playing.
  void startTurn(int position);
  void startOwnTurn();
  void playLastCard();
  void cardOut(const DdzCards& cards, int position);
  void showPlay(const DdzCards& cards, int position);
  void cardOut_playEffect(int position, mtEDdzCardType type, int value, bool follows);
  void checkSelfBroadCard(const DdzCards& cards);
  void playCallNotice(int position, eCallNoticeType notice);
  void removeOutCards(int position);
  void removeAllOutCards();
  void updateCounters();

  // What the player does.
  void menuCallbackSendPtcl(PlayBtnTag button);
  void selectionChanged();
  bool outCardPrompt();
  void sendCallLandPtcl(DdzGrabType type);
  void sendAndPlay(const DdzCards& cards);  // none: a pass
  void clockTimeOut(int position);
  void dealAutoPlay();
  void playIsRefused();
  void waitForBroad();

  // The end.
  void restorePlay(const mtCmdDDZCRRestore& record);

  void gameEnd();
  void showGameEndCard();
  void addGameEndInforpop();

  void onEnter() override;

  using Cards = std::vector<std::shared_ptr<engine::Node>>;

  TableFrame& frame_;
  Actions actions_;
  LandlordRound round_;
  LandlordResult result_;
  std::shared_ptr<engine::Node> cardNode_ = std::make_shared<engine::Node>();
  std::shared_ptr<engine::Node> dealNode_ = std::make_shared<engine::Node>();
  std::shared_ptr<CardPlayEffect> effect_ = engine::make<CardPlayEffect>();
  HandCards hand_{*cardNode_};
  ActionMenu menu_{*this, [this](PlayBtnTag button) { menuCallbackSendPtcl(button); }};
  TurnClock clock_{*this};
  TableNotices notices_{*this};
  std::array<Cards, LandlordRound::kPlayers> out_;  // the cards that lie before each player
  std::vector<DdzCards> hints_;
  int hint_ = -1;  // the one shown; -1: they must be found anew
  Random random_;
};
