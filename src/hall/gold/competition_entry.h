// The way from a chosen competition into its fishing room: the player joins it, opens a room of his own or
// finds another's by its number; then the server looks for players, and all of them enter together.
#pragma once

#include <cstdint>
#include <memory>

#include "hall/gold/competition_rooms.h"
#include "hall/gold/competitions.h"
#include "hall/gold/gdh_pk_matching.h"
#include "hall/gold/room_search.h"
#include "ui/kit/single_request.h"

class CompetitionEntry {
 public:
  // `custom`: among the rooms that players open.
  CompetitionEntry(BaseView& window, Competitions& competitions, bool custom);

  void choose(int roomId, const mtCompInfo& room);

  // 0 opens a room; a number is that of a room to be joined, or of the chosen competition.
  void sendPtclCompJoin(std::uint32_t number);
  void whenJoinLost(std::function<void()> f);  // he may have paid
  void sendPtclCompLeave();                    // and closes the matching panel
  void sendCompRequestToVerify();
  void closeMatchingUI();

  void windowOpened();

  // What the window hears of the competitions and of the connection.
  void dealCompInfo(const mtPtclGetCompInfo_resp& record);
  void connectionLost();
  void windowLeft();

 private:
  enum class Step {
    choosing,  // a request to join may be out
    joined,    // nothing has come of the others yet
    matching,  // the panel shows who has come
    starting,  // the room is about to be entered
    cutOff,    // the connection was lost, and the panel is gone: it may begin without him
    left,      // and has not joined anew
  };

  // Joining. What stands in the way is told to the player.
  void confirmCompJoin();
  void confirmCreateRoom();
  void joinByNumber(std::uint32_t number);
  bool mayJoin();
  void joinLost();
  void letIn();
  bool mayPlayElsewhere() const;
  void openExchange();

  // What the server says.
  void listenToServer();
  static bool isOld();  // what comes now
  void endWait(bool isTold);
  void dealJoin(const mtPtclCompJoin_resp& reply);
  void leaveKnockout();
  void refused(int result);
  void alreadyJoined();
  void tellCustomRoom(const Competitions::Entry& joined);
  void dealUserNum(const mtPtclCompUserNum_broadcast& push);
  void noteUnansweredJoin(const mtPtclCompUserNum_broadcast& push);
  std::shared_ptr<GDHPkMatching> showMatchingUI(PkDzModeType mode, PkRankLevel tier);
  static void showSeats(GDHPkMatching& panel, const mtPtclCompUserNum_broadcast& push);
  void dealStart();
  void dealCancel();
  void enterRoom();  // the one noted last
  void askForJoinedRoom();
  bool isWaiting() const;  // for others

  BaseView& window_;
  Competitions& competitions_;
  const bool custom_;
  int roomId_ = 0;  // the chosen one
  mtCompInfo room_{};
  Step step_ = Step::choosing;
  bool creator_ = false;             // of the room: the others join him
  bool isRefused_ = false;           // as he waits or plays where he has joined before
  bool isBesideAnother_ = false;     // he was let in while one ran that he had joined before
  bool hasBegunWithoutHim_ = false;  // and he still looks at how to go on
  RoomSearch search_;
  std::weak_ptr<GDHPkMatching> matching_;
  SingleRequest<mtPtclCompJoin_invoke> join_;
};
