// Where the player chooses what he plays for, before he sits down.
#pragma once

#include <functional>
#include <memory>

#include "engine/text.h"
#include "net/protocol/landlord.h"
#include "ui/dd_menu_item.h"

class StakeChoice : public engine::Layer {
 public:
  struct Actions {
    std::function<void()> start, rules, shop;
  };
  bool init(const Actions& actions);

  void setRooms(const mtCmdDDZCRRoom& rooms);  // at least one
  int stake() const;
  int roomId() const;  // what the server knows the stake by

 private:
  void setBaseNumShow(int step);
  void show();
  std::shared_ptr<DDMenuItem> addButton(const char* name, const char* picture, engine::Vec2 at,
                                        std::function<void()> pressed);

  mtCmdDDZCRRoom rooms_{};
  int chosen_ = 0;
  std::shared_ptr<engine::Text> stake_;
  std::shared_ptr<DDMenuItem> previous_, next_, start_;
};
