/*
 * Answers questions about accounts that arrive as JSON: Ask() picks the operation by name and
 * turns its result into a 200 and a thrown Refusal into a 400. Accounts are stored by id, with an
 * index from the lower-case email to that id. Operations change a copy and save it at the end, so
 * a throw before that changes nothing, except that TakeCode() records a wrong try. Passwords are
 * not hashed here: HashOf() throws what it needs, and the question must be put again with the
 * hash, running the operation from its start. Counters by caller limit errors, codes and sign-ups.
 */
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

constexpr std::int64_t codeLives = 60 * minute, codePause = minute / 2;  // clients offer to send another one after that
constexpr std::size_t longestEmail = 254, mostSessions = 20;
constexpr std::size_t mostCodesADay = 50;  // to one account; a stranger who asks in its name uses up his own few only
constexpr int mostCodesOfOne = 10, mostErrors = 5, mostSignUps = 30, mostAttempts = 60;

// Thrown from anywhere within an operation; Ask() writes both fields into the answer.
struct Refusal {
  std::string type, message;
};

// Used for the index and for the error counters alike, so another letter case neither opens a
// second account nor gives new tries.
std::string KeyOf(std::string_view email) { return base::Lower(email); }
// The account keeps only this digest; the refresh token itself is known to the client alone.
std::string KeptOf(std::string_view refreshToken) { return base::Base64(Sha256(refreshToken)); }

void CheckEmail(std::string_view email) {
  std::size_t at = email.find('@');
  // The search for a dot starts two places after the '@', so the domain has at least one character
  // before it: with the '@' at index 1, a dot at 2 does not count, one at 3 does. Spaces and
  // anything outside printable ASCII are refused.
  bool isOne = at != 0 && at != email.npos && at == email.rfind('@') && email.find('.', at + 2) != email.npos &&
               !email.ends_with('.') && email.size() <= longestEmail &&
               std::ranges::all_of(email, [](unsigned char c) { return c > ' ' && c < 127; });
  if (!isOne) throw Refusal{"InvalidParameterException", "Invalid email address format."};
}

void CheckPassword(std::string_view password) {
  auto refuse = [](const char* why) {
    throw Refusal{"InvalidPasswordException", std::string("Password did not conform with policy: Password ") + why};
  };
  // The bytes are taken as unsigned, because the character functions are undefined for negative
  // values.
  auto has = [password](auto isOne) {
    return std::ranges::any_of(password, [isOne](unsigned char c) { return isOne(c) != 0; });
  };
  // The minimum counts UTF-16 units, the maximum below counts bytes: an accented letter can be one
  // in the first and two in the second.
  if (base::Utf16Length(password) < 8) refuse("not long enough");
  if (password.size() > 256) refuse("too long");
  if (!has([](int c) { return std::isupper(c); })) refuse("must have uppercase characters");
  if (!has([](int c) { return std::islower(c); })) refuse("must have lowercase characters");
  if (!has([](int c) { return std::isdigit(c); })) refuse("must have numeric characters");
  // Each byte of a character outside ASCII counts as a symbol.
  if (!has([](int c) { return c > 127 || std::ispunct(c); })) refuse("must have symbol characters");
}

[[noreturn]] void RefuseMore() {
  throw Refusal{"LimitExceededException", "Attempt limit exceeded, please try after some time."};
}

// The one attribute that accounts have.
std::string EmailIn(const Json& attributes) {
  for (const Json& attribute : attributes.Items())
    if (attribute["Name"].Text() == "email") return std::string(attribute["Value"].Text());
  // An empty result needs no test by the caller that passes it to CheckEmail(), which refuses it
  // for want of an '@'.
  return {};
}

struct Secret {
  std::string key;
  FIELDS(Secret, key)
};

// Makes the key at the first start and reuses it afterwards, so that tokens and codes survive a
// restart. Replacing the stored key makes all of them invalid at once.
std::string KeyFrom(Store& store) {
  auto secret = store.Load<Secret>("secret", "tokens");
  if (!secret) store.Save("secret", "tokens", secret.emplace(base::Base64(RandomBytes(32))));
  return secret->key;
}

}  // namespace

