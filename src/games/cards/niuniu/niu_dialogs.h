// What opens over the bull-poker table: the result of a deal, the last ten deals,
// rules, and what hands are worth.
#pragma once

#include "games/cards/niuniu/betting_round.h"
#include "ui/kit/scene_view.h"
#include "ui/kit/sub_dialog.h"

class NiuDialogs {
 public:
  NiuDialogs(SceneView& table, const NiuHistory& history);

  // `ownBet`: what the player has bet; the board closes by itself.
  void initCurResult(const NiuDeal& deal, std::int64_t ownBet, int seconds);
  void initLastResultUI();
  void initRuleUI() { rules_.open("NiuNiuRule.csb"); }
  void initCardTypeUI();

 private:
  void closeResult();
  void updateResultTimer();
  void updateResultPanel(int head);
  void actionResultHeadResult(const char* panel, bool isWon);
  void actionResultHeadFailed(const char* panel);
  void updateResultPanelBody(const NiuDeal& deal, std::int64_t ownBet);
  void updateResultImageView();
  void initCardTypeStyle(engine::Node& page);
  void closeCardTypes();

  SceneView& table_;
  const NiuHistory& history_;
  SubDialog result_{table_}, last_{table_}, rules_{table_};
  std::weak_ptr<engine::Node> cardTypes_;
  int secondsLeft_ = 0;
};
