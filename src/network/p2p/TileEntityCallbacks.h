#pragma once
#include <mutex>

#include "network/p2p/SharedBlocks.h"
#include "network/p2p/SharedContents.h"
#include "network/p2p/SharedMachines.h"
#include "network/p2p/SharedTiles.h"
#include "network/transport/GlobalEventListener.h"

namespace Vantor::Cubora {

// Tells the other players of a hosted world what is done to tile entities, and does the same to those here.
class TileEntityCallbacks : public Engine::Component, public IRelayMessageListener<UpdateTileEntityEvent> {
public:
    // All that comes is heard here from now on. Main thread.
    void Listen();

    // --- Of what is about to change in a container; without an item where a slot is emptied
    // A chest, or another block with slots.
    void SendUpdateChest(ItemContainer& container, const Item& item, int count, BackpackEventType eventType);
    void SendUpdateFurnace(Furnace& furnace, const Item* item, int count, FurnaceEventType eventType);
    void SendUpdateBrewingStand(BrewingStand& stand, const Item* item, int count, BrewingStandEventType eventType);
    void SendFood(Campfire& campfire, const Item& food, BackpackEventType eventType);
    // --- Of what has changed
    // It was built of something renamed.
    void SendName(const std::shared_ptr<ITileEntity>& container);
    // All that a container held has fallen out here, and mostly it has ended with that. Any thread.
    void SendSpilled(const std::shared_ptr<ITileEntity>& container, bool stays);
    void SendUpdateItemFrame(const std::shared_ptr<ItemFrame>& frame, FrameDeed deed);
    void SendUpdateSign(Sign& sign);
    // With what that brought the player and cost him.
    void SendUpdateCauldron(Cauldron& cauldron, const SharedContents::Stacks& got = {},
                            const SharedContents::Stacks& paid = {});
    void SendUpdateMobSpawner(MobSpawner& spawner);

    void OnEvent(const UpdateTileEntityEvent& event) override;
    // A brewing stand has finished by itself.
    void OnBrewed(const BrewingStand& stand);
    // Whether this device takes off what a player laid on a campfire: his own does, or the host's when he has left, is
    // far away or doesn't see to it.
    bool GetsMeal(int64_t cook, int64_t ticksOfWaiting, Vector3i fire) const;
    // He has left, or comes back: what he laid on campfires is the host's from now on.
    static void ForgetCook(const std::string& playerId);
    // The host tells everybody what a furnace or brewing stand of his holds.
    void OnMachine(const ResponseTileEvent& event);
    // The host has learned what a block of land holds that he hadn't loaded. Others may have older columns of it.
    void OnLearned(Vector3i place);
    void OnUpdate() override;
    // Somebody else has broken the container that others know there. Returns what falls out for him: all that it held
    // by then.
    SharedContents::Stacks OnBrokenByOthers(Vector3iD place);
    // Others have built what stands there now, where this player knew or built another container or none.
    void OnReplaced(Vector3iD place);
    // What came into containers before everybody knew that this player had broken them falls out.
    void DropLateRest();
    // That never happened: somebody else had been first.
    void GiveBack(const SharedBlocks::Deed& deed);
    // What this player did to tile entities and hasn't heard again: somebody else may have been first.
    size_t UnsettledDeeds() const { return _contents.Unheard(); }

private:
    struct Spilled {
        Vector3iD Place;
        const SharedTileKind* Kind;
        std::shared_ptr<ITileEntity> Container;
        SharedContents::Past Before;
        std::vector<TileDeed> Deeds;
        bool Stays;
    };

    void Send(TileDeed deed);
    // Before anything that others do is heard: they still reached into it.
    void TellSpilled();
    SharedTile Find(const UpdateTileEntityEvent& event) const;
    SharedContents::Stacks Repeat(const UpdateTileEntityEvent& event) const;
    // Whether somebody else has broken what stood there.
    bool IsGone(const UpdateTileEntityEvent& event) const;
    void NoteForMachines(const UpdateTileEntityEvent& event, const SharedTile& tile);
    void OnOwnHeard(const UpdateTileEntityEvent& event);
    void OnOthers(const UpdateTileEntityEvent& event);
    void Apply(const UpdateTileEntityEvent& event, const std::string& player);
    void OnOthersTooLate(const UpdateTileEntityEvent& event, const std::string& player) const;
    void NoteFilled(ItemContainer& container);
    // This player gives back what somebody else had before him, wherever he has put it, and gets what is his.
    void Settle(SharedContents::Settlement settlement, Vector3i place);

    SharedContents _contents;
    SharedMachines _machines;
    std::mutex _spilledLock;
    std::vector<Spilled> _spilled;                      // on some other thread, and not told yet
    std::vector<std::weak_ptr<ItemContainer>> _filled;  // into which this player has put something last, in their order
};

}  // namespace Vantor::Cubora
