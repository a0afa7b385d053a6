#pragma once
// A champion's spells as buttons, and what the chosen one does.

#include "content/pawns/pawn_so.h"
#include "features/collection/sheet/collection_tooltips.h"

namespace features {

struct SpellButtonUI {
  Ref<Button> button;
  Ref<Picture> spellIconImage;
  std::vector<Ref<Object>> whileChosen;
  FIELDS(SpellButtonUI, button, spellIconImage, whileChosen)
};

// Slot i stands for spell i; those beyond the champion's spells are hidden.
void ShowSpellButtons(std::span<const SpellButtonUI> slots, const content::PawnSO& champion, std::size_t chosen);

class CollectionSpells : public Component {
 public:
  std::vector<SpellButtonUI> spellButtons;
  Ref<InlineTooltip> spellTooltipHost;
  Ref<Button> playPreviewButton;
  FIELDS(CollectionSpells, spellButtons, spellTooltipHost, playPreviewButton)

  std::size_t FirstActiveSpell(const content::PawnSO& champion) const;  // 0 where all are passive
  void Show(const content::PawnSO& champion, std::size_t chosen);
};

}  // namespace features
