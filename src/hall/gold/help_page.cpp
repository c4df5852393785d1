#include "hall/gold/help_page.h"

#include "engine/scrolling.h"

void help_page::open(SubDialog& dialog, const std::string& layout) {
  constexpr int kTop = 3;
  const engine::Node* page = dialog.open(layout);
  auto* list = page ? page->find<engine::List>("ListView_1") : nullptr;
  if (!list) return;
  list->setScrollBar(false);
  list->setAlignment(kTop);
}
