#include "match/companions/mascots/wheel_opener.h"

#include "base/maths.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "match/companions/setting.h"

namespace match {
namespace {

Vec2 MiddleOf(const Object& mascot) {
  const auto* box = mascot.Get<engine::BoxCollider>();
  bool hasBox = box && box->IsEnabled() && box->size != Vec2{};
  return hasBox ? box->WorldBounds().Center() : mascot.transform().Position().Flat();
}

// Beside the edge of the screen the wheel gives way, so that all of it can be reached and read.
Vec2 WithRoomForWheel(Vec2 place, base::Rect screen) {
  constexpr Vec2 reach{230, 220};  // with the name above its top slot
  return {base::Clamp(place.x, screen.x + reach.x, screen.Right() - reach.x),
          base::Clamp(place.y, screen.y + reach.y, screen.Top() - reach.y)};
}

}  // namespace

void WheelOpener::HandleClick() const {
  if (_wheel) _wheel->HandleClick();
}

void WheelOpener::OpenOn(Object& mascot, Name targetPlayerId) {
  Open(&mascot, [this, targetPlayerId](const content::EmoteSO& emote) { _emotes.PlayChosen(emote, targetPlayerId); });
}

// A closing wheel still takes presses, and no cooldown stands between them and the seats: they hear of one choice.
bool WheelOpener::OpenForSeat(Object* seatRidoz, RidozEmotePanel::Callback onSelected) {
  auto once = std::make_shared<RidozEmotePanel::Callback>(std::move(onSelected));
  return Open(seatRidoz, [once](const content::EmoteSO& emote) {
    if (auto tell = std::exchange(*once, nullptr)) tell(emote);
  });
}

bool WheelOpener::Open(Object* target, RidozEmotePanel::Callback onSelected) {
  if (!_wheel || !target || IsOpen()) return false;
  if (_equippedEmotes.empty()) BuildEquippedEmotes();
  if (_equippedEmotes.empty()) return false;
  _target = target;
  PlaceOnTarget();
  _wheel->SetColor(TargetColor());
  _wheel->Show(_equippedEmotes, std::move(onSelected));
  return true;
}

void WheelOpener::Follow() const {
  if (IsOpen()) PlaceOnTarget();
}

void WheelOpener::PlaceOnTarget() const {
  const engine::Camera* camera = engine::Camera::Main(_wheel->world());
  Object* parent = _wheel->object().Parent();
  if (!_target || !camera || !parent || !parent->transform().IsRectangle()) return;
  if (auto place = engine::ScreenToLocal(parent, camera->WorldToScreen(MiddleOf(*_target))))
    companions::MoveOnMap(&_wheel->object(), WithRoomForWheel(*place, parent->transform().Rect()));
}

content::RidozColor WheelOpener::TargetColor() const {
  if (const auto* identifier = _target->Get<RidozIdentifier>()) return identifier->Color;
  return _cast.Of(true) ? _cast.Of(true)->identifier().Color : content::RidozColor::Blue;
}

}  // namespace match
