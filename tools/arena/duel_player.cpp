/*
 * Makes the functions that plan a player's turns, chosen by a word, and judges whether a pawn has
 * anything useful to do. The judgement is a rough one: it adds up distances and compares
 * strengths, but plays nothing out.
 */
#include "duel_player.h"

#include "base/text.h"
#include "core/ai/game_ai.h"
#include "core/ai/judging.h"
#include "core/ai/pawn_options.h"
#include "core/model/spell.h"
#include "core/planning/local_action_server.h"
#include "core/rules/duel_calculator.h"
#include "core/rules/path_finder.h"
#include "skilled_player.h"

namespace arena {
namespace {

using namespace core;

content::Opponent MakeComputer(const std::string& kind, std::uint64_t seed) {
  // The level's name is put in lower case but the given word is not, so "Hard" finds nothing and
  // throws.
  for (const base::EnumValue& level : base::typeOf<OpponentLevel>.values())
    if (base::Lower(level.name) == kind)
      return [seed, level = static_cast<OpponentLevel>(level.value)](const GameState& state, base::Name playerId) {
        GameAIConfig config = GameAIConfig::Of(level);
        config.timeLimitMs = 10'000;  // only plans are counted
        // The comparison serves as an index: if the first player is the one planning, it is 1 and
        // picks the second, otherwise 0. This needs at least two players.
        config.humanPlayerId = state.Players[state.Players[0].Id == playerId].Id;
        config.seed = seed;
        LocalActionServer planner;
        // The AI is built anew for every turn, with the same seed each time.
        return GameAI(config).GenerateActions(state, playerId, planner);
      };
  throw std::runtime_error("there is no player " + kind);
}

bool Reaches(const Pawn& pawn, const Spell& spell, const Pawn& enemy) {
  // A spell on oneself reaches half its area's width, so a width of 5 reaches 2 tiles; a line
  // reaches as far as it is long.
  int reach = spell.SelfTarget ? spell.AreaWidth / 2 : spell.Shape == SpellShape::Line ? spell.AreaHeight : spell.Range;
  // With a reach of 3 and a mobility of 2, an enemy 5 tiles away still counts. Obstacles on the
  // way are not looked at.
  return reach + pawn.EffectiveMobility() >= pawn.Position.DistanceTo(enemy.Position);
}

bool CouldBeat(const Pawn& pawn, const Pawn& enemy, const TileSet& tiles) {
  // Equal strengths do not count as a win.
  return tiles.Contains(enemy.Position) &&
         DuelCalculator::GetDuelStrength(pawn) > DuelCalculator::GetDuelStrength(enemy);
}

// Listed among the spells so that players see it; nobody casts it.
bool IsRevival(const Spell& spell) { return spell.MinRange > spell.Range && !spell.SelfTarget; }

// A spell with an effect on the caster counts however far away the enemy is.
bool CouldCastAt(const Pawn& pawn, const Pawn& enemy) {
  if (IsSilenced(pawn)) return false;
  for (const Spell& spell : pawn.AvailableSpells())
    if (!spell.IsPassive && !spell.AllyTargetOnly && !IsRevival(spell) &&
        (spell.EffectOnSelf || Reaches(pawn, spell, enemy)))
      return true;
  return false;
}

}  // namespace

content::Opponent MakePlayer(const std::string& kind, std::uint64_t seed) {
  if (kind == "idle") return [](const GameState&, base::Name playerId) { return PlayerActions{playerId, {}}; };
  using Thinking = PlayerActions (SkilledPlayer::*)(const GameState&, base::Name);
  Thinking think = kind == "skilled"    ? &SkilledPlayer::Think
                   : kind == "careless" ? &SkilledPlayer::ThinkCarelessly
                   : kind == "recipe"   ? &SkilledPlayer::ThinkByRecipe
                                        : nullptr;
  // Words that name no way of thinking are tried as computer levels, and that throws for unknown
  // ones.
  if (!think) return MakeComputer(kind, seed);
  // The player is shared by the function and its copies, so what it remembers lasts from turn to
  // turn.
  return [player = std::make_shared<SkilledPlayer>(base::Random(seed)), think](
             const GameState& state, base::Name playerId) { return (player.get()->*think)(state, playerId); };
}

bool CouldBeUseful(const GameState& state, const Pawn& pawn) {
  // Needs no path finding, so it comes before the move tiles are worked out.
  if (MayEvolve(pawn, EnergyOf(state, pawn.PlayerId)) || !FindRevivable(state, pawn).empty()) return true;
  TileSet tiles = PathFinder::GetMoveTiles(state, pawn);
  if (std::ranges::any_of(tiles, [&state](Position tile) { return HasPickup(state, tile); })) return true;
  for (const Pawn& enemy : state.LivingPawns())
    if (state.AreEnemies(enemy.PlayerId, pawn.PlayerId) && (CouldBeat(pawn, enemy, tiles) || CouldCastAt(pawn, enemy)))
      return true;
  return false;
}

}  // namespace arena
