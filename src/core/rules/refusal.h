#pragma once
// Why the rules say no: a sentence that nobody has written yet, and what it is about. `reasons.h` has the sentences,
// whoever shows one writes it in the player's language.

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "base/name.h"

namespace core {

struct Reason {
  std::string_view Key;     // of its text in the player's language
  std::string_view French;  // what older peers are told
};

// A refusal on its way to the player, perhaps from a server.
struct RefusalMessage {
  std::string Key;                  // none from older servers
  std::vector<std::string> Values;
  std::string Message;              // the whole sentence, for those who don't know the key
  FIELDS(RefusalMessage, Key, Values, Message)
};

// What a sentence is about: a number, or the name of a pawn or a spell.
struct RefusalValue {
  RefusalValue() = default;
  RefusalValue(int number) : Number(number), IsNumber(true) {}
  RefusalValue(base::Name name) : Name(name) {}
  RefusalValue(const std::string& name) : Name(name) {}
  base::Name Name;
  int Number = 0;
  bool IsNumber = false;
};

class Refusal {
 public:
  using Value = RefusalValue;

  Refusal() = default;
  Refusal(const Reason& why, Value first = {}, Value second = {}, Value third = {})
      : _why(&why), _about{first, second, third} {}

  std::string InFrench() const { return Message().Message; }
  RefusalMessage Message() const;

 private:
  const Reason* _why = nullptr;
  std::array<Value, 3> _about;
};

}  // namespace core
