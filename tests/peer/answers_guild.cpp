// Guilds: five that the player can ask, and his own, in which things happen while he is there.
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <ranges>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/guild.h"
#include "tests/peer/answers.h"
#include "tests/peer/of_each.h"
#include "tests/peer/other_guilds.h"
#include "tests/peer/others.h"
#include "tests/peer/red_packets.h"

namespace peer {
namespace {

// Founding a guild costs kPrice, which create() takes and the guild list shows. kPlacesOfLevel is
// the number of places that one upgrade adds.
constexpr int kPrice = 100, kUnion = 77;  // diamonds; the id of the player's guild
constexpr int kHighestLevel = 3, kPlacesOfLevel = 5;

// What a level costs, in activity and in diamonds.
int activityFor(int level) {
  // The price doubles with each level: 250 << 1 is 500 at level 1, 250 << 2 is 1000 at level 2.
  // live() compares the guild's activity with it, and upgrade() takes it off, so both must ask
  // with the present level, not the next one.
  return 250 << level;
}
int diamondsFor(int level) {
  // Doubles in step with the activity: 50 diamonds at level 1, 100 at level 2.
  return 25 << level;
}

// What the guild has seen of its player since he joined, in this run.
struct Day {
  // Outlives a change of guild, unlike the two fields below: changeGuild() carries it over.
  RedPackets packets;
  int earned = 0;                    // activity
  // Whoever is not in this map is there. live() puts members in and takes them out, itemOf() reads
  // it.
  std::map<int, std::int64_t> away;  // members, and since when

  void changeGuild() {
    // The packets must hear of the change before they are copied into the fresh Day. Activity and
    // absences fall back to their defaults there, since they belong to the old guild.
    packets.changeGuild();
    *this = {.packets = packets};
  }
  // The activity of the day that ends goes into the new packets before it returns to 0: the right
  // side is built completely before it is assigned. Members who are away stay away into the new
  // day.
  void beginDay() { *this = {.packets = RedPackets(earned), .away = std::move(away)}; }
};

// Answers the guild requests and lets the player's guild live on timers. Handlers read and change
// world_.guild directly. A membership starts in begin(), by admit() or create(), and stops in
// end(). In between, live() and grow() renew themselves through later(), which drops whatever
// belongs to an earlier membership or login. lookOut() runs beside them and notices new logins
// through own(). The object must be held by a shared_ptr before answer() is called, because the
// handlers and timers share its ownership.
class Guilds : public std::enable_shared_from_this<Guilds> {
 public:
  Guilds(GameServer& server, World& world) : server_(server), world_(world), day_(world, {}) {}

  // Cannot be part of the constructor: shared_from_this() works only once a shared_ptr owns the
  // object.
  void answer() {
    answerWithoutGuild();
    answerMembers();
    answerLeader();
    answerRoomsAndPackets();
    lookOut();
  }

 private:
  template <class Request, class F>
  void on(F f) {
    // The captured self keeps the object alive as long as the server holds the handler. That is
    // why the lambdas given to on() may capture a bare this.
    server_.on<Request>(
        [self = shared_from_this(), f](Client& client, const Request& request) { f(client, request); });
  }
  template <class Request, class Reply>
  void onResult(std::function<Result(const Request&)> f) {
    // For requests whose reply is nothing but a result. The function does the work first, then its
    // result is sent, so a notice pushed inside it leaves before the reply.
    on<Request>([f](Client& client, const Request& request) { client.send(Reply{.sResult = f(request)}); });
  }
  // A reference into the player's goods, so that a subtraction is the payment itself.
  std::uint32_t& diamonds() { return world_.goods[kDiamond]; }

