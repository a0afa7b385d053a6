/*
 * Fills the news articles about tournaments to come, tournament results and seasons. Each article
 * class splits its work in two: FillLines sets the single texts and the button, FillBlocks shows
 * or hides whole sections and fills their rows. Both read the item's optional data for themselves,
 * so neither needs the other to have run. Free functions turn the tournament data into localized
 * text, and some return an empty string when there is nothing to say. Long lists are cut to a few
 * entries before rows are made from a template.
 */
#include "features/news/articles/contest_articles.h"

#include "base/date.h"
#include "features/news/news_screen.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// The first match wins. Late opening is tested before IsAhead, since a tournament ahead whose
// registration is still closed would otherwise be announced as open.
std::string StatusOf(const NewsTournamentInfo& tournament) {
  if (NewsTemplates::OpensLater(tournament))
    return Loc::TOr("news.t.opens_at", "Inscriptions à {0}",
                    ui::CultureInUse().Text(base::LocalDate(tournament.registrationOpensAt), "HH:mm"));
  if (tournament.IsAhead())
    return tournament.registered ? Loc::TOr("news.t.registered", "Inscription validée")
                                 : Loc::TOr("news.t.open", "Inscriptions ouvertes");
  if (tournament.status == "running") return Loc::TOr("news.t.running", "En cours");
  // A status that fits none of the cases gives an empty text.
  return tournament.IsFinished() ? Loc::TOr("news.t.finished", "Terminé") : "";
}

// The Swiss format is tested first, so loserBracket counts just for the elimination formats.
std::string FormatLabel(const NewsTournamentInfo& tournament) {
  if (tournament.IsSwiss()) return Loc::TOr("news.t.swiss", "Ronde suisse ({0} rondes)", tournament.swissRounds);
  return tournament.loserBracket ? Loc::TOr("news.t.double", "Double élimination")
                                 : Loc::TOr("news.t.single", "Élimination simple");
}

std::string MatchesLabel(const NewsTournamentInfo& tournament) {
  // The final is named apart only when it is longer: 3 and 5 give "BO3, finale en BO5", while 3
  // and 3, or a final left at 0, give "BO3".
  if (tournament.matchBo >= tournament.finalBo) return Loc::TOr("news.t.bo", "BO{0}", tournament.matchBo);
  return Loc::TOr("news.t.bo_final", "BO{0}, finale en BO{1}", tournament.matchBo, tournament.finalBo);
}

std::string SeatsLabel(const NewsTournamentInfo& tournament) {
  // A maximum below 1 means that no limit is shown: 12 players read "12 inscrits", against "12 /
  // 16 joueurs" with a maximum of 16.
  if (tournament.maxPlayers < 1) return Loc::TOr("news.t.players", "{0} inscrits", tournament.playerCount);
  return Loc::TOr("news.t.players_of", "{0} / {1} joueurs", tournament.playerCount, tournament.maxPlayers);
}

std::string HowToRegister(const NewsTournamentInfo& tournament) {
  std::int64_t opens = tournament.registrationOpensAt;
  // Times are in milliseconds, and 60,000 of them make a minute: an opening 1,800,000 ms before
  // the start gives 30. An opening that is unset, or not before the start, gives 0, as does a gap
  // of a few seconds, and the step then names no window.
  int minutes = opens >= 1 && opens < tournament.startAt ? base::Round((tournament.startAt - opens) / 60'000.0) : 0;
  if (minutes < 1) return Loc::TOr("news.t.step1", "Inscris-toi sur la page Tournois avant le départ.");
  return Loc::TOr("news.t.step1_window",
                  "Les inscriptions ouvrent {0} min avant le départ : inscris-toi sur la page Tournois.", minutes);
}

std::string FooterOf(const NewsTournamentInfo& tournament) {
  if (!tournament.IsAhead()) return "";
  std::string starts = NewsClient::CountdownMs(tournament.startAt);
  std::string opens = NewsClient::CountdownMs(tournament.registrationOpensAt);
  // An empty countdown stands for a moment with nothing left to count. Each of the two can be
  // missing by itself, so there are four outcomes, down to an empty footer when both are.
  if (opens.empty()) return starts.empty() ? "" : Loc::TOr("news.t.starts_in", "Départ dans {0}", starts);
  if (starts.empty()) return Loc::TOr("news.t.opens_in_short", "Inscriptions ouvrent dans {0}", opens);
  return Loc::TOr("news.t.both_in", "Tournoi dans {0} · inscriptions ouvrent dans {1}", starts, opens);
}

std::string OutcomeOf(const NewsFinalInfo& final, const NewsGameRef& game) {
  for (const auto& player : {final.p1, final.p2}) {
    // The test for an empty winner id matters: without it, a finalist whose own id is empty would
    // be taken for the winner of a draw.
    if (!player || game.winnerId.empty() || player->userId != game.winnerId) continue;
    return game.forfeit ? Loc::TOr("news.r.won_forfeit", "{0}, par forfait", player->pseudo)
                        : Loc::TOr("news.r.won_turns", "{0}, en {1} tours", player->pseudo, game.turns);
  }
  return Loc::TOr("news.r.draw", "Égalité");
}

// The caller passes the rewards as ready text, because tournaments put them in one summary and
// seasons list them line by line.
void ShowTier(const NewsSlot& row, const NewsRewardTier& tier, std::string_view rewards) {
  SetText(row.label, NewsTemplates::RankLabel(tier.minRank, tier.maxRank));
  ShowSprite(row.icon, NewsTemplates::TierIcon(&tier));
  SetText(row.label2, rewards);
}

}  // namespace

