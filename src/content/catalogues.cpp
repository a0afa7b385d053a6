/*
 * Reads the game's content into one Catalogues object and links its parts. ReadCatalogues first
 * loads the lists, then registers the things that can be referred to by id and connects them, and
 * only then fills in derived values, default pictures and lists that need those links. Problems
 * gather in the reader. Get does this once, logs the problems and hands out the same object from
 * then on.
 */
#include "content/catalogues.h"

#include "base/log.h"
#include "content/files/catalogue_reader.h"

namespace content {
namespace {

// Searches enemies too, as they share pawnAssets. The pointer leads into a pawn's spell vector, so
// neither vector may grow while it is in use.
SpellSO* FindSpell(Catalogues& all, std::string_view spellId) {
  for (PawnSO& pawn : all.pawnAssets)
    for (SpellSO& spell : pawn.spells)
      if (spell.Id == spellId) return &spell;
  return nullptr;
}

// The rules know a creature by its id and values.
void UseSummonValues(Catalogues& all) {
  // Needs summonPawnSO to be linked already, so it runs after Connect. Spells without a creature
  // keep their values.
  for (PawnSO& pawn : all.pawnAssets)
    for (SpellSO& spell : pawn.spells)
      if (const PawnSO* creature = spell.summonPawnSO) {
        spell.SummonPawnId = creature->pawnId;
        spell.SummonPawnName = creature->displayName;
        spell.SummonDuelScore = creature->duelScore;
        spell.SummonEnergyDrop = creature->energyDropOverride;
      }
}

void ReadResolutionOrder(CatalogueReader& reader, Catalogues& all) {
  // If the file can't be read, the order stays empty and the spells are left as they are.
  if (!reader.Read("resolution_order.json", all.orderFile)) return;
  auto add = [&](std::string_view id) {
    // The suffix marks the impact of a spell as an entry of its own: "fireball impact" gives the
    // spell "fireball" with isImpact true. Without the suffix rfind gives npos, and substr keeps
    // the whole id.
    bool isImpact = id.ends_with(" impact");
    all.resolutionOrder.orderedEntries.push_back({FindSpell(all, id.substr(0, id.rfind(" impact"))), isImpact});
  };
  for (const std::string& id : all.orderFile.beforeDuels) add(id);
  // Each id adds exactly one entry, even if its spell isn't found, so the size of the first list
  // is also the index where the second begins. With 3 ids before the duels, the entries after them
  // start at 3.
  all.resolutionOrder.preDuelSeparatorIndex = static_cast<int>(all.orderFile.beforeDuels.size());
  for (const std::string& id : all.orderFile.afterDuels) add(id);
  all.resolutionOrder.ApplyOrderToSpells();
}

void ReadDemonstrations(CatalogueReader& reader, Catalogues& all) {
  std::vector<core::SpellPreviewScenarios::Fault> faults;
  all.demonstrations = core::SpellPreviewScenarios(reader.ReadText("demonstrations.txt"), faults);
  // Passes the faults on with their line, so they are reported along with those of the other
  // files.
  for (const auto& [line, problem] : faults) reader.faults.In("demonstrations.txt", line, problem);
}

// Registers what other content can name by id. It has to run after the lists are read and before
// Connect.
void AddTargets(CatalogueReader& reader, const Catalogues& all) {
  for (const PawnSO& pawn : all.pawnAssets) reader.AddTarget(pawn.pawnId, pawn);
  for (const TileTheme& theme : all.themes) {
    reader.AddTarget(theme.themeId, theme);
    for (const auto* tiles :
         {&theme.normalTiles, &theme.energyTiles, &theme.kingStartTiles, &theme.pawnStartTiles, &theme.holeTiles})
      for (const TileTypeData& tile : *tiles) reader.AddTarget(tile.name, tile);
  }
  for (const MapData& map : all.maps) reader.AddTarget(map.mapId, map);
  for (const auto& file : all.puzzleFiles)
    for (const PuzzleSO& puzzle : file.puzzles) reader.AddTarget(puzzle.puzzleId, puzzle);
}

void ReadDrawnPuzzles(CatalogueReader& reader, Catalogues& all) {
  // Puzzles look pawns up by id, so this step needs the finished pawnAssets.
  auto findPawn = [&all](base::Name id) { return all.FindPawnAsset(id); };
  for (auto& file : all.puzzleFiles)
    for (DrawnPuzzle& puzzle : file.puzzles)
      puzzle.Read(findPawn, all.FindTheme("observatoire"), [&](const std::string& field, const std::string& problem) {
        // Ties the problem to the puzzle and field it came from, and names the puzzle in the text.
        reader.faults(puzzle, "the puzzle " + puzzle.puzzleId.String() + ": " + problem, field);
      });
}

// What the build draws and records has the names of what it is for.
void UseBuiltAssets(Catalogues& all) {
  for (PawnSO& pawn : all.pawnAssets) {
    for (SkinSO& skin : pawn.skinAssets) skin.UseDrawnArt();
    // Only a missing icon is filled in, so one set in the content wins. A spell "fireball" without
    // an icon gets "spells/fireball".
    for (SpellSO& spell : pawn.spells)
      if (!spell.icon) spell.icon = "spells/" + spell.Id.String();
  }
  for (BoatSO& boat : all.boats.allBoats) boat.UseDrawnArt("boat", boat.boatId);
  for (RidozSO& ridoz : all.ridoz.allReraze) ridoz.UseDrawnArt("mascot", ridoz.ridozId);
  for (EmoteSO& emote : all.emotes.allEmotes)
    if (!emote.icon) emote.icon = "emotes/emote_" + emote.emoteId.String();
  for (AvatarEntry& avatar : all.avatars.avatars)
    if (!avatar.sprite) avatar.sprite = "avatars/" + avatar.id;
  for (EffectIconEntry& effect : all.effects.entries)
    if (!effect.icon) effect.icon = "effects/" + std::string(base::NameOf(effect.type));
  all.sounds.UseRecordedSounds();
}

// With duplicate ids the first item wins. The result points into the list itself and doesn't
// outlive it.
template <class Items, class Item>
const Item* Find(const Items& items, base::Name id, base::Name Item::*idOf) {
  auto found = std::ranges::find(items, id, idOf);
  return found == items.end() ? nullptr : &*found;
}

}  // namespace

const PawnSO* Catalogues::FindPawnAsset(base::Name pawnId) const { return Find(pawnAssets, pawnId, &PawnSO::pawnId); }
const TileTheme* Catalogues::FindTheme(base::Name themeId) const { return Find(themes, themeId, &TileTheme::themeId); }
const MapData* Catalogues::FindMap(base::Name mapId) const { return Find(maps, mapId, &MapData::mapId); }
const TDCourseSO* Catalogues::FindCourse(base::Name courseId) const {
  return Find(courses, courseId, &TDCourseSO::courseId);
}
// Goes through the files in the order they were read, so an id used in two files gives the puzzle
// of the earlier one.
const PuzzleSO* Catalogues::FindPuzzle(base::Name puzzleId) const {
  for (const PuzzleFile& file : puzzleFiles)
    if (const PuzzleSO* puzzle = Find(file.puzzles, puzzleId, &DrawnPuzzle::puzzleId)) return puzzle;
  return nullptr;
}
const PuzzleListSO* Catalogues::FindPuzzleList(base::Name listId) const {
  return Find(puzzleLists.lists, listId, &PuzzleListSO::listId);
}

std::unique_ptr<Catalogues> ReadCatalogues(CatalogueReader& reader) {
  auto all = std::make_unique<Catalogues>();
  reader.ReadAll("pawns", all->pawnAssets);
  // Enemies are appended to the same vector next, so this count marks where the pawns end. With 12
  // pawns and 5 enemies, indices 0 to 11 are pawns.
  std::size_t playable = all->pawnAssets.size();
  reader.ReadAll("enemies", all->pawnAssets);
  reader.Read("pawns.json", all->pawns);
  reader.ReadAll("themes", all->themes);
  reader.ReadAll("maps", all->maps);
  reader.ReadAll("puzzles", all->puzzleFiles);
  reader.Read("puzzle_lists.json", all->puzzleLists);
  reader.ReadAll("courses", all->courses);
  reader.Read("versus.json", all->versus);
  reader.Read("boats.json", all->boats);
  reader.Read("mascots.json", all->ridoz);
  reader.Read("emotes.json", all->emotes);
  reader.Read("avatars.json", all->avatars);
  reader.ReadLists("voices", all->voices);
  reader.Read("borders.json", all->borders);
  reader.Read("name_styles.json", all->nameStyles);
  reader.Read("plates.json", all->plates);
  reader.Read("effects.json", all->effects);
  reader.Read("indicators.json", all->indicators);
  reader.Read("sounds.json", all->sounds);
  AddTargets(reader, *all);
  // From here on nothing may be added to pawnAssets: the pawn list keeps pointers to its elements,
  // and growth would leave them dangling.
  reader.Connect();

  UseSummonValues(*all);
  UseBuiltAssets(*all);
  for (IdentityCatalogue* identities : {&all->borders, &all->nameStyles, &all->plates}) identities->NameItems();
  // The position in the file becomes the sort order, so moving an entry in effects.json changes
  // its priority.
  for (std::size_t i = 0; i < all->effects.entries.size(); ++i)
    all->effects.entries[i].displayPriority = static_cast<int>(i);
  std::ranges::for_each(all->maps, [](MapData& map) {
    if (map.tiles.empty()) map.Edited();
  });
  // Null entries must go before the lookups and the loop below use the list.
  std::erase_if(all->pawns.allPawns, [](const PawnSO* pawn) { return !pawn; });
  for (PuzzleListSO& list : all->puzzleLists.lists)
    std::erase_if(list.puzzles, [](const PuzzleSO* puzzle) { return !puzzle; });
  // A pawn that the list leaves out comes last.
  for (std::size_t i = 0; i < playable; ++i)
    if (const PawnSO& pawn = all->pawnAssets[i]; !all->pawns.GetPawnById(pawn.pawnId) && all->pawns.kingPawn != &pawn)
      all->pawns.allPawns.push_back(&pawn);
  // Comes after the list has been pruned and completed, so that the lookup covers the pawns just
  // added.
  all->pawns.RefreshLookup();
  all->avatars.AddCosmetics(*all);
  // These last readers look up pawns, spells and themes in the catalogues, so they wait until
  // those are complete.
  ReadResolutionOrder(reader, *all);
  ReadDrawnPuzzles(reader, *all);
  ReadDemonstrations(reader, *all);
  if (!reader.unreadable.empty())
    reader.faults.found = reader.unreadable;  // the others only miss what is in those files
  return all;
}

// The static is set on the first call only, and C++ makes other threads wait until that is done.
// The object is released from its unique_ptr and never deleted, so references to it stay valid
// even while the program shuts down. Faults are logged but don't stop the load: the caller gets
// whatever could be read.
Catalogues& Get() {
  static Catalogues& all = []() -> Catalogues& {
    CatalogueReader reader("assets/content");
    Catalogues& read = *ReadCatalogues(reader).release();
    for (const std::string& fault : reader.faults.found) base::LogError(fault);
    return read;
  }();
  return all;
}

}  // namespace content
