/*
 * Passes the touches, clicks and other events of layout widgets on to a view, which is looked up
 * at each event. A layout gives its callbacks by name, and handler turns the known names into
 * functions that do this.
 */
#include "ui/studio_node.h"

#include "ui/base_view.h"

namespace {

BaseView* viewAbove(engine::Node& widget) {
  // The search starts at the widget itself, and of nested views the innermost one gets the event.
  // Without a view above, the event is dropped.
  for (engine::Node* node = &widget; node; node = node->parent())
    if (auto* view = dynamic_cast<BaseView*>(node)) return view;
  return nullptr;
}

void onTouch(engine::Widget& sender, const engine::WidgetEvent& event) {
  if (auto* view = viewAbove(sender)) view->onTouch(sender, static_cast<engine::TouchEvent>(event.number));
}

void onClick(engine::Widget& sender, const engine::WidgetEvent&) {
  if (auto* view = viewAbove(sender)) view->onClick(sender);
}

void onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  if (auto* view = viewAbove(sender)) view->onEvent(sender, event);
}

}  // namespace

engine::WidgetHandler StudioNode::handler(Callback kind, const std::string& callbackName) const {
  // Kind and name must both fit: "onTouch" given for a click gets an empty handler.
  if (kind == Callback::touch && callbackName == "onTouch") return ::onTouch;
  if (kind == Callback::click && callbackName == "onClick") return ::onClick;
  if (kind == Callback::event && callbackName == "onEvent") return ::onEvent;
  return {};
}

void StudioNodeReader::install() {
  engine::layouts::registerReader("StudioNodeReader", [] { return std::make_shared<StudioNode>(); });
}
