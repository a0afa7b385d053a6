/*
 * Turns a match report into what its window shows: captions, tooltips, lines of numbers, names and
 * portraits. The constructor resolves which summon belongs to whom, attributes the moments
 * accordingly and computes the momentum once; the sentences then read those results. Caption picks
 * and orders the moments of a turn and has Tell word each of them, while Tooltip does the same for
 * momentum through SideOfTooltip. An empty string means nothing to tell, and Dotted drops it, so
 * callers can pass optional parts without checking them.
 */
#include "match/end/report/report_story.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/text/rich_text.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/loc/pawn_in_sentence.h"
#include "ui/style/colored_text.h"

namespace match {
namespace {

using core::MatchMomentKind, core::MatchReportSummons, engine::EscapeRich, ui::Colored, ui::Loc, ui::LocFormat;

constexpr std::string_view King = "king", Dot = " · ";

// Nobody kills those who go with their master, and a kamikaze dies of his own spell.
bool HasNoCause(const core::MatchMoment& moment) {
  return moment.Kind == MatchMomentKind::Death && moment.Detail.Text() == "aura";
}

// Shadows that go with their caster are no loss of their own.
bool IsLoss(const core::MatchMoment& moment) {
  if (HasNoCause(moment) && MatchReportSummons::CasterOfShadow(moment.TargetTemplate)) return false;
  return moment.Kind == MatchMomentKind::Kill || moment.Kind == MatchMomentKind::Death;
}

// What decides a match is told first, then who fell.
int Rank(const core::MatchMoment& moment) {
  // Caption walks the ranks 0, 1 and 2 in turn: a king's fall, another loss, then the rest. A
  // shadow that goes with its caster is no loss and so gets 2.
  if (!IsLoss(moment)) return 2;
  return moment.TargetTemplate == King ? 0 : 1;
}

const content::PawnSO* PawnOf(Name pawnTemplate) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  // The exact id wins; only when the database lacks it is the base template tried, so a variant
  // with its own entry keeps it. The result is null when neither is known.
  if (const content::PawnSO* pawn = pawns.GetPawnById(pawnTemplate)) return pawn;
  return pawns.GetPawnById(Name::Find(MatchReportSummons::BaseTemplate(pawnTemplate.Text())));
}

std::string Dotted(std::vector<std::string> parts) {
  // Empty parts go before the join, or they would leave separators with nothing between them.
  std::erase(parts, "");
  return base::Join(parts, Dot);
}

std::string TwoDecimals(float value) { return base::FormatNumber(value, "0.00"); }
std::string LevelText(int level) { return Loc::TOr("matchreport.level", "Niveau {0}", level); }

std::string TurnHead(int turn) {
  return "<color=#F0CF7A><b>" + Loc::TOr("matchreport.turn", "TOUR {0}", turn) + "</b></color>";
}

std::string How(Name detail) {
  std::string_view how = detail.Text();
  if (how == "duel") return Loc::TOr("matchreport.how.duel", "duel");
  if (how == "duel_forced") return Loc::TOr("matchreport.how.duel_forced", "duel forcé");
  if (how == "mark") return Loc::TOr("matchreport.how.mark", "marque du Prédateur");
  // The fixed words are tested before the spell lookup, since whatever remains is taken for a
  // spell's id. An id that no spell has is told by the general word.
  if (how.empty() || how == "aura") return Loc::TOr("matchreport.how.aura", "aura");
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(detail);
  return spell ? spell->LocalizedName() : Loc::TOr("matchreport.how.spell", "sort");
}

ui::PawnInSentence InSentence(Name pawnTemplate) {
  // A moment without a target or actor still gets a sentence, with a question mark for the name.
  if (!pawnTemplate) return {"", "?"};
  // A shadow is named by its caster here, because the key "shadow" stands for the rest of the
  // phrase. It must be tested before the base template, which would treat it as an ordinary pawn.
  if (Name caster = MatchReportSummons::CasterOfShadow(pawnTemplate)) return {"shadow", ReportStory::ChampName(caster)};
  return {MatchReportSummons::BaseTemplate(pawnTemplate.Text()), ReportStory::ChampName(pawnTemplate)};
}

std::string RevivalText(const core::MatchChampionStats& champion) {
  const content::PawnSO* pawn = PawnOf(champion.Template);
  bool isFeminine = pawn && pawn->IsFeminine();
  if (champion.Revived < 1) return {};
  if (champion.Revived == 1) return Loc::TOr(LocFormat::Gendered("matchreport.revived", isFeminine), "ressuscité");
  return Loc::TOr(LocFormat::Gendered("matchreport.revived_n", isFeminine), "ressuscité ×{0}", champion.Revived);
}

std::string RatingText(const ReportPlayer& player) {
  if (player.elo < 1) return {};
  // Without a known new rating, or with an unchanged one, the old rating stands alone. Otherwise
  // the new one is shown with the difference: 1200 before and 1215 after give 1215 with a gain of
  // 15.
  if (player.eloAfter < 1 || player.eloAfter == player.elo) return Loc::TOr("matchreport.elo", "ELO {0}", player.elo);
  return Loc::TOr("matchreport.elo_delta", "ELO {0} ({1})", player.eloAfter, Signed(player.eloAfter - player.elo));
}

}  // namespace

