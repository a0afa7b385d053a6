#include "base/log.h"
#include "match/playback/theatre.h"

TEST_CASE("a played turn leaves the board as the rules do") {
  base::LogCapture silence;
  Theatre theatre;
  for (const core::SpellPreviewScenario* scene : content::Get().demonstrations.All()) {
    int number = 0;
    for (const match::RecordedTurn& turn : match::TurnsOf(*scene)) {
      CAPTURE(scene->PawnId.String());
      CAPTURE(scene->SpellId.String());
      CAPTURE(scene->Variant);
      CAPTURE(++number);
      theatre.Show(turn);
      theatre.Play();
      CHECK(theatre.RunToEnd() < 60);
      CHECK(theatre.DifferencesFrom(turn.Result->NewState) == "");
    }
  }
}
