/*
 * Stacks pop-ups on levels inside a view and passes events, touches and server replies on to
 * whoever handles them. A pop-up enters its level through addPop and mostly leaves through
 * runPopOutAction, which hides it at once and takes it out a little later. The questions about
 * open windows count the children of the levels, so a leaving pop-up still counts for that moment.
 * Touches go first to the buttons of message boxes and rewards, then to the table of presses;
 * network messages go to the table of replies. The levels are made in the constructor but hang in
 * the view from init on, so an overrider must call init of the base.
 */
#include "ui/base_view.h"

#include <algorithm>
#include <any>
#include <array>
#include <string_view>
#include <utility>

#include "core/music_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/waits.h"
#include "engine/event.h"
#include "engine/timers.h"
#include "ui/loading_layer.h"
#include "ui/pop_layer.h"
#include "ui/studio_node.h"

namespace act = engine::act;

namespace {

// Where the levels lie among the view's own nodes.
enum : int { kUnderLoad = 199, kLoading = 200, kFirstLevel = 300, kSecondLevel = 400, kWebView = 401 };

// Ties a button's name to the member of PopTips that holds its callback, so one loop serves the
// three buttons.
struct TipsButton {
  std::string_view name;
  const char* sound;
  PopTips::Callback PopTips::* callback;
};
constexpr TipsButton kTipsButtons[] = {
    {"tips_close", "btn2.ogg", &PopTips::closeCallback},
    {"tips_cancle", "btn2.ogg", &PopTips::cancelCallback},
    {"tips_confirm", "btn1.ogg", &PopTips::confirmCallback},
};

// The dialog or reward that a button belongs to.
template <class T>
std::shared_ptr<T> ownerOf(const engine::Widget& button) {
  // The button holds its owner weakly, so it doesn't keep a closed dialog alive. A button with
  // other user data, or none, gives null here, as does one whose owner is gone.
  const auto* owner = std::any_cast<std::weak_ptr<T>>(&button.user);
  return owner ? owner->lock() : nullptr;
}

// The name of a timer on the pop-up. That it is scheduled is the whole state: hasJustOpened asks
// for nothing else.
constexpr char kJustOpened[] = "just opened";

// Two timers follow each other under one name. The first fires on the next frame and starts the
// one of 0.4 seconds. Were that one started here, a frame that spends 0.6 seconds on loading would
// use it up before the player sees the window. A null pop-up is ignored.
void addPop(PopLayer& layer, const RunningView::Pop& pop, bool popIn, bool dim, int opacity) {
  constexpr double kDoubleTap = 0.4;  // seconds, at most
  if (!pop) return;
  layer.addChild(pop, dim, opacity);
  // From the next frame on: this one may have taken long to load what the pop-up shows.
  engine::once(*pop, kJustOpened, 0,
               [opened = pop.get()] { engine::once(*opened, kJustOpened, kDoubleTap, [] {}); });
  if (popIn) BaseView::runPopInAction(*pop);
}

// Animated, the pop-ups remain children of the layer until their leaving action ends; otherwise
// they are gone on return. Neither way calls the callbacks of a message box.
void removePops(PopLayer& layer, bool animated) {
  for (const auto& pop : layer.childrenNow()) animated ? BaseView::runPopOutAction(*pop) : pop->removeSelf();
}

}  // namespace

BaseView::BaseView()
    : underLoad_(PopLayer::create()),
      loading_(std::make_shared<engine::Node>()),
      firstLevel_(PopLayer::create()),
      secondLevel_(PopLayer::create()),
      webView_(PopLayer::create()) {
  StudioNodeReader::install();
}

bool BaseView::init() {
  add(underLoad_, kUnderLoad);
  add(loading_, kLoading);
  add(firstLevel_, kFirstLevel);
  add(secondLevel_, kSecondLevel);
  add(webView_, kWebView);
  return true;
}

