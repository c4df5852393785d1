// Codes that the player types in for goods.
#pragma once

#include "net/protocol/charge.h"
#include "ui/base_view.h"
#include "ui/kit/sub_dialog.h"

class ExchangeCode {
 public:
  explicit ExchangeCode(BaseView& view);

  void showExchangeCode();
  void forgetExchangeCode() { codeSent_ = false; }  // the one on its way will not be answered

 private:
  void confirmExchangeCode();
  void dealPtclExchangeCode(const mtPtclExchangeCode_resp& reply);

  BaseView& view_;
  SubDialog dialog_;
  bool codeSent_ = false;  // and not answered yet
};
