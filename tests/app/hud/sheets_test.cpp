/*
 * Plays the sheets of the selected pawn: spells, evolutions, the king's revival and the revival
 * picker of lyegaia. A choice on a sheet either changes the input state until a tile is clicked or
 * plans an action at once, so the checks read the input controller and the plan side by side. The
 * helpers reduce a sheet to a short text, one character per slot or step, so that a single
 * comparison covers all of it. Pawns are altered directly, and frames pass before the sheet is
 * read.
 */
#include "app/hud/match_at_hand.h"
#include "match/hud/pawns/pawn_sheets.h"
#include "match/input/hover_feedback.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace engine;
using core::ActionType, core::EvolutionLevel, core::Pawn;
using enum core::StatusEffectType;

namespace {

// A letter for each slot: usable, locked, silenced, passive, unusable for another reason, or hidden.
std::string SpellsOf(MatchAtHand& match) {
  // The first match wins: hidden before usable, then lock, silence and passive, so a slot both
  // locked and silenced reads L. "ULL-" is one usable spell, two locked ones and a hidden slot.
  std::string letters;
  for (const auto& slot : match.hud->pawnSheets->panelSpell->slots) {
    bool isUsable = slot.spellButton->CanInteract();
    // A usable button may carry none of the three marks, which the letter U alone would not
    // reveal.
    CHECK_FALSE((isUsable && (IsActive(slot.lock) || IsActive(slot.silenced) || IsActive(slot.passive))));
    letters += !IsActive(slot.spellButton) ? '-'
               : isUsable                  ? 'U'
               : IsActive(slot.lock)       ? 'L'
               : IsActive(slot.silenced)   ? 'S'
               : IsActive(slot.passive)    ? 'P'
                                           : 'x';
  }
  return letters;
}

// The same for both steps: buyable, shown but not buyable, done, or hidden.
std::string EvolutionsOf(MatchAtHand& match) {
  // Done comes first, so a finished step reads D whatever its button looks like.
  std::string letters;
  for (const auto& step : match.hud->pawnSheets->infoPawnPanel->evolutions->steps)
    letters += IsActive(step.done) ? 'D' : !IsActive(step.upgrade) ? '-' : step.upgrade->CanInteract() ? 'B' : 'x';
  return letters;
}

// On both steps: as many as the level that each leads to.
std::string StarsOf(MatchAtHand& match) {
  // Counts the stars that are switched on: "23" means a first step to Silver and a second to Gold.
  std::string numbers;
  for (const auto& step : match.hud->pawnSheets->infoPawnPanel->evolutions->steps)
    numbers += std::to_string(std::ranges::count_if(step.stars[0]->Children(), &Object::IsActiveSelf));
  return numbers;
}

// One letter per champion slot, where a selected one reads S even if it is linked as well.
std::string LinksOf(const match::KingRevivePanel& panel) {
  std::string letters;
  for (const auto& choice : panel.championChoices)
    letters += IsActive(choice.selected) ? 'S' : IsActive(choice.validLinked) ? 'V' : '-';
  return letters;
}

// Sets the fields by hand, without any of the fighting that leads to a death, so the board has to
// be drawn anew to match.
void Kill(MatchAtHand& match, Pawn& pawn, int reviveCost) {
  pawn.IsAlive = false;
  pawn.RespawnCost = reviveCost;
  match.game->DrawBoard();
}

}  // namespace

TEST_CASE("a spell is cast and a champion evolves through the sheet, by mouse and by finger") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    MatchAtHand match(isPhone);
    Pawn& monkey = match.Own("narkuss");
    match.Select(monkey);
    match.Click(match.hud->SpellButtonRect(1));
    // The second spell is not usable yet, so clicking it must not begin a cast.
    CHECK_FALSE(match.input->SelectedSpell());
    match.Click(match.hud->SpellButtonRect(0));
    REQUIRE(match.input->selectedSpellId == "banana");
    match.Run(1);
    // The cast needs a target: two tiles further along Y from the caster. The action enters the
    // plan with this click and not with the one on the button.
    match.Click(core::Position{monkey.Position.X, monkey.Position.Y + 2});
    REQUIRE(match.Plan().size() == 1);
    CHECK(match.Plan()[0].SpellId == "banana");

    match.Select(match.Own("sakor"));
    // Steps count from 1, unlike spell slots, which count from 0. The second step is refused with
    // a log entry, because the champion has not taken the first.
    match.Click(match.hud->UpgradeRect(2));
    CHECK(match.logged.Has("Level mismatch"));
    match.Click(match.hud->UpgradeRect(1));
    REQUIRE(match.Plan().size() == 2);
    CHECK(match.Plan()[1].Type == ActionType::Evolve);
    // Right after the order neither step can be bought. Once the pawn is selected again the
    // planned step reads as done, though the turn has not been played, and selecting adds nothing
    // to the plan.
    CHECK(EvolutionsOf(match) == "xx");
    match.Click(match.hud->CancelActionRect());
    CHECK_FALSE(match.input->SelectedPawn());
    match.Select(match.Own("sakor"));
    CHECK(EvolutionsOf(match) == "Dx");
    CHECK(match.Plan().size() == 2);
  }
}

