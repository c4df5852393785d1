// Two boards of famous players. Whoever stands there may leave a word that everybody can read.
#include <array>
#include <span>
#include <string>

#include "core/field_text.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/text_field.h"
#include "net/protocol/ranks.h"
#include "popups/social/rank_row.h"
#include "popups/social/reading.h"
#include "ui/kit/single_request.h"
#include "ui/kit/text_input.h"
#include "ui/kit/window.h"

namespace {

// The index into this table is the board's number everywhere in the window. It picks the slot in
// ranks_, and added to kFirstType it gives the ranking type to ask for: 7 for the first row, 8 for
// the second.
constexpr struct {
  const char *button, *title, *mark;
} kBoards[] = {{"Image_BtnSBRank", "famous_word_bjyl_s.png", "Image_IconTorSb"},
               {"Image_BtnCBRank", "famous_word_hjyl_s.png", "Image_IconTorCb"}};
constexpr int kFirstType = 7;  // of rankings
enum Command : std::uint8_t { kRead = 0, kSave = 1 };
enum class Reason { forField, toRead, toSave };  // the field shows the player's own word before he writes

// Keeps the last reply for each board in ranks_ and shows the one that board_ names, so changing
// boards needs no new request. Words go through message_, which carries the Reason along with each
// request; the reply alone would not tell a save from a read.
class PopRankFamous : public Window {
 public:
  PopRankFamous() : Window({.pressPause = 0}) {}
  bool init() override;

 private:
  void askForData() override;
  void dealOtherRankList(const mtPtclOtherRankList_resp& ranks);
  // A view of the shown board inside ranks_, not a copy. It is empty until that board's first
  // reply has been stored, because ranks_ starts zeroed.
  std::span<const mtPtclOtherRankItem> players() const {
    return {ranks_[board_].kRankItem, ranks_[board_].ucNum};
  }
  const mtPtclOtherRankItem* getOtherRankItemByUserId(int userId) const;

  void choose(size_t board);
  void updateBtnsDisplay();
  void loadRankItemsInfo();

  void modifyLeaveMessage();
  void saveModifyLeaveMessage();
  void read(int userId, Reason reason);
  void dealGoodsRankMessage(const mtPtclGoodsRankMessage_resp& reply, Reason reason);
  void searchLeaveMessage(const mtPtclGoodsRankMessage_resp& word);

