// The settings: the volumes of music and sounds, and in the main hall the exchange code, the customer service
// and the way back to the login.
#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/settings.h"
#include "hall/main/game_main.h"
#include "ui/kit/question.h"
#include "ui/kit/window.h"

namespace {

// For a volume that was never stored; the slider then stands at 50.
constexpr float kDefaultVolume = 0.5f;

// Outside the main hall there is no current GameMain, and the press does nothing. askToLeave()
// works the same way.
void showExchangeCode() {
  if (GameMain* hall = GameMain::current()) hall->showExchangeCode();
}

void askToLeave() {
  if (GameMain* hall = GameMain::current()) hall->showMainBackLogin();
}

// The number under "test" in the app configuration chooses between the addresses. What follows the
// "?" is cut off; without one, find() gives npos and substr() keeps the whole address.
std::string supportPage() {
  const FishData& data = FishData::getInstance();
  const std::string address = data.getUrlByKey("URL_SERVER", data.getAppConfig("test").integer());
  return address.substr(0, address.find('?'));
}

// init() sets the sliders from the stored volumes, and onEvent() sends each movement on to
// MusicMgr. The class itself writes no setting.
class SetPop : public Window {
 public:
  SetPop() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;
  void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) override;

 private:
  void showVolume(const char* slider, const char* setting);
  void leaveSlidersOnly();
  void showService();
};

bool SetPop::init() {
  if (!Window::init() || !setLayout("SetPop.csb")) return false;
  buttons({
      {"set_close", kCloseSound, [this] { close(); }},
      {"set_btnexc", kPressSound, showExchangeCode},
      {"set_btnser", kPressSound, [this] { showService(); }},
      {"set_btnexit", kPressSound, askToLeave},
  });
  showVolume("music_slider", "music_back_volume");
  showVolume("effect_slider", "music_effct_volume");
  // This has to follow setLayout(), because it changes widgets of the loaded layout.
  if (SceneMgr::getInstance().getCurSceneType() == kFishingRoom) leaveSlidersOnly();
  return true;
}

void SetPop::showVolume(const char* slider, const char* setting) {
  constexpr float kRounding = 0.001f;  // 0.53 times 100 is a little less than 53
  // The cast below cuts off the decimals, so without the small addition a slider could come back
  // one step lower than it was left.
  const float percent = engine::settings::getFloat(setting, kDefaultVolume) * 100 + kRounding;
  if (auto* shown = layout()->find<engine::Slider>(slider)) shown->setPercentage(static_cast<int>(percent));
}

void SetPop::leaveSlidersOnly() {
  // The background shrinks along with the contents, as only the two sliders remain.
  if (auto* back = layout()->find("ImageBg")) back->setSize({505, 255});
  for (const char* button : {"set_btnexc", "set_btnser", "set_btnexit"})
    engine::setVisible(layout(), button, false);
}

void SetPop::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  // This override replaces the handler of Window, so the event has to be passed on to it
  // explicitly.
  Window::onEvent(sender, event);
  const auto* slider = dynamic_cast<const engine::Slider*>(&sender);
  // Other widgets give a null pointer here, and other events of a slider do not change a volume.
  if (!slider || event.number != engine::kSliderMoved) return;
  // The reverse of showVolume(): a slider at 53 gives 0.53.
  const float volume = static_cast<float>(slider->percentage()) / 100;
  // These names have to be the ones that init() passes to showVolume().
  if (slider->name() == "music_slider") MusicMgr::getInstance().setBackgroundMusicVolume(volume);
  if (slider->name() == "effect_slider") MusicMgr::getInstance().setEffectsVolume(volume);
}

void SetPop::showService() {
  const std::string page = supportPage();
  // The address serves twice, in the question and for the browser. The callback holds its own
  // copy, since the local one is gone when showService() returns.
  ask(*this, {.text = "Please contact our Customer Service:" + page,
              .confirmed = [page] { CppCallJava::openBrowser(page); },
              .confirmWord = "service_btn_w_goto.png",
              .cancelWord = "service_btn_w_close.png",
              .cancelButton = "btn_yellow_bg.png"});
}

}  // namespace

std::shared_ptr<engine::Node> makeSetPop() {
  return engine::make<SetPop>();
}
