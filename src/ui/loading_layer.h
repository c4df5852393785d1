// The loading screen of a scene: asks its delegate every frame how far the work is,
// and closes at 100 percent.
#pragma once

#include <memory>
#include <string>

#include "ui/base_view.h"
#include "ui/loading_delegate.h"

class LoadingLayer : public BaseView {
 public:
  // `resGroup`, a ResModule, chooses the logo. Null when there is no such layout.
  static std::shared_ptr<LoadingLayer> create(const std::string& layoutFile, int resGroup);
  virtual bool init(const std::string& layoutFile, int resGroup);

  void setDelegate(LoadingDelegate* delegate);  // let go of when this layer has left
  void setLoadDesc(const std::string& text);
  void setLoadDescInfo();  // shows another of the loading tips
  void hideLoadbar();      // leaves a plain background

 protected:
  void onEnter() override;
  void onExit() override;

 private:
  using BaseView::init;
  void showLogo(int resGroup);
  void showEdition(int resGroup);
  void update();
  void startTask();
  void showProgress(int percent);
  LoadingDelegate* delegate() const;

  std::shared_ptr<engine::Node> layout_;
  std::weak_ptr<LoadingDelegate*> delegate_;
  bool guardPassed_ = false, started_ = false;
};