  // The player's; null when he has none. Who has just logged in finds it as he left it.
  OwnGuild* own() {
    // A login count that differs from the known one means a new login. later() has by then
    // silenced the timers of the old one, so goOn() starts new ones without doubling them. Pending
    // applications lapsed in the same way, hence applied_ is emptied and he can apply again. The
    // exchange makes this happen once for each login.
    if (std::exchange(knownLogins_, world_.logins) != world_.logins) {
      applied_.clear();
      if (world_.guild) goOn();
    }
    return world_.guild ? &*world_.guild : nullptr;
  }
  // Null both without a guild and when somebody else leads it; the callers do not tell these cases
  // apart.
  OwnGuild* led() {
    OwnGuild* const guild = own();
    return guild && guild->leader == world_.userId ? guild : nullptr;
  }

  // His guild lives while he is there, whether he looks at it or not.
  void lookOut() {
    own();
    // Goes straight to the server and not through later(): this round has to survive the end of a
    // membership and a new login, which it is there to notice.
    server_.after(world_.guildPause, [self = shared_from_this()] { self->lookOut(); });
  }

  // The guilds of others.

  void answerWithoutGuild() {
    on<mtPtclGUOpen_invoke>([this](Client& client, const auto&) {
      mtPtclGUOpen_resp reply{.sResult = OK, .uiDiamondNum = kPrice};
      // ucCnt is both the next free place and, at the end, the number of guilds sent.
      for (const OtherGuild& guild : others_) reply.kGuild[reply.ucCnt++] = guild.record;
      client.send(reply);
    });
    on<mtPtclGUSearch_invoke>([this](Client& client, const auto& request) {
      // An unknown name leaves the record empty and is told by the result alone.
      const OtherGuild* const guild = find(request.pcGUName);
      mtPtclGUSearch_resp reply{.sResult = guild ? OK : FAIL_GU_NAME_NOEXIST};
      if (guild) {
        reply.kGuild = guild->record;
        reply.ucApplied = applied_.contains(guild);
      }
      client.send(reply);
    });
    on<mtPtclGUApply_invoke>([this](Client& client, const auto& request) {
      mtPtclGUApply_resp reply{.sResult = apply(find(request.pcGUName))};
      // The name goes back on failure too.
      putText(reply.pcGUName, request.pcGUName);
      client.send(reply);
    });
    on<mtPtclGUCreate_invoke>([this](Client& client, const auto& request) {
      mtPtclGUCreate_resp reply{.sResult = create(request.pcGUName)};
      putText(reply.pcGUName, request.pcGUName);
      client.send(reply);
    });
  }

  const OtherGuild* find(const std::string& name) const {
    const auto found =
        std::ranges::find_if(others_, [&](const OtherGuild& guild) { return name == guild.record.pcGUName; });
    return found == others_.end() ? nullptr : &*found;
  }

  // Checks run from the player's own state to the guild's conditions, and the application is noted
  // last, so a refused one leaves no trace and can be repeated. The pointer may wait in the timer
  // because others_ never changes.
  Result apply(const OtherGuild* guild) {
    if (own()) return FAIL_GU_ALREADY_JOIN;
    if (!guild) return FAIL_GU_NAME_NOEXIST;
    if (guild->isFull()) return FAIL_GU_MEM_FULL;
    if (world_.gunLevel < guild->record.ucGuFlagA) return FAIL_GUN_LEVEL_NOT_ENOUGH;
    if (World::kVipLevel < guild->record.ucGuFlagB) return FAIL_VIP_LEVEL_NOT_ENOUGH;
    // insert() reports false when the guild is already in the set; the first application then
    // stays pending and no second timer starts.
    if (!applied_.insert(guild).second) return FAIL_GU_ALREADY_APPLY;
    // He may apply to several guilds. The first to admit him raises membership_ in begin(), and
    // the other admissions lapse in later().
    later(3, [this, guild] { admit(*guild); });
    return OK;
  }

