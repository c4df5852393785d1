// The Java host around the game and how both call each other: device and channel, payments, outside logins,
// sharing, the application itself.
#pragma once

#include <string>

#include "core/host/host_bridge.h"
#include "core/signal.h"
#include "net/transport/fish_msg.h"

// Into the host. Where it has no such method, the answer is the one that stands here. Main thread only.
class CppCallJava {
 public:
  // These give their last answer again when there is no new one.
  static std::string getDeviceID() { return keptText("getDeviceID"); }
  static std::string getPhoneIMEI() { return keptText("getPhoneIMEI"); }
  static std::string getImsi() { return keptText("getPhoneIMSI"); }
  static std::string getChargeVer() { return keptTextAfterLetter("getChargeVer"); }
  static std::string getVtname() { return keptText("getVtname"); }  // channel
  static std::string getVtid() { return keptText("getVtid"); }      // its number
  static std::string getSvid() { return keptText("getSvid"); }      // sub-channel
  static std::string getVersionName() { return keptText("getVersionName"); }
  static std::string getPackageName() { return keptText("getPackageName"); }
  static int getEdition();
  static int getUiTag();  // selects the hall's layout

  static std::string getSDPath() { return text("getSDPath"); }  // a folder that outlives the installation
  static std::string getPlatfomVersion() { return text("getPlatformVer"); }
  static std::string getAppPramas() { return text("getAppPramas"); }  // for every query of the web service

  static int getVersionCode() { return number("getVersionCode", 1); }
  static int getVersionCodeApk() { return number("getVersionCode", 1); }
  static int getConnectState() { return number("getConnectState", 1); }  // kind of network
  static int isGameForThird() { return number("isGameForThird"); }
  static int isGameForThirdParty() { return number("isGameForThirdParty"); }  // see UserData::interfaceWord
  static bool isHaveWXShare() { return number("isHaveWXShare") != 0; }
  static int getWXVersion() { return number("getWXVersion"); }
  static int isTencentLogin() { return number("isTencentLogin"); }
  static int isNeedThirdAccountLogin() { return number("isNeedThirdAccountLogin"); }
  static bool isSDExist() { return number("isSDExist") != 0; }
  static int isHasBindSdk() { return number("isHasBindSdk"); }

  static void exitGame() { call("exitGame"); }
  static void exitGameForThird() { call("exitGameForThird"); }  // through the outside platform
  static void reStartPkg() { call("reStartPkg"); }              // after an update
  static void install(const std::string& path) { call("install", {path}); }
  static void copyToClipboard(const std::string& text) { call("copyToClipboard", {text}); }
  static void openBrowser(const std::string& url) { call("openBrowser", {url}); }
  static void callWXChatOrFriend(int target, const std::string& a, const std::string& b,
                                 const std::string& c) {
    call("callWXChatOrFriend", {target, a, b, c});
  }
  static void saveBreakPoint(int mark);  // how far start-up and login have come; the settings keep it too

  // Logins by others. What comes of them arrives through JavaCallCpp.
  static void loginForBnd() { call("loginForBnd"); }
  static void qqLogin() { call("qqLogin"); }
  static void wxLogin() { call("wxLogin"); }
  static void thirdAccountLogin() { call("thirdAccountLogin"); }
  static void thirdAccountSwitch() { call("loginSwitch"); }
  static void openYsdkVip() { call("openYsdkVip"); }

  // The payment screen. Its result comes as a message of kind payment.
  static void PayEntryJNI(int userId, int amount, int chargeId, int payPoint, int entrance, int serverId) {
    call("pay", {userId, amount, chargeId, payPoint, entrance, serverId});
  }
  static int startThirdCharge();  // the host's own shop; 1

 private:
  static std::string keptText(const char* method);
  static std::string keptTextAfterLetter(const char* method);  // which tells what kind of text it is
  static std::string text(const char* method) { return hostBridge().text(method).value_or(""); }
  static int number(const char* method, int whenMissing = 0) {
    return hostBridge().number(method).value_or(whenMissing);
  }
  static void call(const char* method, const HostBridge::Arguments& arguments = {}) {
    hostBridge().call(method, arguments);
  }
};

// Out of the host, on any thread. What changes accounts, player state or scenes is done on the main thread,
// in order of arrival.
class JavaCallCpp {
 public:
  static void exitGame();
  static void payEntryCb(const PaymentResult& result);  // returns when what was paid is noted on the disk
  static void onSwitchToLogin();
  static void onThirdLoginBndCallback(const std::string& account, const std::string& info);
  static void onThirdLoginCallback(int succeeded);
  static void insertUser(const std::string& name, int userId, const std::string& digestHex);
  static void insertUserHeader(const std::string& name, int userId, const std::string& digestHex);
};

// What the host wants of those above the core. Main thread.
struct HostSignals {
  Signal<> exitWanted;       // the marks of the end are stored already
  Signal<> accountsBrought;  // by an outside login: the login scene shows the current account anew
};
HostSignals& hostSignals();
