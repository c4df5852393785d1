// What the game's browser shows, on 1008 × 500 points over a dark panel.
#include <ctime>
#include <string>
#include <string_view>
#include <vector>

#include "core/md5.h"
#include "engine/files.h"
#include "hall/login/account_rules.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

// In the faces of the game: its letters for titles and buttons, and the one that it finds for all other texts.
constexpr char kHead[] = R"(<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Fishing</title>
<style>
  @font-face { font-family: Letters; src: url(/letters.ttf); }
  html {
    background: #0d3350; color: #d8eefb; font: 27px/1.35 "WenQuanYi Micro Hei", sans-serif;
    scrollbar-color: #5fa8d3 #0d3350;
  }
  body {
    display: flex; flex-direction: column; gap: 14px; justify-content: center; align-items: start;
    box-sizing: border-box; min-height: 100vh; max-width: 940px; margin: 0 auto; padding: 20px 24px;
    overflow-wrap: anywhere;
  }
  h1, h2, p { margin: 0; }
  h1, h2 { color: #ffe8a3; font: 32px/1.2 Letters, "WenQuanYi Micro Hei", sans-serif; }
  a, button {
    padding: 10px 30px; border: 3px solid #fff1c2; border-radius: 20px; text-align: center; text-decoration: none;
    background: linear-gradient(#ffcf5c, #e88a1a); color: white; font: 29px/1.2 Letters, sans-serif;
    -webkit-text-stroke: 5px #7a2f0c; paint-order: stroke;
  }
  a:active, button:active { background: #e88a1a; }
  form { display: grid; grid-template-columns: auto 1fr; align-items: center; gap: 18px 24px; width: 100%; }
  input {
    padding: 10px 16px; border: 2px solid #5fa8d3; border-radius: 12px; outline: none;
    background: #06192b; color: #ffe8a3; font: inherit;
  }
  input:focus { border-color: #ffe8a3; }
  form p { grid-column: 1 / 3; color: #ffb3a1; }
  button { grid-column: 2; justify-self: start; }
  section {
    display: grid; grid-template-columns: 1fr 250px; align-items: center; gap: 8px 24px;
    box-sizing: border-box; width: 100%; padding: 18px 24px;
    border: 2px solid #5fa8d3; border-radius: 18px; background: #0a2740;
  }
  section h2 { grid-column: 1 / 3; }
  table { width: 100%; margin-bottom: auto; border-collapse: collapse; }
  td { padding: 10px 14px; border-bottom: 2px solid #1f5679; white-space: nowrap; }
  td:nth-child(2) { white-space: normal; }
  td:last-child { text-align: right; color: #ffe8a3; }
</style>
)";

// The links are commands to the game: popups/items/pages/numbered_windows.h. Number 0 only closes the page.
constexpr char kDragons[] = R"(<section><h2>Dragons, all day</h2>
<p>Catch dragons and hold out for two waves: that wins chests and diamonds.</p>
<a href="fishjscall://go?btntype=1&switchpop=0&">Tables</a></section>
)";
constexpr char kChallenges[] = R"(<section><h2>Challenges</h2>
<p>Your best result of the day counts. Come among the first hundred, and a torpedo waits for you tomorrow.</p>
<a href="fishjscall://go?btntype=1&switchpop=10&">Challenges</a></section>
)";
constexpr char kMall[] = R"(<section><h2>Exchange mall</h2>
<p>Your tickets bring you torpedoes, items for your skills, and gold.</p>
<a href="fishjscall://go?btntype=1&switchpop=5&">Mall</a></section>
)";

// As it is written, never as markup.
std::string shown(std::string_view text) {
  // Turns the five characters that mean something in HTML into numeric references: "<" becomes
  // "&#60;". Quotes are among them because passwordForm puts the name inside an attribute. Other
  // bytes, those of UTF-8 too, pass unchanged.
  std::string html;
  for (const char c : text) {
    constexpr std::string_view kMarkup = "&<>\"'";
    html += kMarkup.find(c) == kMarkup.npos ? std::string(1, c) : "&#" + std::to_string(c) + ";";
  }
  return html;
}

// Serves the first visit and every refusal. The name comes back filled in, so that he needn't type
// it again; the password doesn't come back. An empty problem leaves its paragraph empty.
std::string passwordForm(const std::string& name = "", const std::string& problem = "") {
  return R"(<p>Choose a new password for a player. The game runs on your own machine, so it asks for no proof.</p>
<form method="post" action="forget.html">
<label for="name">Name</label><input id="name" name="name" autocomplete="off" value=")" +
         shown(name) + R"(">
<label for="password">New password</label><input id="password" name="password" type="password" autocomplete="off"
  placeholder="8 to 10 letters and digits">
<p>)" + shown(problem) +
         R"(</p>
<button>Set password</button>
</form>
)";
}

// Null means that nothing is wrong, and setPassword may go on.
const char* faultOf(const std::string& password) {
  using account_rules::PasswordFault;
  // The form has one password field, so its text stands for both arguments and they can't differ.
  switch (account_rules::checkPassword(password, password)) {
    case PasswordFault::missing:
      return "Please type in a password.";
    case PasswordFault::form:
      return "A password needs 8 to 10 characters, both letters and digits.";
    case PasswordFault::sequence:
      return "This password is easy to guess. Please avoid digits in a row such as 1234.";
    default:
      return nullptr;
  }
}

std::string setPassword(Accounts& accounts, const std::string& form) {
  std::string name = field(form, "name");
  // Takes the spaces off both ends: "  Ann " becomes "Ann", and spaces within stay. If there is
  // nothing but spaces, the search gives npos and this erases the whole name; the next line then
  // finds npos again, and npos + 1 is 0, which is harmless on an empty string.
  name.erase(0, name.find_first_not_of(' '));
  name.erase(name.find_last_not_of(' ') + 1);
  if (name.empty()) return passwordForm("", "Please type in a name.");
  const std::string password = field(form, "password");
  if (const char* const fault = faultOf(password)) return passwordForm(name, fault);
  // What the accounts get is the MD5 digest, not the text. The name isn't checked beforehand: an
  // unknown one shows in the result, below.
  const Result result = accounts.setPassword(accounts.find(name), CMD5(password).digest());
  // Asked before the test for OK: a trouble isn't OK either and would otherwise be told as a name
  // that nobody has.
  if (const char* const trouble = troubleOf(result)) return passwordForm(name, trouble);
  if (result != OK) return passwordForm(name, "Nobody can log in here by this name.");
  return "<h1>" + shown(name) + R"( has a new password</h1>
<p>Log in by name with it: "Play" still uses the old one.</p>
<a href="fishjscall://go?btntype=1&switchpop=0&">Back to the login</a>
)";
}