// The tokens are built from the key member, which must therefore be declared before them in the
// class.
UserPool::UserPool(Store& store, Clock& clock, Options options)
    : _store(store), _clock(clock), _options(std::move(options)), _key(KeyFrom(store)), _tokens(_key) {}

UserPool::Answer UserPool::Ask(const PoolQuestion& question) {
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
  // The helpers read caller, salt and hashes through this pointer. It is good only while this call
  // lasts, so they must not run outside of it.
  _question = &question;
  // A HashWanted is deliberately not caught: it passes to the caller, who computes the hash and
  // asks again.
  try {
    auto found = operations.find(question.operation);
    if (found == operations.end()) throw Refusal{"UnknownOperationException", "Unknown operation"};
    auto ask = Json::Parse(question.body);
    if (!ask || !ask->IsObject()) throw Refusal{"SerializationException", "The request is no JSON object"};
    return {200, (this->*found->second)(*ask).Write()};
  } catch (const Refusal& refusal) {
    return {400, Json::Object({{"__type", refusal.type}, {"message", refusal.message}}).Write()};
  }
}

std::optional<Claims> UserPool::ReadIdToken(std::string_view token) const {
  auto claims = _tokens.Read(token, "id", _clock.Now());
  // A valid token is not enough, its account must still exist.
  return claims && _store.Load<Account>("account", claims->sub) ? claims : std::nullopt;
}

std::string UserPool::SignedId(std::string_view token) const {
  // With the time set to 0, a token that has run out still passes, while signature and use are
  // checked as usual. The id is empty if they do not fit.
  return _tokens.Read(token, "id", 0).value_or(Claims()).sub;
}

bool UserPool::IsGuest(const Claims& claims) const {
  // The '@' is part of the comparison, so a longer domain that merely ends alike makes no guest.
  return KeyOf(claims.email).ends_with("@" + KeyOf(_options.guestDomain));
}

// --- the operations ---------------------------------------------------------------------------------

Json UserPool::SignUp(const Json& ask) {
  Account account{.sub = base::NewUuid(), .email = std::string(ask["Username"].Text())};
  CheckEmail(account.email);
  if (FindByEmail(account.email))
    throw Refusal{"UsernameExistsException", "An account with the given email already exists."};
  CheckPassword(ask["Password"].Text());
  CheckCrowd(_signUps, mostSignUps);
  // The first pass ends here with a HashWanted, before a code is mailed or anything is saved. The
  // id made above is then thrown away and the next pass makes another.
  SetPassword(account, ask["Password"].Text());
  account.isConfirmed = IsGuest({.email = account.email});
  if (!account.isConfirmed) SendCode(account, account.signUpCode, account.email);
  // Must follow SendCode(), which writes the code and the time of sending into the account.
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
  SendCode(account, account.signUpCode, account.email);
  Save(account);
  return Json::Object();
}

Json UserPool::InitiateAuth(const Json& ask) {
  const Json& parameters = ask["AuthParameters"];
  if (ask["AuthFlow"].Text() == "REFRESH_TOKEN_AUTH") return Refresh(std::string(parameters["REFRESH_TOKEN"].Text()));
  if (ask["AuthFlow"].Text() != "USER_PASSWORD_AUTH")
    throw Refusal{"InvalidParameterException", "Initiate Auth method not supported."};
  std::string email(parameters["USERNAME"].Text());
  // Tested before the address becomes a key of the error counters, which would otherwise store
  // text of any length.
  if (email.size() > longestEmail) throw Refusal{"InvalidParameterException", "Invalid email address format."};
  CheckPatience(email);
  auto account = FindByEmail(email);
  // Unknown addresses count as errors like wrong passwords do. Err() always throws, so the account
  // is there below.
  if (!account) Err(email, "NotAuthorizedException", "Incorrect username or password.");
  return SignIn(std::move(*account), std::string(parameters["PASSWORD"].Text()));
}

Json UserPool::ForgotPassword(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  SendCode(account, account.passwordCode, account.email);
  Save(account);
  return Json::Object();
}

