/*
 * Plays one long session in a world of fixed seed and judges it by the pictures taken on the way,
 * compared with each other, and by the cells it changed. The stations lean on each other: Show
 * gathers the particle types that ShowEveryEffect counts at its end, some of them from Dive, so
 * Dive comes first, and BuildAHall sets the place that ComeBack returns to. Cells are changed
 * through Fill and Set, which record them, so they can be looked for once the world is reopened,
 * first in the same program and then after a new start.
 */
#include "Journey.h"

#include <fmt/format.h>

#include "shared/util/EnumNames.h"
#include "tileentities/Torch.h"
#include "world/processes/BeaconExtraParams.h"
#include "world/render/ExplosionEffects.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"
#include "world/render/ParticleInHandManager.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

using Pictures::Brightness;
using Pictures::Differences;

namespace {

// In this world a village stands between a forest and the sea, with a meadow beside it.
constexpr int64_t Seed = 2;
constexpr Vector3i Meadow{232, 0, 104}, Sea{84, 62, 100};

const BlockData Air = BlockDatas::AirBlock;
const BlockData StandingTorch({.ItemId = ItemId::Torch, .Height = 9, .Width = 1});
const BlockData SignalTorch({.ItemId = ItemId::Redstone_Torch_active, .Height = 9, .Width = 1});

}  // namespace

// The stations of one journey.
class WholeJourney : public Journey {
protected:
    static IParticleManager& Effects() { return *Locator().ParticleManager(); }
    static ItemId IdAt(Vector3i place) { return World().GetBlockData(place).ItemId(); }
    static Vector3 EyesAbove(Vector3i feet) { return Utils::ToV3(feet) + Vector3::Up * 1.1f; }

    void Fly() {
        Stand(Eyes(), 45, 20);
        Take("01 a new world");
        float way = FlyTo({330, 110, -20}) + FlyTo({400, 110, 100});
        TakeCulled("02 in flight");
        way += FlyTo({205, 90, 85});
        EXPECT_GE(way, 500);
    }

    void SeeTheVillage() {
        Stand(Utils::ToV3(Ground(177, 59)) + Vector3::Up * 12, 333, 16);
        TakeCulled("03 village");
        Stand(Utils::ToV3(Ground(147, 87)) + Vector3::Up * 4, 50, 8);
        const double day = Brightness(Take("04 day"));
        const double dusk = Brightness(Take("05 dusk", Ambience::Dusk));
        const double night = Brightness(Take("06 night", Ambience::Night));
        // Each light must be over 1.3 times the next: if day is 100, dusk has to stay below about
        // 77, and with dusk at 70, night below about 54. The lower limit of 5 keeps a black night
        // from passing.
        ExpectSeen(day > 1.3 * dusk && dusk > 1.3 * night && night > 5,
                   fmt::format("the light follows the day: {} {} {}", day, dusk, night));
    }

    void Dive() {
        Stand(Utils::ToV3(Sea) + Vector3::Up * 7, 65, 15);
        const Engine::Picture sea = Take("07 the sea");
        Play(10);
        ExpectSeen(Differences(Take(""), sea) > int(sea.pixels.size()) / 20, "the sea moves");
        // Towards the shore, until the ground is near.
        Vector3i place = Sea + Vector3i::Down * 3;
        while (IdAt(place + Vector3i::Down * 2) == ItemId::Flowing_Water) place.x++;
        // The loop stops once the cell two below isn't water, and on a steep shore this one may
        // not be water either. The assertion then ends Dive, but the later stations still run.
        ASSERT_EQ(IdAt(place), ItemId::Flowing_Water);
        Stand(Utils::ToV3(place) + Vector3(-4, 0.5f, 0), 25, 5);
        Take("08 under water", Ambience::Water);
        const Vector3 ahead = Eyes() + Player().TrForward() * 3;
        Show(
            "BubblesSplash", 8, [&] { Effects().ShowBubblesSplash(ahead); }, Ambience::Water);
        Show(
            "PlayerDeathInWater", 8,
            [&] {
                Effects().ShowPlayerDeath(ahead, {true, 2, true});
            },
            Ambience::Water);
    }

