/*
 * Turns each turn of a match into additions to the players' tallies, then settles what only the
 * whole match can show. RecordTurn wraps the turn in one TurnStats and passes it to a row of
 * recorders, which all write to the same tallies. RecordGameEnd reads back the "g." keys that
 * earlier turns left there, so with fresh tallies a win after losses would look flawless. The two
 * template functions give the recorders the short names that their rules compare against.
 */
#include "core/achievements/achievement_turn_analyzer.h"

#include "core/achievements/turn_stats.h"

namespace core {

// Shadows are passed over, so a king with only shadows beside it still qualifies. A player without
// pawns passes too, as the loop then finds nothing to object to.
static bool HasOnlyKings(const GameState& state, base::Name playerId) {
  for (const Pawn& pawn : state.GetPlayerPawns(playerId))
    if (!pawn.IsKing && !pawn.IsShadow) return false;
  return true;
}

void AchievementTurnAnalyzer::RecordTurn(const GameState& pre, const TurnResult& result, Tallies& tallies) {
  TurnStats turn(pre, result, tallies);
  RecordDeaths(turn);
  RecordExplosions(turn);
  RecordDuels(turn);
  RecordStatusEffects(turn);
  RecordSpells(turn);
  RecordMoves(turn);
  RecordEconomy(turn);
  RecordShields(turn);
}

void AchievementTurnAnalyzer::RecordGameEnd(const GameState& final, Tallies& tallies) {
  for (const Player& player : final.Players) {
    AchievementTally& tally = TallyFor(tallies, player.Id);
    // Has to come before the next line, which skips every player when the game is a draw.
    if (final.IsDraw && tally.Get("g.own_king_by_own_boom") > 0) tally.Flag("SECRET_GOB_DRAW");
    if (final.IsDraw || final.WinnerId != player.Id) continue;
    if (HasOnlyKings(final, player.Id)) tally.Flag("SECRET_LAST_KING");
    // Get returns 0 for a key that was never counted, so a match without a loss needs no entry. A
    // single death noted by CountAlliedDeaths in any turn is enough to withhold the flag.
    if (tally.Get("g.allied_deaths") == 0) tally.Flag("SECRET_FLAWLESS");
  }
}

// The result is either a view of a fixed string or the argument itself, which then lives only as
// long as the caller's text.
std::string_view AchievementTurnAnalyzer::BaseTemplate(std::string_view pawnTemplate) {
  // The creatures are tested first because "kyria_dog" also fits the champion rule below and would
  // come back as "kyria".
  for (std::string_view creature : {"kyria_dog", "kyria_cat"})
    if (pawnTemplate.starts_with(creature)) return creature;
  // The underscore keeps longer words apart: "joel_x" gives "joel", but "joelx" stays whole.
  // Reading the character behind the name is within bounds, since an equal template has already
  // matched and one that merely starts with the name must be longer.
  for (std::string_view champion : AchievementCatalog::Game::Champions)
    if (pawnTemplate == champion || (pawnTemplate.starts_with(champion) && pawnTemplate[champion.size()] == '_'))
      return champion;
  return pawnTemplate.starts_with("king") ? "king" : pawnTemplate;
}

// A kill rule can tell the dog from the cat by the base template, while this merges both into
// their champion. Other names, "king" among them, pass unchanged.
std::string_view AchievementTurnAnalyzer::CreditedChampion(std::string_view baseTemplate) {
  return baseTemplate == "kyria_dog" || baseTemplate == "kyria_cat" ? "kyria" : baseTemplate;
}

}  // namespace core