Json UserPool::ConfirmForgotPassword(const Json& ask) {
  Account account = RequireByEmail(ask["Username"]);
  // Comes before the code is taken, so a password that is too weak does not cost the user the
  // code.
  CheckPassword(ask["Password"].Text());
  TakeCode(account, account.passwordCode, ask["ConfirmationCode"]);
  // May throw for the hash after the code was taken. That happened only in the local copy, so the
  // same code still works when the question is put again.
  SetPassword(account, ask["Password"].Text());
  // Ends every session that would renew itself; access tokens already given out stay good until
  // they expire.
  account.refreshTokens.clear();
  account.isConfirmed = true;  // the code came by the same way
  Save(account);
  return Json::Object();
}

Json UserPool::ChangePassword(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  CheckPatience(account.email);
  // Up to two hashes are needed, the old password's here and the new one's in SetPassword(), and
  // each is asked for by its own throw.
  if (!account.password.Fits(ask["PreviousPassword"].Text(), std::bind_front(&UserPool::HashOf, this)))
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
  // A code sent to an earlier address must not confirm this one, so it is dropped when the address
  // changes.
  if (std::exchange(account.newEmail, email) != email) account.emailCode = {};
  SendCode(account, account.emailCode, email);
  Save(account);
  return Json::Object();
}

Json UserPool::GetUserAttributeVerificationCode(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  if (account.newEmail.empty()) throw Refusal{"InvalidParameterException", "User has no attribute to verify."};
  SendCode(account, account.emailCode, account.newEmail);
  Save(account);
  return Json::Object();
}

Json UserPool::VerifyUserAttribute(const Json& ask) {
  Account account = RequireByAccessToken(ask["AccessToken"]);
  TakeCode(account, account.emailCode, ask["Code"]);
  // Asked again, since somebody else may have taken the address after the code was sent.
  if (auto owner = FindByEmail(account.newEmail); owner && owner->sub != account.sub)
    throw Refusal{"AliasExistsException", "An account with the email already exists."};
  // Removed before Save() writes the new entry: if the addresses differ only in letter case they
  // share a key, and the other order would leave the account without one.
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
  // Adds the entry for the current address but removes none; whoever changes the address has to do
  // that first.
  _store.Save("email", KeyOf(account.email), account.sub);
}

Json UserPool::SignIn(Account account, const std::string& password) {
  if (!account.password.Fits(password, std::bind_front(&UserPool::HashOf, this)))
    Err(account.email, "NotAuthorizedException", "Incorrect username or password.");
  // Comes after the password, so only someone who knows it learns that the account is unconfirmed.
  if (!account.isConfirmed) throw Refusal{"UserNotConfirmedException", "User is not confirmed."};
  // The id in front lets Refresh() find the account without an index of tokens.
  std::string refreshToken = account.sub + "." + base::Base64Url(RandomBytes(32));
  account.refreshTokens.push_back(KeptOf(refreshToken));
  // The oldest session gives way: the 21st sign-in ends the first one.
  if (account.refreshTokens.size() > mostSessions) account.refreshTokens.erase(account.refreshTokens.begin());
  Save(account);
  Json tokens = TokensOf(account);
  tokens.Set("RefreshToken", refreshToken);
  return Json::Object({{"AuthenticationResult", std::move(tokens)}});
}

Json UserPool::Refresh(const std::string& refreshToken) {
  auto account = _store.Load<Account>("account", refreshToken.substr(0, refreshToken.find('.')));
  // The refresh token is not exchanged for a new one; it works until it is pushed out or the list
  // is cleared.
  if (!account || std::ranges::find(account->refreshTokens, KeptOf(refreshToken)) == account->refreshTokens.end())
    throw Refusal{"NotAuthorizedException", "Invalid Refresh Token"};
  return Json::Object({{"AuthenticationResult", TokensOf(*account)}});
}

Json UserPool::TokensOf(const Account& account) const {
  Claims claims{account.sub, account.email, _clock.Now() / 1000 + tokenSeconds, "id", base::NewUuid()};
  std::string idToken = _tokens.Write(claims);
  // Both tokens share id, expiry and the other claims; only the use differs, and it keeps one from
  // passing for the other.
  claims.token_use = "access";
  return Json::Object({{"IdToken", idToken}, {"AccessToken", _tokens.Write(claims)}});
}

