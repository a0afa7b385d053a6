/*
 * Brings the throne room up over the menu, keeps it current and takes it away again. Open hands
 * the navigator callbacks for label, entry, exit and back, and the real work happens in
 * EnterRoomInternal and ExitRoomInternal. A null _visit means the player's own room, which gets
 * HUD, decor, dragging and updates on his belongings; a visit gets a card instead. Changes end in
 * RefreshAllPreviews, which redraws stage, rings and HUD together. The collection panel takes the
 * stage's place while _collectionOpen is set.
 */
#include "features/throne_room/throne_room_controller.h"

#include "base/text.h"
#include "content/device/device_platform.h"
#include "features/collection/champion_collection_panel.h"
#include "features/owned/new_throne_item_tracker.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/editing/throne_room_hud.h"
#include "features/throne_room/stage/throne_stage.h"
#include "features/throne_room/throne_visit.h"
#include "features/throne_room/view/throne_room_zoom.h"
#include "features/wardrobe/carousel/cosmetic_carousel_popup.h"
#include "features/wardrobe/open_wardrobe.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using engine::Inactive, menu::MenuNavigator, ui::Loc, ui::SoundManager, ui::Sounds;
using Room = ThroneRoomController;

FIELDS_OF(ThroneRoomController, salleDuTroneRoot, castlePipOffset)

namespace {

// Keys under which connections are made, so that Disconnect can drop them one by one.
constexpr std::string_view equipping = "equipping", owning = "owning", framing = "framing";

ChampionCollectionPanel* Collection() {
  return engine::World::Current().Find<ChampionCollectionPanel>(Inactive::Include);
}

// The name is put in as it is, whatever braces it holds.
std::string LabelOf(const ThroneVisit& visit) {
  std::string label = Loc::TOr("profile.throne_of", "Salle du trône de {0}");
  std::size_t place = label.find("{0}");
  // 3 is the length of the "{0}" mark; a translation without it is shown unchanged.
  return place == std::string::npos ? label : label.replace(place, 3, visit.username);
}

}  // namespace

Room* Room::FindInScene() { return engine::World::Current().Find<Room>(Inactive::Include); }
std::string Room::BackLabelRoom() { return Loc::T("code.throneroomcontroller.salle_du_trone"); }
std::string Room::OwnLabel() const {
  return _collectionOpen ? Loc::TOr("menu.title.collection", BackLabelCollection) : BackLabelRoom();
}
ThroneStage& Room::Stage() const { return *salleDuTroneRoot; }
ThroneRoomHud* Room::Hud() const { return _hud.Get(); }
// The component stays on the object after the own room is left, so a visit has to be ruled out
// here rather than by its absence.
ThroneDragController* Room::DragController() const { return _visit ? nullptr : object().Get<ThroneDragController>(); }

void Room::Created() { SetActive(salleDuTroneRoot, false); }

void Room::Started() {
  Object* castle = MenuNavigator::Instance() ? MenuNavigator::Instance()->object().FindDeep(CastleObjectName) : nullptr;
  ui::NotificationPip* pip = NewThroneItemTracker::AttachPip(castle, 40, {}, true, ui::PipSource::NewThroneItems);
  if (pip) pip->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  SetPosition(pip, castlePipOffset);
}

// --- coming and going -------------------------------------------------------------------------------

void Room::Open(std::shared_ptr<const Visit> visit) {
  MenuNavigator* navigator = MenuNavigator::Instance();
  // Without a navigator the room opens directly, with no label and no way back through the menu.
  if (!navigator) return EnterRoomInternal(visit);
  menu::ExternalSurface surface;
  surface.Label = [this, visit] { return visit ? LabelOf(*visit) : OwnLabel(); };
  surface.OnEnter = [this, visit] { EnterRoomInternal(visit); };
  surface.OnExit = [this] { ExitRoomInternal(); };
  surface.OnBack = [this] { return HandleBack(); };
  navigator->OpenExternalSurface(std::move(surface));
}

