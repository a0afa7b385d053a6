/*
 * Gathers what the network tells of the opponent into plain fields, and turns these into pills,
 * shields and sounds when the update methods are called. A new count or a ready opponent waits for
 * the next update, while a withdrawn ready hides the mark at once. Flags of who was ready before
 * make each mark and its burst come once, until a turn's result or the next beginning clears them.
 * Watchers are served by ShowMarks, which has flags of its own.
 */
#include "match/hud/frame/ready_indicators.h"

#include <algorithm>

#include "engine/skeleton/skeleton_graphic.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/plan/action_row.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

// The opponent of a puzzle plans only after the player: its pills say in advance how many pawns will act.
int ActingPawnsOfPuzzleOpponent(GameManager& game) {
  if (!game.IsPuzzleMode() || !game.CurrentState()) return 0;
  int living = 0;
  for ([[maybe_unused]] const Pawn& pawn : game.CurrentState()->GetPlayerPawns("player2")) ++living;
  // With 2 living pawns and 3 actions a turn this gives 2, as each pill stands for a pawn.
  return std::min(living, game.puzzles().PuzzleActionsPerTurnBot());
}

}  // namespace

// --- pills ------------------------------------------------------------------------------------------------------

void PillRow::Bind(Pills pills) {
  _pills = std::move(pills);
  // Also sets the count to 0; with the old count UpdatePills would take new pills for lit ones and
  // skip them.
  DeactivateAllPills();
}

bool PillRow::UpdatePills(int target) {
  target = std::clamp(target, 0, static_cast<int>(_pills.size()));
  // Starts at the old count, so pills that are lit already keep their loop instead of playing the
  // first animation again.
  for (int i = _count; i < target; ++i) {
    engine::SetActive(_pills[i], true);
    Play(_pills[i].Get(), "VALIDED_");
  }
  for (int i = target; i < _count; ++i) engine::SetActive(_pills[i], false);
  return target > std::exchange(_count, target);
}

void PillRow::PlayReadyBurst() {
  for (int i = 0; i < _count; ++i)
    if (engine::IsActive(_pills[i])) Play(_pills[i].Get(), "FULL_VALIDED_");
}

void PillRow::DeactivateAllPills() {
  for (const auto& pill : _pills) engine::SetActive(pill, false);
  _count = 0;
}

void PillRow::Play(Object* pill, const std::string& once) const {
  auto* skeleton = pill ? pill->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  engine::Play(skeleton, once + _color, false);
  engine::Queue(skeleton, "PILLS_" + _color, true);
}

// --- both sides -------------------------------------------------------------------------------------------------

void ReadyIndicators::Enabled() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.match.OnOpponentActionCount, [this](int pawns) { _opponentActionCount = pawns; });
  WhileEnabled(network.match.OnOpponentReady, [this] { _opponentReady = true; });
  WhileEnabled(network.match.OnOpponentUnready, &ReadyIndicators::OnOpponentUnready);
  // The turn stays submitted while it is played, so the player's mark comes once more to open it.
  WhileEnabled(network.match.OnTurnResult, [this](const auto&) { Forget(); });
}

void ReadyIndicators::Bind(const TurnInfoBar& bar) {
  if (bar.ActiveBlue) _bluePills.Bind(bar.ActiveBlue->pills);
  if (bar.ActiveRed) _redPills.Bind(bar.ActiveRed->pills);
  _blueMark = bar.blueReady;
  _redMark = bar.redReady;
}

void ReadyIndicators::UpdateActionCounters(const GameManager& game) {
  int acting = CountActingPawns(game.PendingActions());
  // Both rows are updated before the results are tested: a call inside the || would be skipped
  // whenever the first row had grown.
  bool grewInBar = _bluePills.UpdatePills(acting), grewInHeader = _headerPills.UpdatePills(acting);
  if (grewInBar || grewInHeader) ui::SoundManager::Sfx(&ui::Sounds::actionQueued);
  _redPills.UpdatePills(_opponentActionCount);
}

void ReadyIndicators::UpdateReadyIndicators(GameManager& game) {
  bool isValidated = game.planning().IsTurnValidated();
  // Remembers the new value and returns the old, so the code below acts on a change and not on
  // every frame.
  bool wasReady = std::exchange(_blueWasReady, isValidated);
  if (isValidated && !wasReady) {
    if (_blueMark) _blueMark->Show();
    _bluePills.PlayReadyBurst();
    _headerPills.PlayReadyBurst();
  }
  if (!isValidated && wasReady && _blueMark) _blueMark->Hide();
  // While a turn is played he is ready for the next one, whose beginning shows it.
  if (_opponentReady && !game.IsResolving && !std::exchange(_redWasReady, true)) {
    // The exchange stands last in the condition: while a turn is being resolved _redWasReady stays
    // false, and the mark can still come afterwards.
    if (_redMark) _redMark->Show();
    _redPills.PlayReadyBurst();
    ui::SoundManager::Sfx(&ui::Sounds::opponentReady);
  }
}

void ReadyIndicators::OnOpponentUnready() {
  // The sound comes only if the ready mark had been announced; a ready withdrawn before that
  // passes in silence.
  if (_redWasReady) ui::SoundManager::Sfx(&ui::Sounds::opponentUnready);
  _opponentReady = _redWasReady = false;
  if (_redMark) _redMark->Hide();
}

void ReadyIndicators::BeginTurn(GameManager& game) {
  // Has to come first, as it would wipe the opponent's count and readiness that are set further
  // down.
  Forget();
  HideMarks();
  for (PillRow* row : {&_bluePills, &_redPills, &_headerPills}) row->DeactivateAllPills();
  _opponentActionCount = ActingPawnsOfPuzzleOpponent(game);
  if (!game.IsOnlineDuel()) return;
  // He may have seen the last turn to its end before the player did.
  const net::MatchChannel::Opponent& opponent = net::NetworkManager::Instance().match.CurrentOpponent();
  _opponentActionCount = opponent.actionCount;
  _opponentReady = opponent.isReady;
}

void ReadyIndicators::HideMarks() {
  // Cleared along with the marks, or ShowMarks would see no change and leave a hidden mark hidden.
  _isBlueShown = _isRedShown = false;
  for (const auto& mark : {_blueMark, _redMark})
    if (mark) mark->Hide();
}

void ReadyIndicators::ShowMarks(bool blue, bool red) {
  auto show = [](const Ref<ReadyMark>& mark, bool& was, bool is) {
    // Acts on a change only, since Show starts the fade anew and the spectator view calls this at
    // each update.
    if (std::exchange(was, is) != is && mark) is ? mark->Show() : mark->Hide();
  };
  show(_blueMark, _isBlueShown, blue);
  show(_redMark, _isRedShown, red);
}

// Leaves the marks and pills on screen as they are; BeginTurn puts those out itself.
void ReadyIndicators::Forget() {
  _opponentActionCount = 0;
  _opponentReady = _blueWasReady = _redWasReady = false;
}

}  // namespace match
