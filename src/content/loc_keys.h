/*
 * Builds the keys for looking up texts, so that their spelling stands in one place. Each public
 * function fixes the kind and the last part, and Key joins them around the id with dots. Nothing
 * is looked up here, so a key may well have no text. A changed word here must be changed in the
 * language catalogues too.
 */
#pragma once
// The keys under which the texts of content stand in the language catalogues. Ids go in as they are.

#include <array>
#include <string>
#include <string_view>

#include "base/text.h"

namespace content {

class LocKeys {
  using Text = std::string_view;
  // The spell id "x" gives "spell.x.name". The result is a string of its own, so the views need to
  // last only for the call.
  static std::string Key(Text kind, Text id, Text what) { return base::Join(std::array{kind, id, what}, "."); }

 public:
  static std::string SpellName(Text spellId) { return Key("spell", spellId, "name"); }
  static std::string SpellDescription(Text spellId) { return Key("spell", spellId, "desc"); }
  static std::string SpellCast(Text spellId) { return Key("spell", spellId, "cast"); }
  static std::string SpellImpact(Text spellId) { return Key("spell", spellId, "impact"); }
  static std::string SpellAura(Text spellId) { return Key("spell", spellId, "aura"); }
  static std::string PawnName(Text pawnId) { return Key("pawn", pawnId, "name"); }
  static std::string PawnDescription(Text pawnId) { return Key("pawn", pawnId, "desc"); }
  static std::string PawnLore(Text pawnId) { return Key("pawn", pawnId, "lore"); }
  // Skins are keyed below their pawn: pawn "a" with skin "b" gives "skin.a.b.name", so two pawns
  // may use the same skin id.
  static std::string SkinName(Text pawnId, Text skinId) { return Key("skin." + std::string(pawnId), skinId, "name"); }
  static std::string BoatName(Text boatId) { return Key("boat", boatId, "name"); }
  static std::string RidozName(Text ridozId) { return Key("ridoz", ridozId, "name"); }
  static std::string EffectName(Text effectType) { return Key("effect", effectType, "name"); }
  static std::string EffectDescription(Text effectType) { return Key("effect", effectType, "desc"); }
  static std::string TutorialMessage(Text step) { return Key("tuto", step, "message"); }
  static std::string TutorialMobileMessage(Text step) { return Key("tuto", step, "message_mobile"); }
  static std::string PuzzleName(Text puzzleId) { return Key("puzzle", puzzleId, "name"); }
  static std::string PuzzleDescription(Text puzzleId) { return Key("puzzle", puzzleId, "desc"); }
  static std::string PuzzleListName(Text listId) { return Key("puzzlelist", listId, "name"); }
  // The kind has a dot itself, so these keys have four parts, as in "td.course.a.name".
  static std::string TDCourseName(Text courseId) { return Key("td.course", courseId, "name"); }
  static std::string TDLevelName(Text levelId) { return Key("td.level", levelId, "name"); }
  static std::string TDLevelDescription(Text levelId) { return Key("td.level", levelId, "desc"); }
  // The index goes in unchanged: level "a" with 2 gives "td.level.a.malus2".
  static std::string TDLevelMalus(Text levelId, int index) {
    return Key("td.level", levelId, "malus" + std::to_string(index));
  }
};

}  // namespace content
