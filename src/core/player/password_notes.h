// Passwords that the server may have taken over although its answer never came: as digests, one for each
// change without an answer, in a protected file of each player. They lead back into an account that the saved
// password no longer opens.
#pragma once

#include <optional>
#include <vector>

#include "core/md5.h"

namespace password_notes {

[[nodiscard]] bool add(int userId, const CMD5::Digest& digest);  // before the change goes out
void takeBack(int userId);  // the last one: the server has refused the change
void clear(int userId);     // it is known which password opens the account, or the account has been removed

std::vector<CMD5::Digest> of(int userId);
// What to try after the server has refused to let the player in with `refused`, which is forgotten.
std::optional<CMD5::Digest> next(int userId, const CMD5::Digest& refused);

}  // namespace password_notes
