// All that a player does while a turn is planned, gesture by gesture. The orders of one chapter stay for the next.
// Its keys begin with "lesson.select.".

#include "features/lessons/scripts/script_words.h"

namespace features::lesson_script {
namespace {

// The chapters form one long turn. Each either goes on from the state that the one before it left,
// or, when started on its own, rebuilds that state first; Continues() tells which. The names are
// fields for this reason: a chapter that goes on doesn't call Board and reads what an earlier one
// stored, so it has to run on the same lesson object.
class LessonSelection : public ArenaLesson {
 public:
  std::string_view Id() const override { return "select"; }
  LessonSelection() {
    Chapter("select", "Sélectionner", &LessonSelection::Select);
    Chapter("deselect", "Désélectionner", &LessonSelection::Deselect);
    Chapter("switch", "Changer d'unité", &LessonSelection::Switch);
    Chapter("move", "Déplacer, puis corriger", &LessonSelection::Move);
    Chapter("spell", "Se déplacer et lancer un sort", &LessonSelection::Spell);
    Chapter("evolve", "Monter de niveau", &LessonSelection::Evolve);
    Chapter("delete", "Effacer, puis valider", &LessonSelection::Delete);
  }

 private:
  // Six rows, 0 to 5, with the red king in the last one, where Delete aims along row 5. The blue
  // king's name isn't kept, as no chapter asks for him. Calling this starts over and loses the
  // orders given so far.
  Sequence Board(Tutor tutor) {
    tutor->NewBoard(7, 6);
    tutor->Unit(blue, "king", 5, 0);
    _sakor = tutor->Unit(blue, "sakor", 1, 1);
    _narkuss = tutor->Unit(blue, "narkuss", 3, 1);
    _redKing = tutor->Unit(red, "king", 4, 5);
    _wakz = tutor->Unit(red, "wakz", 1, 4);
    co_await tutor->Begin();
  }

  // --- what earlier chapters left, for one that begins anew ---

  static Sequence Replay(Tutor tutor, Sequence steps) {
    // The steps come as a sequence that isn't awaited yet, so they are played here, while Instant
    // is on. A caller that awaited them itself would show them at full length. Instant goes off
    // only after they are done, so that the chapter proper has its normal pace.
    tutor->Instant = true;
    co_await steps;
    tutor->Instant = false;
    // One frame passes between the replayed steps and the first thing that the chapter shows.
    co_await engine::NextFrame();
  }

  // Goes on from the board as it is, with its orders, or builds a new one, and then selects Sakor
  // at once in both cases. Deselect, Move and a fresh Switch begin with it.
  Sequence SakorSelected(Tutor tutor) {
    if (!tutor->Continues()) co_await Board(tutor);
    co_await Replay(tutor, tutor->ClickUnit(_sakor));
  }

  // Leaves what Move leaves: Sakor ordered to (4, 3). It builds a new board in any case, so it may
  // be called only when the chapter doesn't continue, or the orders given so far are lost.
  Sequence SakorMoved(Tutor tutor) {
    co_await Board(tutor);
    co_await Replay(tutor, tutor->BlueMove(_sakor, 4, 3));
  }

  // Adds the orders of Spell to those of Move, which is the state that Evolve starts from. The
  // same condition holds as for SakorMoved, through which it builds the board.
  Sequence BothPlanned(Tutor tutor) {
    co_await SakorMoved(tutor);
    co_await Replay(tutor, NarkussMoveAndCast(tutor));
  }

  // The bare clicks of Spell without its talk. The two have to stay alike, tiles and spell
  // included, or a chapter begun on its own would differ from one that continues. The last step
  // drops the selection but keeps the orders, just as Spell does.
  Sequence NarkussMoveAndCast(Tutor tutor) {
    co_await tutor->ClickUnit(_narkuss);
    co_await tutor->ClickTile(3, 2);
    co_await tutor->PickSpell("banana");
    co_await tutor->ClickTile(1, 4);
    tutor->Cancel();
  }

  // --- chapters ---

