/*
 * Scripts short matches on the lesson board and pairs each with its captions. A script sets up the
 * board and units, lets BeginFilming start the recording, gives orders through the tutor, asks for
 * a poster at the telling moment and stops the recording last. Play and Captions look up the same
 * table by lesson, so film and words stay together.
 */
#include "features/lessons/previews/lesson_preview_clips.h"

#include <algorithm>

#include "engine/objects/clock.h"
#include "features/lessons/scripts/script_words.h"

// Its keys begin with "lesson.preview.".

namespace features {
namespace {

using namespace lesson_script;
constexpr const char* tells = LessonNarrator::explains;

// Meant to be started beside a script, not awaited by it, when the poster falls in the middle of a
// turn.
Sequence After(float seconds, std::function<void()> poster) {
  co_await Seconds(seconds);
  if (poster) poster();
}

LessonOrders::Gate PosterAfter(float seconds, std::vector<Name> phases, Tutor tutor, PreviewCamera camera) {
  // Only starts the timer and returns an empty sequence, so the phase is not held up. Each listed
  // phase that comes asks for a poster of its own.
  return [=](Name phase) {
    if (std::ranges::count(phases, phase)) tutor->Start(After(seconds, camera.poster));
    return Sequence();
  };
}

// The board must be set up before this. Begin and the first pause are not filmed; leadIn is the
// calm stretch at the start of the film.
Sequence BeginFilming(Tutor tutor, PreviewCamera camera, float leadIn = 0.4f, int blueEnergy = 10) {
  co_await tutor->Begin(blueEnergy, 10);
  co_await Seconds(0.4);
  camera.record(true);
  co_await Seconds(leadIn);
}

// For as long as it lives: also a clip that is broken off leaves the game at its own speed.
struct FilmSpeed {
  explicit FilmSpeed(float scale) { engine::SetTimeScale(scale); }
  // Returns to 1, not to the speed before, so two of these must not be nested.
  ~FilmSpeed() { engine::SetTimeScale(1); }
};

Sequence Select(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name sakor = tutor->Unit(blue, "sakor", 1, 1);
  tutor->Unit(red, "wakz", 4, 1);
  co_await BeginFilming(tutor, camera);
  co_await tutor->ClickUnit(sakor, 0.6f);
  co_await Seconds(0.8);
  // Taken while the unit is still selected, before the click on a tile gives the order.
  camera.poster();
  co_await tutor->ClickTile(3, 1, 0.5f);
  co_await Seconds(1.2);
  tutor->Cancel();
  tutor->HideCursor();
  co_await Seconds(0.3);
  tutor->CancelPawnActions(sakor);
  co_await Seconds(0.6);
  camera.record(false);
}

Sequence Revive(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name king = tutor->Unit(blue, "king", 1, 1);
  // Sakor lies at 0,0, but the order below names 2,1, the tile beside the king, for the return.
  Name sakor = FallenUnit(tutor, "sakor", 0, 0);
  co_await BeginFilming(tutor, camera);
  co_await tutor->ClickUnit(king, 0.6f);
  co_await Seconds(0.5);
  tutor->HideCursor();
  tutor->BlueQuiet(
      {.Type = core::ActionType::Resurrect, .PawnId = king, .TargetPosition = {2, 1}, .TargetPawnId = sakor});
  co_await tutor->Resolve(PosterAfter(0.6f, {"duel2", "auras"}, tutor, camera));
  co_await Seconds(0.6);
  camera.record(false);
}

Sequence Duel(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name sakor = tutor->Unit(blue, "sakor", 0, 1);
  Name wakz = tutor->Unit(red, "wakz", 4, 1);
  co_await BeginFilming(tutor, camera, 0.5f);
  // Both start two tiles from 2,1 and so approach it evenly from either side.
  tutor->BlueMoveQuiet(sakor, 2, 1);
  tutor->RedMove(wakz, 2, 1);
  co_await tutor->Resolve(PosterAfter(1.1f, {"duel1"}, tutor, camera));
  co_await Seconds(0.4);
  camera.record(false);
}

Sequence Orbs(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(8, 3);
  tutor->Unit(blue, "king", 0, 0);
  tutor->Unit(red, "king", 7, 2);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 1);
  Name sakor = tutor->Unit(blue, "sakor", 3, 0);
  tutor->Unit(red, "wakz", 5, 1);
  // Blue starts with 0 energy here instead of the usual 10.
  co_await BeginFilming(tutor, camera, 0.4f, 0);
  tutor->BlueCastQuiet(narkuss, "banana", 5, 1);
  co_await tutor->Resolve();
  co_await Seconds(0.5);
  camera.poster();
  // The second turn sends Sakor to 5,1, the tile Wakz held and the banana was aimed at.
  tutor->BlueMoveQuiet(sakor, 5, 1);
  co_await tutor->Resolve();
  co_await Seconds(0.6);
  camera.record(false);
}

Sequence Order(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name tioo = tutor->Unit(blue, "tioo", 1, 1);
  Name shark = tutor->Unit(blue, "shark", 3, 0);
  tutor->Unit(red, "jiraya", 3, 1);
  co_await BeginFilming(tutor, camera);
  // The move and the swap both name 3,1, where Jiraya stands, so they meet in one turn.
  tutor->BlueMoveQuiet(tioo, 3, 1);
  tutor->BlueCastQuiet(shark, "swap", 3, 1);
  {
    // Holds for the turn and the wait after it; the closing brace restores the speed before the
    // recording stops.
    FilmSpeed fast(1.5f);
    co_await tutor->Resolve(PosterAfter(1.1f, {"duel1"}, tutor, camera));
    co_await Seconds(1.8);
  }
  camera.record(false);
}

Sequence States(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 1);
  Name sakor = tutor->Unit(blue, "sakor", 3, 1);
  // Given before filming starts, so the state is there from the first picture. The free unit is
  // clicked first, the immobile one second, for comparison.
  Give(tutor, sakor, core::StatusEffectType::Immobile, 3);
  co_await BeginFilming(tutor, camera);
  co_await tutor->ClickUnit(narkuss, 0.6f);
  co_await Seconds(1.1);
  co_await tutor->ClickUnit(sakor, 0.5f);
  camera.poster();
  co_await Seconds(1.4);
  tutor->Cancel();
  tutor->HideCursor();
  co_await Seconds(0.6);
  camera.record(false);
}

