#pragma once
// One mascot beside the board, and the emote that it shows.

#include "content/cosmetics/emotes.h"
#include "content/cosmetics/ridoz.h"
#include "match/companions/mascots/emote_attachment_controller.h"
#include "match/companions/mascots/ridoz_animator.h"

namespace match {

// Whose mascot a press has hit.
struct RidozIdentifier : Component {
  bool IsLocal = false;
  Name PlayerId;  // only of opponents in tower-defence versus
  content::RidozColor Color = content::RidozColor::Blue;
  FIELDS(RidozIdentifier, IsLocal, PlayerId, Color)
};

class Mascot : public Component {
 public:
  static constexpr std::string_view ButtonAttachment = "bouton_emotes";
  static constexpr int EmoteOrderAbove = 10;

  // None without the asset, its template or the anchor. Under a hidden anchor it finds no parts and stays inert.
  static Mascot* Spawn(const content::RidozSO* asset, Object* anchor, bool isLocal);

  RidozIdentifier& identifier() const { return *object().Get<RidozIdentifier>(); }
  RidozAnimator* animator() const { return _animator.Get(); }
  void FitBoxCollider(const content::RidozSO& asset);
  void SetSortingOrder(int order);
  void KeepEmoteReadable();  // on a mirrored mascot

  bool CanEmote() const { return static_cast<bool>(_emoteController); }
  bool IsPlayingEmote() const { return _emote.IsRunning(); }
  // In place of the one that it shows. The sound is also heard where there is no picture.
  void PlayEmote(const content::EmoteSO& emote, float seconds, bool isOwn);
  void ShowButton(bool isShown);  // an emote comes first

 private:
  Sequence EmoteSequence(std::string attachmentName, float seconds, bool isOwn);
  Sequence ShowNothing();
  void PlayOnBoth(std::string_view animation, bool loops);

  Ref<engine::SkeletonGraphic> _skeleton, _emoteSkeleton;
  Ref<RidozAnimator> _animator;
  Ref<Object> _emoteContainer;
  Ref<EmoteAttachmentController> _emoteController;
  engine::SequenceHandle _emote;
  bool _isButtonShown = false;
};

}  // namespace match
