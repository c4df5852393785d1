/*
 * Shows the guild's gold pool, lets the player grab a packet from it and explains the rules. The
 * last state from the server is kept in status_, from which the panel, the records and the dot in
 * the guild window are drawn; a grab that succeeds, or finds nothing left, asks for it again.
 * Since answers may come after the player has closed the panel, isWanted_ decides whether one may
 * open it. The rules are kept in rules_ after a successful answer and fill whichever rule dialog
 * is open.
 */
#include "popups/social/guild/red_packets.h"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "popups/social/rank_row.h"
#include "popups/social/reading.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr char kPoolRules[] = "GuildRedPactDetail.csb", kPacketRules[] = "GuildRedPactCnt.csb";

// y grows upwards, so a positive way lifts the node. A missing node is passed over.
void moveUp(engine::Node* node, float way) {
  if (node) node->setPosition(node->position() + engine::Vec2{0, way});
}

}  // namespace

RedPackets::RedPackets(GuildParts& parts)
    : parts_(parts),
      panel_(parts.view),
      records_(parts.view),
      poolRules_(parts.view),
      packetRules_(parts.view),
      grab_(parts.view),
      askForRules_(parts.view) {
  addButtons();
  parts.view.onSuccess<mtPtclGUGroupRedPacket_resp>(
      [this](const auto& reply) { dealGUGroupRedPacket(reply); });
  // A rule dialog is opened before its content is there. If the request fails or its answer is
  // lost, the dialogs are closed rather than left unfilled.
  askForRules_.onSuccess<mtPtclRedPacketDiliverInfo_resp>(
      [this](const auto& reply, int) { dealRedPacketDiliverInfo(reply); },
      [this](int result) {
        closeRules();
        parts_.view.showFailure(result);
      });
  askForRules_.whenLost([this] { closeRules(); });
  // Takes failures too, because finding no packet left also calls for a new state.
  grab_.onReply<mtPtclGrabRedPacket_resp>([this](const auto& reply, int) { dealGrabRedPacket(reply); });
  // The packet may have been granted although the answer was lost, so the goods can no longer be
  // relied on.
  grab_.whenLost([this] { parts_.goodsOutdated(); });
}

void RedPackets::addButtons() {
  const char *const press = BaseView::kPressSound, *const close = BaseView::kCloseSound;
  // The welfare button does not open the panel itself: it sets isWanted_ and asks for the state,
  // and the panel opens when that arrives.
  parts_.view.buttons({
      {"Image_BtnGuildWelfare", press,
       [this] {
         isWanted_ = true;
         sendGUGroupRedPacket();
       }},
      {"Image_RedPactX", close, [this] { closeGuRedPact(); }},
      {"Image_RedPactBtnQ", press, [this] { onQRedPact(); }},
      {"Image_RedPactBtnInfo", press, [this] { showRedPactRecord(); }},
      {"Image_RedPactRecordX", close, [this] { records_.close(); }},
      {"Image_RedPactBtnDetail", press, [this] { showRules(poolRules_, kPoolRules); }},
      {"Image_RedPactDetailX", close, [this] { poolRules_.close(); }},
      {"Image_RedPactBtnCnt", press, [this] { showRules(packetRules_, kPacketRules); }},
      {"Image_RedPactCntlX", close, [this] { packetRules_.close(); }},
  });
}

void RedPackets::refresh() {
  if (isWanted_) sendGUGroupRedPacket();
}

void RedPackets::sendGUGroupRedPacket() {
  parts_.view.request(mtPtclGUGroupRedPacket_invoke{});
}

void RedPackets::dealGUGroupRedPacket(const mtPtclGUGroupRedPacket_resp& reply) {
  status_ = reply;
  // Sorts the filled part of the array, most gold first; equal amounts keep the order of the
  // server. Gold of 50, 80 and 50 becomes 80, 50, 50. The records take their ranks from this
  // order.
  std::ranges::stable_sort(std::span(status_.kRecord, status_.uiRecordNum), std::greater(),
                           &mtRedPacketRecord::iRedPacketGold);
  // Called even if the panel is not wanted, since the dot in the guild window depends on the new
  // state.
  parts_.infoChanged();
  if (isWanted_) showGuRedPact();
}

