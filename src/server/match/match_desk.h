#pragma once
// Answers what players ask for in a match and around it. Lobbies and drafts will have desks of their own.

#include "core/model/server_records.h"
#include "server/desk_parts.h"
#include "server/match/waiting_room.h"
#include "server/recent.h"

namespace server {

struct MatchRequest;

class MatchDesk {
 public:
  struct Parts : DeskParts {
    WaitingRoom& waitingRoom;
    bool isDev;
  };
  explicit MatchDesk(const Parts& parts);

  bool botsEcho = false;  // they answer an emote with the same
  std::function<std::optional<core::MatchRecord>(const UserId&)> lastPlayed;

 private:
  void AnswerDraft();
  void AnswerPlanning();
  void AnswerTurns();
  void AnswerAround();
  // Answers take a match, a seat and the request. They count for the kinds of match that they can be called with.
  template <class Answer>
  void InMatch(std::string_view action, Answer answer);
  template <class Message, class Answer>
  void Planning(std::string_view action, Answer answer);
  template <class Answer>
  bool AtSeat(const UserId& sender, const MatchRequest& ask, const Answer& answer);  // false: he is in no such match
  Matches::Place ReturnToMatch(const UserId& userId);
  void TellTooLate(const UserId& userId, const std::string& gameId) const;
  void Join(const UserId& sender, const Look& look);
  void Emote(const UserId& sender, const MatchRequest& ask);
  void EmoteInDuel(Match& match, const Seat& sender, const MatchRequest& ask);

  Parts _parts;
  std::map<UserId, Allowance> _emotes;
};

}  // namespace server