void Room::EnterThroneRoom() {
  // Does nothing if the own room is already shown, but does lead there from a visit.
  if (!_inThroneRoom || _visit) Open(nullptr);
}

void Room::VisitThroneRoom(Visit visit) { Open(std::make_shared<const Visit>(std::move(visit))); }

void Room::EnterAndOpenCosmetic(CosmeticType type, const std::string& itemId) {
  EnterThroneRoom();
  OpenWardrobe(type, itemId);
}

void Room::ExitThroneRoom() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (!_inThroneRoom || !navigator || !navigator->ActiveSurface()) return ExitRoomInternal();
  // With the flag left on, HandleBack would use this step to return from the collection instead of
  // leaving.
  _collectionOpen = false;
  navigator->GoBack();
}

// Closes one layer at a time, the collection before the HUD. False means that nothing inside the
// room was left to close.
bool Room::HandleBack() {
  if (_collectionOpen) ReturnFromCollection();
  else if (_hud && _hud->IsOpen()) _hud->Close();
  else return false;
  return true;
}

void Room::EnterRoomInternal(std::shared_ptr<const Visit> visit) {
  // The flag is set in the same step as it is tested, and stays off if there is no stage. A second
  // entry stops here, so going from one room to another needs ExitRoomInternal in between.
  if (!salleDuTroneRoot || std::exchange(_inThroneRoom, true)) return;
  _visit = std::move(visit);
  _collectionOpen = false;
  Active = this;
  SoundManager::Sfx(&Sounds::windowOpen);
  _menu.Hide(!_visit);
  // The stage must be active before the steps below, because FrameRoom and RefreshAllPreviews turn
  // back on a hidden one. Setup comes before the refresh so that the decor exists when Show fills
  // it.
  SetActive(salleDuTroneRoot, true);
  if (!_visit) FollowBelongings();
  SetupInteractiveRoom();
  RefreshAllPreviews();
  ThroneMenuCover::SetRoomEditButton(!_visit);
  if (_visit) _visitCard = Part(ThroneVisitCard::Show(*_visit)).Get();
}

void Room::ExitRoomInternal() {
  if (!std::exchange(_inThroneRoom, false)) return;
  _collectionOpen = false;
  SoundManager::Sfx(&Sounds::windowClose);
  TeardownInteractiveRoom();
  ThroneMenuCover::SetRoomEditButton(false);
  Destroy(_visitCard);
  SetActive(Collection(), false);
  SetActive(salleDuTroneRoot, false);
  _menu.Restore();
  Disconnect(equipping);
  Disconnect(owning);
  // Another room may have become the active one meanwhile; its entry is left alone.
  if (Active == this) Active = nullptr;
  // Cleared last, since TeardownInteractiveRoom asks DragController, whose answer depends on it.
  _visit = nullptr;
}

// Called for the own room: a newly equipped skin or a change of ownership redraws the figures
// until ExitRoomInternal drops both connections.
void Room::FollowBelongings() {
  if (auto* carousel = world().Find<CosmeticCarouselPopup>(Inactive::Include))
    WhileAlive(carousel->OnSkinEquippedEvent, &Room::RefreshAllPreviews, equipping);
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileAlive(network.ownership.OnOwnershipChanged, &Room::RefreshAllPreviews, owning);
  ui::AskServer(salleDuTroneRoot, [&network] { network.ownership.RefreshOwnership(); });
}

void Room::SetupInteractiveRoom() {
  if (!_visit) {
    // The HUD comes first because its view supplies the ring sprite; without a HUD there is no
    // decor, though dragging is still set up.
    _hud = ThroneRoomHud::Create(*this);
    if (_hud) Stage().AddDecor(_hud->View().portalRing);
    object().GetOrAdd<ThroneDragController>().Init(*this);
  }
  FrameRoom();
  WhileAlive(engine::ScreenChanged(), &Room::FrameRoom, framing);
}

