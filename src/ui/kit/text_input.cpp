/*
 * Keeps the caret and the length limit of text fields in step with the widget events that a view
 * passes on.
 */
#include "ui/kit/text_input.h"

#include "core/util.h"
#include "engine/named_nodes.h"
#include "ui/text_caret.h"

namespace text_input {
namespace {

void cut(engine::TextField& field) {
  if (field.tag() <= 0) return;
  const std::string text = Util::subStringLengthInUTF8(field.typed(), field.tag());
  // Set only when something was cut, so that text within the limit is left untouched.
  if (text != field.typed()) field.setText(text);
}

}  // namespace

void typed(engine::Widget& sender, const engine::WidgetEvent& event) {
  auto* field = dynamic_cast<engine::TextField*>(&sender);
  if (!field || event.kind != engine::WidgetEventKind::textField) return;
  switch (event.number) {
    case engine::kAttached:
      return addPointer(*field);
    case engine::kDetached:
      return removePointer(*field);
    case engine::kInserted:
      // Cut before the caret moves, so that it is placed by the text that remains.
      cut(*field);
      return updatePointer(*field);
    default:
      return updatePointer(*field);
  }
}

std::string textIn(const engine::Node* layout, std::string_view field) {
  const auto* const input = engine::find<engine::TextField>(layout, field);
  return input ? input->typed() : "";
}

}  // namespace text_input
