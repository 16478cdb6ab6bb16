#pragma once

#include <string>
#include "common/Utils.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/building/IBuildManager.h"
#include "support/PlayTest.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

// The real game, and a building site that can be turned. Parts are set and used by the player's own operations.
class CircuitTest : public PlayTest {
protected:
    explicit CircuitTest(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}

    // Each of the four is turned by another quarter, and lies across the corner of four columns.
    void UseSite(int quarter) {
        const Vector3i corner(At().x & ~15, At().y, At().z & ~15);
        _quarters = quarter;
        _site = corner + Turned({16, 0, 16}) - Turned({2, 0, 1});
        if (!std::exchange(_isLevel.at(size_t(quarter)), true)) Level(17, 13);
        Place(Utils::ToV3(corner + Vector3i::Up * 12), 0);
    }
    // Paves the ground up to that cell, where plants and lakes may be.
    void Level(int width, int length) const {
        for (int x = -3; x < width; x++)
            for (int z = -2; z < length; z++) {
                World().SetBlock(Cell(x, -1, z), BlockData(ItemId::Stone));
                for (int y = 0; y < 4; y++) World().SetBlock(Cell(x, y, z), BlockData(ItemId::Air));
            }
    }
    Vector3i Turned(Vector3i step) const {
        for (int i = 0; i < _quarters; i++) step = {step.z, step.y, -step.x};
        return step;
    }
    Vector3i Cell(int x, int y, int z) const { return _site + Turned({x, y, z}); }
    BlockData BlockAt(int x, int y, int z) const { return World().GetBlockData(Cell(x, y, z)); }
    ItemId IdAt(int x, int y, int z) const { return BlockAt(x, y, z).ItemId(); }
    bool IsLit(int x, int y, int z) const { return IdAt(x, y, z) == ItemId::Active_Redstone_Lamp; }

    // Against the block that `against` leads to, by a player who looks along `look`.
    void Build(ItemId id, Vector3i cell, Vector3i against = Vector3i::Down, Vector3i look = Vector3i::Right) const {
        const Vector3i support = cell + Turned(against);
        const Engine::Vector3 normal = Utils::ToV3(cell - support);
        const AABBRaycastResult hit{SurroundingBlock(support, World().GetBlockData(support), true, false), normal,
                                    Utils::ToV3(support) + normal * 0.5f, 3};
        const BuildRequest request{.Hit = hit,
                                   .Player = Player(),
                                   .LookDirection = Utils::ToV3(Turned(look)),
                                   .ItemId = id,
                                   .IsBlock = true,
                                   .Item = ItemSet::GetItemClone(id, 0)};
        EXPECT_TRUE(Locator().GeneralBuildManager()->Build(request).Success) << int(id) << " " << cell.ToString();
    }
    // One that pushes along `way`.
    void BuildFacing(ItemId id, Vector3i cell, Vector3i way) const {
        const auto faces = [&](Direction face) { return Utils::ToV3i(face) == Turned(way); };
        Build(id, cell, Vector3i::Down, -way);
        EXPECT_TRUE(faces(World().GetBlockData(cell).FaceDirection())) << int(id);
    }
    static void Use(Vector3i cell) {
        EXPECT_TRUE(BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator()));
    }
    static void Dig(Vector3i cell) { Locator().GeneralBuildManager()->Dig(cell, &Player(), false); }
    static void SignalTicks(int count) { Ticks(2 * count); }

    // On the ground; x runs along the rows and z down them. # stone, s slime, - wire, L lever, B button, O lamp,
    // > < v ^ repeaters, ) ( torches on the block at their open side, P and S pistons that push along x.
    void Draw(const std::vector<std::string>& rows) const {
        for (bool torches : {false, true})
            for (size_t z = 0; z < rows.size(); z++)
                for (size_t x = 0; x < rows[z].size(); x++)
                    if ((rows[z][x] == '(' || rows[z][x] == ')') == torches) Draw(rows[z][x], Cell(int(x), 0, int(z)));
    }

    Vector3i _site;
    int _quarters = 0;

private:
    std::array<bool, 4> _isLevel{};

    void Draw(char sign, Vector3i cell) const {
        using enum ItemId;
        using V = Vector3i;
        switch (sign) {
            case '#': return Build(Stone, cell);
            case 's': return Build(Slime, cell);
            case '-': return Build(Redstone, cell);
            case 'L': return Build(Lever, cell);
            case 'B': return Build(Stone_Button, cell);
            case 'O': return Build(Inactive_Redstone_Lamp, cell);
            case '>': return Build(Redstone_Repeater_inactive, cell, V::Down, V::Right);
            case '<': return Build(Redstone_Repeater_inactive, cell, V::Down, V::Left);
            case 'v': return Build(Redstone_Repeater_inactive, cell, V::Down, V::Forward);
            case '^': return Build(Redstone_Repeater_inactive, cell, V::Down, V::Back);
            case ')': return Build(Redstone_Torch_active, cell, V::Left);
            case '(': return Build(Redstone_Torch_active, cell, V::Right);
            case 'P': return BuildFacing(Piston, cell, V::Right);
            case 'S': return BuildFacing(Sticky_Piston, cell, V::Right);
        }
    }
};

}  // namespace Vantor::Cubora
