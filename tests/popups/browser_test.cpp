// Web pages in the real browser and in real time, drawn without a screen.
#include <signal.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "engine/desktop.h"
#include "engine/display.h"
#include "engine/files.h"
#include "engine/host.h"
#include "engine/services/browser_page.h"
#include "engine/services/desktop_host.h"
#include "engine/stage.h"
#include "popups/items/item_windows.h"
#include "tests/peer/patience.h"
#include "tests/peer/web_service.h"
#include "tests/stage/variable.h"
#include "tests/ui/window_test.h"

namespace {

// The second text is what the window says in place of "Loading..." when it gives up.
constexpr char kPath[] = "/page", kFails[] = "This page can't be opened now.";

// It tells by its colour what it has heard.
constexpr char kForm[] = R"html(<!doctype html>
<body style="margin: 0">
<form action="/said">
<input name="words" onfocus="show('yellow')" oninput="show(value == 'Hé, ' && 'lime')" onselect="show('aqua')"
  style="position: absolute; left: 100px; top: 400px; width: 200px">
</form>
<a href="fishjscall://go?btntype=1&switchpop=3&"
  style="position: absolute; left: 0; top: 0; width: 200px; height: 100px; background: black"></a>
<script>
  function show(color) {
    document.body.style.background = color;
    window.close();  // there is none to close, to resize or to move
    for (const change of [resizeTo, resizeBy, moveTo, moveBy]) change(50, 50);
  }
  show('blue');
  localStorage.kept = document.cookie = 'a=b';
</script>
)html";

// White is chosen from the start, so only choosing lime fires onchange. The lime row is made tall
// for a tap that doesn't know exactly where the list opens.
constexpr char kList[] = R"html(<!doctype html>
<body style="margin: 0; background: blue">
<select onchange="document.body.style.background = value" style="width: 400px; height: 100px; appearance: none">
<option>white<option style="height: 200px">lime
</select>
)html";

// Twice as wide as the window.
constexpr char kWide[] = R"html(<!doctype html>
<meta name="viewport" content="width=2016">
<body style="margin: 0; height: 4000px; background: blue" onscroll="document.body.style.background = 'red'">
<div style="position: absolute; left: 1800px; width: 200px; height: 200px; background: black"
  onclick="document.body.style.background = 'lime'"></div>
)html";

// In the page, whose upper left corner lies there.
engine::Vec2 at(float x, float y) {
  // Design coordinates grow upwards from the lower edge, those of a page downwards from its top.
  // at(504, 250) is {568, 292}, which in a window 640 high lies 348 below the upper edge: the very
  // pixel that shows() looks at.
  return {64 + x, 542 - y};
}

// The processes that this one has started and not yet buried.
std::vector<pid_t> children() {
  // Read from /proc, where a process that has ended stays listed until its parent has waited for
  // it. So a browser that is dead but not waited for is still found here.
  std::vector<pid_t> found;
  for (const auto& process : std::filesystem::directory_iterator("/proc")) {
    const std::string number = process.path().filename();
    if (number.find_first_not_of("0123456789") != std::string::npos) continue;
    std::string said;
    // The process may vanish between the listing and this line. Then nothing is read, no bracket
    // is found below, and it is passed over.
    std::getline(std::ifstream(process.path() / "stat"), said);
    // The name of the program stands in brackets and may itself hold spaces and brackets, so the
    // last one counts. In "812 (a b) S 77" the parent's number begins four characters after the
    // bracket: bracket, space, state, space.
    const size_t name = said.rfind(") ");
    if (name != std::string::npos && std::atoi(said.c_str() + name + 4) == getpid())
      found.push_back(std::stoi(number));
  }
  return found;
}

// The browser runs in processes of its own and in real time, so the tests can't step it. They wait
// for a colour in the window's picture, for a word in the web window or for the processes to end,
// and drive the stage meanwhile. The environment is turned to a folder of the test before any
// browser starts.
class BrowserTest : public WindowTest {
 protected:
  BrowserTest() {
    EXPECT_TRUE(engine::window::open("test", 1136, 640, engine::window::Kind::offscreen));
    // WhatCannotBeOpenedIsTold sets a host whose browser doesn't exist, and this keeps it from
    // reaching the next test.
    engine::setHost(nullptr);
    engine::files::makeFolder(left);
    items::addWindows();
    // Has to follow addWindows(), as it takes the place of the real bag. It needs no game data and
    // counts how often it is opened.
    windows::add(windows::kPopBag, [this] {
      ++bags;
      return std::make_shared<engine::Node>();
    });
  }
  ~BrowserTest() override {
    engine::window::close();
    // Puts the real bag back: the one above holds this fixture, which is about to go.
    items::addWindows();
  }

