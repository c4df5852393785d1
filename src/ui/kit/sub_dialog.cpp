#include "ui/kit/sub_dialog.h"

#include "core/resource_mgr.h"
#include "engine/layout.h"
#include "engine/touch.h"
#include "ui/base_view.h"

namespace {

std::shared_ptr<engine::Node> load(const std::string& file) {
  auto layout = engine::layouts::load(file);
  if (layout) {
    layout->setAnchor(0.5f, 0.5f);
    layout->setPosition(engine::kDesign.width / 2, engine::kDesign.height / 2);
  }
  return layout;
}

// One that shows nothing has no button to close it by.
engine::TouchListener closingIfEmpty(engine::Node& dialog) {
  if (!dialog.children().empty()) return {};
  return {.began = [](const engine::Touch&) { return true; },
          .ended = [&dialog](const engine::Touch&) { BaseView::runPopOutAction(dialog); }};
}

}  // namespace

std::shared_ptr<engine::Node> centredLayout(int resourceId) {
  return load(ResourceMgr::getInstance().getResCsbName(resourceId));
}

std::shared_ptr<engine::Node> centredLayout(const std::string& file) {
  return load(ResourceMgr::getInstance().getCsbName(file));
}

engine::Node* SubDialog::open(int resourceId, const windows::Look& look) {
  return show(centredLayout(resourceId), look);
}

engine::Node* SubDialog::open(const std::string& file, const windows::Look& look) {
  return show(centredLayout(file), look);
}

engine::Node* SubDialog::show(const std::shared_ptr<engine::Node>& dialog, const windows::Look& look) {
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
  node_.reset();
}

engine::Node* SubDialog::node() const {
  const auto dialog = node_.lock();
  return dialog && dialog->parent() ? dialog.get() : nullptr;
}
