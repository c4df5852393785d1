// The lottery: a wheel that is paid with gold and one that is paid with bills, side by side.
#include <array>
#include <utility>

#include "core/scene/scene_mgr.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "net/transport/net_state.h"
#include "popups/items/shop/pop_lottery.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

// Used as an index into wheels_ and kBehind, so the values must stay 0 and 1.
enum Side : int { kGoldSide = 0, kBillSide = 1 };

constexpr engine::Vec2 kFront{350, 320};
// Gold waits on the left and bills on the right, so each wheel leaves and returns on its own side.
constexpr engine::Vec2 kBehind[] = {{-350, 320}, {1050, 320}};  // where each waits

// Asks for the configuration of both wheels and shows them once both are built. Draws run inside
// PopLottery; the window decides which wheel is in front and starts over when a draw is lost.
class PopLotteryDisk : public Window {
 public:
  PopLotteryDisk() : Window({.openingSound = "", .pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

 private:
  void askForData() override;
  void sendLottery(PopLottery::_type type);
  void configure(const mtPtclLottery_resp& reply);
  void drawLost();
  void showWheels();
  void turnTo(Side side);
  void showButtons(bool left, bool right);
  void leave();

  std::array<std::shared_ptr<PopLottery>, 2> wheels_;  // by side; shown when both are known
  Side side_ = kGoldSide;
  bool isDrawLost_ = false;
  bool isRefused_ = false;  // one wheel, or both: he reads it once
};

bool PopLotteryDisk::init() {
  if (!Window::init() || !setLayout("PopLotterDisk.csb")) return false;
  // get_btn goes to the wheel in front. turnTo() refuses while that wheel is busy, so an open
  // result belongs to it.
  buttons({
      {"Image_LotteryDiskX", kCloseSound, [this] { leave(); }},
      {"Image_LotteryDiskRight", kPressSound, [this] { turnTo(kBillSide); }},
      {"Image_LotteryDiskLefft", kPressSound, [this] { turnTo(kGoldSide); }},
      {"get_btn", kPressSound, [this] { wheels_[side_]->onGetResultGoods(); }},
  });
  // Replies to draws are left to the wheel that sent them.
  onReply<mtPtclLottery_resp>([this](const auto& reply) {
    if (reply.ucCMDID == PopLottery::kConfiguration) configure(reply);
  });
  showButtons(false, false);
  return true;
}

void PopLotteryDisk::askForData() {
  // The flag is cleared as it is read, so one lost draw rebuilds the wheels once. Emptying the
  // places matters: configure() ignores a reply for a wheel that is still there.
  if (std::exchange(isDrawLost_, false)) {
    for (auto& wheel : wheels_) std::exchange(wheel, nullptr)->removeSelf();
    SceneMgr::getInstance().goodsOutdated();
  }
  isRefused_ = false;
  sendLottery(PopLottery::kGoldWheel);
  sendLottery(PopLottery::kBillWheel);
}

void PopLotteryDisk::sendLottery(PopLottery::_type type) {
  request(mtPtclLottery_invoke{static_cast<std::uint8_t>(type), PopLottery::kConfiguration});
}

void PopLotteryDisk::configure(const mtPtclLottery_resp& reply) {
  if (reply.sResult != OK) {
    // A refusal may lack its type. Once both wheels stand it can only belong to a draw, and the
    // wheel reports that itself.
    const bool isForDraw = wheels_[kGoldSide] && wheels_[kBillSide];  // nothing else is asked by now
    if (!isForDraw && !std::exchange(isRefused_, true)) showFailure(reply.sResult);
    return;
  }
  if (reply.ucType != PopLottery::kGoldWheel && reply.ucType != PopLottery::kBillWheel) return;
  auto& wheel = wheels_[reply.ucType == PopLottery::kGoldWheel ? kGoldSide : kBillSide];
  // A second configuration must not replace a wheel that may be turning.
  if (wheel) return;
  wheel = PopLottery::create(*this, reply, static_cast<PopLottery::_type>(reply.ucType));
  if (wheels_[kGoldSide] && wheels_[kBillSide]) showWheels();
}

void PopLotteryDisk::showWheels() {
  dataArrived();
  engine::Node* const panel = layout()->find("Panel_1");
  if (!panel) return;
  // Both wheels are in place from here on, and only the gold one reacts to its start button.
  for (const Side side : {kGoldSide, kBillSide}) {
    const auto& wheel = wheels_[side];
    wheel->setDisplayed(side == kGoldSide);
    wheel->setPosition(side == kGoldSide ? kFront : kBehind[side]);
    wheel->whenLost([this] { drawLost(); });
    panel->add(wheel);
  }
  side_ = kGoldSide;
  showButtons(false, true);
  engine::setVisible(layout(), "Image_ActivityTips", true);
}

// Nobody knows whether it was drawn: wheels and goods come anew. A new connection that has taken the place of
// a dead one is there already.
void PopLotteryDisk::drawLost() {
  dataOutdated();
  isDrawLost_ = true;
  // Put off by a timer, because this is called from the wheel's own request and askForData()
  // removes the wheel. The flag is tested again, as the data may have been asked for in the
  // meantime. Without a connection nothing is sent here.
  engine::once(*this, "draw lost", 0, [this] {
    if (isDrawLost_ && ServerSocket > 0) askForData();
  });
}

void PopLotteryDisk::turnTo(Side side) {
  constexpr double kSeconds = 0.35;
  const auto &next = wheels_[side], &last = wheels_[side_];
  // Also refuses the side already in front, a wheel not yet there, and leaving a wheel during its
  // draw.
  if (side == side_ || !next || !last || last->isRunning()) return;
  last->setDisplayed(false);
  // From gold to bills, the gold wheel slides to x -350 while the other comes from 1050 to 350.
  // Which one may draw is switched at once, not when the movement ends.
  last->run(act::moveTo(kSeconds, kBehind[side_]));
  next->setDisplayed(true);
  next->run(act::moveTo(kSeconds, kFront));
  side_ = side;
  showButtons(side == kBillSide, side == kGoldSide);
  engine::setVisible(layout(), "Image_ActivityTips", false);
}

void PopLotteryDisk::showButtons(bool left, bool right) {
  engine::setVisible(layout(), "Image_LotteryDiskLefft", left);
  engine::setVisible(layout(), "Image_LotteryDiskRight", right);
}

void PopLotteryDisk::leave() {
  // The hall is told before the window closes; elsewhere there is none to refresh.
  if (GameMain* const hall = GameMain::current()) hall->startHallRefresh();
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopLotteryDisk() {
  return engine::make<PopLotteryDisk>();
}
