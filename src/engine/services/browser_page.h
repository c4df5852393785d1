// A web page in a browser without a window. Nothing but http and https is opened, also when the game asks for it.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/host.h"
#include "engine/owner.h"
#include "engine/services/browser.h"

namespace engine {

class BrowserPage : public WebPage, public Owner {
 public:
  explicit BrowserPage(std::string program) : program_(std::move(program)) {}

  void load(const std::string& address) override;
  void place(const Rect& window) override;
  void show(bool visible) override;
  FramePtr picture() const override { return picture_; }
  void touch(TouchEvent event, Vec2 place) override;
  void wheel(Vec2 place, Vec2 notches) override;
  void press(Key key, bool pressed) override;
  void type(const std::string& utf8) override;

 private:
  void listen(double seconds);
  void hear(const std::string& event, const Json& details);
  void begin(const Json& details);  // the browser is there
  void enter(const Json& details);  // a page, or a frame in it
  void judge(const Json&);          // a page that is whole
  void forgetEmptyPage();
  void take(const Json& details);  // a picture
  void openHere(const Json& details);
  void answer(const Json& details);
  void follow(const Json& details);
  void crash(const Json&) { fail(); }
  void open(const std::string& address);
  bool isForGame(const std::string& address) const;
  void end();
  void fail();
  void fit();
  Vec2 inPage(Vec2 place) const;
  struct Struck {
    std::string name;
    int number;
    std::string text;  // that it brings
  };
  static const std::map<Key, Struck>& keys();
  void strike(const Struck& key, bool pressed, int modifiers = 0);
  void copy(bool cuts);

  const std::string program_;
  std::unique_ptr<Browser> browser_;  // null: not started, or ended
  std::string address_;
  Rect area_;
  bool isReady_ = false;  // the browser hears commands
  bool isThere_ = false;  // a page has come
  FramePtr picture_;
  int taken_ = 0, shown_ = 0;  // pictures, by number: they may be ready in another order
  float zoom_ = 1;             // at which the page is shown
  bool hasKeyboard_ = false;
  bool shifts_ = false;  // a shift key is held
};

}  // namespace engine
