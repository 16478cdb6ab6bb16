/*
 * Table creation here ignores the NewEntity and returns an empty shared_ptr after naming itself to
 * Pending, so callers must test for null.
 */
#include "tileentities/EnchantmentTableManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<EnchantmentTable> EnchantmentTableManager::Create(const NewEntity&) {
    Pending("EnchantmentTableManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
