#pragma once
// Says in words what a spell, a status effect, a duel score or a mobility is made of.

#include <functional>

#include "content/board/effect_icons.h"
#include "content/spells/spell_so.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/rich_tooltip_view.h"

namespace core {
struct Pawn;
}

namespace ui {

class RichTooltipBuilder {
 public:
  using Content = RichTooltipContent;
  using Effect = core::StatusEffectType;
  using SpellSO = content::SpellSO;

  static Content State(Effect type, int remainingTurns, std::string description);
  static Content Duel(const core::Pawn& pawn, std::string_view championName,
                      const std::function<std::string(base::Name spellId)>& spellName = {});
  static Content Mobility(const core::Pawn& pawn, std::string_view championName);
  static Content Spell(const SpellSO& so, const core::Pawn* pawn);  // as the pawn has it, if there is one

  // What a spell's tooltip is made of; other screens show parts of it.
  static std::string SpellPhase(const SpellSO& so, base::Color& color);
  static std::string PhaseName(core::SpellDuelPhase phase);
  static std::string Zone(const SpellSO& so, int width, int height);
  static std::string Range(int range, int minRange);
  static void BuildSpellLines(Content& content, const SpellSO& so, const std::string& zone);

  // --- shared by all tooltips ---
  static const RichTooltipConfigSO* Cfg() { return RichTooltipConfigSO::Instance(); }
  static std::string W(std::string_view key, std::string_view french);
  static Content::Chip Chip(std::string_view key, std::string_view french, std::string value);
  static std::string Who(std::string_view label);  // in a tag
  static const content::EffectIconEntry* Entry(Effect type);
  static std::string NameOf(Effect type);
  static base::Color NameColor(const content::EffectIconEntry* entry);
  static base::Color Good();
  static base::Color Bad();
};

}  // namespace ui
