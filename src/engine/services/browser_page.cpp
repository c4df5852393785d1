#include "engine/services/browser_page.h"

#include <sodium.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <utility>

#include "engine/desktop.h"
#include "engine/display.h"
#include "engine/drawing/pixels.h"
#include "engine/drawing/textures.h"
#include "engine/post.h"
#include "engine/timers.h"

namespace engine {
namespace {

// What would come in a window of its own, of which there is no picture, comes in the page: lists of choices, and the
// answers to forms.
constexpr char kEverythingInThePage[] = R"(((style) => {
  style.replaceSync('select:not([multiple]):not([size]), ::picker(select) { appearance: base-select !important }');
  document.adoptedStyleSheets.push(style);
  addEventListener('submit', ({target}) => { if (target.target == '_blank') target.target = '_self' }, true);
})(new CSSStyleSheet()))";

// There is no screen to fill, and no window to close, to resize or to move.
constexpr char kNoWindow[] =
    "Element.prototype.requestFullscreen = Element.prototype.webkitRequestFullscreen = () => "
    "Promise.reject(); "
    "window.close = window.resizeTo = window.resizeBy = window.moveTo = window.moveBy = () => {}";

// A server that says only by a number that there is no such page leaves it white.
constexpr char kIsNoPage[] = R"(
  performance.getEntriesByType('navigation')[0].responseStatus >= 400 && document.body?.innerHTML.trim() === '')";

// Passwords are not copied.
constexpr char kChosenText[] = R"((() => {
  let page = document;
  while (page.activeElement?.contentDocument) page = page.activeElement.contentDocument;
  const field = page.activeElement;
  if (field?.type == 'password') return '';
  return field?.selectionEnd ? field.value.slice(field.selectionStart, field.selectionEnd) : '' + page.getSelection();
})())";

Pixels decodeBase64(const std::string& text) {
  std::string bytes(text.size() / 4 * 3 + 3, '\0');
  size_t size = 0;
  sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(), text.size(),
                    nullptr, &size, nullptr, sodium_base64_VARIANT_ORIGINAL);
  bytes.resize(size);
  return decode(bytes);
}

// How much larger than in design space things are in the window.
double sharpness() {
  const Size window = window::size();
  if (window.width <= 0 || window.height <= 0) return 1;
  return std::min(window.width / kDesign.width, window.height / kDesign.height);
}

}  // namespace

const std::map<Key, BrowserPage::Struck>& BrowserPage::keys() {
  static const std::map<Key, Struck> keys = {
      {Key::enter, {"Enter", 13, "\r"}}, {Key::backspace, {"Backspace", 8}}, {Key::tab, {"Tab", 9}},
      {Key::left, {"ArrowLeft", 37}},    {Key::up, {"ArrowUp", 38}},         {Key::right, {"ArrowRight", 39}},
      {Key::down, {"ArrowDown", 40}},    {Key::home, {"Home", 36}},          {Key::end, {"End", 35}},
      {Key::erase, {"Delete", 46}},      {Key::shift, {"Shift", 16}},        {Key::selectAll, {"a", 65}},
  };
  return keys;
}

// Without a browser it fails in the next frame.
void BrowserPage::load(const std::string& address) {
  address_ = address;
  if (!desktop::isOfTheWeb(address))
    end();
  else if (!browser_)
    browser_ = Browser::start(program_);
  if (isReady_) open(address);
  every(*this, "listen", 0, [this](double seconds) { listen(seconds); });
}

void BrowserPage::listen(double seconds) {
  const std::weak_ptr<LifeMark> alive = life();
  const bool goesOn =
      browser_ && browser_->hear(seconds, [this](const std::string& event, const Json& details) {
        hear(event, details);
      });
  if (!alive.expired() && !goesOn) fail();
}

void BrowserPage::end() {
  browser_.reset();
  isReady_ = isThere_ = false;
  picture_ = nullptr;
}

void BrowserPage::fail() {
  end();
  cancel(*this, "listen");
  if (onFailed) onFailed(address_);
}

