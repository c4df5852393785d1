/*
 * Reads values from a tree that rapidjson has parsed. A missing member, a wrong type or a number
 * out of range gives an empty Json or the caller's fallback, so lookups can be chained without
 * checks in between. JsonDocument holds the tree that they look into.
 */
#include "engine/json.h"

#include <rapidjson/error/en.h>

#include <cmath>
#include <limits>

namespace engine {

Json Json::operator[](std::string_view member) const {
  if (!isObject()) return {};
  // The name is only referred to, not copied, and its length is passed because a string_view need
  // not end in a zero.
  const auto found = value_->FindMember(
      rapidjson::Value(rapidjson::StringRef(member.data(), static_cast<rapidjson::SizeType>(member.size()))));
  return found == value_->MemberEnd() ? Json() : Json(found->value);
}

Json Json::operator[](size_t index) const {
  return index < size() ? Json((*value_)[static_cast<rapidjson::SizeType>(index)]) : Json();
}

size_t Json::size() const {
  return isArray() ? value_->Size() : 0;
}

int64_t Json::integer64(int64_t otherwise) const {
  if (!isNumber()) return otherwise;
  if (value_->IsInt64()) return value_->GetInt64();
  const double number = value_->GetDouble();
  // Just below the limit of int64_t, about 9.22e18, beyond which the cast is undefined. Fractions
  // are cut off: 2.9 gives 2.
  constexpr double kEdge = 9.2e18;
  return std::abs(number) < kEdge ? static_cast<int64_t>(number) : otherwise;
}

int Json::integer(int otherwise) const {
  const int64_t wide = integer64(otherwise);
  using Limits = std::numeric_limits<int>;
  // 3000000000 fits 64 bits but not an int, so it gives the fallback.
  return wide < Limits::min() || wide > Limits::max() ? otherwise : static_cast<int>(wide);
}

float Json::number(float otherwise) const {
  const double number = isNumber() ? value_->GetDouble() : otherwise;
  return std::abs(number) <= std::numeric_limits<float>::max() ? static_cast<float>(number) : otherwise;
}

bool Json::boolean(bool otherwise) const {
  return value_ && value_->IsBool() ? value_->GetBool() : otherwise;
}

std::string Json::text(std::string_view otherwise) const {
  return isText() ? std::string(value_->GetString(), value_->GetStringLength()) : std::string(otherwise);
}

JsonDocument::JsonDocument(std::string_view text) {
  // Iterative: a text of a million brackets must not use up the stack.
  document_.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
}

std::string JsonDocument::problem() const {
  if (!document_.HasParseError()) return "";
  return std::string(rapidjson::GetParseError_En(document_.GetParseError())) + " at byte " +
         std::to_string(document_.GetErrorOffset());
}

}  // namespace engine