TEST_CASE("the sheet tells what a champion can do") {
  using enum EvolutionLevel;
  // One row per situation. The first two differ by one energy, 4 against 5, and only the second
  // can buy its step. Silence turns shark's usable spells to S but leaves the passive one at P.
  // For jeel the first step is the crystal, which reads D while Cristallisation is on the pawn.
  const struct {
    const char* champion;
    EvolutionLevel level;
    std::optional<core::StatusEffectType> effect;
    int energy;
    std::string spells, evolutions;
  } cases[] = {
      {"wakz", Bronze, {}, 4, "ULL-", "xx"},
      {"wakz", Bronze, {}, 5, "ULL-", "Bx"},
      {"wakz", Silver, Stun, 10, "SSL-", "DB"},
      {"shark", Gold, Silence, 0, "SPS-", "DD"},
      {"jiraya", Gold, {}, 0, "UPP-", "DD"},
      {"lyegaia", Gold, {}, 0, "PPx-", "DD"},
      {"jeel", Bronze, {}, 50, "ULL-", "xB"},
      {"jeel", Bronze, Cristallisation, 50, "UPL-", "DB"},
      {"jeel", Silver, Cristallisation, 50, "UPU-", "DD"},
  };
  MatchAtHand match;
  std::string shown = "wakz";
  for (const auto& one : cases) {
    CAPTURE(std::string(one.champion));
    // The exchange hands over the champion of the previous row and stores the new one, so one pawn
    // is replaced again and again: wakz by wakz at first, later shark by jiraya.
    Pawn& pawn = match.Replace(std::exchange(shown, one.champion), one.champion, one.level);
    if (one.effect) pawn.StatusEffects.push_back({*one.effect, 1, 2});
    match.SetEnergy(one.energy);
    match.input->SelectPawnById(pawn.Id);
    match.Run(0.1);
    CHECK(SpellsOf(match) == one.spells);
    CHECK(EvolutionsOf(match) == one.evolutions);
    // By now shown holds this row's champion, so the picker must be open for lyegaia and closed
    // for the others.
    CHECK(match.hud->pawnSheets->lyeGaiaSpell3Panel->IsOpen() == (shown == "lyegaia"));
  }
  // Indices outside the range give null: below the first slot, one past the last, and a third step
  // where there are two.
  CHECK_FALSE(match.hud->SpellButtonRect(-1));
  CHECK_FALSE(match.hud->SpellButtonRect(match.hud->SpellSlotCount()));
  CHECK_FALSE(match.hud->UpgradeRect(3));
}

TEST_CASE("a crystal explains itself, and the next champion's button its own step") {
  MatchAtHand match;
  match.Select(match.Replace("wakz", "jeel", EvolutionLevel::Bronze));
  // The crystal leads to no level and has no stars. The step after it leads to Silver and has two.
  CHECK(StarsOf(match) == "02");
  // The crystal cannot be bought, so the click explains how to get it and plans nothing.
  match.Click(match.hud->UpgradeRect(1));
  CHECK(match.Plan().empty());
  CHECK(match.Shows("lance Cristallisation"));
  match.Select(match.Own("shark"));
  CHECK(StarsOf(match) == "23");
  match.Do("move " + match.PlaceOf(match.hud->UpgradeRect(1)) + "; wait 0.2");
  CHECK(ui::TooltipManager::Instance()->IsVisible());
  // The same button served jeel a moment ago, and nothing of her explanation may remain for shark.
  CHECK_FALSE(match.Shows("lance Cristallisation"));
}

TEST_CASE("the sheet is drawn anew when its pawn gains a level; who evolves by casting has no buttons for it") {
  MatchAtHand match;
  match.Select(match.Own("wakz"));
  // Changed behind the sheet's back while it is open: it must notice the new level without a new
  // selection, and the second spell unlocks with it.
  match.Own("wakz").Level = EvolutionLevel::Silver;
  match.Run(0.1);
  CHECK(EvolutionsOf(match) == "DB");
  CHECK(SpellsOf(match) == "UUL-");

  // Set before the sheet opens, so that it hides both steps from the start.
  match.Own("shark").Spells.Edit()[0].EvolvesOnCast = true;
  match.Select(match.Own("shark"));
  CHECK(EvolutionsOf(match) == "--");
}

TEST_CASE("pointing at a spell explains it, and lights bomb marks no longer than its button is there") {
  MatchAtHand match;
  Pawn& huz = match.Replace("wakz", "huz", EvolutionLevel::Gold);
  match.Select(huz);
  match.Do("move " + match.PlaceOf(match.hud->SpellButtonRect(2)) + "; wait 0.2");
  CHECK(ui::TooltipManager::Instance()->RichVisible());
  CHECK(match::BombMarkHover::SpellHoverPawnId == huz.Id);
  // Escape takes the sheet away while the pointer stays where it is. The tooltip and the static
  // pawn id of the hover must be cleared all the same, or the marks would stay lit.
  match.Do("key Escape; wait 0.2");
  CHECK_FALSE(ui::TooltipManager::Instance()->IsVisible());
  CHECK_FALSE(match::BombMarkHover::SpellHoverPawnId);
}

