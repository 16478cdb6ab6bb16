#pragma once
#include <memory>
#include <vector>

namespace Vantor::Cubora {

class Item;

namespace CaveGenerator {

// What a chest of a generated building holds, drawn at random.
std::vector<std::shared_ptr<Item>> GetCeneratedChestItems();

}  // namespace CaveGenerator

}  // namespace Vantor::Cubora
