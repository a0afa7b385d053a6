/*
 * Moves a champion about the floor zone that is his parent object, and drops him there with a fall
 * and two bounces. One routine handle drives him: Walk and Land each restart it, and a landing
 * ends by going on with the stroll. The zone's settings are read as they are needed, and the
 * figure is replaced whenever his facing changes. Drags that start on him are passed to whichever
 * drag controller is current.
 */
#include "features/throne_room/walkers/throne_wanderer.h"

#include <numbers>

#include "base/maths.h"
#include "base/random.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/walkers/throne_walk_zones.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using engine::NextFrame, ui::SoundManager;

void PlayEntry(const content::SoundEntry& entry) {
  if (entry.clip) SoundManager::Instance().PlaySound(entry);
}

}  // namespace

// Switches the children and leaves the object itself active, so this component stays in place for
// the rest of the drag. Children added later are not covered, which is why SetVisual asks Hidden()
// again.
void ThroneWalkerGrab::SetHidden(bool hidden) {
  _isHidden = hidden;
  for (Object* child : object().Children()) child->SetActive(!hidden);
}

void ThroneWalkerGrab::BeginDrag(engine::PointerEvent& event) {
  if (auto* carrier = ThroneDragController::Current()) carrier->BeginFromWalker(*this, event);
}

void ThroneWalkerGrab::Drag(engine::PointerEvent& event) {
  if (auto* carrier = ThroneDragController::Current()) carrier->Drag(event);
}

void ThroneWalkerGrab::EndDrag(engine::PointerEvent& event) {
  if (auto* carrier = ThroneDragController::Current()) carrier->End(event);
}

// --- how he looks -----------------------------------------------------------------------------------

void ThroneWanderer::Init(const ThroneGuest& guest, Ref<match::PawnNameLabel> nameLabel) {
  // The grab holds the only copy of the guest, and SetVisual and LandRoutine read it from there,
  // so Init has to come before Walk or Land.
  _grab = object().Add<ThroneWalkerGrab>();
  _grab->guest = guest;
  _key = guest.Key();
  _nameLabel = nameLabel;
  ThroneFigures::Sort(nameLabel, Zone());
}

// Looked up at each call and not kept, so he follows the settings of a new zone as soon as his
// parent changes. The parent must carry a ChampionWalkableZone.
ChampionWalkableZone& ThroneWanderer::Zone() const { return *object().Parent()->Get<ChampionWalkableZone>(); }

// Each quarter of the plane has one facing: (1, 1) gives North, (1, -1) East, (-1, 1) West and
// (-1, -1) South. A zero counts as positive, and a step shorter than 0.0001 keeps the fallback.
ThroneWanderer::Facing ThroneWanderer::FacingFromDelta(Vec2 delta, Facing fallback) {
  if (delta.x * delta.x + delta.y * delta.y < 1e-8f) return fallback;
  if (delta.x >= 0) return delta.y >= 0 ? Facing::North : Facing::East;
  return delta.y >= 0 ? Facing::West : Facing::South;
}

void ThroneWanderer::SetVisual(Facing facing) {
  _facing = facing;
  Destroy(_visual);
  // Both lists point into the figure just destroyed, so they are emptied even if no new one can be
  // spawned.
  _renderers.clear();
  _shadows.clear();
  _visual = ThroneFigures::Spawn(ThroneFigures::ModelOf(_grab->guest, facing), *this);
  if (!_visual) return;
  ThroneFigures::Sort(_visual, Zone());
  SetActive(_visual, !_grab->Hidden());
  for (Graphic* graphic : _visual->AllInChildren<Graphic>(engine::Inactive::Include)) {
    // A shadow's place is kept in the wanderer's own space, not the figure's, so that Pose can put
    // it back on the floor while the figure is in the air.
    const engine::Transform& part = graphic->transform();
    if (!ThroneFigures::IsShadow(*graphic)) _renderers.emplace_back(graphic);
    else _shadows.push_back({graphic->object(), transform().FromWorld(part.Position()), part.LocalScale()});
  }
}

// A figure begins with its idle animation, after which its walk is named.
void ThroneWanderer::SetStriding(bool isStriding) {
  auto* skeleton = _visual ? _visual->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  // WalkTo asks for this every frame, so an animation that already fits is left to run on instead
  // of being started again.
  if (!skeleton || skeleton->Animation().ends_with("_WALK") == isStriding) return;
  const std::string& idle = skeleton->animation;
  // The last part of the name is swapped: an idle called "A_IDLE" would give "A_WALK".
  Play(skeleton, isStriding ? idle.substr(0, idle.rfind('_')) + "_WALK" : idle, true);
}

