/*
 * Shows three card nodes out of a ring of four or five cards and turns the ring by moving the
 * nodes between three places. A touch becomes either a turn or a press on the centre card, which
 * leads to a room or a window. places_ tells where each node stands and current_ which card is in
 * the centre; both change at the start of a turn, while the node that wraps round gets its new
 * content at the end. initRoomItems() must come first, and touches count only after
 * brushRoomItems().
 */
#include "hall/main/room_strip.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/named_nodes.h"
#include "engine/skeleton.h"
#include "engine/text.h"
#include "hall/main/room_cards.h"

namespace act = engine::act;

namespace {

constexpr engine::Vec2 kPlaces[] = {{125, 140}, {425, 140}, {725, 140}};
constexpr int kLeft = 0, kCentre = 1, kRight = 2;
constexpr double kMoveTime = 0.25;
constexpr float kSwipe = 50;  // what a finger must move to turn the strip

constexpr const char* kArmatures[room_cards::kKinds] = {"dating_a", "dating_d", "dating_b", "dating_e",
                                                        "dating_c"};
constexpr const char* kArmature = "ArmatureItem";
constexpr const char* kStrip = "Panel_Layout";
constexpr const char* kCard = "Image_touch_item";
constexpr const char* kDesks = "Image_select_room";
constexpr const char* kSeaMap = "Image_SeaMapMb";
constexpr const char* kCardImages[] = {kCard, kDesks, kSeaMap};

bool isCardImage(const engine::Node& node) {
  return std::ranges::find(kCardImages, node.name()) != std::end(kCardImages);
}

float scaleAt(int place) {
  const float whole = CppCallJava::getUiTag() == 1 ? 1.0f : 0.85f;
  return place == kCentre ? whole : whole * 0.8f;
}

engine::Color colorAt(int place) {
  return place == kCentre ? engine::Color{255, 255, 255} : engine::Color{150, 150, 150};
}

void setY(engine::Node* node, float y) {
  if (node) node->setPosition(node->position().x, y);
}

void showArmature(engine::Node& card, int kind) {
  engine::Node* holder = card.find("Node_armature");
  if (!holder) return;
  // A node shows different kinds in turn, so the skeleton of the last one must go first, or they
  // would pile up under the same name.
  if (engine::Node* before = holder->child(kArmature)) before->removeSelf();
  const auto armature = engine::make<engine::Skeleton>(kArmatures[kind]);
  armature->setName(kArmature);
  holder->add(armature);
}

// The cannon that the room asks for, with a lock when the player's is weaker.
void showGunLimit(engine::Node& card, int kind) {
  const int tag = CppCallJava::getUiTag();
  if (tag == 0 || tag == 5) {
    const bool isLow = kind == room_cards::kSeaCave;  // makes room for the sea map's button
    setY(card.find("Node_pao"), isLow ? -22 : 22);
    setY(card.find("Sprite_unlock_lock"), isLow ? -44 : 0);
  }
  const UserData& user = UserData::getInstance();
  // A room without a least level counts as level 1, so that the table is not asked for level 0.
  const int least = std::max<int>(1, user.getRoomInfoByRoomId(room_cards::roomOf(kind)).ucGunLevelMin);
  const int multiple = room_cards::gunMultiple(least);
  engine::setVisible(&card, "Node_pao", kind != room_cards::kPrix);
  engine::setText(&card, "AtlasLabel_paonum", std::to_string(multiple));
  // The multiples are compared, not the levels, so the lock agrees with the number on the card.
  engine::setVisible(&card, "Sprite_unlock_lock", room_cards::gunMultiple(user.gunLevel) < multiple);
}

}  // namespace

RoomStrip::RoomStrip(BaseView& view) : view_(view) {
  view.buttons({{"Image_quick_start", BaseView::kPressSound, [this] { quickStart(); }}});
}

void RoomStrip::setVisible(bool visible) {
  if (layout_) layout_->setVisible(visible);
}

