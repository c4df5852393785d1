/*
 * Keeps the time of a visit to the sea-map rooms and the number of extra bullets, and shows both.
 * The login brings the time before the button has slid in, so it waits in granted_ until brush()
 * starts the clock; later a restore or bought time starts it again. The clock reports to
 * showTime(), which also writes the remaining seconds into the player's data.
 */
#include "fishing/rooms/sea_map/sea_map_visit.h"

#include <algorithm>
#include <cstdlib>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "fishing/world/fish_mgr.h"
#include "net/protocol/desk_replies.h"

namespace act = engine::act;

namespace {

void report(const std::string& what) {
  ResourceMgr::getInstance().postResException("tmp_seamap_count_time", 5004, what);
}

}  // namespace

SeaMapVisit::SeaMapVisit(RoomFrame& frame, Seats& seats)
    : RoomPart(frame),
      seats_(seats),
      clock_(frame, "updateSeaMapRestTimer", [this](int seconds) { showTime(seconds); }, 1) {
  seats_.hasFreeShots = [this] { return freeShots() > 0; };
  const auto prompt = [this] { onSeaMapPrompt(); };
  view().buttons({
      {"Image_EnterSeam", BaseView::kPressSound, [] { windows::open(windows::kPopSeaMap); },
       BaseView::kShrinks},
      {"Image_BtnSeaMap", BaseView::kPressSound, prompt},
      {"Image_BtnSeaMapTips", BaseView::kPressSound, prompt},
  });
}

bool SeaMapVisit::isSeaNorRoom() {
  constexpr int kCave = 28;
  return FishMgr::getInstance().getRoomId() == kCave;
}

void SeaMapVisit::reset() {
  button_ = {};
  granted_ = extraBullets_ = 0;
  isCharged_ = false;
}

void SeaMapVisit::build(engine::Node& layout) {
  for (const char* const later : {"Node_SeaMap", "Image_EnterSeam", "Image_BtnSeaMap", "Panel_JLfd"})
    engine::setVisible(&layout, later, false);
}

void SeaMapVisit::load() {
  const char* const shown = isSeaNorRoom() ? "Image_EnterSeam" : "Node_SeaMap";
  if (engine::Node* const node = engine::find(layout(), shown))
    node->run(act::sequence({act::wait(1), act::show()}));
  // loggedIn() has only stored the number; here it gets onto the label.
  setExtraBullets(extraBullets_);
}

void SeaMapVisit::brush() {
  constexpr engine::Vec2 kAbove{0, 200};
  engine::Node* const button = engine::find(layout(), "Image_BtnSeaMap");
  button_.take(button, kAbove);
  button_.slide(true);
  engine::setVisible(layout(), "Image_BtnSeaMap", true);
  engine::setVisible(button, "SpriteRbg",
                     seats_.setRoomDescInfo(engine::find<engine::Text>(button, "TextRoom")));
  for (const char* const words : {"NodeText1", "NodeText2"}) engine::setVisible(button, words, false);
  clock_.start(granted_);
}

// Time.

void SeaMapVisit::loggedIn(const mtPtclLoginRoom_resp& login) {
  constexpr int kHarmless = 10;
  extraBullets_ = std::max(login.iRoomArgG, 0);
  if (login.sResult != OK) return;  // the restore tells the time
  granted_ = std::max(login.iRoomArgH, 0);
  const int kept = UserData::getInstance().room28Seconds;
  // In the cave the player's own record should agree with the server: 300 kept and 295 granted
  // pass, 300 and 280 are reported. In the other room only a grant of 0 is.
  if (granted_ == 0 || (isSeaNorRoom() && std::abs(kept - granted_) > kHarmless))
    report(formatText("login_%d_%d", granted_, kept));
}

void SeaMapVisit::restored(const mtDeskCRRestore& reply) {
  granted_ = std::max(reply.iReserve, 0);
  // Before brush() there is no button, and brush() itself will start the clock with what is stored
  // here.
  if (button_.node()) clock_.start(granted_);
}

// He may have bought time for the cave while he is there.
void SeaMapVisit::refresh() {
  // showTime() keeps writing the clock's time into room28Seconds, so a surplus there comes from
  // elsewhere: with 100 left and 400 recorded, 300 are added. Without a surplus the clock runs on
  // undisturbed.
  const int bought = UserData::getInstance().room28Seconds - static_cast<int>(clock_.left());
  if (isSeaNorRoom() && button_.node() && bought > 0) clock_.start(clock_.left() + bought);
}

// At the end the server sends the player out.
void SeaMapVisit::showTime(int seconds) const {
  engine::setText(layout(), "Image_BtnSeaMap/NumTimer", time3Str(seconds));
  UserData& user = UserData::getInstance();
  if (isSeaNorRoom())
    user.room28Seconds = seconds;
  else
    user.seaMapVisit = {seconds, seconds};  // he may want to go on before the hall is told
  // A grant of 0 has not run out, so it is left out here.
  if (granted_ > 0 && clock_.left() <= 0) report(formatText("Timer_0_%d", granted_));
}

void SeaMapVisit::onSeaMapPrompt() const {
  engine::Node* const words =
      engine::find(layout(), isSeaNorRoom() ? "Image_BtnSeaMap/NodeText2" : "Image_BtnSeaMap/NodeText1");
  // Pressing again while the words are shown does nothing; a second sequence would run beside the
  // first, whose end would hide the words too early.
  if (words && !words->isVisible()) words->run(act::sequence({act::show(), act::wait(3), act::hide()}));
}

// Extra bullets.

void SeaMapVisit::setExtraBullets(int bullets) {
  extraBullets_ = bullets;
  if (!isSeaNorRoom()) engine::setNumber(layout(), "Node_SeaMap/AtlasLabel_BulletNum", bullets);
}
