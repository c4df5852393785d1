// A place in the scene for a web page, which lies above everything drawn; it closes with the node. Where the host's
// browser has no window, the node shows its picture and passes on touches, the wheel, keys and typed text.
#pragma once

#include <memory>
#include <string>

#include "engine/host.h"
#include "engine/sprite.h"
#include "engine/widget.h"

namespace engine {

class WebView : public Widget {
 public:
  bool init() override;
  WebPage& page() { return *page_; }
  void load(const std::string& address) { page_->load(address); }
  void setVisible(bool visible) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  void onEnter() override;  // from here on place, size and visibility follow the node, parents included
  void onExit() override;

 private:
  void follow();
  void listen();
  bool isOnTop() const;

  std::shared_ptr<WebPage> page_;
  Sprite picture_;
};

}  // namespace engine
