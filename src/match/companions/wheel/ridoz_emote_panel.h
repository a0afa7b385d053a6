#pragma once
// The wheel from which a player picks an emote: by a second press, or by letting go of the one that opened it. Whoever
// opens it places it, and hands it the presses.

#include "match/companions/wheel/emote_wheel_view.h"
#include "match/companions/wheel/plain_emote_wheel.h"
#include "ui/escape/escape_router.h"

namespace match {

class RidozEmotePanel : public Component, public PlainWheelLook, public ui::Closable {
 public:
  static constexpr bool needsRectangle = true;
  using Callback = std::function<void(const content::EmoteSO&)>;

  Ref<engine::Group> canvasGroup;
  Ref<Object> wheelEmote;  // the plain wheel, until the crown takes its place
  std::string crownPrefabPath = "UI/EmoteWheelCrown";
  float openDuration = 0.3f, closeDuration = 0.2f;  // seconds of game time
  static std::span<const base::Field> DescribedFields();

  void SetColor(content::RidozColor color) { _color = color; }  // of the next opening
  void Show(EmoteList emotes, Callback callback);
  void HandleClick();  // chooses what is under the pointer, if anything, and closes
  void Hide();
  bool IsOpen() const { return _isOpen; }  // until it has closed

  bool CanCloseOnEscape() const override { return _isOpen; }
  void CloseOnEscape() override { Hide(); }

  void Created() override;
  void Frame() override;
  void Late() override;

 private:
  void InstallCrown();
  void TrackPointer();
  bool IsSecondHalf() const;
  void SetHovered(int index);
  const content::EmoteSO* HoveredEmote() const;
  Sequence Open();
  Sequence Close();
  void ShowOpened(float part);

  PlainEmoteWheel _plain{*this, *this};
  Ref<EmoteWheelView> _view;
  std::vector<const content::EmoteSO*> _emotes;
  Callback _callback;
  engine::SequenceHandle _tween;
  bool _isOpen = false;
  int _hovered = -1;
  Vec2 _openedFrom;       // the pixel of the press that opened it
  double _openedAt = -1;  // real time
  bool _isHeld = false;   // that press, still
  content::RidozColor _color = content::RidozColor::Blue;
};

}  // namespace match