void BrowserPage::hear(const std::string& event, const Json& details) {
  static const std::map<std::string, void (BrowserPage::*)(const Json&)> kWhoHears = {
      {"Target.attachedToTarget", &BrowserPage::begin},
      {"Page.frameNavigated", &BrowserPage::enter},
      {"Page.loadEventFired", &BrowserPage::judge},
      {"Page.screencastFrame", &BrowserPage::take},
      {"Page.windowOpen", &BrowserPage::openHere},
      {"Page.javascriptDialogOpening", &BrowserPage::answer},
      {"Network.requestWillBeSent", &BrowserPage::follow},
      {"Inspector.targetCrashed", &BrowserPage::crash},
      {"Target.detachedFromTarget", &BrowserPage::crash},  // closed, by a frame from another site
  };
  if (const auto who = kWhoHears.find(event); who != kWhoHears.end()) (this->*who->second)(details);
}

// A page that comes before the last of these is done would go unnoticed.
void BrowserPage::begin(const Json&) {
  isReady_ = true;
  browser_->tell("Browser.setDownloadBehavior", {{"behavior", "deny"}});
  browser_->tell("Page.startScreencast", {{"format", "png"}});
  browser_->tell("Inspector.enable");
  browser_->tell("Page.enable");
  browser_->tell("Page.addScriptToEvaluateOnNewDocument", {{"source", kNoWindow}});
  fit();
  browser_->tell("Network.enable", {}, [this](const Json&) { open(address_); });
}

void BrowserPage::open(const std::string& address) {
  browser_->tell("Page.navigate", {{"url", address}}, [this](const Json& result) {
    if (!isThere_ && (!result || result["errorText"])) fail();
  });
}

// Instead of a page that can't be reached the browser shows one of its own.
void BrowserPage::enter(const Json& details) {
  const Json frame = details["frame"];
  browser_->tell("Page.createIsolatedWorld", {{"frameId", frame["id"].text()}}, [this](const Json& world) {
    const int number = world["executionContextId"].integer();
    browser_->tell("Runtime.evaluate", {{"expression", kEverythingInThePage}, {"contextId", number}});
  });
  if (frame["parentId"]) return;
  if (frame["unreachableUrl"]) return fail();
  if (!std::exchange(isThere_, true)) forgetEmptyPage();
}

void BrowserPage::judge(const Json&) {
  browser_->tell("Runtime.evaluate", {{"expression", kIsNoPage}}, [this](const Json& result) {
    if (result["result"]["value"].boolean()) fail();
  });
}

// "Back" would lead to it. The browser tells of the next one before it counts it.
void BrowserPage::forgetEmptyPage() {
  browser_->tell("Page.getNavigationHistory", {}, [this](const Json& history) {
    const Json shown = history["entries"][history["currentIndex"].integer()];
    if (shown["url"].text() == Browser::kEmptyPage) return forgetEmptyPage();
    browser_->tell("Page.resetNavigationHistory");
  });
}

// Before the first page there is a white one.
void BrowserPage::take(const Json& details) {
  browser_->tell("Page.screencastFrameAck", {{"sessionId", details["sessionId"].integer()}});
  if (!isThere_) return;
  zoom_ = std::max(details["metadata"]["pageScaleFactor"].number(1), 0.01f);
  const auto pixels = std::make_shared<Pixels>();
  inBackground(
      *this, [pixels, data = details["data"].text()] { *pixels = decodeBase64(data); },
      [this, pixels, number = ++taken_] {
        if (!isThere_ || number < shown_ || pixels->width == 0) return;
        shown_ = number;
        picture_ = pictures::wholeFrame(Textures::make("web page", std::move(*pixels), false));
      });
}

// Only what the player has tapped; a page may not open others by itself.
void BrowserPage::openHere(const Json& details) {
  const std::string address = details["url"].text();
  if (!details["userGesture"].boolean()) return;
  if (isForGame(address)) return onScript(address);
  if (desktop::isOfTheWeb(address)) open(address);
}

// A page that asks before it is left would hold every link back. To all other questions nobody says yes.
void BrowserPage::answer(const Json& details) {
  browser_->tell("Page.handleJavaScriptDialog", {{"accept", details["type"].text() == "beforeunload"}});
}

void BrowserPage::follow(const Json& details) {
  const std::string address = details["request"]["url"].text();
  if (details["type"].text() == "Document" && isForGame(address)) onScript(address);
}

bool BrowserPage::isForGame(const std::string& address) const {
  return onScript && !scriptScheme.empty() && address.starts_with(scriptScheme + ":");
}

// What is typed is for the page while it is shown.
void BrowserPage::show(bool visible) {
  if (std::exchange(hasKeyboard_, visible) != visible) host().showKeyboard(visible, area_);
}

