// Turns drawings written as text into the pictures of the game.
//
//   art --figure ID FOLDER                  bakes one for the game
//   art --pictures SET FOLDER               bakes a folder of icons, tiles or marks
//   art --sheet FILE.png FIGURE[:SKIN]...   looks at figures, all levels, front and back
//   art --strips FILE.png FIGURE[:SKIN]     looks at its animations
//   art --rig FILE.png NAME HEIGHT          the same for a small rig; below 0 its origin is in the middle
//   art --board FILE.png THEME FIGURE...    looks at figures where they play
//   art --icons FILE.png SET...             looks at icons, tiles, marks

#include <cstdio>
#include <exception>
#include <string>
#include <vector>

#include "bake.h"
#include "picture_set.h"
#include "sheet.h"

// Fonts and settings that the drawing libraries keep until the end are no leaks.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }

int main(int count, char** texts) {
  std::vector<std::string> words(texts + 1, texts + count);
  try {
    if (words.size() == 3 && words[0] == "--figure") art::BakeFigure("assets/figures", words[1], words[2]);
    else if (words.size() == 3 && words[0] == "--pictures") art::BakePictureSet("assets/art", words[1], words[2]);
    else if (words.size() == 4 && words[0] == "--rig")
      art::WriteRigStrips("assets", words[2], std::stof(words[3]), words[1]);
    else if (words.size() > 3 && words[0] == "--board")
      art::WriteBoard("assets", {words.begin() + 3, words.end()}, words[2], words[1]);
    else if (words.size() > 2 && words[0] == "--icons")
      art::WritePictureSheet("assets/art", {words.begin() + 2, words.end()}, words[1]);
    else if (words.size() > 2 && words[0] == "--sheet")
      art::WriteFigureSheet("assets/figures", {words.begin() + 2, words.end()}, words[1]);
    else if (words.size() == 3 && words[0] == "--strips") art::WriteStrips("assets/figures", words[2], words[1]);
    else {
      std::fputs(
          "usage: art --figure ID FOLDER | --pictures SET FOLDER | --sheet FILE.png FIGURE[:SKIN]...\n"
          "           --strips FILE.png FIGURE[:SKIN] | --icons FILE.png SET...\n"
          "           --rig FILE.png NAME HEIGHT | --board FILE.png THEME FIGURE[:SKIN]...\n",
          stderr);
      return 2;
    }
    return 0;
  } catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
  }
}
