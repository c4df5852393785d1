#include "hall/gold/gdh_pk_ui.h"

#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "hall/gold/help_page.h"

namespace rooms = competition_rooms;

namespace {

constexpr char kContinueTimer[] = "GDHPkUI_IsContinue";
constexpr const char* kTitles[] = {"pk_gdh_mode_t_pk.png", "pk_gdh_mode_t_sr.png", "pk_gdh_mode_t_tt.png"};
constexpr const char* kPlayers[] = {"pk_gdh_mode_2r.png", "pk_gdh_mode_4r.png", "pk_gdh_mode_8r.png"};

// Of three buttons numbered from 1 all but the selected one can be pressed.
void select(engine::Node* layout, const std::string& buttons, int selected) {
  for (int i = 0; i < 3; ++i) widgets::setEnabled(layout, buttons + std::to_string(i + 1), i != selected);
}

}  // namespace

std::shared_ptr<GDHPkUI> GDHPkUI::create(Competitions& competitions, int space) {
  auto window = std::make_shared<GDHPkUI>(competitions, space);
  return window->init() ? window : nullptr;
}

GDHPkUI::GDHPkUI(Competitions& competitions, int space)
    : Window({.openingSound = ""}),
      competitions_(competitions),
      record_(competitions.getCompInfo(space)),
      custom_(space == rooms::kFirstCustomSpace),
      mode_(rooms::getModeType(rooms::getRoomId(space, 0))),
      entry_(*this, competitions, custom_) {}

bool GDHPkUI::init() {
  if (!Window::init() || !setLayout(custom_ ? "PopGDHCreate.csb" : "PopGDHPkUI.csb")) return false;
  const auto leave = [this] {
    entry_.windowLeft();  // what comes while it closes, he won't see any more
    close();
  };
  buttons({
      {"GDH_PKUIX", kCloseSound, leave},
      {"GDH_ModeX", kCloseSound, leave},
      {"Image_PkDetail", kPressSound,
       [this] { help_page::open(detail_, mode_ == kPoker ? "PopGDHDetailPoker.csb" : "PopGDHDetail.csb"); }},
      {"GDH_DetailX", kCloseSound, [this] { detail_.close(); }},
  });
  entry_.whenJoinLost([this] { goodsOutdated(); });
  overhear<mtPtclGetCompInfo_resp>([this](const auto& record) { dealCompInfo(record); });
  custom_ ? initUIMode() : initUISgl();
  return true;
}

// Only what the hall was not told.
void GDHPkUI::askForData() {
  if (record_.ucNumRoom == 0) competitions_.sendPtclGetCompInfo(record_.ucSpaceId);
}

void GDHPkUI::onNetStateChange(int state) {
  Window::onNetStateChange(state);
  if (state < 0) entry_.connectionLost();
}

void GDHPkUI::onEnter() {
  Window::onEnter();
  entry_.windowOpened();
}

void GDHPkUI::onExit() {
  entry_.windowLeft();
  Window::onExit();
}

// After the hall, which keeps it.
void GDHPkUI::dealCompInfo(const mtPtclGetCompInfo_resp& record) {
  if (record.sResult != OK) return;
  entry_.dealCompInfo(record);
  if (record.ucSpaceId != record_.ucSpaceId) return;
  record_ = record;
  custom_ ? updateRankUIMode(tier_) : showIsContinue();
}

void GDHPkUI::initUISgl() {
  buttons({
      {"Button_MRank1", kPressSound, [this] { updateRankUISgl(kLowStakes); }},
      {"Button_MRank2", kPressSound, [this] { updateRankUISgl(kMiddleStakes); }},
      {"Button_MRank3", kPressSound, [this] { updateRankUISgl(kHighStakes); }},
  });
  widgets::setPicture(layout(), "Sprite_Title", kTitles[mode_]);
  widgets::setPicture(layout(), "Image_UserCnt", kPlayers[mode_]);
  showIsContinue();
}

// Where he can go on is shown once: the record comes again while he may look at another tier.
void GDHPkUI::showIsContinue() {
  const bool isKnown = continuable_.running();
  continuable_.stop();
  if (hasBegun(record_)) startContinueCountdown();
  const bool isNews = continuable_.running() && !isKnown;
  updateRankUISgl(isNews ? rooms::getRankLevel(record_.ucRoomId) : tier_);
  showStartButtons();
}

void GDHPkUI::startContinueCountdown() {
  competitions_.noteEntry({record_.ucRoomId, record_.uiMatchId});
  continuable_.start(record_.ulTime);
  engine::every(*this, kContinueTimer, 0.5, [this](double) {
    if (continuable_.tick()) showStartButtons();
    if (!continuable_.running()) engine::cancel(*this, kContinueTimer);
  });
}

void GDHPkUI::showStartButtons() {
  engine::setVisible(layout(), "Image_PkMatching", !continuable_.running());
  engine::setVisible(layout(), "Image_PkContinue", continuable_.running());
}

void GDHPkUI::updateRankUISgl(PkRankLevel tier) {
  showChoice(tier, "Button_MRank");
}

void GDHPkUI::showChoice(PkRankLevel tier, const std::string& tierButtons) {
  tier_ = tier;
  const int roomId = rooms::getRoomId(record_.ucSpaceId, tier);
  const mtCompInfo room = roomOf(record_, roomId);
  entry_.choose(roomId, room);
  showGoods("Cost", room.kJoinCost);
  showGoods("Reward", room.kRewards[0].kReward);
  select(layout(), tierButtons, tier);
}

// Chips, unless the server wants or gives something else.
void GDHPkUI::showGoods(const std::string& name, const mtGoodsVal& goods) {
  widgets::setNumber(layout(), "AtlasLabel_" + name, goods.uiNum);
  if (goods.uiNum > 0)
    widgets::setPicture(layout(), "Sprite_" + name, FishData::getInstance().getPropPngName(goods.usType));
}

void GDHPkUI::initUIMode() {
  buttons({
      {"Button_SelectM1", kPressSound, [this] { selectMode(kDuel); }},
      {"Button_SelectM2", kPressSound, [this] { selectMode(kPoker); }},
      {"Button_SelectM3", kPressSound, [this] { selectMode(kKnockout); }},
      {"Button_SelectRank1", kPressSound, [this] { updateRankUIMode(kLowStakes); }},
      {"Button_SelectRank2", kPressSound, [this] { updateRankUIMode(kMiddleStakes); }},
      {"Button_SelectRank3", kPressSound, [this] { updateRankUIMode(kHighStakes); }},
  });
  updateRankUIMode(tier_);
}

void GDHPkUI::selectMode(PkDzModeType mode) {
  mode_ = mode;
  record_ = competitions_.getCompInfo(rooms::getDzSpaceId(mode));
  askForData();
  updateRankUIMode(tier_);
}

void GDHPkUI::updateRankUIMode(PkRankLevel tier) {
  widgets::setPicture(layout(), "Image_UserCnt", kPlayers[mode_]);
  showChoice(tier, "Button_SelectRank");
  select(layout(), "Button_SelectM", mode_);
}
