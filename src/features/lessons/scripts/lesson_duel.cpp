// Two enemies on one tile: the higher score wins, a tie kills both, and a level that is paid in that turn counts.
// Its keys begin with "lesson.duel.".

#include "features/lessons/scripts/script_words.h"

namespace features::lesson_script {
namespace {

// The tile is fixed because all three duels of this lesson are ordered onto (3, 2). A chapter that
// lets its units meet elsewhere needs a focus of its own.
Focus OnDuel(Tutor tutor, Name ours, Name theirs) {
  return Focus::OnGhost(3, 2).AndUI(Pastille(tutor, ours)).AndUI(Pastille(tutor, theirs));
}

// Nothing is ordered, submitted or resolved here: the chapter only selects units and speaks about
// what the screen then shows. The name of the red wakz is dropped, since no later step asks for
// him.
Sequence Panel(Tutor tutor) {
  BoardWithKings(tutor);
  Name shark = tutor->Unit(blue, "shark", 2, 1);
  Name sakor = tutor->Unit(blue, "sakor", 4, 1);
  tutor->Unit(red, "wakz", 4, 3);
  co_await tutor->Begin();
  co_await tutor->ClickUnit(sakor);
  co_await tutor->Say(
      "panel.select",
      "Quand tu sélectionnes une unité, son score de duel s'affiche ici, dans son panneau en bas de l'écran.",
      OnDuelScore(tutor));
  co_await tutor->ClickUnit(shark);
  co_await tutor->Say("panel.other",
                      "Shark : 4. C'est un des meilleurs duellistes du jeu, mais il ne se déplace que d'une case.",
                      OnDuelScore(tutor));
  // The selection goes first, because the next line speaks of reading the pastilles with nothing
  // selected.
  tutor->Deselect();
  tutor->HideCursor();
  tutor->ShowPastilles({shark, sakor});
  co_await tutor->Say("panel.pastilles",
                      "Sans rien sélectionner, survole les pastilles de tes unités : elles glissent et montrent aussi "
                      "le duel et la mobilité.",
                      Focus::OnUI(Pastille(tutor, shark), 8).AndUI(Pastille(tutor, sakor)));
  tutor->ShowPastilles({});
}

// Played from inside the resolution, at the phase that SameTile chooses. Its lines presume that
// both units already stand on (3, 2) and that neither has fallen yet. The scores 2 and 1 are
// written into the text, not read from the units, so another pair of units needs other words.
Sequence SameTilePause(Tutor tutor, Name ours, Name theirs) {
  tutor->ShowPastilles({ours, theirs});
  co_await tutor->Say("same.pause",
                      "Les deux sont sur la même case : duel ! Regarde leurs pastilles : Sakor a 2 en duel, Wakz a 1.",
                      OnDuel(tutor, ours, theirs));
  co_await tutor->Say("same.rule", "Le score de duel le plus haut gagne. L'autre meurt. On reprend.",
                      Focus::OnGhost(3, 2));
  tutor->ShowPastilles({});
}

Sequence SameTile(Tutor tutor) {
  BoardWithKings(tutor);
  Name sakor = tutor->Unit(blue, "sakor", 1, 2);
  Name wakz = tutor->Unit(red, "wakz", 5, 2);
  co_await tutor->Begin();
  co_await tutor->Say("same.intro",
                      "Quand deux unités ennemies finissent leur déplacement sur la même case, elles se battent : "
                      "c'est un duel. Regarde.",
                      Focus::Dim(), chats);
  co_await tutor->BlueMove(sakor, 3, 2);
  co_await tutor->Say("same.order",
                      "Sakor va sur cette case. En face, l'adversaire a donné ses ordres en secret : tu ne les vois "
                      "pas avant la résolution.",
                      Focus::OnGhost(3, 2));
  // Red's order goes in after the line that calls it secret and before the submit. It has to name
  // the same tile as the blue move, or there is no duel to pause on.
  tutor->RedMove(wakz, 3, 2);
  co_await tutor->ClickSubmit();
  // The callback answers a phase name with a sequence: the talk for "smokes", an empty one for any
  // other phase, which adds nothing there.
  co_await tutor->Resolve(
      [=](Name phase) { return phase == "smokes" ? SameTilePause(tutor, sakor, wakz) : Sequence(); });
  co_await tutor->Say(
      "same.after",
      "Sakor a gagné et Wakz est tombé. En prime, le gagnant d'un duel récupère aussitôt l'énergie de celui qu'il bat.",
      Focus::OnPawn(sakor), praises);
}

Sequence TiePause(Tutor tutor, Name ours, Name theirs) {
  tutor->ShowPastilles({ours, theirs});
  co_await tutor->Say("tie.pause", "2 contre 2 : égalité. Dans ce cas, les deux meurent.", OnDuel(tutor, ours, theirs));
  tutor->ShowPastilles({});
}

// Both units start two tiles from the meeting point, at x = 1 and x = 5 with (3, 2) between them.
// By the text each scores 2, so neither side can win, whichever of them is ours.
Sequence Tie(Tutor tutor) {
  BoardWithKings(tutor);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 2);
  Name jiraya = tutor->Unit(red, "jiraya", 5, 2);
  co_await tutor->Begin();
  co_await tutor->Say("tie.intro", "Et si les deux ont le même score ? Narkuss et Jiraya ont tous les deux 2 en duel.",
                      Focus::OnPawn(narkuss).AndPawn(jiraya));
  co_await tutor->BlueMove(narkuss, 3, 2);
  tutor->RedMove(jiraya, 3, 2);
  co_await tutor->ClickSubmit();
  co_await tutor->Resolve(
      [=](Name phase) { return phase == "smokes" ? TiePause(tutor, narkuss, jiraya) : Sequence(); });
  // The focus is on the tile and not on the pawns, since both have died by now and what is left to
  // show lies there.
  co_await tutor->Say("tie.after",
                      "À égalité, les deux perdent et meurent. Leurs orbes restent sur la case : la prochaine unité "
                      "qui finira son tour dessus les récupérera.",
                      Focus::OnTile(3, 2), chats);
}

// The pastilles stay out while he evolves.
Sequence LevelPauseBefore(Tutor tutor, Name ours, Name theirs) {
  tutor->ShowPastilles({ours, theirs});
  co_await tutor->Say("level.pause1",
                      "Même case : duel. Pour l'instant, 2 contre 2. Mais la montée de niveau se joue AVANT le duel…",
                      OnDuel(tutor, ours, theirs));
}

// Second half of the talk that LevelPauseBefore opens. That one ends without putting the pastilles
// away, so this one has to do it; it also shows them again first, and thus doesn't depend on what
// happened in between.
Sequence LevelPauseAfter(Tutor tutor, Name ours, Name theirs) {
  tutor->ShowPastilles({ours, theirs});
  co_await tutor->Say("level.pause2", "Jiraya est passé niveau 2 : +1 en duel. Son score passe à 3.",
                      Focus::OnPawn(ours).AndUI(Pastille(tutor, ours)));
  tutor->ShowPastilles({});
}

// The pair of Tie with the sides swapped, for it is Jiraya who gets the level and only our side is
// seen to pay. His 2 becomes 3 and beats the 2 of Narkuss.
Sequence LevelUp(Tutor tutor) {
  BoardWithKings(tutor);
  Name jiraya = tutor->Unit(blue, "jiraya", 1, 2);
  Name narkuss = tutor->Unit(red, "narkuss", 5, 2);
  // The first number is our energy. It has to cover PriceOfSilver for Jiraya, or the upgrade below
  // can't be paid.
  co_await tutor->Begin(20, 10);
  co_await tutor->Say("level.intro",
                      "Dernier cas : Jiraya contre Narkuss, 2 contre 2. Une égalité… sauf si on s'en mêle.",
                      Focus::OnPawn(jiraya).AndPawn(narkuss));
  // The move is clicked step by step because a unit stays selected after it, and the next lines
  // need Jiraya's panel with its upgrade button.
  co_await tutor->ClickUnit(jiraya);
  co_await tutor->ClickTile(3, 2);
  // {0} is filled from PriceOfSilver, so this line doesn't carry a price of its own that could go
  // stale.
  co_await tutor->SayArgs(
      "level.order",
      "En plus du déplacement, on fait monter Jiraya de niveau, dans le même tour. Ça coûte {0} d'énergie.",
      Focus::OnUI(Upgrade(tutor), 10).AndUI(Energy(tutor)), {PriceOfSilver(tutor, jiraya)});
  co_await tutor->ClickUpgrade(jiraya);
  co_await Seconds(0.3);
  tutor->RedMove(narkuss, 3, 2);
  co_await tutor->ClickSubmit();
  // One resolution with two pauses: at "smokes" the score still reads 2 against 2, at "spells_pre"
  // the level counts and it is 3 against 2. Each return has to be a Sequence, since the lambda's
  // return type is deduced from them.
  co_await tutor->Resolve([=](Name phase) {
    if (phase == "smokes") return LevelPauseBefore(tutor, jiraya, narkuss);
    return phase == "spells_pre" ? LevelPauseAfter(tutor, jiraya, narkuss) : Sequence();
  });
  co_await tutor->Say("level.after",
                      "Jiraya gagne 3 contre 2. Une montée de niveau compte tout de suite, même dans le tour où tu la "
                      "paies : +1 en duel au niveau 2, +1 encore au niveau 3.",
                      Focus::OnPawn(jiraya), praises);
  co_await tutor->Say("level.end",
                      "C'est tout pour le duel. Même case : duel ; le plus haut score gagne ; à égalité les deux "
                      "meurent ; et un niveau payé le tour même peut tout changer.",
                      Focus::Dim(), praises);
}

// The chapters are free functions without shared state: each one sets up its own board and units,
// so the lesson needs no fields and a chapter doesn't rely on the one before it.
class LessonDuel : public ArenaLesson {
 public:
  std::string_view Id() const override { return "duel"; }
  LessonDuel() {
    Chapter("panel", "Lire son duel", &Panel);
    Chapter("same", "Même case : duel", &SameTile);
    Chapter("tie", "Égalité", &Tie);
    Chapter("level", "Niveau en plein tour", &LevelUp);
  }
};

}  // namespace
}  // namespace features::lesson_script

// The class lives in an unnamed namespace, so other files can't name it and get the lesson through
// this function, as an ArenaLesson that the caller owns.
std::unique_ptr<features::ArenaLesson> features::MakeLessonDuel() {
  return std::make_unique<lesson_script::LessonDuel>();
}
