#include "world/render/PixelMeshBuilder.h"

#include <array>
#include <map>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

namespace {

using Engine::Color32;
using Engine::Picture;
using Engine::Vector2;
using Engine::Vector3;

// The sprite's pixels in its texture.
class Pixels {
public:
    explicit Pixels(const Engine::Sprite& sprite)
        : left(int(sprite.Pixels().x)),
          bottom(int(sprite.Pixels().y)),
          right(left + int(sprite.Pixels().width)),
          top(bottom + int(sprite.Pixels().height)),
          _picture(sprite.GetTexture()->Pixels()) {}
    // Nothing is opaque outside of the rectangle.
    bool IsOpaque(int x, int y) const {
        return x >= left && x < right && y >= bottom && y < top && _picture.At(x, y).a > 0;
    }
    const int left, bottom, right, top;

private:
    const Picture& _picture;
};

// A rectangle of opaque pixels; both ends belong to it.
struct Stripe {
    int left, right, top, bottom;
    bool needsTop, needsBottom;
};

std::vector<Stripe> FindStripes(const Pixels& pixels, bool merge) {
    std::vector<Stripe> stripes;
    for (int y = pixels.top - 1; y >= pixels.bottom; y--) {
        for (int x = pixels.left; x < pixels.right; x++) {
            if (!pixels.IsOpaque(x, y)) continue;
            Stripe run{x, x, y, y, false, false};
            for (; pixels.IsOpaque(x, y); x++) {
                run.right = x;
                run.needsTop |= !pixels.IsOpaque(x, y + 1);
                run.needsBottom |= !pixels.IsOpaque(x, y - 1);
            }
            auto above = std::find_if(stripes.begin(), stripes.end(), [&](const Stripe& s) {
                return merge && s.left == run.left && s.right == run.right && s.bottom == y + 1;
            });
            if (above == stripes.end()) {
                stripes.push_back(run);
            } else {
                above->bottom = y;
                above->needsBottom = run.needsBottom;
            }
        }
    }
    return stripes;
}

// Draws between the corners of pixels: corner (x, y) is the lower left one of pixel (x, y).
class Pen {
public:
    Pen(const Engine::Sprite& sprite, Vector3 scale) : _scale(scale), _textureSize(sprite.GetTexture()->Size()) {
        // The middle comes to lie half a pixel right of the origin and above it.
        const Engine::Rect pixels = sprite.Pixels();
        _offset = {scale.x * (pixels.width / 2 + float(int(pixels.x)) - 1),
                   scale.y * (pixels.height / 2 + float(int(pixels.y)) - 1), 0};
    }

    int Add(int x, int y, bool isBack) {
        _vertices.push_back(
            Vector3{_scale.x * (float(x) - 0.5f), _scale.y * (float(y) - 0.5f), _scale.z * (isBack ? 0.5f : -0.5f)} -
            _offset);
        _uv.push_back({float(x) / _textureSize.x, float(y) / _textureSize.y});
        return int(_vertices.size()) - 1;
    }
    // Clockwise as seen from outside.
    void Quad(int a, int b, int c, int d) { _triangles.insert(_triangles.end(), {a, b, c, a, c, d}); }
    void Shade(float red, int vertices) {
        _colors.insert(_colors.end(), size_t(vertices), Color32{uint8_t(red * 255), 0, 0, 255});
    }

