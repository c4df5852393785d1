#include "popups/items/bag/bag_header.h"

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/widgets.h"
#include "popups/items/bag/head_icons.h"
#include "ui/kit/widget_values.h"

namespace bag_header {
namespace {

void showLevel(engine::Node* layout) {
  const UserData& user = UserData::getInstance();
  const FishData& data = FishData::getInstance();
  const bool isHighest = user.level >= data.getMaxLevel();
  const int needed = data.getLevelInfo(user.level + 1).level_exp;
  widgets::setNumber(layout, "exp_level", user.level);
  engine::setVisible(layout, "exp_num", false);
  engine::setVisible(layout, "exp_level_max", isHighest);
  engine::setVisible(layout, "Text_exp_num", !isHighest);
  engine::setText(layout, "Text_exp_num", std::to_string(user.experience) + "/" + std::to_string(needed));
  if (auto* bar = engine::find<engine::LoadingBar>(layout, "exp_progress"))
    bar->setPercentage(isHighest || needed == 0
                           ? 100
                           : 100.0f * static_cast<float>(user.experience) / static_cast<float>(needed));
}

void showAccountButtons(engine::Node* layout) {
  const UserData& user = UserData::getInstance();
  const bool canRename = !(user.interfaceWord & kHideRenameAndBind) && !user.bindPhoneHidden;
  const bool canChangePassword = !(user.interfaceWord & kHidePasswordChange) && !user.bindPhoneHidden;
  engine::setVisible(layout, "Panel_ModifyNick", canRename && user.changedNickname);
  engine::setVisible(layout, "bind_nickname", canRename && !user.changedNickname);
  engine::setVisible(layout, "change_password", canChangePassword && user.changedNickname);
  engine::setVisible(layout, "Text_BindTip", false);
}

}  // namespace

void show(engine::Node* layout) {
  const UserData& user = UserData::getInstance();
  widgets::setLine(layout, "nickname_text", user.nickname);
  engine::setText(layout, "userid_text", std::to_string(user.userId));
  engine::setText(layout, "gold_num", std::to_string(user.getPropNum(kGold)));
  engine::setText(layout, "diamond_num", std::to_string(user.getPropNum(kDiamond)));
  widgets::setNumber(layout, "vip_level", user.vipLevel());
  widgets::setPicture(layout, "Image_icon", HeadIcons::pictureOfPlayer());
  showLevel(layout);
  showAccountButtons(layout);
}

}  // namespace bag_header