    static bool IsFloor(Vector3i feet) {
        return IdAt(feet) == ItemId::Air && BlockOf(World().GetBlockData(feet + Vector3i::Down)).IsCollider();
    }
    // How much floor is seen from there, looking along z.
    static int RoomAt(Vector3i feet) {
        int room = 0;
        for (int side = -1; side <= 1; side++)
            for (int step = 1; step < 20; step++) {
                // Three rays: one straight along z and one to each side, half a block sideways per
                // step. The division cuts towards zero, so step 5 gives -2, 0 and 2. With 19 steps
                // each, 57 is the most.
                const Vector3i ahead = feet + Vector3i(side * step / 2, 0, step);
                if (IdAt(ahead + Vector3i::Up) != ItemId::Air) break;
                room += IsFloor(ahead) || IsFloor(ahead + Vector3i::Down) || IsFloor(ahead + Vector3i::Down * 2);
            }
        return room;
    }
    // The place between two heights with the most room.
    static Vector3i FindRoom(Vector3i around, int lowest, int highest) {
        // Tries 17 by 17 columns, 4 cells apart, at each height from the lowest up; around.y isn't
        // used. RoomAt runs only where there is floor, and of equal places the first stays. More
        // than 20 is asked for below, so one free ray of 19 cells isn't enough.
        Vector3i best;
        int most = 0;
        for (int x = -32; x <= 32; x += 4)
            for (int z = -32; z <= 32; z += 4)
                for (Vector3i feet(around.x + x, lowest, around.z + z); feet.y <= highest; feet.y++)
                    if (const int room = IsFloor(feet) ? RoomAt(feet) : 0; room > most) most = room, best = feet;
        EXPECT_GT(most, 20);
        return best;
    }
    // Where something that is let go there comes to lie.
    static Vector3i FloorBelow(Vector3i place) {
        while (IdAt(place + Vector3i::Down) == ItemId::Air) place.y--;
        return place;
    }
    void Light(Vector3i place, const BlockData& cell = StandingTorch) {
        Set(place, cell);
        Effects().ShowTorchEffect(place, {place, cell});
    }

    void GoDownIntoACave() {
        // Ground needs the column's chunk to be loaded, which holds because ShowEveryEffect has
        // left the player at the meadow. The entrance shares x and z with the cave, so the Fill
        // below digs a shaft one cell wide.
        const Vector3i cave = FindRoom(Meadow, 12, 40), entrance = Ground(cave.x, cave.z);
        Fill(cave, entrance, Air);
        for (int y = entrance.y; y > cave.y; y--) {
            Place(EyesAbove({cave.x, y, cave.z}), 0, 60);
            Play(1);
        }
        Stand(EyesAbove(cave), 0, 5);
        const double dark = Brightness(Take(""));
        for (Vector3i step : {Vector3i(1, 1, 3), Vector3i(-3, 1, 8), Vector3i(4, 1, 11), Vector3i(0, 1, 17)})
            if (IdAt(cave + step) == ItemId::Air) Light(FloorBelow(cave + step));
        Play(10);
        ExpectSeen(Brightness(TakeCulled("09 a cave")) > 1.2 * dark, "torches light the cave");
        // The hall is 13 wide inside, so -6 puts the cave's column on its middle line. Its passage
        // runs to corner z + 13, which is cave z - 1, so it opens right behind the player.
        BuildAHall(cave + Vector3i(-6, 0, -14));
    }

