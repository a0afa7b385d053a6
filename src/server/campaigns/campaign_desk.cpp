#include "server/campaigns/campaign_desk.h"

#include <algorithm>

#include "content/catalogues.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/shop/goods.h"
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

}  // namespace

CampaignDesk::CampaignDesk(const DeskParts& parts) : _parts(parts) {
  AnswerProgress();
  parts.actions.On<CampaignRequest>("getPuzzleCampaign", [this](const UserId& sender, const CampaignRequest& ask) {
    _parts.connections.Send(sender, RecordOf(_parts.users.Get(sender), ask.campaignId));
  });
  parts.actions.On<CampaignRequest>("claimPuzzleMilestone", [this](const UserId& sender, const CampaignRequest& ask) {
    Claim(_parts.users.Get(sender), ask.campaignId, ask.stars);
  });
}

void CampaignDesk::AnswerProgress() {
  _parts.actions.On<WonMedal>("submitPuzzleProgress", [this](const UserId& sender, const WonMedal& won) {
    User user = _parts.users.Get(sender);
    if (!KeepMedal(user, won)) throw Ignored("no puzzle to keep");
    _parts.users.Save(user);
    _parts.connections.Send(sender, net::PuzzleProgressUpdated{won.puzzleId, user.completedPuzzles[won.puzzleId]});
  });
  _parts.actions.On<WonMedals>("submitPuzzleProgressBatch", [this](const UserId& sender, const WonMedals& medals) {
    User user = _parts.users.Get(sender);
    for (const WonMedal& won : medals.entries) KeepMedal(user, won);
    _parts.users.Save(user);
    _parts.connections.Send(sender,
                            net::PuzzleProgressSynced{{user.completedPuzzles.begin(), user.completedPuzzles.end()}});
  });
}

net::PuzzleCampaignInfo CampaignDesk::RecordOf(const User& user, const std::string& campaignId) {
  auto campaign = std::ranges::find(_parts.data.campaigns, campaignId, &Campaign::campaignId);
  if (campaign == _parts.data.campaigns.end()) return {.campaignId = campaignId};
  net::PuzzleCampaignInfo record{
      .campaignId = campaignId,
      .found = true,
      .displayName = campaign->displayName,
      .puzzleIds = LevelsOf(*campaign),
      .metric = campaign->metric,
      .claimedMilestones =
          _parts.store.Load<ClaimedTiers>(claimsKind, user.id).value_or(ClaimedTiers()).byCampaign[campaignId],
      .milestones = campaign->milestones};
  record.maxStars = static_cast<int>(record.puzzleIds.size()) * (record.CountsCompletions() ? 1 : goldMedal);
  int reached = CountFor(user, record);
  for (const net::PuzzleCampaignMilestoneInfo& tier : record.milestones)
    if (tier.stars <= reached && !std::ranges::count(record.claimedMilestones, tier.stars))
      record.pendingMilestones.push_back(tier.stars);
  return record;
}

void CampaignDesk::Claim(User user, const std::string& campaignId, int stars) {
  net::PuzzleCampaignInfo record = RecordOf(user, campaignId);
  net::PuzzleMilestoneClaimed answer{.campaignId = campaignId, .stars = stars};
  if (!std::ranges::count(record.pendingMilestones, stars)) return _parts.connections.Send(user.id, answer);

  ClaimedTiers claimed = _parts.store.Load<ClaimedTiers>(claimsKind, user.id).value_or(ClaimedTiers());
  claimed.byCampaign[campaignId].push_back(stars);
  _parts.store.Save(claimsKind, user.id, claimed);

  const Economy& economy = _parts.data.economy;
  const auto& tier = *std::ranges::find(record.milestones, stars, &net::PuzzleCampaignMilestoneInfo::stars);
  user.gold += answer.goldEarned = tier.gold;
  user.diamonds += tier.diamonds;
  auto levels = GainXp(user, answer.xpEarned = tier.xp, economy);
  for (int i = 0; i < tier.chestCount; ++i)
    GiveChest(user, tier.chests.empty() ? "common" : tier.chests[i % tier.chests.size()], "campaign");
  for (const std::string& itemId : tier.items) Unlock(user, {}, itemId);
  _parts.users.Save(user);

  answer.claimed = true;
  answer.chestCount = tier.chestCount;
  _parts.connections.Send(user.id, answer);
  if (tier.xp > 0) _parts.connections.Send(user.id, XpMessage(user, tier.xp, "campaign", economy));
  if (!levels.empty()) _parts.connections.Send(user.id, LevelUpMessage(user, levels));
  if (!tier.items.empty()) _parts.connections.Send(user.id, InventoryOf(user, _parts.data.shop.commonItems));
}

}  // namespace server
