// A message box with two buttons that bear other words than "confirm" and "cancel". For these two there is
// showQuestion.
#pragma once

#include <functional>
#include <string>

class BaseView;

struct Question {
  std::string text;
  std::function<void()> confirmed = {}, cancelled = {};  // after the box has closed
  // Names of pictures; empty: as usual.
  std::string confirmWord = {}, cancelWord = {}, confirmButton = {}, cancelButton = {};
};
void ask(BaseView& view, const Question& question);
