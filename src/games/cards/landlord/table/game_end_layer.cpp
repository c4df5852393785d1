/*
 * Shows the result of a game over a dark layer that keeps touches from the table below. create
 * builds it in one go: a board that unfolds, the lines of multipliers, the gold, and a title with
 * its sound. The close button and a timer of ten seconds both end in cancelGameEndCallback, which
 * removes the layer and calls closed at most once.
 */
#include "games/cards/landlord/table/game_end_layer.h"

#include <string>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "games/cards/landlord/table/table_button.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// "- -" when there was none.
std::string doubled(int times) {
  // 1 << 30 is the largest power of two an int holds, so more doublings are shown as 30.
  constexpr int kMost = 30;
  // Each time doubles the stake once: 3 gives "X 8", 1 gives "X 2".
  return times > 0 ? formatText("X %d", 1 << std::min(times, kMost)) : "- -";
}

}  // namespace

std::shared_ptr<GameEndLayer> GameEndLayer::create(const LandlordResult& result,
                                                   std::function<void()> closed) {
  constexpr double kStays = 10;
  constexpr int kShade = 50;
  auto layer = engine::make<GameEndLayer>(engine::Color{0, 0, 0}, kShade);
  layer->closed_ = std::move(closed);
  engine::blockTouches(*layer);
  const auto board = effects::addPicture(*layer, {568, 295}, "ddz_texiaogameend_bg.png");
  // The board starts with no width, waits a moment, grows a little too wide and settles. Whatever
  // hangs on it unfolds with it.
  board->setScale(0, 1);
  board->run(act::sequence({act::wait(0.12), act::scaleTo(0.5, 1.1f, 1), act::scaleTo(0.08, 1, 1)}));
  layer->addLines(*board, result);
  layer->addScore(*board, result.goldWon);
  layer->addTitle(*board, result.won);
  // A raw pointer, because the button hangs in the layer: a shared one held there would keep the
  // layer alive for good.
  board->add(tableButton("close result", "ddz_gameendcancel_btn.png", {670, 460},
                         [raw = layer.get()] { raw->cancelGameEndCallback(); }));
  engine::once(*layer, "waitforCancel", kStays, [raw = layer.get()] { raw->cancelGameEndCallback(); });
  return layer;
}

void GameEndLayer::addLines(engine::Node& board, const LandlordResult& result) {
  constexpr float kFont = 30;
  constexpr engine::Size kPanel{585, 330};
  constexpr Vec2 kLabel{170, 17};
  const auto panel = effects::addPicture(board, {333, 186}, "ddz_special_zhong_kuang.png");
  // Stretched in nine parts, the frame keeps its corners at the new size.
  panel->setNineSlice(true);
  panel->setSize(kPanel);
  const struct {
    const char* picture;
    Vec2 at;
    std::string text;
  } lines[] = {
      {"ddz_rocket_zi.png", {80, 270}, doubled(result.rockets)},
      {"ddz_bomb_zi.png", {340, 270}, doubled(result.bombs)},
      {"ddz_spring_zi.png", {80, 218}, doubled(result.springs)},
      {"ddz_grab_zi.png", {340, 218}, doubled(result.grabs)},
      {"ddz_total_zi.png", {80, 166}, formatText("X %d", result.multiple)},
      {"ddz_dizhu_zi.png", {80, 114}, doubled(result.wasLandlord)},
  };
  // multiple is printed as it is, while the others count doublings. wasLandlord goes the same way:
  // 1 reads "X 2" and 0 the dashes.
  for (const auto& line : lines) {
    const auto picture = effects::addPicture(*panel, line.at, line.picture);
    const auto text = engine::make<engine::Text>(line.text, kFont);
    text->setBold();
    text->setPosition(kLabel);
    picture->add(text);
  }
  effects::addPicture(*panel, {220, 166}, "ddz_base_zi.png");
}

void GameEndLayer::addScore(engine::Node& board, int won) {
  constexpr engine::Size kCell{40, 50};
  // Zero is no gain: it is shown without a sign, in the figures for losses. A loss brings its own
  // minus from %d.
  const bool isGain = won > 0;
  const auto score = engine::make<engine::NumberLabel>(
      formatText(isGain ? "+%d" : "%d", won),
      ResourceMgr::getInstance().getTexSprName(isGain ? "ddz_addscore.png" : "ddz_delscore.png"), kCell, '+');
  score->setName("gold won");
  score->setAnchor(0.5f, 0.5f);
  score->setPosition(320, 82);
  board.add(score);
}

void GameEndLayer::addTitle(engine::Node& board, bool won) {
  // Played before the branch, since a lost game returns early.
  MusicMgr::getInstance().playSoundEffet(won ? "win.ogg" : "fail.ogg", false, kSoundLandlord, true);
  if (!won) {
    effects::addPicture(board, {333, 435}, "ddz_title_fail.png");
    return;
  }
  constexpr Vec2 kAbove{568, 500};
  effects::addPicture(board, {333, 370}, "ddz_title_success_bg.png");
  // Light and word hang on the layer, not on the board, so they don't unfold with it and are
  // placed in the layer's coordinates.
  const auto light = effects::addPicture(*this, kAbove, "ddz_title_success_light.png");
  light->setScale(0.2f);
  light->run(act::forever(act::rotateBy(0.1, 10)));
  // Runs beside the endless turning: the light bursts from 0.2 to 8 and shrinks to 1.
  light->run(act::sequence({act::scaleTo(0.75, 8), act::scaleTo(0.75, 1)}));
  const auto word = effects::addPicture(*this, kAbove, "ddz_title_success_word.png");
  word->run(act::sequence({act::scaleTo(0.5, 1.2f), act::scaleTo(0.25, 1)}));
}

void GameEndLayer::cancelGameEndCallback() {
  // Taken out first: removal may destroy this layer, so nothing of it is touched afterwards, and a
  // second call finds no callback.
  const auto closed = std::exchange(closed_, nullptr);
  removeSelf();
  if (closed) closed();
}
