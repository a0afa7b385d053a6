/*
 * Draws the match settings and turns clicks into wishes. Paint keeps a copy of what it was given
 * in _shown; a click copies that, changes one choice and raises Wished with the full settings. A
 * click repaints nothing here, so the new choice shows only when Paint is called again.
 */
#include "menu/lobby/lobby_match_settings_view.h"

#include "ui/loc/loc.h"

namespace menu {

using ui::Loc;

void LobbyMatchSettingsView::Created() {
  auto offer = [this](Ref<Button> button, std::function<void(MatchSettings&)> change) {
    WhenClicked(button, *this, [this, change] { Wish(change); });
  };
  // Both rows hold three options, so one index serves them. Slot 0 of the second row wishes for
  // EasyBot, whose value is 1, not 0.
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
  // Works on a copy, so _shown stays what was last painted even if nobody grants the wish.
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
  // The width is kept; the height is 124 with the bot's row and 86 without it, unless heights is
  // set otherwise.
  transform().SetSize({transform().Size().x, hasBot ? heights.y : heights.x});

  const std::string lengths[] = {Loc::TOr("lobby.settings.duration_45", "45 s"),
                                 Loc::TOr("lobby.settings.duration_90", "1:30"), "∞"};
  const std::string bots[] = {Loc::TOr("lobby.settings.bot_easy", "Facile"),
                              Loc::TOr("lobby.settings.bot_normal", "Normal"),
                              Loc::TOr("lobby.settings.bot_hard", "Difficile")};
  // No limit wins over the seconds, and a length other than 90 falls to the first option: {45,
  // true} gives 2, {90, false} gives 1, {60, false} gives 0.
  std::size_t length = settings.noTurnLimit ? 2 : settings.turnDurationSeconds == 90 ? 1 : 0;
  for (std::size_t i = 0; i < durations.size(); ++i) {
    PaintOption(durations[i], lengths[i], i == length, canEdit);
    SetAlpha(durations[i].label, canEdit || i == length ? 1 : 0.45f);
    PaintOption(difficulties[i], bots[i], settings.botDifficulty == DifficultyBySlot[i], canEdit);
  }
  PaintBans(settings.noBans, canEdit);
}

void LobbyMatchSettingsView::PaintOption(const Option& option, std::string_view text, bool isSelected, bool canEdit) {
  // An option that isn't selected keeps its fill, but wholly transparent.
  SetColor(option.fill, (canEdit ? activeFill : readOnlyFill).WithAlpha(isSelected ? 1 : 0));
  SetText(option.label, text);
  SetColor(option.label, !isSelected ? idleText : canEdit ? activeText : readOnlyText);
  SetInteractable(option.button, canEdit);
}

// The flag is the reverse of what is shown: noBans true reads "Non" and puts the knob at knobX.x.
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