  Sequence Select(Tutor tutor) {
    // The first chapter has nothing to go on from, so it builds the board without asking
    // Continues().
    co_await Board(tutor);
    co_await tutor->Say(
        "select.intro",
        "Pendant la préparation d'un tour, tu donnes tes ordres. Ici tu n'as rien à faire : regarde, je joue pour toi.",
        Focus::Dim(), chats);
    co_await tutor->Say("select.before",
                        "Pour donner un ordre à une unité, on commence par cliquer dessus. Essayons avec Sakor.",
                        Focus::OnPawn(_sakor));
    co_await tutor->ClickUnit(_sakor);
    co_await tutor->Say("select.done",
                        "Sakor est sélectionné. Les cases éclairées sont celles où il peut aller ce tour-ci.",
                        Focus::OnPawn(_sakor));
    co_await TourOfTheSheet(tutor);
    tutor->ShowPastilles({_sakor});
    co_await Seconds(0.4);
    co_await tutor->Say("select.panel_pastille",
                        "Et à gauche, sa pastille s'est ouverte : le même duel et la même mobilité. Survole les "
                        "pastilles pour les lire sans rien sélectionner.",
                        Focus::OnUI(Pastille(tutor, _sakor)));
    tutor->ShowPastilles({});
  }

  // Needs a selected unit, since it explains the sheet that shows one. It touches none of the
  // stored names and is therefore static.
  static Sequence TourOfTheSheet(Tutor tutor) {
    Focus sheet = Focus::OnUI(tutor->Rect(&GameHUD::PawnInfoRect));
    co_await tutor->Say("select.panel", "En bas, le panneau de l'unité sélectionnée. Voyons-le pièce par pièce.",
                        sheet.AndUI(SpellPanel(tutor)).AndUI(Upgrade(tutor, 1)).AndUI(Upgrade(tutor, 2)));
    co_await tutor->Say(
        "select.panel_spells",
        "Ses sorts. Un clic sur un sort pour le viser. Un sort sous cadenas se débloque en montant de niveau.",
        Focus::OnUI(SpellPanel(tutor)));
    co_await tutor->Say(
        "select.panel_duel",
        "Son score de duel : quand deux unités ennemies finissent sur la même case, la plus haute gagne.",
        OnDuelScore(tutor));
    co_await tutor->Say("select.panel_move", "Sa mobilité : le nombre de cases qu'il peut parcourir ce tour-ci.",
                        Focus::OnUI(tutor->Rect(&GameHUD::MobilityRect), 4));
    // Upgrade 1 is the step to level 2 and upgrade 2 the step to level 3, so the number counts
    // steps and not levels.
    co_await tutor->Say(
        "select.panel_upgrade",
        "Ses montées de niveau, payées en énergie : d'abord le niveau 2, puis le niveau 3. On y revient plus loin.",
        Focus::OnUI(Upgrade(tutor, 1), 10).AndUI(Upgrade(tutor, 2)));
  }

  // Shows up to three ways to deselect, and each needs Sakor selected beforehand. DeselectByKey
  // therefore clicks him again at its end. On mobile the two keyboard and mouse ways are left out
  // and only the button remains, after which nobody is selected.
  Sequence Deselect(Tutor tutor) {
    co_await SakorSelected(tutor);
    if (!ArenaLessonRunner::IsMobile()) {
      co_await tutor->Say("deselect.esc", "Pour désélectionner Sakor, sur ordinateur, il y a la touche Échap.",
                          Focus::OnPawn(_sakor));
      co_await DeselectByKey(tutor, "lesson.key.esc", "Échap");
      co_await tutor->Say("deselect.right", "Le clic droit fait pareil, où que soit la souris.", Focus::OnPawn(_sakor));
      co_await DeselectByKey(tutor, "lesson.key.rightclick", "Clic droit");
    }
    Ref<Object> button = tutor->Rect(&GameHUD::CancelActionRect);
    co_await tutor->Say("deselect.button", "Ce bouton, à côté du panneau, désélectionne aussi l'unité.",
                        Focus::OnUIOrFree(button, 14));
    // Does the same as the key and the right click: all three end in Cancel, and only the gesture
    // on the screen differs.
    co_await tutor->ClickUI(button, [tutor] { tutor->Cancel(); });
    co_await Seconds(0.4);
  }

  // The labels are taken by value, so the coroutine has its own copies for as long as it is
  // suspended.
  Sequence DeselectByKey(Tutor tutor, std::string labelKey, std::string labelFr) {
    co_await tutor->PressKey(labelKey, labelFr, [tutor] { tutor->Cancel(); });
    co_await Seconds(0.4);
    co_await tutor->ClickUnit(_sakor);
  }

