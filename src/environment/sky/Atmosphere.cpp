/*
 * Turns the time of day and the player's surroundings into one set of air colours, which goes to
 * the fog, and into the strength of the stars. For the open sky, the sine of the sun's angle picks
 * two neighbouring rows of a table, and their blend is pulled towards grey by the overcast. Water,
 * lava and the Nether use fixed values instead. All of them end in Show. MoveOvercast changes only
 * the stored amount, which the next ShowOpenSky makes visible.
 */
#include "environment/sky/Atmosphere.h"

#include <cmath>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "environment/sky/CelestialBodies.h"
#include "environment/sky/SkyColors.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Atmosphere);

namespace {

using Engine::Color;
using SkyColors::Rgb;

// The table's rows and SkyLookAt fill this by position, so a change in the order of the fields
// must be made there too. The rows must rise strictly by SunHeight: the search needs the order,
// and the blend divides by the difference.
struct SkyLook {
    float SunHeight;  // the sine of its angle
    Color Tint;       // times the sky's colour
    Color Zenith;
    Color Glow;
    Color Mood;  // of what the sky lights: warm at a low sun, blue at night
    float Halo;
    float Starlight;
};

// clang-format off
constexpr SkyLook SkyLooks[] = {
    {-1.00f, {1.00f, 1.10f, 1.25f}, {1.00f, 0.48f, 0.62f}, Rgb( 44,  62, 104, 1.30f), {0.88f, 0.99f, 1.26f}, 0.00f, 1.0f},
    {-0.24f, {1.00f, 1.10f, 1.25f}, {1.00f, 0.50f, 0.66f}, Rgb( 44,  50, 100, 0.80f), {0.93f, 0.97f, 1.25f}, 0.00f, 1.0f},
    {-0.12f, {1.00f, 1.00f, 1.15f}, {1.00f, 0.65f, 0.95f}, Rgb(116,  62, 104, 0.75f), {1.11f, 0.92f, 1.07f}, 0.00f, 0.9f},
    {-0.05f, {1.05f, 0.95f, 1.10f}, {1.00f, 0.80f, 1.20f}, Rgb(220,  96,  78, 0.90f), {1.25f, 0.90f, 0.86f}, 0.10f, 0.6f},
    { 0.00f, {1.14f, 0.92f, 1.08f}, {0.52f, 0.66f, 1.00f}, Rgb(240, 142,  58, 1.00f), {1.20f, 0.96f, 0.75f}, 0.36f, 0.1f},
    { 0.06f, {1.06f, 0.93f, 1.02f}, {0.47f, 0.62f, 0.92f}, Rgb(245, 174,  86, 1.00f), {1.14f, 0.98f, 0.79f}, 0.30f, 0.0f},
    { 0.18f, {1.03f, 0.98f, 1.05f}, {0.46f, 0.66f, 0.97f}, Rgb(250, 212, 146, 0.72f), {1.03f, 1.00f, 0.94f}, 0.22f, 0.0f},
    { 0.42f, {1.03f, 1.03f, 1.13f}, {0.46f, 0.69f, 0.98f}, Rgb(240, 236, 220, 0.40f), {1.00f, 1.00f, 1.00f}, 0.20f, 0.0f},
    { 1.00f, {1.04f, 1.04f, 1.16f}, {0.46f, 0.70f, 0.98f}, Rgb(226, 232, 220, 0.55f), {1.00f, 1.00f, 1.00f}, 0.20f, 0.0f},
};
// clang-format on

constexpr float OvercastPerTick = 0.0125f;
constexpr Color OvercastTint{0.84f, 0.86f, 0.94f};
constexpr Color OvercastZenith{0.8f, 0.81f, 0.86f};
// The overcast colours replace those of the table in proportion; at full overcast the time of day
// no longer shows in them.
constexpr Color OvercastMood{0.76f, 0.75f, 0.79f};

constexpr Color WaterMood{0.6f, 0.86f, 0.98f};
// Factors on the water's colour, above 1 to brighten it upwards, while the one for the ground
// darkens it.
constexpr Color WaterTowardsSurface{2.6f, 2.1f, 1.6f};
constexpr float WaterTowardsGround = 0.4f;
constexpr Color NetherEmbers = Rgb(104, 30, 16, 2.6f);

// The search leaves out the first and last row, so `high` has a row below it and is never past the
// end. A height of 0.12 lies between the rows 0.06 and 0.18, so t is 0.5 and the halo 0.26.
SkyLook SkyLookAt(float sunHeight) {
    const SkyLook* high =
        std::ranges::lower_bound(SkyLooks + 1, std::end(SkyLooks) - 1, sunHeight, {}, &SkyLook::SunHeight);
    const SkyLook* low = high - 1;
    const float t = (sunHeight - low->SunHeight) / (high->SunHeight - low->SunHeight);
    return {sunHeight,
            Lerp(low->Tint, high->Tint, t),
            Lerp(low->Zenith, high->Zenith, t),
            Lerp(low->Glow, high->Glow, t),
            Lerp(low->Mood, high->Mood, t),
            Engine::Lerp(low->Halo, high->Halo, t),
            Engine::Lerp(low->Starlight, high->Starlight, t)};
}

// A ball whose rings crowd at the horizon, where the colours change fastest.
Engine::Ref<Engine::Mesh> MakeSkyDome() {
    constexpr int Rings = 48, Segments = 48;
    constexpr float Radius = 200;
    std::vector<Engine::Vector3> vertices;
    std::vector<int> triangles;
    for (int ring = 0; ring <= Rings; ring++) {
        const float level = 2 * static_cast<float>(ring) / Rings - 1;
        // Level runs from -1 to 1. The first ring above the horizon is at about 1.2 degrees
        // instead of the 3.75 of even steps, and the ends still reach exactly 90.
        const float pitch = 90 * level * (0.3f + 0.7f * std::abs(level));
        for (int segment = 0; segment < Segments; segment++) {
            const float yaw = 360 * static_cast<float>(segment) / Segments;
            vertices.push_back(Engine::Quat::Euler(pitch, yaw, 0) * Engine::Vector3::Forward * Radius);
            // The top ring has vertices but no ring above to join.
            if (ring == Rings) continue;
            // The last segment wraps round to the first, so 47 joins 0 and the ball has no gap.
            const int here = ring * Segments + segment, next = ring * Segments + (segment + 1) % Segments;
            triangles.insert(triangles.end(), {here, next, next + Segments, here, next + Segments, here + Segments});
        }
    }
    auto mesh = Engine::Make<Engine::Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetTriangles(triangles);
    return mesh;
}

}  // namespace

