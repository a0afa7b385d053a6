// Kills, by whom and by what, and the deaths of kings and gods.
#include <algorithm>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

using Deaths = std::vector<const MatchMoment*>;

// The first is left empty, which CountBy takes as a match for every death. The second matches by
// the kind of fight, not only by the recorded detail.
constexpr std::string_view anything, duel = "duel";

// Kills that move a challenge forward by their number: two slash kills in a turn hand 2 to
// "slash_kills". The killer is a base template, so the dog has a row under its own name and not
// under kyria.
constexpr struct {
  std::string_view killer, cause, challenge;
} countedKills[] = {
    {"narkuss", "banana", "banana_kills"},     {"sakor", "slash", "slash_kills"},
    {"wakz", "arrow", "arrow_kills"},          {"joel", "mark", "mark_kills"},
    {"huz", "huz_detonate", "detonate_kills"}, {"kyria_dog", "summon_aura", "dog_kills"},
};

// The count is a minimum. A narkuss with two kills of different causes earns NARKUSS_DOUBLE, while
// a wakz needs both to come from the laser.
constexpr struct {
  std::string_view killer, cause;
  int count;  // by one pawn in one turn
  std::string_view achievement;
} killsAtOnce[] = {
    {"narkuss", anything, 2, "NARKUSS_DOUBLE"}, {"wakz", "laser", 2, "WAKZ_LASER_2"},
    {"sakor", "slash", 2, "SAKOR_SLASH_2"},     {"sakor", duel, 2, "SAKOR_DUELS_2"},
    {"joel", "mark", 3, "JOEL_MARK_3"},         {"huz", "huz_bomb", 3, "HUZ_BOMB_3"},
    {"huz", "huz_detonate", 3, "HUZ_CHAIN_3"},
};

int CountBy(std::string_view cause, const Deaths& deaths) {
  return static_cast<int>(std::ranges::count_if(deaths, [cause](const MatchMoment* death) {
    return cause.empty() || death->Detail == cause || (cause == duel && TurnStats::IsDuel(*death));
  }));
}

// Takes every death that has a victim's player, not just kills, because RecordGameEnd reads this
// key to decide whether a win was flawless. Losing a shadow does not spoil it.
void CountAlliedDeaths(TurnStats& turn) {
  for (const MatchMoment& death : turn.deaths)
    if (base::Name player = turn.VictimPlayer(death); player && !turn.IsShadow(death.TargetId))
      turn.Of(player).Inc("g.allied_deaths", 1);
}

void CreditKills(TurnStats& turn) {
  for (const MatchMoment& death : turn.deaths) {
    base::Name player = TurnStats::IsKill(death) ? turn.KillerPlayer(death) : base::Name();
    // Drops deaths without a kill or a known killer, which leave the name empty, and players who
    // killed a pawn of their own.
    if (!player || player == turn.VictimPlayer(death)) continue;
    AchievementTally& tally = turn.Of(player);
    if (std::string_view champion = turn.Champion(death.ActorId); !champion.empty())
      tally.Inc("kills." + std::string(champion), 1);
    if (TurnStats::IsDuel(death) && turn.IsKing(death.ActorId)) tally.Inc("king_duel_kills", 1);
    // What follows is only for killers that were zombies. The player's total takes a victim of any
    // other player, but the challenge below asks for an enemy.
    if (!turn.HadEffect(death.ActorId, StatusEffectType::Zombified)) continue;
    tally.Inc("lye_zombie_kills", 1);
    if (turn.AreEnemies(death.ActorId, death.TargetId))
      turn.Inc(death.ActorId, ChampionChallenges::Key("lyegaia", "zombie_kills"));
  }
}

// Of enemies, by each pawn.
base::OrderedMap<Deaths, base::Name> KillsByPawn(const TurnStats& turn) {
  // Grouping by pawn and not by player matters for kills at once: two narkuss with one kill each
  // do not make a double. The lists point into the turn's deaths, so they must not outlive the
  // turn.
  base::OrderedMap<Deaths, base::Name> kills;
  for (const MatchMoment& death : turn.deaths)
    if (TurnStats::IsKill(death) && turn.AreEnemies(death.ActorId, death.TargetId))
      kills[death.ActorId].push_back(&death);
  return kills;
}

