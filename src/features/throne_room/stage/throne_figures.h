#pragma once
// The figures of champions as the throne room makes, sorts and names them.

#include "content/pawns/pawn_so.h"
#include "engine/assets/template.h"
#include "features/common.h"
#include "features/owned/throne_loadout.h"
#include "match/board/parts/pawn_name_label.h"

namespace features {

struct ThroneFigures {
  static Ref<engine::Template> ModelOf(const ThroneGuest& guest,
                                       core::FacingDirection facing = core::FacingDirection::South);
  static Object* Spawn(Ref<engine::Template> model, Part parent, float scale = 1);  // at the parent's origin
  static bool IsShadow(const Graphic& graphic);

  // In the layer of the marker, a sprite on `anchor`, and so many orders above it. Shadows stay below their figures.
  static void Sort(Part figure, Part anchor, int above = 0);
};

// What writes the names of champions over their heads.
struct ThroneNameWriter : Component {
  bool showChampionNames = true;
  Ref<engine::Font> championNameFont;
  float championNameFontSize = 6.5f;
  Color championNameColor;
  float championNameY = 4.6f;
  FIELDS(ThroneNameWriter, showChampionNames, championNameFont, championNameFontSize, championNameColor, championNameY)

 protected:
  // It shows while the pointer is over `hovered`; always, where that has no box.
  match::PawnNameLabel* AttachChampionName(Part figure, const content::PawnSO* champion, Object& hovered) const;
};

// Flat colours on the skeletons of a figure: silhouettes, and auras that read as a glowing outline.
struct ThroneRigFx {
  static constexpr std::string_view FillPath = "ThroneRoom/ThroneFill", AuraName = "Aura";
  static constexpr Color AuraGold{1, 0.85f, 0.42f, 0.9f}, AuraBlue{0.45f, 0.78f, 1, 0.9f},
      AuraRed{1, 0.42f, 0.49f, 0.9f}, SilhouetteColor{0.8f, 0.86f, 1, 1};

  static void SetFill(Part root, Color color);
  static void SetTint(Part root, Color color);
  static void SetAura(Part root, Color color, float width);
  static void ClearAura(Part root);
  static void Clear(Part root);  // aura and fill
};

}  // namespace features
