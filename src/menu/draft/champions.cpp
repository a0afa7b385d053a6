#include "menu/draft/champions.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "ui/loc/loc.h"

namespace menu {

Champion FindChampion(base::Name pawnId) { return pawnId ? content::Get().pawns.GetPawnById(pawnId) : nullptr; }

std::string NameOf(Champion champion) {
  if (!champion) return "";
  return champion->displayName.empty() ? champion->pawnId.String() : champion->LocalizedName();
}

std::string ClassOf(Champion champion) {
  std::string_view name = base::NameOf(champion->pawnClass);
  return ui::Loc::TOr("pawnclass." + base::Lower(name), name);
}

Ref<Sprite> PortraitOf(Champion champion) {
  return champion ? content::Load(champion->GetPortrait(core::EvolutionLevel::Bronze)) : nullptr;
}

}  // namespace menu
