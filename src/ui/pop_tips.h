// The message box: one text and up to three buttons. Usually shown by BaseView::showTips.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/node.h"

class PopTips : public engine::Layer {
 public:
  enum BtnType : int { kConfirm = 0, kConfirmClose = 1, kConfirmCancle = 2, kUpdateCancle = 3 };
  using Callback = std::function<void(PopTips&)>;

  static std::shared_ptr<PopTips> create(const std::string& text, BtnType btnType);
  virtual bool init(const std::string& text, BtnType btnType);

  // A button without a callback does nothing, and nothing closes the box but its callbacks: most end with
  // BaseView::runPopOutAction(tips). When the layout has no button, a tap refuses what nobody could read; it
  // confirms only when that is the one thing to do.
  Callback cancelCallback, confirmCallback, closeCallback;

  // The buttons' own pictures, and the pictures of the words on them.
  void setConfirmBtnPng(const std::string& picture);
  void setCancleBtnPng(const std::string& picture);
  void setConfirmBtnWord(const std::string& picture);
  void setCancleBtnWord(const std::string& picture);

 protected:
  void onEnter() override;

 private:
  using Node::init;
  void showText(const std::string& text);
  void takeButtons();
  void tappedWithoutButtons();

  std::shared_ptr<engine::Node> layout_ = std::make_shared<engine::Node>();
};
