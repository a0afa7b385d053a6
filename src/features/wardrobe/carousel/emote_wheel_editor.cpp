/*
 * Lets the player arrange owned emotes on a wheel by clicks, drags or the equip button.
 * EmoteWheelPreview measures the ring of slots once and turns a pointer position into a slot
 * index; EmoteWheelEditor acts on that index. The handlers change _wheel and then call Commit,
 * which stores it and redraws list, ring and buttons from it. Prepare must run before slots can be
 * hit, and Populate sees to that.
 */
#include "features/wardrobe/carousel/emote_wheel_editor.h"

#include <numbers>

#include "base/log.h"
#include "base/text.h"
#include "core/rules/cosmetic_defaults.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "features/owned/drag_source.h"
#include "features/parts.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

// Counterclockwise from the x axis, from -180 to 180: (0, 1) gives 90 and (0, -1) gives -90.
float DegreesOf(Vec2 way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>; }

}  // namespace

void EmoteWheelPreview::Prepare(match::EmoteWheelGestures& editor) {
  // Measure adds to _center, _angles and _meanRadius, so a second run would spoil them. The
  // surface marks that it has been done.
  if (_surface) return;
  Measure();
  // Comes before the surface is added, so that this call can't reach it.
  engine::SetPointerTargets(*this, false);
  Object& surface = object().AddChild("EmoteWheelSurface");
  surface.MoveFirst();
  // 2.9 is twice the 1.45 of SlotIndexAt, so the square spans the whole ring that can be hit: a
  // mean radius of 100 gives a side of 290, 145 each way from the centre.
  SetSize(surface, Vec2{1, 1} * std::max(50.0f, 2.9f * _meanRadius));
  surface.transform().SetLocalPosition(_center);
  surface.Add<Picture>().color.a = 0;
  _surface = surface.Add<match::EmoteWheelSurface>();
  _surface->Init(editor);
}

// Without a turn through the screen: a card at the back of the carousel has no size there.
void EmoteWheelPreview::Measure() {
  // The shortest list sets the count, so a slot index found later is valid in all three.
  std::size_t count = std::min({moveableParts.size(), borders.size(), emoteImages.size()});
  std::vector<Vec2> places(count);
  for (std::size_t i = 0; i < count; ++i) {
    // Adds up local positions from the image to this object, leaving out this object's own. Scales
    // and rotations in between are not counted.
    for (Object* at = &emoteImages[i]->object(); at != &object(); at = at->Parent())
      places[i] += at->transform().LocalPosition().Flat();
    _center += places[i] / static_cast<float>(count);
  }
  // A second pass, because angles and radius need the finished centre. Four slots at (100, 0), (0,
  // 100), (-100, 0) and (0, -100) give the centre (0, 0) and a mean radius of 100.
  for (Vec2 place : places) {
    _angles.push_back(DegreesOf(place - _center));
    _meanRadius += (place - _center).Length() / static_cast<float>(count);
  }
}

void EmoteWheelPreview::Show(const std::vector<Ref<Sprite>>& icons) {
  for (std::size_t i = 0; i < emoteImages.size(); ++i)
    ShowSprite(emoteImages[i], i < icons.size() ? icons[i] : nullptr);
}

int EmoteWheelPreview::SlotIndexAt(Vec2 pixel) const {
  std::optional<Vec2> local = engine::ScreenToLocal(object(), pixel);
  // Without measured slots there is no nearest angle, and the search below would return the end of
  // an empty list.
  if (!local || _angles.empty()) return -1;
  Vec2 way = *local - _center;
  if (_meanRadius > 0 && (way.Length() < 0.22f * _meanRadius || way.Length() > 1.45f * _meanRadius)) return -1;
  // The remainder takes the short way round: 170 and -170 differ by 340, which becomes -20 and so
  // 20 degrees.
  auto away = [pointed = DegreesOf(way)](float angle) { return std::abs(std::remainder(pointed - angle, 360.0f)); };
  return static_cast<int>(std::ranges::min_element(_angles, {}, away) - _angles.begin());
}

