/*
 * Drives the puzzle draft, the editor's session and its tools directly, by the calls that a drag,
 * a hover or a click would cause, and reads the outcome from the draft. Session, tools and draft
 * work on the same puzzle, so a pawn dropped by the tools is at once in the draft's teams. The
 * fixture is built anew for each case and starts with a solution of three turns. Whether that
 * solution is still there tells a case if a call counted as a change.
 */
#include "app/running_game.h"
#include "content/catalogues.h"
#include "features/puzzle_editor/board/drag_preview.h"
#include "features/puzzle_editor/draft/puzzle_state_catalog.h"
#include "features/puzzle_editor/editor_tools.h"
#include "features/puzzle_editor/panels/pawn_palette.h"
#include "features/puzzle_editor/panels/pointer_followers.h"
#include "features/puzzle_editor/play/play_texts.h"

namespace {

using namespace features;
using core::Position, core::TileType;
using enum core::EvolutionLevel;
using enum core::StatusEffectType;

// A solved puzzle on ground of 4 x 4 tiles, without any panel.
struct Workbench : RunningGame {
  Workbench() : RunningGame({.player = ""}) {
    core::PuzzleData puzzle = PuzzleDraft::NewPuzzle(4);
    // A pawn can't be dropped on a hole, so without this the drops below would depend on the
    // ground a new puzzle comes with.
    std::ranges::fill(puzzle.Tiles, TileType::Normal);
    session.Open(puzzle);
    session.SetTab(SidebarTab::Pawns);
    // Comes last, because a change to the draft drops the solution it holds.
    Solve();
  }
  // One turn without any action is enough for a solution. While a solution of three turns or fewer
  // is held, the call changes nothing.
  void Solve() { draft.OfferSolution({{}}, 3); }
  // Goes the way of a card dragged from the palette, so the rules for placing apply. A refusal
  // gives no sign here; look at Team() for it.
  void Put(const std::string& pawnId, Position tile, core::EvolutionLevel level = Bronze, bool isPlayer = true) {
    // The drag itself is told only the pawn's id, so side and level have to be set here.
    tools.placement = {pawnId, isPlayer, level};
    tools.OnPaletteDragBegin(pawnId);
    tools.OnTileHoverEnter(tile);
    tools.OnDragEnded();
  }
  // Writes a team in the order the draft keeps it: a king on {3, 3} gives "king@33". The digits
  // run together, which is clear only while coordinates stay below 10.
  std::string Team(bool isPlayer = true) const {
    return base::Join(draft.Team(isPlayer), " ", [](const core::PuzzlePawnData& pawn) {
      return base::Format("{0}@{1}{2}", pawn.PawnId, pawn.Position.X, pawn.Position.Y);
    });
  }

  // Stays above tools and draft: members are built in this order, and both are bound to the
  // session.
  EditorSession session{content::Get().pawns};
  EditorTools tools{session};
  PuzzleDraft& draft = session.draft;
};

}  // namespace

TEST_CASE_FIXTURE(Workbench, "the eraser takes a tile down step by step, and only a change costs the solution") {
  // PaintTile tells whether anything changed. The tile is Normal already, and x = 4 is off a board
  // whose columns run from 0 to 3.
  CHECK_FALSE(draft.PaintTile({1, 1}, TileType::Normal));
  CHECK_FALSE(draft.PaintTile({4, 0}, TileType::Energy));
  CHECK(draft.IsValidatedSolution());
  CHECK(draft.PaintTile({1, 1}, TileType::KingStart));
  CHECK_FALSE(draft.IsValidatedSolution());
  // Painting with nullopt is the eraser: KingStart becomes Normal, then Hole, and a Hole has
  // nothing left to take, so the call after the loop is false.
  for (TileType left : {TileType::Normal, TileType::Hole}) {
    CHECK(draft.PaintTile({1, 1}, std::nullopt));
    CHECK(draft.TileAt({1, 1}) == left);
  }
  CHECK_FALSE(draft.PaintTile({1, 1}, std::nullopt));
  Put("wakz", {1, 1});
  CHECK(Team() == "");
}

TEST_CASE_FIXTURE(Workbench, "a team has each champion once, a tile one pawn, and dragging onto another swaps them") {
  Put("king", {0, 0});
  Put("wakz", {1, 0});
  Put("wakz", {2, 2}, Bronze, false);
  // The king leaves {0, 0} and joins the end of the list, so wakz now comes first. The other team
  // may have a wakz of its own.
  Put("king", {3, 3});
  CHECK(Team() == "wakz@10 king@33");
  CHECK(Team(false) == "wakz@22");

  // The swap crosses the teams: both pawns change places, and each stays on its side.
  tools.OnBoardDragBegin({1, 0});
  tools.OnTileHoverEnter({2, 2});
  tools.OnDragEnded();
  CHECK(Team() == "wakz@22 king@33");
  CHECK(Team(false) == "wakz@10");

  // The drops above cost the solution. With a new one in place, a drag let go outside the board
  // must count as no change.
  Solve();
  tools.OnBoardDragBegin({2, 2});
  tools.OnTileHoverExit();
  tools.OnDragEnded();
  CHECK(draft.IsValidatedSolution());

  // A pawn from the palette pushes out whoever stands on the tile, even one of the other team.
  Put("shark", {1, 0});
  CHECK(Team(false) == "");
}

