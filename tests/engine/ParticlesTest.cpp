/*
 * Steps particle systems through time by hand and checks how many particles live, where they are
 * and what they hit. The tests of emission, collision and movement start from MakePuff, which
 * builds a system without rate, speed or loop, and then switch on just what they examine, so that
 * the counts follow from bursts, rates and lifetimes. The splash test loads ready objects from the
 * assets instead and counts the vertices made for a camera.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Collider.h"
#include "engine/particles/ParticleRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/resources/Assets.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

// Keeps a count as well as the latest sender's name, so that a test can tell one call for a frame
// from one for each drop.
struct Gauge : Component, ParticleCollisionReceiver {
    int hits = 0;
    std::string by;
    void OnParticleCollision(SceneObject& particles) override {
        hits++;
        by = particles.Name();
    }
};

class ParticlesTest : public EngineTest {
protected:
    // A still puff that never repeats.
    Ref<ParticleSystem> MakePuff(int count, float life, Transform* parent = nullptr) {
        auto puff = SceneObject::Create("Rain", parent)->AddComponent<ParticleSystem>();
        puff->Stop();
        puff->looping = puff->playAtStart = false;
        puff->duration = 1;
        // With no rate and no speed, particles come from the burst alone and stay where they
        // appear, unless a test sets more.
        puff->rate = puff->startSpeed.min = puff->startSpeed.max = 0;
        puff->startLifetime = life;
        puff->bursts = {{0, count}};
        puff->shape = ParticleShape::Point;
        return puff;
    }
};

}  // namespace

TEST_F(ParticlesTest, AliveUntilTheLastParticleIsGone) {
    auto puff = MakePuff(5, 2);
    // The parent's particles live 2 s and the child's 3 s, so at 2.5 s only the child is alive and
    // at 3.5 s neither is.
    auto spark = MakePuff(1, 3, &puff->GetTransform());
    EXPECT_FALSE(puff->IsAlive());
    puff->Play();
    EXPECT_TRUE(puff->IsAlive() && spark->IsPlaying()) << "children play too";
    Step(0.5f);
    EXPECT_EQ(puff->Particles().size(), 5u);
    Step(1);
    EXPECT_EQ(puff->Particles().size(), 5u) << "one burst, not another round";
    Step(1);
    // Passing false leaves the children out of the question; without it the child's particle would
    // count.
    EXPECT_TRUE(!puff->IsAlive(false) && !puff->IsPlaying());
    EXPECT_TRUE(puff->IsAlive()) << "the child still is";
    Step(1);
    EXPECT_FALSE(puff->IsAlive());

    puff->Play();
    Step(0.5f);
    puff->Stop();
    EXPECT_TRUE(!puff->IsPlaying() && puff->IsAlive()) << "the rest flies on";
    puff->Stop(true, ParticleSystem::StopBehavior::StopEmittingAndClear);
    EXPECT_FALSE(puff->IsAlive());
}

TEST_F(ParticlesTest, EmitsAtItsRateUpToTheMaximum) {
    // A life of 100 s outlasts the test, so the count can only grow.
    auto system = MakePuff(0, 100);
    system->looping = true;
    system->bursts = {{0.5f, 2}};
    system->rate = 10;
    system->startDelay = 1;
    system->maxParticles = 40;
    system->Play();
    for (int i = 0; i < 10; i++) Step(0.1f);
    EXPECT_LE(system->Particles().size(), 1u) << "still waiting";
    for (int i = 0; i < 21; i++) Step(0.1f);
    // The first ten steps use up the delay. The next 2.1 s give 21 particles at 10 a second, and
    // two rounds of 1 s each bring a burst of 2. One more or less allows for rounding in the sum
    // of the steps.
    EXPECT_NEAR(static_cast<double>(system->Particles().size()), 21 + 2 * 2, 1);
    for (int i = 0; i < 50; i++) Step(0.1f);
    EXPECT_EQ(system->Particles().size(), 40u);
}

TEST_F(ParticlesTest, LieOnPlanesAndTellWhatTheyHit) {
    auto puff = MakePuff(3, 10);
    puff->GetTransform().SetPosition({0, 5, 0});
    puff->GetTransform().SetEulerAngles({90, 0, 0});
    puff->gravity = 10;
    puff->planes = {&SceneObject::Create("Floor")->GetTransform()};
    puff->Play();
    for (int i = 0; i < 30; i++) Step(0.1f);
    ASSERT_EQ(puff->Particles().size(), 3u);
    // These particles are kept relative to the puff, which is raised and turned, so the height has
    // to be worked out in the world before it is compared with the floor's 0.
    EXPECT_NEAR(puff->GetTransform().ToWorld(puff->Particles()[0].position).y, 0, 0.01f);

    auto* gauge = SceneObject::Create("Gauge");
    gauge->SetRenderLayer(Layer::Ground);
    gauge->AddComponent<BoxCollider>();
    auto told = gauge->AddComponent<Gauge>();
    auto rain = MakePuff(3, 10);
    rain->worldSpace = rain->dieOnHit = true;
    rain->GetTransform().SetPosition({0, 5, 0});
    // The turn points the start speed downwards: 5 units at 10 a second take 0.5 s, well within
    // the twelve steps. A life of 10 s means that only a hit can empty the system.
    rain->GetTransform().SetEulerAngles({90, 0, 0});
    rain->startSpeed = 10;
    rain->collidesWith = 1u << Layer::Ground;
    for (bool messages : {false, true}) {
        rain->sendMessages = messages;
        rain->Play();
        for (int i = 0; i < 12; i++) Step(0.1f);
        EXPECT_TRUE(rain->Particles().empty());
        // The flag doubles as the expected count: 0 after the silent round, though the drops die
        // there too, and 1 after the other.
        EXPECT_EQ(told->hits, messages) << "once for all drops of a frame";
    }
    EXPECT_EQ(told->by, "Rain");
    rain->collidesWith = 1u << Layer::SignalSmokeCollider;
    rain->Play();
    for (int i = 0; i < 12; i++) Step(0.1f);
    EXPECT_EQ(rain->Particles().size(), 3u) << "another layer";
}

TEST_F(ParticlesTest, StayInTheWorldWhenAsked) {
    for (bool world : {false, true}) {
        auto puff = MakePuff(1, 10);
        puff->worldSpace = world;
        puff->Play();
        Step(0.1f);
        puff->GetTransform().SetPosition({10, 0, 0});
        Step(0.1f);
        // The particle comes out at 0 before the move. A local one is carried along to 10, one in
        // the world stays behind.
        EXPECT_EQ(puff->Bounds().centre.x, world ? 0 : 10);
    }
}

TEST_F(ParticlesTest, SplashesAreLeftOutRightBeforeTheEyes) {
    const auto eye = SceneObject::Create("Eye")->AddComponent<Camera>();
    for (const char* name : {"WaterSplash", "BubblesSplash"}) {
        const auto splash = Instantiate(*Assets::Load<SceneObject>(std::string("World/Particles/") + name));
        splash->GetComponent<ParticleSystem>()->Play();
        Step(0.01f);
        const auto seenFrom = [&](float distance) {
            eye->GetTransform().SetPosition({0, 0, -distance});
            // The mesh is prepared for the eye's present place, so moving the eye is enough and no
            // further step is needed.
            return Need(splash->GetComponent<ParticleRenderer>()->PrepareMesh(*eye)).VertexCount();
        };
        EXPECT_EQ(seenFrom(0), 0) << name;
        EXPECT_GT(seenFrom(2), 0) << name;
    }
}