// Not behind the collection, which hides what the room is measured by: the way back does it then.
void Room::FrameRoom() {
  // A screen change behind the collection leaves this false, which tells ReturnFromCollection to
  // make up for it.
  _isFramed = IsActive(salleDuTroneRoot);
  if (!_isFramed) return;
  bool isPhone = content::DevicePlatform::IsMobile();
  auto& zoom = object().GetOrAdd<ThroneRoomZoom>();
  zoom.End();
  // Phones also pass the platform and the screen area left free by the menu; other devices frame
  // by the room's bounds alone.
  zoom.Begin(engine::Camera::Main(world()), Stage().RoomBounds(), isPhone ? Stage().PlatformBounds() : std::nullopt,
             isPhone ? ThroneMenuCover::FreeScreenArea() : std::nullopt);
}

void Room::TeardownInteractiveRoom() {
  if (ThroneDragController* drag = DragController()) drag->Cancel();
  Disconnect(framing);
  object().GetOrAdd<ThroneRoomZoom>().End();
  Destroy(_hud);
  Stage().RemoveDecor();
}

// --- arranging --------------------------------------------------------------------------------------

void Room::OpenCosmetic(CosmeticType type) { OpenWardrobe(type); }

void Room::OpenChampionSlot(int slotIndex) {
  // Without a HUD there is no picker, so the collection serves in its place.
  if (_hud) _hud->OpenPicker(slotIndex);
  else OpenCollectionForSlot(slotIndex);
}

void Room::OpenCollectionForChampion(int slotIndex, base::Name pawnId) {
  if (_hud) _hud->Close();
  OpenCollectionForSlot(slotIndex, pawnId);
}

void Room::OpenCollectionForSlot(int slotIndex, base::Name pawnId) {
  ShowCollection(true);
  ChampionCollectionPanel* collection = Collection();
  if (!collection) return;
  if (Group* group = collection->object().Get<Group>()) {
    group->alpha = 1;
    group->blocksPointer = group->isInteractable = true;
  }
  collection->OpenForThroneSlot(slotIndex, pawnId);
}

void Room::ReturnFromCollection() {
  // A return that comes after the room was left must not switch the stage on again.
  if (!_inThroneRoom) return;
  // Shows the stage before framing and refreshing, as both skip a hidden one.
  ShowCollection(false);
  if (!_isFramed) FrameRoom();
  RefreshAllPreviews();
}

// Stage and HUD are shown exactly when the collection is not, and the label is renewed after the
// flag it depends on.
void Room::ShowCollection(bool isShown) {
  if (ThroneDragController* drag = DragController()) drag->Cancel();  // a second finger may have opened it
  _collectionOpen = isShown;
  SetActive(_hud, !isShown);
  SetActive(salleDuTroneRoot, !isShown);
  if (_inThroneRoom) ThroneMenuCover::SetSharedProfileVisible(!isShown);
  SetActive(Collection(), isShown);
  if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->SetExternalLabel(OwnLabel());
}

// Not behind the collection, where nobody could walk, nor while somebody is carried: what ends either refreshes anyway.
void Room::RefreshAllPreviews() {
  if (!IsActive(salleDuTroneRoot) || (DragController() && DragController()->IsDragging())) return;
  Stage().Show(ThroneLineup::Of(_visit.get()));
  ResetRings();
  if (_hud) _hud->Refresh();
}

void Room::SetSlotHover(int slot, bool hover) {
  // While somebody is carried, hover changes are dropped, so the aura does not move to the slots
  // passed on the way.
  if (!DragController() || !DragController()->IsDragging()) Stage().SetSlotHover(slot, hover);
}

void Room::ResetRings() { Stage().ResetRings(_hud ? _hud->SelectedSlot() : -1); }

}  // namespace features