void RoomStrip::initRoomItems() {
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getCsbName("GameMainMid.csb"));
  if (!layout_) return;
  view_.add(layout_, -1);
  const auto listen = [this](engine::Widget* widget) {
    if (!widget) return;
    widget->onTouch([this](engine::Widget& sender, const engine::WidgetEvent& event) {
      onTouchLayout(sender, event.number);
    });
  };
  if (auto* strip = layout_->find<engine::Widget>(kStrip)) {
    strip->setVisible(true);
    strip->setPosition(engine::kDesign.width / 2, strip->position().y);
    listen(strip);
  }
  // The layout owns the nodes and the strip holds them weakly, so each use has to lock them first.
  // At the start node i stands in place i.
  for (int i = 0; i < 3; ++i) {
    engine::Node* node = layout_->find(std::string(kStrip) + "/Node_" + std::to_string(i));
    nodes_[i] = engine::weak(node);
    places_[i] = i;
    for (const char* image : kCardImages)
      if (node) listen(node->find<engine::Widget>(image));
  }
  showCards();
}

// Only the first call with loaded cards fills them anew; later ones leave the strip as the player
// has turned it.
void RoomStrip::brushRoomItems() {
  if (ready_ || nodes_[0].expired()) return;
  ready_ = true;
  showCards();
}

void RoomStrip::showCards() {
  count_ = room_cards::count();
  current_ = room_cards::firstIndex(count_);
  // This relies on node i still standing in place i, which holds because no touch turns the strip
  // before ready_. The index may be -1 or count_; kindAt() wraps it.
  for (int i = 0; i < 3; ++i) updateItemInfo(i, current_ - 1 + i);
  updateItemAni();
}

void RoomStrip::updateItemInfo(int node, int listIndex) {
  const auto card = nodes_[node].lock();
  if (!card) return;
  const int kind = room_cards::kindAt(listIndex, count_), place = places_[node];
  // The tag keeps the kind for updateLimits() and updateRoom28LastTime(), so it must be set before
  // the time is written below.
  card->setTag(kind);
  card->setPosition(kPlaces[place]);
  card->setScale(scaleAt(place));
  card->setColor(colorAt(place));
  showArmature(*card, kind);
  showGunLimit(*card, kind);
  engine::setVisible(card.get(), kDesks, kind == room_cards::kDeskChoice);
  engine::setVisible(card.get(), kSeaMap, kind == room_cards::kSeaCave && CppCallJava::getUiTag() != 1);
  engine::setVisible(card.get(), "Image_TimerBg", kind == room_cards::kSeaCave);
  updateRoom28LastTime();
}

// Only the centre card moves and takes touches on its images. It must run after a card is
// refilled, as that brings a new skeleton.
void RoomStrip::updateItemAni() {
  for (int i = 0; i < 3; ++i) {
    const auto card = nodes_[i].lock();
    if (!card) continue;
    const bool isCentre = places_[i] == kCentre;
    if (auto* armature = card->find<engine::Skeleton>(kArmature))
      isCentre ? static_cast<void>(armature->play("Animation1")) : armature->pause();
    for (const char* name : kCardImages)
      if (auto* image = card->find<engine::Widget>(name)) image->setTouchable(isCentre);
  }
}

void RoomStrip::updateLimits() {
  for (const auto& node : nodes_)
    if (const auto card = node.lock()) showGunLimit(*card, card->tag());
}

// A negative rest counts as none. 3725 seconds give 1 hour, 2 minutes and 5 seconds.
void RoomStrip::updateRoom28LastTime() {
  const int left = std::max(0, UserData::getInstance().room28Seconds);
  const int hours = left / 3600, minutes = left % 3600 / 60, seconds = left % 60;
  for (const auto& node : nodes_) {
    const auto card = node.lock();
    if (!card || card->tag() != room_cards::kSeaCave) continue;
    if (CppCallJava::getUiTag() == 1)
      engine::setText(card.get(), "NumTimer", formatText("%02d/%02d/%02d", hours, minutes, seconds));
    else
      engine::setText(card.get(), "Text_Timer", texts::get("ROOM_LEFT_TIME", hours, minutes, seconds));
  }
}

void RoomStrip::onTouchLayout(engine::Widget& sender, int event) {
  if (!ready_) return;
  // The image shrinks under the finger and regains its size on whatever event ends the touch, not
  // just on a release over it.
  if (isCardImage(sender) && event != engine::kMoved) sender.setScale(event == engine::kBegan ? 0.9f : 1);
  if (event == engine::kBegan) touchMoved_ = false;
  if (event == engine::kMoved) swipe(sender);
  if (event == engine::kEnded) released(sender);
}

