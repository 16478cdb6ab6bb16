/*
 * Small helpers for items, world cells, light, blueprints, delayed calls, teams and reports,
 * mostly translating one type into another or passing a call on. They hold no state of their own:
 * what they need comes from the arguments, the item set, the service locator or the preferences.
 * Blueprint marks are the one thing stored here, written on the main thread and read back by key.
 * The light comparisons share one brightness, and the delayed calls share two small routines.
 */
#include "common/GameUtils.h"

#include <fmt/format.h>

#include "blueprints/Blueprint.h"
#include "common/DirectionExtension.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Web.h"
#include "environment/DayNightTimeManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"
#include "ui/ILocalizationController.h"
#include "world/processes/PortalData.h"
#include "world/processes/portals/PortalPatternSettings.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// --- Items

std::shared_ptr<const Item> Utils::GetItem(ItemId itemId, uint8_t decorId) {
    return ItemSet::GetItem(itemId, decorId);
}

std::shared_ptr<const Item> Utils::GetItem(ItemId itemId, PotionType potionType) {
    // For potions the decor id carries the potion type.
    return GetItem(itemId, static_cast<uint8_t>(potionType));
}

std::shared_ptr<Item> Utils::GetItemClone(ItemId itemId, int decorId, int count, int potionLvl) {
    // The decor id is cut to a byte, so only 0 to 255 arrive unchanged.
    return ItemSet::GetItemClone(itemId, static_cast<uint8_t>(decorId), count, potionLvl);
}

// The first match wins: an item with both a weapon type and a tool type reports the weapon's
// material.
ItemMaterial Utils::GetItemMaterial(const Item& item) {
    const ItemProperties& properties = item.ItemProperties;
    if (properties.Armor.ArmorType != ArmorType::None) return properties.Armor.ItemMaterial;
    if (properties.Weapon.WeaponType != WeaponType::None) return properties.Weapon.ItemMaterial;
    if (properties.Tool.ToolType != ToolType::None) return properties.Tool.ItemMaterial;
    return ItemMaterial::None;
}

// -1 for what goes first, the same for all that go last.
static int ShopRank(ItemMaterial material) {
    switch (material) {
        case ItemMaterial::None:
        case ItemMaterial::Bow: return -1;
        case ItemMaterial::Wooden: return 0;
        case ItemMaterial::Leather: return 1;
        case ItemMaterial::Stone: return 2;
        case ItemMaterial::Iron: return 3;
        case ItemMaterial::Golden: return 4;
        case ItemMaterial::Dimond: return 5;
        default: return 6;
    }
}

// Tells whether a is listed before b. Wooden (0) comes before Iron (3). Materials from Dimond on
// fail the middle test, so among them none comes before another.
bool Utils::CompareWith(ItemMaterial a, ItemMaterial b) {
    const int rank = ShopRank(a);
    return rank < 0 || (rank < ShopRank(ItemMaterial::Dimond) && rank < ShopRank(b));
}

// Looks for this very object by address, so a clone of a furniture item isn't found. What neither
// store holds is taken to belong to the editors' manager, without a search there. The caller
// doesn't own the returned manager.
FurnitureManager* Utils::GetFurnitureSharedManager(const Item& item, IServiceLocator& container) {
    for (FurnitureManager* store : {&*container.SharedFurnitureManager(), &*container.FurnitureManager()}) {
        const auto& items = store->FurnitureItems();
        if (std::any_of(items.begin(), items.end(), [&](const auto& own) { return own.get() == &item; })) return store;
    }
    return container.EditorsFurnitureManager();
}

// --- The world

BlockDataPosition Utils::GetBlockDataPosition(IWorld& world, const Vector3iD& position, bool fillPositions) {
    // Only Pos is handed on, so the caller has to pass the right world.
    return world.GetBlockDataPosition(position.Pos, fillPositions);
}

BlockData Utils::GetBlockData(IWorld& world, const Vector3iD& position) {
    return world.GetBlockData(position.Pos);
}

