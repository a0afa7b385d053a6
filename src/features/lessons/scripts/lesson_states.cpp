// Where a pawn's states are read, and what the common ones prevent.
// Its keys begin with "lesson.states.".

#include "features/lessons/scripts/script_words.h"

namespace features::lesson_script {
namespace {

using core::StatusEffectType;

// Plays six short chapters on pawn states, each a free coroutine with a board of its own. A
// chapter places its units, writes the state straight onto the placed pawn, calls Begin, and then
// narrates while units and spells are clicked. Chapters about a single afflicted unit share one
// setup: two kings, and a blue champion on (3, 2) whose state has 3 turns left. The others place
// their units by hand. No data passes from one chapter to the next, so they can be played in any
// order.
Name AloneWith(Tutor tutor, Name champion, StatusEffectType type) {
  BoardWithKings(tutor);
  Name pawnId = tutor->Unit(blue, champion, 3, 2);
  Give(tutor, pawnId, type, 3);
  return pawnId;
}

// Returns the focus by value, so that callers can chain a second pawn onto it.
Focus OnStates(Name pawnId) { return Focus::OnPawn(pawnId).WithBadges(); }

Focus OnEffectStrip(Tutor tutor) {
  Object* strip = tutor->Rect(&GameHUD::PawnEffectStripRect);
  // Without a strip to point at, the focus falls back to the whole info panel, and the spell panel
  // is not added.
  return strip ? Focus::OnUI(strip, 14).AndUI(SpellPanel(tutor)) : Focus::OnUI(tutor->Rect(&GameHUD::PawnInfoRect));
}

// Shows the same state in three places in turn: under the unit, beside its pastille, and in the
// panel of the selected unit.
Sequence Where(Tutor tutor) {
  Name narkuss = AloneWith(tutor, "narkuss", StatusEffectType::Silence);
  co_await tutor->Begin();
  co_await tutor->Say("where.intro",
                      "Une unité peut être dans un état : silencée, immobile, gelée, protégée… Voyons où le repérer, "
                      "puis ce que chaque état change.",
                      Focus::Dim(), chats);
  co_await tutor->Say("where.board", "Sur le plateau, l'icône de l'état s'affiche sous l'unité.", OnStates(narkuss));
  // Shown before the next line, whose focus looks the pastille up, and put away once that line is
  // over.
  tutor->ShowPastilles({narkuss});
  co_await tutor->Say(
      "where.pastille",
      "Elle s'affiche aussi à côté de sa pastille : tu vois l'état de toute ton équipe d'un coup d'œil.",
      Focus::OnUI(Pastille(tutor, narkuss)));
  tutor->ShowPastilles({});
  // The unit is selected first, because the next focus points at the effects in the panel of the
  // selected unit.
  co_await tutor->ClickUnit(narkuss);
  co_await tutor->Say("where.panel",
                      "Et quand l'unité est sélectionnée, ses états s'affichent dans son panneau, à gauche de ses "
                      "sorts. Survole une icône pour lire ce qu'elle fait.",
                      OnEffectStrip(tutor));
}

Sequence Immobile(Tutor tutor) {
  Name sakor = AloneWith(tutor, "sakor", StatusEffectType::Immobile);
  co_await tutor->Begin();
  co_await tutor->ClickUnit(sakor);
  co_await tutor->Say(
      "immobile.select",
      "Sakor est immobile. Sélectionne-le : aucune case ne s'éclaire, il ne peut pas se déplacer ce tour-ci.",
      OnStates(sakor));
  co_await tutor->Say("immobile.cast", "Mais immobile ne veut pas dire inutile : il peut toujours lancer ses sorts.",
                      Focus::OnUI(SpellPanel(tutor), 16));
}

// Needs two afflicted units side by side, which AloneWith cannot give. Both states last 1 turn, to
// agree with the closing line about a single turn.
Sequence Frozen(Tutor tutor) {
  BoardWithKings(tutor);
  Name sakor = tutor->Unit(blue, "sakor", 2, 2);
  Name wakz = tutor->Unit(blue, "wakz", 4, 2);
  Give(tutor, sakor, StatusEffectType::Freeze, 1);
  Give(tutor, wakz, StatusEffectType::Immobile, 1);
  co_await tutor->Begin();
  co_await tutor->Say("frozen.freeze",
                      "Gelé (par la glace de Jeel) et immobilisé (par la banane de Narkuss ou le chat de Kyria) : même "
                      "conséquence, l'unité ne bouge pas au tour suivant.",
                      OnStates(sakor).AndPawn(wakz));
  co_await tutor->ClickUnit(sakor);
  co_await tutor->Say(
      "frozen.none",
      "Aucune case accessible. Ces états durent en général un seul tour : l'icône disparaît après la résolution.",
      OnStates(sakor));
}

Sequence Silence(Tutor tutor) {
  Name narkuss = AloneWith(tutor, "narkuss", StatusEffectType::Silence);
  co_await tutor->Begin();
  co_await tutor->ClickUnit(narkuss);
  co_await tutor->Say("silence.panel", "Narkuss est réduit au silence : ses sorts sont grisés dans le panneau.",
                      Focus::OnUI(SpellPanel(tutor), 16));
  // A deliberate try at a greyed spell. No tile is clicked after it, as the narrator says that
  // nothing happens.
  co_await tutor->PickSpell("banana");
  co_await tutor->Say("silence.try",
                      "Un clic sur un sort ne fait rien. Il peut encore se déplacer et faire des duels, mais aucun "
                      "sort tant que le silence dure.",
                      OnStates(narkuss));
}

Sequence Shield(Tutor tutor) {
  BoardWithKings(tutor);
  Name shark = tutor->Unit(blue, "shark", 2, 2);
  Name narkuss = tutor->Unit(red, "narkuss", 5, 2);
  // A shield is a field of the pawn and not an entry in its status effects, so Give does not serve
  // here.
  if (core::Pawn* pawn = tutor->Placed(shark)) pawn->Shield = 1;
  co_await tutor->Begin();
  co_await tutor->Say("shield.icon", "Shark porte un bouclier. Il encaisse le prochain coup à sa place.",
                      OnStates(shark));
  // The cast is queued before the turn resolves. It aims at (2, 2), and Shark, who gets no order,
  // is still there when it leaves.
  tutor->RedCast(narkuss, "banana", 2, 2);
  // Stops before the offensive spells, the phase in which the banana leaves, so the line is said
  // just ahead of the hit.
  co_await ResolveSaying(tutor, "spells_post", "shield.hit", "La banane de Narkuss part sur Shark…",
                         OnStates(shark).AndPawn(narkuss));
  co_await tutor->Say("shield.after",
                      "Le bouclier a pris le coup et s'est brisé : Shark est en vie, mais il ne pourra pas bouger au "
                      "prochain tour. Un bouclier non utilisé disparaît à la fin du tour.",
                      OnStates(shark), praises);
  co_await tutor->Say("shield.invuln",
                      "À ne pas confondre avec invulnérable (Narkuss niveau 3, GoBGG) : là, aucun dégât ne passe tant "
                      "que l'état dure, quel que soit le nombre de coups.");
}

Sequence Punish(Tutor tutor) {
  BoardWithKings(tutor);
  Name narkuss = tutor->Unit(blue, "narkuss", 1, 2);
  Name wakz = tutor->Unit(red, "wakz", 5, 2);
  // The state goes to the red unit this time, so that the player learns to read the opponent's
  // icons as well.
  Give(tutor, wakz, StatusEffectType::Immobile, 3);
  co_await tutor->Begin();
  co_await tutor->Say(
      "punish.intro",
      "Maintenant, du côté de l'adversaire : son Wakz est immobile. Il ne peut pas quitter sa case ce tour-ci.",
      OnStates(wakz));
  co_await tutor->Say("punish.idea",
                      "D'habitude, viser une unité, c'est parier sur l'endroit où elle ira. Là, tu sais exactement où "
                      "elle sera : c'est le moment de la punir.",
                      Focus::OnGhost(5, 2));
  co_await tutor->ClickUnit(narkuss);
  co_await tutor->PickSpell("banana");
  // The spell is aimed at a tile, not at a unit. Wakz cannot leave (5, 2), so the tile chosen now
  // is still the right one when the spell is played.
  co_await tutor->ClickTile(5, 2);
  co_await tutor->Resolve();
  co_await tutor->Say(
      "punish.after",
      "Coup sûr. Garde l'œil sur les icônes d'en face : un état ennemi, c'est une information gratuite.", Focus::Dim(),
      praises);
}

// Holds no data: its chapters are free functions that keep their pawn ids in local variables.
class LessonStates : public ArenaLesson {
 public:
  std::string_view Id() const override { return "states"; }
  LessonStates() {
    Chapter("where", "Où lire un état", &Where);
    Chapter("immobile", "Immobile", &Immobile);
    Chapter("frozen", "Gelé", &Frozen);
    Chapter("silence", "Silence", &Silence);
    Chapter("shield", "Bouclier", &Shield);
    Chapter("punish", "Punir un immobile", &Punish);
  }
};

}  // namespace
}  // namespace features::lesson_script

// Gives the lesson out as its base type, since the class is local to this file.
std::unique_ptr<features::ArenaLesson> features::MakeLessonStates() {
  return std::make_unique<lesson_script::LessonStates>();
}
