/*
 * Turns authored text into a value of a reflected type. ReadValue chooses the reader by kind, and
 * records, lists and arrays call it again for their pieces. Each reader returns an empty string
 * when all went well and otherwise a message without a place, which the caller has to add. Colours
 * and other custom types look their text up in the theme first, so a name can stand wherever a
 * value can. After an error in a composite value, the pieces before it may already be written.
 */
#include "engine/assets/values.h"

#include <algorithm>
#include <charconv>

#include "base/json.h"
#include "base/name.h"
#include "engine/assets/theme.h"

namespace engine {
namespace {

using base::Kind;

// The whole text has to be a number that fits: "12px" is refused, and so is 3000000000 for 32
// bits. The value is written only when that holds.
template <class Number>
std::string ReadNumber(void* value, std::string_view text) {
  Number number{};
  // std::from_chars takes a minus but no plus.
  if (text.starts_with('+')) text.remove_prefix(1);
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return Quote(text) + " is no number";
  *static_cast<Number*>(value) = number;
  return {};
}

std::string ReadBool(void* value, std::string_view text) {
  bool isYes = text == "yes" || text == "true";
  if (!isYes && text != "no" && text != "false") return Quote(text) + " is neither yes nor no";
  *static_cast<bool*>(value) = isYes;
  return {};
}

// The names are collected while searching, so that the complaint can list them all. Values are
// stored as int, so the enum has to be as wide as one.
std::string ReadEnum(const base::Type& type, void* value, std::string_view text) {
  std::string known;
  for (const base::EnumValue& candidate : type.values()) {
    if (IsSameWord(candidate.name, text)) {
      *static_cast<int*>(value) = candidate.value;
      return {};
    }
    known.append(known.empty() ? "" : ", ").append(candidate.name);
  }
  return Quote(text) + " is none of " + known;
}

// A single bar anywhere makes bars the only separator. Then spaces belong to the pieces and empty
// pieces count: "a||b" gives three, and "a|" gives two. Without bars, runs of spaces separate and
// yield nothing themselves.
std::vector<std::string_view> Split(std::string_view text) {
  bool hasBars = text.find('|') != text.npos;
  std::vector<std::string_view> pieces;
  // The end itself is still a valid start, or the empty piece after a closing bar would be lost.
  for (std::size_t at = 0; at <= text.size();) {
    std::size_t end = std::min(text.find(hasBars ? '|' : ' ', at), text.size());
    if (end > at || hasBars) pieces.push_back(text.substr(at, end - at));
    at = end + 1;
  }
  return pieces;
}

// Vectors, rectangles, edges: one number for each field, or one for all.
std::string ReadNumbers(const base::Type& type, void* value, std::string_view text) {
  // For a type with four fields, "8" sets all four to 8, "1 2 3 4" sets one each, and "1 2" is
  // refused.
  auto pieces = Split(text);
  auto fields = type.Fields();
  if (pieces.size() != 1 && pieces.size() != fields.size())
    return Quote(text) + " wants " + std::to_string(fields.size()) + " numbers";
  for (std::size_t i = 0; i < fields.size(); ++i) {
    std::string error = ReadValue(*fields[i].type, fields[i].In(value), pieces[pieces.size() == 1 ? 0 : i]);
    if (!error.empty()) return error;
  }
  return {};
}

std::string ReadList(const base::Type& type, void* value, std::string_view text) {
  const base::ContainerOps& ops = *type.container;
  // "Well done" is one entry in a list of texts, and "Well|done" is two.
  bool isWhole = type.element->kind == Kind::Text && text.find('|') == text.npos;  // spaces belong to texts
  auto pieces = isWhole ? std::vector{text} : Split(text);
  // A list starts afresh, so entries from a style don't mix with the new ones. An array can't
  // change its size, so the number of pieces has to match.
  if (type.kind == Kind::List) ops.clear(value);
  else if (std::size_t size = ops.size(value); size != pieces.size())
    return Quote(text) + " wants " + std::to_string(size) + " entries";
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    void* element = type.kind == Kind::List ? ops.append(value) : ops.at(value, i);
    if (std::string error = ReadValue(*type.element, element, pieces[i]); !error.empty()) return error;
  }
  return {};
}

std::string ReadJsonValue(const base::Type& type, void* value, std::string_view text) {
  std::string error;
  auto json = base::Json::Parse(text, &error);
  if (!json) return error;
  // No problem from ReadJson becomes the empty string that means success here.
  return base::ReadJson(*json, type, value, {.refuseUnknown = true}).value_or("");
}

// A colour may be thinned out: "gold 0.5".
std::string ReadColor(void* value, std::string_view text) {
  // For "gold 0.5" the name is "gold", which the theme turns into its value, and the alpha of that
  // colour is multiplied by 0.5. If the second word is no number, the colour is written with its
  // full alpha and the error is returned.
  base::Color& color = *static_cast<base::Color*>(value);
  std::size_t space = text.find(' ');
  std::string_view name = text.substr(0, space);
  if (const std::string* meant = Theme::Get().FindValue("Color", name)) name = *meant;
  auto parsed = base::ParseColor(name);
  if (!parsed) return Quote(name) + " is no colour";
  float alpha = 1;
  std::string error = space == text.npos ? "" : ReadNumber<float>(&alpha, text.substr(space + 1));
  color = parsed->WithAlpha(parsed->a * alpha);
  return error;
}

std::string ReadCustom(const base::Type& type, void* value, std::string_view text) {
  // Colours go first, because "gold 0.5" as a whole is no name in the theme.
  if (&type == &base::typeOf<base::Color>) return ReadColor(value, text);
  // For a type called Font, "title" becomes "fonts/kanit_bold" if the theme says so. A text that
  // is no name there is used as it is.
  if (const std::string* meant = Theme::Get().FindValue(type.name, text)) text = *meant;
  std::string error;
  if (const RefType* reference = AsRefType(type); reference && reference->target == RefType::ToAsset) {
    reference->set(value, LoadAsset(*reference->type, text).Id());
    // An empty text is allowed to leave the reference unset, and a broken file isn't called
    // missing.
    if (!text.empty() && !reference->id(value) && !IsBrokenAsset(*reference->type, text))
      error = "there is no " + std::string(type.name) + " " + Quote(text);
  } else {
    type.custom->read(base::Json(text), type, value, error);
  }
  return error;
}

}  // namespace

