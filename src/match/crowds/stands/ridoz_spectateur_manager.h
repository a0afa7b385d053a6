#pragma once
// Stands beside the board, whose children are its seats: a crowd of creatures, and among them the real spectators of
// a tournament game.

#include "match/crowds/stands/stand_emotes.h"
#include "match/orchestration/crowd.h"

namespace match {

class RidozSpectateurManager : public Crowd, public StandLook, public StandTimes {
 public:
  static constexpr int stepOrder = 10;  // after the map has put away the sceneries that it doesn't show
  std::int32_t ridozCount = 10;         // unless somebody fills the stands
  static std::span<const base::Field> DescribedFields();

  // --- seats ---
  int SeatCount() { return _seating.SeatCount(); }
  bool IsSeatTaken(int seatIndex) { return _seating.SpectatorAt(seatIndex); }
  int SeatSortingOrder(int seatIndex);
  std::string_view SeatDirection(int seatIndex);
  std::optional<Vec3> TryGetSeatPosition(int seatIndex);
  Object* TryGetSeatRidoz(int seatIndex);  // only of a real spectator

  void ApplyCrowdFill(int seatsToFill, std::int32_t seed) { _seating.ApplyCrowdFill(seatsToFill, seed); }
  void SetSeatOccupants(std::span<const ArenaSeatOccupant> occupants) { _seating.SetSeatOccupants(occupants); }
  void SetSeatHighlight(int seatIndex, bool on);
  void SetSeatInteractable(int seatIndex, bool on);

  // --- emotes ---
  StandEmotes& emotes() { return _emotes; }
  void StartIdling() override { _emotes.StartIdleTicTac(); }
  void StopIdling() override { _emotes.StopIdleTicTac(); }
  void Cheer(float happyShare) override { _emotes.PlayWinEmotes(happyShare); }
  void Mourn(int turnsRemaining, int turnLimit) override { _emotes.PlayLoseEmotes(turnsRemaining, turnLimit); }

  void Started() override;
  void Late() override { _seating.FitSeatColliders(); }

 private:
  StandSeating _seating{*this, *this};
  StandEmotes _emotes{*this, _seating, *this};
};

}  // namespace match
