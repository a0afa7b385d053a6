#pragma once
// Solo tower defence: a level of a course, or a free game, until the king falls or the level is won.

#include "content/tower_defence/td_level_rules.h"
#include "core/rules/turn_resolver.h"
#include "core/td/tower_defence_ai.h"
#include "match/orchestration/match_session.h"
#include "match/orchestration/turns/hidden_pawns.h"

namespace match {

class ResolutionSpeed;
class TurnPlayback;
using content::TDCourseSO, content::TDDifficulty, content::TDLevelOutcome, content::TDLevelSO;

enum class TDProgressionKind { None, NextLevel, NextDifficulty };

class TowerDefenseFlow : public MatchFlow {
 public:
  struct Parts {
    TurnPlayback& playback;
    ResolutionSpeed& speed;
  };
  TowerDefenseFlow(MatchSession& match, Parts parts)
      : MatchFlow(KindOf(GameMode::TowerDefense)), _match(match), _parts(parts) {}

  static inline bool PendingOpenTDPanel = false;  // back in the menu

  void StartTDLevel(const TDCourseSO& course, int index, TDDifficulty difficulty);  // it must outlive the match
  void PlayOn();  // at the next level or difficulty after a win, else the same again
  void StartTowerDefense(std::vector<Pawn> playerPawns, content::TDConfig config);
  void SpawnInitialTDWave();  // once the match was introduced
  void Forget();              // the match is left

  bool IsTDCourseMode() const { return _course; }
  const TDLevelSO* CurrentTDLevel() const {
    return _course ? &_course->levels[static_cast<std::size_t>(CurrentTDLevelIndex)] : nullptr;
  }
  int CurrentTDLevelIndex = 0;
  TDDifficulty CurrentTDDifficulty = TDDifficulty::Normal;
  int TDLevelCount() const { return _course ? static_cast<int>(_course->levels.size()) : 0; }
  bool HasNextTDLevel() const { return CurrentTDLevelIndex + 1 < TDLevelCount(); }
  int TDCurrentWave() const { return _manager ? _manager->CurrentWave : 0; }
  TDLevelOutcome LastTDOutcome = TDLevelOutcome::None;

  struct Progression {
    TDProgressionKind kind;
    int levelIndex;
    TDDifficulty difficulty;
  };
  Progression GetTDWinProgression() const;  // what a won level leads to

  base::Event<> OnTDLevelStarted, OnTDLevelIntroComplete;

  void ResolveTurn() override;
  int TurnLimit() const override;
  void GiveUp() override { LastTDOutcome = TDLevelOutcome::Lose; }

 private:
  Sequence ResolveTurnWithDelay();
  bool Decide();  // whether the game is over
  void End(Name winnerId);
  void PrepareNextTurn();

  MatchSession& _match;
  const Parts _parts;
  const TDCourseSO* _course = nullptr;
  std::optional<content::TowerDefenseManager> _manager;
  core::TurnResolver _resolver;
  HiddenPawns _hidden;
  core::TowerDefenseAI _enemies;
};

}  // namespace match
