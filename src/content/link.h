#pragma once
// A reference from one catalogue record to another. Files hold the other's id; it leads somewhere once all files are
// read, so records may refer to each other in circles. It may be unset.

#include "base/descriptor.h"
#include "base/json.h"
#include "base/name.h"

namespace content {

struct AnyLink {
  base::Name id;  // as the file has it
  const void* target = nullptr;
};

template <class T>
class Link : private AnyLink {
 public:
  Link() = default;
  Link(const T* to) : AnyLink{{}, to} {}

  const T* Get() const { return static_cast<const T*>(target); }
  const T* operator->() const { return Get(); }
  operator const T*() const { return Get(); }
};

bool ReadLink(const base::Json& from, const base::Type& type, void* link, std::string& error);
void WriteLink(const base::Type& type, const void* link, base::JsonWriter& to);
// The type it leads to; none for other values.
const base::Type* TargetOf(const base::Type& type);

}  // namespace content

template <class T>
struct base::Describe<content::Link<T>> {
  using Link = content::Link<T>;
  static bool Same(const void* a, const void* b) { return detail::As<Link>(a).Get() == detail::As<Link>(b).Get(); }
  static constexpr CustomOps ops{.read = &content::ReadLink, .write = &content::WriteLink, .detail = &typeOf<T>};
  static constexpr Type Make() {
    return {.kind = Kind::Custom,
            .name = "link",
            .size = sizeof(Link),
            .assign = &detail::Assign<Link>,
            .equal = &Same,
            .custom = &ops};
  }
};
