// The main hall: the scene that a player reaches after the login and to which every room and side game
// returns. This class builds it and hands out the news of its refresh; each matter has a part of its own.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/scene/window_names.h"
#include "hall/main/activities.h"
#include "hall/main/arrival.h"
#include "hall/main/button_places.h"
#include "hall/main/exchange_code.h"
#include "hall/main/goods_notices.h"
#include "hall/main/hall_buttons.h"
#include "hall/main/hall_doors.h"
#include "hall/main/hall_gifts.h"
#include "hall/main/hall_guild.h"
#include "hall/main/hall_notices.h"
#include "hall/main/hall_refresh.h"
#include "hall/main/hall_tips.h"
#include "hall/main/relief_gold.h"
#include "hall/main/room_strip.h"
#include "hall/main/store_review.h"
#include "hall/main/timed_reward.h"
#include "hall/main/top_bar.h"
#include "hall/main/way_out.h"
#include "ui/kit/scene_view.h"

class GameMain final : public SceneView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  static GameMain* current();  // null while another scene is running
  GameMain();
  bool init() override;

  // What windows ask of the hall.
  void startHallRefresh() { refresh_.startHallRefresh(); }
  void quickStart() { rooms_.quickStart(); }
  void showExchangeCode() { exchangeCode_.showExchangeCode(); }
  void setExcFeeBtnTipsVisible(bool visible) { buttons_.setExcFeeBtnTipsVisible(visible); }
  void showMainBackLogin() { wayOut_.showMainBackLogin(); }

  void onPress(engine::Widget& button) override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;
  void updateUserInfo() override;
  void onNetStateChange(int state) override;
  void backInForeground() override { catchUp(); }
  int onProgress(LoadingLayer& layer) override;
  void compeletTask() override;
  void showPop(const Pop& pop, bool popIn = true, bool dim = true, int opacity = 0) override;
  void showGuildBtnTips(int kind) override { guild_.showGuildBtnTips(kind); }
  void updateGuildBtnTipsPos(engine::Vec2 button) override { guild_.updateGuildBtnTipsPos(button); }
  void removeGuildBtnTips() override { guild_.removeGuildBtnTips(); }
  void setGuildBtnTipsVisible(bool visible) override { guild_.setGuildBtnTipsVisible(visible); }

 protected:
  void onEnter() override;
  void onBackKey() override { showMainBackLogin(); }
  void showLoadingLayer() override;
  void showLayout() override;
  void reInit() override;

 private:
  void addSea();
  void askServer();
  void awaitPlayer();
  void dealHallRefreshInfo();
  void showPlayer();
  void refreshed(const mtPtclHallRefresh_resp& reply);
  void refreshedQuietly(const mtPtclHallRefresh_resp& reply);
  void onceLoaded(std::function<void()> greeting);
  void afterHallInitWillShow();
  void connected();
  void catchUp();
  bool openUnderLoad(windows::Name<> window);

  bool underLoad_ = false, isLoaded_ = false;
  bool areGoodsRefused_ = false;  // and he has been told so, once: the hall asks again after each loss
  bool missesNews_ = false;       // of goods that were given to him without a connection
  std::vector<std::function<void()>> greetings_;  // wait for the end of the loading
  // Each knows only those above it that it needs.
  HallTips tips_{*this};
  ButtonPlaces places_{*this, tips_};
  HallButtons buttons_{*this, places_};
  TopBar topBar_{*this};
  RoomStrip rooms_{*this};
  HallDoors doors_{*this, rooms_};
  HallGuild guild_{*this};
  WayOut wayOut_{*this};
  HallRefresh refresh_{*this, wayOut_, [this](const auto& reply, bool isQuiet) {
                         isQuiet ? refreshedQuietly(reply) : refreshed(reply);
                       }};
  HallNotices notices_{*this};
  GoodsNotices goodsNotices_{*this};
  Activities activities_{*this};
  HallGifts gifts_{*this, refresh_, rooms_};
  ReliefGold relief_{*this, refresh_, places_};
  StoreReview review_{*this, buttons_, places_};
  Arrival arrival_{gifts_, relief_, review_};
  TimedReward timedReward_{*this, buttons_};
  ExchangeCode exchangeCode_{*this};
};
