#pragma once
// Before a draft: hands what the menu knows of both players to the going-to-game panel beside it.

#include "menu/shell/draft_screens.h"

namespace menu {

struct FoundMatchScreen : MatchAnnouncement {
  Sequence Play(Versus versus) override;
  Group* Cover() override;
};

}  // namespace menu
