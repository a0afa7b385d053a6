#pragma once
// The boats that bring the kings: one for the player, one for each opponent. Hiding its object hides them.

#include "match/companions/boats/boat.h"
#include "match/playback/surroundings.h"

namespace match {

class BoatManager : public BoatsInMatch {
 public:
  static constexpr int stepOrder = 10;  // when the match and its map are there

  Ref<Object> localBoatAnchor, opponentBoatAnchor;  // each holds its boat as its first child
  std::int32_t localSortingOrder = 100, opponentSortingOrder = 50;  // unless the map has its own
  FIELDS(BoatManager, localBoatAnchor, opponentBoatAnchor, localSortingOrder, opponentSortingOrder)

  int LocalSortingOrder() const;
  int OpponentSortingOrder() const;
  int OpponentBoatCount() const { return static_cast<int>(_opponents.size()); }
  Object* GetOpponentAnchor(int index) const;
  Object* GetBoatAnchorForPlayer(Name playerId) override;

  Object* LocalKingParent() const { return _local.KingParent(); }
  Object* OpponentKingParent(int index = 0) const { return GetBoat(false, index).KingParent(); }
  Object* SpawnKingInBoat(Ref<engine::Template> king, bool isLocal, int opponentIndex = 0) const;
  void PlayArrive(bool isLocal, int opponentIndex = 0) const { GetBoat(isLocal, opponentIndex).PlayArrive(); }

  void SwapLocalBoat(Name boatId);
  void RespawnForTrailer();

  void Started() override;

 private:
  struct Opponent {
    Ref<Object> anchor;
    Boat boat;
  };
  const Boat& GetBoat(bool isLocal, int opponentIndex) const;
  void Listen();
  void PositionAnchors() const;
  void SpawnBoats();
  Object* AddOpponentAnchor(int index) const;
  void OnMapSwapped();
  void OnOpponentEmote(std::string_view emoteId, Name senderPlayerId) const;

  Boat _local;
  std::vector<Opponent> _opponents;
};

}  // namespace match
