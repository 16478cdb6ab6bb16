/*
 * Checks that game events start the right sounds, at the right volume, and that these end when
 * they should. Most tests first load the sound and biome tables, then call the sound manager and
 * look through the playing audio sources by clip name. Loading and some starts take time, so the
 * tests wait with Until or pass a set number of ticks before they look. Biome music and background
 * tracks are told apart by looping.
 */
#include <set>
#include <thread>

#include "EnvironmentTest.h"
#include "environment/sound/BundledClip.h"
#include "environment/sound/PlayerBackgroundMusicController.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

class SoundTest : public EnvironmentTest {
protected:
    void LoadTables() {
        // Both loads finish later, so the wait needs both flags.
        Sounds().LoadSounds({});
        Sounds().LoadBiomeMusic({});
        Until([] { return Sounds().IsLoaded() && Sounds().BiomeMusicIsLoaded(); });
    }
    static Engine::Vector3 Here() { return Player().TrPosition(); }
    // The music of the lands loops; these do not.
    static auto Tracks() {
        auto music = Playing("Music/");
        std::erase_if(music, [](const auto& source) { return source->Loop(); });
        return music;
    }
};

TEST_F(SoundTest, EveryEventHasItsClip) {
    LoadTables();
    ISoundManager& sounds = Sounds();
    using S = ISoundManager;
    const auto expectSound = [](int line, auto play) {
        // No tick passes between the two counts, so no other sound can end or begin in between,
        // and the event must add exactly one source.
        const size_t before = Playing().size();
        play();
        EXPECT_EQ(Playing().size(), before + 1) << "event " << line;
    };
    // Counts through all the lists to name the event that fails: 0 to 7 are those without a place,
    // 8 to 38 those with one, and then come four for each block kind. Number 45 is Grass_Block
    // being built.
    int number = 0;
    // Members in one braced list must share a type, so events that take a position have a list of
    // their own.
    for (auto event : {&S::PlayButtonClick, &S::PlayLvlUp, &S::PlayRewardOpenWindows, &S::PlayClaimReward,
                       &S::PlayItemPurchased, &S::PlayQuestCompleted, &S::PlayPortalSound, &S::PlayRaining})
        expectSound(number++, [&] { (sounds.*event)(); });
    for (auto event : {&S::PlayJump,
                       &S::PlayGrounded,
                       &S::PlayPickUp,
                       &S::PlayDrop,
                       &S::PlayPain,
                       &S::PlayExperienceOrb,
                       &S::PlayItemBroken,
                       &S::PlaySwimming,
                       &S::PlayFarmSound,
                       &S::PlayTrowelUse,
                       &S::PlayChestOpen,
                       &S::PlayChestClose,
                       &S::PlayDoorOpen,
                       &S::PlayDoorClose,
                       &S::PlayItemSplash,
                       &S::PlayFlintAndSteel,
                       &S::PlayExtinguish,
                       &S::PlayExplosionSound,
                       &S::PlayLightning,
                       &S::PlaySplashPotion,
                       &S::PlayPullTheBaitSound,
                       &S::PlayBaitLandedSound,
                       &S::PlayRocketTakeoff,
                       &S::PlayRocketExplosion,
                       &S::PlayPigBoost,
                       &S::PlayHorseTameAttempt,
                       &S::PlayOcelotSit,
                       &S::PlayEndermanTp,
                       &S::PlayLeash,
                       &S::PlayUnleash,
                       &S::PlaySheersSound})
        expectSound(number++, [&] { (sounds.*event)(Here()); });
    for (ItemId kind :
         {ItemId::Stone, ItemId::Grass_Block, ItemId::Sand, ItemId::Gravel, ItemId::Wool, ItemId::Leaves}) {
        const BlockData cell(kind, 0);
        expectSound(number++, [&] { sounds.PlayStep(cell, Here(), nullptr, false); });
        expectSound(number++, [&] { sounds.PlaySingleDig(BlockOf(cell), Here()); });
        expectSound(number++, [&] { sounds.PlayBlockBuilt(BlockOf(cell), Here()); });
        expectSound(number++, [&] { sounds.PlayBlockDestroyed(BlockOf(cell), Here()); });
    }
    EXPECT_TRUE(sounds.GetClip(SoundEntityType::Fuse));
}

TEST_F(SoundTest, ASoundWaitsForItsTableAndComesFromAnyThread) {
    // The place is read while the lambda is made, on the test's own thread; only the call to the
    // sound manager runs on the other. The tables are left unloaded, so the sound has to be kept
    // until they arrive.
    std::thread([at = Here()] { Sounds().PlayChestOpen(at); }).join();
    Until([] { return !Playing("ChestOpen").empty(); });
    Until([] { return Playing("ChestOpen").empty(); });
}

