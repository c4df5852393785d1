/*
 * Makes the two windows of the dog race: the chart of past races and the result of the last one.
 * Both makers create the window and run its init, and return null if that fails, so callers have
 * to check. The chart is filled only when its data arrives, by a handler that init registers, and
 * it builds one cell per race. The result window gets its data at once and fills its layout within
 * init.
 */
#include "games/arcade/dograce/race_pops.h"

#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/texts.h"
#include "engine/sprite.h"
#include "engine/text.h"
#include "ui/kit/effects.h"
#include "ui/kit/window.h"

using engine::Vec2;

namespace {

constexpr engine::Color kBlack{0, 0, 0}, kFirst{255, 0, 0}, kSecond{162, 22, 227}, kFirstLine{130, 27, 22},
    kSecondLine{255, 72, 0};

// The name may fill all 64 characters without a closing zero, so the length is limited to the
// array.
std::string nameOf(const char (&name)[64]) {
  return {name, strnlen(name, sizeof name)};
}

std::shared_ptr<engine::Text> addText(engine::Node& parent, Vec2 at, const std::string& words,
                                      engine::Color color = kBlack, float font = 28) {
  auto text = engine::make<engine::Text>(words, font);
  text->setTextColor(color);
  text->setPosition(at);
  parent.add(text);
  return text;
}

// One race, and above the numbers of the dogs the lines that lead to the race before it in the list.
class ChartPopCell : public engine::Node {
 public:
  // The caller passes null for the top row, which then has no lines. Otherwise the other race has
  // to be the one shown directly above, because the lines end in its columns.
  bool init(const mtDRChartItem& race, const mtDRChartItem* above) {
    constexpr float kHeight = 30, kWidestNumber = 92;
    setSize({900, 50});
    addText(*this, {50, kHeight}, std::to_string(race.iGameNum))->setWidest(kWidestNumber);
    addText(*this, {170, kHeight}, std::to_string(race.ucDogNum[0]), kFirst);
    addText(*this, {190, kHeight}, "-");
    addText(*this, {210, kHeight}, std::to_string(race.ucDogNum[1]), kSecond);
    addWinner(nameOf(race.pcName), {330, kHeight});
    addText(*this, {470, kHeight}, std::to_string(race.sMultiple));
    addText(*this, {610, kHeight}, std::to_string(race.iGetBonus));
    for (int dog = 1; dog <= 6; ++dog) addText(*this, {columnOf(dog), kHeight}, std::to_string(dog));
    if (above) addLines(race, *above);
    return true;
  }

 private:
  using Node::init;
  void addWinner(const std::string& name, Vec2 at) {
    constexpr engine::Size kColumn{200, 30};
    const auto text = addText(*this, at, "", kBlack, 22);
    text->setBox(kColumn);
    text->setAlign(engine::Align::middle, engine::Align::middle);
    widgets::setLine(*text, name);
  }
  static float columnOf(int dog) { return 700 + 30 * static_cast<float>(dog); }
  void addLines(const mtDRChartItem& race, const mtDRChartItem& above) {
    // The numbers stand at 30. With rows 50 high, those above stand at 80, so a line from 43 to 67
    // leaves 13 free at both ends.
    constexpr float kFrom = 43, kTo = 67, kWidth = 2;
    const auto lines = std::make_shared<engine::Lines>();
    lines->segment({columnOf(race.ucDogNum[0]), kFrom}, {columnOf(above.ucDogNum[0]), kTo}, kWidth,
                   kFirstLine);
    lines->segment({columnOf(race.ucDogNum[1]), kFrom}, {columnOf(above.ucDogNum[1]), kTo}, kWidth,
                   kSecondLine);
    add(lines);
  }
};

// Lets the caller's voice setting choose the style, which the base class needs at construction,
// before init runs.
class RaceWindow : public Window {
 public:
  explicit RaceWindow(bool voice) : Window(voice ? Style() : Style{.openingSound = ""}) {}
};

class ChartPop : public RaceWindow {
 public:
  explicit ChartPop(bool voice) : RaceWindow(voice), closingSound_(voice ? "sound_bt_01.mp3" : "") {}
  bool init(bool skipNewest) {
    if (!Window::init() || !setLayout("SaiGouChart.csb")) return false;
    buttons({{"btn_close", closingSound_, [this] { close(); }}});
    // The flag is captured by value, as the answer comes long after init has returned.
    onSuccess<mtCmdDRCRChart>([this, skipNewest](const auto& chart) { dealChartPtcl(chart, skipNewest); });
    return true;
  }