    Engine::Ref<Engine::Mesh> Finish() const {
        auto mesh = Engine::Make<Engine::Mesh>();
        mesh->SetVertices(_vertices);
        mesh->SetUv(_uv);
        if (!_colors.empty()) mesh->SetColors(_colors);
        mesh->SetTriangles(_triangles);
        mesh->RecalculateNormals();
        return mesh;
    }

private:
    Vector3 _scale, _offset;
    Vector2 _textureSize;
    std::vector<Vector3> _vertices;
    std::vector<Vector2> _uv;
    std::vector<Color32> _colors;
    std::vector<int> _triangles;
};

// The corners of a stripe's box: 0-3 in front, from the lower left clockwise, 4-7 behind them.
struct Box {
    struct Place {
        int x, y;
        bool isBack;
    };
    std::array<Place, 8> corners;
    explicit Box(const Stripe& s) {
        const int right = s.right + 1, top = s.top + 1;
        corners = {{{s.left, s.bottom, false},
                    {s.left, top, false},
                    {right, top, false},
                    {right, s.bottom, false},
                    {s.left, s.bottom, true},
                    {s.left, top, true},
                    {right, top, true},
                    {right, s.bottom, true}}};
    }
};
constexpr std::array<int, 4> Front = {0, 1, 2, 3}, Back = {7, 6, 5, 4}, Left = {4, 5, 1, 0}, Right = {3, 2, 6, 7},
                             Top = {1, 5, 6, 2}, Bottom = {4, 0, 3, 7};

void DrawBox(Pen& pen, const Stripe& stripe, bool isClosed) {
    const Box box(stripe);
    int first = -1;
    for (const auto& [x, y, isBack] : box.corners) {
        const int vertex = pen.Add(x, y, isBack);
        if (first < 0) first = vertex;
    }
    auto draw = [&](const std::array<int, 4>& side) {
        pen.Quad(first + side[0], first + side[1], first + side[2], first + side[3]);
    };
    for (const auto& side : {Front, Back, Left, Right}) draw(side);
    if (isClosed || stripe.needsTop) draw(Top);
    if (isClosed || stripe.needsBottom) draw(Bottom);
}

void DrawCloud(Pen& pen, const Stripe& stripe) {
    constexpr float Full = 1, Dim = 0.85f;
    const Box box(stripe);
    auto draw = [&](const std::array<int, 4>& side, float shade) {
        int vertices[4];
        for (size_t i = 0; i < 4; i++) {
            const auto& [x, y, isBack] = box.corners[size_t(side[i])];
            vertices[i] = pen.Add(x, y, isBack);
        }
        pen.Quad(vertices[0], vertices[1], vertices[2], vertices[3]);
        pen.Shade(shade, 4);
    };
    draw(Top, Dim);
    draw(Bottom, Dim);
    draw(Front, Full);
    draw(Back, Full);
    draw(Right, Dim);
    draw(Left, Dim);
}

void DrawShared(Pen& pen, const Pixels& pixels, const std::vector<Stripe>& stripes) {
    std::map<std::array<int, 3>, int> known;
    auto corner = [&](int x, int y, bool isBack) {
        auto [entry, isNew] = known.try_emplace({x, y, isBack}, 0);
        if (isNew) entry->second = pen.Add(x, y, isBack);
        return entry->second;
    };
    // Between two corners, seen from the left of the way from the first to the second.
    auto wall = [&](int x0, int y0, int x1, int y1) {
        pen.Quad(corner(x0, y0, false), corner(x0, y0, true), corner(x1, y1, true), corner(x1, y1, false));
    };
    for (const Stripe& stripe : stripes) {
        const Box box(stripe);
        for (const auto& side : {Front, Back}) {
            int vertices[4];
            for (size_t i = 0; i < 4; i++) {
                const auto& [x, y, isBack] = box.corners[size_t(side[i])];
                vertices[i] = corner(x, y, isBack);
            }
            pen.Quad(vertices[0], vertices[1], vertices[2], vertices[3]);
        }
    }
    // One side for each run of pixels along an open edge.
    auto isEdge = [&](int x, int y, int dx, int dy) {
        return pixels.IsOpaque(x, y) && !pixels.IsOpaque(x + dx, y + dy);
    };
    for (int y = pixels.bottom; y < pixels.top; y++)
        for (int x = pixels.left; x < pixels.right; x++)
            for (int way : {1, -1}) {
                if (isEdge(x, y, 0, way) && !isEdge(x - 1, y, 0, way)) {
                    int end = x;
                    while (isEdge(end, y, 0, way)) end++;
                    if (way > 0)
                        wall(x, y + 1, end, y + 1);
                    else
                        wall(end, y, x, y);
                }
                if (isEdge(x, y, way, 0) && !isEdge(x, y - 1, way, 0)) {
                    int end = y;
                    while (isEdge(x, end, way, 0)) end++;
                    if (way > 0)
                        wall(x + 1, end, x + 1, y);
                    else
                        wall(x, y, x, end);
                }
            }
}

}  // namespace

Engine::Ref<Engine::Mesh> PixelMeshBuilder::BuildMesh(const Engine::Ref<Engine::Sprite>& sprite, Vector3 scale,
                                                      bool forClouds) const {
    if (!sprite || !sprite->GetTexture()) {
        DebugVantor::LogError("Pixel Mesh Builder. Sprite is Null, mesh will not be build!");
        return nullptr;
    }
    const Pixels pixels(*sprite);
    const std::vector<Stripe> stripes = FindStripes(pixels, _quality != MeshQuality::Low);
    Pen pen(*sprite, scale);
    if (_quality == MeshQuality::High) {
        DrawShared(pen, pixels, stripes);
    } else {
        for (const Stripe& stripe : stripes) {
            if (forClouds && _quality == MeshQuality::Medium)
                DrawCloud(pen, stripe);
            else
                DrawBox(pen, stripe, _quality == MeshQuality::Low);
        }
    }
    return pen.Finish();
}

}  // namespace Vantor::Cubora
