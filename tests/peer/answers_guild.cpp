// Guilds: five that the player can ask, and his own, in which things happen while he is there.
#include <algorithm>
#include <ctime>
#include <functional>
#include <iterator>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/field_text.h"
#include "core/goods.h"
#include "net/protocol/guild.h"
#include "tests/peer/answers.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

constexpr int kPrice = 100, kUnion = 77;  // diamonds; the id of the player's guild
constexpr const char* kNames[] = {"Old Anchors", "海阔天空渔团", "Night Nets", "Coral Crew", "Tide Turners"};
constexpr int kFullGuild = 2, kWelcomingGuild = 0;

class Guilds : public std::enable_shared_from_this<Guilds> {
 public:
  Guilds(GameServer& server, World& world) : server_(server), world_(world) {
    const char* const summaries[] = {"We fish every evening.",
                                     written("来者都是朋友", "来者都是朋友\n%s%n [255|0|0]"), "",
                                     "Bring your own bait.", "Who comes first eats first."};
    for (std::size_t i = 0; i < std::size(kNames); ++i) {
      mtGUInforItem guild{.iUserId = other(5 * i).userId,
                          .ucMemTotal = 30,
                          .ucMemCnt = static_cast<std::uint8_t>(i == kFullGuild ? 30 : 12 + i),
                          .ucLevel = static_cast<std::uint8_t>(i + 1),
                          .ucMaxLevel = 10,
                          .ucGuFlagA = static_cast<std::uint8_t>(i * 6),
                          .ucGuFlagB = static_cast<std::uint8_t>(i)};
      putText(guild.pcGUName, kNames[i]);
      putText(guild.pcNickName, other(5 * i).name);
      putText(guild.pcSummary, summaries[i]);
      others_.push_back(guild);
    }
  }

  void answer() {
    answerWithoutGuild();
    answerMembers();
    answerLeader();
    answerRoomsAndPackets();
  }

 private:
  template <class Request, class F>
  void on(F f) {
    server_.on<Request>(
        [self = shared_from_this(), f](Client& client, const Request& request) { f(client, request); });
  }
  template <class Request, class Reply>
  void onResult(std::function<Result(const Request&)> f) {
    on<Request>([f](Client& client, const Request& request) { client.send(Reply{.sResult = f(request)}); });
  }
  std::uint32_t& diamonds() { return world_.goods[kDiamond]; }
  bool isLeader() const { return world_.inGuild && own_.iUserId == world_.userId; }

  // The guilds of others.

  void answerWithoutGuild() {
    on<mtPtclGUOpen_invoke>([this](Client& client, const auto&) {
      mtPtclGUOpen_resp reply{.sResult = OK, .uiDiamondNum = kPrice};
      for (const mtGUInforItem& guild : others_) reply.kGuild[reply.ucCnt++] = guild;
      client.send(reply);
    });
    on<mtPtclGUSearch_invoke>([this](Client& client, const auto& request) {
      const int index = find(request.pcGUName);
      mtPtclGUSearch_resp reply{.sResult = index < 0 ? FAIL_GU_NAME_NOEXIST : OK};
      if (index >= 0) {
        reply.kGuild = others_[static_cast<std::size_t>(index)];
        reply.ucApplied = index == applied_;
      }
      client.send(reply);
    });
    on<mtPtclGUApply_invoke>([this](Client& client, const auto& request) {
      mtPtclGUApply_resp reply{.sResult = apply(find(request.pcGUName))};
      putText(reply.pcGUName, request.pcGUName);
      client.send(reply);
    });
    on<mtPtclGUCreate_invoke>([this](Client& client, const auto& request) {
      mtPtclGUCreate_resp reply{.sResult = create(request.pcGUName)};
      putText(reply.pcGUName, request.pcGUName);
      client.send(reply);
    });
  }

  int find(const std::string& name) const {
    const auto found =
        std::ranges::find_if(others_, [&](const mtGUInforItem& guild) { return name == guild.pcGUName; });
    return found == others_.end() ? -1 : static_cast<int>(found - others_.begin());
  }

  Result apply(int guild) {
    if (world_.inGuild) return FAIL_GU_ALREADY_JOIN;
    if (guild < 0) return FAIL_GU_NAME_NOEXIST;
    if (guild == kFullGuild) return FAIL_GU_MEM_FULL;
    if (guild == applied_) return FAIL_GU_ALREADY_APPLY;
    applied_ = guild;
    if (guild == kWelcomingGuild) later(3, [this] { admit(); });
    return OK;
  }

