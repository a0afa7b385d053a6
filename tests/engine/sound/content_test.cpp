/*
 * Decodes the game's sound files and checks the samples themselves. Each clip is loaded by name,
 * measured by its length, then read whole by SamplesOf and judged by its loudest sample. Music is
 * also tested where its end meets its beginning.
 */
#include <doctest/doctest.h>

#include "engine/sound/audio_clip.h"
#include "engine/sound/ogg_reader.h"

using namespace engine;

namespace {

// A frame holds two samples, one for each ear, side by side. The buffer is cut to what was really
// read. A clip that cannot be opened gives no samples, hence a peak of 0, which fails the test for
// loudness.
std::vector<std::int16_t> SamplesOf(AudioClip& clip) {
  auto reader = clip.Open();
  if (!reader) return {};
  std::vector<std::int16_t> samples(static_cast<std::size_t>(reader->Frames()) * 2);
  samples.resize(reader->Read(samples));
  return samples;
}

int Peak(std::span<const std::int16_t> samples) {
  int peak = 0;
  // Widening to int comes first, since the size of -32768 does not fit into 16 bits.
  for (int sample : samples) peak = std::max(peak, std::abs(sample));
  return peak;
}

}  // namespace

TEST_CASE("every sound of a match is there, short as its role wants it, and never overloaded") {
  RegisterSounds();
  struct Role {
    float longest;  // seconds
    std::vector<std::string> names;
  };
  // clang-format off
  for (const Role& role : std::vector<Role>{
           {0.12f, {"uiHover", "uiClick", "uiBack", "uiTab", "uiToggle", "hudButtonHover", "hudButtonClick", "timerTick",
                    "pawnMoveStep", "energyGainTick"}},
           {0.4f, {"uiError", "pawnSelect", "moveQueued", "selectionCancel", "actionInvalid", "timerLastSeconds",
                   "moveSwoosh1", "moveSwoosh2", "moveSwoosh3", "moveSwoosh4", "displacement", "damageGeneric",
                   "energySpend"}},
           {1.8f, {"uiConfirm", "rewardClaim", "connectionLost", "connectionBack", "opponentDisconnected",
                   "opponentReconnected", "turnStart", "turnSubmit", "turnResolutionStart", "phaseChange", "timerExpired",
                   "opponentReady", "spellSelect", "spellQueued", "evolveQueued", "duelSmoke", "duelWin", "duelDraw",
                   "shieldAbsorb", "effectApplyGeneric", "effectExpireGeneric", "deathGeneric", "evolveSilver",
                   "summonSpawn", "pawnReveal", "orbSpawn", "orbCollect", "energySteal"}},
           {5, {"deathKing", "evolveGold", "resurrect", "lyeGaiaResurrect", "victory", "defeat", "draw"}}})
    for (const std::string& name : role.names) {
      CAPTURE(name);
      auto clip = Load<AudioClip>("sounds/" + name);
      REQUIRE(clip);
      CHECK(clip->Length() <= role.longest);
      int peak = Peak(SamplesOf(*clip));
      CHECK(peak > 1000);
      // Staying below 32767 rules out samples at either limit of the 16-bit range, where a sound
      // that is too loud gets cut off.
      CHECK(peak < 32767);
    }
  // clang-format on
}

TEST_CASE("music lasts more than three minutes and begins again without a click") {
  RegisterSounds();
  for (const char* name : {"menu", "match"}) {
    CAPTURE(name);
    auto clip = Load<AudioClip>(std::string("music/") + name);
    REQUIRE(clip);
    CHECK(clip->Length() >= 180);
    CHECK(clip->Length() <= 240);
    auto samples = SamplesOf(*clip);
    CHECK(Peak(samples) < 32767);
    double change = 0;
    // Neighbours in the buffer belong to different ears, so a sample is compared with the one two
    // places before it.
    for (std::size_t i = 2; i < samples.size(); ++i) change += std::abs(samples[i] - samples[i - 2]);
    double usual = change / static_cast<double>(samples.size());
    // The jump from the last frame to the first must be no wild exception among the usual steps.
    // If these average 100, it has to stay below 800 in each ear.
    for (std::size_t ear : {0, 1}) CHECK(std::abs(samples[ear] - samples[samples.size() - 2 + ear]) < 8 * usual);
  }
}