// A position without a chunk gives default light instead of failing.
LightData Utils::GetLightData(const BlockDataPosition& position) {
    return position.Chunk ? position.Chunk->GetLightData(position.InChunkPos) : LightData();
}

// The height belongs to the whole column, so y plays no part. Without a chunk it is 0.
int Utils::GetHeight(const BlockDataPosition& position) {
    return position.Chunk ? position.Chunk->GetHeight(position.InChunkPos.x, position.InChunkPos.z) : 0;
}

// Entities isn't named here and starts at its default. The fields must stay in the order in which
// PortalData declares them.
PortalData Utils::ToPortalData(const PortalPatternSettings& pattern, DimensionType dimension) {
    return {.DimensionType = dimension,
            .Position = pattern.PortalPosition,
            .IsDirectionX = pattern.IsDirrectionX(),
            .PlayerPosition = pattern.PlayerPosition,
            .Corners = pattern.Corners};
}

// Turns about the vertical axis only: East gives 270, while Up and Down give 0, the same as South.
Engine::Vector3 Utils::ToEuler(Direction direction) {
    return {0, RotationY(direction), 0};
}

// --- Light

// The brighter of the cell's two lights. Until there is a sky, it is day.
static int Brightness(LightData light, IServiceLocator& container) {
    const DayNightTimeManager* sky = container.DayNightTime();
    const float level = sky ? sky->SkyLightLevelNormalized() : 1;
    // Only sky light fades with the time of day. With block light 7 and sky light 15, a level of 1
    // gives 15, but a level of 0.2 gives max(7, 3) = 7.
    return std::max<int>(light.BlockLight(), Engine::RoundToInt(level * static_cast<float>(light.SkyLight())));
}

// This and the four comparisons below use the same rounded brightness, so for one light and one
// sky level they agree with each other.
bool Utils::LessThen(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) < value;
}
bool Utils::LessOrEqual(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) <= value;
}
bool Utils::Equal(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) == value;
}
bool Utils::MoreThen(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) > value;
}
bool Utils::MoreOrEqual(LightData light, int value, IServiceLocator& container) {
    return Brightness(light, container) >= value;
}

// --- Shared blueprints

static std::string BuiltKey(const std::string& id) {
    // The key is what links a stored mark to its blueprint. With another format, marks that are
    // already saved would no longer be found.
    return "Blueprints._" + id + ".Built";
}
static std::string UnlockUsedKey(const std::string& id) {
    return "Blueprints._" + id + ".UnlockUsed";
}

// Sets a mark for good; nothing here clears one. The work is handed to the main thread, so a read
// on another thread right after the call may still miss the mark. The key is moved into the task
// because the task may run after this function has returned.
static void Mark(std::string key) {
    InvokeInMainThread([key = std::move(key)] {
        // Spares a save when the mark is already there.
        if (Engine::Preferences::GetInt(key) == 1) return;
        Engine::Preferences::SetInt(key, 1);
        Engine::Preferences::Save();
    });
}

// Only the value 1 counts as marked.
bool Utils::IsBlueprintBuilt(const std::string& id) {
    return Engine::Preferences::GetInt(BuiltKey(id)) == 1;
}
bool Utils::IsUnlockUsed(const std::string& id) {
    return Engine::Preferences::GetInt(UnlockUsedKey(id)) == 1;
}
// For a blueprint that isn't shared the answer is no, and the preferences aren't even read.
bool Utils::IsBuilt(const Blueprint& blueprint) {
    return blueprint.SharedInfo.IsShared() && IsBlueprintBuilt(blueprint.Uid());
}
bool Utils::IsUnlockUsed(const Blueprint& blueprint) {
    return blueprint.SharedInfo.IsShared() && IsUnlockUsed(blueprint.Uid());
}
void Utils::SetBlueprintAsBuilt(const std::string& id) {
    Mark(BuiltKey(id));
}
// Takes the bare id and doesn't test for sharing; the overload that takes a Blueprint does that
// when reading.
void Utils::SetBlueprintUnlockUsed(const std::string& id) {
    Mark(UnlockUsedKey(id));
}

