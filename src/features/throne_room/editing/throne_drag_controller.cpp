/*
 * Carries a champion with the pointer, from a slot, the picker's panel or among the walkers, and
 * puts him down in a slot or on the floor. Begin notes where he came from, hides him there and
 * lifts a copy; Drag moves the copy and picks the target; End or Cancel closes through CleanUp.
 * One carry runs at a time and follows the pointer that began it. The loadout stays untouched
 * until Drop.
 */
#include "features/throne_room/editing/throne_drag_controller.h"

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/devices.h"
#include "features/owned/holdings.h"
#include "features/throne_room/editing/throne_room_hud.h"
#include "features/throne_room/stage/throne_figures.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using Carrier = ThroneDragController;

constexpr int aboveSlots = 400;

Vec2 WorldPlace(Part part) { return part->transform().Position().Flat(); }

// Spans all skeletons of the figure: parts from 0 to 1 and from 0.5 to 1.8 give 1.8. The result is
// at least 0.3, and 1.2 without a skeleton.
float MeasureHeight(Object& figure) {
  std::optional<float> bottom, top;
  for (auto* skeleton : figure.AllInChildren<engine::SkeletonGraphic>(engine::Inactive::Include)) {
    skeleton->Advance(0);
    Rect bounds = skeleton->WorldBounds();
    bottom = std::min(bottom.value_or(bounds.y), bounds.y);
    top = std::max(top.value_or(bounds.Top()), bounds.Top());
  }
  return top ? std::max(0.3f, *top - *bottom) : 1.2f;
}

// The player looks into another program: he hasn't let go.
bool IsCancelled(const engine::PointerEvent& event) {
  return std::ranges::any_of(engine::Input().Events(), [&](const engine::DeviceEvent& one) {
    return one.kind == engine::DeviceEvent::Cancel && one.pointer == event.pointer;
  });
}

}  // namespace

Carrier* Carrier::Current() {
  return ThroneRoomController::Active ? ThroneRoomController::Active->DragController() : nullptr;
}

void Carrier::Init(ThroneRoomController& room) { _room = room; }
ThroneStage& Carrier::Stage() const { return _room->Stage(); }
Object* Carrier::PreviewOn(int slot) const { return ThroneStage::PreviewOf(Stage().SlotTransform(slot)); }
Vec2 Carrier::PlaceOf(int slot) const { return WorldPlace(Stage().SlotTransform(slot)); }

// --- picking up -------------------------------------------------------------------------------------

void Carrier::BeginFromSlot(int slot, const Event& event) { Begin(ThroneLoadout::At(slot), slot, nullptr, event); }

// Slot -1 stands for a guest who doesn't come from a slot.
void Carrier::BeginFromWalker(ThroneWalkerGrab& walker, const Event& event) { Begin(walker.guest, -1, &walker, event); }

void Carrier::Begin(const ThroneGuest& guest, int slot, ThroneWalkerGrab* walker, const Event& event) {
  engine::Camera* camera = engine::Camera::Main(world());
  if (_active || !_room || !camera || !ThroneFigures::ModelOf(guest)) return;
  _active = true;
  _pointer = event.pointer;
  _cam = camera;
  _guest = guest;
  _fromSlot = slot;
  _hiddenWalker = walker;
  _removing = false;
  // Comes before CastShadow, which takes the shadows out of _held, and before the grip, which
  // needs _heldHeight.
  Lift();
  CastShadow();

  Vec2 pointer = _cam->ScreenToWorld(event.position);
  Part stood = walker ? Part(walker) : Part(Stage().SlotTransform(slot));
  // Where he is held, measured from his feet. A guest from the panel stands nowhere yet and is
  // gripped at 0.35 of his height: 0.7 up for a height of 2.
  Vec2 grip = stood ? pointer - WorldPlace(stood) : Vec2{0, 0.35f * _heldHeight};
  _grabOffset = {base::Clamp(grip.x, -0.6f, 0.6f), base::Clamp(grip.y, 0.0f, _heldHeight)};

  if (_room->Hud()) _room->Hud()->ClearGhost();  // first, since its going shows the slot's champion
  SetActive(PreviewOn(slot), false);
  if (walker) walker->SetHidden(true);
  ui::SoundManager::Sfx(&ui::Sounds::uiClick);
  Drag(event);
}

void Carrier::Lift() {
  Object* firstSlot = Stage().SlotTransform(0);
  _pivot = Stage().DecorContainer().AddChild("HeldChampion");
  float scale = firstSlot ? firstSlot->transform().Scale().x : 1;
  _held = ThroneFigures::Spawn(ThroneFigures::ModelOf(_guest), _pivot, scale);
  ThroneFigures::Sort(_held, firstSlot, aboveSlots);
  _heldHeight = MeasureHeight(*_held);
  // Hangs him with his feet one height below the pivot, so that Frame swings him from the top.
  // Drag adds the same height back, which leaves his feet holdLift above the floor.
  SetPosition(_held, {0, -_heldHeight});
}

// His own shadow stays on the floor; one who has none is lent the room's.
void Carrier::CastShadow() {
  _shadowRoot = Stage().DecorContainer().AddChild("HeldShadow");
  for (Graphic* graphic : _held->AllInChildren<Graphic>(engine::Inactive::Include)) {
    if (!ThroneFigures::IsShadow(*graphic)) continue;
    // Read before the graphic changes its parent, then used as its place under _shadowRoot, which
    // moves on its own from here on.
    Vec2 offset = WorldPlace(graphic) - WorldPlace(_held);
    graphic->object().SetParent(_shadowRoot.Get(), Object::Keep::World);
    SetPosition(graphic, offset);
  }
  Ref<Sprite> spare = _room->Hud() ? _room->Hud()->View().floorShadow : nullptr;
  if (_shadowRoot->ChildCount() > 0 || !spare) return;
  auto& shadow = _shadowRoot->AddChild("Shadow").Add<engine::SpriteRenderer>();
  shadow.sprite = spare;
  ThroneFigures::Sort(shadow, Stage().SlotTransform(0), aboveSlots);
  // Brings the sprite to shadowWorldWidth whatever its own size; the lower bound avoids a division
  // by zero.
  SetScale(shadow, shadowWorldWidth / std::max(0.001f, spare->WorldSize().x));
}

