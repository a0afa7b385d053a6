#pragma once
// Chooses a spell of the selected pawn, aims it and plans its cast.

#include "match/board/planning_input.h"

namespace match {

class PawnSelection;
class PlanEditing;
class SelectionMarks;
class SpellPreview;

class SpellPlanning {
 public:
  SpellPlanning(PlanningInput& input, PawnSelection& selection, SelectionMarks& marks, SpellPreview& preview,
                PlanEditing& editing)
      : _input(input), _selection(selection), _marks(marks), _preview(preview), _editing(editing) {}

  void SelectSpellById(Name spellId);  // from a button: it sounds
  void SelectSpell(int index);         // among those that the pawn can use
  bool Reaches(Position tile) const;  // a release there casts the spell, or tells why not
  void CastAt(Position tile);
  void DropSpell();

 private:
  void Choose(const core::Spell& spell);
  void CastOnSelf(const Pawn& caster, const core::Spell& spell);

  PlanningInput& _input;
  PawnSelection& _selection;
  SelectionMarks& _marks;
  SpellPreview& _preview;
  PlanEditing& _editing;
};

}  // namespace match
