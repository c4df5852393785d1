/*
 * Runs the windows that open over the card table: a result board that counts down and closes, a
 * grid of past wins and losses, a rules page and a sliding page of sample hands. The closing
 * buttons are registered with the table once, in the constructor. A result passes from
 * initCurResult(), which picks the heading and fills the body, through updateResultTimer() every
 * second to closeResult(). That also redraws the grid, since the history may have gained a deal
 * meanwhile. The history is only read here.
 */
#include "games/cards/niuniu/niu_dialogs.h"

#include <algorithm>
#include <numeric>
#include <string>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "games/cards/niuniu/hands_view.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr char kCount[] = "updateResultTimer", kButton[] = "niu_btn.ogg";

// The order carries meaning: the value indexes kPanels in updateResultPanel(), and everything from
// kLost on gets the losing animation.
enum Head { kBankerPaidAll, kWon, kEven, kLost, kBankerTookAll };

void turnForever(engine::Node* root, const char* name) {
  engine::setVisible(root, name, true);
  // Each half second adds 30 to the rotation; repeated without a pause, this gives a steady turn.
  if (engine::Node* const node = engine::find(root, name)) node->run(act::forever(act::rotateBy(0.5, 30)));
}

void pulse(engine::Node* root, const char* name) {
  if (engine::Node* const node = engine::find(root, name))
    node->run(act::forever(act::sequence({act::fadeOut(0.5), act::fadeIn(0.5)})));
}

void growLate(engine::Node* root, const char* name, float from, double delay) {
  engine::Node* const node = engine::find(root, name);
  if (!node) return;
  // Set at once and not by the action, or the node would stand at its former size during the
  // delay.
  node->setScale(from);
  node->run(act::sequence({act::wait(delay), act::elasticOut(act::scaleTo(0.5, 1))}));
}

// The strip of gains shows a plus for "/", that of losses nothing.
void updateTextAtlas(engine::Node* root, const char* addName, const char* subName, std::int64_t value) {
  // 250 becomes "/250" and -250 becomes "/-250". Both labels get the same text and the sign
  // decides which one is seen; zero goes without a mark to the label of gains.
  const std::string text = value == 0 ? "0" : "/" + std::to_string(value);
  engine::setText(root, addName, text);
  engine::setText(root, subName, text);
  engine::setVisible(root, addName, value >= 0);
  engine::setVisible(root, subName, value < 0);
}

}  // namespace

NiuDialogs::NiuDialogs(SceneView& table, const NiuHistory& history) : table_(table), history_(history) {
  // The handlers capture this object, so it has to live as long as the table can call them.
  table_.buttons({
      {"Image_confirm", kButton, [this] { closeResult(); }},
      {"Image_close", kButton, [this] { last_.close(); }},
      {"Panel_close_event", kButton, [this] { last_.close(); }, BaseView::kStill},
      {"Image_rule_close", kButton, [this] { rules_.close(); }},
      {"Panel_card_type", kButton, [this] { closeCardTypes(); }, BaseView::kStill},
  });
}

// The result.

void NiuDialogs::initCurResult(const NiuDeal& deal, std::int64_t ownBet, int seconds) {
  if (!result_.open("NiuNiuCurResult.csb")) return;
  // The lowest and highest rate tell whether all areas went the same way, and that comes before
  // the player's own net. Rates of 1, 2, 1, 3 give kBankerPaidAll even if the player has bet
  // nothing; 1, -1, 2, 1 leave the choice to net().
  const auto [worst, best] = std::ranges::minmax(deal.rates);
  const std::int64_t net = deal.net();
  updateResultPanel(best < 0    ? kBankerTookAll
                    : worst > 0 ? kBankerPaidAll
                    : net > 0   ? kWon
                    : net < 0   ? kLost
                                : kEven);
  updateResultPanelBody(deal, ownBet);
  secondsLeft_ = seconds;
  engine::setNumber(result_.node(), "AtlasLabel_continue_timer", seconds);
  engine::every(table_, kCount, 1, [this](double) { updateResultTimer(); });
}

void NiuDialogs::updateResultTimer() {
  // With 5 seconds the board shows 5, 4, 3, 2 and closes on the fourth tick. A start of 2 or less
  // closes on the first.
  if (--secondsLeft_ <= 1) return closeResult();
  engine::setNumber(result_.node(), "AtlasLabel_continue_timer", secondsLeft_);
}

void NiuDialogs::closeResult() {
  // The button can close the board with ticks still to come, so the countdown is cancelled before
  // the board goes.
  engine::cancel(table_, kCount);
  result_.close();
  updateResultImageView();
}

void NiuDialogs::updateResultPanel(int head) {
  constexpr const char* kPanels[] = {"Panel_victory_all", "Panel_victory", "Panel_dogfall", "Panel_failed",
                                     "Panel_failed_all"};
  // Comparing pointers is enough, as both sides come from the same array.
  for (const char* const panel : kPanels) engine::setVisible(result_.node(), panel, panel == kPanels[head]);
  if (head >= kLost)
    actionResultHeadFailed(kPanels[head]);
  else
    actionResultHeadResult(kPanels[head], head != kEven);
}

void NiuDialogs::actionResultHeadResult(const char* name, bool isWon) {
  engine::Node* const panel = engine::find(result_.node(), name);
  for (const char* const corner : {"Image_left_up", "Image_left_down", "Image_right_up", "Image_right_down"})
    growLate(panel, corner, 0, 0.4);
  growLate(panel, "Image_title", 0, 0.3);
  // An even result gets the frame and the title, but no lights.
  if (!isWon) return;
  for (const char* const light : {"Image_victory_star", "Image_dot_light_1", "Image_dot_light_2"})
    pulse(panel, light);
  turnForever(result_.node(), "Image_win_light");
}