// --- Later

Engine::Routine Utils::WaitAndRun(float seconds, std::function<void()> action) {
    // The arguments live in the routine itself, so the caller's own copies may be gone by the time
    // the wait ends. An empty action makes this a plain delay.
    co_yield Engine::Seconds{seconds};
    if (action) action();
}

// With zero or fewer frames the loop is passed over, and the action runs in the routine's first
// step.
static Engine::Routine SkipAndRun(int frames, std::function<void()> action) {
    for (; frames > 0; frames--) co_yield Engine::NextFrame;
    if (action) action();
}

// The routine goes into a Task for the caller, while the overload below has the given component
// run it.
Task Utils::DeferredCall(float seconds, std::function<void()> action) {
    return Task(WaitAndRun(seconds, std::move(action)));
}
Engine::Routine Utils::DeferredCall(Engine::Component& owner, float seconds, std::function<void()> action) {
    return owner.StartRoutine(WaitAndRun(seconds, std::move(action)));
}
Task Utils::SkipFrames(int frames, std::function<void()> action) {
    return Task(SkipAndRun(frames, std::move(action)));
}

// --- Teams

Engine::Color Utils::ToColor(Team team) {
    // Blue, red, green, yellow is the order of teams 1 to 4 here, in ToDecorColor, in ToColorText
    // and in ToTeamName. A change to one has to be made in all four.
    switch (team) {
        case Team::Team_1: return Engine::Color::Blue;
        case Team::Team_2: return Engine::Color::Red;
        case Team::Team_3: return Engine::Color::Green;
        case Team::Team_4: return Engine::Color::Yellow;
        default: return Engine::Color::White;
    }
}

ColorId Utils::ToDecorColor(Team team) {
    switch (team) {
        case Team::Team_1: return ColorId::Blue;
        case Team::Team_2: return ColorId::Red;
        case Team::Team_3: return ColorId::Green;
        case Team::Team_4: return ColorId::Yellow;
        default: return ColorId::White;
    }
}

// Picks the horizontal axis with the larger step and ignores y: (3, 5, -2) gives East. On a tie z
// decides, so (2, 0, -2) gives South, as does a zero vector.
Direction Utils::ToFourDirections(Vector3i way) {
    if (std::abs(way.x) > std::abs(way.z)) return way.x > 0 ? Direction::East : Direction::West;
    return way.z > 0 ? Direction::North : Direction::South;
}

// Wraps the name in a rich text colour tag. Team_3 has no case of its own and shares the default
// green.
std::string Utils::ToColorText(const std::string& nickName, Team team) {
    switch (team) {
        case Team::Team_1: return "<color=#0000FF>" + nickName + "</color>";
        case Team::Team_2: return "<color=#FF0000>" + nickName + "</color>";
        case Team::Team_4: return "<color=#FFFF00>" + nickName + "</color>";
        default: return "<color=#00FF00>" + nickName + "</color>";
    }
}

std::string Utils::ToTeamName(Team team) {
    constexpr UIElement Names[] = {UIElement::BlueTeam, UIElement::RedTeam, UIElement::GreenTeam,
                                   UIElement::YellowTeam};
    // A team value of 0 wraps round to the largest size_t, so the single test below turns away
    // values on both sides of the table and returns an empty name.
    const size_t index = static_cast<size_t>(team) - 1;
    if (index >= std::size(Names)) return {};
    return IServiceLocator::Current().LocalizationController()->GetDescription(Names[index]);
}

// --- Reports

