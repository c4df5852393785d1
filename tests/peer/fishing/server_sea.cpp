#include "tests/peer/fishing/server_sea.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace peer {
namespace {

constexpr int kPreparation = 3 * 20;         // frames in which the sea empties
constexpr int kEarly = 20, kLate = 40;       // frames by which a client may be ahead or behind
constexpr std::uint16_t kFirstSent = 40000;  // far above the numbers of timelines

int lengthOf(const DeskTables& tables, int trackId) {
  return static_cast<int>(tables.track(trackId).size());
}

}  // namespace

ServerSea::ServerSea(const DeskTables& tables, int roomId, int firstTimeline)
    : tables_(tables),
      roomId_(roomId),
      refreshId_(firstTimeline),
      queue_(numbers_, {.formation = [&tables](int id) { return tables.rows().getRefreshGroupFish(id); },
                        .trackLength = [&tables](int id) { return lengthOf(tables, id); }}) {
  constexpr int kUnderWay = 20 * 20;  // there are fish already
  beginTimeline();
  clock_.setFrame(kUnderWay);
  step(kUnderWay);
}

void ServerSea::advance(double seconds) {
  const auto time = static_cast<std::int64_t>(std::llround(seconds * 1e6));
  countSlowing(slowClock_.advance(time));
  if (frozen_ > 0) {
    frozen_ -= seconds;
    return;
  }
  FishClock until = clock_;
  until.advance(time);
  for (int frames = until.frame() - clock_.frame(); frames > 0; --frames) {
    clock_.advance(FishClock::kFrameTime);
    step(frame());
  }
  if (frame() == until.frame()) clock_ = until;  // with the rest of a frame
}

void ServerSea::step(int frame) {
  if (change_ && frame > change_->frame) return begin(change_->state, frame);
  for (const stFishFreshItem& item : queue_.takeDue(frame + kEarly)) takeUp(item);
  expire(frame);
}

void ServerSea::begin(FishState state, int frame) {
  change_.reset();
  stateFrame_ = frame;
  if (state == FishState::normal && state_ == FishState::normalPrepare) {
    clock_.setFrame(0);
    stateFrame_ = 0;
  }
  state_ = state;
  if (state == FishState::tide) beginTide();
  if (state == FishState::normal) beginTimeline();
}

void ServerSea::beginTimeline() {
  firstNumber_ = counter();
  auto timeline = tables_.rows().getRefreshSingleFish(roomId_, refreshId_);
  std::ranges::sort(timeline, compareNorCfg);
  queue_.setFreshFish(timeline, stateFrame_);
}

void ServerSea::beginTide() {
  firstNumber_ = counter();
  const auto tides = tables_.rows().getRefreshTideFish(tideId_);
  stFishTideInfo tide = tides.empty() ? stFishTideInfo{} : tides.front();
  std::ranges::sort(tide.items, compareTideCfg);
  queue_.setFreshFish(tide.items, stateFrame_);
  change_ = Change{FishState::normal, tide.frames + stateFrame_};
}

void ServerSea::empty(FishState state, int frames) {
  state_ = state;
  clock_.setFrame(0);
  stateFrame_ = 0;
  queue_.clear();
  fish_.clear();
  sent_.clear();
  dead_.clear();
  fightEnd_.reset();
  change_ = Change{state == FishState::tidePrepare ? FishState::tide : FishState::normal, frames};
}

mtDeskSIFishTidePrepare ServerSea::startTide(int tideId) {
  tideId_ = tideId;
  refreshId_ = refreshId_ % kTimelines + 1;
  numbers_.set(1);
  empty(FishState::tidePrepare, kPreparation);
  return {.usTideId = static_cast<std::uint16_t>(tideId_),
          .usRefreshNorIdNext = static_cast<std::uint16_t>(refreshId_),
          .usTideFrame = kPreparation};
}

mtDeskSIFishNormalPrepare ServerSea::startTimeline() {
  empty(FishState::normalPrepare, kPreparation);
  return {.usNormalFrame = kPreparation, .usFreshFishId = counter()};
}

// Fish.

void ServerSea::takeUp(const stFishFreshItem& item) {
  const mtTrackItem& track = item.tracks[0];
  fish_[item.uid] = {.uid = item.uid,
                     .fishId = item.fishId,
                     .trackId = track.usTrackId,
                     .bornFrame = item.bornFrame,
                     .offset = {static_cast<float>(track.sTrackX), static_cast<float>(track.sTrackY)}};
}

int ServerSea::end(const Fish& fish) const {
  constexpr int kNever = 1 << 20;
  if (fish.attack) return kNever;
  return fish.bornFrame + lengthOf(tables_, fish.trackId) + static_cast<int>(fish.lag);
}

