#include "core/scene/open_questions.h"

#include <algorithm>
#include <utility>

#include "core/random.h"
#include "core/scene/connection.h"
#include "core/scene/events.h"
#include "core/scene/requests.h"
#include "core/scene/scenes.h"
#include "engine/timers.h"
#include "net/protocol/account.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kTimer[] = "connect for what is lost", kCalmTimer[] = "nothing more was lost";

int replyTo(const std::vector<char>& message) {
  return Message(message.data(), static_cast<int>(message.size())).id() + MessageKey::kReply;
}

bool beginsConnection(int message) {
  return message == mtPtclReconnect_resp::kId || message == mtConnectGame_resp::kId;
}

// Somebody insists.
bool isUrgent(const auto& questions) {
  return std::ranges::any_of(questions,
                             [](const auto& one) { return one.reach != OpenQuestions::Reach::here; });
}

// All players have lost their connection in the same moment, and shall not come back in one.
double chance(float most) {
  return Random().between(0, most);
}

}  // namespace

OpenQuestions::OpenQuestions(const Connection& connection, Requests& requests)
    : connection_(connection), requests_(requests) {
  const auto lost = [this] {
    forgetAnswers();
    connectSoon();
  };
  engine::subscribe(*this, events::kAnswersDropped, [lost](const engine::Event&) { lost(); });
  engine::subscribe(*this, events::kNetState, [lost](const engine::Event& event) {
    if (const auto* const state = event.as<int>(); state && *state != 1) lost();
  });
}

// What a hall asks by itself waits for the next attempt, but for the first: he has come there, and sees nothing yet.
// What he insists on is his own doing, and may be urgent.
void OpenQuestions::add(Question question) {
  hearOfLoss();
  auto same = std::ranges::find(open_, question.message, &Question::message);
  if (same == open_.end()) same = open_.insert(same, std::move(question));
  same->isTakenBack = false;
  const bool mustConnect = LoginStatus == 1 && connects(*same);
  const bool isFirst = std::exchange(hasJustCome_, false);
  if (!mustConnect) return say(*same);
  same->reach == Reach::here && !isFirst ? connectSoon() : connect();
}

// Once for each connection that is yet to come.
void OpenQuestions::say(Question& question) {
  if (question.answers > 0 && requests_.isKept(question.message)) return;
  ++question.answers;
  ++question.times;
  requests_.send_SendQue(question.message.data(), static_cast<int>(question.message.size()));
}

bool OpenQuestions::isRepeated(const std::vector<char>& message) const {
  const auto said = std::ranges::find(open_, message, &Question::message);
  return said != open_.end() && said->times > 1;
}

void OpenQuestions::takeBack(const std::vector<char>& message) {
  for (Question& question : open_)
    if (question.message == message) question.isTakenBack = true;
  dropTakenBack();
}

// Those whose answers are still to come stay until then: they are not for whoever asks the same next.
void OpenQuestions::dropTakenBack() {
  std::erase_if(open_, [](const Question& question) {
    return question.isTakenBack && (question.answers == 0 || question.reach == Reach::everywhere);
  });
}

bool OpenQuestions::isOpen(int id) const {
  return std::ranges::any_of(
      open_, [id](const Question& question) { return replyTo(question.message) == MessageKey::kReply + id; });
}

// On his way into a room the player still talks to the hall.
bool OpenQuestions::connects(const Question& question) const {
  return question.reach == Reach::everywhere || connection_.getServerTypeByScene() == 0;
}

void OpenQuestions::sayAgain() {
  hearOfLoss();
  for (Question& question : open_) {
    const bool isHeardHere = connects(question) || (question.reach == Reach::here && ServerSocket > 0);
    if (question.answers == 0 && isHeardHere) say(question);
  }
}

// The news of it may be on its way.
void OpenQuestions::hearOfLoss() {
  if (LoginStatus == 1) forgetAnswers();
}

// All but those to what is kept: that goes out with the next connection.
void OpenQuestions::forgetAnswers() {
  for (Question& question : open_) question.answers = requests_.isKept(question.message);
  dropTakenBack();
}

// Else he could go on nowhere.
void OpenQuestions::giveUpDispensable() {
  constexpr int kMostConnections = 2;  // after that on which it was asked first
  for (Question& question : open_)
    if (question.isDispensable && ++question.connections > kMostConnections) question.isTakenBack = true;
  dropTakenBack();
}

bool OpenQuestions::isConnectionWanted() const {
  return std::ranges::any_of(open_,
                             [this](const Question& one) { return one.answers == 0 && connects(one); });
}

void OpenQuestions::connectSoon() {
  constexpr float kLongest = 3;
  const double pause = isUrgent(open_) ? 0 : chance(kLongest);
  if (isConnectionWanted() && !engine::isScheduled(*this, kTimer))
    engine::once(*this, kTimer, pause, [this] { connect(); });
}

// Again and again, ever more rarely: the server may be away for long, or end each connection.
void OpenQuestions::connect() {
  constexpr double kLongestPause = 60, kLongestOfUrgent = 16, kCalm = 3;
  if (!isConnectionWanted()) return;
  sayAgain();
  const double pause = isUrgent(open_) ? pause_ : pause_ * (0.5 + chance(1));
  engine::once(*this, kTimer, pause, [this] { connect(); });
  engine::once(*this, kCalmTimer, pause + kCalm, [this] { pause_ = kShortestPause; });
  pause_ = std::min(2 * pause_, isUrgent(open_) ? kLongestOfUrgent : kLongestPause);
}

// Answers to the same question of others count, too. A new connection may come without news of the old one's end.
void OpenQuestions::arrived(int message) {
  if (beginsConnection(message)) {
    forgetAnswers();
    giveUpDispensable();
  }
  const auto answered = std::ranges::find_if(open_, [&](const Question& question) {
    return question.reach != Reach::everywhere && question.answers > 0 &&
           replyTo(question.message) == message;
  });
  if (answered != open_.end() && --answered->answers == 0) open_.erase(answered);
  if (ServerSocket > 0) sayAgain();
}

// The next connection may be another player's.
void OpenQuestions::sceneSwitched(int from, int to) {
  const bool isSameServer = scenes::isHall(from) && scenes::isHall(to);
  hasJustCome_ = true;
  for (Question& question : open_) question.connections = 0;  // a room has a new one in any case
  if (to == kLoginScene) open_.clear();
  if (isSameServer) return;
  std::erase_if(open_, [](const Question& question) { return question.reach == Reach::here; });
  if (scenes::isGame(from)) forgetAnswers();
  engine::cancel(*this, kTimer);
  pause_ = kShortestPause;
  connectSoon();
}
