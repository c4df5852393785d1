// The ground that the side games stand on, above that of every scene (ui/kit/scene_view.h). Each is played on
// a game server of its own. When the connection is lost the game connects again by itself, once a second,
// until the server answers or the game gives up. A whole game:
//
//   class NiuNiuMainScene final : public SideGameView {
//    public:
//     static std::shared_ptr<RunningScene> createScene() {
//       return BaseScene::create(engine::make<NiuNiuMainScene>());
//     }
//     NiuNiuMainScene()
//         : SideGameView({.row = sideGame(kBullPoker),
//                         .screen = {.layout = "NiuNiuMain.csb", .stateCode = 7},
//                         .music = "brnn_bg.ogg",
//                         .retries = 10}) {}
//
//     void updateUserInfo() override { engine::setNumber(layout(), "AtlasLabel_gold", ownGold()); }
//
//    private:
//     void start() override {
//       buttons({{"Image_menu_quit", kPressSound, [] { leave(); }}});
//       onReply<mtPtclNNEnter_resp>([this](const auto& table) {
//         answered();
//         if (table.sResult != OK) turnAway(table.sResult);
//       });
//       updateUserInfo();
//       retry();
//     }
//     void retry() override { SceneMgr::getInstance().send(mtPtclNNEnter_invoke{}); }
//   };
#pragma once

#include <cstdint>
#include <string>

#include "core/music_mgr.h"
#include "core/side_games.h"
#include "games/cards/frame/net_notice.h"
#include "ui/kit/scene_view.h"

// Besides its class a new side game needs
// - a row in core/side_games.h, and for it a scene tag (core/scene_tags.h), a module of downloaded resources
//   (core/res_versions.h) and a category of sounds (core/music_mgr.h);
// - the scene in app/tables.cpp, and its messages in net/protocol;
// - in the pack layouts, pictures, sounds, texts, its version file, and its sheets in "load.plist";
// - a server to play against: tests/peer/games, and its row in game_tables.cpp.
class SideGameView : public SceneView {
 public:
  int serverType() const override;
  Outdated outdatedOnReturn() const override { return game_.outdated; }
  bool onLinkError() override;
  void stopTrying() override { hasGivenUp_ = true; }
  void onHandle(const FishMsg& message) override;

 protected:
  struct Game {
    const SideGame& row;  // tells its server, resources and sounds
    // Loading layout, text and module are filled in; an empty `loadingLayout` stays empty: nothing to load.
    Screen screen;
    std::string music;  // plays only while its sounds are on
    bool isQuietWhileLoading = true;
    int retries = 0;                        // 0: doesn't connect by itself; the player is told when he waits
    Outdated outdated = Outdated::nothing;  // for a game that asks anew in `backInForeground`
    // Keys of what the player is told: the game gives up; he has won or lost all that he may in a day.
    std::string lostText = "WARN_NET_RETRY";
    std::string limitText = "TIPS_OUT_OF_DAILY_RANGE";
    NetNotice::Place notice;  // of a silent server
  };
  explicit SideGameView(Game game);

  // The layout is there: fill it, and ask the server for what it shows.
  virtual void start() = 0;
  virtual void everySecond() {}  // from then on, as long as the game is connected or hopes to be
  bool hasStarted() const { return hasStarted_; }

  // A request is out without whose reply the game doesn't go on.
  virtual bool isAsking() const { return false; }
  // What the game asks the server for on a new connection.
  virtual void retry() {}
  // Whoever hears the server calls it: the connection is fine.
  void answered();
  virtual void giveUp();  // tells the player, and then leads him to the hall
  void giveUp(const std::string& text);
  void stopHoping();  // the server has fallen silent
  bool isReconnecting() const { return isLinkLost_; }
  bool hasGivenUp() const { return hasGivenUp_; }
  void hopeAgain(int triesUsed);  // after the player has asked for it

  NetNotice& netNotice() { return netNotice_; }  // goes with the next word of the server
  static bool isFromServer(const FishMsg& message);

  // The player's gold by the server's word.
  static std::int64_t ownGold();
  static void bookGold(std::int64_t gold);  // the game shows it when the player may know the result
  static void setGold(std::int64_t gold);   // and whatever shows it is told
  // For a deal that is settled before it is shown: it is booked at once, as whatever else he earns meanwhile,
  // and the screen shows the purse less what he may not know yet.
  void bookUnseen(std::int64_t gold);
  void holdBack(std::int64_t gold) { unseen_ += gold; }
  void showUnseen();
  std::int64_t seenGold() const { return ownGold() - unseen_; }
  static void goodsOutdated();  // he has paid or won, and the answer is lost

  void offerGold();  // he has too little for what he wants: the shop, or he is told

  static void leave();        // to the main hall
  void turnAway(int result);  // the server doesn't let the player play; he is told why, and then led there
  std::string whyTurnedAway(int result) const;
  // Asks first. `left` tells the server.
  void askToLeave(const std::string& textKey, std::function<void()> left = {});

  void playSound(const std::string& file, bool loop = false, bool force = false) const;
  void stopSound(const std::string& file) const;
  bool isSoundOn() const;
  void switchSound(bool on);  // with the music

  void onEnter() override;
  void onExit() override;

 private:
  void reInit() final;
  void askForGoods() const;
  void checkReLink();
  bool tellLoss();

  Game game_;
  NetNotice netNotice_{*this, game_.notice};
  std::int64_t unseen_ = 0;
  bool hasStarted_ = false, hasGivenUp_ = false;
  bool isLinkLost_ = false;  // and nothing has been sent since
  int tries_ = 0;            // without an answer
};
