#pragma once
// The player's side of a turn: takes clicks, taps and keys on the board, and plans with them. One in each match scene.
//
//   input->SelectPawnById(pawnId);
//   input->spells().SelectSpellById(spellId);     spell_planning.h
//   input->previews().ShowOnSelf(pawn, spell);    spell_preview.h
//   input->SubmitTurn();

#include <memory>

#include "match/board/planning_input.h"

namespace match {

class GameManager;
class HoverFeedback;
class SelectionMarks;
class SpellPlanning;
class SpellPreview;
struct TouchGestureDetector;

class PlayerInputController : public PlanningInput {
 public:
  static constexpr int stepOrder = 10;  // behind the gestures of the same frame

  float mouseYOffset = -0.68f;  // from the pointer to the tile that is meant
  Ref<TouchGestureDetector> gestureDetector;  // looked for if it isn't set
  bool showHoverIndicator = false;
  static std::span<const base::Field> DescribedFields();

  PlayerInputController();
  ~PlayerInputController() override;

  // --- selection ---
  void SelectPawnById(Name pawnId);
  void DeselectCurrentPawn();
  void RefreshSelectionHighlights();
  bool HasSomethingToCancel() const;
  void HandleCancel();  // one step back

  // --- actions of the selected pawn ---
  SpellPlanning& spells();
  void EnterReviveTileTargeting(const Pawn& fallen);
  void QueueEvolve(const Pawn& pawn);
  void CancelPawnActions(Name pawnId);

  // --- what panels show on the board ---
  SpellPreview& previews();
  SelectionMarks& marks();  // the range of a spell that is pointed at
  HoverFeedback& hover();   // where an enemy can go
  void ShowPassiveChargePreview() { _nextChargeRefresh = 0; }
  void RestoreActionPreviews();

  // --- the turn ---
  void SubmitTurn();
  void CancelTurn();
  void SimulateBoardClick(Position tile);
  void ResetForTeamSwap();

  void Started() override;
  void Enabled() override;
  void Disabled() override;
  void Frame() override;

 protected:
  const GameState* State() const override;

 private:
  void Listen();
  void BeforeResolution();
  void AfterGameOver();
  Sequence SubmitWhenAnswered(int turnNumber);
  void FollowMatch(GameManager& game);
  void Watch();  // a match of others
  void LookAround();
  void LookAtPointer(bool isAiming);
  bool IsAiming() const;
  bool HasClicked() const;
  bool HasLetGo() const;
  bool IsCovered() const;
  bool IsLongPress() const;

  void HandleClick();
  void SelectOwn(const Pawn* pawn);
  void ClickWithPawn(const Pawn& pawn, Position tile);

  struct Parts;
  std::unique_ptr<Parts> _parts;
  engine::SequenceHandle _submitting;
  Name _gameId;
  double _nextChargeRefresh = 0;
  bool _isReplaying = false;
};

}  // namespace match
