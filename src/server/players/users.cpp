#include "server/players/users.h"

#include "base/text.h"
#include "server/store.h"

namespace server {

std::string Profile::SkinOf(std::string_view championId) const {
  auto found = std::ranges::find(selectedChampions, championId);
  std::size_t place = static_cast<std::size_t>(found - selectedChampions.begin());
  return place < selectedChampionSkins.size() ? selectedChampionSkins[place] : "";
}

User Users::Get(const UserId& id) {
  if (auto user = _store.Load<User>("user", id)) return *user;
  User user;
  user.id = id;
  return user;
}

void Users::Save(const User& user) {
  _store.Save("user", user.id, user);
  saved.Raise(user.id);
}

bool Users::IsFree(std::string_view name, const UserId& forUser) {
  auto owner = FindByName(name);
  return !owner || *owner == forUser;
}

std::optional<UserId> Users::FindByName(std::string_view name) {
  return _store.Load<UserId>("username", base::Lower(name));
}

void Users::Rename(User& user, const std::string& name) {
  if (user.Exists()) _store.Remove("username", base::Lower(user.username));
  user.username = name;
  _store.Save("username", base::Lower(name), user.id);
  renamed.Raise(user);
}

}  // namespace server
