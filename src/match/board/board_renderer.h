#pragma once
// Shows a match's state as a living board. Any number of boards can stand in one world.
//
//   board->SetMatch(match);
//   board->RenderBoard(state);
//   board->pawns().UpdatePawnFacing(pawnId, FacingDirection::East);
//   board->plans().CreateGhostPawn(pawn, target);
//
// Whoever changes something on it includes the header of the part that does it.

#include <memory>

#include "match/board/board_look.h"

namespace match {

class ActionPreviewIcons;
class AuraZones;
class BoardGrid;
class BoardPawns;
class BoardSides;
class BombMarks;
class CoordinateOverlay;
class DelayedSpellVisuals;
class EnergyOrbs;
class MatchInfo;
class PawnAnimations;
class PawnEffects;
class PawnHighlights;
class PawnMaker;
class PawnNames;
class PlannedViews;
class TileIndicators;

class BoardRenderer : public Component, public BoardLook {
 public:
  static std::span<const base::Field> DescribedFields();
  BoardRenderer();
  ~BoardRenderer() override;
  void Late() override;
  void Destroyed() override;

  const MatchInfo& match();
  void SetMatch(const MatchInfo& match);  // it must outlive the board

  void RenderBoard(const GameState& state, bool skipGround = false);
  void ClearBoard();          // but for the marks and visuals of waiting spells
  void ResetForResolution();  // back to how it stood before the turn was planned

  BoardGrid& grid();                    // where tiles lie, and what stands in front of what
  BoardSides& sides();                  // who plays on which side, in which colours
  BoardPawns& pawns();                  // one object for each pawn
  PawnMaker& maker();                   // how those are put together
  PawnAnimations& animations();         // what they do
  PawnEffects& effects();               // their badges and auras
  PawnHighlights& highlights();         // outlines and rings
  PawnNames& names();
  PlannedViews& plans();                // planned moves, spells, revives, summons
  AuraZones& auras();                   // tiles that are dangerous to stand on
  TileIndicators& tiles();              // marks on single tiles
  EnergyOrbs& orbs();
  DelayedSpellVisuals& delayedSpells();
  BombMarks& bombMarks();
  ActionPreviewIcons& icons();          // over pawns that have plans
  CoordinateOverlay& coordinates();

 private:
  void RenderGround(const GameState& state);

  struct Parts;
  Parts& parts();  // made on first use
  std::unique_ptr<Parts> _parts;
};

}  // namespace match
