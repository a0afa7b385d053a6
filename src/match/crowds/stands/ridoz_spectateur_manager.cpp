/*
 * Fills the stand when it starts and carries out requests for single seats. A request looks its
 * seat up in `_seating` by index: the queries read the slot or the real spectator, while highlight
 * and button act on whoever sits there. An index without a seat or creature gives a neutral answer
 * or does nothing.
 */
#include "match/crowds/stands/ridoz_spectateur_manager.h"

#include "base/log.h"
#include "base/random.h"
#include "match/companions/mascots/mascot.h"

namespace match {

FIELDS_OF(RidozSpectateurManager, skeletonDataAsset, ridozCount, diversityRadius, emoteSkeletonDataAsset,
          emoteLocalPosition, emoteLocalScale, emoteDurationMin, emoteDurationMax, emoteStaggerMax, idleTicTacDelay,
          idleTicTacInterval, seatColliderSize, seatColliderOffset, seatColliderShrink, seatHighlightTint,
          spectatorOutlineColor, casterOutlineColor, spectatorOutlineWidth, nameLabelLocalPosition, nameLabelScale,
          nameLabelGapAboveHead)

void RidozSpectateurManager::Started() {
  if (!skeletonDataAsset) return base::LogError("[RidozSpectateurManager] No skeleton data assigned");
  // The crowd may have been set before the start; its count and seed then stay, and only the
  // creatures that lack are made.
  if (_seating.IsCrowdConfigured()) _seating.RefreshDecor();
  else ApplyCrowdFill(ridozCount, static_cast<std::int32_t>(base::SharedRandom().Next()));
}

int RidozSpectateurManager::SeatSortingOrder(int seatIndex) {
  const StandSlot* slot = _seating.SlotAt(seatIndex);
  return slot ? slot->SortingOrder : 0;
}

std::string_view RidozSpectateurManager::SeatDirection(int seatIndex) {
  const StandSlot* slot = _seating.SlotAt(seatIndex);
  return slot ? slot->Direction : "";
}

std::optional<Vec3> RidozSpectateurManager::TryGetSeatPosition(int seatIndex) {
  const StandSlot* slot = _seating.SlotAt(seatIndex);
  return slot ? std::optional(slot->Place()) : std::nullopt;
}

Object* RidozSpectateurManager::TryGetSeatRidoz(int seatIndex) {
  const SpawnedRidoz* ridoz = _seating.SpectatorAt(seatIndex);
  return ridoz ? ridoz->Root.Get() : nullptr;
}

void RidozSpectateurManager::SetSeatHighlight(int seatIndex, bool on) {
  // White as a tint restores the figure's own colours.
  if (const SpawnedRidoz* ridoz = _seating.AnybodyAt(seatIndex))
    engine::SetTint(ridoz->Skeleton, on ? seatHighlightTint : Color{1, 1, 1, 1});
}

void RidozSpectateurManager::SetSeatInteractable(int seatIndex, bool on) {
  SpawnedRidoz* ridoz = _seating.AnybodyAt(seatIndex);
  if (!ridoz || !ridoz->EmoteCtrl) return;
  // Kept because an emote hides all of the bubble; its sequence shows the button again at the end.
  ridoz->HasButton = on;
  if (on) ridoz->EmoteCtrl->ShowEmote(Mascot::ButtonAttachment);
  else ridoz->EmoteCtrl->ClearAttachment(Mascot::ButtonAttachment);
}

}  // namespace match
