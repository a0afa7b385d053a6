#pragma once
// The pawn that is pointed at, on the board or by its pastille, and what follows from it. Pastilles select, too.

#include "match/hud/pawns/pawn_columns.h"

namespace match {

class Pastille;

// Explains the spell and the loot beside the pastille of a kind of enemies, while the pointer is on them.
class EnemyTooltips {
 public:
  explicit EnemyTooltips(Component& owner) : _owner(owner) {}

  void Follow(const Pastille* pastille, const Pawn* enemy, Vec2 pointer);  // none: the pointer is elsewhere
  void ForgetDismissed();  // on phones a tooltip stays until a tap closes it

 private:
  void Show(std::string_view title, std::string_view description);

  Component& _owner;
  Ref<Object> _area;  // whose tooltip shows
};

class PawnHover : public HudPanel {
 public:
  void UpdatePastilleHover(const GameManager& game);
  void UpdateEnemyMovementPreview(const GameManager& game);

  void Enabled() override;

 private:
  void OnPawnHover(const Pawn& pawn);
  void OnPawnUnhover();
  void OnPawnDeselected();

  void HoverPastille(const PawnColumns::Hit& hit, const GameManager& game);
  void LeavePastille();
  void HighlightGroup(Name typeKey, const GameManager& game);  // no key: none
  bool PastilleClickThisFrame() const;
  void ToggleSelection(Name pawnId);
  const Pawn* ResolveEnemyMovementPreviewTarget(const GameManager& game) const;
  bool IsPastillePreviewEligible(const Pawn& enemy, const GameManager& game) const;
  const EnemyGroups* Groups(const GameManager& game) const;

  EnemyTooltips _tooltips{*this};
  Name _pressedPawnId;     // by its pastille
  double _selectedAt = 0;  // by a click on a pastille
};

}  // namespace match
