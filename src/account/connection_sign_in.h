#pragma once
// The account service as the connection to the server sees it.

#include "account/cognito_auth_service.h"
#include "net/hooks.h"

namespace account {

class ConnectionSignIn : public net::SignIn {
 public:
  std::string UserId() const override { return CognitoAuthService::UserId(); }
  std::string IdToken() const override { return CognitoAuthService::IdToken(); }
  bool IsGuestSession() const override { return CognitoAuthService::IsGuestSession(); }
  void SetUsername(const std::string& name) override { CognitoAuthService::SetUsername(name); }
  void RefreshSession(Refreshed refreshed) override;
};

}  // namespace account
