#pragma once
// Asks the user pool, in the words of its JSON interface.

#include <functional>
#include <string>

#include "account/auth_error.h"
#include "account/waits.h"
#include "base/descriptor.h"
#include "base/json.h"
#include "web/http.h"

namespace account {

// Whom this copy of the game signs in with. Fixed for the whole run.
struct AccountSettings {
  std::string Region;
  std::string ClientId;
  std::string UserPoolId;        // no request carries it
  std::string PoolUrl;           // without a region: the stand-in
  std::string GuestEmailDomain;  // the pool confirms these addresses by itself
  FIELDS(AccountSettings, Region, ClientId, UserPoolId, PoolUrl, GuestEmailDomain)

  std::string Endpoint() const {
    return Region.empty() ? PoolUrl : "https://cognito-idp." + Region + ".amazonaws.com/";
  }
};

// Carries a request there and its answer back.
using Courier = std::function<engine::Task<web::HttpAnswer>(web::HttpRequest)>;
engine::Task<web::HttpAnswer> AskServers(web::HttpRequest request);  // the way that the program takes

class PoolClient {
 public:
  static constexpr double RequestTimeoutSeconds = 15;
  using Keys = std::vector<base::Json::Member>;
  struct Answer {
    std::string response;
    Failure error;
  };

  PoolClient(const AccountSettings& settings, Courier courier) : _settings(settings), _courier(std::move(courier)) {}

  engine::Task<Answer> PostCognito(std::string operation, std::string payload);
  Attempt Ask(std::string operation, Keys keys);                               // where only a refusal matters
  Attempt AskAbout(std::string operation, std::string email, Keys keys = {});  // the same, of who is not signed in
  Attempt SignUp(const std::string& email, const std::string& password);
  const std::string& ClientId() const { return _settings.ClientId; }

  static base::Json::Member EmailAttribute(const std::string& email);

 private:
  const AccountSettings& _settings;
  Courier _courier;
  Waits _waits;
};

}  // namespace account
