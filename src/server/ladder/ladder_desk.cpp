/*
 * Answers two requests of clients, for the ranking and for the reward of a closed season, and can
 * fill the ladder with made-up players. Ranks come from the shared standings, seasons and
 * unclaimed rewards from the Seasons that the desk owns. A ranking request leads to a number of
 * players online, the whole ladder or one page, depending on which fields are set. A claim first
 * takes the reward out of the store and then pays it.
 */
#include "server/ladder/ladder_desk.h"

#include "base/random.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/ladder/standings.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"
#include "server/profiles/careers.h"

namespace server {
namespace {

// The first is the size of a page unless the client asks for another, the second caps what it may
// ask for, and the third is how far to look around a player.
constexpr int pageSize = 25, longestPage = 50, neighbours = 12;

struct SeasonClaim {
  std::string seasonId;
  FIELDS(SeasonClaim, seasonId)
};

// The rating follows from the results, and the best dress best.
void MakeUpPlayer(User& user, const LadderCrowd& crowd, base::Random& random) {
  // The fourth power keeps most leads small and lets a few run far ahead: 0.5 gives 0.0625 * 40 =
  // 2.5, rounded to 3, while 0.9 gives 26. Up to 5 is then taken off, so the lead runs from -5 to
  // 40.
  int lead = static_cast<int>(std::lround(std::pow(random.Real(), 4) * 40)) - random.Below(6);
  user.eloRating = std::max(user.eloRating + 11 * lead + random.Below(11), 1);
  // At least 6 losses, because a lead of -5 is added to them below and wins must not fall under
  // zero. With 10 losses and a lead of 21 there are 31 wins, and the level is 2 + 31 / 3 = 12.
  user.rankedLosses = 6 + random.Below(40);
  user.rankedWins = user.rankedLosses + lead;
  user.rankedDraws = random.Below(5);
  user.level = 2 + user.rankedWins / 3;
  user.avatarId = "avatar_" + std::to_string(1 + random.Below(crowd.avatars));
  // From a lead of 8 on, a border is certain, as 4 + 8 = 12 is above any draw; at -4 or less there
  // is none. A name style is certain only from 26 on.
  if (random.Below(12) < 4 + lead) user.borderId = random.Pick(crowd.borders);
  if (random.Below(30) < 4 + lead) user.nameStyleId = random.Pick(crowd.nameStyles);
}

}  // namespace

// The optional fields tell a request for a page from one for the whole ladder. A count alone
// doesn't make it one.
struct LadderDesk::Request {
  bool onlineOnly = false;
  std::optional<int> requestId, offset;
  int count = pageSize;
  net::Text search;
  std::string aroundUserId;  // empty: the sender
  FIELDS(Request, onlineOnly, requestId, offset, count, search, aroundUserId)
};

// The seasons are declared before _parts and so are built first, which is why they are given the
// argument's members. Both handlers keep a pointer to this desk, so it must stay where it is for
// as long as the actions may call it.
LadderDesk::LadderDesk(const Parts& parts)
    : seasons({parts.store, parts.clock, parts.users, parts.careers, parts.standings, parts.data.ladder}),
      _parts(parts) {
  parts.actions.On<Request>("getRanking", std::bind_front(&LadderDesk::Answer, this));
  parts.actions.On<SeasonClaim>("claimSeasonReward",
                                [this](const UserId& sender, const SeasonClaim& ask) { Claim(sender, ask.seasonId); });
}

void LadderDesk::Answer(const UserId& sender, const Request& ask) {
  // Any field that belongs to a page outweighs onlineOnly, so this has to be asked first.
  if (ask.requestId || ask.offset || ask.search || !ask.aroundUserId.empty()) return TellPage(sender, ask);
  if (!ask.onlineOnly) return TellLadder(sender);
  _parts.connections.Send(sender, net::OnlineCount{_parts.connections.OnlineCount()});
}

void LadderDesk::TellLadder(const UserId& sender) {
  LadderStandings& standings = _parts.standings;
  // Serves twice: as the player's rank, and to find his tier in the season.
  int rank = standings.RankOf(sender);
  _parts.connections.Send(sender, net::RankingResult{.topPlayers = standings.Page(0, pageSize),
                                                     .aroundPlayer = standings.Around(sender, neighbours),
                                                     .playerRank = rank,
                                                     .totalPlayers = standings.Total(),
                                                     .onlineCount = _parts.connections.OnlineCount(),
                                                     .season = seasons.Tell(_parts.users.Get(sender), rank),
                                                     .seasonRewards = seasons.RewardsOf(sender)});
}

void LadderDesk::TellPage(const UserId& sender, const Request& ask) {
  LadderStandings& standings = _parts.standings;
  // The client's number goes back with the page, so that it can tell which request this answers;
  // without one it is 0.
  net::RankingPageInfo page{.requestId = ask.requestId.value_or(0), .totalPlayers = standings.Total()};
  // When several fields are set, a search wins over an offset, and an offset over a player to look
  // around. Only pages by offset heed the count: 200 is cut to 50, while a search asks for 25
  // whatever the client wants.
  if (ask.search) {
    page.mode = "search";
    page.query = *ask.search;
    page.entries = standings.Search(page.query, pageSize);
  } else if (ask.offset) {
    page.mode = "page";
    page.offset = *ask.offset;
    page.entries = standings.Page(page.offset, std::min(ask.count, longestPage));
  } else {
    page.mode = "around";
    page.aroundUserId = ask.aroundUserId.empty() ? sender : ask.aroundUserId;
    page.entries = standings.Around(page.aroundUserId, neighbours);
  }
  _parts.connections.Send(sender, page);
}

void LadderDesk::Claim(const UserId& sender, const std::string& seasonId) {
  // Taken out of the store before anything is paid, so a second claim for the same season finds
  // nothing and gets the error below.
  std::optional<net::SeasonRewardInfo> reward = seasons.TakeReward(sender, seasonId);
  if (!reward)
    return _parts.connections.Send(sender, net::SeasonRewardClaimed{.error = "nothing_to_claim", .seasonId = seasonId});
  _parts.connections.Send(sender, net::SeasonRewardClaimed{.success = true,
                                                           .gold = reward->gold,
                                                           .diamonds = reward->diamonds,
                                                           .xp = reward->xp,
                                                           .seasonId = seasonId,
                                                           .seasonName = reward->seasonName,
                                                           .rank = reward->rank});

  // Pays before the balances are sent, which are those of the user that comes back. The list of
  // chests follows only if the reward held any.
  User user = PayPrizes(_parts, sender, "season", *reward);
  _parts.connections.Send(sender, net::CurrencyResult{user.gold, user.diamonds});
  if (!reward->chests.empty()) _parts.connections.Send(sender, net::ChestList{user.chests});
}

void LadderDesk::AddCrowd(int count) {
  const LadderCrowd& crowd = _parts.data.ladder.crowd;
  // Seeded with the count, so the same count draws the same crowd as long as the same names are
  // free. Another draw in between, or another order, changes everybody after it.
  base::Random random(static_cast<std::uint64_t>(count));
  for (int i = 0; i < count; ++i) {
    std::string name = random.Pick(crowd.firstWords) + random.Pick(crowd.lastWords);
    while (!_parts.users.IsFree(name)) name += std::to_string(random.Below(10));
    User user = _parts.users.Get(base::NewUuid());
    _parts.users.Rename(user, name);
    MakeUpPlayer(user, crowd, random);
    _parts.users.Save(user);
    // The career has to agree with the ranked figures just made up, so its games are their sum.
    _parts.careers.Save(user.id, {.createdAt = _parts.clock.Now(),
                                  .games = user.rankedWins + user.rankedDraws + user.rankedLosses,
                                  .wins = user.rankedWins,
                                  .draws = user.rankedDraws,
                                  .losses = user.rankedLosses});
  }
}

}  // namespace server
