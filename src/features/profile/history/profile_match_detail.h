#pragma once
// The chosen match of the history: its result, both teams, and how it went.

#include "engine/ui/panel.h"
#include "features/profile/history/past_match.h"
#include "features/profile/history/profile_momentum.h"
#include "ui/identity/avatar_border_view.h"

namespace features {

struct ProfileDetailPawnView : Component {
  Ref<Picture> portrait;
  Ref<engine::Panel> ring;
  Ref<Text> nameText, kdText;
  FIELDS(ProfileDetailPawnView, portrait, ring, nameText, kdText)
};

class ProfileMatchDetail : public Component {
 public:
  Ref<Text> detailResultText, detailSubText, detailEloText, detailEloSubText, detailNoDataText;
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
  void SetReplayButtonsBusy(bool isBusy);

 private:
  void FillResult(const net::MatchHistoryEntry& match);
  void FillOpponent(const net::MatchHistoryEntry& match, const OpponentLooks::Worn& worn);
  void FillDetailTeam(Ref<Object> container, const net::MatchHistoryEntry& match, bool mine);
};

}  // namespace features
