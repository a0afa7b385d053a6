// A broken file is one line in the log, and the game goes on with nothing in its place.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/authored_files.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/sound/audio_source.h"
#include "engine/stage.h"

using namespace engine;

// Puts one broken file at a time among the assets, spawns something that needs it and reads the
// log.
TEST_CASE("a broken file is one line in the log, and the game goes on without it") {
  Stage stage;
  RegisterSkeletons();
  RegisterSounds();
  RegisterTemplates();
  struct Case {
    const char* name;
    std::string file, text;
    // Left empty, the broken template itself is spawned; otherwise this goes into use.xml beside a
    // healthy object named rest, which must still be there.
    std::string element;
  };
  const Case cases[] = {
      {"a template", "bad.xml", "<object>\n  <objekt/>\n</object>", ""},
      {"a template that others use", "bad.xml", "<object", "<use template='bad'/>"},
      {"half a template", "bad.xml", "<object>\n  <object>", ""},
      {"a picture in an atlas", "bad.png", "no picture", "<spriteRenderer sprite='page/one'/>"},
      {"an atlas", "bad.atlas", "{\"pages\": 4", "<object/>"},
      {"a font", "bad.font", "no font", "<text font='bad'>Texte</text>"},
      {"a skeleton", "bad.skeleton", "{\"bones\": 3}", "<skeletonGraphic skeleton='bad'/>"},
      {"a sound", "bad.ogg", "no sound", "<audioSource clip='bad'/>"},
      {"a material", "bad.material", "{\n  \"shader\": }", "<spriteRenderer material='bad'/>"},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    AuthoredFiles files(
        {{c.file, c.text},
         {"use.xml", "<object>" + c.element + "<object name='rest'/></object>"},
         {"page.atlas",
          R"({"pages": [{"picture": "bad.png", "size": [4, 4]}], "sprites": {"page/one": {"pixels": [0, 0, 4, 4], "size": [4, 4]}}})"}});
    // Capturing starts before ProvideAtlases, so that complaints about a broken atlas are counted
    // too.
    base::LogCapture log;
    ProvideAtlases();
    Object* made = Spawn(c.element.empty() ? "bad" : "use");
    if (!c.element.empty()) {
      REQUIRE(made);
      CHECK(made->Find("rest"));
      if (auto* source = made->InChildren<AudioSource>()) source->Play();
    }
    // Spawning and drawing again must not repeat the complaint: after four spawns the log still
    // holds one line.
    for (int i = 0; i < 3; ++i) {
      Destroy(Spawn(c.element.empty() ? "bad" : "use"));
      stage.Draw();
    }
    INFO(log.Text());
    // The line has to name the broken file with its folder, even where use.xml is what was
    // spawned.
    CHECK(log.Has(files.folder + "/" + c.file));
    CHECK(std::ranges::count(log.Text(), '\n') == 1);
    // The first object outlives the repeats, and one more draw runs after it is gone.
    Destroy(made);
    stage.Draw();
  }
}
