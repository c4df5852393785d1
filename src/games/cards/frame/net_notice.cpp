#include "games/cards/frame/net_notice.h"

#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "engine/timers.h"

namespace act = engine::act;

namespace {

constexpr char kNoAnswer[] = "schedule_net_error";
constexpr int kLabel = 101;

const char* textOf(eNetErrorNotice notice) {
  switch (notice) {
    case eNetErrorNotice::callError:
      return "DDZ_CALL_ERROT_NOTICE";
    case eNetErrorNotice::cardOutError:
      return "DDZ_CARDOUT_ERROT_NOTICE";
    default:
      return "DDZ_NET_ERROR_NOTICE";
  }
}

}  // namespace

engine::Node* NetNotice::background() const {
  return engine::find(game_.layout(), background_);
}

void NetNotice::watch() {
  constexpr double kPatience = 3;
  engine::once(game_, kNoAnswer, kPatience, [this] { showNetError(eNetErrorNotice::netError); });
}

void NetNotice::arrived() {
  engine::cancel(game_, kNoAnswer);
  engine::Node* const node = background();
  if (!node) return;
  node->stopActions();
  if (engine::Node* const label = node->child(kLabel)) label->removeSelf();
  node->setVisible(false);
}

void NetNotice::showNetError(eNetErrorNotice notice) {
  constexpr float kFont = 28, kBesides = 20, kAbove = 10;
  constexpr double kFadeIn = 0.2, kStays = 2.5, kFadeOut = 0.8;
  engine::Node* const node = background();
  if (!node) return;
  arrived();
  const auto label = engine::make<engine::Text>(texts::get(textOf(notice)), kFont);
  label->setTag(kLabel);
  const engine::Size size = label->size();
  node->setSize({size.width + kBesides, size.height + kAbove});
  label->setPosition({node->size().width / 2, node->size().height / 2});
  node->add(label, 1);
  node->setVisible(true);
  node->setOpacity(0);
  if (notice == eNetErrorNotice::netError)
    node->run(act::fadeIn(kFadeIn));
  else
    node->run(act::sequence({act::fadeIn(kFadeIn), act::wait(kStays), act::fadeOut(kFadeOut), act::hide()}));
}
