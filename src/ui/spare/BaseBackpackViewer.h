#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <vector>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "ui/inventory/slots/ItemViewer.h"
#include "ui/widgets/IWindow.h"

namespace Vantor::Cubora {

class Backpack;
class IPlayerController;

// A grid of slots that follows a backpack.
class BaseBackpackViewer : public Engine::Component, public IWindow {
public:
    using Items = std::vector<ShownItem>;

    EventProtector9K<ItemViewer*> OnItemClickEvent;
    EventProtector9K<ItemViewer*, float> OnItemHoldFinishEvent;

    void Fields(Engine::FieldList& fields) override;

    bool IsOpen() const override { return GetObject().ActiveSelf(); }
    std::string WindowName() const override { return _windowName.empty() ? GetObject().Name() : _windowName; }

    // The backpack outlives the showing.
    virtual void Show(IPlayerController& playerController, Cubora::Backpack& backpack, const Items& items);
    virtual void Hide();

    Cubora::Backpack* Backpack() const { return _backpack; }
    // Null or -1 where there is none.
    ItemViewer* GetItemViewer(const Item* item) const;
    ItemViewer* GetItemViewer(int index) const;
    int GetViewerIndex(const ItemViewer* viewer) const;

    bool EnableScroll() const { return _scrollRect ? _scrollRect->Enabled() : _enableScroll; }
    void SetEnableScroll(bool enable);
    // 1 is the top.
    float VerticalScrollPosition() const { return _scrollRect->VerticalPosition(); }
    void SetVerticalScrollPosition(float position) { _scrollRect->SetVerticalPosition(position); }

protected:
    // The same without a player.
    void ShowItems(Cubora::Backpack& backpack, const Items& items);
    void Follow(Cubora::Backpack& backpack);
    // A fresh slot.
    virtual Engine::Ref<ItemViewer> Viewer() const;
    virtual void GenerateViewers();
    virtual void OnItemAdded(ShownItem item);
    virtual void OnItemStacked(const std::shared_ptr<Item>&) {}
    virtual void OnItemRemoved(const std::shared_ptr<Item>& item);
    virtual void OnItemClicked(ItemViewer* itemViewer) { OnItemClickEvent.RaiseEvent(itemViewer); }
    virtual void OnItemHoldFinished(ItemViewer* itemViewer, float holdTime) {
        OnItemHoldFinishEvent.RaiseEvent(itemViewer, holdTime);
    }

    ItemViewer* GetEmptyViewer() const { return GetItemViewer(nullptr); }
    // The one that shows the stack with that BackpackId.
    ItemViewer* ViewerOfSlot(int backpackId) const;
    // Gives every slot back and stops following.
    void Clear();

    IPlayerController* PlayerController = nullptr;
    std::vector<Engine::Ref<ItemViewer>> ItemsViewers;
    bool IsViewerFilled = false, IsBackgroundEnabled = false;
    // Each new stack brings its slot; else it takes a free one.
    bool AddItemWithViewer = true;
    // ViewerSize slots are there from the start, and stay when their stacks go.
    bool PregenerateViewers = false;
    int ViewerSize = 16;

private:
    ItemViewer* AppendViewer();
    void RemoveViewer(ItemViewer& viewer);

    Engine::Ref<Engine::GridLayout> _grid;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    std::string _windowName;
    Cubora::Backpack* _backpack = nullptr;
    Engine::Subscriber _following;
    bool _enableScroll = false;
};

}  // namespace Vantor::Cubora
