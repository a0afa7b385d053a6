#pragma once
// Another player's throne room, as his profile tells it.

#include <set>
#include <string>
#include <vector>

namespace net {
struct PlayerProfileInfo;
}

namespace features {

struct ThroneVisit {
  std::string username, kingSkinId, ridozId, boatId;
  std::vector<std::string> champions, skins;  // by slot
  std::set<std::string> pawns, items;         // what he owns
  std::string userId, avatarId, borderId, nameStyleId, plateId;
  int level = 0, elo = 0, championsOwned = 0, championsTotal = 0;

  static ThroneVisit Of(const net::PlayerProfileInfo& profile);

  std::string ChampionAt(int slot) const;  // empty for an empty slot
  std::string SkinAt(int slot) const;
  bool OwnsChampion(const std::string& pawnId) const { return !pawnId.empty() && pawns.contains(pawnId); }
  bool OwnsSkin(const std::string& skinId) const;
};

}  // namespace features
