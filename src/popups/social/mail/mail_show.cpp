// The mail box: the player's letters, what each says, and the goods that come with it.
#include <algorithm>
#include <span>
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/waits.h"
#include "core/tables/fish_data.h"
#include "engine/picture.h"
#include "engine/settings.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "hall/main/game_main.h"
#include "popups/social/mail/letter_list.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

constexpr char kClose[] = "Image_mailcon_confirm", kRest[] = "rest of the list", kNews[] = "new letters";
constexpr double kPause = 1.5;   // seconds in which no other page has come
constexpr double kTogether = 1;  // seconds in which several new letters come

// The setting that is on from the first look at the goods of a letter until they have come: the bag may be full for days.
std::string untaken(std::uint32_t letter) {
  return formatText("%d_untaken_letter_%u", UserData::getInstance().userId, letter);
}

class MailShow : public Window {
 public:
  bool init() override;

 protected:
  void onExit() override;

 private:
  void askForData() override;
  void askForRest();
  void listCame();
  void loadMailList();
  void showMailCon(const mtPtclMailDetailV2_resp& letter);
  void setCanBeLeft(bool canBeLeft);
  void showText(engine::Node& detail, const std::string& message);
  void showGoods(engine::Node& detail, std::span<const mtGoodsVal> goods);
  void onCloseMailItemNoAttachment();
  void onTouchMailGetGoods();
  void dealGetMailDetail(const mtPtclGetMailDetail_resp& reply, std::uint32_t letter);
  void onCloseMailItemHasAttachment(std::uint32_t letter);

  LetterList letters_;
  ListFiller rows_{ListFiller::kAtOnce};
  SubDialog detail_{*this};
  ListFiller text_{ListFiller::kAtOnce}, goods_{ListFiller::kAtOnce};  // of the detail
  std::uint32_t current_ = 0;                                          // the letter that it shows
  std::size_t promised_ = 0;                                           // goods that it brings
  SingleRequest<mtPtclGetMailDetail_body> take_{*this};
};

void updateIsRead(engine::Node& row, bool isRead) {
  widgets::setPicture(&row, isRead ? "mail_hrd_itembg.png" : "mail_nrd_itembg.png");
  engine::setVisible(&row, "Text_has_read", isRead);
  engine::setVisible(&row, "Text_no_read", !isRead);
}

void fillRow(engine::Node& row, const mtMailListItemV2& letter) {
  row.user = letter.uiMailId;
  widgets::setLine(&row, "Text_title_con", letter.pcType);
  widgets::setLine(&row, "Text_sender_name", letter.pcFrom);
  engine::setText(&row, "Text_send_date",
                  formatText("%04d-%02d-%02d", letter.usYear, letter.ucMonth, letter.ucDay));
  updateIsRead(row, letter.ucRead == 1);
}

bool MailShow::init() {
  engine::pictures::addSheet("letters.plist");
  if (!Window::init() || !setLayout("MailShow.csb") || !rows_.take(layout(), "ListView_mail")) return false;
  buttons({
      {"Image_mail_close", kCloseSound, [this] { close(); }},
      {"Image_item_bg", kPressSound,
       [this](engine::Widget& row) {
         if (const auto* id = std::any_cast<std::uint32_t>(&row.user))
           request(mtPtclMailDetailV2_invoke{*id});
       }},
      {kClose, kCloseSound, [this] { onCloseMailItemNoAttachment(); }},
      {"Image_mailconextd_get", kPressSound, [this] { onTouchMailGetGoods(); }},
  });
  onReply<mtPtclMailListV2_resp>([this](const auto& page) {
    if (letters_.add(page)) return listCame();
    if (hasData()) return;
    if (letters_.isNextPageDue()) return askForRest();
    goOnWaiting<mtPtclMailListV2_resp>();
    engine::once(*this, kRest, kPause, [this] { askForRest(); });
  });
  const auto refused = [this](int result) {
    showFailure(result, [this, isGone = result == FAIL_INVALID_MAIL_ID] {
      if (isGone) bringUpToDate();  // without it, and whatever else has expired
    });
  };
  onPush<mtPtclAutoMail_bc>([this] { engine::once(*this, kNews, kTogether, [this] { bringUpToDate(); }); });
  onSuccess<mtPtclMailDetailV2_resp>([this](const auto& letter) { showMailCon(letter); }, refused);
  take_.onSuccess<mtPtclGetMailDetail_resp>(
      [this](const auto& reply, const auto& sent) {
        dealGetMailDetail(reply, reply.ucNum > 0 ? reply.puiMailId[0] : sent.puiMailId[0]);
      },
      [this, refused](int result) {
        // A layout without that button holds nobody.
        if (!engine::find(detail_.node(), kClose)) detail_.close();
        refused(result);
      });
  take_.whenLost([this] {
    detail_.close();  // they may have been taken
    goodsOutdated();
  });
  return true;
}

