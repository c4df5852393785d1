// Hold'em: up to five players sit at a table, and each plays against the banker. The server deals, judges and
// pays; the scene shows it and sends what the player chooses.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "games/cards/frame/notice_line.h"
#include "games/cards/frame/side_game_view.h"
#include "games/cards/holdem/table_bubbles.h"
#include "games/cards/holdem/table_chips.h"
#include "games/cards/holdem/table_menus.h"
#include "ui/kit/sub_dialog.h"

class DeZhouSence final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  DeZhouSence();

  const HoldemRound& round() const { return round_; }

  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void backInForeground() override { restore(); }

 private:
  void start() override;
  void retry() override;
  void giveUp() override;
  void onBackKey() override { popUp("DeZhouQuitTips.csb"); }

  void initData();
  void addButtons();
  void listen();

  // Requests: each choice once in a phase.
  bool mayAsk();
  void sendReadyPtcl();
  void sendWagerPtcl(std::uint32_t gold);
  void sendAddWagerPtcl(int multiple);

  // Replies.
  bool isDone(int result);
  void dealPtclLoginResp(const mtDzCRLogin& table);
  void dealPtclLoginResp_processCurState(const mtDzCRLogin& table);
  void showRestoredRound(int openRounds);
  void dealPtclLeaveResp(int result);

  // Pushes.
  void dealPtclReadyBroadcast(const mtDzSIReady& ready);
  void dealPtclWagerBroadcast(const mtDzSIWager& wager);
  void dealPtclAddWagerBroadcast(const mtDzSIAddWager& added);
  void dealPtclUserEnterBroadcast(const mtDzSIUserAdd& added);
  void dealPtclUserExitBroadcast(const mtDzSIRemove& removed);
  void dealPtclGameEndBroadcast(const mtDzSIResult& result);
  void dealPtclVoiceBroadcast(const mtDzSIVoice& voice);
  void whenDealt(std::function<void()> push);  // what comes while cards are dealt waits in its order
  void goOn();

  // The round.
  void convertGameState(GameState state);
  void startClock(int seconds);
  void dealCards();
  void endDeal(int menu);
  void showResults(const mtDzSIResult& result);
  void dealResultEnd();
  void settle();
  void clockTimeOut(bool own);
  void resetData();
  void restore();
  void changeDesk();
  void dealWagerLook();
  void leaveSoon(const char* textKey);
  void processUserWinlossOutOfRange();

  // What the player sees and presses.
  void gameMenuCallback(int button);
  void menuCallback(int button);
  void setSound(bool on);
  void showPlayer(int seat);
  void say(int phrase);
  engine::Node* popUp(const char* layout);
  void popSystemWarning(const std::string& text);
  void popSystemError(int result);
  void popResultDetail();
  std::int64_t goldBesideTable() const;
  DezhouSeat& seat(int index) { return round_.seats[static_cast<std::size_t>(index)]; }

  HoldemRound round_;
  TablePeople people_{round_};
  TableCards cards_{round_, people_};
  TableChips chips_{round_, people_, cards_};
  StateMenu menu_;
  CornerMenu corner_;
  std::unique_ptr<TableBubbles> bubbles_;
  NoticeLine notices_{*this, {.background = "Image_broad", .left = 15, .right = 40, .type = 6}};
  SubDialog popUp_{*this}, details_{*this}, phrases_{*this};
  std::shared_ptr<engine::Text> gold_, bet_;
  std::deque<std::function<void()>> waiting_;  // pushes
  int askedIn_ = -1;                           // the phase of the last choice
  enum class Ready { unsaid, said, refused };
  Ready ready_ = Ready::unsaid;  // for the next round
  bool isDealing_ = false, isChangingDesk_ = false, hasEveryoneLookedOn_ = false;
};
