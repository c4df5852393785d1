/*
 * Ends a duel on the screen: item 0 of the result is the winner, so the local nickname decides
 * which item is his own and which dialog, sound and goods are shown. A winner is credited with his
 * reward before the other parts hear that the result opens. The flag isShown_ lets this run once
 * until reset().
 */
#include "fishing/rooms/duel/pk_result.h"

#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/widget_values.h"

namespace {

void showPlayer(engine::Node* dialog, int side, const mtCompResultItem& player) {
  widgets::setLine(dialog, formatText("Nick%d", side), player.pcNickName);
  engine::setNumber(dialog, formatText("Score%d", side), player.iScore);
}

}  // namespace

// True for 500 to 500 with 3 bullets against 1; false when the bullets are equal too, or the
// points differ.
bool PkResult::decidedByBullets(const mtCompResultItem& own, const mtCompResultItem& other) const {
  return own.iScore == other.iScore && scores_.own().bullets != scores_.of(other.usIndex).bullets;
}

void PkResult::showPkEndToResult(const mtPtclCompResult_broadcast& result) {
  // The flag is set and tested in one step, so a repeated push ends here, before the credit.
  if (std::exchange(isShown_, true)) return;
  const bool isWon = UserData::getInstance().nickname == result.kResultItem[0].pcNickName;
  const mtCompResultItem &own = result.kResultItem[isWon ? 0 : 1], &other = result.kResultItem[isWon ? 1 : 0];
  // A loser sees the stake from his user data, and nothing is credited.
  const mtGoodsVal& goods = isWon ? own.kReward : UserData::getInstance().competitionPrice;
  if (isWon) received_goods::credit(std::span(&goods, 1));
  MusicMgr::getInstance().playSoundEffet(isWon ? "gdh_pk_win.ogg" : "gdh_pk_fail.ogg");
  frame_.tell(&RoomPart::resultOpens);
  engine::Node* const dialog =
      dialog_.open(isWon ? "PopGDHPkEndWin.csb" : "PopGDHPkEndLose.csb", {.popIn = false});
  if (engine::Timeline* const timeline = engine::Timeline::of(dialog)) timeline->play(false);
  showPlayer(dialog, 1, own);
  showPlayer(dialog, 2, other);
  engine::setVisible(dialog, "Text_equal", decidedByBullets(own, other));
  widgets::setPicture(dialog, "ResultGoodsIco", FishData::getInstance().getPropPngName(goods.usType));
  engine::setNumber(dialog, "ResultGoodsNum", goods.uiNum);
  engine::setVisible(dialog, "ResultGoods",
                     goods.uiNum > 0);  // a stake that was paid before the game was killed
}
