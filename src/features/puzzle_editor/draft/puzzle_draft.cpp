/*
 * Keeps one puzzle and carries out the edits to its tiles, pawns, states and rules. Open brings
 * sides, tile count, actions and states into the ranges that the rest relies on. Edits that take
 * effect clear the stored solution, which OfferSolution can fill again. Slots are plain indices
 * into a team, so adding or removing pawns may make them name another one; CleanupOrphanSummons,
 * which is to follow pawn edits, gives the new slot of the pawn it is told to follow.
 */
#include "features/puzzle_editor/draft/puzzle_draft.h"

#include <limits>

#include "base/random.h"
#include "core/model/tile_set.h"
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "ui/loc/loc.h"

namespace features {

using core::PuzzleData, core::PuzzlePawnData, core::TileType, ui::Loc;

namespace {

constexpr int mostActions = 3, usualOrbs = 4;

int PuzzleData::*FieldOf(PuzzleRule rule) {
  // Stands in the order of PuzzleRule, whose value is the index: ActionsPerTurn is 3 and gives the
  // fourth field. A new rule needs the same place in both.
  constexpr int PuzzleData::*fields[] = {&PuzzleData::PlayerStartEnergy, &PuzzleData::EnemyStartEnergy,
                                         &PuzzleData::OrbsPerEnergyTile, &PuzzleData::ActionsPerTurn,
                                         &PuzzleData::ActionsPerTurnBot};
  return fields[static_cast<int>(rule)];
}

TileType Erased(TileType tile) {
  // Erasing goes down in steps: other tiles become Normal first, and Normal becomes a Hole.
  return tile == TileType::Normal || tile == TileType::Hole ? TileType::Hole : TileType::Normal;
}

}  // namespace

std::string PuzzleDraft::NameOfNew() { return Loc::T("code.puzzleeditorui.nouveau_puzzle"); }

PuzzleData PuzzleDraft::NewPuzzle(int gridSize) {
  return {.PuzzleId = base::NewUuid(),
          .DisplayName = NameOfNew(),
          .GridWidth = gridSize,
          .GridHeight = gridSize,
          .Tiles = std::vector(static_cast<std::size_t>(gridSize * gridSize), TileType::Hole)};
}

void PuzzleDraft::Open(PuzzleData puzzle) {
  data = std::move(puzzle);
  _isOpen = true;
  // Out of range isn't clamped to the nearest: 0 or 7 actions become 3 for the player, while 7 for
  // the computer becomes 0, which takes over the player's number.
  if (data.ActionsPerTurn < 1 || data.ActionsPerTurn > mostActions) data.ActionsPerTurn = mostActions;
  if (data.ActionsPerTurnBot < 0 || data.ActionsPerTurnBot > mostActions) data.ActionsPerTurnBot = 0;
  for (int* side : {&data.GridWidth, &data.GridHeight}) *side = std::clamp(*side, 0, core::maxBoardSide);
  // Comes after the clamping, as TileAt trusts width and height to match the vector. On 5 by 4, 18
  // stored tiles get two holes at the end.
  data.Tiles.resize(static_cast<std::size_t>(data.GridWidth * data.GridHeight), TileType::Hole);
  for (auto* side : {&data.PlayerPawns, &data.EnemyPawns})
    for (PuzzlePawnData& pawn : *side)
      for (core::PuzzleStatusEffectData& state : pawn.StatusEffects) {
        if (state.RemainingTurns == 0) state.RemainingTurns = 1;
        // States without a value keep what is stored. For a type outside the catalogue, 0 means no
        // value and stays, while -2 becomes 1.
        if (PuzzleStateCatalog::GetOrFallback(state.Type, state.Value).HasValue())
          state.Value = std::max(1, state.Value);
      }
}

void PuzzleDraft::RequireKillingTheKing() {
  if (data.WinConditions.empty()) data.WinConditions.emplace_back();
  // Sets the first condition alone; others stay as they are.
  data.WinConditions.front().Condition = core::PuzzleWinConditionType::KillEnemyKing;
}

std::vector<std::string> PuzzleDraft::Validate() const {
  if (!_isOpen) return {Loc::T("code.puzzleeditorui.no_puzzle_loaded")};
  std::vector<std::string> problems;
  auto isLivingKing = [this](const PuzzlePawnData& pawn) { return !pawn.StartsDead && summons.IsKing(pawn.PawnId); };
  if (base::Trim(data.DisplayName).empty())
    problems.push_back(Loc::T("code.puzzleeditorui.le_puzzle_doit_avoir_un_nom"));
  if (data.PlayerPawns.empty()) problems.push_back(Loc::T("code.puzzleeditorui.aucun_pion_joueur"));
  if (data.EnemyPawns.empty()) problems.push_back(Loc::T("code.puzzleeditorui.aucun_pion_ennemi"));
  if (std::ranges::none_of(data.EnemyPawns, isLivingKing))
    problems.push_back(Loc::T("code.puzzleeditorui.il_faut_un_roi_ennemi_killenemyking"));

  // Both teams share this list, and the dead take no place in it. Three living pawns on one tile
  // make two problems, one for each after the first.
  std::vector<Position> taken;
  for (bool isPlayer : {true, false})
    for (const PuzzlePawnData& pawn : Team(isPlayer)) {
      if (pawn.StartsDead) continue;
      auto [x, y] = pawn.Position;
      if (!IsWalkable(pawn.Position))
        problems.push_back(Loc::T("code.puzzleeditorui.pion_sur_case_non_walkable_0_1", x, y));
      if (std::ranges::count(taken, pawn.Position) > 0)
        problems.push_back(Loc::T("code.puzzleeditorui.pions_superposes_en_0_1", x, y));
      taken.push_back(pawn.Position);
    }
  return problems;
}

// --- the solution -----------------------------------------------------------------------------------------------

void PuzzleDraft::InvalidateSolution() {
  data.BestSolution.clear();
  data.BestSolutionTurns = 0;
}

bool PuzzleDraft::OfferSolution(std::vector<core::PuzzleSolutionTurnData> solution, int turns) {
  // With a best of 4 turns, 4 is refused and 3 taken. While none is stored, any solution that
  // isn't empty will do.
  if (solution.empty() || (IsValidatedSolution() && turns >= data.BestSolutionTurns)) return false;
  data.BestSolution = std::move(solution);
  data.BestSolutionTurns = turns;
  return true;
}

// --- tiles ------------------------------------------------------------------------------------------------------

bool PuzzleDraft::InBounds(Position tile) const {
  return tile.X >= 0 && tile.Y >= 0 && tile.X < data.GridWidth && tile.Y < data.GridHeight;
}

TileType PuzzleDraft::TileAt(Position tile) const {
  // Tiles lie row by row: on a grid 5 wide, (2, 3) is at 2 + 3 * 5 = 17.
  return InBounds(tile) ? data.Tiles[static_cast<std::size_t>(tile.X + tile.Y * data.GridWidth)] : TileType::Hole;
}

bool PuzzleDraft::PaintTile(Position tile, std::optional<TileType> brush) {
  TileType painted = brush.value_or(Erased(TileAt(tile)));
  // Painting what is there already keeps the solution.
  if (!InBounds(tile) || painted == TileAt(tile)) return false;
  data.Tiles[static_cast<std::size_t>(tile.X + tile.Y * data.GridWidth)] = painted;
  InvalidateSolution();
  return true;
}

// --- pawns ------------------------------------------------------------------------------------------------------

PuzzlePawnData* PuzzleDraft::PawnIn(PuzzlePawnSlot slot) {
  PuzzleTeam& team = Team(slot.isPlayer);
  // The pointer leads into the team's vector, so don't keep it once pawns are added or removed.
  return slot && slot.index < std::ssize(team) ? &team[static_cast<std::size_t>(slot.index)] : nullptr;
}

PuzzlePawnSlot PuzzleDraft::FindPawnAt(Position tile) const {
  for (bool isDead : {false, true})
    for (bool isPlayer : {true, false})
      for (int index = 0; const PuzzlePawnData& pawn : Team(isPlayer)) {
        if (pawn.Position == tile && pawn.StartsDead == isDead) return {isPlayer, index};
        ++index;
      }
  return {};
}

void PuzzleDraft::Place(const std::string& pawnId, bool isPlayer, core::EvolutionLevel level, Position tile) {
  for (bool side : {true, false})
    std::erase_if(Team(side), [tile](const PuzzlePawnData& pawn) { return pawn.Position == tile; });
  // Whoever stood on the tile is gone by now, so room is counted without them. The newcomer goes
  // to the end, which keeps a team in order of placing.
  MakeRoomFor(pawnId, Team(isPlayer));
  if (summons.IsSummon(pawnId)) level = core::EvolutionLevel::Bronze;
  Team(isPlayer).push_back({.PawnId = pawnId, .Position = tile, .Level = level});
  InvalidateSolution();
}

// A team has one king, each champion once, and as many creatures as their parent can call.
void PuzzleDraft::MakeRoomFor(const std::string& pawnId, PuzzleTeam& team) const {
  // A king drives out any other king, whatever its id. For the rest, one place is left for the
  // newcomer: a maximum of 2 asks for one older pawn to be kept.
  if (summons.IsKing(pawnId))
    std::erase_if(team, [this](const PuzzlePawnData& pawn) { return summons.IsKing(pawn.PawnId); });
  else SummonRules::KeepNewest(team, pawnId, summons.GetSummonMaxCount(pawnId, team) - 1);
}

void PuzzleDraft::Move(PuzzlePawnSlot slot, Position tile) {
  PuzzlePawnData* moved = PawnIn(slot);
  if (!moved) return;
  for (bool isPlayer : {true, false}) {
    auto other = std::ranges::find(Team(isPlayer), tile, &PuzzlePawnData::Position);
    if (other == Team(isPlayer).end()) continue;
    // Needs the old place of the moved pawn, so it comes before that changes. Both stay at their
    // index, and slots stay right.
    other->Position = moved->Position;
    break;
  }
  moved->Position = tile;
  InvalidateSolution();
}

void PuzzleDraft::Remove(PuzzlePawnSlot slot) {
  if (!PawnIn(slot)) return;
  Team(slot.isPlayer).erase(Team(slot.isPlayer).begin() + slot.index);
  InvalidateSolution();
}

PuzzlePawnSlot PuzzleDraft::CleanupOrphanSummons(PuzzlePawnSlot followed) {
  // A copy, since removing orphans shifts indices and spoils pointers. The pawn is found again by
  // id and position: from index 3, with one orphan gone before it, it comes back as 2.
  PuzzlePawnData was = PawnIn(followed) ? *PawnIn(followed) : PuzzlePawnData{.Position = Position::None};
  for (bool isPlayer : {true, false}) summons.RemoveOrphansInList(Team(isPlayer));
  const PuzzleTeam& team = Team(followed.isPlayer);
  auto found = std::ranges::find_if(
      team, [&](const PuzzlePawnData& pawn) { return pawn.PawnId == was.PawnId && pawn.Position == was.Position; });
  return found == team.end() ? PuzzlePawnSlot{}
                             : PuzzlePawnSlot{followed.isPlayer, static_cast<int>(found - team.begin())};
}

// --- states -----------------------------------------------------------------------------------------------------

core::PuzzleStatusEffectData* PuzzleDraft::FindState(PuzzlePawnData& pawn, core::StatusEffectType type) {
  auto found = std::ranges::find(pawn.StatusEffects, type, &core::PuzzleStatusEffectData::Type);
  return found == pawn.StatusEffects.end() ? nullptr : &*found;
}

bool PuzzleDraft::ApplyState(PuzzlePawnData& pawn, core::StatusEffectType type, int value, int turns) {
  core::PuzzleStatusEffectData* state = FindState(pawn, type);
  // A full pawn can still have a state changed that it already carries; a further type is refused.
  // Value and turns are stored as given, without clamping.
  if (!state && std::ssize(pawn.StatusEffects) >= PuzzleStateCatalog::MaxStatesPerPawn) return false;
  if (!state) state = &pawn.StatusEffects.emplace_back();
  state->Type = type;
  state->Value = value;
  state->RemainingTurns = turns;
  InvalidateSolution();
  return true;
}

// --- rules ------------------------------------------------------------------------------------------------------

PuzzleDraft::Limits PuzzleDraft::LimitsOf(PuzzleRule rule) {
  constexpr int any = std::numeric_limits<std::int32_t>::max();
  switch (rule) {
    case PuzzleRule::PlayerStartEnergy:
    case PuzzleRule::EnemyStartEnergy: return {0, any};
    case PuzzleRule::OrbsPerEnergyTile: return {1, any};
    default: return {1, mostActions};
  }
}

int PuzzleDraft::Effective(PuzzleRule rule) const {
  // Two stored values don't stand for themselves: fewer than 1 orb per tile reads as 4, and 0
  // computer actions read as the player's number.
  int stored = data.*FieldOf(rule);
  if (rule == PuzzleRule::OrbsPerEnergyTile && stored < 1) return usualOrbs;
  return rule == PuzzleRule::ActionsPerTurnBot && BotInherits() ? data.ActionsPerTurn : stored;
}

void PuzzleDraft::SetRule(PuzzleRule rule, int value) {
  Limits limits = LimitsOf(rule);
  // LimitsOf starts at 1 for the computer's actions too, so the 0 that means "as many as the
  // player's" is let in here.
  value = std::clamp(value, rule == PuzzleRule::ActionsPerTurnBot ? 0 : limits.min, limits.max);
  // Compared after clamping: 9 actions become 3, and if 3 was stored already, the solution stays.
  if (std::exchange(data.*FieldOf(rule), value) != value) InvalidateSolution();
}

}  // namespace features
