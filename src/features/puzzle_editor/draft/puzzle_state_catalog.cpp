/*
 * Looks up status effects by type and turns them into the editor's names, icons, colours and
 * descriptions. A fixed table says which can be placed and which carry a value; words and tints
 * come from the effects catalogue, with fallbacks where it has no entry. For types outside the
 * table, GetOrFallback makes a definition that depends on the stored value.
 */
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/parts/status_effect_grouper.h"
#include "ui/loc/loc.h"
#include "ui/style/rgb.h"

namespace features {

using ui::Loc;
using Catalog = PuzzleStateCatalog;

namespace {

using Effect = core::StatusEffectType;
using enum PuzzleStateFamily;

// Rows go family by family, in the order of FamilyOrder. A label key is what makes HasValue true,
// so giving a row one also makes PuzzleDraft::Open raise its values below 1.
constexpr PuzzleStateDef placeable[] = {
    {Effect::Shield, Protection, "puzzleeditor.state.value.hits", "Coups"},
    {Effect::Invulnerability, Protection},
    {Effect::Immobile, Control},
    {Effect::Freeze, Control},
    {Effect::Stun, Control},
    {Effect::Silence, Control},
    {Effect::DuelBonus, Duel, "puzzleeditor.state.value.bonus", "Bonus"},
    {Effect::DuelMalus, Duel, "puzzleeditor.state.value.malus", "Malus"},
    {Effect::WinAllDuels, Duel},
    {Effect::MobilityBuff, Mobility, "puzzleeditor.state.value.tiles", "Cases"},
    {Effect::MobilityDebuff, Mobility, "puzzleeditor.state.value.tiles", "Cases"},
    {Effect::Invisibility, Special},
    {Effect::DoubleHarvest, Special},
};

const content::EffectIconEntry* EntryOf(Effect type) { return content::Get().effects.GetEntry(type); }

}  // namespace

std::span<const PuzzleStateDef> Catalog::All() { return placeable; }

const PuzzleStateDef* Catalog::Get(Type type) {
  auto found = std::ranges::find(placeable, type, &PuzzleStateDef::Type);
  return found == std::end(placeable) ? nullptr : found;
}

PuzzleStateDef Catalog::GetOrFallback(Type type, int value) {
  // A known type ignores the value given. For others, 0 gives a definition without a value, and 2
  // one with the generic label.
  if (const PuzzleStateDef* known = Get(type)) return *known;
  if (value == 0) return {type, Special};
  return {type, Special, "puzzleeditor.state.value.generic", "Valeur"};
}

std::string Catalog::FamilyName(Family family) {
  switch (family) {
    case Protection: return Loc::TOr("puzzleeditor.state.family.protection", "PROTECTION");
    case Control: return Loc::TOr("puzzleeditor.state.family.control", "CONTRÔLE");
    case Duel: return Loc::TOr("puzzleeditor.state.family.duel", "DUEL");
    case Mobility: return Loc::TOr("puzzleeditor.state.family.mobility", "MOBILITÉ");
    default: return Loc::TOr("puzzleeditor.state.family.special", "SPÉCIAL");
  }
}

Color Catalog::FamilyColor(Family family) {
  switch (family) {
    case Protection: return ui::Rgb(0x8FDCC8);
    case Control: return ui::Rgb(0xBEA5FA);
    case Duel: return ui::Rgb(0xFABE78);
    case Mobility: return ui::Rgb(0x8CB9FA);
    default: return ui::Rgb(0xC8CEE6);
  }
}

std::string Catalog::ValueLabel(const PuzzleStateDef& state) {
  return state.HasValue() ? Loc::TOr(state.ValueLabelKey, state.ValueLabelFr) : "";
}

std::string Catalog::DurationUnit(int turns) {
  return turns == 1 ? Loc::TOr("puzzleeditor.state.turn_one", "tour")
                    : Loc::TOr("puzzleeditor.state.turn_other", "tours");
}

std::string Catalog::Name(Type type) {
  std::string name = EntryOf(type) ? EntryOf(type)->LocalizedName() : "";
  // Without an entry or a translated name, the name of the enum value is shown.
  return name.empty() ? std::string(base::NameOf(type)) : name;
}

Ref<Sprite> Catalog::Icon(Type type) { return content::Load(content::Get().effects.GetIcon(type)); }

Color Catalog::EditorTint(Type type) { return Paler(EntryOf(type) ? EntryOf(type)->tintColor : Color{}); }

Color Catalog::Paler(Color tint) {
  base::Hsv hsv = base::ToHsv(tint);
  // Saturation falls to 60%, and brightness gains 15% of what it lacks to 1, with 0.62 as the
  // least: 0.8 becomes 0.83, while 0.2 would reach 0.32 and is lifted to 0.62.
  return base::FromHsv(hsv.hue, hsv.saturation * 0.6f, std::max(hsv.value + (1 - hsv.value) * 0.15f, 0.62f));
}

std::string Catalog::DescribeEffect(Type type, int value, int turns) {
  std::string words = EntryOf(type) ? EntryOf(type)->LocalizedDescription() : "";
  // The doubled braces leave {value} in the text, for FormatDescription to fill in like that of a
  // catalogue description.
  if (words.empty()) words = base::Format("{0} ({{value}})", base::NameOf(type));
  return match::StatusEffectGrouper::FormatDescription(words, value, turns);
}

std::string Catalog::Describe(Type type, int value, int turns) {
  std::string words = DescribeEffect(type, value, turns);
  if (type != Effect::Shield) return words;
  // Another sentence follows, so the first needs its full stop; a closing bracket, as in the
  // fallback of DescribeEffect, does without.
  if (!words.ends_with('.') && !words.ends_with(')')) words += '.';
  return words + " " + Loc::TOr("puzzleeditor.state.shield_regen", "Remonte à {0} au début de chaque tour.", value);
}

void Catalog::ShowIcon(Ref<Picture> picture, Type type) {
  if (!picture) return;
  picture->sprite = Icon(type);
  picture->color = EditorTint(type);
  // Hidden without a sprite, and shown again when the same picture gets a type that has one.
  picture->SetEnabled(static_cast<bool>(picture->sprite));
}

}  // namespace features
