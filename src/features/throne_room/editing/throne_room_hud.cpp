/*
 * Spawns the overlay of the player's room from a template and keeps its labels fixed to things on
 * the stage. News and occupancy are gathered into _slots when Refresh is called or the tracker's
 * counts change, and Late reads that cache every frame to place tags, badges and pips. A change of
 * slots without a Refresh would therefore leave stale badges. Calls about the picker are passed on
 * to the panel of the view. A looping sequence marks waiting champions as seen once no slot is
 * empty.
 */
#include "features/throne_room/editing/throne_room_hud.h"

#include "base/log.h"
#include "content/catalogues.h"
#include "content/device/device_platform.h"
#include "engine/ui/canvas.h"
#include "features/owned/new_throne_item_tracker.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/throne_room/view/throne_room_zoom.h"

namespace features {
namespace {

using Tracker = NewThroneItemTracker;

// Late comes here for the slot pips every frame, so an unchanged count is not set again. A missing
// pip is skipped.
void SetCount(Ref<ui::NotificationPip> pip, int count) {
  if (pip && pip->Count() != count) pip->SetCount(count);
}

// Champions with news who stand on none.
std::vector<std::string> NewsWaitingForSlot() {
  std::vector<std::string> waiting;
  if (Tracker::NewCount() == 0) return waiting;
  for (const content::PawnSO* champion : content::Get().pawns.allPawns) {
    if (!champion || champion->isKing) continue;
    std::string id = champion->pawnId.String();
    // A champion who already stands on a slot is left out, because the pip of that slot counts his
    // news.
    if (Tracker::CountForChampion(id) > 0 && ThroneLoadout::FirstSlotOf(id) < 0) waiting.push_back(id);
  }
  return waiting;
}

}  // namespace

ThroneRoomHud* ThroneRoomHud::Create(ThroneRoomController& room) {
  Object* made = Spawn(content::DevicePlatform::LoadResource<engine::Template>(PrefabPath));
  auto* view = made ? made->Get<ThroneRoomHudView>() : nullptr;
  if (!view) {
    base::LogError("[ThroneRoom] Vue introuvable : UI/ThroneRoomHud (./play --lint en dit plus).");
    return nullptr;
  }
  auto& hud = made->Add<ThroneRoomHud>();
  hud.Init(*view, room);
  return &hud;
}

void ThroneRoomHud::Init(ThroneRoomHudView& view, ThroneRoomController& room) {
  using enum CosmeticType;
  _v = view;
  _room = room;
  if (view.panel) view.panel->Init(room);
  // The type is copied into each handler, since `tag` no longer exists when the click comes.
  for (auto tag : {std::pair{view.kingTag, KingSkin}, {view.ridozTag, Ridoz}, {view.boatTag, Boat}})
    WhenClicked(tag.first, *this, [this, type = tag.second] { _room->OpenCosmetic(type); });
  WhileAlive(Tracker::Instance().CountsChanged, &ThroneRoomHud::UpdateNewPips);
  // Fills _slots before Late first uses it; the defaults would claim that no slot is empty and
  // nothing is new.
  UpdateNewPips();
}

// --- the picker -------------------------------------------------------------------------------------

void ThroneRoomHud::OpenPicker(int slot) {
  if (_v->panel) _v->panel->Open(slot);
}

void ThroneRoomHud::Close() {
  if (_v->panel) _v->panel->Close();
}

bool ThroneRoomHud::IsOverPanel(Vec2 pixel) const {
  // A closed panel is inactive, so the area it would cover counts as free floor.
  return IsActive(_v->panel) && engine::ContainsPixel(_v->panel, pixel);
}

void ThroneRoomHud::SetRemoveHighlight(bool on) {
  if (_v->panel) _v->panel->SetRemoveHighlight(on);
}

void ThroneRoomHud::ClearGhost() {
  if (_v->panel) _v->panel->SetGhost({});
}

// --- tags, badges and pips --------------------------------------------------------------------------

void ThroneRoomHud::Refresh() {
  if (_v->panel) _v->panel->Refresh();
  UpdateNewPips();
}

void ThroneRoomHud::UpdateNewPips() {
  SetCount(_v->kingPip, Tracker::Count(Tracker::Kind::KingSkin));
  SetCount(_v->ridozPip, Tracker::Count(Tracker::Kind::Ridoz));
  SetCount(_v->boatPip, Tracker::Count(Tracker::Kind::Boat));
  bool isNewsWaiting = !NewsWaitingForSlot().empty();
  for (int slot = 0; slot < ThroneLoadout::Count; ++slot) {
    std::string pawnId = ThroneLoadout::Pawn(slot);
    // An occupied slot counts the news of its own champion. An empty one shows 1 if anybody is
    // waiting, however many they are: with three waiting and two slots empty, both pips read 1.
    _slots[slot] = {pawnId.empty(), pawnId.empty() ? isNewsWaiting : Tracker::CountForChampion(pawnId)};
  }
}

// While no slot is empty, no pip in the room stands for them.
Sequence ThroneRoomHud::SeeWhoWalksAbout() {
  for (;;) {
    co_await engine::RealSeconds(ThroneSlotPicker::SeenDelay);
    if (std::ranges::any_of(_slots, &SlotState::isEmpty)) continue;
    // The list is complete before the first mark, so counts that change during the loop don't
    // disturb it.
    for (const std::string& id : NewsWaitingForSlot()) Tracker::MarkChampionSeen(id);
  }
}

void ThroneRoomHud::Late() {
  ThroneStage& stage = _room->Stage();
  Pin(_v->kingTag, stage.kingParent, _v->kingTagOffset);
  Pin(_v->ridozTag, stage.ridozParent, _v->ridozTagOffset);
  Pin(_v->boatTag, stage.boatParent, _v->boatTagOffset);
  KeepSlotsInSight();

  bool isCarrying = _room->DragController() && _room->DragController()->IsDragging();
  // The smallest of the three sizes is the limit: a prefab with fewer badges or pips than slots
  // leaves the last slots bare instead of being read past its end.
  for (std::size_t i = 0; i < std::min({_slots.size(), _v->badges.size(), _v->slotPips.size()}); ++i) {
    Object* slot = stage.SlotTransform(static_cast<int>(i));
    Ref<Object> badge = _v->badges[i];
    SetActive(badge, slot && _slots[i].isEmpty && !isCarrying);
    Pin(badge, slot, _v->occupiedBadgeOffset);
    // While somebody is carried the pips show 0; the cached count is untouched and returns after
    // the drop.
    SetCount(_v->slotPips[i], isCarrying ? 0 : _slots[i].newCount);
    // On an empty slot the pip moves from the middle of the badge by half its size, so by 20 on
    // both axes for a badge of 40 by 40. On an occupied slot it takes the badge's place.
    Pin(_v->slotPips[i], slot, _v->occupiedBadgeOffset, _slots[i].isEmpty ? badge->transform().Size() / 2 : Vec2{});
  }
}

// On a narrow phone the picker would lie over the last one.
void ThroneRoomHud::KeepSlotsInSight() const {
  auto* zoom = _room->object().Get<ThroneRoomZoom>();
  const Object* last = _room->Stage().SlotTransform(ThroneLoadout::Count - 1);
  if (!zoom || !last) return;
  float seenTo = IsOpen() ? _v->panel->transform().Corners()[0].x : engine::CurrentScreen().size.x;
  // Half a ring is added so that the whole ring stays in sight, not just its centre: a slot at x 3
  // with a ring 1 wide needs 3.5.
  zoom->ShowLeftOf(seenTo, last->transform().Position().x + _room->Stage().ringWorldWidth / 2);
}

void ThroneRoomHud::Pin(Part label, Part anchor, Vec2 worldOffset, Vec2 shift) const {
  const engine::Camera* camera = engine::Camera::Main(world());
  if (!camera || !anchor || !_v->anchorsLayer) return;
  // worldOffset is added before the projection and so grows with the zoom, while shift is in units
  // of the layer and doesn't. If the pixel can't be converted, the label stays where it was.
  Vec2 pixel = camera->WorldToScreen(anchor->transform().Position().Flat() + worldOffset);
  if (std::optional<Vec2> local = engine::ScreenToLocal(_v->anchorsLayer, pixel)) SetPosition(label, *local + shift);
}

}  // namespace features
