#include "ui/kit/question.h"

#include "ui/base_view.h"

void ask(BaseView& view, const Question& question) {
  const auto tips = view.showTips(question.text, question.buttons);
  tips->confirmCallback = BaseView::closing(question.confirmed);
  tips->cancelCallback = tips->closeCallback = BaseView::closing(question.cancelled);
  if (!question.confirmWord.empty()) tips->setConfirmBtnWord(question.confirmWord);
  if (!question.cancelWord.empty()) tips->setCancleBtnWord(question.cancelWord);
  if (!question.confirmButton.empty()) tips->setConfirmBtnPng(question.confirmButton);
  if (!question.cancelButton.empty()) tips->setCancleBtnPng(question.cancelButton);
  if (question.shown) question.shown(*tips);
}
