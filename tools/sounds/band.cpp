/*
 * Reads instruments from a script into a map by name, from which recipes look them up.
 */
#include "band.h"

namespace sounds {

Band::Band(const std::string& file) {
  for (const Block& block : ReadScript(file)) {
    const auto& words = block.heading.words;
    Tone tone;
    // Copies a finished tone, so the other instrument has to stand further up in the file.
    if (words.size() == 3 && words[1] == "from") tone = Find(block.heading, words[2]);
    else if (words.size() != 1) block.heading.Fail("wants \"name\" or \"name from other\"");
    for (const Line& line : block.lines) line.ReadSettings(0, {tone});
    _tones[words[0]] = tone;
  }
}

const Tone& Band::Find(const Line& line, const std::string& name) const {
  auto found = _tones.find(name);
  if (found == _tones.end()) line.Fail("no instrument is called \"" + name + "\"");
  return found->second;
}

}  // namespace sounds