    // With all that shines, flows and lets light through.
    void BuildAHall(Vector3i corner) {
        auto fill = [&](Vector3i from, Vector3i to, const BlockData& cell) { Fill(corner + from, corner + to, cell); };
        // Order matters, as later fills overwrite earlier ones: first a solid block of bricks,
        // then the room cut out of it, then floor, passage and pools. The bricks left at height -2
        // are the bed under the water and lava that are set into the floor at -1.
        fill({-1, -2, -1}, {13, 5, 11}, BlockData(ItemId::Stone_Bricks));
        fill({0, 0, 0}, {12, 4, 10}, Air);
        fill({0, -1, 0}, {12, -1, 10}, BlockData(ItemId::Wooden_Planks));
        fill({5, 0, 11}, {7, 2, 13}, Air);
        fill({5, 0, 11}, {7, 2, 11}, BlockData(ItemId::Glass));
        fill({1, -1, 7}, {3, -1, 10}, BlockData(ItemId::Flowing_Water));
        fill({2, 0, 10}, {2, 4, 10}, BlockData(ItemId::Flowing_Water));
        fill({9, -1, 7}, {11, -1, 10}, BlockData(ItemId::Flowing_Lava));
        fill({10, 0, 10}, {10, 4, 10}, BlockData(ItemId::Flowing_Lava));
        fill({0, 0, 3}, {0, 2, 6}, BlockData(ItemId::Bookshelf));
        Set(corner + Vector3i(6, -1, 5), BlockData(ItemId::Netherrack));
        Set(corner + Vector3i(6, 0, 5), BlockData(ItemId::Fire));
        Stand(EyesAbove(corner + Vector3i(6, 0, 0)), 0, 8);
        _hall = Eyes();
        const Engine::Picture hall = Take("10 dug and built");
        // The fire fills the middle of the picture.
        auto flames = [](const Engine::Picture& picture) {
            // At 1280 by 720 this is row 345 from x 601 to 677, so 77 pixels. Water and lava
            // moving elsewhere in the picture can't make the check pass.
            std::vector<Engine::Color32> row;
            for (int x = picture.width * 47 / 100; x < picture.width * 53 / 100; x++)
                row.push_back(picture.At(x, picture.height * 48 / 100));
            return row;
        };
        Play(3);
        ExpectSeen(flames(Take("")) != flames(hall), "the fire flickers");
    }

    void VisitTheNether() {
        GoTo(DimensionType::Nether, {40, 60, -200});
        const Vector3i place = FindRoom({40, 0, -200}, 34, 48);
        Set(place, BlockData(ItemId::Obsidian));
        Stand(EyesAbove(place + Vector3i::Up), 0, 8);
        ExpectSeen(Brightness(Take("11 the Nether", Ambience::Nether)) > 15, "the Nether is never dark");
        GoTo(DimensionType::Upper, Utils::ToV3(Meadow));
    }

    // From the menu to the hall. Returns how many of the changed cells weren't found on the way.
    int ComeBack(int worldId) {
        OpenWorld(worldId);
        Enter();
        const int lost = LostCells();
        // LostCells may end far away or in the other dimension. This restores both the place and
        // the dimension under which the next Fill is recorded.
        GoTo(DimensionType::Upper, _hall);
        return lost;
    }

    // Of the sections that the game's camera has culled, none would be seen. Returns the picture.
    Engine::Picture TakeCulled(const std::string& name) {
        // The second picture is taken from the same spot with no tick played in between, but with
        // the hidden renderers switched on. A difference means that a section was hidden though it
        // could be seen.
        const Engine::Picture picture = Take(name);
        std::vector<Engine::Ref<ChunkletGO>> culled = Engine::Scenes::FindAll<ChunkletGO>();
        // Culled sections whose renderer is still on were drawn in the first picture already, so
        // they would prove nothing.
        std::erase_if(culled, [](const auto& view) { return !view->Culled() || view->RendererEnabled(); });
        EXPECT_GT(culled.size(), 20u) << name;
        for (const auto& view : culled) view->SetRendererEnabled(true);
        EXPECT_EQ(Differences(Take(""), picture), 0) << name;
        for (const auto& view : culled) view->SetRendererEnabled(false);
        return picture;
    }

    // --- Effects

