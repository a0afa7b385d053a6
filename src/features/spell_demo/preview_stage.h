#pragma once
// Where a demonstration plays: an island cut out of a blank board, and a camera that frames it before a starry sky.

#include <optional>
#include <span>

#include "content/board/tile_indicators.h"
#include "content/maps/map_data.h"
#include "core/model/tile_set.h"
#include "core/preview/spell_preview_scenario.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/common.h"
#include "match/board/board_renderer.h"

namespace features {

using Cells = std::vector<core::Position>;

// As the theatre's template says. Times are in seconds of game time.
struct PreviewSettings {
  Ref<engine::Camera> previewCamera;
  Ref<match::BoardRenderer> previewBoardRenderer;
  Ref<engine::SpriteRenderer> galaxyBackground;
  float rangePhaseDuration = 2, preAnimationPause = 0.25f, postAnimationPause = 0.5f, delayedTurnPause = 1.5f;
  float previewZoom = 0.8f;  // where there is no island
  std::int32_t maxPreviewReach = 5;
  std::int32_t boardSize = 7;
  base::Name islandTheme;  // none: no island
  std::int32_t islandMargin = 1;
  float islandFramePadding = 0.6f;  // in widths of a cell
};

Cells ScenarioFocus(const core::SpellPreviewScenario& scene);

// The rectangle around the points that lie on the board, without its corners and the holes; row by row.
Cells CutIsland(Cells points, const Cells& holes, int margin, int boardSize);

class PreviewStage {
 public:
  explicit PreviewStage(const PreviewSettings& settings) : _settings(settings) {}

  core::MapDefinition Map() const;  // as the rules see it: islands are only drawn
  int BoardSize() const { return _settings.boardSize; }
  bool Shows(core::Position cell) const;
  match::BoardRenderer& board() const { return *_settings.previewBoardRenderer; }

  bool ApplyIsland(const Cells& focus, const Cells& spawns, const Cells& holes);
  void FrameCameraOnIsland() const;
  void FrameCamera(core::Position centre, float halfWidth, float halfHeight) const;

 private:
  Vec2 PlaceOf(core::Position cell) const;
  void LookAt(Vec2 centre, float size) const;
  void FitGalaxy() const;

  const PreviewSettings& _settings;
  content::TileTheme _theme;
  content::MapData _island;
  Cells _cells;
};

// Marks on the stage before a turn is played: how far a spell reaches, what it will hit, where the caster may go.
class PreviewIndicators {
 public:
  explicit PreviewIndicators(const PreviewStage& stage) : _stage(stage) {}

  void ShowRange(const core::Spell& spell, core::Position caster);
  void ShowArea(const core::Spell& spell, const core::Pawn& caster, core::Position target,
                const core::GameState& state);
  Sequence ShowMoveChoice(core::TileSet reachable, core::Position chosen);
  void Clear();

 private:
  void Add(core::Position cell, const content::TileIndicator& look);

  const PreviewStage& _stage;
  std::vector<Ref<Object>> _shown;
};

}  // namespace features