TEST_CASE("the king revives whom he can pay for, and may change his mind") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    MatchAtHand match(isPhone);
    match::KingRevivePanel& panel = *match.hud->KingRevive();
    Pawn &king = match.Own("king"), &wakz = match.Own("wakz"), &shark = match.Own("shark"), &tioo = match.Own("tioo");
    Kill(match, wakz, 4);
    Kill(match, shark, 4);
    Kill(match, tioo, 5);
    // Enough for wakz or shark, but one short for tioo.
    match.SetEnergy(4);
    match.Select(king);
    CHECK_FALSE(IsActive(match.hud->PawnInfoRect()));
    // V marks all three of the fallen, tioo included: the price shows when he is clicked, not
    // here.
    CHECK(LinksOf(panel) == "V-VV-");

    // Sakor is alive and tioo too dear, so neither click may leave the pawn's own state.
    match.Click(panel.ChampionSlotRect(panel.SlotOf(match.Own("sakor").Id)));
    match.Do("click " + match.PlaceOf(panel.ChampionSlotRect(panel.SlotOf(tioo.Id))) + "; wait 0.1");
    CHECK(match.input->CurrentState == match::InputState::PawnSelected);
    // Looked at after a tenth of a second, while the orb is still dark from the refusal. After the
    // affordable choice it is back at full brightness.
    CHECK(panel.orbeImage->shade.g < 0.5f);

    match.Do("click " + match.PlaceOf(panel.ChampionSlotRect(panel.SlotOf(wakz.Id))) + "; wait 1");
    CHECK(panel.orbeImage->shade.g == 1);
    match.Click(match.FreeTileBeside(king));
    REQUIRE(match.Plan().size() == 1);
    CHECK(match.Plan()[0].TargetPawnId == wakz.Id);

    match.Select(king);  // within the second after which the sheet would have closed
    CHECK(panel.IsOpen());
    // The planned revival of wakz shows as S when the sheet is opened again.
    CHECK(LinksOf(panel) == "S-VV-");
    match.Do("click " + match.PlaceOf(panel.ChampionSlotRect(panel.SlotOf(shark.Id))) + "; wait 1");
    match.Click(match.FreeTileBeside(king));
    // Still one action: the new choice takes the place of the old one, as the energy of 4 pays for
    // one revival and not for both.
    REQUIRE(match.Plan().size() == 1);
    CHECK(match.Plan()[0].TargetPawnId == shark.Id);
  }
}

TEST_CASE("a king who is stunned says so before he says that he is silenced") {
  MatchAtHand match;
  match::KingRevivePanel& panel = *match.hud->KingRevive();
  Kill(match, match.Own("wakz"), 1);
  // Silence stands first in the list, so the message about the stun cannot come from taking
  // whichever effect is found first.
  match.Own("king").StatusEffects = {{Silence, 0, 1}, {Stun, 0, 1}};
  match.Select(match.Own("king"));
  CHECK(LinksOf(panel) == "-----");
  CHECK(match.Shows("Ton roi est étourdi"));
  // The slot still answers a click, with the reason for the refusal, but the input does not go on
  // to choose a tile.
  match.Click(panel.ChampionSlotRect(0));
  CHECK(match.Shows("RÉSURRECTION IMPOSSIBLE"));
  CHECK(match.input->CurrentState == match::InputState::PawnSelected);
  match.Click(match.hud->pawnSheets->cancelButtonRoi);
  CHECK_FALSE(panel.IsOpen());
}

TEST_CASE("a champion who revives picks the fallen on her branch") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    MatchAtHand match(isPhone);
    match::LyeGaiaSpell3Panel& picker = *match.hud->pawnSheets->lyeGaiaSpell3Panel;
    Pawn& healer = match.Replace("wakz", "lyegaia", EvolutionLevel::Gold);
    Kill(match, match.Own("shark"), 4);
    match.Select(healer);
    // Shark alone has fallen and has the second area, so the first one leads nowhere.
    match.Click(picker.clickAreas[0].slot);
    CHECK(match.input->CurrentState == match::InputState::PawnSelected);
    match.Do("click " + match.PlaceOf(picker.clickAreas[1].slot) + "; wait 1");
    // The auras are numbered from 01 and the areas from 0, so area 1 lights aura_fx02 and leaves
    // aura_fx01 in the unselected colour.
    CHECK(picker.branchesReanim->Pose()->FindSlot("aura_fx02")->color == picker.selectedAuraColor);
    CHECK(picker.branchesReanim->Pose()->FindSlot("aura_fx01")->color == picker.unselectedAuraColor);
    match.Click(match.FreeTileBeside(healer));
    REQUIRE(match.Plan().size() == 1);
    CHECK(match.Plan()[0].PawnId == healer.Id);
    // The click on the tile completes the action: the caster is the healer and the target the
    // fallen champion. The picker closes with it.
    CHECK(match.Plan()[0].TargetPawnId == match.Own("shark").Id);
    CHECK_FALSE(picker.IsOpen());
  }
}
