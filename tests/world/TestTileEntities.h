/*
 * Stands in for the tile entity managers, so that tests can see what blocks register and decide
 * what they find. TestTileEntities hands out one manager for each block id, and all of them write
 * to its single Registered list. Finding is separate from registering: GetEntity returns what Put
 * has stored in a manager's Entities, and only signs are stored on registration.
 */
#pragma once

#include <map>
#include <unordered_map>
#include <vector>

#include "items/Item.h"
#include "tileentities/Anvil.h"
#include "tileentities/Bed.h"
#include "tileentities/BedManager.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Chest.h"
#include "tileentities/CraftingTableManager.h"
#include "tileentities/Door.h"
#include "tileentities/Dropper.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "tileentities/SignManager.h"

namespace Vantor::Cubora {

// A tile entity that only notes who took it.
template <typename Kind>
struct TestTileEntity : Kind {
    IPlayerController* User = nullptr;

    std::string TileName() const override { return "own name"; }
    Vector3i WorldPos() const override { return {}; }
    // Taken for the first who asks.
    bool Lock(IPlayerController* player) override {
        // A second call fails even for the same player, as nothing here clears User.
        if (User) return false;
        User = player;
        return true;
    }
};

struct TestDoor : TestTileEntity<Door> {
    bool Closed = true;

    bool IsClosed() const override { return Closed; }
    bool TryOpenCloseDoor() override {
        Closed = !Closed;
        return true;
    }
};

// What a block asked a manager to keep.
struct Registration {
    ItemId Manager;
    Vector3i Place;
    std::string Name;
    std::shared_ptr<ITileEntity> Entity;  // null when the manager is to make one

    // Entities are compared as pointers, so two registrations match only if they hold the same
    // object or both hold none.
    bool operator==(const Registration&) const = default;
};

// Finds what the test has put, and notes what blocks register.
template <class Base>
struct TestKindManager : Base {
    TestKindManager(IServiceLocator* container, ItemId id, std::vector<Registration>& registered)
        : Base(container), Id(id), Registered(registered) {}

    // An unknown place gives null, and operator[] leaves that null entry in the map. Only the
    // position is used, the rest of place is ignored.
    std::shared_ptr<ITileEntity> GetEntity(Vector3iD place) override { return Entities[place.Pos]; }
    // Only notes the call: the entity isn't put into Entities, so GetEntity won't find it
    // afterwards.
    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD place, const std::string& name) override {
        Registered.push_back({Id, place.Pos, name, std::move(entity)});
        return true;
    }
    bool RegisterEntity(Vector3iD place, const std::string& name) override {
        return RegisterEntity(nullptr, place, name);
    }

    ItemId Id;
    std::vector<Registration>& Registered;
    std::unordered_map<Vector3i, std::shared_ptr<ITileEntity>> Entities;
};

struct TestBeds : TestKindManager<BedManager> {
    using TestKindManager::TestKindManager;

    SleepingFail TryToLieOnBed(IPlayerController&, Vector3i) override { return SleepingFail::Enemies; }
};

struct TestSigns : TestKindManager<SignManager> {
    using TestKindManager::RegisterEntity;
    using TestKindManager::TestKindManager;

    // Notes the id it is given instead of its own, and stores a sign at once, which GetBlankSign
    // then finds at the same place.
    bool RegisterEntity(Vector3i place, ItemId id, const std::string& name) override {
        Registered.push_back({id, place, name, nullptr});
        Entities[place] = std::make_shared<TestTileEntity<Sign>>();
        return true;
    }
    std::shared_ptr<Sign> GetBlankSign(Vector3i place) override {
        return std::dynamic_pointer_cast<Sign>(Entities[place]);
    }
};

// A manager for every block but air. One door stands wherever one is looked for.
class TestTileEntities : public ITileEntityManager {
public:
    std::vector<Registration> Registered;
    // Shared by all places, so opening it at one position opens it everywhere.
    std::shared_ptr<TestDoor> AnyDoor = std::make_shared<TestDoor>();

    explicit TestTileEntities(IServiceLocator* container)
        : _container(container),
          _beds(container, ItemId::Bed, Registered),
          _signs(container, ItemId::Sign_item, Registered) {}

    template <class Entity>
    std::shared_ptr<Entity> Put(ItemId manager, Vector3i place) {
        auto entity = std::make_shared<Entity>();
        ManagerOf(manager).Entities[place] = entity;
        return entity;
    }

    IBaseTileEntityManager* GetTileEntityManager(ItemId id) override {
        // Beds and signs have managers with overrides of their own, kept outside the map. The
        // signs are reached by Wall_Sign, though they note Sign_item as their id.
        if (id == ItemId::Bed) return &_beds;
        if (id == ItemId::Wall_Sign) return &_signs;
        return id == ItemId::Air ? nullptr : &ManagerOf(id);
    }
    std::shared_ptr<ITileEntity> RepairTileEntity(ItemId id, Vector3iD place) override {
        return id == ItemId::Wooden_door ? AnyDoor : ManagerOf(id).GetEntity(place);
    }
    void UnregisterTileEntities() override {}
    void UnregisterTileEntity(const BlockData&, Vector3iD) override {}
    void UnregisterTileEntitiesOnChunk(Chunk2i) override {}

private:
    using Manager = TestKindManager<Cubora::CraftingTableManager>;

    // Makes the manager when an id is first asked for. A std::map doesn't move its elements, so
    // pointers from GetTileEntityManager stay valid as others are added.
    Manager& ManagerOf(ItemId id) { return _managers.try_emplace(id, _container, id, Registered).first->second; }

    IServiceLocator* _container;
    std::map<ItemId, Manager> _managers;
    TestBeds _beds;
    TestSigns _signs;
};

}  // namespace Vantor::Cubora
