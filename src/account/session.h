#pragma once
// Who is signed in: the tokens, how they are got and renewed, and how they last from one run to the next.

#include "account/auth_error.h"
#include "base/json.h"

namespace account {

class CredentialStore;
class PoolClient;

class Session {
 public:
  struct Values {
    std::string IdToken, AccessToken, RefreshToken;
    std::string UserId, Email;  // of the last identity token that was parsed
    std::string Username;
    bool HasEnded = false;  // the pool no longer renews it, whatever the tokens say
  };

  Session(PoolClient& pool, CredentialStore& store) : _pool(pool), _store(store) {}
  const Values& Held() const { return _held; }

  Attempt SignIn(std::string email, std::string password);
  Attempt Refresh();
  Attempt EnsureFreshTokens();
  void SignOut();
  void SetUsername(const std::string& name);

  enum class Stored { Nothing, Stale, Fresh };
  Stored Load();

 private:
  struct Tokens;
  engine::Task<Tokens> InitiateAuth(std::string flow, base::Json parameters);
  void SetTokens(const Tokens& tokens);
  void ParseIdToken();

  PoolClient& _pool;
  CredentialStore& _store;
  Values _held;
};

}  // namespace account
