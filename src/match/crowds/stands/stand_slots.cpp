/*
 * Reads the seats of a stand from the names of its children: a number for the sorting order, an
 * underscore and a direction. Children that don't fit are reported and left out.
 */
#include "match/crowds/stands/stand_slots.h"

#include "base/log.h"
#include "base/text.h"

namespace match {
namespace {

constexpr DirectionMapping DirectionMap[] = {{"n", "n"}, {"nw", "nw"},     {"sw", "sw"},       {"se", "se"},
                                             {"e", "e"}, {"s", "e", true}, {"ne", "sw", true}, {"w", "n", true}};

std::optional<StandSlot> ReadSlot(Object& seat) {
  std::vector<std::string_view> parts = base::Split(seat.Name(), "_");
  std::optional<int> order = parts.size() < 2 ? std::nullopt : base::ParseNumber<int>(parts[0]);
  // "12" has no second part and "front_se" no number, so both are skipped.
  if (!order) {
    base::LogWarning(base::Format(
        "[RidozSpectateurManager] Skipping child '{0}' — expected format 'sortingOrder_direction'", seat.Name()));
    return std::nullopt;
  }
  // Lowered before the search, so "-40_SE" and "-40_se" mean the same.
  std::string direction = base::Lower(parts[1]);
  for (const DirectionMapping& known : DirectionMap)
    if (known.Direction == direction) return StandSlot{known, seat, *order};
  base::LogWarning(
      base::Format("[RidozSpectateurManager] Unknown direction '{0}' on slot '{1}', skipping", direction, seat.Name()));
  return std::nullopt;
}

}  // namespace

std::vector<StandSlot> BuildSlots(const Object& stand) {
  std::vector<StandSlot> slots;
  // Seats are numbered in the order of the children that fit, without gaps for the others.
  for (Object* child : stand.Children())
    if (std::optional<StandSlot> slot = ReadSlot(*child)) slots.push_back(*slot);
  return slots;
}

}  // namespace match
