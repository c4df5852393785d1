#include "tests/peer/fishing/rivals.h"

#include <algorithm>
#include <iterator>

#include "core/field_text.h"
#include "fishing/world/skill_ids.h"
#include "tests/peer/listed_desks.h"

namespace peer {
namespace {

// True in every room, whatever happens there. The last ones greet, which nobody does in a contest.
constexpr int kGreetings = 4;
constexpr const char* kSayings[] = {"Steady now.",
                                    "Patience, patience.",
                                    "My poor thumbs!",
                                    "I could do this for hours.",
                                    "Slippery things, fish.",
                                    "Small fish count, too.",
                                    "The big ones take time.",
                                    "Aim ahead of fast ones.",
                                    "I smell of fish already.",
                                    "Don't rush me.",
                                    "My kind of water, this.",
                                    "One day I'll aim well.",
                                    "Hello!",
                                    "Good luck!",
                                    "Fair winds!",
                                    "Nice to see you here."};

}  // namespace

int Rivals::seated() const {
  return static_cast<int>(
             std::ranges::count_if(desk_.players, [](const auto& each) { return each.userId; })) -
         1;
}

// As many as the hall has shown, if the player has chosen his desk there.
int Rivals::alreadyThere() const {
  if (desk_.plan.guests) return 0;  // but for friends
  const int place = desk_.plan.chosenDesk;
  if (place >= 0)
    return std::min<int>(desk_.rivals(), playersAt(desk_.plan.roomId)[static_cast<std::size_t>(place)]);
  if (allCome()) return desk_.rivals();
  return desk_.plan.friends.empty() ? desk_.chance.below(desk_.plan.rivals + 1) : 0;
}

// To a contest or a fight, and stay while they can pay.
bool Rivals::allCome() const {
  return desk_.countsBullets() || desk_.rules().fightsDragons;
}

void Rivals::start() {
  for (const int userId : desk_.plan.friends) sitDown(otherOf(userId));
  const int first = alreadyThere();
  for (int i = 0; i < first; ++i) sitDown();
  if (!allCome()) {
    if (desk_.plan.rivals > 0) comeAndGo();
    return;
  }
  for (int i = first; i < desk_.rivals(); ++i) comeSoon();
}

void Rivals::comeSoon() {
  desk_.time.after(desk_.chance.between(3, 20), [this] { sitDown(); });
}

void Rivals::comeAndGo() {
  desk_.time.after(desk_.chance.between(15, 40), [this] {
    const int seat = desk_.chance.below(kAllSeats);
    const bool isRival = seat != desk_.own && desk_.isTaken(seat);
    if (seated() < desk_.plan.rivals && !desk_.happens(0.3))
      sitDown();
    else if (isRival && desk_.happens(0.3))
      leave(seat);
    comeAndGo();
  });
}

// Nobody has the name of another at the desk. Where the player has chosen it, strangers don't spoil his bait.
const Other* Rivals::newcomer(const Other* expected) {
  std::vector<std::string> names;
  for (const DeskPlayer& player : desk_.players) names.push_back(player.nick);
  const auto canCome = [&](const Other* other) {
    return other && std::ranges::find(names, other->name) == names.end();
  };
  if (canCome(expected)) return expected;
  const int leastVip = desk_.rules().isSelection ? World::kVipLevel : 0;
  if (!desk_.plan.guests) return &otherThan(names, desk_.chance, leastVip);
  std::vector<const Other*> guests;
  for (const int userId : *desk_.plan.guests)
    if (canCome(otherOf(userId))) guests.push_back(otherOf(userId));
  if (guests.empty()) return nullptr;
  return guests[static_cast<std::size_t>(desk_.chance.below(static_cast<int>(guests.size())))];
}

void Rivals::sitDown(const Other* known) {
  int seat = desk_.chance.below(kAllSeats);
  for (int tried = 0; desk_.isTaken(seat); seat = (seat + 1) % kAllSeats)
    if (++tried == kAllSeats) return;
  constexpr int kSkins[] = {1, 2, 3, 11, 12, 14, 16};
  const int least = std::max(8, desk_.tables.rows().getRoomReqGunLevelMin(desk_.plan.roomId));
  const int level = least + desk_.chance.below(20);
  const bool isFromHall = desk_.kind() == RoomType::duel || desk_.kind() == RoomType::poker;
  const auto number = static_cast<std::size_t>(seated());
  if (isFromHall && number < desk_.world.opponents.size()) known = otherOf(desk_.world.opponents[number]);
  const Other* const other = newcomer(known);
  if (!other) return;
  desk_.player(seat) = {.userId = other->userId,
                        .nick = other->name,
                        .icon = static_cast<std::uint16_t>(other->headIcon),
                        .level = static_cast<std::uint16_t>(3 + desk_.chance.below(40)),
                        .vip = other->vipLevel,
                        .gunLevel = level,
                        .highestLevel = level,
                        .gunId = kSkins[desk_.chance.below(std::size(kSkins))],
                        .gold = 300 * desk_.tables.multiple(level),
                        .diamonds = desk_.chance.below(800),
                        .bullets = desk_.firstBullets()};
  seatChanged(seat);
  constexpr double kReady = 5;  // then the player can begin, too
  const bool beginTogether = isFromHall || desk_.kind() == RoomType::quickMatch;
  beginTogether ? desk_.time.after(kReady, [this, seat] { play(seat); }) : play(seat);
}

void Rivals::leave(int seat) {
  desk_.player(seat) = {};
  shots_.forget(seat);
  seatChanged(seat);
}

// A while at one fish, then a rest.
void Rivals::play(int seat) {
  const int userId = desk_.player(seat).userId;
  desk_.time.after(desk_.chance.between(0.5, 3), [this, seat, userId] {
    if (desk_.player(seat).userId != userId) return;  // he has gone
    if (desk_.mayFire(seat) == FAIL_GOLD_NOT_ENOUGH) {
      leave(seat);
      if (desk_.rules().fightsDragons) comeSoon();  // nobody can fight them alone
      return;
    }
    act(seat);
    play(seat);
  });
}

void Rivals::act(int seat) {
  constexpr std::size_t kWorthIt = 12;  // fish; an emptier sea is left alone, and so is a tide
  const auto seen = desk_.sea.seen();
  const bool isDuel = desk_.rules().isForTwo;
  const bool mayFreeze = desk_.sea.state() == FishState::normal && !desk_.sea.isFrozen() &&
                         !desk_.countsBullets() && seen.size() >= kWorthIt;
  if (isDuel && desk_.sea.mayShoot() && desk_.happens(0.01))
    return skills_.grant(seat, skills::kDuelTarget, 0, desk_.own);
  if (mayFreeze && desk_.happens(0.005)) return skills_.grant(seat, E_SKILL_FREEZE, 0, desk_.own);
  if (desk_.happens(0.02)) return speak(seat);
  if (seen.empty()) return;
  const std::uint32_t uid =
      seen[static_cast<std::size_t>(desk_.chance.below(static_cast<int>(seen.size())))].uid;
  const int shots = 2 + desk_.chance.below(6);
  for (int i = 0; i < shots; ++i)
    desk_.time.after(0.3 * i, [this, seat, uid] {
      if (desk_.isTaken(seat)) shots_.shootAt(seat, uid);
    });
}

// Never what was said last.
void Rivals::speak(int seat) {
  const int known = static_cast<int>(std::size(kSayings)) - (desk_.countsBullets() ? kGreetings : 0);
  const int saying = desk_.chance.below(known - 1);
  lastSaying_ = saying < lastSaying_ ? saying : saying + 1;
  chat(seat, kSayings[lastSaying_]);
}

void Rivals::chat(int seat, const std::string& text) {
  constexpr std::uint8_t kShown = 35;  // tenths of a second
  mtDeskCIChat push{.ucSeatId = static_cast<std::uint8_t>(seat), .ucMsgFlag = kShown};
  putText(push.szMsg, text);
  desk_.push(push);
}

}  // namespace peer
