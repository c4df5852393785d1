// A page of the web service inside the game. The page can open windows, lead to a room or begin a purchase.
#include "core/music_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "engine/web_view.h"
#include "hall/main/game_main.h"
#include "popups/items/pages/numbered_windows.h"
#include "popups/items/pages/page_command.h"
#include "ui/kit/window.h"

namespace {

constexpr char kScriptScheme[] = "fishjscall";

class WebViewPop : public Window {
 public:
  WebViewPop() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init(const WebPage& page);

 private:
  using Window::init;
  void onExit() override;
  void showTitle(const WebPage& page);
  void showPage(const std::string& address);
  void leave();
  void perform(const PageCommand& command);
};

bool WebViewPop::init(const WebPage& page) {
  if (!Window::init() || !setLayout("WebViewPop.csb")) return false;
  buttons({{"webview_close", kCloseSound, [this] { close(); }}});
  engine::listenKeys(*this, [this](engine::Key key, bool pressed) {
    if (pressed && key == engine::Key::back) leave();
  });
  showTitle(page);
  showPage(page.address);
  return true;
}

void WebViewPop::leave() {
  MusicMgr::getInstance().playSoundEffet(kCloseSound);
  close();
}

// As a picture of words, or as a text.
void WebViewPop::showTitle(const WebPage& page) {
  const bool hasPicture = !page.titlePicture.empty();
  engine::setVisible(layout(), hasPicture ? "Sprite_Title" : "title_text", true);
  if (hasPicture)
    widgets::setPicture(layout(), "Sprite_Title", page.titlePicture);
  else
    engine::setText(layout(), "title_text", page.title);
}

// It covers everything drawn, so it comes when the window has stopped moving.
void WebViewPop::showPage(const std::string& address) {
  constexpr double kMoving = 0.4;  // seconds
  engine::Node* const panel = layout()->find("Panel_Contain");
  const auto view = engine::make<engine::WebView>();
  if (!panel || !view) return;
  view->setSize(panel->size());
  view->setAnchor(0.5f, 0.5f);
  view->setPosition(panel->size().width / 2, panel->size().height / 2);
  const auto heard = [this](std::function<void(const std::string&)> f) {
    return engine::bound(*this, std::move(f));
  };
  view->page().scriptScheme = kScriptScheme;
  view->page().onScript = heard([this](const std::string& script) { perform(pageCommand(script)); });
  view->page().onFailed = heard(
      [this](const std::string&) { engine::setText(layout(), "Text_Wait", texts::get("WEB_PAGE_FAILS")); });
  view->setVisible(false);
  view->load(address);
  panel->add(view);
  engine::once(*view, "show", kMoving, [shown = view.get()] { shown->setVisible(true); });
}

// Once: a page that is on its way out is not heard any more. Before the login it leads nowhere, and can only
// close itself.
void WebViewPop::perform(const PageCommand& command) {
  const bool leads = command.btntype == PageCommand::kOpenWindow || command.btntype == PageCommand::kCharge;
  if (!leads || !isVisible()) return;
  close();
  SceneMgr& manager = SceneMgr::getInstance();
  if (manager.getCurSceneType() == kLoginScene) return;
  if (command.btntype == PageCommand::kOpenWindow)
    numbered_windows::open(command.switchpop);
  else
    manager.charge(command.chargetype, command.money, command.entrance);
}

// The player may have bought or exchanged something there.
void WebViewPop::onExit() {
  if (GameMain* const hall = GameMain::current()) hall->startHallRefresh();
  Window::onExit();
}

}  // namespace

std::shared_ptr<engine::Node> makeWebViewPop(const WebPage& page) {
  return engine::make<WebViewPop>(page);
}