void CountKillsOfPawns(TurnStats& turn) {
  for (const auto& [killerId, kills] : KillsByPawn(turn)) {
    std::string_view killer = turn.Base(killerId);
    // Both rule tables are searched to the end, so one set of kills can serve several rules. Three
    // "huz_detonate" kills count for "detonate_kills" and also earn HUZ_CHAIN_3.
    for (const auto& rule : countedKills)
      if (rule.killer == killer) turn.Challenge(killerId, rule.challenge, CountBy(rule.cause, kills));
    for (const auto& rule : killsAtOnce)
      if (rule.killer == killer && CountBy(rule.cause, kills) >= rule.count) turn.Flag(killerId, rule.achievement);
    // Counts once for the turn, however many fell beyond the second. With three bomb kills this
    // comes on top of HUZ_BOMB_3.
    if (killer == "huz" && CountBy("huz_bomb", kills) >= 2) turn.Challenge(killerId, "bomb_multi");
    int bites = killer == "kyria_dog" ? CountBy("summon_aura", kills) : 0;
    // The bites go through InMatch instead of being compared directly, as the three need not fall
    // in one turn. A turn without bites never reaches that call.
    if (bites > 0 && turn.InMatch(killerId, "kyria_dog_kills", bites) > 2) turn.Flag(killerId, "KYRIA_DOG_3");
  }
}

// Arrows and marks count for every other player, whoever shot.
void CreditKingsDeath(TurnStats& turn, const MatchMoment& death, base::Name player) {
  // Runs once for each player other than the king's own, so the killer may belong to somebody
  // else. That is why ownership is worked out first.
  std::string_view killer = turn.Base(death.ActorId);
  bool isOwnKill = turn.Owner(death.ActorId) == player;
  AchievementTally& tally = turn.Of(player);
  if (death.Detail == "arrow") tally.Flag("WAKZ_ARROW_KING");
  if (death.Detail == "mark") tally.Flag("JOEL_MARK_KING");
  // A boom without an actor counts for every player this is called for, one with an actor only for
  // its owner.
  if (death.Detail == "boom" && (!death.ActorId || isOwnKill)) tally.Flag("GOB_BOOM_KING");
  // From here on the killer must be the player's own pawn. The huz line is a count, since
  // HUZ_BOMB_KING has levels at 1, 5 and 25, while the creatures' line is a flag and ignores the
  // cause of death.
  if (!isOwnKill) return;
  if (killer == "huz" && (death.Detail == "huz_bomb" || death.Detail == "huz_detonate")) tally.Inc("huz_bomb_kings", 1);
  if (killer == "kyria_dog" || killer == "kyria_cat") tally.Flag("KYRIA_CHARGE_KING");
}

void RecordFallenKingsAndGods(TurnStats& turn) {
  for (const MatchMoment& death : turn.deaths) {
    bool isKing = turn.IsKing(death.TargetId);
    // A god is a narkuss that had the effect of winning all duels. No kill is asked for, so its
    // death in any manner flags each player but its own.
    bool isGod =
        turn.Base(death.TargetId) == "narkuss" && turn.HadEffect(death.TargetId, StatusEffectType::WinAllDuels);
    for (base::Name player : turn.players) {
      if (player == turn.VictimPlayer(death)) continue;
      if (isKing) CreditKingsDeath(turn, death, player);
      if (isGod) turn.Of(player).Flag("NARKUSS_GODSLAYER");
    }
  }
}

}  // namespace

void RecordDeaths(TurnStats& turn) {
  CountAlliedDeaths(turn);
  CreditKills(turn);
  CountKillsOfPawns(turn);
  RecordFallenKingsAndGods(turn);
}

}  // namespace core
