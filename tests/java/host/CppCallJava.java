package host;

import java.util.ArrayList;
import java.util.List;

// The calls that the game makes. Each answers something that can be told from the others.
public final class CppCallJava {
  static final List<String> calls = new ArrayList<>();

  static String getDeviceID() { return "device 鱼🐟"; }
  static String getPhoneIMEI() { return "imei"; }
  static String getPhoneIMSI() { return "imsi"; }
  static String getChargeVer() { return "V3"; }
  static String getVtname() { return "channel"; }
  static String getVtid() { return "12"; }
  static String getSvid() { return "34"; }
  static String getVersionName() { return "1.2"; }
  static String getPackageName() { return "a.b"; }
  static String getSDPath() { return ""; }
  static String getPlatformVer() { return null; }
  static String getAppPramas() { return "&a=b"; }
  static String getEdition() { return "E5"; }
  static String getUiTag() { return "T6"; }

  static int getVersionCode() { return 7; }
  static int getConnectState() { return 8; }
  static int isGameForThird() { return 9; }
  static int isGameForThirdParty() { return 10; }
  static int isHaveWXShare() { return 11; }
  static int getWXVersion() { throw new IllegalStateException("no such program"); }
  static int isTencentLogin() { return 13; }
  static int isNeedThirdAccountLogin() { return 14; }
  static int isSDExist() { return 15; }
  static int isHasBindSdk() { return 16; }

  static void exitGame() { calls.add("exitGame"); }
  static void exitGameForThird() { calls.add("exitGameForThird"); }
  static void loginForBnd() { calls.add("loginForBnd"); }
  static void qqLogin() { calls.add("qqLogin"); }
  static void wxLogin() { calls.add("wxLogin"); }
  static void thirdAccountLogin() { calls.add("thirdAccountLogin"); }
  static void loginSwitch() { calls.add("loginSwitch"); }
  static void openYsdkVip() { calls.add("openYsdkVip"); }
  static void reStartPkg() { calls.add("reStartPkg"); }
  static void install(String path) { calls.add("install " + path); }
  static void copyToClipboard(String text) { calls.add("copyToClipboard " + text); }
  static void openBrowser(String url) { calls.add("openBrowser " + url); }
  static void callWXChatOrFriend(int target, String a, String b, String c) {
    calls.add("callWXChatOrFriend " + target + a + b + c);
  }
  static void saveBreakPoint(int mark) { calls.add("saveBreakPoint " + mark); }
  static void pay(int userId, int amount, int chargeId, int payPoint, int entrance, int serverId) {
    calls.add("pay " + List.of(userId, amount, chargeId, payPoint, entrance, serverId));
  }
}
