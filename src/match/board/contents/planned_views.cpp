/*
 * Shows planned actions on the board as ghosts, tile marks and tints, with one list for each kind
 * of plan. A create call first removes the same pawn's earlier entry, so replanning replaces and
 * doesn't pile up. The entries hold the objects that show them, and taking an entry out destroys
 * these too. Moves and summons that already stand on the board also change real pawns, which
 * therefore have to be put back or recoloured when the plan goes.
 */
#include "match/board/contents/planned_views.h"

#include <algorithm>

#include "content/catalogues.h"
#include "match/board/contents/destroy_where.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {
namespace {

constexpr Color reviveTint{1, 0.9f, 0.3f, 0.6f};

const content::TileIndicatorBank& Bank() { return content::Get().indicators; }

template <class View>
void DestroyAll(std::vector<View>& views) {
  DestroyWhere(views, [](const View&) { return true; });
}

// Fits the three entry types alike, since each has a pawnId.
auto Of(Name pawnId) {
  return [pawnId](const auto& view) { return view.pawnId == pawnId; };
}

// Starts from the mark's own colour each time, so dimming twice is no darker than dimming once. A
// mark that was never made is passed over.
void Tint(Ref<Object> indicator, const content::TileIndicator& mark, Color tint) {
  if (indicator) engine::SetColor(indicator->Get<engine::SpriteRenderer>(), mark.color * tint);
}

}  // namespace

PlannedViews::PlannedViews(BoardPawns& pawns, const PawnMaker& maker, TileIndicators& tiles, const BoardSides& sides)
    : _pawns(pawns), _maker(maker), _tiles(tiles), _sides(sides) {}

Object& PlannedViews::MakeGhost(const Pawn& pawn, Position tile, Color tint) const {
  Object& ghost = _maker.CreatePawnObject(pawn, tile, _sides.GetDefaultFacing(pawn.PlayerId));
  // Marks the object as a ghost, to tell it from the pawn's own object, which carries the same
  // pawn data.
  ghost.Get<PawnIdentifier>()->IsGhost = true;
  Tint(ghost, tint);
  return ghost;
}

// --- moves ------------------------------------------------------------------------------------------------------

void PlannedViews::CreateGhostPawn(const Pawn& pawn, Position target) {
  // Takes back an earlier plan first, which also returns the pawn to its place before it is shown
  // on the new target.
  DestroyGhostPawn(pawn.Id);
  _pawns.ShowAt(pawn.Id, target, _sides.GetFacingDirection(pawn.Position, target, pawn.PlayerId));
  // The pawn's data still holds the old position, so the ghost and the mark go there while the
  // pawn's own object is on the target.
  _moves.push_back({pawn.Id, pawn.Position, target, MakeGhost(pawn, pawn.Position, DimmedColor),
                    _tiles.SpawnTileIndicator(pawn.Position, Bank().futureMove)});
}

void PlannedViews::DestroyGhostPawn(Name pawnId) {
  // Only a pawn that had a planned move is put back; for others the call does nothing.
  if (DestroyWhere(_moves, Of(pawnId))) _pawns.PutBack(pawnId);
}

// --- spells -----------------------------------------------------------------------------------------------------

void PlannedViews::CreateSpellIndicator(Name pawnId, Position target, Name spellId) {
  // Replaces the mark of this spell only, so one pawn can have marks for several spells at once.
  DestroySpellIndicator(pawnId, spellId);
  _spells.push_back({pawnId, spellId, target, _tiles.SpawnTileIndicator(target, Bank().futureSpell)});
}

void PlannedViews::DestroySpellIndicator(Name pawnId) { DestroyWhere(_spells, Of(pawnId)); }

void PlannedViews::DestroySpellIndicator(Name pawnId, Name spellId) {
  DestroyWhere(_spells, [=](const PlannedSpell& spell) { return spell.pawnId == pawnId && spell.spellId == spellId; });
}

// --- revivals and summons ---------------------------------------------------------------------------------------

void PlannedViews::CreateReviveGhostPawn(const Pawn& pawn, Position target, bool isLyeGaiaRevive) {
  DestroyReviveGhost(pawn.Id);
  // A copy, so that the level of the ghost doesn't change the pawn that was passed in.
  Pawn revived = pawn;
  revived.Level = isLyeGaiaRevive ? EvolutionLevel::Gold : EvolutionLevel::Bronze;
  // Falls back step by step: the special highlight if asked for and present, then the common
  // revive highlight, then the mark for moves.
  const content::TileIndicator* mark = &Bank().reviveHighlight;
  if (isLyeGaiaRevive && Bank().lyeGaiaReviveHighlight) mark = &Bank().lyeGaiaReviveHighlight;
  if (!*mark) mark = &Bank().futureMove;
  _revives.push_back(
      {pawn.Id, target, MakeGhost(revived, target, reviveTint), _tiles.SpawnTileIndicator(target, *mark)});
}

