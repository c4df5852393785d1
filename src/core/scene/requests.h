// What goes to the game server. Without a connection the first request starts a new one, with a login in
// front, and it and all others are kept until that has succeeded.
#pragma once

#include <vector>

#include "net/protocol/message_key.h"
#include "net/protocol/request.h"

class Connection;
class Screen;
class Waits;

class Requests {
 public:
  Requests(Screen& screen, Connection& connection, Waits& waits)
      : screen_(screen), connection_(connection), waits_(waits) {}

  template <class... What>  // as SceneMgr::send
  void send(const What&... what) {
    const std::vector<char> message = requestOf(what...);
    send_SendQue(message.data(), static_cast<int>(message.size()));
  }
  template <class... What>
  void sendAndWait(const What&... what) {
    waitForAnswer(keyOf(what...));
    send(what...);
  }
  void waitForAnswer(const MessageKey& request);  // that somebody else sends
  void send_withhead(int id, const void* body, int length);
  void send_SendQue(const void* packet, int length);
  void sendHallRefresh();  // behind the wait layer

  // The first request on a new connection: to the hall, or to a game server.
  void sendReconnet();
  void sendConnectGame(int serverType);

  void sendNetOff();
  void clearNetOff() { netOff_.clear(); }
  void dropThoseOfGame();  // the player has left it; reports of payments stay
  bool isKept(int id) const;
  bool isKept(const std::vector<char>& message) const;
  // What is under way ends here: kept requests, messages, the connection.
  void giveUpConnection(int tag);

  // What is sent as long as it lives goes out over the new connection, and begins no other. A server may hang up on whom
  // it has just let in: he would be let in again and again before anybody had heard of that.
  class Admission {
   public:
    Admission(Requests& requests, bool isNew) : requests_(requests) { requests_.staysConnected_ = isNew; }
    ~Admission() { requests_.staysConnected_ = false; }
    Admission(const Admission&) = delete;
    Admission& operator=(const Admission&) = delete;

   private:
    Requests& requests_;
  };

 private:
  bool connectAgain();

  Screen& screen_;
  Connection& connection_;
  Waits& waits_;
  bool staysConnected_ = false;
  std::vector<std::vector<char>> netOff_;  // whole messages, in the order in which they were sent
};