GameTypeExt Utils::ToGameTypeExt(const GameData& game) {
    // The order of the tests decides, because a game can meet several. A game shared by its rules
    // comes first, then a shared world by its multiplayer type, then by its sharing type, and only
    // a world that isn't shared is reported by its game type.
    const WorldData& world = game.WorldData;
    if (Rules::IsShared(game)) return GameTypeExt::MultiplayerPeer2Peer;
    if (world.SharedInfo.IsShared()) {
        switch (world.MultiplayerType) {
            case MultiplayerType::Spectator: return GameTypeExt::MultiplayerSpectator;
            case MultiplayerType::SnowballFight: return GameTypeExt::MultiplayerSnowballFight;
            case MultiplayerType::EggWars: return GameTypeExt::MultiplayerEggWars;
            case MultiplayerType::BedWars: return GameTypeExt::MultiplayerBedWars;
            // Other multiplayer types aren't an answer yet and go on to the sharing type.
            default: break;
        }
        switch (world.SharedInfo.SharingType) {
            case SharedWorldSortType::EditorsChoice: return GameTypeExt::PregeneratedEditorsChoise;
            case SharedWorldSortType::None: return GameTypeExt::NoneOrBenchmark;
            default: return GameTypeExt::PregeneratedUserSharing;
        }
    }
    switch (world.GameType) {
        case GameType::Survival: return GameTypeExt::Survival;
        case GameType::Creative: return GameTypeExt::Creative;
        // Reached only by worlds that aren't shared; a shared one has returned by now.
        default: throw std::out_of_range("gameType");
    }
}

// Takes a fraction, where 1 means 100 percent. A bound belongs to the interval below it: 0.5 fails
// the test for more than 0.5 and gives Interval_26_50, while 0.51 gives Interval_51_75.
Interval100_25Type Utils::To100_25(float value) {
    if (value > 1) return Interval100_25Type::Interval_MoreThen100;
    if (value > 0.75f) return Interval100_25Type::Interval_76_100;
    if (value > 0.5f) return Interval100_25Type::Interval_51_75;
    if (value > 0.25f) return Interval100_25Type::Interval_26_50;
    return value > 0 ? Interval100_25Type::Interval_0_25 : Interval100_25Type::Interval_LessThen0;
}

std::string Utils::AsString(Interval100_25Type interval) {
    return ToString(interval);
}

std::string Utils::AsString(const PortalData& portal) {
    return fmt::format("Portal at {} in {}, along {}, player at {}, {} waiting", portal.Position.ToString(),
                       ToString(portal.DimensionType), portal.IsDirectionX ? 'x' : 'z',
                       portal.PlayerPosition.ToString(), portal.Entities.size());
}

std::string Utils::AsString(const Engine::WebRequest& request) {
    // The result is read only once the request is done; until then just the method and address are
    // reported.
    if (!request.Done()) return fmt::format("{} {}: waiting", request.method, request.address);
    return fmt::format("{} {}: {} {}", request.method, request.address, request.Result().status,
                       request.Result().error);
}

// --- Copies and materials

Engine::Ref<Engine::SceneObject> Utils::Copy(const Engine::SceneObject& objectTemplate) {
    return Engine::Instantiate(objectTemplate);
}

// A null material gives null. The render queue is set explicitly, so the copy is drawn at the same
// point in the order as its source.
Engine::Ref<Engine::Material> Utils::Copy(const Engine::Ref<Engine::Material>& material) {
    if (!material) return nullptr;
    auto copy = material->Copy();
    copy->SetRenderQueue(material->RenderQueue());
    return copy;
}

std::vector<Engine::Ref<Engine::Material>> Utils::GetFrunitureMaterials(const MeshData& mesh,
                                                                        IServiceLocator& container) {
    const WorldObjects& objects = *container.WorldObjects();
    std::vector<Engine::Ref<Engine::Material>> materials;
    // Adds one material per visited layer, in the order of the visits. An index in the list is
    // therefore not a layer number: if layers 0 and 3 are visited, entry 1 belongs to layer 3.
    ForEachLayer(mesh.Layers(), [&](int layer, int) { materials.push_back(objects.FurniturePreviewMaterial(layer)); });
    return materials;
}

}  // namespace Vantor::Cubora
