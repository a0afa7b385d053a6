// The ids of the content that achievements are about.
#include "core/achievements/achievement_catalog.h"

namespace core {
namespace {

// BaseTemplate compares a pawn's template with these ids, so each must match the start of its
// templates exactly, letter case included. The achievement table depends on the same twelve: its
// first champion heading names them, and POLYVALENT and the top levels of STABLE and TUTO_CHAMP
// stand at 12. A new champion has to be added in all of these places.
constexpr std::string_view champions[] = {"narkuss", "jeel",  "sakor",  "tioo", "wakz",    "shark",
                                          "kyria",   "gobgg", "jiraya", "joel", "lyegaia", "huz"};
// The champion's name stands first in some ids and last in others, and "classicGob" carries only
// part of "gobgg". A skin's champion therefore cannot be had by cutting the id up, and the
// spelling has to be kept letter for letter.
constexpr std::string_view championSkins[] = {
    "ClassicNarkuss", "primordialNarkuss", "classicJeel",   "classicSakor",  "classsicTioo",    "evolved_Tioo",
    "ClassicWakz",    "classicShark",      "evolved_Shark", "kyria_classic", "kyria_evolved",   "classicGob",
    "gob_evolved",    "classicJiraya",     "classic_joel",  "evolved_joel",  "lyeGaia_classic", "classicHuz"};
constexpr std::string_view kingSkins[] = {"roiApprenti",  "princesseApprentie", "Kingclassic",   "roiPredator",
                                          "reineInitiee", "roiFantome",         "roiPrimordial", "reinePrimordiale"};
// Nine ids, as many as the top level of BOATS asks for. That level means the whole set only while
// the two numbers agree, so a new boat changes both.
constexpr std::string_view boats[] = {"classic", "radeau", "whalelord",   "dragonfly", "griffon",
                                      "epave",   "royal",  "penichAsiat", "aeronef"};
// Six ids, matched by the top level of RERAZE at 6. "classic" is also the id of a boat, so an id
// is unique only within its own list.
constexpr std::string_view reraze[] = {"classic", "gardiow", "seediow", "rakiow", "trollviow", "whaliow"};
// These are text, not numbers, and they leave a gap: "0" is followed by "10". Code that counts
// from 0 to the length of the list would miss most of them. The top level of EMOTES stands at the
// same nine.
constexpr std::string_view emotes[] = {"0", "10", "11", "12", "13", "14", "15", "16", "17"};
constexpr std::string_view killTheKingPuzzles[] = {
    "goldSakorFacile", "off3",       "off2",      "off4",  "off5",          "off6", "off8", "off9",
    "SakorVeryNice",   "wakzSakor2", "wakzSakor", "off13", "ktkJeelRoyaume"};
// TD_ALL and TD_IMPOSSIBLE_ALL both ask for 3, the length of this list, so a fourth level would
// leave them short of all.
constexpr std::string_view tdLevels[] = {"td-level-1", "td-level-2", "td-level-3"};
// The numbers in the ids do not follow the order of the list, so neither can be worked out from
// the other.
constexpr std::string_view kingTutorialPuzzles[] = {"tutoRoi5", "tutoRoi1", "tutoRoi4",
                                                    "tutoRoi3", "tutoRoi6", "tutoRoi2"};

namespace tutorials {
constexpr std::string_view gobgg[] = {"gob-1", "tutoGob5", "gob-2", "gob-3", "tutoGob6", "tutoGob7", "gob-4"};
constexpr std::string_view jeel[] = {"tutoJeel4", "tutoJeel5", "jeel-1",   "jeel-3",
                                     "tutoJeel6", "tutoJeel7", "tutoJeel8"};
// Ids such as "off12" and "tuto4" do not name the champion, and two others are opaque keys. Only
// their place in this array ties them to jiraya. The "off" ids here are different from those in
// killTheKingPuzzles, so no puzzle stands in both lists.
constexpr std::string_view jiraya[] = {"b901181f55f44f65a892f963e6f15b1a",
                                       "tutoJiraya8",
                                       "off12",
                                       "tutoJiraya7",
                                       "8c81f376e55840b7b026b9b42af46667",
                                       "tutoJiraya9",
                                       "tuto4",
                                       "off16",
                                       "off15",
                                       "tutoJiraya10"};
constexpr std::string_view joel[] = {"joel-1", "joel-2", "tutoJoel8", "joel-4", "joel-5", "joel-3", "tutoJoel7"};
constexpr std::string_view kyria[] = {"tutoKyria1", "tutoKyria2", "tutoKyria3",  "kyria-KillKeria",
                                      "tutoKyria4", "tutoKyria5", "tutoKyria6",  "tutoKyria7",
                                      "kyria-5",    "kyria-6",    "tutoKyria10", "tutoKyria11"};
constexpr std::string_view lyegaia[] = {"tutoLyeGaia1", "tutoLyeGaia7", "tutoLyeGaia2", "tutoLyeGaia6",
                                        "tutoLyeGaia3", "tutoLyeGaia4", "tutoLyeGaia8", "tutoLyeGaia5"};
constexpr std::string_view narkuss[] = {"tutoNarkuss1",
                                        "tutoNarkuss7",
                                        "tutoNarkuss3",
                                        "tutoNarkuss8",
                                        "tutoNarkuss4",
                                        "tutoNarkuss5",
                                        "cd2ed10e5ef94309ad53169ff9926699",
                                        "tutoNarkuss9"};
// The numbering skips from 5 to 7, so the list holds seven puzzles although the last id ends in 8.
// Progress has to be measured by the length of the array, not by the highest number.
constexpr std::string_view sakor[] = {"tutoSakor1", "tutoSakor2", "tutoSakor3", "tutoSakor4",
                                      "tutoSakor5", "tutoSakor7", "tutoSakor8"};
constexpr std::string_view shark[] = {"Shark-1",    "tutoShark6", "tutoShark7", "tutoShark2",
                                      "tutoShark3", "tutoShark4", "tutoShark5"};
constexpr std::string_view wakz[] = {"tutoWakz1", "tutoWakz2", "tutoWakz3", "tutoWakz7",
                                     "tutoWakz4", "tutoWakz5", "tutoWakz6"};
constexpr std::string_view tioo[] = {"tutoTioo1", "tutoTioo2", "tutoTioo3", "tutoTioo4", "tutoTioo5"};
constexpr std::string_view huz[] = {"huz-1", "huz-2", "huz-3", "huz-4", "huz-5", "huz-6"};
}  // namespace tutorials

// Pairs each champion id with its own puzzles, whose number differs: tioo has 5, kyria 12. The
// order is not that of the champions array, which begins with narkuss where this one begins with
// gobgg, so entries must be matched by name and not by index.
constexpr AchievementCatalog::Game::Tutorial championTutorials[] = {
    {"gobgg", tutorials::gobgg},     {"jeel", tutorials::jeel},   {"jiraya", tutorials::jiraya},
    {"joel", tutorials::joel},       {"kyria", tutorials::kyria}, {"lyegaia", tutorials::lyegaia},
    {"narkuss", tutorials::narkuss}, {"sakor", tutorials::sakor}, {"shark", tutorials::shark},
    {"wakz", tutorials::wakz},       {"tioo", tutorials::tioo},   {"huz", tutorials::huz},
};

}  // namespace

using Game = AchievementCatalog::Game;
// The order is free for BaseTemplate, which stops at the first match: no id here is the beginning
// of another, so a template cannot fit two of them.
const Game::List Game::Champions = champions;
const Game::List Game::ChampionSkins = championSkins;
const Game::List Game::KingSkins = kingSkins;
const Game::List Game::Boats = boats;
const Game::List Game::Reraze = reraze;
const Game::List Game::Emotes = emotes;
const Game::List Game::KillTheKingPuzzles = killTheKingPuzzles;
const Game::List Game::TdLevels = tdLevels;
const Game::List Game::KingTutorialPuzzles = kingTutorialPuzzles;
// A span holds only a pointer and a length. The array behind it has static storage, so the view
// stays valid for the whole run.
const std::span<const Game::Tutorial> Game::ChampionTutorialPuzzles = championTutorials;

}  // namespace core