 private:
  using Window::init;
  void askForData() override { SceneMgr::getInstance().send(E_CMD_FL_DR_CHART); }
  void dealChartPtcl(const mtCmdDRCRChart& chart, bool skipNewest) {
    constexpr int kRows = 9;
    dataArrived();
    auto* const list = layout()->find<engine::List>("list");
    if (!list) return;
    // Without this, a second answer would append its rows to the old ones.
    list->removeAll();
    const int first = skipNewest ? 1 : 0;
    for (int row = 0; row < kRows; ++row) {
      // Rows show items 0 to 8, or 1 to 9 without the newest, so the chart must hold ten. The top
      // row gets no neighbour even when one was skipped, so no line leads to a race that isn't
      // shown.
      const mtDRChartItem* const race = chart.kChartItem + first + row;
      list->push(engine::make<ChartPopCell>(*race, row > 0 ? race - 1 : nullptr));
    }
  }

  const char* closingSound_;
};

class SaiGouGameEndPop : public RaceWindow {
 public:
  using RaceWindow::RaceWindow;
  bool init(const mtCmdDRSIOver& result) {
    constexpr int kWon = 2;
    // The result is checked first, so a failed one never gets as far as building the window.
    if (result.sResult != OK || !Window::init() || !setLayout("SaiGouEnd.csb")) return false;
    for (int i = 0; i < 2; ++i)
      widgets::setPicture(layout(), formatText("dog_%d", i + 1),
                          formatText("icon_dog_0%d.png", result.ucDogNum[i]));
    engine::setText(layout(), "outcome", texts::get(formatText("SAIGOU_BET_STATE_%d", result.ucBetState)));
    // A bonus is written only for bet state 2; for the others the text is emptied, whatever amount
    // came along.
    engine::setText(layout(), "bonus", result.ucBetState == kWon ? std::to_string(result.iUserGetBonus) : "");
    const auto isNobody = [](const mtBigWinnerItem& winner) { return winner.pcName[0] == '\0'; };
    // Shown only if none of the winners has a name. A single name is enough to hide it.
    engine::setVisible(layout(), "Text_none", std::ranges::all_of(result.kBigWinner, isNobody));
    for (int i = 0; i < 5; ++i) {
      const std::string name = nameOf(result.kBigWinner[i].pcName), row = formatText("winner_%d", i + 1);
      // Each row depends on its own name alone, so an empty entry between two winners leaves a gap
      // and the others keep their places.
      engine::setVisible(layout(), row, !name.empty());
      widgets::setLine(layout(), row + "/name", name);
      engine::setText(layout(), row + "/gold", std::to_string(result.kBigWinner[i].iWinGold));
    }
    return true;
  }

 private:
  using Window::init;
};

}  // namespace

// Where the chart's layout can't be loaded, the half-built window is released here and the caller
// gets null.
std::shared_ptr<engine::Node> makeChartPop(bool skipNewest, bool voice) {
  const auto pop = std::make_shared<ChartPop>(voice);
  return pop->init(skipNewest) ? pop : nullptr;
}

// Null also when the result itself reports a failure, not just when the layout is missing.
std::shared_ptr<engine::Node> makeSaiGouGameEndPop(const mtCmdDRSIOver& result, bool voice) {
  const auto pop = std::make_shared<SaiGouGameEndPop>(voice);
  return pop->init(result) ? pop : nullptr;
}
