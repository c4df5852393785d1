// Hands, places of cards, and who has finished.
#include "fishing/rooms/poker/poker_rules.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

// "9h Th Jh Qh Kh"
std::vector<mtCompPokerIt> hand(const std::string& text) {
  std::vector<mtCompPokerIt> cards;
  // Two characters and a space make one card, hence steps of three; the last card needs no space
  // behind it. Suits count from 1 and numbers from 2, so "Ah" becomes {2, 14}.
  for (std::size_t i = 0; i + 1 < text.size(); i += 3)
    cards.push_back({static_cast<std::uint8_t>(1 + std::string("shcd").find(text[i + 1])),
                     static_cast<std::uint8_t>(2 + std::string("23456789TJQKA").find(text[i]))});
  return cards;
}

void expectNear(engine::Vec2 place, engine::Vec2 wanted) {
  EXPECT_NEAR(place.x, wanted.x, 0.01);
  EXPECT_NEAR(place.y, wanted.y, 0.01);
}

}  // namespace

TEST(PokerRules, RanksHands) {
  // The ace ends T J Q K A and begins A 2 3 4 5, but J Q K A 2 does not run past it and stays 1.
  const std::pair<const char*, int> hands[] = {
      {"9h Th Jh Qh Kh", 9}, {"Ac 2c 3c 4c 5c", 9},
      {"7s 7h 7c 7d 2s", 8}, {"Ks Kh Kc 4s 4d", 7},
      {"2d 9d Jd 4d Kd", 6}, {"Ts Jh Qc Kd As", 5},
      {"As 2h 3c 4d 5s", 5}, {"Js Qh Kc Ad 2s", 1},
      {"5s 5h 5c 2d 9s", 4}, {"Js Jh 3c 3d 9s", 3},
      {"As Ah 3c 4d 9s", 2}, {"2s 4h 6c 8d Ts", 1},
      {"As Ah Ac Ad", 0},    {"", 0},
  };
  for (const auto& [cards, rank] : hands) EXPECT_EQ(poker::calcPokersType(hand(cards)), rank) << cards;
  // The suits are equal, yet this is no flush: suit 9 and these numbers lie outside what hand()
  // can make.
  constexpr mtCompPokerIt kNoCards[5] = {{9, 200}, {9, 0}, {9, 1}, {9, 15}, {9, 255}};
  EXPECT_EQ(poker::calcPokersType(kNoCards), poker::kHighCard);
}

TEST(PokerRules, CardsWaitInRowsOfThree) {
  expectNear(poker::ownPlace(1), {474.4f, 150});
  // Card 4 has the x of card 1 and lies 93.6 further on, in a new row.
  expectNear(poker::ownPlace(4), {474.4f, 243.6f});
  expectNear(poker::placeBefore({818, 640}, kTopRight, 1), {758.2f, 490});
  expectNear(poker::placeBefore({818, 640}, kTopRight, 2), {818, 490});
  expectNear(poker::placeBefore({818, 0}, kBottomRight, 4), {758.2f, 209.8f});
}

TEST(PokerRules, WhoeverHasACardToTakeGoesOn) {
  using enum poker::Progress;
  // Five cards are full whatever the other arguments say; with four, either of them keeps him
  // playing.
  EXPECT_EQ(poker::progressOf(5, 0, false), full);
  EXPECT_EQ(poker::progressOf(5, 9, true), full);
  EXPECT_EQ(poker::progressOf(4, 1, false), playing);
  EXPECT_EQ(poker::progressOf(4, 0, true), playing);
  EXPECT_EQ(poker::progressOf(0, 0, false), over);
}
