// The way to the hidden sea: the eight pieces of its map, as far as the player has them.
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/sprite.h"
#include "popups/social/contest/contest_entry.h"
#include "ui/kit/room_entry.h"
#include "ui/kit/window.h"

namespace {

constexpr int kHiddenSea = 29;  // room
constexpr int kMapPiece = 28;   // goods
constexpr int kPieces = 8;

class PopSeaMap : public Window {
 public:
  PopSeaMap() : Window({.pressPause = 0}) {}
  bool init() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void updateUserInfo() override;

 private:
  void onLoginRoom();
  void onContinue();
};

bool PopSeaMap::init() {
  engine::pictures::addSheet("room_choice.plist");
  if (!Window::init() || !setLayout("PopSeaMap.csb")) return false;
  // Image_BtnSearch has no sound and an empty action, since its work is done in onTouch(), which
  // can tell pressing from letting go.
  buttons({
      {"Image_SeaMapX", kCloseSound, [this] { close(); }},
      {"Image_BtnLoginRoom", kPressSound, [this] { onLoginRoom(); }},
      {"Image_BtnContinue", kPressSound, [this] { onContinue(); }},
      {"Image_BtnSearch", "", [] {}},
  });
  const UserData& user = UserData::getInstance();
  // Both numbers must be above 0 for a visit to count as running. Image_BtnContinue then takes the
  // place of Image_BtnLoginRoom, and the map pieces are not counted again.
  const bool isVisiting = user.seaMapVisit[0] > 0 && user.seaMapVisit[1] > 0;
  engine::setVisible(layout(), "Image_BtnContinue", isVisiting);
  engine::setVisible(layout(), "Image_BtnLoginRoom", !isVisiting);
  engine::setVisible(layout(), "Image_Tips", false);
  updateUserInfo();
  return true;
}

// Pieces may come while he looks.
void PopSeaMap::updateUserInfo() {
  const std::uint32_t count = UserData::getInstance().getPropNum(kMapPiece);
  widgets::setNumber(layout(), "AtlasLabel_GoodNum", count, "/");
  // Pieces are numbered from 1 and light up in order: with 3 of them, 1 to 3 have colour and 4 to
  // 8 are grey. Beyond 8 nothing more changes but the number.
  for (std::uint32_t piece = 1; piece <= kPieces; ++piece)
    for (const char* const part : {"Sprite_Bg", "Sprite_Ico", "Sprite_Name"})
      if (auto* const sprite = engine::find<engine::Sprite>(layout(), formatText("Node_%u/%s", piece, part)))
        sprite->setGrey(count < piece);
}

// The help explains itself as long as it is held.
void PopSeaMap::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  Window::onTouch(sender, event);
  // Moves are ignored so that a finger that slides a little doesn't hide the help. Each other
  // event than the beginning of the touch hides it.
  if (sender.name() == "Image_BtnSearch" && event != engine::kMoved)
    engine::setVisible(layout(), "Image_Tips", event == engine::kBegan);
}

void PopSeaMap::onLoginRoom() {
  // The count is unsigned and kPieces is signed; std::cmp_less compares them by value without a
  // conversion.
  if (std::cmp_less(UserData::getInstance().getPropNum(kMapPiece), kPieces))
    return showNotice(texts::get("ROOM_NOT_ENOUGH_MAP", kPieces));
  onContinue();
}

// Both buttons lead here, so the check of the room itself also applies to a visit that is
// continued. It comes before leaveRoom(), and a refusal therefore changes nothing.
void PopSeaMap::onContinue() {
  if (room_entry::refuse(*this, room_entry::checkRoom(kHiddenSea))) return;
  leaveRoom();
  SceneMgr::getInstance().enterRoom(kHiddenSea);
}

}  // namespace

std::shared_ptr<engine::Node> makePopSeaMap() {
  return engine::make<PopSeaMap>();
}
