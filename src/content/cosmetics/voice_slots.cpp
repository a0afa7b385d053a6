/*
 * Works out which voice slots a champion has and which words describe them. For lists the common
 * slots, then one for each base spell, and InsertKillSlot puts the kill slot behind the spell it
 * belongs to. KeyForCast turns a cast spell into the key of its slot, using UpgradedBy as
 * BaseSpells does, so the two agree on what is a lower spell. Title, Category and Description
 * choose their text through WordsOf. Slots hold plain pointers into the champion's spells, so the
 * champion must outlive them and its spell list must not change meanwhile.
 */
#include "content/cosmetics/voice_slots.h"

#include <algorithm>

#include "base/text.h"
#include "content/services.h"

namespace content {
namespace {

struct Words {
  std::string_view key, french;
  std::string Read() const { return Localized(key, french); }
};

struct SlotWords {
  std::string_view slotKey;
  Words title, category, description;
};

constexpr Words draft{"voice.cat.draft", "Draft"};
constexpr SlotWords namedSlots[] = {
    {VoiceSlots::Ban, {"voice.slot.ban", "Champion banni"}, draft, {"voice.desc.ban", "Quand ce champion est banni"}},
    {VoiceSlots::Pick,
     {"voice.slot.pick", "Champion choisi"},
     draft,
     {"voice.desc.pick", "Quand tu le prends dans ta draft"}},
    {VoiceSlots::Select,
     {"voice.slot.select", "Clic de sélection"},
     {"voice.cat.prep", "Préparation"},
     {"voice.desc.select", "Quand tu le sélectionnes sur le plateau"}},
    {VoiceSlots::DuelWin,
     {"voice.slot.duelwin", "Gagner un duel"},
     {"voice.cat.duel", "Duel"},
     {"voice.desc.duelwin", "Quand il remporte un duel"}},
    {VoiceSlots::Death,
     {"voice.slot.death", "Mourir"},
     {"voice.cat.death", "Mort"},
     {"voice.desc.death", "Tué en duel ou par un sort"}},
    {VoiceSlots::Revive,
     {"voice.slot.revive", "Ressuscité"},
     {"voice.cat.revive", "Résurrection"},
     {"voice.desc.revive", "Quand il revient en jeu"}},
    {VoiceSlots::Evolve,
     {"voice.slot.evolve", "Évolution"},
     {"voice.cat.evolve", "Évolution"},
     {"voice.desc.evolve", "Passage au niveau 2 et au niveau 3"}},
    {VoiceSlots::Regicide,
     {"voice.slot.regicide", "Coup fatal sur le roi"},
     {"voice.cat.regicide", "Priorité maximale"},
     {"voice.desc.regicide", "Il achève le roi adverse, en duel ou par un sort"}},
    {VoiceSlots::Kill,
     {"voice.slot.kill", "Tuer avec un sort"},
     {"voice.cat.kill", "Sort qui tue"},
     {"voice.desc.kill", "Quand {0} tue une unité. Passe avant la voix du sort"}},
};
// This and the next two have no title, since Title returns the spell's own name for such slots.
constexpr SlotWords silentSpell{
    .category = {"voice.cat.passive_no_aura", "Passif sans aura"},
    .description = {"voice.desc.passive_no_aura", "Pas de voix : passif sans effet visible"}};
constexpr SlotWords auraSpell{.category = {"voice.cat.spell_aura", "Sort · aura"},
                              .description = {"voice.desc.spell_aura", "Quand son aura se déclenche"}};
constexpr SlotWords activeSpell{.category = {"voice.cat.spell_active", "Sort · actif"},
                                .description = {"voice.desc.spell_active", "Quand il lance ce sort"}};

// The kill slot has a spell too, but takes its words from namedSlots.
bool IsOfSpell(const VoiceSlot& slot) { return slot.Spell && slot.Key != VoiceSlots::Kill; }

const SlotWords* WordsOf(const VoiceSlot& slot) {
  if (IsOfSpell(slot)) return slot.Disabled ? &silentSpell : slot.Spell->IsPassive ? &auraSpell : &activeSpell;
  auto named = std::ranges::find(namedSlots, slot.Key, &SlotWords::slotKey);
  return named == std::end(namedSlots) ? nullptr : named;
}

// Returns the spell that turns into spellId, so the lower one and not the upgrade. An unset id
// must give null: it would otherwise match a spell that has no upgrade, whose UpgradedBySpellId is
// unset as well.
const SpellSO* UpgradedBy(const PawnSO& champion, base::Name spellId) {
  auto found = std::ranges::find(champion.spells, spellId, &SpellSO::UpgradedBySpellId);
  return !spellId || found == champion.spells.end() ? nullptr : &*found;
}

void InsertKillSlot(const PawnSO& champion, std::vector<VoiceSlot>& slots) {
  // The first spell that can kill decides, so a champion has at most one kill slot.
  auto killer = std::ranges::find_if(champion.spells, [](const SpellSO& spell) { return VoiceSlots::CanKill(&spell); });
  if (killer == champion.spells.end()) return;
  auto place = std::ranges::find_if(
      slots, [&](const VoiceSlot& slot) { return slot.Spell && slot.Spell->UpgradedBySpellId == killer->Id; });
  // If the killer is an upgrade, its lower form stands for it: with A upgraded to B and only B
  // able to kill, the kill slot gets A as its spell and follows A's slot.
  const SpellSO* spell = place == slots.end() ? &*killer : place->Spell;
  // Compares addresses, which works because the slots and the killer both point into
  // champion.spells.
  place = std::ranges::find(slots, spell, &VoiceSlot::Spell);
  slots.insert(place == slots.end() ? place : place + 1, {std::string(VoiceSlots::Kill), VoiceSlotGroup::Spell, spell});
}

}  // namespace

bool VoiceSlot::InGame() const { return Key != VoiceSlots::Ban && Key != VoiceSlots::Pick; }

std::vector<VoiceSlot> VoiceSlots::For(const PawnSO* champion) {
  std::vector<VoiceSlot> slots;
  for (std::string_view key : Common)
    slots.push_back({std::string(key), key == Ban || key == Pick ? VoiceSlotGroup::Draft : VoiceSlotGroup::Game});
  for (const SpellSO* spell : BaseSpells(champion))
    slots.push_back({SpellKey(spell->Id), VoiceSlotGroup::Spell, spell, spell->IsPassive && !IsAuraPassive(spell)});
  // Has to come after the spell slots, among which it looks for its place.
  if (champion) InsertKillSlot(*champion, slots);
  return slots;
}

std::vector<const SpellSO*> VoiceSlots::BaseSpells(const PawnSO* champion) {
  std::vector<const SpellSO*> spells;
  if (!champion) return spells;
  for (const SpellSO& spell : champion->spells)
    if (!UpgradedBy(*champion, spell.Id)) spells.push_back(&spell);
  return spells;
}

// With A upgraded to B, a cast of either gives "spell_A". Whether the champion has the spell is
// not checked, so a foreign id gets a key as well.
std::string VoiceSlots::KeyForCast(const PawnSO* champion, base::Name spellId) {
  if (!champion || !spellId) return {};
  const SpellSO* lower = UpgradedBy(*champion, spellId);
  return SpellKey(lower ? lower->Id : spellId);
}

bool VoiceSlots::IsAuraPassive(const SpellSO* spell) {
  return spell && spell->IsPassive && !spell->AuraDescription.empty();
}

// A summon aura that kills counts even on a passive spell; damage counts only on an active one
// without NoDamage.
bool VoiceSlots::CanKill(const SpellSO* spell) {
  if (!spell) return false;
  return spell->SummonAuraType == core::SummonAuraType::Kill ||
         (!spell->IsPassive && spell->Type == core::SpellType::Damage && !spell->NoDamage);
}

std::string VoiceSlots::Title(const VoiceSlot& slot) {
  if (IsOfSpell(slot)) return slot.Spell->LocalizedName();
  // A key without words of its own is shown as it is.
  return WordsOf(slot) ? WordsOf(slot)->title.Read() : slot.Key;
}

std::string VoiceSlots::Category(const VoiceSlot& slot) { return WordsOf(slot) ? WordsOf(slot)->category.Read() : ""; }

std::string VoiceSlots::Description(const VoiceSlot& slot) {
  // The {0} in the kill slot's text becomes the name of its spell.
  const SlotWords* words = slot.Disabled ? &silentSpell : WordsOf(slot);
  return words ? base::Format(words->description.Read(), slot.Spell ? slot.Spell->LocalizedName() : "") : "";
}

}  // namespace content
