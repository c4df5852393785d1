// What a player may type in to make an account or to enter one, and the passwords that guests get.
#pragma once

#include <string>

namespace account_rules {

// Each answers the key of the text that says what is wrong first; empty when nothing is.
std::string checkNew(const std::string& name, const std::string& password, const std::string& confirmation);
std::string checkNickname(const std::string& name, const std::string& password);

// Letters and digits, at least one of either. Nobody ever sees it: the device keeps its digest only.
std::string createPassWord(int count);

}  // namespace account_rules