  void admit() {
    if (world_.inGuild) return;
    own_ = others_[kWelcomingGuild];
    begin();
    for (std::size_t i = 0; i + 1 < own_.ucMemCnt; ++i) addMember(other(i));
    tell(1, "Old Anchors have let you in.");
  }

  Result create(const std::string& name) {
    if (world_.inGuild) return FAIL_GU_ALREADY_JOIN;
    if (find(name) >= 0) return FAIL_GU_ALREADY_EXIST;
    if (diamonds() < kPrice) return FAIL_DIAMOND_NOT_ENOUGH;
    diamonds() -= kPrice;
    own_ = {.iUserId = world_.userId,
            .ucMemTotal = 20,
            .ucLevel = 1,
            .ucMaxLevel = 3,
            .iSoreTotal = 400,
            .iSoreForUpgrade = 500,
            .iDiamondForUpgrade = 50,
            .ucAddNumUpgrade = 5};
    putText(own_.pcGUName, name);
    putText(own_.pcNickName, world_.accounts.nameOf(world_.userId));
    begin();
    for (const std::size_t applicant : {std::size_t{2}, std::size_t{5}})
      later(1, [this, applicant] {
        const Other& player = other(applicant);
        mtGUApplyItem item{.iUserId = player.userId, .ucVIP = player.vipLevel, .iGunLevel = player.gunLevel};
        putText(item.pcNickName, player.name);
        applicants_.push_back(item);
        tell(kChanged);
      });
    return OK;
  }

  // The player's own.

  void begin() {
    world_.inGuild = true;
    applied_ = -1;
    members_.clear();
    applicants_.clear();
    records_.clear();
    packetsLeft_ = 2;
    addMember({world_.userId, world_.accounts.nameOf(world_.userId), 3, 1, world_.gunLevel});
    live();
  }

  // The others come and go, and earn activity until the next level can be paid.
  void live() {
    later(4, [this] {
      if (members_.size() > 1) {
        mtGUMemItem& member = members_[1 + turn_++ % (members_.size() - 1)];
        member.ucState = !member.ucState;
      }
      if (own_.iSoreTotal < own_.iSoreForUpgrade) own_.iSoreTotal += 60;
      tell(kChanged);
      live();
    });
  }

  // Never after the end of the membership in which it was begun.
  void later(int pauses, std::function<void()> f) {
    server_.after(world_.guildPause * pauses,
                  [self = shared_from_this(), membership = membership_, f = std::move(f)] {
                    if (membership == self->membership_) f();
                  });
  }

  void tell(std::uint8_t type, const std::string& text = "") {
    mtPtclGUNotice_bc notice{.iUserId = world_.userId, .ucType = type};
    putText(notice.pcMsg, text);
    server_.push(notice);
  }

  void end() {
    world_.inGuild = false;
    ++membership_;
  }

