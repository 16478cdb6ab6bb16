/*
 * Hands out one tree generator for each kind of wood, made on first request and kept.
 */
#include "world/generation/FeatureGeneratorManager.h"

#include "world/generation/TreeGenerator.h"

namespace Vantor::Cubora {

FeatureGeneratorManager::FeatureGeneratorManager(IServiceLocator* container) : _container(container) {}
FeatureGeneratorManager::~FeatureGeneratorManager() = default;

BaseFeatureGenerator& FeatureGeneratorManager::GetFeatureGenerator(SurfaceDecorativeItems featureId) {
    // Keeps two threads from making the same generator; since none is replaced, the reference
    // outlives the lock.
    std::lock_guard lock(_lock);
    auto& generator = _generators.at(size_t(featureId));
    if (!generator) generator = std::make_unique<TreeGenerator>(*_container, featureId);
    return *generator;
}

}  // namespace Vantor::Cubora
