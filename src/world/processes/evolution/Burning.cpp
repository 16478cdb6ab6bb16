/*
 * Runs one random tick of a fire cell. Evolve first rules out fire that burns for ever and fire
 * that must go out at once, then lights at most one air cell nearby, eats at most one block beside
 * it, and last ages the fire or puts it out. Changes go straight into the world as well as into
 * the shared batch, so each step sees what the earlier ones wrote.
 */
#include "world/processes/evolution/Burning.h"

#include "environment/WeatherController.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int YoungFire = 2, OldestFire = 8;
constexpr int HighestSpark = 4;
constexpr float BurnOutChance = 0.25f;
constexpr std::array FireFaces{Vector3i::Up,   Vector3i::Down,  Vector3i::Forward,
                               Vector3i::Back, Vector3i::Right, Vector3i::Left};

}  // namespace

bool Burning::BurnsForEverOn(const BlockData& ground) {
    uint8_t decorId = ground.DecorId();
    return Is::OneOf(Helper::ConvertSlopeIdToDefaultId(ground.ItemId(), decorId), ItemId::Netherrack,
                     ItemId::Magma_Block);
}

void Burning::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    BlockData fire = place.BlockData();
    const BlockData ground = BlockAt(place, Vector3i::Down);
    // On such ground the fire skips everything below: it doesn't spread, eat or age, and this rule
    // doesn't put it out even beside water.
    if (fire.ItemId() != ItemId::Fire || BurnsForEverOn(ground)) return;
    auto facesOf = [&](ItemId id) {
        return size_t(std::ranges::count_if(FireFaces, [&](Vector3i face) { return IdAt(place, face) == id; }));
    };
    if (facesOf(ItemId::Flowing_Water) > 0 || facesOf(ItemId::Air) == FireFaces.size())
        return DestroyBlock(evolved, place);

    const BlockDataPosition tinder = FindTinder(place);
    if (tinder.Chunk) SpreadTo(evolved, tinder);
    // Must come before CanSpread is asked below: a fire that has just eaten its last fuel then
    // dies in the same tick.
    Consume(evolved, place);

    const int age = fire.AdditionalData();
    // Ages 0 and 1 need neither tinder nor solid ground. From age 2 on the fire needs both.
    const bool isFed = age < YoungFire || (tinder.Chunk && BlockOf(ground).IsCollider());
    if (!isFed || !CanSpread(place)) return DestroyBlock(evolved, place);
    if (age < OldestFire) {
        fire.SetAdditionalData(uint8_t(age + 1));
        Write(evolved, place, fire);
    } else if (BlockOf(ground).Flammability() <= 0 && Chance(BurnOutChance)) {
        DestroyBlock(evolved, place);
    }
}

bool Burning::CanSpread(const BlockDataPosition& place) {
    bool hasFuel = false;
    for (Vector3i face : FireFaces) {
        const BlockData side = BlockAt(place, face);
        if (side.ItemId() == ItemId::Flowing_Water) return false;
        hasFuel |= BlockOf(side).Flammability() > 0;
    }
    return hasFuel;
}

BlockDataPosition Burning::FindTinder(const BlockDataPosition& fire) {
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= HighestSpark; y++)
            for (int z = -1; z <= 1; z++) {
                // Reaches one cell sideways and down but four up. The lowest x wins, then the
                // lowest y.
                const BlockDataPosition place = fire.Shift({x, y, z});
                if (place.Chunk && place.BlockData().InnerItemId() == ItemId::Air &&
                    IdAt(place, Vector3i::Down) != ItemId::Flowing_Lava && CanSpread(place))
                    return place;
            }
    return {};
}

// Each burnable face is a chance of its own.
void Burning::SpreadTo(EvolvedBlocks& evolved, const BlockDataPosition& tinder) const {
    // Flammability serves directly as the probability: two faces of 0.2 catch with 1 - 0.8 * 0.8 =
    // 0.36.
    auto catches = [&](Vector3i face) { return Chance(BlockOf(BlockAt(tinder, face)).Flammability()); };
    if (std::ranges::any_of(FireFaces, catches) && Container.World()->CanChangeBlock(tinder.WorldPos))
        SetFire(evolved, tinder);
}

void Burning::Consume(EvolvedBlocks& evolved, const BlockDataPosition& fire) const {
    // One roll is shared by all faces. At 0.5, fuel with an encouragement of 0.3 is eaten and fuel
    // with 0.6 stays.
    const float heat = RandomManager::NextFloat();
    for (Vector3i face : FireFaces) {
        const Block& fuel = BlockOf(BlockAt(fire, face));
        if (fuel.Flammability() > 0 && fuel.FireEncouragement() < heat) return DestroyBlock(evolved, fire.Shift(face));
    }
}

void Burning::DestroyBlock(EvolvedBlocks& evolved, const BlockDataPosition& place) const {
    // Takes eaten fuel as well as the fire itself. TNT isn't removed here but lit later, so it
    // still counts as fuel for the rest of this tick.
    if (place.BlockData().ItemId() == ItemId::TNT) return IgniteTNT(place);
    Break(evolved, place, false);
    Container.WeatherController()->RemoveFireToProcess(place.WorldPos);
}

}  // namespace Vantor::Cubora
