// The guild of a player who belongs to one: a window of many parts.
#include <utility>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "popups/social/guild/guild_management.h"
#include "popups/social/guild/guild_page.h"
#include "popups/social/guild/guild_rooms.h"
#include "popups/social/guild/guild_settings.h"
#include "popups/social/guild/red_packets.h"
#include "ui/kit/window.h"

namespace {

// Names of two timers: the first asks for the info again after a pause, the second holds back
// refreshes that follow each other too closely. Both are cancelled when the membership ends.
constexpr char kRefresh[] = "ScheduleOnce_UpdateGuWithMemInfo", kCalm[] = "calm after a change";

// Receives the answers and pushes about the guild, stores them in parts_ and lets the parts redraw
// themselves. The parts reach back through the callbacks that init() sets. Once hasLeft_ is set,
// nothing more is asked for by askForData().
class PopGuildNHall : public Window {
 public:
  bool init() override;

 private:
  void askForData() override;
  void refresh();
  void guildChanged();
  void dealGUInfoRefresh(const mtPtclGUInfoRefresh_resp& reply);
  void infoFailed(int result);
  void updateGuInfo();
  void memberGone();
  void dealGUNoticeBc(const mtPtclGUNotice_bc& notice);

  windows::OpenMark open_{windows::kPopGuildNHall};
  // Has to stay above the parts, which are built with a reference to it: members are created in
  // this order and destroyed in reverse.
  GuildParts parts_{*this};
  GuildPage page_{parts_};
  GuildManagement management_{parts_};
  GuildSettings settings_{parts_};
  GuildRooms rooms_{parts_};
  RedPackets packets_{parts_};
  // hasInfo_ tells whether there is something to show, and so whether a failure may leave the
  // window open.
  bool hasInfo_ = false, hasLeft_ = false;
  bool hasChanged_ = false;     // since it was asked for last
  bool isRefusalTold_ = false;  // it asks again by itself, and may be refused each time
};

bool PopGuildNHall::init() {
  for (const char* const sheet : {"guild.plist", "ranks.plist"}) engine::pictures::addSheet(sheet);
  if (!Window::init() || !setLayout("GuildMainHall.csb") || !page_.take(layout())) return false;
  // The parts are already constructed here, so none of them may count on these callbacks in its
  // constructor.
  parts_.infoChanged = [this] { updateGuInfo(); };
  parts_.closeHall = [this] {
    memberGone();
    close();
  };
  parts_.goodsOutdated = [this] { goodsOutdated(); };
  buttons({{"Image_GuildHallX", kCloseSound, [this] { close(); }}});
  // Overheard because the info is asked for in more than one way: by askForData() and by the
  // refreshes of parts_.
  overhear<mtPtclGUInfoRefresh_resp>([this](const auto& reply) {
    reply.sResult == OK ? dealGUInfoRefresh(reply) : infoFailed(reply.sResult);
  });
  overhear<mtPtclGURefreshMem_resp>([this](const auto& page) {
    // The lists are redrawn when addMembers() reports true, not for each page that comes in.
    if (!parts_.guild.addMembers(page)) return;
    page_.loadGuHallMemList();
    management_.updateMembers();
  });
  onPush<mtPtclGUNotice_bc>([this](const auto& notice) { dealGUNoticeBc(notice); });
  return true;
}

// Also whenever the connection is back: what was lost with it may have changed anything in the guild.
void PopGuildNHall::askForData() {
  if (hasLeft_) return;
  // On the first call the player is noted as a member, and the offers kept for joining are
  // dropped.
  if (!hasInfo_) {
    UserData::getInstance().inGuild = true;
    UserData::getInstance().clearGUApplyList();
  }
  request(mtPtclGUInfoRefresh_invoke{});
  parts_.refreshMembers();
  management_.refreshApplicants();
  packets_.refresh();
}

void PopGuildNHall::refresh() {
  // A change may come before the pause is over. The waiting timer is cancelled, and
  // dealGUInfoRefresh() starts it anew when the info is there.
  engine::cancel(*this, kRefresh);
  parts_.refreshInfo();
  parts_.refreshMembers();
}

// In a large guild something happens all the time: everything that does within this time is asked for together.
void PopGuildNHall::guildChanged() {
  constexpr double kTogether = 3;  // seconds
  // A change at second 0 refreshes at once; those at seconds 1 and 2 just set the flag, and one
  // refresh at second 3 covers both. If nothing was noted by then, the timer ends without a
  // request.
  hasChanged_ = true;
  if (engine::isScheduled(*this, kCalm)) return;
  hasChanged_ = false;
  refresh();
  engine::once(*this, kCalm, kTogether, [this] {
    if (hasChanged_) guildChanged();
  });
}

void PopGuildNHall::dealGUInfoRefresh(const mtPtclGUInfoRefresh_resp& reply) {
  constexpr double kPause = 180;  // seconds
  hasInfo_ = true;
  // After a success the next refusal is news again and will be told.
  isRefusalTold_ = false;
  parts_.guild.takeInfo(reply);
  UserData::getInstance().unionId = reply.iUnionId;
  updateGuInfo();
  engine::once(*this, kRefresh, kPause, [this] { refresh(); });
}

void PopGuildNHall::infoFailed(int result) {
  if (hasLeft_) return;
  // A guild that no longer exists ends the membership and the window, even if its info was shown
  // before. Other failures leave a window that has info open, and are told once until an answer
  // succeeds.
  const bool isOver = result == FAIL_GU_NAME_NOEXIST;
  if (isOver) {
    memberGone();
    endMembership();
  }
  if (!isOver && std::exchange(isRefusalTold_, true)) return;
  hasInfo_ && !isOver ? showFailure(result) : giveUp(result);
}

void PopGuildNHall::updateGuInfo() {
  page_.updateGuInfo();
  // The red packets call this through infoChanged too, so the dot follows their number.
  engine::setVisible(layout(), "Image_BtnGuildWelfare/Sprite_TipsDot", packets_.isOneLeft());
  management_.update();
}

void PopGuildNHall::dealGUNoticeBc(const mtPtclGUNotice_bc& notice) {
  enum : std::uint8_t { kExpelled = 2, kDismissed = 3, kChanged = 4 };
  if (notice.ucType == kChanged) return guildChanged();
  // Other kinds of notice are ignored.
  if (notice.ucType != kExpelled && notice.ucType != kDismissed) return;
  memberGone();
  endMembership();
  showNotice(texts::reason(notice.pcMsg, FAIL_GU_NAME_NOEXIST), [this] { close(); });
}

// No failure matters any more.
void PopGuildNHall::memberGone() {
  // Keeps infoFailed() silent and askForData() from asking again after a reconnection. The timers
  // must go as well, since each can lead to another refresh.
  hasLeft_ = true;
  rooms_.memberGone();
  for (const char* const timer : {kRefresh, kCalm}) engine::cancel(*this, timer);
}

}  // namespace

std::shared_ptr<engine::Node> makePopGuildNHall() {
  return engine::make<PopGuildNHall>();
}
