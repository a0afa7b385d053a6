/*
 * Opens a wheel of emotes, follows the pointer over it and hands the chosen emote to a callback.
 * Show stores the emotes and starts the opening; from then on Frame tracks the pointer each frame
 * until the closing has ended. A choice comes through HandleClick, called from outside or by Late
 * when the opening press is let go. The crown and the plain wheel share this path, and _view
 * decides which of them is addressed.
 */
#include "match/companions/wheel/ridoz_emote_panel.h"

#include "base/log.h"
#include "base/maths.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_event.h"
#include "engine/ui/pointers.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"

namespace match {

using ui::InputHelper, ui::SoundManager, ui::Sounds;

// Fields inherited from PlainWheelLook are listed too: _plain refers to this panel for its look,
// so it reads these very values.
FIELDS_OF(RidozEmotePanel, canvasGroup, wheelEmote, crownPrefabPath, openDuration, closeDuration, hoverDuration,
          defaultMoveableScale, deadZoneRadius, defaultMoveableColor, hoverMoveableColor, defaultBorderColor,
          hoverBorderColor)

void RidozEmotePanel::Created() {
  if (wheelEmote) _plain.CacheSlots(*wheelEmote);
  if (canvasGroup) canvasGroup->isInteractable = canvasGroup->blocksPointer = false;
  ShowOpened(0);
}

// Runs at every Show but does its work once: with _view set nothing is loaded again. After a
// failed load the plain wheel serves, and the next Show tries anew.
void RidozEmotePanel::InstallCrown() {
  Ref<engine::Template> crown = _view || !wheelEmote ? nullptr : engine::Load<engine::Template>(crownPrefabPath);
  Object* made = crown ? engine::Spawn(crown, wheelEmote->Parent()) : nullptr;
  if (!made) return;
  made->Rename("WheelEmoteCrown");
  made->MoveAfter(*wheelEmote);
  // Keeps the crown from appearing at full size before the opening scales it up.
  engine::SetScale(made, 0);
  wheelEmote->SetActive(false);
  // From here on ShowOpened scales the crown instead of the plain wheel.
  wheelEmote = made;
  _view = made->Get<EmoteWheelView>();
}

// --- opening and closing ----------------------------------------------------------------------------------------

void RidozEmotePanel::Show(EmoteList emotes, Callback callback) {
  if (emotes.empty()) return;
  object().SetActive(true);
  // The span doesn't own its list, so the pointers are copied; the emotes themselves must outlive
  // the open wheel.
  _emotes.assign(emotes.begin(), emotes.end());
  _callback = std::move(callback);
  _openedFrom = InputHelper::PointerPosition();
  _openedAt = engine::Time().realTime;
  _isHeld = InputHelper::PrimaryHeld();
  // Reset directly and not through SetHovered, since the old index belongs to the previous list;
  // SetEmotes then resets the slots themselves.
  _hovered = -1;
  InstallCrown();
  if (_view) {
    _view->SetColor(_color);
    _view->SetEmotes(emotes);
    _view->BeginOpen();
  } else {
    _plain.SetEmotes(emotes);
  }
  SoundManager::Sfx(&Sounds::emoteWheelOpen);
  _tween.Restart(*this, Open());
}

void RidozEmotePanel::Hide() {
  if (!_isOpen) return;
  _hovered = -1;
  if (_view) {
    _view->SetHovered(-1, nullptr);
    _view->SetPointer(std::nullopt);
  }
  _tween.Restart(*this, Close());
}

Sequence RidozEmotePanel::Open() {
  _isOpen = true;
  if (canvasGroup) canvasGroup->isInteractable = false;
  // Takes the pointer from the first moment, while the group only becomes interactable once fully
  // grown. Close gives both up in the opposite order.
  if (canvasGroup) canvasGroup->blocksPointer = true;
  co_await engine::Tween(openDuration, [this](float t) { ShowOpened(base::Smoothstep(t)); });
  if (canvasGroup) canvasGroup->isInteractable = true;
}

Sequence RidozEmotePanel::Close() {
  if (canvasGroup) canvasGroup->isInteractable = false;
  // An opening cut off halfway has an alpha of 0.5, and the closing goes on from there instead of
  // jumping to 1 first.
  float from = canvasGroup ? canvasGroup->alpha : 1;  // it may be closing already
  co_await engine::Tween(closeDuration, [this, from](float t) { ShowOpened(from * (1 - base::Smoothstep(t))); });
  if (canvasGroup) canvasGroup->blocksPointer = false;
  _isOpen = false;
}

// Alpha and scale share one number, which is why Close can read the state of both from the alpha.
void RidozEmotePanel::ShowOpened(float part) {
  engine::SetAlpha(canvasGroup, part);
  engine::SetScale(wheelEmote, part);
}

// --- choosing ---------------------------------------------------------------------------------------------------

void RidozEmotePanel::Frame() {
  if (_isOpen) TrackPointer();
}

void RidozEmotePanel::TrackPointer() {
  Ref<Object> plane = _view ? _view->plane : wheelEmote;
  Vec2 pixel = InputHelper::PointerPosition();
  std::optional<Vec2> point = plane ? engine::ScreenToLocal(plane, pixel) : std::nullopt;
  // Without a point on the plane the last hover stays as it is.
  if (!point) return;
  const Object* top = world().System<engine::Pointers>().Find(pixel);
  bool isCovered = top && !top->IsInside(object());  // as when the match ends meanwhile
  if (!_view) return SetHovered(isCovered ? -1 : _plain.Pick(*point));
  EmoteWheelView::Picked picked = isCovered ? EmoteWheelView::Picked() : _view->Pick(*point);
  _view->SetPointer(picked.inZone ? std::optional(picked.angle) : std::nullopt);
  SetHovered(picked.index);
}

void RidozEmotePanel::SetHovered(int index) {
  // Called every frame while open, so without this the sound and the fades would start over each
  // time.
  if (index == _hovered) return;
  // _hovered must change first, because HoveredEmote reads it below.
  int before = std::exchange(_hovered, index);
  if (HoveredEmote()) SoundManager::Sfx(&Sounds::emoteWheelHover);
  if (_view) _view->SetHovered(index, HoveredEmote());
  else _plain.MoveHover(before, index);
}

const content::EmoteSO* RidozEmotePanel::HoveredEmote() const {
  return _hovered >= 0 ? _emotes[static_cast<std::size_t>(_hovered)] : nullptr;
}

// The ring grows through under a pointer that rests on the mascot: a click that stays where it is only opens.
void RidozEmotePanel::Late() {
  // A wheel that has closed forgets its opening press, so a late release chooses nothing.
  if (!_isOpen) _isHeld = false;
  if (!_isHeld || (InputHelper::PrimaryHeld() && !InputHelper::PrimaryReleased())) return;
  _isHeld = false;
  Vec2 way = InputHelper::PointerPosition() - _openedFrom;
  if (way.Length() > engine::DragThreshold() && HoveredEmote()) HandleClick();
}

// Of a double click on the mascot, which only opens, too.
bool RidozEmotePanel::IsSecondHalf() const {
  // With a drag threshold of 10, a release 30 pixels away within the double-click time is ignored,
  // while one 40 away counts.
  Vec2 way = InputHelper::PointerPosition() - _openedFrom;
  return engine::Time().realTime - _openedAt < engine::doubleClickWithin && way.Length() < 4 * engine::DragThreshold();
}

void RidozEmotePanel::HandleClick() {
  if (!_isOpen || IsSecondHalf()) return;
  TrackPointer();  // a finger is only known from its press on
  const content::EmoteSO* emote = HoveredEmote();
  if (!_view)
    base::LogInfo(emote ? "[RidozEmotePanel] Send emote: " + emote->emoteName : "[RidozEmotePanel] Close sans emote");
  if (emote && _callback) _callback(*emote);
  Hide();
}

}  // namespace match
