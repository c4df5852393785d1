/*
 * Narrows the activities of a hall refresh down to those that can be shown, and opens them in one
 * window. The refresh leaves its ids and control value behind for the buttons, which offer the
 * same activities again later. Ids that were opened are noted in the session and don't open by
 * themselves again, but the buttons ignore that note.
 */
#include "hall/main/activities.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "core/session.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/settings.h"
#include "ui/kit/player_page.h"

namespace {

enum Control { kKeptBack = 0, kNotOnArrival = 2 };

std::string activityKey(std::uint32_t id) {
  return "show_activity_" + std::to_string(id);
}

void showWebNormalActivity() {
  player_page::open("URL_NOTICE", "ANY_NOTICE", "word_webview_act.png");
}

}  // namespace

Activities::Activities(BaseView& view) : view_(view) {
  view.buttons({{"Image_activity", BaseView::kPressSound, [this] { showActivities(); }},
                {"Image_notice", BaseView::kPressSound, [this] { showActivities(); }}});
}

void Activities::HallRefresh_Pop_Activity(const mtPtclHallRefresh_resp& reply,
                                          const std::function<void()>& goOn) {
  // The count comes with the reply, so it is capped at the size of the array to keep the span
  // inside it.
  const std::span ids(reply.puiActDisplayId,
                      std::min<size_t>(reply.uiNumActDisplay, std::size(reply.puiActDisplayId)));
  // This has to come before checkActivity, which reads the flags that are set here.
  if (reply.ucHallFlagD) clearActivityFlag(ids);
  control_ = reply.ucActivityCtrl;
  ids_.assign(ids.begin(), ids.end());
  auto shown = checkActivity(ids);
  std::erase_if(shown, [](std::uint32_t id) { return session().seenActivities.contains(id); });
  const bool opens = !shown.empty() && control_ != kNotOnArrival && !view_.hasWindows();
  // If no window opens, goOn runs here; otherwise the offer carries it, so the steps after the
  // activities aren't lost.
  if (!opens || !open({shown, engine::bound(view_, goOn)})) goOn();
}

void Activities::showActivities() {
  const auto shown = control_ == kKeptBack ? std::vector<std::uint32_t>{} : checkActivity(ids_);
  shown.empty() ? showWebNormalActivity() : static_cast<void>(open({shown, {}}));
}

bool Activities::open(const ActivityOffer& offer) {
  if (!windows::open(windows::kPopActivityUI, offer)) return false;
  // Noted only after the window has opened, so a failed attempt leaves the ids new for the next
  // refresh.
  session().seenActivities.insert(offer.ids.begin(), offer.ids.end());
  return true;
}

std::vector<std::uint32_t> Activities::checkActivity(std::span<const std::uint32_t> ids) {
  const engine::JsonDocument config(engine::files::read("activity_config.json"));
  std::vector<std::uint32_t> shown;
  // An id without an entry in the config yields an empty picture name and is dropped; one without
  // a stored flag counts as wanted.
  std::ranges::copy_if(ids, std::back_inserter(shown), [&](std::uint32_t id) {
    const std::string picture = config.root()["activity_" + std::to_string(id)]["activity_res"].text();
    return !picture.empty() && engine::files::exists(picture) &&
           engine::settings::getBool(activityKey(id), true);
  });
  return shown;
}

void Activities::clearActivityFlag(std::span<const std::uint32_t> ids) {
  for (const std::uint32_t id : ids) engine::settings::setBool(activityKey(id), true);
}
