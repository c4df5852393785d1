#include "tests/peer/fishing/desk.h"

#include <algorithm>
#include <string_view>

#include "core/field_text.h"
#include "fishing/world/fish/fish_ids.h"

namespace peer {

Desk::Desk(const DeskTables& tables, World& world, DeskCore::Send send, const DeskPlan& plan)
    : core_(tables, world, std::move(send), plan), events_(core_, [this] { sendNextTide(); }, events()) {
  shots_.catches = [this](int seat, const std::vector<Catch>& fish) {
    if (contest_) contest_->catches(seat, fish);
  };
  shots_.caught = [this](int seat, const std::vector<Catch>& fish) {
    tasks_.count(seat, fish);
    pool_.count(seat, fish);
    if (nest_) nest_->count(seat, fish);
    bringGames(seat, fish);
    if (caught) caught(seat, fish);
  };
  shots_.takesHit = [this](int seat, std::uint32_t uid, std::int64_t stake) {
    return clown_.takesHit(seat, uid, stake) || (nest_ && nest_->takesHit(seat, uid, stake));
  };
  rivals_.seatChanged = [this](int seat) {
    clown_.forget(seat);
    core_.push(userAt(seat));
  };
  if (nest_) {
    skills_.summoned = [this] { nest_->startFight(false); };  // he has seen the call
  }
  sit();
  core_.isListening = false;  // until he is in
  rivals_.start();
  if (plan.events) events_.start();
  if (plan.events && nest_) nest_->start();
}

std::vector<std::function<void()>> Desk::events() {
  const auto shoal = [this] { sendShoal(1 + core_.chance.below(10)); };
  const auto race = [this] { tasks_.announce(); };
  if (core_.countsBullets()) {
    if (core_.takesGold()) return {race, shoal};
    return {shoal};
  }
  if (nest_)
    return {[this, shoal] {
      if (!nest_->isFighting()) shoal();
    }};
  std::vector<std::function<void()>> all{shoal, race,
                                         [this] { sendBoss(kGoldenWhale + core_.chance.below(3)); },
                                         [this] { sendFish(kWheelFish); }, [this] { sendFish(kCardFish); }};
  if (core_.tables.rows().getRoomFishRefresh(core_.plan.roomId) >= 1)
    all.emplace_back([this] { clown_.announce(); });
  return all;
}

// He starts where his purse lasts, if the room admits so low a level.
void Desk::sit() {
  constexpr int kModestMultiple = 10;
  const int least = core_.tables.rows().getRoomReqGunLevelMin(core_.plan.roomId);
  int level = std::clamp(least, 1, core_.world.gunLevel);
  while (level < core_.world.gunLevel && core_.tables.multiple(level) < kModestMultiple) ++level;
  core_.player(core_.own) = {.userId = core_.world.userId,
                             .nick = core_.world.accounts.nameOf(core_.world.userId),
                             .vip = World::kVipLevel,
                             .gunLevel = level,
                             .highestLevel = core_.world.gunLevel,
                             .gunId = core_.world.guns.front(),
                             .bullets = core_.firstBullets()};
  if (core_.kind() == RoomType::prix && continuesPrix()) return;
  core_.earn(core_.own, core_.entryPrice().usType, -std::int64_t{core_.entryPrice().uiNum});
}

// With what he had left, or for nothing.
bool Desk::continuesPrix() {
  OwnPrix& prix = core_.world.prix;
  if (prix.bullets == 0) {
    prix.bullets = core_.firstBullets();
    const bool isFree = core_.world.freeRaces > 0;
    core_.world.freeRaces -= isFree;
    return isFree;
  }
  core_.player(core_.own).bullets = prix.bullets;
  core_.player(core_.own).points = prix.points;
  return true;
}

// Who sits there.

mtUserInfo Desk::infoOf(int seat) const {
  const DeskPlayer& player = core_.player(seat);
  mtUserInfo info{};
  if (player.userId == 0) return info;
  info.iUserId = player.userId;
  putText(info.pcUserNick, player.nick);
  info.iUserGold = core_.gold(seat);
  info.iUserDiamond = static_cast<std::int32_t>(core_.owned(seat, kDiamond));
  info.usUserLevel = player.level;
  info.usUserIconId = player.icon;
  info.ucGunId = static_cast<std::uint8_t>(player.gunId);
  info.ucGunLevel = static_cast<std::uint8_t>(player.gunLevel);
  if (seat != core_.own) return info;
  info.usUserLevel = core_.world.level;
  for (const int gun : core_.world.guns)
    if (info.ucNumGun < std::size(info.stGun))
      info.stGun[info.ucNumGun++] = {.ucGunId = static_cast<std::uint8_t>(gun), .lLastTime = -1};  // for ever
  return info;
}

mtDeskSIUserInfo Desk::userAt(int seat) const {
  const DeskPlayer& player = core_.player(seat);
  const auto framesLeft = [&](double end) {
    return static_cast<std::uint16_t>(std::max(0.0, (end - core_.time.now()) * 20));
  };
  mtDeskSIUserInfo user{};
  user.ucSeatId = static_cast<std::uint8_t>(seat);
  user.kUserInfo = infoOf(seat);
  user.ucVipLevel = player.vip;
  user.ucGunLevelBig = static_cast<std::uint8_t>(player.highestLevel);
  user.ucComp = core_.countsBullets();
  user.uiCompScore = static_cast<std::uint32_t>(player.points);
  user.uiCompBullet = static_cast<std::uint32_t>(player.bullets);
  user.usSkillId = static_cast<std::uint16_t>(player.lockSkill);
  user.usLastTimeLocked = framesLeft(player.lockEnd);
  user.usSkillIdEx = static_cast<std::uint16_t>(player.rageSkill);
  user.usLastTimeEx = framesLeft(player.rageEnd);
  user.uiFishIDLocked = core_.canBeAimedAt(player.lockedFish) ? player.lockedFish : 0;
  if (nest_) nest_->describe(seat, user);
  user.usEquipTorpedoId = static_cast<std::uint16_t>(player.torpedo);
  const auto tenths = [&](double end) { return static_cast<std::int16_t>(framesLeft(end) / 2); };
  user.sRapidFire = tenths(player.rapidEnd);
  user.sScoreDoubleDU = tenths(player.doubleEnd);
  user.sBuffLeftTime = tenths(player.silentEnd);
  return user;
}

void Desk::pushUsers() {
  for (int seat = 0; seat < kAllSeats; ++seat) core_.push(userAt(seat));
}

// Each new level brings a gift.
void Desk::learn(int experience) {
  World& world = core_.world;
  const FishData& rows = core_.tables.rows();
  world.experience += experience;
  while (world.level < rows.getMaxLevel() &&
         world.experience >= rows.getLevelInfo(world.level + 1).level_exp) {
    ++world.unopened;
    core_.push(mtDeskSIUserLevelup{.ucSeatId = static_cast<std::uint8_t>(core_.own),
                                   .usGiftGoodsId = World::kLevelGift,
                                   .usUserLevel = ++world.level});
  }
}

// Into the room.

void Desk::login(std::int16_t result) {
  core_.isListening = true;
  DeskPlayer& player = core_.player(core_.own);
  player.nick = core_.world.accounts.nameOf(core_.world.userId);  // he may have chosen another one meanwhile
  player.icon = core_.world.headIcon;
  mtPtclLoginRoom_resp reply{};
  reply.sResult = result;
  reply.sRoomId = static_cast<std::int16_t>(core_.plan.roomId);
  reply.kUserInfo = infoOf(core_.own);
  reply.ucSeatId = static_cast<std::uint8_t>(core_.own);
  reply.ucRoomArgA = core_.countsBullets();
  reply.uiRoomArgB = static_cast<std::uint32_t>(player.points);
  reply.uiRoomArgC = static_cast<std::uint32_t>(player.bullets);
  reply.ucRoomArgE = static_cast<std::uint8_t>(std::max(0, core_.plan.chosenDesk) + 1);
  reply.ucRoomArgD = static_cast<std::uint8_t>(player.gunLevel);
  if (core_.kind() == RoomType::seaMap) {
    reply.iRoomArgG = player.bullets;
    reply.iRoomArgH = contest_->secondsLeft();
  }
  core_.send(reply);
  if (result != OK) return;  // who is back asks for the rest
  sendFullState();
  if (contest_) contest_->start();
}

// Locks need their fish, bullets their cannons.
void Desk::sendFullState() {
  if (nest_) nest_->tellPause();
  core_.push(core_.sea.fullState());
  pushUsers();
  core_.push(shots_.flying());
  tasks_.tellAgain();
  clown_.tellAgain();
  cards_.tellAgain();
  wheel_.tellAgain();
  if (contest_) contest_->tellAgain();
  if (nest_) nest_->tellAgain();
}

void Desk::command(const mtPtclFLDesk_All& command) {
  switch (command.ucCMDId) {
    case E_CMD_FL_DESK_RESTORE:
      return restore();
    case E_CMD_FL_DESK_PRIX_GIVE_UP:
      if (contest_) contest_->giveUp();
      return;
    case E_CMD_FL_DESK_SELECT_POKER:
      if (contest_) contest_->select(command.kCISelectPoker.kPoker);
      return;
    case E_CMD_FL_DESK_DRAGON_USER_SKILL:
      if (nest_) nest_->use(command.kCIUserUseSkill);
      return;
    case E_CMD_FL_DESK_DRAGON_SUPPLY:
      if (nest_) nest_->buy(command.kCIDragonSupply);
      return;
    case E_CMD_FL_DESK_BULLET_ADD:
      return shots_.add(command.kCIBulletAdd);
    case E_CMD_FL_DESK_FISHING:
      return shots_.hit(command.kCIFishing);
    case E_CMD_FL_DESK_SKILL:
      return skills_.use(command.kCIFishSkill);
    case E_CMD_FL_DESK_FISH_LOCK:
      return skills_.lock(command.kCIFishLock);
    case E_CMD_FL_DESK_GUN_SWITCH:
      return skills_.switchGun(command.kCIGunSwitch);
    case E_CMD_FL_DESK_GUN_LEVELUP:
      return skills_.levelUp(command.kCIGunLevelup);
    case E_CMD_FL_DESK_CHAT:
      return say(command.kCIChat);
    case E_CMD_FL_DESK_LOTTERY_CFG:
      return pool_.tellLevels();
    case E_CMD_FL_DESK_LOTTERY_PRE:
      return pool_.beginDraw();
    case E_CMD_FL_DESK_LOTTERY:
      return pool_.draw();
    case E_CMD_FL_DESK_BEAUTY_MONEY:
      return pool_.tellJackpot();
    case E_CMD_FL_DESK_OPEN_CARD:
      return cards_.open(command.kCIOpenCard.ucCardIdx);
    case E_CMD_FL_DESK_TURNTABLE:
      return wheel_.spin();
    case E_CMD_FL_DESK_TURNTABLE_AWARD:
      return wheel_.claim();
    case E_CMD_FL_DESK_TURNTABLE_RESET_TIME:
      return wheel_.restartCountdown();
    case E_CMD_FL_DESK_GIVE_GOLD:
      return relief_.ask(command.kCIGiveGold);
    case E_CMD_FL_DESK_CHECKFRAME:
      return core_.reply(mtDeskCRCheckFrame{.usClientFrame = command.kCICheckFrame.usClientFrame,
                                            .usServerFrame = static_cast<std::uint16_t>(core_.sea.frame())});
    default:
      core_.world.hasNoAnswer(static_cast<mteCmdDeskId>(command.ucCMDId));
  }
}

// Who has missed the end of a contest is told it now.
void Desk::restore() {
  core_.isListening = true;
  core_.player(core_.own).hasTarget = false;  // he may aim his torpedo anew
  core_.reply(mtDeskCRRestore{.sResult = OK, .iReserve = contest_ ? contest_->secondsLeft() : 0});
  sendFullState();
  if (isOver()) contest_->tellEnd();
}

void Desk::leave() {
  core_.isListening = false;
  settle();
  if (contest_ && !isOver()) contest_->rest();
}

void Desk::playOut() {
  constexpr int kMatch = 180;  // seconds; in a challenge, which may be longer, nobody else catches anything
  for (int i = 0; i <= kMatch && isUnderWay() && contest_->secondsLeft() <= kMatch; ++i) advance(1);
  if (isUnderWay()) contest_->finish();
}

std::vector<mtGoodsVal> Desk::stakes() const {
  std::vector<mtGoodsVal> goods{{kGold, static_cast<std::uint32_t>(cards_.won() + wheel_.won())}};
  if (isUnderWay()) goods.push_back(core_.entryPrice());
  return goods;
}

void Desk::settle() {
  cards_.settle();
  wheel_.settle();
}

void Desk::say(const mtDeskCIChat& request) {
  if (request.szMsg[0] == 0) return core_.reply(mtDeskCRChat{.sResult = FAIL_SHOOT_DISABLE});
  constexpr std::uint8_t kShown = 35;
  mtDeskCIChat push = request;
  push.ucSeatId = static_cast<std::uint8_t>(core_.own);
  push.ucMsgFlag = kShown;
  core_.push(push);
  grant(request.szMsg);
}

// Two fish bring a game to who catches them.
void Desk::bringGames(int seat, const std::vector<Catch>& fish) {
  for (const Catch& each : fish) {
    if (each.fish.fishId == kCardFish) seat == core_.own ? cards_.offer(each.stake) : cards_.offerTo(seat);
    if (each.fish.fishId == kWheelFish) seat == core_.own ? wheel_.offer(each.stake) : wheel_.offerTo(seat);
  }
}

// Nobody has to wait for the games: who says what he wants gets it, once a day each.
void Desk::grant(std::string_view wish) {
  const auto onceADay = [this](Presents& had, const std::function<void()>& begin) {
    if (!had.isNextReady()) return core_.reply(mtDeskCRChat{.sResult = FAIL_CODE_NO_TIMES});
    had.take();
    begin();
  };
  World& world = core_.world;
  const bool hasPool = !contest_;
  if (wish == "cards" && !cards_.isOpen()) onceADay(world.cardsWish, [this] { offerCards(); });
  if (wish == "wheel" && !wheel_.isOpen()) onceADay(world.wheelWish, [this] { offerWheel(); });
  if (wish == "pool" && hasPool) onceADay(world.poolWish, [this] { pool_.fill(); });
}

void Desk::advance(double seconds) {
  constexpr double kStep = 0.05;  // so that what happens meets the sea of its moment
  for (; seconds > 0; seconds -= kStep) {
    const double step = std::min(seconds, kStep);
    core_.sea.advance(step);
    core_.time.advance(step);
    if (core_.sea.isOver()) sendTimeline();
  }
  if (isOver()) settle();  // he may go anywhere from here
}

// What tests set off, and what comes by itself.

void Desk::sendTide(int tideId) {
  core_.push(core_.sea.startTide(tideId));
}

void Desk::sendTimeline() {
  core_.push(core_.sea.startTimeline());
}

std::uint32_t Desk::sendFish(int fishId) {
  constexpr int kThroughTheMiddle = 202;
  const mtDeskSIFishAdd fish = core_.sea.add(fishId, kThroughTheMiddle);
  core_.push(fish);
  return std::uint32_t{fish.kFishInfo.usId} << 16;
}

void Desk::sendShoal(int formationId) {
  core_.push(core_.sea.addShoal(formationId));
}

void Desk::sendBoss(int fishId) {
  core_.push(E_CMD_FL_DESK_BOSS_COMING, mtDeskSIBossComing{.usBossId = static_cast<std::uint16_t>(fishId)});
  sendFish(fishId);
}

void Desk::sendNextTide() {
  if (nest_ && nest_->isFighting()) return;
  constexpr int kTides = 8;
  sendTide(nextTide_);
  nextTide_ = nextTide_ % kTides + 1;
}

void Desk::kickOut(std::int16_t result, int seconds) {
  core_.push(mtDeskSIAutoLeave{
      .sResult = result, .ucHasValue = static_cast<std::uint8_t>(seconds > 0), .iValue = seconds});
}

}  // namespace peer
