#pragma once
#include <string>
#include <vector>

#include "items/ItemSet.h"

namespace Vantor::Cubora {

// What can be made, from what. Items are the catalogue's templates; an empty cell is null.
class IRecipe {
public:
    virtual ~IRecipe() = default;
    virtual int Id() const { return 0; }
    virtual int GetRecipeSize() const { return 1; }
    virtual std::vector<ItemSet::Template> GetInputItems() const = 0;
    // With its count.
    virtual ItemSet::Template GetOutputItem() const = 0;
    // Whether ingredients are told apart by variant and potion level.
    virtual bool ConsiderDecor() const { return false; }
    // Given back after crafting, such as empty buckets.
    virtual std::vector<ItemSet::Template> GetRefuseItems() const { return {}; }
};

// A square pattern of 2 by 2 or 3 by 3 cells, row by row from the top. Only the ingredients count, not their places.
class ShapedRecipes : public IRecipe {
public:
    ShapedRecipes(int id, std::vector<ItemSet::Template> cells, ItemSet::Template output, bool considerDecor,
                  std::vector<ItemSet::Template> refuseItems)
        : _id(id), _cells(std::move(cells)), _output(std::move(output)), _considerDecor(considerDecor), _refuseItems(std::move(refuseItems)) {}
    int Id() const override { return _id; }
    int GetRecipeSize() const override { return static_cast<int>(_cells.size()); }
    std::vector<ItemSet::Template> GetInputItems() const override { return _cells; }
    ItemSet::Template GetOutputItem() const override { return _output; }
    bool ConsiderDecor() const override { return _considerDecor; }
    std::vector<ItemSet::Template> GetRefuseItems() const override { return _refuseItems; }

private:
    int _id;
    std::vector<ItemSet::Template> _cells;
    ItemSet::Template _output;
    bool _considerDecor;
    std::vector<ItemSet::Template> _refuseItems;
};

class FurnaceRecipes : public IRecipe {
public:
    FurnaceRecipes(ItemSet::Template input, ItemSet::Template output) : _input(std::move(input)), _output(std::move(output)) {}
    std::vector<ItemSet::Template> GetInputItems() const override { return {_input}; }
    ItemSet::Template GetOutputItem() const override { return _output; }

private:
    ItemSet::Template _input, _output;
};

// One bottle and an ingredient become another bottle.
class PotionRecipes : public IRecipe {
public:
    PotionRecipes(ItemSet::Template bottle, ItemSet::Template ingridient, ItemSet::Template output)
        : Bottle(std::move(bottle)), Ingridient(std::move(ingridient)), _output(std::move(output)) {}
    const ItemSet::Template Bottle, Ingridient;
    std::vector<ItemSet::Template> GetInputItems() const override { return {Bottle, Ingridient}; }
    ItemSet::Template GetOutputItem() const override { return _output; }

private:
    ItemSet::Template _output;
};

struct CampfireRecipe {
    ItemId Input, Output;
};

}  // namespace Vantor::Cubora
