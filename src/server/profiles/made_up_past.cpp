/*
 * Plays whole duels at once, with a simple mind on each side and the real turn resolver between
 * them, and spreads their dates over recent weeks. Each duel goes through SetUp and PlayOut, then
 * to the ratings, the replays and the careers. That order matters, because Careers::Keep works out
 * the rating change from what Rate has already saved.
 */
#include "server/profiles/made_up_past.h"

#include "base/date.h"
#include "base/maths.h"
#include "content/catalogues.h"
#include "content/lint/trial_duel.h"
#include "core/rules/turn_resolver.h"
#include "server/clock.h"
#include "server/match/duel_summary.h"
#include "server/match/line_up.h"
#include "server/match/replays.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"

namespace server {
namespace {

constexpr std::int64_t longestPast = 30 * day, turnLength = 40'000;
constexpr std::size_t mostTurns = 40;
constexpr float friendlyShare = 0.15f;

std::int64_t LatestEvent(const Career& career) {
  // A close that can't be read as a date counts as 0, which leaves the decision to lastPlayedAt.
  std::string lastClose = career.seasons.empty() ? "" : career.seasons.back().sealedAt;
  return std::max(career.lastPlayedAt, base::ParseDate(lastClose).value_or(0));
}

}  // namespace

void MadeUpPast::Play(const UserId& playerId, int duels, const std::vector<UserId>& rivalIds) {
  // Histories only grow at their end, so nothing is dated before anybody's last match or season.
  std::int64_t now = _parts.clock.Now();
  std::int64_t from = std::max(now - longestPast, LatestEvent(_parts.careers.Get(playerId)));
  for (const UserId& id : rivalIds) from = std::max(from, LatestEvent(_parts.careers.Get(id)));
  // The last twenty minutes stay free, unless somebody's latest event lies within them; then the
  // span is empty and all duels end at that moment.
  std::int64_t until = std::max(from, now - 20 * minute);

  for (int i = 0; i < duels; ++i) {
    // There must be at least one rival if any duels are asked for, as their number is the divisor.
    // With three rivals the fourth duel goes to the first again.
    Duel duel = SetUp(playerId, rivalIds[static_cast<std::size_t>(i) % rivalIds.size()]);
    PlayOut(duel);
    // Four duels end at a quarter, a half, three quarters and the end of the span. The rising
    // order is what the careers need.
    std::int64_t endedAt = from + (until - from) * (i + 1) / duels;
    // Twelve turns of 40 seconds put the start 8 minutes before the end.
    duel.startedAt = endedAt - turnLength * std::ssize(duel.turns);
    UserId winnerId = duel.state.WinnerId.value_or(base::Name()).String();
    if (duel.state.MatchType == core::MatchType::Ranked) Rate(duel, winnerId);
    KeepReplay(_parts.store, duel);
    _parts.careers.Keep(DuelSummary(duel, DuelCourse::Of(duel), {.winnerId = winnerId}, endedAt));
  }
}

Duel MadeUpPast::SetUp(const UserId& playerId, const UserId& rivalId) {
  Duel duel{.id = base::NewUuid(), .vsBotOnDemand = rivalId.empty()};
  // A bot has no account, so it gets a user under a fresh id, which lets both sides be seated and
  // lined up alike.
  User player = _parts.users.Get(playerId), rival = _parts.users.Get(duel.vsBotOnDemand ? base::NewUuid() : rivalId);
  if (duel.vsBotOnDemand) rival.username = _parts.random.Pick(_parts.data.rules.botNames);
  duel.seats = {SeatOf(player), SeatOf(rival)};
  if (duel.vsBotOnDemand) duel.seats.back().bot = BotLevel::Easy;

  std::vector<std::string> team = PickChampions(player, {});
  duel.start = LineUp(_parts.data.rules, {{player.id, player, team}, {rival.id, rival, PickChampions(rival, team)}});
  duel.start.GameId = duel.id;
  // A duel against a bot has to be friendly: Rate saves both users, and the bot's should not be
  // kept.
  bool isFriendly = duel.vsBotOnDemand || _parts.random.Real() < friendlyShare;
  duel.start.MatchType = isFriendly ? core::MatchType::Friendly : core::MatchType::Ranked;
  return duel;
}

// Everybody has favourites, which follow from the name.
std::vector<std::string> MadeUpPast::PickChampions(const User& player, const std::vector<std::string>& taken) {
  // Sorted by falling liking; a multimap, so that champions with equal figures don't push each
  // other out.
  std::multimap<float, std::string, std::greater<>> byLiking;
  for (const content::PawnSO* champion : content::Get().pawns.Champions()) {
    std::string id = champion->pawnId.String();
    if (std::ranges::count(taken, id) || std::ranges::count(_parts.data.shop.commonItems.hiddenChampions, id)) continue;
    // The name gives each champion a fixed 0 to 6 and chance adds 0 to 9. A favourite at 6 that
    // draws 1 comes to 7 and loses to one at 0 that draws 8.
    byLiking.emplace(static_cast<float>(base::Fnv1a(player.username + id) % 7) + _parts.random.Between(0, 9), id);
  }
  std::vector<std::string> team;
  for (const auto& [liking, id] : byLiking)
    if (team.size() < _parts.data.rules.starters.size()) team.push_back(id);
  return team;
}

void MadeUpPast::PlayOut(Duel& duel) {
  content::Opponent mind = content::SimpleOpponent(base::Random(_parts.random.Next()));
  core::TurnResolver resolver;
  duel.state = duel.start;
  // Two minds might never finish each other, so the duel stops after 40 turns, possibly without a
  // winner.
  while (duel.state.Phase != core::GamePhase::Finished && duel.turns.size() < mostTurns) {
    std::vector<core::PlayerActions>& plans = duel.turns.emplace_back();
    // Both plan from the same state, before either plan is resolved.
    for (const Seat& seat : duel.seats) plans.push_back(mind(duel.state, seat.userId));
    duel.state = resolver.Resolve(duel.state, plans).NewState;
  }
}

void MadeUpPast::Rate(const Duel& duel, const UserId& winnerId) {
  for (std::size_t side : {0, 1}) {
    User user = _parts.users.Get(duel.seats[side].userId);
    double score = ScoreOf(user.id, winnerId);
    CountRanked(user, score);
    // The rival's rating comes from the seat, not from the saved user: by the second pass the
    // first user's has already changed, and both changes must rest on the ratings before the duel.
    user.eloRating += RatingChange(user.eloRating, duel.seats[1 - side].stats.eloRating, score);
    _parts.users.Save(user);
  }
}

}  // namespace server
