/*
 * Fills a champion's two numbers and his row of spell pictures, and gives each picture shown a
 * tooltip.
 */
#include "ui/widgets/champion_facts.h"

#include "content/device/art.h"
#include "ui/tooltip/history_tooltip_trigger.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace ui {
namespace {

struct SpellFact : HistoryTooltipTrigger {
  bool IsForcedAbove() const override { return true; }  // beside it stand the other facts
};

}  // namespace

void ChampionFacts::Show(const content::PawnSO* champion) {
  object().SetActive(champion);
  if (!champion) return;
  SetText(mobility, std::to_string(champion->mobility));
  SetText(duel, std::to_string(champion->duelScore));
  for (std::size_t i = 0; i < spells.size(); ++i) {
    // Slots beyond the champion's spells are hidden, and spells beyond the slots are left out.
    const content::SpellSO* spell = i < champion->spells.size() ? &champion->spells[i] : nullptr;
    SetActive(spells[i], spell);
    if (!spell || !spells[i]) continue;
    SetSprite(spells[i], content::Load(spell->icon));
    // A later Show sets up the same trigger again instead of adding another. The callback keeps a
    // pointer into the champion's spells, so these must outlive it.
    spells[i]->object().GetOrAdd<SpellFact>().SetupRich(spell->LocalizedName(), spell->LocalizedDescription(),
                                                        [spell] { return RichTooltipBuilder::Spell(*spell, nullptr); });
  }
}

}  // namespace ui
