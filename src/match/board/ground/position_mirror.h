#pragma once
// The rules and the server keep each match in one fixed frame. A player sees the board turned, with their own side at
// the bottom of the screen. This turns whatever lies on it, once, on its way in or out.
//
// Marks such as `Position::None`, which stand for no tile, stay what they are.

#include "core/model/action.h"
#include "core/model/turn_result.h"

namespace match {

struct PositionMirror {
  int RotationSteps = 0;        // quarter turns from the server's frame to the view
  int DebugRotationOffset = 0;  // more of them, for developers
  int BoardWidth = 0;           // in the server's frame
  int BoardHeight = 0;

  int EffectiveRotation() const;  // 0 to 3
  bool ShouldMirror() const { return EffectiveRotation() != 0; }

  // From the server's frame to the view.
  core::Position Apply(core::Position position) const;
  core::FacingDirection MirrorFacing(core::FacingDirection facing) const;
  void MirrorGameStateInPlace(core::GameState& state) const;
  void MirrorTurnResultInPlace(core::TurnResult& result) const;
  void UnmirrorActionsInPlace(core::PlayerActions& plan) const;

  // From the view to the server's frame.
  core::Position ApplyInverse(core::Position position) const;
  void MirrorSingleActionInPlace(core::GameAction& action) const;
  void MirrorActionsInPlace(core::PlayerActions& plan) const;

  static core::FacingDirection RotateFacingBySteps(core::FacingDirection facing, int steps);
  static void RotateMapDefinitionInPlace(core::MapDefinition& map, int steps);
};

}  // namespace match
