#include "world/render/PixelMeshBuilder.h"

#include <array>
#include <map>

#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

namespace {

using Engine::Color;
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
                run.needsBottom |= y - 1 <= pixels.bottom || !pixels.IsOpaque(x, y - 1);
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

// Corner (x, y) of the pixels' grid is the lower left one of pixel (x, y).
struct Place {
    int x, y;
    bool isBack;
    auto operator<=>(const Place&) const = default;
};

// The corners of a stripe's box: top or bottom, left or right, front or back.
enum Corner { TLf, TLb, TRf, TRb, BLf, BLb, BRf, BRb, CornerCount };
// Clockwise as seen from outside.
using Side = std::array<Corner, 4>;
constexpr Side Front{BLf, TLf, TRf, BRf}, Back{BRb, TRb, TLb, BLb}, Left{BLb, TLb, TLf, BLf}, Right{BRf, TRf, TRb, BRb},
    Top{TLf, TLb, TRb, TRf}, Bottom{BLb, BLf, BRf, BRb};

Vector3 OutOf(Corner corner) {
    return {corner & TRf ? 1.0f : -1.0f, corner & BLf ? -1.0f : 1.0f, corner & TLb ? 1.0f : -1.0f};
}

Place PlaceOf(const Stripe& stripe, Corner corner) {
    const Vector3 out = OutOf(corner);
    return {out.x > 0 ? stripe.right + 1 : stripe.left, out.y > 0 ? stripe.top + 1 : stripe.bottom, out.z > 0};
}

class Pen {
public:
    Pen(const Engine::Sprite& sprite, Vector3 scale) : _scale(scale), _textureSize(sprite.GetTexture()->Size()) {
        // The middle comes to lie half a pixel right of the origin and above it.
        const Engine::Rect pixels = sprite.Pixels();
        _offset = {scale.x * (pixels.width / 2 + float(int(pixels.x)) - 1),
                   scale.y * (pixels.height / 2 + float(int(pixels.y)) - 1), 0};
    }

    int Add(const Stripe& stripe, Corner corner) {
        // Of a pixel. On the very edge a side would show the transparent pixel beside it, and so be open.
        constexpr float Inset = 1 / 64.0f;
        constexpr float NormalPart = 0.6f;
        const Place place = PlaceOf(stripe, corner);
        const Vector3 out = OutOf(corner);
        _vertices.push_back(Vector3(float(place.x) - 0.5f, float(place.y) - 0.5f, out.z / 2) * _scale - _offset);
        _uv.push_back(
            {(float(place.x) - out.x * Inset) / _textureSize.x, (float(place.y) - out.y * Inset) / _textureSize.y});
        _normals.push_back(out * NormalPart);
        return int(_vertices.size()) - 1;
    }
    void Quad(int a, int b, int c, int d) { _triangles.insert(_triangles.end(), {a, b, c, a, c, d}); }
    // `vertexOf` gives the vertex of each corner.
    template <class VertexOf>
    void Quad(const Side& side, VertexOf vertexOf) {
        const int vertices[] = {vertexOf(side[0]), vertexOf(side[1]), vertexOf(side[2]), vertexOf(side[3])};
        Quad(vertices[0], vertices[1], vertices[2], vertices[3]);
    }
    // For the vertices since the last shade. Shaded ones have no normals.
    void Shade(float red) { _colors.resize(_vertices.size(), Color{red, 0, 0, 1}); }