void ThroneWanderer::SetOrder(int order, int floorOrder) {
  for (Ref<Graphic> renderer : _renderers) engine::SetOrder(renderer, order);
  for (const Shadow& shadow : _shadows) engine::SetOrder(shadow.object->Get<Graphic>(), floorOrder);
  if (_nameLabel) _nameLabel->SetSortingOrder(order + 1);
}

// --- walking ----------------------------------------------------------------------------------------

void ThroneWanderer::Walk() {
  // A landing that is cut short never reaches the line that clears this flag.
  _isLanding = false;
  _routine.Restart(*this, WanderRoutine());
}

Sequence ThroneWanderer::WanderRoutine() {
  if (!_visual) SetVisual(_facing);
  for (;;) {
    co_await WalkTo(Zone().PickDiagonalTarget(Place()));
    co_await Rest();
  }
}

Sequence ThroneWanderer::WalkTo(Vec2 target) {
  for (Vec2 way = target - Place(); way.Length() > Zone().arriveThreshold; way = target - Place()) {
    // The factor is capped at 1 so that a long frame can't carry him past the target. At speed 1.2
    // and a frame of 0.05 s he covers 0.06; with 0.6 to go the factor is 0.1, with 0.06 or less it
    // is 1.
    Vec2 step = way * std::min(1.0f, Zone().moveSpeed * engine::Time().delta / way.Length());
    SetPosition(*this, Place() + step);
    if (Facing facing = FacingFromDelta(step, _facing); facing != _facing) SetVisual(facing);
    // Comes after SetVisual, because a fresh figure starts out idle.
    SetStriding(true);
    co_await NextFrame();
  }
  SetStriding(false);
}

Sequence ThroneWanderer::Rest() {
  co_await engine::Seconds(base::SharedRandom().Between(Zone().pauseMin, Zone().pauseMax));
}

// --- landing ----------------------------------------------------------------------------------------

void ThroneWanderer::Land(float height) { _routine.Restart(*this, LandRoutine(height)); }

Sequence ThroneWanderer::LandRoutine(float height) {
  _isLanding = true;
  // Pose and Bounce measure their heights against this, so it is set before either runs.
  _dropHeight = height;
  SetVisual(Facing::South);
  const content::PawnSO* champion = _grab->guest.Champion();
  PlayEntry(champion->throneFallSound);
  float fall = Zone().landFallTime;
  // Falls ever faster: halfway through the time, three quarters of the height are still left.
  for (float t = 0; t < fall; t += co_await NextFrame()) Pose(height * (1 - t * t / (fall * fall)), 0);

  if (champion->throneLandSound.clip) PlayEntry(champion->throneLandSound);
  else SoundManager::Sfx(&ui::Sounds::uiClick);
  co_await Bounce(Zone().landBounces.x * height, Zone().landSquash);
  co_await Bounce(Zone().landBounces.y * height, Zone().landSquash / 2);
  // The loops stop before their last moment is drawn, so he is set exactly on the floor here.
  Pose(0, 0);

  co_await Rest();
  _isLanding = false;
  co_await WanderRoutine();
}

Sequence ThroneWanderer::Bounce(float height, float squash) {
  constexpr float squashSeconds = 0.09f;
  for (float t = 0; t < squashSeconds; t += co_await NextFrame())
    Pose(0, std::sin(t * std::numbers::pi_v<float> / squashSeconds) * squash);
  // A lower bounce is a shorter one. With a fall time of 0.3, a bounce of 0.24 of the drop lasts
  // about 0.19 s and one of 0.08 about 0.16 s. The next line's arc peaks at the full height
  // halfway through.
  float hop = Zone().landFallTime * std::sqrt(height / std::max(_dropHeight, 0.0001f)) * 0.5f + 0.12f;
  for (float t = 0; t < hop; t += co_await NextFrame()) Pose(4 * height * (t / hop) * (1 - t / hop), 0);
}

// His shadow stays on the floor, and is the smaller the higher he is.
void ThroneWanderer::Pose(float height, float squash) {
  if (!_visual) return;
  SetPosition(_visual, {0, height});
  _visual->transform().SetLocalScale({1 + squash / 2, 1 - squash, 1});
  // Full size on the floor, 0.8 at half the drop's height and 0.6 at the top. Without a drop the
  // size stays 1.
  float size = _dropHeight > 0.0001f ? 1 - 0.4f * base::Clamp01(height / _dropHeight) : 1;
  for (const Shadow& shadow : _shadows) {
    shadow.object->transform().SetPosition(transform().ToWorld(shadow.place));
    shadow.object->transform().SetLocalScale(shadow.scale * size);
  }
}

}  // namespace features
