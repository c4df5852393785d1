/*
 * Builds the nodes of a layout from JSON entries. makeNode looks up a maker by the entry's type,
 * lets it set what is special to that type, then applies what nodes have in common, the widget
 * settings and callbacks, and last the children, which come back to makeNode. The order counts:
 * common values go over what a maker set, and children join a parent that already has its size. An
 * entry that yields no node is left out with its children.
 */
#include "engine/widgets/layout_nodes.h"

#include <string_view>
#include <unordered_map>

#include "engine/particles.h"
#include "engine/scrolling.h"
#include "engine/services/report.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "engine/text_field.h"
#include "engine/widgets.h"
#include "engine/widgets/layout_file.h"

namespace engine {
namespace {

// One number stands for both: 2 gives {2, 2}. In an array the two have separate fallbacks.
Vec2 pair(Json value, Vec2 otherwise) {
  if (value.isNumber()) return {value.number(), value.number()};
  return value.isArray() ? Vec2{value[size_t{0}].number(otherwise.x), value[1].number(otherwise.y)}
                         : otherwise;
}

Size sizeFrom(Json value, Size otherwise = {}) {
  const Vec2 size = pair(value, {otherwise.width, otherwise.height});
  return {size.x, size.y};
}

// Without an array the result is an empty rectangle, which stands for no given middle.
Rect middleFrom(Json slice) {
  if (!slice.isArray()) return {};
  return {slice[size_t{0}].number(), slice[1].number(), slice[2].number(), slice[3].number()};
}

bool isSliced(Json entry) {
  return entry["slice"].isArray() || entry["slice"].boolean();
}

Align alignFrom(Json value) {
  const std::string name = value.text();
  // An unknown or missing name means start.
  return name == "middle" ? Align::middle : name == "end" ? Align::end : Align::start;
}

template <class Picture>
void applyPicture(Picture& picture, Json entry) {
  // Goes before slicing, so that an Image that follows its picture can still take the picture's
  // size.
  if (entry["picture"]) picture.setPicture(entry["picture"].text());
  if (isSliced(entry)) {
    const Rect middle = middleFrom(entry["slice"]);
    // Sprite takes a middle or a switch, Image both at once, so the branch not meant for the type
    // must not be compiled.
    if constexpr (std::is_same_v<Picture, Sprite>) {
      if (middle.width > 0)
        picture.setNineSlice(middle);
      else
        picture.setNineSlice(true);
    } else {
      picture.setNineSlice(true, middle);
    }
  }
  picture.setFlip(entry["flip"][size_t{0}].boolean(), entry["flip"][1].boolean());
  if (entry["grey"].boolean()) picture.setGrey(true);
  if (entry["additive"].boolean()) picture.setBlend(Blend::additive);
}

void applyText(Text& text, Json entry) {
  text.setFont(entry["family"].text());
  text.setFontSize(entry["font"].number(kDefaultFontSize));
  text.setBox(sizeFrom(entry[entry["box"] ? "box" : "size"]));
  text.setAlign(alignFrom(entry["align"]), alignFrom(entry["down"]));
  // The black counts when the given colour is unreadable: an outline of "true" is black.
  if (entry["outline"]) text.setBold(colorFrom(entry["outline"], {0, 0, 0}));
  if (entry["shadow"]) text.setShadow(colorFrom(entry["shadow"], {0, 0, 0}), {1, -1}, 160);
  text.setText(entry["text"].text());
}

void applyPanel(Panel& panel, Json entry) {
  // Keeps the panel's own setting if the entry has none: a DragView clips from its constructor on.
  panel.setClipping(entry["clip"].boolean(panel.isClipping()));
  if (entry["fill"]) panel.setBackground(colorFrom(entry["fill"], {}), entry["fillOpacity"].integer(255));
  if (entry["picture"])
    panel.setBackground(entry["picture"].text(), entry["slice"].boolean(true), middleFrom(entry["slice"]));
}

void applyScrolling(ScrollView& view, Json entry) {
  applyPanel(view, entry);
  view.setDirection(entry["across"].boolean() ? Direction::horizontal : Direction::vertical);
  view.setBounce(entry["bounce"].boolean());
  view.setScrollBar(entry["bar"].boolean());
}

std::shared_ptr<Node> makeSprite(Json entry) {
  auto node = make<Sprite>();
  applyPicture(*node, entry);
  return node;
}

std::shared_ptr<Node> makeImage(Json entry) {
  auto node = make<Image>();
  applyPicture(*node, entry);
  // The size, which applyNode sets later, must also outlast a change of picture at run time.
  if (entry["size"]) node->setFollowsPicture(false);
  return node;
}

std::shared_ptr<Node> makeButton(Json entry) {
  auto node = make<Button>();
  node->setPictures(entry["picture"].text(), entry["pressed"].text(), entry["disabled"].text());
  if (isSliced(entry)) node->setNineSlice(true, middleFrom(entry["slice"]));
  if (entry["size"]) node->setFollowsPicture(false);
  node->setPressScale(entry["pressScale"].number(1));
  // titleText makes the title when first asked, so a button without one gets no child for it.
  if (entry["title"]) {
    node->setTitle(entry["title"].text());
    node->titleText().setFontSize(entry["font"].number(kDefaultFontSize));
    node->titleText().setColor(colorFrom(entry["titleColor"], {}));
    node->titleText().setBold(colorFrom(entry["titleOutline"], kDarkEdge));
  }
  return node;
}

std::shared_ptr<Node> makeText(Json entry) {
  auto node = make<Text>();
  applyText(*node, entry);
  node->setWidest(entry["widest"].number());
  return node;
}

std::shared_ptr<Node> makeNumber(Json entry) {
  const std::string first = entry["first"].text("0");
  auto node = make<NumberLabel>();
  if (entry["picture"])
    node->setPicture(entry["picture"].text(), sizeFrom(entry["cell"]), first.empty() ? '0' : first.front());
  node->setText(entry["text"].text());
  node->setWidest(entry["widest"].number());
  return node;
}

std::shared_ptr<Node> makeField(Json entry) {
  auto node = make<TextField>();
  applyText(*node, entry);
  node->setPlaceholder(entry["placeholder"].text());
  node->setPassword(entry["password"].boolean());
  node->setEnters(entry["enters"].text());
  return node;
}

std::shared_ptr<Node> makePanel(Json entry) {
  auto node = make<Panel>();
  applyPanel(*node, entry);
  return node;
}

std::shared_ptr<Node> makeList(Json entry) {
  auto node = make<List>();
  applyScrolling(*node, entry);
  node->setMargin(entry["margin"].number());
  // List::across gives the numbers their meaning.
  node->setAlignment(entry["alignment"].integer());
  return node;
}

std::shared_ptr<Node> makeScrollView(Json entry) {
  auto node = make<ScrollView>();
  applyScrolling(*node, entry);
  return node;
}

std::shared_ptr<Node> makePages(Json entry) {
  auto node = make<PageView>();
  applyPanel(*node, entry);
  return node;
}

std::shared_ptr<Node> makeSlider(Json entry) {
  auto node = make<Slider>();
  node->setPictures(entry["picture"].text(), entry["ball"].text(), entry["progress"].text());
  node->setNineSlice(isSliced(entry));
  node->setPercentage(entry["value"].integer());
  return node;
}

std::shared_ptr<Node> makeBar(Json entry) {
  auto node = make<LoadingBar>();
  if (entry["picture"]) node->setPicture(entry["picture"].text());
  if (isSliced(entry)) node->setNineSlice(true, middleFrom(entry["slice"]));
  node->setPercentage(entry["value"].number(100));
  node->setFromRight(entry["fromRight"].boolean());
  return node;
}

std::shared_ptr<Node> makeCheckBox(Json entry) {
  auto node = make<CheckBox>();
  node->setPictures(entry["picture"].text(), entry["mark"].text());
  node->setOn(entry["on"].boolean());
  return node;
}

std::shared_ptr<Node> makeFill(Json entry) {
  return make<ColorLayer>(colorFrom(entry["color"], {}), 255);
}

std::shared_ptr<Node> makeClip(Json entry) {
  auto node = make<Clip>();
  // Read here because the node has no size yet: applyNode comes after the maker. A size of 100 by
  // 60 puts the circle's centre at {50, 30}.
  const Size size = sizeFrom(entry["size"]);
  if (const float radius = entry["radius"].number(); radius > 0)
    node->setCircle({size.width / 2, size.height / 2}, radius);
  else
    node->setRectangle();
  return node;
}

std::shared_ptr<Node> makeParticles(Json entry) {
  return make<Particles>(entry["file"].text());
}

std::shared_ptr<Node> makeSkeleton(Json entry) {
  auto node = make<Skeleton>(entry["file"].text());
  // A skeleton that couldn't be made stays null, and makeNode leaves the entry out.
  if (node && entry["play"]) node->play(entry["play"].text());
  return node;
}

std::shared_ptr<Node> makeNested(Json entry) {
  // The nested layout's callbacks are answered by its own reader, not by the outer root. makeNode
  // then applies the outer entry to the nested root, over what its file says. A file that is
  // already being made gives null, which breaks the circle.
  return layouts::load(entry["file"].text());
}

constexpr int kDeepest = 100;  // nodes within each other

using Maker = std::shared_ptr<Node> (*)(Json);

const std::unordered_map<std::string_view, Maker>& makers() {
  // Made once and not destroyed, so that it can still be used while the program ends. The keys are
  // views of literals, which last as long.
  static const auto& all = *new std::unordered_map<std::string_view, Maker>{
      {"node", [](Json) { return make<Node>(); }},
      {"sprite", makeSprite},
      {"image", makeImage},
      {"button", makeButton},
      {"text", makeText},
      {"number", makeNumber},
      {"field", makeField},
      {"panel", makePanel},
      {"list", makeList},
      {"scroll", makeScrollView},
      {"pages", makePages},
      {"slider", makeSlider},
      {"bar", makeBar},
      {"check", makeCheckBox},
      {"fill", makeFill},
      {"clip", makeClip},
      {"layout", makeNested},
      {"particles", makeParticles},
      {"skeleton", makeSkeleton},
  };
  return all;
}

void applyWidget(Widget& widget, Json entry, const LayoutRoot* root) {
  widget.setSwallowing(entry["swallows"].boolean(true));
  widget.setEnabled(entry["enabled"].boolean(true));
  const bool hasCallback = entry["touch"].isText() || entry["click"].isText();
  // A named callback makes a widget touchable, and one that is so from its constructor, such as a
  // button, stays so; the entry's own word goes over both.
  widget.setTouchable(entry["touchable"].boolean(widget.isTouchable() || hasCallback));
  // Without a reader nobody can answer a name, so the handlers are left alone.
  if (!root) return;
  const auto handler = [&](const char* member, LayoutRoot::Callback kind) {
    const std::string name = entry[member].text();
    if (!name.empty()) widget.setCallbackName(name);
    return name.empty() ? WidgetHandler() : root->handler(kind, name);
  };
  widget.onTouch(handler("touch", LayoutRoot::Callback::touch));
  widget.onClick(handler("click", LayoutRoot::Callback::click));
  widget.onEvent(handler("event", LayoutRoot::Callback::event));
}

}  // namespace

// Runs after the maker and, for a nested layout, a second time with the outer entry. Anchor, size,
// opacity and colour stay as they are if the entry has none; position, scale, rotation, skew,
// visibility and z go to their defaults, so the outer entry replaces a nested root's own values
// for these.
void applyNode(Node& node, Json entry) {
  node.setName(entry["name"].text());
  node.setTag(entry["tag"].integer(Node::kNoTag));
  node.setAnchor(pair(entry["anchor"], node.anchor()));
  if (entry["size"]) node.setSize(sizeFrom(entry["size"], node.size()));
  node.setPosition(pair(entry["at"], {}));
  if (entry["part"]) node.setPositionPart(pair(entry["part"], {}));
  const Vec2 scale = pair(entry["scale"], {1, 1});
  node.setScale(scale.x, scale.y);
  node.setRotation(entry["rotation"].number());
  node.setSkew(pair(entry["skew"], {}));
  node.setOpacity(entry["opacity"].integer(node.opacity()));
  node.setColor(colorFrom(entry["color"], node.color()));
  node.setVisible(entry["visible"].boolean(true));
  node.setZ(entry["z"].integer());
  node.setPassesOpacity(true);
  node.setPassesColor(true);
}

std::shared_ptr<Node> makeNode(Json entry, const LayoutRoot* root) {
  const std::string type = entry["type"].text("node");
  const auto maker = makers().find(type);
  if (maker == makers().end()) {
    report("layout: no nodes of type " + type);
    return nullptr;
  }
  const auto node = maker->second(entry);
  if (!node) return nullptr;
  applyNode(*node, entry);
  if (auto* widget = dynamic_cast<Widget*>(node.get())) applyWidget(*widget, entry, root);
  // Counts on through nested layouts, whose nodes are made while those around them are still
  // adding children. As it is one plain number, nodes must be made on one thread.
  static int depth = 0;  // every walk through a tree goes as deep
  // Past the limit a node is still made but gets no children: the 101st level is the last.
  if (++depth <= kDeepest) addChildren(*node, entry, root);
  --depth;
  return node;
}

void addChildren(Node& parent, Json entry, const LayoutRoot* root) {
  const Json children = entry["children"];
  auto* list = dynamic_cast<List*>(&parent);
  auto* pages = dynamic_cast<PageView*>(&parent);
  // A List is also a ScrollView, so view is set for it too. The list must be asked first below, or
  // its items would land in the inner node without being listed.
  auto* view = dynamic_cast<ScrollView*>(&parent);
  if (view && entry["inner"]) view->setInnerSize(sizeFrom(entry["inner"]));
  for (size_t i = 0; i < children.size(); ++i) {
    auto child = makeNode(children[i], root);
    if (!child) continue;
    if (list)
      list->push(std::move(child));
    else if (pages)
      pages->push(std::move(child));
    else if (view)
      view->inner().add(std::move(child));
    else
      parent.add(std::move(child));
  }
  // The start depends on the inner size, so this waits for the children.
  if (list || view) view->jumpToStart();
}

}  // namespace engine
