#include "app/tables.h"

#include "app/title_view.h"
#include "core/scene/scenes.h"
#include "ui/base_scene.h"
#include "ui/studio_node.h"

namespace tables {
namespace {

// A scene that holds this view.
template <class View>
void addScene(int tag) {
  scenes::add(tag, [] { return BaseScene::create(engine::make<View>()); });
}

}  // namespace

void fill() {
  StudioNodeReader::install();
  addScene<TitleView>(kLoginScene);
}

}  // namespace tables
