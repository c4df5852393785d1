// A message box with two buttons that bear other words than "confirm" and "cancel". For these two there is
// showQuestion.
#pragma once

#include <functional>
#include <string>

#include "ui/pop_tips.h"

class BaseView;

struct Question {
  std::string text;
  std::function<void()> confirmed = {}, cancelled = {};  // after the box has closed
  PopTips::BtnType buttons = PopTips::kConfirmCancle;    // kConfirmClose: a closing mark is the second
  // Names of pictures; empty: as usual.
  std::string confirmWord = {}, cancelWord = {}, confirmButton = {}, cancelButton = {};
  std::function<void(PopTips&)> shown = {};  // to add something to the box
};
void ask(BaseView& view, const Question& question);
