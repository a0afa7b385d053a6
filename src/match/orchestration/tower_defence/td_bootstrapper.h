#pragma once
// Begins a solo game of tower defence when the scene "Game" was opened for one.

#include "match/common.h"

namespace match {

struct TDBootstrapper : Component {
  Name course;  // where the menus name none
  FIELDS(TDBootstrapper, course)
  void Started() override;
};

}  // namespace match
