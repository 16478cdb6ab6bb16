/*
 * Lets tests run block code in a small world whose services note what they are asked. TestGame is
 * the locator that blocks receive; it owns the world, the player and several managers, and returns
 * itself for sounds, building, spawning, network and texts. A test puts blocks into the world,
 * acts through Tap, Place or Build, and then reads the cells and notes such as Sounds, Dropped or
 * Announced. The notes pile up, since nothing here clears them.
 */
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "TestTileEntities.h"
#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/EffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/WeatherController.h"
#include "frame/events/EventManager.h"
#include "frame/records/GameData.h"
#include "frame/services/EmptyLocator.h"
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureManager.h"
#include "furniture/FurnitureSerializer.h"
#include "items/Item.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/PlayerLeashController.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "redstone/RedstoneManager.h"
#include "redstone/TripwireHookManager.h"
#include "redstone/components/RedstoneDayLightSensor.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/Guid.h"
#include "shared/util/EnumNames.h"
#include "support/EmptyNetwork.h"
#include "support/IdlePlayer.h"
#include "support/IdleServices.h"
#include "support/NoTexts.h"
#include "support/SilentSounds.h"
#include "tools/converter/ConverterWorld.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/PaintingController.h"
#include "world/processes/PortalManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

// Four chunks around the origin, without light, meshes or events of their own.
class TestWorld : public ConverterWorld {
public:
    struct Change {
        Vector3i Position;
        BlockData Old, New;
    };
    std::vector<Change> Announced;

    explicit TestWorld(IServiceLocator& container) : ConverterWorld(container) {
        // Corners at -16 and 0 on both axes cover the cells from -16 to 15. All four chunks are
        // taken before the second loop, so that each finds its neighbours.
        for (int x : {-16, 0})
            for (int z : {-16, 0}) TakeChunk({x, z});
        // Links them.
        for (const Vector2i corner : Corners()) TakeChunk(corner).CheckNeighborsAndUpdateMeshOval(Vector2i::Undefined);
    }

    BlockData At(Vector3i position) { return GetBlockData(position); }
    void Put(Vector3i position, const BlockData& data) { GetBlockDataPosition(position, false).SetBlockData(data); }
    void Put(Vector3i position, ItemId id, uint8_t decor = 0) { Put(position, BlockData(id, decor)); }

    void RiseOnBlockChanged(Chunk*, std::vector<Vector3i> positions, std::vector<BlockData> oldData,
                            std::vector<BlockData> newData, ChangeNotice) override {
        // The three lists run in parallel: entry i of each belongs to the same cell.
        for (size_t i = 0; i < positions.size(); ++i) Announced.push_back({positions[i], oldData[i], newData[i]});
    }
    bool RaiseUpdatedBlockEvents(const EvolvedBlocks& updated) override {
        // The changes are announced chunk by chunk even if Success is false, which is only passed
        // on to the caller.
        for (Chunk* chunk : updated.Chunks) {
            const UpdatedBlocks& blocks = updated.Blocks.at(chunk->WorldPos().Pos);
            RiseOnBlockChanged(chunk, blocks.WorldPositions, blocks.OldBlocks, blocks.NewBlocks, {});
        }
        return updated.Success;
    }
};

// Each field is the answer of one override, so a test sets a bonus directly, without an enchanted
// item. By default the bonuses are 0 and the factors 1.
struct TestEffects : EffectManager {
    explicit TestEffects(LivingCreature& owner) : EffectManager(owner, nullptr) {}

    bool Aqua = false;
    int DigBonus = 0;
    float Haste = 1;
    int Fortune = 0, Looting = 0;
    // A function instead of a number, called anew for each request, so a test can let the answer
    // vary. It has to be a plain function or a lambda without captures.
    int (*FortuneFactor)() = [] { return 1; };
    float UncommonBonus = 0, RareBonus = 0, EquipmentBonus = 0;
    bool SilkTouch = false;

    bool AquaAffinity() const override { return Aqua; }
    int DigMultiplayer() const override { return DigBonus; }
    float HasteFactor() const override { return Haste; }
    int FortuneLvl() const override { return Fortune; }
    int FortuneMultiplyer() const override { return FortuneFactor(); }
    int CommonDrop() const override { return Looting; }
    float UncommonDrop() const override { return UncommonBonus; }
    float RareDrop() const override { return RareBonus; }
    float EquipmentDrop() const override { return EquipmentBonus; }
    bool SilkTouchEnabled() const override { return SilkTouch; }
};

