/*
 * Declares the row, the small views inside it and the hover light. A caller fills a HistoryRow
 * through Show with an entry and a Setting; the row passes stamps, targets and duellists on to the
 * view components it refers to. HistoryRowFx works apart from that content, driven by the pointer
 * and by frames.
 */
#pragma once
// One line of the history. Each category has a template with those of these parts that it needs.

#include "engine/graphics/graphic.h"
#include "engine/text/text.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "engine/ui/pointer_event.h"
#include "match/hud/resolution/history_outcome.h"

namespace match {

// Takes its frame and text colour straight from the stamp, and a darkened one for the fill.
struct HistoryStampView : Component {
  Ref<engine::Panel> stampFrame, stampFill;
  Ref<engine::Picture> stampIcon;
  Ref<engine::Text> stampText;
  FIELDS(HistoryStampView, stampFrame, stampFill, stampIcon, stampText)

  void Show(const HistoryStamp& stamp);
};

struct HistoryTargetView : Component {
  Ref<Object> portrait, status;
  Ref<engine::Panel> ring;
  FIELDS(HistoryTargetView, portrait, ring, status)

  void Show(const HistoryOutcome::Target& target);
};

// One side of a duel. It is given the rival too, since the crown depends on whether that one died.
struct HistoryDuellistView : Component {
  struct Duellist {
    content::SpriteId portrait;
    // A view, not a copy: the text behind it must outlive the call to Show.
    std::string_view name;
    int score = 0;
    bool died = false;
  };
  Ref<Object> portrait, deathIcon, crown;
  Ref<engine::Panel> ring, scoreBorder;
  Ref<engine::Text> score, championName;
  FIELDS(HistoryDuellistView, portrait, ring, scoreBorder, score, championName, deathIcon, crown)

  void Show(const Duellist& duellist, const Duellist& rival, Color side);
};

class HistoryRow : public Component {
 public:
  struct Setting {
    // Held by reference, so the look must outlive the Setting.
    const HistoryLook& look;
    Name viewerId;
    int boardHeight = 0;
    Color phaseColor;
  };

  Ref<engine::Graphic> teamTint, edge, moveArrow;
  Ref<engine::Panel> pawnRing;
  Ref<Object> pawnIcon, spellIcon, actionIcon, effectIcon, tile, levelUpArrow, starRow, outcome, overflowButton;
  Ref<engine::Text> nameText, destinationText, levelText, amountText, reasonText;
  std::vector<Ref<engine::Graphic>> stars;
  // ShowAffectedPawns counts on three places here; with fewer, some targets would be neither shown
  // nor counted in the overflow.
  std::vector<Ref<HistoryTargetView>> affectedPawns;
  Ref<HistoryStampView> stamp;
  Ref<HistoryDuellistView> blue, red;
  static std::span<const base::Field> DescribedFields();

  void Show(const HistoryDisplayEntry& entry, const Setting& setting);

 private:
  void ApplyTeam(Color entryColor, const HistoryLook& look);
  void ShowTile(Position position, int boardHeight);
  void ShowEvolution(const HistoryDisplayEntry& entry, const Setting& setting);
  void ShowLevel(bool isGold);
  void ShowSpell(const HistoryDisplayEntry& entry, const HistoryOutcome& result);
  void ShowDuel(const HistoryDisplayEntry& entry, const Setting& setting);
  void ShowOutcome(const HistoryOutcome& result);
  void ShowAffectedPawns(const HistoryOutcome& result);
};

// Lights a row of the history while the pointer is over it; a shine runs across when the pointer comes.
class HistoryRowFx : public Component, public engine::HoverHandler {
 public:
  Ref<engine::Graphic> hover, shine;
  float hoverAlpha = 0.7f, shineAlpha = 0.45f;
  // In shares of the full light per second.
  float fadeSpeed = 8;  // all of it is real time
  float sweepSeconds = 0.55f;
  FIELDS(HistoryRowFx, hover, shine, hoverAlpha, fadeSpeed, sweepSeconds, shineAlpha)

  void Enabled() override { Apply(); }
  void Disabled() override;
  void Frame() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override { _target = 0; }

 private:
  // Lies outside the 0 to 1 of a running sweep, so it cannot be mistaken for a sweep's start.
  static constexpr float noSweep = -1;
  void Apply();

  // The light moves from _current towards _target, both from 0 to 1; _sweepT is the progress of
  // the shine.
  float _target = 0, _current = 0, _sweepT = noSweep;
};

}  // namespace match
