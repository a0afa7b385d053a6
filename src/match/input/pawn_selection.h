#pragma once
// Chooses the pawn that the next actions are for.

#include "base/containers.h"

#include "match/board/planning_input.h"

namespace match {

class SelectionMarks;
class SpellPreview;

class PawnSelection {
 public:
  PawnSelection(PlanningInput& input, SelectionMarks& marks, SpellPreview& preview)
      : _input(input), _marks(marks), _preview(preview) {}

  void Select(const Pawn& pawn);     // lessons may forbid it
  bool SelectPlannedAt(Position tile);  // who stands there, or will; whether the selection changed
  void Drop();
  void ClearMarks();

  // Asks the champions' voices for a line, which takes the place of the sound if they are free to speak.
  static inline std::function<bool(Name playerId, Name championId)> requestVoice;

 private:
  bool MaySelect(const Pawn& pawn) const;
  void PlaySelectSound(const Pawn& pawn);
  void TurnBack();  // who looked at the pointer
  void Pose(Name pawnId);  // none: the one that poses stops

  PlanningInput& _input;
  SelectionMarks& _marks;
  SpellPreview& _preview;
  Name _posingPawnId;
  base::OrderedMap<std::size_t, Name> _lastSound;  // of each champion
};

}  // namespace match
