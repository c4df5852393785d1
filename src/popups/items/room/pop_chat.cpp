// What the players of a fishing room have said, and the field for the next line.
#include <algorithm>
#include <string>

#include "core/field_text.h"
#include "core/player/user_data.h"
#include "engine/named_nodes.h"
#include "fishing/world/desk_command.h"
#include "ui/kit/text_input.h"
#include "ui/kit/window.h"
#include "ui/ui_rich_text.h"

namespace {

// Shows the lines of the chat in a list and sends the player's own. At the opening the list is
// filled from the lines that UserData keeps; later each stChatInfo that arrives adds a row at the
// end. A line that the player sends isn't put into the list here: it goes to the server, and the
// window closes. It also closes on a touch that reaches it and when it hears mtDeskCRChat.
constexpr engine::Color kSpeaker{255, 0, 0}, kMessage{255, 255, 255};
constexpr float kFont = 20;

class PopChat : public Window {
 public:
  PopChat() : Window({.openingSound = "", .pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

 private:
  void loadChatContent();
  void loadChat(const stChatInfo& line);
  std::shared_ptr<engine::Node> createItem(const stChatInfo& line) const;
  void sendMessage();
  engine::List* list() const { return engine::find<engine::List>(layout(), "ListView_chat_list"); }

  windows::OpenMark open_{windows::kPopChat};  // the room opens no second one
};

bool PopChat::init() {
  if (!Window::init() || !setLayout("PopChat.csb")) return false;
  buttons({{"Image_chat_send", "", [this] { sendMessage(); }}});
  engine::blockTouches(*this, {.began = [this](const engine::Touch&) {
    // The touch is claimed in either case, but right after the opening it doesn't close the window
    // again.
    if (!hasJustOpened(*this)) close();
    return true;
  }});
  windows::listen<stChatInfo>(*this, windows::kPopChat, [this](const auto& line) { loadChat(line); });
  windows::listen<mtDeskCRChat>(*this, windows::kPopChat, [this](const auto&) { close(); });
  loadChatContent();
  return true;
}

void PopChat::loadChatContent() {
  if (!list()) return;
  list()->setScrollBar(false);
  list()->removeAll();
  for (const stChatInfo& line : UserData::getInstance().getChatInfoArray()) list()->push(createItem(line));
  list()->jumpToEnd();
}

void PopChat::loadChat(const stChatInfo& line) {
  if (!list()) return;
  // The oldest row goes before the new one comes, so a full list keeps its length.
  if (list()->count() >= Notices::kChatLines) list()->removeItem(0);
  list()->push(createItem(line));
  list()->jumpToEnd();
}

// A long line is wrapped, and its row as high as it needs.
std::shared_ptr<engine::Node> PopChat::createItem(const stChatInfo& line) const {
  constexpr float kMargin = 20, kRow = 40;
  // Uses list() without a check of its own, so callers must have made sure that it exists.
  const float width = list()->size().width, room = width - 2 * kMargin;
  const auto text = UIRichText::create();
  // The width is fixed and the height left open, because the height needed can be known only after
  // wrapping to this width.
  text->setSize({room, 0});
  text->ignoreContentAdaptWithSize(false);
  text->pushBackElement(UIRichElementText::create(0, kSpeaker, 255, line.speaker, "", kFont));
  text->pushBackElement(UIRichElementText::create(1, kMessage, 255, " " + line.message, "", kFont));
  text->setAnchor(0, 0);
  text->setPosition(kMargin, 0);
  // A text of 20 points gets the least height, 40; one that needs 60 gets 60 + 40 - 20 = 80. The
  // spare 20 points stay the same.
  const float height = std::max(kRow, text->neededHeight() + kRow - kFont);
  text->setSize({room, height});
  const auto row = std::make_shared<engine::Widget>();
  row->setSize({width, height});
  row->add(text);
  return row;
}

void PopChat::sendMessage() {
  const std::string message = text_input::textIn(layout(), "TextField_chat_input");
  Room* const room = FishMgr::getInstance().room();
  // With nothing to send, the window stays open.
  if (!room || message.empty()) return;
  // The braces set all fields to zero before the seat and the text are filled in.
  mtDeskCIChat said{};
  said.ucSeatId = static_cast<std::uint8_t>(room->seats().own());
  putText(said.szMsg, message);
  desk::send(said);
  room->setPopChatOneTime();
  close();
}

}  // namespace

std::shared_ptr<engine::Node> makePopChat() {
  return engine::make<PopChat>();
}
