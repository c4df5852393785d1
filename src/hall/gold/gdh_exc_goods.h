// The exchange of duel chips for platinum torpedoes and back.
#pragma once

#include <memory>

#include "net/protocol/charge.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

// Both buttons share one request object, so what init registers for a reply and for a loss holds
// for either direction.
class GDHExcGoods final : public Window {
 public:
  static std::shared_ptr<GDHExcGoods> create() { return engine::make<GDHExcGoods>(); }
  GDHExcGoods() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init() override;
  void updateUserInfo() override;

 private:
  void exchange(int goods, std::uint32_t least, const char* tooFew, std::uint8_t type);
  void exchanged(const mtPtclExchangePlatinum_resp& reply);

  // Made once the base Window is complete; init adds the handlers.
  SingleRequest<mtPtclExchangePlatinum_body> exchange_{*this};
};
