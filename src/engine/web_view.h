// A place in the scene for a web page, which the host shows above everything drawn; it closes with the node.
#pragma once

#include <memory>
#include <string>

#include "engine/host.h"
#include "engine/widget.h"

namespace engine {

class WebView : public Widget {
 public:
  bool init() override;
  WebPage& page() { return *page_; }
  void load(const std::string& address) { page_->load(address); }
  void setVisible(bool visible) override;

 protected:
  void onEnter() override;  // from here on place, size and visibility follow the node, parents included
  void onExit() override;

 private:
  void follow();
  std::shared_ptr<WebPage> page_;
};

}  // namespace engine
