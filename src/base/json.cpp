#include "base/json.h"

#include <charconv>
#include <cmath>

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
  json._is = Is::Array;
  json._items = std::move(items);
  return json;
}

Json Json::Object(std::vector<Member> members) {
  Json json;
  json._is = Is::Object;
  json._members = std::move(members);
  return json;
}

std::int64_t Json::Int(std::int64_t otherwise) const {
  if (_is == Is::Int) return _int;
  if (_is == Is::Real && std::abs(_real) < 9e18) return static_cast<std::int64_t>(_real);
  return otherwise;
}

double Json::Number(double otherwise) const {
  return _is == Is::Real ? _real : _is == Is::Int ? static_cast<double>(_int) : otherwise;
}

const Json& Json::operator[](std::size_t index) const {
  return index < _items.size() ? _items[index] : missing;
}

const Json& Json::operator[](std::string_view key) const {
  for (std::size_t i = _members.size(); i-- > 0;)  // the last of equal keys counts
    if (_members[i].first == key) return _members[i].second;
  return missing;
}

const Json& Json::AnyCase(std::string_view key) const {
  if (const Json& exact = (*this)[key]; exact.Exists()) return exact;
  for (const Member& member : _members)
    if (SameInAnyCase(member.first, key)) return member.second;
  return missing;
}

Json& Json::Set(std::string key, Json value) {
  _is = Is::Object;
  for (Member& member : _members)
    if (member.first == key) return member.second = std::move(value);
  return _members.emplace_back(std::move(key), std::move(value)).second;
}

// --- parsing ----------------------------------------------------------------------------------------

class JsonBuilder {
 public:
  JsonBuilder(const rapidjson::StringStream& stream, std::string_view text) : _stream(stream), _text(text) {}

  bool Null() { return Put(Json(nullptr)); }
  bool Bool(bool value) { return Put(Json(value)); }
  bool Int(int value) { return Put(Json(value)); }
  bool Uint(unsigned value) { return Put(Json(static_cast<std::int64_t>(value))); }
  bool Int64(std::int64_t value) { return Put(Json(value)); }
  bool Uint64(std::uint64_t value) {
    return Put(value <= INT64_MAX ? Json(static_cast<std::int64_t>(value)) : Json(static_cast<double>(value)));
  }
  bool Double(double value) { return Put(Json(value)); }
  bool RawNumber(const char*, unsigned, bool) { return false; }
  bool String(const char* text, unsigned length, bool) { return Put(Json(std::string(text, length))); }
  bool Key(const char* text, unsigned length, bool) {
    _open.back()->_members.emplace_back(std::string(text, length), Json());
    return true;
  }
  bool StartObject() { return Open(Json::Object()); }
  bool EndObject(unsigned) { return Close(); }
  bool StartArray() { return Open(Json::Array()); }
  bool EndArray(unsigned) { return Close(); }

  int Line() {
    for (std::size_t now = std::min(_stream.Tell(), _text.size()); _seen < now; ++_seen)
      if (_text[_seen] == '\n') ++_line;
    return _line;
  }
  Json Take() { return std::move(_root); }

 private:
  Json& Place(Json value) {
    value._line = Line();
    if (_open.empty()) return _root = std::move(value);
    Json& parent = *_open.back();
    if (parent.IsObject()) return parent._members.back().second = std::move(value);
    return parent._items.emplace_back(std::move(value));
  }
  bool Put(Json value) {
    Place(std::move(value));
    return true;
  }
  bool Open(Json container) {
    if (_open.size() >= maxDepth) return false;
    _open.push_back(&Place(std::move(container)));
    return true;
  }
  bool Close() {
    _open.pop_back();
    return true;
  }

  const rapidjson::StringStream& _stream;
  std::string_view _text;
  std::vector<Json*> _open;
  Json _root;
  std::size_t _seen = 0;
  int _line = 1;
};

std::optional<Json> Json::Parse(std::string_view text, std::string* error) {
  std::string terminated(text);
  rapidjson::StringStream stream(terminated.c_str());
  JsonBuilder builder(stream, terminated);
  rapidjson::Reader reader;
  constexpr unsigned flags = rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag |
                             rapidjson::kParseValidateEncodingFlag;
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
