/*
 * Works out shared rules about places, blocks, colours, plain lists and kinds of creatures. The
 * functions keep no state between calls. The two for drops read the world cell by cell through the
 * service locator, with Collides and IsCactus as their tests; the rest reckon from what they are
 * handed, except that the trade of a grown-up trader is drawn by SpawnEgg. Several conversions
 * rest on the order of enum values or table rows, so a change to either has to be followed here.
 */
#include "common/helpers/Helper.h"

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "entities/SpawnEgg.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// A coordinate between two whole numbers touches the cells of both: x = 2.3 blocks 2 and 3, x = 2
// blocks 2 alone. In height one more cell is added on top, so y = 5.4 blocks 5, 6 and 7.
bool Helper::IsBuildingOnPlayer(Engine::Vector3 p, Vector3i build) {
    // Widened to 64 bits, so that neither the negation nor the + 1 in the last line can overflow
    // an int.
    auto low = [](float v) { return int64_t{FastFloor(v)}; };
    auto high = [](float v) { return -int64_t{FastFloor(-v)}; };
    if (build.x != low(p.x) && build.x != high(p.x)) return false;
    if (build.z != low(p.z) && build.z != high(p.z)) return false;
    return build.y == low(p.y) || build.y == high(p.y) || build.y == high(p.y) + 1;
}

// The block is looked up by item and decor together, as both decide which entry of the set
// answers.
static bool Collides(IWorld& world, Vector3i cell) {
    BlockData data = world.GetBlockData(cell);
    return BlockSet::GetBlock(data.ItemId(), data.DecorId()).IsCollider();
}

static bool IsCactus(IWorld& world, Vector3i cell) {
    return world.GetBlockData(cell).ItemId() == ItemId::Cactus;
}

// Samples the line every 0.3 from the start and keeps the last cell without a collider in `free`,
// which is the answer once the next sample is blocked, too high or without a chunk. If nothing
// stops the flight, the items sink straight down to the first cell with a collider below it. With
// start equal to end the walk is skipped and they just sink.
Vector3i Helper::GetDropPosition(Engine::Vector3 start, Engine::Vector3 end, IServiceLocator& container) {
    constexpr float Step = 0.3f;
    constexpr int AboveWorld = 128;
    IWorld& world = *container.World();
    Vector3i free = Utils::ToV3i(start);
    Engine::Vector3 point = start, step = (end - start).Normalised() * Step;
    float length = Distance(start, end);
    for (float walked = 0; walked < length; walked += Step) {
        Vector3i cell = Utils::ToV3i(point);
        point += step;
        if (cell.y == AboveWorld || !world.GetChunk(cell)) return free;
        // Asked before the collision test, or a cactus that collides would count as a wall and the
        // items would rest beside it.
        if (IsCactus(world, cell)) return Vector3i::Down;
        if (Collides(world, cell)) return free;
        free = cell;
    }
    while (!Collides(world, free + Vector3i::Down)) {
        free = free + Vector3i::Down;
        if (IsCactus(world, free + Vector3i::Down)) return Vector3i::Down;
    }
    return free;
}

// Sinks to the ground below `position`, then climbs level by level. Each level tries its own
// column first and then the rings 1, 2 and 3 steps away, so a cell three steps aside on a lower
// level wins over one straight above.
Vector3i Helper::GetDropPosition(Vector3i position, IServiceLocator& container) {
    constexpr int Top = 127, Reach = 3;
    IWorld& world = *container.World();
    auto at = [&](int x, int y, int z) { return position + Vector3i(x, y, z); };
    int level = 0;
    while (!Collides(world, at(0, level - 1, 0))) level--;
    for (; position.y + level <= Top; level++) {
        // No test for ground is needed in the own column: the cell below collides, either because
        // the descent ended on it or because the previous level found it blocked.
        if (!Collides(world, at(0, level, 0))) return at(0, level, 0);
        for (int i = 1; i <= Reach; i++) {
            for (int j = -i; j <= i; j++) {
                for (int k = -i; k <= i; k++) {
                    // Keeps just the rim of the diamond, as the inner cells had their turn with a
                    // smaller i: for i = 2 it leaves 8 of 25 cells.
                    if (std::abs(j) + std::abs(k) != i) continue;
                    if (!Collides(world, at(j, level, k)) && Collides(world, at(j, level - 1, k)))
                        return at(j, level, k);
                }
            }
        }
    }
    return position;
}

// Widened before std::abs, since the lowest 32-bit number has no positive counterpart in 32 bits.
// A hash of −7 gives 7 % 4 = 3.
Direction Helper::GetLiliPadDirection(Vector3i worldPos) {
    return static_cast<Direction>(std::abs(static_cast<int64_t>(worldPos.GetHashCode())) % 4);
}

