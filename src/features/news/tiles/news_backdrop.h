#pragma once
// What lies behind an item of the news: two colours at an angle, until a picture has come to cover them. Pictures are
// the game's own ("res:NAME") or are fetched once ("https://…"); one that can't be had leaves the colours.

#include "features/common.h"
#include "features/news/news_records.h"

namespace features {

// Colours the picture beside it.
struct NewsGradient : Component, engine::MeshModifier {
  static constexpr Color DefaultA{0.15f, 0.28f, 0.61f, 1}, DefaultB{0.04f, 0.1f, 0.3f, 1};

  Color colorA = DefaultA, colorB = DefaultB;
  float angle = 45;  // 0: from the left, 90: from the top
  FIELDS(NewsGradient, colorA, colorB, angle)

  void Set(Color from, Color to);
  void Modify(engine::Mesh& mesh, const Rect& rect) override;
};

// Fills the picture beside it, whatever size that gets.
class NewsBackdrop : public Component {
 public:
  static Ref<Sprite> LoadIcon(const std::string& key) { return LoadOwn("news_icon_", key); }
  static Ref<Sprite> LoadBanner(const std::string& key) { return LoadOwn("banner_", key); }
  static float Brightness(const NewsItemInfo& item);
  static Rect CropToArea(Vec2 picture, Vec2 area, float focusY);  // the focus counts from the bottom, 0 to 1

  void ShowGradient(const NewsItemInfo& item);
  void ApplyBackground(const NewsItemInfo& item);  // and its picture over that
  void SetCover(Ref<Sprite> sprite, float focusY = 0.5f, float brightness = 1);
  void LoadImage(const std::string& url, float brightness);

  void Resized() override { Crop(); }

 private:
  static Ref<Sprite> LoadOwn(const std::string& prefix, const std::string& key);
  Sequence Fetch(std::string url, float brightness);
  void Crop();
  Picture& Target() const { return object().GetOrAdd<Picture>(); }
  NewsGradient& Gradient() const { return object().GetOrAdd<NewsGradient>(); }

  Ref<Sprite> _cover;
  std::unique_ptr<Sprite> _cropped;
  float _focusY = 0.5f;
  engine::SequenceHandle _fetching;
};

}  // namespace features
