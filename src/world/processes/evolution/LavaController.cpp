/*
 * Lets a visited cell of flowing lava start at most one fire. It looks around the cell one above
 * the lava, then around the cell two above, and turns to the blocks at the lava itself if neither
 * look lit anything. Each of the three steps must first pass a roll of 0.66, so a visit often does
 * less.
 */
#include "world/processes/evolution/LavaController.h"

#include "frame/RandomManager.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

namespace {

constexpr float ChanceToSpread = 0.66f;
constexpr int ShoreAttempts = 3;

// The 26 cells around one, x outermost, and that one at the end.
constexpr std::array<Vector3i, 27> AroundAndCentre = [] {
    std::array<Vector3i, 27> offsets;
    size_t next = 0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            for (int z = -1; z <= 1; z++)
                if (x || y || z) offsets[next++] = {x, y, z};
    return offsets;
}();

}  // namespace

void LavaController::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    if (place.BlockData().ItemId() != ItemId::Flowing_Lava) return;
    for (int height : {1, 2})
        if (Chance(ChanceToSpread) && TryToSpread(evolved, place.Shift({0, height, 0}))) return;
    if (Chance(ChanceToSpread)) LightShore(evolved, place);
}

bool LavaController::TryToSpread(EvolvedBlocks& evolved, const BlockDataPosition& centre) const {
    if (!centre.Chunk) return false;
    for (Vector3i offset : AroundAndCentre) {
        // TNT anywhere around wins over plain fire, and the true result ends the visit.
        if (IdAt(centre, offset) != ItemId::TNT) continue;
        IgniteTNT(centre.Shift(offset));
        return true;
    }
    // One cell is drawn and not redrawn: if it isn't air the step fails, even where another of the
    // 27 would do.
    const BlockDataPosition place = centre.Shift(AroundAndCentre[size_t(RandomManager::Next(AroundAndCentre.size()))]);
    if (!place.Chunk || place.BlockData().ItemId() != ItemId::Air) return false;
    auto burns = [&](Vector3i step) { return BlockOf(BlockAt(place, step)).Flammability() > 0; };
    if (IdAt(place, Vector3i::Down) == ItemId::Flowing_Lava || std::ranges::none_of(Vector3i::Directions4, burns))
        return false;
    SetFire(evolved, place);
    return true;
}

void LavaController::LightShore(EvolvedBlocks& evolved, const BlockDataPosition& lava) const {
    std::array untried = Vector3i::Directions27;
    for (int attempt = 0; attempt < ShoreAttempts; attempt++) {
        Vector3i& offset = untried[size_t(attempt)];
        // Moving the pick to the front of this local copy keeps the tries distinct: try 0 draws
        // from 0 to 26, try 1 from 1 to 26.
        std::swap(offset, untried[size_t(RandomManager::Next(attempt, untried.size()))]);
        const BlockData shore = BlockAt(lava, offset);
        if (shore.ItemId() != ItemId::Flowing_Lava && BlockOf(shore).Flammability() > 0 &&
            IdAt(lava, offset + Vector3i::Up) == ItemId::Air)
            return SetFire(evolved, lava.Shift(offset + Vector3i::Up));
    }
}

}  // namespace Vantor::Cubora
