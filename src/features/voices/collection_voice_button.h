#pragma once
// The way from a champion's page to its voice lines. A dot hops on it while the player owns lines that he hasn't seen.

#include <set>

#include "features/collection/champion_collection_panel.h"

namespace features {

class CollectionVoiceButton : public Component, public VoiceEntrance, public engine::HoverHandler {
 public:
  static constexpr std::string_view SeenKey = "Voices_Seen";

  Ref<Button> button;
  Ref<Text> label, lockMessageText;
  Ref<Object> lockIcon, pip, lockMessage;
  FIELDS(CollectionVoiceButton, button, label, lockMessageText, lockIcon, pip, lockMessage)

  static std::set<std::string> Seen();
  static void MarkSeen(const content::PawnSO* champion);  // the lines that are owned now
  static bool HasUnseen(const content::PawnSO* champion);

  void Refresh(const content::PawnSO* champion, bool owned) override;
  void PlaceAfter(Ref<Text> nameText) override { _nameText = nameText; }

  void Created() override;
  void Enabled() override { _hop.Restart(*this, HopLoop()); }
  void Disabled() override { SetActive(lockMessage, false); }
  void Late() override;
  void PointerEnter(engine::PointerEvent&) override;

 private:
  void OnClick();
  Sequence FlashLockMessage();
  Sequence HopLoop();

  const content::PawnSO* _pawn = nullptr;
  bool _canChoose = false;
  std::vector<std::pair<Ref<Graphic>, Color>> _baseColors;
  Ref<Text> _nameText;
  float _defaultX = 0;
  Vec2 _pipPlace;
  engine::SequenceHandle _msg, _hop;
};

}  // namespace features