  void addMember(const Other& player) {
    mtGUMemItem member{
        .iUserId = player.userId,
        .ucState = player.userId == world_.userId || members_.size() % 2 == 0,
        .ucVipLevel = player.vipLevel,
        .iScoreTotal = 300 + 7'000 * player.vipLevel,
        .iScoreThisWeek = 5'000 * player.vipLevel,
        .tLastOnLine = std::time(nullptr) - (player.userId == world_.userId ? 0 : 5'000 * player.vipLevel)};
    putText(member.pcNickName, player.name);
    members_.push_back(member);
  }

  void answerMembers() {
    on<mtPtclGUInfoRefresh_invoke>([this](Client& client, const auto&) {
      if (!world_.inGuild) return client.send(mtPtclGUInfoRefresh_resp{.sResult = FAIL_GU_NAME_NOEXIST});
      own_.ucMemCnt = static_cast<std::uint8_t>(members_.size());
      own_.iUserScoreToday = 12'345;
      client.send(mtPtclGUInfoRefresh_resp{.sResult = OK,
                                           .ucApplyNum = static_cast<std::uint8_t>(applicants_.size()),
                                           .ucMemCnt = own_.ucMemCnt,
                                           .kGuild = own_,
                                           .iUnionId = kUnion,
                                           .ucGuFlagC = isOpenToAll_});
    });
    on<mtPtclGURefreshMem_invoke>([this](Client& client, const auto&) {
      constexpr std::size_t kPage = 10;
      std::size_t first = 0;
      do {
        mtPtclGURefreshMem_resp page{.ucIdxBeg = static_cast<std::uint8_t>(first),
                                     .ucToTal = static_cast<std::uint8_t>(members_.size())};
        for (; first < members_.size() && page.ucMemNum < kPage; ++first)
          page.kMember[page.ucMemNum++] = members_[first];
        client.send(page);
      } while (first < members_.size());
    });
    onResult<mtPtclGUGroupOut_invoke, mtPtclGUGroupOut_resp>([this](const auto&) {
      if (isLeader()) return FAIL_GU_PRESIDENT_LEAVE;
      end();
      return OK;
    });
  }

  void answerLeader() {
    on<mtPtclGUMgrSummary_invoke>([this](Client& client, const auto& request) {
      mtPtclGUMgrSummary_resp reply{.sResult = isLeader() ? OK : FAIL_GU_NO_RIGHT};
      if (isLeader()) putText(own_.pcSummary, request.pcSummary);
      putText(reply.pcSummary, request.pcSummary);
      client.send(reply);
    });
    on<mtPtclGUApplyMgrList_invoke>([this](Client& client, const auto&) {
      mtPtclGUApplyMgrList_resp reply{.sResult = OK};
      for (const mtGUApplyItem& item : applicants_) reply.kApply[reply.ucCnt++] = item;
      reply.ucTotal = reply.ucCnt;
      client.send(reply);
    });
    on<mtPtclGUMgrAgree_invoke>([this](Client& client, const auto& request) {
      const auto found = std::ranges::find(applicants_, request.iUserId, &mtGUApplyItem::iUserId);
      if (!isLeader() || found == applicants_.end())
        return client.send(mtPtclGUMgrAgree_resp{.sResult = FAIL_GU_MEM_NOEXIST});
      if (request.ucAgree) addMember(*std::ranges::find(others(), request.iUserId, &Other::userId));
      applicants_.erase(found);
      client.send(mtPtclGUMgrAgree_resp{OK, request.ucAgree, request.iUserId});
    });
    on<mtPtclGUMgrRemove_invoke>([this](Client& client, const auto& request) {
      const bool may = isLeader() && request.iUserId != world_.userId;
      const auto gone =
          may ? std::erase_if(members_, [&](const auto& member) { return member.iUserId == request.iUserId; })
              : 0;
      client.send(mtPtclGUMgrRemove_resp{gone ? OK : FAIL_GU_MEM_NOEXIST, request.iUserId});
    });
    on<mtPtclGUMgrTransfer_invoke>([this](Client& client, const auto& request) {
      const auto next = std::ranges::find(members_, request.iUserId, &mtGUMemItem::iUserId);
      const bool may = isLeader() && next != members_.end();
      if (may) {
        own_.iUserId = next->iUserId;
        putText(own_.pcNickName, next->pcNickName);
      }
      client.send(mtPtclGUMgrTransfer_resp{may ? OK : FAIL_GU_MEM_NOEXIST, request.iUserId});
    });
    onResult<mtPtclGUGroupUpgrade_invoke, mtPtclGUGroupUpgrade_resp>(
        [this](const auto&) { return upgrade(); });
    onResult<mtPtclGUMgrDismiss_invoke, mtPtclGUMgrDismiss_resp>([this](const auto&) {
      if (!isLeader()) return FAIL_GU_NO_RIGHT;
      end();
      return OK;
    });
    onResult<mtPtclGuApplySeting_invoke, mtPtclGuApplySeting_resp>([this](const auto& request) {
      if (!isLeader()) return FAIL_GU_NO_RIGHT;
      isOpenToAll_ = request.ucFreeJoin;
      own_.ucGuFlagA = request.ucMinGunLevel;
      own_.ucGuFlagB = request.ucMinVip;
      return OK;
    });
    on<mtPtclGURename_invoke>([this](Client& client, const auto& request) {
      const auto& [goods, count] = World::kGuildNamePrice;
      if (find(request.pcGUName) >= 0)
        return client.send(mtPtclGURename_resp{.sResult = FAIL_GU_ALREADY_EXIST});
      if (!isLeader() || world_.goods[goods] < count)
        return client.send(mtPtclGURename_resp{.sResult = FAIL_DIAMOND_NOT_ENOUGH});
      world_.goods[goods] -= count;
      putText(own_.pcGUName, request.pcGUName);
      client.send(mtPtclGURename_resp{OK, World::kGuildNamePrice});
    });
  }

  Result upgrade() {
    if (!isLeader()) return FAIL_GU_NO_RIGHT;
    if (own_.iSoreTotal < own_.iSoreForUpgrade || own_.ucLevel >= own_.ucMaxLevel)
      return FAIL_GU_SCORE_NOT_ENOUGHT;
    if (diamonds() < static_cast<std::uint32_t>(own_.iDiamondForUpgrade)) return FAIL_DIAMOND_NOT_ENOUGH;
    diamonds() -= static_cast<std::uint32_t>(own_.iDiamondForUpgrade);
    own_.iSoreTotal -= own_.iSoreForUpgrade;
    own_.ucMemTotal = static_cast<std::uint8_t>(own_.ucMemTotal + own_.ucAddNumUpgrade);
    ++own_.ucLevel;
    own_.iSoreForUpgrade *= 2;
    own_.iDiamondForUpgrade *= 2;
    return OK;
  }

  void answerRoomsAndPackets() {
    server_.on(Request::guildRoomList, [self = shared_from_this()](Client& client, const Message&) {
      mtPtclGURoomList_resp reply{.sResult = self->world_.inGuild ? OK : FAIL_GU_NAME_NOEXIST};
      if (self->members_.size() > 1)
        reply.kRoom[reply.ucRoomCnt++] = {26, 1, 2600, {self->members_[1].iUserId}};
      if (self->members_.size() > 3)
        reply.kRoom[reply.ucRoomCnt++] = {
            27, 2, 2700, {self->members_[2].iUserId, self->members_[3].iUserId}};
      client.send(reply);
    });
    on<mtPtclGURoomCreate_invoke>([](Client& client, const auto& request) {
      client.send(mtPtclGURoomCreate_resp{OK, request.ucRoomId, request.ucRoomId * 100u + 7});
    });
    on<mtPtclGUGroupRedPacket_invoke>([this](Client& client, const auto&) { client.send(packets()); });
    on<mtPtclGrabRedPacket_invoke>([this](Client& client, const auto&) {
      if (packetsLeft_ == 0) return client.send(mtPtclGrabRedPacket_resp{.sResult = FAIL_GU_NO_LEFTPACKET});
      const int gold = 900 + 400 * packetsLeft_--;
      world_.goods[kGold] += static_cast<std::uint32_t>(gold);
      if (records_.empty()) records_.push_back({.iUserId = world_.userId});
      records_.front().iRedPacketGold += gold;
      ++records_.front().ucCnt;
      client.send(mtPtclGrabRedPacket_resp{OK, gold});
    });
    server_.answer(mtPtclRedPacketDiliverInfo_resp{
        .sResult = OK,
        .ucActiveNum = 5,
        .ucScoreToPacketNum = 4,
        .pkActiveNumToRate = {{1, 5, 10, 20, 30}, {5, 10, 15, 20, 30}},
        .pkScoreToPacket = {{0, 100, 1000, 10'000}, {99, 999, 9'999, 0}, {1, 2, 3, 5}}});
  }

  mtPtclGUGroupRedPacket_resp packets() const {
    mtPtclGUGroupRedPacket_resp reply{.sResult = OK,
                                      .ucActiveUserNum = 7,
                                      .ucLeftRedPacketH = packetsLeft_,
                                      .iGULeftRedPacket = 250'000,
                                      .iScoreYestoday = 43'210,
                                      .iScoreToTomorrow = 310'000,
                                      .ucCurActiveNum = 8,
                                      .ucPacketRateTomorrow = 10,
                                      .ucRedPacketNum = 5,
                                      .iLeftRedPacketGold = 250'000};
    for (const mtRedPacketRecord& record : records_) reply.kRecord[reply.uiRecordNum++] = record;
    for (std::size_t i = 1; i < members_.size(); ++i)
      reply.kRecord[reply.uiRecordNum++] = {members_[i].iUserId, static_cast<std::int32_t>(800 * i), 1};
    for (const mtRedPacketRecord& record : std::span(reply.kRecord, reply.uiRecordNum)) {
      reply.iNumToday += record.ucCnt;
      reply.iLeftRedPacketGold -= record.iRedPacketGold;
    }
    return reply;
  }

  static constexpr std::uint8_t kChanged = 4;

  GameServer& server_;
  World& world_;
  std::vector<mtGUInforItem> others_;
  int applied_ = -1;  // of these
  mtGUInforItem own_{};
  bool isOpenToAll_ = false;
  std::vector<mtGUMemItem> members_;  // the player first
  std::vector<mtGUApplyItem> applicants_;
  std::vector<mtRedPacketRecord> records_;
  std::uint8_t packetsLeft_ = 2;
  int membership_ = 0;
  std::size_t turn_ = 0;
};

}  // namespace

void answerGuilds(GameServer& server, World& world) {
  std::make_shared<Guilds>(server, world)->answer();
}

}  // namespace peer
