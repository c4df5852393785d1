// The challenges: four fields with some rooms each, which open by the clock.
#include <algorithm>
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/random.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/world/fish_scene.h"
#include "popups/social/contest/contest_entry.h"
#include "popups/social/contest/tzs_cur_rank.h"
#include "popups/social/contest/tzs_room_item.h"
#include "ui/kit/room_entry.h"
#include "ui/kit/window.h"

namespace {

// The server's spaces 14 to 17 are the fields 0 to 3 here; the index is always the space less
// kFirstSpace.
constexpr int kFirstSpace = 14, kFields = 4, kLastSpace = kFirstSpace + kFields - 1;

constexpr double kLeastPause = 3, kMostPause = 60;  // seconds between two questions

// Util::getTime() counts microseconds, hence the division.
double secondsSince(std::int64_t time) {
  return static_cast<double>(Util::getTime() - time) / 1e6;
}

// The rooms of a field, and since when they are known.
struct Field {
  std::vector<mtChallengeRoom> rooms;
  int serverTime = 0;  // second of the day, when they came
  std::int64_t came = 0, asked = 0;
  bool isAsked = false;
  double pause = kLeastPause;
  int stuck = 0;  // outdated rooms that it has asked for; after an answer those that it has left so

  // The server's clock, carried on by the time passed since the answer and cut to whole seconds.
  // It does not wrap at the end of the day but runs past kDay, and tick() relies on that to notice
  // a new day.
  int now() const { return serverTime + static_cast<int>(secondsSince(came)); }
};

// Asks for the four fields at the start and builds its layout when the last of them has come. From
// then on a timer calls tick() once a second: it moves the shown rows along with the clock and,
// when some are outdated, asks for the shown field again through askAnew(). That answer goes to
// renewRooms(), which updates the rows in place and sets the next pause.
class PopTzsInfo : public Window {
 public:
  PopTzsInfo() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init() override;
  void onNetStateChange(int state) override;

 private:
  void askForData() override;
  void dealGetChallengeList(const mtPtclGetChallengeList_resp& reply);
  bool initUiInfo();
  void choose(int field);
  void loadChallengeRooms();
  void renewRooms();

  void tick();
  void scheduleUpdateOpenRoom() const;
  void askAnew(int outdated);
  void forgetQuestions();  // nobody will answer them

  void join(const TzsRoomItem& row);
  void enter(const mtChallengeRoom& room, int timesUsed);  // this entry included
  void leave();

  static constexpr int kNoField = -1;
  std::array<Field, kFields> fields_;
  // kNoField until the first choose(). The other methods index fields_ with it unchecked, so
  // choose(0) follows initUiInfo() directly, which starts the timer.
  int current_ = kNoField;
  ListFiller rows_{0.1};
};

bool PopTzsInfo::init() {
  for (const char* const sheet : {"challenges.plist", "ranks.plist"}) engine::pictures::addSheet(sheet);
  if (!Window::init()) return false;
  // Turns a handler for a row into one for the pressed widget; if rowOf() finds no row, the press
  // does nothing.
  const auto withRow = [](auto f) {
    return [f](engine::Widget& pressed) {
      if (const auto* const row = rowOf<TzsRoomItem>(pressed)) f(*row);
    };
  };
  const auto joins = withRow([this](const TzsRoomItem& row) { join(row); });
  buttons({
      {"Image_TzsInfoX", kCloseSound, [this] { leave(); }},
      {"Image_BtnJoin", kPressSound, joins},
      {"Image_BtnRestart", kPressSound, joins},
      {"Image_BtnCotinue", kPressSound, withRow([this](const TzsRoomItem& row) {
         // Continuing uses up no further entry, so the count is passed on as it is, whereas join()
         // adds one. The room is copied, as the row may be renewed while the player is being
         // asked.
         askBeforeContest(*this, [this, room = row.room()] { enter(room, room.ucTimesUsed); });
       })},
      {"Image_ComBg", kPressSound, withRow([](const TzsRoomItem& row) {
         if (RunningView* const view = SceneMgr::getInstance().getCurView())
           view->showPop(makeTzsCurRank(row.room()), true, true, 0);
       }),
       kStill},
  });
  for (int field = 0; field < kFields; ++field)
    buttons(
        {{formatText("Panel_Filed_%d", field + 1), kPressSound, [this, field] { choose(field); }, kStill}});
  overhear<mtPtclGetChallengeList_resp>([this](const auto& reply) { dealGetChallengeList(reply); });
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { forgetQuestions(); });
  return true;
}

void PopTzsInfo::askForData() {
  // The order matters: dealGetChallengeList() takes the answer for kLastSpace as the sign that the
  // others have come too.
  for (int space = kFirstSpace; space <= kLastSpace; ++space)
    request(mtPtclGetChallengeList_invoke{static_cast<std::uint8_t>(space)});
}

