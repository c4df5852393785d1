#include "ui/stretched_picture.h"

#include "core/resource_mgr.h"

std::shared_ptr<engine::Image> stretchedPicture(int resourceId, engine::Size size) {
  auto image = std::make_shared<engine::Image>();
  image->setPicture(ResourceMgr::getInstance().getResPicName(resourceId));
  image->setNineSlice(true);
  image->setSize(size);
  return image;
}
