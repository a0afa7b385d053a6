#pragma once
// Gives players a past to look at: duels that simple minds play for them by the real rules, dated over the last weeks.
// They count for careers and ratings and have replays, but bring neither gold nor experience.

#include "base/random.h"
#include "server/desk_parts.h"
#include "server/match/duel.h"

namespace server {

class Careers;

class MadeUpPast {
 public:
  struct Parts : DeskParts {
    Careers& careers;
  };
  explicit MadeUpPast(const Parts& parts) : _parts(parts) {}

  // Against each of the rivals in turn; an empty id is a bot.
  void Play(const UserId& playerId, int duels, const std::vector<UserId>& rivalIds);

 private:
  Duel SetUp(const UserId& playerId, const UserId& rivalId);
  std::vector<std::string> PickChampions(const User& player, const std::vector<std::string>& taken);
  void PlayOut(Duel& duel);
  void Rate(const Duel& duel, const UserId& winnerId);

  Parts _parts;
};

}  // namespace server
