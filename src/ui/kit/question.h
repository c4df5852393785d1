// A message box with two buttons that bear other words than "confirm" and "cancel". For these two there is
// showQuestion.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/pop_tips.h"

class BaseView;

struct Question {
  std::string text;
  std::function<void()> confirmed = {}, cancelled = {};  // after the box has closed
  PopTips::BtnType buttons = PopTips::kConfirmCancle;    // kConfirmClose: a closing mark is the second
  // Names of pictures; empty: as usual.
  std::string confirmWord = {}, cancelWord = {}, confirmButton = {}, cancelButton = {};
  // "Don't ask again": the name of its check box, and who hears each change. Without a name there is none.
  std::string nextTips = {};
  std::function<void(bool isTicked)> nextTipsTicked = {};
};
std::weak_ptr<PopTips> ask(BaseView& view, const Question& question);
