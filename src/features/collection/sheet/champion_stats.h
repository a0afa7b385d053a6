#pragma once
// A champion's numbers as chips, each of which explains itself under the pointer.

#include "content/pawns/pawn_so.h"
#include "features/collection/sheet/collection_tooltips.h"

namespace features {

class CollectionStats : public Component {
 public:
  struct Chip {
    Ref<CollectionStatHover> hover;
    Ref<Picture> icon;
    std::vector<Ref<Text>> values;
    FIELDS(Chip, hover, icon, values)
  };
  Chip mobilityChip, duelChip, reviveChip, evolutionCost;
  FIELDS(CollectionStats, mobilityChip, duelChip, reviveChip, evolutionCost)

  static bool IsRealEvolutionCost(int cost) { return cost >= 1 && cost <= 98; }  // else there is no such level

  void Show(const content::PawnSO& champion);

 private:
  void Explain(const Chip& chip, std::string title, std::string description, std::string note = {});
  void ShowEvolutionCosts(const content::PawnSO& champion);

  Ref<ui::RichTooltipView> _popup;
};

}  // namespace features
