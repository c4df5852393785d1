// Codes that the player types in for goods.
#pragma once

#include "hall/main/hall_refresh.h"
#include "net/protocol/charge.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class ExchangeCode {
 public:
  ExchangeCode(BaseView& view, HallRefresh& refresh);

  void showExchangeCode();

 private:
  void confirmExchangeCode();
  void dealPtclExchangeCode(const mtPtclExchangeCode_resp& reply);

  BaseView& view_;
  SubDialog dialog_;
  SingleRequest<mtPtclExchangeCode_body> exchange_;
};
