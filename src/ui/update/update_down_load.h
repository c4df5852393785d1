// Brings one group of resources up to date before a scene that needs it is built. The scene's view owns it
// and shows its progress on the loading layer:
//
//   updater_ = std::make_unique<UpdateDownLoad>(kDragonRes, layer);
//   updater_->endCallback = [this] { updateEnd(); };
//   updater_->checkUpdate();
#pragma once

#include "ui/update/file_update.h"

class UpdateDownLoad : public FileUpdate {
 public:
  using FileUpdate::FileUpdate;

  // The group is up to date. Not called when the player leaves instead.
  std::function<void()> endCallback;

  void checkUpdate();
  std::string getUrlToUpdate() const;

 private:
  void updateResponse(const engine::HttpReply& reply);
  void onResponseFail(int code);
  void handleResultDoc(const engine::Json& reply);
  void handleUnwanted();
  void checkAgainOrLeave(const char* question);
  void sceneSwitch();
  void updateEnd();

  void postDownState(const std::string& name, std::int64_t resLens, std::int64_t tmpResLens,
                     const char* state, int statusCode);
  void reportFile(const std::string& name, const char* state, int statusCode) override;
  void onWrongDigest(const std::string& name) override;
  void onDownLoadFailed(const char* question) override { checkAgainOrLeave(question); }
  std::vector<stResVersion> versions() const override;
  // Its digest was right: what is left to go wrong is most likely the disk.
  void onUncompressFailed() override { checkAgainOrLeave("UPDATE_DISK_FULL"); }
  void uncompressEnd() override { updateEnd(); }

  int failedChecks_ = 0;  // the player is asked when no host has answered
};
