#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <span>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Noise over the world, brought into ranges. With whole numbers as bounds the answers are rounded, halves to even.
class BaseLayerGen {
public:
    int32_t Seed = 0;
    int32_t MinValue = 0, MaxValue = 0;  // of the default noise
    int32_t XOffset = 0, ZOffset = 0;
    float Scale = 1;

    // From -1 to 1, and from 0 to 1.
    static float ConvertNoiseToVal11(float noise, float min, float max);
    static int ConvertNoiseToVal11(float noise, int min, int max);
    static float ConvertNoiseToVal01(float noise, float min, float max);
    static int ConvertNoiseToVal01(float noise, int min, int max);
    // Bends a noise from -1 to 1 and keeps its ends.
    static float PowNoise(float value, float exponent);

    // Neighbours have nothing to do with each other.
    template <class T>
    T Get1DNoise(int x, int y, int z, T min, T max) const {
        return ConvertNoiseToVal01(Hash(float(x) + float(y), z), min, max);
    }
    float Get1DNoiseV2(int x, int y, int z, float min, float max) const {
        return ConvertNoiseToVal01(Hash(float(x) * float(y), z), min, max);
    }

    // Smooth.
    float NoiseGenerator(float x, float y, float z) const;
    template <class T>
    T GetNoise(int x, int y, int z, float scale, T min, T max) const {
        return ConvertNoiseToVal11(NoiseGenerator(float(x) * scale, float(y) * scale, float(z) * scale), min, max);
    }
    int GetNoiseDefault(int x, int y, int z) const { return NoiseAt({x, y, z}, MinValue, MaxValue); }
    // One octave for each weight, each twice as fine as the one before.
    int GetSixOctaveNoise(int x, int z, int min, int max, int xOffset, float scale, std::span<const float> eFloats,
                          float exp) const;

protected:
    // With the layer's own offsets and scale.
    template <class T>
    T NoiseAt(Vector3i pos, T min, T max) const {
        return GetNoise(pos.x + XOffset, pos.y, pos.z + ZOffset, Scale, min, max);
    }

private:
    float Hash(float xy, int z) const;
};

class NoiseTerrainGen : public BaseLayerGen {
public:
    // Flat: by x, then z.
    std::vector<std::vector<int>> GetHeightMap(int x, int z, size_t xSize, size_t zSize) const {
        return {xSize, std::vector(zSize, ConvertNoiseToVal01(0.01f, MinValue, MaxValue))};
    }
    int GetBedrockHeight(int x, int z) const { return NoiseAt({x, 0, z}, 1, 5); }
    bool IsVillage(Vector3i pos) const { return false; }
};

class NoiseTreeGen : public BaseLayerGen {
public:
    int GetTreeHeight(int x, int y, int z, int min, int max) const { return NoiseAt({x, y, z}, min, max); }
    int GetJungleTreeVinesLength(int x, int y, int z, int min, int max) const {
        return Get1DNoise(x + XOffset, y, z + ZOffset, min, max);
    }
    int GetTreeRotation(Vector3i pos) const { return NoiseAt(pos, 0, 3); }
    int GetTreeType(Vector3i pos, int types) const { return NoiseAt(pos, 0, types - 1); }
};

class NoiseCaveGen : public BaseLayerGen {
public:
    int GetDirtDepth(int x, int z) const { return GetNoise(x + XOffset, 0, z, Scale * 10, 0, 4); }
};

class NoiseDecorationGen : public BaseLayerGen {
public:
    float GetDecorationChance(int x, int y, int z) const { return Get1DNoiseV2(x + XOffset, y, z + ZOffset, 0, 1); }
    float GetMushroomDecorationChance(int x, int y, int z) const { return NoiseAt({x, y, z}, 0.0f, 1.0f); }
};

}  // namespace Vantor::Cubora