  Sequence Switch(Tutor tutor) {
    // When the chapter continues, the click on Sakor is played in full; otherwise SakorSelected
    // builds the board and rushes it. Only the chosen branch is called, so just one sequence is
    // made.
    co_await (tutor->Continues() ? tutor->ClickUnit(_sakor) : SakorSelected(tutor));
    co_await tutor->Say(
        "switch.first",
        "Sakor est sélectionné, mais tu veux plutôt donner un ordre à Narkuss ? Pas besoin de désélectionner d'abord.",
        Focus::OnPawn(_sakor).AndPawn(_narkuss));
    // No Cancel before this click, for that is the point of the chapter: the selection passes
    // straight from Sakor to Narkuss.
    co_await tutor->ClickUnit(_narkuss);
    co_await tutor->Say("switch.done",
                        "Un clic sur une autre de tes unités suffit : la sélection passe directement à elle.",
                        Focus::OnPawn(_narkuss));
  }

  // Sakor gets two orders, first (1, 3) and then (4, 3). The second replaces the first, so only
  // (4, 3) remains for the later chapters, and SakorMoved replays only that one.
  Sequence Move(Tutor tutor) {
    co_await SakorSelected(tutor);
    co_await tutor->Say("move.before",
                        "Revenons à Sakor. Pour le déplacer, un clic sur une des cases éclairées : celle-ci.",
                        Focus::Arrow(1, 3));
    co_await tutor->ClickTile(1, 3);
    co_await tutor->Say("move.first", "L'ordre est donné. Le fantôme montre où Sakor finira son déplacement.",
                        Focus::OnGhost(1, 3));
    co_await tutor->Say("move.spells",
                        "Après un déplacement, l'unité reste sélectionnée : elle peut encore lancer un sort ce "
                        "tour-ci. Sinon, on passe à autre chose.",
                        Focus::OnUI(SpellPanel(tutor), 16));
    // Drops the selection only. The order to (1, 3) stays, and it has to, since the next lines
    // show how it is replaced.
    tutor->Cancel();
    co_await tutor->Say(
        "move.change",
        "Tu as changé d'avis ? Resélectionne l'unité et clique une autre case : le nouvel ordre remplace l'ancien.",
        Focus::Arrow(4, 3));
    co_await tutor->BlueMove(_sakor, 4, 3);
    co_await tutor->Say("move.changed",
                        "Sakor ne se déplace qu'une seule fois par tour : son nouvel ordre a remplacé l'ancien.",
                        Focus::OnGhost(4, 3));
  }

  // Starts with Sakor's order in place and adds those of Narkuss: a move from (3, 1) to (3, 2) and
  // a banana at Wakz. NarkussMoveAndCast repeats these clicks for later chapters, so a change here
  // belongs there too.
  Sequence Spell(Tutor tutor) {
    if (!tutor->Continues()) co_await SakorMoved(tutor);
    co_await tutor->Say("spell.before",
                        "Au tour de Narkuss. Une action, c'est une unité qui peut se déplacer, lancer un sort, ou les "
                        "deux. Narkuss va faire les deux.",
                        Focus::OnPawn(_narkuss));
    co_await tutor->ClickUnit(_narkuss);
    co_await tutor->Say("spell.move", "D'abord son déplacement, comme pour Sakor.", Focus::Arrow(3, 2));
    co_await tutor->ClickTile(3, 2);
    co_await tutor->Say("spell.panel", "Il reste sélectionné : son sort se choisit dans son panneau.",
                        OnFirstSpell(tutor));
    co_await tutor->PickSpell("banana");
    co_await tutor->Say(
        "spell.pick",
        "Les cases de sa portée s'éclairent, comptées depuis sa nouvelle case. Reste à viser : ici, Wakz.",
        Focus::OnPawn(_wakz));
    // Wakz's tile. The range is counted from the new place: from (3, 2) he is 2 across and 2 up,
    // while from (3, 1) it would be 2 and 3. The move therefore has to be ordered before the spell
    // is aimed.
    co_await tutor->ClickTile(1, 4);
    // Both orders outlive the selection, and the next line lights their two ghosts.
    tutor->Cancel();
    co_await tutor->Say("spell.aim", "Narkuss va se déplacer, puis sa banane partira sur cette case.",
                        Focus::OnGhost(1, 4).AndGhost(3, 2));
  }

