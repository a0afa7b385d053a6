// Pawns that blow themselves up.
#include <algorithm>

#include "core/achievements/turn_stats.h"

namespace core {
namespace {

// Looks at impacts and at casts that take effect at once. A pawn found both ways is in the set
// only once, so its explosion is not recorded twice. A delayed cast alone adds nobody; its impact
// does.
base::OrderedSet<base::Name> FindExploding(const TurnStats& turn) {
  base::OrderedSet<base::Name> exploding;
  for (const SpellImpactEvent& impact : turn.All<SpellImpactEvent>())
    if (impact.SpellId == "boom" && impact.CasterId) exploding.Add(impact.CasterId);
  for (const SpellCastEvent& cast : turn.All<SpellCastEvent>())
    if (cast.SpellId == "boom" && cast.CasterId && !cast.IsDelayed) exploding.Add(cast.CasterId);
  return exploding;
}

// The deaths come first because they also show a pawn that died and was revived within the turn,
// which a comparison of the two states would miss.
bool HasDied(const TurnStats& turn, base::Name pawnId) {
  if (std::ranges::find(turn.deaths, pawnId, &MatchMoment::TargetId) != turn.deaths.end()) return true;
  const Pawn *before = turn.before.FindPawn(pawnId), *after = turn.after.FindPawn(pawnId);
  return before && after && before->IsAlive && !after->IsAlive;
}

void RecordExplosion(TurnStats& turn, base::Name gob, base::Name player) {
  int victims = 0, enemies = 0;
  bool isAmongThem = false, hitOwnKing = false;
  for (const MatchMoment& death : turn.deaths) {
    // A boom death without a known killer is accepted for this gob, but one with another killer is
    // left to that pawn.
    if (death.Detail != "boom" || (death.ActorId && death.ActorId != gob)) continue;
    bool isOwn = turn.VictimPlayer(death) == player;
    ++victims;
    // A victim whose player is unknown differs from the player here and so counts as an enemy.
    enemies += !isOwn;
    isAmongThem |= death.TargetId == gob;
    hitOwnKing |= isOwn && turn.IsKing(death.TargetId);
  }
  bool hasDied = HasDied(turn, gob);
  // The gob's own death counts as a victim even if it is not listed as a boom: four others and the
  // gob make the 5 for GOB_BOOM_5. The check of isAmongThem keeps it from counting twice.
  if (hasDied && !isAmongThem) ++victims;

  AchievementTally& tally = turn.Of(player);
  tally.Inc(ChampionChallenges::Key("gobgg", "boom_kills"), enemies);
  if (enemies >= 2) tally.Inc(ChampionChallenges::Key("gobgg", "boom_multi"), 1);
  if (enemies >= 3) tally.Flag("GOB_BOOM_3");
  if (victims >= 5) tally.Flag("GOB_BOOM_5");
  // The counter rises only when hasDied is true, so an explosion that the gob survives does not
  // count, and the third death raises the flag.
  if (hasDied && turn.InMatch(gob, "gob_self_booms") > 2) tally.Flag("GOB_SELF_3");
  if (hitOwnKing) tally.Inc("g.own_king_by_own_boom", 1);
}

}  // namespace

void RecordExplosions(TurnStats& turn) {
  for (base::Name gob : FindExploding(turn))
    if (base::Name player = turn.Owner(gob)) RecordExplosion(turn, gob, player);
}

}  // namespace core
