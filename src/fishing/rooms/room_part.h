// What the parts of a fishing room have in common: the room they work on, and the moments of its life that
// each of them hears about, in the order in which the room owns them. A new part is a member of the room
// (fish_alternate_normal.h), or of the one kind of room that has it.
#pragma once

#include <memory>
#include <vector>

#include "ui/base_view.h"

class Room;
class RoomPart;
struct mtDeskCRRestore;
struct mtDeskSIUserInfo;
struct mtPtclLoginRoom_resp;

// What sets one kind of room apart from another, as far as plain values tell it.
struct RoomKind {
  const char* layout = "";
  const char* sheets = "";    // its own group of "load.plist", besides that of all rooms
  bool hasTasks = false;      // races of the desk, and the lists of tasks
  bool hasUnlocking = false;  // of higher cannon levels
  bool hasAwardPool = false;
  bool remindsOnLeaving = false;  // of gold that is still to be had
  bool marksEmptySeats = true;
};

struct RoomFrame {
  BaseView& view;  // the room: pop-ups, tables of buttons and replies, timers
  Room& room;      // what cannons and effects ask of it, too
  RoomKind kind;
  std::shared_ptr<engine::Node> layout;  // null until the room is built
  bool isLoggedIn = false;
  bool isMatchOver = false;      // a competition has ended here: nothing is heard any more
  bool isSentAway = false;       // for good: he comes back into another room
  bool isWidgetPressed = false;  // no shots meanwhile
  std::vector<RoomPart*> parts;  // add themselves; all of them live as long as the room

  template <class... What, class... Given>
  void tell(void (RoomPart::*moment)(What...), Given&&... given) const;
};

class RoomPart {
 public:
  explicit RoomPart(RoomFrame& frame) : frame_(frame) { frame.parts.push_back(this); }
  RoomPart(const RoomPart&) = delete;
  RoomPart& operator=(const RoomPart&) = delete;
  virtual ~RoomPart() = default;

  virtual void reset() {}                          // the player enters: everything as at the beginning
  virtual void build(engine::Node& /*layout*/) {}  // the layout is there, the login is about to be sent
  virtual void load() {}                           // the sea has come for the first time: prepare the panels
  virtual void brush() {}                          // and let them slide in
  virtual void clear() {}                          // a restore begins: what was shown and awaited is over
  virtual void refresh() {}                        // what the player owns has changed
  virtual void seated(const mtDeskSIUserInfo&) {}  // what the server says of a player; his seat has taken it
  virtual void playerLeft(int /*serverSeat*/) {}   // what is shown for him goes, also in a restore
  virtual void seaCame() {}                        // the whole sea has been built anew: each time
  virtual void loggedIn(const mtPtclLoginRoom_resp&) {}  // he is in; or still in, and a restore follows
  virtual void restored(const mtDeskCRRestore&) {}       // the server has answered it; the sea follows
  // He goes, be it only to another app: a last word to the server. It comes again as the room ends.
  virtual void beLeft() {}
  virtual void resultOpens() {}  // of a contest or a dragon fight; nothing may cover it

 protected:
  BaseView& view() const { return frame_.view; }
  Room& room() const { return frame_.room; }
  engine::Node* layout() const { return frame_.layout.get(); }

  RoomFrame& frame_;
};

template <class... What, class... Given>
void RoomFrame::tell(void (RoomPart::*moment)(What...), Given&&... given) const {
  for (RoomPart* part : parts) (part->*moment)(given...);
}