// Holds one item and counts how it is used.
class TestPlayer : public IdlePlayer, public PlayerMob, Backpack, IdleStats {
public:
    // Null until Hold is called; ItemInHand passes that on as an empty hand.
    std::shared_ptr<Item> Held;
    mutable TestEffects Effect{*this};
    bool Sneaks = false;
    // Sum of the counts given to RemoveItem, whichever item was meant. Held itself doesn't shrink.
    int Spent = 0;
    std::vector<std::shared_ptr<Item>> Given;
    int Worn = 0;
    mutable PlayerLeashController Leads;
    Vector3i Feet;
    std::vector<FoodProperties> Meals;
    std::vector<std::pair<Vector3i, SleepingFail>> Nights;

    // The player is its own mob, so this base gets a pointer to an object still being built:
    // IdlePlayer is ready by then, Backpack and the members aren't.
    TestPlayer() : Cubora::PlayerMob(this, nullptr) {}

    void Hold(ItemId id, uint8_t decor = 0) { Held = std::make_shared<Item>(1, id, decor, false); }
    void HoldTool(ItemId id, ToolType tool) {
        // Hold makes a new item, so the tool type has to be set after it and is gone with the next
        // Hold.
        Hold(id);
        Held->ItemProperties.Tool.ToolType = tool;
    }

    std::string PlayerId() const override { return "player"; }
    // One object serves as mob, backpack and stats. The methods are const but give out something
    // changeable, hence the casts, which hold as long as the player itself isn't declared const.
    Cubora::PlayerMob& PlayerMob() const override { return const_cast<TestPlayer&>(*this); }
    Cubora::Backpack& Backpack() const override { return const_cast<TestPlayer&>(*this); }
    IPlayerStats* PlayerStats() const override { return const_cast<TestPlayer*>(this); }
    Vector3i CurrentPosWorld() const override { return Feet; }
    void EatFood(const FoodProperties& food) override { Meals.push_back(food); }
    void SleepInBed(Vector3i bed, SleepingFail fail) override { Nights.emplace_back(bed, fail); }
    std::shared_ptr<Item> ItemInHand() const override { return Held; }
    void UseItemInHand(bool, ItemAction, const BlockData&) override { ++Worn; }
    void RemoveItem(const Item&, int count, RemoveOptions) override { Spent += count; }
    void AddItem(std::shared_ptr<Item> item, AddOptions) override { Given.push_back(std::move(item)); }
    void RaiseInWaterStateChanged(InLiquidState) override {}
    PlayerLeashController& Leash() const override { return Leads; }
    IEffectManager* Effects() const override { return &Effect; }
    bool IsSneaking() const override { return Sneaks; }
    bool IsDead() const override { return false; }
    void RemoveLeadLine(bool) override { LeadKnot = nullptr; }
};

// Has the same component wherever it is asked; notes what players switch and what falls.
struct TestSignals : RedstoneManager, IdleDrops {
    TestSignals() : RedstoneManager(nullptr, nullptr) {}

    // Null unless a test sets it, so by default no position has a component.
    std::shared_ptr<RedstoneComponent> Component;
    std::vector<int> Powers;
    // Ids from both DropItem and Drop in the order of the calls, without amounts or positions.
    std::vector<ItemId> Dropped;

    std::shared_ptr<RedstoneComponent> GetRedstone(Vector3i) override { return Component; }
    void Activate(Vector3i, RedstoneActivationData data) override { Powers.push_back(data.Data); }
    void DropItem(Vector3i, const BrokenBlock& block) override { Dropped.push_back(block.ItemId); }
    std::shared_ptr<DropableItem> Drop(Engine::Vector3, std::shared_ptr<Item> item, DropType, const Guid&, bool,
                                       Engine::Vector3) override {
        // The item must not be null. The caller gets null back, as no dropped object is made.
        Dropped.push_back(item->ItemId);
        return nullptr;
    }
};

