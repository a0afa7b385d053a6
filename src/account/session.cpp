/*
 * Gets tokens from the pool and holds them for the run, with a copy in the store for the next one.
 * SignIn and Refresh both go through InitiateAuth and, on success, SetTokens, which also reads the
 * user's id and address from the ID token. Load restores the stored copy without asking the pool,
 * and SignOut clears both. HasEnded marks a refresh token that the pool has rejected.
 */
#include "account/session.h"

#include "account/credential_store.h"
#include "account/jwt.h"
#include "account/pool_client.h"
#include "base/log.h"

namespace account {

using base::Json;

struct Session::Tokens {
  std::string IdToken, AccessToken, RefreshToken;
  // The names are those in the pool's JSON; error is left out, so it isn't read from there.
  FIELDS(Tokens, IdToken, AccessToken, RefreshToken)
  Failure error;  // why there are none
};

namespace {

bool IsRefreshTokenRejected(const AuthError& error) {
  return error.MentionsAnyCase(
      {"NotAuthorized", "Refresh Token has expired", "Invalid Refresh Token", "UserNotFound", "UserNotConfirmed"});
}

}  // namespace

Attempt Session::SignIn(std::string email, std::string password) {
  Json parameters = Json::Object({{"USERNAME", email}, {"PASSWORD", password}});
  Tokens tokens = co_await InitiateAuth("USER_PASSWORD_AUTH", parameters);
  if (!tokens.error) SetTokens(tokens);
  co_return tokens.error;
}

Attempt Session::Refresh() {
  const AuthError signedOut{"No refresh token"};
  // Copied, as _held may change while the answer is awaited.
  std::string refreshToken = _held.RefreshToken;
  if (refreshToken.empty()) co_return signedOut;
  Json parameters = Json::Object({{"REFRESH_TOKEN", refreshToken}});
  Tokens tokens = co_await InitiateAuth("REFRESH_TOKEN_AUTH", parameters);
  // A late answer must not bring back a player who has signed out meanwhile.
  if (_held.RefreshToken != refreshToken) co_return signedOut;
  // Only a rejection ends the session; after an outage the same token may still work.
  _held.HasEnded = tokens.error && IsRefreshTokenRejected(*tokens.error);
  if (tokens.error) co_return tokens.error;
  tokens.RefreshToken = refreshToken;
  SetTokens(tokens);
  co_return Failure();
}

// Asks the pool only if the access token has a minute or less left or can't be read.
Attempt Session::EnsureFreshTokens() { return IsTokenExpired(_held.AccessToken) ? Refresh() : Attempt::Of({}); }

engine::Task<Session::Tokens> Session::InitiateAuth(std::string flow, Json parameters) {
  Json request = Json::Object({{"AuthFlow", flow}, {"ClientId", _pool.ClientId()}, {"AuthParameters", parameters}});
  PoolClient::Answer answer = co_await _pool.PostCognito("InitiateAuth", request.Write());
  Tokens tokens{.error = answer.error};
  if (tokens.error) co_return tokens;
  // Reported if the JSON is sound but holds no usable tokens. An answer without an ID token counts
  // as an outage, not a refusal.
  std::string problem = "no AuthenticationResult";
  if (auto response = Json::Parse(answer.response, &problem))
    if (!base::ReadJson((*response)["AuthenticationResult"], tokens) && !tokens.IdToken.empty()) co_return tokens;
  co_return Tokens{.error = AuthError{.text = "Parse error: " + problem, .isOutage = true}};
}

void Session::SetTokens(const Tokens& tokens) {
  _held.IdToken = tokens.IdToken;
  _held.AccessToken = tokens.AccessToken;
  _held.HasEnded = false;
  if (!tokens.RefreshToken.empty()) _held.RefreshToken = tokens.RefreshToken;
  ParseIdToken();
  _store.Set(keys::idToken, _held.IdToken);
  _store.Set(keys::accessToken, _held.AccessToken);
  if (!_held.RefreshToken.empty()) _store.Set(keys::refreshToken, _held.RefreshToken);
}

// Without a token, problem stays empty and nothing is logged. Unreadable claims leave the old id
// and address in place.
void Session::ParseIdToken() {
  std::string problem;
  if (auto claims = ReadClaims(_held.IdToken, &problem)) {
    _held.UserId = claims->sub;
    _held.Email = claims->email;
  }
  if (!problem.empty()) base::LogWarning("Failed to parse JWT: " + problem);
}

Session::Stored Session::Load() {
  if (!_store.Has(keys::refreshToken)) return Stored::Nothing;
  _held.RefreshToken = _store.Get(keys::refreshToken);
  _held.IdToken = _store.Get(keys::idToken);
  _held.AccessToken = _store.Get(keys::accessToken);
  _held.Username = _store.Get(keys::username);
  ParseIdToken();  // also a stale one says whose device this is: he may play on without the pool
  // Loading doesn't reset HasEnded, so an earlier rejection still makes the session stale.
  return _held.HasEnded || IsTokenExpired(_held.IdToken) ? Stored::Stale : Stored::Fresh;
}

void Session::SignOut() {
  // Also clears HasEnded and makes a refresh under way drop its answer. Guest credentials and the
  // last address stay stored.
  _held = {};
  _store.Remove({keys::idToken, keys::accessToken, keys::refreshToken, keys::username});
}

void Session::SetUsername(const std::string& name) {
  _held.Username = name;
  _store.Set(keys::username, name);
}

}  // namespace account
