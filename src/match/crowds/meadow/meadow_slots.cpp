/*
 * Turns the names of a group's children into slots for spectators. ParseSlots walks the children
 * and has TryParseSlotName read each name; a name that doesn't parse costs only that child, with a
 * warning.
 */
#include "match/crowds/meadow/meadow_slots.h"

#include "base/log.h"
#include "base/text.h"

namespace match {

std::vector<std::string_view> AllMeadowTypes() {
  std::vector<std::string_view> types(std::begin(MeadowHumanTypes), std::end(MeadowHumanTypes));
  types.insert(types.end(), std::begin(MeadowAnimalTypes), std::end(MeadowAnimalTypes));
  return types;
}

std::optional<MeadowSlotInfo> MeadowSlotInfo::TryParseSlotName(std::string_view name) {
  std::vector<std::string_view> pieces = base::Split(name, "_");
  // Order and direction are required, so "12" and "12_" are both refused.
  if (pieces.size() < 2 || pieces[1].empty()) return std::nullopt;
  std::optional<int> order = base::ParseNumber<int>(pieces[0]);
  if (!order) return std::nullopt;
  MeadowSlotInfo slot{.SortingOrder = *order, .Direction = base::Lower(pieces[1])};
  for (std::string_view piece : std::span(pieces).subspan(2)) {
    slot.NeedsFlip |= base::EqualAnyCase(piece, "flip");
    // Case doesn't matter here: "35_right_Kid" asks for KID. If a name holds two types, the last
    // one counts.
    for (std::string_view type : AllMeadowTypes())
      if (base::EqualAnyCase(piece, type)) slot.ExplicitType = type;
  }
  return slot;
}

std::vector<MeadowSlotInfo> MeadowSlotInfo::ParseSlots(const Object& group) {
  std::vector<MeadowSlotInfo> slots;
  for (Object* child : group.Children()) {
    if (child->Name().starts_with("__")) continue;
    // The parser sees only the name, so the child itself is filled in here.
    if (std::optional<MeadowSlotInfo> slot = TryParseSlotName(child->Name()))
      slots.emplace_back(*slot).Transform = child;
    else
      base::LogWarning(base::Format("[MapPrairieSpectateurManager] Skipping child '{0}' — expected format "
                                    "'sortingOrder_direction[_type][_flip]'", child->Name()));
  }
  return slots;
}

}  // namespace match
