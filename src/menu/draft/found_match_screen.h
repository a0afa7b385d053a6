#pragma once
// Before a draft: hands what the menu knows of both players to the going-to-game panel beside it.

#include "menu/shell/draft_screens.h"

namespace menu {

struct FoundMatchScreen : VersusScreen {
  Sequence Play(Versus versus) override;
};

void RegisterFoundMatch();

}  // namespace menu
