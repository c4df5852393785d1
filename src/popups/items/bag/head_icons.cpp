/*
 * Lets the player choose his face from two rows of three. A tap opens the panel, loadHeadIcons
 * builds the icons and mark shows the one in use; a tap on an icon sends its number. The number
 * travels as the tag of the widget, and the player's data changes only when the server has agreed,
 * after which an event tells the rest of the game.
 */
#include "popups/items/bag/head_icons.h"

#include <string>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "engine/named_nodes.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr int kRows = 2, kInRow = 3;
constexpr float kPlaces[kInRow] = {59, 197, 335};
constexpr const char* kItem = "HeadIconItem";

int iconOfPlayer() {
  constexpr int kOfNewPlayers = 3;
  const int icon = UserData::getInstance().headIcon;
  // 0 means that no icon is set, and such a player is shown number 3.
  return icon == 0 ? kOfNewPlayers : icon;
}

std::string pictureOf(int icon) {
  return "select_head_icon_" + std::to_string(icon) + ".png";
}

}  // namespace

std::string HeadIcons::pictureOfPlayer() {
  return pictureOf(iconOfPlayer());
}

HeadIcons::HeadIcons(BagParts& bag) : panel_(bag.view), choice_(bag) {
  bag.view.buttons({
      {"Panel_ModifyHeadIco", "", [this] { showSelectHeadIcon(); }},
      {"ModifyHeadX", BaseView::kCloseSound, [this] { panel_.close(); }},
      {kItem, BaseView::kPressSound, [this](engine::Widget& chosen) { onSelectHeadIcons(chosen); }},
  });
  choice_.onSuccess<mtPtclSetIconId_resp>([](const auto& reply, const auto&) {
    // Takes the icon from the reply, and sends the event after the value is stored, so that
    // listeners read the new one.
    UserData::getInstance().headIcon = reply.sIconId;
    engine::send(events::kUserInfo);
  });
}

// Not while the store reviews the game.
void HeadIcons::showSelectHeadIcon() {
  if (UserData::getInstance().iosReview != 0) return;
  MusicMgr::getInstance().playSoundEffet(BaseView::kPressSound);
  if (panel_.open("ModifyHeadIcon.csb") && rows_.take(panel_.node(), "ListView_Icon")) loadHeadIcons();
}

void HeadIcons::loadHeadIcons() {
  engine::List& list = *rows_.list();
  for (int row = 0; row < kRows; ++row) {
    const auto container = std::make_shared<engine::Panel>();
    container->setSize({394, 118});
    for (int column = 0; column < kInRow; ++column) {
      const auto icon = rows_.copyRow();
      if (!icon) return;
      // Tags count from 1, as 0 stands for no icon: row 1, column 2 gets 1 * 3 + 2 + 1 = 6. Both
      // the picture and the request use this number.
      icon->setTag(row * kInRow + column + 1);
      icon->setPosition(kPlaces[column], 59);
      widgets::setPicture(icon.get(), "Image_Ico", pictureOf(icon->tag()));
      container->add(icon);
    }
    list.push(container);
  }
  mark(iconOfPlayer());
}

void HeadIcons::mark(int icon) {
  const engine::List* list = rows_.list();
  for (int row = 0; list && row < list->count(); ++row)
    for (const auto& item : list->item(row)->children())
      engine::setVisible(item.get(), "Image_Select", item->tag() == icon);
}

void HeadIcons::onSelectHeadIcons(const engine::Widget& chosen) {
  // The mark moves at once, without waiting for the reply, but only if the request was really
  // sent.
  if (choice_.send({static_cast<std::int16_t>(chosen.tag())})) mark(chosen.tag());
}
