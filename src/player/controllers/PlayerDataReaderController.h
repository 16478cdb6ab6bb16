#pragma once
#include <memory>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Orbweave {
class PlayerData;
}

namespace Vantor::Cubora {

class ClientPlayerController;
class IServiceLocator;
class Item;

// Copies the living player into its record, and back.
class PlayerDataReaderController {
public:
    PlayerDataReaderController(IServiceLocator& container, ClientPlayerController& player)
        : _container(container), _player(player) {}

    void WritePlayerData();
    // Once, into a player who has nothing yet. Returns false when items were left out that the game does not know.
    bool ReadPlayerData();
    // They leave with their columns, and come back when the player has arrived. Until then they stay in the record.
    void KeepCompanions();
    void ReleaseCompanions() { _keepsCompanions = false; }
    // A guest's again, who has nothing in his hands. What lay about on his device is in his record too.
    void ReadBelongings();
    // What the backpack had no room for, once there is a world to throw it into.
    void HandOverRest();

private:
    void WritePlace(Orbweave::PlayerData& record) const;
    Orbweave::Vector3i StandingCell() const;
    void WriteInventory(Orbweave::PlayerData& record) const;
    void WriteStats(Orbweave::PlayerData& record) const;
    void WriteQuests(Orbweave::PlayerData& record) const;
    void WriteCompanions(Orbweave::PlayerData& record) const;
    bool ReadBackpack(Orbweave::PlayerData& record);
    void ReadHotbar(Orbweave::PlayerData& record);
    bool ReadArmor(const Orbweave::PlayerData& record);
    void ReadStats(const Orbweave::PlayerData& record);
    void ReportSharedWorld();

    IServiceLocator& _container;
    ClientPlayerController& _player;
    std::vector<std::shared_ptr<Item>> _rest;
    bool _keepsCompanions = false;
};

}  // namespace Vantor::Cubora
