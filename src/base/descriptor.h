#pragma once
// Run-time descriptions of types. A record names its fields once, with FIELDS; reading, writing,
// comparing, cloning, binding and linting are algorithms over that list.
//
//   struct EnergyPickup {
//     int Amount = 1;
//     bool IsLarge() const { return Amount > 5; }
//     FIELDS(EnergyPickup, Amount, (IsLarge, base::Derived))
//   };

#include <array>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace base {

class Name;
struct Type;

enum class Kind : std::uint8_t {
  Bool,
  Int32,
  Int64,
  Float,
  Double,
  Enum,
  Text,
  Name,
  Record,
  List,       // any sequence that can be appended to
  Array,      // fixed length
  Map,        // text keys, in the order of the container
  Optional,   // absent or a value; written as null or left out
  Pointer,    // absent or an owned or shared record, of its own type where the record is polymorphic
  Custom,     // described by `Type::custom`: the engine's references, colours written as text
};

class Json;
class JsonWriter;

enum FieldFlags : std::uint32_t {
  Plain = 0,
  Derived = 1,       // a getter: written, never read
  NotCopied = 2,     // run-time state that a clone starts without
  OmitEmpty = 4,     // left out when it holds its empty value
  WriteNull = 8,     // an absent value is written as null instead of being left out
  NotTraveling = 16, // neither read nor written
};

struct Field {
  std::string_view name;  // the key in JSON and the part id in templates
  const Type* type = nullptr;
  std::size_t offset = 0;
  std::uint32_t flags = Plain;
  // Derived fields only: computes the value and hands it to `use`.
  void (*get)(const void* record, void (*use)(const void* value, void* context), void* context) = nullptr;
  // Derived fields that can be written to: `(Key, base::SetBy<&Record::SetKey>)`.
  bool (*set)(const Json& from, void* record, std::string& error) = nullptr;

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct EnumValue {
  std::string_view name;
  int value;
};

// What lists, arrays, maps, optionals and pointers have in common.
struct ContainerOps {
  std::size_t (*size)(const void*) = nullptr;
  void (*clear)(void*) = nullptr;
  void* (*at)(void*, std::size_t) = nullptr;                       // in order; optional and pointer: 0
  void* (*append)(void*) = nullptr;                                // a default element
  void (*removeLast)(void*) = nullptr;                             // lists
  void* (*insert)(void*, std::string_view key) = nullptr;          // maps
  std::string_view (*keyAt)(const void*, std::size_t) = nullptr;   // maps
  const Type& (*typeOf)(const void* element) = nullptr;            // polymorphic pointers
  void* (*make)(void* pointer, std::string_view tag) = nullptr;    // polymorphic pointers; none when unknown
};

// How a polymorphic record travels: the key that holds its tag and the tag of an object without one.
struct Tagged {
  std::string_view key;
  std::string_view fallback;
};

struct CustomOps {
  bool (*read)(const Json& from, const Type& type, void* value, std::string& error) = nullptr;
  void (*write)(const Type& type, const void* value, JsonWriter& to) = nullptr;
  const void* detail = nullptr;  // for the layer that made the kind
};

struct Type {
  Kind kind;
  std::string_view name;
  std::size_t size;
  void (*assign)(void* to, const void* from);  // none for types that cannot be copied
  bool (*equal)(const void*, const void*);     // plain values only; records and containers compare by parts
  std::span<const Field> (*fields)() = nullptr;
  std::span<const EnumValue> (*values)() = nullptr;
  const Type* element = nullptr;
  const ContainerOps* container = nullptr;
  const CustomOps* custom = nullptr;
  const Tagged* tagged = nullptr;

