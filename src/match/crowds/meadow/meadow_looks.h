#pragma once
// What a skeleton has for each type of spectator and each direction. Animations are named TYPE_direction_idle or
// _jump, skins type_direction; whatever follows tells variants apart. What is missing is an empty name.

#include <map>

#include "engine/skeleton/rig/skeleton_data.h"
#include "match/common.h"

namespace match {

// Where a spectator of the meadow may stand: a child named "sortingOrder_direction[_type][_flip]".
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

class MeadowLooks {
 public:
  MeadowLooks() = default;
  explicit MeadowLooks(std::shared_ptr<const engine::SkeletonData> data);

  struct Figure {
    std::string Type, Direction;
    auto operator<=>(const Figure&) const = default;
  };
  std::string PickRandomSkin(const Figure& figure) const;
  std::string PickRandomAnim(const Figure& figure, std::string_view kind) const;
  // Any of the kind where there is no such variant.
  std::string PickAnimByVariant(const Figure& figure, std::string_view kind, std::string_view suffix) const;
  static std::string ExtractVariantSuffix(std::string_view animation, const Figure& figure, std::string_view kind);
  std::string GetCoatColor(std::string_view idleAnimation) const;

 private:
  using Names = std::vector<std::string>;
  void IndexAnimation(const std::string& name, std::string_view type);
  void IndexSkin(const std::string& name, std::string_view type);
  const Names& AnimationsOf(const Figure& figure, std::string_view kind) const;

  std::shared_ptr<const engine::SkeletonData> _data;
  std::map<Figure, Names> _skinsByTypeDir;
  std::map<std::pair<Figure, std::string_view /*kind*/>, Names> _animsByKey;
};

}  // namespace match