  // Frames alone would run through faster than the browser can draw, so each round also sleeps for
  // about one frame of real time.
  bool comes(const std::function<bool()>& what) {
    return peer::await(what, [this] {
      stage.frames();
      std::this_thread::sleep_for(std::chrono::milliseconds(16));
    });
  }
  // One pixel in the middle is enough, as the pages tell their state by the colour of the whole
  // background.
  bool shows(const std::string& color) {
    return comes([&] { return engine::window::pixel(568, 348) == color; });
  }
  // The folder is looked at only after the last process has gone, since a living browser can still
  // write into it.
  bool isBuried() {
    return comes([] { return children().empty(); }) && engine::files::list(left).empty();
  }
  // The page is copied into the handler, which is called long after this function has returned.
  void answer(const std::string& path, const peer::Page& page) {
    web.page(path, [page](const peer::PageRequest&) { return page; });
  }
  void open(const std::string& address) {
    ASSERT_TRUE(windows::open(windows::kWebViewPop, WebPage{address, "Title", ""}));
    stage.frames();
  }
  std::string word() { return text(view(), "Text_Wait"); }

  const std::string left = stage.folder() + "left";  // what a browser leaves in the player's folders
  // These use left, so it must be declared before them: members are initialized in the order of
  // their declaration.
  const Variable home{"HOME", left}, data{"XDG_DATA_HOME", left}, temporary{"TMPDIR", left};
  const Variable shaders{"MESA_SHADER_CACHE_DISABLE", "true"};  // the window would leave them there, too
  peer::WebService web;
  int bags = 0;
};

// Written as engine::window::pixel() tells a colour: red, green and blue from 0 to 255.
constexpr char kBlue[] = "0 0 255", kRed[] = "255 0 0", kYellow[] = "255 255 0", kLime[] = "0 255 0",
               kAqua[] = "0 255 255";

}  // namespace

TEST_F(BrowserTest, APageIsSeenHearsThePlayerAndOpensTheBag) {
  answer(kPath, {kForm});
  answer("/said", {"<body style='background: red'><a target='_blank' href='" + std::string(kPath) +
                   "'><div style='height: 500px'></div></a>"});
  open(web.url(kPath));
  EXPECT_EQ(word(), "Loading...");
  EXPECT_TRUE(shows(kBlue));
  // Inside the form's field, which begins at 100, 400. Its focus turns the page yellow.
  stage.tap(at(150, 410));
  EXPECT_TRUE(shows(kYellow));
  stage.type("H");
  // The byte \xFF is no UTF-8 and must not arrive, and the backspace takes the last character away
  // again. The page turns lime only at exactly "Hé, "; for any other value it sets the colour
  // "false", which CSS ignores, so yellow stays.
  stage.type("é, \xFF海");
  stage.key(engine::Key::backspace);
  EXPECT_TRUE(shows(kLime));
  stage.key(engine::Key::selectAll);
  EXPECT_TRUE(shows(kAqua));
  stage.key(engine::Key::copy);
  EXPECT_TRUE(comes([] { return engine::desktop::copied() == "Hé, "; }));
  // Enter sends the form, so the field comes to /said as part of the address.
  stage.key(engine::Key::enter);
  EXPECT_TRUE(shows(kRed));
  EXPECT_EQ(peer::field(web.last("/said"), "words"), "Hé, ");
  // The link on the red page is 500 high, so its middle is hit. It asks for a new window and leads
  // back to the form.
  stage.tap(at(504, 250));
  EXPECT_TRUE(shows(kBlue)) << "a new window opens in this one";

  stage.tap(at(150, 410));
  EXPECT_TRUE(shows(kYellow));
  // The form has been loaded afresh and its field is empty, so lime proves that the copied text
  // came back whole.
  stage.key(engine::Key::paste);
  EXPECT_TRUE(shows(kLime));
  // On the black link, whose address is meant for the game and not for the browser.
  stage.tap(at(100, 50));
  EXPECT_TRUE(comes([this] { return bags == 1; }));
  stage.seconds(0.3);
  EXPECT_FALSE(windowBelow(view()));
  EXPECT_TRUE(isBuried());
}

TEST_F(BrowserTest, APageMadeForAnotherWidthIsShownWhole) {
  // The page's part of the window is 1136 - 2 * 64 = 1008 wide and the page asks for 2016, so it
  // is shown at half its size.
  answer(kPath, {kWide});
  open(web.url(kPath));
  ASSERT_TRUE(shows(kBlue));
  // At half size this is the point 1900, 100 of the page, inside the black field that reaches from
  // 1800 to 2000. A tap that wasn't scaled would miss it.
  stage.tap(at(950, 50));
  EXPECT_TRUE(shows(kLime));
  engine::send(engine::kWheelTurned, engine::Wheel{at(950, 50), {0, -3}});
  EXPECT_TRUE(shows(kRed));
}

