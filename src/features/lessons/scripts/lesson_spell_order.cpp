// One busy turn, which stops before each of its phases.
// Its keys begin with "lesson.order.".

#include "features/lessons/scripts/script_words.h"
#include "match/orchestration/game_manager.h"

namespace features::lesson_script {
namespace {

// Scripts a lesson in two chapters on the order in which a turn resolves. Both chapters start by
// laying out the same board. The first opens the phase list and explains it; the second queues a
// crowded turn and resolves it with a callback that is handed the name of each phase it may stop
// before. For a name it knows, the callback returns a sequence that shows the phase's row in the
// list and then points at the board. The ids of the pawns are kept in fields while the board is
// built, and the orders and the stops read them later, so the board has to come first.
struct Line {
  std::string key, fr;
};

// First the phase in the list, then what it is about to do on the board.
Sequence Stop(Tutor tutor, Name phase, Line inList, Line onBoard, Focus focus, std::vector<Name> pastilles = {}) {
  // Every parameter is taken by value, because this coroutine goes on after StopBefore has
  // returned, and references to the lines and lists built there would dangle.
  co_await tutor->OpenPhaseOrderWithCursor();
  // The row is looked up with the list already open. A null row falls back to the rectangle of the
  // whole list, so the line is still said.
  Object* row = tutor->PhaseRowRect(phase.Text());
  co_await tutor->Say(inList.key, inList.fr, Focus::OnUI(row ? row : tutor->PhaseOrderRect(), 8));
  // The list is closed before the second line, which talks about the board behind it.
  co_await tutor->ClosePhaseOrderWithCursor();
  // The pastilles stay for the second line alone. Most stops pass none, and the empty list at the
  // end puts away those of the stops that do.
  tutor->ShowPastilles(pastilles);
  co_await tutor->Say(onBoard.key, onBoard.fr, focus);
  tutor->ShowPastilles({});
}

// Pastilles only learn of a revival when the turn is over, but the narrator points at this one before.
void ShowAsRevived(Tutor tutor, Name pawnId, core::Position tile) {
  // The chain may break at the manager, at the state or at the pawn, and then nothing is written.
  core::GameState* shown = tutor->Gm ? tutor->Gm->StateBeforeTurn() : nullptr;
  core::Pawn* pawn = shown ? shown->FindPawn(pawnId) : nullptr;
  if (!pawn) return;
  pawn->IsAlive = true;
  // The tile is set along with the life: Sakor fell on (0, 2) but comes back on (1, 1), where the
  // duel is.
  pawn->Position = tile;
}

// The chapters are member functions because they share the pawn ids below. Each rebuilds the board
// first, so neither relies on the other having been played.
class LessonSpellOrder : public ArenaLesson {
 public:
  std::string_view Id() const override { return "order"; }
  LessonSpellOrder() {
    Chapter("why", "Pourquoi un ordre", &LessonSpellOrder::Why);
    Chapter("turn", "Un tour, phase par phase", &LessonSpellOrder::Turn);
  }

 private:
  // The tiles here are tied to the orders and to the spoken lines. Red Jiraya's (4, 3) is where
  // Tioo walks and Shark swaps to, red Tioo's (1, 1) is where Sakor returns, and the energy tile
  // (6, 3) is Jeel's goal, right beside red Narkuss. If a unit moves, GiveOrders, StopBefore and
  // the clicks in Turn must follow.
  Sequence Board(Tutor tutor) {
    tutor->NewBoard(8, 6, {{6, 3}});
    _king = tutor->Unit(blue, "king", 1, 0);
    _tioo = tutor->Unit(blue, "tioo", 3, 1);
    _shark = tutor->Unit(blue, "shark", 6, 1);
    _narkuss = tutor->Unit(blue, "narkuss", 2, 2);
    _jeel = tutor->Unit(blue, "jeel", 6, 2);
    // Placed and then marked as dead, which gives the king somebody to bring back.
    _sakor = FallenUnit(tutor, "sakor", 0, 2);
    _rTioo = tutor->Unit(red, "tioo", 1, 1);
    _rJiraya = tutor->Unit(red, "jiraya", 4, 3);
    // The ids of Wakz and of the red king are not kept, as nothing needs them later: the banana is
    // aimed at Wakz's tile (2, 5).
    tutor->Unit(red, "wakz", 2, 5);
    _rNarkuss = tutor->Unit(red, "narkuss", 7, 3);
    tutor->Unit(red, "king", 6, 5);
    co_await tutor->Begin(12, 10);
  }

