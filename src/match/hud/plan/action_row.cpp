/*
 * Turns a plan, a flat list of actions, into one row per pawn and draws such a row. RowsOf groups
 * the actions by the pawn they are shown under, and the rows keep pointers into the plan, so it
 * must outlive them. Fill compares a snapshot of the row with the last one and, if it has to draw,
 * passes through the pawn, its move and its second action in turn. The old second action's icon is
 * read before the new one is drawn, as it is crossed out for a moment.
 */
#include "match/hud/plan/action_row.h"

#include <algorithm>

#include "content/device/art.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/hud/pawns/champions.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {
namespace {

using core::ActionType, core::GameAction;
using ui::Loc;

void Toggle(const ActionRow::Parts& parts, bool on) {
  for (const auto& part : parts) engine::SetActive(part, on);
}

// Falls back to the id if the state has no such pawn, and to an empty name if the action has no
// target.
std::string NameOfRevived(const GameAction& revival, const GameState& state) {
  const Pawn* revived = state.FindPawn(revival.TargetPawnId);
  return revived ? ChampionName(*revived) : revival.TargetPawnId.value_or(Name()).String();
}

using Plan = std::span<const GameAction>;

// The king orders an evolution, but it stands in the row of who evolves.
Name RowKeyOf(const GameAction& action) {
  // If king K evolves pawn P, the action's PawnId is K but the key is P. A spell of K keeps the
  // key K, and so does an evolution without a target.
  Name evolving = action.Type == ActionType::Evolve ? action.TargetPawnId.value_or(Name()) : Name();
  return evolving ? evolving : action.PawnId;
}

const GameAction* First(Plan plan, ActionType type, Name pawnId) {
  for (const GameAction& action : plan)
    if (action.Type == type && RowKeyOf(action) == pawnId) return &action;
  return nullptr;
}

// The order of the types decides, not that of the plan: an evolution wins over a spell that was
// planned before it.
const GameAction* SecondAction(Plan plan, Name pawnId) {
  for (ActionType type : {ActionType::Evolve, ActionType::Resurrect, ActionType::CastSpell})
    if (const GameAction* action = First(plan, type, pawnId)) return action;
  return nullptr;
}

}  // namespace

PlannedRows RowsOf(Plan plan) {
  PlannedRows rows;
  for (const GameAction& action : plan) {
    Name pawnId = RowKeyOf(action);
    // The first action of a pawn makes its row, complete with whatever comes later in the plan, so
    // the others are skipped. Rows thus stand in the order in which their pawns first appear.
    if (action.Type == ActionType::SendEnemy || std::ranges::count(rows, pawnId, &PlannedRow::pawnId) > 0) continue;
    const GameAction* second = SecondAction(plan, pawnId);
    Position target = second ? second->TargetPosition : Position::None;
    rows.push_back({pawnId, First(plan, ActionType::Move, pawnId), second, target});
  }
  return rows;
}

int CountActingPawns(Plan plan) {
  int pawns = 0;
  // An action counts if none before it has the same key: A, B, A gives 1 + 1 + 0 = 2.
  for (std::size_t i = 0; i < plan.size(); ++i)
    pawns += std::ranges::count(plan.first(i), RowKeyOf(plan[i]), RowKeyOf) == 0;
  return pawns;
}

ActionRow::Shown ActionRow::Describe(const PlannedRow& row, const Pawn* pawn, int boardHeight, bool showCancel) {
  Shown shown{.pawnId = row.pawnId, .boardHeight = boardHeight, .showCancel = showCancel};
  if (pawn) {
    shown.skinId = pawn->SkinId;
    shown.level = pawn->Level;
  }
  if (row.move) shown.move = row.move->TargetPosition;
  if (row.second) {
    shown.second = row.second->Type;
    shown.target = row.target;
    shown.spellId = row.second->SpellId;
    shown.targetPawnId = row.second->TargetPawnId;
  }
  return shown;
}

void ActionRow::Fill(const PlannedRow& row, const GameState& state, bool showCancel) {
  const Pawn* pawn = row.pawnId ? state.FindPawn(row.pawnId) : nullptr;
  // A new input to the drawing has to be put in Shown as well, or a change in it alone wouldn't
  // get past this check.
  if (!_shown.Take(Describe(row, pawn, state.Height(), showCancel))) return;
  bool isElsewhere = row.pawnId && !pawn && row.pawnId == _pawnId;  // while another player's board is shown
  // The row stays as it was drawn, with _pawnId and _second untouched; just the button goes.
  if (isElsewhere) return engine::SetActive(cancelButton, false);
  _pawnId = row.pawnId;
  std::optional<Second> second;
  if (row.second) second = Second{row.pawnId, row.second->Type, row.second->SpellId};
  std::optional<Second> before = std::exchange(_second, second);
  // Only for the same pawn: a row that passes to another one has replaced nothing. A new target
  // alone doesn't count either, as Second holds just pawn, type and spell. SecondIcon has to run
  // here, since FillSecond below overwrites the icon.
  if (before && second && before->pawnId == second->pawnId && before != second)
    _crossingOut.Restart(*this, CrossOut(SecondIcon()));
  FillPawn(pawn);
  FillMove(row.move, state.Height());
  // Without a pawn the second action is withheld, because the spell and the revival are looked up
  // through the pawn, which FillSecond dereferences.
  FillSecond(pawn, pawn ? row.second : nullptr, state);
  engine::SetText(powerTile, row.target.IsNone() ? "" : PositionToChessNotation(row.target, state.Height()));
  engine::SetActive(cancelButton, showCancel && (row.move || row.second));
}

