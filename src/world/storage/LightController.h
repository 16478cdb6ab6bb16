#pragma once
#include "frame/records/FixedConstants.h"
#include "shared/types/Direction.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class IServiceLocator;

// How light spreads on this device, and how bright the stored levels are drawn.
class LightController {
public:
    static constexpr uint8_t MaxSkyLight = Constants::MaxSkyLight, MaxLightIntensity = 255;
    static constexpr uint8_t MinSkyLight = 1, MaxBlockLight = 15;  // spare
    static constexpr uint8_t LightIntensityThresholdUpper = 10, LightIntensityThresholdNether = 80;

    // The brightness of a face, 0-255 each.
    struct RR {
        uint8_t Block = 0;
        uint8_t Sky = 0;

        static const RR One;

        int Sum() const { return Sky + Block; }
        bool operator==(const RR&) const = default;
    };

    explicit LightController(IServiceLocator* container) : _container(*container) {}
    virtual ~LightController() = default;

    // What light loses from cell to cell, and the number of cells from full light to darkness.
    uint8_t SkyStep() const;
    uint8_t BlockStep() const;
    uint8_t SkyRuby() const { return StepsToDarkness(SkyStep()); }
    uint8_t BlockRuby() const { return StepsToDarkness(BlockStep()); }
    virtual bool IsSimpleLight() const { return false; }

    // Of the face of `pos` in `chunk` that looks towards `dir`. Upward faces are smooth: `p1` and `p2` lead from the
    // cell to the corner that is asked for.
    static RR GetLightIntensity(LightData originLightData, Direction dir, Vector3i pos, const Chunk* chunk, Vector3i p1,
                                Vector3i p2, const IServiceLocator& container);
    // Under open sky, without block light.
    static RR ComputeLightSimple(Direction dir);
    // The brightness of darkness. Throws ArgumentError for an unknown dimension.
    static uint8_t GetLightIntensityThreshold(int16_t dimType);

private:
    static constexpr uint8_t StepsToDarkness(uint8_t step) { return uint8_t((15 + step - 1) / step); }

    IServiceLocator& _container;
};
inline constexpr LightController::RR LightController::RR::One{255, 255};

}  // namespace Vantor::Cubora