  // Starts from both units' orders. The level takes the place of the banana, since an action holds
  // one capacity, while the move to (3, 2) stays, as the last focus shows.
  Sequence Evolve(Tutor tutor) {
    if (!tutor->Continues()) co_await BothPlanned(tutor);
    // Selects without a shown click, which was explained before. The upgrade button and its price
    // below belong to the selected unit.
    tutor->Select(_narkuss);
    co_await Seconds(0.3);
    co_await tutor->Say("evolve.capacity",
                        "Monter de niveau, c'est une capacité, comme lancer un sort. Une action, c'est un déplacement "
                        "et/ou UNE capacité : si Narkuss monte de niveau, ce sera à la place de sa banane.",
                        Focus::OnPawn(_narkuss));
    co_await tutor->SayArgs("evolve.before", "Ce bouton le fait passer au niveau 2, pour {0} d'énergie.",
                            Focus::OnUI(Upgrade(tutor), 10).AndUI(Energy(tutor)), {PriceOfSilver(tutor, _narkuss)});
    co_await tutor->ClickUpgrade(_narkuss);
    co_await Seconds(0.3);
    co_await tutor->Say("evolve.done",
                        "La montée de niveau a remplacé la banane, et son déplacement reste. L'énergie est réservée "
                        "tout de suite, et le niveau compte dès la résolution de ce tour : +1 en duel.",
                        Focus::OnUI(Energy(tutor), 14).AndGhost(3, 2));
  }

  // Begun on its own, it needs one step more than BothPlanned gives: the level that Evolve ordered
  // in place of the banana. It is given outright here, without the gesture.
  Sequence Delete(Tutor tutor) {
    if (!tutor->Continues()) {
      co_await BothPlanned(tutor);
      tutor->BlueEvolve(_narkuss);
    }
    // Evolve ends with Narkuss still selected. This clears the selection before the recap and
    // leaves the orders alone.
    tutor->Cancel();
    co_await Seconds(0.3);
    // Looked up while Sakor still has an order, as the cross stands in the row of his orders. It
    // is found by his name and not by its place in the list.
    Ref<Object> cross = tutor->Rect(&GameHUD::ActionRowCancelRect, _sakor);
    co_await tutor->Say("delete.recap",
                        "Tous tes ordres du tour sont résumés ici. La croix efface ceux d'une unité, pour repartir de "
                        "zéro avec elle. Effaçons ceux de Sakor.",
                        Focus::OnUIOrFree(cross, 14));
    // Erases Sakor's orders only. The move and the level of Narkuss stay and are played with this
    // turn, which the closing line relies on.
    co_await tutor->ClickUI(cross, [tutor, sakor = _sakor] { tutor->CancelPawnActions(sakor); });
    co_await tutor->Say("delete.done", "Sakor n'a plus d'ordre. Redonnons-lui-en un : un déplacement, puis un sort.",
                        Focus::OnPawn(_sakor));
    co_await tutor->ClickUnit(_sakor);
    co_await tutor->ClickTile(2, 5);
    co_await tutor->Say("delete.kiss_pick",
                        "Son bisou part sur une case voisine et avance en ligne : visons le roi adverse.",
                        OnFirstSpell(tutor));
    co_await tutor->PickSpell("slime");
    // The kiss flies in a line: from (2, 5) over the neighbouring tile (3, 5) to the red king on
    // (4, 5). The tile clicked gives the direction and isn't the target itself.
    co_await tutor->ClickTile(3, 5);
    tutor->Cancel();
    co_await tutor->Say("delete.kiss_aimed", "Le roi touché sera immobilisé : il ne pourra plus se déplacer.",
                        Focus::OnPawn(_redKing).AndGhost(2, 5));
    co_await tutor->Say(
        "delete.submit",
        "Quand tout est prêt, Valider le tour. Tes ordres et ceux de l'adversaire se jouent alors en même temps.",
        OnSubmit(tutor));
    // The only submit of the lesson. The chapters before leave the turn open, which is what lets
    // their orders add up to this one resolution.
    co_await tutor->ClickSubmit();
    co_await tutor->Resolve();
    co_await tutor->Say(
        "delete.end",
        "Narkuss s'est déplacé et est passé au niveau 2, et le bisou de Sakor a immobilisé le roi adverse. Voilà pour "
        "les ordres : sélectionner, déplacer, lancer un sort, monter de niveau, corriger, effacer, valider.",
        Focus::Dim(), praises);
  }

  // Button 0 belongs to whoever is selected: Spell uses it for the banana of Narkuss, Delete for
  // the kiss of Sakor. So select the unit first.
  static Focus OnFirstSpell(Tutor tutor) { return Focus::OnUI(tutor->Rect(&GameHUD::SpellButtonRect, 0), 14); }

  // Set by Board alone. A chapter that continues reads the names that an earlier one left here.
  Name _sakor, _narkuss, _wakz, _redKing;
};

}  // namespace
}  // namespace features::lesson_script

std::unique_ptr<features::ArenaLesson> features::MakeLessonSelection() {
  return std::make_unique<lesson_script::LessonSelection>();
}