  Sequence Why(Tutor tutor) {
    co_await Board(tutor);
    co_await tutor->Say("why.intro",
                        "Toutes les actions d'un tour se jouent en même temps… mais pas dans n'importe quel ordre. Le "
                        "moteur suit toujours les mêmes phases, et c'est souvent ce qui décide d'un duel.",
                        Focus::Dim(), chats);
    co_await tutor->Say(
        "why.button",
        "Ce bouton ouvre la page Ordre de résolution. Elle est toujours accessible pendant la préparation.",
        Focus::OnUIOrFree(tutor->PhaseOrderButtonRect()));
    // The list stays open for the two lines that follow, which both point into it, and is closed
    // before the chapter ends.
    co_await tutor->OpenPhaseOrderWithCursor();
    co_await tutor->Say("why.panel",
                        "La voici : les phases dans l'ordre, de haut en bas, et dans chacune les sorts du plateau "
                        "rangés par ordre de départ.",
                        Focus::OnUI(tutor->PhaseOrderRect(), 8));
    co_await tutor->Say(
        "why.rule",
        "Les sorts d'avant duel (boucliers, échanges, crochets) passent avant le premier duel. Les sorts offensifs "
        "passent après. Deux sorts de la même phase partent dans l'ordre de cette liste.",
        Focus::OnUI(tutor->PhaseOrderRect(), 8));
    co_await tutor->ClosePhaseOrderWithCursor();
  }

  Sequence Turn(Tutor tutor) {
    co_await Board(tutor);
    co_await tutor->Say("turn.intro",
                        "Voici un tour chargé : chaque phase va avoir quelque chose à montrer. On s'arrête avant "
                        "chacune pour ouvrir l'Ordre de résolution et voir ce qui arrive.",
                        Focus::Dim(), chats);
    co_await tutor->ClickUnit(_tioo);
    co_await tutor->ClickTile(4, 3);
    // The price is read from the live pawn instead of being written into the text; PriceOfSilver
    // gives 5 if the pawn is not found.
    co_await tutor->SayArgs("turn.evolve",
                            "Tioo marche sur Jiraya : il a -1 en duel, il n'a aucune chance. On le fait quand même "
                            "monter au niveau 2 pour {0} d'énergie, on verra pourquoi.",
                            Focus::OnUI(Upgrade(tutor), 10), {PriceOfSilver(tutor, _tioo)});
    co_await tutor->ClickUpgrade(_tioo);
    // The other orders are given in code, with nothing left for the cursor to click.
    tutor->HideCursor();
    GiveOrders(tutor);
    co_await tutor->Say("turn.orders",
                        "Le reste de nos ordres : Shark échange sa place avec Tioo, Narkuss lance sa banane sur Wakz, "
                        "Jeel va sur la case d'énergie et se cristallise, et le roi ressuscite Sakor.",
                        Focus::OnPawn(_shark).AndPawn(_narkuss).AndPawn(_jeel).AndPawn(_king));
    // The callback keeps a bare pointer to this lesson, which must therefore outlive the turn
    // being resolved.
    co_await tutor->Resolve([this, tutor](Name phase) { return StopBefore(tutor, phase); });
    co_await tutor->Say(
        "turn.end",
        "Déplacements, évolutions, sorts d'avant duel, duel 1, sorts offensifs, résurrections, duel 2, auras, énergie. "
        "Toujours dans cet ordre : en cas de doute, ouvre l'Ordre de résolution avant de valider ton tour.",
        Focus::Dim(), praises);
  }

  // More than a player may give in one turn, so Tioo's clicks were only for show.
  void GiveOrders(Tutor tutor) const {
    tutor->BlueMoveQuiet(_tioo, 4, 3);
    tutor->BlueQuiet({.Type = core::ActionType::Evolve, .PawnId = _tioo, .TargetPawnId = _tioo});
    // Aimed at the tile where Tioo will be, not at (3, 1) where it starts, since moves are played
    // before swaps.
    tutor->BlueCastQuiet(_shark, "swap", 4, 3);
    tutor->BlueCastQuiet(_narkuss, "banana", 2, 5);
    tutor->BlueMoveQuiet(_jeel, 6, 3);
    // Cast on (6, 3), the tile that Jeel reaches by the move just above, and not on its starting
    // tile.
    tutor->BlueCastQuiet(_jeel, "crystal", 6, 3);
    // The target tile is the one red Tioo stands on, which is what gives the second duel its two
    // opponents.
    tutor->BlueQuiet(
        {.Type = core::ActionType::Resurrect, .PawnId = _king, .TargetPosition = {1, 1}, .TargetPawnId = _sakor});
    // Aimed at the tile Shark starts from. Shark and Tioo trade (6, 1) and (4, 3) before offensive
    // spells leave, so Tioo is the one standing there when it lands.
    tutor->RedCast(_rNarkuss, "banana", 6, 1);
  }

