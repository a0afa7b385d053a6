#pragma once
// How an operation of the account service went.

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/task.h"

namespace account {

struct AuthError {
  std::string text;       // the pool's message, else its whole answer, else why none came; may be empty
  std::string type;       // "ExpiredCodeException", where the pool names one
  bool isOutage = false;  // nobody refused anything: no answer came, or none that makes sense

  // Whether text or type contains one of them.
  bool Mentions(std::initializer_list<std::string_view> fragments) const;
  bool MentionsAnyCase(std::initializer_list<std::string_view> fragments) const;
};

using Failure = std::optional<AuthError>;  // none: it went well
using Attempt = engine::Task<Failure>;

}  // namespace account
