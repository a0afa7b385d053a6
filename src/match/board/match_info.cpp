/*
 * Hands out an unturned mirror and a default `MatchInfo`, both function-local statics that callers
 * share.
 */
#include "match/board/match_info.h"

namespace match {

const PositionMirror& MatchInfo::Mirror() const {
  static const PositionMirror unturned;
  return unturned;
}

const MatchInfo& MatchInfo::None() {
  static const struct : MatchInfo {
  } none;
  return none;
}

}  // namespace match