  void admit(const OtherGuild& guild) {
    constexpr int kActivity = 1'250;
    if (own()) return;
    const mtGUInforItem& record = guild.record;
    // The member list is left empty on purpose: goOn(), called by begin(), puts the player in as
    // the first member, and the others follow below. live() relies on his being at index 0.
    world_.guild = {.name = record.pcGUName,
                    .message = record.pcSummary,
                    .leader = record.iUserId,
                    .level = kHighestLevel,
                    .places = record.ucMemTotal,
                    .activity = kActivity};
    begin();
    // Each id must be known to otherOf(), which is dereferenced here. A member who has reached
    // 40000 brings 200 / 2 = 100 activity; fractions are cut off.
    for (const int id : guild.members)
      world_.guild->members.push_back(
          {id, static_cast<int>(std::sqrt(reached(*otherOf(id), List::guild, today())) / 2)});
    tell(1, world_.guild->name + " have let you in.");
  }

  // Nothing is paid until every check has passed: no guild yet, a name that no other guild bears,
  // and enough diamonds.
  Result create(const std::string& name) {
    constexpr int kActivity = 400;  // that he brings along
    if (own()) return FAIL_GU_ALREADY_JOIN;
    if (find(name)) return FAIL_GU_ALREADY_EXIST;
    if (diamonds() < kPrice) return FAIL_DIAMOND_NOT_ENOUGH;
    diamonds() -= kPrice;
    world_.guild = {.name = name, .leader = world_.userId, .activity = kActivity};
    // Must come before the next line: begin() sets the day's activity to 0 and creates the first
    // member, so the starting activity can be entered only afterwards.
    begin();
    world_.guild->members.front().activity = day_->earned = kActivity;
    constexpr int kFirst = 2;
    // Both first applicants come one pause after the founding, well before the round of grow().
    for (int i = 0; i < kFirst; ++i) later(1, [this] { nextApplies(); });
    return OK;
  }

  // The player's own.

  void begin() {
    // Comes first, because later() notes the number at the moment of the call. If it rose after
    // goOn(), the new timers would carry the old number and never act. Callers have asked own()
    // before, so the present login is already known; otherwise the next own() would start a second
    // set of timers.
    ++membership_;
    applied_.clear();
    day_->changeGuild();
    goOn();
  }

  // Starts the timers of a guild, new or found again after a login. Needs world_.guild to be set,
  // and must run once for each membership and login, or members would earn twice as fast.
  void goOn() {
    OwnGuild& guild = *world_.guild;
    // Afterwards the list is never empty, which live() needs for its division by the number of
    // members.
    if (guild.members.empty()) guild.members.push_back({world_.userId, 0});
    // applicationOf() dereferences what otherOf() finds, so an id that is no longer known must not
    // stay in the list.
    std::erase_if(guild.applicants, [](int id) { return !otherOf(id); });
    live();
    grow(8);  // about a minute
  }

  // Who sits at no table comes and goes, and all earn activity, less of it as soon as the next level can be paid.
  void live() {
    // A step acts after four pauses and then orders the next one. It uses world_.guild without
    // asking, since later() does not call it once the membership is over.
    later(4, [this] {
      OwnGuild& guild = *world_.guild;
      // At level 1 the next level costs 500: with 480 in hand a turn earns 60, with 540 only 10.
      const int earned = guild.activity < activityFor(guild.level) ? 60 : 10;
      // Members take turns in the order of the list: with 6 of them, step 13 falls to index 13 % 6
      // = 1.
      const std::size_t turn = turn_++ % guild.members.size();
      const int id = guild.members[turn].userId;
      // Indices 0 to kPlayers sit at tables and are never away. For the rest each turn flips the
      // state: erase() returns 1 for one who was away and is now back, and 0 for one who was there
      // and now leaves.
      if (turn > OwnGuild::kPlayers && day_->away.erase(id) == 0) day_->away[id] = secondsNow();
      guild.activity += earned;
      guild.members[turn].activity += earned;
      // Index 0 is the player; only his own activity counts for the day, and the red packets are
      // reckoned from it.
      if (turn == 0) day_->earned += earned;
      tell(kChanged);
      live();
    });
  }

  // The first wait is given by the caller, the following ones are kPauses long, so a login soon
  // brings an applicant and later ones are rare.
  void grow(int pauses) {
    later(pauses, [this] {
      constexpr int kPauses = 45;
      nextApplies();
      grow(kPauses);
    });
  }