  std::array<mtPtclOtherRankList_resp, std::size(kBoards)> ranks_{};
  size_t board_ = 0;
  ListFiller rows_;
  SubDialog edit_{*this}, word_{*this};
  SingleRequest<Reason> message_{*this};
  // Taken from each reply that concerns the player himself, whatever the request was for.
  std::string ownWord_;
};

bool PopRankFamous::init() {
  engine::pictures::addSheet("ranks.plist");
  if (!Window::init() || !setLayout("PopHallRankFamous.csb") || !rows_.take(layout(), "ListView_Ranks"))
    return false;
  buttons({
      {"Image_HallRankClose", kCloseSound, [this] { close(); }},
      {"Image_LeaveWord", kPressSound, [this] { modifyLeaveMessage(); }},
      {"Image_BtnSave", kPressSound, [this] { saveModifyLeaveMessage(); }},
      {"Image_LMSaveX", kCloseSound, [this] { edit_.close(); }},
      {"Image_LMSearchX", kCloseSound, [this] { word_.close(); }},
      {"Image_Search", kPressSound, [this](engine::Widget& button) { read(button.tag(), Reason::toRead); }},
  });
  for (size_t board = 0; board < std::size(kBoards); ++board)
    buttons({{kBoards[board].button, kPressSound, [this, board] { choose(board); }}});
  onReply<mtPtclOtherRankList_resp>([this](const auto& ranks) { dealOtherRankList(ranks); });
  message_.onSuccess<mtPtclGoodsRankMessage_resp>(
      [this](const auto& reply, Reason reason) { dealGoodsRankMessage(reply, reason); });
  // Only a lost request for the field's word makes the data outdated. A lost read or save leaves
  // the boards as they are, and the player can press the button again.
  message_.whenLost([this] {
    if (message_.sent() == Reason::forField) dataOutdated();
  });
  updateBtnsDisplay();
  return true;
}

// The boards are requested in the order of their types, 7 and then 8, since dealOtherRankList()
// takes the reply for the last one as the end of the wait.
void PopRankFamous::askForData() {
  read(UserData::getInstance().userId, Reason::forField);
  for (size_t board = 0; board < std::size(kBoards); ++board)
    request(mtPtclOtherRankList_invoke{static_cast<std::uint8_t>(kFirstType + board)});
}

// The wait goes on until the last one.
void PopRankFamous::dealOtherRankList(const mtPtclOtherRankList_resp& ranks) {
  // Signed on purpose: a type below 7 becomes a negative index, which the range check below drops.
  // Type 8 gives 1, the last board, and ends the wait.
  const int board = ranks.ucRankType - kFirstType;
  if (board == std::ssize(kBoards) - 1)
    dataArrived();
  else if (!hasData())
    goOnWaiting<mtPtclOtherRankList_resp>();
  // This check has to come before the index is used. A type outside the two boards may have
  // prolonged the wait above, but it is not stored.
  if (board < 0 || board >= std::ssize(kBoards)) return;
  ranks_[static_cast<size_t>(board)] = ranks;
  // Only the shown board is drawn again. The other one rests in ranks_ until choose() turns to it.
  if (static_cast<size_t>(board) == board_) loadRankItemsInfo();
}

// Searches the shown board only, so somebody who stands just on the other one yields null. The
// result points into ranks_, where the next reply for that board overwrites it.
const mtPtclOtherRankItem* PopRankFamous::getOtherRankItemByUserId(int userId) const {
  // players() returns a temporary span, but a span is a borrowed range: the iterator points at the
  // array in ranks_ and stays good after the span is gone.
  const auto found = std::ranges::find(players(), userId, &mtPtclOtherRankItem::iUserId);
  return found == players().end() ? nullptr : &*found;
}

// board_ must change before the two calls, as both read it. Pressing the button of the shown board
// changes nothing.
void PopRankFamous::choose(size_t board) {
  if (board == board_) return;
  board_ = board;
  updateBtnsDisplay();
  loadRankItemsInfo();
}

void PopRankFamous::updateBtnsDisplay() {
  for (size_t board = 0; board < std::size(kBoards); ++board)
    engine::setVisible(layout(), std::string(kBoards[board].button) + "/Sprite_Select", board == board_);
  widgets::setPicture(layout(), "Sprite_TopBg/Sprite_TitleTor", kBoards[board_].title);
}

void PopRankFamous::loadRankItemsInfo() {
  engine::setVisible(layout(), "Text_none", players().empty());
  // The filler gets its own copy of the rows and of the board's number, so a later reply or a
  // change of board can't alter the rows it is still drawing.
  const std::vector<mtPtclOtherRankItem> rows(players().begin(), players().end());
  rows_.fill(static_cast<int>(rows.size()), [rows, board = board_](engine::Node& row, int index) {
    const mtPtclOtherRankItem& player = rows[static_cast<size_t>(index)];
    showRanked(row, {index + 1, player.ucVipLevel, player.pcNickName});
    for (size_t i = 0; i < std::size(kBoards); ++i) engine::setVisible(&row, kBoards[i].mark, i == board);
    engine::setText(&row, "Text_Value", convertValueToEnglish(player.llValue));
    // The tag carries the user's id to the handler of Image_Search in init(), which has nothing
    // else to tell the rows apart.
    if (engine::Node* const button = row.find("Image_Search")) button->setTag(player.iUserId);
  });
}

// The player must stand on the board that is shown now; a place on the other one alone brings the
// refusal.
void PopRankFamous::modifyLeaveMessage() {
  if (!getOtherRankItemByUserId(UserData::getInstance().userId))
    return showNotice(texts::get("FAMOUS_CANNOT_LEAVE_MESS"));
  if (edit_.isOpen()) return;
  auto* const field = engine::find<engine::TextField>(edit_.open("FamousLMSave.csb"), "TextField_Desc");
  if (field && !ownWord_.empty()) field->setPlaceholder(ownWord_);
}

// An empty text is refused before anything is sent. The dialog closes only if sendFor() accepted
// the request; otherwise it stays open with what was typed.
void PopRankFamous::saveModifyLeaveMessage() {
  const std::string typed = text_input::textIn(edit_.node(), "TextField_Desc");
  if (typed.empty()) return showNotice(texts::get("GUILD_INPUT_ERR"));
  mtPtclGoodsRankMessage_invoke word{.iUserId = UserData::getInstance().userId, .ucCmd = kSave};
  putText(word.pcMessage, typed);
  if (message_.sendFor(Reason::toSave, word)) edit_.close();
}

void PopRankFamous::read(int userId, Reason reason) {
  message_.sendFor(reason, mtPtclGoodsRankMessage_invoke{.iUserId = userId, .ucCmd = kRead});
}

// A save updates ownWord_ as well, so the next opening of the dialog offers the word that the
// server returned.
void PopRankFamous::dealGoodsRankMessage(const mtPtclGoodsRankMessage_resp& reply, Reason reason) {
  if (reply.iUserId == UserData::getInstance().userId) ownWord_ = reply.pcMessage;
  if (reason == Reason::toSave) showNotice(texts::get("FAMOUS_LEAVE_MESS_SUCC"));
  if (reason == Reason::toRead) searchLeaveMessage(reply);
  // A word may arrive before the boards do. The wait is then handed on to the ranking replies, for
  // the window isn't complete yet.
  if (!hasData()) goOnWaiting<mtPtclOtherRankList_resp>();
}

void PopRankFamous::searchLeaveMessage(const mtPtclGoodsRankMessage_resp& word) {
  if (word_.isOpen()) return;
  engine::Node* const panel = word_.open("FamousLMSearch.csb");
  // Null if the player isn't on the shown board, for instance when the board was changed while the
  // request was under way. The name is then empty and the VIP level 0.
  const mtPtclOtherRankItem* const player = getOtherRankItemByUserId(word.iUserId);
  widgets::setLine(panel, "nickname_text", player ? player->pcNickName : "");
  widgets::setNumber(panel, "AtlasLabel_Vip", player ? player->ucVipLevel : 0);
  // With an empty word the text that the layout brings stays in place.
  if (word.pcMessage[0]) engine::setText(panel, "Text_LMInfo", word.pcMessage);
}

}  // namespace

std::shared_ptr<engine::Node> makePopRankFamous() {
  return engine::make<PopRankFamous>();
}
