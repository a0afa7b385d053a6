#pragma once
// The best medal that a player has won on each puzzle and lesson, and the tiers that these reach in campaigns.
// Puzzles are played on the player's device, so a medal is taken on trust; each tier is paid once.

#include "net/wire/puzzle_records.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

class CampaignDesk {
 public:
  explicit CampaignDesk(const DeskParts& parts);

 private:
  void AnswerProgress();
  net::PuzzleCampaignInfo RecordOf(const User& user, const std::string& campaignId);
  void Claim(User user, const std::string& campaignId, int stars);

  DeskParts _parts;
};

}  // namespace server
