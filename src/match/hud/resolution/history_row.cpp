/*
 * Fills one row of the history from its entry, and animates the light on a row under the pointer.
 * HistoryRow::Show branches on the category: a duel goes to its two duellist views, while the
 * others share the team colours, pawn icon and name before they fill their own parts. Spells,
 * passives and evolutions end in ShowOutcome, which hands the stamp and the targets to their small
 * views. The light is separate: pointer events set a goal, Frame moves towards it and Apply draws
 * the state.
 */
#include "match/hud/resolution/history_row.h"

#include <numbers>

#include "base/maths.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/hud/resolution/framed_picture.h"
#include "match/playback/duels/duel_card.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {

using engine::MayMiss, ui::Loc;

// Every part may be missing, since templates differ, so a part must be tested before it is
// dereferenced.
FIELDS_OF(HistoryRow, (teamTint, MayMiss), (edge, MayMiss), (moveArrow, MayMiss), (pawnRing, MayMiss),
          (pawnIcon, MayMiss), (spellIcon, MayMiss), (actionIcon, MayMiss), (effectIcon, MayMiss), (tile, MayMiss),
          (levelUpArrow, MayMiss), (starRow, MayMiss), (outcome, MayMiss), (overflowButton, MayMiss),
          (nameText, MayMiss), (destinationText, MayMiss), (levelText, MayMiss), (amountText, MayMiss),
          (reasonText, MayMiss), (stars, MayMiss), (affectedPawns, MayMiss), (stamp, MayMiss), (blue, MayMiss),
          (red, MayMiss))

// --- small parts ------------------------------------------------------------------------------------------------

void HistoryStampView::Show(const HistoryStamp& stamp) {
  const Color& color = stamp.color;
  if (stampFrame) stampFrame->borderColor = color;
  // The fill is a dark, half-clear shade of the stamp's colour: white (1, 1, 1) gives (0.3, 0.14,
  // 0.3) at alpha 0.7.
  SetColor(stampFill, {color.r * 0.3f, color.g * 0.12f + 0.02f, color.b * 0.3f, 0.7f});
  ShowPicture(stampIcon, stamp.icon);
  SetText(stampText, stamp.text);
  SetColor(stampText, color);
  if (!stampText) return;
  engine::Transform& box = stampText->transform();
  // The text starts at 16 to leave room for an icon and at 4 without one; its other offsets stay
  // as they are.
  box.SetOffsets({stamp.icon ? 16.0f : 4.0f, box.OffsetMin().y}, box.OffsetMax());
}

void HistoryTargetView::Show(const HistoryOutcome::Target& target) {
  ShowPicture(portrait, target.portrait);
  ShowPicture(status, target.status);
  if (ring) ring->borderColor = target.ring;
}

void HistoryDuellistView::Show(const Duellist& duellist, const Duellist& rival, Color side) {
  constexpr Color dimPortrait{0.45f, 0.45f, 0.5f}, dimRing{0.35f, 0.37f, 0.48f}, dimScore{0.55f, 0.55f, 0.62f};
  ShowPicture(portrait, duellist.portrait);
  SetText(championName, duellist.name);
  SetText(score, FormatDuelScore(duellist.score));
  SetActive(deathIcon, duellist.died);
  // Where both died, neither wears the crown.
  SetActive(crown, rival.died && !duellist.died);
  if (portrait) SetColor(portrait->InChildren<engine::Picture>(), duellist.died ? dimPortrait : Color{});
  if (ring) ring->borderColor = duellist.died ? dimRing : side;
  SetColor(scoreBorder, duellist.died ? dimScore : Color{});
}

// --- the row ----------------------------------------------------------------------------------------------------