// Members are initialised in the order of their declaration, and each later one reads earlier
// ones: the owners need the report and the catalogue, the moments need the owners, and the
// momentum needs both sides. Keep that order in the class. The config is held by reference, so it
// must outlive the story.
ReportStory::ReportStory(core::MatchReport told, ReportContext sides, const MatchEndScreenSO& config)
    : report(std::move(told)),
      context(std::move(sides)),
      config(config),
      _catalogue(content::Get().pawns.GetAllPawnTemplates()),
      _summonOwners(MatchReportSummons::ResolveOwners(report, _catalogue)),
      _moments(MatchReportSummons::AttributeMoments(report, _summonOwners)),
      _momentum(core::MomentumCalculator::Compute(report, context.me, context.them)) {}

// --- numbers --------------------------------------------------------------------------------------------------------

int ReportStory::IndexOfTurn(int turn) const {
  auto found = std::ranges::find(report.Snapshots, turn, &core::MatchTurnSnapshot::Turn);
  // The position is the index that Snapshot and Caption take. It differs from the turn's number
  // when the snapshots begin later: with turns 5, 6 and 7, turn 6 has index 1.
  return found == report.Snapshots.end() ? -1 : static_cast<int>(found - report.Snapshots.begin());
}

std::vector<ReportStory::Moment> ReportStory::Losses() const {
  std::vector<Moment> losses;
  std::ranges::copy_if(_moments, std::back_inserter(losses), IsLoss);
  return losses;
}

ReportStory::Rows ReportStory::TeamRows(Name playerId) const {
  return MatchReportSummons::TeamRows(report, playerId, _summonOwners, _catalogue);
}

const core::MatchTurnSnapshot& ReportStory::Snapshot(int index) const {
  // A negative index turns into a huge unsigned one, so at() throws for it just as for one past
  // the end.
  return report.Snapshots.at(static_cast<std::size_t>(index));
}

const core::MatchChampionStats* ReportStory::Mvp(const Rows& rows) {
  // Each weight is ten times the points it stands for: 2 kills, 1 duel won, 10 energy and 3 spells
  // make 200 + 30 + 30 + 15 = 275, or 27.5 points. A king counts as 0 and so can't be chosen.
  auto tenths = [](const core::MatchChampionStats& row) {  // whole numbers, so that equal scores are equal
    return row.IsKing ? 0 : row.Kills * 100 + row.DuelsWon * 30 + row.Energy * 3 + row.Spells * 5;
  };
  // Among equal scores the first row wins. The pointer given back points into the rows passed in,
  // so the caller must keep them alive and unchanged while using it.
  auto best = std::ranges::max_element(rows, {}, tenths);
  return best != rows.end() && tenths(*best) > 0 ? &*best : nullptr;
}

// --- sentences ------------------------------------------------------------------------------------------------------

