/*
 * Lists what one pawn could do against the rival's plan, kept to a number that can be searched.
 * `GeneratePawnOptions` chooses spells, revivals and moves once, then collects the targets of
 * every spell for the pawn's own tile and again for each move. Most aims follow
 * `_rival.PlannedPositions()`, with the king's swap tile and the relocation tiles added to them.
 * `_width` limits moves and targets, but tiles added for such special cases come after the cut and
 * may exceed it.
 */
#include "core/ai/puzzle_options.h"

#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/path_finder.h"

namespace core {
namespace {

bool CallsPawn(const Spell& spell) {
  return spell.Type == SpellType::Summon && spell.SummonPawnId.value_or(base::Name());
}

void AddOnce(std::vector<Position>& tiles, Position tile) {
  if (std::ranges::find(tiles, tile) == tiles.end()) tiles.push_back(tile);
}

// The tiles of a square around another, column by column. Spells that reach further than any board don't take longer.
template <class Take>
void TakeSquare(Position middle, int reach, Take take) {
  reach = std::min(reach, maxBoardSide);
  // A reach of 1 gives nine tiles, the middle included. They may lie off the board, so the callers
  // test each one.
  for (int x = -reach; x <= reach; ++x)
    for (int y = -reach; y <= reach; ++y) take(middle + Position{x, y});
}

constexpr Position neighbours[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};

}  // namespace

bool Beats(int attackerScore, bool attackerWinsAll, const Pawn& target) {
  bool targetWinsAll = target.HasEffect(StatusEffectType::WinAllDuels);
  // A sure win of the attacker holds even against another sure win. Equal scores go to the
  // attacker as well: 3 beats 3.
  if (attackerWinsAll || targetWinsAll) return attackerWinsAll;
  return attackerScore >= DuelCalculator::GetEffectiveDuelScore(target);
}

bool SummonWinsDuel(const Spell& spell, const Pawn& target) { return Beats(spell.SummonDuelScore, false, target); }

PawnOptions PuzzleOptions::GeneratePawnOptions(const Pawn& pawn) const {
  OptionList options(pawn);
  bool mayEvolve = MayEvolve(pawn, EnergyOf(_state, pawn.PlayerId));
  std::vector<const Spell*> spells = ChooseSpells(pawn);
  std::vector<const Pawn*> fallen;
  if (pawn.IsKing && !IsSilenced(pawn)) fallen = FindRevivable(_state, pawn);

  auto addActs = [&](Position from) {
    for (const Spell* spell : spells)
      for (Position target : ChooseTargets(from, *spell, pawn)) options.Cast(*spell, target);
    if (mayEvolve) options.Evolve();
    if (fallen.empty()) return;
    std::vector<Position> tiles = GetResurrectSpawnTiles(from, pawn.PlayerId);
    // With no free tile around the king, each fallen pawn still gets one option, without a place.
    if (tiles.empty()) tiles.push_back(Position::None);
    for (const Pawn* dead : fallen)
      for (Position tile : tiles) options.Revive(*dead, tile);
  };
  // Acts without a step have to come first, since after `StepTo` each act includes that step.
  // Three acts per tile and two moves give 1 + 3 + 2 * 4 = 12 options.
  addActs(pawn.Position);
  for (Position tile : ChooseMoves(pawn)) {
    options.StepTo(tile);
    addActs(tile);
  }
  return options.Take();
}

std::vector<Position> PuzzleOptions::ChooseMoves(const Pawn& pawn) const {
  TileSet reached = PathFinder::GetMoveTiles(_state, pawn);
  std::vector<Position> moves(reached.begin(), reached.end());
  SortByDistance(moves, _rival.PlannedPositions());
  // The moves are sorted, so those nearest to the rival's planned tiles survive. A king keeps all
  // of its moves.
  if (!pawn.IsKing && std::ssize(moves) > _width.maxMoves) moves.resize(_width.maxMoves);
  if (!_rival.King() || !_rival.King()->IsAlive) return moves;
  // Tiles that concern the rival's king come back if the cut removed them, so up to three moves
  // may exceed `maxMoves`.
  for (std::optional<Position> tile :
       {std::optional(_rival.King()->Position), _rival.KingMove(), _rival.KingSwapTile()})
    if (tile && reached.Contains(*tile)) AddOnce(moves, *tile);
  return moves;
}

// A summon that kills is called before any other.
std::vector<const Spell*> PuzzleOptions::ChooseSpells(const Pawn& pawn) const {
  bool hasSummon = false, hasKiller = false;
  for (const Pawn& summon : _state.LivingPawns()) {
    if (!summon.IsSummon || summon.SummonOwnerPawnId != pawn.Id) continue;
    hasSummon = true;
    // This goes through all spells and not just the available ones, as the one that called the
    // summon may not be ready now. The summon is recognised by the spell's pawn id within its own
    // id.
    for (const Spell& spell : pawn.Spells)
      hasKiller |= spell.SummonAuraType == SummonAuraType::Kill && spell.SummonPawnId.value_or(base::Name()) &&
                   summon.Id.Text().find(spell.SummonPawnId->Text()) != std::string_view::npos;
  }
  std::vector<const Spell*> spells;
  if (IsSilenced(pawn)) return spells;
  for (const Spell& spell : pawn.AvailableSpells())
    if (!spell.IsPassive && (hasSummon || !spell.IsSummonCharge)) spells.push_back(&spell);
  auto isKiller = [](const Spell* spell) {
    return spell->Type == SpellType::Summon && spell->SummonAuraType == SummonAuraType::Kill;
  };
  // Other summons are dropped only while a killing one can be called and none stands yet.
  if (!hasKiller && std::ranges::any_of(spells, isKiller))
    std::erase_if(spells, [&](const Spell* spell) { return CallsPawn(*spell) && !isKiller(spell); });
  return spells;
}

// --- aiming ---------------------------------------------------------------------------------------------

std::vector<Position> PuzzleOptions::ChooseTargets(Position from, const Spell& spell, const Pawn& caster) const {
  if (_settings.AllyTargetedSpells && spell.AllyTargetOnly && !spell.SelfTarget)
    return GetAllyTargets(from, spell, caster);
  std::vector<Position> targets = GetSpellTargets(from, spell, caster);
  // Casts on oneself, swaps and summons are complete here. The others may also be aimed at the
  // king's swap tile and the relocation tiles, which are not cut to `maxTargets`.
  if (spell.SelfTarget || spell.Type == SpellType::Swap || spell.Type == SpellType::Summon) return targets;
  AddKingSwapTargets(targets, from, spell);
  AddRelocationTargets(targets, from, spell);
  return targets;
}

std::vector<Position> PuzzleOptions::GetSpellTargets(Position from, const Spell& spell, const Pawn& caster) const {
  if (spell.SelfTarget) return {from};
  if (CallsPawn(spell)) return GetSummonTargets(from, spell, caster);

  std::vector<Position> targets = FindAims(_state, spell, from, _rival.PlannedPositions());
  bool strikes =
      spell.Type == SpellType::Damage || spell.Type == SpellType::Control || spell.Type == SpellType::Displacement;
  // Only these three types are sent towards somebody out of reach. Other spells without a target
  // give no option.
  if (targets.empty() && strikes)
    if (auto tile = FindTileTowards(from, spell)) targets.push_back(*tile);
  KeepNearest(targets, from, _width.maxTargets);
  return targets;
}

// With nobody in reach: as near to the nearest of them as the spell goes.
std::optional<Position> PuzzleOptions::FindTileTowards(Position from, const Spell& spell) const {
  const TileSet& wanted = _rival.PlannedPositions();
  if (wanted.empty()) return std::nullopt;
  Position nearest = *std::ranges::min_element(wanted, {}, [from](Position tile) { return tile.DistanceTo(from); });
  std::optional<Position> best;
  // The strict comparison keeps the first of several equally near tiles, so the order of the scan
  // decides. Nothing is returned when range and ground allow no tile.
  TakeSquare(from, spell.Range, [&](Position tile) {
    if (CanAim(_state, spell, from, tile) && (!best || tile.DistanceTo(nearest) < best->DistanceTo(nearest)))
      best = tile;
  });
  return best;
}

// Around the tile that a swap brings the king to.
void PuzzleOptions::AddKingSwapTargets(std::vector<Position>& targets, Position from, const Spell& spell) const {
  if (!_rival.KingSwapTile()) return;
  Position middle = *_rival.KingSwapTile();
  // The arm is at least 1, so narrow spells try the tiles beside the middle, too. An arm of 1
  // gives five tiles: the middle comes up twice but is added once.
  int arm = std::clamp(spell.AreaWidth, 1, maxBoardSide);
  auto add = [&](Position tile) {
    if (tile == middle && spell.ExcludeCenterFromAoE) return;
    if (CanAim(_state, spell, from, tile)) AddOnce(targets, tile);
  };
  for (int i = -arm; i <= arm; ++i) {
    add(middle + Position{i, 0});
    add(middle + Position{0, i});
  }
}

void PuzzleOptions::AddRelocationTargets(std::vector<Position>& targets, Position from, const Spell& spell) const {
  auto add = [&](Position tile) {
    if (CanAim(_state, spell, from, tile)) AddOnce(targets, tile);
  };
  for (Position tile : _rival.RelocationTiles()) {
    // A spell that spares its centre would miss a pawn on the tile itself, so it is aimed at the
    // four tiles beside it.
    if (!spell.ExcludeCenterFromAoE) add(tile);
    else
      for (Position step : neighbours) add(tile + step);
  }
}

std::vector<Position> PuzzleOptions::GetAllyTargets(Position from, const Spell& spell, const Pawn& caster) const {
  std::vector<Position> targets;
  for (const Pawn& ally : _state.GetPlayerPawns(caster.PlayerId)) {
    // Distance is measured to where the ally stands now. `FollowAllyMoves` can turn the cast
    // later, when the plan moves that ally.
    int distance = from.DistanceTo(ally.Position);
    if (&ally != &caster && ally.IsAllyTargetable && distance >= spell.MinRange && distance <= spell.Range)
      AddOnce(targets, ally.Position);
  }
  return targets;
}

// --- summons and revivals -------------------------------------------------------------------------------

// A king that can be reached, else whoever is nearest, else the caster's own tile.
Position PuzzleOptions::FindFocus(Position from) const {
  const TileSet& wanted = _rival.PlannedPositions();
  for (const Pawn& pawn : _state.LivingPawns())
    if (pawn.IsKing && wanted.Contains(pawn.Position)) return pawn.Position;
  if (wanted.empty()) return from;
  return *std::ranges::min_element(wanted, {}, [from](Position tile) { return tile.DistanceTo(from); });
}

std::vector<Position> PuzzleOptions::GetSummonTargets(Position from, const Spell& spell, const Pawn& caster) const {
  // An ally that can move may leave its tile in the same plan, so the settings can keep that tile
  // open. The caster, summons and enemies block theirs.
  auto canVacate = [&](const Pawn& pawn) {
    return _settings.AllyCanVacate && !pawn.IsSummon && pawn.PlayerId == caster.PlayerId && &pawn != &caster &&
           !pawn.IsMovementBlocked();
  };
  TileSet blocked;
  for (const Pawn& pawn : _state.LivingPawns())
    if (!canVacate(pawn)) blocked.Add(pawn.Position);

  struct Landing {
    int toFocus, closedSides, toRival;
    Position tile;
  };
  std::vector<Landing> landings;
  Position focus = FindFocus(from);
  TakeSquare(from, spell.Range, [&](Position tile) {
    if (!ActionValidator::IsWithinSpellRange(spell, from, tile) || !_state.IsValidPosition(tile) ||
        blocked.Contains(tile))
      return;
    // Sides without valid ground count against a tile, but only among tiles equally far from the
    // focus.
    auto closed =
        std::ranges::count_if(neighbours, [&](Position step) { return !_state.IsValidPosition(tile + step); });
    landings.push_back(
        {tile.DistanceTo(focus), static_cast<int>(closed), NearestDistance(tile, _rival.PlannedPositions()), tile});
  });
  // Within the limit the order of the scan stays. Otherwise (2, 1, 2), (2, 0, 3) and (1, 3, 1) are
  // sorted to (1, 3, 1), (2, 0, 3), (2, 1, 2), and the end is cut off.
  if (std::ssize(landings) > _width.maxTargets) {
    std::ranges::stable_sort(landings, {},
                             [](const Landing& at) { return std::tuple(at.toFocus, at.closedSides, at.toRival); });
    landings.resize(_width.maxTargets);
  }
  std::vector<Position> targets;
  for (const Landing& landing : landings) targets.push_back(landing.tile);

  // Tiles of enemies were blocked above. Those whose pawn would lose the duel against the summon
  // are added here, even beyond the limit.
  if (_settings.SummonOntoEnemy)
    for (const Pawn& enemy : _state.LivingPawns())
      if (_state.AreEnemies(enemy.PlayerId, caster.PlayerId) && SummonWinsDuel(spell, enemy) &&
          ActionValidator::IsWithinSpellRange(spell, from, enemy.Position))
        AddOnce(targets, enemy.Position);
  return targets;
}

std::vector<Position> PuzzleOptions::GetResurrectSpawnTiles(Position kingTile, base::Name ownerId) const {
  std::vector<Position> tiles;
  for (Position step : directions) {
    Position tile = kingTile + step;
    bool isTaken = false;
    // Only the owner's pawns take a tile; an enemy on it does not rule it out. After a step the
    // king's old tile still counts as taken, since the state does not know of the step.
    for (const Pawn& pawn : _state.GetPawnsAt(tile)) isTaken |= pawn.PlayerId == ownerId;
    if (_state.IsValidPosition(tile) && !isTaken) tiles.push_back(tile);
  }
  return tiles;
}

}  // namespace core
