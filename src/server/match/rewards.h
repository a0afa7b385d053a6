#pragma once
// What a match brings its players: experience, gold, and in ranked ones the rating.

#include "server/match/match.h"

namespace server {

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
  void Pay(const Duel& duel, const Outcome& outcome);

 private:
  void Pay(User user, const Duel& duel, double score, int ratingChange);
  void Tell(const User& user, const net::ServerMessage& message);
  Parts _parts;
};

}  // namespace server
