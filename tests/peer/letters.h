// The player's letters and invitations.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/social.h"
#include "net/protocol/tasks.h"
#include "tests/peer/dates.h"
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

// Who enters another's code gets a reward once, and its owner one for each who does.
class Invitations {
 public:
  static constexpr char kForAll[] = "PEARL77";  // whoever plays alone knows no other

  explicit Invitations(World& world) : world_(world) {}
  mtPtclInviteInfo_resp info() const;
  mtPtclBeInvited_resp enter(const std::string& code);
  mtPtclInviteTaskList_resp tasks();
  mtPtclInviteTaskRw_resp claim(std::int64_t task);

 private:
  std::string invite(const std::string& code);  // what speaks against it, or nothing

  World& world_;
};

}  // namespace peer
