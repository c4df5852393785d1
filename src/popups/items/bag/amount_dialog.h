// How many of the goods the player sells or gives away: a dialog with one step more, one less, and most.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "popups/items/bag/bag_parts.h"

// In whole steps, at least one.
class Amount {
 public:
  Amount() = default;
  Amount(std::int64_t step, std::int64_t owned) : step_(step), most_(owned / step * step), value_(step) {}
  std::int64_t value() const { return value_; }
  void more() { value_ = value_ + step_ <= most_ ? value_ + step_ : value_; }
  void less() { value_ = value_ - step_ >= step_ ? value_ - step_ : value_; }
  void max() { value_ = most_; }

 private:
  std::int64_t step_ = 1, most_ = 1, value_ = 1;
};

class AmountDialog {
 public:
  // `buttons`: what the names of its own buttons begin with.
  AmountDialog(BagParts& bag, const std::string& layout, const std::string& buttons);

  struct Offer {
    stPropInfo goods;
    std::int64_t step;
    std::string terms;                                       // the text of a single one
    std::function<std::string(std::int64_t amount)> result;  // what the amount leads to
    std::function<void(std::int64_t amount)> confirmed;      // the dialog stays open
  };
  void open(const Offer& offer);

 private:
  void change(void (Amount::*how)());
  void showAmount();

  BagParts& bag_;
  std::string layout_;
  Offer offer_;
  Amount amount_;
};
