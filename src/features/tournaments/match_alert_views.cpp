/*
 * Shows that a tournament match is ready, in two views that each have a large and a small form,
 * chosen by the alert. Show writes the texts anew at each call, so it can be repeated as the
 * countdown runs, and Hide puts both forms away. Clicks only raise OnGo or OnLater, and the
 * listeners decide what happens. The richer view also makes its tab glow in every frame, at a pace
 * that the last alert set.
 */
#include "features/tournaments/match_alert_views.h"

#include <numbers>

#include "engine/objects/scenes.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/tournament/tournament_client.h"
#include "menu/lobby/surroundings.h"
#include "ui/loc/loc.h"
#include "ui/notice/free_room.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/rig/play_then_loop.h"
#include "ui/widgets/tournament_ui.h"

namespace features {

using base::Upper, match::TournamentClient, ui::Loc;

void TournamentMatchPopupView::Created() {
  for (Ref<Button> go : {goButton, tabGoButton}) WhenClicked(go, *this, [this] { OnGo.Raise(); });
  WhenClicked(laterButton, *this, [this] { OnLater.Raise(); });
}

void TournamentMatchPopupView::Show(const MatchAlert& alert) {
  // Read before the popup is switched on, as afterwards it would always be active. Repeated calls
  // with the popup open thus don't start the intro again.
  bool appears = alert.isLarge && !IsActive(popupRoot);
  SetActive(popupRoot, alert.isLarge);
  SetActive(tabRoot, !alert.isLarge);
  if (appears) PlayIntro();
  // Only the timer of the form in use is updated; the other is written when its form is next
  // shown.
  Ref<Text> timer = alert.isLarge ? timerText : tabTimer;
  SetText(timer, alert.countdown);
  SetColor(timer, alert.IsUrgent() ? urgentColor : timerColor);
  alert.isLarge ? FillPopup(alert) : FillTab(alert);
}

void TournamentMatchPopupView::Hide() {
  SetActive(popupRoot, false);
  SetActive(tabRoot, false);
}

void TournamentMatchPopupView::PlayIntro() {
  ui::OnScreenKeyboard::Close();
  ui::PlayThenLoop(wings, wingsStart, wingsIdle);
  ui::PlayThenLoop(ring, ringStart, ringIdle);
}

void TournamentMatchPopupView::FillTab(const MatchAlert& alert) {
  SetText(tabTitle, Loc::TOr("tournament.tab.title", "Match de tournoi prêt"));
  SetText(tabSub, Loc::TOr("tournament.tab.sub", "Forfait dans"));
  SetText(tabGoLabel, Upper(Loc::TOr("tournament.notif.go", "Y aller")));
  // Kept for Frame, which has no alert at hand when it picks the glow's colour and pace.
  _tabUrgent = alert.IsUrgent();
  ui::FreeRoom::call = tabRect;
  // Moves the tab down by the room the banner takes: if that is 40, the offset is (0, -40). Beside
  // a result the offset isn't used; in a match it is added to the tab's place there.
  Vec2 belowBanner{0, -ui::FreeRoom::TakenBy(ui::FreeRoom::banner.Get(), *tabRoot)};
  SetPosition(tabRect, alert.isBesideResult ? besideResult : match::InMatch() ? inMatch + belowBanner : belowBanner);
}

void TournamentMatchPopupView::FillPopup(const MatchAlert& alert) {
  const net::TournamentLobbyInfo& lobby = alert.lobby;
  std::string me = TournamentClient::LocalUserId(), stage = match::StageLabel(lobby);
  // A game number of 0 counts as the first game too. From the second on, the title names the game
  // and the score takes the place of "VS".
  bool isFirstGame = lobby.match.gameNumber <= 1;
  SetText(kickerText, Loc::TOr("tournament.popup.kicker", "TOURNOI · {0}", Upper(match::DisplayName(lobby))));
  SetText(titleText, isFirstGame ? Loc::TOr("tournament.popup.title", "TON MATCH EST PRÊT")
                                 : Loc::TOr("tournament.popup.title_game", "GAME {0} PRÊTE", lobby.match.gameNumber));
  SetText(stageText,
          lobby.match.bo < 2 ? stage : Loc::TOr("tournament.popup.stage_bo", "{0} · BO{1}", stage, lobby.match.bo));
  SetText(myName, match::Me(lobby, me).pseudo);
  SetText(oppName, alert.opponent);
  SetText(myRole, Loc::TOr("tournament.popup.you", "Toi"));
  SetText(oppRole, Loc::TOr("tournament.popup.opponent", "Adversaire"));
  SetText(versusText, isFirstGame
                          ? Loc::TOr("tournament.popup.vs", "VS")
                          : base::Format("{0} - {1}", match::MyScore(lobby, me), match::OpponentScore(lobby, me)));
  SetText(forfeitText,
          Loc::TOr("tournament.popup.forfeit", "Rejoins le match avant la fin, sinon tu perds la game par forfait."));
  // The casts keep the fraction that a division of whole numbers would lose: 30000 of 120000 ms
  // fills a quarter of the bar. Time that has run out stays at 0.
  SetFill(forfeitBar, base::Clamp01(static_cast<float>(alert.leftMs) / static_cast<float>(alert.totalMs)));
  FillNotice();
  SetText(laterLabel, Loc::TOr("tournament.notif.later", "Plus tard"));
  SetText(goLabel, Upper(Loc::TOr("tournament.go_to_match", "Aller au match")));
}

void TournamentMatchPopupView::FillNotice() {
  // The hook may be unset, so it is tested before it is called.
  bool isEditing = menu::LobbySurroundings::isEditorOpen && menu::LobbySurroundings::isEditorOpen();
  // An open editor is enough for the notice; a match counts only if he isn't merely watching it
  // live.
  SetActive(noticeRoot, isEditing || (match::InMatch() && !match::GameManager::Instance().IsLiveSpectator()));
  SetText(noticeText, isEditing ? Loc::T("matchmaking.found.notice_editor") : Loc::T("tournament.popup.notice_puzzle"));
}

void TournamentMatchPopupView::Frame() {
  if (!IsActive(tabRoot)) return;
  // One swing takes 0.7 s when urgent and 2.4 s otherwise. The angle is worked out in double, so
  // the motion stays smooth as the clock grows.
  auto swing = static_cast<float>(std::sin(2 * std::numbers::pi * engine::Time().realTime / (_tabUrgent ? 0.7 : 2.4)));
  Color color = _tabUrgent ? urgentGlowColor : glowColor;
  // The swing from -1 to 1 becomes a factor from 0.35 to 1, so the glow never goes out and peaks
  // at the colour's own alpha.
  SetColor(tabGlow, color.WithAlpha(color.a * ((0.5f * swing + 0.5f) * 0.65f + 0.35f)));
}

// --- the plain one ---

void PlainMatchAlertView::Created() {
  for (Ref<Button> go : {bannerGo, pillGo}) WhenClicked(go, *this, [this] { OnGo.Raise(); });
  WhenClicked(bannerLater, *this, [this] { OnLater.Raise(); });
}

void PlainMatchAlertView::Show(const MatchAlert& alert) {
  std::string name = match::DisplayName(alert.lobby);
  int game = alert.lobby.match.gameNumber;
  SetActive(banner, alert.isLarge);
  SetActive(pill, !alert.isLarge);
  // Banner and pill are both filled whichever is shown, so neither holds an old countdown when the
  // size changes.
  SetText(bannerTitle, game <= 1 ? Loc::TOr("tournament.notif.title", "{0} : ton match est prêt", name)
                                 : Loc::TOr("tournament.notif.title_game", "{0} : game {1} prête", name, game));
  SetText(bannerText,
          Loc::TOr("tournament.notif.text", "{0} contre {1}. Rejoins avant {2}, sinon tu perds la game par forfait.",
                   match::StageLabel(alert.lobby), alert.opponent, alert.countdown));
  SetText(pillText, Loc::TOr("tournament.notif.pill", "Match de tournoi prêt · {0}", alert.countdown));
  // Urgency shows on the pill alone; the banner keeps its colours.
  SetColor(pillText, alert.IsUrgent() ? ui::TournamentUi::GoldLit : ui::TournamentUi::TextColor);
}

void PlainMatchAlertView::Hide() {
  SetActive(banner, false);
  SetActive(pill, false);
}

}  // namespace features
