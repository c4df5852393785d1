// The activities that the server announces: a page each, which turn by themselves until the player takes a
// hand. "activity_config.json" says what each page looks like and what joining leads to.
#include <string>
#include <utility>
#include <vector>

#include "core/scene/scene_mgr.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/layout.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "popups/items/pages/numbered_windows.h"
#include "ui/kit/effects.h"
#include "ui/kit/player_page.h"
#include "ui/kit/window.h"

namespace {

constexpr char kConfig[] = "activity_config.json", kTurning[] = "SCHEDULE_UPDATE_ACTIVITY";
constexpr double kPageTime = 3;  // seconds

// The timer, the arrows and init() all change pages through showPage(), which sets index_, shown_
// and page_ together. join() and chargeResult() then read the settings of the activity in shown_.
class PopActivityUI : public Window {
 public:
  PopActivityUI() : Window({.openingSound = ""}) {}
  bool init(const ActivityOffer& offer);
  void chargeResult(const ChargeResultDetail& detail) override;

 private:
  // The values of "btntype" in the configuration. They are not those of PageCommand::Kind, where 2
  // stands for something else.
  enum Joining { kOpenWindow = 1, kOpenPage = 2, kCharge = 3 };

  using Window::init;
  int count() const { return static_cast<int>(ids_.size()); }
  void addDots();
  void showPage(int index);
  void turn(int pages);
  void join();
  void charge(engine::Json offer);
  void leave();
  // Looked up anew at each call, so it follows shown_ without a copy to keep up to date.
  engine::Json shownActivity() const { return config_.root()[shown_]; }

  const engine::JsonDocument config_{engine::files::read(kConfig)};
  std::vector<std::uint32_t> ids_;
  // Called by leave(), at most once.
  std::function<void()> closed_;
  int index_ = 0;
  std::string shown_;  // the activity whose page is there
  // The panel holds the page; this only observes it. Once it has expired there is nothing to join.
  std::weak_ptr<engine::Node> page_;
  bool isPaying_ = false;
  int payPoint_ = 0;
};

bool PopActivityUI::init(const ActivityOffer& offer) {
  if (!Window::init() || !setLayout("ActivityFrame.csb")) return false;
  ids_ = offer.ids;
  closed_ = offer.closed;
  buttons({
      {"Image_ActivityClose", kCloseSound, [this] { leave(); }},
      {"Image_JoinActivity", kPressSound, [this] { join(); }},
      {"Image_LeftBtn", kPressSound, [this] { turn(-1); }},
      {"Image_RightBtn", kPressSound, [this] { turn(1); }},
  });
  // A single page gets no arrows, no dots and no timer.
  const bool turns = count() > 1;
  engine::setVisible(layout(), "Image_LeftBtn", turns);
  engine::setVisible(layout(), "Image_RightBtn", turns);
  addDots();
  showPage(0);
  // The remainder is taken by count(), which is at least 2 here.
  if (turns) engine::every(*this, kTurning, kPageTime, [this](double) { showPage((index_ + 1) % count()); });
  return true;
}

// One for each page, in a row that ends at the right.
void PopActivityUI::addDots() {
  // The last dot always stands at 1000: three pages give 920, 960 and 1000.
  constexpr float kRight = 1040, kDistance = 40, kHeight = 100;
  const auto pattern = widgets::takePattern(layout(), "Image_Dot");
  if (!pattern || count() < 2) return;
  for (int i = 0; i < count(); ++i) {
    const auto dot = pattern->clone();
    // showPage() finds the dots by these names, which count from 1.
    dot->setName("activity_dot_" + std::to_string(i + 1));
    dot->setPosition(kRight - kDistance * static_cast<float>(count() - i), kHeight);
    widgets::setNumber(dot.get(), "AtlasLabel_Order", i + 1);
    layout()->add(dot);
  }
}

void PopActivityUI::showPage(int index) {
  // Without any activity showPage(0) ends here, and shown_ stays empty.
  if (index >= count()) return;
  index_ = index;
  for (int i = 0; i < count(); ++i)
    engine::setVisible(layout(), "activity_dot_" + std::to_string(i + 1) + "/Image_Select", i == index);
  // The old page goes before the new file is checked. If that file does not exist the panel stays
  // empty, instead of showing one activity while shown_ names another.
  if (const auto before = page_.lock()) before->removeSelf();
  shown_ = "activity_" + std::to_string(ids_[static_cast<size_t>(index)]);
  engine::Node* const panel = layout()->find("Panel_Contain");
  const std::string file = shownActivity()["activity_res"].text();
  if (!panel || !engine::layouts::exists(file)) return;
  const auto page = effects::addLayout(*panel, {panel->size().width / 2, panel->size().height / 2}, file);
  page_ = page;
  if (auto* const timeline = engine::Timeline::of(page.get())) timeline->play(true);
}

void PopActivityUI::turn(int pages) {
  // Turning by hand stops the timer for good; nothing starts it again.
  engine::cancel(*this, kTurning);
  // Adding count() keeps the sum from being negative: one page back from 0 of 4 is (0 - 1 + 4) % 4
  // = 3.
  if (count() > 0) showPage((index_ + pages + count()) % count());
}

void PopActivityUI::join() {
  // If the timer went on, it could change shown_ during a purchase, and chargeResult() would take
  // its effect from another activity.
  engine::cancel(*this, kTurning);
  // Only the first button of an activity is used.
  const engine::Json button = shownActivity()["buttons"][0];
  if (page_.expired() || !button) return;
  switch (button["btntype"].integer()) {
    case kOpenWindow:
      return numbered_windows::open(button["switchpop"].integer());
    case kOpenPage:
      windows::open(windows::kWebViewPop,
                    WebPage{button["url"].text() + player_page::identifiers(), button["title"].text(), ""});
      return;
    case kCharge:
      return charge(button);
    default:
      return leave();
  }
}

void PopActivityUI::charge(engine::Json offer) {
  // Both fields are set before the call, so that a result is recognised even if it comes at once.
  isPaying_ = true;
  payPoint_ = offer["type"].integer();
  SceneMgr::getInstance().charge(payPoint_, offer["money"].integer(), offer["entrance"].integer());
}

// The purchase is booked already: this only celebrates it.
void PopActivityUI::chargeResult(const ChargeResultDetail& detail) {
  constexpr engine::Vec2 kMiddle{568, 320};
  // Results of purchases that were not started here, or that belong to another pay point, are
  // passed over.
  if (!isPaying_ || detail.iFeeType != payPoint_) return;
  // Cleared for failures too: one result ends the purchase, and the next needs a new press.
  isPaying_ = false;
  const std::string show = shownActivity()["charge_sucess"].text();
  if (detail.iResult != OK || show.empty()) return;
  if (const auto shown = effects::playLayout(*this, kMiddle, show)) engine::blockTouches(*shown);
}

void PopActivityUI::leave() {
  // The callback is taken out before it runs, so a second leave(), even from within it, does not
  // call it again.
  if (const auto closed = std::exchange(closed_, nullptr)) closed();
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopActivityUI(const ActivityOffer& offer) {
  return engine::make<PopActivityUI>(offer);
}
