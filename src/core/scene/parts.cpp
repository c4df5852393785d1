#include "core/scene/parts.h"

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/fishing_room.h"
#include "core/scene/scene_mgr.h"
#include "engine/timers.h"

namespace {

template <class Part, class Argument>
auto to(Part& part, void (Part::*deal)(Argument)) {
  return [&part, deal](Argument argument) { (part.*deal)(argument); };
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
  return {{{0x8014, to(payments, &Payments::dealChargePtcl)},
           {0x9014, to(payments, &Payments::dealChargePush)},
           {0x8098, to(payments, &Payments::dealCheckCgarge)},
           {0x801B, to(monthCard, &MonthCard::dealGetGiftCard), true},
           {0x801C, to(servers, &GameServers::dealReconnect)},
           {0x8031, to(servers, &GameServers::dealCheckRoom), true},
           {0x806D, to(servers, &GameServers::dealGetAddr)},
           {0x806E, to(servers, &GameServers::dealCreateConnect)},
           {0x9034, to(servers, &GameServers::dealRefusePtcl)},
           {0x8095, to(gifts, &Gifts::dealGetTimedGift)},
           {0x8096, to(gifts, &Gifts::dealTimedGiftOpen)},
           {0x80A0, to(gifts, &Gifts::dealDailyGiftList)}},
          [this] { failures.onNetError(); },
          to(payments, &Payments::dealMsgPayCB),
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
  if (!scenes::isHall(last) || !scenes::isHall(tag)) monthCard.stopWaiting();
  if (last == kFishingRoom) gifts.stopUpdateTimeGiftTimer();
  if (screen.tag() != tag) return;  // the scene could not be made
  if (scenes::isGame(last)) requests.dropThoseOfGame();
  if (scenes::isHall(tag)) UserData::getInstance().writeUnsaved();
  if (tag == kLoginScene) return logOut();
  if (last > kLoginScene) guild.resumeNotificationGuildIcon();
}

// The next connection may be another player's.
void SceneParts::logOut() {
  requests.clearNetOff();
  payments.stopWaiting();
}