  // The next one who is in no guild wants to be in the player's.
  void nextApplies() {
    // Applicants come only while the player leads. After he hands the guild over, the round goes
    // on without effect.
    const Other* const next = led() ? nextApplicant() : nullptr;
    if (!next) return;
    world_.guild->applicants.push_back(next->userId);
    // The newcomer joins the list first and the door is tried at once. One notice covers both
    // outcomes, so the result is not needed.
    world_.guild->letIn();
    tell(kChanged);
  }
  // There is more room, or another rule: nobody waits at an open door.
  void letIn() {
    if (world_.guild->letIn()) tell(kChanged);
  }
  const Other* nextApplicant() const {
    const auto isFree = [this](const Other& player) {
      // A member of one of the listed guilds is not free, even if the player's guild would take
      // him.
      return std::ranges::none_of(others_, [&](const OtherGuild& guild) { return guild.has(player.userId); });
    };
    // Players of others() are tried before guildFolk(), and the first that fits is taken. The
    // pointer leads into one of these lists, not to a copy.
    for (const auto* const all : {&others(), &guildFolk()})
      for (const Other& player : *all)
        if (world_.guild->canApply(player) && isFree(player)) return &player;
    return nullptr;
  }

  // Never after the end of the membership in which it was begun.
  void later(int pauses, std::function<void()> f) {
    // Membership and login are noted now and compared when the time is up. If he founds a guild
    // (1), leaves it (2) and founds another (3), a timer that noted 1 does nothing. The captured
    // self keeps alive the object that f uses through its bare this.
    server_.after(world_.guildPause * pauses, [self = shared_from_this(), membership = membership_,
                                               logins = world_.logins, f = std::move(f)] {
      if (membership == self->membership_ && logins == self->world_.logins) f();
    });
  }

  // Pushed without a request. kChanged comes without text, an admission with one.
  void tell(std::uint8_t type, const std::string& text = "") {
    mtPtclGUNotice_bc notice{.iUserId = world_.userId, .ucType = type};
    putText(notice.pcMsg, text);
    server_.push(notice);
  }

  void end() {
    world_.guild.reset();
    // Makes the timers of live() and grow() lapse, which would otherwise reach for a guild that is
    // gone. The Day is left as it is; begin() clears it for the next guild.
    ++membership_;
  }

  // Whom otherOf() does not know is taken for the player: name and VIP level then come from his
  // account and World.
  mtGUMemItem itemOf(const OwnGuild::Member& member) const {
    constexpr int kNew = 200;  // as much may all be of this week
    const Other* const player = otherOf(member.userId);
    const auto away = day_->away.find(member.userId);
    const bool isAway = away != day_->away.end();
    const double part = luck(List::guild, weekOf(today()), member.userId);
    mtGUMemItem item{
        .iUserId = member.userId,
        .ucState = !isAway,
        .ucVipLevel = player ? player->vipLevel : World::kVipLevel,
        .iScoreTotal = member.activity,
        .iScoreThisWeek = player ? std::min(member.activity, kNew + static_cast<int>(member.activity * part))
                                 : member.activity,
        .tLastOnLine = isAway ? away->second : secondsNow()};
    putText(item.pcNickName, player ? player->name : world_.accounts.nameOf(member.userId));
    return item;
  }

  static mtGUApplyItem applicationOf(int userId) {
    // Needs an id that otherOf() knows; goOn() removes the others from the list.
    const Other& player = *otherOf(userId);
    mtGUApplyItem item{.iUserId = userId, .ucVIP = player.vipLevel, .iGunLevel = player.gunLevel};
    putText(item.pcNickName, player.name);
    return item;
  }

