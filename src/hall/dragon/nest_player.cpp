/*
 * Shows on the left of the hall what the server reports of the player: level, skills and blood,
 * and with them the boss he has reached. init blanks it all; then the hall passes the boss on to
 * showProgress, while the reply with the user's info is handled here. A number of 0 counts as
 * nothing to show and hides its label.
 */
#include "hall/dragon/nest_player.h"

#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/named_nodes.h"
#include "ui/kit/scene_view.h"

namespace {

void showNumber(engine::Node* layout, const std::string& label, int number) {
  widgets::setNumber(layout, label, number);
  engine::setVisible(layout, label, number != 0);
}

}  // namespace

void showNestPicture(engine::Node* root, const std::string& path, const std::string& picture) {
  if (auto* const image = engine::find<engine::Image>(root, path))
    image->setVisible(image->setPicture(picture));
}

NestPlayer::NestPlayer(SceneView& hall) : hall_(hall) {
  hall.onSuccess<mtPtclDragonUserInfo_resp>([this](const auto& reply) { dealDragonUserInfo(reply); },
                                            [this](int result) { refused(result); });
}

// The hall asks again for late news; who is refused is told once.
void NestPlayer::refused(int result) {
  // The exchange comes first, so a refusal that arrives while a window is open also counts as
  // told, and later ones stay silent. Only a successful reply clears the flag in
  // dealDragonUserInfo.
  if (!std::exchange(isRefused_, true) && !hall_.getNowHasPops()) hall_.showFailure(result);
}

void NestPlayer::init() {
  engine::setVisible(hall_.layout(), "Image_ArrivePro", false);
  engine::setText(hall_.layout(), "Node_Left/Text_Nick", "");
  updateDragonNestUserBlood(0);
  for (int line = 1; line <= 4; ++line) updateDragonNestLevelUpInfo(line, 0);
}

void NestPlayer::sendGetDragonUserInfo() {
  SceneMgr::getInstance().ask(mtPtclDragonUserInfo_invoke{});
}

void NestPlayer::showProgress(int boss) {
  boss_ = boss;
  showNestPicture(hall_.layout(), "Image_ArrivePro", formatText("dn_hall_boss_name_%d.png", boss));
  widgets::setLine(hall_.layout(), "Node_Left/Text_Nick", UserData::getInstance().nickname);
}

void NestPlayer::dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply) {
  isRefused_ = false;
  int line = 0;
  for (const levelUpInfo& info : reply.pkSkillInfo) updateDragonNestLevelUpInfo(++line, info.ucCurLevel);
  updateDragonNestUserBlood(reply.pkSkillInfo[0].usResultValue);
}

void NestPlayer::updateDragonNestLevelUpInfo(int line, int level) {
  showNumber(hall_.layout(), formatText("Node_Left/AtlasLabel_LevelUp_%d", line), level);
  // The player's own level stands in two places, which are written together here to keep them
  // equal.
  if (line == 1) showNumber(hall_.layout(), "Node_Left/AtlasLabel_UserLevel", level);
}

void NestPlayer::updateDragonNestUserBlood(int blood) {
  showNumber(hall_.layout(), "Node_Left/AtlasLabel_Blood", blood);
}
