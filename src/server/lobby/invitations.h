#pragma once
// Invitations to lobbies, from the search for a name to the answer.

#include "server/lobby/lobbies.h"
#include "server/recent.h"

namespace server {

class Actions;

class Invitations {
 public:
  Invitations(const Lobbies::Parts& parts, Lobbies& lobbies, Actions& actions);

 private:
  struct Invitation {
    std::string lobbyId;
    UserId from, to;
    Clock::Timer expiry;
  };

  void SearchPlayer(const UserId& sender, const std::string& name);
  void Invite(const UserId& sender, const UserId& target);
  bool Pesters(const UserId& sender, const UserId& target);
  void Accept(const UserId& guest, Lobby& lobby);
  void TellJoined(const UserId& guest, const Lobby& lobby);
  void Decline(Invitation invitation, bool hasExpired = false);
  void TellCancelled(const Invitation& invitation, bool hasExpired);
  void Withdraw(const std::string& lobbyId, const UserId& only = {}, bool hasExpired = false);
  std::optional<Invitation> Take(const std::string& lobbyId, const UserId& to);

  Lobbies::Parts _parts;
  Lobbies& _lobbies;
  std::list<Invitation> _open;
  Recent _sent{60'000};      // by who invites
  Recent _declined{60'000};  // by who was refused, and by whom
};

}  // namespace server
