#pragma once
// Accounts: who may sign in, and with what. Speaks as the hosted service does, to the word.

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/json.h"
#include "server/pool/crypto.h"
#include "server/pool/tokens.h"
#include "server/recent.h"

namespace server {

class Clock;
class Store;

// A code that was sent to prove an address.
struct SentCode {
  std::string signature;  // of the code
  std::int64_t until = 0, sentAt = 0;
  int errors = 0;  // of all callers: a few each void it for them alone, many for everybody
  FIELDS(SentCode, signature, until, sentAt, errors)

  bool IsGood(std::int64_t now) const { return until > now && errors < 50; }
};

struct Account {
  std::string sub;
  std::string email;
  std::string newEmail;  // takes the other one's place when its code has come back
  bool isConfirmed = false;
  PasswordHash password;
  SentCode signUpCode, passwordCode, emailCode;
  std::vector<std::int64_t> codesSentAt;   // on the last day
  std::vector<std::string> refreshTokens;  // hashes
  FIELDS(Account, sub, email, newEmail, isConfirmed, password, signUpCode, passwordCode, emailCode, codesSentAt,
         refreshTokens)
};

struct PoolQuestion {
  std::string operation, body;
  std::string caller;  // his address in the network
  std::string newSalt = RandomBytes(16);      // for a new password
  std::map<std::string, std::string> hashes;  // known so far, by salt and password
};

// Thrown when the answer needs a hash that isn't known yet. Nothing was changed by then, so the question can be put
// again with it.
struct HashWanted {
  std::string password, salt;
  int rounds = 0;

  std::string Key() const { return salt + password; }
};

class UserPool {
 public:
  struct Options {
    std::string guestDomain;  // accounts of these addresses need no code
    int passwordRounds;
    bool trustsCallers;  // developers may sign up whole crowds
  };
  UserPool(Store& store, Clock& clock, Options options);

  struct Answer {
    int status = 200;
    std::string body;
  };
  Answer Ask(const PoolQuestion& question);  // throws `HashWanted`

  std::optional<Claims> ReadIdToken(std::string_view token) const;  // of an account that still exists
  std::string SignedId(std::string_view token) const;  // of whoever it was made for, however old; any thread may ask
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
  void SetPassword(Account& account, std::string_view password);
  std::string HashOf(std::string_view password, std::string_view salt, int rounds);

  void SendCode(Account& account, SentCode& code, const std::string& email);
  void TakeCode(Account& account, SentCode& code, const Json& given);
  bool MayTry(const SentCode& code);  // whether it is still worth anything to who asks now
  // Who errs too often has to wait; nobody else does.
  void CheckPatience(const std::string& email);
  [[noreturn]] void Err(const std::string& email, std::string type, std::string message);
  void CheckCrowd(Recent& deeds, int most);

  Store& _store;
  Clock& _clock;
  Options _options;
  std::string _key;
  Tokens _tokens;
  const PoolQuestion* _question = nullptr;  // the one that is being answered
  Recent _errors{60'000};                   // by caller and address
  Recent _wrongCodes{60 * 60'000};          // by caller and code
  Recent _codes{24 * 60 * 60'000};          // that were sent, by caller and account
  Recent _signUps{600'000}, _attempts{60'000};  // by caller
};

}  // namespace server
