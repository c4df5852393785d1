// What was said in passing: nobody waits for the answer, so nobody would notice that it has gone with its connection.
// It is remembered, and goes out again over the next connection. So it is only for what may be said twice.
#pragma once

#include <vector>

#include "engine/owner.h"
#include "net/protocol/message_key.h"

class Connection;
class Requests;

class OpenQuestions : public engine::Owner {
 public:
  OpenQuestions(const Connection& connection, Requests& requests);

  // Until it is answered, or the player leaves the server that he has asked. The first of a scene connects at once, the
  // others within seconds, not all players' in the same one; once lost they do so only in a hall, as rooms and games have
  // ways of their own.
  template <class... What>  // as SceneMgr::send
  void ask(const What&... what) {
    add({requestOf(what...), Reach::here});
  }
  // The same for what he can do without: given up after a few connections, as a server may hang up on it with each.
  template <class... What>
  void askAFewTimes(const What&... what) {
    add({.message = requestOf(what...), .reach = Reach::here, .isDispensable = true});
  }
  // Wherever the player goes, until it is answered or taken back; it connects again by itself, and at once. Only
  // another login ends it. `everywhere`: only who insists can tell which answer is meant, and takes it back; in the same
  // hall or room it is given up after a few connections, too.
  enum class Reach { here, halls, everywhere };
  void insist(std::vector<char> message, Reach reach) {
    add({.message = std::move(message), .reach = reach, .isDispensable = reach == Reach::everywhere});
  }
  void takeBack(const std::vector<char>& message);
  bool isOpen(int id) const;  // an answer to such a message is still to come, also to one that was taken back
  bool isRepeated(const std::vector<char>& message) const;  // the server may know it already

  void sayAgain();  // what is lost, as far as it can be said now
  void arrived(int message);
  void sceneSwitched(int from, int to);

 private:
  struct Question {
    std::vector<char> message;
    Reach reach;
    int answers = 0;      // to come; 0: it is lost, or not said yet
    int times = 0;        // that it was said
    int connections = 0;  // that have begun since, in this scene
    bool isDispensable = false;
    bool isTakenBack = false;
  };
  void add(Question question);
  void say(Question& question);
  void dropTakenBack();
  void hearOfLoss();
  void forgetAnswers();
  void giveUpDispensable();
  bool connects(const Question& question) const;
  bool isConnectionWanted() const;
  void connectSoon();
  void connect();

  const Connection& connection_;
  Requests& requests_;
  std::vector<Question> open_;
  bool hasJustCome_ = false;  // into this scene, which has asked for nothing yet
  static constexpr double kShortestPause = 0.5;
  double pause_ = kShortestPause;  // seconds after the next attempt to connect
};
