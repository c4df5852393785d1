/*
 * Carries each touch from its beginning to its end or cancellation. A beginning touch is offered
 * to the pads on nodes, topmost first, and then, unless one of them keeps it, to the ranked
 * listeners; each that takes it gets a claim on the finger, and later news goes to claims alone.
 * Handlers may stop listeners, cancel touches or begin new ones while a loop runs. Loops therefore
 * walk copies, and the flags of a claim tell whether it may still be called.
 */
#include "engine/touch.h"

#include <algorithm>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "engine/event.h"
#include "engine/graph/loop.h"
#include "engine/graph/touch_places.h"
#include "engine/lasting.h"
#include "engine/subscribers.h"

namespace engine {
namespace {

using Listener = std::shared_ptr<const TouchListener>;

struct RankedListener {
  int rank;
  Listener listener;
};

// One that took the beginning of a touch and hears of it until its end.
struct Claim {
  // Tested before the owner pointer is followed. It also tells a dead owner from a new one at the
  // same address.
  std::weak_ptr<LifeMark> life;
  const Owner* owner;
  Listener listener;
  bool isRanked = false;
  bool telling = false;   // its handler runs
  bool toCancel = false;  // after the handler
  bool over = false;

  bool belongsTo(const Owner& other) const { return owner == &other && !life.expired(); }
  // The branch itself counts as lying in it; an owner that is no node never does.
  bool liesIn(const Node& branch) const {
    if (life.expired()) return false;
    const Node* node = dynamic_cast<const Node*>(owner);
    while (node && node != &branch) node = node->parent();
    return node;
  }
};
using Claims = std::vector<std::shared_ptr<Claim>>;

struct Finger {
  Touch touch;
  Claims claims;
};

struct Touches {
  // Shared, so that a handler can end a touch in use, and so that comparing pointers tells it from
  // a later touch with the same id.
  std::map<int, std::shared_ptr<Finger>> down;
  Subscribers<RankedListener> ranked;
};

Touches& all() {
  return lasting<Touches>();
}

std::shared_ptr<Finger> findFinger(int id) {
  const auto found = all().down.find(id);
  return found == all().down.end() ? nullptr : found->second;
}

void cancel(const Finger& finger, Claim& claim) {
  if (claim.over) return;
  if (claim.telling) {
    claim.toCancel = true;
    return;
  }
  // Set before the handler runs, so a cancel from inside it returns at the first line.
  claim.over = true;
  if (claim.listener->cancelled && !claim.life.expired()) claim.listener->cancelled(finger.touch);
}

// Runs a handler of the claim; what it did to itself meanwhile is cancelled afterwards.
template <class Handler>
void tell(const Finger& finger, Claim& claim, Handler handler) {
  claim.telling = true;
  handler();
  claim.telling = false;
  if (claim.toCancel) cancel(finger, claim);
}

// True when the listener takes the touch.
bool offer(Finger& finger, const Owner& owner, const Listener& listener, bool isRanked = false) {
  if (!listener->began) return false;
  const auto claim = std::make_shared<Claim>(Claim{owner.life(), &owner, listener, isRanked});
  // Stored before the handler runs, so that stopListening called inside it finds the claim. If the
  // handler then returns true, cancelled follows at once, yet the touch still counts as taken.
  finger.claims.push_back(claim);
  bool isTaken = false;
  tell(finger, *claim, [&] {
    isTaken = listener->began(finger.touch);
    // Set inside the handler, before tell looks at toCancel: a listener that refused hears no
    // cancelled.
    if (!isTaken) claim->over = true;
  });
  return isTaken;
}

// True when one of the nodes keeps the touch from what lies below.
bool offerToNodes(const std::shared_ptr<Finger>& finger) {
  const Vec2 point = finger->touch.position;
  for (const auto& [weakNode, pad] : TouchPlaces::inOrder()) {
    const auto node = weakNode.lock();
    // An earlier handler ended this touch or began another with its id; true keeps the ranked
    // listeners from being asked too.
    if (findFinger(finger->touch.finger) != finger) return true;
    if (!node || !TouchPlaces::isAsked(*node, pad, point)) continue;
    // Points at the listener but shares ownership of the whole pad, which thus outlives its
    // replacement during a handler.
    const Listener listener(pad, &pad->listener);
    if (pad->area == TouchArea::blocked) {
      // A hidden blocker is not told, but still ends the search, as does one whose listener
      // refuses.
      if (node->isShown()) offer(*finger, *node, listener);
      return true;
    }
    if (offer(*finger, *node, listener) && listener->swallows) return true;
  }
  return false;
}

void offerByRank(const std::shared_ptr<Finger>& finger) {
  auto listeners = all().ranked.now();
  // Lower ranks come first, -1 before 0; equal ranks keep the order they had in the list.
  std::stable_sort(listeners.begin(), listeners.end(),
                   [](const auto& one, const auto& other) { return one->f.rank < other->f.rank; });
  for (const auto& entry : listeners) {
    if (findFinger(finger->touch.finger) != finger) return;
    const auto mark = entry->isAwake() ? entry->life().lock() : nullptr;
    const Owner* owner = mark ? mark->owner : nullptr;
    if (owner && offer(*finger, *owner, entry->f.listener, true) && entry->f.listener->swallows) return;
  }
}

template <class Condition, class Act>
void eachClaim(Condition condition, Act act) {
  if (all().down.empty()) return;
  // Both copies are needed because act may call handlers that erase fingers or add claims. The
  // over flag is read at each claim's turn, so changes made meanwhile count.
  for (const auto& [id, finger] : std::map(all().down))
    for (const auto& claim : Claims(finger->claims))
      if (!claim->over && condition(*claim)) act(*finger, *claim);
}

}  // namespace

void listen(Node& node, TouchListener listener) {
  TouchPlaces::set(node, {TouchArea::everywhere, std::move(listener)});
}

void listenInside(Node& node, TouchListener listener, Size margin) {
  TouchPlaces::set(node, {TouchArea::own, std::move(listener), margin});
}

void blockTouches(Node& node, TouchListener listener) {
  // Whether another blocker covers the node is asked when the touch ends, not when it began. If
  // so, cancelled is heard in place of ended.
  if (listener.ended)
    listener.ended = [&node, ended = listener.ended, cancelled = listener.cancelled](const Touch& touch) {
      const auto& heard = isBlocked(node) ? cancelled : ended;
      if (heard) heard(touch);
    };
  TouchPlaces::set(node, {TouchArea::blocked, std::move(listener)});
}

void listenRanked(const Owner& owner, int rank, TouchListener listener) {
  all().ranked.add(owner, {rank, std::make_shared<const TouchListener>(std::move(listener))});
}

void stopListening(const Owner& owner) {
  all().ranked.remove(owner);
  if (const auto* node = dynamic_cast<const Node*>(&owner)) TouchPlaces::removeListeners(*node);
  // A blocker keeps its pad, yet its present claims are cancelled as well.
  eachClaim([&](const Claim& claim) { return claim.belongsTo(owner); }, cancel);
}

void cancelTouches(Node& node, int finger) {
  eachClaim([&](const Claim& claim) { return claim.belongsTo(node); },
            [=](const Finger& holder, Claim& claim) {
              // A negative finger stands for all fingers.
              if (finger < 0 || holder.touch.finger == finger) cancel(holder, claim);
            });
}

void loop::cancelTouchesOfHidden(const Node& branch) {
  // Ranked claims go on while their node is hidden; only leaving cancels them.
  eachClaim([&](const Claim& claim) { return !claim.isRanked && claim.liesIn(branch); }, cancel);
}

void loop::cancelTouchesOfLeaving(const Node& branch) {
  eachClaim([&](const Claim& claim) { return claim.liesIn(branch); },
            [](const Finger& finger, Claim& claim) {
              // With over set, the cancel below does nothing, so the running handler is not
              // followed by cancelled.
              if (claim.telling) claim.over = true;  // it took itself away
              cancel(finger, claim);
            });
}

void loop::cancelAllTouches() {
  for (const auto& [id, finger] : std::map(all().down)) touchCancelled(id);
}

void touchBegan(int finger, Vec2 design) {
  const loop::Input input;
  touchCancelled(finger);  // one whose end was lost
  const auto began = std::make_shared<Finger>(Finger{{finger, design, design, design}, {}});
  // Entered before anyone is told, since the offers stop as soon as the map no longer holds this
  // very touch.
  all().down[finger] = began;
  send(kTouchBegan, began->touch);
  if (!offerToNodes(began)) offerByRank(began);
}

void touchMoved(int finger, Vec2 design) {
  const loop::Input input;
  const auto moved = findFinger(finger);
  if (!moved) return;
  // A touch at 10 that moves to 14 has previous 10 and position 14.
  moved->touch.previous = std::exchange(moved->touch.position, design);
  for (const auto& claim : Claims(moved->claims)) {
    if (claim->over || claim->life.expired() || !claim->listener->moved) continue;
    tell(*moved, *claim, [&] { claim->listener->moved(moved->touch); });
  }
}

void touchEnded(int finger, Vec2 design) {
  const loop::Input input;
  const auto ended = findFinger(finger);
  if (!ended) return;
  ended->touch.previous = std::exchange(ended->touch.position, design);
  for (const auto& claim : Claims(ended->claims)) {
    // Marked first, so that a handler that stops its own listener doesn't get cancelled on top of
    // ended.
    if (std::exchange(claim->over, true) || claim->life.expired()) continue;
    if (claim->listener->ended) claim->listener->ended(ended->touch);
  }
  // A handler may have begun a new touch with this id, which must stay.
  if (findFinger(finger) == ended) all().down.erase(finger);
}

void touchCancelled(int finger) {
  const loop::Input input;
  const auto cancelled = findFinger(finger);
  if (!cancelled) return;
  // Erased before the handlers run, so that offers still under way stop and a nested call finds
  // nothing.
  all().down.erase(finger);
  for (const auto& claim : Claims(cancelled->claims)) cancel(*cancelled, *claim);
}

// Drops everything without calling a handler.
void loop::forgetTouches() {
  all().down.clear();
  all().ranked.clear();
}

}  // namespace engine
