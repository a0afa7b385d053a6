/*
 * Works out what the end of a tower-defence game says and gives it back as data; showing it is
 * left to the caller. For a course level, the result chooses the branch: ForPanel writes a short
 * text for the HUD's panel, while ForScreen starts a TDEnd, lets TellWin or TellLoss fill it and
 * wraps it in a request. Those two return the title and change the TDEnd they are given, so they
 * must run before the request is put together. A free game has no levels to speak of and instead
 * compares its turns with a stored record.
 */
#include "match/hud/end/td_ending.h"

#include "base/maths.h"
#include "base/storage.h"
#include "engine/assets/template.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using ui::Loc, ui::LocFormat;

std::string TDDifficultyName(TDDifficulty difficulty) { return content::LocalizedDifficulty(difficulty); }

content::SpriteId PictureOfBoss(const content::PawnSO& boss) {
  // The default skin's splash art comes first; a boss without that skin or without the art shows
  // its Bronze portrait.
  const content::SkinSO* skin = boss.DefaultSkin();
  return skin && skin->splashArt ? skin->splashArt : boss.GetPortrait(EvolutionLevel::Bronze);
}

content::SkeletonId SkeletonOfBoss(const content::PawnSO& boss) {
  const content::SkinSO* skin = boss.DefaultSkin();
  if (!skin) return {};
  // The set is chosen as a whole: gold if it has any model, else bronze. After that only the south
  // model of that set counts, and if it is missing the id stays empty.
  const content::DirectionalPrefabs& models =
      skin->directionalPrefabsGold.HasAny() ? skin->directionalPrefabsGold : skin->directionalPrefabsBronze;
  Ref<engine::Template> model = models.south ? engine::Load<engine::Template>(models.south.Text()) : nullptr;
  // Searches the template's prototype without placing a copy in the world. Inactive children are
  // included because a figure may be switched off there.
  auto* figure = model ? model->Prototype()->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  return figure && figure->skeleton ? content::SkeletonId(figure->skeleton->Path()) : content::SkeletonId();
}

}  // namespace

GameOverPanel::Content EndFreeTowerDefence(int wave, int turn) {
  constexpr std::string_view setting = "TD_BestTurns";
  base::Storage& settings = base::StoredSettings();
  int best = settings.Int(setting);
  // best keeps the old value after storing, since the record text below compares with it again.
  // With 12 stored, turn 15 stores 15 and is told as a new record; turn 12 stores nothing and
  // shows the record of 12.
  if (turn > best) {
    settings.SetInt(setting, turn);
    settings.Flush();
  }
  return {.result = GameOverResult::Defeat,
          .title = "Game Over",
          .wave = Loc::T("code.gamehud.vague_0_tour_1", wave, turn),
          .record = turn > best ? Loc::T("code.gamehud.nouveau_record_0_tours", turn)
                                : Loc::T("code.gamehud.record_0_tours", best),
          .restartLabel = Loc::T("gameover.restart"),
          .menuLabel = Loc::T("gameover.back_to_menu")};
}

GameOverResult ResultOfTowerDefence(const TowerDefenseFlow& flow) {
  if (!flow.IsTDCourseMode()) return GameOverResult::Defeat;  // a free game goes on until the king falls
  if (flow.LastTDOutcome == TDLevelOutcome::Win) return GameOverResult::Victory;
  return flow.LastTDOutcome == TDLevelOutcome::Draw ? GameOverResult::Draw : GameOverResult::Defeat;
}

// With maxBefore at 1, difficulty 1 is not harder and 2 is. The -1 for no win at all lies below
// every difficulty counted from 0, so a first win passes.
bool TDLevelEnd::IsHarderThanEver() const { return maxBefore < static_cast<int>(flow.CurrentTDDifficulty); }

GameOverPanel::Content TDLevelEnd::ForPanel() const {
  GameOverPanel::Content content{.result = Result(), .menuLabel = Loc::T("gameover.back_to_menu")};
  // The index counts from 0, the text from 1: index 2 of 10 levels reads as level 3 of 10.
  int level = flow.CurrentTDLevelIndex + 1, levels = flow.TDLevelCount();
  if (content.result != GameOverResult::Victory) {
    content.title =
        content.result == GameOverResult::Draw ? Loc::T("code.gamehud.egalite") : Loc::T("code.gamehud.echec");
    content.wave = Loc::T("code.gamehud.niveau_0_1_tour_2", level, levels, turn);
    content.restartLabel = Loc::T("gameover.restart");
    return content;
  }
  TDProgressionKind next = flow.GetTDWinProgression().kind;
  content.title =
      next == TDProgressionKind::None ? Loc::T("code.gamehud.parcours_termine") : Loc::T("code.gamehud.niveau_reussi");
  content.wave = Loc::T("code.gamehud.niveau_0_1", level, levels);
  // After the last level of the last difficulty neither line applies, and the restart label stays
  // empty because nothing follows.
  if (next == TDProgressionKind::NextDifficulty) content.restartLabel = Loc::T("code.gamehud.difficulte_suivante");
  if (next == TDProgressionKind::NextLevel) content.restartLabel = Loc::T("code.gamehud.niveau_suivant");
  return content;
}

