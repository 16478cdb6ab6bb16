/*
 * Turns the 64-bit output of one small generator into integers, fractions, bytes and points.
 * Random() gives each thread its own generator, seeded on first use, so draws need no lock. Every
 * result uses up draws, so changing their number or order changes all that follows from a given
 * seed.
 */
#include "frame/RandomManager.h"

#include "shared/util/Errors.h"

namespace Vantor::Cubora {

namespace {

constexpr double FullTurn = 2 * 3.14159265358979323846;

// A counter whose steps are scrambled: small, fast to seed, and every seed starts a sequence of its own.
class Generator {
public:
    explicit Generator(int32_t seed) : _state(static_cast<uint32_t>(seed)) {}

    uint64_t Next() {
        uint64_t bits = _state += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return bits ^ bits >> 31;
    }

private:
    uint64_t _state;
};

// Mixes the thread with the clock, so that threads starting in the same millisecond can still get
// different seeds. The sum is unsigned because it may wrap.
int32_t FreshSeed() {
    auto thread = static_cast<uint32_t>(std::hash<std::thread::id>()(std::this_thread::get_id()));
    auto now = std::chrono::steady_clock::now().time_since_epoch();
    auto ticks = std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
    return static_cast<int32_t>(thread + 31 * static_cast<uint32_t>(ticks));
}

Generator& Random() {
    thread_local Generator random(FreshSeed());
    return random;
}

// From min to max for draws from 0 to 1.
float Radius(double draw, float max, float min) {
    // A draw of 0.25 between 2 and 10 gives 4.
    return static_cast<float>(draw * (double{max} - min) + min);
}

void CheckRadii(float max, float min) {
    if (max < 0 || min < 0) throw ArgumentError("Cant be negative");
}

}  // namespace

void RandomManager::SetSeed(int32_t seed) {
    Random() = Generator(seed);
}

int32_t RandomManager::Next(int32_t min, int32_t max) {
    if (min > max) throw ArgumentError("No number from " + std::to_string(min) + " to " + std::to_string(max));
    // Widened first, because the distance between two int32_t values may not fit in one.
    uint64_t range = static_cast<uint64_t>(int64_t{max} - min);
    // Scales the upper 32 bits to the range and keeps the whole part, so max is never reached.
    // From 5 to 8, a draw of half the scale gives 1.5, cut to 1, and so 6.
    return static_cast<int32_t>(min + static_cast<int64_t>((Random().Next() >> 32) * range >> 32));
}

double RandomManager::NextDouble() {
    // Keeps 53 bits, as many as a double holds exactly, so the result stays below 1.
    return static_cast<double>(Random().Next() >> 11) * 0x1p-53;
}

void RandomManager::NextBytes(std::span<uint8_t> buffer) {
    for (uint8_t& byte : buffer) byte = static_cast<uint8_t>(Random().Next() >> 56);
}

int32_t RandomManager::GetRandomIntWithException(std::span<const int32_t> exceptions) {
    int32_t number;
    // Draws until a number is free, so the exceptions must leave at least one.
    do {
        number = NextInt();
    } while (std::find(exceptions.begin(), exceptions.end(), number) != exceptions.end());
    return number;
}

Engine::Vector2 RandomManager::RandomPointInsideCircle(float maxRadius, float minRadius) {
    CheckRadii(maxRadius, minRadius);
    float angle = static_cast<float>(NextDouble() * FullTurn);
    // The root evens out the area when minRadius is 0: a quarter of the draws fall within half the
    // radius, which is a quarter of the circle.
    float radius = Radius(std::sqrt(NextDouble()), maxRadius, minRadius);
    return {std::cos(angle) * radius, std::sin(angle) * radius};
}

Engine::Vector3 RandomManager::RandomPointInsideSphere(float maxRadius, float minRadius) {
    CheckRadii(maxRadius, minRadius);
    float around = static_cast<float>(NextDouble() * FullTurn);
    float down = static_cast<float>(NextDouble() * FullTurn);
    // The cube root does the same for volume: an eighth of the draws fall within half the radius.
    float radius = Radius(std::cbrt(NextDouble()), maxRadius, minRadius);
    return {std::sin(down) * std::cos(around) * radius, std::sin(down) * std::sin(around) * radius,
            std::cos(down) * radius};
}

Vector2i RandomManager::NextVector2i(int32_t maxX, int32_t maxZ) {
    int32_t x = Next(maxX);
    return {x, Next(maxZ)};
}

Vector3i RandomManager::NextVector3i(int32_t maxX, int32_t maxY, int32_t maxZ) {
    int32_t x = Next(maxX);
    int32_t y = Next(maxY);
    return {x, y, Next(maxZ)};
}

Engine::Vector3 RandomManager::NextVector3(bool noY) {
    float x = static_cast<float>(NextInt());
    // Without y there is one draw fewer, which shifts the sequence for later calls.
    float y = noY ? 0 : static_cast<float>(NextInt());
    return {x, y, static_cast<float>(NextInt())};
}

Engine::Vector2 RandomManager::NextVector2() {
    // Drawn in its own statement, since constructor arguments in parentheses have no fixed order
    // and a seed must give the same vector.
    float x = static_cast<float>(NextInt());
    return Engine::Vector2(x, static_cast<float>(NextInt())).Normalised();
}

}  // namespace Vantor::Cubora
