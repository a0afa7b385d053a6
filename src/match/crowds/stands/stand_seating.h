#pragma once
// Who sits where in a stand. The crowd follows from a seed, so that all who see a game see the same one; it makes room
// for real spectators.

#include <map>

#include "match/crowds/stands/stand_creatures.h"

namespace match {

class StandSeating {
 public:
  using BySeat = std::map<int, SpawnedRidoz>;
  StandSeating(const Component& stand, const StandLook& look) : _stand(stand), _look(look) {}

  int SeatCount() { return static_cast<int>(Slots().size()); }
  const StandSlot* SlotAt(int seatIndex);
  bool IsCrowdConfigured() const { return _crowdConfigured; }

  void ApplyCrowdFill(int seatsToFill, std::int32_t seed);
  void SetSeatOccupants(std::span<const ArenaSeatOccupant> occupants);
  void RefreshDecor();
  void FitSeatColliders() { _creatures.FitSeatColliders(); }

  const BySeat& Decor() const { return _decor; }
  SpawnedRidoz* SpectatorAt(int seatIndex);
  SpawnedRidoz* AnybodyAt(int seatIndex);

 private:
  const std::vector<StandSlot>& Slots();  // as they are when first asked for
  std::vector<int> ChosenSeats();
  std::string_view CreatureForSeat(int seatIndex) const;

  const Component& _stand;
  const StandLook& _look;
  StandCreatures _creatures{_look};
  std::optional<std::vector<StandSlot>> _slots;
  BySeat _decor, _seated;
  int _crowdCount = 0;
  std::uint32_t _crowdSeed = 0;
  bool _crowdConfigured = false;
};

}  // namespace match
