/*
 * Lists the usable voices in display order and finds them by id or champion. All sorts once, on
 * its first call, and keeps pointers into the catalogue from then on, so the voices must have been
 * read before. Get and ForPawn both work from that list.
 */
#include "content/cosmetics/champion_voice_catalog.h"

#include "base/text.h"
#include "content/catalogues.h"

namespace content {

ChampionVoiceCatalog::Voices ChampionVoiceCatalog::InDisplayOrder(const std::deque<ChampionVoiceSO>& voices) {
  Voices listed;
  for (const ChampionVoiceSO& voice : voices)
    if (voice.pawnId && !voice.kind.empty()) listed.push_back(&voice);
  // Stable, so voices equal in all three respects keep their order in the deque. Get searches from
  // the end and thus takes the last of them.
  std::ranges::stable_sort(listed, [](const ChampionVoiceSO* a, const ChampionVoiceSO* b) {
    if (int order = base::CompareAlphabetically(a->pawnId.Text(), b->pawnId.Text())) return order < 0;
    if (a->rarity != b->rarity) return a->rarity > b->rarity;
    return base::CompareAlphabetically(a->kind, b->kind) < 0;
  });
  return listed;
}

const ChampionVoiceCatalog::Voices& ChampionVoiceCatalog::All() {
  static const Voices all = InDisplayOrder(content::Get().voices);
  return all;
}

const ChampionVoiceSO* ChampionVoiceCatalog::Get(std::string_view id) {
  if (!IsVoiceId(id)) return nullptr;
  auto found = std::ranges::find(All().rbegin(), All().rend(), id, &ChampionVoiceSO::Id);  // the later one counts
  return found == All().rend() ? nullptr : *found;
}

ChampionVoiceCatalog::Voices ChampionVoiceCatalog::ForPawn(base::Name pawnId) {
  Voices own = All();
  std::erase_if(own, [pawnId](const ChampionVoiceSO* voice) { return voice->pawnId != pawnId; });
  return own;
}

std::string ChampionVoiceCatalog::NameOf(const ChampionVoiceSO* voice) {
  return voice ? Localized("voice." + voice->pawnId.String() + "." + voice->kind + ".name", voice->frenchName) : "";
}

}  // namespace content
