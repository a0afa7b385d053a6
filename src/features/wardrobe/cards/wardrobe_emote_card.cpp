/*
 * Turns the wardrobe card into an editor for the emote wheel and the emotes sent automatically. A
 * socket is either a wheel slot or an automatic one; tapping chooses it, and a tap on an owned
 * emote then fills it. Dragging does the same without choosing first. Wheel changes start from a
 * freshly stored wheel and go through Store, which raises the equipped event, whereas automatic
 * ones go through SetAuto, which renders directly. The wheel and ids kept in members are copies
 * for drawing, refreshed by RenderPreview.
 */
#include "features/wardrobe/cards/wardrobe_emote_card.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/owned/drag_source.h"
#include "features/parts.h"
#include "features/wardrobe/cards/wardrobe_effects.h"
#include "features/wardrobe/words.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using ui::Loc, ui::Rgb, ui::Sounds;

struct Trigger {
  Words title, subtitle;
  // Points to the member of a thumb that marks an emote as used by this trigger.
  Ref<Object> WardrobeThumbView::*mark;
};
// The position is the trigger's number: AutoId and SetAuto cast it to AutoEmoteTrigger, except for
// startOfMatch. Reordering would store emotes under the wrong event.
constexpr Trigger triggers[] = {
    {{"wardrobe.auto.death", "Mort d'une unité"},
     {"wardrobe.auto.death_sub", "Quand une de tes unités meurt"},
     &WardrobeThumbView::deathMark},
    {{"wardrobe.auto.duel", "Début de duel"},
     {"wardrobe.auto.duel_sub", "Au premier duel de chaque phase de duel"},
     &WardrobeThumbView::duelMark},
    {{"wardrobe.auto.kill", "Unité ennemie tuée"},
     {"wardrobe.auto.kill_sub", "Quand une unité adverse meurt"},
     &WardrobeThumbView::killMark},
    {{"wardrobe.auto.start", "Début de partie"},
     {"wardrobe.auto.start_sub", "Quand ton ridoz entre en scène"},
     &WardrobeThumbView::startMark},
};
constexpr int startOfMatch = 3;  // stored apart from those that an event of the turn sends

std::string AutoId(int index) {
  if (index == startOfMatch) return Loadout().GetPersistedStartEmoteId();
  return Loadout().GetAutoEmoteId(static_cast<net::AutoEmoteTrigger>(index));
}

// From its middle, in widths of it.
float DistanceTo(Part part, Vec2 pointer) {
  std::optional<Vec2> local = IsActive(part) ? engine::ScreenToLocal(part, pointer) : std::nullopt;
  // A hidden part, or one without a local point, counts as infinitely far, so it can't become a
  // drop target.
  if (!local) return std::numeric_limits<float>::max();
  Rect rect = part->transform().Rect();
  Vec2 way = *local - rect.Center();
  // Dividing by the width makes the reach scale with the socket: 60 away from the middle of one 80
  // wide is 0.75.
  return std::hypot(way.x, way.y) / rect.width;
}

}  // namespace

void WardrobeEmoteCard::WireOwnParts() {
  WhenClicked(_view->removeButton, *this, &WardrobeEmoteCard::RemoveSlot);
  for (int k = 0; k < std::ssize(_view->slots); ++k) {
    WhenClicked(_view->slots[k]->button, *this, [this, k] { Choose({.slot = k}); });
    // The slot's emote is read when the drag asks for it, since the wheel may have changed after
    // wiring.
    MakeDraggable(
        _view->slots[k]->object(), [k] { return EmoteWheel::Stored().At(k); }, k);
  }
  // Surplus views are dropped so that triggers[k] stays in range wherever the automatic slots are
  // walked.
  if (_view->autoSlots.size() > std::size(triggers)) _view->autoSlots.resize(std::size(triggers));
  for (int k = 0; k < std::ssize(_view->autoSlots); ++k)
    WhenClicked(_view->autoSlots[k]->button, *this, [this, k] { Choose({.autoSlot = k}); });
}

