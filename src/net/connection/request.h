#pragma once
// What the client says: {"action": ..., its keys in the order given}.

#include <initializer_list>
#include <string>
#include <string_view>

#include "base/json.h"

namespace net {

// A key and its value. An absent value leaves the key out.
struct Key {
  std::string_view name;
  std::string json;

  template <class T>
  Key(std::string_view key, const T& value) : name(key), json(base::WriteJson(value)) {}
  template <class T>
  Key(std::string_view key, const std::optional<T>& value) : name(key), json(value ? base::WriteJson(*value) : "") {}
  Key(std::string_view key, std::string_view value) : Key(key, std::string(value)) {}
  Key(std::string_view key, const char* value) : Key(key, std::string(value)) {}
};

struct Request {
  std::string json;
  std::string shown;  // the same for the log, without secrets
};

Request WriteRequest(std::string_view action, std::initializer_list<Key> keys);

}  // namespace net
