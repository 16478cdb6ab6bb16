/*
 * Keeps the enchantment tables of the world, with hooks on registration that accompany a table
 * with its visual effect.
 */
#pragma once

#include "tileentities/EnchantmentTable.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

class EnchantmentTableManager : public KindManager<EnchantmentTable> {
public:
    using KindManager::KindManager;

protected:
    std::shared_ptr<EnchantmentTable> Create(const NewEntity& wanted) override;
    void OnRegistered(EnchantmentTable& table, Vector3iD place) override;
    void OnUnregistered(EnchantmentTable& table, Vector3iD place) override;
};

}  // namespace Vantor::Cubora
