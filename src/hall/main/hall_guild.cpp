/*
 * Puts the guild button into the current scene, explains it with a speech bubble and takes over
 * news of joining or leaving. The button is handed to SceneMgr, which also gives its position,
 * while the bubble belongs to the hall's layout and is held here only weakly. The calls that move,
 * hide or remove the bubble therefore do nothing when there is none.
 */
#include "hall/main/hall_guild.h"

#include <string>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "ui/kit/speech_bubble.h"

HallGuild::HallGuild(SceneView& view) : view_(view) {
  view.onPush<mtPtclGUNotice_bc>([this](const auto& notice) { dealGUNoticeBc(notice); });
}

void HallGuild::createGuildButton() {
  const UserData& user = UserData::getInstance();
  SceneMgr& mgr = SceneMgr::getInstance();
  const bool mayJoin = user.gunLevel >= user.guildButtonGunLevel;
  // A guild member gets the button at any gun level; others need guildButtonGunLevel, which the
  // hall refresh brings.
  if (mgr.getNotificationNode() || (!user.inGuild && !mayJoin)) return;
  const auto button = mgr.getCurScene()->createNotificationNode("guild_hall_icon.png");
  if (!button) return;
  button->setPosition(mgr.getGuildIconPosition());
  mgr.setNotificationNode(button);
}

void HallGuild::showGuildBtnTips(int kind) {
  engine::Node* layout = view_.layout();
  engine::Node* model = engine::find(layout, "Image_ActivityTips");
  if (!model || SceneMgr::getInstance().isGuildIconTips(kind)) return;
  auto bubble = bubble_.lock();
  // The first call clones the layout's own tip bubble; later calls reuse the clone and change only
  // text and place.
  if (!bubble) {
    bubble_ = bubble = model->clone();
    bubble->setName("Image_GuildBtnTip");
    layout->add(bubble);
  }
  speech_bubble::setText(*bubble, texts::get("GUILD_HALL_TIPS_" + std::to_string(kind)));
  updateGuildBtnTipsPos(SceneMgr::getInstance().getGuildIconPosition());
  bubble->setVisible(true);
}

void HallGuild::updateGuildBtnTipsPos(engine::Vec2 button) {
  constexpr engine::Vec2 kBeside{40, 0};
  // The bubble points 40 to the left of the button: for a button at (100, 300) that is (60, 300).
  if (const auto bubble = bubble_.lock()) speech_bubble::pointAt(*bubble, button - kBeside);
}

void HallGuild::removeGuildBtnTips() {
  if (const auto bubble = bubble_.lock()) bubble->removeSelf();
}

void HallGuild::setGuildBtnTipsVisible(bool visible) {
  if (const auto bubble = bubble_.lock()) bubble->setVisible(visible);
}

void HallGuild::dealGUNoticeBc(const mtPtclGUNotice_bc& notice) {
  enum { kJoined = 1, kLeft = 2, kExpelled = 3 };
  const bool isGuildShown = windows::isOpen(windows::kPopGuildNHall);
  const bool hasJoined = notice.ucType == kJoined;
  // Leaving and expulsion are passed over while the guild window is open, and then inGuild stays
  // as it was. Joining counts in either case, but closes the open windows first.
  const bool hasLeft = (notice.ucType == kLeft || notice.ucType == kExpelled) && !isGuildShown;
  if (!hasJoined && !hasLeft) return;
  if (hasJoined && isGuildShown) view_.removeAllFirstPop(false);
  UserData::getInstance().inGuild = hasJoined;
  UserData::getInstance().clearGUApplyList();
  view_.showNotice(notice.pcMsg);
}