// Exactly 50 is not yet a swipe. touchMoved_ stays set until the next touch begins, so the release
// after a swipe neither enters a room nor turns the strip once more.
void RoomStrip::swipe(const engine::Widget& sender) {
  if (moving_ || (sender.name() != kStrip && sender.name() != kCard)) return;
  const float way = sender.touchNow().x - sender.touchStart().x;
  if (way <= kSwipe && way >= -kSwipe) return;
  touchMoved_ = true;
  onTouchMove(way > 0);
}

void RoomStrip::released(const engine::Widget& sender) {
  constexpr float kLeftOfCards = 368, kRightOfCards = 768;
  if (isCardImage(sender)) MusicMgr::getInstance().playSoundEffet("btn1.ogg");
  if (sender.name() == kCard) {
    onTouchLayoutItem();
  } else if (sender.name() == kDesks) {
    UserData::getInstance().lastRoomCard = current_;
    windows::open(windows::kPopSelectRoom);
  } else if (sender.name() == kSeaMap) {
    // The two extra buttons act even while the cards move; the card itself and the strip's sides
    // do not.
    windows::open(windows::kPopSeaMap);
  } else if (!moving_ && !touchMoved_) {
    const float start = sender.touchStart().x;
    if (start < kLeftOfCards) onTouchMove(true);
    if (start > kRightOfCards) onTouchMove(false);
  }
}

// Adding 2 modulo 3 is one step to the left, and adding count_ - 1 is one card back: with five
// cards, 0 becomes 4. Going right, the node from the right place wraps to the left one, and that
// node is passed on as the card to refill.
void RoomStrip::onTouchMove(bool toRight) {
  moving_ = true;
  for (int& place : places_) place = (place + (toRight ? 1 : 2)) % 3;
  current_ = (current_ + (toRight ? count_ - 1 : 1)) % count_;
  MusicMgr::getInstance().playSoundEffet("scene_shift.ogg");
  onMovingItem(static_cast<int>(std::ranges::find(places_, toRight ? kLeft : kRight) - places_.begin()));
}

// The card that leaves on one side is filled anew and comes back on the other, unseen on its way.
void RoomStrip::onMovingItem(int wrapped) {
  for (int i = 0; i < 3; ++i) {
    const auto card = nodes_[i].lock();
    if (!card) continue;
    const int place = places_[i];
    card->setVisible(i != wrapped);
    card->run(act::together({act::moveTo(kMoveTime, kPlaces[place]), act::scaleTo(kMoveTime, scaleAt(place)),
                             act::tintTo(kMoveTime, colorAt(place))}));
  }
  // One callback, after the same time as the moves, ends the turn for all three cards. Until then
  // moving_ holds off further turns.
  if (const auto last = nodes_.back().lock())
    last->run(act::sequence({act::wait(kMoveTime), act::call([this, wrapped] { onUpdateItem(wrapped); })}));
}

void RoomStrip::onUpdateItem(int wrapped) {
  // The place gives the neighbour: left is current_ - 1, right is current_ + 1. The card is filled
  // while still hidden, so the change is not seen.
  updateItemInfo(wrapped, current_ + places_[wrapped] - kCentre);
  if (const auto card = nodes_[wrapped].lock()) card->setVisible(true);
  updateItemAni();
  moving_ = false;
}

// The prix card opens its window without any check here; the other kinds are entered only if there
// is no refusal.
void RoomStrip::onTouchLayoutItem() {
  if (moving_ || touchMoved_) return;
  const int kind = room_cards::kindAt(current_, count_);
  if (kind == room_cards::kPrix)
    windows::open(windows::kPopPrix);
  else if (!room_entry::refuse(view_, room_cards::refusal(kind)))
    enter(kind);
}

// The choice doesn't depend on the card in the centre, and bestKind() has already checked the
// limits, so no refusal is looked for before entering.
void RoomStrip::quickStart() {
  const int kind = room_cards::bestKind();
  if (kind != room_cards::kNoKind)
    enter(kind);
  else
    room_entry::refuse(view_, room_cards::lowestRefusal());
}

void RoomStrip::enter(int kind) {
  // The reverse of kindAt(): with four cards kDeskChoice is stored as 2 - 5 + 4 = 1.
  UserData::getInstance().lastRoomCard = kind - room_cards::kKinds + room_cards::count();
  SceneMgr::getInstance().enterRoom(room_cards::roomOf(kind));
}
