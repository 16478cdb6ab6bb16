#pragma once

#include "items/ItemSet.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// A slot that stands for a family of items and shows the first. A tap unfolds it, or folds it again.
class BaseItemViewerContainer : public BaseItemViewer {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnPutToPool() override;

    using BaseItemViewer::Initialize;
    // `items` has one at least; the callbacks are for their slots.
    virtual void Initialize(const ItemSet::Templates& items, InteractionParams itemViewerParams);
    bool IsFolded() const { return _isFolded; }
    virtual void Unfold() { ShowFolded(false); }
    virtual void Fold() { ShowFolded(true); }

protected:
    virtual void OnContainerClicked(BaseItemViewer&) { _isFolded ? Unfold() : Fold(); }
    virtual void ShowFolded(bool folded);

    InteractionParams ContainedItemViewersParams;

private:
    Engine::Ref<Engine::Image> _defaultBackground, _unfoldedBackground;
    bool _isFolded = true;
};

}  // namespace Vantor::Cubora
