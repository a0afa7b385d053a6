#pragma once
// JSON as a tree with ordered keys, and the road between JSON and described records.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "base/descriptor.h"

namespace base {

// Indexes and lookups of what isn't there give a missing value, so paths can be followed blindly:
//   message["profile"]["level"].Int(1)
class Json {
 public:
  enum class Is : std::uint8_t { Missing, Null, Bool, Int, Real, Text, Array, Object };
  using Member = std::pair<std::string, Json>;

  Json() = default;
  Json(std::nullptr_t) : _value(nullptr) {}
  Json(bool value) : _value(std::in_place_type<bool>, value) {}
  Json(int value) : _value(std::in_place_type<std::int64_t>, value) {}
  Json(std::int64_t value) : _value(std::in_place_type<std::int64_t>, value) {}
  Json(double value) : _value(std::in_place_type<double>, value) {}
  Json(std::string value) : _value(std::in_place_type<std::string>, std::move(value)) {}
  Json(std::string_view value) : Json(std::string(value)) {}
  Json(const char* value) : Json(std::string(value)) {}
  static Json Array(std::vector<Json> items = {});
  static Json Object(std::vector<Member> members = {});

  // `error` names the line; nothing is returned for a broken text. Nesting deeper than 200 is refused.
  static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);

  Is Type() const { return static_cast<Is>(_value.index()); }
  bool Exists() const { return Type() != Is::Missing; }
  bool IsNull() const { return Type() == Is::Null; }
  bool IsText() const { return Type() == Is::Text; }
  bool IsNumber() const { return Type() == Is::Int || Type() == Is::Real; }
  bool IsArray() const { return Type() == Is::Array; }
  bool IsObject() const { return Type() == Is::Object; }

  bool Bool(bool otherwise = false) const;
  std::int64_t Int(std::int64_t otherwise = 0) const;
  double Number(double otherwise = 0) const;
  std::string_view Text(std::string_view otherwise = {}) const;

  std::size_t Size() const { return IsObject() ? Members().size() : Items().size(); }
  const std::vector<Json>& Items() const;      // none of what is no array
  const std::vector<Member>& Members() const;  // none of what is no object
  const Json& operator[](std::size_t index) const;
  const Json& operator[](std::string_view key) const;  // exact
  const Json& AnyCase(std::string_view key) const;     // exact first, then in any letter case
  Json& Set(std::string key, Json value);              // replaces or appends

  int Line() const { return _line; }  // in the parsed text, 0 for a made value
  std::string Write(bool pretty = false) const;

 private:
  friend class JsonBuilder;
  // In the order of `Is`. A message may hold hundreds of thousands of values, so each is small.
  std::variant<std::monostate, std::nullptr_t, bool, std::int64_t, double, std::string, std::vector<Json>,
               std::vector<Member>>
      _value;
  int _line = 0;
};

// Writes a text from front to back, without a tree.
class JsonWriter {
 public:
  explicit JsonWriter(bool pretty = false) : _pretty(pretty) {}

  void BeginObject() { Open('{'); }
  void EndObject() { Close('}'); }
  void BeginArray() { Open('['); }
  void EndArray() { Close(']'); }
  void Key(std::string_view key);
  void Null() { Raw("null"); }
  void Bool(bool value) { Raw(value ? "true" : "false"); }
  void Int(std::int64_t value);
  void Float(float value);    // the shortest text that reads back as the same value
  void Number(double value);
  void Text(std::string_view value);
  void Value(const Json& value);
  void Raw(std::string_view json);  // a finished value

  const std::string& Result() const { return _out; }
  std::string Take() { return std::move(_out); }

 private:
  void Open(char bracket);
  void Close(char bracket);
  void Separate();
  void NewLine();

  std::string _out;
  std::vector<bool> _hasItems;  // one entry an open bracket
  bool _pretty;
  bool _afterKey = false;
};

struct JsonReadOptions {
  bool nullOverwrites = false;  // null empties a field; otherwise it keeps the default
  bool onlyKnownNames = false;  // ids that nobody has named so far are read as none: names stay for ever
  // For authored files:
  bool refuseUnknown = false;   // an unknown key is an error
  bool shortRecords = false;    // [4, 0] stands for a record's first fields
};

struct JsonWriteOptions {
  bool pretty = false;
  bool enumNames = false;       // enumerations by name instead of by number
  bool skipDerived = false;
};

// Reads the described fields of a record. Keys match exactly or else in any letter case, lists replace,
// missing keys keep what the field holds. In lists and maps null is an empty value; a record has none, so it is left
// out. The error names the place: "Pawns[3].Level: wants a number (line 12)". After an error the value is half read:
// throw it away.
std::optional<std::string> ReadJson(const Json& from, const Type& type, void* value, JsonReadOptions options = {});
void WriteJson(JsonWriter& to, const Type& type, const void* value, JsonWriteOptions options = {});

template <class T>
std::optional<std::string> ReadJson(const Json& from, T& value, JsonReadOptions options = {}) {
  return ReadJson(from, typeOf<T>, &value, options);
}
template <class T>
std::optional<std::string> ParseJson(std::string_view text, T& value, JsonReadOptions options = {}) {
  std::string error;
  auto json = Json::Parse(text, &error);
  return json ? ReadJson(*json, value, options) : std::optional(std::move(error));
}
template <class T>
std::string WriteJson(const T& value, JsonWriteOptions options = {}) {
  JsonWriter writer(options.pretty);
  WriteJson(writer, typeOf<T>, &value, options);
  return writer.Take();
}

}  // namespace base
