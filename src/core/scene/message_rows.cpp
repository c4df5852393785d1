/*
 * Checks a message or key against the protocol tables and reports what is missing.
 */
#include "core/scene/message_rows.h"

#include <cassert>

#include "core/forgotten.h"
#include "core/format.h"

namespace message_rows {
namespace {

void tellMissing(int id, int command, bool hasRow) {
  if (hasRow)
    tellForgotten(formatText("command %d of message %d (0x%x)", command, id, id),
                  "the envelope of its game in net/protocol (command.h)");
  else
    tellForgotten(formatText("the row of message %d (0x%x)", id, id), "a table of net/protocol (table.h)");
  // Comes after the report, so that the text is out before a debug build stops; without asserts
  // the caller simply goes on.
  assert(false && "a message needs its line in a table of net/protocol");
}

}  // namespace

void checkSent(const std::vector<char>& message) {
  const Message sent(message.data(), static_cast<int>(message.size()));
  // The id alone decides what is reported: if it has a row, only the command is missing.
  if (!isSentByClient(sent)) tellMissing(sent.id(), commandOf(sent), isSentByClient(sent.id()));
}

void checkHeard(const MessageKey& key) {
  if (!isHeardByClient(key)) tellMissing(key.id, key.command, isHeardByClient(key.id));
}

}  // namespace message_rows
