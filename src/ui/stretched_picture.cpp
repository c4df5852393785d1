/*
 * Makes an image that stretches in nine slices, so its corners keep their form when the size
 * changes.
 */
#include "ui/stretched_picture.h"

#include "core/resource_mgr.h"

std::shared_ptr<engine::Image> stretchedPicture(const std::string& picture, engine::Size size) {
  auto image = std::make_shared<engine::Image>();
  image->setPicture(ResourceMgr::getInstance().getTexSprName(picture));
  image->setNineSlice(true);
  image->setSize(size);
  return image;
}
