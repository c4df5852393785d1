// Large textures that small pictures share, so that neighbours from different files share a draw call.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/drawing/textures.h"

namespace engine {

// The free stretches of a line; neighbours that are given back join.
class FreeStretches {
 public:
  explicit FreeStretches(int length) : byStart_{{0, length}} {}
  int take(int length);  // where it begins; −1 when none is long enough
  void give(int start, int length);

 private:
  std::map<int, int> byStart_;
};

// Pictures stand in rows of about their height. The page goes with the last of its pictures.
class TexturePage : public std::enable_shared_from_this<TexturePage> {
 public:
  static constexpr int kSide = 2048;
  static bool isFor(const Pixels& pixels);
  // On the first page that has room, else on a new one.
  static std::shared_ptr<const TexturePart> place(const Pixels& pixels);

  TexturePage();

 private:
  struct Row {
    int height, pictures;
    FreeStretches free;
  };
  struct Place {
    int left, top, width;
  };
  struct Part;  // gives its place back

  std::shared_ptr<const TexturePart> add(const Pixels& pixels);  // null: no room
  bool take(int width, int height, Place& place);
  void give(const Place& place);

  std::shared_ptr<const Texture> texture_;
  FreeStretches free_{kSide};
  std::map<int, Row> rows_;  // by their top
};

}  // namespace engine