void RedPackets::showGuRedPact() {
  // A panel that is already open is filled again in place, for instance after a grab.
  engine::Node* const panel = panel_.isOpen() ? panel_.node() : panel_.open("GuildRedPact.csb");
  engine::setText(panel, "Text_YestVal", convertValueToUnit(status_.iScoreYestoday));
  engine::setText(panel, "Text_TodayV1", convertValueToUnit(status_.iGULeftRedPacket));
  engine::setText(panel, "Text_TodayV2", convertValueToUnit(status_.iScoreToTomorrow));
  engine::setText(panel, "Text_YestActive", std::to_string(status_.ucActiveUserNum));
  engine::setText(panel, "Text_TotalVal", convertValueToUnit(status_.iLeftRedPacketGold));
  engine::setText(panel, "Text_RedCnt", std::to_string(status_.iNumToday));
  widgets::setNumber(panel, "Image_RedPactBtnQ/AtlasLabel_Num", status_.ucLeftRedPacketH);
}

void RedPackets::closeGuRedPact() {
  // Cleared so that an answer still under way does not bring the panel back.
  isWanted_ = false;
  panel_.close();
}

void RedPackets::onQRedPact() {
  // Judged by the last known state, which may be out of date; the server can still answer that
  // none is left.
  if (!isOneLeft()) return parts_.view.showNotice(texts::get("GUILD_USER_REDPACT_NONE"));
  grab_.sendFor(0, mtPtclGrabRedPacket_invoke{});
}

// How many are left has changed, also when somebody else was faster.
void RedPackets::dealGrabRedPacket(const mtPtclGrabRedPacket_resp& reply) {
  if (reply.sResult == OK || reply.sResult == FAIL_GU_NO_LEFTPACKET) sendGUGroupRedPacket();
  if (reply.sResult != OK) return parts_.view.showFailure(reply.sResult);
  // A negative number is raised to 0 first: as an unsigned value, -1 would be shown as 4294967295.
  const mtGoodsVal gold{kGold, static_cast<std::uint32_t>(std::max(reply.iGoldNum, 0))};
  received_goods::show(parts_.view, {&gold, 1});
}

void RedPackets::showRedPactRecord() {
  engine::Node* const panel = records_.isOpen() ? nullptr : records_.open("GuildRedPactRecord.csb");
  if (!panel) return;
  // The rows work on a copy, as a new answer may replace and sort status_ anew while they are
  // still being filled.
  const std::vector<mtRedPacketRecord> records(status_.kRecord, status_.kRecord + status_.uiRecordNum);
  const auto own = std::ranges::find(records, UserData::getInstance().userId, &mtRedPacketRecord::iUserId);
  // Without a record of their own, players see 0.
  engine::setText(panel, "Text_MyAward", std::to_string(own == records.end() ? 0 : own->iRedPacketGold));
  engine::setText(panel, "Text_MyTodayContribution",
                  convertValueToUnit(parts_.guild.record().iUserScoreToday));
  engine::setText(panel, "Text_NextDayCnt", std::to_string(status_.ucRedPacketNum));
  engine::setVisible(panel, "Text_none", records.empty());
  if (!recordRows_.take(panel, "ListView_Records")) return;
  recordRows_.fill(static_cast<int>(records.size()), [this, records](engine::Node& row, int index) {
    const mtRedPacketRecord& record = records[static_cast<size_t>(index)];
    const mtGUMemItem member = parts_.guild.memberOf(record.iUserId);
    // The place in the sorted records gives the rank: index 0 is rank 1.
    showRanked(row, {index + 1, member.ucVipLevel, member.pcNickName}, "Text_MemName");
    widgets::setNumber(&row, "AtlasLabel_RedCnt", record.ucCnt);
    widgets::setNumber(&row, "AtlasLabel_Gold", record.iRedPacketGold);
  });
}

// The rules are asked for once.
void RedPackets::showRules(SubDialog& panel, const char* layout) {
  if (panel.isOpen() || !panel.open(layout)) return;
  // rules_ is assigned from successful answers alone, so its result tells that no further request
  // is needed.
  if (rules_.sResult == OK)
    fillRules();
  else
    askForRules_.sendFor(0, mtPtclRedPacketDiliverInfo_invoke{});
}

void RedPackets::closeRules() {
  poolRules_.close();
  packetRules_.close();
}

void RedPackets::dealRedPacketDiliverInfo(const mtPtclRedPacketDiliverInfo_resp& reply) {
  rules_ = reply;
  fillRules();
}

// Serves a dialog just opened as well as an answer just received. If the player has closed both
// dialogs meanwhile, nothing is filled, but the rules are kept for next time.
void RedPackets::fillRules() {
  if (packetRules_.isOpen())
    loadGetRedRule(packetRules_.node());
  else if (poolRules_.isOpen())
    loadRedPactRule(poolRules_.node());
}

