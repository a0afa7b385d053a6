#pragma once
// The players' mascots beside the board, and the emotes that they carry. Hiding its object hides them.

#include "match/companions/mascots/match_emotes.h"
#include "match/companions/mascots/wheel_opener.h"

namespace engine {
struct Camera;
}  // namespace engine

namespace match {

class RidozManager : public MascotsInMatch, public MascotAnchors, public EmoteTimes {
 public:
  static constexpr int stepOrder = 10;  // when the match and its map are there
  static constexpr float ButtonReach = 400;  // pixels between the pointer and the mascot

  Ref<RidozEmotePanel> ridozEmotePanel;
  static std::span<const base::Field> DescribedFields();

  Mascot* MascotOf(bool isLocal) const { return _cast.Of(isLocal); }

  // --- the opening of a match ---
  Object* ActiveLocalRidozZone() { return ActiveZone(true); }
  Object* ActiveOpponentRidozZone() { return ActiveZone(false); }
  void PlayRidozAppear(bool isLocal);
  void PlayEmoteStart() { _emotes.PlayEmoteStart(); }
  void PlayOpponentEmoteStart() { _emotes.PlayOpponentEmoteStart(); }
  void SetIntroComplete() { _introActive = false; }

  void PlayAutoEmote(AutoEmoteTrigger trigger) override { _emotes.Raise(trigger); }

  // --- tower-defence versus, trailers ---
  void EnsureTDMultiRerazeInitialized() { _cast.versus.EnsureInitialized(object()); }
  void SwapLocalRidoz(Name ridozId) { _cast.SwapLocalRidoz(ridozId); }
  void RespawnForTrailer() { SpawnOnMap(); }

  // --- spectators in the stands, who send what they choose themselves ---
  bool EmoteWheelOpen() const { return _wheel.IsOpen(); }
  void HandleEmoteWheelClick() { _wheel.HandleClick(); }
  bool OpenEmoteWheelForSeat(Object* seatRidoz, RidozEmotePanel::Callback onSelected) {
    return _wheel.OpenForSeat(seatRidoz, std::move(onSelected));
  }

  void Started() override { Start(StartUp()); }
  void Frame() override;
  void Late() override { _emotes.PlayAutoEmote(); }

 private:
  Sequence StartUp();
  void SpawnOnMap();
  void Listen();
  Object* ActiveZone(bool isLocal);
  void FollowPointer(Mascot& own);
  void RoutePress(Vec2 point);

  MascotCast _cast{*this};
  MatchEmotes _emotes{_cast, *this};
  MascotRelay _relay{_cast};
  WheelOpener _wheel{ridozEmotePanel, _cast, _emotes};
  Ref<engine::Camera> _mainCamera;
  bool _introActive = true;
};

}  // namespace match
