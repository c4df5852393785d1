/*
 * Calls functions after a delay, at intervals or once a frame, on a clock that advanceTimers moves
 * and runTimers catches up with. A timer hangs on its owner's mark; once started it waits in
 * `starting` for a later frame, then moves to a heap ordered by due time or to the list of
 * once-a-frame timers. These lists hold places, and a changed ticket voids a place without a
 * search for it. While an owner rests, its times are kept relative to now. Ended timers leave
 * rooms that new ones reuse.
 */
#include "engine/timers.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <vector>

#include "engine/graph/loop.h"
#include "engine/lasting.h"
#include "engine/stage.h"

namespace engine {

struct Timer {
  LifeMark* mark = nullptr;
  Timer* next = nullptr;  // of the same owner
  std::string key;
  TimerFunction f;
  double interval = 0;
  double last = 0, due = 0;  // counted from now while the owner rests
  int calls = kForEver;      // still to come
  bool eachFrame = false;
  uint64_t order = 0, frame = 0;  // of scheduling
  unsigned ticket = 0;            // its valid place in a queue has the same
  unsigned use = 0;               // counts the timers that had this room
};

namespace {

constexpr double kShortestInterval = 1e-4;  // anything shorter means once a frame
constexpr double kFrameFrom = 0.016;        // up to a whole frame: once a frame

struct Place {
  int64_t due;  // microseconds, so that equal times are equal
  uint64_t order;
  Timer* timer;
  unsigned ticket;
  // Rooms are reused but not freed, so the pointer can be followed even from a place long out of
  // date.
  bool isValid() const { return timer->ticket == ticket; }
  bool isBefore(const Place& other) const { return due != other.due ? due < other.due : order < other.order; }
};

bool later(const Place& one, const Place& other) {
  return other.isBefore(one);
}

struct Timers {
  std::vector<std::unique_ptr<Timer>> rooms;
  std::vector<Timer*> free;
  std::vector<Place> starting;
  std::vector<Place> queue;      // a heap, the next one first
  std::vector<Place> eachFrame;  // in order of scheduling
  double now = 0;
  uint64_t order = 0;
};

Timers& all() {
  return lasting<Timers>();
}

int64_t microseconds(double seconds) {
  // The cap keeps the result, at most 1e18, within 64 bits. 0.1 + 0.2 and 0.3 both become 300000.
  return std::llround(std::min(seconds, 1e12) * 1e6);
}

Place newPlace(Timer& timer) {
  // Raising the ticket voids the timer's former place, so at most one is valid.
  return {microseconds(timer.due), timer.order, &timer, ++timer.ticket};
}

// Places of timers that were cancelled long before their time would pile up.
void tidyQueue() {
  auto& queue = all().queue;
  // With 10 rooms the cleaning starts at 84 places, so its cost is spread over many calls.
  if (queue.size() < 2 * all().rooms.size() + 64) return;
  std::erase_if(queue, [](const Place& place) { return !place.isValid(); });
  std::make_heap(queue.begin(), queue.end(), later);
}

void enqueue(Timer& timer) {
  if (timer.eachFrame) {
    all().eachFrame.push_back(newPlace(timer));
    return;
  }
  tidyQueue();
  all().queue.push_back(newPlace(timer));
  std::push_heap(all().queue.begin(), all().queue.end(), later);
}

Place takeFirst() {
  auto& queue = all().queue;
  std::pop_heap(queue.begin(), queue.end(), later);
  const Place first = queue.back();
  queue.pop_back();
  return first;
}

Timer* find(const LifeMark& mark, const std::string& key) {
  Timer* timer = mark.timers;
  while (timer && timer->key != key) timer = timer->next;
  return timer;
}

void remove(Timer& timer) {
  Timer** link = &timer.mark->timers;
  while (*link != &timer) link = &(*link)->next;
  *link = timer.next;
  timer.mark = nullptr;
  ++timer.ticket;
  ++timer.use;
  // Destroyed at the end of this function, when the owner's chain is whole again and the room is
  // free.
  const TimerFunction released = std::move(timer.f);  // what it holds may cancel others
  timer.f = nullptr;
  all().free.push_back(&timer);
}

Timer& newTimer(LifeMark& mark) {
  auto& [rooms, free, starting, queue, eachFrame, now, order] = all();
  if (free.empty()) {
    rooms.push_back(std::make_unique<Timer>());
    free.push_back(rooms.back().get());
  }
  Timer& timer = *free.back();
  free.pop_back();
  timer.mark = &mark;
  timer.next = mark.timers;
  mark.timers = &timer;
  timer.order = ++order;
  return timer;
}

// From an owner that rests, or one that is new.
void start(Timer& timer) {
  timer.last += all().now;
  timer.due += all().now;
  timer.frame = loop::frame();
  all().starting.push_back(newPlace(timer));
}

// 0 stands for once a frame: 0.01 is kept, 0.00005 becomes 0, and so does not-a-number, as its
// comparisons fail.
double usableInterval(double interval) {
  const bool oneFrame = interval >= kFrameFrom - loop::kInstant && interval <= stage::kFrame + loop::kInstant;
  return interval >= kShortestInterval && !oneFrame ? interval : 0;
}

// The function may cancel or replace its own timer, so it is not in its place while it runs.
void call(Timer& timer) {
  const double time = timer.eachFrame ? all().now : timer.due;
  const double seconds = time - timer.last;
  timer.last = time;
  TimerFunction f = std::move(timer.f);
  if (timer.calls > 0 && --timer.calls == 0) {
    // Before its last call the timer gives its room back, so the function can schedule the same
    // key anew.
    remove(timer);
    f(seconds);
    return;
  }
  const unsigned use = timer.use, ticket = timer.ticket;
  f(seconds);
  // The function cancelled or replaced its timer, and the room may belong to another by now.
  if (timer.use != use) return;
  timer.f = std::move(f);
  // A changed ticket means that the owner has rested meanwhile; waking gives the timer its new
  // place.
  if (timer.eachFrame || timer.ticket != ticket) return;
  // Counted from the due time, not from now, so lateness does not add up. With interval 0.1, due
  // 1.1 and the clock at 1.35, one step makes the calls for 1.1, 1.2 and 1.3.
  timer.due += timer.interval;
  timer.eachFrame = timer.interval == 0;
  enqueue(timer);
}

void tidyEachFrame() {
  auto& places = all().eachFrame;
  std::erase_if(places, [](const Place& place) { return !place.isValid(); });
  const auto byOrder = [](const Place& one, const Place& other) { return one.order < other.order; };
  // A woken timer is appended with its old order, which can break the sorting.
  if (!std::is_sorted(places.begin(), places.end(), byOrder))
    std::sort(places.begin(), places.end(), byOrder);
}

}  // namespace

void every(const Owner& owner, const std::string& key, double interval, TimerFunction f, int repeats,
           double delay) {
  const std::string name = key;  // it may be the one of the timer that is replaced
  cancel(owner, name);
  const auto mark = owner.life().lock();
  if (!mark || !f) return;
  Timer& timer = newTimer(*mark);
  timer.key = name;
  timer.f = std::move(f);
  timer.interval = usableInterval(interval);
  // Repeats come on top of the first call, so 2 make 3 calls. The greatest int is taken as for
  // ever, since adding 1 would overflow.
  timer.calls = repeats < 0 || repeats == std::numeric_limits<int>::max() ? kForEver : repeats + 1;
  timer.last = 0;
  timer.due = delay >= 0 ? delay : timer.interval;
  timer.eachFrame = timer.interval == 0 && !(delay >= 0);
  // For an owner at rest the times stay relative until wakeTimers adds the clock.
  if (!mark->resting) start(timer);
}

void once(const Owner& owner, const std::string& key, double delay, std::function<void()> f) {
  if (!f) return cancel(owner, key);
  every(owner, key, 0, [f = std::move(f)](double) { f(); }, 0, delay > 0 ? delay : 0);
}

bool isScheduled(const Owner& owner, const std::string& key) {
  const auto mark = owner.life().lock();
  return mark && find(*mark, key);
}

void cancel(const Owner& owner, const std::string& key) {
  const auto mark = owner.life().lock();
  if (Timer* timer = mark ? find(*mark, key) : nullptr) remove(*timer);
}

void cancelTimers(const Owner& owner) {
  cancelEveryFrame(owner);
  if (const auto mark = owner.life().lock()) loop::endTimers(*mark);
}

// Begins at the head each time, since letting go of a function may cancel others in the chain.
void loop::endTimers(LifeMark& mark) {
  while (mark.timers) remove(*mark.timers);
}

// At clock 10 a timer due at 12 keeps 2; woken at 50 it is due at 52. The raised ticket voids its
// place in whichever list it stands.
void loop::restTimers(LifeMark& mark) {
  for (Timer* timer = mark.timers; timer; timer = timer->next) {
    timer->last -= all().now;
    timer->due -= all().now;
    ++timer->ticket;
  }
}

void loop::wakeTimers(LifeMark& mark) {
  for (Timer* timer = mark.timers; timer; timer = timer->next) start(*timer);
}

void loop::advanceTimers(double seconds) {
  auto& timers = all();
  timers.now += seconds;
  const auto places = std::move(timers.starting);
  timers.starting.clear();
  for (const Place& place : places) {
    if (!place.isValid()) continue;
    Timer& timer = *place.timer;
    if (timer.frame < loop::frame()) {
      enqueue(timer);
    } else {  // started by a touch of this frame, whose time does not count yet
      // With the clock at 10, a touch starts a timer due at 11; a step of 0.5 moves both, and the
      // full second is still ahead.
      timer.last += seconds;
      timer.due += seconds;
      timers.starting.push_back(newPlace(timer));
    }
  }
}

void loop::runTimers() {
  tidyEachFrame();
  auto& [rooms, free, starting, queue, eachFrame, time, order] = all();
  const int64_t now = microseconds(time);
  // Once-a-frame timers that join during the calls lie beyond this count and wait for the next
  // frame.
  const size_t count = eachFrame.size();
  for (size_t i = 0;;) {
    while (!queue.empty() && !queue.front().isValid()) takeFirst();
    while (i < count && !eachFrame[i].isValid()) ++i;
    const bool isDue = !queue.empty() && queue.front().due <= now;
    // Once-a-frame timers count as due now, so overdue ones go before them, and equal times go by
    // order of scheduling.
    if (i < count && (!isDue || Place{now, eachFrame[i].order}.isBefore(queue.front())))
      call(*eachFrame[i++].timer);
    else if (isDue)
      call(*takeFirst().timer);
    else
      return;
  }
}

void loop::forgetTimers() {
  for (size_t i = 0; i < all().rooms.size(); ++i)
    if (Timer& timer = *all().rooms[i]; timer.mark) remove(timer);
  all().starting.clear();
  all().queue.clear();
  all().eachFrame.clear();
}

}  // namespace engine