void ActionRow::FillPawn(const Pawn* pawn) {
  // An empty row gets the champion's frame.
  bool isKing = pawn && pawn->IsKing;
  Toggle(ofChampion, !isKing);
  Toggle(ofKing, isKing);
  Toggle(withPawn, pawn);
  if (pawn) ShowPortrait(portrait, *pawn);
}

void ActionRow::FillMove(const GameAction* move, int boardHeight) {
  Toggle(withMove, move);
  Toggle(withoutMove, !move);
  if (move) engine::SetText(moveTile, PositionToChessNotation(move->TargetPosition, boardHeight));
}

Ref<engine::Sprite> ActionRow::SecondIcon() const {
  // Goes by which parts are active, so it tells what the last fill has drawn and not what the plan
  // says now.
  for (const auto& part : withEvolution)
    if (const auto* picture = engine::IsActive(part) ? part->Get<engine::Picture>() : nullptr) return picture->sprite;
  Ref<engine::Picture> power = engine::IsActive(iconRevive) ? iconRevive : iconSpell;
  return power ? power->sprite : nullptr;
}

// A pawn has one spell or one evolution a turn: the new one silently costs the other.
Sequence ActionRow::CrossOut(Ref<engine::Sprite> icon) {
  engine::SetSprite(replacedIcon, icon);
  engine::SetAlpha(replaced, 1);
  co_await engine::Seconds(1);
  co_await engine::Tween(0.4f, [group = replaced](float t) { engine::SetAlpha(group, 1 - t); });
}

void ActionRow::FillSecond(const Pawn* pawn, const GameAction* second, const GameState& state) {
  bool evolves = second && second->Type == ActionType::Evolve;
  Toggle(withoutSecond, !second);
  Toggle(withEvolution, evolves);
  Toggle(withPower, second && !evolves);
  // An evolution is shown by its own parts alone; icon and tooltip are filled for powers.
  if (!second || evolves) return;
  if (second->Type == ActionType::Resurrect) FillRevival(*pawn, *second, state);
  else FillSpell(*pawn, *second);
}

void ActionRow::FillSpell(const Pawn& pawn, const GameAction& cast) {
  const content::SpellSO* spell = FindSpellSO(pawn, cast.SpellId.value_or(Name()));
  ShowIcon(false, spell ? content::Load(spell->icon) : nullptr);
  if (spell) Tell(spell->LocalizedName(), spell->LocalizedDescription());
}

void ActionRow::FillRevival(const Pawn& pawn, const GameAction& revival, const GameState& state) {
  // The pawn's own revival spell is used only if it isn't a king and can resurrect right now.
  // Otherwise, or if that spell isn't found, the general icon, title and text stand in.
  bool isKings = pawn.IsKing || !pawn.CanResurrectNow();
  const content::SpellSO* spell = isKings || !Hud() ? nullptr : FindSpellSO(pawn, Hud()->lyeGaiaResurrectSpellId);
  ShowIcon(isKings, spell ? content::Load(spell->icon) : resurrectIcon);
  std::string name = NameOfRevived(revival, state), description = spell ? spell->LocalizedDescription() : "";
  Tell(spell ? spell->LocalizedName() : Loc::T("hud.resurrect"),
       description.empty() ? Loc::T("hud.revive.brings_back", name)
                           : description + "\n" + Loc::T("hud.revive.target", name));
}

void ActionRow::ShowIcon(bool isKingsRevival, Ref<engine::Sprite> icon) {
  // Exactly one of the two is active afterwards, which SecondIcon relies on to find the right
  // picture.
  engine::SetActive(iconRevive, isKingsRevival);
  engine::SetActive(iconSpell, !isKingsRevival);
  if (icon) engine::SetSprite(isKingsRevival ? iconRevive : iconSpell, icon);
}

void ActionRow::Tell(std::string title, std::string body) {
  if (powerIcon) powerIcon->GetOrAdd<ui::HistoryTooltipTrigger>().Setup(std::move(title), std::move(body));
}

}  // namespace match
