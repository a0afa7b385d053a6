#pragma once
// The ring under a pawn, in its side's colour. That of the other sides is dashed, so nobody has to tell colours apart.

#include "engine/graphics/sorting_group.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/common.h"

namespace match {

class PawnIndicatorView : public Component {
 public:
  using Sprites = std::vector<Ref<engine::Sprite>>;

  Ref<engine::SortingGroup> sortingGroup;
  Ref<engine::SpriteRenderer> glow, ring, core;
  Ref<engine::SpriteRenderer> inner;  // keeps the side's colour while the ring has another one
  Ref<engine::Sprite> solidRing, solidCore;
  Sprites dashedRingFrames, dashedCoreFrames;
  float dashFramesPerSecond = 6;
  float coreTint = 0.15f;             // from white towards the colour
  float glowMin = 0.85f, glowMax = 1.15f;
  float breathePeriod = 2.6f;         // seconds
  bool showTeamUnderHighlight = true;
  FIELDS(PawnIndicatorView, sortingGroup, glow, ring, core, inner, solidRing, solidCore, dashedRingFrames,
         dashedCoreFrames, dashFramesPerSecond, coreTint, glowMin, glowMax, breathePeriod, showTeamUnderHighlight)

  void Created() override;
  void Frame() override;

  void Setup(Color team, bool isDashed);
  void SetHighlight(Color color) { Paint(color, true); }
  void ClearHighlight() { Paint(_team, false); }
  void SetSortingOrder(int order);

 private:
  void ShowFrame(int frame);
  void Paint(Color color, bool isHighlighted);

  Color _team;
  bool _isDashed = false;
  float _phase = 0;
  int _frame = -1;
};

}  // namespace match
