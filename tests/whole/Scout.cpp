/*
 * Answers a scripted player's questions about the loaded world: where blocks and creatures are,
 * which cells he can stand in or dig, and where to go for a task. Blocks and Creatures gather
 * candidates and sort them by distance from his feet. CanStand and IsSafeToDig judge single cells,
 * and Nearest tries cells outwards from a middle until such a rule agrees. Stance joins them all
 * to find a place from which a point can be reached and seen, away from monsters.
 */
#include "whole/Scout.h"

#include <algorithm>

#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::Scout {

namespace {

using Engine::Vector3;
using enum ItemId;
using Newcomer::BlockAt, Newcomer::Feet, Newcomer::IsSolid;

constexpr Vector3 EyesOverFeet{0, 1.1f, 0};
constexpr float Reach = 4.5f;

IWorld& World() {
    return *IServiceLocator::Current().World();
}

bool IsFree(Vector3i cell) {
    // Cells he can walk and see through. Water is not among them, so CanStand refuses it.
    return Is::OneOf(BlockAt(cell), Air, Shrub, Flower, Dandelion, Sunflower, Dead_Bush, Snow, Torch);
}

bool IsInSight(Vector3 eyes, const Aim& aim, Vector3i floor) {
    constexpr float Step = 0.05f;
    const Vector3 way = aim.Point - eyes;
    const float length = way.Length();
    if (length > Reach) return false;
    int obstacles = 0;
    Vector3i last = RoundToV3i(eyes);
    // Walks along the line of sight in steps of 0.05, about 20 samples to a block. With a length
    // of 0 the loop never runs, so nothing is divided by zero.
    for (float done = 0; done < length; done += Step) {
        const Vector3i cell = RoundToV3i(eyes + way * (done / length));
        // The cell of the eyes is where the walk starts, so it is never tested itself.
        if (cell == last) continue;
        if (cell == aim.Cell) break;
        // Past an edge, which the smallest error would hit.
        if (Vector3i::SqrDistance(cell, std::exchange(last, cell)) > 1) return false;
        if (Is::OneOf(BlockAt(cell), Air, Flowing_Water) || (aim.IsCreature && IsFree(cell))) continue;
        // Whatever is left must be dug away: within the number allowed, never the floor under his
        // feet, and nothing dangerous to open.
        if (++obstacles > aim.Obstacles || cell == floor || !IsSafeToDig(cell)) return false;
    }
    return true;
}

}  // namespace

std::vector<Vector3i> Blocks(ItemId id, Layer layer) {
    std::vector<Vector3i> found;
    const Vector3i feet = Feet();
    // Other kinds of stone give no cobblestone.
    auto isWanted = [id](const BlockData& cell) { return cell.ItemId() == id && (id != Stone || cell.DecorId() == 0); };
    for (Chunk2i column : World().GetAllChunksPos()) {
        const Vector3i corner(column.Pos.x, 0, column.Pos.z);
        const Chunk* chunk = World().GetChunk(corner);
        // Chunks that are absent or have no light yet are passed over, so the result covers only
        // what is ready.
        if (!chunk || !chunk->State().IsHasLight()) continue;
        // Scans downwards from three above the recorded height, or from the layer's top if that is
        // lower. For Surface and a height of 62, y runs from 65 to 58.
        for (int x = 0; x < Chunk::SIZE_X; x++)
            for (int z = 0; z < Chunk::SIZE_Z; z++)
                for (int y = std::min(layer.Highest, chunk->GetHeight(x, z) + 3); y >= layer.Lowest; y--)
                    if (isWanted(chunk->GetBlock(x, y, z))) found.push_back(corner + Vector3i(x, y, z));
    }
    std::ranges::sort(found, {}, [=](Vector3i cell) { return Vector3i::SqrDistance(cell, feet); });
    return found;
}

std::vector<LivingCreature*> Creatures(const std::function<bool(LivingCreature&)>& wanted) {
    // The pointers stay the property of the world and are good only until time passes; keep a
    // Pooled handle for longer use.
    std::vector<LivingCreature*> found;
    for (Entity* entity : IServiceLocator::Current().SpawnManager()->Entities()) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        if (creature && !creature->IsDead() && wanted(*creature)) found.push_back(creature);
    }
    std::ranges::sort(found, {}, [](auto* one) { return Engine::Distance(one->Position(), Utils::ToV3(Feet())); });
    return found;
}

bool IsMonster(const LivingCreature& creature) {
    using Kinds = SpawnManagerExtentions;
    return Kinds::IsHostileMob(creature.Id()) || Kinds::IsAggressiveAnimal(creature.Id());
}

std::vector<LivingCreature*> MonstersNear(Vector3i cell, float distance) {
    return Creatures([&](LivingCreature& creature) {
        const Vector3 way = creature.Position() - Utils::ToV3(cell);
        // The height limit is tighter than the distance: for 9 it is 4.05 up or down. The result
        // is sorted by distance from the player, not from the cell.
        return std::abs(way.y) < distance * 0.45f && way.Length() < distance && IsMonster(creature);
    });
}