TEST_F(BrowserTest, WhatCannotBeOpenedIsTold) {
  // It leads to itself, so the browser has to give up by its own count.
  answer("/for-ever", {"", 302, "Location: /for-ever\r\n"});
  answer("/file", {"x", 200, "Content-Disposition: attachment; filename=\"x\"\r\n"});
  answer("/gone", {"", 404});
  answer("/gone-away", {"<body style='background: blue'>It has gone.", 404});
  // Besides the three answers above: a port where nobody listens, a file of the computer, and no
  // address at all. Each has to end in the same words, and the back key must still close the
  // window.
  for (const std::string& address :
       {web.url("/for-ever"), web.url("/file"), web.url("/gone"), std::string("http://127.0.0.1:1/"),
        "file://" + inSource("pack/config/text.conf"), std::string()}) {
    open(address);
    EXPECT_TRUE(comes([this] { return word() == kFails; })) << address;
    stage.key(engine::Key::back);
    stage.seconds(0.3);
    EXPECT_FALSE(windowBelow(view()));
  }
  // The status is the same as for /gone, but here there is a body, and what the service wrote is
  // shown.
  open(web.url("/gone-away"));
  EXPECT_TRUE(shows(kBlue)) << "the service says it itself";
  stage.key(engine::Key::back);
  stage.seconds(0.3);
  engine::setHost(std::make_unique<engine::DesktopHost>("/no/browser"));
  open(web.url(kPath));
  EXPECT_TRUE(comes([this] { return word() == kFails; }));
  EXPECT_TRUE(isBuried());
}

TEST_F(BrowserTest, ABrowserThatIsKilledStandsStillOrClosesItsPageIsTold) {
  // kill() with the signal 0 sends nothing, so this round leaves the browser alone and the tap
  // makes the page close itself.
  constexpr int kNone = 0;  // only the tap, in a frame from elsewhere
  // It comes when there is no page to go back to, as a page with one before it isn't closed.
  answer(kPath, {R"html(<body>
    <template><iframe src="data:text/html,<body><script>
        onclick = () => top.close();
        document.body.style.background = 'blue'</script>"
      style="position: fixed; inset: 0; width: 100%; height: 100%; border: 0"></iframe></template>
    <script>
      const look = setInterval(() => {
        if (history.length > 1) return;
        document.body.append(document.querySelector('template').content);
        clearInterval(look);
      }, 10);
    </script>)html"});
  for (const int signal : {SIGKILL, SIGSTOP, kNone}) {
    open(web.url(kPath));
    ASSERT_TRUE(shows(kBlue));
    // All processes are hit. The browser has several, and any one left running might still answer.
    for (const pid_t browser : children()) kill(browser, signal);
    stage.tap(at(504, 250));
    // A browser that stands still neither ends nor says anything, so only the stage's clock can
    // tell. Long steps let that time pass without waiting for it.
    for (int i = 0; i < 62 && signal == SIGSTOP; ++i) engine::stage::step(engine::stage::kLongestFrame);
    EXPECT_TRUE(comes([this] { return word() == kFails; }));
    // The last picture of the page must go too, not only the word change.
    EXPECT_TRUE(comes([] { return engine::window::pixel(568, 348) != kBlue; }));
    EXPECT_TRUE(isBuried()) << signal;
    stage.tap("webview_close");
    stage.seconds(0.3);
  }
}

TEST_F(BrowserTest, AListOfChoicesOpensWhereItCanBeSeenAndTappedAlsoInAFrame) {
  answer("/list", {kList});
  answer(kPath,
         {"<body style='margin: 0'><iframe src='/list' style='width: 100%; height: 100vh; border: 0'>"});
  open(web.url(kPath));
  ASSERT_TRUE(shows(kBlue));
  stage.tap(at(100, 50));
  // The list covers part of the page only when the browser has drawn it. A tap before that would
  // fall on the page below.
  ASSERT_TRUE(comes([] { return engine::window::pixel(64 + 300, 98 + 250) != kBlue; }));
  stage.tap(at(100, 250));
  EXPECT_TRUE(shows(kLime));
}

// From wherever it comes in the page.
TEST_F(BrowserTest, AnAddressForTheGameReachesIt) {
  constexpr char kForGame[] = "fishjscall://go?btntype=1&";
  const std::string script = "<script>location = '" + std::string(kForGame) + "'</script>";
  answer("/script", {script});
  answer("/frame", {"<iframe src='/script'></iframe>"});
  answer("/redirection", {"", 302, "Location: " + std::string(kForGame) + "\r\n"});
  // A question on the screen, or a page that doesn't want to be left, must not hold the address
  // up.
  answer("/question", {"<script>alert('Wait!'); onbeforeunload = e => e.preventDefault()</script>" + script});
  for (const char* const path : {"/script", "/frame", "/redirection", "/question"}) {
    // The page is used without the web window, so what it hands over is seen as it is, before
    // anything acts on it.
    engine::BrowserPage page(engine::DesktopHost::kBrowser);
    std::vector<std::string> heard;
    page.scriptScheme = "fishjscall";
    page.onScript = [&heard](const std::string& address) { heard.push_back(address); };
    page.place({0, 0, 100, 100});
    page.load(web.url(path));
    EXPECT_TRUE(comes([&heard] { return !heard.empty(); })) << path;
    // The address arrives unchanged, with its scheme and the last "&", and just once.
    EXPECT_EQ(heard, std::vector<std::string>{kForGame});
  }
}
