/*
 * Shows a caster the actions both players plan, no sooner than the delay of his view allows.
 * Messages are stored with their time of arrival; each frame the overlay reveals those that are
 * due for the shown turn, and refills the HUD and the board only when something has changed. The
 * shown turn, the shown count and the dirty flag decide that, so a new setting that alters the
 * picture must set the flag too. While a turn resolves or history is replayed, the panels are
 * hidden instead.
 */
#include "features/tournaments/caster_overlay.h"

#include <algorithm>

#include "engine/objects/scenes.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/board/ground/camera_controller.h"
#include "match/hud/game_hud.h"
#include "match/input/action_arrow_renderer.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/spectating.h"
#include "match/tournament/tournament_client.h"
#include "ui/loc/loc.h"
#include "ui/widgets/tournament_ui.h"

namespace features {
namespace {

using match::GameHUD, match::GameManager, match::TournamentClient, ui::Loc, ui::TournamentUi;

void Preview(GameManager& game, const core::GameAction& action) {
  // A plan may name a pawn that the shown state doesn't have; it is then passed over.
  const core::Pawn* pawn = game.CurrentState()->FindPawn(action.PawnId);
  if (!pawn) return;
  core::Position target = game.Mirror().Apply(action.TargetPosition);
  // One action that can't be drawn is logged, and the rest of the plan still appears.
  try {
    if (action.Type == core::ActionType::Move) game.board->plans().CreateGhostPawn(*pawn, target);
    else if (action.Type == core::ActionType::CastSpell)
      game.board->plans().CreateSpellIndicator(pawn->Id, target, action.SpellId.value_or(base::Name()));
  } catch (const std::exception& error) {
    base::LogWarning("[CasterOverlay] Apercu impossible pour " + pawn->Id.String() + " : " + error.what());
  }
}

std::string DelayLabel(bool isDelayed, int behind) {
  // The delay wins over the count: a delayed view reads as delayed even at 0 turns behind. Without
  // a delay, 0 behind is live and 2 behind is catching up.
  if (isDelayed) return Loc::TOr("tournament.caster.delayed_catchup", "Différé ({0} tours) · Rattraper", behind);
  if (behind < 1) return Loc::TOr("tournament.caster.live_redelay", "Direct · Remettre en différé");
  return Loc::TOr("tournament.caster.catching_up", "Rattrapage ({0}) · Remettre en différé", behind);
}

}  // namespace

void CasterPlans::Add(const net::CasterActionsInfo& info, double now) {
  // Starting afresh also resets what was revealed, so no count from the old game can match one of
  // the new.
  if (info.gameId != _plansGameId) *this = {};
  _plansGameId = info.gameId;
  _plansByTurn[info.turnNumber].push_back({now, info});
}

// The given turn itself stays: with turns 3, 4 and 5 stored, DropBefore(5) removes 3 and 4.
void CasterPlans::DropBefore(int turn) { _plansByTurn.erase(_plansByTurn.begin(), _plansByTurn.lower_bound(turn)); }

int CasterPlans::Reveal(int turn, double until) {
  auto found = _plansByTurn.find(turn);
  std::span<const TimedPlan> plans;
  if (found != _plansByTurn.end()) plans = found->second;
  // Plans are stored in order of arrival, so those that are due form the front of the list. With
  // times 10, 12 and 15 and until at 12, the first two count.
  plans = {plans.begin(), std::ranges::find_if(plans, [until](const TimedPlan& plan) { return plan.At > until; })};
  int count = static_cast<int>(plans.size());
  // Within a turn plans are only ever appended, so the same turn and count mean the same plans and
  // nothing has to be rebuilt.
  if (_revealed == std::pair(turn, count)) return count;

  _revealed = {turn, count};
  _visible.clear();
  for (const TimedPlan& plan : plans) {
    net::CasterActionsInfo& shown = _visible[plan.Info.playerId];
    // A later message replaces the player's actions entirely, but one that says nothing about
    // readiness keeps what his earlier ones said.
    std::optional<bool> ready = plan.Info.ready ? plan.Info.ready : shown.ready;
    shown = plan.Info;
    shown.ready = ready;
  }
  return count;
}

void CasterPlans::Conceal() {
  _visible.clear();
  // No real turn and count match this pair, so the next Reveal fills the visible plans again.
  _revealed = {-1, -1};
}

bool CasterOverlay::Active() {
  const GameManager& game = GameManager::Instance();
  return TournamentClient::IsCasterSpectating() && game.IsLiveSpectator() && !game.IsReplay && match::InMatch() &&
         !GameHUD::EndScreenShown();
}

void CasterOverlay::Created() {
  WhileAlive(TournamentClient::OnCasterActions, [this](const net::CasterActionsInfo& info) {
    // Plans are collected even while the overlay is inactive, and stamped with the same clock that
    // FollowTurn reads.
    if (!info.playerId.empty() && info.gameId == TournamentClient::SpectateGameId())
      _plans.Add(info, engine::Time().realTime);
  });
  WhileAlive(world().scenes().loaded, [this](auto&&...) {
    // The stored plans outlive a scene change; only what was shown is forgotten, so that it gets
    // drawn anew in the new scene.
    _plans.Conceal();
    _dirty = true;
    _shownTurn = _shownCount = -1;
  });
  // An empty value differs from every delay, so the label is written again in the new language.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] { _shownDelay.reset(); });
}

void CasterOverlay::Frame() {
  if (!Active()) return SetActive(_view, false);
  GameManager& game = GameManager::Instance();
  ShowToolbar();
  RefreshDelayLabel(game);
  if (!game.CurrentState()) return;
  if (!game.IsResolving && !game.IsReplayingHistory()) return FollowTurn(game);
  GameHUD* hud = GameHUD::Live();
  // The exchange lets the panels be cleared once, not every frame. As Reveal never gives a
  // negative count, the marker also makes FollowTurn redraw when the resolution is over.
  if (std::exchange(_shownCount, resolving) == resolving || !hud) return;
  hud->ShowCasterTurnPanels(false);
  hud->SetCasterReady(false, false);
}

// --- the toolbar ---

void CasterOverlay::ShowToolbar() {
  // The rest runs only when the toolbar appears, and marks the plans for a redraw since the
  // picture may be out of date.
  if (IsActive(_view)) return;
  _dirty = true;
  if (_view) SetActive(_view, true);
  else MakeToolbar();
  auto* camera = world().Find<match::CameraController>();
  if (_view && _view->boardRoom.height > 0 && camera) camera->FrameWithin(_view->boardRoom);
}

void CasterOverlay::MakeToolbar() {
  _view = engine::Spawn<CasterToolbarView>("tournaments/caster_toolbar", object());
  if (!_view) return;
  AddToggle(_view->leftToggle, _showLeft, true);
  AddToggle(_view->rightToggle, _showRight, true);
  // This one is lit while its flag is off, unlike the two above.
  AddToggle(_view->cleanToggle, _clean, false);
  WhenClicked(_view->delayButton, *this, [] { GameManager::Instance().spectating().ToggleSpectatorCatchUp(); });
}

void CasterOverlay::AddToggle(Ref<Button> button, bool& flag, bool isLitWhen) {
  // The flag is held by reference and must be a member of this overlay, as the click comes long
  // after AddToggle has returned.
  WhenClicked(button, *this, [this, button, &flag, isLitWhen] {
    flag = !flag;
    _dirty = true;
    bool isLit = flag == isLitWhen;
    SetColor(button->object().Get<Graphic>(), isLit ? TournamentUi::Surface3 : TournamentUi::Surface);
    SetColor(button->object().InChildren<Text>(), isLit ? TournamentUi::TextColor : TournamentUi::Dim);
  });
}

void CasterOverlay::RefreshDelayLabel(GameManager& game) {
  const match::Spectating& watching = game.spectating();
  int shownTurn = game.CurrentState() ? game.CurrentState()->TurnNumber : 0;
  // With the live turn at 7 and turn 5 on screen he is 2 behind; a shown turn ahead of the live
  // one counts as 0.
  std::pair delay(watching.SpectatorDelayTurns >= 1, std::max(watching.SpectatorLiveTurnNumber() - shownTurn, 0));
  // The view is tested first, so a delay isn't noted as shown while there is no label to show it.
  if (_view && std::exchange(_shownDelay, delay) != delay)
    SetText(_view->delayLabel, DelayLabel(delay.first, delay.second));
}

// --- the plans ---

// A delayed view gives away nothing of the turn that is being planned.
void CasterOverlay::FollowTurn(GameManager& game) {
  const match::Spectating& watching = game.spectating();
  int turn = game.CurrentState()->TurnNumber, count = 0;
  // Either there is no delay, or the turn on screen is already past for the players. The shift
  // moves the cut-off back: at time 100 with a shift of 30, plans that came up to 70 are visible.
  if (watching.SpectatorDelayTurns == 0 || turn < watching.SpectatorLiveTurnNumber())
    count = _plans.Reveal(turn, engine::Time().realTime - watching.SpectatorPrepShift(turn));
  else _plans.Conceal();
  if (turn == _shownTurn && count == _shownCount && !_dirty) return;
  _shownTurn = turn;
  _shownCount = count;
  _dirty = false;
  FillHud(game);
  DrawOnBoard(game);
  // The shown turn is kept, because Reveal looks it up again in every frame.
  _plans.DropBefore(turn);
}

void CasterOverlay::FillHud(GameManager& game) const {
  GameHUD* hud = GameHUD::Live();
  if (!hud) return;
  struct {
    // Only views into the visible plans, which must not change until the HUD has been filled.
    std::span<const core::GameAction> actions;
    bool isReady = false;
  } left, right;
  for (const auto& [playerId, plan] : _plans.Visible()) {
    bool isLeft = playerId == game.LocalPlayerId().Text();
    auto& side = isLeft ? left : right;
    if (isLeft ? _showLeft : _showRight) side.actions = plan.actions.Actions;
    // Readiness is passed on even for a side whose actions are switched off.
    side.isReady = plan.ready.value_or(false);
  }
  hud->ShowCasterTurnPanels(!_clean, left.actions, right.actions);
  hud->SetCasterReady(left.isReady, right.isReady);
}

void CasterOverlay::DrawOnBoard(GameManager& game) const {
  if (!game.board) return;
  auto* arrows = world().Find<match::ActionArrowRenderer>();
  // The old drawing is removed before the clean setting is looked at, otherwise switching to clean
  // would leave it on the board.
  game.board->ResetForResolution();
  if (arrows) arrows->ClearAllArrows();
  if (_clean) return;
  for (const auto& [playerId, plan] : _plans.Visible())
    if (playerId == game.LocalPlayerId().Text() ? _showLeft : _showRight)
      for (const core::GameAction& action : plan.actions.Actions) Preview(game, action);
  if (arrows) arrows->SetShowAllArrows(true);
}

}  // namespace features
