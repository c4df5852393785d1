#include "core/scene/pump.h"

#include <algorithm>
#include <iterator>

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/parts.h"
#include "net/protocol/account.h"
#include "net/transport/msg_pool.h"
#include "net/transport/msg_queue.h"

namespace {

struct Route {
  int id;
  void (*deal)(SceneParts& parts, const Message& message);
  bool toViewsToo = false;
};

// Calls an operation of one of the parts.
template <auto part, auto deal>
void to(SceneParts& parts, const Message& message) {
  (parts.*part.*deal)(message);
}

// What the manager handles itself. Everything else goes to the views.
constexpr Route kRoutes[] = {
    {0x8014, to<&SceneParts::payments, &Payments::dealChargePtcl>},
    {0x9014, to<&SceneParts::payments, &Payments::dealChargePush>},
    {0x8098, to<&SceneParts::payments, &Payments::dealCheckCgarge>},
    {0x801C, to<&SceneParts::requests, &Requests::dealReconnect>},
    {0x8031, to<&SceneParts::servers, &GameServers::dealCheckRoom>, true},
    {0x806D, to<&SceneParts::servers, &GameServers::dealGetAddr>},
    {0x806E, to<&SceneParts::servers, &GameServers::dealCreateConnect>},
    {0x9034, to<&SceneParts::servers, &GameServers::dealRefusePtcl>},
    {0x8095, to<&SceneParts::gifts, &Gifts::dealGetTimedGift>},
    {0x8096, to<&SceneParts::gifts, &Gifts::dealTimedGiftOpen>},
    {0x80A0, to<&SceneParts::gifts, &Gifts::dealDailyGiftList>},
};

constexpr int kBindAccountRequest = 165;

}  // namespace

void Pump::update() {
  while (!parts_.background.entered()) {
    const int index = MsgQueue::getInstance().get_RecvQue();
    if (index == -1) return;
    const HeldMsg msg(index);
    dealMsg(*msg);
  }
}

void Pump::dealMsg(const FishMsg& msg) {
  switch (msg.kind) {
    case MsgKind::payment:
      return parts_.payments.dealMsgPayCB(msg.payment);
    case MsgKind::host:
      return dealJniMsg(msg.event);
    case MsgKind::network:
      if (msg.network.status == 1) return dealPacket(msg);
      return parts_.failures.onNetError();
    default:
      return;
  }
}

void Pump::dealPacket(const FishMsg& msg) {
  const Message message = msg.network.message();
  const auto route = std::find_if(std::begin(kRoutes), std::end(kRoutes),
                                  [&](const Route& candidate) { return candidate.id == message.id(); });
  const bool isOurs = route != std::end(kRoutes);
  if (isOurs) route->deal(parts_, message);
  if (!isOurs || route->toViewsToo) engine::send(events::kMessage, msg);
}

void Pump::dealJniMsg(HostEvent event) {
  const int scene = parts_.switching.current();
  if (event == HostEvent::returnToLogin && scene != kLoginScene) {
    parts_.giveUpConnection(0);
    parts_.toLogin();
  }
  if (event == HostEvent::accountBound && scene == kMainHall) sendAccountBinding();
}

void Pump::sendAccountBinding() {
  mtPtclBindSDK_invoke binding{};
  const UserData& user = UserData::getInstance();
  user.bindAccount.copy(binding.pcBindAccount, sizeof binding.pcBindAccount - 1);
  user.bindInfo.copy(binding.pcBindInfo, sizeof binding.pcBindInfo - 1);
  parts_.mgr.sendAndWait(kBindAccountRequest, binding);
}
