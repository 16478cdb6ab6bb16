#pragma once

#include <memory>
#include <vector>

namespace Vantor::Cubora {

class Item;

// One side of an offer before it is drawn.
struct Goods {
    std::shared_ptr<const Cubora::Item> Item;
    // Both count.
    int MinCount = 1, MaxCount = 1;
    bool Enchanted = false;
};

// One offer of a trader: what the player gives and gets.
class Bargain {
public:
    using Stack = std::shared_ptr<const Item>;

    Bargain(int id, int tier, std::vector<Goods> contribute, Goods obtain)
        : Id(id), Tier(tier), _baseContribute(std::move(contribute)), _baseObtain(std::move(obtain)) {}

    // Unique among the offers of a profession, and stored with its traders.
    int Id;
    // Of the trader, from which on it is offered.
    int Tier;

    // Draws counts and enchantments anew; the stacks of the last draw stay as they are.
    void Generate();
    // Null and empty before the first draw.
    const Stack& GeneratedObtain() const { return _generatedObtain; }
    const std::vector<Stack>& GeneratedContribute() const { return _generatedContribute; }
    bool IsContributeItem(const Item& item) const;

private:
    std::vector<Goods> _baseContribute;
    Goods _baseObtain;
    Stack _generatedObtain;
    std::vector<Stack> _generatedContribute;
};

}  // namespace Vantor::Cubora
