/*
 * Plays particle and explosion effects in a test scene and steps its clock by hand to see what is
 * visible, for how long, and which objects are used again. Effects are started through the game's
 * particle manager, then Shown or Pieces lets ticks pass and collects the active ones. Those
 * helpers move time on themselves, so their ticks count towards an effect's life. Made counts
 * hidden objects too, which shows whether an effect came from the pool or was newly created. Tests
 * about pieces of blocks load a small generated world first.
 */
#include "RenderGame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "entities/views/EntityGo.h"
#include "support/SilentSounds.h"
#include "tileentities/Torch.h"
#include "world/processes/BeaconExtraParams.h"
#include "world/render/BlockParticlesController.h"
#include "world/render/ExplosionEffects.h"
#include "world/render/ParticleInHandManager.h"

namespace Vantor::Cubora {

namespace {

struct LoudGame : RenderGame {
    struct Sounds : SilentSounds {
        // Every sound is the same real clip. An explosion counts as busy while it is heard, which
        // needs a clip with a length.
        Engine::Ref<Engine::AudioClip> GetClip(SoundEntityType) override {
            return Engine::Assets::Load<Engine::AudioClip>("StreamingAssets/sounds/Sounds/Explode");
        }
    };
    // Mutable because the getter is const but hands out a pointer through which the manager can be
    // changed.
    mutable Sounds Speaker;
    ServicePtr<ISoundManager> SoundsManager() const override { return &Speaker; }
};

// A player with a body in the scene, so that effects have something to hang on and follow.
struct Creature : TestPlayer {
    Creature() { SetInfo({}); }
    Engine::Ref<EntityGo> Body = Engine::SceneObject::Create("Creature")->AddComponent<EntityGo>();
    EntityGo* View() const override { return Body.Get(); }
};

constexpr Vector3i Here{8, 120, 8}, There{4, 120, 4};
const Engine::Vector3 Point = Utils::ToV3(Here);

}  // namespace

class EffectsTest : public GameTest {
protected:
    // A tick is 0.05 seconds, so 20 of them make a second.
    static void Ticks(int count) { Frames(count, 0.05f); }
    static size_t Made() { return Engine::Scenes::FindAll<Particle>().size(); }
    // After a tick.
    static std::vector<Engine::Ref<Particle>> Shown() {
        Ticks(1);
        auto all = Engine::Scenes::FindAll<Particle>();
        std::erase_if(all, [](const auto& effect) { return !effect->IsActive(); });
        return all;
    }
    // Containers stay in the scene after their pieces are gone, so the type alone is not enough
    // and the main system must still be alive. This uses up two ticks.
    static std::vector<Engine::Ref<BlockParticlesContainer>> Pieces(BlockParticleType type) {
        Engine::Settle();
        Ticks(2);
        auto all = Engine::Scenes::FindAll<BlockParticlesContainer>();
        std::erase_if(all, [&](const auto& effect) { return effect->Type != type || !effect->Main->IsAlive(); });
        return all;
    }
    void LoadWorld() {
        Game.Terrain.World = std::make_unique<Tests::GeneratedWorld>(6);
        Game.LoadSquare({}, 1);
    }