void UserPool::SetPassword(Account& account, std::string_view password) {
  CheckPassword(password);
  // The salt comes with the question and is not made here: a new one at each pass would give
  // another key, and the hash would never be found.
  account.password =
      PasswordHash::Of(password, _options.passwordRounds, _question->newSalt, std::bind_front(&UserPool::HashOf, this));
}

std::string UserPool::HashOf(std::string_view password, std::string_view salt, int rounds) {
  HashWanted wanted{std::string(password), std::string(salt), rounds};
  // Looks among the hashes that came with the question; if this one is missing, the attempt is
  // counted and the wish is thrown.
  auto known = _question->hashes.find(wanted.Key());
  if (known != _question->hashes.end()) return known->second;
  CheckCrowd(_attempts, mostAttempts);
  throw wanted;
}

// Who asks again at once has a code under way already.
void UserPool::SendCode(Account& account, SentCode& code, const std::string& email) {
  std::int64_t now = _clock.Now();
  // Returns without an error, and the caller goes on as if a code had been sent. A code worn out
  // by wrong tries does not hold back a new one.
  if (MayTry(code) && now < code.sentAt + codePause) return;
  // Forgets what is a full day old, so the list holds just what the daily limit counts.
  std::erase_if(account.codesSentAt, [now](std::int64_t moment) { return moment + day <= now; });
  std::string asker = _question->caller + " " + account.sub;
  if (_codes.Count(asker, now) >= mostCodesOfOne || account.codesSentAt.size() >= mostCodesADay) RefuseMore();
  _codes.Add(asker, now);
  account.codesSentAt.push_back(now);

  std::uint64_t number = 0;
  // Without the cast, a negative byte would be extended by its sign and set all the higher bits.
  for (char byte : RandomBytes(sizeof number)) number = number << 8 | static_cast<unsigned char>(byte);
  // Leading zeros are kept: 42 becomes 000042.
  std::string digits = base::FormatNumber(static_cast<double>(number % 1'000'000), "D6");
  // Only a signature of the digits is stored. A million possible codes are quickly tried against a
  // plain digest, but not without the key. The former code stops working here.
  code = {base::Base64(Sign(digits, _key)), now + codeLives, now};
  if (mail) mail(email, digits);
}

void UserPool::TakeCode(Account& account, SentCode& code, const Json& given) {
  CheckPatience(account.email);
  if (!MayTry(code)) throw Refusal{"ExpiredCodeException", "Invalid code provided, please request a code again."};
  if (!IsSame(code.signature, base::Base64(Sign(given.Text(), _key)))) {
    ++code.errors;
    _wrongCodes.Add(_question->caller + " " + code.signature, _clock.Now());
    // Saved before Err() throws, or the count of wrong tries would be lost.
    Save(account);
    Err(account.email, "CodeMismatchException", "Invalid verification code provided, please try again.");
  }
  // A code works once, but only if the caller saves the account afterwards.
  code = {};
}

bool UserPool::MayTry(const SentCode& code) {
  std::int64_t now = _clock.Now();
  // Besides the code's own limits, each caller has five wrong tries. They are counted by
  // signature, so a code with other digits starts afresh.
  return code.IsGood(now) && _wrongCodes.Count(_question->caller + " " + code.signature, now) < mostErrors;
}

void UserPool::CheckPatience(const std::string& email) {
  // Counted by caller and address together, so errors made elsewhere do not lock out the owner.
  // After five errors the next try is refused, even with the right password.
  if (_errors.Count(_question->caller + " " + KeyOf(email), _clock.Now()) >= mostErrors) RefuseMore();
}

void UserPool::Err(const std::string& email, std::string type, std::string message) {
  _errors.Add(_question->caller + " " + KeyOf(email), _clock.Now());
  throw Refusal{std::move(type), std::move(message)};
}

// A question that is put again with its hashes counts once.
void UserPool::CheckCrowd(Recent& deeds, int most) {
  if (_options.trustsCallers || !_question->hashes.empty()) return;
  // Compared before it is added, so a refused deed is not counted.
  if (deeds.Count(_question->caller, _clock.Now()) >= most) RefuseMore();
  deeds.Add(_question->caller, _clock.Now());
}

}  // namespace server
