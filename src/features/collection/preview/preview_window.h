#pragma once
// The window in which a spell is demonstrated, between the list of champions and the right column.

#include "features/collection/champion_sheet.h"
#include "features/collection/preview/preview_legend.h"
#include "ui/escape/escape_router.h"

namespace features {

class SpellPreviewWindow : public Component, public ui::Closable {
 public:
  static constexpr std::string_view FoldPrefKey = "quenvale.collection.previewTipFolded";

  Ref<Group> group;
  Ref<Object> window, leftNeighbour, rightNeighbour, covered;
  Ref<engine::RawPicture> spellPreviewImage;
  Ref<Picture> previewSpellIcon;
  Ref<Text> previewSpellName, previewSpellLevel, foldLabel;
  std::vector<SpellButtonUI> previewSpellTabs;
  Ref<InlineTooltip> spellTipHost;
  Ref<PreviewLegend> legend;
  Ref<Object> tools, toolsBeside, toolsBelow;  // tabs and fold button, and their two places around the name
  Ref<Object> mascot;
  float oneRowWidth = 0;
  float fadeDuration = 0.25f;
  float previewWindowMinWidth = 640, previewWindowMaxWidth = 900, previewWindowMargin = 20;
  FIELDS(SpellPreviewWindow, group, window, (leftNeighbour, MayMiss), (rightNeighbour, MayMiss), (covered, MayMiss),
         spellPreviewImage, previewSpellIcon, previewSpellName, previewSpellLevel, foldLabel, previewSpellTabs,
         spellTipHost, legend, fadeDuration, previewWindowMinWidth, previewWindowMaxWidth, previewWindowMargin, tools,
         toolsBeside, toolsBelow, mascot, oneRowWidth)

  bool IsVisible() const { return _isVisible; }  // also while it fades in
  void Play(const content::PawnSO& champion, std::size_t spellIndex, base::Name casterSkinId);
  void Close();
  void Hide();  // at once
  void TogglePreviewTip();
  OPERATIONS(SpellPreviewWindow, Close, TogglePreviewTip)

  struct Span {
    float x = 0, width = 0;
  };
  Span PlaceBetween(float left, float right) const;

  bool CanCloseOnEscape() const override { return _isVisible; }
  void CloseOnEscape() override { Close(); }
  void Frame() override;

 private:
  void Fill(const content::PawnSO& champion, std::size_t spellIndex);
  void ShowFold();
  void YieldTo(bool isTold) const;  // the same words in the column beside it
  void Place(float share);
  void PlaceTools(bool isNarrow);
  Sequence Fade(float to);
  void SetOpacity(float alpha) const;

  Ref<SpellPreviewController> _theatre;
  bool _isVisible = false;
  engine::SequenceHandle _fade;
};

}  // namespace features