// Rounds to the nearest cell, halves upwards: 2.5 becomes 3 and −2.5 becomes −2.
Vector3i Helper::WorldToMapPos(Engine::Vector3 p) {
    return {FastFloor(p.x + 0.5f), FastFloor(p.y + 0.5f), FastFloor(p.z + 0.5f)};
}

Vector3i Helper::GetPlayerWorldPosition(Engine::Vector3 p) {
    Vector3i cell = Utils::ToV3i(p);
    return {cell.x, FastFloor(p.y), cell.z};
}

// Compares four times the squared distance with the squared diameter, which avoids fractions for
// odd diameters. A diameter of 2 gives the origin and its four neighbours, 3 gives all nine chunks
// around the origin. The factor 16 turns chunks into blocks.
std::vector<Vector2i> Helper::CirclePointsEnumerator(int d) {
    std::vector<Vector2i> corners;
    for (int x = -d / 2; x <= d / 2; x++) {
        for (int z = -d / 2; z <= d / 2; z++)
            if (4 * (x * x + z * z) <= d * d) corners.emplace_back(16 * x, 16 * z);
    }
    return corners;
}

// An even size reaches one cell further down than up: a size of 4 around 10 covers 8 to 11. A size
// of 0 or less in one direction gives an empty list.
std::vector<Vector3i> Helper::GetBox(Vector3i center, Vector3i size) {
    Vector3i corner = center - Utils::ToV3i(Utils::ToV3(size) * 0.5f);
    std::vector<Vector3i> cells;
    for (int i = 0; i < size.x; i++) {
        for (int j = 0; j < size.y; j++) {
            for (int k = 0; k < size.z; k++) cells.push_back(corner + Vector3i(i, j, k));
        }
    }
    return cells;
}

bool Helper::IsWater(const Chunk& chunk, int x, int z, int waterHeight) {
    return IsWaterId(chunk.GetBlockId({x, waterHeight, z}));
}

bool Helper::IsLava(const Chunk& chunk, int x, int z, int waterHeight) {
    return IsLavaId(chunk.GetBlockId({x, waterHeight, z}));
}

// For most slopes the decor stays as it is. SlopeSpecial holds many blocks in one id and tells
// them apart by decor, so there `decorId` is rewritten too: 9 falls into the row that ends at 10
// and becomes Red_Sandstone with decor 9 − 8 = 1. Beyond the last row both values stay unchanged.
ItemId Helper::ConvertSlopeIdToDefaultId(ItemId itemId, uint8_t& decorId) {
    switch (itemId) {
        case ItemId::SlopeWood: return ItemId::Wood;
        case ItemId::SlopeStone: return ItemId::Stone;
        case ItemId::SlopeGlass: return ItemId::Glass;
        case ItemId::SlopeStainedClay: return ItemId::Stained_Clay;
        case ItemId::SlopeConcrete: return ItemId::Concrete;
        case ItemId::SlopeConcretePowder: return ItemId::Concrete_Powder;
        case ItemId::SlopeWoodenPlanks: return ItemId::Wooden_Planks;
        case ItemId::SlopeWool: return ItemId::Wool;
        case ItemId::SlopeSpecial: break;
        default: return itemId;
    }
    struct Range {
        int last;
        ItemId block;
        int firstDecor;  // the slope's that means decor 0
    };
    // Rows must ascend by `last` without gaps, each `firstDecor` one above the `last` before it;
    // the first row that reaches the decor wins, and the subtraction then cannot go below 0.
    static constexpr Range Ranges[] = {
        {2, ItemId::Dirt, 0},
        {4, ItemId::Sand, 3},
        {7, ItemId::Sandstone, 5},
        {10, ItemId::Red_Sandstone, 8},
        {14, ItemId::Stone_Bricks, 11},
        {15, ItemId::Soul_Sand_Block, 15},
        {16, ItemId::Snow, 16},
        {17, ItemId::Ice, 17},
        {18, ItemId::Packed_Ice, 18},
        {19, ItemId::Obsidian, 19},
        {20, ItemId::Glowstone, 20},
        {21, ItemId::Clay, 21},
        {22, ItemId::Moss_Stone, 22},
        {23, ItemId::Mycelium, 23},
        {24, ItemId::Netherrack, 24},
        {25, ItemId::Bricks, 25},
        {26, ItemId::Magma_Block, 26},
        {27, ItemId::Nether_Wart_Block, 27},
        {30, ItemId::Block_of_Quartz, 28},
        {31, ItemId::Nether_Brick, 31},
        {32, ItemId::Red_Nether_Brick, 32},
        {33, ItemId::Cobblestone, 33},
        {34, ItemId::Hardened_Clay, 34},
    };
    for (const Range& range : Ranges) {
        if (decorId > range.last) continue;
        decorId = static_cast<uint8_t>(decorId - range.firstDecor);
        return range.block;
    }
    return itemId;
}

