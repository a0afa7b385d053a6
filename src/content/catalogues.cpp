#include "content/catalogues.h"

#include "base/log.h"
#include "content/files/catalogue_reader.h"

namespace content {
namespace {

SpellSO* FindSpell(Catalogues& all, std::string_view spellId) {
  for (PawnSO& pawn : all.pawnAssets)
    for (SpellSO& spell : pawn.spells)
      if (spell.spellId == spellId) return &spell;
  return nullptr;
}

void ReadPawns(CatalogueReader& reader, Catalogues& all) {
  reader.ReadAll("pawns", all.pawnAssets);
  std::size_t playable = all.pawnAssets.size();
  reader.ReadAll("enemies", all.pawnAssets);
  reader.Read("pawns.json", all.pawns);
  for (PawnSO& pawn : all.pawnAssets) {
    reader.AddTarget(pawn.pawnId, pawn);
    for (SkinSO& skin : pawn.skinAssets) skin.UseDrawnArt();
    for (SpellSO& spell : pawn.spells)
      if (!spell.icon) spell.icon = "spells/" + spell.spellId.String();
  }
  reader.Connect();

  // A pawn that the list leaves out comes last.
  for (std::size_t i = 0; i < playable; ++i)
    if (const PawnSO& pawn = all.pawnAssets[i]; !all.pawns.GetPawnById(pawn.pawnId) && all.pawns.kingPawn != &pawn)
      all.pawns.allPawns.push_back(&pawn);
  all.pawns.RefreshLookup();
}

void ReadResolutionOrder(CatalogueReader& reader, Catalogues& all) {
  if (!reader.Read("resolution_order.json", all.orderFile)) return;
  auto add = [&](std::string_view id) {
    bool isImpact = id.ends_with(" impact");
    all.resolutionOrder.orderedEntries.push_back({FindSpell(all, id.substr(0, id.rfind(" impact"))), isImpact});
  };
  for (const std::string& id : all.orderFile.beforeDuels) add(id);
  all.resolutionOrder.preDuelSeparatorIndex = static_cast<int>(all.orderFile.beforeDuels.size());
  for (const std::string& id : all.orderFile.afterDuels) add(id);
  all.resolutionOrder.ApplyOrderToSpells();
}

}  // namespace

const PawnSO* Catalogues::FindPawnAsset(base::Name pawnId) const {
  for (const PawnSO& pawn : pawnAssets)
    if (pawn.pawnId == pawnId) return &pawn;
  return nullptr;
}

std::unique_ptr<Catalogues> ReadCatalogues(CatalogueReader& reader) {
  auto all = std::make_unique<Catalogues>();
  ReadPawns(reader, *all);
  ReadResolutionOrder(reader, *all);
  return all;
}

Catalogues& Get() {
  static Catalogues& all = []() -> Catalogues& {
    CatalogueReader reader("assets/content");
    Catalogues& read = *ReadCatalogues(reader).release();
    for (const std::string& fault : reader.faults) base::LogError(fault);
    return read;
  }();
  return all;
}

}  // namespace content
