// The dragon's boxes: the player puts them into sockets, waits or pays, and opens them.
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "popups/social/dragon/box_socket.h"
#include "popups/social/dragon/opened_box.h"
#include "ui/kit/payment.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

// The list reply fills all sockets at once; the replies to putting, unlocking and opening each
// change one socket, by copying its info, altering the copy and handing it back to show(). Nothing
// on show changes when a request is sent, only when its reply comes. Socket ids count from 1 in
// the messages and in socket(), while the list counts from 0.
class PopDragonBox : public Window {
 public:
  bool init() override;
  void updateUserInfo() override;

 private:
  void askForData() override { request(mtPtclDragonBox_invoke{}); }
  void listen();
  void dealDragonBox(const mtPtclDragonBox_resp& reply);
  void updateBoxInfo(int goods, std::uint32_t count);
  void loadBoxSockItems(const mtPtclDragonBox_resp& reply);
  void setDiamonds(int diamonds);

  DNBoxSockItem* socket(int id) const;  // from 1; null when there is none
  static int idOf(engine::Node& widget, const engine::List* list);

  void onDragonBoxAddtoSock(int goods);
  void dealDragonBoxAddtoSock(const mtPtclDragonBoxAddtoSock_resp& reply);
  void onDragonBoxBuy(int id);
  void dealDragonBoxBuy(const mtPtclDragonBoxBuy_resp& reply);
  void onDragonBoxOpen(int id);
  void dealDragonBoxOpen(const mtPtclDragonBoxOpen_resp& reply);
  void popQuickOpen(int id);
  void showQuickOpen();
  void onQuickOpenBox();
  void leave();

  ListFiller sockets_{ListFiller::kAtOnce};
  // Taken from the list reply and from each opening reply; at 0 a box that is not ready cannot be
  // opened.
  int quickOpensLeft_ = 0;
  SubDialog quick_{*this};
  int quickSocket_ = 0;  // the one that this dialog is about
  OpenedBox opened_{*this};
  SingleRequest<mtPtclDragonBoxAddtoSock_invoke> put_{*this};
  SingleRequest<mtPtclDragonBoxBuy_invoke> unlock_{*this};
  SingleRequest<mtPtclDragonBoxOpen_invoke> open_{*this};
};

bool PopDragonBox::init() {
  for (const char* const sheet : {"dragon_windows.plist", "nest.plist", "dn_dragonboxui.plist"})
    engine::pictures::addSheet(sheet);
  // There is no layout yet: dealDragonBox() loads it with the first answer.
  if (!Window::init()) return false;
  // The sockets share their widget names, so the touched widget itself has to tell which socket is
  // meant.
  const auto unlock = [this](engine::Widget& lock) { onDragonBoxBuy(idOf(lock, sockets_.list())); };
  const auto open = [this](engine::Widget& box) { onDragonBoxOpen(idOf(box, sockets_.list())); };
  buttons({
      {"Image_BoxX", kCloseSound, [this] { leave(); }},
      {"Image_BoxIcon", kPressSound, [this](engine::Widget& box) { onDragonBoxAddtoSock(box.tag()); }},
      {"Image_BoxSockLock", kPressSound, unlock},
      {"Panel_BoxSockLock", kPressSound, unlock},
      {"Image_BoxIconOpen", kPressSound, open},
      {"Panel_BoxIconOpen", kPressSound, open},
      {"Image_OpenBoxX", kCloseSound, [this] { quick_.close(); }},
      {"Image_OpenBox", kPressSound, [this] { onQuickOpenBox(); }},
      {"Panel_AutoOpenBox", kCloseSound, [this] { opened_.close(); }, kStill},
  });
  listen();
  return true;
}

void PopDragonBox::listen() {
  // Once there is something on show a failure is only reported; before that the window has nothing
  // to offer and gives up.
  onSuccess<mtPtclDragonBox_resp>([this](const auto& reply) { dealDragonBox(reply); },
                                  [this](int result) { hasData() ? showFailure(result) : giveUp(result); });
  put_.onSuccess<mtPtclDragonBoxAddtoSock_resp>(
      [this](const auto& reply, const auto&) { dealDragonBoxAddtoSock(reply); });
  unlock_.onSuccess<mtPtclDragonBoxBuy_resp>(
      [this](const auto& reply, const auto&) { dealDragonBoxBuy(reply); });
  open_.onSuccess<mtPtclDragonBoxOpen_resp>(
      [this](const auto& reply, const auto&) { dealDragonBoxOpen(reply); });
  // A change whose answer got lost may still have been made, so the goods count as outdated.
  for (PendingRequest* const change : std::initializer_list<PendingRequest*>{&put_, &unlock_, &open_})
    change->whenLost([this] { goodsOutdated(); });
}

void PopDragonBox::updateUserInfo() {
  widgets::setNumber(layout(), "AtlasLabel_DiamondNum", UserData::getInstance().getPropNum(kDiamond));
}