// There the first button leads on, and the one of the report back to the menu.
EndRequest TDLevelEnd::ForScreen() const {
  TDEnd end{.difficulty = static_cast<int>(flow.CurrentTDDifficulty),
            .maxBefore = maxBefore,
            .secondaryLabel = Loc::TOr("tdend.menu", "RETOUR AU MENU"),
            .onSecondary = onMenu};
  std::string title = Result() == GameOverResult::Victory ? TellWin(end) : TellLoss(end);
  // The label decides whether there is a first button. TellLoss sets one for another try, TellWin
  // only if something follows; a finished course has none, and onLobby then falls back to the way
  // to the menu.
  if (!end.primaryLabel.empty()) end.onPrimary = onRestart;
  return {.outcome = Result(),
          .resultText = title,
          .resultColor = ColorForResult(Result()),
          .rewardsExpected = end.rewardsVisible,
          .onLobby = end.onPrimary ? end.onPrimary : end.onSecondary,
          .onReport = end.onSecondary,
          .td = end};
}

std::string TDLevelEnd::TellWin(TDEnd& end) const {
  std::string difficulty = TDDifficultyName(flow.CurrentTDDifficulty);
  end.subtitle = Loc::TOr("tdend.sub.win", "Niveau {0} / {1} · {2} · {3}", flow.CurrentTDLevelIndex + 1,
                          flow.TDLevelCount(), difficulty, LocFormat::Plural(turn, "matchend.turns"));
  end.showDifficulties = IsHarderThanEver() && !flow.CurrentTDLevel()->isTutorial;
  end.gold = reward.gold;
  end.xp = reward.xp;
  end.chests = reward.chestCount;
  // One of the three is enough, so a level that gives only chests still shows its reward.
  end.rewardsVisible = end.gold > 0 || end.xp > 0 || end.chests > 0;
  // A repeated win still shows the amounts, but the note says that they were obtained before.
  end.alreadyObtained = !IsHarderThanEver();
  if (end.rewardsVisible)
    end.rewardNote = end.alreadyObtained ? Loc::TOr("tdend.reward_done",
                                                    "Déjà obtenue : tu as déjà réussi ce niveau en {0}", difficulty)
                                         : Loc::TOr("tdend.reward_claim", "À récupérer dans l'épreuve des Reraze");
  TDProgressionKind next = flow.GetTDWinProgression().kind;
  if (next == TDProgressionKind::None) return Loc::TOr("tdend.title_done", "PARCOURS TERMINÉ");
  end.primaryLabel = next == TDProgressionKind::NextLevel ? Loc::TOr("tdend.next_level", "NIVEAU SUIVANT")
                                                          : Loc::TOr("tdend.next_difficulty", "DIFFICULTÉ SUIVANTE");
  return Loc::TOr("tdend.title_win", "NIVEAU RÉUSSI !");
}

std::string TDLevelEnd::TellLoss(TDEnd& end) const {
  end.subtitle =
      Loc::TOr("tdend.sub.lose", "Niveau {0} / {1} · {2} · ton roi est tombé au tour {3}", flow.CurrentTDLevelIndex + 1,
               flow.TDLevelCount(), TDDifficultyName(flow.CurrentTDDifficulty), turn);
  end.primaryLabel = Loc::TOr("tdend.retry", "RECOMMENCER");
  TellObjective(end);
  // rewardsVisible stays false on a loss, so the waiting reward is told only in this note, and
  // only if this difficulty hasn't been won yet.
  if (IsHarderThanEver() && (reward.gold > 0 || reward.xp > 0))
    end.rewardNote =
        Loc::TOr("tdend.reward_waiting", "La récompense du niveau (+{0} or, +{1} XP) t'attend à la première réussite.",
                 reward.gold, reward.xp);
  return Result() == GameOverResult::Draw ? Loc::TOr("tdend.title_draw", "ÉGALITÉ")
                                          : Loc::TOr("tdend.title_lose", "ÉCHEC");
}

void TDLevelEnd::TellObjective(TDEnd& end) const {
  const TDLevelSO& level = *flow.CurrentTDLevel();
  end.showObjective = true;
  end.bossObjective = level.winCondition == content::TDWinCondition::KillBoss;
  if (!end.bossObjective) {
    end.target = level.surviveTurns;
    // The turn in which the king fell doesn't count as survived. With a target of 10, a fall in
    // turn 7 gives 6 survived and 4 left. A fall in turn 12 is held at 10, and the hint still
    // speaks of at least 1 turn, never of 0.
    end.survived = base::Clamp(turn - 1, 0, end.target);
    end.objectiveTitle = Loc::TOr("tdend.goal_survive", "OBJECTIF : SURVIVRE {0} TOURS", end.target);
    end.objectiveHint = LocFormat::Plural(std::max(1, end.target - end.survived), "tdend.survive_left");
    return;
  }
  end.objectiveTitle = Loc::TOr("tdend.goal_boss", "OBJECTIF : ABATTRE LE BOSS");
  // Without a boss pawn the picture and the skeleton stay empty, while the texts below are still
  // set.
  if (level.bossPawnSO) {
    end.bossSprite = PictureOfBoss(*level.bossPawnSO);
    end.bossSkeleton = SkeletonOfBoss(*level.bossPawnSO);
  }
  // A draw means that boss and king fell together, so the hint asks to keep the king alive; after
  // any other loss the boss still stands.
  if (Result() == GameOverResult::Draw) {
    end.objectiveText = Loc::TOr("tdend.boss_draw", "Le Boss est tombé, mais ton roi aussi");
    end.objectiveHint = Loc::TOr("tdend.boss_draw_hint", "Abats le Boss sans perdre ton roi pour gagner le niveau.");
  } else {
    end.objectiveText = Loc::TOr("tdend.boss_alive", "Le Boss est toujours debout");
    end.objectiveHint =
        Loc::TOr("tdend.boss_hint", "Il a tenu jusqu'à la chute de ton roi. Abats-le pour gagner le niveau.");
  }
}

}  // namespace match
