/*
 * Runs the loading layer in two modes, told apart by the layer's name. Entering loads the sheets,
 * then checks twice a second for the connection and calls ready. Restoring loads nothing. In both,
 * the progress also counts the login or restore reply and the state of the sea.
 */
#include "fishing/rooms/room_loading.h"

#include <algorithm>
#include <string>
#include <vector>

#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/texts.h"
#include "engine/name_list.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"
#include "ui/loading_layer.h"

namespace {

constexpr char kRoomSheets[] = "fishres";
constexpr char kEntering[] = "LOGIN_LOAD", kRestoring[] = "";
constexpr char kCheckConnection[] = "SCHEDULE_CHECK_SEND_LOGIN_ROOM";

}  // namespace

void RoomLoading::showLoadingLayer() {
  // A check left from an earlier load would call ready before the new one is done.
  engine::cancel(view(), kCheckConnection);
  isLoaded_ = false;
  show(kEntering);
}

void RoomLoading::showRestoring() {
  view().removeLoading();
  show(kRestoring);
}

void RoomLoading::show(const char* name) {
  isAnswered_ = hasSea_ = false;
  if (const auto layer = view().showLoading(this, ResourceMgr::getInstance().getCsbName("LoadingLayer.csb")))
    layer->setName(name);
}

void RoomLoading::excuTask(LoadingLayer& layer) {
  if (layer.name() != kEntering) return;
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  std::vector<std::string> sheets = engine::nameList("load.plist", kRoomSheets);
  // A sheet in both lists is loaded once and counted once in the progress.
  for (const std::string& own : engine::nameList("load.plist", frame_.kind.sheets))
    if (std::ranges::find(sheets, own) == sheets.end()) sheets.push_back(own);
  chain_.start(std::move(sheets), engine::nameList("loadexport.plist", "fishing"), [this] { loaded(); });
}

int RoomLoading::onProgress(LoadingLayer& layer) {
  layer.setLoadDesc(texts::get(layer.name() == kEntering ? "LOAD_LOADING" : "LOAD_GETNETDATA"));
  // With 8 sheets, 4 of them loaded, and one reply in, this gives (1 + 4) * 100 / (2 + 8) = 50. It
  // reaches 100 when both replies are there, too.
  const int replies = isAnswered_ + hasSea_, awaited = 2;
  return (replies + static_cast<int>(chain_.loadedSheets())) * 100 /
         (awaited + static_cast<int>(chain_.sheets()));
}

void RoomLoading::loaded() {
  constexpr double kInterval = 0.5;
  isLoaded_ = true;
  waited_ = 0;
  for (const char* sheets : {kRoomSheets, frame_.kind.sheets}) loadAhead(view(), sheets);
  if (const auto scene = FishMgr::getInstance().scene()) scene->prepareBackground();
  engine::every(view(), kCheckConnection, kInterval, [this](double passed) { enterWhenConnected(passed); });
  // Saves the first half second if the connection stands already. The timer must be set before
  // this, since success cancels it.
  enterWhenConnected(0);
}

void RoomLoading::enterWhenConnected(double passed) {
  if (session().g_enterRoomProgress != kConnected) return awaitConnection(passed);
  engine::cancel(view(), kCheckConnection);
  ready();
}

// The player is asked then whether to try again; until he has answered nobody waits for the server.
void RoomLoading::awaitConnection(double passed) {
  constexpr double kPatience = 60;
  // Time counts from zero again while a second-level window is open.
  waited_ = view().getNowHasSecondPops() ? 0 : waited_ + passed;
  if (waited_ >= kPatience) SceneMgr::getInstance().giveUpConnection();
}