  std::span<const Field> Fields() const { return fields ? fields() : std::span<const Field>{}; }
  const Field* FindField(std::string_view fieldName) const;
};

// The name of an enumeration's value, empty for a number without one.
std::string_view NameOf(const Type& enumeration, int value);
std::optional<int> ValueOf(const Type& enumeration, std::string_view name);

bool Equal(const Type& type, const void* a, const void* b);
// Copies every described field that a clone keeps.
void CopyFields(const Type& type, void* to, const void* from);

// --- from C++ types to descriptions ---------------------------------------------------------------

template <class T>
struct Describe;  // specialised below, by FIELDS and ENUM, and by upper layers for their own kinds

template <class T>
inline constexpr Type typeOf = Describe<T>::Make();

template <class T>
const Type& TypeOf() {
  return typeOf<T>;
}

template <class T>
concept Described = requires { T::DescribedFields(); };

template <class T>
concept Polymorphic = requires(const T& value) {
  T::MakeTagged(std::string_view{});
  value.DynamicType();
};

namespace detail {

template <class T>
constexpr std::string_view TypeName() {
  std::string_view text = __PRETTY_FUNCTION__;
  auto from = text.find("T = ") + 4;
  text = text.substr(from, text.find_first_of(";]", from) - from);
  auto colon = text.find('<') == text.npos ? text.rfind("::") : text.npos;
  return colon == text.npos ? text : text.substr(colon + 2);
}

template <class T>
void Assign(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}
template <class T>
bool Same(const void* a, const void* b) {
  return *static_cast<const T*>(a) == *static_cast<const T*>(b);
}
template <class T>
constexpr bool copyable = std::is_copy_assignable_v<T>;
template <class T>  // a vector of move-only elements calls itself copyable
  requires requires { typename T::value_type; }
constexpr bool copyable<T> = std::is_copy_constructible_v<typename T::value_type>;
template <class K, class V, class C, class A>
constexpr bool copyable<std::map<K, V, C, A>> = std::is_copy_constructible_v<V>;

template <class T>
constexpr auto AssignOf() {
  if constexpr (copyable<T>) return &Assign<T>;
  else return static_cast<void (*)(void*, const void*)>(nullptr);
}

template <class T, Kind kind>
struct Scalar {
  static constexpr Type Make() {
    return {.kind = kind, .name = TypeName<T>(), .size = sizeof(T), .assign = &Assign<T>, .equal = &Same<T>};
  }
};

template <class T>
T& As(void* value) {
  return *static_cast<T*>(value);
}
template <class T>
const T& As(const void* value) {
  return *static_cast<const T*>(value);
}

template <class List>
struct ListOps {
  static std::size_t Size(const void* list) { return As<List>(list).size(); }
  static void Clear(void* list) { As<List>(list).clear(); }
  static void* At(void* list, std::size_t index) { return &As<List>(list)[index]; }
  static void* Append(void* list) { return &As<List>(list).emplace_back(); }
  static void RemoveLast(void* list) { As<List>(list).pop_back(); }
  static constexpr ContainerOps ops{
      .size = &Size, .clear = &Clear, .at = &At, .append = &Append, .removeLast = &RemoveLast};
};

template <class List>
struct SequenceOf {
  static constexpr Type Make() {
    return {.kind = Kind::List,
            .name = "list",
            .size = sizeof(List),
            .assign = AssignOf<List>(),
            .equal = nullptr,
            .element = &typeOf<typename List::value_type>,
            .container = &ListOps<List>::ops};
  }
};

template <class Pointer>
struct PointerOps {
  using T = typename Pointer::element_type;
  using Value = std::remove_const_t<T>;
  static std::size_t Size(const void* p) { return As<Pointer>(p) ? 1 : 0; }
  static void Clear(void* p) { As<Pointer>(p).reset(); }
  static void* At(void* p, std::size_t) { return const_cast<Value*>(As<Pointer>(p).get()); }
  static void* Append(void* p) {
    if constexpr (Polymorphic<T>) return nullptr;
    else {
      auto made = std::make_unique<Value>();
      void* value = made.get();
      As<Pointer>(p) = std::move(made);
      return value;
    }
  }
  static const Type& TypeOfElement(const void* element) {
    if constexpr (Polymorphic<T>) return static_cast<const T*>(element)->DynamicType();
    else return typeOf<Value>;
  }
  static void* MakeTagged(void* p, std::string_view tag) {
    if constexpr (Polymorphic<T>) {
      auto made = Value::MakeTagged(tag);
      void* value = made.get();
      As<Pointer>(p) = std::move(made);
      return value;
    } else return Append(p);
  }
  static constexpr ContainerOps ops{
      .size = &Size, .clear = &Clear, .at = &At, .append = &Append, .typeOf = &TypeOfElement, .make = &MakeTagged};
};

template <class Pointer>
struct PointerTo {
  static constexpr Type Make() {
    using Value = std::remove_const_t<typename Pointer::element_type>;
    return {.kind = Kind::Pointer,
            .name = "pointer",
            .size = sizeof(Pointer),
            .assign = AssignOf<Pointer>(),
            .equal = nullptr,
            .element = &typeOf<Value>,
            .container = &PointerOps<Pointer>::ops};
  }
};

template <class T>
constexpr const Tagged* TaggedOf() {
  if constexpr (requires { T::tagged; }) return &T::tagged;
  else return nullptr;
}

template <class Self, auto member>
struct Member {
  template <class C, class M>
  static M DataType(M C::*);
  static std::size_t Offset() {
    using M = decltype(DataType(member));
    M Self::*own = member;  // a base's member seen from the record itself
    return static_cast<std::size_t>(std::bit_cast<std::ptrdiff_t>(own));
  }
  static void Get(const void* record, void (*use)(const void*, void*), void* context) {
    const auto& value = (static_cast<const Self*>(record)->*member)();
    use(&value, context);
  }
};

template <class Self, auto member>
Field MakeField(std::string_view name, std::uint32_t flags = Plain) {
  if constexpr (std::is_member_function_pointer_v<decltype(member)>) {
    using Value = std::remove_cvref_t<decltype((std::declval<const Self&>().*member)())>;
    return {.name = name, .type = &typeOf<Value>, .flags = flags | Derived, .get = &Member<Self, member>::Get};
  } else {
    using Value = std::remove_cvref_t<decltype(std::declval<Self&>().*member)>;
    return {.name = name, .type = &typeOf<Value>, .offset = Member<Self, member>::Offset(), .flags = flags};
  }
}

bool ReadValue(const Json& from, const Type& type, void* value, std::string& error);

template <auto setter>
struct Setter {
  template <class Self, class Value>
  static bool Call(const Json& from, void* record, std::string& error, void (Self::*)(Value)) {
    std::remove_cvref_t<Value> value{};
    if (!ReadValue(from, typeOf<std::remove_cvref_t<Value>>, &value, error)) return false;
    (static_cast<Self*>(record)->*setter)(std::move(value));
    return true;
  }
  static bool Set(const Json& from, void* record, std::string& error) { return Call(from, record, error, setter); }
};

template <class Self, auto member, auto setter>
Field MakeField(std::string_view name, Setter<setter>) {
  Field field = MakeField<Self, member>(name);
  field.set = &Setter<setter>::Set;
  return field;
}

std::vector<Field> Join(std::span<const Field> first, std::span<const Field> second);

}  // namespace detail

template <auto setter>
inline constexpr detail::Setter<setter> SetBy;

// clang-format off
template <> struct Describe<bool> : detail::Scalar<bool, Kind::Bool> {};
template <> struct Describe<std::int32_t> : detail::Scalar<std::int32_t, Kind::Int32> {};
template <> struct Describe<std::int64_t> : detail::Scalar<std::int64_t, Kind::Int64> {};
template <> struct Describe<float> : detail::Scalar<float, Kind::Float> {};
template <> struct Describe<double> : detail::Scalar<double, Kind::Double> {};
template <> struct Describe<std::string> : detail::Scalar<std::string, Kind::Text> {};
// clang-format on

template <Described T>
struct Describe<T> {
  static constexpr Type Make() {
    return {.kind = Kind::Record,
            .name = detail::TypeName<T>(),
            .size = sizeof(T),
            .assign = detail::AssignOf<T>(),
            .equal = nullptr,
            .fields = &T::DescribedFields,
            .tagged = detail::TaggedOf<T>()};
  }
};

template <class T>
  requires std::is_enum_v<T>
struct Describe<T> {
  static_assert(sizeof(T) == 4, "described enumerations are 32 bits wide");
  static std::span<const EnumValue> Values() { return DescribedValues(static_cast<T*>(nullptr)); }
  static constexpr Type Make() {
    return {.kind = Kind::Enum,
            .name = detail::TypeName<T>(),
            .size = sizeof(T),
            .assign = &detail::Assign<T>,
            .equal = &detail::Same<T>,
            .values = &Values};
  }
};

template <class T, class A>
struct Describe<std::vector<T, A>> : detail::SequenceOf<std::vector<T, A>> {};

template <class T, std::size_t count>
struct Describe<std::array<T, count>> {
  using Array = std::array<T, count>;
  static std::size_t Size(const void*) { return count; }
  static void* At(void* array, std::size_t index) { return &detail::As<Array>(array)[index]; }
  static constexpr ContainerOps ops{.size = &Size, .at = &At};
  static constexpr Type Make() {
    return {.kind = Kind::Array,
            .name = "array",
            .size = sizeof(Array),
            .assign = detail::AssignOf<Array>(),
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &ops};
  }
};

template <class T>
struct Describe<std::optional<T>> {
  using Value = std::optional<T>;
  static std::size_t Size(const void* value) { return detail::As<Value>(value) ? 1 : 0; }
  static void Clear(void* value) { detail::As<Value>(value).reset(); }
  static void* At(void* value, std::size_t) { return &*detail::As<Value>(value); }
  static void* Append(void* value) { return &detail::As<Value>(value).emplace(); }
  static constexpr ContainerOps ops{.size = &Size, .clear = &Clear, .at = &At, .append = &Append};
  static constexpr Type Make() {
    return {.kind = Kind::Optional,
            .name = "optional",
            .size = sizeof(Value),
            .assign = detail::AssignOf<Value>(),
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &ops};
  }
};

template <class T>
struct Describe<std::shared_ptr<T>> : detail::PointerTo<std::shared_ptr<T>> {};
template <class T>
struct Describe<std::unique_ptr<T>> : detail::PointerTo<std::unique_ptr<T>> {};

// Maps with text keys: `std::map` by key, `base::OrderedMap` by insertion (containers.h).
template <class T, class Compare, class A>
struct Describe<std::map<std::string, T, Compare, A>> {
  using Map = std::map<std::string, T, Compare, A>;
  static std::size_t Size(const void* map) { return detail::As<Map>(map).size(); }
  static void Clear(void* map) { detail::As<Map>(map).clear(); }
  static void* At(void* map, std::size_t index) {
    return &std::next(detail::As<Map>(map).begin(), static_cast<std::ptrdiff_t>(index))->second;
  }
  static void* Insert(void* map, std::string_view key) { return &detail::As<Map>(map)[std::string(key)]; }
  static std::string_view KeyAt(const void* map, std::size_t index) {
    return std::next(detail::As<Map>(map).begin(), static_cast<std::ptrdiff_t>(index))->first;
  }
  static constexpr ContainerOps ops{.size = &Size, .clear = &Clear, .at = &At, .insert = &Insert, .keyAt = &KeyAt};
  static constexpr Type Make() {
    return {.kind = Kind::Map,
            .name = "map",
            .size = sizeof(Map),
            .assign = detail::AssignOf<Map>(),
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &ops};
  }
};

template <class T>
bool Same(const T& a, const T& b) {
  return Equal(typeOf<T>, &a, &b);
}
template <class T>
  requires std::is_enum_v<T>
std::string_view NameOf(T value) {
  return NameOf(typeOf<T>, static_cast<int>(value));
}

}  // namespace base

