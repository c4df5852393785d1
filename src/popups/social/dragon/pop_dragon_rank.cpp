// Who has come furthest in the dragon nest.
#include <memory>
#include <span>

#include "core/format.h"
#include "engine/picture.h"
#include "hall/dragon/nest_player.h"
#include "net/protocol/dragon_nest.h"
#include "popups/social/dragon/list_loading.h"
#include "ui/kit/window.h"

namespace {

// Locks its still empty list under a cover in init() and fills it when the answer comes, so one
// cover spans both the waiting and the filling. It goes away with the last row or, on a failure,
// just before the window gives up.
class PopDragonRank : public Window {
 public:
  PopDragonRank() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init() override;

 private:
  void askForData() override { request(Request::dragonRank); }
  void dealDragonRankList(const mtPtclGetDragonRank_resp& reply);

  ListFiller rows_{0.05};
  ListLoading loading_{*this};
};

// Writes one player into a row. Each part is set or hidden anew, the flag included, so nothing
// depends on what the row showed before.
void cloneItem(engine::Node& row, const mtDragonRankItem& player) {
  constexpr int kFlags = 3;
  // Ranks 1 to 3 have a flag, rank 2 for example compete_ranktag_02.png; a rank of 0 has none.
  const bool hasFlag = player.ucRank >= 1 && player.ucRank <= kFlags;
  engine::setVisible(&row, "Image_Flag", hasFlag);
  if (hasFlag) widgets::setPicture(&row, "Image_Flag", formatText("compete_ranktag_%02d.png", player.ucRank));
  widgets::setNumber(&row, "AtlasLabel_RankNum", player.ucRank);
  widgets::setLine(&row, "Text_Nick", player.pcNickName);
  widgets::setNumber(&row, "AtlasLabel_VipNum", player.ucVipLevel);
  widgets::setNumber(&row, "AtlasLabel_ArriveLv", player.ucRankArg);
  widgets::setNumber(&row, "Image_SkillIcon_1/AtlasLabel_CurLevel", player.ucShileLevel);
  widgets::setNumber(&row, "Image_SkillIcon_2/AtlasLabel_CurLevel", player.ucCleanLevel);
  widgets::setNumber(&row, "Image_SkillIcon_3/AtlasLabel_CurLevel", player.ucHealLevel);
  showNestPicture(&row, "Image_Pro", formatText("dn_hall_boss_name_%d.png", player.usProgressName));
}

bool PopDragonRank::init() {
  for (const char* const sheet : {"dragon_windows.plist", "compete.plist"}) engine::pictures::addSheet(sheet);
  // Stops at the first step that fails, so the buttons and the answer's handlers are only set up
  // on a complete layout.
  if (!Window::init() || !setLayout("DragonNestRank.csb") || !rows_.take(layout(), "ListView_RankList"))
    return false;
  buttons({{"Image_RankX", kCloseSound, [this] { close(); }}});
  onSuccess<mtPtclGetDragonRank_resp>([this](const auto& reply) { dealDragonRankList(reply); },
                                      [this](int result) {
                                        loading_.remove();
                                        giveUp(result);
                                      });
  loading_.show(rows_.list());
  return true;
}

void PopDragonRank::dealDragonRankList(const mtPtclGetDragonRank_resp& reply) {
  dataArrived();
  // Copied out of the reply, because rows may still be filled after this method has returned. The
  // callback holds its own copy of the list for the same reason.
  const std::vector<mtDragonRankItem> players(reply.kRankItem, reply.kRankItem + reply.ucNumItem);
  // An empty ranking shows this text in place of rows.
  engine::setVisible(layout(), "Text_none", players.empty());
  rows_.fill(static_cast<int>(players.size()), [players](engine::Node& row, int index) {
    cloneItem(row, players[static_cast<size_t>(index)]);
  });
  // The cover was laid in init(); here it is only told when to go.
  loading_.removeWhenFull(rows_);
}

}  // namespace

std::shared_ptr<engine::Node> makePopDragonRank() {
  return engine::make<PopDragonRank>();
}
