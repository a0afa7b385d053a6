#pragma once
// What all panels of the editor look at: the puzzle, the tab that is open, the pawn that is selected. They learn of
// changes by its events.

#include "base/event.h"
#include "features/puzzle_editor/draft/puzzle_draft.h"

namespace features {

enum class SidebarTab { General, Tiles, Pawns, States };

class EditorSession {
 public:
  explicit EditorSession(const content::PawnDatabase& pawns) : draft(pawns) {}

  PuzzleDraft draft;

  base::Event<> opened;                     // another puzzle, before `changed`
  base::Event<> changed;                    // anything may be different
  base::Event<core::Position> tileChanged;  // only this tile, or the states of who stands there
  base::Event<> edited;                     // only the rules, the name or the solution
  base::Event<> inspected;                  // a pawn, of those that were there
  base::Event<const std::string&> noticed;  // a line for the author, until the next change
  void RefreshAll() { changed.Raise(); }

  void Open(core::PuzzleData puzzle);
  void SetRule(PuzzleRule rule, int value);

  SidebarTab ActiveTab() const { return _activeTab; }
  bool ShowsPawns() const { return _activeTab == SidebarTab::Pawns || _activeTab == SidebarTab::States; }
  void SetTab(SidebarTab tab);

  // --- the selected pawn ---
  PuzzlePawnSlot Selection() const { return _selection; }
  core::PuzzlePawnData* GetSelectedPawn() { return draft.PawnIn(_selection); }
  void SelectPawn(PuzzlePawnSlot slot);
  void InspectPawn(PuzzlePawnSlot slot);  // its author wants to see the details
  void Deselect();
  bool isRepositioning = false;  // the next press on a tile moves it there

  void PlacePawn(const std::string& pawnId, bool isPlayer, core::EvolutionLevel level, core::Position tile);
  void MoveSelectedPawnTo(core::Position tile);
  void SetSelectedLevel(core::EvolutionLevel level);
  void SetSelectedDead(bool startsDead);
  void RemoveSelectedPawn();

  // --- its states ---
  bool ApplyState(core::StatusEffectType type, int value, int turns);  // says so when there is no room
  void RemoveState(int index);
  void OnStatesEdited();  // in place, by who shows them

 private:
  void AfterPawnsChanged();

  SidebarTab _activeTab = SidebarTab::General;
  PuzzlePawnSlot _selection;
};

}  // namespace features
