#include "menu/lobby/lobby_model.h"

#include "menu/lobby/identities.h"
#include "ui/loc/loc.h"

namespace menu {

using net::LobbyPlayerInfo, ui::Loc;

bool MatchSettings::PlaysLike(const MatchSettings& other) const {
  return noTurnLimit == other.noTurnLimit && (noTurnLimit || turnDurationSeconds == other.turnDurationSeconds) &&
         noBans == other.noBans && botDifficulty == other.botDifficulty;
}

void LobbyModel::Adopt(const std::optional<net::LobbyState>& state) {
  lobby = state;
  MatchSettings told = Selected();
  chosen.gameMode = told.gameMode;
  chosen.turnDurationSeconds = told.turnDurationSeconds;
  chosen.noTurnLimit = told.noTurnLimit;
}

MatchSettings LobbyModel::Selected() const {
  if (!lobby) return chosen;
  return {lobby->gameMode, lobby->turnDurationSeconds < 1 ? MatchSettings::UsualSeconds : lobby->turnDurationSeconds,
          lobby->noTurnLimit, lobby->noBans, lobby->botDifficulty};
}

bool LobbyModel::IsHost() const { return lobby && lobby->hostUserId == OwnUserId(); }

int LobbyModel::MaxPlayers() const { return lobby ? lobby->maxPlayers : chosen.gameMode == "TDMultiplayer" ? 4 : 2; }

bool LobbyModel::AllInvitedPresent() const { return std::ranges::all_of(Guests(), &LobbyPlayerInfo::present); }

const LobbyPlayerInfo* LobbyModel::Host() const {
  if (!lobby) return nullptr;
  auto host = std::ranges::find(lobby->players, lobby->hostUserId, &LobbyPlayerInfo::userId);
  return host == lobby->players.end() ? nullptr : &*host;
}

std::vector<LobbyPlayerInfo> LobbyModel::Guests() const {
  std::vector<LobbyPlayerInfo> guests;
  for (const LobbyPlayerInfo& player : net::OrEmpty(lobby).players)
    if (player.userId != lobby->hostUserId) guests.push_back(player);
  return guests;
}

void LobbyMatchSettingsView::Created() {
  auto offer = [this](Ref<Button> button, std::function<void(MatchSettings&)> change) {
    WhenClicked(button, *this, [this, change] { Wish(change); });
  };
  for (std::size_t i = 0; i < durations.size(); ++i) {
    offer(durations[i].button, [i](MatchSettings& wish) {
      wish.turnDurationSeconds = Durations[i].seconds;
      wish.noTurnLimit = Durations[i].noLimit;
    });
    offer(difficulties[i].button, [i](MatchSettings& wish) { wish.botDifficulty = DifficultyBySlot[i]; });
  }
  offer(banToggle, [](MatchSettings& wish) { wish.noBans = !wish.noBans; });
}

void LobbyMatchSettingsView::Wish(const std::function<void(MatchSettings&)>& change) {
  MatchSettings wish = _shown;
  change(wish);
  Wished.Raise(wish);
}

void LobbyMatchSettingsView::Paint(const MatchSettings& settings, bool canEdit, bool hasBot) {
  _shown = settings;
  SetAlpha(group, canEdit ? 1 : 0.85f);
  SetColor(border, canEdit ? editableBorder : readOnlyBorder);
  for (Ref<Graphic> icon : {clockIcon, difficultyIcon}) SetColor(icon, canEdit ? editableClock : readOnlyStateText);
  SetActive(lockMark, !canEdit);
  SetText(lockLabel, Loc::TOr("lobby.settings.host_only", "Réglé par l'hôte"));
  SetActive(difficultyRow, hasBot);
  transform().SetSize({transform().Size().x, hasBot ? heights.y : heights.x});

  const std::string lengths[] = {Loc::TOr("lobby.settings.duration_45", "45 s"),
                                 Loc::TOr("lobby.settings.duration_90", "1:30"), "∞"};
  const std::string bots[] = {Loc::TOr("lobby.settings.bot_easy", "Facile"),
                              Loc::TOr("lobby.settings.bot_normal", "Normal"),
                              Loc::TOr("lobby.settings.bot_hard", "Difficile")};
  std::size_t length = settings.noTurnLimit ? 2 : settings.turnDurationSeconds == 90 ? 1 : 0;
  for (std::size_t i = 0; i < durations.size(); ++i) {
    PaintOption(durations[i], lengths[i], i == length, canEdit);
    SetAlpha(durations[i].label, canEdit || i == length ? 1 : 0.45f);
    PaintOption(difficulties[i], bots[i], settings.botDifficulty == DifficultyBySlot[i], canEdit);
  }
  PaintBans(settings.noBans, canEdit);
}

void LobbyMatchSettingsView::PaintOption(const Option& option, std::string_view text, bool isSelected, bool canEdit) {
  SetColor(option.fill, (canEdit ? activeFill : readOnlyFill).WithAlpha(isSelected ? 1 : 0));
  SetText(option.label, text);
  SetColor(option.label, !isSelected ? idleText : canEdit ? activeText : readOnlyText);
  SetInteractable(option.button, canEdit);
}

void LobbyMatchSettingsView::PaintBans(bool noBans, bool canEdit) {
  SetText(banLabel, Loc::TOr("lobby.settings.ban_phase", "Phase de ban"));
  SetText(banState, noBans ? Loc::TOr("lobby.settings.no", "Non") : Loc::TOr("lobby.settings.yes", "Oui"));
  SetColor(banState, !canEdit ? readOnlyStateText : noBans ? offStateText : onStateText);
  SetColor(banIcon, noBans ? banIconOff : banIconOn);
  SetColor(toggleTrack, noBans ? offTrack : canEdit ? activeFill : readOnlyFill);
  SetColor(toggleKnob, !canEdit ? readOnlyKnob : noBans ? offKnob : activeText);
  if (toggleKnob) SetPosition(toggleKnob, {noBans ? knobX.x : knobX.y, toggleKnob->transform().AnchoredPosition().y});
  SetInteractable(banToggle, canEdit);
}

}  // namespace menu