std::string ReportStory::Caption(int index) const {
  constexpr std::size_t mostTold = 2;
  int turn = Snapshot(index).Turn;
  // The ending belongs to the last snapshot alone. It is escaped because the caption is rich text
  // and would read its brackets as tags.
  std::string ending = index == LastTurn() ? EscapeRich(context.ending) : "";
  // Both tests are needed: a report whose snapshots begin with a later turn has an index 0 that is
  // no setup.
  if (index == 0 && turn == 0)
    return Dotted(
        {Loc::TOr("matchreport.setup", "Mise en place · {0} en bas", EscapeRich(context.mePlayer.name)), ending});
  auto isKingsFall = [&](const Moment& moment) { return moment.Turn == turn && Rank(moment) == 0; };
  // What decided between two fallen kings tells of them, and needs all the room.
  if (!ending.empty() && std::ranges::any_of(_moments, isKingsFall)) return Dotted({TurnHead(turn), ending});
  std::vector<std::string> entries;
  // One pass for each rank keeps the moments of equal rank in the order in which they happened to
  // be stored.
  for (int rank : {0, 1, 2})
    for (const Moment& moment : _moments)
      if (moment.Turn == turn && Rank(moment) == rank) entries.push_back(Tell(moment));
  // Tell gives an empty text for what isn't worth telling. Those must go before the count, or they
  // would take up room and swell the number of the rest.
  std::erase(entries, "");
  if (entries.empty() && ending.empty())
    entries.push_back(Loc::TOr("matchreport.quiet", "déplacements et sorts, personne ne tombe"));
  // The count is taken before the cut: five entries become the first two and "+3".
  if (std::size_t count = entries.size(); count > mostTold) {
    entries.resize(mostTold);
    entries.push_back("+" + std::to_string(count - mostTold));
  }
  return Dotted({TurnHead(turn), Dotted(std::move(entries)), ending});
}

std::string ReportStory::Tell(const Moment& moment) const {
  // Whoever isn't the first side gets the other side's color, a moment without a player included.
  Color actorsSide = config.SideColor(moment.ActorPlayerId == context.me);
  Color targetsSide = config.SideColor(moment.TargetPlayerId == context.me);
  ui::PawnInSentence whom = InSentence(moment.TargetTemplate);
  std::string actor = Colored(InSentence(moment.ActorTemplate).first, actorsSide);
  std::string subject = Colored(whom.first, targetsSide), target = Colored(whom.object, targetsSide);
  switch (moment.Kind) {
    case MatchMomentKind::Kill:
      // A kill made through a summon names that summon in the brackets instead of the way it was
      // done.
      return Loc::TOr("matchreport.m.kill", "{0} élimine {1} ({2})", actor, target,
                      moment.ViaSummon ? ChampName(moment.ViaSummon) : How(moment.Detail));
    case MatchMomentKind::Death:
      // The only deaths left out here are those of shadows that went with their caster.
      if (!IsLoss(moment)) return {};
      if (HasNoCause(moment)) return Loc::TOr("matchreport.m.dies", "{0} meurt", subject);
      return Loc::TOr("matchreport.m.death", "{0} meurt ({1})", subject, How(moment.Detail));
    case MatchMomentKind::Evolve:
      // Reaching a level below 3 gives an empty text, which Caption drops.
      return moment.Level >= 3 ? Loc::TOr("matchreport.m.level3", "{0} passe niveau 3", actor) : "";
    case MatchMomentKind::Revive: return Loc::TOr("matchreport.m.revive", "{0} revient en jeu", subject);
    case MatchMomentKind::Hook: return Loc::TOr("matchreport.m.hook", "{0} tire {1} au grappin", actor, target);
    case MatchMomentKind::Swap:
      return Loc::TOr("matchreport.m.swap", "{0} échange sa place avec {1}", actor, Colored(whom.subject, targetsSide));
    case MatchMomentKind::Summon:
      if (MatchReportSummons::CasterOfShadow(moment.TargetTemplate)) return {};  // each of its steps leaves one
      return Loc::TOr("matchreport.m.summon", "{0} invoque {1}", actor, target);
    case MatchMomentKind::Resummon: return Loc::TOr("matchreport.m.resummon", "{0} rappelle {1}", actor, target);
  }
  return {};
}

std::string ReportStory::Tooltip(int index) const {
  const core::MomentumTurn& turn = _momentum.at(static_cast<std::size_t>(index));
  // Score A is the first side's, as Compute was given that side first. A positive lead gets its
  // sign by hand, a negative one brings its own: 12.5 against 10 reads "+2.50".
  float lead = turn.ScoreA - turn.ScoreB;
  return TurnHead(turn.Turn) + "  " + (lead > 0 ? "+" : "") + TwoDecimals(lead) +
         SideOfTooltip(true, turn.ScoreA, turn.ContributionsA) + SideOfTooltip(false, turn.ScoreB, turn.ContributionsB);
}

