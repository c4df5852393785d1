// The centre of the main thread: switches scenes, hands out what the game server sends, sends requests and
// connects again when the connection is lost, follows payments until they are credited, and keeps what
// belongs to no single scene.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/scene/open_questions.h"
#include "core/scene/requests.h"
#include "core/scene/scenes.h"
#include "engine/geometry.h"
#include "net/protocol/result.h"

class ContestFarewell;   // contest_farewell.h
class FishingRoom;       // fishing_room.h
struct FishMsg;          // net/transport/fish_msg.h
struct mtDailyGiftInfo;  // net/protocol/gifts.h
struct mtPtclTimedGift;
struct SceneParts;  // parts.h
class Waits;

// What the player wants to buy.
struct ShopPop {
  enum ShopType : int { kGold = 0, kDiamonds = 1, kCannons = 2 };
};

class SceneMgr {
 public:
  static SceneMgr& getInstance();
  SceneMgr();
  ~SceneMgr();

  // Scenes. The switch happens at the end of the frame; the caller goes on using the old scene.
  void UISwitchTo(int tag, std::shared_ptr<RunningScene> scene = nullptr);
  RunningScene* getCurScene() const;
  RunningView* getCurView() const;  // null when there is none
  int getCurSceneType() const;      // a scenetag
  int getlastSceneType() const;
  // A fishing room; desk 0: the server chooses. `number`: what the player knows the place by, if anything.
  void enterRoom(int roomId, int deskId = 0, int number = 0);
  void enterGame(int serverType);  // a side game: the switch follows the server's answers

  // The fishing room around the player, null outside.
  void setFishingRoom(std::weak_ptr<FishingRoom> room);
  std::shared_ptr<FishingRoom> fishingRoom() const;

  // The program.
  void update();  // once a frame: hands out every queued message
  void enterBackGroud();
  void enterForeGroud();
  bool bEnterBack() const;
  static void end();

  // Requests. Without a connection they are kept, and sent after a new login.
  // What is sent: a record that knows its key, a `Request`, a game's command that needs no record, or a key
  // and its record when that has several messages.
  template <class... What>
  void send(const What&... what) {
    requests().send(what...);
  }
  // The same behind the wait layer, until the reply has come.
  template <class... What>
  void sendAndWait(const What&... what) {
    requests().sendAndWait(what...);
  }
  // A question in passing, without the wait layer. It is repeated when the connection is lost that would have brought
  // the answer, until the player leaves its server: only for what may be said twice.
  template <class... What>
  void ask(const What&... what) {
    questions().ask(what...);
  }
  // The same for what he can do without: given up after a few connections.
  template <class... What>
  void askAFewTimes(const What&... what) {
    questions().askAFewTimes(what...);
  }
  void send_withhead(int id, const void* body, int length);  // a body of 0 to 4088 bytes
  void send_SendQue(const void* packet, int length);         // a message with its header
  void clearNetOff();                                        // drops the kept ones
  bool isKept(int id) const;                                 // it goes out with the next connection
  void showWait(bool show, const std::string& text = "");    // false: nobody waits any more
  bool isShowWait() const;
  Waits& waits();
  ContestFarewell& contestFarewell();
  void showWaitCharge(bool show);
  void disconnect(int tag = -1);  // drops queued requests too, but those of the tag's server type
  // The server answers pings, but not what it was asked for: the connection counts as lost.
  void giveUpConnection();

  // Nobody in the game can know any more what the player owns: an answer is lost that would have changed it.
  // Halls and rooms ask the server, side games when they call `askForGoods`.
  void goodsOutdated();
  void askForGoods();  // unless all is known

  // Game servers, by server type. The hall is 0.
  int getServerType() const;
  void setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                      std::uint16_t port);
  std::string getGameHallIp() const;
  void setReconnectHall(int on);  // the next request connects to the hall, whatever the scene
  static int getServerTypeByRoomId(int roomId);
  int getServerTypeByScene() const;
  // Of the fishing room about to be entered.
  void setUISwitchToServerType(int serverType);
  int getUISwitchToServerType() const;
  void sendGetGameAddr(int serverType, int roomId, int deskId);
  // The player can't go on where he is. He reads why, once, and its OK leads him to the hall that he came from; or to
  // the login, if the server's result says that the hall would refuse him, too.
  void sendAway(const std::string& why, int result = OK);

  // Payments.
  void charge(int payPoint, int amount, int entrance);
  void popBaseViewBuy(ShopPop::ShopType type = ShopPop::kGold, bool flag = false);  // the host's shop
  // The same for a player who has pressed no button of the shop, but lacks something: nothing where there is none.
  void offerShop(ShopPop::ShopType type = ShopPop::kGold);
  void sendPingWithCharge();  // the payment is not confirmed yet: is the connection alive?
  void checkChargeNote();     // reports the oldest unconfirmed payment again

  // The gift that becomes available after a countdown.
  void sendGetTimedGift();
  void sendTimedGiftOpen(int giftId);
  mtPtclTimedGift getTimeGiftInfo() const;
  float getTimeGiftLeft() const;  // seconds
  void setFirstToTimedGift(bool on);
  void popTimeGift();
  // Today's gift of the month card, whoever wants it; `offersVip`: the VIP pages may follow.
  void getMonthCardGift(bool offersVip = false);
  // The daily gift that admits to room 28.
  void sendDailyGiftList();
  mtDailyGiftInfo getDailyGiftInfoRoom28() const;

  // The floating guild button. It follows the player into every hall.
  void setNotificationNode(std::shared_ptr<engine::Node> node);  // null: none any more
  engine::Node* getNotificationNode() const;
  void setNotificationNodeVisible(bool visible);
  void setGuildIconPosition(engine::Vec2 position);
  engine::Vec2 getGuildIconPosition() const;
  void setGuildIconTips(int value, int kind);
  int isGuildIconTips(int kind) const;
  void showGuildPop();

  // The end of a test: everything as at the start of the program, but for the tables of scenes and windows.
  void reset();

 private:
  Requests& requests();
  OpenQuestions& questions();

  std::unique_ptr<SceneParts> parts_;
};
