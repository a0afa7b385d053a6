/*
 * Carries values between a Json tree and plain memory by walking a `Type` description, so no
 * function here knows a concrete record. Reading recurses from a type to its fields or elements
 * and writes straight into the caller's memory; the first problem ends it, and each level on the
 * way back puts its own step before the message. Writing recurses the same way but streams to a
 * JsonWriter, so a key goes out only once its value is sure to follow.
 */
#include <algorithm>
#include <cmath>

#include "base/json.h"
#include "base/name.h"

namespace base {
namespace {

// The cast checks nothing: the caller must have matched T to the type's kind. Enumerations are
// reached as std::int32_t.
template <class T>
T& As(void* value) {
  return *static_cast<T*>(value);
}
template <class T>
const T& As(const void* value) {
  return *static_cast<const T*>(value);
}

// An error grows its path on the way out: "Level: ..." becomes "Pawns[3].Level: ...".
class Reader {
 public:
  explicit Reader(JsonReadOptions options) : _options(options) {}

  // Each scalar case checks the JSON before it writes, so a value of the wrong type leaves the
  // target as it was.
  bool Read(const Json& from, const Type& type, void* value) {
    switch (type.kind) {
      case Kind::Bool:
        if (from.Type() != Json::Is::Bool) return Fail(from, "wants true or false");
        As<bool>(value) = from.Bool();
        return true;
      case Kind::Int32: return ReadInt<std::int32_t>(from, value);
      case Kind::Int64: return ReadInt<std::int64_t>(from, value);
      case Kind::Float:
        if (!from.IsNumber()) return Fail(from, "wants a number");
        As<float>(value) = static_cast<float>(from.Number());
        return true;
      case Kind::Double:
        if (!from.IsNumber()) return Fail(from, "wants a number");
        As<double>(value) = from.Number();
        return true;
      case Kind::Enum: return ReadEnum(from, type, value);
      case Kind::Text:
        if (!from.IsText()) return Fail(from, "wants a text");
        As<std::string>(value) = from.Text();
        return true;
      case Kind::Name:
        if (!from.IsText()) return Fail(from, "wants a text");
        // Counts bytes: 256 pass, 257 don't.
        if (from.Text().size() > 256) return Fail(from, "is too long for an id");
        // Find adds nothing to the table of names. A text it doesn't know gives the empty name,
        // which still counts as read.
        As<Name>(value) = _options.onlyKnownNames ? Name::Find(from.Text()) : Name(from.Text());
        return true;
      case Kind::Record: return ReadFields(from, type, value);
      case Kind::List: return ReadList(from, type, value);
      case Kind::Array: return ReadArray(from, type, value);
      case Kind::Map: return ReadMap(from, type, value);
      case Kind::Optional:
        // Cleared first, so null leaves it empty; anything else is read into the element that
        // append makes.
        type.container->clear(value);
        return from.IsNull() || Read(from, *type.element, type.container->append(value));
      case Kind::Pointer: return ReadPointer(from, type, value);
      case Kind::Custom: {
        std::string problem;
        return type.custom->read(from, type, value, problem) || Fail(from, problem);
      }
    }
    return false;
  }

  std::string error;

 private:
  template <class Int>
  bool ReadInt(const Json& from, void* value) {
    double number = from.Number();
    // A real without a fraction will do: 3.0 passes, 3.5 doesn't. Below 9e15 a double still holds
    // each whole number exactly; the limit also keeps out infinity.
    bool whole =
        from.Type() == Json::Is::Int || (from.IsNumber() && number == std::floor(number) && std::abs(number) < 9e15);
    if (!whole) return Fail(from, "wants a whole number");
    std::int64_t wide = from.Int();
    // The way there and back shows a loss: 3000000000 as 32 bits becomes -1294967296, which
    // differs and is refused. For 64 bits this always passes.
    if (wide != static_cast<Int>(wide)) return Fail(from, "is out of range");
    As<Int>(value) = static_cast<Int>(wide);
    return true;
  }

