/*
 * Decides which champions a profile lists and counts, and puts their art on cards. IsPlayable is
 * the filter shared by the id list, the team and the champion count; skins are counted without it.
 * Nothing is stored here: each call reads the catalogue, and the hidden champions from the network
 * manager, as they are at that moment.
 */
#include "features/profile/profile_champions.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "content/tower_defence/td_pawns.h"
#include "core/rules/cosmetic_defaults.h"
#include "features/parts.h"
#include "features/profile/profile_screen_so.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "ui/widgets/profile_card_splash_frame.h"

namespace features {
namespace {

bool HasInAnyCase(const std::vector<std::string>& ids, std::string_view id) {
  return std::ranges::any_of(ids, [id](const std::string& one) { return base::EqualAnyCase(one, id); });
}

// These comparisons depend on case, unlike HasInAnyCase.
bool IsPlayable(const content::PawnSO& champion) {
  std::string_view id = champion.pawnId.Text();
  bool isCreature = id.starts_with(content::TdPawnPrefix) || id == "kyria_cat" || id == "kyria_dog";
  return !champion.isKing && champion.showInCollection && !id.empty() && !isCreature && !ProfileChampions::IsHidden(id);
}

bool HasSkin(const content::PawnSO* pawn, const std::string& skinId) {
  return pawn && std::ranges::count(pawn->skinAssets, base::Name(skinId), &content::SkinSO::skinId);
}

}  // namespace

const content::PawnSO* ProfileChampions::Find(std::string_view id) { return content::Get().pawns.GetPawnById(id); }

bool ProfileChampions::IsHidden(std::string_view id) { return net::NetworkManager::Instance().champions.IsHidden(id); }

// Keeps the order of the catalogue. Of ids that differ only in case the first one stays, so
// CountChampions cannot count a champion twice.
std::vector<std::string> ProfileChampions::PlayableChampionIds() {
  std::vector<std::string> ids;
  for (const Champion* champion : content::Get().pawns.allPawns)
    if (champion && IsPlayable(*champion) && !HasInAnyCase(ids, champion->pawnId.Text()))
      ids.push_back(champion->pawnId.String());
  return ids;
}

// Keeps the order of the names. Unknown or unplayable ones and repeats are skipped without taking
// up a place, so a later name can still fill the team.
std::vector<const content::PawnSO*> ProfileChampions::PlayableFromNames(const std::vector<std::string>& names) {
  std::vector<const Champion*> team;
  for (const std::string& name : names) {
    const Champion* champion = content::Get().pawns.GetPawnByName(name);
    if (champion && IsPlayable(*champion) && team.size() < TeamSize && !std::ranges::count(team, champion))
      team.push_back(champion);
  }
  return team;
}

// Goes through the playable ids rather than the unlocked ones, so repeated, unknown or hidden
// entries in the unlocked list do not raise the count.
int ProfileChampions::CountChampions(const std::vector<std::string>& unlocked) {
  auto isUnlocked = [&unlocked](const std::string& id) { return HasInAnyCase(unlocked, id); };
  return static_cast<int>(std::ranges::count_if(PlayableChampionIds(), isUnlocked));
}

// An item counts if some pawn has it as a skin. The king is asked separately from the list, and an
// item that both have still counts once.
int ProfileChampions::CountSkins(const std::vector<std::string>& items) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  return static_cast<int>(std::ranges::count_if(items, [&pawns](const std::string& id) {
    auto hasIt = [&id](const Champion* pawn) { return HasSkin(pawn, id); };
    return !core::CosmeticDefaults::IsDefaultSkin(id) &&
           (hasIt(pawns.kingPawn) || std::ranges::any_of(pawns.allPawns, hasIt));
  }));
}

std::string ProfileChampions::NameOf(const std::string& id) { return Find(id) ? Find(id)->LocalizedName() : id; }

Ref<Sprite> ProfileChampions::Portrait(const Champion& champion) {
  return content::Load(champion.GetPortrait(core::EvolutionLevel::Bronze));
}

void ProfileChampions::ShowSplash(Ref<Picture> picture, const std::string& id, float zoomFactor) {
  const Champion* champion = Find(id);
  Ref<Sprite> art = champion && champion->DefaultSkin() ? content::Load(champion->DefaultSkin()->splashArt) : nullptr;
  // Without a default skin or its splash art the portrait steps in; an unknown id leaves no art at
  // all.
  if (!art && champion) art = Portrait(*champion);
  ShowSprite(picture, art);

  Ref<ProfileScreenSO> screen = ProfileScreenSO::Load();
  // The sprite is already set by now, so without the screen asset the picture still shows, only
  // unframed.
  if (!picture || !screen) return;
  ProfileScreenSO::CardFraming framing = screen->FramingFor(id);
  // Pictures may be filled again for another champion, so an existing frame is used again instead
  // of adding a second.
  auto& frame = picture->object().GetOrAdd<ui::ProfileCardSplashFrame>();
  frame.target = screen->cardHeadTarget;
  // The last argument is width over height: art of 1200 by 800 gives 1.5. Missing art or art
  // without height counts as square, which avoids dividing by zero.
  frame.Set(framing.headFocus, framing.zoom * zoomFactor, art && art->size.y > 0 ? art->size.x / art->size.y : 1);
}

}  // namespace features
