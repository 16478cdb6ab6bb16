/*
 * Drives the controller of the sun by hand, without a world, and compares the light on the same
 * object with worked-out directions and colours.
 */
#include "engine/core/SceneObject.h"
#include "environment/sky/SkyColors.h"
#include "environment/spare/SunLightController.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

class SunLight : public EngineTest {};

TEST_F(SunLight, TurnsTwiceADayAndTakesTheColourOfTheHour) {
    const auto object = Engine::SceneObject::Create("Sunlight");
    const auto light = object->AddComponent<DirectionalLight>();
    const auto controller = object->AddComponent<SunLightController>();
    controller->Init(nullptr);
    // The heading falls by 0.015 degrees a tick and starts over after 12000: 270 - 6050 * 0.015 =
    // 179.25, and 18000 counts as 6000, which gives 180. Tick 99 still expects 270, not 268.515.
    for (auto [tick, heading] :
         {std::pair(0, 270.f), {99, 270.f}, {6050, 179.25f}, {11'999, 90.015f}, {18'000, 180.f}}) {
        controller->Processed(tick);
        const Engine::Vector3 expected = Engine::Quat::Euler(50, heading, 0) * Engine::Vector3::Forward;
        EXPECT_LT((object->GetTransform().Forward() - expected).Length(), 0.001f) << tick;
    }

    const Engine::Color day = SkyColors::Rgb(255, 244, 214), night = SkyColors::Rgb(0, 21, 45);
    const Engine::Color sunrise = SkyColors::Rgb(0, 255, 255), sunset = SkyColors::Rgb(255, 255, 0);
    const auto expectColour = [&](Engine::Color expected) {
        EXPECT_EQ(Engine::Color32(controller->DirectionalLight().Color), Engine::Color32(expected));
    };
    // The blend is complete halfway through dusk, so a quarter of the way gives half of the sunset
    // colour.
    controller->OnDuskInProgress(0.25f);
    expectColour(Lerp(day, sunset, 0.5f));
    controller->OnNightHasStarted();
    expectColour(night);
    controller->OnDownInProgress(0.5f);
    expectColour(sunrise);
    controller->OnDayHasStarted();
    expectColour(day);
}

}  // namespace Vantor::Cubora
