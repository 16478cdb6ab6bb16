#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include "ui/spare/BaseBackpackViewer.h"

namespace Vantor::Cubora {

// The player's backpack as a grid; a tap brings a stack into the hand.
class BackpackViewer : public BaseBackpackViewer {
public:
    void Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) override;
    void Hide() override;

protected:
    void OnItemClicked(ItemViewer* itemViewer) override;
};

class BackpackWindow : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("backpackViewer", _backpackViewer); }

private:
    Engine::Ref<BackpackViewer> _backpackViewer;
};

// Items of the catalogue as a plain grid; a tap gives a full stack.
class CreativeBackpackViewer : public BaseBackpackViewer {
public:
    void Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items) override;
    void Hide() override { GetObject().SetActive(false); }

protected:
    Engine::Ref<ItemViewer> Viewer() const override;
    void OnItemClicked(ItemViewer* itemViewer) override;
};

}  // namespace Vantor::Cubora
