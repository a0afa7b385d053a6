#pragma once
// The four kinds of things that make a player's identity, behind one set of questions. The id tells the kind.

#include <array>
#include <string>
#include <vector>

#include "content/cosmetics/identity_catalogue.h"

namespace features {

enum class PickerMode { Avatars, Borders, Names, Plates };
inline constexpr std::array pickerModes{PickerMode::Avatars, PickerMode::Borders, PickerMode::Names,
                                        PickerMode::Plates};

template <class T>
struct ByMode {
  std::array<T, pickerModes.size()> values{};
  constexpr T& operator[](PickerMode mode) { return values[static_cast<std::size_t>(mode)]; }
  constexpr const T& operator[](PickerMode mode) const { return values[static_cast<std::size_t>(mode)]; }
};

// Without a connection nothing is owned, earned, free or hidden.
struct Identities {
  using Id = const std::string&;

  static PickerMode KindOf(Id id);
  static std::vector<std::string> IdsOf(PickerMode kind);  // in the catalogue's order, secret ones too
  // None for avatars; the one that everybody starts with for an unknown id.
  static const content::IdentityItem* ItemOf(PickerMode kind, Id id);

  static bool IsOwned(Id id);
  static bool IsEarned(Id id);
  static bool IsFree(Id id);
  static bool IsHidden(Id id);

  static std::string EquippedId(PickerMode kind);
  static bool IsEquipped(Id id) { return id == EquippedId(KindOf(id)); }
  static bool MayWear(Id id) { return !id.empty() && (IsOwned(id) || IsEquipped(id)); }
  static void Equip(Id id);

  static std::string LocalUsername();
};

}  // namespace features
