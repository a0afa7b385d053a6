/*
 * Declares the parts of the match history: a card for one pawn, the panel of the chosen match,
 * which copies that card for both teams, and the row of the list. The panel is driven by
 * ShowDetail, which calls the private fill methods in turn. A row is filled once by Fill, after
 * which Write alone can renew its result and mode texts.
 */
#pragma once
// A match of the history: in the list, and the chosen one beside it.

#include "engine/ui/panel.h"
#include "features/profile/history/past_match.h"
#include "features/profile/history/profile_momentum.h"
#include "ui/identity/avatar_view.h"

namespace features {

// Copied once per team member; the copy's portrait, ring, name and kill count are then set from
// the match.
struct ProfileDetailPawnView : Component {
  Ref<Picture> portrait;
  Ref<engine::Panel> ring;
  Ref<Text> nameText, kdText;
  FIELDS(ProfileDetailPawnView, portrait, ring, nameText, kdText)
};

// Its result, both teams, and how it went.
class ProfileMatchDetail : public Component {
 public:
  Ref<Text> detailResultText, detailSubText, detailEloText, detailEloSubText, detailNoDataText;
  // Both are emptied on each fill, so nothing permanent may be placed in them.
  Ref<Object> detailMineContainer, detailTheirsContainer;
  Ref<ProfileDetailPawnView> detailPawnTemplate;
  Ref<ui::AvatarView> detailOpponentAvatar;
  Ref<Text> detailOpponentName, detailReplayText;
  Ref<Button> detailOpponentButton, detailReportButton, detailReplayButton;
  Ref<ProfileMomentum> detailMomentumRoot;
  FIELDS(ProfileMatchDetail, detailResultText, detailSubText, detailEloText, detailEloSubText, detailNoDataText,
         detailMineContainer, detailTheirsContainer, detailPawnTemplate, detailOpponentAvatar, detailOpponentName,
         detailReplayText, detailOpponentButton, detailReportButton, detailReplayButton, detailMomentumRoot)

  void ShowDetail(const net::MatchHistoryEntry& match, const OpponentLooks& opponents);
  // Locks or frees the report and replay buttons together and changes the replay caption.
  // ShowDetail resets it to false.
  void SetReplayButtonsBusy(bool isBusy);

 private:
  void FillResult(const net::MatchHistoryEntry& match);
  void FillOpponent(const net::MatchHistoryEntry& match, const OpponentLooks::Worn& worn);
  void FillDetailTeam(Ref<Object> container, const net::MatchHistoryEntry& match, bool mine);
};

// One match in the list.
struct ProfileMatchRowView : Component {
  Ref<Button> button;
  Ref<Graphic> background, stripe;
  // Fill only adds icons to the two pawn containers, so they should be empty when it is called.
  Ref<Object> selectedFrame, myPawns, theirPawns;
  Ref<Text> resultText, modeText, scoreText, eloText;
  FIELDS(ProfileMatchRowView, button, background, stripe, selectedFrame, myPawns, theirPawns, resultText, modeText,
         scoreText, eloText)

  void Fill(const net::MatchHistoryEntry& match, Part pawnIconTemplate);
  void Write(const net::MatchHistoryEntry& match);  // what depends on the language
};

}  // namespace features
