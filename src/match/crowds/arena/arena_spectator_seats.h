#pragma once
// The stands of a tournament game: fills them with the game's crowd, shows who sits there, and lets a spectator take
// a seat and send emotes from it. One stays for as long as the program runs.

#include "match/crowds/arena/seat_picker.h"
#include "ui/widgets/lasting.h"

namespace net {
class NetworkManager;
}  // namespace net

namespace match {

class ArenaSpectatorSeats : public ui::Lasting<ArenaSpectatorSeats> {
 public:
  static constexpr std::string_view ObjectName = "ArenaSpectatorSeats";
  static constexpr float EmoteCooldown = 2.5f;  // real seconds

  static void Bootstrap() { Instance(); }  // after the first scene
  static bool CanSit();
  void SendEmote(const std::string& emoteId);

  void Created() override;
  void Frame() override;

 private:
  void Subscribe(net::NetworkManager& network);
  void HandleSeats(const std::vector<ArenaSeatOccupant>& occupants);
  void HandleRefused(std::string_view reason);

  bool FindStands();
  void HideDecor(Object& below);
  void ApplyCrowd(const std::string& gameId);
  void RequestSeats(net::NetworkManager& network);
  void TearDown();

  struct Fill {
    std::string gameId, matchId;
    int prestige = 0;
  };

  Ref<RidozSpectateurManager> _stands;
  Ref<RidozManager> _ridozManager;
  SeatPicker _picker{*this};
  Fill _appliedCrowd;
  std::string _seatsRequestedForGameId;
  std::vector<Ref<Object>> _hiddenDecor;
  bool _subscribed = false, _wasActive = false;
  double _lastEmoteSentAt = -99;
};

}  // namespace match