TEST_CASE_FIXTURE(Workbench, "summoned creatures come and go with their parent, who stays selected") {
  // Its parent isn't in the team yet, so the cat is refused.
  Put("kyria_cat", {0, 0});
  CHECK(Team() == "");
  Put("kyria", {3, 3}, Gold);
  CHECK_FALSE(draft.summons.IsPawnAvailable("kyria_cat", draft.Team(false)));
  // Gold allows two cats. The third pushes out the oldest, the one on {0, 0}. Creatures are
  // Bronze, whatever level was asked for.
  for (int x : {0, 1, 2}) Put("kyria_cat", {x, 0}, Gold);
  Put("kyria_dog", {0, 1});
  Put("kyria", {3, 2}, Gold);
  CHECK(Team() == "kyria_cat@10 kyria_cat@20 kyria_dog@01 kyria@32");
  CHECK(draft.Team(true).front().Level == Bronze);

  // The last Put left kyria selected. Silver leaves room for one cat, Bronze takes the dog as
  // well, and a dead parent keeps none.
  session.SetSelectedLevel(Silver);
  CHECK(Team() == "kyria_cat@20 kyria_dog@01 kyria@32");
  session.SetSelectedLevel(Bronze);
  CHECK(Team() == "kyria_cat@20 kyria@32");
  session.SetSelectedDead(true);
  CHECK(Team() == "kyria@32");
  // The slot is an index, so it has to follow as those before her go: 3, 2, 1, and 0 at last.
  CHECK(session.Selection() == PuzzlePawnSlot{true, 0});
}

TEST_CASE_FIXTURE(Workbench, "the palette begins with the king and leaves out who is hidden") {
  draft.summons.isHidden = [](std::string_view pawnId) { return pawnId == "narkuss"; };
  std::vector<std::string> offered = draft.summons.AllAvailablePawnIds({});
  CHECK(offered[0] == "king");
  CHECK(offered[1] == "jeel");
  // Refused although the predicate above doesn't name it.
  CHECK_FALSE(draft.summons.IsPawnAvailable("td_walker", {}));
  CHECK(SummonRules::SummonShortLabel("kyria_HOUND") == "Houn");
}

TEST_CASE_FIXTURE(Workbench, "validation names what keeps a puzzle from being played, in order") {
  // A name of nothing but spaces counts as none.
  draft.data.DisplayName = "  ";
  CHECK(draft.Validate() == std::vector<std::string>{"Le puzzle doit avoir un nom.", "Le joueur n'a aucune unité.",
                                                     "L'adversaire n'a aucune unité.",
                                                     "Il faut un roi ennemi à abattre."});
  draft.data.DisplayName = "a";
  // The dead shark shares {3, 3} with the enemy king, yet nothing is reported: the dead take up no
  // tile.
  draft.data.PlayerPawns = {{"wakz", {1, 2}}, {"shark", {3, 3}, Bronze, true}};
  draft.data.EnemyPawns = {{"king", {3, 3}}};
  CHECK(draft.Validate().empty());

  draft.PaintTile({1, 2}, TileType::Hole);
  // Written straight into the data, past the rules for placing. A dead king isn't one to defeat,
  // and the hole is reported once for each of the two pawns on it.
  draft.data.EnemyPawns = {{"king", {0, 0}, Bronze, true}, {"wakz", {1, 2}}};
  CHECK(draft.Validate() ==
        std::vector<std::string>{"Il faut un roi ennemi à abattre.", "Une unité est dans le vide en (1,2).",
                                 "Une unité est dans le vide en (1,2).", "Deux unités se superposent en (1,2)."});
}