    Engine::Ref<Engine::Mesh> Finish(bool recalcNormals) const {
        auto mesh = Engine::Make<Engine::Mesh>();
        mesh->SetVertices(_vertices);
        mesh->SetUv(_uv);
        if (!_colors.empty()) mesh->SetColors(_colors);
        mesh->SetTriangles(_triangles);
        if (recalcNormals)
            mesh->RecalculateNormals();
        else if (_colors.empty())
            mesh->SetNormals(_normals);
        return mesh;
    }

private:
    Vector3 _scale, _offset;
    Vector2 _textureSize;
    std::vector<Vector3> _vertices, _normals;
    std::vector<Vector2> _uv;
    std::vector<Color> _colors;
    std::vector<int> _triangles;
};

void DrawBox(Pen& pen, const Stripe& stripe, bool isClosed) {
    int vertices[CornerCount];
    for (int corner = 0; corner < CornerCount; corner++) vertices[corner] = pen.Add(stripe, Corner(corner));
    auto vertexOf = [&](Corner corner) { return vertices[corner]; };
    for (const Side& side : {Front, Back, Left, Right}) pen.Quad(side, vertexOf);
    if (isClosed || stripe.needsTop) pen.Quad(Top, vertexOf);
    if (isClosed || stripe.needsBottom) pen.Quad(Bottom, vertexOf);
}

void DrawCloud(Pen& pen, const Stripe& stripe) {
    constexpr float Full = 1, Dim = 0.85f;
    constexpr std::pair<Side, float> Sides[] = {{Top, Dim},   {Bottom, Dim}, {Front, Full},
                                                {Back, Full}, {Right, Dim},  {Left, Dim}};
    for (const auto& [side, shade] : Sides) {
        pen.Quad(side, [&](Corner corner) { return pen.Add(stripe, corner); });
        pen.Shade(shade);
    }
}

// Calls `wall` with the two ends of each straight open edge; the outside is to the left of the way between them.
template <class Wall>
void ForEachEdge(const Pixels& pixels, Wall wall) {
    // How many pixels from (x, y) on are open towards (outX, outY); 0 unless the edge begins there.
    auto length = [&](int x, int y, int outX, int outY) {
        auto isOpen = [&](int i) {
            const int atX = outX ? x : x + i, atY = outX ? y + i : y;
            return pixels.IsOpaque(atX, atY) && !pixels.IsOpaque(atX + outX, atY + outY);
        };
        int count = 0;
        if (!isOpen(-1))
            while (isOpen(count)) count++;
        return count;
    };
    for (int y = pixels.bottom; y < pixels.top; y++)
        for (int x = pixels.left; x < pixels.right; x++) {
            if (int n = length(x, y, 0, 1)) wall(x, y + 1, x + n, y + 1);
            if (int n = length(x, y, 1, 0)) wall(x + 1, y + n, x + 1, y);
            if (int n = length(x, y, 0, -1)) wall(x + n, y, x, y);
            if (int n = length(x, y, -1, 0)) wall(x, y, x, y + n);
        }
}

void DrawShared(Pen& pen, const Pixels& pixels, const std::vector<Stripe>& stripes) {
    std::map<Place, int> known;
    for (const Stripe& stripe : stripes)
        for (const Side& side : {Front, Back})
            pen.Quad(side, [&](Corner corner) {
                auto [entry, isNew] = known.try_emplace(PlaceOf(stripe, corner));
                if (isNew) entry->second = pen.Add(stripe, corner);
                return entry->second;
            });
    // An edge ends where a stripe has a corner.
    ForEachEdge(pixels, [&](int x0, int y0, int x1, int y1) {
        pen.Quad(known.at({x0, y0, false}), known.at({x0, y0, true}), known.at({x1, y1, true}),
                 known.at({x1, y1, false}));
    });
}

bool IsKnown(MeshQuality quality) {
    return quality >= MeshQuality::Low && quality <= MeshQuality::High;
}

}  // namespace

PixelMeshBuilder::PixelMeshBuilder(MeshQuality quality) : _quality(quality) {
    if (!IsKnown(quality)) DebugVantor::LogError("Unknown quality level!");
}

Engine::Ref<Engine::Mesh> PixelMeshBuilder::BuildMesh(const Engine::Ref<Engine::Sprite>& sprite, Vector3 scale,
                                                      bool recalcNormals, bool forClouds) const {
    if (!IsKnown(_quality)) return nullptr;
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
    return pen.Finish(recalcNormals);
}

}  // namespace Vantor::Cubora