  // Only a text is looked up by name. A number is stored whether or not the enumeration names it,
  // so values that WriteJson wrote as numbers come back.
  bool ReadEnum(const Json& from, const Type& type, void* value) {
    if (!from.IsText()) return ReadInt<std::int32_t>(from, value);
    auto number = ValueOf(type, from.Text());
    if (!number) return Fail(from, "\"" + std::string(from.Text()) + "\" is no " + std::string(type.name));
    As<std::int32_t>(value) = *number;
    return true;
  }

  // Walks the JSON's members, not the type's fields, which is why a field without a key stays
  // untouched. If "level" and "LEVEL" both lead to the number Level, the later one wins.
  bool ReadFields(const Json& from, const Type& type, void* value) {
    if (_options.shortRecords && from.IsArray()) return ReadInOrder(from, type, value);
    if (!from.IsObject()) return Fail(from, "wants an object");
    std::vector<bool> exactKeys;
    for (const Json::Member& member : from.Members()) {
      const Field* field = FieldFor(member.first, from, type, exactKeys);
      if (!field) {
        // The tag's key is let through even without a field of that name: ReadPointer has already
        // used it to choose the type.
        if (_options.refuseUnknown && !(type.tagged && member.first == type.tagged->key))
          return Fail(member.second, "is unknown", member.first);
        continue;
      }
      // A setter comes before the flags are looked at, so a derived field that has one is still
      // read. Null never reaches a setter.
      if (field->set && !member.second.IsNull()) {
        if (!field->set(member.second, value, error)) return Under("." + std::string(field->name) + ".");
        continue;
      }
      if (field->flags & (Derived | NotTraveling)) continue;
      // Null is settled before Read could see it, so even an optional or pointer field keeps its
      // value unless nullOverwrites is set.
      if (member.second.IsNull()) {
        if (_options.nullOverwrites) Empty(*field->type, field->In(value));
        continue;
      }
      if (!Read(member.second, *field->type, field->In(value))) return Under("." + std::string(field->name));
    }
    return true;
  }

  // Fields are filled by position: [4, 0] sets the first two and leaves the others alone. Null
  // isn't skipped here but goes to Read, so a number refuses it.
  bool ReadInOrder(const Json& from, const Type& type, void* value) {
    if (from.Size() > type.Fields().size()) return Fail(from, "has too many values");
    for (std::size_t i = 0; i < from.Size(); ++i) {
      const Field& field = type.Fields()[i];
      if (!Read(from[i], *field.type, field.In(value))) return Under("." + std::string(field.name));
    }
    return true;
  }

  // A key in another letter case counts only while the exact key is not there. Which ones are is found out once a
  // record, by the first key that asks.
  static const Field* FieldFor(std::string_view key, const Json& from, const Type& type, std::vector<bool>& exactKeys) {
    if (const Field* exact = type.FindField(key)) return exact;
    std::span<const Field> fields = type.Fields();
    // std::tolower is undefined for negative chars, hence the cast.
    auto lower = [](char c) { return std::tolower(static_cast<unsigned char>(c)); };
    for (std::size_t i = 0; i < fields.size(); ++i) {
      if (!std::ranges::equal(fields[i].name, key, {}, lower, lower)) continue;
      // ExactKeys gives one entry for each field and there is at least one here, so an empty
      // vector can only mean that nobody has asked yet.
      if (exactKeys.empty()) exactKeys = ExactKeys(from, type);
      // With both "Level" and "level" present, "level" finds the field taken and ends as an
      // unknown key, whichever comes first.
      if (!exactKeys[i]) return &fields[i];
    }
    return nullptr;
  }

  static std::vector<bool> ExactKeys(const Json& from, const Type& type) {
    std::vector<bool> isThere(type.Fields().size());
    // FindField points into Fields(), so the distance from the first field is the index.
    for (const Json::Member& member : from.Members())
      if (const Field* field = type.FindField(member.first))
        isThere[static_cast<std::size_t>(field - type.Fields().data())] = true;
    return isThere;
  }

  // What has no empty form here, such as a number or a record, keeps its value.
  static void Empty(const Type& type, void* value) {
    if (type.container && type.container->clear) type.container->clear(value);
    else if (type.kind == Kind::Text) As<std::string>(value).clear();
    else if (type.kind == Kind::Name) As<Name>(value) = {};
  }

