#include "core/resource_mgr.h"

#include <iterator>

#include "core/forgotten.h"
#include "core/format.h"
#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/resource_names.h"
#include "core/tables/fish_data.h"
#include "core/web_request.h"
#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/layout.h"
#include "engine/picture.h"

namespace {

constexpr const char* kUsing = "resource_using";
constexpr const char* kUnreadable = "resource_exit_butnull";  // the file is there, but no picture
constexpr size_t kMostMissing = 300;                          // in one scene

bool isFileName(const std::string& name) {
  return name.find('.') != std::string::npos;
}

// Names may come from downloaded tables.
bool isPlain(const std::string& name) {
  constexpr char kPlain[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-.";
  return !name.empty() && name.find_first_not_of(kPlain) == std::string::npos;
}

}  // namespace

ResourceMgr& ResourceMgr::getInstance() {
  return engine::lasting<ResourceMgr>();
}

void ResourceMgr::purgeCachedData() {
  ResourceMgr& resources = getInstance();
  resources.reported_.clear();
  resources.lastFailureId_ = 0;
  resources.failed_ = false;
}

const char* ResourceMgr::getResNameById(int id) {
  return id >= 0 && id < std::ssize(kResourceNames) ? kResourceNames[id] : "null";
}

std::string ResourceMgr::getResPicName(int id) {
  if (id >= 0 && id < std::ssize(kResourceNames)) return getTexSprName(kResourceNames[id]);
  return replaced(kUsing, id, getResNameById(id), kDefaultPicture);
}

std::string ResourceMgr::getTexSprName(const std::string& name) {
  if (!isFileName(name)) return replaced(kUsing, 0, name, kDefaultPicture);
  if (engine::pictures::sheetFrame(name)) return name;
  if (!engine::files::exists(name)) return replaced(kUsing, 0, name, kDefaultPicture);
  const auto picture = engine::pictures::picture(name);
  return picture ? picture->name() : replaced(kUnreadable, 0, name, kDefaultPicture);
}

std::string ResourceMgr::getResCsbName(int id) {
  if (id >= 0 && id < std::ssize(kResourceNames)) return getCsbName(kResourceNames[id]);
  return replaced(kUsing, id, getResNameById(id), kDefaultLayout);
}

std::string ResourceMgr::getCsbName(const std::string& name) {
  if (!isFileName(name)) return replaced(kUsing, 0, name, kDefaultLayout);
  const std::string current = UserData::getInstance().getResName(name, kHallRes);
  if (current != name && engine::layouts::exists(current)) return current;
  return engine::files::exists(name) ? name : replaced(kUsing, 0, name, kDefaultLayout);
}

std::string ResourceMgr::replaced(const char* kind, int id, const std::string& name, int otherwise) {
  procResException(kind, id, name);
  return kResourceNames[otherwise];
}

void ResourceMgr::procResException(const std::string& kind, int id, const std::string& name) {
  lastFailureId_ = id;
  if (isPlain(name) && !engine::files::exists(name))
    tellForgotten("the file " + name, "pack, add its sheet first, or ask for it by its right name");
  if (kind == kUsing) {
    if (reported_.insert(name).second) postResException(kind, id, name);
    if (reported_.size() <= kMostMissing) return;
  }
  failed_ = true;
  exhausted();
}

void ResourceMgr::postResException(const std::string& kind, int id, const std::string& name) {
  if (id < 0) return;
  const FishData& data = FishData::getInstance();
  const std::string address = data.getUrlByKey("URL_POSTDOWN", data.getAppConfig("test").integer());
  web::report(
      address, "POST_RES_STATE",
      formatText("versionCode=%d&Platfom=%s&Userid=%d&tag=ResException&ResState=%s&ResId=%d&ResName=%s",
                 CppCallJava::getVersionCode(), "android", UserData::getInstance().userId, kind, id, name));
}
