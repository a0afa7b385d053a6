/*
 * Fills a row of spell buttons for one champion and shows the controls that belong to the chosen
 * spell. Show turns the chosen index into a spell or null, and the preview button and tooltip both
 * depend on that result. FirstActiveSpell offers an index to start with.
 */
#include "features/collection/sheet/spell_column.h"

#include "content/device/art.h"
#include "features/spell_demo/spell_preview_controller.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace features {

void ShowSpellButtons(std::span<const SpellButtonUI> slots, const content::PawnSO& champion, std::size_t chosen) {
  for (std::size_t i = 0; i < slots.size(); ++i) {
    // With three spells and five slots, slots 3 and 4 are hidden.
    SetActive(slots[i].button, i < champion.spells.size());
    if (i < champion.spells.size()) SetSprite(slots[i].spellIconImage, content::Load(champion.spells[i].icon));
    for (Ref<Object> mark : slots[i].whileChosen) SetActive(mark, i == chosen);
  }
}

std::size_t CollectionSpells::FirstActiveSpell(const content::PawnSO& champion) const {
  // The smaller size is the limit, so a spell without a button is not picked.
  for (std::size_t i = 0; i < std::min(champion.spells.size(), spellButtons.size()); ++i)
    if (!champion.spells[i].IsPassive) return i;
  return 0;
}

void CollectionSpells::Show(const content::PawnSO& champion, std::size_t chosen) {
  // An index past the last spell gives null, which hides the tooltip host.
  const content::SpellSO* spell = chosen < champion.spells.size() ? &champion.spells[chosen] : nullptr;
  ShowSpellButtons(spellButtons, champion, chosen);
  SetActive(playPreviewButton, SpellPreviewController::HasPreview(&champion, spell));
  SetActive(spellTooltipHost, spell);
  if (spell && spellTooltipHost) spellTooltipHost->Show(ui::RichTooltipBuilder::Spell(*spell, nullptr));
}

}  // namespace features
