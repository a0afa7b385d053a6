#pragma once
// Runs every match of the scene "Game". It is there as long as the program runs.
//
//   GameManager& game = GameManager::Instance();
//   if (!game.TurnSubmitted) game.planning().AddActionAsync(action, turnNumber);
//   WhileEnabled(game.OnTurnResolved, &GameHud::ShowNextTurn);
//
// It holds the state of the match; what can be done stands in its flows, a header each.

#include "match/orchestration/match_session.h"

namespace match {

class LocalTurns;
class MatchClock;
class MatchBootstrapper;
class MatchEnd;
class OnlineMatch;
class PuzzleFlow;
class PuzzleSprint;
class Replays;
class ResolutionSpeed;
class SoloMatch;
class Spectating;
class StagedMatch;
class TowerDefenseFlow;
class TurnPlanning;
class TurnPlayback;
class VersusFlow;

class GameManager : public Component, public MatchSession {
 public:
  GameManager();
  ~GameManager() override;
  static GameManager& Instance();  // made on first use

  TurnPlanning& planning();   // planning/turn_planning.h: actions, submission
  TurnPlayback& playback();   // turns/turn_playback.h: results that are played, the last turn once more
  ResolutionSpeed& speed();   // turns/resolution_speed.h
  SoloMatch& solo();          // solo/solo_match.h: matches against the computer
  StagedMatch& staged();      // solo/staged_match.h: lessons, trailers, the editor
  LocalTurns& localTurns();   // solo/local_turns.h: how turns are resolved on this device
  PuzzleFlow& puzzles();      // puzzles/puzzle_flow.h
  PuzzleSprint& sprint();     // puzzles/puzzle_sprint.h
  TowerDefenseFlow& towerDefense();  // tower_defence/tower_defence_flow.h
  VersusFlow& versus();       // tower_defence/versus_flow.h
  OnlineMatch& online();      // online/online_match.h: start, resume, draft
  MatchClock& clock();        // online/match_clock.h: the server's time
  Spectating& spectating();   // online/spectating.h
  Replays& replays();         // history/replays.h: of whole matches
  MatchEnd& ending();         // ending/match_end.h: game over, forfeit

  // The scene "Game" begins a match of this kind when it stands, as `begin` says or else as the scene itself does.
  void Choose(GameMode mode, std::function<void()> begin = {});
  void Begin(GameMode mode, std::function<void()> begin = {}, std::string_view scene = "Game");  // and goes there
  void BeginIn(MatchBootstrapper& scene);

  void ReloadTDScene(std::function<void()> begin);
  void ResetPerGameRuntimeState() override;
  void LeaveMatch() override;
  void ReturnToMainMenu() override;

  void Created() override;
  void Frame() override;

 private:
  void RefreshSceneReferences();
  void SceneLoaded(const std::string& scene);

  static inline Ref<GameManager> _instance;
  std::function<void()> _begin;
  struct Flows;
  std::unique_ptr<Flows> _flows;
};

}  // namespace match
