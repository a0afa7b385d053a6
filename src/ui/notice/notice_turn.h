#pragma once
// A phone has room for one short notice at a time, whoever it comes from. Each asks for its turn before it shows one,
// and leaves when that has gone. On desktops it is everybody's turn.

#include <algorithm>
#include <vector>

#include "engine/assets/asset.h"

namespace ui {

class NoticeTurn {
 public:
  static bool IsShared() { return engine::IsPhone(); }

  NoticeTurn() = default;
  NoticeTurn(const NoticeTurn&) = delete;
  ~NoticeTurn() { Leave(); }

  bool Take() {  // whether it has come; else this waits for it in the line
    if (!IsShared()) return true;
    if (std::ranges::find(_line, this) == _line.end()) _line.push_back(this);
    return _line.front() == this;
  }
  void Leave() { std::erase(_line, this); }

 private:
  static inline std::vector<NoticeTurn*> _line;
};

}  // namespace ui
