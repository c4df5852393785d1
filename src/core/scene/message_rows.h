// Whether what is sent or heard has its row in a table of net/protocol, and a command its line in the envelope of
// its game. Without them it is lost on its way: debug builds stop here, the others tell it on the terminal.
#pragma once

#include <vector>

#include "net/protocol/message_key.h"

namespace message_rows {

void checkSent(const std::vector<char>& message);
void checkHeard(const MessageKey& key);

}  // namespace message_rows
