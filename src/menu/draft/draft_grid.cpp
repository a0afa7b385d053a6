/*
 * Builds one circle per champion on offer and keeps its marks and button in step with the draft.
 * Build makes the circles, Refresh derives their state from bans, picks and access, and Select and
 * Close then change that state, so they have to follow Refresh. The buttons themselves hold what
 * may be chosen: Choices reads it back from them. UpdateSlotList is apart from this and fills a
 * row of slots from a list of ids.
 */
#include "menu/draft/draft_grid.h"

#include "content/catalogues.h"
#include "engine/ui/layout_group.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "ui/sound/hover_sound.h"

namespace menu {
namespace {

using base::Name, net::NetworkManager;

bool IsHidden(Name pawnId) { return NetworkManager::Instance().champions.IsHidden(pawnId.Text()); }

// The defaults describe a champion open to use; a read-only grid takes them as they are, so no
// locks appear.
struct Access {
  bool isOwned = true, isInRotation = false, isPlayable = true;
};

Access AccessTo(Name pawnId, const DraftSides& draft) {
  const net::Ownership& ownership = NetworkManager::Instance().ownership;
  std::string id = pawnId.String();
  bool isOwned = ownership.IsPawnOwned(id);
  // Rotation is noted just for champions not owned. A hidden champion counts as playable if it is
  // in this draft, in line with Build, which shows it then.
  return {isOwned, !isOwned && ownership.IsPawnInFreeRotation(id),
          ownership.IsPawnPlayable(id) || (IsHidden(pawnId) && draft.InThisDraft(pawnId))};
}

// Where the authored size doesn't hold them all, they get smaller, in as many columns as leave them largest.
void FitAll(engine::Grid& grid, int count) {
  engine::Transform& place = grid.transform();
  // Size times scale is the room in the parent's units. It stays the same after shrinking, so
  // another Build starts from the same room.
  Vec2 room = place.SizeDelta() * place.LocalScale().Flat();
  float largest = 0;
  for (int columns = 1; columns <= count; ++columns) {
    // Rows are rounded up. With cells of 100, spacing 10, a room of 540 by 320 and 15 circles,
    // five columns need 540 by 320 and keep scale 1, while four need 430 by 430 and fall to 0.74.
    Vec2 cells{static_cast<float>(columns), static_cast<float>((count + columns - 1) / columns)};
    Vec2 wanted = (grid.cell + grid.spacing) * cells - grid.spacing;
    float scale = std::min({1.0f, room.x / wanted.x, room.y / wanted.y});
    // On a tie the larger number of columns wins.
    if (scale >= largest) largest = scale, grid.columns = columns;
  }
  // With no circles the loop doesn't run, and the division below would be by zero.
  if (largest <= 0) return;
  // The size grows as the scale shrinks, so the grid still covers the same room.
  place.SetSizeDelta(room / largest);
  place.SetLocalScale(largest);
}

}  // namespace

void DraftGrid::Build(Part parent, Ref<engine::Template> pattern, Ref<Text> nameTemplate, const DraftSides& draft,
                      const std::function<void(Name)>& clicked) {
  if (!parent || !pattern) return;
  parent->ClearChildren();
  _circles.clear();
  for (Champion champion : content::Get().pawns.Champions()) {
    Name id = champion->pawnId;
    // A hidden champion gets a circle just when this draft already contains it.
    if (IsHidden(id) && !draft.InThisDraft(id)) continue;
    DraftCircle& circle = *SpawnNeeded(pattern, parent).Get<DraftCircle>();
    circle.object().Rename("Circle_" + id.String());
    circle.pawnId = id;
    SetSprite(circle.portrait, PortraitOf(champion));
    WhenClicked(circle.button, circle, [clicked, id] { clicked(id); });
    ui::UIHoverSound::Attach(circle.button, [] { return &content::Get().sounds.draftChampionHover; });
    if (Object* name = nameTemplate ? Clone(nameTemplate, circle, "Name") : nullptr) {
      name->SetActive(true);
      SetText(name->Get<Text>(), NameOf(champion));
    }
    _circles.emplace_back(&circle);
  }
  if (auto* grid = parent->Get<engine::Grid>()) FitAll(*grid, static_cast<int>(_circles.size()));
}

// The opponent's picks mark nothing: both may play the same champion.
void DraftGrid::Refresh(const DraftSides& draft, bool isReadOnly) {
  DraftSides::Ids blueBans = draft.Bans(false), redBans = draft.Bans(true), picks = draft.Picks(false);
  for (Ref<DraftCircle> circle : _circles) {
    Name id = circle->pawnId;
    Access access = isReadOnly ? Access{} : AccessTo(id, draft);
    bool isBanned = Has(blueBans, id) || Has(redBans, id);
    // Access counts only outside the ban phase: a champion the player doesn't own can still be
    // banned.
    bool isOut = Has(picks, id) || (!draft.State().IsBanPhase() && !access.isPlayable);
    SetActive(circle->bannedPictoBlue, Has(blueBans, id));
    SetActive(circle->bannedPictoRed, Has(redBans, id));
    SetActive(circle->alreadySelectedBlue, Has(picks, id));
    // This removes the mark of the chosen circle; the caller has to call Select again afterwards.
    SetActive(circle->currentSelected, false);
    SetActive(circle->freeRotation, access.isInRotation);
    // Bans and free rotation take precedence over the lock, so a circle doesn't show it along with
    // either.
    SetActive(circle->lockedChampion, !access.isInRotation && !isBanned && !access.isOwned);
    SetAlpha(circle->portrait, isOut ? AlreadySelectedPortraitAlpha : 1);
    SetInteractable(circle->button, !isBanned && !isOut && !isReadOnly);
  }
}

void DraftGrid::Select(Name pawnId) {
  for (Ref<DraftCircle> circle : _circles) SetActive(circle->currentSelected, circle->pawnId == pawnId);
}

void DraftGrid::Close() {
  for (Ref<DraftCircle> circle : _circles) SetInteractable(circle->button, false);
}

// Follows the last Refresh or Close, so it is empty once the grid is closed.
DraftSides::Ids DraftGrid::Choices() const {
  DraftSides::Ids ids;
  for (Ref<DraftCircle> circle : _circles)
    if (circle->button && circle->button->isInteractable) ids.push_back(circle->pawnId);
  return ids;
}

// Slot i shows ids[i], and ids beyond the number of slots aren't shown. Slots past the end of the
// list stay visible but empty.
void DraftGrid::UpdateSlotList(Part parent, const DraftSides::Ids& ids, const std::function<void(Object&)>& filled) {
  if (!parent) return;
  for (std::size_t i = 0; i < parent->ChildCount(); ++i) {
    Object& slot = *parent->Child(i);
    Object* icon = slot.Find("MaskIconChampion/iconPawn");
    bool isTaken = i < ids.size();
    slot.SetActive(true);
    if (isTaken && icon) {
      // An inactive icon means the slot was empty until now. This must be asked before the icon is
      // switched on below; updating again with the same ids then doesn't call filled a second
      // time.
      if (!icon->IsActiveSelf()) filled(slot);
      SetSprite(icon->Get<Picture>(), PortraitOf(FindChampion(ids[i])));
    }
    SetActive(icon, isTaken);
    SetActive(slot.Find("BannedPicto"), isTaken);
  }
}

}  // namespace menu