    LoudGame Game;
    // Bound to the manager inside Game, so it has to be declared after it.
    IParticleManager& Effects = *Game.ParticleManager();
};

TEST_F(EffectsTest, APlaceHasOneEffectOfAKindWhichIsUsedAgain) {
    Effects.ShowBurningFurnace(Here, Direction::West);
    Effects.ShowBurningFurnace(Here, Direction::West);
    // Showing the same thing twice leaves one effect, moved half a cell to the west of the
    // furnace.
    EXPECT_EQ(Shown().at(0)->GetTransform().Position(), Point + Engine::Vector3(-0.5f, 0, 0));
    Effects.HideBurningFurnace(Here);
    EXPECT_TRUE(Shown().empty());
    Effects.ShowBurningFurnace(Here, Direction::West);
    // Hiding keeps the effect for its place, while removing frees it. The next furnace elsewhere
    // then takes it over, and only one object has been made in all.
    Effects.RemoveFurnaceEffect(Here);
    Effects.ShowBurningFurnace(There, Direction::West);
    EXPECT_EQ(Shown().at(0)->WorldPos, There);
    EXPECT_EQ(Made(), 1u);

    Effects.ShowEnchantmentTableEffect(Here);
    Effects.HideParticle(Here, ParticleType::EnchantmentTable);
    // The one effect left is the furnace at There. The table's must not appear after it was
    // hidden, even though no tick passed between the two calls.
    EXPECT_EQ(Shown().size(), 1u) << "shown and hidden in one frame";
}

TEST_F(EffectsTest, TimedEffectsEndOnceAndGoBackOnce) {
    Effects.ShowTNT(Point);
    Ticks(30);
    Effects.ShowTNT(Point);
    Ticks(38);
    // 69 ticks after the first start and 39 after the second. The first start's end would have
    // hidden it by now if it still counted.
    EXPECT_EQ(Shown().size(), 1u) << "the second start has its whole time";
    Effects.RemoveParticleFromActive(Here, ParticleType::TNT);
    Ticks(60);
    Effects.ShowTNT(Point);
    Effects.ShowTNT(Utils::ToV3(There));
    // Had the effect gone back into the pool twice, once by hand and once by its timer, both calls
    // would get the same object and only one would be seen.
    EXPECT_EQ(Shown().size(), 2u);
    Ticks(60);
    EXPECT_TRUE(Shown().empty());
}

TEST_F(EffectsTest, EveryHitOnASpotIsSeenAtWhateverTick) {
    for (int hit = 0; hit < IEngineEvents::TicksInSeconds; hit++) {
        Effects.ShowSnowballHit(Point);
        Ticks(2);
        EXPECT_FALSE(Engine::Scenes::FindFirst<Particle>()->ParticleSystem->Particles().empty()) << hit;
        // A round takes 2 + 15 = 17 ticks. As 17 and 20 share no factor, the hits begin at a
        // different point of the second each time, so an effect that depends on where the second
        // stands would fail in some round.
        Ticks(15);
    }
}

TEST_F(EffectsTest, EachPotionHasItsOwnCloud) {
    constexpr int LastPotion = 18;
    // Colours are compared as packed 32-bit values. Two potions with the same colour would make
    // the set smaller than the number of clouds.
    std::set<uint32_t> colours;
    for (int decor = 0; decor <= LastPotion; decor++) {
        Effects.ShowPotion(Point, decor);
        const auto cloud = Shown().at(0);
        EXPECT_EQ(cloud->Decor, decor);
        colours.insert(std::bit_cast<uint32_t>(Engine::Color32(cloud->ParticleSystem->startColor.At(0))));
    }
    EXPECT_EQ(colours.size(), LastPotion + 1u);
    EXPECT_EQ(Effects.Init(ParticleType::Potion, 3)->Decor, 3);
    // Asking for potion 3 again made no new object, so each decor is kept and found under its own
    // number.
    EXPECT_EQ(Made(), LastPotion + 1u);
    // An unknown decor or type gives null and not some other effect.
    EXPECT_FALSE(Effects.Init(ParticleType::Potion, LastPotion + 1));
    EXPECT_FALSE(Effects.Init(ParticleType(99), 0));
}

TEST_F(EffectsTest, WeakDevicesShowLess) {
    Game.ViewSettings.Device = DevicePerformance::Low;
    Effects.ShowBurningFurnace(Here, Direction::West);
    Effects.ShowEnchantmentTableEffect(Here);
    Effects.ShowTNT(Point);
    // Of three effects started, a weak device shows one. The splash started as a spectator must
    // not raise that number.
    EXPECT_EQ(Shown().size(), 1u);
    Game.GameData()->WorldData.MultiplayerType = MultiplayerType::Spectator;
    Effects.ShowWaterSplash(Point);
    EXPECT_EQ(Shown().size(), 1u);
}

TEST_F(EffectsTest, ATorchsFlameFollowsItsCellAndIsDrawnFromNearBy) {
    const auto camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
    camera->SetMain(true);
    Effects.ShowTorchEffect(Here, {Here, BlockData(ItemId::Redstone_Torch_active)});
    const auto flame = Shown().at(0);
    EXPECT_EQ(flame->ParticleType, ParticleType::TorchElectrium);
    // Far first and near second, so the flame has to be switched off and then on again. The effect
    // itself stays active throughout, only its renderer changes.
    for (float distance : {100.0f, 5.0f}) {
        camera->GetTransform().SetPosition(Point + Engine::Vector3::Right * distance);
        Ticks(2);
        EXPECT_EQ(flame->ParticleSystem->GetComponent<Engine::ParticleRenderer>()->Enabled(), distance < 10);
    }
    // The torch in the same cell has gone out, so the call that would show a flame takes the old
    // one away.
    Effects.ShowTorchEffect(Here, {Here, BlockData(ItemId::Redstone_Torch_inactive)});
    EXPECT_TRUE(Shown().empty());
}

TEST_F(EffectsTest, ABeamComesAndGoesWithAllItsParts) {
    const Engine::Color32 white{255, 255, 255, 255};
    // Only the part that starts at the beacon's own height is marked with the last value.
    auto beam = [&](int y, int length) { return BeamData{white, Vector3i(8, y, 8), length, y == Here.y}; };
    // Three parts of 2, 3 and 3 cells stand on one another: 120, 122 and 125.
    Effects.ShowBeaconBeam(Here, {{beam(120, 2), beam(122, 3), beam(125, 3)}});
    Ticks(1);
    EXPECT_EQ(Shown().size(), 3u);

    Effects.ShowBeaconBeam(Here, {{beam(120, 8)}});
    Ticks(1);
    // A new beam replaces the whole old one, so the parts it no longer has must go.
    ASSERT_EQ(Shown().size(), 1u) << "the glass was taken away";
    const auto& particles = Shown().front()->ParticleSystem->Particles();
    ASSERT_EQ(particles.size(), 1u);
    // One particle is stretched over the whole part: 8 cells * 0.035 = 0.28.
    EXPECT_FLOAT_EQ(particles.front().size, 8 * 0.035f);

    Effects.ShowBeaconBeam(Here, {{beam(120, 2), beam(122, 6)}});
    // Hidden before a tick has passed, so parts still waiting to appear must be dropped as well.
    Effects.HideBeaconBeam(Here);
    Ticks(2);
    EXPECT_TRUE(Shown().empty());
}

TEST_F(EffectsTest, HeartsGoWithTheirCreatureAndBackIntoThePool) {
    Creature creature;
    creature.Body->GetTransform().SetPosition(Point);
    Particle* hearts = Effects.ShowParticles(creature, ParticleType::Love, "InLove", 60);
    EXPECT_EQ(hearts->GetTransform().Position(), Point + Engine::Vector3::Up);
    EXPECT_TRUE(creature.Body->GetTransform().Find("InLove"));
    // Stopping may be asked for on another thread. The check comes after the tick in Shown, which
    // is when the effect leaves the scene and its creature.
    std::thread([&] { hearts->Stop(); }).join();
    EXPECT_TRUE(Shown().empty());
    EXPECT_FALSE(creature.Body->GetTransform().Find("InLove"));
    // Getting the same object back shows that it returned to the pool and did not go with the
    // creature.
    EXPECT_EQ(Effects.Init(ParticleType::Love, 0), hearts);
}

TEST_F(EffectsTest, AFlameInTheHandBurnsWhileTheHandGivesLight) {
    const auto hand = Engine::SceneObject::Create("Hand")->AddComponent<ParticleInHandManager>();
    hand->GetObject().SetRenderLayer(Engine::Layer::Hand);
    hand->ShowParticle(ParticleType::TorchInHand);
    // The choice is remembered while the hand gives no light, and the flame appears once the light
    // comes on.
    EXPECT_TRUE(Shown().empty());
    hand->OnDynamicLightStateChanged(true);
    const auto flame = Shown().at(0);
    // The flame has to take over the hand's layer, since it would otherwise be drawn with the
    // world.
    EXPECT_EQ(flame->GetObject().RenderLayer(), Engine::Layer::Hand);
    hand->ShowParticle(ParticleType::TorchElectriumInHand);
    EXPECT_EQ(Shown().at(0)->ParticleType, ParticleType::TorchElectriumInHand);
    hand->ShowParticle(ParticleType::TorchInHand);
    // Going back to the first kind shows the very same object, which must also be playing again
    // and not merely be active.
    EXPECT_TRUE(Shown() == std::vector{flame});
    EXPECT_TRUE(flame->ParticleSystem->IsPlaying());
    hand->HideActiveParticle();
    EXPECT_TRUE(Shown().empty());
}

TEST_F(EffectsTest, AnExplosionIsBusyWhileItIsHeard) {
    const auto explosion =
        Engine::Instantiate(*Game.WorldObjects()->ExplosionEffects)->GetComponent<ExplosionEffects>();
    Game.ViewSettings.Volume = 0;
    explosion->PlayExplosionEffects(Utils::ToV3(There), 4);
    // Without volume nothing is heard, so the explosion is free again at once.
    EXPECT_FALSE(explosion->IsPlaying());

    Game.ViewSettings.Volume = 1;
    for (auto [view, reach] : {std::pair(0, 60.0f), std::pair(1, 120.0f)}) {
        Game.ViewSettings.View = view;
        explosion->PlayExplosionEffects(Point, 4);
        // A second start while the first is still heard is ignored, so the position stays at
        // Point.
        explosion->PlayExplosionEffects(Utils::ToV3(There), 1);
        EXPECT_EQ(explosion->GetTransform().Position(), Point);
        EXPECT_EQ(explosion->GetComponent<Engine::AudioSource>()->MaxDistance(), reach);
        // After 1 second the clip is still heard, after 6 it is over, and the next round can start
        // the same object again.
        Ticks(20);
        EXPECT_TRUE(explosion->IsPlaying());
        Ticks(100);
        EXPECT_FALSE(explosion->IsPlaying());
    }
}

TEST_F(EffectsTest, PiecesFlyForAsLongAsABlockIsHit) {
    LoadWorld();
    Effects.ShowBlockHitParticles(Here, BlockData(ItemId::Stone));
    Effects.ShowBlockHitParticles(Here, BlockData(ItemId::Stone));
    // The second hit joins the first instead of adding pieces of its own, and they go on for 5
    // seconds because nothing has stopped them.
    Ticks(100);
    ASSERT_EQ(Pieces(BlockParticleType::Hit).size(), 1u);
    Effects.StopShowingBlockHitParticles(Here);
    Ticks(20);
    EXPECT_TRUE(Pieces(BlockParticleType::Hit).empty());
}

TEST_F(EffectsTest, OnlyWholeBlocksShrinkWhenDug) {
    LoadWorld();
    for (auto [id, shrinks] : {std::pair(ItemId::Stone, true), std::pair(ItemId::Glass_Pane, false)}) {
        Effects.ShowBlockDigParticles(Here, BlockData(id), true);
        const auto dig = Pieces(BlockParticleType::Dig).at(0);
        EXPECT_EQ(dig->DigCubeDecreaser->IsAlive(), shrinks);
        // Pieces must use the material the block is drawn with, and glass panes belong to another
        // submesh than stone.
        const int layer = int(shrinks ? SubmeshID::Blocks : SubmeshID::BlocksTranspert);
        EXPECT_TRUE(dig->Main->GetComponent<Engine::ParticleRenderer>()->SharedMaterial() ==
                    Game.WorldObjects()->ChunkletMaterial(layer, false));
        // With no ground found, the plane on which pieces land is put 3.5 below the block's
        // position, at 116.5.
        EXPECT_EQ(dig->CollisionPlane->Position().y, Here.y - 3.5f) << "nothing stands below";
        // Lets these pieces die, so that at(0) in the next round is the new effect.
        Ticks(60);
    }
}

TEST_F(EffectsTest, APlacedBlockRaisesDustOnceItStands) {
    LoadWorld();
    Vector3i place = There;
    for (auto [id, raisesDust] :
         {std::pair(ItemId::Stone, true), std::pair(ItemId::Glass, false), std::pair(ItemId::Sand, false)}) {
        Effects.ShowBlockPutParticles(place, BlockData(id));
        // The block isn't in the world yet, so the dust has to wait. It rises only after the batch
        // below has changed the cell and redrawn it.
        EXPECT_TRUE(Pieces(BlockParticleType::Put).empty());
        EvolvedBlocks batch;
        Game.Blocks.AddUpdatedBlock(batch, place, BlockData(id));
        Game.Blocks.UpdateBlockWithRender(batch);
        EXPECT_EQ(Pieces(BlockParticleType::Put).size(), size_t(raisesDust)) << int(id);
        Ticks(20);
        // Each block gets a cell of its own, so none of them replaces the one before.
        place.x++;
    }
}

}  // namespace Vantor::Cubora
