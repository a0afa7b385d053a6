#pragma once
// A part of a message that may be missing. It doesn't take the rest along when it can't be read: then it counts as
// missing, or of a list the entries from the first broken one on.

#include "base/json.h"
#include "base/log.h"

namespace net {

template <class T>
struct Lenient : std::optional<T> {
  using std::optional<T>::optional;
};

}  // namespace net

template <class T>
struct base::Describe<net::Lenient<T>> {
  using Value = net::Lenient<T>;
  static std::size_t Size(const void* value) { return detail::As<Value>(value) ? 1 : 0; }
  static bool Read(const Json& from, const Type&, void* value, std::string&) {
    Value& part = detail::As<Value>(value);
    auto problem = ReadJson(from, part.emplace());
    if (!problem) return true;
    LogWarning("[NetworkManager] " + std::string(typeOf<T>.name) + " illisible : " + *problem);
    if constexpr (typeOf<T>.kind == Kind::List) {
      if (!part->empty()) part->pop_back();
    } else {
      part.reset();
    }
    return true;
  }
  static void Write(const Type&, const void* value, JsonWriter& to) {
    WriteJson(to, typeOf<T>, &*detail::As<Value>(value));
  }
  static constexpr ContainerOps container{.size = &Size};
  static constexpr CustomOps custom{.read = &Read, .write = &Write};
  static constexpr Type Make() {
    return {.kind = Kind::Custom,
            .name = "lenient",
            .size = sizeof(Value),
            .assign = &detail::Assign<Value>,
            .equal = nullptr,
            .element = &typeOf<T>,
            .container = &container,
            .custom = &custom};
  }
};
