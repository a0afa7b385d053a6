#include "content/cosmetics/identity_catalogue.h"

#include "content/services.h"

namespace content {
namespace {

enum Only { Everybody, Tournament, KillTheKing };
using enum CosmeticRarity;

struct Row {
  std::string_view kind;
  CosmeticRarity rarity;
  std::string_view frenchName;
  Only only = Everybody;
};

constexpr Row borders[] = {
    {"simple", Common, "Liseré royal"},
    {"argent", Common, "Argent"},
    {"bronze", Common, "Bronze ciselé"},
    {"chene", Common, "Chêne cerclé"},
    {"pierre", Common, "Pierre taillée"},
    {"corde", Common, "Corde de marin"},
    {"acier", Common, "Acier riveté"},
    {"perles", Common, "Collier de perles"},
    {"chaine", Common, "Chaîne"},
    {"ruche", Common, "Ruche"},
    {"jade", Common, "Jade"},
    {"pixel", Common, "8 bits"},
    {"ruban", Common, "Ruban"},
    {"celtique", Common, "Entrelacs"},
    {"bananes", Common, "Régime royal"},
    {"eclat", Rare, "Éclat d’argent"},
    {"laurier", Rare, "Laurier"},
    {"lune", Rare, "Croissant de lune"},
    {"braise", Rare, "Braise"},
    {"boussole", Rare, "Boussole"},
    {"maree", Rare, "Marée"},
    {"engrenage", Rare, "Engrenage"},
    {"lotus", Rare, "Lotus"},
    {"solaire", Rare, "Couronne solaire"},
    {"sakura", Rare, "Sakura"},
    {"sang", Rare, "Pacte de sang"},
    {"constellation", Rare, "Constellation"},
    {"arcane", Epic, "Arcane"},
    {"givre", Epic, "Givre"},
    {"tempete", Epic, "Tempête"},
    {"serpent", Epic, "Ouroboros"},
    {"duel", Epic, "Duel"},
    {"foudre", Epic, "Colère divine"},
    {"abime", Epic, "Œil de l’abîme"},
    {"champion", Epic, "Champion de saison"},
    {"galaxie", Legendary, "Galaxie"},
    {"astrolabe", Legendary, "Astrolabe"},
    {"energie", Legendary, "Orbes d’énergie"},
    {"roi", Legendary, "Couronne du Roi"},
    {"phenix", Legendary, "Phénix"},
    {"dragon", Legendary, "Dragon d’or"},
    {"trophee", Legendary, "Trophée du vainqueur", Tournament},
    {"finaliste", Epic, "Finaliste", Tournament},
    {"gladiateur", Epic, "Gladiateur", Tournament},
    {"podium", Rare, "Podium", Tournament},
    {"arene", Rare, "Arène", Tournament},
    {"ktk_dague", Rare, "Dague du régicide", KillTheKing},
    {"ktk_couronne", Epic, "Couronne brisée", KillTheKing},
    {"ktk_roideche", Legendary, "Roi déchu", KillTheKing},
};

constexpr Row nameStyles[] = {
    {"classique", Common, "Classique"},
    {"romain", Common, "Romain"},
    {"gothique", Common, "Gothique"},
    {"pirate", Common, "Pirate"},
    {"celte", Common, "Celte"},
    {"enlumine", Common, "Enluminé"},
    {"bloc", Common, "Bloc"},
    {"comics", Common, "Comics"},
    {"cartoon", Common, "Cartoon"},
    {"script", Common, "Script"},
    {"marqueur", Common, "Marqueur"},
    {"western", Common, "Western"},
    {"retro", Common, "Rétro"},
    {"stencil", Common, "Commando"},
    {"pixel", Common, "8 bits"},
    {"neonvif", Rare, "Néon arc-en-ciel"},
    {"neonbleu", Rare, "Néon bleu"},
    {"vague", Rare, "Vague"},
    {"rebond", Rare, "Rebond"},
    {"arcade", Rare, "Arcade"},
    {"scifi", Rare, "Sci-fi"},
    {"surf", Rare, "Surf"},
    {"royal", Rare, "Reflet royal"},
    {"horreur", Rare, "Horreur"},
    {"vitesse", Rare, "Vitesse"},
    {"deco", Rare, "Art déco"},
    {"pinceau", Rare, "Pinceau"},
    {"manuscrit", Epic, "Manuscrit"},
    {"glitch", Epic, "Glitch"},
    {"monoton", Epic, "Néon tubes"},
    {"metal", Epic, "Métal"},
    {"sang", Epic, "Pacte de sang"},
    {"arcane", Epic, "Arcane"},
    {"samourai", Epic, "Samouraï"},
    {"champion", Epic, "Champion de saison"},
    {"galaxie", Legendary, "Galaxie"},
    {"phenix", Legendary, "Phénix"},
    {"dragon", Legendary, "Dragon d’or"},
    {"roi", Legendary, "Couronne du Roi"},
    {"energie", Legendary, "Orbes d’énergie"},
    {"eclipse", Legendary, "Éclipse"},
    {"trophee", Legendary, "Trophée du vainqueur", Tournament},
    {"finaliste", Epic, "Finaliste", Tournament},
    {"gladiateur", Epic, "Gladiateur", Tournament},
    {"podium", Rare, "Podium", Tournament},
    {"arene", Rare, "Arène", Tournament},
    {"ktk_dague", Rare, "Dague du régicide", KillTheKing},
    {"ktk_couronne", Epic, "Couronne brisée", KillTheKing},
    {"ktk_roideche", Legendary, "Roi déchu", KillTheKing},
};

constexpr Row plates[] = {
    {"nuit", Common, "Nuit royale"},
    {"acier", Common, "Acier riveté"},
    {"bois", Common, "Chêne cerclé"},
    {"pierre", Common, "Pierre taillée"},
    {"marbre", Common, "Marbre noir"},
    {"cuir", Common, "Cuir cousu"},
    {"velours", Common, "Velours"},
    {"bronze", Common, "Bronze gravé"},
    {"jade", Common, "Jade"},
    {"damier", Common, "Damier"},
    {"rayures", Common, "Rayures"},
    {"carbone", Common, "Carbone"},
    {"corde", Common, "Corde de marin"},
    {"ruche", Common, "Ruche"},
    {"bananes", Common, "Bananeraie"},
    {"reflet", Rare, "Reflet d’or"},
    {"neon", Rare, "Néon"},
    {"braise", Rare, "Braise"},
    {"sakura", Rare, "Sakura"},
    {"aurore", Rare, "Aurore"},
    {"givre", Rare, "Givre"},
    {"pixel", Rare, "8 bits"},
    {"lotus", Rare, "Lotus"},
    {"sang", Rare, "Pacte de sang"},
    {"bonbon", Rare, "Sucre d’orge"},
    {"arcane", Epic, "Arcane"},
    {"lave", Epic, "Lave"},
    {"abysses", Epic, "Abysses"},
    {"duel", Epic, "Duel"},
    {"cristal", Epic, "Cristal"},
    {"ombre", Epic, "Voile d’ombre"},
    {"glitch", Epic, "Glitch"},
    {"champion", Epic, "Champion de saison"},
    {"galaxie", Legendary, "Galaxie"},
    {"phenix", Legendary, "Phénix"},
    {"dragon", Legendary, "Dragon d’or"},
    {"roi", Legendary, "Couronne du Roi"},
    {"energie", Legendary, "Orbes d’énergie"},
    {"eclipse", Legendary, "Éclipse"},
    {"trophee", Legendary, "Trophée du vainqueur", Tournament},
    {"finaliste", Epic, "Finaliste", Tournament},
    {"gladiateur", Epic, "Gladiateur", Tournament},
    {"podium", Rare, "Podium", Tournament},
    {"arene", Rare, "Arène", Tournament},
    {"ktk_dague", Rare, "Dague du régicide", KillTheKing},
    {"ktk_couronne", Epic, "Couronne brisée", KillTheKing},
    {"ktk_roideche", Legendary, "Roi déchu", KillTheKing},
};

std::vector<IdentityItem> ItemsOf(std::string_view prefix, std::string_view locKind, std::span<const Row> rows) {
  std::vector<IdentityItem> items;
  for (const Row& row : rows)
    items.push_back({std::string(prefix) + std::string(row.kind), row.kind, row.rarity, row.only == Tournament,
                     row.only == KillTheKing, row.frenchName, locKind});
  return items;
}

}  // namespace

std::string IdentityItem::Name() const {
  return Localized(std::string(locKind) + "." + std::string(Kind) + ".name", FrenchName);
}

const IdentityItem* IdentityCatalogue::Get(std::string_view id) const {
  auto found = std::ranges::find(All, id, &IdentityItem::Id);
  return found == All.end() ? nullptr : &*found;
}

const IdentityCatalogue& AvatarBorderCatalog() {
  static const IdentityCatalogue catalogue{"border_", ItemsOf("border_", "border", borders)};
  return catalogue;
}

const IdentityCatalogue& NameStyleCatalog() {
  static const IdentityCatalogue catalogue{"name_", ItemsOf("name_", "namestyle", nameStyles)};
  return catalogue;
}

const IdentityCatalogue& PlateCatalog() {
  static const IdentityCatalogue catalogue{"plate_", ItemsOf("plate_", "plate", plates)};
  return catalogue;
}

std::optional<AvatarSource> SplitAvatarId(std::string_view avatarId) {
  std::size_t colon = avatarId.find(':');
  if (colon == avatarId.npos || colon + 1 == avatarId.size()) return std::nullopt;
  AvatarSource source{avatarId.substr(0, colon), avatarId.substr(colon + 1)};
  bool isKnown = source.kind == "skin" || source.kind == "ridoz" || source.kind == "boat";
  return isKnown ? std::optional(source) : std::nullopt;
}

}  // namespace content
