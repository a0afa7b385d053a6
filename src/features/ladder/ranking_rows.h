/*
 * Holds the colours of the ladder and the two views that draw with them. The colours are passed
 * into Show rather than kept by the views, so one set serves a whole screen and a view needs
 * nothing but its entry to be drawn again. PlateOf picks the three colours of a rank plate
 * together, and PaintRow sets those of the row behind it.
 */
#pragma once
// A player of the ladder, as a row or on the podium.

#include "features/common.h"
#include "net/wire/ranking_records.h"
#include "ui/identity/player_face.h"
#include "ui/style/rgb.h"

namespace features {

// Chosen as a set, so that fill, border and text of a plate fit each other.
struct RankingPlateColors {
  Color fill, border, text;
};

// The screen's template may override them.
struct RankingColors {
  using Medals = std::vector<Color>;
  Color rowBackground = ui::Rgb(0x17234C), rowSelectedBackground = ui::Rgb(0x1F2C5A);
  Color rowBorder = ui::Rgb(0x34467E), rowSelectedBorder = ui::Rgb(0xD9A53A);
  Color nameColor, nameSelectedColor = ui::Rgb(0xFFD95A), eloColor, eloSelectedColor = ui::Rgb(0xF0CF7A);
  Color winColor = ui::Rgb(0x7DF09A), drawColor = ui::Rgb(0xC9CFE8), lossColor = ui::Rgb(0xFF9C8A);
  Color plateFill = ui::Rgb(0x0C1433), plateBorder = ui::Rgb(0x5A6AA6), plateText = ui::Rgb(0xC9CFE8);
  Color plateMeFill = ui::Rgb(0x2A2154), plateMeBorder = ui::Rgb(0xD9A53A), plateMeText = ui::Rgb(0xFFD95A);
  // Index 0 belongs to rank 1. The three lists are read at the same index, so a place needs a
  // colour in each to count as a medal.
  Medals medalFill{ui::Rgb(0x3B2E08), ui::Rgb(0x2B3350), ui::Rgb(0x3A2416)};
  Medals medalBorder{ui::Rgb(0xF0CF7A), ui::Rgb(0xC9D3EC), ui::Rgb(0xD98A2B)};
  Medals medalText{ui::Rgb(0xFFD95A), ui::Rgb(0xE9EEFC), ui::Rgb(0xFFB469)};

  RankingPlateColors PlateOf(int rank, bool isMe) const;
  void PaintRow(Ref<engine::Panel> background, Part glow, bool isHighlighted) const;
};

// Show leaves the chevron and the button alone; clicks are bound by whoever makes the row.
struct RankingRowView : Component {
  Ref<engine::Panel> background, rankPlate;
  Ref<Object> glow, youTag, chevron;
  Ref<ui::PlayerFace> avatar;
  Ref<Text> rankText, nameText, winsText, drawsText, lossesText, eloText;
  Ref<Button> button;
  FIELDS(RankingRowView, background, glow, rankPlate, rankText, avatar, nameText, youTag, winsText, drawsText,
         lossesText, eloText, chevron, button)

  void Show(const net::RankingEntryInfo& entry, const RankingColors& colors, bool isMe, bool isFocused);
};

// The medal's border colour is used three times: around the background, the badge and the
// portrait.
struct RankingPodiumView : Component {
  Ref<engine::Panel> background, badge;
  Ref<ui::PlayerFace> portrait;
  Ref<Text> placeText, nameText, eloText, recordText;
  Ref<Button> button;
  FIELDS(RankingPodiumView, background, portrait, badge, placeText, nameText, eloText, recordText, button)

  void Show(const net::RankingEntryInfo& entry, const RankingColors& colors);
};

}  // namespace features
