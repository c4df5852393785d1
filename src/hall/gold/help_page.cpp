#include "hall/gold/help_page.h"

#include "engine/named_nodes.h"
#include "engine/scrolling.h"

void help_page::open(SubDialog& dialog, const std::string& layout) {
  constexpr int kTop = 3;
  const engine::Node* page = dialog.open(layout);
  auto* list = engine::find<engine::List>(page, "ListView_1");
  if (!list) return;
  list->setScrollBar(false);
  list->setAlignment(kTop);
}
