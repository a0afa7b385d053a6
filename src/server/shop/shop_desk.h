#pragma once
// Tells what is for sale, sells it, and opens chests.

#include "base/event.h"
#include "server/players/user.h"

namespace base {
class Random;
}

namespace server {

class Actions;
class Connections;
class Users;
struct Data;
struct Offer;

class ShopDesk {
 public:
  struct Parts {
    Actions& actions;
    Connections& connections;
    Users& users;
    const Data& data;
    base::Random& random;
  };
  explicit ShopDesk(const Parts& parts);

  base::Event<const UserId&> chestOpened, paidInDiamonds;

 private:
  void TellOffers(const User& user);
  bool IsOnSale(const Offer& offer) const;
  void Purchase(User user, const std::string& itemId, const std::string& currency);
  std::string Sell(User& user, const std::string& itemId, const std::string& currency) const;  // why not
  void OpenChest(User user, const std::string& chestUid);

  Parts _parts;
};

}  // namespace server
