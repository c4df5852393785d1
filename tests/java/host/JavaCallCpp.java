package host;

// The calls into the game.
public final class JavaCallCpp {
  static native void exitGame();
  static native void payEntryCb(int result, int userId, int amount, int chargeId, int payPoint, int entrance,
                                int serverId);
  static native void onSwitchToLogin();
  static native void onThirdLoginBndCallback(String account, String info);
  static native void onThirdLoginCallback(int succeeded);
  static native void insertUser(String name, int userId, String digest);
  static native void insertUserHeader(String name, int userId, String digest);
  static native int getUserIdFromCpp();
  static native int setGoldNum(int gold);
  static native int setMusicState(int state);
  static native void exitGameCpp();
  static native void appEnterBack();
  static native void appEnterFore();
}
