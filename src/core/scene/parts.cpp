/*
 * Wires the scene parts together and hands events on to them. Construction fills the pump with its
 * routes, then hooks up the frame tick and the signals of the switching, the host, the resources
 * and the player's data. From then on each frame gives the pump its turn, and its routes lead a
 * message to the part that deals with it. A scene switch passes through the parts in a fixed order
 * and ends in a logout when the login scene has come up.
 */
#include "core/scene/parts.h"

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/fishing_room.h"
#include "core/scene/message_rows.h"
#include "core/scene/scene_mgr.h"
#include "engine/timers.h"

namespace {

template <class Part, class Argument>
auto to(Part& part, void (Part::*deal)(Argument)) {
  // The part is held by reference, so it must outlive the receiver made here.
  return [&part, deal](Argument argument) { (part.*deal)(argument); };
}
template <class Part, HasId Record>
Pump::Route route(Part& part, void (Part::*deal)(const Record&), bool toViewsToo = false) {
  // Runs while the routes are built, so an id is checked before its first message comes.
  message_rows::checkHeard(Record::kId);
  return {Record::kId, [&part, deal](const Message& message) { (part.*deal)(message.as<Record>()); },
          toViewsToo};
}

}  // namespace

SceneParts::SceneParts() : pump(receivers()) {
  engine::everyFrame(*this, 0, [this](double) { update(); });
  switching.switched.connect(*this, [this](int tag) { sceneSwitched(tag); });
  hostSignals().exitWanted.connect(*this, [] { SceneMgr::end(); });
  ResourceMgr::getInstance().exhausted.connect(*this, [this] { switching.toLogin(); });
  UserData::getInstance().propChanged.connect(*this, [this](int id, std::uint32_t count) {
    if (const auto room = screen.fishingRoom()) room->setPropNumInRm(id, count);
  });
}

// What the manager handles itself.
Pump::Receivers SceneParts::receivers() {
  constexpr bool kToViewsToo = true;
  constexpr int kFarewell = ContestFarewell::kReply;
  // Written out because route() takes the id from the record, while this one is given by
  // ContestFarewell.
  const auto dealFarewell = [this](const Message& message) {
    farewell.dealReply(message.as<mtPtclCompJoin_resp>());
  };
  const std::vector<Pump::Route> packets = {
      {kFarewell, dealFarewell, kToViewsToo},
      route(payments, &Payments::dealChargePtcl),
      route(payments, &Payments::dealChargePush),
      route(payments, &Payments::dealCheckCgarge),
      route(monthCard, &MonthCard::dealGetGiftCard, kToViewsToo),
      route(servers, &GameServers::dealReconnect),
      route(servers, &GameServers::dealCheckRoom, kToViewsToo),
      route(servers, &GameServers::dealGetAddr),
      route(servers, &GameServers::dealCreateConnect),
      route(servers, &GameServers::dealRefusePtcl),
      route(goods, &GoodsQuestion::dealGetPackage, kToViewsToo),
      route(gifts, &Gifts::dealGetTimedGift),
      route(gifts, &Gifts::dealTimedGiftOpen),
      route(gifts, &Gifts::dealDailyGiftList),
  };
  const auto arrived = [this](int id) {
    waits.arrived(id);
    questions.arrived(id);
  };
  return {packets, arrived, [this] { failures.onNetError(); }, to(payments, &Payments::dealMsgPayCB),
          to(host, &HostEvents::dealJniMsg)};
}

void SceneParts::update() {
  pump.update();
  guild.checkGuildIconVisible();
}

void SceneParts::sceneSwitched(int tag) {
  const int last = screen.last();
  // The halls have a server of their own; their first request connects to it.
  if (scenes::isGame(last) && !scenes::isGame(tag)) Connection::disconnect();
  // The wait for the card survives only a move from hall to hall.
  if (!scenes::isHall(last) || !scenes::isHall(tag)) monthCard.stopWaiting();
  if (last == kFishingRoom) gifts.stopUpdateTimeGiftTimer();
  // What belonged to the scene left behind has ended by now, even if the new one failed; the steps
  // below need the new one on screen.
  if (screen.tag() != tag) return;  // the scene could not be made
  waits.sceneSwitched();
  if (scenes::isGame(last)) requests.dropThoseOfGame();
  goods.sceneSwitched(last, tag);
  questions.sceneSwitched(last, tag);
  if (scenes::isHall(tag)) UserData::getInstance().writeUnsaved();
  if (tag == kLoginScene) return logOut();
  if (last > kLoginScene) guild.resumeNotificationGuildIcon();
}

// The next connection may be another player's.
void SceneParts::logOut() {
  requests.clearNetOff();
  // Drops the reports under way but not the notes in the user data, from which checkChargeNote()
  // starts again in the hall after the next login.
  payments.stopWaiting();
  farewell.logOut();
}
