// The hall of the competitions: asks which of them are open, shows what the player has to pay with, and leads
// into a mode, the exchange of goods or an explanation.
#pragma once

#include <memory>

#include "hall/gold/competitions.h"
#include "net/protocol/hall_goods.h"
#include "ui/kit/scene_view.h"
#include "ui/kit/sub_dialog.h"

class GoldDiamdHall final : public SceneView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  GoldDiamdHall();

  const Competitions& competitions() const { return competitions_; }

  void updateUserInfo() override;

 private:
  void reInit() override;
  void addBackground();
  void dealGoods(const mtPtclGetPackage_resp& page);
  void leave();
  void openCompetition(int space);

  Competitions competitions_{*this};
  SubDialog description_{*this};
};
