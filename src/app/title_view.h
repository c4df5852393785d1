// The title picture, shown as long as there is no login.
#pragma once

#include "ui/base_view.h"

class TitleView : public BaseView {
 public:
  bool init() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
};
