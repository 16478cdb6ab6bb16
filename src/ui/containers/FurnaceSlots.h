#pragma once
#include "ui/containers/TileEntityItemViewers.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

class Furnace;
class IPlayerController;

// A slot that glows while its furnace burns.
class FurnaceSelectableItemViewer : public TileEntitySelectableItemViewer {
public:
    void Fields(Engine::FieldList& fields) override;
    void SetState(bool active);

private:
    Engine::Ref<Engine::SceneObject> _glow;
};

// The three slots of a furnace, its two bars and its fire. A second tap on the chosen slot empties it.
class FurnaceSlots : public Engine::Component {
public:
    // After each tap on a slot.
    Engine::Event<> Clicked;

    void Fields(Engine::FieldList& fields) override;
    void Show(std::shared_ptr<Furnace> furnace, IPlayerController& player);
    void Hide();
    // Shows what the furnace holds now.
    void Refill();

    // Where moves from the backpack go: the ingredient, or else the fuel.
    bool IsIngredient() const { return _currentSelected == _ingredient; }
    FurnaceSelectableItemViewer& SelectedViewer() const { return *_currentSelected; }

private:
    void OnItemClicked(BaseItemViewer& viewer);
    void ShowCooking(float progress);

    Engine::Ref<FurnaceSelectableItemViewer> _ingredient, _fuel, _result, _currentSelected;
    Engine::Ref<ProgressBar> _burningProgressBar, _cookingProgressBar;
    // What only shows while it burns.
    Engine::Ref<Engine::SceneObject> _bricks, _fire;
    std::shared_ptr<Furnace> _furnace;
    IPlayerController* _player = nullptr;
    Engine::Subscriber _following;
};

}  // namespace Vantor::Cubora
