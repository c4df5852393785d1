// The game's side of BridgeTest.java.
#include <jni.h>

#include <thread>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "net/transport/msg_pool.h"
#include "net/transport/msg_queue.h"
#include "tests/stage/stepped_stage.h"

namespace {

// Built at the first call and shared by the later ones from Java. It is never deleted, so no
// destructor of it runs while the process is ending.
engine::testing::Stage& stage() {
  static auto& stage = *new engine::testing::Stage;
  return stage;
}

// The first text is known by its address and not by an empty result, so empty texts keep their
// place: "", "b" becomes "|b", and an answer can be found by its position.
std::string joined(const std::vector<std::string>& texts) {
  std::string all;
  for (const std::string& text : texts) all += (&text == &texts.front() ? "" : "|") + text;
  return all;
}

// Goes through a byte array and the constructor of String, because NewStringUTF expects Java's
// modified UTF-8, in which a character like 🐟 is written differently. The name of the encoding is
// plain ASCII and can go that way.
jstring toJava(JNIEnv* env, const std::string& text) {
  const jbyteArray bytes = env->NewByteArray(static_cast<jsize>(text.size()));
  env->SetByteArrayRegion(bytes, 0, static_cast<jsize>(text.size()),
                          reinterpret_cast<const jbyte*>(text.data()));
  const jclass type = env->FindClass("java/lang/String");
  const jmethodID make = env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
  return static_cast<jstring>(env->NewObject(type, make, bytes, env->NewStringUTF("utf-8")));
}

// Empties the queue, until -1 says that nothing is left; a second call right after it gives just
// "messages:". A payment adds its seven numbers in the order of the list, anything else the number
// of its event.
std::string messages() {
  std::string all = "messages:";
  for (int index; (index = MsgQueue::getInstance().get_RecvQue()) != -1;) {
    const HeldMsg msg(index);
    const PaymentResult& paid = msg->payment;
    if (msg->kind == MsgKind::payment)
      for (const int value : {paid.result, paid.userId, paid.amount, paid.chargeId, paid.payPoint,
                              paid.entrance, paid.serverId})
        all += " " + std::to_string(value);
    else
      all += " event " + std::to_string(static_cast<int>(msg->event));
  }
  return all;
}

}  // namespace

extern "C" JNIEXPORT jstring JNICALL Java_host_BridgeTest_askHost(JNIEnv* env, jclass) {
  using Host = CppCallJava;
  stage();
  std::vector<std::string> answers = {Host::getDeviceID(),  Host::getPhoneIMEI(),      Host::getImsi(),
                                      Host::getChargeVer(), Host::getVtname(),         Host::getVtid(),
                                      Host::getSvid(),      Host::getVersionName(),    Host::getPackageName(),
                                      Host::getSDPath(),    Host::getPlatfomVersion(), Host::getAppPramas()};
  // The list needs one type for all its elements, so the answers that are bool are turned into int
  // and appear as 0 or 1.
  for (const int number :
       {Host::getEdition(), Host::getUiTag(), Host::getVersionCode(), Host::getVersionCodeApk(),
        Host::getConnectState(), Host::isGameForThird(), Host::isGameForThirdParty(),
        int{Host::isHaveWXShare()}, Host::getWXVersion(), Host::isTencentLogin(),
        Host::isNeedThirdAccountLogin(), int{Host::isSDExist()}, Host::isHasBindSdk()})
    answers.push_back(std::to_string(number));
  // Both questions must come back empty: one names a method that isn't there, the other asks for a
  // number where getDeviceID() above gets a text.
  const bool isMissing = !hostBridge().text("getSize") && !hostBridge().number("getDeviceID");
  answers.push_back(isMissing ? "no such method" : "a method that is not there");
  // A JNIEnv belongs to its own thread, so the bridge can't use the one of this call here and has
  // to find another. The join() comes before answers is read again, so the two threads never touch
  // it together.
  std::thread([&] {
    answers.push_back("on another thread " + std::to_string(Host::getVersionCode()));
  }).join();
  return toJava(env, joined(answers));
}

// None of these calls gives anything back, so their effect shows on the Java side alone. The six
// arguments of the payment all differ, which makes a swapped pair visible, and the copied text has
// characters of three and of four bytes in UTF-8.
extern "C" JNIEXPORT void JNICALL Java_host_BridgeTest_callHost(JNIEnv*, jclass) {
  CppCallJava::exitGame();
  CppCallJava::exitGameForThird();
  CppCallJava::reStartPkg();
  CppCallJava::install("/a b");
  CppCallJava::copyToClipboard("鱼🐟");
  CppCallJava::openBrowser("https://a.b/?c=d");
  CppCallJava::callWXChatOrFriend(1, "x", "y", "z");
  CppCallJava::saveBreakPoint(37);
  CppCallJava::loginForBnd();
  CppCallJava::qqLogin();
  CppCallJava::wxLogin();
  CppCallJava::thirdAccountLogin();
  CppCallJava::thirdAccountSwitch();
  CppCallJava::openYsdkVip();
  CppCallJava::PayEntryJNI(1, 2, 3, 4, 5, 6);
}

// Listens before the frames run, since a signal sent during them would otherwise be missed. The
// accounts, the binding and the messages are read afterwards and have fixed places; the signals
// follow in the order they came, and one that didn't come leaves no entry.
extern "C" JNIEXPORT jstring JNICALL Java_host_BridgeTest_knownAfterFrame(JNIEnv* env, jclass) {
  const engine::Owner listener;
  std::vector<std::string> signals;
  hostSignals().accountsBrought.connect(listener, [&] { signals.push_back("accounts brought"); });
  hostSignals().exitWanted.connect(listener, [&] { signals.push_back("exit"); });
  stage().frames();
  const UserData& user = UserData::getInstance();
  std::string accounts = "accounts:";
  for (const auto& account : user.getAccouts()) accounts += std::string(" ") + account.name;
  std::vector<std::string> known = {accounts, "bound: " + user.bindAccount, messages()};
  known.insert(known.end(), signals.begin(), signals.end());
  return toJava(env, joined(known));
}