// Reads the saved account, not the running world. An exchange shows here once keep has run, which
// is why the shop calls it after each one.
std::string exchanges(World& world) {
  const int player = world.present;
  if (player == 0) return "<p>Nobody is playing here now. Log in to see your exchanges.</p>\n";
  const std::vector<Exchange> all = world.accounts.belongingsOf(player).exchanges;
  if (all.empty()) return "<p>You have exchanged nothing yet.</p>\n";
  std::string rows;
  for (const Exchange& each : all) {
    // Takes numberOf as days since 1 January 1970: 19723 gives 1 January 2024. The product is made
    // in time_t, as 32 bits would overflow in January 2038.
    const std::time_t time = std::time_t{86400} * numberOf(each.date);
    std::tm day{};
    // UTC, because the number stands for midnight there. Local time west of Greenwich would show
    // the day before.
    gmtime_r(&time, &day);
    char date[32];
    std::strftime(date, sizeof date, "%e %B %Y", &day);
    rows += "<tr><td>" + std::string(date) + "<td>" + shown(each.goods) + "<td>" +
            std::to_string(each.tickets) + " tickets\n";
  }
  return "<table>\n" + rows + "</table>\n";
}

}  // namespace

// Registers the font and four pages. Two are put together once, here; the exchanges and the
// password form are made anew for each request, from the world as it is then.
void answerPages(WebService& web, World& world) {
  web.file("/letters.ttf", engine::files::read("Font/Baloo2-ExtraBold.ttf"));
  const auto fixed = [&web](const std::string& path, const std::string& body) {
    // The lambda owns the finished page, since body is gone when the request comes.
    web.page(path, [page = Page{kHead + body}](const PageRequest&) { return page; });
  };
  fixed("/activity/fish/dragon.html", std::string(kDragons) + kMall);
  // The hall's events, as long as it hasn't heard which there are.
  fixed("/activity/fish/notice.html", std::string(kChallenges) + kMall);
  web.page("/activity/fish/exchange.html",
           [&world](const PageRequest&) { return Page{kHead + exchanges(world)}; });
  // Any site in the player's own browser can send a form here.
  web.page("/activity/fish/forget.html", [&world, own = web.url("")](const PageRequest& request) {
    // Whatever isn't a POST gets the empty form and changes nothing.
    if (request.method != "POST") return Page{kHead + passwordForm()};
    // Browsers name the page's site in Origin when they post a form. It has to equal the address
    // of this service, taken once at registration; otherwise the reply is 403 and the form's
    // content isn't read.
    if (request.origin != own) return Page{kHead + passwordForm("", "Please type it in on this page."), 403};
    return Page{kHead + setPassword(world.accounts, request.form)};
  });
}

}  // namespace peer