void BrowserPage::place(const Rect& window) {
  const bool hasSize = window.width == area_.width && window.height == area_.height;
  area_ = window;
  if (isReady_ && !hasSize) fit();
}

// The page is laid out as in design space and drawn in the pixels of the window. As on a phone, one that is made for
// another width is shown whole.
void BrowserPage::fit() {
  const int width = static_cast<int>(std::lround(area_.width)),
            height = static_cast<int>(std::lround(area_.height));
  if (width <= 0 || height <= 0) return;
  const double wanted = sharpness();
  const int columns = std::max(1, static_cast<int>(std::lround(width / wanted)));
  const int rows = std::max(1, static_cast<int>(std::lround(height / wanted)));
  const double scale = std::max(static_cast<double>(width) / columns, static_cast<double>(height) / rows);
  browser_->tell("Emulation.setDeviceMetricsOverride", {{"width", columns},
                                                        {"height", rows},
                                                        {"deviceScaleFactor", scale},
                                                        {"scale", scale},
                                                        {"mobile", true},
                                                        {"dontSetVisibleSize", true}});
  browser_->tell("Browser.getWindowForTarget", {}, [this, width, height](const Json& window) {
    browser_->tell("Browser.setContentsSize",
                   {{"windowId", window["windowId"].integer()}, {"width", width}, {"height", height}});
  });
}

Vec2 BrowserPage::inPage(Vec2 place) const {
  return (place - Vec2{area_.x, area_.y}) * (1 / zoom_);
}

void BrowserPage::touch(TouchEvent event, Vec2 place) {
  constexpr const char* kNames[] = {"touchStart", "touchMove", "touchEnd", "touchCancel"};  // by TouchEvent
  const bool isDown = event == kBegan || event == kMoved;
  if (isThere_)
    browser_->tell(
        "Input.dispatchTouchEvent",
        {{"type", kNames[event]}, {"touchPoints", std::vector<Vec2>(isDown ? 1 : 0, inPage(place))}});
}

void BrowserPage::wheel(Vec2 place, Vec2 notches) {
  constexpr double kNotch = 100;  // pixels
  const Vec2 mouse = inPage(place);
  if (isThere_)
    browser_->tell("Input.dispatchMouseEvent", {{"type", "mouseWheel"},
                                                {"x", double{mouse.x}},
                                                {"y", double{mouse.y}},
                                                {"deltaX", notches.x * kNotch},
                                                {"deltaY", -notches.y * kNotch}});
}

// What one key brings comes as that key: a space ticks a box, and digits make a date.
void BrowserPage::type(const std::string& utf8) {
  if (!isThere_) return;
  if (utf8.size() != 1) return browser_->tell("Input.insertText", {{"text", utf8}});
  const int sign = std::toupper(static_cast<unsigned char>(utf8[0]));
  const int number = std::isalnum(sign) || sign == ' ' ? sign : 0;
  for (const bool pressed : {true, false}) strike({utf8, number, utf8}, pressed);
}

void BrowserPage::press(Key key, bool pressed) {
  constexpr int kControl = 2;
  if (!isThere_) return;
  if (pressed && key == Key::paste) return type(desktop::copied());
  if (pressed && (key == Key::copy || key == Key::cut)) return copy(key == Key::cut);
  if (key == Key::shift) shifts_ = pressed;
  const auto found = keys().find(key);
  if (found != keys().end()) strike(found->second, pressed, key == Key::selectAll ? kControl : 0);
}

void BrowserPage::strike(const Struck& key, bool pressed, int modifiers) {
  constexpr int kShift = 8;
  const char* const way = !pressed ? "keyUp" : key.text.empty() ? "rawKeyDown" : "keyDown";
  browser_->tell("Input.dispatchKeyEvent", {{"type", way},
                                            {"key", key.name},
                                            {"windowsVirtualKeyCode", key.number},
                                            {"modifiers", modifiers | (shifts_ ? kShift : 0)},
                                            {"text", pressed ? key.text : ""}});
}

void BrowserPage::copy(bool cuts) {
  browser_->tell("Runtime.evaluate", {{"expression", kChosenText}}, [this, cuts](const Json& result) {
    const std::string text = result["result"]["value"].text();
    if (text.empty()) return;
    desktop::copy(text);
    if (cuts) press(Key::erase, true), press(Key::erase, false);
  });
}

}  // namespace engine
