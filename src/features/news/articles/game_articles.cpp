/*
 * Turns the fields of a news item into the blocks of five kinds of article. Each view looks up the
 * ids it was sent in the game's catalogues, asks AddRow for a copy of a hidden row and writes
 * names, texts and pictures into it. Where a lookup finds nothing, the view falls back on what the
 * item says or leaves the part as it was. The base class clears the lines before FillLines runs,
 * so those overrides set just what they have to say.
 */
#include "features/news/articles/game_articles.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/news/news_markdown.h"
#include "features/news/news_screen.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using content::CosmeticRarityInfo;
using ui::CosmeticIconResolver, ui::Loc, ui::Rgb;

// The kind is compared as it stands, in small letters; whatever is neither up nor nerf, an empty
// kind included, gets the grey badge for a plain change.
void ShowChange(const NewsSlot& row, std::string_view kind) {
  if (kind == "up") row.ShowBadge(Loc::TOr("news.b.up", "UP"), Rgb(0xFFF3CF), Rgb(0x8F6620), Rgb(0xF0CF7A));
  else if (kind == "nerf") row.ShowBadge(Loc::TOr("news.b.nerf", "NERF"), Rgb(0xFFD2CC), Rgb(0x5E1818), Rgb(0xB8433C));
  else row.ShowBadge(Loc::TOr("news.b.mod", "MODIFIÉ"), Rgb(0xE2E5EA), Rgb(0x53575F), Rgb(0x9AA0AB));
}

// What one line of a pack looks like, whatever it holds. The rarity stays empty for amounts and
// chests, and ShowContents then leaves the badge out.
struct Content {
  Ref<Sprite> icon;
  std::string name, detail;
  std::optional<content::CosmeticRarity> rarity;
};

// Tries the line as an amount, then as a chest, then as a cosmetic. The type is put in upper case
// for the first two, so chest and CHEST count alike.
Content Resolve(const NewsPackContent& line) {
  std::string type = base::Upper(line.type);
  if (auto amount = NewsTemplates::AmountPiece(type, line.amount))
    return {amount->icon, amount->label, Loc::TOr("news.o.credited", "Crédité tout de suite")};
  if (type == "CHEST") {
    ui::CosmeticInfo chest = CosmeticIconResolver::ResolveChest(line.itemId);
    return {chest.Icon, chest.Name, Loc::TOr("news.o.open_now", "À ouvrir dès l'achat")};
  }
  ui::CosmeticInfo item = CosmeticIconResolver::ResolveReward(line.itemId, line.type, line.pawnId);
  // The resolver's name wins if it knows the item, or if the server sent no name. For an unknown
  // item sent as Golden Frame, Golden Frame is shown even if the resolver offers a name of its
  // own.
  bool isNamed = !item.Name.empty() && (item.Known || line.displayName.empty());
  return {item.Icon ? item.Icon : item.Splash, isNamed ? item.Name : line.displayName, item.TypeLabel, item.Rarity};
}

}  // namespace

// With an unknown id the button keeps what ShowLines gave it, and words in the item itself win
// over this suggestion.
void ChampionArticle::FillLines(const NewsItemInfo& item) {
  if (const content::PawnSO* champion = NewsTemplates::Pawn(item.championId))
    SuggestCta(item, Loc::TOr("news.c.discover", "DÉCOUVRIR {0}", base::Upper(champion->LocalizedName())));
}

void ChampionArticle::FillBlocks(const NewsItemInfo& item) {
  // Done before the check below, so the picture does not depend on the champion being found.
  ShowSprite(heroArt, NewsTemplates::Splash(item.championId));
  const content::PawnSO* champion = NewsTemplates::Pawn(item.championId);
  if (!champion) return;
  // Replaces the title that ShowHeading took from the item; for an unknown champion that one
  // stays.
  SetText(titleText, champion->LocalizedName());
  // The smaller of the two, because taking the first four of a span of three would be undefined.
  std::size_t count = std::min<std::size_t>(champion->spells.size(), 4);
  for (const content::SpellSO& spell : std::span(champion->spells).first(count)) {
    NewsSlot row = AddRow(spellTemplate);
    ShowSprite(row.icon, content::Load(spell.icon));
    SetText(row.label, spell.LocalizedName());
    SetText(row.label2, spell.LocalizedDescription());
  }
}

// Uses the body twice: as the whole text, and as a summary with one row per section, giving its
// number of bullets and its heading. Sections without bullets get no row.
void PatchArticle::FillBlocks(const NewsItemInfo& item) {
  std::string body = NewsClient::BodyRaw(item);
  SetText(versionText, item.version);
  SetText(bodyText, NewsMarkdown::ToTmp(body, NewsTemplates::Gold));
  for (const NewsMarkdown::Section& section : NewsMarkdown::Sections(body)) {
    NewsSlot row = AddRow(summaryTemplate);
    SetText(row.label, std::to_string(section.bullets));
    SetText(row.label2, section.heading);
  }
}

