/*
 * Turns rectangles of textures into texture coordinates and gives the asset system its loaders for
 * sprites. A picture file becomes one sprite over the whole texture; an atlas file is JSON whose
 * entries are checked against the picture and gathered in an Atlas, which finds them by name. Both
 * loaders get the texture through Assets and give null without it. A field's text reaches one or
 * the other through LoadAssetField, depending on whether it holds a colon.
 */
#include "engine/graphics/Sprite.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/resources/Assets.h"

namespace Engine {

Sprite::Sprite(Ref<Texture> texture)
    : Sprite(texture, texture ? Rect{0, 0, texture->Size().x, texture->Size().y} : Rect{}) {}

Sprite::Sprite(Ref<Texture> texture, Rect pixels, Vector2 pivot, float pixelsPerUnit)
    : _texture(std::move(texture)), _pixels(pixels), _pivot(pivot), _pixelsPerUnit(pixelsPerUnit) {}

// Pixels divided by the texture's size: a 16 by 16 rectangle at (16, 32) of a 64 by 64 texture
// gives (0.25, 0.5, 0.25, 0.25).
Rect Sprite::UvRect() const {
    if (!_texture) return {0, 0, 1, 1};
    Vector2 size = _texture->Size();
    return {_pixels.x / size.x, _pixels.y / size.y, _pixels.width / size.x, _pixels.height / size.y};
}

std::array<Vector2, 4> Sprite::Uv() const {
    Rect uv = UvRect();
    return {Vector2{uv.x, uv.y}, {uv.x, uv.YMax()}, {uv.XMax(), uv.YMax()}, {uv.XMax(), uv.y}};
}

Atlas::Atlas(std::vector<Ref<Sprite>> sprites) : _sprites(std::move(sprites)) {
    // emplace keeps the first of two equal names, so Find gives that one; the later sprite can
    // still be reached through Sprites().
    for (size_t i = 0; i < _sprites.size(); i++) {
        if (!_byName.emplace(_sprites[i]->name, i).second) Log::Error("An atlas has two sprites " + _sprites[i]->name);
    }
}

Ref<Sprite> Atlas::Find(const std::string& name) const {
    auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : _sprites[found->second];
}

namespace {

using Json = nlohmann::json;

Vector4 BorderOf(const Json& json) {
    Vector4 border;
    if (!json.contains("border")) return border;
    float* sides[] = {&border.x, &border.y, &border.z, &border.w};
    // Throws when the list holds fewer than four numbers.
    for (size_t i = 0; i < 4; i++) *sides[i] = json["border"].at(i);
    return border;
}

Ref<Asset> LoadSprite(const FileSource& source, const std::string& path) {
    auto texture = Assets::Load<Texture>(path);
    if (!texture) return nullptr;
    auto sprite = Make<Sprite>(texture);
    if (auto text = source.Read(path + ".settings")) sprite->SetBorder(BorderOf(Json::parse(*text)));
    return sprite;
}

Ref<Asset> LoadAtlas(const FileSource& source, const std::string& path) {
    auto text = source.Read(path);
    if (!text) return nullptr;
    auto json = Json::parse(*text);
    // The picture is named relative to the atlas: "Art/Items.atlas" with "X.png" loads
    // "Art/X.png". Without a slash rfind gives npos, which wraps to 0 when 1 is added, so the
    // folder is empty.
    auto texture = Assets::Load<Texture>(path.substr(0, path.rfind('/') + 1) + json.at("texture").get<std::string>());
    if (!texture) return nullptr;
    Rect whole{0, 0, texture->Size().x, texture->Size().y};
    std::vector<Ref<Sprite>> sprites;
    for (const Json& entry : json.at("sprites")) {
        Rect pixels{entry.at("x"), entry.at("y"), entry.at("w"), entry.at("h")};
        std::string name = entry.at("name");
        // A rectangle that reaches outside costs only its own sprite; the rest of the atlas still
        // loads.
        if (pixels.x < 0 || pixels.y < 0 || pixels.XMax() > whole.width || pixels.YMax() > whole.height) {
            Log::Error(path + ": the sprite " + name + " lies outside the picture");
            continue;
        }
        Vector2 pivot{0.5f, 0.5f};
        if (entry.contains("pivot")) pivot = {entry["pivot"].at(0), entry["pivot"].at(1)};
        auto sprite = Make<Sprite>(texture, pixels, pivot);
        sprite->name = name;
        sprite->SetBorder(BorderOf(entry));
        sprites.push_back(sprite);
    }
    return Make<Atlas>(std::move(sprites));
}

[[maybe_unused]] const bool SpriteRegistered =
    Assets::RegisterLoader(typeid(Sprite), {{".png", ".jpg", ".jpeg"}, LoadSprite}) &&
    Assets::RegisterLoader(typeid(Atlas), {{".atlas", ".json"}, LoadAtlas});

}  // namespace

template <>
Ref<Sprite> Detail::LoadAssetField<Sprite>(const std::string& name) {
    // The last colon splits, so the atlas's path may itself hold one.
    size_t colon = name.rfind(':');
    if (colon == std::string::npos) return Assets::Load<Sprite>(name);
    auto atlas = Assets::Load<Atlas>(name.substr(0, colon));
    return atlas ? atlas->Find(name.substr(colon + 1)) : nullptr;
}

}  // namespace Engine
