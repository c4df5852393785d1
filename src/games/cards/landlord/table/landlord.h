// Landlord: three players, one of them against the other two. The scene lets the player choose the stakes,
// finds him a table, and shows what stays from game to game; the game itself is a NetworkPlay.
#pragma once

#include <memory>

#include "games/cards/frame/side_game_view.h"
#include "games/cards/landlord/table/network_play.h"
#include "games/cards/landlord/table/stake_choice.h"
#include "games/cards/landlord/table/table_frame.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class Landlord final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  Landlord();

  bool isAutoPlay() const { return autoLayer_ != nullptr; }
  DDZGameState getGameState() const { return table_ ? table_->getGameState() : DDZGameState::newTable; }
  const NetworkPlay* table() const { return table_.get(); }

  void updateUserInfo() override;
  void backInForeground() override;

 private:
  // What the player has before him.
  enum class Step {
    choosing,  // the stakes
    asking,    // for a table: he looks for two others
    waiting,   // at a table, for the deal
    playing,   // until he has seen the result
    missed,    // the game has ended without him, and he is told so
    unknown,   // an empty table: the server is asked what goes on there, or he is on his way out
  };

  void start() override;
  void retry() override;
  void giveUp() override;
  void onBackKey() override;
  void onExit() override;

  void go(Step step);
  bool looksForOthers() const { return step_ == Step::asking || step_ == Step::waiting; }

  void listen();
  void sendRoomInfoPtcl();
  void sendLoginRoomPtcl();
  void sendRestorePtcl();
  void dealRoomInfoPtcl(const mtCmdDDZCRRoom& rooms);
  void dealLoginRoomPtcl(const mtCmdDDZCRLoginRoom& reply);
  void dealRestorePtcl(const mtCmdDDZCRRestore& reply);
  void waitForDeal(int stake);
  void restoreGame(const mtCmdDDZCRRestore& game);
  void dealRemCardPtcl(const mtCmdDDZCRRemCard& reply);
  void show_wait_game(bool waits);
  void initCardPlay();
  void removeTable();
  void restartNewPlay();
  void backToRoomChoice();
  void setAutoPlay(bool on);
  void setRemindState();
  void setVoiceEffect();
  void initDDZRuleUI();
  bool isPlaying() const;

  std::shared_ptr<TableFrame> frame_;
  std::shared_ptr<StakeChoice> choice_;
  std::shared_ptr<NetworkPlay> table_;
  std::shared_ptr<engine::Node> autoLayer_, waiting_;
  SubDialog rules_{*this};
  SingleRequest<int> cardCounter_{*this};  // nothing has to be kept
  Step step_ = Step::choosing;
  bool hasNoGame_ = false;         // so the server has said, and has offered no rooms since
  bool isTakenElsewhere_ = false;  // he got no table: the server says that he has one
  int restoresOut_ = 0;    // asked for and not answered, at most: a lost connection takes answers along
  int olderRestores_ = 0;  // of them, from before he asked for a table
};
