/*
 * Paints the background of a news item: a gradient first, then a picture cropped to the area once
 * there is one. Pictures from the net pass through a cache kept by the world, so backdrops that
 * want the same address share one download. Each change of cover stops the fetch before it, and a
 * resize only crops again.
 */
#include "features/news/tiles/news_backdrop.h"

#include <numbers>

#include "base/text.h"
#include "engine/graphics/image.h"
#include "engine/objects/world.h"
#include "features/news/news_client.h"
#include "net/servers.h"
#include "ui/style/rgb.h"

namespace features {
namespace {

// Neither answer nor sprite is set before the start and after a failure, so a later Fetch asks
// again.
struct Download {
  std::shared_ptr<std::optional<web::HttpAnswer>> answer;  // while it is under way
  std::unique_ptr<engine::Texture> texture;
  std::unique_ptr<Sprite> sprite;

  void Begin(const std::string& url) {
    // 16 << 20 is 16,777,216 bytes, or 16 MiB.
    constexpr std::size_t mostBytes = 16 << 20;
    // The callback shares this slot, so it has somewhere valid to write however long the answer
    // takes.
    answer = std::make_shared<std::optional<web::HttpAnswer>>();
    net::Servers::Current().Ask({.url = url, .maxBytes = mostBytes},
                                [into = answer](const web::HttpAnswer& came) { *into = came; });
  }

  void Finish(const std::string& url) {
    // Needs an answer that has arrived. Setting it to null also tells the other waiting fetches
    // that the download is over.
    web::HttpAnswer came = std::move(**std::exchange(answer, nullptr));
    std::span bytes(reinterpret_cast<const std::uint8_t*>(came.body.data()), came.body.size());
    if (auto image = came.IsSuccess() ? engine::DecodeImage(bytes) : std::nullopt) {
      texture = std::make_unique<engine::Texture>(url, std::move(*image));
      sprite = std::make_unique<Sprite>(texture.get());
    }
  }
};

struct ImageCache {
  explicit ImageCache(engine::World&) {}
  // References into a std::map survive later insertions; Fetch holds one while it waits.
  std::map<std::string, Download> byAddress;
};

}  // namespace

void NewsGradient::Set(Color from, Color to) {
  colorA = from;
  colorB = to;
  if (Graphic* graphic = object().Get<Graphic>()) graphic->MarkMesh();
}

void NewsGradient::Modify(engine::Mesh& mesh, const Rect& rect) {
  float radians = angle * std::numbers::pi_v<float> / 180, cosine = std::cos(radians), sine = std::sin(radians);
  for (engine::Vertex& vertex : mesh.vertices) {
    float u = rect.width > 0 ? base::Clamp01((vertex.position.x - rect.x) / rect.width) : 0;
    float v = rect.height > 0 ? base::Clamp01((rect.Top() - vertex.position.y) / rect.height) : 0;
    // Dividing by the sum keeps the result within -0.5 to 0.5 at any angle. At 45 degrees the
    // corner u = v = 1 gives 0.707 / 1.414 = 0.5, which is all colorB.
    float along = ((u - 0.5f) * cosine + (v - 0.5f) * sine) / (std::abs(cosine) + std::abs(sine));
    vertex.color = base::Lerp(colorA, colorB, along + 0.5f);
  }
}

Ref<Sprite> NewsBackdrop::LoadOwn(const std::string& prefix, const std::string& key) {
  return key.empty() || key == "none" ? nullptr : engine::Load<Sprite>("News/" + prefix + key);
}

float NewsBackdrop::Brightness(const NewsItemInfo& item) {
  // An overlay of 30 gives 0.7. Values above 90 count as 90, so at least a tenth of the light
  // remains.
  return 1 - static_cast<float>(base::Clamp(item.bgOverlay, 0, 90)) / 100;
}

Rect NewsBackdrop::CropToArea(Vec2 picture, Vec2 area, float focusY) {
  // An area without height yet counts as square.
  float ratio = area.y > 1 ? area.x / area.y : 1;
  Vec2 crop = ratio < picture.x / picture.y ? Vec2{ratio * picture.y, picture.y} : Vec2{picture.x, picture.x / ratio};
  // The clamp keeps the crop inside the picture. For a 200 by 400 picture, a square area and focus
  // 0.75, the crop is 200 by 200 and starts at 300 - 100 = 200, the upper half.
  float bottom = base::Clamp(picture.y * focusY - crop.y / 2, 0.0f, picture.y - crop.y);
  return {(picture.x - crop.x) / 2, bottom, crop.x, crop.y};
}

void NewsBackdrop::ShowGradient(const NewsItemInfo& item) {
  // Goes first, since it overwrites the gradient and the tint that are set below.
  SetCover(nullptr);
  Target().color = Color{};
  Gradient().angle = static_cast<float>(item.gradientAngle);
  Gradient().Set(NewsClient::ParseColor(item.colorA, NewsGradient::DefaultA),
                 NewsClient::ParseColor(item.colorB, NewsGradient::DefaultB));
}

void NewsBackdrop::ApplyBackground(const NewsItemInfo& item) {
  ShowGradient(item);
  LoadImage(item.bgImageUrl, Brightness(item));
}

void NewsBackdrop::SetCover(Ref<Sprite> sprite, float focusY, float brightness) {
  _fetching.Stop();
  _cover = sprite;
  _focusY = focusY;
  Gradient().Set(Color{}, Color{});
  Target().color = sprite ? Color{brightness, brightness, brightness, 1} : ui::Rgb(0x131D45);
  Target().sprite = nullptr;
  Crop();
}

void NewsBackdrop::Crop() {
  if (!_cover) return;
  Rect crop = CropToArea(_cover->pixels.Size(), transform().Size(), _focusY);
  // The cover may be shared through the cache, so the crop goes into a sprite of this backdrop's
  // own.
  _cropped = std::make_unique<Sprite>(_cover->texture);
  _cropped->pixels = {_cover->pixels.x + crop.x, _cover->pixels.y + crop.y, crop.width, crop.height};
  _cropped->size = crop.Size();
  Target().sprite = _cropped.get();
}

void NewsBackdrop::LoadImage(const std::string& url, float brightness) {
  // Lower case serves only to test the prefix; the name keeps its spelling, so "res:Harbour" loads
  // "News/bg_Harbour".
  std::string lower = base::Lower(url);
  if (lower.starts_with("https://")) _fetching.Restart(*this, Fetch(url, brightness));
  else if (Ref<Sprite> own = lower.starts_with("res:") ? LoadOwn("bg_", url.substr(4)) : nullptr)
    SetCover(own, 0.5f, brightness);
}

Sequence NewsBackdrop::Fetch(std::string url, float brightness) {
  Download& download = world().System<ImageCache>().byAddress[url];
  if (!download.sprite && !download.answer) download.Begin(url);
  co_await engine::Until([&download] { return !download.answer || download.answer->has_value(); });
  // The first fetch to wake decodes the picture; the others find answer null and use the sprite.
  if (download.answer) download.Finish(url);
  if (download.sprite) SetCover(download.sprite.get(), 0.5f, brightness);
}

}  // namespace features