  // Prices are those of the present level, the same that upgrade() will ask, and are filled in at
  // the highest level too.
  mtGUInforItem recordOf(const OwnGuild& guild) const {
    mtGUInforItem record{.iUserId = guild.leader,
                         .ucMemTotal = static_cast<std::uint8_t>(guild.places),
                         .ucMemCnt = static_cast<std::uint8_t>(guild.members.size()),
                         .ucLevel = static_cast<std::uint8_t>(guild.level),
                         .ucMaxLevel = kHighestLevel,
                         .iSoreTotal = guild.activity,
                         .iSoreForUpgrade = activityFor(guild.level),
                         .iUserScoreToday = day_->earned,
                         .iDiamondForUpgrade = diamondsFor(guild.level),
                         .ucAddNumUpgrade = kPlacesOfLevel,
                         .ucGuFlagA = static_cast<std::uint8_t>(guild.leastGun),
                         .ucGuFlagB = static_cast<std::uint8_t>(guild.leastVip)};
    const Other* const leader = otherOf(guild.leader);
    putText(record.pcGUName, guild.name);
    // The leader may be the player himself, whose name is found in the accounts only.
    putText(record.pcNickName, leader ? leader->name : world_.accounts.nameOf(guild.leader));
    putText(record.pcSummary, guild.message);
    return record;
  }

  void answerMembers() {
    on<mtPtclGUInfoRefresh_invoke>([this](Client& client, const auto&) {
      const OwnGuild* const guild = own();
      // Without a guild the failure goes out with an empty record.
      if (!guild) return client.send(mtPtclGUInfoRefresh_resp{.sResult = FAIL_GU_NAME_NOEXIST});
      client.send(mtPtclGUInfoRefresh_resp{.sResult = OK,
                                           .ucApplyNum = static_cast<std::uint8_t>(guild->applicants.size()),
                                           .ucMemCnt = static_cast<std::uint8_t>(guild->members.size()),
                                           .kGuild = recordOf(*guild),
                                           .iUnionId = kUnion,
                                           .ucGuFlagC = guild->isOpenToAll});
    });
    on<mtPtclGURefreshMem_invoke>([this](Client& client, const auto&) {
      constexpr std::size_t kPage = 10;
      const OwnGuild* const guild = own();
      // Without a guild the list is empty, and the loop below still has something to count.
      const std::vector<OwnGuild::Member> members = guild ? guild->members : std::vector<OwnGuild::Member>{};
      std::size_t first = 0;
      // Checks at the end, so that even an empty list is answered with one page. 23 members make
      // three pages, beginning at 0, 10 and 20, with 10, 10 and 3 entries.
      do {
        mtPtclGURefreshMem_resp page{.ucIdxBeg = static_cast<std::uint8_t>(first),
                                     .ucToTal = static_cast<std::uint8_t>(members.size())};
        for (; first < members.size() && page.ucMemNum < kPage; ++first)
          page.kMember[page.ucMemNum++] = itemOf(members[first]);
        client.send(page);
      } while (first < members.size());
    });
    onResult<mtPtclGUGroupOut_invoke, mtPtclGUGroupOut_resp>([this](const auto&) {
      // A leader has to transfer or dismiss the guild first, so a guild is never left without one.
      if (led()) return FAIL_GU_PRESIDENT_LEAVE;
      end();
      return OK;
    });
  }

