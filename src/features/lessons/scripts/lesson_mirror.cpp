// Both sides cast the same spell in the same turn.
// Its keys begin with "lesson.mirror.".

#include "features/lessons/scripts/script_words.h"

namespace features::lesson_script {
namespace {

// The targets are crossed so that the two spells don't meet: ours goes to (4, 1), where Wakz
// stands, theirs to (2, 3), where Sakor stands. Neither caster is a target. If one were, this
// would be the case that Clash explains.
Sequence Apart(Tutor tutor) {
  BoardWithKings(tutor);
  Name ours = tutor->Unit(blue, "narkuss", 1, 1);
  Name sakor = tutor->Unit(blue, "sakor", 2, 3);
  Name theirs = tutor->Unit(red, "narkuss", 5, 3);
  Name wakz = tutor->Unit(red, "wakz", 4, 1);
  co_await tutor->Begin();
  co_await tutor->Say("apart.intro",
                      "Un cas à part : les deux camps lancent LE MÊME sort dans le même tour. Si le moteur jouait "
                      "toujours le tien en premier, tu gagnerais tous les miroirs. Voyons comment il s'y prend.",
                      Focus::Dim(), chats);
  co_await tutor->Say("apart.orders",
                      "Ici, deux bananes : la nôtre sur Wakz, la leur sur Sakor. Deux sorts identiques, du même "
                      "niveau, mais qui ne se touchent pas.",
                      Focus::OnPawn(ours).AndPawn(theirs));
  // Both casts are given outright, with no unit clicked and no spell picked, and both have to be
  // in before the submit so that they fall into the same turn.
  tutor->BlueCastQuiet(ours, "banana", 4, 1);
  tutor->RedCast(theirs, "banana", 2, 3);
  co_await tutor->ClickSubmit();
  // The phase decides when the line is spoken. Bananas and slashes pause at "spells_post", the
  // hooks further down at "spells_pre". The text announces what is about to be seen, so on a later
  // phase it would come too late.
  co_await ResolveSaying(tutor, "spells_post", "apart.before",
                         "Aucune des deux bananes ne change ce que fait l'autre : le résultat sera le même quel qu'en "
                         "soit l'ordre. Le moteur les joue donc l'une APRÈS l'autre, juste pour que ce soit lisible.",
                         Focus::OnPawn(wakz).AndPawn(sakor));
  co_await tutor->Say("apart.after",
                      "Les deux ont touché. Retiens la règle : tant que deux sorts identiques ne se marchent pas "
                      "dessus, ils sont joués un par un, et tu peux suivre chaque sort du regard.",
                      Focus::Dim(), praises);
}

// Each Sakor aims at the tile of the other: from (2, 2) to (4, 2) and back. The last argument is
// the level, 2 on both sides. It has to be equal, since by the rule shown in Levels the higher one
// would otherwise go first and the two spells would no longer be played together.
Sequence Clash(Tutor tutor) {
  BoardWithKings(tutor);
  Name ours = tutor->Unit(blue, "sakor", 2, 2, 2);
  Name theirs = tutor->Unit(red, "sakor", 4, 2, 2);
  // Kept in a local because three lines light the same pair. It lives in the coroutine's frame, so
  // it is still there after each pause.
  Focus both = Focus::OnPawn(ours).AndPawn(theirs);
  co_await tutor->Begin();
  co_await tutor->Say("clash.intro",
                      "Cette fois, le même sort des deux côtés, et il SAUTE : le Slymourai de Sakor se déplace, puis "
                      "frappe. Deux Sakor de niveau 2, face à face.",
                      both);
  co_await tutor->Say("clash.problem",
                      "Si le moteur en jouait un avant l'autre, le premier sauterait, frapperait, et tuerait l'autre "
                      "avant même qu'il ne parte. Le premier servi gagnerait à tous les coups.",
                      both);
  tutor->BlueCastQuiet(ours, "slash", 4, 2);
  tutor->RedCast(theirs, "slash", 2, 2);
  co_await tutor->ClickSubmit();
  co_await ResolveSaying(tutor, "spells_post", "clash.before",
                         "Ici les deux sorts se répondent : le moteur les découpe et fait les deux ensemble. D'abord "
                         "TOUS les déplacements, ensuite TOUS les dégâts. Les deux sautent, puis les deux frappent.",
                         both);
  co_await tutor->Say("clash.after",
                      "Résultat identique des deux côtés : personne n'est puni pour le camp dans lequel il joue. C'est "
                      "la règle dès qu'un sort miroir change ce que fait l'autre.",
                      Focus::Dim(), praises);
}

// Shared by Hooks and Levels, so that both chapters give exactly the same orders. It expects our
// unit on (1, 2) and theirs on (5, 2): the aimed tiles (2, 2) and (4, 2) are the ones right in
// front of them, which sends the hooks along one row towards each other. It submits but doesn't
// resolve, because each chapter has its own words for the resolution.
Sequence ThrowHooks(Tutor tutor, Name ours, Name theirs) {
  tutor->BlueCastQuiet(ours, "hook", 2, 2);
  tutor->RedCast(theirs, "hook", 4, 2);
  co_await tutor->ClickSubmit();
}

// No level is given for either unit, so both have the default, 1, and neither hook goes first.
// From x = 1 and x = 5 the middle is x = 3, two tiles from each, which is where they cancel out.
Sequence Hooks(Tutor tutor) {
  BoardWithKings(tutor);
  Name ours = tutor->Unit(blue, "jiraya", 1, 2);
  Name theirs = tutor->Unit(red, "jiraya", 5, 2);
  Focus both = Focus::OnPawn(ours).AndPawn(theirs);
  co_await tutor->Begin();
  co_await tutor->Say(
      "hooks.intro",
      "Cas suivant : deux crochets de Jiraya, sur la même ligne, l'un vers l'autre. Chacun veut tirer l'autre à lui.",
      both);
  co_await ThrowHooks(tutor, ours, theirs);
  co_await ResolveSaying(tutor, "spells_pre", "hooks.before",
                         "Les deux crochets partent en même temps et se rencontrent à mi-chemin. Aucun n'a touché quoi "
                         "que ce soit avant l'autre : ils s'annulent tous les deux.",
                         both);
  co_await tutor->Say("hooks.after",
                      "Personne n'a bougé, et les deux sorts sont perdus pour ce tour. Un crochet ne gagne la course "
                      "que s'il attrape quelqu'un AVANT le milieu.",
                      both, chats);
}

// The board of Hooks with a single change, the 2 that ends the line of our unit. Orders and tiles
// are the same, so the other outcome comes from the level alone: 2 against 1 lets our hook go
// first, and it meets nothing on its way.
Sequence Levels(Tutor tutor) {
  BoardWithKings(tutor);
  Name ours = tutor->Unit(blue, "jiraya", 1, 2, 2);
  Name theirs = tutor->Unit(red, "jiraya", 5, 2);
  Focus both = Focus::OnPawn(ours).AndPawn(theirs);
  co_await tutor->Begin();
  co_await tutor->Say("levels.intro",
                      "Même scène, une seule différence : notre Jiraya est niveau 2, le leur niveau 1. À sort égal, "
                      "c'est le NIVEAU qui départage, et le plus haut passe en premier.",
                      both);
  co_await ThrowHooks(tutor, ours, theirs);
  // The same phase as in Hooks, so the two scenes can be compared at the same moment of the turn.
  co_await ResolveSaying(tutor, "spells_pre", "levels.before",
                         "Notre crochet part donc SEUL, avant l'autre : il n'y a plus de rencontre au milieu, il "
                         "attrape le Jiraya d'en face et le ramène.",
                         both);
  // The focus names the pawn and not the tile (5, 2), since the hook has pulled him away from
  // there.
  co_await tutor->Say("levels.after",
                      "Et le crochet adverse n'est jamais parti : une unité tractée ne lance plus rien ce tour-ci. "
                      "Monter de niveau, ce n'est pas que du score de duel — c'est aussi passer avant l'autre.",
                      Focus::OnPawn(theirs), praises);
  co_await tutor->Say(
      "levels.end",
      "Voilà les miroirs : sans interaction on joue un par un pour la lisibilité, avec interaction on joue ensemble "
      "pour l'équité, deux crochets qui se croisent s'annulent, et à niveaux différents le plus haut passe devant.",
      Focus::Dim(), praises);
}

// The id recurs in the prefix of the keys, "lesson.mirror.", and the name of a chapter begins the
// keys of its lines, as in "clash.intro". Rename them together.
class LessonMirror : public ArenaLesson {
 public:
  std::string_view Id() const override { return "mirror"; }
  LessonMirror() {
    Chapter("apart", "Deux sorts qui s'ignorent", &Apart);
    Chapter("clash", "Deux sorts qui se répondent", &Clash);
    Chapter("hooks", "Deux crochets qui se croisent", &Hooks);
    Chapter("levels", "Le niveau départage", &Levels);
  }
};

}  // namespace
}  // namespace features::lesson_script

// Hands the caller sole ownership, through the base type, since the lesson's own class can't be
// named outside this file.
std::unique_ptr<features::ArenaLesson> features::MakeLessonMirror() {
  return std::make_unique<lesson_script::LessonMirror>();
}
