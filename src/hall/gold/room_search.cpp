#include "hall/gold/room_search.h"

#include <utility>

#include "engine/named_nodes.h"
#include "engine/text.h"
#include "ui/base_view.h"

RoomSearch::RoomSearch(BaseView& window, std::function<void(std::uint32_t number)> typed)
    : dialog_(window), typed_(std::move(typed)) {
  window.buttons({
      {"Image_GdhSearch", BaseView::kPressSound, [this] { open(); }},
      {"GDH_SearchX", BaseView::kCloseSound, [this] { close(); }},
      {"GDH_SearchBtnReset", BaseView::kPressSound, [this] { clear(); }},
      {"GDH_SearchBtnSub", BaseView::kPressSound, [this] { removeLast(); }},
  });
  for (char digit = '0'; digit <= '9'; ++digit)
    window.buttons(
        {{std::string("GDH_SearchBtn") + digit, BaseView::kPressSound, [this, digit] { type(digit); }}});
}

void RoomSearch::open() {
  dialog_.open("PopGDHSearch.csb");
  showInputRoomNo();
}

void RoomSearch::close() {
  dialog_.close();
  digits_.clear();
}

void RoomSearch::type(char digit) {
  constexpr size_t kDigits = 4;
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
