#pragma once
// The pawn that is pointed at, on the board or by its pastille, and what follows from it. Pastilles select, too.

#include "match/hud/pawns/enemy_tooltips.h"
#include "match/hud/pawns/pawn_columns.h"

namespace match {

class PawnHover : public HudPanel {
 public:
  void UpdatePastilleHover(const GameManager& game);
  void UpdateEnemyMovementPreview(const GameManager& game);

  void Enabled() override;

 private:
  void OnPawnHover(const Pawn& pawn);
  void OnPawnUnhover();

  void HoverPastille(const PawnColumns::Hit& hit, const GameManager& game);
  void LeavePastille();
  void HighlightGroup(Name typeKey, const GameManager& game);  // no key: none
  bool PastilleClickThisFrame() const;
  void ToggleSelection(Name pawnId);
  const Pawn* ResolveEnemyMovementPreviewTarget(const GameManager& game) const;
  bool IsPastillePreviewEligible(const Pawn& enemy, const GameManager& game) const;
  const EnemyGroups* Groups(const GameManager& game) const;

  EnemyTooltips _tooltips{*this};
};

}  // namespace match
