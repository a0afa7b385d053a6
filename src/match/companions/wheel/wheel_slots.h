#pragma once
// The slots of a wheel of emotes: six, the first at the top, the others clockwise.

#include <span>

#include "content/cosmetics/emotes.h"
#include "match/common.h"

namespace match {

using EmoteList = std::span<const content::EmoteSO* const>;

inline float SlotAngle(int slot) { return 90 - 60 * static_cast<float>(slot); }  // degrees
float AngleOf(Vec2 point);
float AngleBetween(float from, float to);  // along the shorter arc, with its sign

// Of the slots whose bits are set, the one that lies nearest to an angle; of two the earlier one, -1 without any.
int NearestSlot(unsigned filled, float angle);

}  // namespace match