TEST_F(SoundTest, WhatCannotBeHeardIsNotStarted) {
    LoadTables();
    // 31 blocks away is too far to hear. The second call is near but at volume 0, and one check
    // covers both.
    Sounds().PlayDrop(Here() + Engine::Vector3::Up * 31);
    Locator().GameSettings()->SetSoundVolume(0);
    Sounds().PlayDrop(Here());
    EXPECT_TRUE(Playing("Drop").empty());
    EXPECT_FALSE(Sounds().PlayAudioClip("NoSuchSound", {}));

    const BundledClip missing(AssetBundleType::Sounds, "Sounds/Missing");
    // The first Clip() is null, so || asks a second time. One expected error means that the
    // failure is reported once and not at each request.
    EXPECT_FALSE(missing.Clip() || missing.Clip());
    ExpectErrors(1);
}

TEST_F(SoundTest, EatingRepeatsWithPausesUntilItsLastBiteIsOver) {
    LoadTables();
    Guid id;
    Sounds().PlayEat(Here(), FoodType::Eatable)->Execute([&](AudioSourceData& sound) { id = sound.Guid(); });
    // Silence after the first bite and then sound again show the pause and the repeat.
    Until([] { return Playing("Eat").empty(); });
    Until([] { return !Playing("Eat").empty(); });
    // Stopped this way, the bite that is sounding plays to its end, so it is still heard right
    // after the call. Its data is gone 40 ticks later.
    Sounds().StopPlayingAudioClip(id, true);
    EXPECT_FALSE(Playing("Eat").empty());
    Ticks(40);
    EXPECT_FALSE(Sounds().TryGetAudioSourceData(id));
}

TEST_F(SoundTest, LeavingBeforeTheWorldIsBuiltKeepsTheVolume) {
    Locator().GameSettings()->SetSoundVolume(0.7f);
    LoadTables();
    // The number is needed to open the same world again and is read before leaving it.
    const int world = Locator().GameData()->WorldData.WorldId;
    LeaveWorld();
    OpenWorld(world);
    Locator().LoadGame();
    Until([] { return Locator().GameInjected(); });
    // What follows has a meaning only while the world is still being built, so the test stops here
    // if it is done already.
    ASSERT_FALSE(World().IsWorldBuilded());
    Sounds().PlayLvlUp();
    EXPECT_TRUE(Playing("LvlUped").empty());
    EXPECT_EQ(Locator().GameSettings()->SoundVolume(), 0.7f);

    Locator().LoadMenu();
    Until([] { return Locator().MenuInjected(); });
    Sounds().PlayLvlUp();
    // The silence during the building must not have reached the setting: in the menu the sound has
    // the chosen 0.7 again.
    EXPECT_EQ(Playing("LvlUped").at(0)->Volume(), 0.7f);
}

TEST_F(SoundTest, BiomeMusicCrossFadesEvenAfterOneThatCouldNotStart) {
    LoadTables();
    Ticks(70);
    EXPECT_EQ(Playing("Meadow").size(), 1) << "the menu's tune goes on";
    Locator().GameSettings()->SetSoundVolume(1);
    // At music volume 0 the Tundra music cannot start. The Desert music must still come in after
    // it, although there is nothing to fade out.
    Locator().GameSettings()->SetMusicVolume(0);
    Sounds().PlayBiomeMusic(BiomeId::Tundra);
    Ticks(5);
    Locator().GameSettings()->SetMusicVolume(0.5f);
    Sounds().PlayBiomeMusic(BiomeId::Desert);
    Ticks(70);
    Sounds().PlayBiomeMusic(BiomeId::Hell);
    Ticks(31);
    // After 31 ticks the change is about half done: the old and the new music are both near 0.05,
    // half of the full 0.1 that a music volume of 0.5 gives here. Using at(0) throws if nothing
    // plays, where [] would be undefined.
    EXPECT_NEAR(Playing("Dunes").at(0)->Volume(), 0.05f, 0.01f);
    EXPECT_NEAR(Playing("Embers").at(0)->Volume(), 0.05f, 0.01f);
    Ticks(40);
    // 71 ticks after the change the old music has gone and the new one has its full volume.
    ASSERT_EQ(Playing("Music/").size(), 1);
    EXPECT_FLOAT_EQ(Playing("Embers").at(0)->Volume(), 0.1f);
}

TEST_F(SoundTest, BackgroundTracksFollowEachOtherWithoutRepeating) {
    Locator().GameSettings()->SetMusicVolume(1);
    PlayerBackgroundMusicController music(&Locator(), &Player());
    music.Play();
    Until([&] { return music.State() == BackgroundMusicType::Playing; });
    std::set<Engine::AudioClip*> tracks;
    for (int i = 0; i < 4; i++) {
        const auto clip = Tracks().at(0)->Clip();
        // The set keeps clips by address, so a track that came twice would leave fewer than 4.
        tracks.insert(clip.Get());
        music.PlayNextTrack();
    }
    EXPECT_EQ(tracks.size(), 4);

    const auto last = Tracks().at(0)->Clip();
    // One long step carries the player past the end of the track, so the next must start by itself
    // and be a different one.
    Engine::Step(last->Length() + 1);
    Until([] { return !Tracks().empty(); });
    EXPECT_NE(Tracks().at(0)->Clip(), last);
    music.Stop();
    EXPECT_TRUE(Tracks().empty());
}

}  // namespace Vantor::Cubora
