#pragma once
// An online match from its start to its end: what the player does, and what the server tells of the turns, the timer
// and the opponent. Times are Unix milliseconds on the server's clock.

#include <cstdint>

#include "base/event.h"
#include "net/connection/correlated_requests.h"
#include "net/connection/until_answered.h"

namespace core {
struct MultiboardGameState;
struct MultiboardTurnResult;
}  // namespace core

namespace net {

class CurrentGame;
struct CurrentLobby;
struct DuelBeginning;
struct GameEnd;
struct GameResume;
struct GameStart;
class LoadoutStore;
class PlayerStats;
struct PlayerStatsInfo;
struct TDMultiGameStart;
struct TDMultiTurnResult;

class MatchChannel {
 public:
  struct Parts {
    CurrentGame& game;
    CurrentLobby& lobby;
    Participants& participants;
    PlayerStats& stats;
    const LoadoutStore& loadout;
  };
  MatchChannel(const Sender& sender, Dispatcher& dispatcher, const Hooks& hooks, Parts parts);

  void JoinGame();
  void ResumeGame();  // after a restart or a lost connection; `OnGameResume` answers
  void SendIntroComplete();
  void SubmitActions(const core::PlayerActions& actions);
  void Ready();
  void Unready();
  void SendAnimationDone(int turnNumber);
  void SendSyncTimer();
  void SendResolutionSpeed(int speed);
  void SendEmote(const std::string& emoteId, const Text& targetPlayerId = {});
  void RequestBoardView(const Text& targetPlayerId);
  void ForfeitGame();  // reaches the server now, or after a break

  std::string RememberedActiveGameId() const;  // of a match that may still run; empty if there is none
  int LastResolutionSpeed() const { return _lastResolutionSpeed; }  // of the last turn's result; 0: none
  int OpponentResolutionSpeed() const { return _opponentResolutionSpeed; }
  const std::string& LastForfeitPlayerId() const { return _lastForfeitPlayerId; }  // of the last match, mostly empty
  std::string HowItEnded() const;  // the match to which the player came back too late
  bool VsBotOnDemand() const { return _vsBotOnDemand; }

  // What the opponent does in the turn that is planned. Whatever he does shows that he is there.
  struct Opponent {
    bool isReady = false;
    int actionCount = 0;
    std::string awayId;  // empty while he is there
    std::int64_t awayUntilUtc = 0;
  };
  const Opponent& CurrentOpponent() const { return _opponent; }
  // Tell subscribers again what the server said of him, after a resumed match is built.
  void RaiseOpponentDisconnected(const std::string& playerId, std::int64_t deadlineUtc, std::int64_t serverNowUtc);
  void RaiseOpponentTurnState(bool ready, int actionCount);

  using State = base::Shared<core::GameState>;
  using PlayerIds = std::vector<std::string>;
  base::Event<const std::string& /*gameId*/, const PlayerIds&, const State&> OnGameStart;
  base::Event<bool /*resumed*/> OnGameResume;
  base::Event<> OnGameReady;
  base::Event<const base::Shared<core::TurnResult>&> OnTurnResult;
  base::Event<const Text& /*winnerId*/> OnGameEnd;

  base::Event<int /*turnNumber*/, std::int64_t /*deadlineUtc*/, std::int64_t /*serverNowUtc*/> OnTimerStarted,
      OnTimerSync;

  base::Event<> OnOpponentSubmitted, OnOpponentReady, OnOpponentUnready;
  base::Event<int /*pawns*/> OnOpponentActionCount;
  base::Event<int> OnOpponentSpeed;
  base::Event<const Text& /*emoteId*/, const std::string& /*senderPlayerId*/> OnOpponentEmote;
  base::Event<const std::string& /*playerId*/, std::int64_t /*deadlineUtc*/, std::int64_t /*serverNowUtc*/>
      OnOpponentDisconnected;
  base::Event<const std::string& /*playerId*/> OnOpponentReconnected;

  // Tower defence against others.
  base::Event<const std::string& /*gameId*/, const PlayerIds&, const base::Shared<core::MultiboardGameState>&,
              const State&>
      OnTDMultiGameStart;
  base::Event<const core::MultiboardTurnResult&> OnMultiboardTurnResult;
  base::Event<const std::string& /*targetPlayerId*/, const State&> OnBoardViewReceived;

 private:
  struct Surrender {
    std::string userId, gameId;
    FIELDS(Surrender, userId, gameId)
  };

  bool IsInGame() const;
  int TurnNumber() const;
  void Send(const Surrender& one);
  void Begin(const List<PlayerStatsInfo>& stats);
  void BeginDuel(const DuelBeginning& match);
  void Take(const GameStart& match);
  void Take(const GameResume& match);
  void Take(const GameEnd& end);
  void Take(const TDMultiGameStart& match);
  void Take(const TDMultiTurnResult& turn);
  void ListenTo(Dispatcher& dispatcher);
  void ListenToOpponent(Dispatcher& dispatcher);
  void SeeOpponent();

  Connection& _server;
  const Hooks _hooks;
  const Parts _parts;
  UntilAnswered<Surrender> _surrenders;  // until the match's end is heard
  bool _resumeRequested = false;
  Opponent _opponent;
  int _lastResolutionSpeed = 0;
  int _opponentResolutionSpeed = 0;
  std::string _lastForfeitPlayerId;
  bool _vsBotOnDemand = false;
};

}  // namespace net