void ServerSea::expire(int frame) {
  std::erase_if(fish_, [&](const auto& each) { return frame > end(each.second) + kLate; });
  std::erase_if(dead_, [=](const Dead& each) { return frame > each.end; });
  std::erase_if(sent_, [&](const auto& each) {
    const auto first = fish_.lower_bound(std::uint32_t{each.first} << 16);
    return first == fish_.end() || first->first >> 16 != each.first;
  });
}

const ServerSea::Fish* ServerSea::find(std::uint32_t uid) const {
  const auto found = fish_.find(uid);
  return found == fish_.end() ? nullptr : &found->second;
}

engine::Vec2 ServerSea::place(const Fish& fish) const {
  if (const auto& attack = fish.attack) {
    const float part = static_cast<float>(frame() - attack->start) / static_cast<float>(attack->frames);
    return attack->from + (attack->to - attack->from) * std::clamp(part, 0.0f, 1.0f);
  }
  const auto& points = tables_.track(fish.trackId);
  if (points.empty()) return {};
  const int last = static_cast<int>(points.size()) - 1;
  const int at = std::clamp(frame() - fish.bornFrame - static_cast<int>(fish.lag), 0, last);
  const stFishTrackItem& point = points[static_cast<std::size_t>(at)];
  return engine::Vec2{point.x, point.y} + fish.offset;
}

bool ServerSea::isSeen(const Fish& fish) const {
  constexpr float kMargin = 30;
  const bool swims = fish.bornFrame <= frame() && frame() < end(fish);
  const engine::Size screen = engine::kDesign;
  return swims &&
         engine::Rect{kMargin, kMargin, screen.width - 2 * kMargin, screen.height - 2 * kMargin}.contains(
             place(fish));
}

std::vector<ServerSea::Fish> ServerSea::seen() const {
  std::vector<Fish> seen;
  for (const auto& [uid, fish] : fish_)
    if (isSeen(fish)) seen.push_back(fish);
  return seen;
}

void ServerSea::kill(std::uint32_t uid) {
  const auto found = fish_.find(uid);
  if (found == fish_.end()) return;
  dead_.push_back({uid, end(found->second)});
  fish_.erase(found);
}

void ServerSea::slow(std::uint32_t uid, int seat, int frames) {
  const auto found = fish_.find(uid);
  if (found != fish_.end() && tables_.species(found->second.fishId).slows)
    found->second.slow[static_cast<std::size_t>(seat)] = static_cast<float>(frames);
}

void ServerSea::countSlowing(int frames) {
  for (auto& [uid, fish] : fish_) {
    float longest = 0;
    for (float& left : fish.slow) {
      const float spent = std::min(left, static_cast<float>(frames));
      left -= spent;
      longest = std::max(longest, spent);
    }
    if (frozen_ <= 0) fish.lag += longest / 2;
  }
}

std::uint16_t ServerSea::counter() const {
  const auto next = static_cast<std::uint16_t>(numbers_.next() >> 16);
  numbers_.set(next);
  return next;
}

std::uint16_t ServerSea::nextId() {
  return lastSent_ = std::max(static_cast<std::uint16_t>(lastSent_ + 1), kFirstSent);
}

mtDeskSIFishAdd ServerSea::add(int fishId, int trackId, int delaySeconds) {
  const std::uint16_t id = nextId();
  const int born = frame() + delaySeconds * 20;
  const std::uint32_t uid = std::uint32_t{id} << 16;
  fish_[uid] = {.uid = uid, .fishId = fishId, .trackId = trackId, .bornFrame = born};
  const mtDeskFishInfo info{.usId = id,
                            .usFishId = static_cast<std::uint16_t>(fishId),
                            .usTrack = static_cast<std::uint16_t>(trackId),
                            .usFrameCreat = static_cast<std::uint16_t>(born)};
  sent_[id] = info;
  return {.ucDelayTime = static_cast<std::uint8_t>(delaySeconds), .kFishInfo = info};
}

// All members swim on the track of the first, so that the place of a shoal is where that track begins.
mtDeskSIFishAdd ServerSea::addShoal(int formationId) {
  auto members = tables_.rows().getRefreshGroupFish(formationId);
  if (members.empty()) return {};
  std::ranges::sort(members, compareGroupCfg);
  const std::uint16_t id = nextId();
  std::uint32_t uid = std::uint32_t{id} << 16;
  engine::Vec2 start;
  if (const auto& points = tables_.track(members.front().trackId); !points.empty())
    start = {std::trunc(points.front().x), std::trunc(points.front().y)};
  for (const stFishGroupItem& member : members) {
    const auto& points = tables_.track(member.trackId);
    const engine::Vec2 first = points.empty() ? start : engine::Vec2{points.front().x, points.front().y};
    ++uid;
    fish_[uid] = {.uid = uid,
                  .fishId = member.fishId,
                  .trackId = member.trackId,
                  .bornFrame = frame() + member.frame,
                  .offset = engine::Vec2{member.x, member.y} + start - first};
  }
  const mtDeskFishInfo info{.usId = id,
                            .usFishId = stFishSingleItem::kGroup,
                            .usTrack = static_cast<std::uint16_t>(formationId),
                            .usFrameCreat = static_cast<std::uint16_t>(frame()),
                            .sPosX = static_cast<std::int16_t>(start.x),
                            .sPosY = static_cast<std::int16_t>(start.y)};
  sent_[id] = info;
  return {.kFishInfo = info};
}

