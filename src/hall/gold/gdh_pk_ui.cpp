#include "hall/gold/gdh_pk_ui.h"

#include "engine/timers.h"
#include "hall/gold/help_page.h"

namespace rooms = competition_rooms;

namespace {

enum : int { kSingleLayout = 502, kCustomLayout = 504, kDetail = 505, kPokerDetail = 512 };  // resource ids

constexpr char kContinueTimer[] = "GDHPkUI_IsContinue";
constexpr const char* kTitles[] = {"pk_gdh_mode_t_pk.png", "pk_gdh_mode_t_sr.png", "pk_gdh_mode_t_tt.png"};
constexpr const char* kPlayers[] = {"pk_gdh_mode_2r.png", "pk_gdh_mode_4r.png", "pk_gdh_mode_8r.png"};

// Of three buttons numbered from 1 all but the selected one can be pressed.
void select(engine::Node* layout, const std::string& buttons, int selected) {
  for (int i = 0; i < 3; ++i) widgets::setEnabled(layout, buttons + std::to_string(i + 1), i != selected);
}

}  // namespace

std::shared_ptr<GDHPkUI> GDHPkUI::create(const Competitions& hall, const mtPtclGetCompInfo_resp& record) {
  auto window = std::make_shared<GDHPkUI>(hall, record);
  return window->init() ? window : nullptr;
}

GDHPkUI::GDHPkUI(const Competitions& hall, const mtPtclGetCompInfo_resp& record)
    : Window({.openingSound = ""}),
      hall_(hall),
      record_(record),
      custom_(record.ucSpaceId == rooms::kFirstCustomSpace),
      mode_(rooms::getModeType(rooms::getRoomId(record.ucSpaceId, 0))),
      search_(*this, [this](std::uint32_t number) { joinByNumber(number); }) {}

bool GDHPkUI::init() {
  if (!Window::init() || !setLayout(custom_ ? kCustomLayout : kSingleLayout)) return false;
  buttons({
      {"GDH_PKUIX", kCloseSound, [this] { close(); }},
      {"GDH_ModeX", kCloseSound, [this] { close(); }},
      {"Image_PkDetail", kPressSound,
       [this] { help_page::open(detail_, mode_ == kPoker ? kPokerDetail : kDetail); }},
      {"GDH_DetailX", kCloseSound, [this] { detail_.close(); }},
  });
  listenToServer();
  custom_ ? initUIMode() : initUISgl();
  return true;
}

void GDHPkUI::initUISgl() {
  buttons({
      {"Image_PkMatching", kPressSound, [this] { confirmCompJoin(); }},
      {"Image_PkContinue", kPressSound, [this] { enterRoom(); }},
      {"Button_MRank1", kPressSound, [this] { updateRankUISgl(kLowStakes); }},
      {"Button_MRank2", kPressSound, [this] { updateRankUISgl(kMiddleStakes); }},
      {"Button_MRank3", kPressSound, [this] { updateRankUISgl(kHighStakes); }},
  });
  widgets::setPicture(layout(), "Sprite_Title", kTitles[mode_]);
  widgets::setPicture(layout(), "Image_UserCnt", kPlayers[mode_]);
  if (record_.ucRoomId != 0 && record_.ulTime != 0) startContinueCountdown();
  updateRankUISgl(continuable_.running() ? rooms::getRankLevel(record_.ucRoomId) : kLowStakes);
  showStartButtons();
}

void GDHPkUI::startContinueCountdown() {
  hall_.noteEntry(record_.ucRoomId, record_.uiMatchId);
  continuable_.start(record_.ulTime);
  engine::every(*this, kContinueTimer, 0.5, [this](double) {
    if (!continuable_.tick()) return;
    engine::cancel(*this, kContinueTimer);
    showStartButtons();
  });
}

void GDHPkUI::showStartButtons() {
  engine::setVisible(layout(), "Image_PkMatching", !continuable_.running());
  engine::setVisible(layout(), "Image_PkContinue", continuable_.running());
}

void GDHPkUI::updateRankUISgl(PkRankLevel tier) {
  showChoice(tier, "Button_MRank");
  widgets::setNumber(layout(), "AtlasLabel_Reward", selectedRoom().kRewards[0].kReward.uiNum);
}

void GDHPkUI::showChoice(PkRankLevel tier, const std::string& tierButtons) {
  roomId_ = rooms::getRoomId(record_.ucSpaceId, tier);
  widgets::setNumber(layout(), "AtlasLabel_Cost", selectedRoom().kJoinCost.uiNum);
  select(layout(), tierButtons, tier);
}

void GDHPkUI::initUIMode() {
  buttons({
      {"Image_GdhCreate", kPressSound, [this] { confirmCreateRoom(); }},
      {"Button_SelectM1", kPressSound, [this] { selectMode(kDuel); }},
      {"Button_SelectM2", kPressSound, [this] { selectMode(kPoker); }},
      {"Button_SelectM3", kPressSound, [this] { selectMode(kKnockout); }},
      {"Button_SelectRank1", kPressSound, [this] { updateRankUIMode(kLowStakes); }},
      {"Button_SelectRank2", kPressSound, [this] { updateRankUIMode(kMiddleStakes); }},
      {"Button_SelectRank3", kPressSound, [this] { updateRankUIMode(kHighStakes); }},
  });
  addSearchButtons();
  updateRankUIMode(kLowStakes);
}

void GDHPkUI::addSearchButtons() {
  buttons({
      {"Image_GdhSearch", kPressSound, [this] { search_.open(); }},
      {"GDH_SearchX", kCloseSound, [this] { search_.close(); }},
      {"GDH_SearchBtnReset", kPressSound, [this] { search_.clear(); }},
      {"GDH_SearchBtnSub", kPressSound, [this] { search_.removeLast(); }},
  });
  for (char digit = '0'; digit <= '9'; ++digit)
    buttons({{std::string("GDH_SearchBtn") + digit, kPressSound, [this, digit] { search_.type(digit); }}});
}

void GDHPkUI::selectMode(PkDzModeType mode) {
  const PkRankLevel tier = rooms::getRankLevel(roomId_);
  mode_ = mode;
  record_ = hall_.getCompInfo(rooms::getDzSpaceId(mode));
  record_.ucSpaceId = static_cast<std::uint8_t>(rooms::getDzSpaceId(mode));  // also of one without a record
  updateRankUIMode(tier);
}

void GDHPkUI::updateRankUIMode(PkRankLevel tier) {
  widgets::setPicture(layout(), "Image_UserCnt", kPlayers[mode_]);
  showChoice(tier, "Button_SelectRank");
  select(layout(), "Button_SelectM", mode_);
}
