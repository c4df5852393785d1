// Nodes by their path below another one ("window/title"). A layout may lack any of them, or be missing
// itself: then nothing happens.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/node.h"

namespace engine {

inline Node* find(const Node* root, std::string_view path) {
  return root ? root->find(path) : nullptr;
}
template <class T>
T* find(const Node* root, std::string_view path) {
  return dynamic_cast<T*>(find(root, path));
}

// On texts and number labels.
void setText(Node* root, std::string_view path, const std::string& text);
// `sign` stands before it: "/" in many digit strips is the multiplication sign.
void setNumber(Node* root, std::string_view path, int64_t number, std::string_view sign = "");
void setVisible(Node* root, std::string_view path, bool visible);
void setEnabled(Node* root, std::string_view path, bool on);    // off: looks so, and takes no touch
void setTouchable(Node* root, std::string_view path, bool on);  // off: touches go through

}  // namespace engine
