#pragma once
// The champions that the server keeps out of sight, and those of them that a user may play all the same. Every screen
// that lists champions asks here. Kept across restarts.

#include "base/containers.h"
#include "base/event.h"
#include "base/storage.h"
#include "net/wire/absent.h"

namespace net {

class SignIn;

class ChampionAccess {
 public:
  ChampionAccess(base::Storage& settings, const SignIn& signIn) : _settings(settings), _signIn(signIn) {}

  bool IsHidden(std::string_view pawnId);  // in any letter case
  bool IsVisible(std::string_view pawnId) { return !IsHidden(pawnId); }
  bool CanPlay(std::string_view pawnId);
  bool IsHiddenInCollection(std::string_view pawnId) { return IsHidden(pawnId) && !CanPlay(pawnId); }

  void Apply(const std::string& userId, const std::vector<std::string>& hidden,
             const std::vector<std::string>& allowed);
  void ApplyHidden(const std::vector<std::string>& ids);

  base::Event<> Changed;

 private:
  using Ids = base::OrderedSet<>;
  Ids& Hidden();
  void LoadAllowedFor(const std::string& userId);
  void Store(std::string_view key, const Ids& ids);

  base::Storage& _settings;
  const SignIn& _signIn;
  std::optional<Ids> _hidden;  // read on first use
  Ids _allowed;
  std::string _allowedOwner;
};

}  // namespace net
