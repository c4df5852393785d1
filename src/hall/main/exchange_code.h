// Codes that the player types in for goods.
#pragma once

#include "net/protocol/charge.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

// Ties a dialog and one exchange request at a time to a view, which is kept by reference and so
// must outlive it.
class ExchangeCode {
 public:
  explicit ExchangeCode(BaseView& view);

  void showExchangeCode();

 private:
  void confirmExchangeCode();
  void dealPtclExchangeCode(const mtPtclExchangeCode_resp& reply);

  BaseView& view_;
  SubDialog dialog_;
  SingleRequest<mtPtclExchangeCode_body> exchange_;
};
