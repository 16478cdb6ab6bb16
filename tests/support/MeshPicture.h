/*
 * A small software renderer with a depth buffer. Draw turns a mesh's corners into camera space and
 * lights them, then sends solid triangles through Clip to Fill, which writes pixels and depths.
 * Triangles that can be seen through are only collected; Finish sorts and blends them over the
 * solid ones. All meshes of a picture share one depth buffer, so they need the same camera, and
 * Finish or Save should follow the last Draw.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <limits>
#include <string>
#include <vector>

#include "engine/graphics/Picture.h"
#include "engine/maths/Maths.h"
#include "support/Pictures.h"
#include "support/TestColumns.h"

/// Draws block meshes into a PNG without a graphics driver, to look at terrain and block shapes.
namespace Tests {

class MeshPicture {
public:
    /// `yaw` 0 looks to +z and 90 to +x, positive `pitch` looks down, as the game's cameras do.
    struct Camera {
        Engine::Vector3 eye;
        float yaw = 0, pitch = 0, fieldOfView = 60;
    };

    MeshPicture(int width, int height, Engine::Color32 sky = {150, 190, 235, 255})
        : _picture(width, height, sky), _depth(static_cast<size_t>(width) * height, std::numeric_limits<float>::max()) {
        const std::string folder = SOURCE_ASSETS "/Art/Ironholm/MaterialTextures/";
        // The position in this list is the submesh number, so its order has to follow the mesh's
        // index lists: layers 3 and 13 both get Fire.
        const char* names[] = {"Blocks", "Water",  "Water",  "Fire",  "Painting", "Lava",     "Lava",
                               "Blocks", "Blocks", "Blocks", "Water", "Lava",     "Painting", "Fire"};
        for (size_t i = 0; i < _textures.size(); i++) _textures[i] = Load(folder + names[i] + ".png");
    }

    // Scales the blue channel of the vertex colours while drawing, so set it before Draw. Keep it
    // within 0 to 1, or lit colours can leave the range of a byte.
    float skyLight = 1;

    void Draw(const BlockMesh& mesh, Engine::Vector3 place, const Camera& camera) {
        const float toRadians = 3.14159265f / 180;
        const float cy = std::cos(camera.yaw * toRadians), sy = std::sin(camera.yaw * toRadians);
        const float cp = std::cos(camera.pitch * toRadians), sp = std::sin(camera.pitch * toRadians);
        // Pixels per block at depth 1. The field of view is the vertical one: 60 degrees and a
        // height of 400 give about 346.
        const float scale = float(_picture.height) / 2 / std::tan(camera.fieldOfView * toRadians / 2);
        std::vector<Corner> corners(mesh.positions.size());
        for (size_t i = 0; i < corners.size(); i++) {
            float x = mesh.positions[i].x + place.x - camera.eye.x, y = mesh.positions[i].y + place.y - camera.eye.y,
                  z = mesh.positions[i].z + place.z - camera.eye.z;
            // Yaw 0 leaves forward = z; yaw 90 makes it x, with right = -z.
            float right = x * cy - z * sy, forward = x * sy + z * cy;
            // Pitch tilts the result: at 90 degrees depth becomes -y, so what lies below the eye
            // is in front.
            float depth = forward * cp - y * sp, up = y * cp + forward * sp;
            const auto& c = mesh.colours[i];
            // The brighter of two lights counts, green as it is and blue scaled by skyLight.
            float light = std::max(float(c.g), float(c.b) * skyLight) / 255;
            corners[i] = {right, up, depth, mesh.uvs[i].u, mesh.uvs[i].v, light, scale};
        }
        for (int layer = 0; layer < Vantor::NativePlugin::SubmeshCount; layer++) {
            const auto& list = mesh.indices[static_cast<size_t>(layer)];
            for (size_t i = 0; i + 2 < list.size(); i += 3) {
                const std::array<Corner, 3> triangle = {corners.at(size_t(list[i])), corners.at(size_t(list[i + 1])),
                                                        corners.at(size_t(list[i + 2]))};
                if (Blends(layer))
                    _veils.push_back({triangle, layer});
                else
                    Clip(triangle, layer);
            }
        }
    }

    /// The picture with everything that was drawn so far.
    const Engine::Picture& Finish() {
        // Blending mixes with what is already there, so the farthest has to come first.
        std::sort(_veils.begin(), _veils.end(), [](const Veil& a, const Veil& b) { return a.Depth() > b.Depth(); });
        for (const Veil& veil : _veils) Clip(veil.triangle, veil.layer);
        // Keeps a second Finish from blending the same triangles again. They leave no depth
        // behind, so a solid mesh drawn afterwards would cover even nearer ones.
        _veils.clear();
        return _picture;
    }

    /// Into the folder that the environment variable PICTURES names; without it nothing is written.
    void Save(const std::string& name) {
        const char* folder = Pictures::Folder();
        if (!folder) return;
        const std::vector<uint8_t> png = Engine::EncodePng(Finish());
        std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
    }

private:
    struct Corner {
        float x, y, depth, u, v, light, scale;
        static Corner Between(const Corner& a, const Corner& b, float t) {
            auto mix = [t](float p, float q) { return p + (q - p) * t; };
            return {mix(a.x, b.x),         mix(a.y, b.y), mix(a.depth, b.depth), mix(a.u, b.u), mix(a.v, b.v),
                    mix(a.light, b.light), a.scale};
        }
    };

    struct Veil {
        std::array<Corner, 3> triangle;
        int layer;
        // Three times the mean depth, which sorts just as well as the mean.
        float Depth() const { return triangle[0].depth + triangle[1].depth + triangle[2].depth; }
    };
    // Its picture is four frames high.
    static bool IsFire(int layer) { return layer == 3 || layer == 13; }
    static bool Blends(int layer) { return layer == 1 || layer == 2 || layer == 7 || layer == 10; }

    static Engine::Picture Load(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        std::vector<uint8_t> bytes((std::istreambuf_iterator<char>(file)), {});
        auto picture = Engine::DecodePicture(bytes);
        // Magenta stands out in the picture where a texture could not be loaded.
        return picture ? *picture : Engine::Picture(1, 1, {255, 0, 255, 255});
    }

    void Clip(const std::array<Corner, 3>& triangle, int layer) {
        // Fill divides by depth, so whatever is nearer than this or behind the eye has to be cut
        // away first.
        constexpr float Near = 0.05f;
        std::vector<Corner> polygon;
        for (size_t i = 0; i < 3; i++) {
            const Corner &a = triangle[i], &b = triangle[(i + 1) % 3];
            if (a.depth >= Near) polygon.push_back(a);
            // Adds the point where an edge crosses the near plane: depths 1.05 and -0.95 give t =
            // 0.5. The divisor cannot be zero, as the ends lie on different sides.
            if ((a.depth >= Near) != (b.depth >= Near))
                polygon.push_back(Corner::Between(a, b, (Near - a.depth) / (b.depth - a.depth)));
        }
        // The cut leaves no corners, three or four; a fan from the first keeps their turning
        // direction.
        for (size_t i = 2; i < polygon.size(); i++) Fill({polygon[0], polygon[i - 1], polygon[i]}, layer);
    }

    void Fill(const std::array<Corner, 3>& t, int layer) {
        float x[3], y[3], w[3];
        for (int i = 0; i < 3; i++) {
            // Unlike depth itself, its inverse changes evenly across the screen, which makes the
            // interpolation below possible.
            w[i] = 1 / t[i].depth;
            x[i] = float(_picture.width) / 2 + t[i].x * t[i].scale * w[i];
            y[i] = float(_picture.height) / 2 + t[i].y * t[i].scale * w[i];
        }
        const float area = (x[1] - x[0]) * (y[2] - y[0]) - (x[2] - x[0]) * (y[1] - y[0]);
        // Clockwise is the front; liquids and fire show both sides.
        const bool bothSides = (layer >= 1 && layer <= 3) || layer == 5 || layer == 6;
        // A triangle without area must go, because the weights are divided by it.
        if (area == 0 || (area > 0 && !bothSides)) return;
        const auto [left, right] = std::minmax({x[0], x[1], x[2]});
        const auto [low, high] = std::minmax({y[0], y[1], y[2]});
        const bool blends = Blends(layer);
        const Engine::Picture& texture = _textures[size_t(layer)];
        for (int py = std::max(0, int(low)); py <= std::min(_picture.height - 1, int(high)); py++)
            for (int px = std::max(0, int(left)); px <= std::min(_picture.width - 1, int(right)); px++) {
                const float cx = float(px) + 0.5f, cy = float(py) + 0.5f;
                float b[3];
                for (int i = 0; i < 3; i++) {
                    const int j = (i + 1) % 3, k = (i + 2) % 3;
                    // The weight of corner i is the share of the area opposite it. Dividing by the
                    // signed area makes weights positive inside for either turning direction.
                    b[i] = ((x[k] - x[j]) * (cy - y[j]) - (cx - x[j]) * (y[k] - y[j])) / area;
                }
                if (b[0] < 0 || b[1] < 0 || b[2] < 0) continue;
                // Halfway on screen between depths 1 and 3 this gives 1.5, not 2.
                const float depth = 1 / (b[0] * w[0] + b[1] * w[1] + b[2] * w[2]);
                float& nearest = _depth[size_t(py) * size_t(_picture.width) + size_t(px)];
                if (depth >= nearest) continue;
                float u = 0, v = 0, light = 0;
                for (int i = 0; i < 3; i++) {
                    u += b[i] * w[i] * t[i].u * depth;
                    v += b[i] * w[i] * t[i].v * depth;
                    light += b[i] * w[i] * t[i].light * depth;
                }
                const Engine::Color32 texel = Sample(texture, u, IsFire(layer) ? v / 4 : v);
                // Holes in leaves or plants leave colour and depth untouched, so what is behind
                // them can still appear.
                if (!blends && texel.a < 128) continue;
                const float cover = blends ? float(texel.a) / 255 : 1;
                Engine::Color32& pixel = _picture.At(px, py);
                auto mix = [&](uint8_t from, uint8_t to) {
                    return uint8_t(float(from) * (1 - cover) + float(to) * light * cover);
                };
                pixel = {mix(pixel.r, texel.r), mix(pixel.g, texel.g), mix(pixel.b, texel.b), 255};
                // Blended layers write no depth, so they never hide one another.
                if (!blends) nearest = depth;
            }
    }

    static Engine::Color32 Sample(const Engine::Picture& texture, float u, float v) {
        // Repeats the texture, also below zero: -0.25 becomes 0.75, which is texel 12 of 16. The
        // minimum catches a fraction that rounds up to 1.
        auto wrap = [](float at, int size) { return std::min(int((at - std::floor(at)) * float(size)), size - 1); };
        return texture.At(wrap(u, texture.width), wrap(v, texture.height));
    }

    Engine::Picture _picture;
    std::vector<Veil> _veils;  ///< what can be seen through, drawn last and from far to near
    std::vector<float> _depth;
    std::array<Engine::Picture, Vantor::NativePlugin::SubmeshCount> _textures;
};

}  // namespace Tests
