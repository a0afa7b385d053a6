// Where energy comes from. Each chapter begins without any, so that the counter shows only its gain.
// Its keys begin with "lesson.orbs.".

#include "features/lessons/scripts/script_words.h"

namespace features::lesson_script {
namespace {

// Lights the pawn that collected together with the counter that its gain goes to.
Focus OnGain(Tutor tutor, Name pawnId) { return Focus::OnPawn(pawnId).AndUI(Energy(tutor)); }

// The second argument of BoardWithKings places the energy tile. One move serves two turns: Sakor
// gets no new order for the second and so ends it on (3, 2) again. The counter goes from 0 to 4
// and then to 8.
Sequence Tile(Tutor tutor) {
  BoardWithKings(tutor, {{3, 2}});
  Name sakor = tutor->Unit(blue, "sakor", 1, 2);
  co_await tutor->Begin(0, 10);
  co_await tutor->Say(
      "tile.intro",
      "L'énergie sert à faire monter tes unités de niveau et à ressusciter celles qui tombent. D'où vient-elle ?",
      Focus::OnUI(Energy(tutor), 14), chats);
  co_await tutor->Say("tile.what", "Cette case dorée est une case d'énergie.", Focus::OnTile(3, 2));
  co_await tutor->BlueMove(sakor, 3, 2);
  // Unlike the duel lesson, no chapter here clicks the submit button or gives Resolve a callback:
  // the turn runs through without a pause, and the talk comes after it.
  co_await tutor->Resolve();
  co_await tutor->Say("tile.gain", "Sakor finit son tour dessus : +4 d'énergie.", OnGain(tutor, sakor));
  co_await tutor->Resolve();
  co_await tutor->Say("tile.again",
                      "Encore +4 au tour suivant, et à chaque tour tant qu'il y reste. Une case d'énergie ne s'épuise "
                      "pas : c'est une rente, pas un butin.",
                      OnGain(tutor, sakor), praises);
}

// Takes two turns, because the orb is there only once Wakz has died in the first. Sakor waits at
// (3, 0), away from the banana's tile, and is the one who collects.
Sequence Drop(Tutor tutor) {
  BoardWithKings(tutor);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 2);
  Name sakor = tutor->Unit(blue, "sakor", 3, 0);
  tutor->Unit(red, "wakz", 5, 2);
  co_await tutor->Begin(0, 10);
  // The order of the clicks matters. The spell is picked between unit and tile, since a click on a
  // tile with no spell picked is how a move is given.
  co_await tutor->ClickUnit(narkuss);
  co_await tutor->PickSpell("banana");
  co_await tutor->ClickTile(5, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("drop.orb",
                      "Wakz est tombé sous la banane de Narkuss et a lâché un orbe là où il était : 3 d'énergie pour "
                      "une unité de niveau 1, 5 au niveau 2, 8 au niveau 3.",
                      Focus::OnTile(5, 2));
  // Can't be ordered together with the banana: Sakor would then end his move on the orb's tile in
  // the very turn in which Wakz is still to be hit there.
  co_await tutor->BlueMove(sakor, 5, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("drop.pick",
                      "Sakor finit son tour sur l'orbe : il le ramasse, +3. Un orbe se ramasse une seule fois, puis il "
                      "disparaît. Premier arrivé, premier servi : l'adversaire peut te le prendre.",
                      OnGain(tutor, sakor), praises);
}

// The tie of the duel lesson, used here for what it leaves behind. Both units have the default
// level 1 and are worth 3 each, so the tile holds 6. Our Narkuss dies too, which is why a third
// unit stands ready to collect.
Sequence Stack(Tutor tutor) {
  BoardWithKings(tutor);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 2);
  Name sakor = tutor->Unit(blue, "sakor", 3, 0);
  Name jiraya = tutor->Unit(red, "jiraya", 5, 2);
  co_await tutor->Begin(0, 10);
  co_await tutor->Say("stack.intro",
                      "Narkuss et Jiraya, 2 contre 2 en duel. Tu te souviens ? Égalité : les deux tombent.",
                      Focus::OnPawn(narkuss).AndPawn(jiraya));
  co_await tutor->BlueMove(narkuss, 3, 2);
  tutor->RedMove(jiraya, 3, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("stack.orb",
                      "Deux unités sont mortes sur la même case : leurs orbes s'additionnent en un seul, 3 + 3 = 6.",
                      Focus::OnTile(3, 2));
  co_await tutor->BlueMove(sakor, 3, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("stack.pick", "Sakor prend tout d'un coup : +6.", OnGain(tutor, sakor), praises);
}

// One turn is enough here. The winner is paid 3 in the turn of the duel itself, so there is no
// second walk to an orb as in Drop and Stack.
Sequence DuelLoot(Tutor tutor) {
  BoardWithKings(tutor);
  Name sakor = tutor->Unit(blue, "sakor", 1, 2);
  Name wakz = tutor->Unit(red, "wakz", 5, 2);
  co_await tutor->Begin(0, 10);
  co_await tutor->BlueMove(sakor, 3, 2);
  tutor->RedMove(wakz, 3, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("duel.loot",
                      "Quand un duel a un gagnant, il n'y a pas d'orbe par terre : le gagnant encaisse directement "
                      "l'énergie du perdant. Sakor : +3.",
                      OnGain(tutor, sakor));
}

// Shark is placed at level 2, the last argument, because his doubling begins there: the tile's 4
// becomes 8. At level 1 the line about +8 would be wrong. He starts right beside the energy tile,
// since he moves only one tile a turn.
Sequence Double(Tutor tutor) {
  BoardWithKings(tutor, {{2, 2}});
  Name shark = tutor->Unit(blue, "shark", 2, 1, 2);
  co_await tutor->Begin(0, 10);
  co_await tutor->Say("double.intro",
                      "Certains champions récoltent plus. Shark, à partir du niveau 2, a Récolte doublée : tout ce "
                      "qu'il ramasse compte double.",
                      Focus::OnPawn(shark));
  co_await tutor->BlueMove(shark, 2, 2);
  co_await tutor->Resolve();
  co_await tutor->Say("double.gain",
                      "Sur la même case d'énergie : +8 au lieu de +4. Pareil pour les orbes et le butin de ses duels.",
                      OnGain(tutor, shark), praises);
  co_await tutor->Say("double.end",
                      "En résumé : les cases d'énergie rapportent à chaque tour, les unités tuées lâchent un orbe, les "
                      "orbes d'une même case s'additionnent, et le premier qui finit dessus prend tout.",
                      Focus::Dim(), praises);
}

// The chapters don't build on each other: each one sets up its board anew and calls Begin(0, 10),
// so a gain never carries over into the next counter.
class LessonOrbs : public ArenaLesson {
 public:
  std::string_view Id() const override { return "orbs"; }
  LessonOrbs() {
    Chapter("tile", "La case d'énergie", &Tile);
    Chapter("drop", "L'orbe d'une unité tuée", &Drop);
    Chapter("stack", "Des orbes qui s'additionnent", &Stack);
    Chapter("duel", "Le butin d'un duel", &DuelLoot);
    Chapter("double", "Récolter double", &Double);
  }
};

}  // namespace
}  // namespace features::lesson_script

std::unique_ptr<features::ArenaLesson> features::MakeLessonOrbs() {
  return std::make_unique<lesson_script::LessonOrbs>();
}
