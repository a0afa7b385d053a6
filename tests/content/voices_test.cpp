// The occasions on which champions speak, and what they have to say.
#include <doctest/doctest.h>

#include "base/text.h"
#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/voice_slots.h"

using namespace content;

namespace {

SpellSO SpellCalled(base::Name id, core::SpellType type = core::SpellType::Damage) {
  SpellSO spell;
  spell.Id = id;
  spell.Type = type;
  return spell;
}

// Drops the slots that champions have in common, which stand first, and joins the keys of the
// rest. There must be at least as many slots as common ones, or the subspan is out of range.
std::string SpellSlotsOf(const PawnSO& champion) {
  std::vector<VoiceSlot> slots = VoiceSlots::For(&champion);
  return base::Join(std::span(slots).subspan(VoiceSlots::Common.size()), " ", &VoiceSlot::Key);
}

}  // namespace

TEST_CASE("an upgrade speaks through the spell that it replaces, also when only the upgrade kills") {
  PawnSO champion;
  CHECK(SpellSlotsOf(champion) == "");
  champion.spells = {SpellCalled("poke"), SpellCalled("shout"), SpellCalled("stab")};
  // This makes "stab" the upgrade of "poke": it gets no slot of its own, and casting it uses the
  // key of "poke".
  champion.spells[0].UpgradedBySpellId = "stab";
  for (SpellSO& spell : champion.spells) spell.NoDamage = true;
  CHECK(SpellSlotsOf(champion) == "spell_poke spell_shout");

  // Now the upgrade alone does damage. The kill slot still appears, right behind the spell that
  // the upgrade replaces.
  champion.spells[2].NoDamage = false;
  CHECK(SpellSlotsOf(champion) == "spell_poke kill spell_shout");
  // Compared by address: the slot points into the champion's own spells, so these must stay in
  // place while slots are in use.
  CHECK(VoiceSlots::For(&champion)[9].Spell == &champion.spells[0]);
  CHECK(VoiceSlots::KeyForCast(&champion, "stab") == "spell_poke");
  CHECK(VoiceSlots::KeyForCast(&champion, "shout") == "spell_shout");
}

TEST_CASE("a passive spell has a voice only if it has an aura") {
  PawnSO champion;
  champion.spells = {SpellCalled("glow")};
  champion.spells[0].IsPassive = true;
  CHECK(VoiceSlots::For(&champion).back().Disabled);
  CHECK(VoiceSlots::Category(VoiceSlots::For(&champion).back()) == "Passif sans aura");
  champion.spells[0].AuraDescription = "Brille";
  CHECK_FALSE(VoiceSlots::For(&champion).back().Disabled);
  CHECK(VoiceSlots::Category(VoiceSlots::For(&champion).back()) == "Sort · aura");
}

TEST_CASE("every champion of the collection has something to say") {
  for (const PawnSO* champion : Get().pawns.allPawns) {
    CAPTURE(champion->pawnId.String());
    // Comparing the two answers tests both directions: a champion in the collection needs lines,
    // and one kept out of it must have none.
    CHECK(ChampionVoiceCatalog::ForPawn(champion->pawnId).empty() == !champion->showInCollection);
  }
}