    // `start` shows it at the stage, in front of the camera; its picture is taken so many ticks later.
    template <class Start>
    void Show(const std::string& name, int ticks, Start start, const Ambience& ambience = Ambience::Day) {
        // The camera must be in place before. An effect is checked twice: each system of an active
        // Particle must hold live particles, and the picture must differ from one taken after
        // everything has been cleared.
        start();
        Play(ticks);
        const Engine::Picture picture = Take("effect " + name, ambience);
        for (const auto& effect : Engine::Scenes::FindAll<Particle>()) {
            if (!effect->IsActive()) continue;
            for (const auto& system : effect->GetObject().GetComponentsInChildren<Engine::ParticleSystem>())
                EXPECT_FALSE(system->Particles().empty()) << name << ": " << system->GetObject().Name();
            _seen.insert(effect->ParticleType);
            effect->Hide();
        }
        // Also reaches systems that belong to no Particle. Without clearing, particles already in
        // the air would still be in the second picture.
        for (const auto& system : Engine::Scenes::FindAll<Engine::ParticleSystem>())
            system->Stop(false, Engine::ParticleSystem::StopBehavior::StopEmittingAndClear);
        ExpectSeen(Differences(Take("", ambience), picture) > 0, name);
    }
    void Watch(float distance, float pitch = 15) {
        // Backs away from the stage along the line of sight, so the stage stays in the middle.
        // With distance 4 and pitch 15 the eyes are about 3.9 blocks back and 1 block above the
        // point looked at.
        const Vector3 back = Engine::Quat::Euler(pitch, 70, 0) * Vector3::Forward * -distance;
        Place(Utils::ToV3(_stage) + Vector3::Up * 0.4f + back, 70, pitch);
    }