void WardrobeEmoteCard::Open(const std::string& itemId, bool keepsNews) {
  WardrobeCard::Open(itemId, keepsNews);
  // Clears what a previous visit or an interrupted drag may have left, along with the ghost below.
  _chosen = _hovered = {};
  SetActive(_wardrobe->dragGhost, false);
}

void WardrobeEmoteCard::SetFront(bool isFront) {
  WardrobeCard::SetFront(isFront);
  // Only the wheel slot is given up when the card changes place; a chosen automatic slot stays.
  _chosen.slot = -1;
}

// --- how it looks -----------------------------------------------------------------------------------

void WardrobeEmoteCard::RenderPreview(const Entry* selected) {
  // Null makes the base hide its picture and rig, as the wheel takes that space.
  WardrobeCard::RenderPreview(nullptr);
  // Read once per render, ahead of the hint, the sockets and the thumbs' marks, so that they agree
  // with each other.
  _wheel = EmoteWheel::Stored();
  for (int k = 0; k < std::ssize(_autoIds); ++k) _autoIds[k] = AutoId(k);
  RenderWheel();
  SetText(_view->hintText, ui::LocFormat::KeepPunctuation(EmoteHint(selected)));
  bool isAuto = _chosen.autoSlot >= 0;
  // An automatic slot can be emptied whenever it has an emote. A wheel slot must also hold one,
  // and the selected emote must be owned.
  SetActive(_view->removeButton,
            isAuto ? !_autoIds[_chosen.autoSlot].empty() : selected && selected->owned && _wheel.Holds(_chosen.slot));
  SetText(_view->removeLabel, isAuto ? Loc::TOr("wardrobe.auto.remove", "Aucune emote automatique")
                                     : Loc::TOr("wardrobe.remove_slot", "Retirer de la roue"));
}

void WardrobeEmoteCard::RenderWheel() {
  const content::RidozSO* ridoz = content::Get().ridoz.GetById(Loadout().GetPersistedRidozId());
  ShowSprite(_view->wheelRidoz, ridoz ? content::Load(ridoz->portrait) : nullptr);
  for (int k = 0; k < std::ssize(_view->slots); ++k) {
    WardrobeSlotView& slot = *_view->slots[k];
    bool isLit = RenderSocket(slot, {.slot = k}, _wheel.At(k));
    SetColor(slot.numberBg, isLit ? Color{} : Rgb(0xD4A64F));
    SetText(slot.number, std::to_string(k + 1));
    SetScale(slot, isLit ? 1.12f : 1);
  }
  for (int k = 0; k < std::ssize(_view->autoSlots); ++k) {
    WardrobeAutoSlotView& slot = *_view->autoSlots[k];
    // Only the circle grows; the title and subtitle beside it keep their size.
    SetScale(slot.circle, RenderSocket(slot, {.autoSlot = k}, _autoIds[k]) ? 1.08f : 1);
    SetText(slot.title, triggers[k].title());
    SetText(slot.subtitle, triggers[k].subtitle());
  }
}

bool WardrobeEmoteCard::RenderSocket(WardrobeSocketView& view, Socket socket, const std::string& id) const {
  // An id that isn't among the entries is drawn as an empty socket.
  const Entry* emote = Find(id);
  // The socket under a drag lights up just like the chosen one.
  bool isLit = socket == _chosen || socket == _hovered;
  ShowSprite(view.icon, emote ? emote->portrait : nullptr);
  SetActive(view.emptyMark, !emote);
  SetColor(view.frame, isLit ? Color{} : emote ? Rgb(0xF0CF7A) : Rgb(0x3B4A8A));
  return isLit;
}

std::string WardrobeEmoteCard::EmoteHint(const Entry* selected) const {
  // The first match wins: a locked emote, then a chosen automatic slot, a chosen wheel slot, a
  // full wheel, and last the general hint.
  if (selected && !selected->owned)
    return Loc::TOr("wardrobe.emote.locked", "« {0} » n'est pas encore à toi.", selected->name);
  if (_chosen.autoSlot >= 0)
    return Loc::TOr("wardrobe.auto.chosen",
                    "{0} choisi : clique une emote en dessous, elle partira toute seule en partie.",
                    triggers[_chosen.autoSlot].title());
  if (_chosen.slot >= 0)
    return Loc::TOr("wardrobe.emote.slot_chosen", "Emplacement {0} choisi : clique une emote en dessous.",
                    _chosen.slot + 1);
  if (_wheel.IsFull())
    return Loc::TOr("wardrobe.emote.full", "Ta roue est pleine : choisis d'abord l'emplacement à remplacer.");
  return Loc::TOr("wardrobe.emote.hint", "Clique une emote pour la poser, ou choisis d'abord un emplacement.");
}

