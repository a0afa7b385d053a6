/*
 * Turns a news item into what tiles and articles show: tag, colour, category, background, chip,
 * the line below the title and the pieces of a reward. The item's template name is looked up in
 * one table; without a row there, tag, colour and category fall back on the item's type, and the
 * background is null. Rewards take a single path: TierPieces makes the list, which TierSummary
 * joins into a text and TierIcon searches for a picture. Nothing is remembered between calls, but
 * chips and tournament lines depend on the clock, so callers must ask again to keep them current.
 */
#include "features/news/news_templates.h"

#include "base/date.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/news/news_screen.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::CosmeticIconResolver, ui::Loc, ui::LocFormat;
using enum NewsCategory;

// One row for each known template. The rows below are filled by position, so the order of these
// members has to match them. The background is a pointer to a member of NewsScreenSO and not a
// sprite, which lets the table be constexpr while the picture is read from the loaded asset at
// each call.
struct Look {
  std::string_view name, tagKey, tag;
  std::uint32_t accent;
  NewsCategory category;
  Ref<Sprite> NewsScreenSO::*background;
};

constexpr Look looks[] = {
    {"results", "news.tag.results", "RÉSULTATS", 0xFFD36B, Tournament, &NewsScreenSO::resultsArt},
    {"tournament", "news.tag.tournament", "TOURNOI", 0xFFD36B, Tournament, &NewsScreenSO::tournamentArt},
    {"balance", "news.tag.balance", "ÉQUILIBRAGE", 0x6FE0C6, Champion, &NewsScreenSO::balanceBackground},
    {"offer", "news.tag.offer", "OFFRE LIMITÉE", 0xFFB347, Shop, &NewsScreenSO::offerArt},
    {"season", "news.tag.season", "SAISON CLASSÉE", 0x7FB0FF, Ranking, &NewsScreenSO::seasonBackground},
    {"announce", "news.tag.announce", "ANNONCE", 0xCFD6F5, Update, &NewsScreenSO::windowBody},
    {"champion", "news.tag.champion", "NOUVEAU CHAMPION", 0xC9A6FF, Champion, &NewsScreenSO::championBackground},
    {"patch", "news.tag.patch", "MISE À JOUR", 0xFFF0C2, Update, &NewsScreenSO::windowBody}};

// The match is exact, letter case included: "offer" finds its row, "Offer" gives null. Callers
// take null as the sign to use the item's type.
const Look* LookOf(const NewsItemInfo& item) {
  const Look* found = std::ranges::find(looks, item.Template, &Look::name);
  return found == std::end(looks) ? nullptr : found;
}

// If winnerId is that of p1 the loser is p2, otherwise p1. Scores of 1 and 3 read "3 à 1", and a
// loser who is absent or has no pseudo shows as "?".
std::string FinalLine(const NewsFinalInfo& final) {
  const auto& loser = final.p1 && final.winnerId == final.p1->userId ? final.p2 : final.p1;
  return Loc::TOr("news.final_line", "Finale {0} à {1} contre {2}", std::max(final.score1, final.score2),
                  std::min(final.score1, final.score2), loser && !loser->pseudo.empty() ? loser->pseudo : "?");
}

// Until registration opens this is the countdown to it; afterwards it is the first prize, with its
// icon, until the tournament is finished. An empty result sends Meta on to the item's subtitle.
std::optional<RewardPiece> TournamentLine(const NewsTournamentInfo& tournament) {
  if (NewsTemplates::OpensLater(tournament))
    return RewardPiece{.label = Loc::TOr("news.t.opens_in_short", "Inscriptions ouvrent dans {0}",
                                         NewsClient::CountdownMs(tournament.registrationOpensAt))};
  const NewsRewardTier* first = tournament.TierFor(1);
  if (!first || tournament.IsFinished()) return std::nullopt;
  return RewardPiece{NewsTemplates::TierIcon(first),
                     Loc::TOr("news.first_prize_line", "1er prix : {0}", NewsTemplates::TierSummary(first))};
}

// The last resort of Meta, for items whose subtitle is empty: a line made from the data of the
// item itself, or an empty text when the template has none to offer.
std::string InPlaceOfSubtitle(const NewsItemInfo& item) {
  const NewsExtraInfo& extra = item.extra;
  if (item.Template == "results" && extra.tournament && extra.tournament->final)
    return FinalLine(*extra.tournament->final);
  if (item.Template == "balance") {
    auto count = static_cast<int>(item.balance.size());
    // The count first picks the plural form and is then put into it by hand, since the form comes
    // back with its "{0}" still in place.
    return base::Replace(LocFormat::Plural(count, "news.balance_count"), "{0}", std::to_string(count));
  }
  if (item.Template == "season" && extra.season && extra.season->next)
    return Loc::TOr("news.season_starts", "{0} commence", extra.season->next->name);
  return item.Template == "patch" ? Loc::TOr("news.patch_read", "Lire la note de version") : "";
}

