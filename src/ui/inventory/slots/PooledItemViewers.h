#pragma once

#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

class SimpleItemViewer : public BaseItemViewer {
public:
    void PutToPool() override { ReturnToPool(); }
    void OnPutToPool() override;
};

// An item of an unfolded family of the creative catalogue.
class FoldedCreativeItemViewer : public SimpleItemViewer {
public:
    void OnPutToPool() override;
};

// A stack of a backpack, with its count and its wear.
class NewSurvivalItemViewer : public BaseItemViewer {
public:
    bool CanShowDurability() const override { return true; }
    void Initialize(ShownItem item, InteractionParams interactionParams) override;
    void PutToPool() override { ReturnToPool(); }
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