  // Whether a null among the entries of a list or map is no entry at all. Authors are told of theirs.
  bool IsNoEntry(const Json& from, const Type& type) const {
    return from.IsNull() && !_options.refuseUnknown && (type.kind == Kind::Record || type.kind == Kind::Pointer);
  }
  bool ReadEntry(const Json& from, const Type& type, void* value) {
    // The entry stays as the container made it: [1, null, 3] gives a list of three numbers. Custom
    // types get to see the null, since only their own reader knows what it means to them.
    bool isEmptyValue = from.IsNull() && !_options.refuseUnknown && type.kind != Kind::Custom;
    return isEmptyValue || Read(from, type, value);
  }

  bool ReadList(const Json& from, const Type& type, void* value) {
    if (!from.IsArray()) return Fail(from, "wants a list");
    // Comes after the check, so a value that is no list doesn't cost the old entries.
    type.container->clear(value);
    for (std::size_t i = 0; i < from.Size(); ++i) {
      if (IsNoEntry(from[i], *type.element)) continue;
      // A polymorphic element of an unknown kind leaves no hole behind.
      void* element = type.container->append(value);
      // The index is the one in the JSON; entries left out before it don't shift the place an
      // error names.
      if (!ReadEntry(from[i], *type.element, element)) return Under("[" + std::to_string(i) + "]");
      if (_dropped) type.container->removeLast(value);
      _dropped = false;
    }
    return true;
  }

  // The length belongs to the C++ type, so both too few and too many entries are refused, and
  // entries are read over the old ones.
  bool ReadArray(const Json& from, const Type& type, void* value) {
    if (!from.IsArray()) return Fail(from, "wants a list");
    std::size_t size = type.container->size(value);
    if (from.Size() != size) return Fail(from, "wants " + std::to_string(size) + " entries");
    for (std::size_t i = 0; i < size; ++i)
      if (!ReadEntry(from[i], *type.element, type.container->at(value, i))) return Under("[" + std::to_string(i) + "]");
    return true;
  }

  bool ReadMap(const Json& from, const Type& type, void* value) {
    if (!from.IsObject()) return Fail(from, "wants an object");
    type.container->clear(value);
    // IsNoEntry must be asked before insert runs, or a null record would leave its key in the map.
    for (const Json::Member& member : from.Members())
      if (!IsNoEntry(member.second, *type.element) &&
          !ReadEntry(member.second, *type.element, type.container->insert(value, member.first)))
        return Under("." + member.first);
    return true;
  }

  bool ReadPointer(const Json& from, const Type& type, void* value) {
    type.container->clear(value);
    if (from.IsNull()) return true;
    const Tagged* tagged = type.element->tagged;
    if (!tagged) return Read(from, *type.element, type.container->append(value));
    if (!from.IsObject()) return Fail(from, "wants an object");
    std::string_view tag = from[tagged->key].Text();
    // A tag that is missing, empty or no text chooses the fallback.
    void* made = type.container->make(value, tag.empty() ? tagged->fallback : tag);
    // An unknown tag is no error: this assigns and returns true, and ReadList takes the empty
    // element out again.
    if (!made) return _dropped = true;
    // Reads by the type of the object made, not by the declared one, so the fields of the chosen
    // kind are found.
    return Read(from, type.container->typeOf(made), made);
  }

  // The message starts with ": " or ".key: ", so that Under can put steps right before it.
  bool Fail(const Json& at, std::string_view problem, std::string_view key = {}) {
    error = (key.empty() ? "" : "." + std::string(key)) + ": " + std::string(problem);
    if (at.Line()) error += " (line " + std::to_string(at.Line()) + ")";
    return false;
  }
  bool Under(const std::string& step) {
    error = step + error;
    return false;
  }