void AddChests(std::vector<RewardPiece>& pieces, const std::vector<std::string>& chests) {
  for (auto chest = chests.begin(); chest != chests.end(); ++chest) {
    // Only the first occurrence of an id goes on, and it counts them all: the ids a, b, a give "2
    // × A" and then "B", where A and B are the resolved names.
    if (std::ranges::find(chests, *chest) != chest) continue;
    ui::CosmeticInfo info = CosmeticIconResolver::ResolveChest(*chest);
    auto count = std::ranges::count(chests, *chest);
    pieces.push_back({info.Icon, count < 2 ? info.Name : base::Format("{0} × {1}", count, info.Name)});
  }
}

void AddAmounts(std::vector<RewardPiece>& pieces, const NewsRewardTier& tier) {
  for (auto [type, amount] : {std::pair{"GOLD", tier.gold}, {"DIAMONDS", tier.diamonds}, {"XP", tier.xp}})
    if (amount > 0) pieces.push_back(*NewsTemplates::AmountPiece(type, amount));
}

void AddItems(std::vector<RewardPiece>& pieces, const std::vector<std::string>& items) {
  for (const std::string& id : items) {
    if (id.empty()) continue;
    ui::CosmeticInfo info = CosmeticIconResolver::Resolve(id);
    // An id with this prefix or with a colon in it is treated as an avatar and passed along for
    // its picture; for other items avatarId stays empty.
    bool isAvatar = id.starts_with("avatar_") || id.find(':') != id.npos;
    pieces.push_back({info.Icon, info.Name.empty() ? id : info.Name, isAvatar ? id : ""});
  }
}

}  // namespace

std::string NewsTemplates::TagLabel(const NewsItemInfo& item) {
  const Look* look = LookOf(item);
  return look ? Loc::TOr(look->tagKey, look->tag) : NewsClient::TypeLabel(item);
}

Color NewsTemplates::Accent(const NewsItemInfo& item) {
  const Look* look = LookOf(item);
  return look ? ui::Rgb(look->accent) : NewsClient::TypeColor(item);
}

// The template's row decides first. Without one the type does, in any letter case, so "Balance"
// lands under Champion, and a type not named here under Update. Ranking can only come from the
// table.
NewsCategory NewsTemplates::Category(const NewsItemInfo& item) {
  if (const Look* look = LookOf(item)) return look->category;
  std::string type = base::Lower(item.type);
  if (type == "champion" || type == "balance") return Champion;
  return type == "tournament" ? Tournament : type == "shop" ? Shop : Update;
}

std::string NewsTemplates::CategoryLabel(NewsCategory category) {
  switch (category) {
    case All: return Loc::TOr("news.filter.all", "TOUT");
    case Tournament: return Loc::TOr("news.filter.tournaments", "TOURNOIS");
    case Champion: return Loc::TOr("news.filter.champions", "CHAMPIONS");
    case Shop: return Loc::TOr("news.filter.shop", "BOUTIQUE");
    case Ranking: return Loc::TOr("news.filter.ranking", "CLASSÉ");
    // Takes Update, and would take any category added without a case of its own.
    default: return Loc::TOr("news.filter.updates", "MISES À JOUR");
  }
}

Ref<Sprite> NewsTemplates::BackgroundFor(const NewsItemInfo& item) {
  const Look* look = LookOf(item);
  // Reads the sprite through the row's member pointer; it can still be null when the asset leaves
  // that member unset.
  return look ? NewsScreenSO::Instance().*look->background : nullptr;
}

const content::PawnSO* NewsTemplates::Pawn(const std::string& pawnId) {
  return pawnId.empty() ? nullptr : content::Get().pawns.GetPawnById(base::Name(pawnId));
}

Ref<Sprite> NewsTemplates::Splash(const std::string& pawnId) {
  const content::PawnSO* pawn = Pawn(pawnId);
  return pawn && pawn->DefaultSkin() ? content::Load(pawn->DefaultSkin()->splashArt) : nullptr;
}

Ref<Sprite> NewsTemplates::Face(const std::string& pawnId) {
  const content::PawnSO* pawn = Pawn(pawnId);
  return pawn ? content::Load(pawn->GetPortrait(core::EvolutionLevel::Bronze)) : nullptr;
}

Ref<Sprite> NewsTemplates::ChestOpen(const NewsItemInfo& offer) {
  Ref<ui::RewardScreenSO> screen = ui::RewardScreenSO::Load();
  const ui::ChestArt* art = screen ? screen->ArtFor(offer.extra.pack ? offer.extra.pack->chestId : "") : nullptr;
  return art ? art->Opened() : nullptr;
}

// Null until the tournament is finished. A podium entry with rank 1 counts wherever it stands in
// the list. The pointer leads into the item, so it must not outlive it.
const NewsPlayerRef* NewsTemplates::Winner(const NewsItemInfo& item) {
  const auto& tournament = item.extra.tournament;
  if (!tournament || !tournament->IsFinished()) return nullptr;
  for (const NewsPlayerRef& player : tournament->podium)
    if (player.rank == 1) return &player;
  return tournament->standings.empty() ? nullptr : &tournament->standings.front();
}

