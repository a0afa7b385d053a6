#pragma once
// Answers what is asked for in a lobby, from its making to the beginning of its match.

#include "server/lobby/invitations.h"
#include "server/lobby/matchmaker.h"

namespace server {

class LobbyDesk {
 public:
  LobbyDesk(const Lobbies::Parts& parts, Actions& actions, bool isDev);

  Lobbies lobbies;

 private:
  enum class Who { Member, Host };
  template <class Request, class Answer>
  void InLobby(std::string_view action, Who who, Answer answer);

  void AnswerMembers();
  void AnswerTerms();
  void AnswerStarts();
  void StartWhenAllAreThere(Lobby& lobby);

  Lobbies::Parts _parts;
  Actions& _actions;
  Matchmaker _matchmaker{_parts, lobbies};
  Invitations _invitations{_parts, lobbies, _actions};
};

}  // namespace server