// --- a tournament to come -----------------------------------------------------------------------------

void TournamentArticle::FillBlocks(const NewsItemInfo& item) {
  const auto& tournament = item.extra.tournament;
  // The two prize sections are called even without a tournament, with null and an empty list, so
  // that they get hidden. The info and the steps merely add rows and can be skipped.
  ShowFirstPrize(tournament ? tournament->TierFor(1) : nullptr);
  ShowLowerPrizes(tournament ? tournament->rewards : std::vector<NewsRewardTier>());
  if (!tournament) return;
  ShowInfo(*tournament);
  ShowSteps(*tournament);
}

void TournamentArticle::FillLines(const NewsItemInfo& item) {
  const auto& tournament = item.extra.tournament;
  if (!tournament) return;
  SetStatus(StatusOf(*tournament));
  SetOrHide(footerText, FooterOf(*tournament));
  std::string see = Loc::TOr("news.t.see", "VOIR LE TOURNOI");
  // Until registration opens, the button offers to see the tournament. After that, the text to
  // register is kept for a player who is not registered in a tournament still ahead.
  if (NewsTemplates::OpensLater(*tournament)) SetCta(see);
  else
    SuggestCta(item,
               tournament->registered || !tournament->IsAhead() ? see : Loc::TOr("news.t.register", "S'INSCRIRE"));
}

void TournamentArticle::ShowFirstPrize(const NewsRewardTier* tier) {
  // A null tier hides the whole section.
  SetActive(prizeRoot, tier);
  ShowSprite(prizeCup, NewsScreenSO::Instance().cupGold);
  SetText(prizeLabel, Loc::TOr("news.t.first_prize", "1er\nprix"));
  for (const RewardPiece& piece : FirstOf(NewsTemplates::TierPieces(tier), 4)) {
    NewsSlot row = AddRow(prizeItemTemplate);
    bool isAvatar = !piece.avatarId.empty();
    SetActive(row.avatarRoot, isAvatar);
    if (isAvatar) ui::AvatarImageUtil::Apply(row.avatar, piece.avatarId);
    // A piece shows either an avatar or an icon; the icon is given null when there is an avatar.
    ShowSprite(row.icon, isAvatar ? nullptr : piece.icon);
    SetText(row.label, piece.label);
  }
}

void TournamentArticle::ShowInfo(const NewsTournamentInfo& tournament) {
  auto add = [this](const std::string& name, const std::string& value) {
    // A value without text gets no row at all, so no name is left standing without its value.
    if (value.empty()) return;
    NewsSlot row = AddRow(infoTemplate);
    SetText(row.label, name);
    SetText(row.label2, value);
  };
  add(Loc::TOr("news.t.start", "Départ"), NewsTemplates::FormatDateTime(tournament.startAt));
  add(Loc::TOr("news.t.format", "Format"), FormatLabel(tournament));
  add(Loc::TOr("news.t.matches", "Matchs"), MatchesLabel(tournament));
  add(Loc::TOr("news.t.slots", "Places"), SeatsLabel(tournament));
}

void TournamentArticle::ShowSteps(const NewsTournamentInfo& tournament) {
  int number = 0;
  // The braces build a temporary list that lives as long as the loop, so the reference to each
  // step stays valid.
  for (const std::string& step :
       {HowToRegister(tournament), Loc::TOr("news.t.step2", "Rejoins ton lobby à l'heure : une absence vaut forfait."),
        Loc::TOr("news.t.step3", "Chaque match gagné t'emmène au tour suivant.")}) {
    NewsSlot row = AddRow(stepTemplate);
    SetText(row.label, std::to_string(++number));
    SetText(row.label2, step);
  }
}

