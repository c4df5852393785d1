/*
 * Loads a layout, centres it and hands it to the owning view to show. Only a weak pointer to it
 * stays here, so the dialog lives as long as others hold it, and node() checks each time that it
 * still hangs in the tree.
 */
#include "ui/kit/sub_dialog.h"

#include "core/resource_mgr.h"
#include "engine/layout.h"
#include "engine/touch.h"
#include "ui/base_view.h"

namespace {

// One that shows nothing has no button to close it by.
engine::TouchListener closingIfEmpty(engine::Node& dialog) {
  // Judged once, at opening: children added later do not take the closing tap away.
  if (!dialog.children().empty()) return {};
  return {.began = [](const engine::Touch&) { return true; },
          .ended = [&dialog](const engine::Touch&) { BaseView::runPopOutAction(dialog); }};
}

}  // namespace

std::shared_ptr<engine::Node> centredLayout(const std::string& file) {
  auto layout = engine::layouts::load(ResourceMgr::getInstance().getCsbName(file));
  if (layout) {
    layout->setAnchor(0.5f, 0.5f);
    layout->setPosition(engine::kDesign.width / 2, engine::kDesign.height / 2);
  }
  return layout;
}

engine::Node* SubDialog::open(const std::string& file, const windows::Look& look) {
  const auto dialog = centredLayout(file);
  if (!dialog) return close(), nullptr;
  const auto before = node_.lock();
  engine::blockTouches(*dialog, closingIfEmpty(*dialog));
  if (look.level == windows::Level::underLoading)
    owner_.showUnderLoadPop(dialog, look.popIn, look.dim, look.opacity);
  else
    owner_.showPop(dialog, look.popIn, look.dim, look.opacity);
  if (before) before->removeSelf();  // last, so that the view behind stays dark
  node_ = dialog;
  return dialog.get();
}

void SubDialog::close() {
  if (engine::Node* dialog = node()) BaseView::runPopOutAction(*dialog);
  // Forgotten at once, so isOpen() is already false while the closing action runs.
  node_.reset();
}

engine::Node* SubDialog::node() const {
  const auto dialog = node_.lock();
  return dialog && dialog->parent() ? dialog.get() : nullptr;
}
