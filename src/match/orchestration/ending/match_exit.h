#pragma once
// How the settings window gets the player out of the match.

#include "match/common.h"
#include "ui/settings/settings_panel.h"

namespace match {

struct MatchExit : Component, ui::RunningMatch {
  bool CanForfeit() const override;
  void RequestForfeit() override;
  void Leave() override;
  std::string LeaveLabel() const override;
  std::string LeaveWarning() const override;
};

}  // namespace match
