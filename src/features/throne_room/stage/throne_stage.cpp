/*
 * Puts a ThroneLineup on the stage and keeps track of what stands there. ThroneLineup::Of gathers
 * the ids from a visit or from the player's own loadout; Show then replaces the figure on each
 * place and brings walk zones and slot decor into line with the same slots. Figures are not stored
 * but found again through PreviewOf as children of their anchors. The decor list runs parallel to
 * championParents and has to be filled by AddDecor before Show or ResetRings can change it.
 */
#include "features/throne_room/stage/throne_stage.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/box_collider.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/owned/holdings.h"
#include "features/throne_room/stage/throne_figures.h"
#include "features/throne_room/stage/throne_places.h"
#include "ui/rig/boat_ambient_special.h"
#include "ui/rig/hover_animations.h"

namespace features {
namespace {

using engine::SkeletonGraphic;

constexpr float specialsFrom = 10, specialsTo = 20;  // seconds between the tricks of boat and mascot
constexpr float emotesFrom = 20, emotesTo = 30;      // of a mascot that knows no tricks

// ClickHint is the one child that does not count as a figure; SpawnPreview destroys all others
// under the anchor.
bool IsPreview(const Object* child) { return child->Name() != "ClickHint"; }
// A scale of zero or less counts as not set and gives 1.
float ScaleOf(const content::ScenicItem& item) { return item.throneScale > 0 ? item.throneScale : 1; }

// The first rectangle is taken as it is, so the origin is not pulled in. After that the result
// spans both: {0, 0, 2, 2} with {1, 1, 3, 3} gives {0, 0, 4, 4}.
void Include(std::optional<Rect>& all, Rect one) {
  if (!all) all = one;
  Vec2 min{std::min(all->x, one.x), std::min(all->y, one.y)};
  all = {min.x, min.y, std::max(all->Right(), one.Right()) - min.x, std::max(all->Top(), one.Top()) - min.y};
}

}  // namespace

ThroneLineup ThroneLineup::Of(const ThroneVisit* visit) {
  const net::LoadoutStore& own = Loadout();
  ThroneLineup lineup =
      visit ? ThroneLineup{visit->kingSkinId, visit->ridozId, visit->boatId}
            : ThroneLineup{own.GetPersistedKingSkinId(), own.GetPersistedRidozId(), own.GetPersistedBoatId()};
  for (int slot = 0; slot < ThroneLoadout::Count; ++slot) {
    ThroneGuest guest = visit ? ThroneGuest{visit->ChampionAt(slot), visit->SkinAt(slot)} : ThroneLoadout::At(slot);
    // A hidden champion leaves an empty guest instead of being skipped, so an index in slots stays
    // the number of the slot.
    lineup.slots.push_back(ThroneLoadout::IsHidden(guest.pawnId) ? ThroneGuest{} : guest);
  }
  return lineup;
}

// --- who stands there -------------------------------------------------------------------------------

void ThroneStage::Show(const ThroneLineup& lineup) {
  if (const content::PawnSO* king = content::Get().pawns.kingPawn)
    SpawnPreview(kingParent, content::Load(king->GetDirectionalPrefab(
                                 core::EvolutionLevel::Bronze, core::FacingDirection::South, lineup.kingSkinId)));
  ShowBoat(lineup.boatId);
  ShowRidoz(lineup.ridozId);
  for (int slot = 0; slot < std::ssize(lineup.slots); ++slot)
    if (Object* anchor = SlotTransform(slot)) ShowChampion(*anchor, lineup.slots[slot]);
  if (walkZones) walkZones->Sync(lineup.slots);
  RefreshSlotDecor(lineup.slots);
  // The aura hung on a figure that has just been replaced, so forgetting the index is enough.
  _hoverSlot = -1;
}

// Clears the anchor before spawning, even for a null model, so an unknown id does not leave the
// previous figure standing. The loop ends because Destroy takes the child out of the anchor's
// children at once; a delayed removal would find the same child again.
Object* ThroneStage::SpawnPreview(Part anchor, Ref<engine::Template> model, float scale) {
  while (Object* old = PreviewOf(anchor)) Destroy(old);
  Object* preview = ThroneFigures::Spawn(model, anchor, scale);
  ThroneFigures::Sort(preview, anchor);
  return preview;
}

void ThroneStage::ShowBoat(const std::string& boatId) const {
  const content::BoatSO* boat = content::Get().boats.GetById(boatId);
  Object* preview = SpawnPreview(boatParent, boat ? content::Load(boat->prefab) : nullptr, boat ? ScaleOf(*boat) : 1);
  auto* skeleton = preview ? preview->InChildren<SkeletonGraphic>() : nullptr;
  if (!skeleton) return;
  if (!boat->lobbyAnimation.empty()) Play(skeleton, boat->lobbyAnimation, true, 0);
  ui::BoatAmbientSpecial::Attach(skeleton, boat->lobbyAnimation, specialsFrom, specialsTo);
  ui::SkeletonHover::Attach(skeleton, boat->lobbyAnimation);
}

void ThroneStage::ShowRidoz(const std::string& ridozId) const {
  const content::RidozSO* ridoz = content::Get().ridoz.GetById(ridozId);
  Object* preview =
      SpawnPreview(ridozParent, ridoz ? content::Load(ridoz->prefab) : nullptr, ridoz ? ScaleOf(*ridoz) : 1);
  auto* skeleton = preview ? preview->InChildren<SkeletonGraphic>() : nullptr;
  if (!skeleton) return;
  // Special and hover share one idle name: the animation the model already plays, or "idle" if it
  // names none.
  std::string idle(skeleton->Animation().empty() ? "idle" : skeleton->Animation());
  ui::BoatAmbientSpecial::AttachRidoz(skeleton, idle, specialsFrom, specialsTo, emotesFrom, emotesTo);
  ui::SkeletonHover::Attach(skeleton, idle);
}

void ThroneStage::ShowChampion(Object& anchor, const ThroneGuest& guest) const {
  Object* preview = SpawnPreview(anchor, ThroneFigures::ModelOf(guest));
  match::PawnNameLabel* label = AttachChampionName(preview, guest.Champion(), anchor);
  const Graphic* figure = label ? preview->InChildren<Graphic>() : nullptr;
  if (!figure) return;
  label->Renderer()->sortingLayer = figure->sortingLayer;
  // The name shares the figure's layer and lies championNameSortingOffset above it: with the
  // default of 1, a figure at order 40 gets its name at 41.
  label->SetSortingOrder(figure->sortingOrder + championNameSortingOffset);
}

// --- slots ------------------------------------------------------------------------------------------

Object* ThroneStage::SlotTransform(int slot) const {
  return slot >= 0 && slot < std::ssize(championParents) ? championParents[slot].Get() : nullptr;
}

Object* ThroneStage::PreviewOf(Part anchor) {
  if (!anchor) return nullptr;
  auto found = std::ranges::find_if(anchor->Children(), &IsPreview);
  return found == anchor->Children().end() ? nullptr : *found;
}

// The floor is seen at a slant, so its depth counts more than its width.
int ThroneStage::NearestSlot(Vec2 floor) const {
  int nearest = -1;
  // Starting from the radius makes it the limit: a slot exactly that far away is not picked, and
  // of two equally near slots the lower index wins.
  float least = slotPickRadius;
  for (int slot = 0; slot < std::ssize(championParents); ++slot) {
    if (!championParents[slot]) continue;
    Vec2 way = championParents[slot]->transform().Position().Flat() - floor;
    // With the default radius of 0.55, a point 0.5 to the side is near enough, while one 0.5 away
    // in depth counts as about 0.71 and is not.
    if (float distance = std::sqrt(way.x * way.x + 2 * way.y * way.y); distance < least) {
      least = distance;
      nearest = slot;
    }
  }
  return nearest;
}

void ThroneStage::SetSlotHover(int slot, bool hover) {
  // Leaving a slot may be reported after the next one was entered. Enter 1, enter 2, leave 1:
  // _hoverSlot is 2 by then, so the late call must not take the aura from slot 2.
  if (!hover && slot != _hoverSlot) return;
  // With _hoverSlot at -1 this resolves to a null figure, for which Clear does nothing.
  ThroneRigFx::Clear(PreviewOf(SlotTransform(_hoverSlot)));
  _hoverSlot = hover ? slot : -1;
  if (hover) ThroneRigFx::SetAura(PreviewOf(SlotTransform(slot)), ThroneRigFx::AuraGold, 3);
}

// --- decor ------------------------------------------------------------------------------------------

Object& ThroneStage::DecorContainer() {
  if (!_decorContainer) _decorContainer = object().AddChild("ThroneDecor");
  // Worked out anew on each call, so the container follows a changed stage scale: a factor of 0.5
  // is answered with 2. The lower bound keeps a zero scale from dividing by zero.
  base::Vec3 scale = transform().Scale();
  auto undo = [](float factor) { return 1 / std::max(factor, 0.0001f); };
  _decorContainer->transform().SetLocalScale({undo(scale.x), undo(scale.y), undo(scale.z)});
  return *_decorContainer;
}

void ThroneStage::AddDecor(Ref<Sprite> portalRing) {
  if (!_decors.empty()) return;
  Object& container = DecorContainer();
  // A missing anchor still gets a null entry, which keeps the indices of _decors equal to slot
  // numbers.
  for (Ref<Object> anchor : championParents)
    _decors.push_back(anchor ? &ThroneSlotDecor::Create(container, *anchor, portalRing, ringWorldWidth) : nullptr);
}

void ThroneStage::RemoveDecor() {
  Destroy(_decorContainer);
  // AddDecor does nothing while the list holds entries, so it must be emptied before decor can be
  // built again.
  _decors.clear();
  _hoverSlot = -1;
}

ThroneSlotDecor* ThroneStage::Decor(int slot) const {
  return slot >= 0 && slot < std::ssize(_decors) ? _decors[slot].Get() : nullptr;
}

// Selected goes before Empty, and -1 selects nothing. Emptiness is read from the player's own
// loadout, not from the lineup shown.
void ThroneStage::ResetRings(int selectedSlot) {
  using enum ThroneSlotDecor::RingState;
  for (int slot = 0; slot < std::ssize(_decors); ++slot)
    if (_decors[slot])
      _decors[slot]->SetRing(slot == selectedSlot ? Selected : ThroneLoadout::IsEmpty(slot) ? Empty : Hidden);
}

void ThroneStage::RefreshSlotDecor(const std::vector<ThroneGuest>& slots) {
  // Owned champions who stand on none of the slots.
  std::vector<std::string> candidates;
  for (const content::PawnSO* champion : ThroneLoadout::Champions())
    if (Holdings::Owns(*champion) && !std::ranges::count(slots, champion->pawnId.String(), &ThroneGuest::pawnId))
      candidates.push_back(champion->pawnId.String());

  std::size_t served = 0;
  for (int slot = 0; slot < std::ssize(slots); ++slot) {
    if (!Decor(slot)) continue;
    Decor(slot)->SetGhost({});
    bool isOffered = slots[slot].IsNobody() && !candidates.empty();
    // Candidates are dealt out in turn and start over when they run out: with A and B for three
    // empty slots the silhouettes are A, B, A. The check for an empty list in isOffered also keeps
    // the modulo from dividing by zero.
    Decor(slot)->SetSilhouette(isOffered ? candidates[served++ % candidates.size()] : "");
  }
}

// --- for the camera ---------------------------------------------------------------------------------

std::optional<Rect> ThroneStage::RoomBounds() const {
  std::optional<Rect> bounds;
  for (auto* picture : object().AllInChildren<engine::SpriteRenderer>())
    if (picture->sprite && picture->object().Name().starts_with("BACKGROUND")) Include(bounds, picture->WorldBounds());
  return bounds;
}

std::optional<Rect> ThroneStage::PlatformBounds() const {
  std::optional<Rect> bounds;
  for (auto* clickable : object().AllInChildren<ThroneRoomClickable>())
    if (auto* box = clickable->object().Get<engine::BoxCollider>(); box && box->IsEnabled())
      Include(bounds, box->WorldBounds());
  if (walkZones)
    for (Rect extent : walkZones->Extents()) Include(bounds, extent);
  if (!bounds) return std::nullopt;
  // Half of the margin goes below and half above: with 0.8, a platform from 1 to 3 becomes 0.6 to
  // 3.4.
  return Rect{bounds->x, bounds->y - platformTopMargin / 2, bounds->width, bounds->height + platformTopMargin};
}

}  // namespace features