  void answerLeader() {
    on<mtPtclGUMgrSummary_invoke>([this](Client& client, const auto& request) {
      OwnGuild* const guild = led();
      mtPtclGUMgrSummary_resp reply{.sResult = guild ? OK : FAIL_GU_NO_RIGHT};
      // Only the leader's text is kept, but the reply repeats the text in either case.
      if (guild) guild->message = request.pcSummary;
      putText(reply.pcSummary, request.pcSummary);
      client.send(reply);
    });
    on<mtPtclGUApplyMgrList_invoke>([this](Client& client, const auto&) {
      mtPtclGUApplyMgrList_resp reply{.sResult = OK};
      // Any member sees the list, not only the leader. Without a guild it is empty and still OK.
      if (const OwnGuild* const guild = own())
        for (const int id : guild->applicants) reply.kApply[reply.ucCnt++] = applicationOf(id);
      reply.ucTotal = reply.ucCnt;
      client.send(reply);
    });
    on<mtPtclGUMgrAgree_invoke>([this](Client& client, const auto& request) {
      OwnGuild* const guild = led();
      // Asked before the applicant is taken off the list, so that he is still waiting when a place
      // becomes free. Refusing somebody is possible in a full guild.
      if (guild && request.ucAgree && guild->isFull())
        return client.send(mtPtclGUMgrAgree_resp{.sResult = FAIL_GU_MEM_FULL});
      // Erasing is also the check: 0 means that nobody with this id has applied. Who does not lead
      // gets the same result.
      if (!guild || std::erase(guild->applicants, request.iUserId) == 0)
        return client.send(mtPtclGUMgrAgree_resp{.sResult = FAIL_GU_MEM_NOEXIST});
      if (request.ucAgree)
        guild->members.push_back({request.iUserId, 0});
      else
        guild->refused[request.iUserId] = today();
      client.send(mtPtclGUMgrAgree_resp{OK, request.ucAgree, request.iUserId});
    });
    on<mtPtclGUMgrRemove_invoke>([this](Client& client, const auto& request) {
      OwnGuild* const guild = led();
      // The leader cannot remove himself, which also keeps the player at index 0.
      const bool may = guild && request.iUserId != world_.userId;
      const auto gone =
          may ? std::erase_if(guild->members,
                              [&](const auto& member) { return member.userId == request.iUserId; })
              : 0;
      if (gone) {
        guild->refused[request.iUserId] = today();
        // Those behind the removed member move up by one. Whoever comes from index kPlayers + 1 to
        // kPlayers now has a seat, and live() would never bring him back, because it flips only
        // the indices beyond.
        for (const OwnGuild::Member& member : guild->members | std::views::take(OwnGuild::kPlayers + 1))
          day_->away.erase(member.userId);  // who moves up to a table is there
      }
      client.send(mtPtclGUMgrRemove_resp{gone ? OK : FAIL_GU_MEM_NOEXIST, request.iUserId});
      // After the reply, so that he hears of the removal before the notice about who took the
      // place.
      if (gone) letIn();
    });
    on<mtPtclGUMgrTransfer_invoke>([this](Client& client, const auto& request) {
      OwnGuild* const guild = led();
      const bool may = guild && std::ranges::find(guild->members, request.iUserId,
                                                  &OwnGuild::Member::userId) != guild->members.end();
      // From here on led() is null for him, while membership and timers go on.
      if (may) guild->leader = request.iUserId;
      client.send(mtPtclGUMgrTransfer_resp{may ? OK : FAIL_GU_MEM_NOEXIST, request.iUserId});
    });
    onResult<mtPtclGUGroupUpgrade_invoke, mtPtclGUGroupUpgrade_resp>(
        [this](const auto&) { return upgrade(); });
    onResult<mtPtclGUMgrDismiss_invoke, mtPtclGUMgrDismiss_resp>([this](const auto&) {
      if (!led()) return FAIL_GU_NO_RIGHT;
      end();
      return OK;
    });
    onResult<mtPtclGuApplySeting_invoke, mtPtclGuApplySeting_resp>([this](const auto& request) {
      OwnGuild* const guild = led();
      if (!guild) return FAIL_GU_NO_RIGHT;
      guild->isOpenToAll = request.ucFreeJoin;
      guild->leastGun = request.ucMinGunLevel;
      guild->leastVip = request.ucMinVip;
      // Looser conditions may suit somebody who already waits.
      letIn();
      return OK;
    });
    on<mtPtclGURename_invoke>([this](Client& client, const auto& request) {
      const auto& [goods, count] = World::kGuildNamePrice;
      OwnGuild* const guild = led();
      // The name is compared with the other guilds only, and before anything is paid.
      if (find(request.pcGUName)) return client.send(mtPtclGURename_resp{.sResult = FAIL_GU_ALREADY_EXIST});
      // Missing right and missing goods share one result.
      if (!guild || world_.goods[goods] < count)
        return client.send(mtPtclGURename_resp{.sResult = FAIL_DIAMOND_NOT_ENOUGH});
      world_.goods[goods] -= count;
      guild->name = request.pcGUName;
      client.send(mtPtclGURename_resp{OK, World::kGuildNamePrice});
    });
  }

