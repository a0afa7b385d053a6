#pragma once
// The occasions for which players choose what their champions say.

#include <array>
#include <string>
#include <vector>

#include "content/pawns/pawn_so.h"

namespace content {

enum class VoiceSlotGroup { Draft, Game, Spell };

struct VoiceSlot {
  std::string Key;
  VoiceSlotGroup Group = VoiceSlotGroup::Game;
  const SpellSO* Spell = nullptr;  // of a spell's slot and of the kill slot
  bool Disabled = false;           // a passive spell that nobody sees

  bool InGame() const;
};

struct VoiceSlots {
  static constexpr std::string_view Ban = "ban", Pick = "pick", Select = "select", DuelWin = "duelwin", Death = "death",
                                    Revive = "revive", Evolve = "evolve", Regicide = "regicide", Kill = "kill",
                                    SpellPrefix = "spell_";
  static constexpr std::array Common{Ban, Pick, Select, DuelWin, Death, Revive, Evolve, Regicide};

  static std::vector<VoiceSlot> For(const PawnSO* champion);

  // A spell and what it becomes at a higher level share one slot.
  static std::vector<const SpellSO*> BaseSpells(const PawnSO* champion);
  static std::string SpellKey(base::Name spellId) { return std::string(SpellPrefix) + spellId.String(); }
  static std::string KeyForCast(const PawnSO* champion, base::Name spellId);  // empty without either
  static bool IsAuraPassive(const SpellSO* spell);
  static bool CanKill(const SpellSO* spell);

  static std::string Title(const VoiceSlot& slot);
  static std::string Category(const VoiceSlot& slot);
  static std::string Description(const VoiceSlot& slot);
};

}  // namespace content
