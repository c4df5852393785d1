/*
 * Shows a row of received goods over an animated background, plays a sound and calls back when the
 * player closes it. create copies the goods and fills the fields before init, which reads them to
 * build everything at once; delays then let the parts appear one after another. A tap anywhere
 * closes the reward after the show has run, while the confirm button can do so earlier through
 * BaseView, which finds the reward by the button's user data. Both ways end in close.
 */
#include "ui/get_goods.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/layout.h"
#include "engine/sprite.h"
#include "engine/text.h"
#include "engine/touch.h"

namespace act = engine::act;

namespace {

// The background's movements and the sound.
struct Show {
  // `first` is played once, and `then` repeats from its end until the reward closes.
  const char *first, *then, *sound;
};
constexpr Show kReceivedShow{"Animation1", "Animation1_1", "get_goods.ogg"};
constexpr Show kRoomShow{"Animation2", "Animation2_1", "levelup.ogg"};

const Show& showOf(GetGoods::showGoodsType type) {
  return type == GetGoods::kOpenedInRoom ? kRoomShow : kReceivedShow;
}

// The row of goods, in the layout's points: closer together when they are many.
constexpr float kMiddle = 553, kDistance = 170, kLongestRow = 850;

// Centres the row on kMiddle. Three goods have two gaps of 170 and lie at 383, 553 and 723. Six
// fill the 850 exactly; with seven the distance would fall to about 142. A single one has no gap,
// and the check avoids the division by zero. `count` must be at least 1, since count - 1 would
// wrap around.
float placeOf(size_t index, size_t count) {
  const float gaps = static_cast<float>(count - 1);
  const float distance = gaps > 0 ? std::min(kDistance, kLongestRow / gaps) : 0;
  return kMiddle + distance * (static_cast<float>(index) - gaps / 2);
}

constexpr float kPicture = 1.3f;  // scale, to fill its medal
constexpr float kLabel = 116;     // the plate that "icon_fx" has for the number

// Rays of neighbours add up: full for a few, fainter the more there are.
void dimRays(engine::Node& light, size_t count) {
  constexpr size_t kBright = 3;
  // The divisor is at least 3, so up to three goods get 255 and the value always fits the byte.
  // Five get 765 / 5 = 153.
  const auto opacity = static_cast<std::uint8_t>(255 * kBright / std::max(count, kBright));
  for (const char* rays : {"rays", "rays_back", "glow"})
    if (engine::Node* node = light.find(rays)) node->setOpacity(opacity);
}

constexpr double kItemDelay = 0.08, kFirstItem = 0.25;

}  // namespace

std::shared_ptr<GetGoods> GetGoods::create(showGoodsType type, std::span<const mtGoodsVal> goods,
                                           std::function<void()> callback) {
  const auto reward = std::make_shared<GetGoods>();
  reward->type_ = type;
  // Goods beyond kMostGoods are left out. The rest are copied, so the caller's span needn't
  // outlast this call.
  const auto shown = goods.first(std::min(goods.size(), kMostGoods));
  reward->goods_.assign(shown.begin(), shown.end());
  reward->callback_ = std::move(callback);
  return reward->init() ? reward : nullptr;
}

bool GetGoods::init() {
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getCsbName("PopGetGoods.csb"));
  if (!layout_) return false;
  layout_->setAnchor(0.5f, 0.5f);
  layout_->setPosition(568, 320);
  add(layout_);
  // Taps before closable_ is set are swallowed without effect, so a hasty one doesn't end the
  // show.
  const auto closeByTap = [this](const engine::Touch&) {
    if (closable_) close();
  };
  engine::blockTouches(*this, {.began = [](const engine::Touch&) { return true; }, .ended = closeByTap});
  showBackground();
  showConfirm();
  for (size_t i = 0; i < goods_.size(); ++i) showItem(i);
  // Longer than the items need: with five goods the last starts at 0.57 seconds and is done at
  // 0.87, while taps count from 1.65 on.
  const double show = kItemDelay * static_cast<double>(goods_.size()) + kFirstItem + 1;
  run(act::sequence({act::wait(show), act::call([this] { closable_ = true; })}));
  MusicMgr::getInstance().playSoundEffet(showOf(type_).sound);
  return true;
}

// A layout without this node gives a reward without a moving background; the rest works as usual.
void GetGoods::showBackground() {
  auto* armature = layout_->find<engine::Skeleton>("ArmatureNodeBg");
  if (!armature) return;
  armature->onMovement([this](engine::Skeleton& shown, engine::Skeleton::Moment moment, const std::string&) {
    animationEvent(shown, moment);
  });
  armature->play(showOf(type_).first, engine::Skeleton::Loop::once);
}

void GetGoods::animationEvent(engine::Skeleton& armature, engine::Skeleton::Moment moment) {
  if (moment == engine::Skeleton::Moment::ended)
    armature.play(showOf(type_).then, engine::Skeleton::Loop::forever);
}

// Comes up with the background and can be pressed from then on.
void GetGoods::showConfirm() {
  auto* button = layout_->find<engine::Widget>("getgoods_confirm");
  if (!button) return;
  // BaseView::answerDialog reads this to find the reward to close. It is weak because the button
  // is a descendant of the reward, and a strong pointer would keep both alive for good.
  button->user = engine::weak(this);
  button->setTouchable(false);
  button->setOpacity(0);
  const auto allow = [](engine::Node& node) { static_cast<engine::Widget&>(node).setTouchable(true); };
  button->run(act::sequence({act::wait(0.08), act::fadeIn(0.41), act::callWith(allow)}));
}

void GetGoods::showItem(size_t index) {
  const mtGoodsVal& goods = goods_[index];
  const auto item = std::make_shared<engine::Node>();
  item->setPosition(placeOf(index, goods_.size()), 302);
  // Invisible until its turn comes: item 0 starts to grow after 0.25 seconds, item 3 after 0.49.
  // It overshoots to 1.12 and settles at 0.8.
  item->setScale(0);

  const auto glow = engine::make<engine::Skeleton>("icon_fx");
  glow->play("Animation1");
  dimRays(*glow, goods_.size());
  item->add(glow);
  const auto picture = std::make_shared<engine::Sprite>();
  picture->setPicture(FishData::getInstance().getPropPngName(goods.usType));
  picture->setScale(kPicture);
  item->add(picture);
  const auto count = std::make_shared<engine::NumberLabel>();
  count->setPicture(ResourceMgr::getInstance().getTexSprName("num_get_goods.png"), {18, 28}, '0');
  count->setText(std::to_string(goods.uiNum));
  count->setPosition(0, -45);
  count->setWidest(kLabel);
  item->add(count);

  layout_->add(item);
  item->run(act::sequence({act::wait(kItemDelay * static_cast<double>(index) + kFirstItem),
                           act::scaleTo(0.15, 1.12f), act::scaleTo(0.15, 0.8f)}));
}

void GetGoods::close() {
  // The callback is taken out before it is called, so a second close, even from within the
  // callback, can't call it again. It runs while the reward is still in place.
  if (const auto callback = std::exchange(callback_, nullptr)) callback();
  stopActions();
  // Comes last, as leaving the parent may destroy this object.
  removeSelf();
}
