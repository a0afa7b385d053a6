#pragma once
// Who waits with whom for a match. A restart of the server ends all lobbies but those whose players are in a duel.

#include <list>
#include <map>

#include "base/event.h"
#include "server/match/matches.h"

namespace server {

struct LobbyTerms {
  std::string gameMode = "Duel";
  int turnDurationSeconds = 45;
  bool noTurnLimit = false;
  bool noBans = false;
  int botDifficulty = 0;  // 0 normal, 1 easy, 2 hard
  FIELDS(LobbyTerms, gameMode, turnDurationSeconds, noTurnLimit, noBans, botDifficulty)

  bool IsVersus() const { return gameMode == "TDMultiplayer"; }
  int Seats() const { return IsVersus() ? 4 : 2; }
  int TurnSeconds() const { return noTurnLimit ? 0 : turnDurationSeconds; }
};

net::LobbyLook LobbyLookOf(const User& user);

struct Lobby {
  struct Member {
    UserId userId;
    bool isReady = false, isPresent = true;
    Clock::Timer away;
    FIELDS(Member, userId)
  };

  std::string id;
  LobbyTerms terms;
  std::vector<Member> members;  // the host first
  bool isSearching = false;
  bool isStartPending = false;  // until everybody is back
  FIELDS(Lobby, id, terms, members)

  const UserId& Host() const { return members.front().userId; }
  int Size() const { return static_cast<int>(members.size()); }
  bool HasRoom() const { return Size() < terms.Seats(); }
  Member* Find(const UserId& userId);
};

class Lobbies {
 public:
  struct Parts {
    Store& store;
    Clock& clock;
    Connections& connections;
    Users& users;
    Matches& matches;
    const Waits& waits;
  };
  explicit Lobbies(const Parts& parts);
  void GoOn();  // when the matches of the server's last run do

  Lobby* Find(const std::string& lobbyId);
  Lobby* Of(const UserId& userId);

  Lobby& Create(const UserId& host, const LobbyTerms& terms);
  void Join(Lobby& lobby, const UserId& userId);
  void Leave(const UserId& userId, const std::string& reasonIfHost = "organizerLeft");
  void Lost(const UserId& userId);
  void Arrived(const UserId& userId);

  // The lobbies are gone then. Those of two or more come back when the match is over.
  void StartMatch(const std::vector<Lobby*>& lobbies, int bots, const Matches::Wish& wish);

  net::OfLobby Told(const Lobby& lobby) const;
  void Tell(const Lobby& lobby, const net::Letter& letter) const;
  void TellUpdate(const Lobby& lobby) const;
  void TellLook(const User& user);  // to his lobby, if he is in one
  void TellDisbanded(const UserId& userId, const std::string& reason) const;

  base::Event<Lobby&> upset;          // somebody has left it, or can't be reached
  base::Event<const Lobby&> closing;  // for good, or for a match

 private:
  void Close(const Lobby& lobby);
  void Restore(Lobby lobby);
  static constexpr const char* playingKind = "lobbiesInMatch";  // in the store, by the id of their match

  Parts _parts;
  std::list<Lobby> _lobbies;
  std::map<std::string, std::vector<Lobby>> _playing;  // the same
};

}  // namespace server
