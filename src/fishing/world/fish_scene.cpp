/*
 * Puts a fishing room on the screen and takes it down again. The first entry loads the background,
 * has FishMgr build sea and room, and then asks for the game server's address; leaving the scene
 * clears the sea. If something essential is missing, leave() sends the player to the main hall
 * instead. One counter, turn_, picks both music and background, and callBgmAndBg moves it on.
 * Windows, questions and link events go to the room's view, with a harmless answer when there is
 * no room.
 */
#include "fishing/world/fish_scene.h"

#include <map>
#include <utility>

#include "core/forgotten.h"
#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/action.h"
#include "engine/lasting.h"
#include "engine/timeline.h"
#include "fishing/world/fish_mgr.h"
#include "ui/base_scene.h"

namespace act = engine::act;

namespace rooms {

using Table = std::map<RoomType, Maker>;

void add(RoomType type, Maker make) {
  // A second entry for the same type replaces the first.
  engine::lasting<Table>()[type] = std::move(make);
}

std::shared_ptr<Room> make(RoomType type) {
  const Table& table = engine::lasting<Table>();
  auto found = table.find(type);
  if (found == table.end()) found = table.find(RoomType::normal);
  // Null only if neither the type nor `normal` has an entry, or if the maker itself returns null.
  return found == table.end() ? nullptr : found->second();
}

}  // namespace rooms

namespace {

constexpr char kUsualBackground[] = "FishBg_1.csb";
constexpr char kMissing[] =
    "default.csb";  // stands for a layout that nobody has; there is nothing to see in it

int roomId() {
  return UserData::getInstance().roomId;
}

// The one whose turn it is; empty when there is none.
std::string turnOf(const std::vector<std::string>& names, std::size_t turn) {
  // The turn only ever grows and wraps here: with three names, turn 4 gives 4 % 3 = 1, the second
  // name.
  return names.empty() ? "" : names[turn % names.size()];
}

// Without the one the player is back in the hall at once, without the other he waits in vain.
void tellWhatIsMissing() {
  const FishData& tables = FishData::getInstance();
  if (tables.getRoomBg(roomId()).empty() || tables.getRoomBgm(roomId()).empty())
    tellForgotten(formatText("SCENE_IMAGES or BACKGROUND_MUSIC of room %d", roomId()), "room.conf");
  if (SceneMgr::getServerTypeByRoomId(roomId()) == 0)
    tellForgotten(formatText("the game server of room %d", roomId()), "core/scene/server_types.cpp");
}

}  // namespace

std::shared_ptr<RunningScene> FishScene::createScene() {
  return BaseScene::create(engine::make<FishScene>());
}

void FishScene::onEnter() {
  // Sea and room are built before the base class enters. Later entries skip this and just start
  // the music again.
  if (std::exchange(firstEnter_, false)) enterFirst();
  BaseView::onEnter();
  playBackGroudMusic();
}

void FishScene::enterFirst() {
  tellWhatIsMissing();
  loadBackGroudBg();
  // Loading the background may already have called leave(), in which case no sea is built. After
  // this check a room exists, which the last line of this method relies on.
  if (!isLeaving_ && !FishMgr::getInstance().initScene(*this)) leave("FishMgrInitScene");
  if (isLeaving_) return;
  // Set before the request goes out, so the progress is already right when an answer comes.
  session().g_enterRoomProgress = kAskedForAddress;
  SceneMgr& manager = SceneMgr::getInstance();
  manager.sendGetGameAddr(manager.getUISwitchToServerType(), roomId(), UserData::getInstance().deskId);
  FishMgr::getInstance().room()->showLoadingLayer();
}

void FishScene::onExit() {
  BaseView::onExit();
  FishMgr::getInstance().clear();
}

