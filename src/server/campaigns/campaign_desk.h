#pragma once
// The best medal that a player has won on each puzzle and lesson, and the tiers that these reach in campaigns.
// Puzzles are played on the player's device, so a medal is taken on trust; each tier is paid once.

#include "net/wire/puzzle_records.h"
#include "server/players/user.h"

namespace server {

class Actions;
class Connections;
class Store;
class Users;
struct Data;

class CampaignDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Store& store;
    Users& users;
    const Data& data;
  };
  explicit CampaignDesk(const Parts& parts);

 private:
  void AnswerProgress();
  net::PuzzleCampaignInfo RecordOf(const User& user, const std::string& campaignId);
  void Claim(User user, const std::string& campaignId, int stars);

  Parts _parts;
};

}  // namespace server
