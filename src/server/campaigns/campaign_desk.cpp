#include "server/desks.h"

#include <algorithm>

#include "content/catalogues.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view claimsKind = "campaign claims";
constexpr std::size_t longestPuzzleId = 64, mostPuzzles = 5000;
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

struct CampaignRequest {
  std::string campaignId;
  int stars = 0;
  FIELDS(CampaignRequest, campaignId, stars)
};

struct ClaimedTiers {
  std::map<std::string, std::vector<int>> byCampaign;
  FIELDS(ClaimedTiers, byCampaign)
};

bool KeepMedal(User& user, const WonMedal& won) {
  if (won.puzzleId.empty() || won.puzzleId.size() > longestPuzzleId) return false;
  if (user.completedPuzzles.size() >= mostPuzzles && !user.completedPuzzles.Contains(won.puzzleId)) return false;
  int& best = user.completedPuzzles[won.puzzleId];
  best = std::max(best, std::clamp(won.medal, 0, goldMedal));
  return true;
}

std::vector<std::string> LevelsOf(const Campaign& campaign) {
  std::vector<std::string> ids = campaign.puzzleIds;
  if (const content::PuzzleListSO* list = content::Get().FindPuzzleList(base::Name(campaign.listId)))
    for (const content::PuzzleSO* puzzle : list->puzzles)
      if (puzzle) ids.push_back(puzzle->puzzleId.String());
  return ids;
}

int CountFor(const User& user, const net::PuzzleCampaignInfo& campaign) {
  int count = 0;
  for (const std::string& id : campaign.puzzleIds)
    if (const int* medal = user.completedPuzzles.Find(id)) count += campaign.CountsCompletions() ? 1 : *medal;
  return count;
}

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
  record.maxStars = static_cast<int>(record.puzzleIds.size()) * (record.CountsCompletions() ? 1 : goldMedal);
  int reached = CountFor(user, record);
  for (const net::PuzzleCampaignMilestoneInfo& tier : record.milestones)
    if (tier.stars <= reached && !std::ranges::count(record.claimedMilestones, tier.stars))
      record.pendingMilestones.push_back(tier.stars);
  return record;
}

void Claim(const DeskParts& parts, const User& user, const std::string& campaignId, int stars) {
  net::PuzzleCampaignInfo record = RecordOf(parts, user, campaignId);
  net::PuzzleMilestoneClaimed answer{.campaignId = campaignId, .stars = stars};
  if (!std::ranges::count(record.pendingMilestones, stars)) return parts.connections.Send(user.id, answer);

  ClaimedTiers claimed = parts.store.Load<ClaimedTiers>(claimsKind, user.id).value_or(ClaimedTiers());
  claimed.byCampaign[campaignId].push_back(stars);
  parts.store.Save(claimsKind, user.id, claimed);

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

void AnswerCampaigns(const DeskParts& parts) {
  parts.actions.On<WonMedal>("submitPuzzleProgress", [&parts](const UserId& sender, const WonMedal& won) {
    User user = parts.users.Get(sender);
    if (!KeepMedal(user, won)) throw Ignored("no puzzle to keep");
    parts.users.Save(user);
    parts.connections.Send(sender, net::PuzzleProgressUpdated{won.puzzleId, user.completedPuzzles[won.puzzleId]});
  });
  parts.actions.On<WonMedals>("submitPuzzleProgressBatch", [&parts](const UserId& sender, const WonMedals& medals) {
    User user = parts.users.Get(sender);
    for (const WonMedal& won : medals.entries) KeepMedal(user, won);
    parts.users.Save(user);
    parts.connections.Send(sender,
                            net::PuzzleProgressSynced{{user.completedPuzzles.begin(), user.completedPuzzles.end()}});
  });
  parts.actions.On<CampaignRequest>("getPuzzleCampaign", [&parts](const UserId& sender, const CampaignRequest& ask) {
    parts.connections.Send(sender, RecordOf(parts, parts.users.Get(sender), ask.campaignId));
  });
  parts.actions.On<CampaignRequest>("claimPuzzleMilestone", [&parts](const UserId& sender, const CampaignRequest& ask) {
    Claim(parts, parts.users.Get(sender), ask.campaignId, ask.stars);
  });
}

}  // namespace server
