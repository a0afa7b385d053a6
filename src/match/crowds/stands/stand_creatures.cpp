/*
 * Turns the children of a stand into slots and builds a creature on a slot. `Spawn` makes the
 * figure, its bubble, its seat identifier and an entry in the queue for colliders; `SpawnSeated`
 * starts from that and adds the outline, the identity and the name. The box is fitted later by
 * `FitSeatColliders`, because it is measured from the drawn bounds. What hangs under a flipped
 * root is mirrored too, so the bubble is flipped back and the name hangs under the seat.
 */
#include "match/crowds/stands/stand_creatures.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/graphics/box_collider.h"
#include "engine/text/text.h"
#include "ui/rig/rig_outline_behind.h"

namespace match {
namespace {

using engine::SkeletonGraphic;

constexpr int bubbleAboveSeat = 10;
constexpr Color casterNameColor{1, 0.85f, 0.35f, 1};

// The third value asks for a mirror image: a seat named "-40_ne" plays the "sw" animations with
// its x scale at -1.
constexpr DirectionMapping DirectionMap[] = {{"n", "n"}, {"nw", "nw"},     {"sw", "sw"},       {"se", "se"},
                                             {"e", "e"}, {"s", "e", true}, {"ne", "sw", true}, {"w", "n", true}};

std::optional<StandSlot> ReadSlot(Object& seat) {
  std::vector<std::string_view> parts = base::Split(seat.Name(), "_");
  // "-40_se" gives the order -40 and the direction "se". A name without an underscore or without a
  // leading number leaves `order` empty; parts after the second are ignored.
  std::optional<int> order = parts.size() < 2 ? std::nullopt : base::ParseNumber<int>(parts[0]);
  if (!order) {
    base::LogWarning(base::Format(
        "[RidozSpectateurManager] Skipping child '{0}' — expected format 'sortingOrder_direction'", seat.Name()));
    return std::nullopt;
  }
  std::string direction = base::Lower(parts[1]);
  for (const DirectionMapping& known : DirectionMap)
    if (known.Direction == direction) return StandSlot{known, seat, *order};
  base::LogWarning(
      base::Format("[RidozSpectateurManager] Unknown direction '{0}' on slot '{1}', skipping", direction, seat.Name()));
  return std::nullopt;
}

}  // namespace

// A skipped child takes no index. If the second of three children has a bad name, the third
// becomes seat 1, so seat indices are not child indices.
std::vector<StandSlot> BuildSlots(const Object& stand) {
  std::vector<StandSlot> slots;
  for (Object* child : stand.Children())
    if (std::optional<StandSlot> slot = ReadSlot(*child)) slots.push_back(*slot);
  return slots;
}

void SeatNameAboveHead::Late() {
  if (!head || !head->IsOn()) return;
  base::Rect bounds = head->WorldBounds();
  // Bounds without height mean that there is nothing to stand above yet; the name then stays where
  // it is. Its own depth is kept.
  if (bounds.height > 0) transform().SetPosition({bounds.Center().x, bounds.Top() + gap, transform().Position().z});
}

// For a "crabiow" that looks "sw", the kind "idle" gives "crabiow_sw_idle".
std::string SpawnedRidoz::AnimationName(std::string_view kind) const {
  return base::Format("{0}_{1}_{2}", Creature, AnimDirection, kind);
}

SpawnedRidoz StandCreatures::Spawn(int seatIndex, const StandSlot& slot, std::string_view creature) {
  Object& root = slot.Transform->AddChild("Ridoz_" + std::string(creature));
  if (slot.NeedsFlip) root.transform().SetLocalScale({-1, 1, 1});
  auto& figure = root.Add<SkeletonGraphic>();
  figure.skeleton = _look.skeletonDataAsset;
  figure.sortingOrder = slot.SortingOrder;
  // `Creature` and `AnimDirection` are views, so the texts behind them must outlive the creature,
  // as constant tables do.
  SpawnedRidoz ridoz{.Root = root,
                     .Skeleton = figure,
                     .Creature = creature,
                     .AnimDirection = slot.AnimDirection,
                     .SortingOrder = slot.SortingOrder};
  // Seat 3 starts 1.11 seconds into its loop. A missing animation only gives a warning: the
  // creature stays, with its bubble, identifier and collider.
  if (Ref<engine::TrackEntry> idle = Play(figure, ridoz.AnimationName("idle"), true, 0))
    idle->time = static_cast<float>(seatIndex) * 0.37f;  // or all would blink at once
  else
    base::LogWarning(base::Format("[RidozSpectateurManager] Animation '{0}' not found for slot '{1}'",
                                  ridoz.AnimationName("idle"), slot.Transform->Name()));
  CreateEmoteChild(ridoz, slot.NeedsFlip);
  root.Add<ArenaSeatIdentifier>().SeatIndex = seatIndex;
  _pendingColliderFit.emplace_back(figure);
  return ridoz;
}

void StandCreatures::CreateEmoteChild(SpawnedRidoz& ridoz, bool isMirrored) const {
  // `EmoteCtrl` then stays empty, which callers must check before they use the bubble.
  if (!_look.emoteSkeletonDataAsset) return;
  Object& holder = ridoz.Root->AddChild("parentEmoteTransform");
  Vec3 scale = _look.emoteLocalScale;
  holder.transform().SetLocalPosition(_look.emoteLocalPosition);
  // Two mirrorings cancel out: under a root at -1, a scale of -0.3 shows as 0.3, so the bubble's
  // picture isn't reversed.
  holder.transform().SetLocalScale({isMirrored ? -scale.x : scale.x, scale.y, scale.z});
  auto& bubble = holder.AddChild("EMOTES").Add<SkeletonGraphic>();
  bubble.skeleton = _look.emoteSkeletonDataAsset;
  bubble.sortingOrder = ridoz.SortingOrder + bubbleAboveSeat;
  Play(bubble, "idle", true);
  ridoz.EmoteSkeleton = bubble;
  ridoz.EmoteCtrl = bubble.object().Add<EmoteAttachmentController>();
}

// --- picking ----------------------------------------------------------------------------------------------------

void StandCreatures::FitSeatColliders() {
  // A creature may have been destroyed since it was queued; its reference is then empty and is
  // passed over. Clearing the queue afterwards means that each figure is fitted once.
  for (Ref<SkeletonGraphic> figure : _pendingColliderFit)
    if (figure) FitSeatCollider(*figure);
  _pendingColliderFit.clear();
}

void StandCreatures::FitSeatCollider(SkeletonGraphic& figure) const {
  auto& box = figure.object().GetOrAdd<engine::BoxCollider>();
  base::Rect bounds = figure.WorldBounds();
  box.offset = _look.seatColliderOffset;
  box.size = _look.seatColliderSize;
  // A figure with hardly any bounds keeps the fixed box set just above, so that it can still be
  // picked.
  if (bounds.width <= 0.01f || bounds.height <= 0.01f) return;
  // The box is measured in the figure's own space, so the world size is divided by the scale: a
  // width of 1.2 at scale 0.5 with shrink 0.45 gives 1.08. The absolute value serves mirrored
  // figures, and the lower limits prevent a division by zero and a box without size.
  auto fit = [](float size, float scale, float shrink) {
    return size / std::max(std::abs(scale), 0.001f) * std::max(shrink, 0.05f);
  };
  Vec3 scale = figure.transform().Scale();
  box.offset = figure.transform().FromWorld({bounds.Center(), 0}).Flat();
  box.size = {fit(bounds.width, scale.x, _look.seatColliderShrink.x),
              fit(bounds.height, scale.y, _look.seatColliderShrink.y)};
}

// --- real spectators --------------------------------------------------------------------------------------------

SpawnedRidoz StandCreatures::SpawnSeated(const StandSlot& slot, std::string_view creature,
                                         const ArenaSeatOccupant& occupant) {
  SpawnedRidoz ridoz = Spawn(occupant.SeatIndex, slot, creature);
  ridoz.Root->Rename("Spectateur_" + occupant.Pseudo);
  ApplyOutline(ridoz, occupant.IsCaster ? _look.casterOutlineColor : _look.spectatorOutlineColor);
  // Used without a check, since `Spawn` puts an identifier on each root.
  auto& identifier = *ridoz.Root->Get<ArenaSeatIdentifier>();
  identifier.Pseudo = occupant.Pseudo;
  identifier.Occupied = true;
  if (!occupant.Pseudo.empty()) ridoz.Label = CreateNameLabel(slot, ridoz, occupant);
  return ridoz;
}

void StandCreatures::ApplyOutline(const SpawnedRidoz& ridoz, Color color) const {
  std::vector<Ref<engine::Texture>> pages = _look.skeletonDataAsset->Pages();
  float pageWidth = pages.empty() || !pages[0] ? 0 : static_cast<float>(pages[0]->Width());
  // The colour, both widths and nothing of this object are copied into the function, so it may run
  // after this call has returned. A page width of 0 means unknown and leaves that setting alone.
  ui::RigOutlineBehind::Attach(ridoz.Skeleton, [=, width = _look.spectatorOutlineWidth](const engine::Material& of) {
    auto outline = std::make_unique<engine::Material>(of, "SpectatorOutline");
    outline->SetShader("Skeleton/Outline");
    outline->Set("_OutlineColor", color);
    outline->Set("_OutlineWidth", width);
    if (pageWidth > 0) outline->Set("_OutlineReferenceTexWidth", pageWidth);
    return outline;
  });
}

// Under the seat, since the creature may be mirrored.
Object* StandCreatures::CreateNameLabel(const StandSlot& slot, const SpawnedRidoz& ridoz,
                                        const ArenaSeatOccupant& occupant) const {
  // Since it isn't a child of the creature, destroying the creature's root doesn't remove it;
  // `Label` is kept so that it can be destroyed too.
  auto* name = engine::Spawn<engine::Text>("crowds/seat_name", slot.Transform);
  if (!name) return nullptr;
  name->transform().SetLocalPosition(_look.nameLabelLocalPosition);
  name->transform().SetLocalScale(_look.nameLabelScale);
  name->text = occupant.Pseudo;
  if (occupant.IsCaster) name->color = casterNameColor;
  name->sortingLayer = ridoz.Skeleton->sortingLayer;
  name->sortingOrder = ridoz.SortingOrder + 1;
  auto& follower = name->object().GetOrAdd<SeatNameAboveHead>();
  follower.head = ridoz.Skeleton.Get();
  // The gap is added in world space, hence the seat's scale: 0.15 on a seat at scale 2 becomes
  // 0.3.
  follower.gap = _look.nameLabelGapAboveHead * slot.Transform->transform().Scale().y;
  return &name->object();
}

}  // namespace match
