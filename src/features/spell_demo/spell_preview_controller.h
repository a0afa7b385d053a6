#pragma once
// A little theatre that shows spells over and over, with the rules and the animations of a match, in a picture.
//
//   SpellPreviewController* theatre = SpellPreviewController::InScene(world());
//   theatre->PreviewSpell(champion, spell, skinId);
//   SetTexture(picture, theatre->PreviewTexture());

#include "content/pawns/pawn_so.h"
#include "core/rules/turn_resolver.h"
#include "engine/graphics/render_texture.h"
#include "features/spell_demo/preview_stage.h"
#include "match/playback/animation_player.h"

namespace features {

class SpellPreviewController : public Component, public PreviewSettings {
 public:
  using Scenario = core::SpellPreviewScenario;

  Ref<match::AnimationPlayer> previewAnimationPlayer;
  FIELDS(SpellPreviewController, previewCamera, previewBoardRenderer, previewAnimationPlayer, galaxyBackground,
         rangePhaseDuration, preAnimationPause, postAnimationPause, delayedTurnPause, previewZoom, maxPreviewReach,
         boardSize, islandTheme, islandMargin, islandFramePadding)

  static SpellPreviewController* InScene(engine::World& world);  // set up on first use
  static bool HasPreview(const content::PawnSO* champion, const content::SpellSO* spell);

  void PreviewSpell(const content::PawnSO* champion, const content::SpellSO* spell, base::Name casterSkinId = {});
  void PreviewScenario(const Scenario& scene);  // without cases to jump to
  void JumpTo(int caseIndex, int step);
  void StopPreview();

  int CaseCount() const { return static_cast<int>(_scenes.size()); }
  int StepCount(int caseIndex) const;
  bool Paused = false;  // holds a scene between two turns

  Ref<engine::Texture> PreviewTexture() const { return _texture.get(); }
  void SetViewAspect(float aspect);  // of the rectangle over which that picture is stretched

  base::Event<> CycleCompleted;
  base::Event<const Scenario* /*none: generated*/, int /*case*/, int /*case count*/, int /*step*/> StepChanged;

  void Created() override;
  void Destroyed() override { StopPreview(); }

 private:
  struct Framing {
    bool isOnIsland = false;
    core::Position centre;
    float halfWidth = 0, halfHeight = 0;
  };

  void Run(Sequence preview);
  Sequence ScenarioLoop(std::vector<Scenario> scenes, int caseIndex, int step);
  void OpenScene(const Scenario& scene, int step);
  Sequence ShowFirstCast(const Scenario* scene, bool isFromStart);
  Sequence ShowMoveChoice(const Scenario* scene, int turn);
  Sequence PreviewLoop(const content::PawnSO* champion, core::Spell spell);
  Sequence ShowAim(core::Spell spell, core::Position target);
  Sequence PlayTurn(std::pair<core::PlayerActions, core::PlayerActions> plans);
  Sequence WhilePaused();
  void DressCaster(base::Name casterId);
  void ShowStage(const Framing& framing);
  void Render();
  void Reframe() const;

  PreviewStage _stage{*this};
  PreviewIndicators _indicators{_stage};
  core::TurnResolver _resolver;
  std::unique_ptr<engine::RenderTexture> _texture;
  std::span<const Scenario> _scenes;  // in the catalogue
  core::GameState _state;
  core::TurnResult _resolved;
  Framing _framing;
  base::Name _casterId, _casterSkinId;
  bool _hasGoldLook = false;
  engine::SequenceHandle _running;
};

}  // namespace features