  // Not a coroutine itself: it picks a phase by name and hands back the sequence of Stop. The
  // names must match those that Resolve passes, for a misspelled one would drop its stop without
  // any error.
  Sequence StopBefore(Tutor tutor, Name phase) const {
    if (phase == "moves")
      return Stop(
          tutor, phase,
          {"turn.p_moves_row",
           "Phase 1, les déplacements : toutes les unités bougent en même temps, les nôtres et celles d'en face."},
          {"turn.p_moves", "Ici : Tioo va sur la case de Jiraya, et Jeel sur la case d'énergie."},
          Focus::OnPawn(_tioo).AndPawn(_jeel));
    // Both duellists' pastilles are shown, so that the new score can be compared: Tioo goes from
    // -1 to 0, still under Jiraya's 2.
    if (phase == "evolutions")
      return Stop(
          tutor, phase,
          {"turn.p_evo_row",
           "Phase 2, les évolutions : une montée de niveau payée ce tour-ci prend effet AVANT les duels."},
          {"turn.p_evo",
           "Ici : Tioo passe niveau 2, donc 0 au lieu de -1 en duel… ça ne suffira toujours pas contre Jiraya."},
          Focus::OnGhost(4, 3).AndUI(Pastille(tutor, _tioo)), {_tioo, _rJiraya});
    if (phase == "spells_pre")
      return Stop(tutor, phase,
                  {"turn.p_pre_row",
                   "Phase 3, les sorts d'avant duel : boucliers, échanges, crochets. Ils partent avant que le moindre "
                   "duel soit résolu."},
                  {"turn.p_pre", "Ici : l'échange de Shark. Il prend la place de Tioo, donc le duel qui vient."},
                  Focus::OnPawn(_shark).AndGhost(4, 3));
    // The swap has been played by now, so the pair is Shark and Jiraya, 4 against 2, where the
    // evolution stop showed Tioo and Jiraya.
    if (phase == "duel1")
      return Stop(
          tutor, phase,
          {"turn.p_duel1_row",
           "Phase 4, le premier duel : partout où deux ennemis se retrouvent sur une case, le plus haut score gagne."},
          {"turn.p_duel1", "Ici : sur la case, c'est Shark (4) et non Tioo qui affronte Jiraya (2)."},
          Focus::OnGhost(4, 3).AndUI(Pastille(tutor, _shark)).AndUI(Pastille(tutor, _rJiraya)), {_shark, _rJiraya});
    if (phase == "spells_post")
      return Stop(
          tutor, phase,
          {"turn.p_post_row",
           "Phase 5, les sorts offensifs : ils partent APRÈS le premier duel, donc sur un plateau déjà changé. "
           "Deux sorts de cette phase se départagent par leur place dans cette liste."},
          {"turn.p_post",
           "Ici : deux bananes. La nôtre part sur Wakz. Celle d'en face visait Shark, mais l'échange a mis Tioo "
           "à sa place : c'est lui qu'elle touche."},
          Focus::OnPawn(_narkuss).AndPawn(_rNarkuss).AndPawn(_tioo));
    // The focus is on the tile (1, 1) and not on Sakor, who is not back yet at this point.
    if (phase == "revive")
      return Stop(tutor, phase,
                  {"turn.p_revive_row",
                   "Phase 6, les résurrections : l'unité ramenée arrive sur le plateau avant le second duel."},
                  {"turn.p_revive", "Ici : le roi ramène Sakor… juste sur la case de Tioo rouge."},
                  Focus::OnPawn(_king).AndGhost(1, 1));
    if (phase == "duel2") {
      // Must come before the return: the arguments of Stop are worked out in that call, and they
      // already look up Sakor's pastille.
      ShowAsRevived(tutor, _sakor, {1, 1});
      return Stop(
          tutor, phase,
          {"turn.p_duel2_row", "Phase 7, le second duel : il attrape ce que les phases précédentes viennent de créer."},
          {"turn.p_duel2", "Ici : Sakor (2) contre Tioo rouge (-1)."},
          Focus::OnGhost(1, 1).AndUI(Pastille(tutor, _sakor)).AndUI(Pastille(tutor, _rTioo)), {_sakor, _rTioo});
    }
    if (phase == "auras")
      return Stop(tutor, phase,
                  {"turn.p_auras_row",
                   "Phase 8, les auras et effets de fin de tour : ce que les unités dégagent autour d'elles, une fois "
                   "tout le reste joué."},
                  {"turn.p_auras",
                   "Ici : notre Jeel, cristallisé, gèle l'ennemi collé à lui. Narkuss rouge ne pourra pas bouger au "
                   "prochain tour."},
                  Focus::OnPawn(_jeel).AndPawn(_rNarkuss));
    if (phase == "energy")
      return Stop(tutor, phase,
                  {"turn.p_energy_row",
                   "Dernière phase, la collecte : chaque unité posée sur une case d'énergie ou sur une orbe ramasse."},
                  {"turn.p_energy", "Ici : Jeel a fini sur la case d'énergie, il encaisse."},
                  Focus::OnPawn(_jeel).AndUI(Energy(tutor)));
    // Any other phase gets an empty sequence, so the turn goes on without a stop.
    return {};
  }

  // Written by Board and read by the rest of the chapter; each new board overwrites them.
  Name _king, _tioo, _shark, _narkuss, _jeel, _sakor, _rTioo, _rJiraya, _rNarkuss;
};

}  // namespace
}  // namespace features::lesson_script

// The class sits in an unnamed namespace, so other files get the lesson through this function.
std::unique_ptr<features::ArenaLesson> features::MakeLessonSpellOrder() {
  return std::make_unique<lesson_script::LessonSpellOrder>();
}