// What is subscribed here ends when the view leaves.
void BaseView::onEnter() {
  RunningView::onEnter();
  engine::subscribe(*this, events::kMessage, [this](const engine::Event& event) {
    if (const auto* message = event.as<FishMsg>()) onHandle(*message);
  });
  engine::subscribe(*this, events::kUserInfo, [this](const engine::Event&) { updateUserInfo(); });
  engine::subscribe(*this, events::kChargeResult, [this](const engine::Event& event) {
    if (const auto* detail = event.as<ChargeResultDetail>()) chargeResult(*detail);
  });
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    if (const auto* state = event.as<int>()) onNetStateChange(*state);
  });
}

void BaseView::onExit() {
  // The view gives up its waits here, or a reply that it no longer hears would keep the wait layer
  // up.
  SceneMgr::getInstance().waits().left(*this);
  RunningView::onExit();
}

void BaseView::onHandle(const FishMsg& message) {
  // Other kinds of message, and network messages with another status, don't reach the handlers of
  // replies and pushes.
  if (message.kind == MsgKind::network && message.network.status == 1)
    replies_.deal(message.network.message());
}

void BaseView::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  if (event == engine::kEnded) answerDialog(sender);
  presses_.touched(sender, event);
}

// The buttons of message boxes and rewards.
void BaseView::answerDialog(const engine::Widget& sender) {
  // The callback is copied and the box held by `tips` during the call, so a callback may replace
  // itself or remove the box. A button without a callback just makes its sound.
  for (const auto& button : kTipsButtons) {
    if (sender.name() != button.name) continue;
    MusicMgr::getInstance().playSoundEffet(button.sound);
    const auto tips = ownerOf<PopTips>(sender);
    const auto callback = tips ? (*tips).*button.callback : nullptr;
    if (callback) callback(*tips);
  }
  if (sender.name() == "getgoods_confirm") {
    MusicMgr::getInstance().playSoundEffet("btn1.ogg");
    if (const auto reward = ownerOf<GetGoods>(sender)) reward->close();
  }
}

void BaseView::showPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  addPop(*firstLevel_, pop, popIn, dim, opacity);
}

void BaseView::showUnderLoadPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  addPop(*underLoad_, pop, popIn, dim, opacity);
}

void BaseView::showWebView(const Pop& pop, bool popIn, bool dim, int opacity) {
  addPop(*webView_, pop, popIn, dim, opacity);
}

// Message boxes lie on the second level, above windows and the loading layer but below web pages.
std::shared_ptr<PopTips> BaseView::showTips(const std::string& text, PopTips::BtnType btnType) {
  auto tips = PopTips::create(text, btnType);
  if (!tips) return std::make_shared<PopTips>();  // not shown; the caller may still set its callbacks
  addPop(*secondLevel_, tips, true, true, 0);
  return tips;
}

// An empty answer still gives a callback that closes the box. The box is hidden when the answer
// runs, but for 0.2 seconds more it is a child of the second level, so getNowHasSecondPops is
// still true inside the answer.
PopTips::Callback BaseView::closing(Answer answer) {
  return [answer = std::move(answer)](PopTips& tips) {
    runPopOutAction(tips);
    if (answer) answer();
  };
}

// A server that is busy may refuse several requests at once: the player reads so once.
void BaseView::showNotice(const std::string& text, Answer confirmed) {
  // The text is part of the name, so three refusals with the same words give one box, while
  // different words give a box each. A notice with an answer is shown even if its text is already
  // there, or the answer would be lost. A box that is leaving doesn't count, as the player has
  // already dismissed it.
  const std::string name = "notice: " + text;
  const engine::Node* const told = secondLevel_->child(name);
  if (!confirmed && told && !told->hasAction(PopLayer::kLeaving)) return;
  const auto tips = showTips(text);
  tips->setName(name);
  tips->confirmCallback = closing(std::move(confirmed));
}

void BaseView::showQuestion(const std::string& text, Answer confirmed, Answer cancelled) {
  const auto tips = showTips(text, PopTips::kConfirmCancle);
  tips->confirmCallback = closing(std::move(confirmed));
  tips->cancelCallback = closing(std::move(cancelled));
}

