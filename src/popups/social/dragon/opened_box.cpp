/*
 * Shows a box that shakes closed for a second, turns into its open picture, and then brings up the
 * goods on timers. The timers are started on the dialog's view, one for each item and one that
 * raises mayClose_. showOpenBox() lowers that flag before it opens the dialog, and until the timer
 * has raised it close() does nothing.
 */
#include "popups/social/dragon/opened_box.h"

#include <algorithm>

#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/skeleton.h"
#include "engine/timers.h"
#include "popups/social/dragon/box_socket.h"
#include "ui/kit/widget_values.h"
#include "ui/shake.h"

namespace act = engine::act;

namespace {

// `width`: from one to the next.
void loadOneGoods(engine::Node& view, const mtDragonBoxGoods& goods, engine::Vec2 place, float width) {
  constexpr float kScale = 1.6f, kLight = 0.75f, kDigits = 0.5f, kGap = 10, kBelow = 33;
  const auto picture = engine::make<engine::Image>();
  widgets::setPicture(picture.get(), FishData::getInstance().getPropPngName(goods.usType));
  picture->setPosition(place);
  picture->setScale(kScale);
  const auto light = engine::make<engine::Skeleton>("kaibaoxiang");
  light->setPositionPart({0.5f, 0.5f});
  light->setScale(kLight);
  for (const char* const chest : {"open", "closed"}) engine::setVisible(light.get(), chest, false);
  light->play("Animation1");
  picture->add(light);
  const auto count = engine::make<engine::NumberLabel>();
  count->setPicture("num_level_up_w.png", {22, 30}, '.');
  count->setText("/" + std::to_string(goods.uiNum));
  count->setScale(kDigits);
  // The digits are scaled by the picture and again by themselves, so the room is divided by both:
  // a width of 160 leaves 150 / 1.6 / 0.5 = 187.5.
  count->setWidest((width - kGap) / kScale / kDigits);
  count->setAnchor(0.5f, 0.5f);
  count->setPosition(picture->size().width / 2, picture->size().height / 2 - kBelow);
  picture->add(count);
  view.add(picture);
}

}  // namespace

void OpenedBox::showOpenBox(int box, std::span<const mtDragonBoxGoods> goods) {
  constexpr double kShake = 1, kShown = 2;  // seconds
  constexpr float kStrength = 2, kMiddle = 568, kHeight = 177, kWidth = 160;
  constexpr float kLongest = 960;  // from the first of them to the last
  if (!dragon_box::isBox(box)) return;
  if (dialog_.isOpen()) return dialog_.close();
  MusicMgr::getInstance().playSoundEffet("den_box_open.ogg");
  mayClose_ = false;
  engine::Node* const view = dialog_.open("DragonNestAotoOpenBox.csb", {.popIn = false, .dim = false});
  if (!view) return;
  if (engine::Node* const icon = view->find("Image_Icon")) {
    widgets::setPicture(icon, dragon_box::pictureOf(box, false));
    icon->run(act::sequence({Shake::create(kShake, kStrength), act::call([icon, box] {
                               widgets::setPicture(icon, dragon_box::pictureOf(box, true));
                             })}));
  }
  const auto count = static_cast<float>(goods.size());
  // Up to five items come 0.35 seconds apart; more of them share two seconds, so ten come 0.2
  // apart.
  const double step = goods.empty() ? 0 : std::min(0.35, 2.0 / count);
  // Seven items still stand 160 apart, nine get 960 / 8 = 120. The 1 keeps a single item or none
  // from giving a divisor of 0 or -1.
  const float width = std::min(kWidth, kLongest / std::max(count - 1, 1.0f));
  for (size_t i = 0; i < goods.size(); ++i) {
    const auto at = static_cast<float>(i);
    // The row is centred: three items stand at 408, 568 and 728.
    const engine::Vec2 place{kMiddle - (count - 1) * width / 2 + at * width, kHeight};
    // The item is copied, as the span may be gone when the timer fires.
    engine::once(*view, "goods " + std::to_string(i), kShake + step * at,
                 [view, item = goods[i], place, width] { loadOneGoods(*view, item, place, width); });
  }
  engine::once(*view, "may close", kShown, [this] { mayClose_ = true; });
}

void OpenedBox::close() {
  if (mayClose_) dialog_.close();
}
