#include "server/pool/user_pool.h"

#include <ranges>

#include "base/encoding.h"
#include "base/random.h"
#include "base/text.h"
#include "server/clock.h"
#include "server/store.h"

namespace server {
namespace {

using base::Json;

constexpr std::int64_t codeLives = 60 * 60'000, errorsCount = 60'000;
constexpr std::size_t mostErrors = 5, mostSessions = 20;

struct Refusal {
  std::string type, message;
};

std::string KeyOf(std::string_view email) { return base::Lower(email); }
std::string HashOf(std::string_view refreshToken) { return base::Base64(Sha256(refreshToken)); }

void CheckEmail(std::string_view email) {
  std::size_t at = email.find('@');
  bool isOne = at != 0 && at != email.npos && at == email.rfind('@') && email.find('.', at + 2) != email.npos &&
               !email.ends_with('.') && email.size() <= 254 &&
               std::ranges::all_of(email, [](unsigned char c) { return c > ' ' && c < 127; });
  if (!isOne) throw Refusal{"InvalidParameterException", "Invalid email address format."};
}

void CheckPassword(std::string_view password) {
  auto refuse = [](const char* why) {
    throw Refusal{"InvalidPasswordException", std::string("Password did not conform with policy: Password ") + why};
  };
  auto has = [password](auto isOne) {
    return std::ranges::any_of(password, [isOne](unsigned char c) { return isOne(c) != 0; });
  };
  if (base::Utf16Length(password) < 8) refuse("not long enough");
  if (password.size() > 256) refuse("too long");
  if (!has([](int c) { return std::isupper(c); })) refuse("must have uppercase characters");
  if (!has([](int c) { return std::islower(c); })) refuse("must have lowercase characters");
  if (!has([](int c) { return std::isdigit(c); })) refuse("must have numeric characters");
  if (!has([](int c) { return c > 127 || std::ispunct(c); })) refuse("must have symbol characters");
}

// The one attribute that accounts have.
std::string EmailIn(const Json& attributes) {
  for (const Json& attribute : attributes.Items())
    if (attribute["Name"].Text() == "email") return std::string(attribute["Value"].Text());
  return {};
}

struct Secret {
  std::string key;
  FIELDS(Secret, key)
};

std::string KeyFrom(Store& store) {
  auto secret = store.Load<Secret>("secret", "tokens");
  if (!secret) store.Save("secret", "tokens", secret.emplace(base::Base64(RandomBytes(32))));
  return secret->key;
}

}  // namespace

UserPool::UserPool(Store& store, Clock& clock, Options options)
    : _store(store), _clock(clock), _options(std::move(options)), _key(KeyFrom(store)), _tokens(_key) {}

UserPool::Answer UserPool::Ask(std::string_view operation, std::string_view body) {
  static const std::map<std::string_view, Json (UserPool::*)(const Json&)> operations = {
      {"SignUp", &UserPool::SignUp},
      {"ConfirmSignUp", &UserPool::ConfirmSignUp},
      {"ResendConfirmationCode", &UserPool::ResendConfirmationCode},
      {"InitiateAuth", &UserPool::InitiateAuth},
      {"ForgotPassword", &UserPool::ForgotPassword},
      {"ConfirmForgotPassword", &UserPool::ConfirmForgotPassword},
      {"ChangePassword", &UserPool::ChangePassword},
      {"UpdateUserAttributes", &UserPool::UpdateUserAttributes},
      {"GetUserAttributeVerificationCode", &UserPool::GetUserAttributeVerificationCode},
      {"VerifyUserAttribute", &UserPool::VerifyUserAttribute},
  };
  try {
    auto found = operations.find(operation);
    if (found == operations.end()) throw Refusal{"UnknownOperationException", "Unknown operation"};
    auto ask = Json::Parse(body);
    if (!ask || !ask->IsObject()) throw Refusal{"SerializationException", "The request is no JSON object"};
    return {200, (this->*found->second)(*ask).Write()};
  } catch (const Refusal& refusal) {
    return {400, Json::Object({{"__type", refusal.type}, {"message", refusal.message}}).Write()};
  }
}

std::optional<Claims> UserPool::ReadIdToken(std::string_view token) const {
  auto claims = _tokens.Read(token, "id", _clock.Now());
  return claims && _store.Load<Account>("account", claims->sub) ? claims : std::nullopt;
}

bool UserPool::IsGuest(const Claims& claims) const {
  return KeyOf(claims.email).ends_with("@" + KeyOf(_options.guestDomain));
}

// --- the operations ---------------------------------------------------------------------------------

Json UserPool::SignUp(const Json& ask) {
  Account account{.sub = base::NewUuid(), .email = std::string(ask["Username"].Text())};
  CheckEmail(account.email);
  if (FindByEmail(account.email))
    throw Refusal{"UsernameExistsException", "An account with the given email already exists."};
  SetPassword(account, ask["Password"].Text());
  account.isConfirmed = IsGuest({.email = account.email});
  if (!account.isConfirmed) SendCode(account.signUpCode, account.email);
  Save(account);
  return Json::Object({{"UserConfirmed", account.isConfirmed}, {"UserSub", account.sub}});
}

Json UserPool::ConfirmSignUp(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  if (account.isConfirmed)
    throw Refusal{"NotAuthorizedException", "User cannot be confirmed. Current status is CONFIRMED"};
  TakeCode(account, account.signUpCode, ask["ConfirmationCode"]);
  account.isConfirmed = true;
  Save(account);
  return Json::Object();
}

Json UserPool::ResendConfirmationCode(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  if (account.isConfirmed) throw Refusal{"InvalidParameterException", "User is already confirmed."};
  SendCode(account.signUpCode, account.email);
  Save(account);
  return Json::Object();
}

Json UserPool::InitiateAuth(const Json& ask) {
  const Json& parameters = ask["AuthParameters"];
  if (ask["AuthFlow"].Text() == "REFRESH_TOKEN_AUTH") return Refresh(std::string(parameters["REFRESH_TOKEN"].Text()));
  if (ask["AuthFlow"].Text() != "USER_PASSWORD_AUTH")
    throw Refusal{"InvalidParameterException", "Initiate Auth method not supported."};
  std::string email(parameters["USERNAME"].Text());
  CheckPatience(email);
  auto account = FindByEmail(email);
  if (!account) Err(email, "NotAuthorizedException", "Incorrect username or password.");
  return SignIn(std::move(*account), std::string(parameters["PASSWORD"].Text()));
}

Json UserPool::ForgotPassword(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  SendCode(account.passwordCode, account.email);
  Save(account);
  return Json::Object();
}

Json UserPool::ConfirmForgotPassword(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  CheckPassword(ask["Password"].Text());
  TakeCode(account, account.passwordCode, ask["ConfirmationCode"]);
  SetPassword(account, ask["Password"].Text());
  account.refreshTokens.clear();
  account.isConfirmed = true;  // the code came by the same way
  Save(account);
  return Json::Object();
}

Json UserPool::ChangePassword(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  CheckPatience(account.email);
  if (!account.password.Fits(ask["PreviousPassword"].Text()))
    Err(account.email, "NotAuthorizedException", "Incorrect username or password.");
  SetPassword(account, ask["ProposedPassword"].Text());
  Save(account);
  return Json::Object();
}

Json UserPool::UpdateUserAttributes(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  std::string email = EmailIn(ask["UserAttributes"]);
  CheckEmail(email);
  if (auto owner = FindByEmail(email); owner && owner->sub != account.sub)
    throw Refusal{"AliasExistsException", "An account with the email already exists."};
  account.newEmail = email;
  SendCode(account.emailCode, email);
  Save(account);
  return Json::Object();
}

Json UserPool::GetUserAttributeVerificationCode(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  if (account.newEmail.empty()) throw Refusal{"InvalidParameterException", "User has no attribute to verify."};
  SendCode(account.emailCode, account.newEmail);
  Save(account);
  return Json::Object();
}

Json UserPool::VerifyUserAttribute(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  TakeCode(account, account.emailCode, ask["Code"]);
  if (auto owner = FindByEmail(account.newEmail); owner && owner->sub != account.sub)
    throw Refusal{"AliasExistsException", "An account with the email already exists."};
  _store.Remove("email", KeyOf(account.email));
  account.email = std::exchange(account.newEmail, {});
  Save(account);
  return Json::Object();
}

// --- what they share --------------------------------------------------------------------------------

std::optional<Account> UserPool::FindByEmail(std::string_view email) const {
  auto owner = _store.Load<std::string>("email", KeyOf(email));
  return owner ? _store.Load<Account>("account", *owner) : std::nullopt;
}

Account UserPool::RequireByEmail(const Json& email) const {
  auto account = FindByEmail(email.Text());
  if (!account) throw Refusal{"UserNotFoundException", "User does not exist."};
  return *account;
}

Account UserPool::RequireByAccessToken(const Json& token) const {
  auto claims = _tokens.Read(token.Text(), "access", _clock.Now());
  auto account = claims ? _store.Load<Account>("account", claims->sub) : std::nullopt;
  if (!account) throw Refusal{"NotAuthorizedException", "Invalid Access Token"};
  return *account;
}

void UserPool::Save(const Account& account) const {
  _store.Save("account", account.sub, account);
  _store.Save("email", KeyOf(account.email), account.sub);
}

Json UserPool::SignIn(Account account, const std::string& password) {
  if (!account.password.Fits(password))
    Err(account.email, "NotAuthorizedException", "Incorrect username or password.");
  if (!account.isConfirmed) throw Refusal{"UserNotConfirmedException", "User is not confirmed."};
  std::string refreshToken = account.sub + "." + base::Base64Url(RandomBytes(32));
  account.refreshTokens.push_back(HashOf(refreshToken));
  if (account.refreshTokens.size() > mostSessions) account.refreshTokens.erase(account.refreshTokens.begin());
  Save(account);
  Json tokens = TokensOf(account);
  tokens.Set("RefreshToken", refreshToken);
  return Json::Object({{"AuthenticationResult", std::move(tokens)}});
}

Json UserPool::Refresh(const std::string& refreshToken) {
  auto account = _store.Load<Account>("account", refreshToken.substr(0, refreshToken.find('.')));
  if (!account || std::ranges::find(account->refreshTokens, HashOf(refreshToken)) == account->refreshTokens.end())
    throw Refusal{"NotAuthorizedException", "Invalid Refresh Token"};
  return Json::Object({{"AuthenticationResult", TokensOf(*account)}});
}

Json UserPool::TokensOf(const Account& account) const {
  Claims claims{account.sub, account.email, _clock.Now() / 1000 + tokenSeconds, "id", base::NewUuid()};
  std::string idToken = _tokens.Write(claims);
  claims.token_use = "access";
  return Json::Object({{"IdToken", idToken}, {"AccessToken", _tokens.Write(claims)}});
}

void UserPool::SetPassword(Account& account, std::string_view password) const {
  CheckPassword(password);
  account.password = PasswordHash::Of(password, _options.passwordRounds);
}

void UserPool::SendCode(SentCode& code, const std::string& email) {
  std::uint64_t number = 0;
  for (char byte : RandomBytes(sizeof number)) number = number << 8 | static_cast<unsigned char>(byte);
  std::string digits = base::FormatNumber(static_cast<double>(number % 1'000'000), "D6");
  code = {base::Base64(Sign(digits, _key)), _clock.Now() + codeLives};
  if (mail) mail(email, digits);
}

void UserPool::TakeCode(const Account& account, SentCode& code, const Json& given) {
  CheckPatience(account.email);
  if (code.until <= _clock.Now())
    throw Refusal{"ExpiredCodeException", "Invalid code provided, please request a code again."};
  if (!IsSame(code.signature, base::Base64(Sign(given.Text(), _key))))
    Err(account.email, "CodeMismatchException", "Invalid verification code provided, please try again.");
  code = {};
}

void UserPool::CheckPatience(const std::string& email) {
  auto& errors = _errors[KeyOf(email)];
  std::erase_if(errors, [now = _clock.Now()](std::int64_t moment) { return moment + errorsCount <= now; });
  if (errors.size() >= mostErrors)
    throw Refusal{"LimitExceededException", "Attempt limit exceeded, please try after some time."};
  if (errors.empty()) _errors.erase(KeyOf(email));
}

void UserPool::Err(const std::string& email, std::string type, std::string message) {
  _errors[KeyOf(email)].push_back(_clock.Now());
  throw Refusal{std::move(type), std::move(message)};
}

}  // namespace server