void PopTzsInfo::onNetStateChange(int state) {
  if (state < 0) forgetQuestions();
  Window::onNetStateChange(state);
}

// The server may end each connection, and that of all players in the same moment.
void PopTzsInfo::forgetQuestions() {
  // Only fields with an open question wait longer. The random factor keeps many players from
  // asking again together: a pause of 3 seconds becomes 4.5 to 7.5, and the growth ends at 60.
  for (Field& field : fields_)
    if (std::exchange(field.isAsked, false))
      field.pause = std::min(field.pause * Random().between(1.5f, 2.5f), kMostPause);
}

// The wait goes on until the last field has come; later only the one that is shown is asked for.
void PopTzsInfo::dealGetChallengeList(const mtPtclGetChallengeList_resp& reply) {
  if (!hasData() && reply.ucSpaceId != kLastSpace) goOnWaiting<mtPtclGetChallengeList_resp>();
  const int index = reply.ucSpaceId - kFirstSpace;
  if (index < 0 || index >= kFields) return;
  Field& field = fields_[static_cast<size_t>(index)];
  // Cleared before the answer can be dropped below. Otherwise a field that the player has left in
  // the meantime would count as asked, and askAnew() would stay silent when he returns to it.
  field.isAsked = false;
  if (hasData() && index != current_) return;
  field.rooms.assign(reply.kRoom, reply.kRoom + reply.ucNumRoom);
  for (mtChallengeRoom& room : field.rooms)
    if (room.kLoginCost.usType == 0) room.kLoginCost.usType = kGold;  // an entry that costs nothing: "0 Gold"
  // The server's time and the local time of arrival belong together, as now() adds the one to the
  // time since the other. Setting just one of them would shift the clock of the field.
  field.serverTime = challenge_times::secondsOf(reply.iServerTime);
  field.came = Util::getTime();
  if (hasData()) return renewRooms();
  if (reply.ucSpaceId != kLastSpace) return;
  dataArrived();
  if (initUiInfo()) choose(0);
}

bool PopTzsInfo::initUiInfo() {
  constexpr double kStep = 1;  // seconds
  if (!setLayout("PopTzsInfo.csb") || !rows_.take(layout(), "ListView_Competition")) return false;
  if (auto* const fields = layout()->find<engine::List>("ListView_Filed")) fields->setScrollBar(false);
  MusicMgr::getInstance().playBackMusic("bgm_cpt.ogg", true);
  engine::every(*this, "SCHEDULE_UPDATE_OFFSET_TIME", kStep, [this](double) { tick(); });
  return true;
}

void PopTzsInfo::choose(int field) {
  // A second press on the same field changes nothing. The first call gets through because current_
  // is still kNoField.
  if (field == current_) return;
  current_ = field;
  const auto* const list = layout()->find<engine::List>("ListView_Filed");
  for (int i = 0; list && i < list->count(); ++i)
    for (const std::string part : {"Image_FiledBg", "Image_Name"}) {
      engine::setVisible(list->item(i), part + "_s", i == field);
      engine::setVisible(list->item(i), part, i != field);
    }
  loadChallengeRooms();
}

// The store's reviewer doesn't see the first room of all.
void PopTzsInfo::loadChallengeRooms() {
  const Field& field = fields_[static_cast<size_t>(current_)];
  const size_t first = current_ == 0 && UserData::getInstance().iosReview == 1 ? 1 : 0;
  // Subtracted as signed numbers: an empty field with its first room hidden gives -1, which counts
  // as no rooms, and not a huge unsigned value.
  const auto count = static_cast<int>(field.rooms.size()) - static_cast<int>(first);
  engine::setVisible(layout(), "Text_none", count <= 0);
  rows_.fill<TzsRoomItem>(std::max(count, 0), [&field, first](TzsRoomItem& row, int index) {
    const size_t at = first + static_cast<size_t>(index);
    // Checked for each row, since rows_ is not set to kAtOnce: a shorter list may have replaced
    // field.rooms before a later row is filled.
    if (at < field.rooms.size()) row.setUIInfo(field.rooms[at], field.now());
  });
}

void PopTzsInfo::renewRooms() {
  Field& field = fields_[static_cast<size_t>(current_)];
  field.stuck = 0;
  for (int i = 0; i < rows_.list()->count(); ++i) {
    auto& row = dynamic_cast<TzsRoomItem&>(*rows_.list()->item(i));
    // Matched by id and not by position, because the server may change the order and the first
    // room may be hidden. A row whose room is gone from the answer keeps its old data.
    const auto room = std::ranges::find(field.rooms, row.room().ucRoomId, &mtChallengeRoom::ucRoomId);
    if (room != field.rooms.end()) row.renew(*room, field.now());
    field.stuck += row.isOutdated();
  }
  // While rows stay outdated the pause doubles: 3, 6, 12, 24, 48, then 60 seconds. An answer that
  // settles them all brings it back to 3.
  field.pause = field.stuck > 0 ? std::min(2 * field.pause, kMostPause) : kLeastPause;
}

