#pragma once
// Where a spectator of the meadow may stand: a child named "sortingOrder_direction[_type][_flip]".

#include "match/common.h"

namespace match {

inline constexpr std::string_view MeadowHumanTypes[] = {"KID", "ADO", "MAN", "WOMAN"};
inline constexpr std::string_view MeadowAnimalTypes[] = {"CHICKEN", "COW"};
std::vector<std::string_view> AllMeadowTypes();

struct MeadowSlotInfo {
  Ref<Object> Transform;
  int SortingOrder = 0;
  std::string Direction;
  bool NeedsFlip = false;
  std::string_view ExplicitType;  // empty: any

  static std::optional<MeadowSlotInfo> TryParseSlotName(std::string_view name);
  static std::vector<MeadowSlotInfo> ParseSlots(const Object& group);
};

}  // namespace match
