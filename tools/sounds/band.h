#pragma once
// The instruments that recipes name.

#include <map>
#include <string>

#include "script.h"
#include "tone.h"

namespace sounds {

class Band {
 public:
  // Each block is an instrument, "bell" or "bell from celesta", and the settings of its tone.
  explicit Band(const std::string& file);
  const Tone& Find(const Line& line, const std::string& name) const;

 private:
  std::map<std::string, Tone> _tones;
};

}  // namespace sounds
