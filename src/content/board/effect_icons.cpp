/*
 * Answers how a status effect is to be shown and sorts effects for display. Every question about a
 * type goes through GetEntry, and a type without an entry gets a default instead of an error. The
 * sorts work on their own copy of the list and rank by the same priorities.
 */
#include "content/board/effect_icons.h"

#include "content/loc_keys.h"
#include "content/services.h"

namespace content {

std::string EffectIconEntry::LocalizedName() const {
  return Localized(LocKeys::EffectName(base::NameOf(type)), displayName);
}
std::string EffectIconEntry::LocalizedDescription() const {
  return Localized(LocKeys::EffectDescription(base::NameOf(type)), description);
}

const EffectIconEntry* EffectIconDatabase::GetEntry(core::StatusEffectType type) const {
  return _lookup.Find(type, entries, &EffectIconEntry::type);
}

SpriteId EffectIconDatabase::GetIcon(core::StatusEffectType type) const {
  const EffectIconEntry* entry = GetEntry(type);
  return entry ? entry->icon : SpriteId();
}

std::string EffectIconDatabase::GetDisplayName(core::StatusEffectType type) const {
  const EffectIconEntry* entry = GetEntry(type);
  std::string name = entry ? entry->LocalizedName() : "";
  // An entry with an empty name also falls back to the name of the type.
  return name.empty() ? std::string(base::NameOf(type)) : name;
}

int EffectIconDatabase::GetPriority(core::StatusEffectType type) const {
  const EffectIconEntry* entry = GetEntry(type);
  // Smaller numbers come first, so unknown effects stand behind all entries below 99.
  return entry ? entry->displayPriority : 99;
}

bool EffectIconDatabase::ShouldShowValue(core::StatusEffectType type) const {
  const EffectIconEntry* entry = GetEntry(type);
  return entry && entry->showValue;
}

bool EffectIconDatabase::ShouldShowDuration(core::StatusEffectType type) const {
  const EffectIconEntry* entry = GetEntry(type);
  return entry && entry->showDuration;
}

std::vector<core::StatusEffect> EffectIconDatabase::SortByPriority(std::vector<core::StatusEffect> effects) const {
  // Stable, so effects of equal priority keep their order and don't swap places between calls.
  std::ranges::stable_sort(effects, {}, [this](const core::StatusEffect& effect) { return GetPriority(effect.Type); });
  return effects;
}

std::vector<GroupedEffect> EffectIconDatabase::SortGroupedByPriority(std::vector<GroupedEffect> groups) const {
  std::ranges::stable_sort(groups, {}, [this](const GroupedEffect& group) { return GetPriority(group.Type); });
  return groups;
}

}  // namespace content