// --- the macros -------------------------------------------------------------------------------------

#define BASE_PARENS ()
#define BASE_EXPAND(...) BASE_EXPAND4(BASE_EXPAND4(BASE_EXPAND4(BASE_EXPAND4(__VA_ARGS__))))
#define BASE_EXPAND4(...) BASE_EXPAND3(BASE_EXPAND3(BASE_EXPAND3(BASE_EXPAND3(__VA_ARGS__))))
#define BASE_EXPAND3(...) BASE_EXPAND2(BASE_EXPAND2(BASE_EXPAND2(BASE_EXPAND2(__VA_ARGS__))))
#define BASE_EXPAND2(...) BASE_EXPAND1(BASE_EXPAND1(BASE_EXPAND1(BASE_EXPAND1(__VA_ARGS__))))
#define BASE_EXPAND1(...) __VA_ARGS__
#define BASE_EACH(macro, ...) __VA_OPT__(BASE_EXPAND(BASE_EACH_STEP(macro, __VA_ARGS__)))
#define BASE_EACH_STEP(macro, first, ...) macro(first) __VA_OPT__(BASE_EACH_AGAIN BASE_PARENS(macro, __VA_ARGS__))
#define BASE_EACH_AGAIN() BASE_EACH_STEP

// A field is written as its name, or as (name, flags).
#define BASE_SECOND(first, second, ...) second
#define BASE_PROBE(...) ~, BASE_FIELD_WITH_FLAGS
#define BASE_PICK(...) BASE_SECOND(__VA_ARGS__, ~)
#define BASE_FIELD(entry) BASE_PICK(BASE_PROBE entry, BASE_FIELD_PLAIN)(entry)
#define BASE_FIELD_PLAIN(member) ::base::detail::MakeField<Described_, &Described_::member>(#member),
#define BASE_FIELD_WITH_FLAGS(entry) BASE_FIELD_SPLIT entry
#define BASE_FIELD_SPLIT(member, ...) ::base::detail::MakeField<Described_, &Described_::member>(#member, __VA_ARGS__),

