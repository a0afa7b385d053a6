/*
 * Keeps each player's best medals and works out from them which campaign tiers are reached,
 * claimed or waiting. Submitted medals are merged into the player's stored ones, saved and told
 * back. A campaign's record is not stored but built anew for each request from the campaign data,
 * the medals and the stored claims. A claim builds that same record first and goes on only if the
 * tier is pending in it, so what the player is shown and what is paid follow one rule.
 */
#include "server/desks.h"

#include <algorithm>

#include "content/catalogues.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_bounds.h"
#include "server/store.h"

namespace server {
namespace {

// The claims are stored under this name. With another one the old claims would not be found, and
// tiers already paid would become pending again.
constexpr std::string_view claimsKind = "campaign claims";
// Bounds how many puzzles one player's medals can name, since the ids come from the client.
constexpr std::size_t mostPuzzles = 5000;
constexpr int goldMedal = 3;

struct WonMedal {
  std::string puzzleId;
  int medal = 0;
  FIELDS(WonMedal, puzzleId, medal)
};

struct WonMedals {
  std::vector<WonMedal> entries;
  FIELDS(WonMedals, entries)
};

// As `net::PuzzleProgressSynced` reads it.
struct ToldMedals {
  static constexpr std::string_view type = net::PuzzleProgressSynced::type;
  Medals completedPuzzles;
  FIELDS(ToldMedals, completedPuzzles)
};

// Serves both campaign requests; stars names the tier to claim and is ignored when the campaign is
// only looked up.
struct CampaignRequest {
  std::string campaignId;
  int stars = 0;
  FIELDS(CampaignRequest, campaignId, stars)
};

// One record for each player: under each campaign's id, the star thresholds of the tiers already
// claimed.
struct ClaimedTiers {
  std::map<std::string, std::vector<int>> byCampaign;
  FIELDS(ClaimedTiers, byCampaign)
};

// Merges one medal and never lowers the stored one. With 2 stored, a submitted 7 is clamped to 3
// and kept, and a later 1 leaves it at 3. Returns false, with nothing changed, for a malformed id
// or for a new puzzle once the limit is reached; puzzles already known can still improve then.
bool KeepMedal(Medals& medals, const WonMedal& won) {
  if (!IsId(won.puzzleId) || (medals.size() >= mostPuzzles && !medals.Contains(won.puzzleId))) return false;
  int& best = medals[won.puzzleId];
  best = std::max(best, std::clamp(won.medal, 0, goldMedal));
  return true;
}

// Joins the ids named by the campaign itself with those of its puzzle list, if there is one. Empty
// places in the list are skipped.
std::vector<std::string> LevelsOf(const Campaign& campaign) {
  std::vector<std::string> ids = campaign.puzzleIds;
  if (const content::PuzzleListSO* list = content::Get().FindPuzzleList(base::Name(campaign.listId)))
    for (const content::PuzzleSO* puzzle : list->puzzles)
      if (puzzle) ids.push_back(puzzle->puzzleId.String());
  return ids;
}

// Medals 3 and 1 on two of three puzzles count as 4 stars, or as 2 where the campaign counts
// completions. There a medal of 0 is a completion too.
int CountFor(const Medals& medals, const net::PuzzleCampaignInfo& campaign) {
  int count = 0;
  for (const std::string& id : campaign.puzzleIds)
    if (const int* medal = medals.Find(id)) count += campaign.CountsCompletions() ? 1 : *medal;
  return count;
}

// An unknown campaign gets a record with nothing but its id, so it has no pending tiers and can't
// be claimed from.
net::PuzzleCampaignInfo RecordOf(const DeskParts& parts, const User& user, const std::string& campaignId) {
  auto campaign = std::ranges::find(parts.data.campaigns, campaignId, &Campaign::campaignId);
  if (campaign == parts.data.campaigns.end()) return {.campaignId = campaignId};
  net::PuzzleCampaignInfo record{
      .campaignId = campaignId,
      .found = true,
      .displayName = campaign->displayName,
      .puzzleIds = LevelsOf(*campaign),
      .metric = campaign->metric,
      .claimedMilestones =
          parts.store.Load<ClaimedTiers>(claimsKind, user.id).value_or(ClaimedTiers()).byCampaign[campaignId],
      .milestones = campaign->milestones};
  // Ten puzzles make at most 30 stars, or 10 where completions count.
  record.maxStars = static_cast<int>(record.puzzleIds.size()) * (record.CountsCompletions() ? 1 : goldMedal);
  int reached = CountFor(parts.users.MedalsOf(user.id), record);
  // With tiers at 5, 10 and 20, 12 reached and 5 claimed, only 10 is pending.
  for (const net::PuzzleCampaignMilestoneInfo& tier : record.milestones)
    if (tier.stars <= reached && !std::ranges::count(record.claimedMilestones, tier.stars))
      record.pendingMilestones.push_back(tier.stars);
  return record;
}

void Claim(const DeskParts& parts, const User& user, const std::string& campaignId, int stars) {
  net::PuzzleCampaignInfo record = RecordOf(parts, user, campaignId);
  net::PuzzleMilestoneClaimed answer{.campaignId = campaignId, .stars = stars};
  // One check covers an unknown campaign, a tier that doesn't exist, one not yet reached and one
  // already claimed; all get the answer without a prize.
  if (!std::ranges::count(record.pendingMilestones, stars)) return parts.connections.Send(user.id, answer);

  ClaimedTiers claimed = parts.store.Load<ClaimedTiers>(claimsKind, user.id).value_or(ClaimedTiers());
  claimed.byCampaign[campaignId].push_back(stars);
  // Stored before the prizes are paid, so that a repeated request finds the tier claimed.
  parts.store.Save(claimsKind, user.id, claimed);

  // The search can't fail, as pending tiers are taken from these milestones. The tier is a
  // reference into the record, which must stay alive until the prizes are paid.
  const auto& tier = *std::ranges::find(record.milestones, stars, &net::PuzzleCampaignMilestoneInfo::stars);
  answer.claimed = true;
  answer.goldEarned = tier.gold;
  answer.xpEarned = tier.xp;
  answer.chestCount = tier.chestCount;
  parts.connections.Send(user.id, answer);
  auto campaign = std::ranges::find(parts.data.campaigns, campaignId, &Campaign::campaignId);
  PayPrizes(parts, user.id, campaign->source, tier);
}

}  // namespace

// The handlers keep a reference to parts, which must therefore outlive the actions they are
// registered with.
void AnswerCampaigns(const DeskParts& parts) {
  parts.actions.On<WonMedal>("submitPuzzleProgress", [&parts](const UserId& sender, const WonMedal& won) {
    Medals medals = parts.users.MedalsOf(sender);
    if (!KeepMedal(medals, won)) throw Ignored("no puzzle to keep");
    parts.users.SaveMedals(sender, medals);
    // Tells the best medal held, which may be higher than the one just submitted.
    parts.connections.Send(sender, net::PuzzleProgressUpdated{won.puzzleId, medals[won.puzzleId]});
  });
  parts.actions.On<WonMedals>("submitPuzzleProgressBatch", [&parts](const UserId& sender, const WonMedals& won) {
    Medals medals = parts.users.MedalsOf(sender);
    // Entries that can't be kept are passed over, and the rest of the batch still counts.
    for (const WonMedal& one : won.entries) KeepMedal(medals, one);
    parts.users.SaveMedals(sender, medals);
    // The medals are moved away here, so saving has to come first.
    parts.connections.Send(sender, ToldMedals{std::move(medals)});
  });
  parts.actions.On<CampaignRequest>("getPuzzleCampaign", [&parts](const UserId& sender, const CampaignRequest& ask) {
    parts.connections.Send(sender, RecordOf(parts, parts.users.Get(sender), ask.campaignId));
  });
  parts.actions.On<CampaignRequest>("claimPuzzleMilestone", [&parts](const UserId& sender, const CampaignRequest& ask) {
    Claim(parts, parts.users.Get(sender), ask.campaignId, ask.stars);
  });
}

}  // namespace server
