#include "core/scene/host_events.h"

#include "core/player/user_data.h"
#include "core/scene/open_questions.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/switching.h"
#include "net/protocol/account.h"

void HostEvents::dealJniMsg(HostEvent event) {
  const int scene = screen_.tag();
  if (event == HostEvent::returnToLogin && scene != kLoginScene) {
    requests_.giveUpConnection(0);
    switching_.toLogin();
  }
  if (event == HostEvent::accountBound && scene == kMainHall) sendAccountBinding();
}

// The player has been in another program for it: the connection may have ended meanwhile, and nobody would bring the
// account once more.
void HostEvents::sendAccountBinding() {
  mtPtclBindSDK_invoke binding{};
  const UserData& user = UserData::getInstance();
  user.bindAccount.copy(binding.pcBindAccount, sizeof binding.pcBindAccount - 1);
  user.bindInfo.copy(binding.pcBindInfo, sizeof binding.pcBindInfo - 1);
  requests_.waitForAnswer(keyOf(binding));
  questions_.askAFewTimes(binding);
}
