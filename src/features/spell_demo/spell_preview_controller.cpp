/*
 * Plays a spell over and over on a board of its own, filmed by previewCamera into a texture. Where
 * the catalogue has scenes for the spell, ScenarioLoop replays their turns; otherwise PreviewLoop
 * makes up a layout from the spell itself. Either runs as the sequence in _running, and a new
 * request stops the old one first. A cycle builds _state, dresses the caster, shows stage and aim,
 * then lets PlayTurn resolve each turn by the rules, play its events and move _state on.
 */
#include "features/spell_demo/spell_preview_controller.h"

#include "content/catalogues.h"
#include "core/rules/path_finder.h"
#include "features/spell_demo/generated_preview.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/pawns/pawn_maker.h"

namespace features {

using content::PawnSO, content::SpellSO, core::EvolutionLevel, core::Position, core::SpellPreviewScenarios;
using engine::Seconds;

namespace {

std::optional<core::Pawn> CreateScenarioPawn(base::Name championId, base::Name playerId, Position cell) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  const PawnSO* champion = pawns.GetPawnById(championId);
  if (!champion && pawns.kingPawn && pawns.kingPawn->pawnId == championId) champion = pawns.kingPawn;
  if (champion) return champion->ToPawnModel(playerId, cell);
  base::LogWarning("[SpellPreview] Pion inconnu dans une scene d'apercu : " + championId.String());
  return std::nullopt;
}

// Where the caster's spells may send its enemies.
Cells EnemyHomes(const core::SpellPreviewScenario& scene) {
  int side = scene.Caster() ? scene.Caster()->Team : 0;
  Cells homes;
  for (const core::SpawnPoint& spawn : scene.Spawns)
    if (spawn.TeamIndex != side) homes.push_back(spawn.Position);
  return homes;
}

// Gold is shown for a spell that requires it and for the champion's third spell, index 2, whatever
// level that one asks for.
bool WantsGoldLook(const PawnSO* champion, const SpellSO& spell) {
  constexpr std::size_t third = 2;
  return spell.RequiredLevel == EvolutionLevel::Gold ||
         (champion && champion->spells.size() > third && champion->spells[third].Id == spell.Id);
}

// player1 casts and player2 stays idle. Without an argument neither acts, which lets a turn pass
// for a delayed spell.
std::pair<core::PlayerActions, core::PlayerActions> Plans(std::vector<core::GameAction> ofCaster = {}) {
  return {{"player1", std::move(ofCaster)}, {"player2", {}}};
}

}  // namespace

SpellPreviewController* SpellPreviewController::InScene(engine::World& world) {
  auto* found = world.Find<SpellPreviewController>();
  return found ? found : engine::Spawn<SpellPreviewController>("spell_demo/theatre");
}

// An active spell can be played without a scene, by PreviewLoop; a passive one is never cast there
// and needs an authored demonstration.
bool SpellPreviewController::HasPreview(const PawnSO* champion, const SpellSO* spell) {
  if (!spell) return false;
  return !spell->IsPassive || (champion && content::Get().demonstrations.Get(champion->pawnId, spell->Id));
}

void SpellPreviewController::Created() {
  _texture = std::make_unique<engine::RenderTexture>("SpellPreview", 1536, 1024);
  previewCamera->target = _texture.get();
  // StopPreview reads this switch as the sign that something is playing, so it starts off.
  previewCamera->SetEnabled(false);
}

// --- starting and stopping --------------------------------------------------------------------------------------

void SpellPreviewController::PreviewSpell(const PawnSO* champion, const SpellSO* spell, base::Name casterSkinId) {
  StopPreview();
  if (!spell) return;
  _casterSkinId = casterSkinId;
  _hasGoldLook = WantsGoldLook(champion, *spell);
  Paused = false;
  if (champion) _scenes = content::Get().demonstrations.GetAll(champion->pawnId, spell->Id);
  if (!_scenes.empty()) return JumpTo(0, 0);

  StepChanged.Raise(nullptr, 0, 0, 0);
  if (champion && !spell->IsPassive) Run(PreviewLoop(champion, spell->ToSpellModel()));
}

void SpellPreviewController::PreviewScenario(const Scenario& scene) {
  StopPreview();
  _casterSkinId = {};
  _hasGoldLook = false;
  Run(ScenarioLoop({scene}, 0, 0));
}

// Skin and gold look stay as PreviewSpell set them. Values out of range go to the nearest end:
// with 3 cases, case 7 becomes case 2.
void SpellPreviewController::JumpTo(int caseIndex, int step) {
  // Kept here because StopPreview empties _scenes, which CaseCount and StepCount need again below.
  std::span<const Scenario> scenes = _scenes;
  if (scenes.empty()) return;
  StopPreview();
  _scenes = scenes;
  caseIndex = base::Clamp(caseIndex, 0, CaseCount() - 1);
  Run(ScenarioLoop({scenes.begin(), scenes.end()}, caseIndex, base::Clamp(step, 0, StepCount(caseIndex) - 1)));
}

