/*
 * Fills the rows and podium places of the ladder from one entry. Both views get their rank plate
 * from RankingColors::PlateOf and share ShowRank and ShowPlayer, which differ between them by the
 * colours and the podium flag passed in. A view can be shown again with another entry, since the
 * texts, colours and highlight are set anew for either case.
 */
#include "features/ladder/ranking_rows.h"

#include "features/ladder/ranking_scroll.h"
#include "features/parts.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using net::RankingEntryInfo, ui::Loc;

void ShowRank(Ref<engine::Panel> plate, Ref<Text> label, int rank, const RankingPlateColors& colors) {
  SetColor(plate, colors.fill);
  SetBorder(plate, colors.border);
  Write(label, base::Format("#{0}", rank), colors.text);
}

void ShowPlayer(const RankingEntryInfo& entry, Ref<ui::PlayerFace> face, Ref<Text> name, Color ring, bool isOnPodium) {
  SetText(name, entry.username);
  ui::StyleName(name, entry.nameStyleId, isOnPodium);
  // The name is done by now, so a template without a face still shows the player.
  if (!face) return;
  SetBorder(face->ring, ring);
  face->ShowInitial(entry.username);
  face->ShowPortrait(entry.avatarId, entry.borderId, isOnPodium ? 0.85f : 0.8f, isOnPodium);
}

}  // namespace

RankingPlateColors RankingColors::PlateOf(int rank, bool isMe) const {
  auto place = static_cast<std::size_t>(rank - 1);
  // Rank 0 would give a huge index, so the rank is tested too. A template may bring colour lists
  // of unequal length; the shortest one decides, and a place beyond it gets a plain plate. Medals
  // go before the player's own colours: rank 2 shows the second medal even on the own row.
  if (rank >= 1 && rank <= 3 && place < std::min({medalFill.size(), medalBorder.size(), medalText.size()}))
    return {medalFill[place], medalBorder[place], medalText[place]};
  if (isMe) return {plateMeFill, plateMeBorder, plateMeText};
  return {plateFill, plateBorder, plateText};
}

void RankingColors::PaintRow(Ref<engine::Panel> background, Part glow, bool isHighlighted) const {
  SetColor(background, isHighlighted ? rowSelectedBackground : rowBackground);
  SetBorder(background, isHighlighted ? rowSelectedBorder : rowBorder);
  SetActive(glow, isHighlighted);
}

void RankingRowView::Show(const RankingEntryInfo& entry, const RankingColors& colors, bool isMe, bool isFocused) {
  // The panel looks for a row by this name when it centres on a player.
  object().Rename(RankingScroll::RowName(entry.userId));
  // A player jumped to gets the background and glow of the own row, but not the bold name, the tag
  // or the other colours below.
  colors.PaintRow(background, glow, isMe || isFocused);
  ShowRank(rankPlate, rankText, entry.rank, colors.PlateOf(entry.rank, isMe));
  ShowPlayer(entry, avatar, nameText, isMe ? colors.rowSelectedBorder : colors.plateBorder, false);
  // Comes after ShowPlayer, so this colour has the last word over the styling of the name.
  SetColor(nameText, isMe ? colors.nameSelectedColor : colors.nameColor);
  if (nameText) nameText->bold = isMe;
  SetActive(youTag, isMe);
  Write(winsText, Loc::TOr("ranking.wins_short", "{0} V", entry.rankedWins), colors.winColor);
  Write(drawsText, Loc::TOr("ranking.draws_short", "{0} N", entry.rankedDraws), colors.drawColor);
  Write(lossesText, Loc::TOr("ranking.losses_short", "{0} D", entry.rankedLosses), colors.lossColor);
  Write(eloText, std::to_string(entry.eloRating), isMe ? colors.eloSelectedColor : colors.eloColor);
}

void RankingPodiumView::Show(const RankingEntryInfo& entry, const RankingColors& colors) {
  // The own player is not marked here; a rank outside the medals falls back to the plain plate.
  RankingPlateColors medal = colors.PlateOf(entry.rank, false);
  SetBorder(background, medal.border);
  ShowRank(badge, placeText, entry.rank, medal);
  ShowPlayer(entry, portrait, nameText, medal.border, true);
  SetText(eloText, std::to_string(entry.eloRating));
  SetText(recordText, Loc::TOr("ranking.record_short", "{0} V / {1} D", entry.rankedWins, entry.rankedLosses));
}

}  // namespace features
