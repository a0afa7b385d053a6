#pragma once
// Matches of one kind, by their ids and by who has played in them. However many others there are, finding one's own
// takes no longer.

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "server/players/user.h"

namespace server {

template <class Kind>
class MatchesByPlayer {
 public:
  Kind& Add(std::unique_ptr<Kind> match, std::vector<UserId> players) {
    for (const UserId& player : players) _byPlayer[player].push_back(match.get());
    std::string id = match->Id();
    return *(_byId[id] = {std::move(match), std::move(players)}).match;
  }
  void Remove(const std::string& id) {
    auto entry = _byId.extract(id);
    if (!entry) return;
    for (const UserId& player : entry.mapped().players) {
      std::vector<Kind*>& own = _byPlayer.at(player);
      std::erase(own, entry.mapped().match.get());
      if (own.empty()) _byPlayer.erase(player);
    }
  }
  Kind* Find(const std::string& id) const {
    auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second.match.get();
  }
  const std::vector<Kind*>& Of(const UserId& player) const {
    static const std::vector<Kind*> none;
    auto found = _byPlayer.find(player);
    return found == _byPlayer.end() ? none : found->second;
  }

 private:
  struct Entry {
    std::unique_ptr<Kind> match;
    std::vector<UserId> players;  // some leave their seat before the end
  };
  std::map<std::string, Entry> _byId;
  std::map<UserId, std::vector<Kind*>> _byPlayer;
};

}  // namespace server
