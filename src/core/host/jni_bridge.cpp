/*
 * Calls static methods of a Java class by name and converts strings in both directions. Each
 * JniBridge method builds a Call, which finds the thread's JNI environment, opens a frame for
 * local references and looks the method up; the bridge then makes the call and reads the answer
 * before the frame closes. A failure on the way becomes an empty optional or a call that does
 * nothing. Strings travel as UTF-8 byte arrays through Java's own String methods.
 */
#include "core/host/jni_bridge.h"

#include <utility>

namespace {

constexpr char kString[] = "Ljava/lang/String;", kEncoding[] = "utf-8";

// A thread that Java doesn't know is attached, and detached at its end.
JNIEnv* environmentOf(JavaVM* machine) {
  void* env = nullptr;
  if (machine->GetEnv(&env, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(env);
  // A daemon thread doesn't keep the Java machine from shutting down.
  if (machine->AttachCurrentThreadAsDaemon(&env, nullptr) != JNI_OK) return nullptr;
  struct Attachment {
    JavaVM* machine;
    ~Attachment() { machine->DetachCurrentThread(); }
  };
  // Control gets here only on a thread that was attached just above, so threads that Java owns are
  // never detached by this.
  static thread_local const Attachment attachment{machine};
  return static_cast<JNIEnv*>(env);
}

// One call: its local references are released at the end, and what Java has thrown is dropped.
class Call {
 public:
  Call(JavaVM* machine, jclass host, const std::string& method, const std::string& signature)
      : env_(environmentOf(machine)) {
    constexpr jint kReferences = 16;
    if (!env_ || env_->PushLocalFrame(kReferences) != 0) {
      // Also tells the destructor that there is no frame to pop.
      env_ = nullptr;
      return;
    }
    // A missing method gives null and leaves an exception pending; the object then tests false,
    // and the destructor clears the exception.
    method_ = env_->GetStaticMethodID(host, method.c_str(), signature.c_str());
  }
  ~Call() {
    if (!env_) return;
    env_->ExceptionClear();
    env_->PopLocalFrame(nullptr);
  }
  Call(const Call&) = delete;
  Call& operator=(const Call&) = delete;

  explicit operator bool() const { return method_; }
  // Only valid once the object has tested true, as it uses env_ unchecked.
  bool hasThrown() const { return env_->ExceptionCheck(); }
  JNIEnv* operator->() const { return env_; }
  JNIEnv* env() const { return env_; }
  jmethodID method() const { return method_; }

 private:
  JNIEnv* env_;
  jmethodID method_ = nullptr;
};

// Goes through bytes because NewStringUTF expects Java's modified UTF-8, which writes characters
// above U+FFFF differently. The local references are left to the frame of the Call.
jstring toJava(JNIEnv* env, const std::string& text) {
  const auto length = static_cast<jsize>(text.size());
  const jbyteArray bytes = env->NewByteArray(length);
  if (!bytes) return nullptr;
  env->SetByteArrayRegion(bytes, 0, length, reinterpret_cast<const jbyte*>(text.data()));
  const jclass type = env->FindClass("java/lang/String");
  const jmethodID make = env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
  return static_cast<jstring>(env->NewObject(type, make, bytes, env->NewStringUTF(kEncoding)));
}

// An int and then a string give "(ILjava/lang/String;)V".
std::string signatureOf(const HostBridge::Arguments& arguments) {
  std::string signature = "(";
  for (const auto& argument : arguments) signature += std::holds_alternative<int>(argument) ? "I" : kString;
  return signature + ")V";
}

}  // namespace

std::string jstringTostring(JNIEnv* env, jstring text) {
  if (!text) return {};
  const jclass type = env->GetObjectClass(text);
  const jmethodID getBytes = env->GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B");
  const jstring encoding = env->NewStringUTF(kEncoding);
  const auto bytes = static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, encoding));
  std::string result;
  // After an exception `bytes` can't be used, so the result stays empty.
  if (env->ExceptionCheck()) {
    env->ExceptionClear();
  } else {
    result.resize(env->GetArrayLength(bytes));
    env->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                            reinterpret_cast<jbyte*>(result.data()));
  }
  // Released by hand, as a caller may have no frame of its own; `text` remains the caller's.
  for (const jobject reference : std::initializer_list<jobject>{type, encoding, bytes})
    env->DeleteLocalRef(reference);
  return result;
}

JniBridge::JniBridge(JavaVM* machine, JNIEnv* env, jclass hostClass)
    : machine_(machine), host_(static_cast<jclass>(env->NewGlobalRef(hostClass))) {}

JniBridge::~JniBridge() {
  if (JNIEnv* env = environmentOf(machine_)) env->DeleteGlobalRef(host_);
}

std::optional<std::string> JniBridge::text(const std::string& method) {
  const Call call(machine_, host_, method, std::string("()") + kString);
  if (!call) return std::nullopt;
  const auto answer = static_cast<jstring>(call->CallStaticObjectMethod(host_, call.method()));
  if (call.hasThrown() || !answer) return std::nullopt;
  // Copied while `call` still lives, because its end releases `answer`.
  return jstringTostring(call.env(), answer);
}

std::optional<int> JniBridge::number(const std::string& method) {
  const Call call(machine_, host_, method, "()I");
  if (!call) return std::nullopt;
  const int answer = call->CallStaticIntMethod(host_, call.method());
  return call.hasThrown() ? std::nullopt : std::optional(answer);
}

void JniBridge::call(const std::string& method, const Arguments& arguments) {
  const Call call(machine_, host_, method, signatureOf(arguments));
  if (!call) return;
  std::vector<jvalue> values;
  for (const auto& argument : arguments) {
    jvalue value{};
    if (const int* number = std::get_if<int>(&argument))
      value.i = *number;
    else
      value.l = toJava(call.env(), std::get<std::string>(argument));
    values.push_back(value);
  }
  // The variant that takes an array, since the number of arguments is known only at run time;
  // their order matches signatureOf, which walks the same list.
  call->CallStaticVoidMethodA(host_, call.method(), values.data());
}
