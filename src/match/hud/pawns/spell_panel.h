#pragma once
// A button for each spell of the selected pawn. Pointing at one explains it and shows on the board where it reaches.

#include "content/spells/spell_so.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "match/hud/game_hud.h"

namespace match {

bool HasPassiveAuraZone(const content::SpellSO* spell);

class SpellPanel : public HudPanel {
 public:
  struct Slot {
    Ref<engine::Button> spellButton;
    Ref<engine::Picture> icon;
    Ref<engine::Text> nameText;
    Ref<Object> lock, silenced, passive, passiveBorder, aimed;
    Ref<Object> hoverZone;  // carries the tooltip in the button's place
    FIELDS(Slot, spellButton, icon, nameText, lock, silenced, passive, passiveBorder, aimed, hoverZone)

    const content::SpellSO* spell = nullptr;
    Object* TooltipHost() const { return hoverZone ? hoverZone.Get() : engine::Part(spellButton).Get(); }
  };
  std::vector<Slot> slots;  // one for each authored spell
  FIELDS(SpellPanel, slots)

  void ShowSpells(const Pawn& pawn);
  bool OffersRevival() const { return _offersRevival; }  // that spell is cast by picking an ally, not by its button
  const Slot* SlotAt(int index) const;

  void Created() override;
  void Late() override;
  void Disabled() override;

 private:
  void Fill(const Slot& slot, const Pawn& pawn);
  void Explain(const Slot& slot, const Pawn& pawn);
  void ShowPreview(const content::SpellSO& spell);
  void ClearPreview(const content::SpellSO& spell);
  void OnSpellButtonClicked(std::size_t index);
  bool IsRevival(const content::SpellSO& spell) const;

  bool _offersRevival = false;
};

}  // namespace match