void RedPackets::loadGetRedRule(engine::Node* panel) {
  engine::setText(panel, "Text_MyTodayContribution",
                  convertValueToUnit(parts_.guild.record().iUserScoreToday));
  engine::setText(panel, "Text_NextDayRedCnt", std::to_string(status_.ucRedPacketNum));
  if (!packetRows_.take(panel, "ListView_Desc")) return;
  packetRows_.fill(rules_.ucScoreToPacketNum, [this](engine::Node& row, int index) {
    // Three parallel rows: the lower bound of a score, its upper bound and the packets it earns.
    // The same index in each makes one line of the table.
    const auto& [least, most, packets] = rules_.pkScoreToPacket;
    engine::setVisible(&row, "Image_Bg", index % 2 == 0);
    // An upper bound of 0 means that there is none: 100 and 199 give "100-199", while 500 and 0
    // give the text for a minimum, followed by 500.
    engine::setText(&row, "Text_1",
                    most[index] != 0 ? formatText("%d-%d", least[index], most[index])
                                     : texts::get("GUILD_VALUE_MIN") + std::to_string(least[index]));
    engine::setText(&row, "Text_2", std::to_string(packets[index]));
  });
}

// The page grows with its table and its rules, and then scrolls.
void RedPackets::loadRedPactRule(engine::Node* panel) {
  constexpr float kRow = 35, kPage = 450, kAroundTable = 230, kWidth = 530, kFont = 24;
  constexpr int kColumns = 36, kMostRules = 99;
  constexpr engine::Color kInk{20, 91, 132};
  auto* const list = engine::find<engine::List>(panel, "ListView_Bg");
  engine::Node* const page = list ? list->item(0) : nullptr;
  engine::Node* const items = engine::find(page, "Node_2/Node_Items");
  // This test has to do for the list and the page too, which are used below without one of their
  // own.
  if (!items) return;
  list->setScrollBar(false);
  engine::Node *const facts = page->find("Node_1"), *const table = page->find("Node_2");
  engine::setText(facts, "Text_CurActiveCnt", std::to_string(status_.ucCurActiveNum));
  engine::setText(facts, "Text_NextDayTotal",
                  texts::get("GUILD_POOL") + std::to_string(status_.ucPacketRateTomorrow) + "%");
  engine::setText(facts, "Text_MyTodayContribution",
                  convertValueToUnit(parts_.guild.record().iUserScoreToday));
  engine::setText(facts, "Text_NextDayRedCnt", std::to_string(status_.ucRedPacketNum));
  moveUp(table, 20);

  const auto pattern = widgets::takePattern(items, "Panel_Item");
  if (!pattern) return;
  // The pattern's place is that of the first row; the others follow 35 below each other.
  const engine::Vec2 first = pattern->position();
  for (int i = 0; i < rules_.ucActiveNum; ++i) {
    const auto row = pattern->clone();
    row->setPosition(first.x, first.y - kRow * static_cast<float>(i));
    engine::setVisible(row.get(), "Image_Bg", i % 2 == 0);
    // Row 0 of the table holds the number of active members, row 1 the percentage that belongs to
    // it.
    engine::setText(row.get(), "Text_1", std::to_string(rules_.pkActiveNumToRate[0][i]));
    engine::setText(row.get(), "Text_2", std::to_string(rules_.pkActiveNumToRate[1][i]) + "%");
    items->add(row);
  }
  // The height of the table: 5 rows take 175. The heading and the text of the rules are placed by
  // it, so they move down as rows are added.
  const float end = kRow * static_cast<float>(rules_.ucActiveNum);
  if (engine::Node* const heading = table->find("Text_T_3")) heading->setPosition(0, first.y - end + 10);
  const auto text =
      engine::make<engine::Text>(numberedRules("GUILD_REDPACTRULES", kColumns, kMostRules), kFont);
  text->setTextColor(kInk);
  // Anchored at the middle of its top edge, so the text grows downwards from the end of the table,
  // however long it is.
  text->setAnchor(0.5f, 1);
  text->setPosition(0, first.y - end);
  items->add(text);

  // Can be computed only now that the text exists and has a size. With 5 rows and a text 200 high
  // it is 175 + 230 + 200 = 605.
  const float height = end + kAroundTable + text->size().height;
  // What fits into 450 keeps the page as the layout has it.
  if (height <= kPage) return;
  page->setSize({kWidth, height});
  // A taller page gains its room at the top, as y counts from the bottom. Both blocks are lifted
  // by the gain, 155 for a height of 605, to keep their distance from the upper edge; the rows and
  // the text move along inside the table.
  moveUp(facts, height - kPage);
  moveUp(table, height - kPage);
}
