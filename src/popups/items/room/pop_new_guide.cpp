// Shows a new player around in the fishing room: a character says what to do, a hand points there.
#include <iterator>

#include "core/session.h"
#include "core/texts.h"
#include "engine/skeleton.h"
#include "engine/touch.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/sub_dialog.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr double kComing = 0.35;  // seconds

void raiseCannon(Room& room) {
  room.onTouchPaoUpTips();
}

// He has seen everything.
void openAwardPool(Room& room) {
  room.showPopAwardPool();
  session().g_iNeedShowNewGuide = 0;
}

struct Guide {
  const char* text;
  bool hasHand;
  Vec2 hand;
  const char* offer = nullptr;  // of the room, which the player shall press; null: any touch will do
  void (*press)(Room& room) = nullptr;
  bool isFromAbove = false;  // the hand, where the player's own sums lie below the offer
};
constexpr Guide kGuides[] = {
    {"NEW_GUIDE_TIPS_1", true, {568, 360}},  // the first shot
    {"NEW_GUIDE_TIPS_2", true, {220, 340}, "Image_TipsPaoUp", raiseCannon},
    {"NEW_GUIDE_TIPS_3", false, {}},
    {"NEW_GUIDE_TIPS_4", true, {220, 440}, "Image_TipsLottery", openAwardPool, true},
};

// Where the finger touches an edge of the offer, and the hand hides none of it, wherever the room's layout has that; it
// may still be sliding in from the side. From above the finger ends short of the place itself.
Vec2 handPlace(const Guide& guide, Room& room) {
  const engine::Node* const offer = guide.offer ? room.view().find(guide.offer) : nullptr;
  if (!offer) return guide.hand;
  const float height = offer->size().height;
  return {guide.hand.x, offer->toDesign({0, guide.isFromAbove ? height / 2 : height / 8}).y};
}

// No window: touches go through it.
class PopNewGuide : public engine::Layer {
 public:
  bool init(int type);

 private:
  using Layer::init;
  void come(Vec2 cannon);
  bool touched(Vec2 point);
  void released(Vec2 point);

  windows::OpenMark open_{windows::kPopNewGuide};
  const Guide* guide_ = nullptr;
  Vec2 hand_;
  std::shared_ptr<engine::Node> layout_;
  bool isEnabled_ = false;
};

bool PopNewGuide::init(int type) {
  Room* const room = FishMgr::getInstance().room();
  layout_ = centredLayout("PopNewGuide.csb");
  if (!room || !layout_ || type < 0 || type >= static_cast<int>(std::size(kGuides))) return false;
  guide_ = &kGuides[type];
  hand_ = handPlace(*guide_, *room);
  add(layout_);
  engine::setText(layout_.get(), "Node_Npc/Text_Desc", texts::get(guide_->text));
  come(room->getPaoPosBySeatID(room->seats().own()));
  const bool isShot = type == 0;  // the water below hears it too
  engine::listen(*this, {.began = [this](const auto& touch) { return touched(touch.position); },
                         .ended = [this](const auto& touch) { released(touch.position); },
                         .swallows = !isShot});
  return true;
}

// The character slides in beside the player's cannon; then the hand points.
void PopNewGuide::come(Vec2 cannon) {
  const Vec2 place = cannon + Vec2{0, 130};
  if (engine::Node* const figure = layout_->find("Node_Npc")) {
    figure->setPosition(place - Vec2{300, 0});
    figure->run(act::moveTo(kComing, place));
  }
  isEnabled_ = !guide_->hasHand;
  auto* const hand = engine::find<engine::Skeleton>(layout_.get(), "ArmatureNode_touch");
  if (hand) hand->setVisible(false);
  if (!guide_->hasHand) return;
  if (hand && guide_->isFromAbove) hand->play("Animation1");
  if (hand) hand->setPosition(hand_);
  run(act::sequence({act::wait(kComing), act::call([this] {
                       engine::setVisible(layout_.get(), "ArmatureNode_touch", true);
                       isEnabled_ = true;
                     })}));
}

// From far away the hand leads the player to the right place.
bool PopNewGuide::touched(Vec2 point) {
  constexpr float kFar = 150;
  constexpr double kLeading = 0.5;
  engine::Node* const hand = layout_->find("ArmatureNode_touch");
  if (isEnabled_ && guide_->offer && hand && point.distance(hand_) > kFar) {
    hand->stopActions();
    hand->setPosition(point);
    hand->run(act::moveTo(kLeading, hand_));
  }
  return isEnabled_;
}

void PopNewGuide::released(Vec2 point) {
  constexpr float kNear = 70;
  if (guide_->offer && point.distance(hand_) >= kNear) return;
  const auto self = shared_from_this();
  removeSelf();
  if (Room* const room = FishMgr::getInstance().room(); room && guide_->press) guide_->press(*room);
}

}  // namespace

std::shared_ptr<engine::Node> makePopNewGuide(int type) {
  return engine::make<PopNewGuide>(type);
}