TEST_CASE_FIXTURE(Workbench, "a pawn carries three states; a press toggles one, a drop resets it") {
  Put("wakz", {0, 0}, Silver);
  session.SetTab(SidebarTab::States);
  std::string notice;
  session.noticed.Connect([&](const std::string& text) { notice = text; });
  // Stun comes fourth and is refused with the notice; the second Freeze takes the first away.
  // Shield and DuelBonus are left.
  for (auto type : {Shield, Freeze, DuelBonus, Stun, Freeze}) {
    tools.stateBrush = {type, 4, 2, type == Shield};
    tools.OnTileClicked({0, 0});
  }
  CHECK(notice == "<color=#ffaa66>3 états maximum par unité.</color>");
  // Falls on {0, 0}, the tile Put hovered last. The bonus goes from 4 for two turns back to 1 for
  // one turn.
  tools.OnStateDragBegin(DuelBonus);
  tools.OnDragEnded();
  std::string card = EditorPointerFollowers::BuildPawnTooltipText(draft.summons, draft.Team(true)[0], true);
  CAPTURE(card);
  CHECK(card.find("★★☆</color>  Niveau 2\n") != card.npos);
  CHECK(card.ends_with("</color>\n  • Bouclier (4)\n  • Bonus de duel (1) · 1t"));
}

TEST_CASE_FIXTURE(Workbench, "rules keep their limits, and the same value keeps the solution") {
  using enum PuzzleRule;
  struct Case {
    PuzzleRule rule;
    int given, effective;
    bool keepsSolution;
  };
  // The order counts, as values carry over. A value is brought into its range before it is
  // compared, so 7 actions become the 3 already held and the solution stays. For the bot, -1 means
  // as many as the player, 2 by then; its own 3 after that is a change.
  for (Case one : {Case{PlayerStartEnergy, -5, 0, true},
                   {EnemyStartEnergy, 12, 12, false},
                   {OrbsPerEnergyTile, 0, 1, false},
                   {ActionsPerTurn, 7, 3, true},
                   {ActionsPerTurn, 2, 2, false},
                   {ActionsPerTurnBot, -1, 2, true},
                   {ActionsPerTurnBot, 9, 3, false}}) {
    CAPTURE(one.given);
    Solve();
    draft.SetRule(one.rule, one.given);
    CHECK(draft.Effective(one.rule) == one.effective);
    CHECK(draft.IsValidatedSolution() == one.keepsSolution);
  }
  // Opening mends otherwise than SetRule: 0 orbs become 4, not 1, and 4 actions for the bot become
  // inherited ones, not 3.
  draft.Open({.GridWidth = 2, .GridHeight = 2, .ActionsPerTurn = 0, .ActionsPerTurnBot = 4, .OrbsPerEnergyTile = 0});
  CHECK(draft.Effective(ActionsPerTurnBot) == 3);
  CHECK(draft.BotInherits());
  CHECK(draft.Effective(OrbsPerEnergyTile) == 4);
  CHECK(draft.data.Tiles.size() == 4);
}

TEST_CASE_FIXTURE(Workbench, "a state that lasts no turn, or has no strength, is put right when its puzzle is opened") {
  core::PuzzleData puzzle = PuzzleDraft::NewPuzzle(4);
  // No turns left becomes one turn, but -1 means endless and has to survive.
  puzzle.PlayerPawns = {{.PawnId = "tioo", .StatusEffects = {{.RemainingTurns = 0}, {.RemainingTurns = -1}}}};
  draft.Open(puzzle);
  const auto& states = draft.data.PlayerPawns[0].StatusEffects;
  CHECK((states[0].Value == 1 && states[0].RemainingTurns == 1));
  CHECK((states[1].Value == 1 && states[1].RemainingTurns == -1));
}

TEST_CASE_FIXTURE(Workbench, "only a shorter solution replaces the one that is held") {
  // As long as the one held isn't shorter. The next offer claims one turn but contains none, so it
  // is no solution either.
  CHECK_FALSE(draft.OfferSolution({{}}, 3));
  CHECK_FALSE(draft.OfferSolution({}, 1));
  CHECK(draft.OfferSolution({{}, {}}, 2));
  CHECK(draft.data.BestSolutionTurns == 2);
}

TEST_CASE_FIXTURE(Workbench, "the editor's words and colours") {
  CHECK_FALSE(PuzzleStateCatalog::GetOrFallback(Taunt, 0).HasValue());
  CHECK(PuzzleStateCatalog::ValueLabel(PuzzleStateCatalog::GetOrFallback(Taunt, 2)) == "Valeur");
  CHECK(PuzzleStateCatalog::Describe(Shield, 3, 1).ends_with(" Remonte à 3 au début de chaque tour."));
  CHECK(PuzzleStateCatalog::Paler({0, 0, 0}) == Color{0.62f, 0.62f, 0.62f});
  // Without a condition the goal is the enemy king, and surviving without a number of turns means
  // one turn.
  CHECK(PlayTexts::PlayObjective({.WinConditions = {}, .TurnLimit = 3}) == "Tuer le roi adverse · 3 tours max");
  CHECK(PlayTexts::PlayObjective({.WinConditions = {{core::PuzzleWinConditionType::SurviveNTurns}}}) ==
        "Survivre 1 tour");
  CHECK(EditorDragPreview::ResolveIdle({"Idle_North", "idle_south"}, "walk") == "idle_south");
}
