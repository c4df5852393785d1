package host;

import java.util.List;

// Loads the game into a Java host and lets both sides call each other.
public final class BridgeTest {
  // What the game got for each question, and what it knows after a frame (probe.cpp).
  static native String askHost();
  static native void callHost();
  static native String knownAfterFrame();

  static boolean failed = false;

  static void expect(Object expected, Object actual) {
    if (expected.equals(actual)) return;
    failed = true;
    System.err.println("expected: " + expected + "\n     got: " + actual);
  }

  static void hostAnswers() {
    expect("device 鱼🐟|imei|imsi|3|channel|12|34|1.2|a.b|||&a=b|5|6|"
           + "7|7|8|9|10|1|0|13|14|1|16|no such method|on another thread 7", askHost());
  }

  static void hostIsCalled() {
    callHost();
    expect(List.of("exitGame", "exitGameForThird", "reStartPkg", "install /a b", "copyToClipboard 鱼🐟",
                   "openBrowser https://a.b/?c=d", "callWXChatOrFriend 1xyz", "saveBreakPoint 37",
                   "loginForBnd", "qqLogin", "wxLogin", "thirdAccountLogin", "loginSwitch", "openYsdkVip",
                   "pay [1, 2, 3, 4, 5, 6]"), CppCallJava.calls);
  }

  static void gameIsCalled() {
    JavaCallCpp.insertUser("鱼🐟", 1, "0a");
    JavaCallCpp.insertUserHeader("bob", 2, null);
    JavaCallCpp.onThirdLoginBndCallback("account", "");
    JavaCallCpp.onSwitchToLogin();
    JavaCallCpp.payEntryCb(1, 7, 600, -5, 3, 501, 0);
    JavaCallCpp.onThirdLoginCallback(1);
    JavaCallCpp.exitGame();
    JavaCallCpp.exitGameCpp();
    JavaCallCpp.appEnterBack();
    JavaCallCpp.appEnterFore();
    expect(List.of(0, 1, 1), List.of(JavaCallCpp.getUserIdFromCpp(), JavaCallCpp.setGoldNum(5),
                                     JavaCallCpp.setMusicState(0)));
    expect("accounts: bob 鱼🐟|bound: account|messages: 1 7 600 -5 3 501 0 event 2 event 1|accounts brought|exit",
           knownAfterFrame());
  }

  public static void main(String[] arguments) {
    System.load(arguments[0]);
    hostAnswers();
    hostIsCalled();
    gameIsCalled();
    System.exit(failed ? 1 : 0);
  }
}
