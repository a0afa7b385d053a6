#pragma once

#include "ui/loc/loc.h"

namespace features {

// A text in a table: its key, and the French for a language that lacks it.
struct Words {
  std::string_view key, french;

  template <class... Values>
  std::string operator()(const Values&... values) const {
    return ui::Loc::TOr(key, french, values...);
  }
};

}  // namespace features
