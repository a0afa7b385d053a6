#pragma once
// The player's side of tournaments, for as long as the program runs: it reads what the server says of them, keeps the
// latest of it and tells the screens.
//
//   WhileEnabled(TournamentClient::OnMatchReady, &MatchAlert::Show);
//   TournamentClient::GoToMatch(TournamentClient::ActiveLobby());

#include "base/event.h"
#include "base/shared.h"
#include "match/tournament/tournament_texts.h"

namespace net {
class TournamentHooks;
}

namespace match {

class TournamentClient : public TournamentTexts {
 public:
  using Lobby = base::Shared<TournamentLobbyInfo>;
  using Result = base::Shared<TournamentMatchResultInfo>;
  using Summaries = std::vector<TournamentSummaryInfo>;

  static net::TournamentHooks& Hooks();  // through which the connection speaks to it
  static void PumpHeldMessages();        // each frame
  static void Forget();                  // all that it knows

  // --- what is known ---
  static const Summaries& Tournaments();
  static Lobby ActiveLobby();       // of the player's match, while it waits for both players
  static Lobby CurrentGameMatch();  // of the game that is played or watched
  static Result LastResult();
  static bool IsCasterSpectating();
  static const std::string& SpectateGameId();
  static std::string LocalUserId();
  static inline std::string PendingOpenTournamentId;  // its page opens when the main menu next loads

  static std::int64_t ServerNowMs();
  static void SyncClock(std::int64_t serverNow);
  static void SetActiveLobby(Lobby lobby);

  // --- the lobby page as the lobby of a tournament's match ---
  static bool GoToMatch(Lobby lobby);  // whether the player is on the way
  static bool LobbyModeActive() { return static_cast<bool>(LobbyModeMatch()); }
  static Lobby LobbyModeMatch();
  static void OpenLobbyPage() { OnLobbyPageWanted.Raise(); }
  static void ExitLobbyMode(bool sendLeave);
  static inline base::Event<> OnLeavingForMatch;  // editors save
  static inline base::Event<> OnLobbyPageWanted;

  static inline base::Event<const Summaries&> OnListReceived;
  static inline base::Event<const TournamentDetailInfo&> OnDetailReceived;
  static inline base::Event<bool /*success*/, const std::string& /*error*/, const std::string& /*tournamentId*/,
                            bool /*register*/>
      OnRegistration;
  static inline base::Event<const TournamentLobbyInfo&> OnLobbyState, OnMatchReady;
  static inline base::Event<const std::string& /*error*/> OnLobbyError;
  static inline base::Event<const TournamentMatchResultInfo&> OnMatchResult;
  static inline base::Event<const std::string& /*tournamentId*/, const std::string& /*name*/> OnTournamentStarted;
  static inline base::Event<const TournamentFinishedInfo&> OnTournamentFinished;
  static inline base::Event<const CasterActionsInfo&> OnCasterActions;
  static inline base::Event<> OnActiveLobbyChanged;
};

}  // namespace match
