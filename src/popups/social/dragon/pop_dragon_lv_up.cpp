// The player's dragon: its level and its three skills, each raised with books.
#include <array>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "hall/dragon/dragon_nest_hall.h"
#include "ui/kit/effects.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

constexpr int kLines = 4;  // the dragon itself, then shield, cleansing and healing

// Whole seconds go without a decimal: 15 gives "1.5", 20 gives "2".
std::string secondsOf(int tenths) {
  return formatText(tenths % 10 ? "%.1f" : "%.0f", tenths / 10.0);
}

// From the left to its place.
void slideIn(engine::Node* row, double delay, bool isShown = true) {
  if (!row) return;
  // The place from the layout has to be read before the row is moved to the left edge, or it would
  // be lost.
  const engine::Vec2 home = row->position();
  row->setVisible(false);
  row->setPosition(0, home.y);
  // A row that is not wanted stays hidden, since only this sequence shows it again.
  if (isShown) row->run(act::sequence({act::wait(delay), act::show(), act::moveTo(0.1, home)}));
}

// Keeps the last known state of each line in lines_, which only updateLevelUpInfo() writes. A tap
// on a button checks that state and sends a request; the reply then plays the gain, refreshes the
// line, compares old with new for the result panel and tells the hall. Lines count from 1 in
// widgets and messages and from 0 in the array.
class PopDragonLvUp : public Window {
 public:
  bool init(int progress);

 private:
  using Window::init;
  void askForData() override { request(mtPtclDragonUserInfo_invoke{}); }
  void dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply);
  void updateLevelUpInfo(int line, const levelUpInfo& info);
  void setLevelUpInfoMax(int line);
  void updateExtUserInfo();

  void step(int line);
  void dealDragonUserLevelup(const mtPtclDragonUserLevelup_resp& reply);
  void showLevelUpGetExp(int line, int gain);
  void showLevelUpSucc(int line, const levelUpInfo& before, const levelUpInfo& now);
  void tellHall(int line, const levelUpInfo& info);

  engine::Node* node(int line) const { return engine::find(layout(), formatText("Node_%d", line)); }

  int progress_ = 0;                         // the boss reached, as a picture number
  std::array<levelUpInfo, kLines> lines_{};  // by line, from 0
  SingleRequest<mtPtclDragonUserLevelup_invoke> step_{*this};
  SubDialog result_{*this};
  // Lowered when the result panel opens and raised by a timer on that panel once its rows have
  // come in.
  bool mayClose_ = false;
};

bool PopDragonLvUp::init(int progress) {
  progress_ = progress;
  for (const char* const sheet : {"dragon_windows.plist", "nest.plist"}) engine::pictures::addSheet(sheet);
  if (!Window::init()) return false;
  buttons({
      {"Image_LvupX", kCloseSound, [this] { close(); }},
      {"Panel_NextLvUp", kCloseSound,
       [this] {
         // A tap while the rows are still sliding in is ignored.
         if (mayClose_) result_.close();
       },
       kStill},
  });
  // Each handler keeps its own copy of the line number.
  for (int line = 1; line <= kLines; ++line)
    buttons({{formatText("Image_LevelUp_%d", line), kPressSound, [this, line] { step(line); }}});
  onSuccess<mtPtclDragonUserInfo_resp>(
      [this](const auto& reply) { dealDragonUserInfo(reply); },
      [this](int result) { hasData() ? showFailure(result) : giveUp(result); });
  // A reply about another line than the one asked for is dropped.
  step_.onSuccess<mtPtclDragonUserLevelup_resp>([this](const auto& reply, const auto& sent) {
    if (reply.usLevelUpType == sent.usLevelUpType) dealDragonUserLevelup(reply);
  });
  // The books may have been spent although the answer was lost, so the goods count as outdated.
  step_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopDragonLvUp::dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply) {
  dataArrived();
  // The layout is loaded with the first answer and used again for later ones.
  if (!layout() && !setLayout("DragonNestLevelUp.csb")) return;
  // The reply must carry an entry for each of the four lines.
  for (int line = 1; line <= kLines; ++line) updateLevelUpInfo(line, reply.pkSkillInfo[line - 1]);
  updateExtUserInfo();
}