// What comes later lies below it, and what was there goes, also another last word.
void BaseView::showLastWord(const std::string& text, Answer confirmed) {
  removeAllSecondPop(false);
  const auto tips = showTips(text);
  tips->confirmCallback = closing(std::move(confirmed));
  tips->setZ(1);
}

// Shown without the pop-in, since the reward brings its parts in by itself. Without its layout
// nothing is shown and `callback` isn't called.
void BaseView::showGetGoods(GetGoods::showGoodsType type, std::span<const mtGoodsVal> goods,
                            std::function<void()> callback) {
  const auto reward = GetGoods::create(type, goods, std::move(callback));
  if (!reward) return;
  reward->setName("show_get_goods_tips");
  addPop(*secondLevel_, reward, false, true, 0);
}

// Ends at scale 1 whatever the scale was before, so a pop-up can't keep a scale of its own on its
// root node.
void BaseView::runPopInAction(engine::Node& node) {
  node.setScale(0.8f);
  node.run(act::elasticOut(act::scaleTo(0.5, 1)));
}

bool BaseView::hasJustOpened(const engine::Node& pop) {
  return engine::isScheduled(pop, kJustOpened);
}

// A second call while the node is leaving does nothing, so the layer is told of each departure
// once. A node outside a PopLayer leaves in the same way, without the calls to the layer.
void BaseView::runPopOutAction(engine::Node& node) {
  if (node.hasAction(PopLayer::kLeaving)) return;
  auto* const layer = dynamic_cast<PopLayer*>(node.parent());
  if (layer) layer->beforeRemoveChild();
  node.setVisible(false);  // at once: a second tap in a slow frame must not press its buttons again
  node.run(act::sequence({act::wait(0.2), act::removeSelf()}), PopLayer::kLeaving);
  if (layer) layer->showTopmost();
}

// canKeyback is virtual: overriding it changes this answer and that of hasWindows too.
bool BaseView::getNowHasPops() const {
  return !canKeyback();
}

bool BaseView::hasWindows() const {
  return getNowHasPops() || !underLoad_->children().empty();
}

bool BaseView::getNowHasSecondPops() const {
  return !secondLevel_->children().empty();
}

// Asks the windows in turn, and they ask their own, so a message box deep inside a nested window
// counts here. The second level is missing from the list because anything on it has already given
// the answer. Pop-ups that are no BaseView are passed over.
bool BaseView::isHeldUp() const {
  if (getNowHasSecondPops() || isLoading()) return true;
  const auto isHeld = [](const Pop& pop) {
    const auto* window = dynamic_cast<const BaseView*>(pop.get());
    return window && window->isHeldUp();
  };
  return std::ranges::any_of(std::array{underLoad_, firstLevel_, webView_}, [&](const auto& level) {
    return std::ranges::any_of(level->children(), isHeld);
  });
}

bool BaseView::getNowHasShop() const {
  return firstLevel_->child("shoppop");
}

bool BaseView::canKeyback() const {
  return firstLevel_->children().empty() && secondLevel_->children().empty() && webView_->children().empty();
}

void BaseView::removeAllFirstPop(bool animated) {
  removePops(*firstLevel_, animated);
  removePops(*webView_, animated);
}

void BaseView::removeAllSecondPop(bool animated) {
  removePops(*secondLevel_, animated);
}

// Does not replace a layer that is already there: a second call adds another, and removeLoading
// takes them all away.
std::shared_ptr<LoadingLayer> BaseView::showLoading(LoadingDelegate* delegate, const std::string& layoutFile,
                                                    int resGroup) {
  auto layer = LoadingLayer::create(layoutFile, resGroup);
  if (!layer) return nullptr;
  layer->setDelegate(delegate);
  loading_->add(layer);
  return layer;
}

void BaseView::removeLoading() {
  loading_->removeChildren();
}

bool BaseView::isLoading() const {
  return !loading_->children().empty();
}
