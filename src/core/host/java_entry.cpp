// Where a Java host enters: it loads the library, and its classes CppCallJava and JavaCallCpp are connected
// with ours. The system property "fishing.host" names their package.
#include <jni.h>

#include <algorithm>

#include "core/host/java_bridge.h"
#include "core/host/jni_bridge.h"

namespace {

void JNICALL exitGame(JNIEnv*, jclass) {
  // Each wrapper here only drops the JNI arguments and converts strings, so what a call does is
  // decided in JavaCallCpp.
  JavaCallCpp::exitGame();
}

void JNICALL payEntryCb(JNIEnv*, jclass, jint result, jint userId, jint amount, jint chargeId, jint payPoint,
                        jint entrance, jint serverId) {
  // All seven values are ints, so the compiler can't notice two that are swapped; the order must
  // stay that of the Java declaration.
  JavaCallCpp::payEntryCb({result, userId, amount, chargeId, payPoint, entrance, serverId});
}

void JNICALL onSwitchToLogin(JNIEnv*, jclass) {
  JavaCallCpp::onSwitchToLogin();
}

// Both strings are copied out as UTF-8 before the call, and a null from Java arrives as an empty
// string.
void JNICALL onThirdLoginBndCallback(JNIEnv* env, jclass, jstring account, jstring info) {
  JavaCallCpp::onThirdLoginBndCallback(jstringTostring(env, account), jstringTostring(env, info));
}

void JNICALL onThirdLoginCallback(JNIEnv*, jclass, jint succeeded) {
  JavaCallCpp::onThirdLoginCallback(succeeded);
}

void JNICALL insertUser(JNIEnv* env, jclass, jstring name, jint userId, jstring digest) {
  JavaCallCpp::insertUser(jstringTostring(env, name), userId, jstringTostring(env, digest));
}

void JNICALL insertUserHeader(JNIEnv* env, jclass, jstring name, jint userId, jstring digest) {
  JavaCallCpp::insertUserHeader(jstringTostring(env, name), userId, jstringTostring(env, digest));
}

// Hosts still call these.
jint JNICALL getUserIdFromCpp(JNIEnv*, jclass) {
  return 0;
}

// Serves two entries of the table, setGoldNum and setMusicState, and answers 1 whatever the
// argument is.
jint JNICALL accept(JNIEnv*, jclass, jint) {
  return 1;
}

void JNICALL ignore(JNIEnv*, jclass) {}

struct Native {
  const char *name, *signature;
  void* function;
};

// Takes functions of different types and erases the type, so that one table can hold them. Nothing
// compares the signature text with F: a wrong text compiles and fails only at run time.
template <class F>
Native native(const char* name, const char* signature, F function) {
  return {name, signature, reinterpret_cast<void*>(function)};
}

// The text in the middle must agree with both the Java declaration and the C++ parameters after
// the first two: "(IIIIIII)V" stands for seven ints and no result.
const Native kNatives[] = {
    native("exitGame", "()V", exitGame),
    native("payEntryCb", "(IIIIIII)V", payEntryCb),
    native("onSwitchToLogin", "()V", onSwitchToLogin),
    native("onThirdLoginBndCallback", "(Ljava/lang/String;Ljava/lang/String;)V", onThirdLoginBndCallback),
    native("onThirdLoginCallback", "(I)V", onThirdLoginCallback),
    native("insertUser", "(Ljava/lang/String;ILjava/lang/String;)V", insertUser),
    native("insertUserHeader", "(Ljava/lang/String;ILjava/lang/String;)V", insertUserHeader),
    native("getUserIdFromCpp", "()I", getUserIdFromCpp),
    native("setGoldNum", "(I)I", accept),
    native("setMusicState", "(I)I", accept),
    native("exitGameCpp", "()V", ignore),
    native("appEnterBack", "()V", ignore),
    native("appEnterFore", "()V", ignore),
};

// Asks System.getProperty and turns the answer into a prefix for FindClass: "com.example.game"
// becomes "com/example/game/". An unset property gives null, then an empty path, and the classes
// are looked up without a package.
std::string packagePath(JNIEnv* env) {
  const jclass system = env->FindClass("java/lang/System");
  const jmethodID get =
      env->GetStaticMethodID(system, "getProperty", "(Ljava/lang/String;)Ljava/lang/String;");
  const jobject name = env->CallStaticObjectMethod(system, get, env->NewStringUTF("fishing.host"));
  env->ExceptionClear();  // a host that forbids the question has them in no package
  std::string path = jstringTostring(env, static_cast<jstring>(name));
  std::replace(path.begin(), path.end(), '.', '/');
  return path.empty() ? path : path + "/";
}

// A host that declares fewer of them is an older one.
void connectNatives(JNIEnv* env, jclass type) {
  // One method at a time, because RegisterNatives fails as a whole when the class lacks one of the
  // methods it is given.
  for (const Native& native : kNatives) {
    const JNINativeMethod method{const_cast<char*>(native.name), const_cast<char*>(native.signature),
                                 native.function};
    // The pending NoSuchMethodError must go before the next round, as JNI forbids most calls while
    // an exception is pending.
    if (env->RegisterNatives(type, &method, 1) != JNI_OK) env->ExceptionClear();
  }
}

}  // namespace

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
  void* raw = nullptr;
  if (machine->GetEnv(&raw, JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
  const auto env = static_cast<JNIEnv*>(raw);
  const std::string package = packagePath(env);
  const jclass host = env->FindClass((package + "CppCallJava").c_str());
  // The second lookup is skipped when the first has failed, since its exception is still pending.
  const jclass natives = host ? env->FindClass((package + "JavaCallCpp").c_str()) : nullptr;
  if (!natives) return JNI_ERR;  // loading fails with what Java has thrown
  connectNatives(env, natives);
  // `host` is a local reference that ends with this function, so JniBridge takes a global one of
  // its own.
  setHostBridge(std::make_unique<JniBridge>(machine, env, host));
  return JNI_VERSION_1_6;
}