void PlannedViews::DestroyReviveGhost(Name pawnId) { DestroyWhere(_revives, Of(pawnId)); }

void PlannedViews::CreateSummonPreview(const Pawn& summon, Position target) {
  DestroySummonPreview(summon.Id);
  // No tile mark here; the ghost alone shows the summon.
  _summons.push_back({summon.Id, target, MakeGhost(summon, target, DimmedColor), nullptr});
}

void PlannedViews::DestroySummonPreview(Name summonPawnId) { DestroyWhere(_summons, Of(summonPawnId)); }

void PlannedViews::CreateSummonGhost(Name summonPawnId) {
  Object* summon = _pawns.GetPawnObject(summonPawnId);
  if (!summon) return;
  // The id is noted once however often this is called, and only for a summon that has an object.
  if (std::ranges::find(_summonGhosts, summonPawnId) == _summonGhosts.end()) _summonGhosts.push_back(summonPawnId);
  Tint(*summon, DimmedColor);
}

void PlannedViews::DestroySummonGhost(Name summonPawnId) {
  // The id goes first, even if the summon's object is gone. Clear repeats this call until the list
  // is empty and relies on each call making it shorter.
  if (!std::erase(_summonGhosts, summonPawnId)) return;
  if (Object* summon = _pawns.GetPawnObject(summonPawnId)) Tint(*summon, {});
}

// --- pale and bright --------------------------------------------------------------------------------------------

void PlannedViews::SetIndicatorTint(Name pawnId, Color color) {
  constexpr float uncertain = 0.4f;
  // Uncertainty multiplies whatever alpha was asked for, so a dimmed plan goes from 0.75 to 0.3.
  // The colour is a copy, and the caller's stays as it was.
  if (std::ranges::count(_uncertain, pawnId)) color.a *= uncertain;
  for (const PlannedMove& move : _moves) {
    if (move.pawnId != pawnId) continue;
    if (move.ghost) Tint(*move.ghost, color);
    Tint(move.indicator, Bank().futureMove, color);
  }
  for (const PlannedSpell& spell : _spells)
    if (spell.pawnId == pawnId) Tint(spell.indicator, Bank().futureSpell, color);
}

void PlannedViews::HighlightPawnIndicators(Name pawnId) { SetIndicatorTint(pawnId, {}); }
void PlannedViews::DimPawnIndicators(Name pawnId) { SetIndicatorTint(pawnId, DimmedColor); }

void PlannedViews::DimAllIndicators() {
  for (const PlannedMove& move : _moves) DimPawnIndicators(move.pawnId);
}

void PlannedViews::SetUncertain(Name pawnId, bool isUncertain) {
  // Erasing before adding keeps at most one entry for a pawn. The call then redraws the marks as
  // highlighted, also where they were dimmed.
  std::erase(_uncertain, pawnId);
  if (isUncertain) _uncertain.push_back(pawnId);
  HighlightPawnIndicators(pawnId);
}

// --- the end of planning ----------------------------------------------------------------------------------------

void PlannedViews::Clear() {
  DestroyAll(_moves);
  DestroyAll(_spells);
  DestroyAll(_revives);
  DestroyAll(_summons);
  // Has to be emptied with the views, or a plan of the next turn would start out pale.
  _uncertain.clear();
  while (!_summonGhosts.empty()) DestroySummonGhost(_summonGhosts.back());
}

void PlannedViews::ResetForResolution() {
  _pawns.PutAllBack();
  Clear();
}

bool PlannedViews::HasPlanOf(Name pawnId) const {
  // Revivals and summons don't count as a plan here.
  return std::ranges::any_of(_moves, Of(pawnId)) || std::ranges::any_of(_spells, Of(pawnId));
}

Name PlannedViews::GetPawnIdForActionPosition(Position tile) const {
  // Each list is searched to its end before the next. If one pawn moves from A to B and another
  // leaves B, a query for B finds the one that leaves.
  for (const PlannedMove& move : _moves)
    if (move.from == tile) return move.pawnId;
  for (const PlannedMove& move : _moves)
    if (move.to == tile) return move.pawnId;
  for (const PlannedSpell& spell : _spells)
    if (spell.target == tile) return spell.pawnId;
  return {};
}

}  // namespace match