// Takes its own copy of the tiers, since it erases from it.
void TournamentArticle::ShowLowerPrizes(std::vector<NewsRewardTier> tiers) {
  // Tiers that begin at rank 1 have their place in the first prize section. With tiers beginning
  // at 1, 2, 3, 5 and 9, those at 2, 3 and 5 are shown, and the one at 9 falls to the limit of
  // three.
  std::erase_if(tiers, [](const NewsRewardTier& tier) { return tier.minRank <= 1; });
  // Decided after the erasing, so a tournament that rewards just the first place shows no empty
  // section.
  SetActive(otherRewardsRoot, !tiers.empty());
  for (const NewsRewardTier& tier : FirstOf(SortedBy(tiers, &NewsRewardTier::minRank), 3))
    ShowTier(AddRow(otherRewardTemplate), tier, NewsTemplates::TierSummary(&tier));
}

// --- its results --------------------------------------------------------------------------------------

void ResultsArticle::FillLines(const NewsItemInfo& item) {
  const auto& tournament = item.extra.tournament;
  // Before the end, the subtitle says that results are pending, and the button is left alone.
  if (!tournament || !tournament->IsFinished())
    return SetOrHide(subtitleText, Loc::TOr("news.r.pending", "Les résultats s'afficheront à la fin du tournoi."));
  // The tournament's name stands in only when the item has no subtitle of its own; the translated
  // name is preferred to the plain one.
  if (std::string name = NewsClient::Pick(tournament->nameI18n); NewsClient::Subtitle(item).empty())
    SetOrHide(subtitleText, name.empty() ? tournament->name : name);
  SuggestCta(item, Loc::TOr("news.r.see", "VOIR LE TABLEAU"));
}

void ResultsArticle::FillBlocks(const NewsItemInfo& item) {
  const auto& tournament = item.extra.tournament;
  // The order of the tests keeps a missing tournament from being read. A finished tournament shows
  // either the bracket sections or the Swiss standings, not both.
  bool isFinished = tournament && tournament->IsFinished(), hasBracket = isFinished && !tournament->IsSwiss();
  const NewsPlayerRef* winner = NewsTemplates::Winner(item);
  SetActive(winnerRoot, hasBracket && winner);
  SetActive(podiumRoot, hasBracket);
  SetActive(finalRoot, hasBracket && tournament->final);
  SetActive(standingsRoot, isFinished && !hasBracket);
  // All four sections have been switched by now, so an unfinished tournament leaves with every one
  // of them hidden.
  if (!isFinished) return;
  // A temporary slot wraps two fields of the article, so that ShowPlayer can fill them as it fills
  // a row.
  if (winner) NewsSlot{.avatar = winnerAvatar, .label = winnerName}.ShowPlayer(*winner);
  SetText(winnerSub, Loc::TOr("news.r.players", "{0} joueurs", tournament->playerCount));
  if (hasBracket) ShowPodium(*tournament);
  else ShowStandings(*tournament);
  if (hasBracket && tournament->final) ShowFinal(*tournament->final);
}

void ResultsArticle::ShowPodium(const NewsTournamentInfo& tournament) {
  for (const NewsPlayerRef& player : FirstOf(SortedBy(tournament.podium, &NewsPlayerRef::rank), 4)) {
    NewsSlot row = AddRow(podiumTemplate);
    row.ShowPlayer(player);
    ShowSprite(row.icon, NewsScreenSO::Instance().Cup(player.rank));
    ShowSprite(row.icon2, NewsTemplates::TierIcon(tournament.TierFor(player.rank)));
    SetText(row.label2, NewsTemplates::TierSummary(tournament.TierFor(player.rank)));
  }
}

void ResultsArticle::ShowFinal(const NewsFinalInfo& final) {
  SetText(finalTitle, Loc::TOr("news.r.final", "LA FINALE · BO{0}", final.bo));
  // A finalist who is not known is shown as a default player, which keeps both sides filled.
  NewsSlot{.avatar = finalAvatar1, .label = finalName1}.ShowPlayer(final.p1.value_or(NewsPlayerRef()));
  NewsSlot{.avatar = finalAvatar2, .label = finalName2}.ShowPlayer(final.p2.value_or(NewsPlayerRef()));
  SetText(finalScore, base::Format("{0}  ·  {1}", final.score1, final.score2));
  int number = 0;
  for (const NewsGameRef& game : final.games) AddGame(final, game, ++number);
}

void ResultsArticle::AddGame(const NewsFinalInfo& final, const NewsGameRef& game, int number) {
  NewsSlot row = AddRow(gameTemplate);
  SetText(row.label, Loc::TOr("news.r.game", "Game {0}", number));
  SetText(row.label2, OutcomeOf(final, game));
  // A replay is offered for games that were played and have an id, which leaves forfeits out.
  SetActive(row.button, !game.forfeit && !game.gameId.empty());
  SetText(row.buttonText, Loc::TOr("news.r.replay", "REVOIR"));
  // The replay is opened from the winner's side, or from the first finalist's when the game has no
  // winner.
  std::string viewerId = game.winnerId.empty() && final.p1 ? final.p1->userId : game.winnerId;
  // The ids are captured by value, because the click comes long after the game passed by reference
  // may be gone.
  WhenClicked(row.button, *this, [this, gameId = game.gameId, viewerId] { OnReplay.Raise(gameId, viewerId); });
}

