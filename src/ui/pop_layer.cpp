/*
 * Keeps a stack of pop-ups on a black layer that starts out transparent. Adding one to others, or
 * removing one while others stay, leads to a new choice of what is visible, and the darkness goes
 * when the last pop-up goes or is about to.
 */
#include "ui/pop_layer.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "ui/base_view.h"

namespace {

constexpr engine::Color kBlack{0, 0, 0};
constexpr engine::Size kSize{1184, 666};  // wider than the design area
constexpr int kDim = 150;

bool isLeaving(const std::shared_ptr<engine::Node>& pop) {
  return pop->hasAction(PopLayer::kLeaving);
}

// Only a BaseView can count as empty; any other node covers those below it.
bool isEmpty(const engine::Node& pop) {
  const auto* const view = dynamic_cast<const BaseView*>(&pop);
  return view && view->isEmpty();
}

}  // namespace

std::shared_ptr<PopLayer> PopLayer::create() {
  return engine::make<PopLayer>();
}

bool PopLayer::init() {
  return ColorLayer::init(kBlack, 0, kSize);
}

void PopLayer::addChild(std::shared_ptr<engine::Node> node, bool dim, int opacity) {
  add(std::move(node));
  if (dim)
    run(engine::act::together({engine::act::tintTo(0.5, kBlack), engine::act::fadeTo(0.5, kDim)}));
  else if (opacity > 0)
    setOpacity(opacity);
  if (children().size() > 1) showTopmost();
}

void PopLayer::beforeRemoveChild() {
  // Those already on their way out don't count, but the one about to leave still does, hence 1 and
  // not 0.
  if (std::ranges::count_if(children(), std::not_fn(isLeaving)) <= 1) brighten();
}

void PopLayer::removeChild(engine::Node& child) {
  ColorLayer::removeChild(child);
  if (children().empty())
    brighten();
  else
    showTopmost();
}

void PopLayer::brighten() {
  // A fade that is still running would darken the layer again after this.
  stopActions();
  setOpacity(0);
}

void PopLayer::showTopmost() {
  auto pops = childrenNow();
  std::ranges::reverse(pops);  // the topmost first
  // From the top, a leaving one, an empty one and two filled ones come out as hidden, shown,
  // shown, hidden.
  bool isCovered = false;
  for (const auto& pop : pops) {
    const bool isHere = !isLeaving(pop);
    pop->setVisible(isHere && !isCovered);
    isCovered = isCovered || (isHere && !isEmpty(*pop));
  }
}
