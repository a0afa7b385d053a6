/*
 * Turns the awaited refresh of the session into the callback that the connection expects.
 */
#include "account/connection_sign_in.h"

namespace account {
namespace {

engine::Task<> RefreshAndTell(net::SignIn::Refreshed refreshed) {
  Failure error = co_await CognitoAuthService::RefreshSessionAsync();
  // Success is told by an empty text.
  refreshed(error ? net::Text(error->text) : net::Text());
}

}  // namespace

void ConnectionSignIn::RefreshSession(Refreshed refreshed) { RefreshAndTell(std::move(refreshed)); }

}  // namespace account
