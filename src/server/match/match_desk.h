#pragma once
// Answers what players ask for in a duel and around it. Lobbies, drafts and watching will have desks of their own.

#include "server/connections/allowance.h"
#include "server/match/waiting_room.h"

namespace server {

class Actions;
struct MatchRequest;

class MatchDesk {
 public:
  struct Parts {
    Actions& actions;
    Store& store;
    Connections& connections;
    Users& users;
    Matches& matches;
    WaitingRoom& waitingRoom;
    Clock& clock;
    bool isDev;
  };
  explicit MatchDesk(const Parts& parts);

  bool botsEcho = false;  // they answer an emote with the same

 private:
  void AnswerPlanning();
  void AnswerTurns();
  void AnswerAround();
  void InMatch(std::string_view action, std::function<void(Match&, Seat&, const MatchRequest&)> answer);
  using Planned = std::function<core::ActionResponse(Match&, Seat&, const MatchRequest&)>;
  void Planning(std::string_view action, std::string_view answerType, Planned answer);
  Matches::Place ReturnToMatch(const UserId& userId);
  void Join(const UserId& sender, const Look& look);
  void Emote(const UserId& sender, const MatchRequest& ask);

  Parts _parts;
  std::map<UserId, Allowance> _emotes;
};

}  // namespace server
