/*
 * Presents one player by name. PlayNameAnimation fills in that side's text, then drives position
 * and opacity from one clock, so slide and fade cannot drift apart. At the end the display is back
 * at its resting place and hidden, ready for another run.
 */
#include "match/intro/sliding_names.h"

#include "match/playback/motion.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {

using ui::Ease;

void SlidingNames::HideNames() const {
  engine::SetActive(affichageNameBlue, false);
  engine::SetActive(affichageNameRed, false);
}

Sequence SlidingNames::PlayNameAnimation(bool isLocal, std::string name) const {
  Ref<Object> display = isLocal ? affichageNameBlue : affichageNameRed;
  Ref<engine::Group> group = isLocal ? namePlayerBlueCanvasGroup : namePlayerRedCanvasGroup;
  // Without a display the sequence ends at once, before the text is set or the sound plays.
  if (!display) co_return;
  engine::SetText(isLocal ? namePlayerBlueText : namePlayerRedText, name);
  display->SetActive(true);
  ui::SoundManager::Sfx(isLocal ? &ui::Sounds::introBandBlue : &ui::Sounds::introBandRed);
  Vec2 rest = display->transform().AnchoredPosition(), offset{isLocal ? -nameSlideOffset : nameSlideOffset, 0};
  co_await playback::Animate(display, nameTotalDuration, [=, this](Object& shown, float part) {
    float clock = part * nameTotalDuration;
    engine::SetPosition(shown, rest + offset * (1 - Ease::OutQuad(Ease::K(clock, 0, nameSlideInDuration))));
    // K takes a start and a length, hence the subtractions. With the defaults the name appears
    // from 0.5 to 1 s, stays until 2 s and is gone at 2.67 s.
    engine::SetAlpha(group, Ease::K(clock, nameAlphaZeroEnd, nameAlphaFadeInEnd - nameAlphaZeroEnd) -
                                Ease::K(clock, nameAlphaHoldEnd, nameAlphaFadeOutEnd - nameAlphaHoldEnd));
  });
  engine::SetAlpha(group, 0);
  engine::SetPosition(display, rest);
  engine::SetActive(display, false);
}

}  // namespace match