// The lists in headers are templates so that a source compiles only those that it asks for.
#define FIELDS(Self, ...)                                                               \
  template <class = void>                                                               \
  static std::span<const ::base::Field> DescribedFields() {                             \
    using Described_ = Self;                                                            \
    static const std::vector<::base::Field> fields{BASE_EACH(BASE_FIELD, __VA_ARGS__)}; \
    return fields;                                                                      \
  }

// In a source, for a record that only declares `static std::span<const base::Field> DescribedFields();`
#define FIELDS_OF(Self, ...)                                                            \
  std::span<const ::base::Field> Self::DescribedFields() {                              \
    using Described_ = Self;                                                            \
    static const std::vector<::base::Field> fields{BASE_EACH(BASE_FIELD, __VA_ARGS__)}; \
    return fields;                                                                      \
  }

// The fields of the base record first, then the record's own.
#define FIELDS_AFTER(Base, Self, ...)                                                                                  \
  template <class = void>                                                                                              \
  static std::span<const ::base::Field> DescribedFields() {                                                            \
    using Described_ = Self;                                                                                           \
    static const std::vector<::base::Field> fields =                                                                   \
        ::base::detail::Join(Base::DescribedFields(), std::vector<::base::Field>{BASE_EACH(BASE_FIELD, __VA_ARGS__)}); \
    return fields;                                                                                                     \
  }

// After an enumeration, in its namespace: ENUM(SpellType, Damage, Control, ...)
#define BASE_ENUM_VALUE(value) ::base::EnumValue{#value, static_cast<int>(Described_::value)},
#define ENUM(Self, ...)                                                                      \
  [[maybe_unused]] inline std::span<const ::base::EnumValue> DescribedValues(Self*) {        \
    using Described_ = Self;                                                                 \
    static constexpr ::base::EnumValue values[] = {BASE_EACH(BASE_ENUM_VALUE, __VA_ARGS__)}; \
    return values;                                                                           \
  }