void WardrobeEmoteCard::RenderMarks(WardrobeThumbView& thumb, const Entry& entry) {
  int slot = _wheel.SlotOf(entry.id);
  SetActive(thumb.wheelMark, slot >= 0);
  SetText(thumb.wheelNumber, std::to_string(slot + 1));
  for (int k = 0; k < std::ssize(triggers); ++k) SetActive(thumb.*triggers[k].mark, _autoIds[k] == entry.id);
  // Bound again at each render because a thumb is reused for other emotes. The -1 says that the
  // drag starts from no slot, so EndDrag accepts any slot as a target.
  MakeDraggable(
      thumb.object(), [id = entry.owned ? entry.id : ""] { return id; }, -1);
}

// --- taps -------------------------------------------------------------------------------------------

void WardrobeEmoteCard::Choose(Socket socket) {
  // Choosing the same socket twice lets go of it. Replacing the whole value also means that a
  // wheel slot and an automatic slot are never chosen together.
  _chosen = socket == _chosen ? Socket{} : socket;
  if (const Entry* emote = Find(_wheel.At(_chosen.slot))) _selected = emote->id;  // a locked one can't be taken off
  Render();
}

void WardrobeEmoteCard::OnThumb(const Entry& entry) {
  // Comes before the ownership test, so locked emotes can be heard too.
  PlayEmoteSound(entry.id);
  // A locked emote is only selected, which brings up its hint and the buy button.
  if (!entry.owned) return WardrobeCard::OnThumb(entry);
  _selected = entry.id;
  // A chosen automatic slot takes the emote; otherwise it goes to the wheel.
  if (_chosen.autoSlot < 0) return PlaceEmote(entry.id);
  SetAuto(_chosen.autoSlot, entry.id);
  Pop();
}

void WardrobeEmoteCard::PlaceEmote(const std::string& id) {
  EmoteWheel wheel = EmoteWheel::Stored();
  // Nothing is overwritten on a full wheel without a chosen slot; only the selection shows.
  if (_chosen.slot < 0 && wheel.IsFull()) return Render();  // the hint asks for a slot
  // The slot is -1 when none is chosen, which gets this far only if the wheel has room.
  wheel.Place(id, _chosen.slot);
  ui::UiSfx::Replace(&Sounds::equip);
  Store(wheel);
  Pop();
}

void WardrobeEmoteCard::SetAuto(int index, const std::string& id) {
  if (index == startOfMatch) Loadout().SetStartEmote(id);
  else Loadout().SetAutoEmoteId(static_cast<net::AutoEmoteTrigger>(index), id);
  // Letting go of the slot before rendering returns the hint and the remove button to their normal
  // state.
  _chosen = {};
  Render();
  // An empty id means the slot was cleared, so there is nothing to bounce.
  if (!id.empty()) Start(wardrobe_effects::Bounce(_view->autoSlots[index]->circle));
}

void WardrobeEmoteCard::RemoveSlot() {
  if (_chosen.autoSlot >= 0) return SetAuto(_chosen.autoSlot, "");
  EmoteWheel wheel = EmoteWheel::Stored();
  // Checked against the stored wheel, which may differ from the one last drawn.
  if (!wheel.Holds(_chosen.slot)) return;
  wheel.Remove(_chosen.slot);
  Store(wheel);
}

void WardrobeEmoteCard::Store(const EmoteWheel& wheel) {
  // Stored before the event is raised, so listeners that read the wheel back find the change, and
  // no slot is chosen by then.
  wheel.Store();
  _chosen.slot = -1;
  equipped.Raise();
}

// --- drags ------------------------------------------------------------------------------------------

