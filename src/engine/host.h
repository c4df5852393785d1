// What the machine around the game gives: life cycle, protected bytes, the screen, web pages.
// Tests install a host that records and answers.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/geometry.h"
#include "engine/picture.h"
#include "engine/touch.h"
#include "engine/widget.h"

namespace engine {

// A web page above everything drawn. The layer passes place, size and visibility of its node on to it. Places are
// in window points, origin top left.
class WebPage {
 public:
  virtual ~WebPage() = default;
  virtual void load(const std::string& address) = 0;
  virtual void place(const Rect& window) = 0;
  virtual void show(bool visible) = 0;

  // Of a browser without a window: the node shows its picture and tells it what is done there. A host that shows
  // the page itself needs none of them.
  virtual FramePtr picture() const { return nullptr; }  // null: there is none yet, or the page has failed
  virtual void touch(TouchEvent /*event*/, Vec2 /*place*/) {}
  virtual void wheel(Vec2 /*place*/, Vec2 /*notches*/) {}
  virtual void press(Key /*key*/, bool /*pressed*/) {}
  virtual void type(const std::string& /*utf8*/) {}

  std::string scriptScheme;  // addresses of this scheme go to onScript and load nothing
  std::function<void(const std::string& address)> onFailed, onScript;
};

class Host {
 public:
  virtual ~Host() = default;
  // Protects a block so that only this installation can open it again;
  // nothing when it was changed or is foreign.
  virtual std::string seal(const std::string& bytes) = 0;
  virtual std::optional<std::string> open(const std::string& sealed) = 0;
  virtual void keepScreenOn(bool on) = 0;
  virtual void showKeyboard(bool shown, const Rect& field) = 0;  // in window points, like the place of a page
  virtual std::shared_ptr<WebPage> makeWebPage() = 0;
};

Host& host();                              // the desktop's unless another was set
void setHost(std::unique_ptr<Host> host);  // null: a fresh one of the desktop

}  // namespace engine
