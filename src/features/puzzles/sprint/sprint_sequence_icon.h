#pragma once
// One puzzle of a sprint: whether it is solved, how hard it is, how often it was tried.

#include "core/model/server_records.h"
#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "features/common.h"

namespace features {

struct SprintSequenceIcon : Component {
  Ref<Picture> icon;
  Ref<Graphic> background;
  Ref<Text> difficultyText;
  Ref<Sprite> successSprite, failSprite, playedSprite;
  Color successColor{0.94f, 0.81f, 0.48f, 1}, failColor{0.9f, 0.3f, 0.3f, 1};
  Color successIconColor, failIconColor{0, 0, 0, 1}, playedColor{0.62f, 0.67f, 0.87f, 1};
  FIELDS(SprintSequenceIcon, icon, background, difficultyText, successSprite, failSprite, playedSprite, successColor,
         failColor, successIconColor, failIconColor, playedColor)

  static Object* Add(Ref<engine::Template> model, Part host, const core::SprintPuzzleAttempt& attempt);
  void Bind(bool success, int difficulty, int attempts = 1);
  void ShowAsPlayed();  // nothing is decided yet
};

std::string SprintClockText(float remainingSeconds);  // "2:05"

}  // namespace features
