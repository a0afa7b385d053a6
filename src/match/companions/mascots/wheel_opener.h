#pragma once
// Opens the wheel of emotes over a mascot, keeps it there, and passes on what is chosen.

#include "match/companions/mascots/match_emotes.h"
#include "match/companions/wheel/ridoz_emote_panel.h"

namespace match {

class WheelOpener {
 public:
  WheelOpener(const Ref<RidozEmotePanel>& wheel, const MascotCast& cast, MatchEmotes& emotes)
      : _wheel(wheel), _cast(cast), _emotes(emotes) {}

  void BuildEquippedEmotes() { _equippedEmotes = MatchEmotes::Equipped(); }
  bool IsOpen() const { return _wheel && _wheel->IsOpen(); }
  void HandleClick() const;

  // Whichever mascot it is opened on, the player's own shows the emote; the server is told whom it is meant for.
  void OpenOn(Object& mascot, Name targetPlayerId);
  bool OpenForSeat(Object* seatRidoz, RidozEmotePanel::Callback onSelected);
  void Follow() const;  // each frame, as the camera moves

 private:
  bool Open(Object* target, RidozEmotePanel::Callback onSelected);
  void PlaceOnTarget() const;
  content::RidozColor TargetColor() const;

  const Ref<RidozEmotePanel>& _wheel;
  const MascotCast& _cast;
  MatchEmotes& _emotes;
  std::vector<const content::EmoteSO*> _equippedEmotes;
  Ref<Object> _target;
};

}  // namespace match
