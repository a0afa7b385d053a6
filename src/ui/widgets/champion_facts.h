#pragma once
// What a champion can do, <champion-facts/>: how far he goes, his strength in duels, and his spells, which explain
// themselves.

#include "content/pawns/pawn_so.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"

namespace ui {

struct ChampionFacts : engine::Component {
  engine::Ref<engine::Text> mobility, duel;
  std::vector<engine::Ref<engine::Picture>> spells;
  FIELDS(ChampionFacts, mobility, duel, spells)

  void Show(const content::PawnSO* champion);  // none: nothing is shown
};

}  // namespace ui
