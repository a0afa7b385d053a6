#pragma once
// What the end of a solo game of tower defence says.

#include "match/end/game_over_panel.h"
#include "net/wire/economy_records.h"

namespace match {

class TowerDefenseFlow;

GameOverResult ResultOfTowerDefence(const TowerDefenseFlow& flow);

// Outside courses. A turn that was never reached before is stored as the record.
GameOverPanel::Content EndFreeTowerDefence(int wave, int turn);

// A level of a course.
struct TDLevelEnd {
  const TowerDefenseFlow& flow;
  int turn = 0;
  int maxBefore = -1;        // the hardest difficulty that was won before this attempt
  net::TDRewardInfo reward;  // of the first win at this difficulty
  std::function<void()> onRestart, onMenu;

  GameOverResult Result() const { return ResultOfTowerDefence(flow); }
  GameOverPanel::Content ForPanel() const;
  EndRequest ForScreen() const;

 private:
  bool IsHarderThanEver() const;
  std::string TellWin(TDEnd& end) const;   // each gives the title
  std::string TellLoss(TDEnd& end) const;
  void TellObjective(TDEnd& end) const;
};

}  // namespace match
