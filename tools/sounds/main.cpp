// Turns recipes written as text into the sounds of the game.
//
//   sounds FILE.txt FOLDER      renders its recipes, or the piece of music that it holds
//   sounds --measure FILE.txt   only prints loudness, peak and length
//
// Instruments come from assets/sounds/instruments.txt.

#include <cstdio>
#include <exception>

#include "effect.h"
#include "master.h"
#include "track.h"

namespace sounds {
namespace {

constexpr const char* Instruments = "assets/sounds/instruments.txt";

std::string NameOf(const std::string& file) {
  std::size_t folder = file.rfind('/') + 1;
  return file.substr(folder, file.rfind('.') - folder);
}

// Hands each finished sound and its name to `use`.
template <class Use>
void Render(const std::string& file, Use use) {
  Band band(Instruments);
  std::vector<Block> script = ReadScript(file);
  if (script.empty()) return;
  if (script[0].heading.words[0] == "track") return use(NameOf(file), RenderTrack(script, band));
  for (const Block& recipe : script) use(recipe.heading.words[0], RenderEffect(recipe, band));
}

void Write(const std::string& file, const std::string& folder) {
  Render(file, [&](const std::string& name, const Stereo& sound) { WriteOgg(sound, folder + "/" + name + ".ogg"); });
}

void PrintLevels(const std::string& file) {
  Render(file, [](const std::string& name, const Stereo& sound) {
    auto measure = MeasureSound(sound);
    std::printf("%-22s %6.1f LUFS  peak %.2f  %6.2f s\n", name.c_str(), measure.loudness, measure.peak,
                measure.seconds);
  });
}

}  // namespace
}  // namespace sounds

int main(int count, char** texts) {
  std::vector<std::string> words(texts + 1, texts + count);
  try {
    if (words.size() == 2 && words[0] == "--measure") sounds::PrintLevels(words[1]);
    else if (words.size() == 2) sounds::Write(words[0], words[1]);
    else {
      std::fputs("usage: sounds FILE.txt FOLDER | --measure FILE.txt\n", stderr);
      return 2;
    }
    return 0;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
  }
}
