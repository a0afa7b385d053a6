// What an interface costs while nothing changes, although code writes it anew in every frame.
#include <doctest/doctest.h>

#include "engine/graphics/counters.h"
#include "engine/heap_watch.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/desk.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/picture.h"

using namespace engine;

namespace {

// 50 rows of 18 nodes: pictures, texts, groups, buttons.
constexpr const char* hud = R"(<column fit="height" controlHeight="no"><repeat count="50">
    <row size="900 20" spacing="2" clip="rectangle">
      <text>Nom</text><text>12</text><picture preferred="20 20"/>
      <repeat count="3"><column><text size="9">Mobilité</text><picture preferred="9 9"/></column></repeat>
      <repeat count="2"><picture button="yes" preferred="30 20"><text inset="0">OK</text></picture></repeat>
      <object name="holder"/><object name="spare" active="no"/>
    </row></repeat></column>)";

}  // namespace

TEST_CASE("an idle interface costs no layout, no mesh and no memory") {
  Desk desk(hud, {1280, 720});
  // A resting pointer keeps the search for what lies under it part of the measured work.
  desk.Move({600, 300});
  auto texts = desk.root->AllInChildren<Text>();
  auto pictures = desk.root->AllInChildren<Picture>();
  // Each setter receives the value it already has and must notice that nothing changed. The first
  // 100 are safely within range: 50 rows hold 350 texts and 300 pictures.
  auto rewrite = [&] {
    for (std::size_t i = 0; i < 100; ++i) {
      SetText(texts[i], texts[i]->text);
      SetColor(pictures[i], pictures[i]->color);
      SetActive(pictures[i], true);
      SetPosition(pictures[i], pictures[i]->transform().AnchoredPosition());
      SetSize(texts[i], texts[i]->transform().Size());
    }
  };
  // The first frames may lay out, build meshes and allocate. Counting starts after they have
  // settled, and after the two lists above were filled.
  desk.Run(3);
  Count() = {};
  HeapWatch heap;
  // Several rounds also catch costs that appear a frame after the writing.
  for (int i = 0; i < 10; ++i) {
    rewrite();
    desk.Run();
  }
  CHECK(heap.Allocations() == 0);
  CHECK(Count().layouts == 0);
  CHECK(Count().meshes == 0);
}