void Atmosphere::Fields(Engine::FieldList& fields) {
    fields("dome", _dome)("stars", _stars);
}

void Atmosphere::OnCreate() {
    // _dome must be set by now.
    _dome->SetMesh(MakeSkyDome());
}

void Atmosphere::MoveOvercast(bool isOvercast) {
    // A full change from clear to grey takes 80 ticks.
    _overcast = Engine::MoveTowards(_overcast, isOvercast ? 1 : 0, OvercastPerTick);
}

void Atmosphere::ShowOpenSky(int64_t tickOfDay) {
    const float angle = CelestialBodyController::SunAngle(tickOfDay);
    const SkyLook look = SkyLookAt(std::sin(angle));
    const float clear = 1 - _overcast;
    Color glow = look.Glow;
    // Full overcast leaves a quarter of the glow, half leaves 0.625; the halo and the stars vanish
    // altogether.
    glow.a *= Engine::Lerp(0.25f, 1, clear);
    Show({.tint = Lerp(look.Tint, OvercastTint, _overcast),
          .zenith = Lerp(look.Zenith, OvercastZenith, _overcast),
          .glow = glow,
          .sun = {std::cos(angle), look.SunHeight, 0},
          .halo = look.Halo * clear,
          .mood = Lerp(look.Mood, OvercastMood, _overcast),
          .overcast = _overcast},
         look.Starlight * clear);
}

void Atmosphere::ShowWater(float daylight) {
    // Daylight dims only the tint. Fields that aren't named keep their defaults, and the stars go
    // out because starlight defaults to 0.
    Show({.tint = Color::White * daylight,
          .zenith = WaterTowardsSurface,
          .nadir = WaterTowardsGround,
          .mood = WaterMood});
}

void Atmosphere::ShowLava() {
    // Plain defaults clear away whatever was shown before.
    Show({});
}

void Atmosphere::ShowNether() {
    Show({.glow = NetherEmbers, .shadesGloom = true});
}

void Atmosphere::Show(const Engine::AirSettings& air, float starlight) {
    // The whole set is replaced, so nothing is left of the surroundings shown earlier.
    Engine::Graphics::Fog().air = air;
    _stars->OwnMaterial()->SetColor({1, 1, 1, starlight});
    _stars->SetEnabled(starlight > 0);
}

}  // namespace Vantor::Cubora
