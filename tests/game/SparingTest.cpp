/*
 * Renders the same view twice, with the renderer's sparesUnseen switch off and then on, and
 * demands equal pictures at a lower drawing cost. Two sites are each viewed from below ground, at
 * ground level and from above, in four directions. The counts of all 24 views are added up, index
 * 0 for drawing everything and index 1 for sparing, and compared at the end.
 */
#include "Journey.h"
#include "engine/graphics/Scenery.h"

namespace Vantor::Cubora {

class Sparing : public Journey {
protected:
    // The land is seen as far as it is loaded, and the clouds until they fade.
    static constexpr Ambience ClearDay{{162, 195, 206, 255}, 1, 400};

    struct Drawn {
        Engine::Picture Picture;
        Engine::DrawCounts Counts;
    };
    Drawn Draw(bool spares) {
        Engine::Scenery::Get().sparesUnseen = spares;
        // Braced initialisers run from left to right, so the picture is taken before its counts
        // are read.
        return {Take("", ClearDay), Engine::Graphics::Drawn()};
    }
};

TEST_F(Sparing, WhatFacesAwayOrIsHiddenOrTooFarIsLeftOutAndThePictureStays) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    StartProgram(RenderDistance());
    CreateWorld(2);
    Enter();
    int calls[2] = {}, triangles[2] = {};
    for (const Vector3i site : {Vector3i(177, 0, 59), Vector3i(330, 0, -20)}) {
        Stand({float(site.x), 100, float(site.z)}, 0, 0);
        const Vector3i ground = Ground(site.x, site.z);
        // A shaft and a gallery, to look out of the ground as well as into it.
        Fill(ground + Vector3i(0, -25, 0), ground, BlockDatas::AirBlock);
        Fill(ground + Vector3i(-30, -25, 0), ground + Vector3i(30, -24, 0), BlockDatas::AirBlock);
        for (const float height : {-24.0f, 1.0f, 25.0f}) {
            Stand(Utils::ToV3(ground) + Vector3::Up * height, 0, 0);
            for (const auto& [yaw, pitch] : {std::pair(90.0f, 0.0f), {200, 25}, {315, 85}, {20, -80}}) {
                Place(Eyes(), yaw, pitch);
                Play(2);
                // Both shots share one pose, because nothing moves or ticks between them; a step
                // in between could change the picture by itself.
                const Drawn all = Draw(false), spared = Draw(true);
                EXPECT_EQ(Pictures::Differences(all.Picture, spared.Picture), 0)
                    << site.x << " at " << height << " towards " << yaw;
                calls[0] += all.Counts.calls, calls[1] += spared.Counts.calls;
                triangles[0] += all.Counts.triangles, triangles[1] += spared.Counts.triangles;
            }
        }
    }
    EXPECT_LT(calls[1], calls[0] / 2);
    // Multiplying before dividing matters in whole numbers: 45 / 100 alone would be 0.
    EXPECT_LT(triangles[1], triangles[0] * 45 / 100) << "half of them, if faces that look away were drawn";
    Close();
}

}  // namespace Vantor::Cubora
