/*
 * Shows the ranking of a challenge room and, in dialogs over it, the previous ranking and the
 * rules. A ranking comes in one or more replies, whose items become Rows and are appended to the
 * page of their kind. Players without a known name are queued on the way and asked for in batches
 * once the last part is in. Each batch redraws the rows already built and sends the next, and only
 * an empty queue ends the waiting. Both pages share the queue and the known players.
 */
#include "popups/social/contest/tzs_cur_rank.h"

#include <deque>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/skeleton.h"
#include "popups/social/contest/tzs_room_item.h"
#include "popups/social/reading.h"
#include "popups/social/rules_page.h"
#include "ui/kit/window.h"

namespace {

// These values are sent to the server, come back in its replies and serve as indexes into pages_.
enum PageKind : std::uint8_t { kCurrent = 0, kLast = 1 };
constexpr engine::Color kPlain{0, 109, 154}, kHighlight{131, 70, 1};

// One rank, or all from the one after `before`.
struct Row {
  mtChallengeRankItem item;
  // The rank of the item before this one. It is 64 bits wide so that adding 1 cannot overflow.
  std::int64_t before;

  // After rank 3 an item of rank 4 stands for itself; after rank 10 an item of rank 20 stands for
  // 11 to 20.
  bool isSingle() const { return item.iRank == before + 1; }
  // A page starts with 0, so `before` is negative only behind an item with a negative rank. The
  // item that follows such a one is highlighted, unless its own rank is negative too.
  bool isHighlit() const { return before < 0 && item.iRank >= 0; }
  engine::Color color() const { return isHighlit() ? kHighlight : kPlain; }
};

void showRank(engine::Node& widget, const Row& row) {
  constexpr int kMedals = 3;
  const int rank = row.item.iRank;
  const bool hasMedal = row.isSingle() && rank <= kMedals;
  engine::setVisible(&widget, "Image_RankIco", hasMedal);
  engine::setVisible(&widget, "RankNum", !hasMedal);
  if (hasMedal) return widgets::setPicture(&widget, "Image_RankIco", formatText("tzs_rank_no_%d.png", rank));
  engine::Node* const number = widget.find("RankNum");
  // A row for several ranks shows the first and the last of them: 11 to 20 becomes "11.20".
  engine::setText(&widget, "RankNum",
                  row.isSingle() ? std::to_string(rank) : formatText("%d.%d", row.before + 1, rank));
  // The mark sits at the right end of the number, so it can be placed only after the text has been
  // set and the width is known.
  if (engine::Node* const mark = engine::find(number, "Image_M"))
    mark->setPosition(number->size().width, mark->position().y);
}

// A single rank with a player needs no words, since showPlayer fills that row. User id 0 means
// that nobody holds the rank, which is said in fainter letters; a row for several ranks tells the
// score.
void showWords(engine::Node& widget, const Row& row) {
  constexpr int kFaint = 178;
  auto* const text = widget.find<engine::Text>("Text_Desc");
  if (!text) return;
  const bool hasPlayer = row.item.iUserId != 0;
  text->setVisible(!hasPlayer || !row.isSingle());
  text->setOpacity(hasPlayer ? 255 : kFaint);
  text->setTextColor(row.color());
  text->setText(hasPlayer ? texts::get("TZS_RANK_DESC", row.item.iScore) : texts::get("TZS_RANK_NONE_SHOW"));
}

// Names come later than the ranking.
void showPlayer(engine::Node& widget, const Row& row, const mtPtclUserInfoLite* player) {
  constexpr int kFirstIcon = 3;  // of a player who has chosen none
  // Runs once when the row is built and again when names arrive. Until the player is known the
  // parts stay hidden, and a row for several ranks never names anybody.
  const bool isKnown = player && row.isSingle();
  for (const char* const part : {"Image_HeadBg", "Text_Nick", "AtlasLabel_Score"})
    engine::setVisible(&widget, part, isKnown);
  if (!isKnown) return;
  const int icon = player->sLiteValue == 0 ? kFirstIcon : player->sLiteValue;
  widgets::setPicture(&widget, "Image_HeadBg/icon", formatText("select_head_icon_%d.png", icon));
  widgets::setLine(&widget, "Text_Nick", player->pcNickName);
  if (auto* const name = widget.find<engine::Text>("Text_Nick")) name->setTextColor(row.color());
  widgets::setNumber(&widget, "AtlasLabel_Score", row.item.iScore);
}

class TzsCurRank : public Window {
 public:
  TzsCurRank() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init(const mtChallengeRoom& room);
  void onNetStateChange(int state) override;

 private:
  using Window::init;
  struct Page {
    ListFiller rows{0.1};
    int before = 0;       // the rank of its last row so far
    bool isWhole = true;  // what comes next is another ranking

    // With `before` back at 0, an item of rank 1 counts as single again.
    void clear() {
      rows.clear();
      before = 0;
      isWhole = true;
    }
  };

