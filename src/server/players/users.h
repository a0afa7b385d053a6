#pragma once
// All players, in the store.

#include <string_view>

#include "base/event.h"
#include "server/players/user.h"

namespace server {

class Store;

class Users {
 public:
  explicit Users(Store& store) : _store(store) {}

  User Get(const UserId& id);  // a new one for who comes for the first time
  void Save(const User& user);
  PlayerCard CardOf(const UserId& id);  // an empty one for who has no name
  Medals MedalsOf(const UserId& id);
  void SaveMedals(const UserId& id, const Medals& medals);

  // Names are nobody else's, in whatever letter case.
  bool IsFree(std::string_view name, const UserId& forUser = {});
  void Rename(User& user, const std::string& name);  // to a free one
  std::optional<UserId> FindByName(std::string_view name);

  base::Event<const UserId&> saved;
  base::Event<const UserId&, const Medals&> medalsSaved;
  base::Event<const User&> renamed;

 private:
  Store& _store;
};

}  // namespace server