// And keeps it.
void PopDragonLvUp::updateLevelUpInfo(int line, const levelUpInfo& info) {
  constexpr float kDigit = 22;
  lines_[static_cast<size_t>(line - 1)] = info;
  engine::Node* const shown = node(line);
  widgets::setNumber(shown, "AtlasLabel_CurLevel", info.ucCurLevel);
  if (line == 1) widgets::setNumber(shown, "AtlasLabel_UserLevel", info.ucCurLevel);
  engine::setText(shown, "AtlasLabel_ExpNum", formatText("%d/%d", info.usCurExp, info.usMaxExp));
  // With 30 of 120 the bar stands at 25; a maximum of 0 would divide by zero and shows a full bar
  // instead.
  if (auto* const bar = engine::find<engine::LoadingBar>(shown, "LoadingBar_Exp"))
    bar->setPercentage(info.usMaxExp ? info.usCurExp * 100.0f / info.usMaxExp : 100);
  widgets::setNumber(shown, "Image_BookBg/AtlasLabel_BookNum", info.uiCurPropNum);
  widgets::setNumber(shown, "AtlasLabel_CostBookNum", info.uiCostPropNum);
  widgets::setNumber(shown, "AtlasLabel_ResultValue", info.usResultValue);
  const std::string rest = secondsOf(info.usCDTime);
  engine::setText(shown, "AtlasLabel_CDValue", rest);
  // The unit follows the digits, each character counted as 22 wide: "1.5" puts it at 3 * 22 + 10 =
  // 76.
  if (engine::Node* const unit = engine::find(shown, "AtlasLabel_CDValue/Sprite_Unit"))
    unit->setPosition(static_cast<float>(rest.size()) * kDigit + 10, unit->position().y);
  if (info.ucLvlMax) setLevelUpInfoMax(line);
}

// Works one way only: nothing in this class makes the button touchable again or brings the cost
// back.
void PopDragonLvUp::setLevelUpInfoMax(int line) {
  engine::Node* const shown = node(line);
  const std::string button = formatText("Image_LevelUp_%d", line);
  engine::setTouchable(shown, button, false);
  widgets::setPicture(shown, button + "/Sprite_Word", "dn_up_full_word.png");
  for (const char* const part :
       {"Sprite_CostWord", "Sprite_CostBookIcon", "AtlasLabel_CostBookNum", "AtlasLabel_ExpNum"})
    engine::setVisible(shown, part, false);
}

// Nickname and progress picture belong to the first line alone, the dragon itself.
void PopDragonLvUp::updateExtUserInfo() {
  widgets::setLine(node(1), "Text_Nick", UserData::getInstance().nickname);
  showNestPicture(node(1), "Image_ArrivePro", formatText("dn_hall_boss_name_%d.png", progress_));
}

void PopDragonLvUp::step(int line) {
  const levelUpInfo& info = lines_[static_cast<size_t>(line - 1)];
  // Judged by the last known numbers, which spares a request that cannot succeed. Having exactly
  // as many books as the cost is enough.
  if (info.uiCostPropNum > info.uiCurPropNum) return showNotice(texts::get("DN_LEVELUP_NOTENOUGH_TIPS"));
  step_.send({static_cast<std::uint16_t>(line)});
}

void PopDragonLvUp::dealDragonUserLevelup(const mtPtclDragonUserLevelup_resp& reply) {
  const int line = reply.usLevelUpType;
  // A line outside 1 to 4 would reach beyond lines_.
  if (line < 1 || line > kLines) return;
  // Must be a copy, not a reference: updateLevelUpInfo() overwrites the entry before
  // showLevelUpSucc() compares the two.
  const levelUpInfo before = lines_[static_cast<size_t>(line - 1)];
  showLevelUpGetExp(line, reply.usLevelUpArg);
  updateLevelUpInfo(line, reply.kSkillInfo);
  showLevelUpSucc(line, before, reply.kSkillInfo);
  tellHall(line, reply.kSkillInfo);
  SceneMgr::getInstance().goodsOutdated();  // the books lie in his bag
}