// What the player has read or taken here changes the hall's marks.
void MailShow::onExit() {
  Window::onExit();
  if (GameMain* const hall = GameMain::current()) hall->startHallRefresh();
}

void MailShow::askForData() {
  engine::cancel(*this, kRest);  // of the list before
  letters_.askedAnew();
  request(Request::mailList);
}

// Some servers send all pages at once, others one for each question.
void MailShow::askForRest() {
  if (letters_.shallAskForRest()) return request(Request::mailList);
  SceneMgr::getInstance().waits().heard(*this);
  listCame();
}

void MailShow::listCame() {
  engine::cancel(*this, kRest);
  dataArrived();
  loadMailList();
}

void MailShow::loadMailList() {
  const auto& letters = letters_.letters();
  rows_.refresh(static_cast<int>(letters.size()),
                [&](engine::Node& row, int index) { fillRow(row, letters[static_cast<size_t>(index)]); });
  engine::setVisible(layout(), "Text_none", letters.empty());
}

void MailShow::showMailCon(const mtPtclMailDetailV2_resp& letter) {
  const auto goods = received_goods::of(letter.kAttachment, letter.ucAttachment);
  current_ = letter.uiMailId;
  promised_ = goods.size();
  // The server may count it as read from now on.
  const mtMailListItemV2* const inList = letters_.find(current_);
  if (!goods.empty() && inList && inList->ucRead != 1) engine::settings::setBool(untaken(current_), true);
  engine::Node* const detail = detail_.open(goods.empty() ? "MailCon.csb" : "MailConExtend.csb");
  if (!detail) return;
  widgets::setLine(detail, "Text_title", letter.pcType);
  widgets::setLine(detail, "Text_sender_name", letter.pcFrom);
  showText(*detail, letter.pcMsg);
  showGoods(*detail, goods);
  setCanBeLeft(goods.empty());
}

// Whoever looks at the goods of a letter tries to take them.
void MailShow::setCanBeLeft(bool canBeLeft) {
  engine::setVisible(detail_.node(), kClose, canBeLeft);
}

void MailShow::showText(engine::Node& detail, const std::string& message) {
  constexpr float kFont = 20, kWidth = 460;
  if (!text_.take(&detail, "ListView_content")) return;
  text_.fill(1, [&](engine::Node& row, int) {
    auto* const text = dynamic_cast<engine::Text*>(&row);
    if (!text) return;
    const std::string content = "      " + message;
    text->setFontSize(kFont);
    const float needed = engine::measureText(content, text->font(), kFont, kWidth).height;
    text->setBox({kWidth, std::max(heightOfLetter(content), needed)});
    text->setText(content);
  });
}

void MailShow::showGoods(engine::Node& detail, std::span<const mtGoodsVal> goods) {
  if (goods.empty() || !goods_.take(&detail, "ListView_goods")) return;
  goods_.fill(static_cast<int>(goods.size()), [&](engine::Node& row, int index) {
    const mtGoodsVal& item = goods[static_cast<size_t>(index)];
    widgets::setPicture(&row, "Image_goods_ico", FishData::getInstance().getPropPngName(item.usType));
    widgets::setNumber(&row, "AtlasLabel_goods_num", item.uiNum);
  });
}

// The new list shows that the letter has been read.
void MailShow::onCloseMailItemNoAttachment() {
  detail_.close();
  bringUpToDate();
}

void MailShow::onTouchMailGetGoods() {
  const mtMailListItemV2* const letter = letters_.find(current_);
  if (!letter || (letter->ucRead == 1 && !engine::settings::getBool(untaken(current_))))
    return detail_.close();
  take_.send({.ucNum = 1, .puiMailId = {current_}});
  setCanBeLeft(true);
}

// Some servers name only one of the goods for each letter, or none, and give them all.
void MailShow::dealGetMailDetail(const mtPtclGetMailDetail_resp& reply, std::uint32_t letter) {
  const auto goods = received_goods::of(reply.kAttachment, reply.ucNum);
  if (!goods.empty()) received_goods::show(*this, goods);
  if (letter == current_ && goods.size() < promised_) SceneMgr::getInstance().goodsOutdated();
  engine::settings::remove(untaken(letter));
  onCloseMailItemHasAttachment(letter);
}

void MailShow::onCloseMailItemHasAttachment(std::uint32_t letter) {
  if (letter != current_) return;
  detail_.close();
  letters_.remove(letter);
  loadMailList();
}

}  // namespace

std::shared_ptr<engine::Node> makeMailShow() {
  return engine::make<MailShow>();
}
