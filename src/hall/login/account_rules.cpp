#include "hall/login/account_rules.h"

#include <algorithm>
#include <array>
#include <random>
#include <string_view>

#include "core/util.h"

namespace account_rules {
namespace {

constexpr std::string_view kDigits = "0123456789";
constexpr std::string_view kSigns = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
constexpr std::string_view kSmallLetters = kSigns.substr(10, 26);

template <class T>
bool isWithin(T value, T least, T most) {
  return least <= value && value <= most;
}

bool hasValidCharacters(const std::string& name) {
  std::array<std::uint16_t, 64> units{};
  const int count = Util::stringUTF8ToUCS2(name.data(), std::min(name.size(), units.size() - 1), units.data(),
                                           units.size());
  return std::all_of(units.begin(), units.begin() + count, Util::isUniCodeValid);
}

class SecureRandom {
 public:
  size_t below(size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(system_); }
  char oneOf(std::string_view signs) { return signs[below(signs.size())]; }

 private:
  std::random_device system_;
};

}  // namespace

NameFault checkName(const std::string& name) {
  if (name.empty()) return NameFault::missing;
  if (!isWithin(Util::getStringLengthInUTF8(name), 6, 12)) return NameFault::length;
  return hasValidCharacters(name) ? NameFault::none : NameFault::character;
}

PasswordFault checkPassword(const std::string& password, const std::string& confirmation) {
  if (password.empty()) return PasswordFault::missing;
  if (!isWithin<size_t>(password.size(), 8, 10) || !Util::pwdIsNumberAndLetter(password))
    return PasswordFault::form;
  if (confirmation != password) return PasswordFault::confirmation;
  return Util::pwdIsWithInRuleRange(password) ? PasswordFault::none : PasswordFault::sequence;
}

std::string textOf(NameFault fault) {
  constexpr const char* kTexts[] = {"", "ACCOUNT_TIP_1", "ACCOUNT_TIP_5", "ACCOUNT_TIP_6"};
  return kTexts[static_cast<int>(fault)];
}

std::string textOf(PasswordFault fault) {
  constexpr const char* kTexts[] = {"", "ACCOUNT_TIP_2", "ACCOUNT_TIP_3", "ACCOUNT_TIP_4", "ACCOUNT_TIP_9"};
  return kTexts[static_cast<int>(fault)];
}

std::string checkNew(const std::string& name, const std::string& password, const std::string& confirmation) {
  const NameFault fault = checkName(name);
  return fault != NameFault::none ? textOf(fault) : textOf(checkPassword(password, confirmation));
}

// The name goes into a query as it is, where "&" would end it.
std::string checkNickname(const std::string& name, const std::string& password) {
  if (name.empty()) return "ACCOUNT_TIP_1";
  if (name.find('&') != name.npos) return "ACCOUNT_TIP_6";
  if (password.empty()) return "ACCOUNT_TIP_2";
  return "";
}

std::string createPassWord(int count) {
  SecureRandom random;
  std::string password(static_cast<size_t>(count), ' ');
  for (char& sign : password) sign = random.oneOf(kSigns);
  const bool hasDigit = password.find_first_of(kDigits) != password.npos;
  const bool hasLetter = password.find_first_not_of(kDigits) != password.npos;
  char& anySign = password[random.below(password.size())];
  if (!hasDigit) anySign = random.oneOf(kDigits);
  if (!hasLetter) anySign = random.oneOf(kSmallLetters);
  return password;
}

}  // namespace account_rules
