/*
 * Checks how sources play, loop and stop, and how clips unpack their samples. AudioTest runs
 * without a sound device, so the time given to Step() decides when a sound ends. AudioDeviceTest
 * opens a silent device that plays at real speed, so its tests measure the clock instead.
 */
#include <thread>

#include "engine/audio/AudioSource.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class AudioTest : public EngineTest {
protected:
    using EngineTest::EngineTest;
    // Members are set up after the EngineTest base, so the engine is already running when the clip
    // is loaded.
    Ref<AudioClip> clip = Assets::Load<AudioClip>("StreamingAssets/sounds/Sounds/DoorOpen");
    Ref<AudioSource> source = SceneObject::Create("Source")->AddComponent<AudioSource>();

    int FramesUntilSilent(float seconds) {
        int frames = 0;
        // The limit keeps a source that never stops from hanging the test.
        while (source->IsPlaying() && frames < 1000) {
            Step(seconds);
            frames++;
        }
        return frames;
    }
};

// With a device that takes its time but makes no noise.
class AudioDeviceTest : public AudioTest {
protected:
    AudioDeviceTest() : AudioTest(Quiet()) {}
    static Options Quiet() {
        // OpenAL Soft reads this when the device is opened. Quiet() runs as an argument to the
        // base constructor, hence before the engine starts.
        setenv("ALSOFT_DRIVERS", "null", 1);
        Options options;
        options.sound = true;
        return options;
    }
};

}  // namespace

TEST_F(AudioDeviceTest, PlaysToTheEndAndLetsGoOfClips) {
    ASSERT_TRUE(AudioDevice::Exists());
    SceneObject::Create("Ear")->AddComponent<AudioListener>();
    source->SetSpatialBlend(1);
    source->SetClip(clip);
    source->Play();
    double start = Clock::Stopwatch();
    while (source->IsPlaying() && Clock::Stopwatch() < start + 60) Step(0.001f);
    EXPECT_FALSE(source->IsPlaying());
    // The steps pass just 0.001 seconds each, so this shows that the end comes from the device and
    // not from the frame time.
    EXPECT_GT(Clock::Stopwatch() - start, clip->Length() * 0.8);

    source->Play();
    clip->Release();
    Step(0.001f);
    EXPECT_FALSE(source->IsPlaying()) << "its bundle is gone";
}

TEST_F(AudioTest, SoundsEndWithoutADevice) {
    ASSERT_TRUE(clip);
    ASSERT_GT(clip->Length(), 0.3f);
    source->SetClip(clip);
    source->Play();
    // Whole frames of 0.01 seconds can overshoot the length by up to one frame, which the
    // tolerance allows for.
    EXPECT_NEAR(static_cast<float>(FramesUntilSilent(0.01f)) * 0.01f, clip->Length(), 0.011f);

    source->SetPitch(2);
    source->Play();
    EXPECT_NEAR(static_cast<float>(FramesUntilSilent(0.01f)) * 0.01f, clip->Length() / 2, 0.011f);

    source->SetLoop(true);
    source->Play();
    source->PlayOnce(clip, 0.5f);
    for (int i = 0; i < 10; i++) Step(clip->Length());
    EXPECT_TRUE(source->IsPlaying());
    source->SetLoop(false);
    EXPECT_GT(FramesUntilSilent(0.01f), 0) << "the round is finished";
}

TEST_F(AudioTest, DeactivatedSourcesAreSilent) {
    source->SetClip(clip);
    source->Play();
    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    // Playing on an inactive object must not be remembered and start the sound on activation.
    source->Play();
    source->GetObject().SetActive(true);
    EXPECT_FALSE(source->IsPlaying());
    source->SetClip(nullptr);
    source->Play();
    EXPECT_FALSE(source->IsPlaying()) << "nothing to play";
}

TEST_F(AudioDeviceTest, StreamsALongClipToItsEnd) {
    clip = Assets::Load<AudioClip>("StreamingAssets/backgroundmusic/Music/Scramble");
    source->SetClip(clip);
    // Eight times the speed keeps the test short; the time expected below is divided by 8 as well.
    source->SetPitch(8);
    source->Play();
    const double start = Clock::Stopwatch();
    while (source->IsPlaying() && Clock::Stopwatch() < start + 200) {
        Step(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_GT(Clock::Stopwatch() - start, clip->Length() / 8 * 0.9);
}

TEST_F(AudioTest, ALoopIsReadWithoutAGap) {
    // The buffer has room for two rounds. Without looping one round is written and its size
    // returned; with looping the buffer is filled, and its second half, compared from the back,
    // must equal the clip again.
    const std::vector<int16_t> once = clip->Decode();
    std::vector<int16_t> twice(2 * once.size());
    EXPECT_EQ(clip->Open()(twice, false), once.size());
    EXPECT_EQ(clip->Open()(twice, true), twice.size());
    EXPECT_TRUE(std::equal(once.rbegin(), once.rend(), twice.rbegin()));
}

TEST_F(AudioTest, UnpacksItsSamplesAndRefusesDamage) {
    std::vector<int16_t> samples = clip->Decode();
    // The samples of all channels are counted together, so the length in seconds is their number
    // divided by frequency times channels.
    EXPECT_NEAR(static_cast<float>(samples.size()) / static_cast<float>(clip->Frequency() * clip->Channels()),
                clip->Length(), 0.001f);
    EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 4000);

    Bytes file = Assets::Load<FileAsset>("StreamingAssets/sounds/Sounds/DoorOpen")->bytes;
    EXPECT_ANY_THROW(AudioClip(Bytes{}));
    EXPECT_ANY_THROW(AudioClip(Bytes(file.begin(), file.begin() + 200)));
    EXPECT_ANY_THROW(AudioClip(Bytes(5000, 'O')));
    Bytes scratched = file;
    // Damage starts in the middle, so the beginning of the file stays readable and the decoder
    // gets to the bad part. Throwing and returning samples are both fine.
    for (size_t i = scratched.size() / 2; i < scratched.size(); i += 7) scratched[i] ^= 0x55;
    try {
        AudioClip(std::move(scratched)).Decode();  // what is left of it, and no crash
    } catch (const std::runtime_error&) {
    }
    ExpectErrors(errors.size());
}
