#pragma once
// Tells what is for sale, sells it, and opens chests.

#include "base/event.h"
#include "server/desk_parts.h"
#include "server/players/user.h"

namespace server {

struct Offer;

class ShopDesk {
 public:
  explicit ShopDesk(const DeskParts& parts);

  base::Event<const UserId&> chestOpened, paidInDiamonds;

 private:
  void TellOffers(const User& user);
  bool IsOnSale(const Offer& offer) const;
  void Purchase(User user, const std::string& itemId, const std::string& currency);
  std::string Sell(User& user, const std::string& itemId, const std::string& currency) const;  // why not
  void TellChest(const User& user) const;  // the last one that he has opened
  void OpenChest(User user, const std::string& chestUid);

  DeskParts _parts;
};

}  // namespace server
