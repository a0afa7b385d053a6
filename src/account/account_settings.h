#pragma once
// Whom this copy of the game signs in with. Fixed for the whole run.

#include <string>

#include "base/descriptor.h"

namespace account {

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

}  // namespace account
