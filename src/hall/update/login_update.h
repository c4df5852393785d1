// The update step of the first start: a new package or new resources, before the login screen is built.
// Whatever goes wrong, the player gets there, unless the update is required.
#pragma once

#include "ui/update/file_update.h"

class LoginUpdate : public FileUpdate {
 public:
  // `lastGameState` is what "GANE_STATE_CODE" held when the game started. `ended` builds the login screen;
  // the tables are loaded by then.
  LoginUpdate(LoadingLayer& layer, unsigned userId, int lastGameState, std::function<void()> ended);

  void startUpdate();
  int onProgress();  // 100: no update runs

 private:
  struct Offer {
    bool package = false;   // a new package, not resources
    bool optional = false;  // the player may go on without
    int restart = 0;        // bits of "restartpkg"
    std::string text;       // shown before the download; may be empty
  };

  void removeDownPath(bool isPackageNewer = false);
  void updateResponse(const engine::HttpReply& reply);
  void checkFailed(int mark, const char* state, int statusCode);
  void checkAgain();
  void handleResultDoc(const engine::Json& reply);
  void parseHttpDataForNotice(const engine::Json& reply);
  void parseHttpDataForScreen(const engine::Json& reply);
  bool tookTooLong(const engine::Json& reply);
  void parseHttpDataAndProcess(const engine::Json& reply);
  void procStartDownloadAndTips();
  void offerPackage();
  void startDownload();
  void skip();
  void uncomposeEnd();
  void finish();
  bool hasRestarted() const;  // for these very files
  void restartOnce();

  // Times in milliseconds and seconds.
  void postDownState(const std::string& name, std::int64_t resLens, std::int64_t tmpResLens,
                     const char* state, int statusCode, std::int64_t httpUseTime = 0,
                     int maxCheckVerTime = 0);
  void reportFile(const std::string& name, const char* state, int statusCode = 0) override;
  void onWrongDigest(const std::string& name) override;
  void onDownLoadFailed(const char* question) override;
  void downLoadEnd() override;
  std::vector<stResVersion> versions() const override;
  void onUncompressFailed() override;
  void uncompressEnd() override;

  const unsigned userId_;
  const int lastGameState_;
  const std::function<void()> ended_;
  const bool failedBefore_;  // the last time that there was something to unpack
  int checks_ = 0, failedChecks_ = 0;
  bool updating_ = false;
  Offer offer_;
  std::int64_t sentAt_ = 0, checkTime_ = 0;  // microseconds
  int maxCheckTime_ = 0;                     // seconds; 0: as long as it takes
};
