#pragma once
// What a match brings its players: experience, gold, and in ranked ones the rating.

#include "server/match/match.h"
#include "server/quests/quest_book.h"

namespace server {

class DuelSummary;
struct Data;
class Users;

class Rewards {
 public:
  struct Parts {
    Clock& clock;
    Connections& connections;
    Users& users;
    const Data& data;
  };
  explicit Rewards(Parts parts) : _parts(parts) {}
  void Pay(const DuelSummary& summary);
  // The score is 1 for a win, a half for a draw. Deeds count for quests, beside the match itself.
  void Pay(User user, int turns, double score, int ratingChange = 0, Deeds deeds = {});

 private:
  void Tell(const User& user, const net::Letter& letter);
  Parts _parts;
};

}  // namespace server
