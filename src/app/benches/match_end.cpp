// The end screen in its variants, and the report.
#include "app/benches/pages.h"

#include "app/benches/resolution.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/report/match_report_recorder.h"
#include "engine/app/program.h"
#include "features/puzzles/campaign/kill_the_king_end.h"
#include "match/companions/intro_bench.h"
#include "match/end/match_end_screen.h"
#include "match/end/report/match_report_panel.h"
#include "match/hud/end/td_ending.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_session.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace app {
namespace {

using namespace match;
using enum GameOverResult;
using ui::Loc;

// Looks the texts up at each call, so the title is in the language chosen at that moment.
std::string TitleOf(GameOverResult outcome) {
  return ResultLook::Of(outcome, Loc::T("gameover.victory"), Loc::T("gameover.defeat"), Loc::T("gameover.draw"));
}

// The least that an ending needs; the callers add rewards, buttons and the renewal.
EndRequest Ending(GameOverResult outcome) {
  return {.outcome = outcome, .resultText = TitleOf(outcome), .resultColor = ColorForResult(outcome)};
}

// Lets the screen ask for the request again, with its title in the current language. It keeps a
// copy, made here: whatever is set on the request afterwards is missing from the renewed one, so
// call this once the other fields are filled.
void FollowLanguage(EndRequest& request) {
  request.anew = [end = request] {
    EndRequest anew = end;
    anew.resultText = TitleOf(end.outcome);
    return anew;
  };
}

void OpenReport(GameOverResult outcome) {
  EndRequest end = Ending(outcome);
  FollowLanguage(end);
  MatchReportPanel::OpenForCurrentGame(outcome, end, {}, 0);
}

// As if the example had been played online, from the winner's or the loser's seat.
void TakeExample(GameManager& game, GameOverResult outcome) {
  // The report is changed before it is injected, and the identity, turn count and players of the
  // running game are then taken from the same example, so that screen and report tell of one
  // match. The example must have a winner, and the game must already have a state.
  ReplaySession example(ExampleMatch());
  example.Report.DurationSeconds = 487;
  core::MatchReportRecorder::InjectForPreview(example.Report);
  Name winner = *example.Report.WinnerId;
  // A defeat is seen from the loser's seat. A victory is seen from the winner's, and so is a draw,
  // which only the outcome sets apart.
  game.localPlayerId = outcome == Defeat ? *example.Report.OtherPlayer(winner) : winner;
  game.gameMode = GameMode::Online;
  game.State()->GameId = example.Report.GameId;
  game.State()->TurnNumber = example.Report.TurnCount();
  game.State()->MatchType = core::MatchType::Ranked;
  game.State()->Players = example.Final().Players;
}

// The winner's king falls in the last turn, too.
void ReportTie(GameManager& game) {
  // Begins as a lost match, then adds a second last moment with the two players swapped, so that
  // both fall in the same turn. The tiebreak names the other player as the winner, to match the
  // defeat that is shown.
  TakeExample(game, Defeat);
  core::MatchReport report = *core::MatchReportRecorder::Current();
  // Copying the last element while the vector grows is allowed. The reference is to the new
  // element and holds until the next one is added.
  core::MatchMoment& fall = report.Moments.emplace_back(report.Moments.back());
  std::swap(fall.ActorPlayerId, fall.TargetPlayerId);
  // The report here is a copy, so it has to be injected again before the panel opens.
  core::MatchReportRecorder::InjectForPreview(report);
  Name winnerId = *report.OtherPlayer(game.LocalPlayerId());
  game.LastTurnResult = {.Tiebreak = core::TiebreakInfo{"closestToKing", winnerId, game.LocalPlayerId(), 2, 3}};
  OpenReport(Defeat);
}

// Puts the example in place, then the profile, then the rewards, and only then shows the screen,
// which thus finds them all ready.
void EndDuel(GameManager& game, GameOverResult outcome, const MatchRewards& rewards) {
  TakeExample(game, outcome);
  // Fixed values, so that the bar starts at 60 of 200, or 30 percent, whatever the profile held
  // before.
  net::PlayerProfile::Values& profile = net::NetworkManager::Instance().profile.Edit();
  profile.Level = 8;
  profile.Xp = 60;
  profile.XpForNextLevel = 200;
  EndRequest request = Ending(outcome);
  // Set even when the rewards are empty: that is how "waiting" shows a screen whose rewards
  // haven't come.
  request.rewardsExpected = true;
  // Runs when the button is pressed, long after this function has returned, hence the outcome by
  // value.
  request.onReport = [outcome] { OpenReport(outcome); };
  request.canReplay = [] { return true; };
  // After the report and replay have been set, so that the renewed request has them too.
  FollowLanguage(request);
  MatchEndScreen::SetRewards(rewards);
  MatchEndScreen::Show(request);
}

// No stars means a failed puzzle. The whole request is built in one function, used once now and
// again for each renewal, so nothing can be missing from the second.
void EndPuzzle(int stars, int bestBefore, int chestsWaiting) {
  auto describe = [=] {
    // Static, so that it outlasts the call if the request refers to it.
    static const content::PuzzleSO level{.goldNbTurns = 3, .silverNbTurns = 5, .bronzeNbTurns = 7};
    const features::CampaignTier tiers[] = {{{.gold = 100}, 10}, {{.gold = 200}, 20}};
    EndRequest request = features::KillTheKingEnd::RequestFor({.puzzle = level,
                                                               .success = stars > 0,
                                                               .stars = stars,
                                                               .bestBefore = bestBefore,
                                                               .turns = 3,
                                                               .index = 2,
                                                               .isInList = true,
                                                               .hasNext = true},
                                                              {});
    request.resultColor = ColorForResult(request.outcome);
    // 18 lies between the 10 and the 20 of the tiers above: three more stars make 21 and pass the
    // second one.
    request.ktk->totalBefore = 18;
    request.ktk->totalMax = 90;
    // The same answer for each tier: chests wait at all of them or at none.
    features::KillTheKingEnd::FillCampaign(*request.ktk, tiers, [=](int) { return chestsWaiting > 0; });
    return request;
  };
  EndRequest request = describe();
  request.anew = describe;
  MatchEndScreen::Show(request);
}

// Points the flow at a real level of the course, so that the screen reads its texts and goal from
// there.
void EndLevel(GameManager& game, TDLevelOutcome outcome, content::TDWinCondition goal) {
  TowerDefenseFlow& flow = game.towerDefense();
  const auto& levels = content::Get().FindCourse("desert")->levels;
  // The first level with this goal that isn't a tutorial. The course must have one, or the index
  // below would be one past the last level.
  auto level = std::ranges::find_if(levels, [&](const auto& it) { return it.winCondition == goal && !it.isTutorial; });
  flow.CurrentTDLevelIndex = static_cast<int>(level - levels.begin());
  flow.CurrentTDDifficulty = TDDifficulty::Hardcore;
  flow.LastTDOutcome = outcome;
  net::TDRewardInfo reward{.gold = 150, .xp = 90, .chestCount = 2};
  // The two empty functions stand for the buttons, which do nothing here.
  MatchEndScreen::Show(TDLevelEnd{flow, 7, 0, reward, [] {}, [] {}}.ForScreen());
}

// Read when the variant is shown, not when the table is built, so the table can still be constant.
const std::vector<std::string> CompletedQuests = {"Gagne une partie", "Joue 25 tours dans l'arène"};

// A name for the command line and the function that brings up that ending. It is a plain pointer,
// so the functions in the table can't capture anything.
struct Variant {
  std::string_view name;
  void (*show)(GameManager& game);
};
using enum content::TDWinCondition;
// The first entry is the one shown when no name is given.
constexpr Variant Variants[] = {
    {"victory",
     [](GameManager& game) {
       EndDuel(game, Victory, {true, 120, 16, 1216, 110});
     }},
    {"defeat",
     [](GameManager& game) {
       EndDuel(game, Defeat, {true, 30, -12, 1188, 40});
     }},
    {"draw",
     [](GameManager& game) {
       EndDuel(game, Draw, {true, 60, 0, 1200, 50});
     }},
    {"quests",
     [](GameManager& game) {
       EndDuel(game, Victory, {true, 120, 16, 1216, 110, CompletedQuests});
     }},
    {"waiting", [](GameManager& game) { EndDuel(game, Victory, {}); }},
    {"kill-the-king", [](GameManager&) { EndPuzzle(3, 0, 0); }},
    {"kill-the-king-again", [](GameManager&) { EndPuzzle(2, 3, 1); }},
    {"kill-the-king-failed", [](GameManager&) { EndPuzzle(0, 0, 0); }},
    {"tower-won", [](GameManager& game) { EndLevel(game, TDLevelOutcome::Win, SurviveNTurns); }},
    {"tower-lost", [](GameManager& game) { EndLevel(game, TDLevelOutcome::Lose, SurviveNTurns); }},
    {"tower-boss", [](GameManager& game) { EndLevel(game, TDLevelOutcome::Lose, KillBoss); }},
    {"report", [](GameManager& game) { TakeExample(game, Victory), OpenReport(Victory); }},
    {"report-tie", &ReportTie}};

struct MatchEndBench : Component {
  // The mode and the skipped intro are set before the scene loads, as it starts with them. Then it
  // waits for the game's state, which the variants write to, and one frame more.
  Sequence Show(Variant variant) {
    // Holds for all three "tower-" variants; a new one for tower defence needs that prefix too.
    if (variant.name.starts_with("tower")) GameManager::Instance().Choose(GameMode::TowerDefense);
    IntroBench::IsSkipped = true;
    engine::LoadScene("Game");
    co_await engine::Until([] { return GameManager::Instance().CurrentState(); });
    co_await engine::NextFrame();
    variant.show(GameManager::Instance());
  }
};

}  // namespace

void ShowMatchEnd(engine::World& world, const std::string& which) {
  // An unknown name ends up past the table and is answered with the list of valid ones.
  const Variant* variant = which.empty() ? Variants : std::ranges::find(Variants, which, &Variant::name);
  if (variant == std::end(Variants))
    throw engine::UsageFault("An end is one of: " + base::Join(Variants, ", ", &Variant::name));
  auto& bench = world.Create("Bench").Add<MatchEndBench>();
  // The coroutine below loads a scene itself and has to outlive that.
  bench.object().SurviveScenes();
  bench.Start(bench.Show(*variant));
}

}  // namespace app