// The services that blocks call, each noting what it was asked.
class TestGame : public EmptyLocator, EmptyNetwork, IPlayerManager, SilentSounds, IdleBuilder, IdleSpawner, NoTexts {
    // One signal stands for several events: InjectedMenu and InjectedGame share this one, the
    // other three share _signal. A listener can't tell which of them was raised.
    BufferedSignal _buffered;
    Signal<> _signal;

public:
    // Members are built in this order, and these already receive the game as their locator. While
    // Blocks takes its chunks, TileEntities and Signals exist, but Game, Player, Events and the
    // managers at the end don't, so nothing run from its constructor may use them.
    mutable TestTileEntities TileEntities{this};
    mutable TestSignals Signals;
    TestWorld Blocks{*this};
    Cubora::GameData Game;
    TestPlayer Player;
    std::vector<std::string> Sounds;
    std::vector<EntityData> Spawned;
    using IdleSpawner::Admit;
    Cubora::EventManager Events;
    int FallingChecks = 0;
    // The answer to CheckFallingBlock for a cell; by default nothing is let fall.
    bool LetsFall = false;

    BlockData At(Vector3i position) { return Blocks.At(position); }
    const Block& KindAt(Vector3i position) { return BlockOf(At(position)); }
    bool Tap(Vector3i position, Engine::Vector3 normal = Engine::Vector3::Up) {
        return KindAt(position).Use(&Player, position, normal, *this);
    }
    // Constructs and builds as a player does who looks north and taps the top of the block below.
    bool Place(Vector3i position, ItemId id, uint8_t decor = 0, Direction normalDirInv = Direction::Down,
               float hitHeight = 0, Engine::Vector3 look = Engine::Vector3::Forward) {
        const Block& kind = BlockSet::GetBlock(id, decor);
        BlockPlacing placing{.Position = Blocks.GetBlockDataPosition(position, false),
                             .LookDirection = look,
                             .ItemId = id,
                             .DecorId = decor,
                             .NormalDirInv = normalDirInv,
                             .HitPoint = {0, hitHeight, 0},
                             .Container = *this};
        BlockData cell;
        // Construct fills cell, and Build then puts it at the same position. If Construct refuses,
        // Build isn't called and the result is false.
        return kind.Construct(placing, cell) &&
               kind.Build({.BlockToBuild = cell, .Position = placing.Position, .Container = *this, .IsPlayer = true},
                          SendsChanges);
    }
    bool Build(Vector3i position, const BlockData& cell, bool checkOnly = false) {
        BlockBuilding building{.BlockToBuild = cell,
                               .Position = Blocks.GetBlockDataPosition(position, false),
                               .Container = *this,
                               .IsPlayer = true,
                               .CheckOnly = checkOnly};
        // Skips Construct: the cell is taken as given, and the block that builds it is found from
        // the cell itself. Use this for states that a player's placing wouldn't produce.
        return InnerBlockOf(cell).Build(building, SendsChanges);
    }
    bool SendsChanges = false;

    Cubora::PaintingController& PaintingController() override { return _paintings; }

    BufferedSignal& InjectedMenu() override { return _buffered; }
    Signal<>& EjectedMenu() override { return _signal; }
    BufferedSignal& InjectedGame() override { return _buffered; }
    Signal<>& EjectedGame() override { return _signal; }
    Signal<>& ApplicationClosed() override { return _signal; }
    // These getters are const, yet callers change what they receive. Mutable members are given out
    // directly, the others and the game itself through const_cast, which is allowed as long as no
    // TestGame is declared const.
    ServicePtr<IWorld> World() const override { return const_cast<TestWorld*>(&Blocks); }
    ServicePtr<Cubora::GameData> GameData() const override { return const_cast<Cubora::GameData*>(&Game); }
    ServicePtr<ISoundManager> SoundsManager() const override { return const_cast<TestGame*>(this); }
    ServicePtr<IBuildManager> GeneralBuildManager() const override { return const_cast<TestGame*>(this); }
    ServicePtr<SpawnManagerBase> SpawnManager() const override { return const_cast<TestGame*>(this); }
    ServicePtr<Cubora::WeatherController> WeatherController() const override { return &_weather; }
    ServicePtr<Cubora::PortalManager> PortalManager() const override { return &_portals; }
    ServicePtr<Cubora::EventManager> EventManager() const override {
        return const_cast<Cubora::EventManager*>(&Events);
    }
    ServicePtr<Cubora::FurnitureManager> FurnitureManager() const override { return &_furniture; }
    ServicePtr<INetworkContainer> Network() const override { return const_cast<TestGame*>(this); }
    IPlayerManager* PlayerManager() const override { return const_cast<TestGame*>(this); }
    IClientPlayerController* GetLocalPlayer() const override { return const_cast<TestPlayer*>(&Player); }
    // Redstone and drops are served by one object, so Signals holds the notes of both.
    ServicePtr<IRedstoneManager> RedstoneManager() const override { return &Signals; }
    ServicePtr<IDropManager> DropManager() const override { return &Signals; }
    ServicePtr<Cubora::TripwireHookManager> TripwireHookManager() const override { return &_tripwires; }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return &TileEntities; }
    ServicePtr<ILocalizationController> LocalizationController() const override { return const_cast<TestGame*>(this); }

