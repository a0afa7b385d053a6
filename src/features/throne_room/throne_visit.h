#pragma once
// Another player's throne room, as his profile tells it.

#include <set>
#include <string>
#include <vector>

#include "features/common.h"
#include "ui/identity/plate_composite.h"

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

// Says whose room is visited. A click on it leaves.
class ThroneVisitCard : public Component {
 public:
  static constexpr std::string_view PrefabPath = "UI/ThroneVisitCard";
  static constexpr float ChipsDelay = 0.55f, ChipsFade = 0.3f;
  static constexpr float FrameOverhang = 29;  // of the avatar's border, in the plate's units

  Ref<Object> plateRoot, chips;
  Ref<Group> chipsGroup;
  Ref<Text> eloText, collectionText, addFriendText;
  Ref<Button> addFriendButton;
  FIELDS(ThroneVisitCard, plateRoot, chips, chipsGroup, eloText, collectionText, addFriendButton, addFriendText)

  static ThroneVisitCard* Show(const ThroneVisit& visit);

  void AddFriend();
  void Leave();
  OPERATIONS(ThroneVisitCard, AddFriend, Leave)

 private:
  void Init(const ThroneVisit& visit);
  void Write(const ThroneVisit& visit);
  void BuildPlate(const ThroneVisit& visit);
  Sequence ChipsIn();

  std::string _userId;
  Ref<ui::PlateComposite> _plate;
};

}  // namespace features
