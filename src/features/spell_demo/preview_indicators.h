#pragma once
// Marks on the stage before a turn is played: how far a spell reaches, what it will hit, where the caster may go.

#include "content/board/tile_indicators.h"
#include "core/model/tile_set.h"
#include "features/spell_demo/preview_stage.h"

namespace features {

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
