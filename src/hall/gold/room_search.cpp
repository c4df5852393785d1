#include "hall/gold/room_search.h"

#include <utility>

#include "engine/text.h"

namespace {

constexpr int kLayout = 506;  // resource id
constexpr size_t kDigits = 4;

}  // namespace

void RoomSearch::open() {
  dialog_.open(kLayout);
  showInputRoomNo();
}

void RoomSearch::close() {
  dialog_.close();
  digits_.clear();
}

void RoomSearch::type(char digit) {
  if (digits_.size() == kDigits) return;
  digits_ += digit;
  showInputRoomNo();
  if (digits_.size() == kDigits) typed_(static_cast<std::uint32_t>(std::stoul(digits_)));
}

void RoomSearch::removeLast() {
  if (!digits_.empty()) digits_.pop_back();
  showInputRoomNo();
}

void RoomSearch::clear() {
  digits_.clear();
  showInputRoomNo();
}

void RoomSearch::showInputRoomNo() {
  engine::setText(dialog_.node(), "Text_Input", digits_);
}
