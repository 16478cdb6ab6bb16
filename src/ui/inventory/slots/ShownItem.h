#pragma once

#include <memory>

namespace Vantor::Cubora {

class Item;

// What a slot shows: a stack that somebody owns, a template of the catalogue, or nothing.
struct ShownItem {
    ShownItem(std::nullptr_t = nullptr) {}
    ShownItem(std::shared_ptr<Cubora::Item> stack) : Item(stack), Stack(std::move(stack)) {}
    ShownItem(std::shared_ptr<const Cubora::Item> catalogueItem) : Item(std::move(catalogueItem)) {}

    std::shared_ptr<const Cubora::Item> Item;
    // Null for a template.
    std::shared_ptr<Cubora::Item> Stack;
};

}  // namespace Vantor::Cubora
