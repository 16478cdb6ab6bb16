#pragma once

#include "tileentities/EnchantmentTable.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class EnchantmentTableManager : public KindManager<EnchantmentTable> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<EnchantmentTable> Create(const NewEntity& wanted) override;
};

}  // namespace Vantor::Cubora
