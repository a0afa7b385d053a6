#pragma once
// The two strips of the phase bar. Each slides so that what is being played stands in its middle.

#include "engine/text/text.h"
#include "match/hud/resolution/phase_colors.h"
#include "match/playback/resolution_phase_feed.h"

namespace engine {
struct Group;
}

namespace match {

// What the bar's template says. Times are real seconds.
struct PhaseBarLook {
  Ref<Object> phaseTrack, spellTrack, spellChipTemplate;
  Ref<engine::Text> phaseLabelTemplate;
  Ref<engine::Graphic> phaseChevronTemplate, spellChevronTemplate;
  std::vector<PhaseColor> phaseColors;
  float phaseGap = 12, sideScale = 0.6f, sideAlpha = 0.55f, sideBlur = 0.45f;
  float currentGlow = 0.85f, faceTint = 0.35f, sideGlow = 0.6f, glowSoftness = 0.7f, glowDilate = 0.35f;
  float phaseTransition = 0.35f;
  float phaseEntryOffset = 0.9f;  // phases
  float spellSpacing = 60, currentSpellScale = 1.15f, sideSpellScale = 0.85f, sideSpellAlpha = 0.6f;
  float spellVisibleRadius = 3;  // chips
  float spellTransition = 0.3f;
};

// A place among a strip's items that follows its target.
struct StripPosition {
  float shown = 0, target = 0, velocity = 0;
  void Follow(float transition, float delta);
};

class PhaseStrip {
 public:
  explicit PhaseStrip(const PhaseBarLook& look) : _look(look) {}

  void Build(ResolutionPhaseFeed::Phases phases);
  std::optional<Color> MoveTo(std::string_view phase);  // its colour; none for a phase that isn't on the strip
  void Write();  // the names of its phases
  void Update(float delta);
  void Clear();
  bool IsEmpty() const { return _labels.empty(); }

 private:
  struct Label {
    std::string phase;
    Ref<engine::Text> text;
    Color color;
    float width = 0;
    float distance = 0, scale = 1, alpha = 1, center = 0;  // as of this frame
    float HalfWidth() const { return width * scale / 2; }
  };
  void GiveUnderlay(engine::Text& text);
  void Measure(float between);
  float ScrollOffset() const;
  void Light(const Label& label) const;

  const PhaseBarLook& _look;
  std::vector<Label> _labels;
  std::vector<Ref<engine::Graphic>> _chevrons;
  std::unique_ptr<engine::Material> _underlaid;  // of all labels that have no glow of their own
  StripPosition _position;
};

class SpellStrip {
 public:
  explicit SpellStrip(const PhaseBarLook& look) : _look(look) {}

  void Build(ResolutionPhaseFeed::Chips chips, Color color);
  void Play(ResolutionPhaseFeed::Keys keys);
  void Update(float delta);
  void Clear();

 private:
  struct Chip {
    int key = 0;
    Ref<engine::Group> group;
    bool isPlaying = false;
  };
  void AddChip(const ResolutionSpellChip& chip, Color color);
  float FallOff(float distance, float top) const;

  const PhaseBarLook& _look;
  std::vector<Chip> _chips;
  std::vector<Ref<engine::Graphic>> _chevrons;
  StripPosition _position;
};

}  // namespace match
