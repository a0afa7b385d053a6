/*
 * Fills a ReportContext with the two sides of a match: their ids, names, looks, king skins and
 * ratings. DescribePlayers settles the two ids first, because names and ratings are looked up by
 * them. The local player's looks come from what is equipped, then from the online seat, which
 * overrides them where it tells something. A match that isn't online stops before the seats and
 * ratings, so those fields keep their defaults.
 */
#include "match/end/report/report_context.h"

#include "core/report/match_report.h"
#include "match/end/ended_match.h"
#include "match/orchestration/match_session.h"
#include "match/orchestration/shown_name.h"
#include "net/account/player_profile.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace match {
namespace {

std::string NameOf(const MatchSession& match, const core::MatchReport& report, Name playerId) {
  // A missing or empty recorded name falls back on PlayerName. A recorded one goes through
  // ShownName only while the report is of the current game; a report of another game shows it as
  // recorded.
  const Name* recorded = report.PlayerNames.Find(playerId.Text());
  if (!recorded || !*recorded) return PlayerName(match, playerId);
  return match.IsCurrentGame(report.GameId) ? ShownName(match, *recorded) : recorded->String();
}

void DressAsEquipped(ReportPlayer& player, const net::NetworkManager& network) {
  player.avatarId = network.ownership.EquippedAvatarId();
  player.borderId = network.ownership.EquippedBorderId();
  player.nameStyleId = network.ownership.EquippedNameStyleId();
  player.level = network.profile.Cached().Level;
}

// Whoever watches sees the avatar that everybody starts with.
void DressAsSeated(ReportPlayer& player, const net::Participant& seat, bool isWatched) {
  auto take = [](std::string& id, const net::Text& told) {
    // An absent or empty id leaves what is there, so an incomplete seat doesn't wipe the equipped
    // look.
    if (told && !told->empty()) id = *told;
  };
  if (!isWatched) take(player.avatarId, seat.AvatarId);
  take(player.borderId, seat.BorderId);
  take(player.nameStyleId, seat.NameStyleId);
}

int RatingOf(const net::NetworkManager& network, Name playerId) {
  const net::PlayerStatsInfo* stats = network.stats.GetPlayerStats(playerId.String());
  return stats ? stats->eloRating : 0;
}

}  // namespace

void DescribePlayers(ReportContext& context, const MatchSession& match, const core::MatchReport& report, int eloAfter) {
  bool isInReport = std::ranges::count(report.PlayerIds, match.LocalPlayerId()) > 0;
  // The local player is the first side if the report lists them, or if it lists nobody. Otherwise
  // its first listed player takes that place.
  context.me = isInReport || report.PlayerIds.empty() ? match.LocalPlayerId() : report.PlayerIds.front();
  context.them = report.OtherPlayer(context.me).value_or(Name());
  context.matchType = MatchTypeLabel(match);

  bool isWatched = match.IsLiveSpectator();
  ReportPlayer &me = context.mePlayer, &them = context.themPlayer;
  me.name = NameOf(match, report, context.me);
  them.name = NameOf(match, report, context.them);
  if (!isWatched) me.kingSkin = match.LocalKingSkinId.empty() ? SavedKingSkinId() : match.LocalKingSkinId;
  them.kingSkin = match.OpponentKingSkinId;

  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (!isWatched) DressAsEquipped(me, network);
  if (!match.IsOnlineMode()) return;
  // This must follow DressAsEquipped, whose ids are the fallback for whatever the seat doesn't
  // tell.
  DressAsSeated(me, network.participants.Local, isWatched);
  DressAsSeated(them, network.participants.Opponent, isWatched);
  me.elo = RatingOf(network, context.me);
  them.elo = RatingOf(network, context.them);
  // A negative value becomes 0, which stands for not known.
  if (!isWatched) me.eloAfter = std::max(eloAfter, 0);
}

}  // namespace match
