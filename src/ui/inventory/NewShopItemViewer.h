#pragma once

#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// An offer of the shop.
class NewShopItemViewer : public BaseItemViewer {
public:
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
