/*
 * Puts a text into a list as its single row, once; a list that already has rows is left alone.
 */
#include "popups/social/rules_page.h"

#include "engine/text.h"

void showRules(ListFiller& page, const std::string& rules, float fontSize) {
  if (!page.list() || page.list()->count() > 0) return;
  page.fill(1, [&](engine::Node& row, int) {
    auto* const text = dynamic_cast<engine::Text*>(&row);
    if (!text) return;
    text->setFontSize(fontSize);
    text->setText(rules);
  });
}