void NiuDialogs::actionResultHeadFailed(const char* name) {
  engine::Node* const panel = engine::find(result_.node(), name);
  for (const char* const wheel : {"Image_left_01", "Image_left_02", "Image_left_03", "Image_right_01",
                                  "Image_right_02", "Image_right_03"})
    turnForever(panel, wheel);
  growLate(panel, "Image_41_0_0_0_0", 0.4f, 0.1);
  turnForever(result_.node(), "Image_failed_light");
}

void NiuDialogs::updateResultPanelBody(const NiuDeal& deal, std::int64_t ownBet) {
  engine::Node* const body = engine::find(result_.node(), "Image_result_body");
  engine::setNumber(body, "Image_head/AtlasLabel_my_bet", ownBet);
  // The 64-bit start value makes the whole sum run in 64 bits.
  engine::setNumber(body, "Image_head/AtlasLabel_sum",
                    std::accumulate(deal.tableBets.begin(), deal.tableBets.end(), std::int64_t{0}));
  engine::Node* const head = engine::find(body, "Image_head");
  updateTextAtlas(head, "AtlasLabel_my_result_add", "AtlasLabel_my_result_sub", deal.net());
  updateTextAtlas(head, "AtlasLabel_result_banker_add", "AtlasLabel_result_banker_sub", deal.bankerResult);
  engine::setVisible(body, "Image_body/Text_none", deal.winners.empty());
  for (std::size_t i = 0; i < 4; ++i) {
    engine::Node* const rank =
        engine::find(body, formatText("Image_body/Panel_rank_%02d", static_cast<int>(i) + 1));
    if (!rank) continue;
    // The layout has four rows: with two winners, rows 01 and 02 are filled and 03 and 04 hidden.
    // Winners beyond the fourth are not shown.
    rank->setVisible(i < deal.winners.size());
    if (i >= deal.winners.size()) continue;
    widgets::setLine(rank, "Text_user_name", deal.winners[i].pcName);
    updateTextAtlas(rank, "AtlasLabel_add_score", "AtlasLabel_sub_score", deal.winners[i].iGold);
  }
}

// The last deals, the latest left.

void NiuDialogs::initLastResultUI() {
  if (last_.open("NiuNiuLastResult.csb")) updateResultImageView();
}

// closeResult() comes here whether or not the grid is open; without its nodes nothing is drawn.
// Old marks are removed first, found by the name they share, or each redraw would pile new ones on
// top.
void NiuDialogs::updateResultImageView() {
  constexpr char kMark[] = "result";
  engine::Node* const body = engine::find(last_.node(), "Image_main_bg/Image_body");
  engine::Node* const won = engine::find(last_.node(), "Node_template/Image_win");
  engine::Node* const lost = engine::find(last_.node(), "Node_template/Image_lose");
  if (!body || !won || !lost) return;
  while (engine::Node* const old = body->child(kMark)) old->removeSelf();
  for (int deal = 0; deal < NiuHistory::kShown; ++deal) {
    // One decimal digit for each area, the lowest for the first: 101 marks areas 1 and 3 as won, 2
    // and 4 as lost.
    int digits = history_.entry(deal);
    for (int area = 0; area < kNiuAreas; ++area, digits /= 10) {
      const auto mark = (digits % 10 ? won : lost)->clone();
      mark->setName(kMark);
      mark->setVisible(true);
      // Columns run from x = 140 for the latest deal to 860 for the tenth, rows from y = 260 down
      // to 50.
      mark->setPosition(140 + 80 * static_cast<float>(deal), 260 - 70 * static_cast<float>(area));
      body->add(mark);
    }
  }
}

// What hands are worth, on a page that slides in.

void NiuDialogs::initCardTypeUI() {
  constexpr double kSlides = 0.5;
  constexpr int kAboveTable = 2;
  // A page still open, or still sliding out, is removed, so that two never lie on each other.
  if (const auto open = cardTypes_.lock()) open->removeSelf();
  const auto page = centredLayout("NiuNiuCardType.csb");
  if (!page) return;
  initCardTypeStyle(*page);
  engine::blockTouches(*page);
  page->setPosition(218, 320);
  page->run(act::moveTo(kSlides, {568, 320}));
  table_.add(page, kAboveTable);
  cardTypes_ = page;
}

void NiuDialogs::closeCardTypes() {
  constexpr double kSlides = 0.5;
  if (const auto page = cardTypes_.lock()) {
    // A page closed while it slides in would otherwise be moved by two actions at once.
    page->stopActions();
    page->run(act::sequence({act::moveTo(kSlides, {218, 320}), act::removeSelf()}));
  }
}

void NiuDialogs::initCardTypeStyle(engine::Node& page) {
  const auto* const list = page.find<engine::List>("Image_body/ListView_type");
  const auto hands = referenceHands();
  for (std::size_t row = 0; list && row < hands.size(); ++row)
    for (std::size_t i = 0; i < hands[row].size(); ++i) {
      // Card 42 gives rank 10 and suit 2; the jokers, 52 and 53, give rank 13 with suits 0 and 1.
      const NiuCard value = hands[row][i];
      if (engine::Node* const card = engine::find(list->item(static_cast<int>(row)),
                                                  formatText("Image_card_%d", static_cast<int>(i) + 1)))
        HandsView::updateCardView(*card, value / 4, value % 4, true);
    }
}
