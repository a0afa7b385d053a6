#pragma once
// Accounts: who may sign in, and with what. Speaks as the hosted service does, to the word.

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/json.h"
#include "server/pool/crypto.h"
#include "server/pool/tokens.h"

namespace server {

class Clock;
class Store;

// A code that was sent to prove an address.
struct SentCode {
  std::string signature;  // of the code
  std::int64_t until = 0;
  FIELDS(SentCode, signature, until)
};

struct Account {
  std::string sub;
  std::string email;
  std::string newEmail;  // takes the other one's place when its code has come back
  bool isConfirmed = false;
  PasswordHash password;
  SentCode signUpCode, passwordCode, emailCode;
  std::vector<std::string> refreshTokens;  // hashes
  FIELDS(Account, sub, email, newEmail, isConfirmed, password, signUpCode, passwordCode, emailCode, refreshTokens)
};

class UserPool {
 public:
  struct Options {
    std::string guestDomain;  // accounts of these addresses need no code
    int passwordRounds;
  };
  UserPool(Store& store, Clock& clock, Options options);

  struct Answer {
    int status = 200;
    std::string body;
  };
  Answer Ask(std::string_view operation, std::string_view body);

  std::optional<Claims> ReadIdToken(std::string_view token) const;  // of an account that still exists
  bool IsGuest(const Claims& claims) const;

  std::function<void(const std::string& email, const std::string& code)> mail;  // delivers codes
  int tokenSeconds = 3600;

 private:
  using Json = base::Json;
  Json SignUp(const Json& ask);
  Json ConfirmSignUp(const Json& ask);
  Json ResendConfirmationCode(const Json& ask);
  Json InitiateAuth(const Json& ask);
  Json ForgotPassword(const Json& ask);
  Json ConfirmForgotPassword(const Json& ask);
  Json ChangePassword(const Json& ask);
  Json UpdateUserAttributes(const Json& ask);
  Json GetUserAttributeVerificationCode(const Json& ask);
  Json VerifyUserAttribute(const Json& ask);

  std::optional<Account> FindByEmail(std::string_view email) const;
  Account RequireByEmail(const Json& email) const;
  Account RequireByAccessToken(const Json& token) const;
  void Save(const Account& account) const;

  Json SignIn(Account account, const std::string& password);
  Json Refresh(const std::string& refreshToken);
  Json TokensOf(const Account& account) const;
  void SetPassword(Account& account, std::string_view password) const;

  void SendCode(SentCode& code, const std::string& email);
  void TakeCode(const Account& account, SentCode& code, const Json& given);
  // Who errs too often has to wait.
  void CheckPatience(const std::string& email);
  [[noreturn]] void Err(const std::string& email, std::string type, std::string message);

  Store& _store;
  Clock& _clock;
  Options _options;
  std::string _key;
  Tokens _tokens;
  std::map<std::string, std::vector<std::int64_t>> _errors;  // their moments, by address
};

}  // namespace server
