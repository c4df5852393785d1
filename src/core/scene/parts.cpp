#include "core/scene/parts.h"

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/fishing_room.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"

SceneParts::SceneParts(SceneMgr& manager) : mgr(manager) {
  engine::everyFrame(*this, 0, [this](double) { mgr.update(); });
  hostSignals().exitWanted.connect(*this, [] { SceneMgr::end(); });
  ResourceMgr::getInstance().exhausted.connect(*this, [this] { toLogin(); });
  UserData::getInstance().propChanged.connect(*this, [this](int id, std::uint32_t count) {
    if (const auto here = mgr.fishingRoom()) here->setPropNumInRm(id, count);
  });
}

void SceneParts::showNotice(const std::string& text, RunningView::Answer confirmed) {
  if (RunningView* view = mgr.getCurView()) view->showNotice(text, std::move(confirmed));
}

void SceneParts::showFailure(int result, RunningView::Answer confirmed) {
  if (RunningView* view = mgr.getCurView()) view->showFailure(result, std::move(confirmed));
}

void SceneParts::toLogin() {
  if (switching.current() != kLoginScene) mgr.UISwitchTo(kLoginScene);
}

void SceneParts::giveUpConnection(int tag) {
  requests.clearNetOff();
  MsgQueue::getInstance().clear();
  mgr.disconnect(tag);
}
