/*
 * Hands out signs as null shared pointers from Create and GetBlankSign, while RegisterEntity
 * answers false; callers must check before dereferencing.
 */
#include "tileentities/SignManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<Sign> SignManager::Create(const NewEntity&) {
    Pending("SignManager::Create");
    return {};
}

bool SignManager::RegisterEntity(Vector3i, ItemId, const std::string&) {
    Pending("SignManager::RegisterEntity");
    return false;
}

std::shared_ptr<Sign> SignManager::GetBlankSign(Vector3i) {
    Pending("SignManager::GetBlankSign");
    return {};
}

}  // namespace Vantor::Cubora