void HistoryRow::Show(const HistoryDisplayEntry& entry, const Setting& setting) {
  SetColor(moveArrow, setting.phaseColor);
  // A duel has two pawns, so it skips the single team, icon and name set below.
  if (entry.Category == HistoryCategory::Duels) return ShowDuel(entry, setting);
  ApplyTeam(entry.TeamColor, setting.look);
  ShowPicture(pawnIcon, entry.Category == HistoryCategory::Passifs ? entry.SourcePawnIcon : entry.PawnIcon);
  SetText(nameText, entry.SpellName.empty() ? entry.PawnName : entry.SpellName);
  switch (entry.Category) {
    case HistoryCategory::Mouvements: return ShowTile(entry.DestinationTile, setting.boardHeight);
    case HistoryCategory::Evolutions: return ShowEvolution(entry, setting);
    case HistoryCategory::Sorts:
      ShowTile(entry.TargetTile, setting.boardHeight);
      return ShowSpell(entry, HistoryOutcome::OfSpell(entry, setting.look));
    case HistoryCategory::Passifs: return ShowSpell(entry, HistoryOutcome::OfPassive(entry, setting.look));
    case HistoryCategory::Energie:
      SetText(amountText, entry.Amount ? base::Format("+{0}", entry.Amount) : "");  // a tile that broke earns nothing
      return SetText(reasonText, entry.Reason);
    // Not reached, as duels have returned above.
    case HistoryCategory::Duels: return;
  }
}

void HistoryRow::ApplyTeam(Color entryColor, const HistoryLook& look) {
  Color side = look.TeamColorOf(entryColor);
  // The edge shows the team's colour in full, so beside it the tint is the same colour at 55%.
  // Without an edge the tint is the entry's own colour, unchanged.
  SetColor(teamTint, edge ? (side * 0.55f).WithAlpha(look.teamTintAlpha) : entryColor);
  SetColor(edge, side);
  if (pawnRing) pawnRing->borderColor = side;
}

// A tile that the viewer may not know has no place on the board.
void HistoryRow::ShowTile(Position position, int boardHeight) {
  SetActive(tile, !position.IsNone());
  SetActive(moveArrow, !position.IsNone());
  // Chess notation needs the height of the board. With a height of 0, the default, X 3 and Y 4
  // read as 3,4.
  SetText(destinationText, boardHeight > 0 ? PositionToChessNotation(position, boardHeight)
                                           : base::Format("{0},{1}", position.X, position.Y));
}

// Besides levels the category holds pawns that came back, and players who are out: only those have words.
void HistoryRow::ShowEvolution(const HistoryDisplayEntry& entry, const Setting& setting) {
  const HistoryLook& look = setting.look;
  // An elimination is known by its SpellName alone, so an entry for a level must leave that empty.
  bool isElimination = !entry.SpellName.empty(), isLevel = !entry.IsResurrect && !isElimination;
  ShowPicture(actionIcon, isLevel ? look.evolveIcon : isElimination ? look.effectDeathIcon : look.resurrectIcon);
  // Only a revival has a tile; None hides both the tile and the arrow for the rest.
  ShowTile(entry.IsResurrect ? entry.DestinationTile : Position::None, setting.boardHeight);
  SetActive(levelUpArrow, isLevel);
  SetActive(starRow, isLevel);
  // Cleared first, because ShowLevel writes it for levels only.
  SetText(levelText, "");
  if (isLevel) ShowLevel(entry.NewLevel == static_cast<int>(EvolutionLevel::Gold));
  HistoryOutcome result;
  if (isElimination) result.stamp = KillStamp(look);
  if (entry.IsResurrect)
    result.stamp = {look.stampSupportColor, {}, Loc::TOr("hud.history.stamp.revived", "De retour")};
  ShowOutcome(result);
}

void HistoryRow::ShowLevel(bool isGold) {
  std::size_t level = isGold ? 3 : 2;
  for (std::size_t i = 0; i < stars.size(); ++i) {
    SetActive(stars[i], i < level);
    SetColor(stars[i], ui::Rgb(isGold ? 0xF5C24C : 0xDFE6FF));
  }
  // Without a row of stars the text is just the digit, 2 or 3.
  SetText(levelText, !starRow ? std::to_string(level)
                     : isGold ? Loc::TOr("hud.history.level.gold", "Niveau 3")
                              : Loc::TOr("hud.history.level.silver", "Niveau 2"));
}

void HistoryRow::ShowSpell(const HistoryDisplayEntry& entry, const HistoryOutcome& result) {
  ShowPicture(spellIcon, entry.SpellIcon);
  if (spellIcon) spellIcon->GetOrAdd<ui::HistoryTooltipTrigger>().Setup(entry.SpellName, entry.SpellDescription);
  ShowOutcome(result);
}