void BalanceArticle::FillLines(const NewsItemInfo&) {
  // Has to be set on each pass, since ShowLines hides the footer just before.
  SetOrHide(footerText, Loc::TOr("news.b.hint", "Clique un champion pour ouvrir sa fiche"));
}

void BalanceArticle::FillBlocks(const NewsItemInfo& item) {
  for (const NewsBalanceLineInfo& line : item.balance) {
    const content::PawnSO* champion = NewsTemplates::Pawn(line.pawnId);
    NewsSlot row = AddRow(lineTemplate);
    ShowSprite(row.icon, NewsTemplates::Face(line.pawnId));
    // An id missing from the catalogue is shown as it is, so the change can still be read.
    SetText(row.label, champion ? champion->LocalizedName() : line.pawnId);
    SetText(row.label2, base::Upper(NewsClient::Pick(line.spell)));
    SetText(row.label3, NewsMarkdown::ToTmp(NewsClient::Pick(line.text), "#ffffff"));
    ShowChange(row, line.kind);
    // The id is copied into the handler: a click comes long after this loop, when the reference to
    // the line is gone.
    WhenClicked(row.button, *this, [this, pawnId = line.pawnId] { OnOpenChampion.Raise(pawnId); });
  }
}

void OfferArticle::FillLines(const NewsItemInfo& item) {
  if (!item.extra.pack) return;
  ShowDeadline(*item.extra.pack);
  SuggestCta(item, Loc::TOr("news.o.see", "VOIR L'OFFRE"));
}

void OfferArticle::FillBlocks(const NewsItemInfo& item) {
  Ref<Sprite> chest = NewsTemplates::ChestOpen(item);
  ShowSprite(heroArt, chest);
  SetActive(heroGlow, static_cast<bool>(chest));
  if (item.extra.pack) ShowContents(*item.extra.pack);
}

// For a pack already owned the status says so and no deadline is shown. Otherwise an empty
// countdown or date leaves its line hidden, as ShowLines left it.
void OfferArticle::ShowDeadline(const NewsPackInfo& pack) {
  if (pack.owned) return SetStatus(Loc::TOr("news.offer_owned", "Déjà à toi"));
  if (std::string left = NewsClient::CountdownTo(pack.endsAt); !left.empty())
    SetStatus(Loc::TOr("news.o.left", "Plus que {0}", left));
  if (std::string day = NewsTemplates::FormatDate(pack.endsAt); !day.empty())
    SetOrHide(footerText, Loc::TOr("news.o.ends", "Fin de l'offre le {0}", day));
}

// Shows up to four contents as rows and up to three as floating pictures. FirstOf cuts a copy, so
// the full list is still there for the second pass. With five contents of which the first two lack
// an icon, the rows show one to four and the pictures three to five.
void OfferArticle::ShowContents(const NewsPackInfo& pack) {
  std::vector<Content> contents;
  std::ranges::transform(pack.contents, std::back_inserter(contents), Resolve);
  for (const auto& [icon, name, detail, rarity] : FirstOf(contents, 4)) {
    NewsSlot row = AddRow(contentTemplate);
    ShowSprite(row.icon, icon);
    SetText(row.label, name);
    SetText(row.label2, detail);
    for (Ref<Graphic> part : {row.badgeBorder, row.badgeFill}) SetActive(part, rarity.has_value());
    if (rarity)
      row.ShowBadge(CosmeticRarityInfo::Name(*rarity), CosmeticRarityInfo::Highlight(*rarity),
                    CosmeticRarityInfo::Fill(*rarity), CosmeticRarityInfo::Border(*rarity));
  }
  // Comes after the rows, which also list contents without an icon; a floating picture would have
  // nothing to show.
  std::erase_if(contents, [](const Content& content) { return !content.icon; });
  for (const Content& content : FirstOf(contents, 3)) {
    NewsSlot row = AddRow(floatingTemplate);
    ShowSprite(row.icon, content.icon);
    SetColor(row.frame, content.rarity ? CosmeticRarityInfo::Border(*content.rarity) : Rgb(0x9AA0AB));
  }
}

void AnnounceArticle::FillBlocks(const NewsItemInfo& item) {
  // Items without a template name an icon to load, while the others name a pictogram held by the
  // news screen.
  Ref<Sprite> sign =
      item.HasTemplate() ? NewsScreenSO::Instance().Pictogram(item.pictogram) : NewsBackdrop::LoadIcon(item.icon);
  SetSprite(pictogram, sign);
  SetActive(pictogramRoot, static_cast<bool>(sign));
  std::string highlight = NewsClient::Pick(item.highlightValue);
  // The value decides for the whole block: a label that comes without one stays hidden with it.
  SetActive(highlightRoot, !highlight.empty());
  SetText(highlightLabel, NewsClient::Pick(item.highlightLabel));
  SetText(highlightValue, highlight);
  SetText(bodyText, NewsMarkdown::ToTmp(NewsClient::BodyRaw(item), NewsTemplates::Gold));
}

}  // namespace features
