// The bridge to a Java host: calls the static methods of its class CppCallJava.
#pragma once

#include <jni.h>

#include "core/host/host_bridge.h"

// The bytes of `text.getBytes("utf-8")`; empty for null.
std::string jstringTostring(JNIEnv* env, jstring text);

class JniBridge : public HostBridge {
 public:
  JniBridge(JavaVM* machine, JNIEnv* env, jclass hostClass);
  ~JniBridge() override;

  std::optional<std::string> text(const std::string& method) override;
  std::optional<int> number(const std::string& method) override;
  void call(const std::string& method, const Arguments& arguments) override;

 private:
  JavaVM* machine_;
  jclass host_;
};
