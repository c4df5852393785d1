#include "ui/kit/question.h"

#include "core/resource_mgr.h"
#include "core/texts.h"
#include "engine/widgets.h"
#include "ui/base_view.h"

namespace {

void addNextTips(PopTips& tips, const Question& question) {
  constexpr engine::Vec2 kBox{766, 264}, kWords{-3, 21};
  constexpr engine::Color kBrown{205, 68, 0};
  ResourceMgr& pictures = ResourceMgr::getInstance();
  const auto check = engine::make<engine::CheckBox>(pictures.getTexSprName("fsmelt_gou_bg.png"),
                                                    pictures.getTexSprName("fsmelt_gou.png"));
  if (!check) return;
  check->setName(question.nextTips);
  check->setPosition(kBox);
  check->onEvent([ticked = question.nextTipsTicked](engine::Widget&, const engine::WidgetEvent& event) {
    ticked(event.number == engine::kCheckedOn);
  });
  const auto words = engine::make<engine::Text>(texts::get("SKILL_NEXT_NO_TIPS"), 18.0f);
  words->setTextColor(kBrown);
  words->setAnchor(1, 0.5f);
  words->setPosition(kWords);
  check->add(words);
  tips.add(check);
}

}  // namespace

std::weak_ptr<PopTips> ask(BaseView& view, const Question& question) {
  const auto tips = view.showTips(question.text, question.buttons);
  tips->confirmCallback = BaseView::closing(question.confirmed);
  tips->cancelCallback = tips->closeCallback = BaseView::closing(question.cancelled);
  if (!question.confirmWord.empty()) tips->setConfirmBtnWord(question.confirmWord);
  if (!question.cancelWord.empty()) tips->setCancleBtnWord(question.cancelWord);
  if (!question.confirmButton.empty()) tips->setConfirmBtnPng(question.confirmButton);
  if (!question.cancelButton.empty()) tips->setCancleBtnPng(question.cancelButton);
  if (!question.nextTips.empty()) addNextTips(*tips, question);
  return tips;
}
