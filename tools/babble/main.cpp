// Speaks the champions' lines, which are written in made-up words. assets/speech/champions.txt tells how.
//
//   babble FILE.txt FOLDER

#include <cstdio>
#include <exception>

#include "../sounds/master.h"
#include "throat.h"

namespace babble {
namespace {

constexpr float Loudness = -21;  // LUFS: a little above the sounds of a match

void Record(const sounds::Block& champion, const std::string& folder) {
  Speaker speaker;
  champion.heading.ReadSettings(1, {speaker});
  for (const sounds::Line& line : champion.lines) {
    sounds::Stereo sound = Speak(ReadGestures(line, speaker), speaker);
    sounds::TrimEnd(sound);
    sounds::BringTo(Loudness, sound);
    sounds::WriteOgg(sound, folder + "/" + champion.heading.words[0] + "_" + line.words[0] + ".ogg");
  }
}

}  // namespace
}  // namespace babble

int main(int count, char** words) {
  if (count != 3) {
    std::fputs("usage: babble FILE.txt FOLDER\n", stderr);
    return 2;
  }
  try {
    for (const sounds::Block& champion : sounds::ReadScript(words[1])) babble::Record(champion, words[2]);
    return 0;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
  }
}
