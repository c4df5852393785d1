/*
 * Runs a timer from a request to the next sign of the server and shows a notice when it runs out
 * or a step is refused. The layout owns the notice and only a weak pointer is kept here, so one
 * that has removed itself needs no clearing.
 */
#include "games/cards/frame/net_notice.h"

#include "core/texts.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr char kNoAnswer[] = "schedule_net_error";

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

// As large as its text.
std::shared_ptr<engine::Sprite> addNotice(engine::Node& table, const NetNotice::Place& place,
                                          const std::string& text) {
  constexpr float kFont = 28, kBesides = 20, kAbove = 10;
  constexpr int kAboveTable = 20;
  auto notice = effects::addPicture(table, place.at, "ddz_text_bg.png");
  const auto label = engine::make<engine::Text>(text, kFont);
  label->setBox({place.width, 0});
  label->setAlign(engine::Align::middle);
  const engine::Size size{label->size().width + kBesides, label->size().height + kAbove};
  label->setPosition(size.width / 2, size.height / 2);
  notice->setName("net notice");
  notice->setZ(kAboveTable);
  notice->setNineSlice(true);
  notice->setSize(size);
  // Without this the fades would change the background but not the label in it.
  notice->setPassesOpacity(true);
  notice->add(label);
  return notice;
}

}  // namespace

// The timer goes by name, so arrived can cancel it from elsewhere.
void NetNotice::watch() {
  constexpr double kPatience = 3;
  engine::once(game_, kNoAnswer, kPatience, [this] { showNetError(eNetErrorNotice::netError); });
}

void NetNotice::arrived() {
  engine::cancel(game_, kNoAnswer);
  if (const auto shown = shown_.lock()) shown->removeSelf();
}

void NetNotice::showNetError(eNetErrorNotice notice) {
  constexpr double kFadeIn = 0.2, kStays = 2.5, kFadeOut = 0.8;
  if (!game_.layout()) return;
  // Takes down the notice before, so two never overlap, and stops the timer, so a refusal isn't
  // followed by a network error for the same request.
  arrived();
  const auto shown = addNotice(*game_.layout(), place_, texts::get(textOf(notice)));
  shown->setOpacity(0);
  // This one has no end of its own; arrived or the next notice removes it.
  if (notice == eNetErrorNotice::netError)
    shown->run(act::fadeIn(kFadeIn));
  else
    shown->run(
        act::sequence({act::fadeIn(kFadeIn), act::wait(kStays), act::fadeOut(kFadeOut), act::removeSelf()}));
  shown_ = shown;
}