void EmoteWheelPreview::HighlightSlot(int slot) {
  if (slot == _highlighted) return;
  // Paints whichever slot _highlighted names at the time of the call: first the old one, to
  // restore it, then the new one.
  auto paint = [this](Color part, float scale, Color border) {
    SetColor(moveableParts[_highlighted], part);
    SetScale(moveableParts[_highlighted], scale);
    SetColor(borders[_highlighted], border);
  };
  if (_highlighted >= 0) paint({}, 1, _restingBorder);
  _highlighted = slot;
  if (slot < 0) return;
  // Must be read before painting, or the highlight colour would be kept as the resting one.
  _restingBorder = borders[slot]->color;
  paint(MoveHighlight, HighlightScale, BorderHighlight);
}

void EmoteWheelEditor::Populate(CarouselShop shop) {
  _shop = std::move(shop);
  _emotes = EntriesOf(CosmeticType::Emote);
  _wheel = EmoteWheel::Stored();
  const auto& usual = core::CosmeticDefaults::DefaultEmoteWheel;
  // With nothing stored the wheel starts from the default emotes; they are stored only with the
  // first Commit.
  if (_wheel.ids.empty()) _wheel.ids.assign(usual.begin(), usual.end());
  if (wheelEmote) wheelEmote->Prepare(*this);
  SetActive(_dragGhost, false);
  BuildList();
  SetEquipArmed({});
  PreviewItem(_wheel.At(0));
}

Ref<Sprite> EmoteWheelEditor::GetIcon(const std::string& id) const {
  const CosmeticEntry* emote = FindEntry(_emotes, id);
  return emote ? emote->portrait : nullptr;
}

// --- how it looks -----------------------------------------------------------------------------------

void EmoteWheelEditor::BuildList() {
  DestroyAll(_listItems);
  if (!scrollContent || !slotTemplate) return;
  for (const CosmeticEntry& emote : _emotes) {
    CarouselSlot& item = *ShowCopy(slotTemplate, scrollContent, emote.id);
    item.Show(emote);
    // The id is copied, as the reference into _emotes wouldn't outlast the next Populate.
    WhenClicked(item.button, item, [this, id = emote.id] { OnListItemClicked(id); });
    auto& source = item.object().Add<WardrobeDragSource>();
    source.CanDrag = [owned = emote.owned] { return owned; };
    // The -1 marks a drag from the list, which EndDrag treats differently from one that starts on
    // a slot.
    source.Began = [this, id = emote.id](Event& event) { BeginDrag(id, -1, event); };
    source.Moved = [this](Event& event) { MoveGhost(event); };
    source.Ended = [this](Event& event) { EndDrag(event); };
    _listItems.emplace_back(item);
  }
}

void EmoteWheelEditor::Refresh() {
  for (Ref<CarouselSlot> item : _listItems) {
    std::string id(item->object().Name());
    bool isOnWheel = _wheel.SlotOf(id) >= 0;
    engine::SetAlpha(item->skinIcon, isOnWheel ? 0.4f : 1);
    SetActive(item->isDisplayedOne, isOnWheel);
    SetActive(item->selectedMark, id == _previewedId);
  }
  std::vector<Ref<Sprite>> icons;
  for (const std::string& id : _wheel.ids) icons.push_back(GetIcon(id));
  if (wheelEmote) wheelEmote->Show(icons);
  UpdateActionButtons();
}

// The button is for those who would rather not drag.
void EmoteWheelEditor::UpdateActionButtons() {
  const CosmeticEntry* emote = FindEntry(_emotes, _previewedId);
  // An id that isn't among the emotes counts as owned, which hides the buy buttons; the equip
  // button stays hidden as well, since it needs an entry.
  bool isOwned = !emote || emote->owned;
  SetActive(equipButton, emote && isOwned && _wheel.SlotOf(_previewedId) < 0);
  SetActive(buyButtons, !isOwned);
  if (isOwned || !buyButtons || buyButtons->Offer(_previewedId, _shop)) return;
  base::LogWarning(
      base::Format("[EmoteWheelEditor] '{0}': pas de données de prix pour '{1}' (boutique pas chargée, "
                   "ou itemId boutique != id emote).",
                   object().Name(), _previewedId));
}