std::string ReportStory::SideOfTooltip(bool isMine, float score,
                                       const core::MomentumCalculator::Contributions& parts) const {
  auto small = [](const std::string& text) { return "<size=85%>" + text + "</size>"; };
  const std::string& name = (isMine ? context.mePlayer : context.themPlayer).name;
  std::string text = "\n" + small(Colored(name + "  " + TwoDecimals(score), config.SideColor(isMine)));
  // At most three contributions are shown, in the order in which they were computed. The minimum
  // is required, since first() must not ask for more than the span holds.
  for (const core::MomentumContribution& part : std::span(parts).first(std::min<std::size_t>(parts.size(), 3))) {
    std::string who = ChampName(part.Template);
    if (!part.IsSummon) who += " " + Loc::TOr("matchreport.tip.level", "niv. {0}", part.Level);
    // A negative distance leaves the distance out; 0 is still told.
    if (part.DistanceToKing >= 0)
      who = Dotted({who, LocFormat::Plural(part.DistanceToKing, "matchreport.tip.distance")});
    text += "\n" + small(who + "  " + Colored(TwoDecimals(part.Value), Color()));
  }
  return text;
}

std::string ReportStory::Subline(int index) const {
  auto energy = [&](Name playerId) {
    // A player whom the snapshot doesn't list is shown with 0 energy.
    const int* held = Snapshot(index).Energy.Find(playerId.Text());
    return held ? *held : 0;
  };
  // Rounding comes before the split into minutes, so 119.6 seconds become 120 and read as 2 min
  // 00, not as 1 min 60.
  int seconds = base::Round(report.DurationSeconds);
  std::string duration = Loc::TOr("matchreport.duration", "{0} min {1:00}", seconds / 60, seconds % 60);
  // A duration of a second or less is left out instead of being shown as next to nothing.
  return Dotted({LocFormat::Plural(report.TurnCount(), "matchend.turns"), report.DurationSeconds > 1 ? duration : "",
                 context.matchType,
                 Loc::TOr("matchreport.energy", "énergie {0} · {1}", energy(context.me), energy(context.them))});
}

std::string ReportStory::PlayerLine(const ReportPlayer& player) {
  return Dotted({player.level > 0 ? LevelText(player.level) : "", RatingText(player)});
}

std::string ReportStory::ChampionLine(const core::MatchChampionStats& champion) {
  return Dotted({champion.IsKing ? "" : LevelText(champion.Level), RevivalText(champion)});
}

// --- champions ------------------------------------------------------------------------------------------------------

std::string ReportStory::ChampName(Name pawnTemplate) {
  // The king is tested first, as he has a name of his own here. A shadow asks again for its
  // caster's name, and an id without a pawn is shown as it is.
  if (pawnTemplate.Text() == King) return Loc::TOr("matchreport.king", "Roi");
  if (Name caster = MatchReportSummons::CasterOfShadow(pawnTemplate))
    return Loc::TOr("matchreport.shadow", "Ombre de {0}", ChampName(caster));
  const content::PawnSO* pawn = PawnOf(pawnTemplate);
  return pawn ? pawn->LocalizedName() : pawnTemplate.String();
}

Ref<engine::Sprite> ReportStory::Portrait(Name pawnTemplate, int level, Name skinId, Name owner) const {
  // An override for the full id comes before one for the base template, and either one comes
  // before level and skin.
  for (std::string_view id : {pawnTemplate.Text(), MatchReportSummons::BaseTemplate(pawnTemplate.Text())})
    if (Ref<engine::Sprite> own = config.OverrideFor(id)) return own;
  const content::PawnSO* pawn = PawnOf(pawnTemplate);
  if (pawnTemplate.Text() == King) {
    pawn = content::Get().pawns.kingPawn;
    // The king's skin is taken by side: an owner other than the first side gets the second one's.
    // An empty skin keeps the id that was passed in.
    const std::string& kingSkin = (owner == context.me ? context.mePlayer : context.themPlayer).kingSkin;
    if (!kingSkin.empty()) skinId = Name(kingSkin);
  }
  if (!pawn) return nullptr;
  // The level is held within 1 to 3 before the cast, so a level of 0 asks for the first portrait.
  return content::Load(pawn->GetPortrait(static_cast<EvolutionLevel>(base::Clamp(level, 1, 3)), skinId));
}

}  // namespace match
