// The ground that every pop-up window stands on: modal, in the middle of the screen, with one table for its
// buttons and one for the server's replies. A whole window is one source, like pop_dragon_rank.cpp:
//
//   class PopDragonRank : public Window {
//    public:
//     bool init() override {
//       engine::pictures::addSheet("dragon_windows.plist");  // with the pictures of its layout
//       if (!Window::init() || !setLayout("DragonNestRank.csb")) return false;
//       rows_.take(layout(), "ListView_RankList");
//       buttons({{"Image_RankX", kCloseSound, [this] { close(); }}});
//       onSuccess<mtPtclGetDragonRank_resp>([this](const auto& ranks) { show(ranks); });
//       return true;
//     }
//
//    private:
//     void askForData() override { request(Request::dragonRank); }
//     void show(const mtPtclGetDragonRank_resp& ranks) {
//       dataArrived();
//       rows_.fill(ranks.ucNumItem, [ranks](engine::Node& row, int index) {
//         widgets::setNumber(&row, "AtlasLabel_RankNum", index + 1);
//         widgets::setLine(&row, "Text_Nick", ranks.kRankItem[index].pcNickName);
//       });
//     }
//
//     windows::OpenMark open_{windows::kPopDragonRank};  // only if somebody asks whether it is open
//     ListFiller rows_;
//   };
//
//   std::shared_ptr<engine::Node> makePopDragonRank() { return engine::make<PopDragonRank>(); }
//
// Its name stands in core/scene/window_names.h, and in the list of its folder (social_windows.cpp)
//
//   windows::add(windows::kPopDragonRank, makePopDragonRank);
//
// From then on everybody opens it with windows::open(windows::kPopDragonRank).
//
// What pays or claims goes out by a SingleRequest (single_request.h),
// after `pay` (payment.h) when it has a price.
//
// Beside it lie: list_filler.h (rows of a list), sub_dialog.h (a dialog of this window), closing_tap.h
// (what closes wherever it is tapped), question.h (two answers with words of their own; else showQuestion),
// effects.h (what plays once and goes), widget_values.h (numbers, pictures and switches of widgets that may
// be missing), text_input.h (the tag of a text field is its longest text), red_dots.h, music_hold.h,
// sliding_panel.h, received_goods.h (goods that the player has received). Texts by key are in core/texts.h,
// countdowns in core/countdown.h. A failed request is told by showFailure(result); what is shown on the
// window itself may hold `this` in its answers.
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"
#include "ui/base_view.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/sub_dialog.h"
#include "ui/kit/widget_values.h"

class Window : public BaseView {
 public:
  bool init() override;  // modal and empty
  void close();          // the way out of every window; a second call does nothing

  bool isEmpty() const override { return !layout_ || layout_->children().empty(); }

  // Overriders call these first.
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;
  void onNetStateChange(int state) override;
  void onHandle(const FishMsg& message) override;

 protected:
  struct Style {
    std::string openingSound = "ui_on1.ogg";  // empty: none
    float pressScale = PressStyle{}.scale;
    double pressPause = PressStyle{}.pause;
    int sounds = 0;  // a SoundCategory: that of the side game it belongs to
  };
  Window() : Window(Style()) {}
  explicit Window(Style style);

  // The layout; replaces the one before. Null when there is none. As long as nothing is shown a tap closes
  // the window: there is no button that could.
  engine::Node* setLayout(const std::string& file);
  engine::Node* layout() const { return layout_.get(); }

  // The first request: called when the window is shown, and until `dataArrived` after every reconnection and
  // whenever answers were dropped. So two answers may come: the second replaces what the first has shown.
  virtual void askForData() {}
  void dataArrived() { hasData_ = true; }
  void dataOutdated() { hasData_ = false; }  // asks for it once more when the connection is back
  void bringUpToDate();                      // now, and as often as it takes: what is shown is old
  // The same, and for the player's goods: an answer was lost that would have changed them.
  void goodsOutdated();
  bool hasData() const { return hasData_; }
  // For a window that is nothing without its data: tells the failure,
  // and closes after the player has read it.
  void giveUp(int result);

  void onEnter() override;

 private:
  engine::Node* show(std::shared_ptr<engine::Node> layout);
  void askServer();
  void askAgain();

  std::string openingSound_;
  int sounds_;
  std::shared_ptr<engine::Node> layout_;
  bool hasData_ = false, isClosing_ = false, isCutOff_ = false;
  bool isKept_ = false;  // the request, for the next connection
};