void WardrobeEmoteCard::MakeDraggable(Object& part, std::function<std::string()> emoteId, int fromSlot) {
  // A part keeps a single drag source; calling this again replaces its callbacks instead of adding
  // more.
  auto& source = part.GetOrAdd<WardrobeDragSource>();
  // The callbacks hold their own copy of emoteId because the parameter is gone when a drag starts.
  // Only the front card lets go of its emotes, and only those it lists.
  source.CanDrag = [=, this] { return _isFront && Find(emoteId()); };
  source.Began = [=, this](engine::PointerEvent& event) { BeginDrag(emoteId(), fromSlot, event.position); };
  source.Moved = [this](engine::PointerEvent& event) { MoveDrag(event.position); };
  source.Ended = [this](engine::PointerEvent& event) { EndDrag(event.position); };
}

void WardrobeEmoteCard::BeginDrag(const std::string& id, int fromSlot, Vec2 pointer) {
  _dragId = id;
  _dragFrom = fromSlot;
  // Relies on CanDrag having found this id; Find's result isn't checked here.
  ShowSprite(_wardrobe->dragGhost, Find(id)->portrait);
  SetActive(_wardrobe->dragGhost, true);
  // Places the ghost under the pointer at once, without waiting for the first move.
  MoveDrag(pointer);
}

void WardrobeEmoteCard::MoveDrag(Vec2 pointer) {
  // Measured from the middle of the wardrobe's rectangle. If the pointer has no local point, the
  // ghost stays where it was.
  if (std::optional<Vec2> local = engine::ScreenToLocal(_wardrobe, pointer))
    SetPosition(_wardrobe->dragGhost, *local - _wardrobe->transform().Rect().Center());
  Socket under = SocketAt(pointer);
  // Moves come often, so the wheel is redrawn only when the socket under the pointer changes.
  if (std::exchange(_hovered, under) != under) RenderWheel();
}

void WardrobeEmoteCard::EndDrag(Vec2 pointer) {
  Socket target = SocketAt(pointer);
  // The drag's state is cleared before any of the returns below, so each outcome leaves no ghost
  // or lit socket behind.
  std::string id = std::exchange(_dragId, "");
  _hovered = {};
  SetActive(_wardrobe->dragGhost, false);
  // An emote dragged from the wheel onto an automatic slot stays on the wheel as well.
  if (target.autoSlot >= 0 && Find(id) && Find(id)->owned) return SetAuto(target.autoSlot, _selected = id);
  // Dropping on the slot it came from, or outside any socket, changes nothing; dragging an emote
  // away doesn't remove it.
  if (target.slot >= 0 && target.slot != _dragFrom && Find(id)) return DropOnWheel(_selected = id, target.slot);
  Render();
}

void WardrobeEmoteCard::DropOnWheel(const std::string& id, int slot) {
  EmoteWheel wheel = EmoteWheel::Stored();
  wheel.Place(id, slot);
  ui::SoundManager::Sfx(&Sounds::equip);
  Store(wheel);
  // Asks the wheel where the emote ended up after placing it, and bounces that slot.
  Start(wardrobe_effects::Bounce(_view->slots[wheel.SlotOf(id)]));
}

WardrobeEmoteCard::Socket WardrobeEmoteCard::SocketAt(Vec2 pointer) const {
  constexpr float reach = 0.75f;
  Socket nearest;
  // Starting at the reach leaves out anything farther. With slots at 0.6 and 0.4 the first is
  // taken, then replaced by the nearer second.
  float least = reach;
  for (int k = 0; k < std::ssize(_view->slots); ++k)
    if (float distance = DistanceTo(_view->slots[k], pointer); distance < least) {
      least = distance;
      nearest.slot = k;
    }
  // Automatic slots count only if no wheel slot was in reach, and the first one within reach ends
  // the search, even if a later one is nearer.
  for (int k = 0; nearest == Socket{} && k < std::ssize(_view->autoSlots); ++k)
    if (DistanceTo(_view->autoSlots[k]->circle, pointer) <= reach) nearest.autoSlot = k;
  return nearest;
}

}  // namespace features