  void askForData() override;
  void sendGetChallengeRankList(PageKind kind);
  void dealGetChallengeRankList(const mtPtclGetChallengeRankList_resp& reply);
  void append(Page& page, std::vector<Row> rows);
  void updateMyRankNo(int rank);
  void sendGetUserLiteInfo();
  void dealGetUserLiteInfo(const mtPtclGetUserLiteInfo_resp& reply);
  const mtPtclUserInfoLite* player(int userId) const;

  void showLastRank();
  void showRule();
  std::string getRuleContent() const;

  mtChallengeRoom room_{};
  std::array<Page, 2> pages_;  // by PageKind
  SubDialog last_{*this}, rule_{*this};
  ListFiller ruleText_{ListFiller::kAtOnce};
  // May hold the same player twice, for instance when he is in both rankings. That costs a place
  // in a request, but players_ still keeps one entry for him.
  std::deque<int> unknown_;                    // players whose names are missing
  std::map<int, mtPtclUserInfoLite> players_;  // by user id
};

bool TzsCurRank::init(const mtChallengeRoom& room) {
  room_ = room;
  engine::pictures::addSheet("challenges.plist");
  if (!Window::init() || !setLayout("PopTzsCurRank.csb") ||
      !pages_[kCurrent].rows.take(layout(), "ListView_Rank"))
    return false;
  buttons({
      {"Image_TzsCurRankX", kCloseSound, [this] { close(); }},
      {"Image_TzsLastRank", kPressSound, [this] { showLastRank(); }},
      {"Image_TzsLastRankX", kCloseSound, [this] { last_.close(); }},
      {"Image_TzsRule", kPressSound, [this] { showRule(); }},
      {"Image_TzsRuleX", kCloseSound, [this] { rule_.close(); }},
  });
  onReply<mtPtclGetChallengeRankList_resp>([this](const auto& reply) { dealGetChallengeRankList(reply); });
  onReply<mtPtclGetUserLiteInfo_resp>([this](const auto& reply) { dealGetUserLiteInfo(reply); });
  if (auto* const title = layout()->find<engine::Skeleton>("ArmatureNode_Title"))
    title->play(formatText("tzs_cur_rank_title_room%d", room.ucRoomId), engine::Skeleton::Loop::once);
  // Shows the player as unranked until a reply with rows tells otherwise.
  updateMyRankNo(0);
  return true;
}

// The ranking goes on without us: every new connection brings it anew.
void TzsCurRank::onNetStateChange(int state) {
  // Comes before the base class, so that whatever it does about the new state already finds the
  // data outdated.
  dataOutdated();
  Window::onNetStateChange(state);
}

// What was on its way when the connection broke, ranks or names, comes with these.
void TzsCurRank::askForData() {
  sendGetChallengeRankList(kCurrent);
  // The previous ranking has a list to fill only while its dialog is open.
  if (last_.isOpen()) sendGetChallengeRankList(kLast);
}

void TzsCurRank::sendGetChallengeRankList(PageKind kind) {
  dataOutdated();
  // Also drops a ranking that came only in part, so the next reply starts afresh instead of being
  // added to it.
  pages_[kind].clear();
  request(mtPtclGetChallengeRankList_invoke{room_.pucTzsBytes[0], kind});
}

// A ranking may come in several of these, and twice when it was asked for without a connection.
void TzsCurRank::dealGetChallengeRankList(const mtPtclGetChallengeRankList_resp& reply) {
  // Another part will follow without a new request, so the window has to go on waiting for it.
  if (reply.ucMore) goOnWaiting<mtPtclGetChallengeRankList_resp>();
  // The kind comes from the server and is about to be used as an index, so an unknown one is
  // dropped here.
  if (reply.ucPageKind > kLast) return;
  Page& page = pages_[reply.ucPageKind];
  // The first part of a ranking replaces what the page holds. A second answer to the same question
  // therefore does not double the rows.
  if (page.isWhole) page.clear();
  // Has to be worked out before isWhole is set for the next part. An empty part after others does
  // not make the ranking empty.
  const bool isEmpty = page.isWhole && reply.ucNumRank == 0;
  engine::setVisible(reply.ucPageKind == kLast ? last_.node() : layout(), "Text_none", isEmpty);
  page.isWhole = reply.ucMore == 0;
  std::vector<Row> rows;
  // Ranks 1, 2, 3 and 10 give rows whose `before` is 0, 1, 2 and 3, so the last one covers 4 to
  // 10. page.before carries this over from one reply to the next.
  for (const mtChallengeRankItem& item : std::span(reply.kRankItem, reply.ucNumRank)) {
    rows.push_back({item, page.before});
    page.before = item.iRank;
    if (rows.back().isSingle() && item.iUserId != 0 && !player(item.iUserId))
      unknown_.push_back(item.iUserId);
  }
  // A part without rows leaves the player's own rank as it was.
  if (reply.ucPageKind == kCurrent && !rows.empty()) updateMyRankNo(reply.iMyRank);
  append(page, std::move(rows));
  if (!reply.ucMore) sendGetUserLiteInfo();
}

void TzsCurRank::append(Page& page, std::vector<Row> rows) {
  // Counted first, because the rows are moved into the callback by the same call that needs their
  // number.
  const auto count = static_cast<int>(rows.size());
  page.rows.append(count, [this, rows = std::move(rows)](engine::Node& widget, int index) {
    const Row& row = rows[static_cast<size_t>(index)];
    // The widget keeps its row, so that dealGetUserLiteInfo can tell later whose name belongs
    // there.
    widget.user = row;
    engine::setVisible(&widget, "Image_ItemBg_s", row.isHighlit());
    showRank(widget, row);
    showChallengeGoods(widget, {row.item.kRewards, row.item.ucNumReward});
    showWords(widget, row);
    showPlayer(widget, row, player(row.item.iUserId));
  });
}

// 0 shows the words for no rank and 1 or more the number; a negative rank shows neither.
void TzsCurRank::updateMyRankNo(int rank) {
  engine::setVisible(layout(), "Text_MyRankNone", rank == 0);
  engine::setVisible(layout(), "AtlasLabel_MyRankNo", rank >= 1);
  widgets::setNumber(layout(), "AtlasLabel_MyRankNo", rank);
}

void TzsCurRank::sendGetUserLiteInfo() {
  if (unknown_.empty()) return dataArrived();
  mtPtclGetUserLiteInfo_invoke names{};
  // Takes as many as one request can hold. Ids leave the queue when they are sent, so a player
  // missing from the reply is not asked for over and over, and the rounds come to an end.
  for (; !unknown_.empty() && names.ucNum < std::size(names.puiUserId); unknown_.pop_front())
    names.puiUserId[names.ucNum++] = static_cast<std::uint32_t>(unknown_.front());
  request(names);
}

void TzsCurRank::dealGetUserLiteInfo(const mtPtclGetUserLiteInfo_resp& reply) {
  for (const mtPtclUserInfoLite& player : std::span(reply.kUser, reply.ucNumUser))
    players_[player.iUserId] = player;
  // Goes through both pages, as the names may belong to either. The previous ranking has no list
  // until its dialog has been opened for the first time.
  for (const Page& page : pages_)
    for (int i = 0; page.rows.list() && i < page.rows.list()->count(); ++i) {
      engine::Node& widget = *page.rows.list()->item(i);
      // The pointer is null for a widget that carries no Row, and such a widget is passed over.
      if (const auto* const row = std::any_cast<Row>(&widget.user))
        showPlayer(widget, *row, player(row->item.iUserId));
    }
  sendGetUserLiteInfo();
}

// Null as long as the name has not come; showPlayer takes that as unknown.
const mtPtclUserInfoLite* TzsCurRank::player(int userId) const {
  const auto found = players_.find(userId);
  return found == players_.end() ? nullptr : &found->second;
}

void TzsCurRank::showLastRank() {
  if (last_.isOpen()) return;
  // The list belongs to the dialog just opened, so it is taken anew each time, and the ranking is
  // asked for only once there is a place for it.
  if (pages_[kLast].rows.take(last_.open("PopTzsLastRank.csb"), "ListView_Rank"))
    sendGetChallengeRankList(kLast);
}

void TzsCurRank::showRule() {
  if (rule_.isOpen()) return;
  constexpr float kFont = 23;
  if (ruleText_.take(rule_.open("PopTzsRule.csb"), "ListView_Rule"))
    showRules(ruleText_, getRuleContent(), kFont);
}

std::string TzsCurRank::getRuleContent() const {
  constexpr int kColumns = 60, kAllDay = 48, kOfItsOwn = 49;
  std::string hours = texts::get("TZS_RULE_TIME_DESC");
  if (room_.ucRoomId != kAllDay) {
    hours.clear();
    // Each opening time is packed as decimal digits, two each for hour and minute of start and
    // end: 10301200 reads as 10:30-12:00. Several are set apart by spaces.
    for (const std::uint32_t window : std::span(room_.puiOpenTime, room_.ucNumTime))
      hours += formatText("%s%02d:%02d-%02d:%02d", hours.empty() ? "" : " ", window / 1000000,
                          window / 10000 % 100, window / 100 % 100, window % 100);
  }
  const auto& [goods, count] = room_.kLoginCost;
  const std::string price =
      std::to_string(count) + texts::get("GOODS_UNIT") + FishData::getInstance().getPropName(goods);
  std::string rules;
  // Every rule is broken at 60 columns by itself and ends its own line, so that rules do not run
  // into each other.
  const auto add = [&](const std::string& text) { rules += strDivision(text, kColumns) + "\n"; };
  add(texts::get("TZS_RULE_LINE_1") + hours);
  add(texts::get("TZS_RULE_LINE_2") + price);
  add(texts::get("TZS_RULE_LINE_3") + std::to_string(room_.ucVipMin));
  add(texts::get("TZS_RULE_LINE_4") + std::to_string(room_.ucTimesMax));
  add(texts::get("TZS_RULE_LINE_5"));
  for (const std::string& text :
       numberedTexts(formatText("TZS_RULE_TYPE_%d", room_.ucRoomId == kOfItsOwn ? 2 : 1)))
    add("        " + text);
  return rules;
}

}  // namespace

std::shared_ptr<engine::Node> makeTzsCurRank(const mtChallengeRoom& room) {
  return engine::make<TzsCurRank>(room);
}
