#include "frame/services/IServiceLocator.h"

#include <atomic>
#include <stdexcept>

#include "engine/core/Object.h"

namespace Vantor::Cubora {

namespace {
std::atomic<IServiceLocator*> TheLocator{nullptr};
}

IServiceLocator* IServiceLocator::Instance() {
    return TheLocator.load(std::memory_order_acquire);
}
IServiceLocator& IServiceLocator::Current() {
    return Engine::Need(Instance());
}
void IServiceLocator::SetInstance(IServiceLocator* locator) {
    TheLocator.store(locator, std::memory_order_release);
}

void IServiceLocator::InitTestTools() {
    throw std::logic_error("This locator has no test tools.");
}

}  // namespace Vantor::Cubora
