// Reads JSON that may be cut, wrong or of another shape: what is missing or mistyped reads as the default.
#pragma once

#include <rapidjson/document.h>

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A place in a document, or nothing. Holds as long as the document.
class Json {
 public:
  Json() = default;
  explicit Json(const rapidjson::Value& value) : value_(&value) {}

  explicit operator bool() const { return value_; }
  bool isObject() const { return value_ && value_->IsObject(); }
  bool isArray() const { return value_ && value_->IsArray(); }
  bool isText() const { return value_ && value_->IsString(); }
  bool isNumber() const { return value_ && value_->IsNumber(); }

  Json operator[](std::string_view member) const;
  Json operator[](size_t index) const;
  size_t size() const;  // of an array; 0 for all else

  int integer(
      int otherwise = 0) const;  // also of a number with a fraction, which is cut off; too large: the default
  int64_t integer64(int64_t otherwise = 0) const;
  float number(float otherwise = 0) const;
  bool boolean(bool otherwise = false) const;
  std::string text(std::string_view otherwise = "") const;

  // Members of an object in their order: f(name, value).
  template <class F>
  void members(F f) const {
    if (!isObject()) return;
    for (const auto& member : value_->GetObject())
      f(std::string_view(member.name.GetString(), member.name.GetStringLength()), Json(member.value));
  }

 private:
  const rapidjson::Value* value_ = nullptr;
};

// A parsed text; its root is nothing when the text is no JSON.
class JsonDocument {
 public:
  explicit JsonDocument(std::string_view text);
  Json root() const { return document_.HasParseError() ? Json() : Json(document_); }
  std::string problem() const;  // with its place; "" when there is none

 private:
  rapidjson::Document document_;
};

}  // namespace engine
