/*
 * Fills, slides and searches a column whose child index decides which pawn or group a slot shows.
 * `ShowTeam` and `Find` use the same ordering function, so a pawn is found where it was drawn. The
 * slide methods skip a pastille without a pawn id, so they take effect only after one of the show
 * methods has run. `PastilleColumnFit` separately scales the slots to the height available.
 */
#include "match/hud/pawns/pastille_column.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/enemy_groups.h"
#include "match/hud/pawns/pastille.h"

namespace match {

ColumnOrder GetOrderedPawnsForPanel(Name playerId, const GameState& state, std::size_t slotCount) {
  // The king's entry holds index 0. With five slots and three champions, those take 1 to 3 and
  // index 4 is null. The pointers lead into `state` and last no longer than its pawns.
  ColumnOrder order{state.GetKing(playerId)};
  for (const Pawn& pawn : state.Pawns)
    if (order.size() < slotCount && IsChampionOf(pawn, playerId)) order.push_back(&pawn);
  while (order.size() < slotCount) order.push_back(nullptr);
  return order;
}

Pastille* GetPastilleFromSlot(const Object* slot) {
  // Inactive children count as well, so a hidden pastille can still be reached.
  return slot ? slot->InChildren<Pastille>(engine::Inactive::Include) : nullptr;
}

void PastilleColumn::ShowTeam(Name playerId, const GameState& state, const HudFocus& focus) {
  ColumnOrder order = GetOrderedPawnsForPanel(playerId, state, object().ChildCount());
  for (Object* slot : object().Children()) {
    const Pawn* pawn = order[slot->SiblingIndex()];
    slot->SetActive(pawn);
    if (Pastille* pastille = pawn ? GetPastilleFromSlot(slot) : nullptr)
      pastille->Show(*pawn, pawn->Id == focus.hoveredPawnId || pawn->Id == focus.selectedPawnId);
  }
}

void PastilleColumn::ShowGroups(const EnemyGroups& groups, const GameState& state, const HudFocus& focus) {
  for (Object* slot : object().Children()) {
    const EnemyGroups::Group* group = groups.At(slot->SiblingIndex());
    slot->SetActive(group);
    Pastille* pastille = group ? GetPastilleFromSlot(slot) : nullptr;
    if (!pastille) continue;
    // The key alone is not enough: a hovered pawn id is needed too, as that pawn's own numbers
    // replace those of its kind.
    bool isHovered = group->key == focus.hoveredTypeKey && focus.hoveredPawnId;
    const Pawn* pointedAt = isHovered ? state.FindPawn(focus.hoveredPawnId) : nullptr;
    pastille->ShowGroup(state.RequirePawn(group->representativeId), group->count, isHovered, pointedAt);
  }
}

void PastilleColumn::SlideTeam(const HudFocus& focus, float offset, float speed) {
  for (Object* slot : object().Children()) {
    Pastille* pastille = GetPastilleFromSlot(slot);
    Name id = pastille ? pastille->PawnId() : Name();
    if (!id) continue;
    bool isOut = id == focus.hoveredPawnId || id == focus.hoveredSummonOwnerId || id == focus.selectedPawnId ||
                 std::ranges::count(focus.forcedPastilleSlideIds, id);
    pastille->Slide(isOut, offset, speed);
  }
}

void PastilleColumn::SlideGroups(const EnemyGroups& groups, const HudFocus& focus, float offset, float speed) {
  for (Object* slot : object().Children()) {
    const EnemyGroups::Group* group = groups.At(slot->SiblingIndex());
    Pastille* pastille = GetPastilleFromSlot(slot);
    // A slot whose group is gone counts as not hovered, so its pastille glides back to rest.
    if (pastille && pastille->PawnId()) pastille->Slide(group && group->key == focus.hoveredTypeKey, offset, speed);
  }
}

Pastille* PastilleColumn::Find(const Pawn& pawn, const GameState& state) const {
  ColumnOrder order = GetOrderedPawnsForPanel(pawn.PlayerId, state, object().ChildCount());
  // Compares addresses, so `pawn` must be the very object inside `state`; an equal copy is not
  // found.
  auto found = std::ranges::find(order, &pawn);
  return found == order.end() ? nullptr : At(static_cast<std::size_t>(found - order.begin()));
}

// Its slot counts as well, or a pastille would slide away from under the pointer, and back, for ever.
std::optional<std::size_t> PastilleColumn::SlotAt(Vec2 pixel) const {
  for (Object* slot : object().Children()) {
    const Pastille* pastille = GetPastilleFromSlot(slot);
    if (IsActive(slot) && pastille && (ContainsPixel(slot, pixel) || pastille->Contains(pixel)))
      return slot->SiblingIndex();
  }
  return std::nullopt;
}

void PastilleColumnFit::Late() {
  constexpr float unnoticed = 0.005f;
  auto* column = object().Get<engine::Column>();
  if (!column) return;
  float count = 0, height = 0;
  for (const Object* slot : object().Children()) {
    // Hidden slots take no room, so only active ones enter the count and the height.
    if (!slot->IsActiveSelf() || !slot->transform().IsRectangle()) continue;
    ++count;
    height += slot->transform().Size().y;
  }
  if (count == 0) return;
  // Gaps do not shrink and are taken off first: 400 high, five slots of 90, spacing 10 and no
  // padding leave 360 for 450, a scale of 0.8.
  float room = transform().Size().y - column->spacing * (count - 1) - column->padding.Height();
  // Below `minScale` the slots stop shrinking and may overflow. The lower bound on `height`
  // prevents a division by zero.
  float scale = base::Clamp(room / std::max(height, 1.0f), minScale, 1.0f);
  if (std::abs(scale - _applied) < unnoticed) return;
  _applied = scale;
  column->countsScale = scale < 1;
  // Hidden slots are scaled too, because one shown later may leave the scale unchanged and the
  // early return would then skip it.
  for (Object* slot : object().Children()) slot->transform().SetLocalScale({scale, scale, 1});
}

}  // namespace match
