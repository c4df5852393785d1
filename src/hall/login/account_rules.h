// What a player may type in to make an account or to enter one, and the passwords that guests get.
#pragma once

#include <string>

namespace account_rules {

// What is wrong first.
enum class NameFault { none, missing, length, character };
enum class PasswordFault { none, missing, form, confirmation, sequence };
NameFault checkName(const std::string& name);  // of a player or a guild
PasswordFault checkPassword(const std::string& password, const std::string& confirmation);

// The keys of the texts that say so to a player who names himself; empty when nothing is wrong.
std::string textOf(NameFault fault);
std::string textOf(PasswordFault fault);
std::string checkNew(const std::string& name, const std::string& password, const std::string& confirmation);
// The same for the name of an account that there is already.
std::string checkNickname(const std::string& name, const std::string& password);

// Letters and digits, at least one of either. Nobody ever sees it: the device keeps its digest only.
std::string createPassWord(int count);

}  // namespace account_rules
