/*
 * Changes a node found by its path below a root, so that callers need no pointer to it. A path
 * that finds nothing, or a node of a type that does not fit, is passed over.
 */
#include "engine/named_nodes.h"

#include "engine/text.h"

namespace engine {

void setText(Node* root, std::string_view path, const std::string& text) {
  Node* node = find(root, path);
  if (auto* label = dynamic_cast<Text*>(node)) label->setText(text);
  if (auto* number = dynamic_cast<NumberLabel*>(node)) number->setText(text);
}

// Sign "+" and 5 give "+5"; a negative number still brings its own minus after the sign.
void setNumber(Node* root, std::string_view path, int64_t number, std::string_view sign) {
  setText(root, path, std::string(sign) + std::to_string(number));
}

void setVisible(Node* root, std::string_view path, bool visible) {
  if (Node* node = find(root, path)) node->setVisible(visible);
}

void setEnabled(Node* root, std::string_view path, bool on) {
  if (auto* widget = find<Widget>(root, path)) widget->setEnabled(on);
}

void setTouchable(Node* root, std::string_view path, bool on) {
  if (auto* widget = find<Widget>(root, path)) widget->setTouchable(on);
}

}  // namespace engine