void ResultsArticle::ShowStandings(const NewsTournamentInfo& tournament) {
  // Taken in the order received, without sorting, unlike the podium; the first six are shown.
  for (const NewsPlayerRef& player : FirstOf(tournament.standings, 6)) {
    NewsSlot row = AddRow(standingTemplate);
    Ref<Sprite> cup = player.rank <= 3 ? NewsScreenSO::Instance().Cup(player.rank) : nullptr;
    row.ShowPlayer(player);
    ShowSprite(row.icon, cup);
    // The cup and the number replace each other: rank 2 shows its cup and no number, rank 5 shows
    // "5" and no cup.
    SetText(row.label3, cup ? "" : std::to_string(player.rank));
    SetText(row.label2, base::Format("{0} - {1}", player.wins, player.losses));
    ShowSprite(row.icon2, NewsTemplates::TierIcon(tournament.TierFor(player.rank)));
    SetText(row.buttonText, NewsTemplates::TierSummary(tournament.TierFor(player.rank)));
  }
}

// --- seasons ------------------------------------------------------------------------------------------

static bool HasPodium(const std::optional<NewsSeasonInfo>& ended) { return ended && !ended->podium.empty(); }

void SeasonArticle::FillLines(const NewsItemInfo& item) {
  // Works on a copy, and a missing season block becomes an empty one, so both halves can be tested
  // without a further check.
  auto [ended, next] = item.extra.season.value_or(NewsSeasonBlock());
  if (HasPodium(ended)) SetActive(subtitleText, false);
  if (next) SetOrHide(footerText, Loc::TOr("news.s.claim", "Récompenses à récupérer à la clôture de la saison"));
  SuggestCta(item, Loc::TOr("news.s.see", "VOIR LE CLASSEMENT"));
}

// The two halves are independent: an article may show the season that ended, the one that begins,
// or both.
void SeasonArticle::FillBlocks(const NewsItemInfo& item) {
  auto [ended, next] = item.extra.season.value_or(NewsSeasonBlock());
  bool hasPodium = HasPodium(ended);
  SetActive(seasonEndedRoot, hasPodium);
  SetActive(seasonNextRoot, next.has_value());
  if (hasPodium) ShowEnded(*ended);
  if (next) ShowNext(*next);
}

void SeasonArticle::ShowEnded(const NewsSeasonInfo& ended) {
  // The podium brings its own title, which takes the place of the article's.
  SetActive(titleText, false);
  SetText(seasonEndedTitle, Loc::TOr("news.s.podium", "Le podium de {0}", ended.name));
  // Rows are added in the order 2, 1, 3, which puts the winner between the other two.
  for (int rank : {2, 1, 3}) {
    NewsSlot row = AddRow(seasonPodiumTemplate);
    auto player = std::ranges::find(ended.podium, rank, &NewsPlayerRef::rank);
    // A rank missing from the podium still gets its row, but hidden, and the loop goes on to the
    // next rank.
    SetActive(row.root, player != ended.podium.end());
    if (player == ended.podium.end()) continue;
    row.ShowPlayer(*player);
    ShowSprite(row.icon, NewsScreenSO::Instance().Cup(rank));
    SetText(row.label2, Loc::TOr("news.s.rank_elo", "{0} · {1} ELO", ui::LocFormat::Ordinal(rank), player->elo));
    // The winner keeps full size, while ranks 2 and 3 are scaled down to 0.84.
    SetScale(row.root, rank == 1 ? 1 : 0.84f);
  }
}

void SeasonArticle::ShowNext(const NewsSeasonInfo& next) {
  SetText(seasonNextTitle, Loc::TOr("news.s.next", "{0} commence", next.name));
  std::string from = NewsTemplates::FormatDate(next.startsAt), to = NewsTemplates::FormatDate(next.endsAt);
  // The dates are shown as a pair: if either is empty, the whole line is.
  SetText(seasonNextDates, from.empty() || to.empty() ? "" : Loc::TOr("news.s.dates", "Du {0} au {1}", from, to));
  // The four best tiers, each with up to three rewards on lines of their own.
  for (const NewsRewardTier& tier : FirstOf(SortedBy(next.tiers, &NewsRewardTier::minRank), 4))
    ShowTier(AddRow(tierTemplate), tier,
             base::Join(FirstOf(NewsTemplates::TierPieces(&tier), 3), "\n", &RewardPiece::label));
}

}  // namespace features
