#pragma once
// Says whose room is visited. A click on it leaves.

#include "features/common.h"
#include "features/throne_room/throne_visit.h"

namespace features {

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
  void BuildPlate(const ThroneVisit& visit);
  Sequence ChipsIn();

  std::string _userId;
};

}  // namespace features