void SpellPreviewController::Run(Sequence preview) {
  previewCamera->SetEnabled(true);
  _running = Start(std::move(preview));
}

void SpellPreviewController::StopPreview() {
  _scenes = {};
  _running.Stop();
  // Stopping animations silences the whole game, so an idle theatre leaves them alone.
  if (!previewCamera || !previewCamera->IsEnabled()) return;
  previewCamera->SetEnabled(false);
  previewAnimationPlayer->StopAllAnimations();
  // PlayTurn lent the player pointers to _state and _resolved; they are taken back here.
  previewAnimationPlayer->OverrideStates(nullptr, nullptr);
  _indicators.Clear();
  _stage.board().ClearBoard();
  _stage.board().bombMarks().ClearBombMarks();
}

int SpellPreviewController::StepCount(int caseIndex) const {
  if (caseIndex < 0 || caseIndex >= CaseCount()) return 0;
  return static_cast<int>(_scenes[static_cast<std::size_t>(caseIndex)].Turns.size());
}

// --- authored scenes --------------------------------------------------------------------------------------------

Sequence SpellPreviewController::ScenarioLoop(std::vector<Scenario> scenes, int caseIndex, int step) {
  constexpr float lastLook = 0.8f;
  _stage.board().bombMarks().BombMarkPerspectivePlayerId = "player1";
  // Runs until stopped. The step counts for the first case shown only: of 3 cases, a start at case
  // 1, step 2 goes on with cases 2 and 0 from their first turns.
  for (int count = static_cast<int>(scenes.size());; caseIndex = (caseIndex + 1) % count, step = 0) {
    const Scenario& scene = scenes[static_cast<std::size_t>(caseIndex)];
    StepChanged.Raise(&scene, caseIndex, count, step);
    OpenScene(scene, step);
    co_await ShowFirstCast(&scene, step == 0);
    co_await Seconds(preAnimationPause);

    for (int turn = step; turn < static_cast<int>(scene.Turns.size()); ++turn) {
      // The opening turn was announced and drawn above. Paused is looked at between turns, so a
      // turn that has begun plays to its end.
      if (turn > step) {
        co_await WhilePaused();
        StepChanged.Raise(&scene, caseIndex, count, turn);
        Render();
        co_await Seconds(delayedTurnPause);
      }
      if (scene.ShowMoveTiles) co_await ShowMoveChoice(&scene, turn);
      co_await PlayTurn(SpellPreviewScenarios::BuildTurn(scene, turn));
    }

    Render();
    co_await Seconds(postAnimationPause + lastLook);
    co_await WhilePaused();
    if (caseIndex == count - 1) CycleCompleted.Raise();
  }
}

void SpellPreviewController::OpenScene(const Scenario& scene, int step) {
  core::MapDefinition map = _stage.Map();
  _state = SpellPreviewScenarios::BuildState(scene, &map, &CreateScenarioPawn);
  DressCaster(SpellPreviewScenarios::UnitIds(scene)["C"]);
  // Turns before the wanted step are resolved without being played: step 2 opens on the state that
  // turns 0 and 1 leave behind.
  for (int turn = 0; turn < step; ++turn) {
    auto [own, enemy] = SpellPreviewScenarios::BuildTurn(scene, turn);
    _state = _resolver.Resolve(_state, own, enemy).NewState;
  }
  bool isOnIsland = _stage.ApplyIsland(ScenarioFocus(scene), EnemyHomes(scene), scene.Holes);
  ShowStage({isOnIsland, scene.FrameCenter, scene.FrameHalfX, scene.FrameHalfY});
}

// From a later step, or if cast, caster or spell can't be found, a wait of half the range phase
// stands in for the aim.
Sequence SpellPreviewController::ShowFirstCast(const Scenario* scene, bool isFromStart) {
  const core::SpellPreviewAction* cast = isFromStart ? scene->FirstCast() : nullptr;
  const core::Pawn* caster = _state.FindPawn(_casterId);
  const core::Spell* spell = cast && caster ? caster->Spells.Find(scene->SpellId) : nullptr;
  if (spell) co_await ShowAim(*spell, cast->Target);
  else co_await Seconds(rangePhaseDuration / 2);
}

