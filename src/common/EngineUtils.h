#pragma once
#include "engine/core/SceneObject.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

namespace EngineUtils {
// Of the object and of all active ones below it.
void SetLayer(Engine::SceneObject& object, int layer);
}  // namespace EngineUtils

enum class EaseType : int32_t {
    Linear = 0,
    Sqrt = 1,
    Sqr = 2,
    Qubic = 3,
    Quad = 4,
    QubicInQubicOut = 5,
    SqrInSqrOut = 6,
    LinearInverse = 7,  // the same as Linear
    NormalDistribution5 = 8,
};
namespace EaseHelper {
// `t` from 0 to 1.
float EaseFunc(float t, EaseType type);
}  // namespace EaseHelper

namespace ItemHelper {
constexpr bool IsRangedWeapons(Orbweave::ItemId id) {
    return id == Orbweave::ItemId::Bow || id == Orbweave::ItemId::Crossbow;
}
constexpr bool IsProjectile(Orbweave::ItemId id) {
    return id == Orbweave::ItemId::Egg || id == Orbweave::ItemId::Snowball;
}
}  // namespace ItemHelper

namespace AspectRatioHelper {
enum class AspectRatio : int32_t {
    Undefined = 0,
    AspectRatio_4_3 = 1,
    AspectRatio_16_9 = 2,
    AspectRatio_16_10 = 3,
    AspectRatio_3_2 = 4,
    AspectRatio_18_9 = 5,
    AspectRatio_5_3 = 6,
    AspectRatio_19_9 = 7,
};
double GetAspectRatioRaw();
// The nearest to the screen's.
AspectRatio GetAspectRatio();
AspectRatio NearestTo(double ratio);
}  // namespace AspectRatioHelper

}  // namespace Vantor::Cubora
