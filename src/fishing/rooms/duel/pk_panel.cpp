/*
 * Shows both players of a duel with their points, the room number and the time left. The panel
 * starts hidden; a ranking push makes it visible, slides it in if it is still out, sets the clock
 * and fills the sides, with the local player as side 1. A restore sets the clock alone and leaves
 * names and points to the next push.
 */
#include "fishing/rooms/duel/pk_panel.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "engine/named_nodes.h"
#include "net/protocol/desk_replies.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr int kItems = 3;  // both players, then the one who hears it once more

std::string shownText(engine::Node* panel, const std::string& number) {
  const auto* const label = engine::find<engine::NumberLabel>(panel, number);
  return label ? label->text() : "";
}

// Clears a pulse still under way, so two don't pull at the scale together. Sizes are absolute: the
// label grows to 1.5 and comes to rest at 0.8, however far the last one got.
void pulse(engine::Node* label) {
  constexpr float kRest = 0.8f, kLarge = 1.5f;
  if (!label) return;
  label->stopActions();
  label->run(act::sequence({act::scaleTo(0.2, kLarge), act::scaleTo(0.1, kRest)}));
}

}  // namespace

bool isOwnNick(const char* nickname) {
  return UserData::getInstance().nickname == nickname;
}

PkPanel::PkPanel(RoomFrame& frame)
    : RoomPart(frame), clock_(frame, "PKupdatePkUsersTimer", [this](int seconds) {
        // Must not run during construction, since panel_ is initialised after clock_. It asks for
        // the node anew at each call, so it follows a reset and reload.
        engine::setText(panel_.node(), "AtlasLabel_LastTime", time2Str(seconds));
      }) {
  view().onPush<mtPtclCompRank_broadcast>([this](const auto& ranks) { showPkUsersInfoUI(ranks); });
}

void PkPanel::load() {
  constexpr engine::Vec2 kAbove{0, 200};
  panel_.take(engine::find(layout(), "Node_PkInfo"), kAbove);
  if (panel_.node()) panel_.node()->setVisible(false);
}

void PkPanel::restored(const mtDeskCRRestore& reply) {
  clock_.start(reply.iReserve);
}

void PkPanel::showPkUsersInfoUI(const mtPtclCompRank_broadcast& ranks) {
  if (panel_.node()) panel_.node()->setVisible(true);
  if (!panel_.isIn()) panel_.slide(true);
  const int number = UserData::getInstance().roomNumber;
  engine::setText(panel_.node(), "AtlasLabel_RoomNo", formatText("%04d", number));
  engine::setVisible(panel_.node(), "Node_RoomNo", number > 0);
  clock_.start(ranks.usRankArg);
  if (ranks.ucNumItems != kItems) return;
  // If the own name isn't first, item 1 goes to side 1 and item 0 to side 2, even when neither
  // name matches.
  const bool isFirst = isOwnNick(ranks.kRankItem[0].pcNickName);
  showPlayer(ranks.kRankItem[isFirst ? 0 : 1], 1);
  showPlayer(ranks.kRankItem[isFirst ? 1 : 0], 2);
}

void PkPanel::showPlayer(const mtCompRankItem& player, int side) const {
  constexpr int kFirstIcon = 3;  // of a player who has chosen none
  engine::Node* const panel = panel_.node();
  const int icon = player.sRankExt == 0 ? kFirstIcon : player.sRankExt;
  widgets::setPicture(panel, formatText("Sprite_Head%d/Sprite_Ico", side),
                      ResourceMgr::getInstance().getTexSprName(formatText("select_head_icon_%d.png", icon)));
  widgets::setLine(panel, formatText("Text_Nick%d", side), player.pcNickName);
  // Read before the number is set: a ranking with the same points, say 120 again, gives no pulse.
  const std::string points = formatText("AtlasLabel_PkVal%d", side), before = shownText(panel, points);
  engine::setNumber(panel, points, player.iScore);
  if (side == 1 && player.iScore > 0 && shownText(panel, points) != before)
    pulse(engine::find(panel, points));
}
