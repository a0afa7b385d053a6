#pragma once
// The match that runs: what all its flows share, and what panels, input and board read. Only flows write to it.

#include "base/containers.h"
#include "base/event.h"
#include "core/model/turn_result.h"
#include "core/planning/action_server.h"
#include "match/board/match_info.h"
#include "match/orchestration/match_kind.h"

namespace core {
struct MultiboardGameState;
struct MultiboardTurnResult;
}// namespace core

namespace match {

class AnimationPlayer;
class BoardRenderer;
class MapManager;

// How both sides present themselves. Empty: nothing chosen, or not known.
struct MatchParticipants {
  std::string LocalUsername, OpponentUsername;
  std::string LocalRidozId, OpponentRidozId;
  std::string LocalBoatId, OpponentBoatId;
  std::string LocalKingSkinId, OpponentKingSkinId;
};

class MatchSession : public MatchInfo, public MatchParticipants {
 public:
  explicit MatchSession(Component& orchestrator) : orchestrator(orchestrator) {}
  MatchSession(const MatchSession&) = delete;

  Component& orchestrator;  // whose sequences those of the match are
  Ref<BoardRenderer> board;
  Ref<MapManager> mapManager;
  Ref<AnimationPlayer> animations;

  // --- which match ---
  GameMode gameMode = GameMode::Solo;
  MatchFlow* flow = nullptr;  // none: turns are resolved as in a match against the computer
  const MatchKind& Kind() const { return flow ? flow->kind : KindOf(gameMode); }
  void Run(GameMode mode) { gameMode = mode, flow = nullptr; }
  void Run(MatchFlow& with) { gameMode = with.kind.mode, flow = &with; }  // it must outlive the match
  virtual void ResetPerGameRuntimeState() = 0;  // each start of a match begins with it
  virtual void LeaveMatch() = 0;                // also for one that begins in the middle of something else
  virtual void ReturnToMainMenu() = 0;          // leaves any match
  const GameState* CurrentState() const override { return _state.get(); }
  GameState* State() { return _state.get(); }  // for those who change it
  void SetCurrentState(GameState state);       // it keeps its place: pointers to it see the new one
  void DropCurrentState();
  bool IsCurrentGame(Name gameId) const { return _state && _state->GameId == gameId; }
  Name LocalPlayerId() const override { return localPlayerId; }  // for a spectator the one in the first seat
  Name localPlayerId;
  Name realUserId;  // in tower-defence versus, whose boards all call their owner "player1"
  const PositionMirror& Mirror() const override { return mirror; }
  PositionMirror mirror;

  bool IsOnlineMode() const { return gameMode == GameMode::Online; }
  bool IsOnlineDuel() const;
  bool IsOnDemandBotDuel() const;
  bool IsOnServer() const { return (IsOnlineMode() && !IsReplay) || realUserId; }  // played or watched
  bool IsTowerDefenseMode() const override { return gameMode == GameMode::TowerDefense; }
  bool IsTDMultiplayerMode() const override { return gameMode == GameMode::TDMultiplayer; }
  bool IsPuzzleMode() const override { return gameMode == GameMode::Puzzle; }
  bool IsPuzzleSprint() const override { return isPuzzleSprint; }
  bool isPuzzleSprint = false;
  bool IsPuzzleEditMode() const { return gameMode == GameMode::PuzzleEdit; }
  bool IsTournamentGame() const;
  bool IsLiveSpectator() const override { return isLiveSpectator; }
  bool isLiveSpectator = false;

  const core::Player* GetLocalPlayer() const;
  std::vector<const Pawn*> GetLocalPawns() const;  // fallen ones too

  // --- the turn ---
  std::span<const core::GameAction> PendingActions() const override;
  std::unique_ptr<core::IActionServer> actionServer;  // holds the local player's plan; none for spectators
  bool TurnSubmitted = false;  // the plan is sent or being resolved
  bool IsPlayerReady = false;  // the same in tower-defence versus, where planning goes on
  bool IsResolving = false;    // a turn is being played
  bool IsResumedGame = false;
  bool IsReplay = false;       // of a whole match
  bool IsReplayingHistory() const override { return isReplayingHistory; }
  bool isReplayingHistory = false;
  bool IsPuzzlePlayLocked = false;
  std::optional<core::TurnResult> LastTurnResult;
  GameState* StateBeforeTurn() const override { return IsResolving || isReplayingHistory ? _state.get() : nullptr; }
  const GameState* StateAfterTurn() const override { return LastTurnResult ? &LastTurnResult->NewState : nullptr; }

  // --- tower-defence versus; the current state is the board that is looked at ---
  base::Shared<core::MultiboardGameState> MultiboardState;  // none in other modes
  base::Shared<core::MultiboardTurnResult> LastMultiboardResult;
  Name TDMultiUserId() const { return realUserId ? realUserId : localPlayerId; }  // the key of the own board
  base::Event<> OnVersusShown;                   // a game has come onto the board
  base::Event<> OnBoardsChanged;                 // by a turn, the last one too
  base::Event<Name /*playerId*/> OnBoardViewed;  // the own one too
  Name viewedPlayerId;  // none: the own one
  Name ViewingPlayerId() const { return viewedPlayerId ? viewedPlayerId : localPlayerId; }
  Name DefenderId() const { return IsSpectating() ? Name("player1") : localPlayerId; }  // as that board calls him
  bool IsSpectating() const { return viewedPlayerId && viewedPlayerId != localPlayerId; }

  // --- switches of lessons and staged scenes ---
  bool DisableAI = false;  // computer players do nothing
  base::OrderedMap<core::PlayerActions, Name>
      ScriptedSoloActions;  // plans that count in place of those of these players
  bool SkipResultFilter = false;                                    // also hidden things are shown
  std::function<void()> ownExit;                                    // how players leave, if not straight to the menu

  // --- what happens ---
  base::Event<const GameState& /*before the turn*/> OnPreTurnResolution;
  base::Event<> OnTurnResolved;  // it was played, and the next one can be planned
  base::Event<Name /*winnerId*/> OnGameOverEvent;  // none after a draw or a lost tower
  base::Event<> OnTimerStarted;
  base::Event<> OnPlansHidden;  // arrows and marks of planned actions have to go
  struct CompanionsThere {
    bool mascots = false, boats = false;
  };
  base::Event<CompanionsThere&> OnLocalCompanionsKnown;  // they may have been put up before; who changes them says so
  base::Event<const std::string& /*gameId*/, const GameState&> OnDraftStarting;

  void DrawBoard(bool skipGround = false);  // with all effects, without plans
  void HidePlans();
  void BreakOffTurn();  // and forgets those before it: something else comes onto the same board
  void HideCompanions();  // mascots and boats
  void TakeEquippedCompanions();
  std::string ResolveLocalKingSkinId() const;  // the stored choice where the match names none; not for a spectator
  void PlanOffline();  // the rules on this device answer; the plan is empty

 private:
  std::unique_ptr<GameState> _state;
};

// The skin that the player chose for the king on this device.
std::string SavedKingSkinId();

}  // namespace match
