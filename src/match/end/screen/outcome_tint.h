#pragma once
// Gives the graphic beside it colours of the outcome's theme; the alphas stay as authored.
//
//   <panel outcomeFill="Dark" outcomeRim="Accent" border="3" borderColor="#FFFFFFC0"/>

#include "match/end/match_end_screen_so.h"

namespace match {

struct OutcomeTint : Component {
  static constexpr std::string_view attribute = "outcomeFill outcomeRim";
  enum class Shade { None, Accent, Light, SoftLight, Deep, Dark };
  Shade outcomeFill = Shade::None, outcomeRim = Shade::None;
  FIELDS(OutcomeTint, outcomeFill, outcomeRim)

  static void Dress(Object& root, const ResultTheme& theme);  // all on and below it
};
ENUM(OutcomeTint::Shade, None, Accent, Light, SoftLight, Deep, Dark)

inline Color Soft(Color color) { return base::Lerp(color, Color(), 0.4f); }
inline Color NeonFace(Color color) { return base::Lerp(Color(), color, 0.35f); }

}  // namespace match
