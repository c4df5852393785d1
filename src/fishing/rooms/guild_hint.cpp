/*
 * Shows the tip at the guild button to a player who is in a guild, unless the scene manager says
 * the tip is done with. build() decides this for each layout; the other two methods look the
 * bubble up by name every time, so they do nothing once it has been removed.
 */
#include "fishing/rooms/guild_hint.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "ui/kit/speech_bubble.h"

namespace {

constexpr char kBubble[] = "Image_GuildBtnTip";

}  // namespace

void GuildHint::build(engine::Node& layout) {
  constexpr int kInRooms = 3;
  SceneMgr& scenes = SceneMgr::getInstance();
  engine::Node* const bubble = layout.find(kBubble);
  if (!bubble) return;
  const bool isNews =
      scenes.getNotificationNode() && UserData::getInstance().inGuild && !scenes.isGuildIconTips(kInRooms);
  bubble->setVisible(isNews);
  if (!isNews) return;
  speech_bubble::setText(*bubble, texts::get("GUILD_HALL_TIPS_2"));
  updateGuildBtnTipsPos(scenes.getGuildIconPosition());
}

void GuildHint::updateGuildBtnTipsPos(engine::Vec2 button) {
  // Keeps the tip clear of the button's centre: for a button at (500, 300) pointAt() gets (460,
  // 300).
  constexpr engine::Vec2 kBeside{40, 0};
  if (engine::Node* const bubble = engine::find(layout(), kBubble))
    speech_bubble::pointAt(*bubble, button - kBeside);
}

void GuildHint::removeGuildBtnTips() {
  if (engine::Node* const bubble = engine::find(layout(), kBubble)) bubble->removeSelf();
}
