/*
 * Plays a short scene through key and mouse input and checks the clips that start on the way.
 * Listen passes the ticks, returns the names of new sounds and stores a cue for each; Keep mixes
 * the stored cues into one recording. The time of the cues runs on from one Listen to the next, so
 * ticks passed in other ways are missing from the recording.
 */
#include <fstream>

#include "EnvironmentTest.h"
#include "engine/input/Input.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

// Plays with keys and mouse, and notes what starts to sound. With PICTURES set, the mix stays there as a file of
// 16-bit samples.
class Soundtrack : public EnvironmentTest {
protected:
    static constexpr int SampleRate = 32000;
    struct Cue {
        float Time;
        Engine::Ref<Engine::AudioClip> Clip;
        float Volume, Pitch;
    };

    Soundtrack() : EnvironmentTest({}, GameType::Survival) {}

    // The names of the clips that started.
    std::vector<std::string> Listen(int ticks) {
        std::vector<std::string> names;
        // The time moves on after the body, so a cue carries the start of its tick.
        for (int i = 0; i < ticks; i++, _time += IEngineEvents::TickInterval) {
            const auto before = Playing("Sounds/");
            Ticks(1);
            for (const auto& source : Playing("Sounds/")) {
                // Compares sources and not names, so two sounds of the same clip count twice,
                // while one that goes on from the tick before is left out.
                if (std::ranges::count(before, source)) continue;
                _cues.push_back({_time, source->Clip(), source->Volume(), source->Pitch()});
                names.push_back(source->Clip()->name);
            }
        }
        return names;
    }
    void Keep(const std::string& name) const {
        if (!Pictures::Folder()) return;
        std::vector<int16_t> mix(size_t(_time * SampleRate));
        std::ofstream list(std::string(Pictures::Folder()) + "/" + name + ".txt");
        for (const Cue& cue : _cues) {
            list << cue.Time << ' ' << cue.Clip->name << '\n';
            const std::vector<int16_t> samples = cue.Clip->Decode();
            size_t at = size_t(cue.Time * SampleRate);
            // The pitch is the stride through the samples: at 2 every other one is read and the
            // sound lasts half as long. What runs past the end of the mix is cut off.
            for (float i = 0; i < float(samples.size()) && at < mix.size(); i += cue.Pitch, at++)
                mix[at] = int16_t(std::clamp(mix[at] + int(samples[size_t(i)] * cue.Volume), -32768, 32767));
        }
        std::ofstream(std::string(Pictures::Folder()) + "/" + name + ".raw", std::ios::binary)
            .write(reinterpret_cast<const char*>(mix.data()), std::streamsize(mix.size() * sizeof(int16_t)));
    }

private:
    std::vector<Cue> _cues;
    float _time = 0;
};

TEST_F(Soundtrack, WalkingDiggingAndBuildingAreHeardWhenTheyHappen) {
    using namespace testing;
    Sounds().LoadSounds({});
    Until([] { return Sounds().IsLoaded(); });
    Listen(20);
    EXPECT_THAT(Listen(10), IsEmpty());

    Engine::Input::PressKey('w');
    // Each also holds for an empty list, so the size has to be checked as well.
    EXPECT_THAT(Listen(50), AllOf(SizeIs(Ge(3)), Each(HasSubstr("LeavesStep"))));
    Engine::Input::ReleaseKey('w');
    Listen(10);

    const Vector3i ground = Player().CurrentPosWorld() + Vector3i(0, -1, 1);
    LookAt(ground);
    Engine::Input::MoveMouse({float(Engine::Graphics::Width()) / 2, float(Engine::Graphics::Height()) / 2});
    Engine::Input::PressMouse();
    std::vector<std::string> digging;
    // Listens one tick at a time to stop as soon as the block is gone, and gives up after 100.
    for (int i = 0; i < 100 && World().GetBlockData(ground).ItemId() != ItemId::Air; i++)
        std::ranges::copy(Listen(1), std::back_inserter(digging));
    Engine::Input::ReleaseMouse();
    // An assertion, because back() on an empty list below would be undefined.
    ASSERT_THAT(digging, Contains(HasSubstr("Dig")).Times(Ge(2)));
    EXPECT_THAT(digging.back(), HasSubstr("Destroyed"));
    Listen(2);
    EXPECT_THAT(Listen(20), Each(Not(HasSubstr("Dig"))));

    Give(ItemId::Wooden_Planks, 5);
    LookAt(ground + Vector3i(2, 0, 0));
    Listen(5);
    Engine::Input::PressMouse();
    // A press of one tick is a tap, which builds, where holding digs. The names from this tick are
    // dropped, so the sound has to start after the release.
    Listen(1);
    Engine::Input::ReleaseMouse();
    EXPECT_THAT(Listen(10), ElementsAre(HasSubstr("Built")));
    Keep("soundtrack");
}

}  // namespace Vantor::Cubora
