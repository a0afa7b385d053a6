#include "base/json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>

#define RAPIDJSON_HAS_STDSTRING 1
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include "base/text.h"

namespace base {
namespace {

constexpr std::size_t maxDepth = 200;
const Json missing;

char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }

bool SameInAnyCase(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  for (std::size_t i = 0; i < a.size(); ++i)
    if (Lower(a[i]) != Lower(b[i])) return false;
  return true;
}

}  // namespace

Json Json::Array(std::vector<Json> items) {
  Json json;
  json._value = std::move(items);
  return json;
}

Json Json::Object(std::vector<Member> members) {
  Json json;
  json._value = std::move(members);
  return json;
}

bool Json::Bool(bool otherwise) const {
  auto value = std::get_if<bool>(&_value);
  return value ? *value : otherwise;
}

std::int64_t Json::Int(std::int64_t otherwise) const {
  if (auto value = std::get_if<std::int64_t>(&_value)) return *value;
  auto real = std::get_if<double>(&_value);
  return real && std::abs(*real) < 9e18 ? static_cast<std::int64_t>(*real) : otherwise;
}

double Json::Number(double otherwise) const {
  if (auto value = std::get_if<std::int64_t>(&_value)) return static_cast<double>(*value);
  auto real = std::get_if<double>(&_value);
  return real ? *real : otherwise;
}

std::string_view Json::Text(std::string_view otherwise) const {
  auto text = std::get_if<std::string>(&_value);
  return text ? *text : otherwise;
}

const std::vector<Json>& Json::Items() const {
  static const std::vector<Json> none;
  auto items = std::get_if<std::vector<Json>>(&_value);
  return items ? *items : none;
}

const std::vector<Json::Member>& Json::Members() const {
  static const std::vector<Member> none;
  auto members = std::get_if<std::vector<Member>>(&_value);
  return members ? *members : none;
}

const Json& Json::operator[](std::size_t index) const {
  const std::vector<Json>& items = Items();
  return index < items.size() ? items[index] : missing;
}

const Json& Json::operator[](std::string_view key) const {
  const std::vector<Member>& members = Members();
  auto last =
      std::find_if(members.rbegin(), members.rend(), [key](const Member& member) { return member.first == key; });
  return last == members.rend() ? missing : last->second;  // of equal keys the last one counts
}

const Json& Json::AnyCase(std::string_view key) const {
  if (const Json& exact = (*this)[key]; exact.Exists()) return exact;
  for (const Member& member : Members())
    if (SameInAnyCase(member.first, key)) return member.second;
  return missing;
}

Json& Json::Set(std::string key, Json value) {
  if (!IsObject()) _value = std::vector<Member>();
  auto& members = std::get<std::vector<Member>>(_value);
  for (Member& member : members)
    if (member.first == key) return member.second = std::move(value);
  return members.emplace_back(std::move(key), std::move(value)).second;
}

// --- parsing ----------------------------------------------------------------------------------------

// Collects values until their array or object ends, and then moves them there once.
class JsonBuilder {
 public:
  JsonBuilder(const rapidjson::StringStream& stream, std::string_view text) : _stream(stream), _text(text) {}

  bool Null() { return Put(nullptr); }
  bool Bool(bool value) { return Put(value); }
  bool Int(int value) { return Put(value); }
  bool Uint(unsigned value) { return Put(static_cast<std::int64_t>(value)); }
  bool Int64(std::int64_t value) { return Put(value); }
  bool Uint64(std::uint64_t value) {
    return value <= INT64_MAX ? Put(static_cast<std::int64_t>(value)) : Put(static_cast<double>(value));
  }
  bool Double(double value) { return Put(value); }
  bool RawNumber(const char*, unsigned, bool) { return false; }
  bool String(const char* text, unsigned length, bool) { return Put(std::string(text, length)); }
  bool Key(const char* text, unsigned length, bool) {
    _keys.emplace_back(text, length);
    return true;
  }
  bool StartObject() { return Open(); }
  bool EndObject(unsigned size) {
    std::vector<Json::Member> members;
    members.reserve(size);
    auto key = _keys.end() - size;
    for (auto value = _values.end() - size; value != _values.end(); ++value)
      members.emplace_back(std::move(*key++), std::move(*value));
    _keys.resize(_keys.size() - size);
    return Close(size, Json::Object(std::move(members)));
  }
  bool StartArray() { return Open(); }
  bool EndArray(unsigned size) {
    auto first = std::make_move_iterator(_values.end() - size);
    return Close(size, Json::Array({first, std::make_move_iterator(_values.end())}));
  }

  int Line() {
    std::size_t now = std::max(_seen, std::min(_stream.Tell(), _text.size()));
    _line += static_cast<int>(std::ranges::count(_text.substr(_seen, now - _seen), '\n'));
    _seen = now;
    return _line;
  }
  Json Take() { return std::move(_values.front()); }

