#pragma once
// Fingers on the board: a tap, a pan with one finger or two, a pinch. Touches that begin over the interface neither pan
// nor zoom.

#include "match/common.h"

namespace match {

struct TouchGestureDetector : Component {
  static constexpr int GestureCooldown = 3;  // frames

  float dragThreshold = 15;  // pixels until a single finger pans; where buttons let it slip further, so does the board
  FIELDS(TouchGestureDetector, dragThreshold)
  float Slip() const;  // pixels that a tap may move
  bool SingleFingerPanEnabled = true;  // off while a spell is aimed

  // Of this frame.
  float PinchZoomDelta = 0;  // how far the fingers went apart, in fifths of the screen's height
  Vec2 PanScreenDelta;  // pixels
  bool WasTapThisFrame = false;
  bool IsGesturing = false;  // also for some frames after the last one
  double LastTapDuration = 0;  // real seconds

  void Frame() override;

 private:
  bool FollowFinger(Vec2 at);  // whether it pans
  void FollowTwoFingers(Vec2 a, Vec2 b);
  void LiftFinger();

  struct {
    bool isDown = false, isDragging = false, beganOverUi = false;
    Vec2 start, last;
    double startTime = 0;
  } _finger;
  struct {
    bool areDown = false, beganOverUi = false;
    float distance = 0;
    Vec2 middle;
  } _pair;
  int _cooldown = 0;
};

}  // namespace match
