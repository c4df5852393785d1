// The fixture for windows in the running game: a player who has just arrived in the main hall, and servers
// that answer as in ./play.
//
//   open(windows::kPopBag);
//   play("tap popbag_close");
//   EXPECT_EQ(booked(kGold), 20000);
#pragma once

#include <string>
#include <type_traits>

#include "core/scene/windows.h"
#include "tests/hall/walk.h"

// For a script, in the window of a player without a guild; then the button leads to his own.
inline constexpr char kFoundingGuild[] = R"(
    expect Image_Join
    tap Image_CreateGuild
    tap TextField_InputCreateGuild
    type Seagulls
)";
inline std::string inOwnGuild(const std::string& way) {
  return std::string(kFoundingGuild) + R"(
      tap Image_ConfirmCreateGuild
      tap tips_confirm
      expect Image_CreateGuild gone
      tap 1087 271
      expect Text_GuildName = Seagulls
  )" + way;
}

class PopupsTest : public Walk {
 protected:
  explicit PopupsTest(const std::function<void(peer::World&)>& prepare = {}) {
    if (prepare) prepare(game.world);
    launch();
    play("expect Image_quick_start");
    calmDown();
  }

  template <class Argument>
  void open(windows::Name<Argument> name, const std::type_identity_t<Argument>& argument = {}) {
    if constexpr (std::is_same_v<Argument, windows::Nothing>)
      ASSERT_TRUE(windows::open(name)) << name.text;
    else
      ASSERT_TRUE(windows::open(name, argument)) << name.text;
    seconds(0.6);
  }

  // What the server's book says that the player has.
  std::uint32_t booked(int goods) const {
    return game.server->whileWaiting([&] { return game.world.goods[static_cast<std::size_t>(goods)]; });
  }
  // The game and the book say the same of everything that the player owns.
  void expectGoods(const std::string& when) const {
    for (int id = 1; id < static_cast<int>(game.world.goods.size()); ++id)
      EXPECT_EQ(user.getPropNum(id), booked(id)) << "goods " << id << " " << when;
  }
  // And so does the main hall.
  void expectAgreement(const std::string& when) const {
    expectGoods(when);
    EXPECT_EQ(drive::shownText("AtlasLabel_gold_num"), std::to_string(booked(kGold))) << when;
    EXPECT_EQ(drive::shownText("AtlasLabel_diamond_num"), std::to_string(booked(kDiamond))) << when;
  }
};
