#pragma once
// Who stands on the five slots of the player's own room. Every change is stored and sent to the server.

#include <string>
#include <vector>

#include "content/pawns/pawn_so.h"

namespace features {

// A champion in one of his skins.
struct ThroneGuest {
  std::string pawnId, skinId;  // no champion: nobody; no skin: his first

  bool IsNobody() const { return pawnId.empty(); }
  std::string Key() const;  // the same however the first skin is written
  const content::PawnSO* Champion() const;
};

struct ThroneLoadout {
  static constexpr int Count = 5;
  struct Skins {
    int owned = 0, total = 0;
  };

  static bool IsHidden(const std::string& pawnId);
  static std::vector<const content::PawnSO*> Champions();  // all that may be shown, in the catalogue's order
  static Skins SkinCount(const content::PawnSO& champion);

  static ThroneGuest At(int slot);  // a hidden champion counts as nobody
  static std::string Pawn(int slot) { return At(slot).pawnId; }
  static std::string Skin(int slot) { return At(slot).skinId; }
  static bool IsEmpty(int slot) { return At(slot).IsNobody(); }
  static int IndexOf(const ThroneGuest& guest);       // -1: on none
  static int FirstSlotOf(const std::string& pawnId);  // in any skin

  static void Place(int slot, const ThroneGuest& guest);  // from another slot he changes places
  static void Swap(int a, int b);
  static void Clear(int slot);
};

}  // namespace features
