/*
 * Declares the catalogue's foldable slot, which keeps its items for as long as it stands for them
 * but holds slots for them only while unfolded.
 */
#pragma once

#include <vector>

#include "ui/inventory/slots/BaseItemViewerContainer.h"

namespace Vantor::Cubora {

// A family of the catalogue. Unfolded, its items stand right behind it.
class CreativeItemViewerContainer : public BaseItemViewerContainer {
public:
    void Fields(Engine::FieldList& fields) override;

    using BaseItemViewerContainer::Initialize;
    void Initialize(const ItemSet::Templates& items, InteractionParams itemViewerParams) override;
    void Unfold() override;
    void Fold() override;
    void PutToPool() override { ReturnToPool(); }
    void OnPutToPool() override;

protected:
    void ShowFolded(bool folded) override;

private:
    Engine::Ref<Engine::Image> _foldedIcon, _unfoldedIcon;
    // A copy from Initialize, which Unfold reads later.
    ItemSet::Templates _items;
    // In the order of _items, and emptied by Fold.
    std::vector<Engine::Ref<BaseItemViewer>> _itemViewers;
};

}  // namespace Vantor::Cubora
