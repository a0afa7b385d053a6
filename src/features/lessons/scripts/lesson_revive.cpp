// The king brings a fallen pawn back, beside him, for its price.
// Its keys begin with "lesson.revive.".

#include "features/lessons/scripts/script_words.h"
#include "match/hud/pawns/king_revive_panel.h"

namespace features::lesson_script {
namespace {

using match::KingRevivePanel;

// Null when there is no HUD, so whoever calls this has to check the result before using it.
KingRevivePanel* KingSheet(Tutor tutor) { return tutor->Hud ? tutor->Hud->KingRevive() : nullptr; }

// Null when there is no sheet. The chapters pass the result to OnUIOrFree, which is made to take a
// missing rect.
Object* SlotRect(Tutor tutor, Name pawnId) {
  KingRevivePanel* sheet = KingSheet(tutor);
  return sheet ? sheet->ChampionSlotRect(sheet->SlotOf(pawnId)) : nullptr;
}

// The -1 for a missing sheet falls under the same test as a negative slot, so in both cases
// nothing is picked.
void PickChampion(Tutor tutor, Name pawnId) {
  KingRevivePanel* sheet = KingSheet(tutor);
  if (int slot = sheet ? sheet->SlotOf(pawnId) : -1; slot >= 0) sheet->PickChampion(slot);
}

// A pawn that isn't found costs 0, so the sentence still gets a number.
int PriceOfReturn(Tutor tutor, Name pawnId) {
  const core::Pawn* pawn = tutor->Live(pawnId);
  return pawn ? pawn->RespawnCost : 0;
}

// The chapters are member functions here, because they share the names that Board fills in.
class LessonRevive : public ArenaLesson {
 public:
  std::string_view Id() const override { return "revive"; }
  LessonRevive() {
    Chapter("who", "Le roi ressuscite", &LessonRevive::Who);
    Chapter("revive", "Ramener une unité", &LessonRevive::Revive);
  }

 private:
  // Both chapters await this before anything else, since the names are unset until then. The king
  // stands on (1, 2) and (2, 2) is left empty, because Revive brings Sakor back there. The two
  // fallen units get a tile too, though the text has them off the board.
  Sequence Board(Tutor tutor) {
    tutor->NewBoard(7, 5);
    _king = tutor->Unit(blue, "king", 1, 2);
    _sakor = FallenUnit(tutor, "sakor", 0, 0);
    _narkuss = FallenUnit(tutor, "narkuss", 0, 4);
    tutor->Unit(red, "wakz", 5, 2);
    tutor->Unit(red, "king", 6, 4);
    co_await tutor->Begin();
  }

  Sequence Who(Tutor tutor) {
    co_await Board(tutor);
    tutor->ShowPastilles({_sakor, _narkuss});
    co_await Seconds(0.3);
    co_await tutor->Say("who.intro",
                        "Une unité tombée n'est pas perdue pour de bon. Ici, Sakor et Narkuss sont morts : ils ne sont "
                        "plus sur le plateau, et leurs pastilles sont éteintes.",
                        Focus::OnUI(Pastille(tutor, _sakor), 10).AndUI(Pastille(tutor, _narkuss)), chats);
    tutor->ShowPastilles({});
    co_await tutor->Say("who.king", "C'est le roi qui peut les ramener. Sélectionnons-le.", Focus::OnPawn(_king));
    co_await tutor->ClickUnit(_king);
    co_await Seconds(0.3);
    // The sheet is looked up only now, after the click on the king and a short wait, as it is his
    // selection that brings it up. Without a sheet the line is spoken with a null rect.
    co_await tutor->Say(
        "who.panel",
        "Le roi n'a pas de sorts : à la place, son panneau montre tes unités. Celles qui sont mortes peuvent revenir.",
        Focus::OnUIOrFree(KingSheet(tutor) ? KingSheet(tutor)->PanelRect() : nullptr));
    // The prices fill {0} and {1} in this order, Sakor first, as in the sentence.
    co_await tutor->SayArgs("who.cost",
                            "Chaque unité a son propre prix de résurrection, payé en énergie : ici {0} pour Sakor, {1} "
                            "pour Narkuss. Pas assez d'énergie, pas de retour à la vie.",
                            Focus::OnUIOrFree(SlotRect(tutor, _sakor), 10).AndUI(SlotRect(tutor, _narkuss)),
                            {PriceOfReturn(tutor, _sakor), PriceOfReturn(tutor, _narkuss)});
  }

  Sequence Revive(Tutor tutor) {
    co_await Board(tutor);
    // Who has already shown how the king is selected, so the click is rushed here. Instant has to
    // be off again before the next gesture, or the rest of the chapter would be rushed as well.
    tutor->Instant = true;
    co_await tutor->ClickUnit(_king);
    tutor->Instant = false;
    co_await Seconds(0.3);
    co_await tutor->Say("revive.pick", "Ramenons Sakor : un clic sur son portrait.",
                        Focus::OnUIOrFree(SlotRect(tutor, _sakor), 10));
    // The callback does the picking. It holds a copy of the name and not the lesson itself.
    co_await tutor->ClickUI(SlotRect(tutor, _sakor), [tutor, sakor = _sakor] { PickChampion(tutor, sakor); });
    co_await Seconds(0.3);
    co_await tutor->Say(
        "revive.tile", "Il revient sur une case à côté du roi : les cases possibles s'éclairent. Choisissons celle-ci.",
        Focus::Arrow(2, 2));
    // Right beside the king on (1, 2), and the same tile that the arrow pointed at.
    co_await tutor->ClickTile(2, 2);
    co_await Seconds(0.3);
    co_await tutor->Say("revive.paid", "L'énergie est réservée tout de suite. Le roi ne ramène qu'une unité par tour.",
                        Focus::OnUI(Energy(tutor), 14));
    co_await tutor->Say("revive.submit", "Comme tout ordre, la résurrection ne part qu'avec le tour : Valider le tour.",
                        OnSubmit(tutor));
    co_await tutor->ClickSubmit();
    co_await tutor->Resolve();
    // Sakor can be lit as a pawn again only after Resolve, which has put him back on the board.
    co_await tutor->Say("revive.end",
                        "Sakor est de retour, à côté du roi, au niveau 1. Garde de l'énergie de côté : une "
                        "résurrection au bon moment peut sauver une partie.",
                        Focus::OnPawn(_sakor), praises);
  }

  Name _king, _sakor, _narkuss;
};

}  // namespace
}  // namespace features::lesson_script

std::unique_ptr<features::ArenaLesson> features::MakeLessonRevive() {
  return std::make_unique<lesson_script::LessonRevive>();
}
