/*
 * Shows one puzzle of a sprint as an icon, either with its outcome or as merely played, and
 * formats the sprint's clock.
 */
#include "features/puzzles/sprint/sprint_sequence_icon.h"

#include "base/text.h"

namespace features {

// Returns the spawned object even if it carries no SprintSequenceIcon, in which case it stays
// unbound; without a model it returns null.
Object* SprintSequenceIcon::Add(Ref<engine::Template> model, Part host, const core::SprintPuzzleAttempt& attempt) {
  Object* made = model ? engine::Spawn(model, host) : nullptr;
  if (auto* icon = made ? made->Get<SprintSequenceIcon>() : nullptr)
    icon->Bind(attempt.Success, attempt.Difficulty, attempt.Attempts);
  return made;
}

void SprintSequenceIcon::Bind(bool success, int difficulty, int attempts) {
  SetSprite(icon, success ? successSprite : failSprite);
  SetColor(icon, success ? successIconColor : failIconColor);
  SetColor(background, success ? successColor : failColor);
  // Difficulty 30 solved at the second try reads "30 (2)".
  SetText(difficultyText, base::Format("{0} ({1})", difficulty, attempts));
  SetColor(difficultyText, success ? successColor : failColor);
}

void SprintSequenceIcon::ShowAsPlayed() {
  SetSprite(icon, playedSprite);
  SetColor(background, playedColor);
  SetText(difficultyText, "");
}

std::string SprintClockText(float remainingSeconds) {
  // Drops the fraction: 125.9 becomes 125 and reads "2:05", and the last second already shows
  // "0:00".
  int seconds = static_cast<int>(remainingSeconds);
  return base::Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

}  // namespace features
