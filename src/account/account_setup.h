#pragma once
// What whoever starts the program hands to the account service.

#include "account/pool_client.h"

namespace base {
class Secrets;
class Storage;
}  // namespace base

namespace account {

struct AccountSetup {
  AccountSettings settings;
  base::Storage& storedSettings;
  base::Secrets& secrets;
  Courier courier = &AskServers;
};

}  // namespace account
