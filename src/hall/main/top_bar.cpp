/*
 * Copies name, amounts and head picture from UserData into the named nodes of the hall's layout.
 * Nothing is kept or watched here, so whoever changes these data must call an update again;
 * updateTopBar() includes the head.
 */
#include "hall/main/top_bar.h"

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "ui/kit/widget_values.h"

void TopBar::updateTopBar() {
  const UserData& user = UserData::getInstance();
  engine::Node* layout = view_.layout();
  widgets::setLine(layout, "Node_top/Text_top_name", user.nickname);
  widgets::setNumber(layout, "Node_top/AtlasLabel_gold_num", user.getPropNum(kGold));
  widgets::setNumber(layout, "Node_top/AtlasLabel_diamond_num", user.getPropNum(kDiamond));
  widgets::setNumber(layout, "Node_top/AtlasLabel_jiangquan_num", user.getPropNum(kTicket));
  // The ticket's picture comes from the prop table, and a layout without this image is passed
  // over.
  if (auto* ticket = engine::find<engine::Image>(layout, "Node_top/Image_jiangquan"))
    ticket->setPicture(FishData::getInstance().getPropPngName(kTicket));
  updateHeadIcon();
}

void TopBar::updateHeadIcon() {
  constexpr int kFirstIcon = 3;  // of a player who has chosen none
  constexpr engine::Size kSize{50, 50};
  engine::Node* layout = view_.layout();
  auto* head = engine::find<engine::Image>(layout, "Node_top/Image_top_icon");
  if (!head) return;
  const int chosen = UserData::getInstance().headIcon;
  // An icon of 0 gives select_head_icon_3.png, while 5 gives select_head_icon_5.png. The size is
  // set after the picture, so that the head measures 50 by 50 whatever is chosen.
  const std::string picture =
      "select_head_icon_" + std::to_string(chosen == 0 ? kFirstIcon : chosen) + ".png";
  head->setPicture(ResourceMgr::getInstance().getTexSprName(picture));
  head->setSize(kSize);
}