ColorId Helper::ToColorId(const BlockData& cell) {
    switch (cell.ItemId()) {
        case ItemId::Glass:
        case ItemId::Glass_Pane:
        // The decor of glass runs one ahead of the colours: decor 1 is colour 0.
        case ItemId::SlopeGlass: return static_cast<ColorId>(cell.DecorId() - 1);
        case ItemId::Wool:
        case ItemId::Stained_Clay:
        case ItemId::Carpet:
        case ItemId::Hardened_Clay:
        case ItemId::SlopeStainedClay:
        case ItemId::SlopeConcrete:
        case ItemId::SlopeConcretePowder:
        case ItemId::SlopeWool:
        case ItemId::Concrete:
        case ItemId::Concrete_Powder:
        case ItemId::Dye: return static_cast<ColorId>(cell.DecorId());
        default: return ColorId::None;
    }
}

Engine::Color32 Helper::ToColor32(ColorId colorId) {
    static constexpr Engine::Color32 Colours[] = {
        {249, 255, 254}, {249, 128, 29}, {199, 78, 189},  {58, 179, 218}, {254, 216, 61}, {128, 199, 31},
        {243, 139, 170}, {71, 79, 82},   {157, 157, 151}, {22, 156, 156}, {137, 50, 184}, {60, 68, 170},
        {131, 84, 50},   {94, 124, 22},  {176, 46, 38},   {29, 29, 33},
    };
    // A negative number turns huge as size_t, so one comparison catches both ends.
    auto index = static_cast<size_t>(colorId);
    return index < std::size(Colours) ? Colours[index] : Engine::Color32();
}

int64_t Helper::MakeLong(int32_t left, int32_t right) {
    return Utils::MakeLong(left, right);
}

std::array<int32_t, 2> Helper::LongToDoubleInt(int64_t a) {
    const auto [high, low] = Utils::LongToDoubleInt(a);
    return {low, high};
}

std::vector<BiomeId> Helper::ToBiomeIdArray(std::span<const uint8_t> arr) {
    std::vector<BiomeId> biomes;
    for (uint8_t id : arr) biomes.push_back(static_cast<BiomeId>(id));
    return biomes;
}

// Checks the whole list before converting, so 256 or −1 throws instead of being cut to eight bits.
std::vector<uint8_t> Helper::ToByteArray(std::span<const int32_t> arr) {
    for (int32_t number : arr)
        if (!std::in_range<uint8_t>(number)) throw std::out_of_range("No byte: " + std::to_string(number));
    return {arr.begin(), arr.end()};
}

// Gaps ascend and ShellSort takes them from the back, so that its last pass has gap 1 and leaves
// the list sorted. A further gap joins at 27, 81, 243 … elements: 100 elements get 1, 4 and 13.
// Fewer than two need no pass.
std::vector<size_t> Helper::GenerateIntervals(size_t n) {
    if (n < 2) return {};
    std::vector<size_t> gaps{1};
    for (size_t elements = 27; elements <= n; elements *= 3) gaps.push_back(3 * gaps.back() + 1);
    return gaps;
}

EntityId Helper::GetChildFromAdultID(EntityId adult) {
    // Relies on the trades lying side by side in EntityId from Farmer to Leatherworker; Trader is
    // tested apart.
    bool trader = (adult >= EntityId::Farmer && adult <= EntityId::Leatherworker) || adult == EntityId::Trader;
    if (trader) return EntityId::TraderBaby;
    if (adult == EntityId::Zombie) return EntityId::ZombieBaby;
    return adult == EntityId::ZombieTrader ? EntityId::ZombieTraderBaby : adult;
}

// Not the exact reverse of GetChildFromAdultID: the child does not keep its parent's trade, so two
// calls may give different adults.
EntityId Helper::GetAdultFromChildID(EntityId child) {
    switch (child) {
        case EntityId::TraderBaby: return SpawnEgg::GetRandomTrader();
        case EntityId::ZombieBaby: return EntityId::Zombie;
        case EntityId::ZombieTraderBaby: return EntityId::ZombieTrader;
        default: return child;
    }
}

// These are the three children that GetChildFromAdultID can turn an adult into; another kind has
// to be added to all three methods.
bool Helper::IsChildEntity(EntityId id) {
    return id == EntityId::TraderBaby || id == EntityId::ZombieBaby || id == EntityId::ZombieTraderBaby;
}

bool Helper::IsSpectator(EntityId id) {
    return id == EntityId::SpectatorBoy || id == EntityId::SpectatorGirl;
}

// A damage type that is not listed respects immunity, and so does one newly added to the enum.
bool Helper::DamageDespiteImmunity(DamageType damageType) {
    switch (damageType) {
        case DamageType::None:
        case DamageType::Blast:
        case DamageType::Falling:
        case DamageType::Lightning:
        case DamageType::Lava:
        case DamageType::Anvil:
        case DamageType::RocketBlast: return true;
        default: return false;
    }
}

}  // namespace Vantor::Cubora
