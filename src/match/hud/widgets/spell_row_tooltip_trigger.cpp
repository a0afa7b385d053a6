/*
 * Gives a spell's row a rich tooltip if the catalogue knows the spell, else the plain texts.
 */
#include "match/hud/widgets/spell_row_tooltip_trigger.h"

#include "content/catalogues.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace match {

void SpellRowTooltipTrigger::SetupSpell(std::string title, std::string description, Name spellId, const Pawn* owner) {
  const content::SpellSO* spell = spellId ? content::Get().pawns.GetSpellSOById(spellId) : nullptr;
  if (!spell) return Setup(std::move(title), std::move(description));
  // A copy, because the builder runs later, when the owner's pointer may no longer hold.
  std::optional<Pawn> pawn = owner ? std::optional(*owner) : std::nullopt;
  SetupRich(std::move(title), std::move(description),
            [spell, pawn] { return ui::RichTooltipBuilder::Spell(*spell, pawn ? &*pawn : nullptr); });
}

}  // namespace match
