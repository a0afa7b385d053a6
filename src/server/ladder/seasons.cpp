/*
 * Runs the ladder's seasons one after another and keeps the rewards that players haven't claimed.
 * The current season lies in the store, and GoOn sets a timer for its end. When that rings, Close
 * seals each player's figures, moves his rating towards the default and notes his reward; then
 * Open saves the next season and calls GoOn again. TakeReward hands a reward out and removes it.
 */
#include "server/ladder/seasons.h"

#include "base/date.h"
#include "base/text.h"
#include "server/clock.h"
#include "server/data.h"
#include "server/ladder/standings.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view rewardsKind = "season rewards";

// Works both ways: ratings below the default rise. If the default were 1000, 1501 would become
// 1250 and 800 would become 900.
int HalfwayBack(int rating) { return (rating + Profile().eloRating) / 2; }

}  // namespace

// Number 0 means that no season has been opened yet, which is what Current gives for an empty
// store.
struct Seasons::Season {
  int number = 0;
  std::int64_t startsAt = 0, endsAt = 0;
  FIELDS(Season, number, startsAt, endsAt)

  std::string Id() const { return "season-" + std::to_string(number); }
};

Seasons::Season Seasons::Current() { return _parts.store.Load<Season>("season", "current").value_or(Season()); }

void Seasons::GoOn() {
  Season season = Current();
  // Open saves season 1 and calls GoOn again, which then finds a number and goes on to the timer.
  if (!season.number) return Open(1, _parts.clock.Now());
  // A season that ended while the server was down has a negative time left; it counts as 0, so
  // that the season closes without further delay.
  _end = _parts.clock.In(std::max<std::int64_t>(season.endsAt - _parts.clock.Now(), 0), [this] { Close(); });
}

void Seasons::Open(int number, std::int64_t startsAt) {
  // Saved before GoOn, which reads the season back from the store.
  _parts.store.Save("season", "current", Season{number, startsAt, startsAt + _parts.rules.seasonDays * day});
  GoOn();
}

void Seasons::Close(std::int64_t pause) {
  Season season = Current();
  // Taken once, before any sealing: Seal changes ratings, and the ranks have to be those with
  // which the season ended.
  LadderStandings::Entries all = _parts.standings.All();
  for (const net::RankingEntryInfo& entry : all) Seal(season, entry, static_cast<int>(all.size()));
  Open(season.number + 1, _parts.clock.Now() + pause);
}

void Seasons::Seal(const Season& season, const net::RankingEntryInfo& entry, int totalPlayers) {
  User user = _parts.users.Get(entry.userId);
  Career career = _parts.careers.Get(user.id);
  // Has to come before the rating is changed and the season is added to the career, as the figures
  // are worked out from both.
  net::SeasonCareer figures = career.RunningSeason(user);
  figures.seasonId = season.Id();
  figures.seasonName = NameOf(figures.seasonId, user);
  figures.rank = entry.rank;
  figures.totalPlayers = totalPlayers;
  figures.sealedAt = base::IsoText(_parts.clock.Now());
  user.eloRating = HalfwayBack(user.eloRating);
  career.seasons.push_back(figures);
  career.eloSeries.push_back({figures.sealedAt, user.eloRating});
  _parts.careers.Save(user.id, career);
  _parts.users.Save(user);

  // There may be no tier for a low rank. The season is then noted with empty prizes, and can still
  // be shown and claimed.
  const net::SeasonTierInfo* tier = net::TierFor(_parts.rules.tiers, entry.rank);
  std::vector<net::SeasonRewardInfo> rewards = RewardsOf(user.id);
  rewards.push_back(
      {tier ? net::Prizes(*tier) : net::Prizes(), figures.seasonId, figures.seasonName, entry.rank, totalPlayers});
  _parts.store.Save(rewardsKind, user.id, rewards);
}

net::SeasonInfo Seasons::Tell(const User& user, int rank) {
  Season season = Current();
  const auto& tiers = _parts.rules.tiers;
  const net::SeasonTierInfo* own = net::TierFor(tiers, rank);
  return {.seasonId = season.Id(),
          .name = NameOf(season.Id(), user),
          .startsAt = base::IsoText(_parts.clock.Told(season.startsAt)),
          .endsAt = base::IsoText(_parts.clock.Told(season.endsAt)),
          .started = season.startsAt <= _parts.clock.Now(),
          .tiers = tiers,
          .myTierIndex = own ? static_cast<int>(own - tiers.data()) : -1};
}

std::vector<net::SeasonRewardInfo> Seasons::RewardsOf(const UserId& userId) {
  using Rewards = std::vector<net::SeasonRewardInfo>;
  auto rewards = _parts.store.Load<Rewards>(rewardsKind, userId).value_or(Rewards());
  User user = _parts.users.Get(userId);
  // Names are made anew at each reading, so they follow the language that the player uses now and
  // not the one he had when the season closed.
  for (net::SeasonRewardInfo& reward : rewards) reward.seasonName = NameOf(reward.seasonId, user);
  return rewards;
}

std::optional<net::SeasonRewardInfo> Seasons::TakeReward(const UserId& userId, const std::string& seasonId) {
  std::vector<net::SeasonRewardInfo> rewards = RewardsOf(userId);
  auto found = std::ranges::find(rewards, seasonId, &net::SeasonRewardInfo::seasonId);
  if (found == rewards.end()) return std::nullopt;
  net::SeasonRewardInfo taken = std::move(*found);
  rewards.erase(found);
  // Saved without the reward before it is handed to the caller, so it can't be taken twice.
  _parts.store.Save(rewardsKind, userId, rewards);
  return taken;
}

std::string Seasons::NameOf(const std::string& seasonId, const User& user) const {
  const auto& names = _parts.rules.seasonNames;
  // "season-12" gives "12". Without a dash, find returns npos, adding 1 wraps to 0, and the whole
  // id is used.
  std::string number = seasonId.substr(seasonId.find('-') + 1);
  // Languages without a name of their own get the French one, so the rules need an entry for "fr";
  // without it, at() throws.
  return base::Format(names.at(names.contains(user.language) ? user.language : "fr"), number);
}

}  // namespace server
