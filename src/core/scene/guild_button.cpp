/*
 * Gives each scene its guild button, places it and decides when it is seen and which window a tap
 * opens. resumeNotificationGuildIcon() builds a fresh node for the running scene and passes it to
 * setNotificationNode(), which removes the old one and hangs up the new. The node is held weakly,
 * so it may vanish with its scene; installed_ outlasts it and tells the next scene to build
 * another. Places and tips live in the settings alone, under keys that begin with the user id.
 */
#include "core/scene/guild_button.h"

#include "core/player/user_data.h"
#include "core/scene/fishing_room.h"
#include "core/scene/screen.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "core/side_games.h"
#include "engine/settings.h"

namespace {

constexpr char kPicture[] = "guild_hall_icon.png";
constexpr engine::Vec2 kOffTheDesks{150, 602};  // of the dragon-nest hall

// Every player has his own.
std::string key(const char* name) {
  return std::to_string(UserData::getInstance().userId) + "_" + name;
}

struct Place {
  engine::Vec2 first;
  std::string x, y;  // settings
};

engine::Vec2 firstPlaceIn(int scene) {
  if (scene == kDragonNestHall) return kOffTheDesks;
  const SideGame* const game = findSideGame(&SideGame::scene, scene);
  return game ? game->guildButton : kUsualGuildButton;
}

// Where it doesn't begin at the usual place, the player's own place for it counts in that scene alone.
Place placeIn(int scene) {
  const engine::Vec2 first = firstPlaceIn(scene);
  // For user 7 the usual place is kept as "7_guico_posx", shared by the scenes that begin there; a
  // scene with tag 12 and a place of its own uses "7_guico_posx_12".
  std::string end = first == kUsualGuildButton ? "" : "_" + std::to_string(scene);
  // Once it began there on the way out of a window, and whoever had tapped it found it there again.
  if (scene == kHoldem) end += "_beside_windows";
  return {first, key("guico_posx") + end, key("guico_posy") + end};
}

std::string tipsKey(int kind) {
  return key("guico_tips") + "_" + std::to_string(kind);
}

}  // namespace

void GuildButton::setNotificationNode(std::shared_ptr<engine::Node> node) {
  engine::Node* before = getNotificationNode();
  // Setting the same node again must not take it out of its scene.
  if (before && before != node.get()) before->removeSelf();
  // Null uninstalls the button: resumeNotificationGuildIcon() then does nothing until a node is
  // set again.
  installed_ = node != nullptr;
  node_ = node;
  RunningScene* scene = screen_.scene();
  if (node && !node->parent() && scene && scene->getNotificatonNode()) scene->getNotificatonNode()->add(node);
}

void GuildButton::setNotificationNodeVisible(bool visible) {
  if (engine::Node* node = getNotificationNode()) node->setVisible(visible);
}

// A fishing room shows none; the scene after it does again.
void GuildButton::resumeNotificationGuildIcon() {
  RunningScene* scene = screen_.scene();  // null when the game has ended
  if (!installed_ || !scene || screen_.tag() == kFishingRoom) return;
  std::shared_ptr<engine::Node> button;
  if (UserData::getInstance().inGuild) button = scene->createNotificationNode(kPicture);
  if (button) button->setPosition(getGuildIconPosition());
  setNotificationNode(std::move(button));
}

void GuildButton::checkGuildIconVisible() {
  RunningView* view = screen_.view();
  if (!view) return;
  // Outside a guild the button gives way to any window of the view. For a member it stays beside
  // them, except while the guild's own window is open.
  const bool visible = !view->isLoading() && (UserData::getInstance().inGuild || !view->hasWindows()) &&
                       !windows::isOpen(windows::kPopGuildNHall);
  setNotificationNodeVisible(visible);
  view->setGuildBtnTipsVisible(visible);
}

void GuildButton::setGuildIconPosition(engine::Vec2 position) {
  const Place place = placeIn(screen_.tag());
  engine::settings::setFloat(place.x, position.x);
  engine::settings::setFloat(place.y, position.y);
}

engine::Vec2 GuildButton::getGuildIconPosition() const {
  const Place place = placeIn(screen_.tag());
  const float x = engine::settings::getFloat(place.x), y = engine::settings::getFloat(place.y);
  // A stored 0 counts as not set, for each coordinate by itself: 0 and 300 give the first x with y
  // 300.
  return {x == 0 ? place.first.x : x, y == 0 ? place.first.y : y};
}

void GuildButton::setGuildIconTips(int value, int kind) {
  engine::settings::setInt(tipsKey(kind), value);
}

int GuildButton::isGuildIconTips(int kind) const {
  return engine::settings::getInt(tipsKey(kind));
}

void GuildButton::showGuildPop() {
  RunningView* view = screen_.view();
  if (!view || screen_.isSentAway()) return;
  const auto room = screen_.fishingRoom();
  // In a room that he has not entered yet, a tap counts only once the progress has reached
  // kConnected.
  if (room && session().g_enterRoomProgress != kConnected && !room->hasEntered()) return;
  if (!UserData::getInstance().inGuild) {
    windows::open(windows::kPopGuildJoin);
    return;
  }
  view->removeAllSecondPop(false);
  windows::open(windows::kPopGuildNHall);
}
