/*
 * Describes each status effect type's look, words and sounds in one entry, and gathers several
 * effects of a type into one group. The database holds the entries and answers questions by type,
 * and its two sort methods take their list by value and return a list, so the caller's own stays
 * as it was.
 */
#pragma once
// How status effects are shown: icon, words, colour, order.

#include "base/vector.h"
#include "content/lookup.h"
#include "content/sound_entry.h"
#include "core/model/effects.h"

namespace content {

struct EffectIconEntry {
  core::StatusEffectType type = core::StatusEffectType::Shield;
  SpriteId icon;
  base::Color tintColor;
  // Not among FIELDS: ReadCatalogues sets it to the entry's index once the entries are read, so
  // the third entry gets 2.
  int displayPriority = 0;  // lower first: its place in the file
  std::string displayName;
  std::string description;
  float iconScale = 1;
  bool showValue = false;
  bool invertValueSign = false;
  bool showDuration = false;
  // While this is false, NameColor() gives tintColor and nameColor has no effect.
  bool overrideNameColor = false;
  base::Color nameColor;
  ClipId appearSound;
  bool appearSoundIsVoice = false;
  ClipId expireSound;
  bool expireSoundIsVoice = false;
  FIELDS(EffectIconEntry, type, icon, tintColor, displayName, description, iconScale, showValue, invertValueSign,
         showDuration, overrideNameColor, nameColor, appearSound, appearSoundIsVoice, expireSound, expireSoundIsVoice)

  base::Color NameColor() const { return overrideNameColor ? nameColor : tintColor; }
  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
};

// All effects of one type on a pawn, under one icon.
struct GroupedEffect {
  core::StatusEffectType Type = core::StatusEffectType::Shield;
  int TotalValue = 0;
  int StackCount = 0;
  std::vector<core::StatusEffect> Stacks;

  // Gives -1 for any count but 1, as several stacks have no single number of turns. StackCount
  // must agree with Stacks: a count of 1 over an empty vector would make front() undefined.
  int DisplayRemainingTurns() const { return StackCount == 1 ? Stacks.front().RemainingTurns : -1; }
};

class EffectIconDatabase {
 public:
  std::vector<EffectIconEntry> entries;
  FIELDS(EffectIconDatabase, entries)

  const EffectIconEntry* GetEntry(core::StatusEffectType type) const;
  SpriteId GetIcon(core::StatusEffectType type) const;
  std::string GetDisplayName(core::StatusEffectType type) const;
  int GetPriority(core::StatusEffectType type) const;
  bool ShouldShowValue(core::StatusEffectType type) const;
  bool ShouldShowDuration(core::StatusEffectType type) const;
  std::vector<core::StatusEffect> SortByPriority(std::vector<core::StatusEffect> effects) const;
  std::vector<GroupedEffect> SortGroupedByPriority(std::vector<GroupedEffect> groups) const;

 private:
  Lookup<EffectIconEntry, core::StatusEffectType> _lookup;
};

}  // namespace content
