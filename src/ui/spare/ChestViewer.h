#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include "ui/spare/BaseBackpackViewer.h"

namespace Vantor::Cubora {

class Chest;

// What a chest or both halves of a double one hold, as a grid.
class ChestViewer : public BaseBackpackViewer {
public:
    using BaseBackpackViewer::Show;
    // The neighbour is null for a single chest.
    void Show(Chest& chest, Chest* neighborChest);
    // A stack of the chest changed, came or went.
    void UpdateView(const std::shared_ptr<Item>& item);
};

// The player's backpack beside it. What a tap does is up to whoever hears of it.
class ChestBackpackViewer : public BaseBackpackViewer {
public:
    void Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) override;
};

}  // namespace Vantor::Cubora