 private:
  template <class Value>
  bool Put(Value value) {
    _values.emplace_back(std::move(value))._line = Line();
    return true;
  }
  bool Open() {
    if (_openedAt.size() >= maxDepth) return false;
    _openedAt.push_back(Line());
    return true;
  }
  bool Close(unsigned size, Json whole) {
    whole._line = _openedAt.back();
    _openedAt.pop_back();
    _values.resize(_values.size() - size);
    _values.push_back(std::move(whole));
    return true;
  }

  const rapidjson::StringStream& _stream;
  std::string_view _text;
  std::vector<Json> _values;
  std::vector<std::string> _keys;
  std::vector<int> _openedAt;  // the lines of arrays and objects that haven't ended
  std::size_t _seen = 0;
  int _line = 1;
};

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
  std::string terminated(text);
  rapidjson::StringStream stream(terminated.c_str());
  JsonBuilder builder(stream, terminated);
  rapidjson::Reader reader;
  constexpr unsigned flags =
      rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag | rapidjson::kParseValidateEncodingFlag;
  rapidjson::ParseResult result = reader.Parse<flags>(stream, builder);
  if (!result) {
    if (error) {
      bool tooDeep = result.Code() == rapidjson::kParseErrorTermination;
      *error = std::string(tooDeep ? "nested too deeply" : rapidjson::GetParseError_En(result.Code())) + " (line " +
               std::to_string(builder.Line()) + ")";
    }
    return std::nullopt;
  }
  return builder.Take();
}

// --- writing ----------------------------------------------------------------------------------------

void JsonWriter::NewLine() {
  if (!_pretty) return;
  _out += '\n';
  _out.append(_hasItems.size() * 2, ' ');
}

void JsonWriter::Separate() {
  if (_afterKey) {
    _afterKey = false;
    return;
  }
  if (_hasItems.empty()) return;
  if (_hasItems.back()) _out += ',';
  _hasItems.back() = true;
  NewLine();
}

void JsonWriter::Open(char bracket) {
  Separate();
  _out += bracket;
  _hasItems.push_back(false);
}

void JsonWriter::Close(char bracket) {
  bool hadItems = _hasItems.back();
  _hasItems.pop_back();
  if (hadItems) NewLine();
  _out += bracket;
}

void JsonWriter::Key(std::string_view key) {
  Text(key);
  _out += _pretty ? ": " : ":";
  _afterKey = true;
}

void JsonWriter::Raw(std::string_view json) {
  Separate();
  _out += json;
}

void JsonWriter::Int(std::int64_t value) {
  char text[24];
  auto end = std::to_chars(text, text + sizeof text, value).ptr;
  Raw({text, end});
}

namespace {
template <class Real>
std::string_view Shortest(Real value, std::span<char> room) {
  if (!std::isfinite(value)) return "null";  // JSON has no other word for it
  auto end = std::to_chars(room.data(), room.data() + room.size(), value).ptr;
  return {room.data(), end};
}
}  // namespace

void JsonWriter::Float(float value) {
  char text[64];
  Raw(Shortest(value, text));
}

void JsonWriter::Number(double value) {
  char text[64];
  Raw(Shortest(value, text));
}

void JsonWriter::Text(std::string_view value) {
  Separate();
  static constexpr char hex[] = "0123456789abcdef";
  _out += '"';
  for (std::size_t at = 0; at < value.size();) {
    char c = value[at];
    if (static_cast<unsigned char>(c) >= 0x80) {  // a reader refuses broken bytes, so none get out
      AppendCharacter(_out, ReadCharacter(value, at));
      continue;
    }
    ++at;
    switch (c) {
      case '"': _out += "\\\""; break;
      case '\\': _out += "\\\\"; break;
      case '\n': _out += "\\n"; break;
      case '\r': _out += "\\r"; break;
      case '\t': _out += "\\t"; break;
      default:
        if (c < 0x20) {
          _out += "\\u00";
          _out += hex[c >> 4];
          _out += hex[c & 15];
        } else {
          _out += c;
        }
    }
  }
  _out += '"';
}

void JsonWriter::Value(const Json& value) {
  switch (value.Type()) {
    case Json::Is::Missing:
    case Json::Is::Null: return Null();
    case Json::Is::Bool: return Bool(value.Bool());
    case Json::Is::Int: return Int(value.Int());
    case Json::Is::Real: return Number(value.Number());
    case Json::Is::Text: return Text(value.Text());
    case Json::Is::Array:
      BeginArray();
      for (const Json& item : value.Items()) Value(item);
      return EndArray();
    case Json::Is::Object:
      BeginObject();
      for (const auto& [key, member] : value.Members()) {
        Key(key);
        Value(member);
      }
      return EndObject();
  }
}

std::string Json::Write(bool pretty) const {
  JsonWriter writer(pretty);
  writer.Value(*this);
  return writer.Take();
}

}  // namespace base