  // At level 1 with 620 activity it takes 500 activity and 50 diamonds, leaves 120, and adds 5
  // places. The highest level is refused with the same result as too little activity.
  Result upgrade() {
    OwnGuild* const guild = led();
    if (!guild) return FAIL_GU_NO_RIGHT;
    const auto price = static_cast<std::uint32_t>(diamondsFor(guild->level));
    if (guild->activity < activityFor(guild->level) || guild->level >= kHighestLevel)
      return FAIL_GU_SCORE_NOT_ENOUGHT;
    if (diamonds() < price) return FAIL_DIAMOND_NOT_ENOUGH;
    diamonds() -= price;
    guild->activity -= activityFor(guild->level);
    guild->places += kPlacesOfLevel;
    // Only after both prices are taken: activityFor() with the new level would take 1000 instead
    // of 500. letIn() follows, as it needs the new places.
    ++guild->level;
    letIn();
    return OK;
  }

  void answerRoomsAndPackets() {
    // Registered by message and not through on(), so it has to hold self on its own.
    server_.on(Request::guildRoomList, [self = shared_from_this()](Client& client, const Message&) {
      const OwnGuild* const guild = self->own();
      mtPtclGURoomList_resp reply{.sResult = guild ? OK : FAIL_GU_NAME_NOEXIST};
      for (const OwnGuild::Table& table : guild ? guild->tables() : std::vector<OwnGuild::Table>{}) {
        // The assignment clears the whole entry; the players are copied in after it.
        mtGURoomItem& room = reply.kRoom[reply.ucRoomCnt++] = {
            table.roomId, static_cast<std::uint8_t>(table.players.size()), table.deskId};
        std::ranges::copy(table.players, room.piUserId);
      }
      client.send(reply);
    });
    on<mtPtclGURoomCreate_invoke>([](Client& client, const auto& request) {
      // Every room is granted, and the third value follows from its id: room 3 gives 307.
      client.send(mtPtclGURoomCreate_resp{OK, request.ucRoomId, request.ucRoomId * 100u + 7});
    });
    on<mtPtclGUGroupRedPacket_invoke>([this](Client& client, const auto&) {
      const OwnGuild* const guild = own();
      // The day's activity is handed over at each request, as it grows while he is in the guild.
      client.send(guild ? day_->packets.of(*guild, day_->earned)
                        : mtPtclGUGroupRedPacket_resp{.sResult = FAIL_GU_NAME_NOEXIST});
    });
    on<mtPtclGrabRedPacket_invoke>([this](Client& client, const auto&) {
      const mtPtclGrabRedPacket_resp reply = day_->packets.take(world_.userId);
      // Gold is credited only for a packet that was really taken; the reply goes out in either
      // case.
      if (reply.sResult == OK) world_.earn(kGold, reply.iGoldNum);
      client.send(reply);
    });
    server_.answer(RedPackets::kRules);
  }

  static constexpr std::uint8_t kChanged = 4;

  GameServer& server_;
  World& world_;
  // Constant, because find() and applied_ hand out and keep pointers to its elements.
  const std::vector<OtherGuild> others_ = otherGuilds();
  std::set<const OtherGuild*> applied_;  // of these
  const OfEach<Day> day_;
  // membership_ rises at the beginning and at the end of each membership, so no two share a
  // number.
  int membership_ = 0, knownLogins_ = 0;
  // Runs on across guilds and logins; live() reduces it to an index.
  std::size_t turn_ = 0;
};

}  // namespace

void answerGuilds(GameServer& server, World& world) {
  // The local pointer ends here; the handlers registered by answer() keep the object.
  std::make_shared<Guilds>(server, world)->answer();
}

}  // namespace peer