// The number is stored before the event goes out, because updateUserInfo() reads it back from
// UserData.
void PopDragonBox::setDiamonds(int diamonds) {
  UserData::getInstance().setPropNum(kDiamond, static_cast<std::uint32_t>(diamonds));
  engine::send(events::kUserInfo);
}

// The hall asks for the same: each answer fills the sockets anew.
void PopDragonBox::dealDragonBox(const mtPtclDragonBox_resp& reply) {
  dataArrived();
  quickOpensLeft_ = reply.ucBoxArg;
  // Only the first answer builds the layout and takes the list; later ones refill what is there.
  if (!layout()) {
    if (!setLayout("DragonNestBox.csb")) return;
    sockets_.take(layout(), "ListView_BoxSock");
  }
  for (const mtGoodsVal& box : std::span(reply.kBoxGoods, reply.ucNumBoxGoods)) {
    // The count is stored for whatever kind of goods comes; updateBoxInfo() then skips those that
    // are not boxes.
    UserData::getInstance().setPropNum(box.usType, box.uiNum);
    updateBoxInfo(box.usType, box.uiNum);
  }
  loadBoxSockItems(reply);
  // Comes last, so that its event finds the box counts stored too.
  setDiamonds(reply.iDiamondNum);
}

// Goods 51 to 55 belong to Image_BoxItem_1 to Image_BoxItem_5. Needs the layout. A kind of which
// the player has none loses its glow and cannot be touched.
void PopDragonBox::updateBoxInfo(int goods, std::uint32_t count) {
  if (!dragon_box::isBox(goods)) return;
  engine::Node* const kind = layout()->find(formatText("Image_BoxItem_%d", goods - dragon_box::kFirst + 1));
  engine::setVisible(kind, "Image_BoxEffBg", count != 0);
  engine::setTouchable(kind, "Image_BoxIcon", count != 0);
  // The touch handler reads the goods from this tag, so without it a tap would not know which box
  // to put in.
  if (engine::Node* const icon = engine::find(kind, "Image_BoxIcon")) icon->setTag(goods);
  widgets::setNumber(kind, "AtlasLabel_BoxNum", count, "/");
}

void PopDragonBox::loadBoxSockItems(const mtPtclDragonBox_resp& reply) {
  bool canUnlock = true;  // only the first one that is locked
  // The callback changes canUnlock by reference, so the rows must be filled in order and before
  // this method returns. With sockets open, locked, locked, the flags handed out are true, true,
  // false.
  sockets_.refresh<DNBoxSockItem>(reply.ucSockNum, [&](DNBoxSockItem& socket, int index) {
    socket.show(reply.pkSockInfo[index]);
    socket.setCanTouchUnlock(canUnlock);
    if (socket.state() == DNBoxSockItem::kLocked) canUnlock = false;
  });
}

DNBoxSockItem* PopDragonBox::socket(int id) const {
  const engine::List* const list = sockets_.list();
  return list ? dynamic_cast<DNBoxSockItem*>(list->item(id - 1)) : nullptr;
}

// Gives 0 when the widget lies in no socket or there is no list; the first row gives 1.
int PopDragonBox::idOf(engine::Node& widget, const engine::List* list) {
  const auto* const socket = rowOf<DNBoxSockItem>(widget);
  return socket && list ? list->indexOf(*socket) + 1 : 0;
}

// Takes the empty socket with the lowest id: if 1 holds a box, 2 is locked and 3 is empty, the box
// goes to 3. The notice is kept back while there are no sockets at all, since then none can be
// full.
void PopDragonBox::onDragonBoxAddtoSock(int goods) {
  const int count = sockets_.list() ? sockets_.list()->count() : 0;
  for (int id = 1; id <= count; ++id)
    if (socket(id)->state() == DNBoxSockItem::kEmpty) {
      put_.send({static_cast<std::uint8_t>(id), static_cast<std::uint16_t>(goods)});
      return;
    }
  if (count > 0) showNotice(texts::get("DN_BOX_SOCK_NOTENOUGH"));
}

void PopDragonBox::dealDragonBoxAddtoSock(const mtPtclDragonBoxAddtoSock_resp& reply) {
  if (DNBoxSockItem* const place = socket(reply.ucSockId)) {
    // Starts from the present info, so that what the reply does not carry, such as the unlock
    // cost, survives.
    BoxSockInfo info = place->info();
    info.ucBoxNum = reply.ucBoxNum;
    info.usBoxType = reply.usBoxType;
    info.usQuickOpenCost = reply.usSockArg;
    info.uiLeftTimeToOpen = info.uiSockArg = reply.iLeftTime;
    place->show(info);
  }
  // The boxes are taken off first, so that the count read back in the next line is what is left.
  UserData::getInstance().spendProp(reply.usBoxType, reply.ucBoxNum);
  updateBoxInfo(reply.usBoxType, UserData::getInstance().getPropNum(reply.usBoxType));
  engine::send(events::kUserInfo);
}

