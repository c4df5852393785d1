// Brings the files of an update onto the device: reads their list, keeps what is there already, downloads the
// rest one by one, then unpacks them (ui/update/downloads.h), and reports every step.
// What an update offers and how it ends is up to the classes below it.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/res_versions.h"
#include "engine/http.h"
#include "engine/json.h"
#include "engine/owner.h"
#include "ui/pop_tips.h"
#include "ui/update/downloads.h"

class LoadingLayer;

struct stResInfo {
  enum Type { kPackage = 0, kLibrary = 1, kResources = 2, kCommonResources = 3 };

  std::string md5;  // 32 lower-case hex digits; anything else matches no file
  int version = 0;  // of the resources once this file is installed
  int type = kPackage;
  bool downloaded = false;  // it is there and has the right digest
  bool continued = false;   // its download began with the part that an earlier one has left
  bool unpacked = false;
  std::string path;
  std::string size = "0";  // as the web service writes it
  std::int64_t received = 0, expected = 0;
};

class FileUpdate : public engine::Owner {
 public:
  FileUpdate(int resGroup, LoadingLayer& layer);  // a ResModule

  // 0 to 99, and shows on the loading layer what is being downloaded.
  int getPrecent();

 protected:
  using Answer = std::function<void()>;

  // The list, in place of the old one. False when a file would land on one of the game's own or outside the
  // game's folder; then there is no list.
  bool onParseResultDoc(const engine::Json& reply);
  bool checkMD5Valid(stResInfo& file) const;  // marks what is there and right

  void downLoadOne();  // the next file that is not there yet; after the last one `downLoadEnd`
  void startUncompressFile();

  void setLoadDesc(const std::string& text);
  void showDowningTips(std::int64_t received, std::int64_t expected, int index, int count);
  // A question on the loading layer. Where it cannot be shown, it counts as refused.
  void ask(const std::string& text, PopTips::BtnType buttons, Answer confirmed, Answer refused = {});

  // The steps that each update takes in its own way.
  virtual void reportFile(const std::string& name, const char* state, int statusCode = 0) = 0;
  virtual void onWrongDigest(const std::string& name) = 0;  // of a downloaded file; it is deleted
  virtual void onDownLoadFailed(const char* question) = 0;  // the text that asks whether to try again
  virtual void downLoadEnd() { startUncompressFile(); }
  virtual std::vector<stResVersion> versions() const = 0;  // that are there with the last file
  virtual void onUncompressFailed() = 0;                   // the file is deleted
  virtual void uncompressEnd() = 0;

  const int resGroup_;
  std::string baseAddress_;
  std::map<std::string, stResInfo> files_;  // by name, and handled in this order

 private:
  void reDownLoadTask(const std::string& name, stResInfo& file);
  void onProcDownTaskSucc(const std::string& name);
  void onProcDownTaskFail(const std::string& name, const engine::DownloadFailure& failure);
  void uncompressOne();
  void uncompressFile(const std::string& name, const stResInfo& file);
  void uncompressResult(const std::string& name, bool ok);
  void removeOlderArchives();

  std::weak_ptr<LoadingLayer> layer_;
  std::shared_ptr<downloads::NewFiles> newFiles_;  // a file that is being unpacked holds them, too
};
