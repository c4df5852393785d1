// Landlord: three players, one of them against the other two. The scene lets the player choose the stakes,
// finds him a table, and shows what stays from game to game; the game itself is a NetworkPlay.
#pragma once

#include <array>
#include <memory>

#include "games/cards/frame/net_notice.h"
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

  // What the table tells.
  void setMultiple(int multiple);
  int getMultiple() const { return multiple_; }
  void setNextCardNum(int count) { frame_->showCardNum(1, count); }
  void setPrevCardNum(int count) { frame_->showCardNum(2, count); }
  void setRemindCardNum(const std::array<std::uint8_t, 15>& unseen) { frame_->showUnseen(unseen); }
  void hideCardCounter() { frame_->hideUnseen(); }
  void setLandlordFlag(int position) { frame_->showHead(position, true); }
  void setBaseCard(const DdzCards& cards) { frame_->setBaseCard(cards); }
  void setUserInfo(int position, const mtDdzUserInfo& user);
  void takeGold(std::int32_t gold);
  void showNetError(eNetErrorNotice notice) { notice_.showNetError(notice); }
  void show_wait_game(bool waits);  // for a table
  void sendRestorePtcl();
  void backToRoomChoice();  // the game is over

  bool isAutoPlay() const { return autoLayer_ != nullptr; }
  void setAutoPlay(bool on);

  DDZGameState getGameState() const { return table_ ? table_->getGameState() : DDZGameState::newTable; }
  const NetworkPlay* table() const { return table_.get(); }

  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void backInForeground() override;

 private:
  void start() override;
  void retry() override { sendRestorePtcl(); }
  void giveUp() override;
  void onBackKey() override;

  void listen();
  void addMenus();
  void sendRoomInfoPtcl();
  void sendLoginRoomPtcl();
  void dealLoginRoomPtcl(const mtCmdDDZCRLoginRoom& reply);
  void dealRestorePtcl(const mtCmdDDZCRRestore& reply);
  void dealRemCardPtcl(const mtCmdDDZCRRemCard& reply);
  void initCardPlay();
  void restartNewPlay();
  void refuse(const char* textKey);
  void setRemindState();
  void setVoiceEffect();
  void initDDZRuleUI();
  bool isPlaying() const;

  std::shared_ptr<TableFrame> frame_;
  std::shared_ptr<StakeChoice> choice_;
  std::shared_ptr<NetworkPlay> table_;
  std::shared_ptr<engine::Node> autoLayer_, waiting_;
  NetNotice notice_{*this, "net notice"};
  SubDialog rules_{*this};
  SingleRequest<int> cardCounter_{*this};  // nothing has to be kept
  int multiple_ = 1;
  bool isRestoreFaultShown_ = false;
};
