// The hall of the competitions: asks which of them are open, shows what the player has to pay with, and leads
// into a mode, the exchange of goods or an explanation.
#pragma once

#include <memory>

#include "core/countdown.h"
#include "hall/gold/competitions.h"
#include "net/protocol/hall_goods.h"
#include "ui/base_view.h"
#include "ui/kit/sub_dialog.h"
#include "ui/loading_delegate.h"

class GoldDiamdHall final : public BaseView, public LoadingDelegate, public Competitions {
 public:
  static std::shared_ptr<RunningScene> createScene();

  void sendGetGoods(int start, int count);
  void sendPtclGetCompInfo(int space);
  // Starts to count the time of the joined competitions down.
  void judgeIsCompContinue();

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;

 protected:
  void onEnter() override;

 private:
  struct Button {
    const char* name;
    const char* sound;
    void (*press)(GoldDiamdHall& hall);
  };
  static const Button kButtons[];

  void reInit();
  void addBackground();
  void dealGoods(const mtPtclGetPackage_resp& page);
  void dealCompInfo(const mtPtclGetCompInfo_resp& record);
  void failed(int result);
  void openCompetition(int space);

  bool firstEnter_ = true;
  std::shared_ptr<engine::Node> layout_;
  SubDialog description_{*this};
  Elapsed elapsed_;
};
