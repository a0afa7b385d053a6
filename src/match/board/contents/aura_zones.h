/*
 * Keeps one current set of aura marks on the board. The public methods that draw zones take the
 * previous set out first, so repeated calls don't stack marks.
 */
#pragma once
// The tiles around pawns whose auras strike whoever stands there.

#include "match/board/contents/tile_indicators.h"
#include "match/board/pawns/board_pawns.h"

namespace match {

class AuraZones {
 public:
  AuraZones(Component& board, BoardPawns& pawns, TileIndicators& tiles) : _board(board), _pawns(pawns), _tiles(tiles) {}

  void RefreshAuraZoneIndicators(const GameState& state);
  void ClearAuraZoneIndicators();
  void RefreshAuraZoneWithFade(const GameState& state, float seconds = 0.15f);
  void FadeOutAuraZone(float seconds = 0.15f);
  void FadeInAuraZone(const GameState& state, float seconds = 0.15f);
  bool PawnHasAura(Name pawnId);

 private:
  using Marks = std::vector<Ref<engine::SpriteRenderer>>;
  void CreateAuraZoneIndicators(const GameState& state);
  static Sequence Fade(Marks marks, float from, float to, float seconds);

  Component& _board;
  BoardPawns& _pawns;
  TileIndicators& _tiles;
  // The current set only: marks that are fading out have already been moved from here into their
  // Fade.
  Marks _marks;
};

}  // namespace match
