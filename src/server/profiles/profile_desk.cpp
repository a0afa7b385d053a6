/*
 * Answers two questions, for a player's profile and for a page of a match history, which share one
 * form of request. A profile is put together from the user, the career and the standings, then
 * handed to the listeners of telling, who may add to it before it is sent. A history is read by
 * match number from the newest down, and the key of the last match told is where the next page
 * goes on.
 */
#include "server/profiles/profile_desk.h"

#include "base/date.h"
#include "base/maths.h"
#include "base/text.h"
#include "net/wire/profile_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/ladder/standings.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"

namespace server {
namespace {

constexpr int longestPage = 50;
constexpr int mostTurnsOfPage = 5000;  // on a page: the course of each match is told, and a duel has no last turn

struct HistoryPage {  // as `net::MatchHistoryPage` reads it: matches are kept by the same keys
  static constexpr std::string_view type = "matchHistory";
  std::string userId, filter;
  std::vector<core::MatchRecord> matches;
  std::map<std::string, std::string> opponentAvatars, opponentBorders, opponentNameStyles;
  std::string lastKey;
  FIELDS(HistoryPage, userId, filter, matches, opponentAvatars, opponentBorders, opponentNameStyles, lastKey)

  void AddLook(const UserId& id, const PlayerCard& opponent) {
    // Opponents without a card get no entry in any of the three maps, so whoever reads the page
    // must expect gaps.
    if (!opponent.Exists()) return;
    opponentAvatars[id] = opponent.avatarId;
    opponentBorders[id] = opponent.borderId;
    opponentNameStyles[id] = opponent.nameStyleId;
  }
};

bool Passes(const core::MatchRecord& match, std::string_view filter) {
  if (filter == "ranked") return match.MatchType == "Ranked";
  if (filter == "tournament") return match.MatchType == "Tournament";
  // Any other filter, "all" among them, lets every match pass.
  return filter != "casual" || match.MatchType == "Friendly";
}

}  // namespace

struct ProfileDesk::Request {
  std::string userId;  // empty: the sender
  std::string filter = "all";
  // The number of the last match already told, as text; without it the page begins at the newest.
  net::Text lastKey;
  int limit = 20;
  FIELDS(Request, userId, filter, lastKey, limit)

