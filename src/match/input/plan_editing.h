#pragma once
// Changes the plan: asks the match, tells the player why it refuses, and shows what the plan has become.

#include <functional>

#include "core/planning/action_server.h"
#include "match/board/planning_input.h"
#include "ui/sound/sound_manager.h"

namespace match {

class PawnSelection;
class SelectionMarks;

class PlanEditing {
 public:
  PlanEditing(PlanningInput& input, PawnSelection& selection, SelectionMarks& marks)
      : _input(input), _selection(selection), _marks(marks) {}

  struct Request {
    core::GameAction action;
    std::string title;  // of a refusal
    ui::SoundPicker sound = nullptr;
    int turnNumber = -1;
    // What follows while the pawn is still selected. The answer may take a while.
    std::function<void()> accepted, refused;
  };
  void Ask(Request request);

  void Move(const Pawn& pawn, Position tile);
  void Evolve(const Pawn& pawn);
  void CancelPawnActions(Name pawnId);
  static void Refuse(std::string_view title, std::string_view reason);
  static std::string CollisionText();

 private:
  Sequence Carry(Request request);
  Sequence CarryCancellation(Name pawnId);
  void GoOnWithSpells();

  PlanningInput& _input;
  PawnSelection& _selection;
  SelectionMarks& _marks;
};

}  // namespace match