// The viewer's duellist always stands on the left.
void HistoryRow::ShowDuel(const HistoryDisplayEntry& entry, const Setting& setting) {
  // With no winner and BothDied false, both count as alive and neither gets a crown.
  bool firstWon = entry.WinnerId && entry.WinnerId == entry.PawnId, secondWon = entry.WinnerId && !firstWon;
  HistoryDuellistView::Duellist own{entry.Pawn1Icon, entry.Pawn1Name, entry.Score1, entry.BothDied || secondWon};
  HistoryDuellistView::Duellist other{entry.Pawn2Icon, entry.Pawn2Name, entry.Score2, entry.BothDied || firstWon};
  // Only the first pawn's player is tested: if that is not the viewer, the second pawn takes the
  // left. The colours below belong to the places and do not swap.
  if (entry.Pawn1PlayerId != setting.viewerId) std::swap(own, other);
  if (blue) blue->Show(own, other, setting.look.localTeamColor);
  if (red) red->Show(other, own, setting.look.opponentTeamColor);
}

void HistoryRow::ShowOutcome(const HistoryOutcome& result) {
  // A stamp or a single target is enough to open the box.
  SetActive(outcome, result.stamp || !result.targets.empty());
  ShowPicture(effectIcon, result.effectIcon);
  ShowAffectedPawns(result);
  SetActive(stamp, result.stamp.has_value());
  if (stamp && result.stamp) stamp->Show(*result.stamp);
}

// Where they are too many, the last place tells how many more there are.
void HistoryRow::ShowAffectedPawns(const HistoryOutcome& result) {
  constexpr std::size_t places = 3;
  // Three targets fill the three places; five show two, and the button reads +3.
  std::size_t count = result.targets.size(), shown = count > places ? places - 1 : count;
  for (std::size_t i = 0; i < affectedPawns.size(); ++i) {
    SetActive(affectedPawns[i], i < shown);
    if (affectedPawns[i] && i < shown) affectedPawns[i]->Show(result.targets[i]);
  }
  SetActive(overflowButton, count > shown);
  // The button is already hidden when nothing is left over, so its text and tooltip need no
  // update.
  if (!overflowButton || count == shown) return;
  SetText(overflowButton->InChildren<engine::Text>(engine::Inactive::Include), base::Format("+{0}", count - shown));
  ui::HistoryTooltipTrigger::Icons portraits;
  // The tooltip lists all the targets, those already shown in the row included.
  for (const HistoryOutcome::Target& target : result.targets) portraits.push_back(content::Load(target.portrait));
  overflowButton->GetOrAdd<ui::HistoryTooltipTrigger>().SetupOverflow(Loc::TOr("hud.history.targets", "Cibles"),
                                                                      std::move(portraits));
}

// --- the light on it --------------------------------------------------------------------------------------------

void HistoryRowFx::PointerEnter(engine::PointerEvent&) {
  _target = 1;
  // Coming back during a sweep starts it again from the left.
  _sweepT = 0;
}

void HistoryRowFx::Disabled() {
  // Drops the light at once, so that a row hidden under the pointer does not come back lit.
  _target = _current = 0;
  _sweepT = noSweep;
  Apply();
}

void HistoryRowFx::Frame() {
  // A row at rest costs nothing more than this test.
  if (_current == _target && _sweepT == noSweep) return;
  auto delta = static_cast<float>(engine::Time().realDelta);
  // At a fadeSpeed of 8, a full fade takes an eighth of a second.
  _current = base::MoveTowards(_current, _target, delta * fadeSpeed);
  // The floor of 0.05 keeps a sweepSeconds of 0 from dividing by zero.
  if (_sweepT != noSweep) _sweepT += delta / std::max(sweepSeconds, 0.05f);
  if (_sweepT >= 1) _sweepT = noSweep;
  Apply();
}

void HistoryRowFx::Apply() {
  constexpr float beyond = 30;  // the row's ends
  float way = base::Smoothstep(_sweepT);
  SetAlpha(hover, hoverAlpha * _current);
  // In a row 400 wide the shine runs from -30 to 430, so it enters and leaves beyond the ends.
  SetPosition(shine, {way * (transform().Size().x + 2 * beyond) - beyond, 0});
  // The sine is 0 at both ends and 1 halfway, so the shine fades in and out instead of popping.
  SetAlpha(shine, std::sin(std::numbers::pi_v<float> * way) * shineAlpha);
}

}  // namespace match
