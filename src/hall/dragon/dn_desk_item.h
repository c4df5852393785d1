// One desk of the dragon nest, as it stands in the hall's list.
#pragma once

#include <memory>

#include "engine/widgets.h"

class DNDeskItem : public engine::Image {
 public:
  // Looks as the template does. `position` is its place in the list, from 1; `players` are 0 to 4.
  static std::shared_ptr<DNDeskItem> create(const engine::Node& cell, int position, int roomId, int deskId,
                                            int players);
  void updateDeskInfo(int position, int roomId, int deskId, int players);

  void sendCheckLoginRoom() const;  // to the fishing room, at this desk

 private:
  int position_ = 0, roomId_ = 0, deskId_ = 0;
};
