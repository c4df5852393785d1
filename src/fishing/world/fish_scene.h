// The scene of all fishing rooms: background and music, the sea, and the room that belongs to the room id. It
// hands windows and questions on to the room.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/scene/scenes.h"
#include "engine/layout.h"
#include "fishing/world/fish_state.h"
#include "ui/base_view.h"

class Room;

namespace rooms {

// The table of rooms, which the program fills; a type without an entry gets that of `normal`.
using Maker = std::function<std::shared_ptr<Room>()>;
void add(RoomType type, Maker make);
std::shared_ptr<Room> make(RoomType type);  // null: there is none, or it could not be made

}  // namespace rooms

class FishScene final : public BaseView {
 public:
  static std::shared_ptr<RunningScene> createScene();

  void playBackGroudMusic();
  void loadBackGroudBg();
  void callBgmAndBg();  // the next music and background of the room
  // So that no picture of the background is loaded in mid-play.
  void prepareBackground() const { engine::layouts::prepare(*this, backgroundLayout_); }
  void prepareNextBackground() const;
  void loadDragonBackGroudBg();
  void playDragonBgm();

  // What the room answers. Without one the player is on his way out. (The floating guild button tells the
  // room itself where it is.)
  int serverType() const override;
  bool onLinkError() override;
  void backInForeground() override;
  void stopTrying() override;
  void setGuildBtnTipsVisible(bool visible) override;
  void showGuildBtnTips(int kind) override;

  void showPop(const Pop& pop, bool popIn, bool dim, int opacity) override;
  void showUnderLoadPop(const Pop& pop, bool popIn, bool dim, int opacity) override;
  void showWebView(const Pop& pop, bool popIn, bool dim, int opacity) override;
  void showNotice(const std::string& text, Answer confirmed) override;
  void showQuestion(const std::string& text, Answer confirmed, Answer cancelled) override;
  void showLastWord(const std::string& text, Answer confirmed) override;
  bool canKeyback() const override;
  bool isHeldUp() const override;
  void removeAllSecondPop(bool animated) override;
  void removeLoading() override;

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  void enterFirst();
  BaseView* room() const;
  bool showBackground(const std::string& file);  // false: there is no such layout
  void leave(const char* missing);

  std::shared_ptr<engine::Node> background_;
  std::string backgroundLayout_;
  std::size_t turn_ = 0;  // selects music and background
  bool firstEnter_ = true, isLeaving_ = false;
};