void PopTzsInfo::tick() {
  scheduleUpdateOpenRoom();
  Field& field = fields_[static_cast<size_t>(current_)];
  const int now = field.now();
  // The new day counts as one outdated item, so the field is asked for even if none of its rows is
  // outdated.
  int outdated = now >= challenge_times::kDay;  // what he has used up may be had again
  for (int i = 0; i < rows_.list()->count(); ++i) {
    auto& row = dynamic_cast<TzsRoomItem&>(*rows_.list()->item(i));
    row.updateState(now);
    outdated += row.isOutdated();
  }
  // Compared with the number already asked for, so that the same stuck rooms don't shorten the
  // pause again. With stuck at 1, a count of 2 resets the pause to 3 seconds, while a count of 1
  // leaves it as it has grown.
  if (outdated > field.stuck) field.pause = kLeastPause;  // another one has just opened or closed
  if (outdated > 0) askAnew(outdated);
}

// The hall names it on its button. It stays the same as long as it is open.
void PopTzsInfo::scheduleUpdateOpenRoom() const {
  std::vector<int> open;
  for (const Field& field : fields_)
    for (const mtChallengeRoom& room : field.rooms)
      if (challenge_times::outlook(room, field.now()).state == challenge_times::State::open)
        open.push_back(room.ucRoomId);
  int& shown = UserData::getInstance().openChallengeRoom;
  // Keeps the room shown if it is among the open ones, else takes the first in the order of the
  // fields, or 0 if none is open. With 3 and 5 open, 5 stays; once 5 closes, 3 follows.
  if (std::ranges::find(open, shown) == open.end()) shown = open.empty() ? 0 : open.front();
}

// One question at a time, and ever later after answers that have changed nothing: a room may be open all day and let
// nobody in.
void PopTzsInfo::askAnew(int outdated) {
  Field& field = fields_[static_cast<size_t>(current_)];
  // The pause runs from the later of the last accepted answer and the last question. A question
  // that was dropped moves asked but not came, and without asked the next one would go out too
  // early.
  if (field.isAsked || secondsSince(std::max(field.came, field.asked)) < field.pause) return;
  field.isAsked = true;
  field.asked = Util::getTime();
  field.stuck = outdated;
  SceneMgr::getInstance().send(
      mtPtclGetChallengeList_invoke{static_cast<std::uint8_t>(kFirstSpace + current_)});
}

void PopTzsInfo::join(const TzsRoomItem& row) {
  const mtChallengeRoom& room = row.room();
  const int left = room.ucTimesMax - room.ucTimesUsed;
  const auto& [goods, count] = room.kLoginCost;
  if (!match_end::isHasNextCost(*this, room.kLoginCost)) return;
  if (left <= 0) return showNotice(texts::get("LOGIN_ROOM_ENTER_MAX"));
  const std::string price =
      texts::get("LOGIN_ROOM_ENTER_NUM", count, FishData::getInstance().getPropName(goods), left);
  // The room is captured as a copy, so the player enters the one whose price he has read, even if
  // the row has changed since. His gold, gun level and VIP level are checked after he agrees.
  showQuestion(price + poolText(), [this, room] {
    // A negative minimum means no limit here; cast directly, -1 would become 4294967295.
    const std::uint32_t gold = room.iGoldMin > 0 ? static_cast<std::uint32_t>(room.iGoldMin) : 0;
    if (!room_entry::refuse(*this, room_entry::check({gold, room.ucGunLevelMin, room.ucVipMin})))
      enter(room, room.ucTimesUsed + 1);
  });
}

void PopTzsInfo::enter(const mtChallengeRoom& room, int timesUsed) {
  UserData& user = UserData::getInstance();
  const auto outlook = challenge_times::outlook(room, fields_[static_cast<size_t>(current_)].now());
  user.lastRoomCard = 0;
  // Worked out at the moment of entering, as time has passed while the player was being asked. A
  // room that isn't open gives 0 seconds.
  user.challengeSecondsLeft = outlook.state == challenge_times::State::open ? outlook.seconds : 0;
  user.challengeEntriesLeft = std::max(room.ucTimesMax - timesUsed, 0);
  enterContest(room.ucRoomId, kReturnToChallenges);
}

void PopTzsInfo::leave() {
  SceneMgr& mgr = SceneMgr::getInstance();
  // initUiInfo() has replaced the music. Over a fishing scene the scene starts its own again;
  // anywhere else, also without a current view, the lobby's is played.
  if (auto* const sea = dynamic_cast<FishScene*>(mgr.getCurView()))
    sea->playBackGroudMusic();
  else
    MusicMgr::getInstance().playBackMusic("bgm_lobby.ogg", true);
  if (mgr.getCurSceneType() == kMainHall) UserData::getInstance().returnTarget = 0;
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopTzsInfo() {
  return engine::make<PopTzsInfo>();
}