bool Touches(Vector3i cell, ItemId neighbour) {
    // Looks at the six cells that share a face, not at diagonal ones.
    return std::ranges::any_of(Faces, [&](Vector3i face) { return BlockAt(cell + face) == neighbour; });
}

bool CanStand(Vector3i feet) {
    // Ground must be on this list; any other block counts as unfit, however solid.
    const bool isFirm = Is::OneOf(BlockAt(feet + Vector3i::Down), Grass_Block, Dirt, Grass_Path, Stone, Cobblestone,
                                  Sand, Sandstone, Gravel, Wooden_Planks, Obsidian, Netherrack, Snow_Block);
    return isFirm && IsFree(feet) && IsFree(feet + Vector3i::Up) && !Touches(feet, Flowing_Lava) &&
           !Touches(feet, Cactus) && !Touches(feet, Fire) && !Touches(feet, Portal);
}

bool IsSafeToDig(Vector3i cell) {
    // Sand and gravel overhead would fall into the hole, and stations and beds are spared.
    return !Is::OneOf(BlockAt(cell), Bedrock, Flowing_Lava, Void, Crafting_Table, Furnace, Burning_Furnace, Bed) &&
           !Touches(cell, Flowing_Lava) && !Touches(cell, Flowing_Water) &&
           !Is::OneOf(BlockAt(cell + Vector3i::Up), Sand, Gravel);
}

std::optional<Vector3i> PlaceToPickUp(Vector3 item) {
    constexpr float WithinGrasp = 2.1f;
    // The box alone is too generous: its corners are about 3.5 cells away, so the distance is
    // tested as well.
    return Nearest(RoundToV3i(item), 2, [&](Vector3i feet) {
        return Engine::Distance(item, Utils::ToV3(feet)) < WithinGrasp && CanStand(feet);
    });
}

std::optional<Vector3i> Nearest(Vector3i middle, int reach, const Place& wanted) {
    static std::map<int, std::vector<Vector3i>> offsetsByReach;
    std::vector<Vector3i>& offsets = offsetsByReach[reach];
    // The sorted offsets are made once for each reach and kept: 125 for a reach of 2, 35,937 for
    // 16. Equal distances keep the order of the loops, lower cells first.
    if (offsets.empty()) {
        for (int y = -reach; y <= reach; y++)
            for (int x = -reach; x <= reach; x++)
                for (int z = -reach; z <= reach; z++) offsets.emplace_back(x, y, z);
        std::ranges::stable_sort(offsets, {}, [](Vector3i way) { return Vector3i::SqrDistance(way, Vector3i::Zero); });
    }
    for (Vector3i offset : offsets)
        if (wanted(middle + offset)) return middle + offset;
    return std::nullopt;
}

std::optional<Vector3i> LevelSite(Vector3i near, Vector3i size) {
    auto isClear = [&](Vector3i corner) {
        for (int x = 0; x < size.x; x++)
            for (int z = 0; z < size.z; z++) {
                // The floor lies one below the corner and must be earth throughout, or the site is
                // not level.
                if (!Is::OneOf(BlockAt(corner + Vector3i(x, -1, z)), Grass_Block, Dirt)) return false;
                for (int y = 0; y < size.y; y++)
                    if (!IsFree(corner + Vector3i(x, y, z))) return false;
            }
        return true;
    };
    std::vector<Vector3i> lawn = Blocks(Grass_Block, Surface);
    // Blocks sorted by distance from the player; this sorts by distance from the wanted spot, and
    // ties keep the earlier order.
    std::ranges::stable_sort(lawn, {}, [=](Vector3i cell) { return Vector3i::SqrDistance(cell, near); });
    for (Vector3i cell : lawn)
        if (isClear(cell + Vector3i::Up)) return cell + Vector3i::Up;
    return std::nullopt;
}

std::optional<Vector3i> Stance(const Aim& aim) {
    auto serves = [&](Vector3i feet) {
        const Vector3i floor = feet + Vector3i::Down;
        // In the aim's own column he must be below it, with his head clear: feet at 60 allow an
        // aim at 62, but not at 61.
        const bool isBeside = feet.x != aim.Cell.x || feet.z != aim.Cell.z;
        // Taken is tested before it is called, because calling an empty std::function throws.
        return (isBeside || feet.y + 1 < aim.Cell.y) && CanStand(feet) && !(aim.Taken && aim.Taken(feet)) &&
               IsInSight(Utils::ToV3(feet) + EyesOverFeet, aim, floor) && MonstersNear(feet, aim.Clearance).empty();
    };
    // Staying put comes first, even if another place is nearer to the aim; otherwise up to 4 cells
    // along each axis are searched.
    return serves(Feet()) ? Feet() : Nearest(aim.Cell, 4, serves);
}

}  // namespace Vantor::Cubora::Scout
