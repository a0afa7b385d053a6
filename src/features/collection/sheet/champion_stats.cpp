/*
 * Writes a champion's numbers into the chips and gives each chip the text and popup for its
 * tooltip. Show does both in one pass, so the tooltips stay in the language and with the champion
 * of the last Show.
 */
#include "features/collection/sheet/champion_stats.h"

#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void CollectionStats::Show(const content::PawnSO& champion) {
  // Reading with at() throws if a chip has no text assigned; the evolution chip needs two.
  SetText(mobilityChip.values.at(0), std::to_string(champion.mobility));
  SetText(duelChip.values.at(0), std::to_string(champion.duelScore));
  SetText(reviveChip.values.at(0), std::to_string(champion.respawnCost));
  ShowEvolutionCosts(champion);

  std::string name = champion.LocalizedName();
  Explain(mobilityChip, Loc::TOr("collection.stat.mobility", "MOBILITÉ"),
          Loc::TOr("collection.stat.mobility_desc", "Nombre de cases que {0} parcourt en un déplacement.", name));
  Explain(duelChip, Loc::TOr("collection.stat.duel", "SCORE DE DUEL"),
          Loc::TOr("collection.stat.duel_desc",
                   "Quand deux unités finissent sur la même case, la plus haute gagne et l'autre meurt."),
          Loc::TOr("collection.stat.duel_note", "À chaque montée de niveau, {0} gagne +1 en duel.", name));
  Explain(reviveChip, Loc::TOr("collection.stat.revive", "RÉSURRECTION"),
          Loc::TOr("collection.stat.revive_desc",
                   "Coût en orbes d'énergie pour que ton roi ramène {0} à la vie après sa mort.", name));
  Explain(
      evolutionCost, Loc::TOr("collection.stat.levelup", "MONTÉE DE NIVEAU"),
      Loc::TOr("collection.stat.levelup_desc",
               "Coût en orbes d'énergie pour passer au niveau 2, puis au niveau 3. Chaque niveau débloque un sort."),
      Loc::TOr("collection.stat.levelup_note", "Chaque montée de niveau donne +1 en duel."));
}

// Each cost stands beside the mark of its level, and goes with it.
void CollectionStats::ShowEvolutionCosts(const content::PawnSO& champion) {
  // In the order of the texts in evolutionCost: first the cost of level 2, then that of level 3.
  std::array costs{champion.evolutionCostSilver, champion.evolutionCostGold};
  for (std::size_t level = 0; level < costs.size(); ++level) {
    Ref<Text> cost = evolutionCost.values.at(level);
    SetText(cost, std::to_string(costs[level]));
    // Switches off the text's parent, which takes the level's mark along. With costs of 3 and 99
    // the first pair stays and the second goes, since 99 lies above the range.
    SetActive(cost->object().Parent(), IsRealEvolutionCost(costs[level]));
  }
  // With no real cost left, the chip has nothing to explain and goes as a whole.
  SetActive(evolutionCost.hover, std::ranges::any_of(costs, &IsRealEvolutionCost));
}

void CollectionStats::Explain(const Chip& chip, std::string title, std::string description, std::string note) {
  ui::RichTooltipContent content{.Icon = chip.icon->sprite,
                                 .IconTint = chip.icon->color,
                                 .IconSize = 36,
                                 .Title = std::move(title),
                                 .Description = std::move(description),
                                 .Note = std::move(note)};
  // Holds its own copy, because the local content is gone by the time the pointer arrives.
  chip.hover->Content = [content] { return content; };
  chip.hover->Popup = [this] {
    // Made at the first request and shared by all chips of this row. The function captures this,
    // so it must not be called after the component is gone.
    if (!_popup) _popup = CollectionTooltips::CreatePopup(engine::CanvasOf(object()), "StatTooltip");
    return _popup;
  };
}

}  // namespace features
