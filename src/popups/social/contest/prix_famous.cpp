// Who has won the grand prix in past weeks.
#include <algorithm>

#include "core/format.h"
#include "engine/timers.h"
#include "popups/social/contest/prix_rules.h"
#include "popups/social/contest/prix_windows.h"
#include "ui/kit/window.h"

namespace {

// From its first day to its last one.
std::string weekOf(const mtPrixRankWeekItem& champion) {
  // The date of an item is the last day of its week, and it is written month first: 7 March gives
  // "03.01-03.07". When the month is outside 1 to 12 there is no first day, and the last one
  // stands alone.
  const auto first = prix_rules::firstDayOfWeek({champion.usYear, champion.ucMonth, champion.ucDay});
  const std::string last = formatText("%02d.%02d", champion.ucMonth, champion.ucDay);
  return first ? formatText("%02d.%02d-%s", first->month, first->day, last) : last;
}

class PrixFamous : public Window {
 public:
  PrixFamous() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override;

 private:
  void askForData() override;
  void dealFamousRefresh(const mtPtclGetPrixRankWeek_resp& champions);

  ListFiller rows_;
};

bool PrixFamous::init() {
  // The rows go into a list of the layout, so the layout has to be set before the list can be
  // taken. If either is missing, init fails.
  if (!Window::init() || !setLayout("CompeteFamous.csb") || !rows_.take(layout(), "ListView_body"))
    return false;
  buttons({{"Image_famous_close", kPressSound, [this] { close(); }}});
  onSuccess<mtPtclGetPrixRankWeek_resp>([this](const auto& champions) { dealFamousRefresh(champions); });
  return true;
}

// Once it has popped in.
void PrixFamous::askForData() {
  constexpr double kPopIn = 0.4;
  engine::once(*this, "request", kPopIn, [this] { request(Request::prixRankWeek); });
}

void PrixFamous::dealFamousRefresh(const mtPtclGetPrixRankWeek_resp& champions) {
  constexpr int kMost = 12;
  dataArrived();
  engine::setVisible(layout(), "Text_nofamous", champions.ucNumItem == 0);
  // The callback keeps its own copy of the reply, so rows can still be built after this handler
  // has returned. Of more than 12 champions the first 12 are shown.
  rows_.fill(std::min<int>(champions.ucNumItem, kMost), [champions](engine::Node& row, int index) {
    const mtPrixRankWeekItem& champion = champions.kRankItem[index];
    engine::setText(&row, "Text_date", weekOf(champion));
    widgets::setLine(&row, "Text_nickname", champion.pcNickName);
    engine::setNumber(&row, "Text_score", champion.iScore);
  });
}

}  // namespace

std::shared_ptr<engine::Node> makePrixFamous() {
  return engine::make<PrixFamous>();
}