void PopDragonBox::onDragonBoxBuy(int id) {
  const DNBoxSockItem* const place = socket(id);
  if (!place) return;
  const int cost = place->info().usUnlockCost;
  // The question may stay open while an answer refills the list, so the callback keeps the id and
  // not the socket.
  pay(*this,
      {.price = {kDiamond, cost},
       .tooLittle = texts::get("DIAMOND_NONE"),
       .shop = ShopPop::kDiamonds,
       .question = Question{.text = texts::get("DN_BOX_BUYSOCK_TIPS", cost)}},
      [this, id] { unlock_.send({static_cast<std::uint8_t>(id)}); });
}

void PopDragonBox::dealDragonBoxBuy(const mtPtclDragonBoxBuy_resp& reply) {
  if (DNBoxSockItem* const place = socket(reply.ucSockId)) {
    BoxSockInfo info = place->info();
    info.ucState = 1;
    place->show(info);
  }
  // The right to be unlocked passes on to the following socket; behind the last one there is none
  // and nothing happens.
  if (DNBoxSockItem* const next = socket(reply.ucSockId + 1)) next->setCanTouchUnlock(true);
  setDiamonds(reply.iDiamondNum);
}

// A box whose time is up is asked for at once with a 0; for any other the dialog for quick opening
// comes first.
void PopDragonBox::onDragonBoxOpen(int id) {
  const DNBoxSockItem* const place = socket(id);
  if (!place) return;
  if (place->isReady())
    open_.send({static_cast<std::uint8_t>(id), 0});
  else
    popQuickOpen(id);
}

void PopDragonBox::popQuickOpen(int id) {
  constexpr double kStep = 0.5;  // seconds
  // A second tap must not turn quickSocket_ to another box while the dialog still shows the first.
  if (quick_.isOpen()) return;
  engine::Node* const dialog = quick_.open("DragonNestOpenBox.csb");
  if (!dialog) return;
  quickSocket_ = id;
  // Not checked here: the caller has made sure that the socket exists.
  const BoxSockInfo& info = socket(id)->info();
  widgets::setPicture(dialog, "Image_BoxIcon", dragon_box::pictureOf(info.usBoxType, false));
  widgets::setNumber(dialog, "AtlasLabel_BoxNum", info.ucBoxNum, "/");
  // A single box goes without a number.
  engine::setVisible(dialog, "AtlasLabel_BoxNum", info.ucBoxNum > 1);
  widgets::setNumber(dialog, "AtlasLabel_OpenTimes", quickOpensLeft_);
  widgets::setNumber(dialog, "AtlasLabel_DiamondNum", info.usQuickOpenCost);
  showQuickOpen();
  engine::every(*dialog, "CHECK_OPENBOX_UPDATE_TIMER", kStep, [this](double) { showQuickOpen(); });
}

// Runs every half second and looks the socket up anew, as the list may have been refilled since.
// The price disappears once the box is ready, and a missing socket shows a time of zero.
void PopDragonBox::showQuickOpen() {
  const DNBoxSockItem* const place = socket(quickSocket_);
  engine::setText(quick_.node(), "AtlasLabel_Time", time3Str(place ? place->secondsLeft() : 0));
  engine::setVisible(quick_.node(), "AtlasLabel_DiamondNum", place && !place->isReady());
}

// A box that has become ready meanwhile opens for nothing.
void PopDragonBox::onQuickOpenBox() {
  const DNBoxSockItem* const place = socket(quickSocket_);
  // Decided at the tap and not when the dialog opened, since the time may have run out in between.
  const bool isFree = place && place->isReady();
  if (!isFree && quickOpensLeft_ == 0) return showNotice(texts::get("DN_BOX_SOCK_NOTIMES_QUICKOPEN"));
  // The second value is 0 for a box that is ready and 1 for a quick opening.
  open_.send({static_cast<std::uint8_t>(quickSocket_), static_cast<std::uint8_t>(isFree ? 0 : 1)});
  quick_.close();
}

// What was in it is only shown: the server tells it with the next list of goods.
void PopDragonBox::dealDragonBoxOpen(const mtPtclDragonBoxOpen_resp& reply) {
  quickOpensLeft_ = reply.ucOpenArgB;
  if (DNBoxSockItem* const place = socket(reply.ucSockId)) {
    // The socket is emptied through a copy, so its other values stay as they were.
    BoxSockInfo info = place->info();
    info.ucBoxNum = 0;
    info.usBoxType = 0;
    place->show(info);
  }
  opened_.showOpenBox(reply.usBoxType, std::span(reply.pkGoodsList, reply.sGoodsNum));
  setDiamonds(reply.iDiamondNum);
  SceneMgr::getInstance().goodsOutdated();
}

// The hall hears of the boxes, too.
void PopDragonBox::leave() {
  SceneMgr::getInstance().sendAndWait(mtPtclDragonBox_invoke{});
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopDragonBox() {
  return engine::make<PopDragonBox>();
}
