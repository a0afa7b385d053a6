/*
 * Reads and writes players in the store: the account, a small card beside it, the medals, and an
 * index from lower-case name to id. Save() keeps card and account in step, and Rename() looks
 * after the index. Events are raised after the writes, so a listener that reads the store finds
 * the new state.
 */
#include "server/players/users.h"

#include "base/text.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view cardKind = "player card", medalsKind = "medals";

}  // namespace

std::string Profile::SkinOf(std::string_view championId) const {
  auto found = std::ranges::find(selectedChampions, championId);
  std::size_t place = static_cast<std::size_t>(found - selectedChampions.begin());
  // Champion and skin are paired by index; with three champions and two skins, the third champion
  // gets an empty string.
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
  _store.Save(cardKind, user.id, PlayerCard{user.username, user.avatarId, user.borderId, user.nameStyleId});
  saved.Raise(user.id);
}

PlayerCard Users::CardOf(const UserId& id) { return _store.LoadSound<PlayerCard>(cardKind, id).value_or(PlayerCard()); }

Medals Users::MedalsOf(const UserId& id) { return _store.Load<Medals>(medalsKind, id).value_or(Medals()); }

void Users::SaveMedals(const UserId& id, const Medals& medals) {
  _store.Save(medalsKind, id, medals);
  medalsSaved.Raise(id, medals);
}

bool Users::IsFree(std::string_view name, const UserId& forUser) {
  auto owner = FindByName(name);
  // The own name counts as free, so a player may change just its letter case.
  return !owner || *owner == forUser;
}

std::optional<UserId> Users::FindByName(std::string_view name) {
  return _store.Load<UserId>("username", base::Lower(name));
}

void Users::Rename(User& user, const std::string& name) {
  // The old entry goes first: if only the letter case changes, both names share one key, and
  // removing it later would delete the new entry. The account itself is not written here, so the
  // caller has to call Save().
  if (user.Exists()) _store.Remove("username", base::Lower(user.username));
  user.username = name;
  _store.Save("username", base::Lower(name), user.id);
  renamed.Raise(user);
}

}  // namespace server