private:
    // Stays empty, as the methods that add players do nothing. Code that walks the list finds
    // nobody; Player is reached through GetLocalPlayer.
    const std::vector<INetworkPlayer*>& GetPlayers() const override { return _players; }
    std::vector<INetworkPlayer*> GetPlayersHere() const override { return _players; }
    // Measured to the test player although the list is empty, so moving Player.Feet decides what
    // counts as near.
    float DistanceToNearest(Vector3i cell) const override { return Vector3i::Distance(Player.CurrentPosWorld(), cell); }
    INetworkPlayer* GetPlayer(const std::string&) const override { return nullptr; }
    INetworkPlayer* GetSavedPlayer(const std::string&) const override { return nullptr; }
    void AddLocalPlayer(IClientPlayerController*) override {}
    void AddPlayer(INetworkPlayer*) override {}
    void RemovePlayer(INetworkPlayer*) override {}
    void RemovePlayer(const std::string&) override {}

    void PlayFlintAndSteel(Engine::Vector3) override { Sounds.push_back("FlintAndSteel"); }
    void PlayFarmSound(Engine::Vector3) override { Sounds.push_back("FarmSound"); }
    void PlayTrowelUse(Engine::Vector3) override { Sounds.push_back("TrowelUse"); }
    void PlayDoorOpen(Engine::Vector3) override { Sounds.push_back("DoorOpen"); }
    void PlayDoorClose(Engine::Vector3) override { Sounds.push_back("DoorClose"); }
    void PlayLeash(Engine::Vector3) override { Sounds.push_back("Leash"); }
    void PlayUnleash(Engine::Vector3) override { Sounds.push_back("Unleash"); }
    void PlayExtinguish(Engine::Vector3) override { Sounds.push_back("Extinguish"); }
    void PlayPoorWater(Engine::Vector3, ItemId id) override { Note("Pour", id); }
    void PlayScoopWater(Engine::Vector3, ItemId id) override { Note("Scoop", id); }
    void PlayBlockBuilt(Engine::Vector3, ItemId id, uint8_t) override { Note("Built", id); }
    void PlayRedstoneMechanismSound(ItemId id, Engine::Vector3, bool state) override { Note(state ? "On" : "Off", id); }
    // Joins the word and the block's name with a space, so a test has to expect both, while sounds
    // without a block are noted as the bare word.
    void Note(const std::string& sound, ItemId id) { Sounds.push_back(sound + " " + std::string(NameOf(id))); }
    // Counts each request and answers with LetsFall. The overload for a plain position does
    // neither and refuses.
    bool CheckFallingBlock(const BlockDataPosition&, bool) override {
        ++FallingChecks;
        return LetsFall;
    }
    bool CheckFallingBlock(Vector3i, bool) override { return false; }
    // Accepts each entity and keeps its data, but neither the chunk nor the flags.
    bool SpawnEntity(Chunk*, const EntityData& entityData, SpawnFlags) override {
        Spawned.push_back(entityData);
        return true;
    }

    std::vector<INetworkPlayer*> _players;
    Cubora::PaintingController _paintings{this};
    mutable Cubora::TripwireHookManager _tripwires{nullptr, true};
    mutable Cubora::WeatherController _weather;
    mutable Cubora::PortalManager _portals;
    mutable Cubora::FurnitureManager _furniture{nullptr, false};
};

}  // namespace Vantor::Cubora
