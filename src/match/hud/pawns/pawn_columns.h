#pragma once
// Both columns of pastilles: the player's pawns on the left, on the right the opponent's or the kinds of a wave.

#include "match/hud/game_hud.h"
#include "match/hud/pawns/enemy_groups.h"
#include "match/hud/pawns/pastille_column.h"

namespace match {

class PawnColumns : public HudPanel {
 public:
  Ref<PastilleColumn> panelPastilleBlue, panelPastilleRed;
  float pastilleSlideDistance = 50, tdPastilleSlideDistance = 110, pastilleLerpSpeed = 10;
  FIELDS(PawnColumns, panelPastilleBlue, panelPastilleRed, pastilleSlideDistance, tdPastilleSlideDistance,
         pastilleLerpSpeed)

  void UpdatePastilles(const GameManager& game, const HudFocus& focus);
  void UpdatePastilleSlides(const GameManager& game, const HudFocus& focus);
  void SetEnemyPastillesVisible(bool isVisible);

  Object* PastilleRect(Name pawnId) const;
  bool IsPointerOverPastille(Vec2 pixel) const;
  bool IsPointerOverEffect(Vec2 pixel) const;  // on the arc of a pastille
  const EnemyGroups* Groups(const GameManager& game) const;  // none but in tower defence, once they were shown

  struct Hit {
    Name pawnId;   // of a kind of enemies its first one
    Name typeKey;  // only of a kind
    bool isEnemy = false;
    Pastille* pastille = nullptr;
  };
  Hit DetectPastilleHover(const GameManager& game, Vec2 pixel) const;

 private:
  bool IsCovered(Vec2 pixel) const;

  EnemyGroups _groups;
  bool _enemyPastillesHidden = false;
};

}  // namespace match
