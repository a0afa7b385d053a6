#pragma once
// The opening of a match, once for each load of the scene: it empties the stage, presents the players, brings both
// sides onto the board, waits for the others to have seen the same, and hands over to the player. A match that has
// begun already is shown at once.

#include "match/intro/intro_staging.h"
#include "match/intro/sliding_names.h"

namespace engine {
struct Camera;
}

namespace match {

class CameraAdaptateurSpriteWorld;
class CameraController;
class PlayerInputController;
struct TurnAnnouncementController;

class GameIntroController : public Component, public IntroStage, public SlidingNames {
 public:
  static constexpr int stepOrder = 15;  // when mascots and boats are there

  // Looked for where the scene does not set them.
  Ref<engine::Camera> mainCamera;
  Ref<CameraController> cameraController;
  Ref<CameraAdaptateurSpriteWorld> cameraAdapter;
  Ref<engine::Group> gameHUDCanvasGroup;
  Ref<PlayerInputController> playerInputController;
  Ref<TurnAnnouncementController> turnAnnouncement;

  // Seconds of game time.
  float zoomInRatio = 0.5f, zoomDuration = 2;
  float nameStartDelay = 1, nameBetweenDelay = 1;
  float localBoatOffsetFromNames = 3.67f;
  float localRidozDelayFromOpponentJump = 0;
  float ridozBetweenDelay = 1;  // from the orbs to the opponent's mascot
  float minDelayBeforeHud = 3, hudFadeInDuration = 0.5f;
  static std::span<const base::Field> DescribedFields();

  bool IsPlaying() const { return _playing.IsRunning(); }
  void Started() override;

 private:
  void FindParts();
  Sequence Play();
  Sequence PlayInFull();
  Sequence ShowAtOnce();
  void Hide();
  Sequence ZoomOut();
  Sequence PresentPlayers();
  Sequence StageSides();
  void ShowBoard(bool isShown) const;
  void EndStaging() const;
  void HandOver() const;
  void SetControls(bool areOn) const;

  IntroStaging _staging{*this, *this};
  engine::SequenceHandle _playing;
};

}  // namespace match
