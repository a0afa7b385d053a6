/*
 * Turns a reason and its values into a message with the key, the values as text and the finished
 * sentence.
 */
#include "core/rules/refusal.h"

#include "base/text.h"

namespace core {

// Without a reason the message is empty; otherwise it carries three values, used or not.
RefusalMessage Refusal::Message() const {
  if (!_why) return {};
  auto text = [](const Value& value) { return value.IsNumber ? std::to_string(value.Number) : value.Name.String(); };
  std::vector<std::string> values{text(_about[0]), text(_about[1]), text(_about[2])};
  std::string french = base::Format(_why->French, values[0], values[1], values[2]);
  return {std::string(_why->Key), std::move(values), std::move(french)};
}

}  // namespace core
