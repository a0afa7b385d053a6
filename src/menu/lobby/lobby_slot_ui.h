/*
 * Shows one place on the lobby page as occupied, local, practice bot, pending invitation or empty.
 * Whoever owns the slot calls one of the setters for these, and each rebuilds the whole look, so
 * they may follow one another in any order. SetRecord is the exception: it only writes over the
 * rating and has to come after the look it belongs to.
 */
#pragma once
// "lobby/slot": one player's place on the lobby page, in one of its five looks.

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/lobby/lobby_plate_hover.h"
#include "menu/lobby/pending_lobby_invites.h"
#include "ui/identity/plate_composite.h"

namespace content {
struct ScenicItem;
}

namespace menu {

// Laid over a slot while an invitation is unanswered. The tint's low alpha, 0.42, lets the king
// show through like a ghost.
struct LobbyPendingInviteView : Component {
  Ref<Text> statusText, cancelLabel;
  Ref<Button> cancelButton;
  Color ghostKingTint{0.72f, 0.75f, 0.85f, 0.42f};
  FIELDS(LobbyPendingInviteView, statusText, cancelButton, cancelLabel, ghostKingTint)
};

class LobbySlotUI : public Component {
 public:
  static constexpr float AmbientMin = 5, AmbientMax = 10;  // seconds between special animations

  Ref<Graphic> backgroundFrame, topPartImage;
  Ref<Object> topPart, boatParent, ridozParent, readyIndicator, showcaseHost, plateHost, iconRank;
  Ref<Text> userName, rankNumber;
  Ref<Picture> imageRoi;
  Ref<ui::AvatarView> avatarBadge;
  Ref<Button> buttonRemove, buttonChangeRoi, buttonChangeRidoz, buttonChangeBoat, invitePlayerButton;
  Ref<ui::PlateComposite> identityBlock;
  Ref<LobbyPlateHover> plateHover;
  Ref<LobbyPendingInviteView> pendingInvite;
  Color localPlayerColor{0.3f, 0.5f, 1, 1}, otherPlayerColor{1, 0.3f, 0.3f, 1}, emptyColor;
  // Must name a skin of the king's pawn; otherwise the bot keeps the portrait last shown in this
  // slot.
  std::string practiceBotKingSkinId = "roiFantome";
  FIELDS(LobbySlotUI, backgroundFrame, topPart, topPartImage, userName, imageRoi, avatarBadge, buttonRemove,
         buttonChangeRoi, buttonChangeRidoz, buttonChangeBoat, boatParent, ridozParent, readyIndicator,
         invitePlayerButton, showcaseHost, plateHost, identityBlock, plateHover, pendingInvite, rankNumber, iconRank,
         localPlayerColor, otherPlayerColor, emptyColor, practiceBotKingSkinId)

  void SetOccupied(const net::LobbyPlayerInfo& player, bool mayBeRemoved);
  void SetLocalPlayer();
  void SetPracticeBot();
  void SetPendingInvite(const PendingLobbyInvites::Entry& entry, const std::string& hostKingSkinId);
  void SetEmpty(bool mayInvite);
  void SetRecord(int wins, int losses);  // in the place of the rating

  void Created() override;

 private:
  // What a look switches on. The defaults describe a bare player, so each setter names only what
  // differs.
  struct Parts {
    bool player = true, changes = false, remove = false, companions = false, ready = false, invite = false;
  };
  void Arrange(const Parts& parts, Color color);
  void ShowPlain(std::string_view name, const std::string& avatarId, const std::string& borderId);
  void ShowRank(std::optional<int> rating);
  void ShowShowcase(const std::string& userId);
  void ShowPlate(const std::string& userId, ui::PlayerLook look, int rating);
  void LoadCosmetics(const net::LobbyPlayerInfo& player);
  void LoadKingPortrait(const std::string& skinId);
  // Returns the skeleton only when it was given a new asset, and null in all other cases, so
  // callers can hang one-time work on the result.
  engine::SkeletonGraphic* LoadSkeleton(Ref<Object> holder, const content::ScenicItem* item);

  Ref<match::ShowcasePresenter> _showcase;
  // The look last drawn on the plate; empty forces the next one to be drawn.
  std::string _plateKey;
  // Authored scale of each skeleton by its tracked id, taken before the first item's own scale is
  // applied.
  std::map<std::uint64_t, base::Vec3> _menuBaseScale;
};

}  // namespace menu