std::string ReadValue(const base::Type& type, void* value, std::string_view text) {
  // Only records and containers are read as JSON, so a plain text may begin with a brace.
  bool isJson = text.starts_with('{') || text.starts_with('[');
  if (isJson && (type.kind == Kind::Record || type.container)) return ReadJsonValue(type, value, text);
  switch (type.kind) {
    case Kind::Bool: return ReadBool(value, text);
    case Kind::Int32: return ReadNumber<std::int32_t>(value, text);
    case Kind::Int64: return ReadNumber<std::int64_t>(value, text);
    case Kind::Float: return ReadNumber<float>(value, text);
    case Kind::Double: return ReadNumber<double>(value, text);
    case Kind::Enum: return ReadEnum(type, value, text);
    case Kind::Text: *static_cast<std::string*>(value) = text; return {};
    case Kind::Name: *static_cast<base::Name*>(value) = base::Name(text); return {};
    case Kind::Record: return ReadNumbers(type, value, text);
    case Kind::List:
    case Kind::Array: return ReadList(type, value, text);
    // An Optional is treated as a container, and append gives the room for its inner value.
    case Kind::Optional: return ReadValue(*type.element, type.container->append(value), text);
    case Kind::Custom: return ReadCustom(type, value, text);
    // Plain text can't fill these, so they end in the complaint below.
    case Kind::Map:
    case Kind::Pointer: break;
  }
  return Quote(text) + " is no " + std::string(type.name);
}

// Files write "icon" for a field `_icon`.
std::string_view AuthoredName(std::string_view field) { return field.starts_with('_') ? field.substr(1) : field; }

// Makes "Color" into "color", the way theme elements are written. Only the first letter changes,
// and 32 is the distance between the cases in ASCII.
std::string AuthoredTypeName(std::string_view type) {
  std::string name(type);
  if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z') name[0] = static_cast<char>(name[0] + 32);
  return name;
}

// Hyphens and ASCII case don't count, so "top-left" is the same as "TopLeft".
bool IsSameWord(std::string_view a, std::string_view b) {
  // Takes the next letter off the text, or returns 0 at its end. Two zeros at once mean that both
  // words ended together.
  auto next = [](std::string_view& text) -> char {
    while (text.starts_with('-')) text.remove_prefix(1);
    if (text.empty()) return 0;
    char c = text[0];
    text.remove_prefix(1);
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  };
  for (;;) {
    char left = next(a), right = next(b);
    if (left != right) return false;
    if (!left) return true;
  }
}

std::string Quote(std::string_view text) { return "\"" + std::string(text) + "\""; }

}  // namespace engine
