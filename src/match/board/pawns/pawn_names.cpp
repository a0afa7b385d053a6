/*
 * Shows a pawn's name while it is hovered or selected, following the events of the planning input.
 * _hovered and _selected record the reasons for showing it, so that when one ends the name stays
 * if the other still holds.
 */
#include "match/board/pawns/pawn_names.h"

#include "match/board/parts/pawn_effect_display.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/pawns/pawn_effects.h"

namespace match {

PawnNames::~PawnNames() {
  // The handlers hold this and mustn't be called after it is gone.
  for (base::Connection& connection : _connections) connection.Disconnect();
}

void PawnNames::Follow(PlanningInput& input) {
  _input = input;
  _connections = {
      input.OnPawnHovered.Connect([this](const Pawn& pawn) { Hover(pawn.Id); }),
      input.OnPawnUnhovered.Connect([this] { Hover({}); }),
      input.OnPawnSelected.Connect([this](const Pawn& pawn) { Select(pawn.Id); }),
      input.OnPawnDeselected.Connect([this] { Select({}); }),
      input.OnPlanRestored.Connect([this] { Select(_selected); }),
  };
}

void PawnNames::SetPawnNameVisible(Name pawnId, bool visible) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  auto* label = pawn && pawn->object ? pawn->object->InChildren<PawnNameLabel>(engine::Inactive::Include) : nullptr;
  if (!label) return;
  // The height is decided at each showing, since badges may have come or gone.
  if (visible) {
    PawnEffectDisplay* badges = EffectDisplayOf(*pawn);
    label->SetRaised(badges && badges->EffectCount() > 0);
  }
  label->SetVisible(visible);
}

void PawnNames::HideAllPawnNames() {
  for (const BoardPawn& pawn : _pawns.All()) SetPawnNameVisible(pawn.data.Id, false);
  _hovered = _selected = {};
}

void PawnNames::Hover(Name pawnId) {
  if (!pawnId && _hovered != _selected) SetPawnNameVisible(_hovered, false);
  _hovered = pawnId;
  SetPawnNameVisible(pawnId, true);
}

void PawnNames::Select(Name pawnId) {
  // A hovered pawn keeps its name when deselected; selecting the same one again, as OnPlanRestored
  // does, just shows it anew.
  if (_selected != pawnId && _selected != _hovered) SetPawnNameVisible(_selected, false);
  _selected = pawnId;
  SetPawnNameVisible(pawnId, true);
}

}  // namespace match