// Dragon fights.

void ServerSea::awaitFight(FishState state, int frames) {
  frozen_ = 0;
  empty(state, frames);
  change_ = Change{FishState::dragonFight, frames};
}

int ServerSea::endFight() {
  numbers_.set(1);
  empty(FishState::normal, 0);
  change_.reset();
  beginTimeline();
  return refreshId_;
}

std::uint32_t ServerSea::addDragon(std::uint16_t group, int member, Fish fish) {
  fish.uid = std::uint32_t{group} << 16 | static_cast<std::uint32_t>(member + 1);
  fish_[fish.uid] = fish;
  return fish.uid;
}

void ServerSea::turn(std::uint32_t uid, const Fish::Attack& attack) {
  if (const auto found = fish_.find(uid); found != fish_.end()) found->second.attack = attack;
}

int ServerSea::breakShield(std::uint32_t uid) {
  const auto found = fish_.find(uid);
  if (found == fish_.end() || found->second.shield == 0) return 0;
  --found->second.shield;
  return 1;
}

std::uint8_t ServerSea::stateForClient() const {
  constexpr std::uint8_t kNormalPrepare = 4, kDragonStart = 7, kDragonFight = 8, kDragonNextWave = 9,
                         kDragonEnd = 12;
  switch (state_) {
    case FishState::normal:
      return REFRESH_STATE_NORMAL;
    case FishState::tide:
      return REFRESH_STATE_TIDE;
    case FishState::tidePrepare:
      return REFRESH_STATE_TIDE_PREPARE;
    case FishState::dragonStart:
      return kDragonStart;
    case FishState::dragonFight:
      return fightEnd_ ? kDragonEnd : kDragonFight;
    case FishState::dragonNextWave:
      return kDragonNextWave;
    default:
      return kNormalPrepare;
  }
}

// The client builds the running schedule from its beginning and leaves out who is dead.
mtDeskSIFishCur ServerSea::fullState() const {
  mtDeskSIFishCur state{};
  state.ucState = stateForClient();
  state.usStateFrame = state.usFishFrameLast = static_cast<std::uint16_t>(stateFrame_);
  state.usFishFrameCur = static_cast<std::uint16_t>(frame());
  state.usFrameFreezing = static_cast<std::uint16_t>(std::max(0.0, frozen_ * 20));
  const bool isPreparing = state_ == FishState::tidePrepare || state_ == FishState::normalPrepare;
  state.usIdLast = isPreparing ? counter() : firstNumber_;
  state.usTideId = static_cast<std::uint16_t>(tideId_);
  state.usRefreshNorId = static_cast<std::uint16_t>(refreshId_);
  state.usTideFrame = state_ == FishState::tidePrepare ? kPreparation : 0;
  const int next = change_ ? change_->frame : fightEnd_.value_or(0);
  state.usNextStateFrame = static_cast<std::uint16_t>(std::max(0, next - stateFrame_));
  for (const auto& [id, info] : sent_)
    if (state.ucNumFishInfo < std::size(state.kFishInfo)) state.kFishInfo[state.ucNumFishInfo++] = info;
  for (const Dead& dead : dead_) {
    if (state.ucNumDead < std::size(state.puiIdDead))
      state.puiIdDead[state.ucNumDead++] = dead.uid;
    else if (state.usNumDeadEx < std::size(state.puiIdDeadEx))
      state.puiIdDeadEx[state.usNumDeadEx++] = dead.uid;
  }
  const auto tell = [&state](std::uint32_t uid, std::uint8_t effect, int value) {
    if (value >= 1 && state.ucNumEff < std::size(state.kEffInfo))
      state.kEffInfo[state.ucNumEff++] = {
          .uiID = uid, .ucEffId = effect, .usTotalFreezing = static_cast<std::uint16_t>(value)};
  };
  for (const auto& [uid, fish] : fish_) {
    constexpr std::uint8_t kLag = 1, kShield = 2;
    tell(uid, kLag, static_cast<int>(fish.lag));
    tell(uid, kShield, fish.shield);
  }
  return state;
}

}  // namespace peer
