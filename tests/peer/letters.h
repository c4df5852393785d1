// The player's letters and invitations.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/social.h"
#include "net/protocol/tasks.h"
#include "tests/peer/dates.h"
#include "tests/peer/others.h"
#include "tests/peer/world.h"

namespace peer {

class Letters {
 public:
  struct Letter {
    std::string from, title, text;
    std::vector<mtGoodsVal> goods = {};
    Date day = today();
    bool isRead = false;
    std::uint32_t id = 0;
  };

  explicit Letters(World& world);
  void write(Letter letter);

  std::vector<mtPtclMailListV2_resp> list() const;  // in pages of ten
  mtPtclMailDetailV2_resp read(std::uint32_t id);
  mtPtclGetMailDetail_resp take(std::uint32_t id);

 private:
  Letter* find(std::uint32_t id);
  void count();

  World& world_;
  std::vector<Letter> letters_;
  std::uint32_t nextId_ = 1;
};

class Invitations {
 public:
  static constexpr char kOwnCode[] = "COD2468", kFriendsCode[] = "PEARL77";

  explicit Invitations(World& world) : world_(world) {
    if (!world.isKnown) tasks_.clear();
  }
  mtPtclInviteInfo_resp info() const;
  mtPtclBeInvited_resp enter(const std::string& code);
  mtPtclInviteTaskList_resp tasks() const;
  mtPtclInviteTaskRw_resp claim(std::int64_t task);

 private:
  struct Task {
    std::int64_t id;
    std::string text;
    mtGoodsVal reward;
  };

  World& world_;
  bool wasInvited_ = false;
  std::vector<Task> tasks_{{1, "Your first friend has come: " + others()[0].name + ".", {1, 5000}},
                           {2, "A friend has reached cannon level 10: " + others()[1].name + ".", {2, 20}},
                           {3, "Three friends have played today.", {3, 5}}};
};

}  // namespace peer