  JsonReadOptions _options;
  bool _dropped = false;  // the pointer just read holds nothing, because nobody knows its tag
};

// Numbers, booleans and records never count as empty, so OmitEmpty still writes 0 and false.
bool IsEmpty(const Type& type, const void* value) {
  if (type.container) return type.container->size(value) == 0;
  if (type.kind == Kind::Text) return As<std::string>(value).empty();
  if (type.kind == Kind::Name) return As<Name>(value).Empty();
  return false;
}

void WriteFields(JsonWriter& to, const Type& type, const void* record, const JsonWriteOptions& options) {
  struct Context {
    JsonWriter& to;
    const Field& field;
    const JsonWriteOptions& options;
  };
  // Captures nothing, so it can be passed as a plain function; all it needs comes through the
  // context pointer. A getter hands its value to this function instead of returning it.
  auto write = [](const void* value, void* context) {
    auto& [writer, field, writeOptions] = *static_cast<Context*>(context);
    bool absent =
        (field.type->kind == Kind::Optional || field.type->kind == Kind::Pointer) && IsEmpty(*field.type, value);
    if (absent && !(field.flags & WriteNull)) return;
    // Stronger than WriteNull: with both flags an empty optional is left out.
    if ((field.flags & OmitEmpty) && IsEmpty(*field.type, value)) return;
    writer.Key(field.name);
    WriteJson(writer, *field.type, value, writeOptions);
  };
  to.BeginObject();
  for (const Field& field : type.Fields()) {
    if ((field.flags & NotTraveling) || (options.skipDerived && (field.flags & Derived))) continue;
    Context context{to, field, options};
    if (field.get) field.get(record, write, &context);
    else write(field.In(record), &context);
  }
  to.EndObject();
}

}  // namespace

std::optional<std::string> ReadJson(const Json& from, const Type& type, void* value, JsonReadOptions options) {
  Reader reader(options);
  if (reader.Read(from, type, value)) return std::nullopt;
  std::string error = std::move(reader.error);
  // The outermost step leaves its mark in front: ".Pawns[3].Level: wants a number" loses the dot,
  // and ": wants an object" at the root becomes "wants an object".
  error.erase(0, error.find_first_not_of(". :"));
  return error;
}

// Reads with the default options, and leaves `error` alone on success.
bool detail::ReadValue(const Json& from, const Type& type, void* value, std::string& error) {
  auto problem = ReadJson(from, type, value);
  if (problem) error = std::move(*problem);
  return !problem;
}

void WriteJson(JsonWriter& to, const Type& type, const void* value, JsonWriteOptions options) {
  switch (type.kind) {
    case Kind::Bool: return to.Bool(As<bool>(value));
    case Kind::Int32: return to.Int(As<std::int32_t>(value));
    case Kind::Int64: return to.Int(As<std::int64_t>(value));
    case Kind::Float: return to.Float(As<float>(value));
    case Kind::Double: return to.Number(As<double>(value));
    case Kind::Enum: {
      std::int32_t number = As<std::int32_t>(value);
      std::string_view name = options.enumNames ? NameOf(type, number) : std::string_view{};
      // A number without a name is written as it is.
      return name.empty() ? to.Int(number) : to.Text(name);
    }
    case Kind::Text: return to.Text(As<std::string>(value));
    case Kind::Name: return to.Text(As<Name>(value).Text());
    case Kind::Record: return WriteFields(to, type, value, options);
    case Kind::Custom: return type.custom->write(type, value, to);
    case Kind::Optional:
    case Kind::Pointer: {
      if (type.container->size(value) == 0) return to.Null();
      // `at` takes a mutable pointer because reading uses it too; nothing is changed through it
      // here.
      const void* element = type.container->at(const_cast<void*>(value), 0);
      // typeOf, where there is one, gives the type of the object actually held, so its own fields
      // are written too.
      return WriteJson(to, type.container->typeOf ? type.container->typeOf(element) : *type.element, element, options);
    }
    case Kind::List:
    case Kind::Array:
    case Kind::Map: {
      const ContainerOps& ops = *type.container;
      std::size_t size = ops.size(value);
      type.kind == Kind::Map ? to.BeginObject() : to.BeginArray();
      for (std::size_t i = 0; i < size; ++i) {
        if (type.kind == Kind::Map) to.Key(ops.keyAt(value, i));
        WriteJson(to, *type.element, ops.at(const_cast<void*>(value), i), options);
      }
      return type.kind == Kind::Map ? to.EndObject() : to.EndArray();
    }
  }
}

}  // namespace base
