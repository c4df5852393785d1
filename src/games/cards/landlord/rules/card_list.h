// A hand or a play of Landlord: up to 20 cards in a fixed place, in the order in which they are held. In the
// server's records a list ends with a mark; this one knows its end.
//
// Values: 1 to 12 are the ranks 3 to A, 13 is the 2, 14 and 15 are the jokers. Types: 0 to 3 spade, heart,
// plum and square, 4 a joker, 5 to 8 a wildcard of these suits. A wildcard that stands for another rank keeps
// its type and bears the value of that rank.
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <initializer_list>

#include "net/protocol/landlord.h"

inline constexpr int kNoWildcard = -1;  // instead of the rank whose cards are wild in this round

constexpr bool isCard(mtDdzCardInfo card) {
  return card.cardType <= 8 && 1 <= card.cardValue && card.cardValue <= 15;
}
// By value, then by type.
constexpr int orderOf(mtDdzCardInfo card) {
  return card.cardValue * 256 + card.cardType;
}

class DdzCards {
 public:
  static constexpr int kMost = kDdzCardMax;

  constexpr DdzCards() = default;
  constexpr DdzCards(std::initializer_list<mtDdzCardInfo> cards) {
    for (const mtDdzCardInfo card : cards) add(card);
  }
  // Of a record, up to its end mark. What is no card is left out: it may stand for one that stays hidden.
  template <std::size_t N>
  explicit constexpr DdzCards(const mtDdzCardInfo (&list)[N]) {
    for (std::size_t i = 0; i < N && list[i].cardValue != kDdzCardEnd.cardValue; ++i)
      if (isCard(list[i])) add(list[i]);
  }
  template <std::size_t N>
  constexpr void writeTo(mtDdzCardInfo (&list)[N]) const {
    const auto count = std::min<std::size_t>(count_, N - 1);
    std::copy_n(cards_.begin(), count, list);
    list[count] = kDdzCardEnd;
  }

  constexpr int size() const { return count_; }
  constexpr bool empty() const { return count_ == 0; }
  constexpr mtDdzCardInfo operator[](int i) const { return cards_[static_cast<std::size_t>(i)]; }
  constexpr auto begin() const { return cards_.begin(); }
  constexpr auto end() const { return cards_.begin() + count_; }
  constexpr auto begin() { return cards_.begin(); }
  constexpr auto end() { return cards_.begin() + count_; }

  constexpr void add(mtDdzCardInfo card) {  // one more than it holds is dropped
    if (count_ < kMost) cards_[static_cast<std::size_t>(count_++)] = card;
  }
  constexpr void add(const DdzCards& cards) {
    for (const mtDdzCardInfo card : cards) add(card);
  }
  constexpr bool take(mtDdzCardInfo card) {  // false: it isn't here
    const auto found =
        std::find_if(begin(), end(), [=](auto each) { return orderOf(each) == orderOf(card); });
    if (found == end()) return false;
    std::copy(found + 1, end(), found);
    --count_;
    return true;
  }
  constexpr void keepFirst(int count) { count_ = std::min(count_, count); }

 private:
  std::array<mtDdzCardInfo, kMost> cards_{};
  int count_ = 0;
};

namespace mtCardAI {

constexpr int Num(const DdzCards& cards) {
  return cards.size();
}
void Sort(DdzCards& cards);
void SortThinkRasal(DdzCards& cards);                     // wildcards behind all others
bool isEqual(const DdzCards& a, const DdzCards& b);       // the same cards in any order
bool Check(const DdzCards& part, const DdzCards& whole);  // each card of the part is in the whole
void Del(DdzCards& cards, const DdzCards& gone);          // and sorts what is left

constexpr bool isRascal(mtDdzCardInfo card) {
  return card.cardType > 4;
}
bool cardHasRascal(const DdzCards& cards);
// The cards of a rank become wildcards; nothing when there is no such rank.
void ChangeToRascal(DdzCards& cards, int rank);
// Every wildcard bears this value again; nothing when there is no such rank.
void Change(DdzCards& cards, int rank);
void Change(DdzCards& cards);  // no card is wild any more
void seperateLaizi(const DdzCards& cards, DdzCards& wild, DdzCards& others);

}  // namespace mtCardAI