// Does nothing unless the current view is the dragon's hall. For the first line the result value
// is also handed on as the dragon's blood.
void PopDragonLvUp::tellHall(int line, const levelUpInfo& info) {
  auto* const hall = dynamic_cast<DragonNestHall*>(SceneMgr::getInstance().getCurView());
  if (!hall) return;
  hall->player().updateDragonNestLevelUpInfo(line, info.ucCurLevel);
  if (line == 1) hall->player().updateDragonNestUserBlood(info.usResultValue);
}

void PopDragonLvUp::showLevelUpGetExp(int line, int gain) {
  const engine::Node* const from = node(line);
  const std::string name = formatText("dn_lvup_%d.png", gain);
  // The gain picks the picture; for a gain without one the whole effect is left out, sound
  // included.
  if (!from || !engine::pictures::frame(name)) return;
  MusicMgr::getInstance().playSoundEffet("den_up_button.ogg");
  const auto picture = effects::addPicture(*this, from->position() + engine::Vec2{0, -30}, name);
  // Grows from nothing in 0.2 seconds, then rises and fades for half a second and removes itself.
  picture->setScale(0);
  picture->run(
      act::sequence({act::scaleTo(0.2, 1), act::together({act::moveBy(0.5, {0, 50}), act::fadeOut(0.5)}),
                     act::removeSelf()}));
}

void PopDragonLvUp::showLevelUpSucc(int line, const levelUpInfo& before, const levelUpInfo& now) {
  constexpr const char* kPictures[kLines] = {"head_icon_1.png", "dn_skill_0_move.png", "dn_skill_1_move.png",
                                             "dn_skill_2_move.png"};
  // Experience alone does not open the panel, only a higher level does.
  if (before.ucCurLevel >= now.ucCurLevel) return;
  MusicMgr::getInstance().playSoundEffet("den_up_suc.ogg");
  // Before the panel opens, since the flag may still be raised from the last time.
  mayClose_ = false;
  engine::Node* const panel = result_.open("DragonNestNextLv.csb", {.popIn = false, .dim = false});
  if (!panel) return;
  widgets::setPicture(panel, "Image_Icon", kPictures[line - 1]);
  widgets::setPicture(panel, "Node_Level/Sprite_Name", formatText("dn_ssj_lv_%d.png", line));
  widgets::setPicture(panel, "Node_Val/Sprite_Name", formatText("dn_ssj_val_%d.png", line));
  const auto compare = [&](const std::string& row, const std::string& from, const std::string& to) {
    engine::setText(panel, row + "/AtlasLabel_LvPre", from);
    engine::setText(panel, row + "/AtlasLabel_LvCur", to);
  };
  compare("Node_Level", std::to_string(before.ucCurLevel), std::to_string(now.ucCurLevel));
  compare("Node_Val", std::to_string(before.usResultValue), std::to_string(now.usResultValue));
  compare("Node_CdTime", secondsOf(before.usCDTime), secondsOf(now.usCDTime));
  slideIn(engine::find(panel, "Node_Level"), 0.35);
  slideIn(engine::find(panel, "Node_Val"), 0.7);
  // The third row stays hidden when the line has no waiting time now.
  slideIn(engine::find(panel, "Node_CdTime"), 1.05, now.usCDTime > 0);
  // The last row starts at 1.05 and slides for 0.1 seconds, so closing is allowed just as it
  // arrives.
  engine::once(*panel, "may close", 1.15, [this] { mayClose_ = true; });
}

}  // namespace

std::shared_ptr<engine::Node> makePopDragonLvUp(int progress) {
  return engine::make<PopDragonLvUp>(progress);
}