    void ShowEveryEffect() {
        Stand(Utils::ToV3(Meadow) + Vector3::Up * 80, 70, 0);
        _stage = Ground(Meadow.x, Meadow.z);
        Fill(_stage - Vector3i(9, 0, 4), _stage + Vector3i(4, 5, 4), Air);
        Fill(_stage - Vector3i(2, 1, 2), _stage + Vector3i(2, -1, 2), BlockData(ItemId::Stone_Bricks));
        ShowEffectsInTheAir();
        ShowEffectsOfBlocks();
        ShowEffectsInWater();
        ShowPiecesOfBlocks();
        ShowFlamesInHand();
        // Counts distinct types, including those shown in Dive. A new ParticleType fails here
        // until some Show makes it appear.
        EXPECT_EQ(_seen.size(), ValuesOf<ParticleType>().size());
    }
    void ShowEffectsInTheAir() {
        const Vector3 place = Utils::ToV3(_stage), head = place + Vector3::Up * 0.5f;
        Watch(10, 12);
        Show("TNT", 5, [&] { Effects().ShowTNT(head); });
        Show("explosion", 12, [&] {
            Engine::Instantiate(*Locator().WorldObjects()->ExplosionEffects)
                ->GetComponent<ExplosionEffects>()
                ->PlayExplosionEffects(head, 4);
        });
        // Looks up from near the ground: the fireworks are 15 blocks on in x, 5 in z and 12 above
        // the eyes, which is about 37 degrees up at a yaw of 72.
        Place(place + Vector3(-9, 1, -3), 70, -35);
        Show(
            "Fireworks", 12,
            [&] {
                Effects().ShowFireworks(place + Vector3(6, 13, 2), Engine::Color{1, 0.3f, 0.6f});
            },
            Ambience::Night);
        Watch(4);
        Show("Potion", 7, [&] { Effects().ShowPotion(place, 9); });
        Show("TraderLvlup", 12, [&] { Effects().ShowTraderLvlup(head); });
        Show("Love", 40, [&] { Effects().ShowParticles(head, ParticleType::Love, 60); });
        Show("SnowballHit", 4, [&] { Effects().ShowSnowballHit(head); });
        Show("PlayerDeath", 8, [&] { Effects().ShowPlayerDeath(head, {.IsGirl = false, .Duration = 2}); });
    }
    void ShowEffectsOfBlocks() {
        Watch(2.5f);
        for (auto [name, cell] : {std::pair("Torch", StandingTorch), std::pair("TorchElectrium", SignalTorch)}) {
            Set(_stage, cell);
            Show(name, 20, [&, cell = cell] { Light(_stage, cell); });
        }
        Set(_stage, BlockData({.ItemId = ItemId::Burning_Furnace, .Face = Direction::West}));
        Show("BurningFurnace", 30, [&] { Effects().ShowBurningFurnace(_stage, Direction::West); });
        Watch(4);
        Set(_stage, BlockData(ItemId::Enchantment_Table));
        Show("EnchantmentTable", 40, [&] { Effects().ShowEnchantmentTableEffect(_stage); });
        Place(Utils::ToV3(_stage) + Vector3(-9, 1.5f, -3), 70, -12);
        Set(_stage, BlockData({.ItemId = ItemId::Campfire, .Height = 11}));
        Show("SignalSmoke", 160, [&] { Effects().ShowSignalSmoke(Utils::ToV3(_stage), {}); });
        const Vector3i glass = _stage + Vector3i::Up * 3;
        Set(_stage, BlockData(ItemId::Beacon));
        Set(glass, BlockData(ItemId::Glass, 15));
        // The beam has two parts: 3 blocks up to the glass, then from the glass to height 128.
        // With the stage at 70, the glass is at 73 and the second part is 55 long.
        Show("BeaconBeam", 30, [&] {
            Effects().ShowBeaconBeam(_stage, {{{{255, 255, 255, 255}, _stage, 3, true},
                                               {{230, 110, 110, 255}, glass, 128 - glass.y, false}}});
        });
        Fill(_stage, glass, Air);
    }
    void ShowEffectsInWater() {
        const Vector3i surface = _stage + Vector3i::Down;
        // A basin 3 by 3 and 3 deep, with the outer ring of the brick layer left as its rim. The
        // last Fill closes it again for the effects that follow.
        Fill(_stage - Vector3i(1, 3, 1), surface + Vector3i(1, 0, 1), BlockData(ItemId::Flowing_Water));
        Watch(3.5f, 30);
        Show("WaterSplash", 5, [&] { Effects().ShowWaterSplash(Utils::ToV3(surface)); });
        Show("Fishing", 15, [&] { Effects().ShowFishingBubbles(Utils::ToV3(_stage)); });
        Fill(_stage - Vector3i(1, 3, 1), surface + Vector3i(1, 0, 1), BlockData(ItemId::Stone_Bricks));
    }
    void ShowPiecesOfBlocks() {
        const BlockData bricks(ItemId::Bricks);
        Watch(3.5f, 20);
        // The block stays for both pictures that Show compares, so it is the flying pieces that
        // have to make the difference.
        Show("block put", 5, [&] {
            Effects().ShowBlockPutParticles(_stage, bricks);
            Fill(_stage, _stage, bricks);
        });
        Show("block hit", 20, [&] { Effects().ShowBlockHitParticles(_stage, bricks); });
        Set(_stage, Air);
        Show("block shrinking", 2, [&] { Effects().ShowBlockDigParticles(_stage, bricks, true); });
        Show("block dug", 9, [&] { Effects().ShowBlockDigParticles(_stage, bricks, true); });
    }
    void ShowFlamesInHand() {
        auto hand = Engine::SceneObject::Create("Hand", &Player().Camera()->GetTransform())
                        ->AddComponent<ParticleInHandManager>();
        hand->GetTransform().SetLocalPosition({0.4f, -0.2f, 0.8f});
        hand->OnDynamicLightStateChanged(true);
        for (ParticleType type : {ParticleType::TorchInHand, ParticleType::TorchElectriumInHand})
            Show(ToString(type), 20, [&] { hand->ShowParticle(type); });
        hand->HideActiveParticle();
    }

    Vector3 _hall;

private:
    Vector3i _stage;
    std::set<ParticleType> _seen;
};

TEST_F(WholeJourney, TheWorldIsSeenChangedAndFoundAgain) {
    StartProgram(RenderDistance());
    const int id = CreateWorld(Seed);
    Enter();
    Fly();
    SeeTheVillage();
    Dive();
    ShowEveryEffect();
    GoDownIntoACave();
    VisitTheNether();

    LeaveWorld();
    EXPECT_EQ(ComeBack(id), 0) << "cells are lost after leaving the world";
    const Vector3i pillar = Utils::ToV3i(_hall) + Vector3i(2, -1, 4);
    // Changed after the first return, in a session that ends with Close and no LeaveWorld, so the
    // second return tests that way out too. It stands 2 blocks to the right and 4 ahead of the
    // eyes, for the last picture.
    Fill(pillar, pillar + Vector3i::Up, BlockData(ItemId::Block_of_Gold));
    Close();

    StartAgain();
    EXPECT_EQ(ComeBack(id), 0) << "cells are lost after closing the window inside the world";
    Stand(_hall, 0, 8);
    Take("12 found again");
    Close();
}

}  // namespace Vantor::Cubora
