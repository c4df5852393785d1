#include "tests/stage/noting_host.h"

#include "engine/post.h"

namespace engine::testing {

void NotedPage::load(const std::string& wanted) {
  const bool isForGame = !scriptScheme.empty() && wanted.starts_with(scriptScheme + ":");
  if (!isForGame) address = wanted;
  post([page = weak_from_this(), wanted, isForGame] {
    const auto self = page.lock();
    if (!self) return;
    if (const auto& told = isForGame ? self->onScript : self->onLoaded) told(wanted);
  });
}

std::shared_ptr<WebPage> NotingHost::makeWebPage() {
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
