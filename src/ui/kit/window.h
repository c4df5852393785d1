// The ground that every pop-up window stands on: modal, in the middle of the screen, with one table for its
// buttons and one for the server's replies. A whole window is one source, pop_mail.cpp:
//
//   class PopMail : public Window {
//    public:
//     bool init() override {
//       if (!Window::init() || !setLayout("PopMail.csb")) return false;
//       buttons({
//           {"Image_MailX", kCloseSound, [this] { close(); }},
//           {"Image_Read", kPressSound, [this](engine::Widget& mail) { read(mail.tag()); }},
//       });
//       onSuccess<mtPtclMailList_resp>([this](const auto& mails) { show(mails); });
//       rows_.take(layout(), "ListView_Mails");
//       return true;
//     }
//
//    private:
//     void askForData() override { request(Request::mailList); }
//     void read(int mailId) { request(mtPtclReadMail_invoke{mailId}); }
//     void show(const mtPtclMailList_resp& mails) {
//       dataArrived();
//       rows_.fill(mails.ucNum, [mails](engine::Node& row, int i) {
//         widgets::setNumber(&row, "Text_Number", i + 1);
//         engine::setText(&row, "Text_Title", mails.items[i].pcType);
//       });
//     }
//
//     windows::OpenMark open_{windows::kPopMail};  // only if somebody asks whether it is open or has closed
//     ListFiller rows_;
//   };
//
//   std::shared_ptr<engine::Node> makePopMail() { return engine::make<PopMail>(); }
//
// Its name stands in core/scene/window_names.h, and in the windows.cpp of its folder
//
//   windows::add(windows::kPopMail, makePopMail);
//
// From then on everybody opens it with windows::open(windows::kPopMail).
//
// Beside it lie: list_filler.h (rows of a list), sub_dialog.h (a dialog of this window), question.h (two
// answers with words of their own; else showQuestion), effects.h (what plays once and goes), widget_values.h
// (numbers, pictures and switches of widgets that may be missing), text_input.h (the tag of a text field is
// its longest text), red_dots.h, music_hold.h, sliding_panel.h, received_goods.h (goods that the player has
// received). Texts by key are in core/texts.h, countdowns in core/countdown.h. A failed request is told by
// showFailure(result); what is shown on the window itself may hold `this` in its answers.
#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "ui/base_view.h"
#include "ui/kit/item_card.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/sub_dialog.h"
#include "ui/kit/widget_values.h"

class Window : public BaseView {
 public:
  static constexpr const char* kPressSound = "btn1.ogg";
  static constexpr const char* kCloseSound = "btn2.ogg";

  bool init() override;  // modal and empty
  void close();          // the way out of every window; a second call does nothing

  // Overriders call these first. All that most windows need of them stands in the tables below.
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;
  void onHandle(const FishMsg& message) override;
  void onNetStateChange(int state) override;

 protected:
  struct Style {
    std::string openingSound = "ui_on1.ogg";  // empty: none
    float pressScale = 0.95f;                 // of a widget while a finger is on it
    double pressPause = 0.25;                 // seconds after a press in which the next one is not accepted
  };
  Window() = default;
  explicit Window(Style style) : style_(std::move(style)) {}

  // The layout, by resource id or file name; replaces the one before. Null when there is none. As long as
  // nothing is shown a tap closes the window: there is no button that could.
  engine::Node* setLayout(int resourceId);
  engine::Node* setLayout(const std::string& file);
  engine::Node* layout() const { return layout_.get(); }

  // What a press on a widget of this name does, wherever it lies: in the layout, in a row of a list, in a
  // sub-dialog.
  class Action {
   public:
    // Without arguments, or with the widget.
    template <class F>
    requires(!std::is_same_v<F, Action>) Action(F f) {
      if constexpr (std::is_invocable_v<F&, engine::Widget&>)
        f_ = std::move(f);
      else
        f_ = [f = std::move(f)](engine::Widget&) mutable { f(); };
    }
    void operator()(engine::Widget& sender) const { f_(sender); }

   private:
    std::function<void(engine::Widget&)> f_;
  };
  struct Button {
    std::string name;
    std::string sound;  // empty: none
    Action action;
    bool isStill = false;  // keeps its size while pressed
  };
  void buttons(std::vector<Button> buttons);  // adds them
  // Pictures that describe an item as long as a finger rests on them. Their tag is the goods id.
  void itemPictures(std::initializer_list<std::string> names) { itemPictures_.insert(names); }

  // The first request: called when the window is shown, and after every reconnection until `dataArrived`. So
  // two answers may come: the second replaces what the first has shown.
  virtual void askForData() {}
  void dataArrived() { hasData_ = true; }
  bool hasData() const { return hasData_; }

  // Behind the wait layer, which goes with the first reply of the table or with the window.
  template <class Record>
  void request(int id, const Record& record) {
    isWaiting_ = true;
    SceneMgr::getInstance().sendAndWait(id, record);
  }
  template <class What>
  void request(const What& what) {
    isWaiting_ = true;
    SceneMgr::getInstance().sendAndWait(what);
  }

  // What the server says. `f` hears the record, on a reply after the wait layer has gone.
  template <class Record, class F>
  void onReply(int id, F f) {
    replies_[id] = {true, [f = std::move(f)](const Message& message) { f(message.as<Record>()); }};
  }
  template <class Record, class F>
  void onPush(int id, F f) {
    replies_[id] = {false, [f = std::move(f)](const Message& message) { f(message.as<Record>()); }};
  }
  template <HasId Record, class F>
  void onReply(F f) {
    onReply<Record>(Record::kId, std::move(f));
  }
  template <HasId Record, class F>
  void onPush(F f) {
    onPush<Record>(Record::kId, std::move(f));
  }
  // Only what has succeeded. `failed` hears any other result; without it the player is told.
  template <class Record, class F>
  void onSuccess(int id, F f, std::function<void(int result)> failed = {}) {
    onReply<Record>(id, [this, f = std::move(f), failed = std::move(failed)](const Record& reply) {
      if (reply.sResult == 1)
        f(reply);
      else if (failed)
        failed(reply.sResult);
      else
        showFailure(reply.sResult);
    });
  }
  template <HasId Record, std::invocable<const Record&> F>
  void onSuccess(F f, std::function<void(int result)> failed = {}) {
    onSuccess<Record>(Record::kId, std::move(f), std::move(failed));
  }
  // For a window that is nothing without its data: tells the failure, and closes after the player has read
  // it.
  void giveUp(int result);

  void onEnter() override;
  void onExit() override;

 private:
  struct Reply {
    bool endsWait = false;
    std::function<void(const Message&)> deal;
  };
  struct Pressed {
    std::weak_ptr<engine::Node> widget;
    float scaleX, scaleY;  // at rest
  };

  engine::Node* show(std::shared_ptr<engine::Node> layout);
  const Button* button(const std::string& name) const;
  void scale(engine::Widget& sender, engine::TouchEvent event);
  void press(engine::Widget& sender);
  void endWait();

  Style style_;
  std::shared_ptr<engine::Node> layout_;
  std::map<std::string, Button> buttons_;
  std::map<int, Reply> replies_;
  std::set<std::string> itemPictures_;
  std::vector<Pressed> pressed_;
  ItemCard itemCard_;
  bool hasData_ = false, isWaiting_ = false, isClosing_ = false;
};