Sequence SpellPreviewController::ShowMoveChoice(const Scenario* scene, int turn) {
  const auto& actions = scene->Turns[static_cast<std::size_t>(turn)];
  auto move =
      std::ranges::find_if(actions, [](auto& one) { return one.Unit == "C" && one.Type == core::ActionType::Move; });
  const core::Pawn* caster = _state.FindPawn(_casterId);
  if (!caster || move == actions.end()) co_return;
  // Reachable tiles come from _state as it is before the turn, so this has to run ahead of
  // PlayTurn.
  co_await _indicators.ShowMoveChoice(core::PathFinder::GetMoveTiles(_state, *caster), move->Target);
}

Sequence SpellPreviewController::WhilePaused() {
  co_await engine::Until([this] { return !Paused; });
}

// --- spells without a scene -------------------------------------------------------------------------------------

Sequence SpellPreviewController::PreviewLoop(const PawnSO* champion, core::Spell spell) {
  // Changes the loop's own copy, and does so before the layout is computed from it.
  if (spell.RequiredLevel == EvolutionLevel::Gold) spell.ApplyGoldUpgrades();
  PreviewLayout layout = ComputePreviewLayout(spell, boardSize, maxPreviewReach);
  // Cycles alternate: the first without dummies, the next with them, each from a newly built state
  // so that nothing carries over.
  for (bool withDummies = false;; withDummies = !withDummies) {
    _state = BuildPreviewState(*champion, spell, layout, _stage.Map(), withDummies);
    DressCaster(_state.Pawns.front().Id);
    bool isOnIsland = _stage.ApplyIsland(LayoutFocus(layout, boardSize), {}, {});
    ShowStage({isOnIsland, {boardSize / 2, boardSize / 2}, layout.halfWidth, layout.halfHeight});
    co_await ShowAim(spell, layout.target);
    co_await Seconds(preAnimationPause);

    Position target = spell.SelfTarget ? layout.caster : layout.target;
    co_await PlayTurn(Plans({{core::ActionType::CastSpell, _casterId, target, spell.Id}}));
    // A spell with Delay 2 gets two more turns in which nobody acts, each after its own pause.
    for (int waited = 0; waited < spell.Delay; ++waited) {
      Render();
      co_await Seconds(delayedTurnPause);
      co_await PlayTurn(Plans());
    }
    co_await Seconds(postAnimationPause);
    CycleCompleted.Raise();
  }
}

// --- what both do -----------------------------------------------------------------------------------------------

void SpellPreviewController::DressCaster(base::Name casterId) {
  _casterId = casterId;
  if (core::Pawn* caster = _state.FindPawn(casterId); caster && _casterSkinId) caster->SkinId = _casterSkinId;
  base::Name golden = _hasGoldLook ? casterId : base::Name();
  // The id is captured by value, so this is set again for each new caster. It changes how he is
  // drawn, not his level in _state.
  _stage.board().maker().VisualLevelOverride = [golden](const core::Pawn& pawn) {
    return pawn.Id == golden ? std::optional(EvolutionLevel::Gold) : std::nullopt;
  };
}

void SpellPreviewController::ShowStage(const Framing& framing) {
  // Stored first: Render and Reframe read it, and so does a later SetViewAspect.
  _framing = framing;
  Render();
  Reframe();
}

void SpellPreviewController::Render() { _stage.board().RenderBoard(_state, _framing.isOnIsland); }

void SpellPreviewController::Reframe() const {
  if (_framing.isOnIsland) _stage.FrameCameraOnIsland();
  else _stage.FrameCamera(_framing.centre, _framing.halfWidth, _framing.halfHeight);
}

void SpellPreviewController::SetViewAspect(float aspect) {
  // The new aspect is stored in any case. While nothing runs there is nothing to reframe;
  // ShowStage frames the next preview.
  if (std::exchange(previewCamera->aspect, aspect) != aspect && _running.IsRunning()) Reframe();
}

// Expects _casterId to be a pawn of _state: ShowFirstCast looks him up before, and PreviewLoop has
// just built him.
Sequence SpellPreviewController::ShowAim(core::Spell spell, Position target) {
  const core::Pawn& caster = *_state.FindPawn(_casterId);
  _indicators.ShowRange(spell, caster.Position);
  _indicators.ShowArea(spell, caster, target, _state);
  co_await Seconds(rangePhaseDuration);
  _indicators.Clear();
}

Sequence SpellPreviewController::PlayTurn(std::pair<core::PlayerActions, core::PlayerActions> plans) {
  // Held in a member because the player is given pointers to both states and the events while this
  // sequence waits. _state moves on only when the events have been played.
  _resolved = _resolver.Resolve(_state, plans.first, plans.second);
  previewAnimationPlayer->OverrideStates(&_state, &_resolved.NewState);
  co_await previewAnimationPlayer->PlayEvents(_resolved.Events);
  _state = _resolved.NewState;
}

}  // namespace features
