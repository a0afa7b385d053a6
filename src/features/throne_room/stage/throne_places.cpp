/*
 * Shows rings, silhouettes and ghosts at the slots, and turns pointer events into calls on the
 * player's own room. A decor changes only when it is given a new ring state or guest; its Frame
 * merely animates the ring of an empty slot. A clickable stores neither room nor drag controller
 * but looks them up at each event, and without them clicks and drags do nothing.
 */
#include "features/throne_room/stage/throne_places.h"

#include "base/maths.h"
#include "base/random.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/stage/throne_figures.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "ui/rig/hover_animations.h"
#include "ui/sound/sound_manager.h"

namespace features {

ThroneSlotDecor& ThroneSlotDecor::Create(Object& container, Object& slot, Ref<Sprite> ring, float ringWorldWidth) {
  auto& decor = container.AddChild("Decor_" + std::string(slot.Name())).Add<ThroneSlotDecor>();
  // The decor hangs under the container and copies the slot's position once, so it doesn't follow
  // a slot that moves later.
  decor.transform().SetPosition(slot.transform().Position());
  decor._slot = slot;
  decor._ring = decor.object().AddChild("Ring").Add<engine::SpriteRenderer>();
  decor._ring->sprite = ring;
  ThroneFigures::Sort(decor._ring, slot, -1);
  // Brings any sprite to the wanted width: one 2 wide with a ringWorldWidth of 1 gives 0.5. The
  // lower limit prevents a division by zero.
  decor._ringScale = ringWorldWidth / std::max(0.001f, ring ? ring->WorldSize().x : 1);
  decor._clock = base::SharedRandom().Between(0, 2);  // the rings don't pulse in step
  decor.SetRing(RingState::Hidden);
  return decor;
}

void ThroneSlotDecor::SetRing(RingState state) {
  using enum RingState;
  _state = state;
  _ring->isVisible = state != Hidden;
  _ring->color = state == Selected || state == TargetSwap ? Blue : Gold;
  // Colour and scale are set anew on every change, which also wipes out the swell that Frame left
  // on the ring.
  SetScale(_ring, _ringScale * (state == TargetPlace || state == TargetSwap ? 1.15f : 1));
}

void ThroneSlotDecor::Frame() {
  if (_state == RingState::Hidden) return;
  _clock += static_cast<float>(engine::Time().realDelta);
  if (_state != RingState::Empty) return;
  // Maps the sine from -1..1 to 0..1, so the alpha runs from 0.65 to 1 and the scale from 0.96 to
  // 1.06 times _ringScale.
  float swell = base::Clamp01(std::sin(2.4f * _clock) * 0.5f + 0.5f);
  _ring->color = Gold.WithAlpha(0.65f + 0.35f * swell);
  SetScale(_ring, _ringScale * (0.96f + 0.1f * swell));
}

void ThroneSlotDecor::SetSilhouette(const std::string& pawnId) {
  // The exchange stores the new key and gives back the old one, so a repeated id spawns nothing.
  // That holds even if the figure couldn't be made.
  if (std::exchange(_silhouetteKey, pawnId) == pawnId) return;
  Destroy(_silhouette);
  _silhouette = SpawnPale({pawnId}, "Silhouette", 0);
  ThroneRigFx::SetFill(_silhouette, ThroneRigFx::SilhouetteColor);
}

void ThroneSlotDecor::SetGhost(const ThroneGuest& guest) {
  // The skin is part of the key, so going from one skin to another of the same champion replaces
  // the ghost.
  std::string key = guest.IsNobody() ? "" : guest.pawnId + "|" + guest.skinId;
  if (std::exchange(_ghostKey, key) == key) return;
  Destroy(_ghost);
  _ghost = SpawnPale(guest, "Ghost", 1);
  // If no ghost could be made, silhouette and preview stay visible and the slot doesn't look
  // empty.
  SetActive(_silhouette, !_ghost);
  ThroneStage::SetPreviewVisible(_slot, !_ghost);
}

Object* ThroneSlotDecor::SpawnPale(const ThroneGuest& guest, std::string_view name, int above) {
  // The slot's scale is passed on by hand, as the figure is not its child.
  Object* figure = ThroneFigures::Spawn(ThroneFigures::ModelOf(guest), *this, _slot ? _slot->transform().Scale().x : 1);
  if (!figure) return nullptr;
  figure->Rename(name);
  ThroneFigures::Sort(figure, _slot, above);
  ThroneRigFx::SetTint(figure, Color{}.WithAlpha(0.6f));
  return figure;
}

void ThroneRoomClickable::PointerClick(Event&) {
  ThroneRoomController* room = ThroneRoomController::Own();
  if (!room) return;
  ui::SoundManager::Sfx(&ui::Sounds::uiClick);
  switch (kind) {
    case Kind::King: return room->OpenCosmetic(CosmeticType::KingSkin);
    case Kind::Boat: return room->OpenCosmetic(CosmeticType::Boat);
    case Kind::Ridoz: return room->OpenCosmetic(CosmeticType::Ridoz);
    case Kind::ChampionSlot: return room->OpenChampionSlot(slotIndex);
  }
}

void ThroneRoomClickable::Hover(bool on) {
  if (ThroneRoomController* room = ThroneRoomController::Own(); room && IsSlot()) room->SetSlotHover(slotIndex, on);
  SetCosmeticHover(on);
}

void ThroneRoomClickable::SetCosmeticHover(bool on) {
  if (kind == Kind::Boat || kind == Kind::Ridoz) ui::SkeletonHover::SetHover(*this, on);
}

ThroneDragController* ThroneRoomClickable::Carrier() const {
  // King, boat and Ridoz have no carrier, so dragging them does nothing.
  return IsSlot() ? ThroneDragController::Current() : nullptr;
}

void ThroneRoomClickable::BeginDrag(Event& event) {
  if (!Carrier()) return;
  // Ends the slot's hover before the champion is carried off.
  Hover(false);
  Carrier()->BeginFromSlot(slotIndex, event);
}

void ThroneRoomClickable::Drag(Event& event) {
  if (Carrier()) Carrier()->Drag(event);
}

void ThroneRoomClickable::EndDrag(Event& event) {
  if (Carrier()) Carrier()->End(event);
}

}  // namespace features
