/*
 * Turns a card by narrowing it to its edge, swapping the face and widening it again. Apart from
 * opening the card, the pointer handlers only set _wantBack; Frame compares it with _showingBack
 * and moves _phase between 1 and 0, and ApplyScales makes a width of that.
 */
#include "features/profile/champions/profile_card_flip.h"

#include "base/maths.h"
#include "engine/objects/clock.h"
#include "features/parts.h"
#include "ui/sound/sound_manager.h"

namespace features {

void ProfileCardFlip::Enabled() {
  // A card switched off in mid-turn starts again front side up and at full width.
  _wantBack = _closing = false;
  _phase = 1;
  ShowFace(false);
  ApplyScales();
}

void ProfileCardFlip::Frame() {
  constexpr float shortestTurn = 0.01f;
  float step = static_cast<float>(engine::Time().realDelta) / std::max(halfSeconds, shortestTurn);
  // Once begun, closing runs on to the edge even if the pointer changes its mind; the face wanted
  // by then is shown.
  _closing = _closing || _wantBack != _showingBack;
  _phase = base::Clamp01(_closing ? _phase - step : _phase + step);
  if (_closing && _phase == 0) {
    ui::SoundManager::Sfx(_wantBack ? &ui::Sounds::profileCardFlip : &ui::Sounds::profileCardFlipBack);
    ShowFace(_wantBack);
    _closing = false;
  }
  ApplyScales();
}

void ProfileCardFlip::ShowFace(bool isBack) {
  _showingBack = isBack;
  SetActive(front, !isBack);
  SetActive(back, isBack);
}

void ProfileCardFlip::ApplyScales() {
  constexpr float thinnest = 0.001f;
  float size = _showingBack || _wantBack ? hoverScale : 1;
  // The least width keeps the scale off zero.
  for (Ref<Object> face : {front, back}) SetStretch(face, {size * std::max(base::Smoothstep(_phase), thinnest), size});
}

// A finger enters and leaves with every tap, and could never keep a card turned.
void ProfileCardFlip::PointerEnter(engine::PointerEvent& event) {
  if (!event.IsTouch()) _wantBack = true;
}

void ProfileCardFlip::PointerExit(engine::PointerEvent& event) {
  if (!event.IsTouch()) _wantBack = false;
}

void ProfileCardFlip::PointerClick(engine::PointerEvent& event) {
  if (!event.IsTouch() || _showingBack) return onOpen ? onOpen() : void();
  if (Object* row = object().Parent())
    for (ProfileCardFlip* card : row->AllInChildren<ProfileCardFlip>()) card->_wantBack = false;
  // Comes after the loop, which has reset this card as well.
  _wantBack = true;
}

}  // namespace features
