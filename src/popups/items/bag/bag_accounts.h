// The player's account in the bag: a name and passwords of his own, and another name for a price. Each is a
// dialog with fields; what was typed goes out once, and the answer applies even when the dialog or
// the bag has gone.
#pragma once

#include <string>

#include "net/protocol/hall.h"
#include "popups/items/bag/bag_parts.h"

class BagAccounts {
 public:
  explicit BagAccounts(BagParts& bag);

  void showChangeNick();  // the guest gets a name and a password
  void showChangePassword();
  void showGivePassword();
  void showModifyNickByDiamond();

 private:
  engine::Node* open(UpdateUserInfo change, const char* layout);
  std::string typed(const char* field) const;
  void refuse(const std::string& textKey);

  void confirmChangeNick();
  void confirmPassword();
  void confirmModifyNickByDiamond();
  mtPtclUpdateUserInfo_ALL request(UpdateUserInfo change) const;
  void send(const mtPtclUpdateUserInfo_ALL& request);

  void answered(int change, const mtCRUpdateNickName& answer, const std::string& text);

  BagParts& bag_;
  SubDialog dialog_;
  UpdateUserInfo shown_ = UPDATE_NICK_NAME;  // what it is for
};