bool NewsTemplates::OpensLater(const NewsTournamentInfo& tournament) {
  // At the very millisecond of the opening this is already false.
  return tournament.IsAhead() && NewsClient::NowMs() < tournament.registrationOpensAt;
}

// An offer shows the time left until its pack ends, unless the player owns it. A tournament shows
// the time until its start, for as long as its status is registration. Everything else has no
// chip.
std::string NewsTemplates::ChipText(const NewsItemInfo& item) {
  const auto& [tournament, season, pack] = item.extra;
  if (item.Template == "offer" && pack && !pack->owned) return NewsClient::CountdownTo(pack->endsAt);
  if (item.Template != "tournament" || !tournament || !tournament->IsAhead()) return "";
  std::string left = NewsClient::CountdownMs(tournament->startAt);
  // An empty countdown stays empty, so "Dans" never stands there without a time.
  return !left.empty() && OpensLater(*tournament) ? Loc::TOr("news.t.chip_start", "Dans {0}", left) : left;
}

// The first line that exists wins: the tournament's own, the note that an offer is owned, an
// announcement's highlight value, the subtitle, then InPlaceOfSubtitle. Only the first of these
// can bring an icon.
RewardPiece NewsTemplates::Meta(const NewsItemInfo& item) {
  const auto& [tournament, season, pack] = item.extra;
  if (item.Template == "tournament" && tournament)
    if (auto line = TournamentLine(*tournament)) return *line;
  if (item.Template == "offer" && pack && pack->owned) return {.label = Loc::TOr("news.offer_owned", "Déjà à toi")};
  std::string line = item.Template == "announce" ? NewsClient::Pick(item.highlightValue) : "";
  if (line.empty()) line = NewsClient::Subtitle(item);
  return {.label = line.empty() ? InPlaceOfSubtitle(item) : line};
}

std::optional<RewardPiece> NewsTemplates::AmountPiece(std::string_view type, int amount) {
  Ref<ui::RewardScreenSO> art = ui::RewardScreenSO::Load();
  auto piece = [&](Ref<Sprite> ui::RewardScreenSO::*icon, std::string_view key, std::string_view french) {
    // Without the reward asset the piece keeps its label and just lacks the icon.
    return RewardPiece{art ? (*art).*icon : nullptr, Loc::TOr(key, french, Num(amount))};
  };
  if (type == "GOLD") return piece(&ui::RewardScreenSO::goldIcon, "news.reward.gold", "{0} or");
  if (type == "DIAMONDS") return piece(&ui::RewardScreenSO::diamondIcon, "news.reward.diamonds", "{0} diamants");
  if (type == "XP") return piece(&ui::RewardScreenSO::xpIcon, "news.reward.xp", "{0} XP");
  return std::nullopt;
}

std::vector<RewardPiece> NewsTemplates::TierPieces(const NewsRewardTier* tier) {
  std::vector<RewardPiece> pieces;
  if (!tier) return pieces;
  // The order of these calls is visible: labels are joined in it and TierIcon takes the first icon
  // it meets. A tier with a chest and 500 gold shows the chest's icon, or the gold's if the chest
  // has none.
  AddChests(pieces, tier->chests);
  AddAmounts(pieces, *tier);
  AddItems(pieces, tier->items);
  return pieces;
}

std::string NewsTemplates::TierSummary(const NewsRewardTier* tier) {
  return base::Join(TierPieces(tier), " + ", &RewardPiece::label);
}

Ref<Sprite> NewsTemplates::TierIcon(const NewsRewardTier* tier) {
  for (const RewardPiece& piece : TierPieces(tier))
    if (piece.icon) return piece.icon;
  return nullptr;
}

// Bands 1 to 1 and 1 to 0 give the ordinal of 1, 1 to 8 gives "Top 8", 5 to 8 a range of two
// ordinals, and 9 to 0 the ordinal of 9 with "et +". The tests build on each other: the last line
// is reached only when max is 0 and min is not 1.
std::string NewsTemplates::RankLabel(int min, int max) {
  if (min == max || (min == 1 && max == 0)) return LocFormat::Ordinal(min);
  if (min == 1 && max > 1) return Loc::TOr("news.rank.top", "Top {0}", max);
  if (max != 0) return Loc::TOr("news.rank.range", "{0} à {1}", LocFormat::Ordinal(min), LocFormat::Ordinal(max));
  return Loc::TOr("news.rank.from", "{0} et +", LocFormat::Ordinal(min));
}

std::string NewsTemplates::FormatDateTime(std::int64_t unixMs) {
  return unixMs < 1 ? "" : ui::CultureInUse().Text(base::LocalDate(unixMs), "ddd d MMM · HH:mm");
}

std::string NewsTemplates::FormatDate(std::string_view iso) {
  // A text that can't be read as a date gives an empty string.
  auto moment = base::ParseDate(iso);
  return moment ? ui::CultureInUse().Text(base::LocalDate(*moment), "d MMMM") : "";
}

}  // namespace features
