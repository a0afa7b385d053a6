#pragma once
// A sign-in that somebody else has carried out.

#include "net/hooks.h"

namespace app {

struct HeldTokens : net::SignIn {
  std::string userId, idToken;

  std::string UserId() const override { return userId; }
  std::string IdToken() const override { return idToken; }
  void RefreshSession(Refreshed refreshed) override { refreshed(std::nullopt); }
};

}  // namespace app
