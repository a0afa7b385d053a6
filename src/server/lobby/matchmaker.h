#pragma once
// Brings searching lobbies together, oldest first, and asks their players whether they want the match.

#include "server/lobby/lobbies.h"

namespace server {

class Matchmaker {
 public:
  Matchmaker(const Lobbies::Parts& parts, Lobbies& lobbies);

  struct Mood {
    bool allowBot = false;
    std::string activity = "idle";  // or "busy"
    FIELDS(Mood, allowBot, activity)
  };
  void Start(Lobby& lobby, const Mood& mood);
  void Stop(Lobby& lobby);  // refuses a match that was found
  void Tick(const Lobby& lobby, const Mood& mood);
  void Answer(const UserId& userId, bool accepts);
  void CallBot(const Lobby& lobby);  // whatever the player's patience and mood

 private:
  struct Proposal {
    std::vector<std::string> playerIds, accepted, declined;  // bots have accepted
    int bots = 0;
    std::int64_t deadline = 0;
    Clock::Timer timer;
  };
  struct Search {
    Lobby* lobby;
    Mood mood;
    std::int64_t since;
    std::shared_ptr<Proposal> proposal;
    Clock::Timer patience, silence;
  };
  using Party = std::vector<Search*>;

  Search* Find(const Lobby& lobby);
  Party PartyOf(const Proposal& proposal);
  int PatienceOf(const Lobby& lobby) const;
  void Listen(Search& search);
  void Drop(Lobby& lobby);

  void MatchAll();
  void Gather(Search& oldest);
  void Propose(const Party& party, int bots);
  template <class Message>
  void TellProposal(const Proposal& proposal);
  void Begin(std::shared_ptr<Proposal> proposal);
  void CallOff(std::shared_ptr<Proposal> proposal, const std::function<bool(Lobby&)>& refuses);

  Lobbies::Parts _parts;
  Lobbies& _lobbies;
  std::list<Search> _searches;
};

}  // namespace server