void EmoteWheelEditor::Frame() {
  // Tells the centre card from a side one by its alpha, by default 1 against 0.6, so the ring
  // lights up only in front.
  bool isInFront = !CanvasGroup() || CanvasGroup()->alpha >= 0.9f;
  const engine::Touch& finger = engine::Input().Touches()[0];
  // A finger that is down goes before the mouse.
  Vec2 pointer = finger.press.isHeld ? finger.position : engine::Input().MousePosition();
  if (wheelEmote) wheelEmote->HighlightSlot(isInFront ? SlotIndexAt(pointer) : -1);
}

// --- clicks -----------------------------------------------------------------------------------------

void EmoteWheelEditor::PreviewItem(const std::string& id) {
  if (id.empty()) return;
  _previewedId = id;
  Refresh();
}

void EmoteWheelEditor::OnListItemClicked(const std::string& id) {
  SetEquipArmed({});
  PlayEmoteSound(id);
  PreviewItem(id);
}

void EmoteWheelEditor::SurfaceClick(Event& event) {
  int slot = SlotIndexAt(event.position);
  if (slot < 0 || event.pointer == engine::MiddleButton) return;
  // Any button but the middle and right ones previews the slot, or fills it when an emote is
  // armed.
  if (event.pointer != engine::RightButton) return OnWheelSlotClicked(slot);
  if (!_wheel.Holds(slot)) return;
  _wheel.Remove(slot);
  Commit();
}

void EmoteWheelEditor::OnWheelSlotClicked(int slot) {
  if (_pendingEquipId.empty()) return PreviewItem(_wheel.At(slot));
  // Placed before disarming, which clears the id that is read here.
  _wheel.Place(_pendingEquipId, slot);
  SetEquipArmed({});
  Commit();
}

void EmoteWheelEditor::OnEquipClicked() {
  const CosmeticEntry* emote = FindEntry(_emotes, _previewedId);
  if (!emote || !emote->owned || _wheel.SlotOf(emote->id) >= 0) return;
  // A full wheel has no free place, so the emote is armed and OnWheelSlotClicked puts it on the
  // slot clicked next.
  if (_wheel.IsFull()) return SetEquipArmed(emote->id);
  _wheel.ids.push_back(emote->id);
  SetEquipArmed({});
  Commit();
}

void EmoteWheelEditor::SetEquipArmed(const std::string& pendingId) {
  _pendingEquipId = pendingId;
  SetText(equipLabel, pendingId.empty() ? ui::Loc::T("code.emotewheeleditor.equiper") : ui::Loc::T("emote.pick_slot"));
}

void EmoteWheelEditor::Commit() {
  _wheel.Store();
  Refresh();
}

// --- drags ------------------------------------------------------------------------------------------

void EmoteWheelEditor::SurfaceBeginDrag(Event& event) {
  // Looks where the press began, since the pointer may have left that slot by the time the drag is
  // reported.
  int slot = SlotIndexAt(event.pressPosition);
  if (_wheel.Holds(slot)) BeginDrag(_wheel.At(slot), slot, event);
}

void EmoteWheelEditor::BeginDrag(const std::string& id, int fromSlot, Event& event) {
  _dragEmoteId = id;
  _dragSourceSlot = fromSlot;
  engine::Canvas* canvas = engine::CanvasOf(*this);
  if (!_dragGhost && canvas) _dragGhost = engine::Spawn<Picture>("wardrobe/carousel/drag_ghost", canvas->Root());
  // Without a ghost the drag still works, as its id and source are already set for EndDrag.
  if (!_dragGhost) return;
  ShowSprite(_dragGhost, GetIcon(id));
  SetActive(_dragGhost, true);
  _dragGhost->object().MoveLast();
  MoveGhost(event);
}

void EmoteWheelEditor::MoveGhost(Event& event) {
  if (_dragGhost) _dragGhost->transform().SetPosition(event.position);
}

void EmoteWheelEditor::EndDrag(Event& event) {
  SetActive(_dragGhost, false);
  std::string id = std::exchange(_dragEmoteId, "");
  if (id.empty()) return;
  // An emote from the list that is already on the wheel is not placed again; one dragged from a
  // slot may move. A drop outside the ring leaves the wheel as it was.
  bool mayMove = _dragSourceSlot >= 0 || _wheel.SlotOf(id) < 0;
  if (int target = SlotIndexAt(event.position); target >= 0 && mayMove) _wheel.Place(id, target);
  Commit();
}

}  // namespace features
