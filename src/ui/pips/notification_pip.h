#pragma once
// The small badge that says that something waits:
//
//   <pip source="claimable-quests" tone="reward" anchor="top-right"/>
//   <pip id="unread" notificationPip.style="number"/>       unread->SetCount(3);

#include "engine/text/text.h"
#include "ui/pips/pip_counts.h"
#include "ui/style/rgb.h"

namespace ui {

enum class PipTone { Alert, Reward };
ENUM(PipTone, Alert, Reward)
enum class PipStyle { Exclamation, Number };
ENUM(PipStyle, Exclamation, Number)

class NotificationPip : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr double QuietSeconds = 4;  // what is counted when a screen opens makes no sound

  PipSource source = PipSource::Manual;
  PipTone tone = PipTone::Alert;
  PipStyle style = PipStyle::Exclamation;
  std::int32_t maxDisplayed = 99;
  bool showNumber = true;  // off: the number style is a plain dot
  float height = 28, dotSize = 16;
  float paddingRatio = 0.25f, fontRatio = 0.62f;  // of the height
  bool animate = true;
  float popSeconds = 0.45f, bumpSeconds = 0.35f, pulseInterval = 2.6f, pulseSeconds = 1.3f, hopInterval = 1.8f;
  base::Color alertFill = Rgb(0xE8394A), alertRim = Rgb(0xFFF0C2), alertText;
  base::Color rewardFill = Rgb(0xF2C552), rewardRim = Rgb(0xFFF6D8), rewardText = Rgb(0x3A2303);
  base::Color outlineColor = Rgb(0x070B24, 230);
  float glowAlpha = 0.55f;
  engine::Ref<engine::Object> body, core;  // the first pops and bumps; the second, without the rings, hops
  engine::Ref<engine::Graphic> glow, pulse, pulse2, outline, fill, shine, rim;
  engine::Ref<engine::Text> label;
  FIELDS(NotificationPip, source, tone, style, maxDisplayed, showNumber, height, dotSize, paddingRatio, fontRatio,
         animate, popSeconds, bumpSeconds, pulseInterval, pulseSeconds, hopInterval, alertFill, alertRim, alertText,
         rewardFill, rewardRim, rewardText, outlineColor, glowAlpha, body, core, glow, pulse, pulse2, outline, fill,
         shine, rim, label)

  // A new one at the upper right corner of its parent.
  static NotificationPip* Attach(engine::Part parent, PipSource source, float height, base::Vec2 offset = {},
                                 bool animate = true);
  // The parent's pip of this name, as it is; else a new one.
  static NotificationPip* AttachOnce(engine::Part parent, std::string_view name, PipSource source, float height,
                                     base::Vec2 offset, bool animate);

  int Count() const { return _count; }
  void SetCount(int count);  // hidden unless above 0

  bool Bang() const { return style == PipStyle::Exclamation; }
  base::Color FillColor() const { return tone == PipTone::Alert ? alertFill : rewardFill; }
  base::Color RimColor() const { return tone == PipTone::Alert ? alertRim : rewardRim; }
  base::Color TextColor() const { return tone == PipTone::Alert ? alertText : rewardText; }

  void Enabled() override;
  void Frame() override;

 private:
  void PlaySound() const;
  void Layout();
  float ShowLabel(float side);  // the width that the pip needs
  float Swell(float delta);
  bool MayMove();
  void Hop();
  void Pulse();
  void ShowRing(engine::Ref<engine::Graphic> ring, float age, float growth, float alpha) const;

  static inline engine::Ref<NotificationPip> _mover;
  int _count = 0;
  float _popT = -1, _bumpT = -1, _pulseClock = 0;  // seconds; below 0: not under way
  double _sfxQuietUntil = std::numeric_limits<double>::max();
};

// The plainer badge of the puzzles' notifications.
class NotificationBadge : public engine::Component {
 public:
  engine::Ref<engine::Object> badgeRoot;  // none: its own children come and go
  engine::Ref<engine::Text> countLabel;
  std::int32_t maxDisplayed = 9;
  FIELDS(NotificationBadge, (badgeRoot, engine::MayMiss), countLabel, maxDisplayed)

  void Apply(int unread);
  void Enabled() override;

 private:
  int _shown = -1;
  double _sfxQuietUntil = 0;
};

}  // namespace ui
