#include "core/scene/open_questions.h"

#include <algorithm>
#include <utility>

#include "core/scene/events.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kAgain[] = "say it again";

int replyTo(const std::vector<char>& message) {
  return Message(message.data(), static_cast<int>(message.size())).id() + MessageKey::kReply;
}

}  // namespace

OpenQuestions::OpenQuestions(const Screen& screen, Requests& requests)
    : screen_(screen), requests_(requests) {
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { lost(); });
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    const auto* const state = event.as<int>();
    lost(state && *state == 1);
  });
}

void OpenQuestions::add(Question question) {
  auto same = std::ranges::find(open_, question.message, &Question::message);
  if (same == open_.end()) same = open_.insert(same, std::move(question));
  const bool goesOutSoon = same->answers == 0 && connectsAgain(*same) && engine::isScheduled(*this, kAgain);
  if (!goesOutSoon) say(*same);
}

void OpenQuestions::say(Question& question) {
  constexpr double kPause = 3;
  ++question.answers;
  question.sinceLoss = ServerSocket == 0;
  if (question.sinceLoss) pause_ = kPause;
  requests_.send_SendQue(question.message.data(), static_cast<int>(question.message.size()));
}

void OpenQuestions::takeBack(const std::vector<char>& message) {
  std::erase_if(open_, [&](const Question& question) { return question.message == message; });
}

bool OpenQuestions::connectsAgain(const Question& question) const {
  return question.reach == Reach::everywhere || scenes::isHall(screen_.tag());
}

void OpenQuestions::sayAgain() {
  engine::cancel(*this, kAgain);
  for (Question& question : open_) {
    const bool isHeardHere = connectsAgain(question) || (question.reach == Reach::here && ServerSocket > 0);
    if (question.answers == 0 && isHeardHere) say(question);
  }
}

// A new connection may come without that news. What was said since goes out with it.
void OpenQuestions::lost(bool isConnected) {
  for (Question& question : open_) {
    const bool isBrought = question.sinceLoss && (isConnected || requests_.isKept(question.message));
    if (!isBrought) question.answers = 0;
    if (isConnected && ServerSocket > 0) question.sinceLoss = false;
  }
  if (isConnected) {
    pause_ = 0;
    return sayAgain();
  }
  const bool isWaitedFor = std::ranges::any_of(
      open_, [this](const Question& one) { return one.answers == 0 && connectsAgain(one); });
  if (isWaitedFor && !engine::isScheduled(*this, kAgain))
    engine::once(*this, kAgain, pause_, [this] { sayAgain(); });
}

// Answers to the same question of others count, too. The servers of rooms and games take the player back without news
// of the connection.
void OpenQuestions::arrived(int message) {
  const auto answered = std::ranges::find_if(open_, [&](const Question& question) {
    return question.reach == Reach::here && question.answers > 0 && replyTo(question.message) == message;
  });
  if (answered != open_.end() && --answered->answers == 0) open_.erase(answered);
  if (!scenes::isHall(screen_.tag()) && ServerSocket > 0) sayAgain();
}

// The next connection may be another player's.
void OpenQuestions::sceneSwitched(int from, int to) {
  const bool isSameServer = scenes::isHall(from) && scenes::isHall(to);
  if (to == kLoginScene) open_.clear();
  if (isSameServer) return;
  std::erase_if(open_, [](const Question& question) { return question.reach == Reach::here; });
  lost();
}