// The room cannot be shown. The player is sent to the main hall, once for all that is missing.
void FishScene::leave(const char* missing) {
  constexpr int kRooms = 5100;
  // Several things may be missing in one entry, for example background and music, but only the
  // first is reported and switches the scene.
  if (std::exchange(isLeaving_, true)) return;
  ResourceMgr::getInstance().postResException("room_direct_to_hall", roomId() + kRooms, missing);
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

void FishScene::playBackGroudMusic() {
  const auto names = FishData::getInstance().getRoomBgm(roomId());
  if (names.empty()) return leave("FishScenePlayBackGroudMusic");
  const std::string name = turnOf(names, turn_);
  // An empty list sends the player away, whereas an empty name in the list merely means the
  // default tune.
  MusicMgr::getInstance().playBackMusic(name.empty() ? "bgm_2.ogg" : name + ".ogg");
}

// Leaves turn_ alone, so playBackGroudMusic afterwards returns to the tune the room had before.
void FishScene::playDragonBgm() {
  MusicMgr::getInstance().playBackMusic("den_fight_bgm.ogg");
}

void FishScene::loadBackGroudBg() {
  ResourceMgr& resources = ResourceMgr::getInstance();
  const auto names = FishData::getInstance().getRoomBg(roomId());
  if (names.empty()) return leave("FishSceneLoadBackGroudBg");
  const std::string name = turnOf(names, turn_);
  const std::string file = name.empty() ? "" : resources.getCsbName(name + ".csb");
  // An unnamed or unloadable background falls back to the usual one, and only a room with no list
  // at all is left.
  if (file.empty() || !showBackground(file)) showBackground(resources.getCsbName(kUsualBackground));
}

void FishScene::loadDragonBackGroudBg() {
  if (!showBackground(ResourceMgr::getInstance().getCsbName("FishBg_5.csb"))) loadBackGroudBg();
}

void FishScene::prepareNextBackground() const {
  // Looks one turn ahead without taking it, so it must be called before callBgmAndBg, which then
  // shows this very layout.
  const std::string file = turnOf(FishData::getInstance().getRoomBg(roomId()), turn_ + 1) + ".csb";
  if (engine::layouts::exists(file))
    engine::layouts::prepare(*this, ResourceMgr::getInstance().getCsbName(file));
}

void FishScene::callBgmAndBg() {
  // Counted up first, so that both calls see the same turn. Lists of different length wrap
  // separately: at turn 3, two tunes give the second and three backgrounds give the first.
  ++turn_;
  playBackGroudMusic();
  loadBackGroudBg();
}

// Fades in over the last one, which then goes.
bool FishScene::showBackground(const std::string& file) {
  constexpr int kBehindRoom = 1;
  constexpr double kFadesIn = 0.5;
  // The layout already on show counts as success and is not loaded or faded in again.
  if (background_ && file == backgroundLayout_) return true;
  if (file == kMissing) return false;
  auto layout = engine::layouts::load(file);
  if (!layout) return false;
  // Nothing is changed until the new layout has loaded, so after a failure the old background
  // stays and the caller can try another.
  const auto last = std::exchange(background_, std::move(layout));
  backgroundLayout_ = file;
  add(background_, kBehindRoom);
  if (engine::Timeline* const timeline = engine::Timeline::of(background_.get())) timeline->play(true);
  // The very first background appears at once, since there is nothing beneath it to fade over.
  if (!last) return true;
  background_->setOpacity(0);
  // The old background stays visible underneath for the half second of the fade; removing it
  // earlier would let the emptiness behind show through.
  background_->run(act::sequence({act::fadeIn(kFadesIn), act::call([last] { last->removeSelf(); })}));
  return true;
}

// Handed on to the room.

BaseView* FishScene::room() const {
  Room* const room = FishMgr::getInstance().room();
  return room ? &room->view() : nullptr;
}

int FishScene::serverType() const {
  // 0 also stands for having no room.
  return room() ? room()->serverType() : 0;
}

bool FishScene::onLinkError() {
  return room() && room()->onLinkError();
}

void FishScene::backInForeground() {
  if (room()) room()->backInForeground();
}

void FishScene::stopTrying() {
  if (room()) room()->stopTrying();
}

void FishScene::setGuildBtnTipsVisible(bool visible) {
  if (room()) room()->setGuildBtnTipsVisible(visible);
}

void FishScene::showGuildBtnTips(int kind) {
  if (room()) room()->showGuildBtnTips(kind);
}

void FishScene::showPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  if (room()) room()->showPop(pop, popIn, dim, opacity);
}

void FishScene::showUnderLoadPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  if (room()) room()->showUnderLoadPop(pop, popIn, dim, opacity);
}

void FishScene::showWebView(const Pop& pop, bool popIn, bool dim, int opacity) {
  if (room()) room()->showWebView(pop, popIn, dim, opacity);
}

void FishScene::showNotice(const std::string& text, Answer confirmed) {
  // Without a room the text is not shown and the answer is dropped without being called, so
  // nothing essential may depend on it. The same goes for showQuestion and showLastWord.
  if (room()) room()->showNotice(text, std::move(confirmed));
}

void FishScene::showQuestion(const std::string& text, Answer confirmed, Answer cancelled) {
  if (room()) room()->showQuestion(text, std::move(confirmed), std::move(cancelled));
}

void FishScene::showLastWord(const std::string& text, Answer confirmed) {
  if (room()) room()->showLastWord(text, std::move(confirmed));
}

bool FishScene::canKeyback() const {
  // Without a room the back key stays allowed, so the player is not stuck in an empty scene.
  return !room() || room()->canKeyback();
}

bool FishScene::isHeldUp() const {
  return room() && room()->isHeldUp();
}

void FishScene::removeAllSecondPop(bool animated) {
  if (room()) room()->removeAllSecondPop(animated);
}

void FishScene::removeLoading() {
  if (room()) room()->removeLoading();
}