  const UserId& Subject(const UserId& sender) const { return userId.empty() ? sender : userId; }
};

ProfileDesk::ProfileDesk(const Parts& parts) : _parts(parts) {
  // Both handlers hold on to this desk, so it must stay where it is for as long as the actions can
  // call them. TellHistory works out the subject itself.
  parts.actions.On<Request>("getPlayerProfile", [this](const UserId& sender, const Request& ask) {
    TellProfile(sender, ask.Subject(sender));
  });
  parts.actions.On<Request>("getMatchHistory", std::bind_front(&ProfileDesk::TellHistory, this));
}

// --- profiles ---

void ProfileDesk::TellProfile(const UserId& sender, const UserId& userId) {
  User user = _parts.users.Get(userId);
  // An unknown player is answered too, with found as false and no profile.
  net::PlayerProfileAnswer answer{.userId = userId, .found = user.Exists()};
  if (answer.found) {
    answer.profile = ProfileOf(user);
    // Set before the listeners run, so that they can tell whether players are looking at
    // themselves.
    answer.profile->isSelf = userId == sender;
    telling.Raise(*answer.profile);
  }
  _parts.connections.Send(sender, answer);
}

net::PlayerProfileInfo ProfileDesk::ProfileOf(const User& user) {
  net::PlayerProfileInfo profile{.userId = user.id,
                                 .username = user.username,
                                 .avatarId = user.avatarId,
                                 .borderId = user.borderId,
                                 .nameStyleId = user.nameStyleId,
                                 .plateId = user.plateId,
                                 .kingSkinId = user.kingSkinId,
                                 .ridozId = user.ridozId,
                                 .boatId = user.boatId,
                                 .throneChampions = user.selectedChampions,
                                 .throneSkins = user.selectedChampionSlotSkins,
                                 .level = user.level,
                                 .xp = user.xp,
                                 .xpForNextLevel = XpForNextLevel(_parts.data.economy, user.level),
                                 .online = _parts.connections.IsOnline(user.id),
                                 .unlockedPawns = user.unlockedPawns,
                                 .unlockedItems = user.unlockedItems,
                                 .eloRating = user.eloRating};
  AddCareer(profile, user);
  AddRank(profile);
  return profile;
}

void ProfileDesk::AddCareer(net::PlayerProfileInfo& profile, const User& user) {
  Career career = _parts.careers.Get(user.id);
  // Must come before the seasons are moved out below, since the running season is what remains
  // after subtracting them.
  net::SeasonCareer season = career.RunningSeason(user);
  profile.seasonWins = season.wins;
  profile.seasonLosses = season.losses;
  profile.seasonDraws = season.draws;
  // Zero stands for no date and is left out, or it would be told as a real one.
  if (career.createdAt) profile.createdAt = base::IsoText(career.createdAt);
  profile.playSeconds = career.playSeconds;
  profile.games = career.games;
  profile.wins = career.wins;
  profile.draws = career.draws;
  profile.losses = career.losses;
  profile.bestStreak = career.bestStreak;
  profile.currentStreak = career.currentStreak;
  // Dividing by at least 1 gives a newcomer an average of 0 instead of no number; 25 turns in 2
  // games give 12.5.
  profile.avgTurns = static_cast<double>(career.turns) / std::max(career.games, 1);
  profile.form = std::move(career.form);
  profile.champions = std::move(career.champions);
  profile.eloSeries = std::move(career.eloSeries);
  profile.seasons = std::move(career.seasons);
}

void ProfileDesk::AddRank(net::PlayerProfileInfo& profile) {
  // Relies on the userId that ProfileOf has already filled in.
  profile.rank = _parts.standings.RankOf(profile.userId);
  profile.totalRanked = _parts.standings.Total();
}

// --- histories ---

void ProfileDesk::TellHistory(const UserId& sender, const Request& ask) {
  HistoryPage page{ask.Subject(sender), ask.filter};
  int end = _parts.careers.Get(page.userId).games + 1;
  // The first number that is not told. With 45 games and no key it is 46, so the page starts at
  // 45; the key "26" starts it at 25. A key that is no number counts as none, and one out of range
  // is brought back into it.
  int before = base::Clamp(base::ParseNumber<int>(ask.lastKey.value_or("")).value_or(end), 1, end);
  int turns = 0;
  // Setting lastKey ends the walk.
  for (int number = before - 1; number > 0 && page.lastKey.empty(); --number) {
    auto match = _parts.careers.Match(page.userId, number);
    // Records that are no longer kept and those the filter rejects use up neither the limit nor
    // the turns.
    if (!match || !Passes(*match, ask.filter)) continue;
    // Checked only when a further match has passed, so a lastKey promises that there is more. The
    // limit is at least 1 and the turns start at 0, so the page can't be empty here and back() is
    // valid. It also means that a single very long match is still told.
    if (std::ssize(page.matches) == base::Clamp(ask.limit, 1, longestPage) || turns >= mostTurnsOfPage) {
      // The key is that of the last match on the page, not of the one that found no room, because
      // the next page starts just below it. With a limit of 20, matches 45 to 26 are told and the
      // key is "26".
      page.lastKey = page.matches.back().SortKey;
    } else {
      turns += match->TurnCount;
      page.matches.push_back(std::move(*match));
    }
  }
  // Looked up only now, for the matches that made it onto the page.
  for (const core::MatchRecord& match : page.matches)
    page.AddLook(match.OpponentId, _parts.users.CardOf(match.OpponentId));
  _parts.connections.Send(sender, page);
}

}  // namespace server
