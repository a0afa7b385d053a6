#pragma once
// What the player has. While no server has told, all counts as his.

#include "content/pawns/pawn_so.h"
#include "net/wardrobe/loadout_store.h"

namespace net {
class Ownership;
}

namespace features {

using net::Loadout;

struct Holdings {
  using Champion = content::PawnSO;

  static bool IsHidden(const Champion& champion);
  static std::vector<const Champion*> Listed();  // in the catalogue's order

  static bool IsOffline();  // and no server has told what the player owns
  static bool Owns(bool (net::Ownership::*owns)(const std::string&) const, base::Name id);
  static bool Owns(const Champion& champion);
  static bool IsInFreeRotation(const Champion& champion);  // who is owned needs none
  static std::string FreeBadge(const Champion& champion);  // the word that says so
  static bool CanWear(const Champion& champion, const content::SkinSO& skin);
  static const content::SkinSO* WornSkin(const Champion& champion);  // in matches; none only without any skin
};

}  // namespace features
