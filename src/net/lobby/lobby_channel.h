#pragma once
// Lobbies, invitations to them and the search for a match.

#include "base/event.h"
#include "net/connection/until_answered.h"
#include "net/lobby/current_lobby.h"

namespace base {
class Storage;
}

namespace net {

class LobbyChannel {
 public:
  // A reason of `OnLobbyDisbanded`: the player was away for too long, or the server began anew.
  static constexpr std::string_view Forgotten = "lobbyNotFound";

  LobbyChannel(const Sender& sender, Dispatcher& dispatcher, CurrentLobby& lobby);

  const std::string& CurrentLobbyId() const { return _lobby.id; }  // empty outside a lobby
  const std::optional<LobbyState>& CurrentLobbyState() const { return _lobby.state; }
  bool HasCompany() const { return _lobby.state && _lobby.state->players.size() > 1; }
  const std::optional<LobbyInviteInfo>& LastInvite() const { return _lastInvite; }
  void ForgetInvite() { _lastInvite.reset(); }
  bool HasInvitedTooOften() const { return _hasInvitedTooOften; }  // why the last invitation wasn't sent

  void CreateLobby(const std::string& gameMode, int turnDurationSeconds = 45, bool noTurnLimit = false,
                   bool noBans = false, int botDifficulty = 0);
  void LeaveLobby();
  void KickFromLobby(const std::string& targetUserId);
  // These three reach the server now, or after a break.
  void InviteToLobby(const Text& targetUserId);
  void CancelLobbyInvite(const std::string& targetUserId);
  void RespondLobbyInvite(const Text& lobbyId, bool accept);
  void LobbyReady();
  void LobbyMarkPresent();
  void ChangeGameMode(const Text& gameMode);
  void ChangeTurnDuration(int turnDurationSeconds, bool noTurnLimit, bool noBans,
                          int botDifficulty);  // always all four
  void StartLobbyGame(const Text& gameMode = {});
  void StartBotMatch();

  void LobbySearch();                            // starts the search, and stops it
  void LobbyMatchmakingTick(bool busy = false);  // keeps it alive; busy: on another screen
  void RespondMatchAcceptance(bool accept);

  base::Event<const LobbyState&> OnLobbyCreated, OnLobbyUpdated, OnLobbyRestored;
  base::Event<const std::string& /*userId*/, const std::string& /*username*/, bool /*isGuest*/> OnLobbyJoined;
  base::Event<const std::string& /*reason*/> OnLobbyDisbanded;
  base::Event<> OnLobbyLeft;  // by the player himself
  base::Event<const std::vector<std::string>& /*missing*/> OnLobbyStartPending;
  base::Event<const std::string& /*message*/> OnGameModeChangeError;

  base::Event<bool /*success*/, const std::string& /*targetUsername*/, const std::string& /*lobbyId*/> OnInviteSent;
  base::Event<const Text& /*fromUserId*/, const Text& /*fromUsername*/, const Text& /*lobbyId*/> OnInviteReceived;
  base::Event<const std::string& /*targetUserId*/, const std::string& /*targetUsername*/, bool /*hasExpired*/>
      OnInviteDeclined;
  base::Event<const std::string& /*lobbyId*/, const std::string& /*fromUserId*/, const std::string& /*fromUsername*/,
              bool /*hasExpired*/>
      OnInviteCancelled;
  base::Event<> OnInviteExpired;  // which the player has accepted

  base::Event<> OnMatchmaking;
  base::Event<const MatchAcceptanceState&> OnMatchFound, OnMatchAcceptanceUpdate;
  base::Event<> OnMatchDeclined, OnMatchmakingResumed;

 private:
  struct Invitation {  // from the player, or its end
    std::string userId;
    Text target;
    bool isCancelled = false;
    FIELDS(Invitation, userId, target, isCancelled)
  };
  struct Reply {
    std::string userId;
    Text lobbyId;
    bool accept = false;
    FIELDS(Reply, userId, lobbyId, accept)
  };

  bool IsInLobby() const { return !_lobby.id.empty(); }
  void ListenTo(Dispatcher& dispatcher);
  void ListenToInvites(Dispatcher& dispatcher);
  void ListenToSearch(Dispatcher& dispatcher);
  void Enter(const OfLobby& told, const base::Event<const LobbyState&>& event);
  void Sync(const OfLobby& told);
  void Change(const Invitation& one);
  void Send(const Invitation& one);
  void Send(const Reply& reply);

  Connection& _server;
  base::Storage& _settings;
  CurrentLobby& _lobby;
  std::optional<LobbyInviteInfo> _lastInvite;
  bool _hasInvitedTooOften = false;
  UntilAnswered<Invitation> _invitations;
  UntilAnswered<Reply> _replies;
  base::Connection _lost;
};

}  // namespace net
