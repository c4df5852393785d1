/*
 * Stands in for a browser: pages note their address, while script addresses go to the page's own
 * callback.
 */
#include "tests/stage/noting_host.h"

#include "engine/post.h"

namespace engine::testing {

void NotedPage::load(const std::string& wanted) {
  if (scriptScheme.empty() || !wanted.starts_with(scriptScheme + ":")) {
    address = wanted;
    return;
  }
  // Posted, so that the callback does not run inside load(); a page closed meanwhile is skipped.
  post([page = weak_from_this(), wanted] {
    if (const auto self = page.lock(); self && self->onScript) self->onScript(wanted);
  });
}

std::shared_ptr<WebPage> NotingHost::makeWebPage() {
  // Pages are held weakly, so closed ones are swept out here.
  std::erase_if(pages_, [](const auto& page) { return page.expired(); });
  auto page = std::make_shared<NotedPage>();
  pages_.push_back(page);
  return page;
}

std::vector<std::shared_ptr<NotedPage>> NotingHost::pages() const {
  std::vector<std::shared_ptr<NotedPage>> open;
  for (const auto& page : pages_)
    if (auto alive = page.lock()) open.push_back(std::move(alive));
  return open;
}

}  // namespace engine::testing