// --- carrying ---------------------------------------------------------------------------------------

void Carrier::Drag(const Event& event) {
  if (!_active || !_pivot || event.pointer != _pointer) return;
  _floor = _cam->ScreenToWorld(event.position) - _grabOffset;
  _pivot->transform().SetPosition(_floor + Vec2{0, holdLift + _heldHeight});

  ThroneRoomHud* hud = _room->Hud();
  _overPanel = hud && hud->IsOverPanel(event.position);
  int target = _overPanel ? -1 : Stage().NearestSlot(_floor);
  // Away from the slots, one who came from a slot is about to leave it; others have nothing to be
  // removed from.
  bool removing = target < 0 && IsFromSlot();
  // Rings and auras are set anew only on a change, not on each move of the pointer.
  if (target != _target || removing != _removing) {
    _target = target;
    _removing = removing;
    ShowTarget();
  }
  if (hud) hud->SetRemoveHighlight(_removing && _overPanel);
  // Jumps to the slot he would land in, and otherwise stays below him.
  _shadowRoot->transform().SetPosition(_target < 0 ? _floor : PlaceOf(_target));
}

void Carrier::ShowTarget() {
  using enum ThroneSlotDecor::RingState;
  ClearTarget();
  if (_removing) ThroneRigFx::SetAura(_held, ThroneRigFx::AuraRed, 2);
  else ThroneRigFx::ClearAura(_held);
  ThroneRigFx::SetTint(_held, Color{}.WithAlpha(_removing ? 0.55f : 1));
  if (_target < 0) return;

  // His own slot counts as free, since letting go there swaps nobody.
  bool isFree = _target == _fromSlot || ThroneLoadout::IsEmpty(_target);
  if (ThroneSlotDecor* decor = Stage().Decor(_target)) decor->SetRing(isFree ? TargetPlace : TargetSwap);
  // The slot is remembered so that ClearTarget can take the aura off again after _target has moved
  // on.
  if (!isFree) ThroneRigFx::SetAura(PreviewOn(_auraSlot = _target), ThroneRigFx::AuraBlue, 3);
}

void Carrier::ClearTarget() {
  _room->ResetRings();
  ThroneRigFx::ClearAura(PreviewOn(std::exchange(_auraSlot, -1)));
}

void Carrier::Frame() {
  if (!_active || !_pivot) return;
  _clock += static_cast<float>(engine::Time().realDelta);
  // About three swings a second, as 20 / 6.28 is 3.2.
  float swing = std::sin(20 * _clock);
  SetAngle(_pivot, swing * 9);
  SetScale(_shadowRoot, 1 + 0.05f * swing);
}

// --- letting go -------------------------------------------------------------------------------------

void Carrier::End(const Event& event) {
  if (!_active || event.pointer != _pointer) return;
  if (IsCancelled(event)) return Cancel();
  // Brings the target up to date with the place of the release.
  Drag(event);
  // Read before CleanUp sets _target to -1; Drop needs the carry's fields too and so runs ahead of
  // it. A walker let go on the floor has -1 for both and makes no equip sound.
  bool changesSlots = _target != _fromSlot;
  Fall fall = Drop();
  CleanUp();
  if (changesSlots) ui::UiSfx::Replace(&ui::Sounds::equip);
  _room->RefreshAllPreviews();
  if (!fall.who.IsNobody() && Stage().walkZones) Stage().walkZones->DropWalker(fall.who, fall.floor, fall.height);
}

// Changes the loadout and returns who is to fall to the floor: the carried one if no slot was hit,
// or nobody if that was over the panel. A swap between slots drops nobody. Otherwise it is the one
// who stood in the target.
Carrier::Fall Carrier::Drop() {
  if (_target < 0) {
    if (_removing) ThroneLoadout::Clear(_fromSlot);
    return {_overPanel ? ThroneGuest{} : _guest, _floor, holdLift};
  }
  if (IsFromSlot()) {
    ThroneLoadout::Swap(_fromSlot, _target);
    return {};
  }
  // Read before Place puts the new guest there.
  Fall displaced{ThroneLoadout::At(_target), PlaceOf(_target), 0.6f * holdLift};
  ThroneLoadout::Place(_target, _guest);
  // Without a walker he came from the panel, where a skin may have been picked; that skin becomes
  // the champion's own.
  if (!_hiddenWalker && !_guest.skinId.empty()) Loadout().SetChampionSkin(_guest.pawnId, _guest.skinId);
  return displaced;
}

void Carrier::Cancel() {
  if (!_active) return;
  CleanUp();
  _room->RefreshAllPreviews();
}

// Undoes what Begin hid and lifted, for both endings. Slot and walker are shown again before
// _hiddenWalker is forgotten.
void Carrier::CleanUp() {
  _active = false;
  ClearTarget();
  if (_room->Hud()) _room->Hud()->SetRemoveHighlight(false);
  Destroy(_pivot);
  Destroy(_shadowRoot);
  SetActive(PreviewOn(_fromSlot), true);
  if (_hiddenWalker) _hiddenWalker->SetHidden(false);
  _hiddenWalker = nullptr;
  _target = -1;
}

}  // namespace features