// Hurries through the empty phases: only the hooks are seen, and slowly. A new speed counts from the next frame on.
Sequence SlowForHooks(Name phase, Tutor tutor, PreviewCamera camera) {
  // This phase runs at a quarter of the normal speed, the others at eight times. The poster's
  // timer starts only after the next frame, when the slow speed already holds.
  bool showsHooks = phase == "spells_pre";
  engine::SetTimeScale(showsHooks ? 0.25f : 8);
  co_await engine::NextFrame();
  if (showsHooks) tutor->Start(After(0.16f, camera.poster));
}

Sequence Mirror(Tutor tutor, PreviewCamera camera) {
  tutor->NewBoard(5, 3);
  Name ours = tutor->Unit(blue, "jiraya", 0, 1);
  Name theirs = tutor->Unit(red, "jiraya", 4, 1);
  co_await BeginFilming(tutor, camera, 0.5f);
  co_await tutor->ClickUnit(ours, 0.6f);
  co_await Seconds(1.4);
  tutor->HideCursor();
  // The casters stand at 0,1 and 4,1 and aim one tile inwards, so the hooks fly towards each
  // other.
  tutor->BlueCastQuiet(ours, "hook", 1, 1);
  tutor->RedCast(theirs, "hook", 3, 1);
  {
    // Sets the speed until the gate is first called, and on leaving undoes whatever speed the gate
    // set last. The wait after the block is therefore at normal speed.
    FilmSpeed hurried(8);
    co_await tutor->Resolve([=](Name phase) { return SlowForHooks(phase, tutor, camera); });
  }
  co_await Seconds(1.4);
  camera.record(false);
}

struct PreviewClip {
  std::string_view lessonId;
  Sequence (*script)(Tutor, PreviewCamera);
  std::vector<PreviewBeat> captions;
};

const PreviewClip* ClipOf(std::string_view lessonId) {
  // Built at the first call and kept until the program ends, so pointers into it stay valid. In
  // each list of captions the leading numbers must rise.
  static const PreviewClip clips[] = {
      {"select",
       &Select,
       {{0, "v.select.1", "Un clic sur une unité la sélectionne : ses cases s'éclairent.", 0, chats},
        {2.8f, "v.select.2", "Un clic sur une case, et l'ordre est donné.", 3, tells}}},
      {"revive",
       &Revive,
       {{0, "v.revive.1", "Sakor est mort. Seul le roi peut le ramener.", 0, chats},
        {6.5f, "v.revive.2", "Il revient à côté du roi, contre de l'énergie.", 1, praises}}},
      {"duel",
       &Duel,
       {{0, "v.duel.1", "Sakor et Wakz visent la même case.", 0, chats},
        {5.5f, "v.duel.2", "Même case : c'est un duel. Le plus haut score gagne.", 0, tells},
        {9.5f, "v.duel.3", "L'autre tombe.", 0, praises}}},
      {"orbs",
       &Orbs,
       {{0, "v.orbs.1", "Narkuss lance sa banane sur Wakz.", 1, chats},
        {5.5f, "v.orbs.2", "Une unité tuée lâche un orbe là où elle était.", 1, tells},
        {8.5f, "v.orbs.3", "Finis ton tour dessus pour le ramasser.", 1, praises}}},
      {"order",
       &Order,
       {{0, "v.order.1", "Tioo marche sur Jiraya : il perdrait le duel.", 1, chats},
        {3.5f, "v.order.2", "Mais l'échange de Shark part AVANT le duel.", 1, tells},
        {6.5f, "v.order.3", "C'est Shark qui se bat, et il gagne.", 1, praises}}},
      {"states",
       &States,
       {{0, "v.states.1", "Une unité normale : ses cases s'éclairent.", 0, chats},
        {3.6f, "v.states.2", "Immobile : aucune case ne s'éclaire.", 1, tells}}},
      {"mirror",
       &Mirror,
       {{0, "v.mirror.1", "Les deux camps lancent le même sort : deux crochets, l'un vers l'autre.", 0, chats},
        {3.8f, "v.mirror.2", "Ils se rencontrent au milieu et s'annulent : personne n'est avantagé.", 1, tells}}},
  };
  // Lessons without an entry give null, which both callers turn into an empty result.
  auto found = std::ranges::find(clips, lessonId, &PreviewClip::lessonId);
  return found != std::end(clips) ? found : nullptr;
}

}  // namespace

// Not a coroutine itself: the view lessonId is read before the script starts and need not outlive
// the call.
Sequence LessonPreviewClips::Play(std::string_view lessonId, Tutor tutor, PreviewCamera camera) {
  const PreviewClip* clip = ClipOf(lessonId);
  return clip ? clip->script(tutor, std::move(camera)) : Sequence();
}

PreviewBeats LessonPreviewClips::Captions(std::string_view lessonId) {
  const PreviewClip* clip = ClipOf(lessonId);
  return clip ? PreviewBeats(clip->captions) : PreviewBeats();
}

}  // namespace features
