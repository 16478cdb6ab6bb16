#pragma once

#include "items/ItemSet.h"

namespace Vantor::Cubora {

// What can be made, from what.
class IRecipe {
public:
    virtual ~IRecipe() = default;

    // Only crafting recipes have one of their own; that of the others is 0.
    virtual int Id() const = 0;
    virtual int GetRecipeSize() const = 0;
    // One item a cell; an empty cell is null.
    virtual const ItemSet::Templates& GetInputItems() const = 0;
    // With its count.
    virtual const ItemSet::Template& GetOutputItem() const = 0;
    // Whether ingredients are told apart by variant and potion level.
    virtual bool ConsiderDecor() const = 0;
    // Given back after crafting, such as empty buckets.
    virtual const ItemSet::Templates& GetRefuseItems() const = 0;
};

// What the kinds of recipes have in common.
class RecipeBase : public IRecipe {
public:
    int Id() const override { return _id; }
    const ItemSet::Templates& GetInputItems() const override { return _inputs; }
    const ItemSet::Template& GetOutputItem() const override { return _output; }
    bool ConsiderDecor() const override { return _considerDecor; }
    const ItemSet::Templates& GetRefuseItems() const override { return _refuseItems; }

    RecipeBase(int id, ItemSet::Templates inputs, ItemSet::Template output, bool considerDecor = false,
               ItemSet::Templates refuseItems = {})
        : _id(id),
          _inputs(std::move(inputs)),
          _output(std::move(output)),
          _considerDecor(considerDecor),
          _refuseItems(std::move(refuseItems)) {}

private:
    int _id;
    ItemSet::Templates _inputs;
    ItemSet::Template _output;
    bool _considerDecor;
    ItemSet::Templates _refuseItems;
};

// A square pattern of 2 by 2 or 3 by 3 cells, row by row from the top. Only the ingredients count, not their places.
class ShapedRecipes : public RecipeBase {
public:
    using RecipeBase::RecipeBase;

    int GetRecipeSize() const override { return static_cast<int>(GetInputItems().size()); }
};

class FurnaceRecipes : public RecipeBase {
public:
    FurnaceRecipes(ItemSet::Template recipeItem, ItemSet::Template outputItem)
        : RecipeBase(0, {std::move(recipeItem)}, std::move(outputItem)) {}

    int GetRecipeSize() const override { return 1; }
};

// One bottle and an ingredient become another bottle.
class PotionRecipes : public RecipeBase {
public:
    PotionRecipes(ItemSet::Template bottle, ItemSet::Template ingridient, ItemSet::Template outputItem)
        : RecipeBase(0, {std::move(bottle), std::move(ingridient)}, std::move(outputItem)) {}

    int GetRecipeSize() const override { return 1; }
    const ItemSet::Template& Bottle() const { return GetInputItems()[0]; }
    const ItemSet::Template& Ingridient() const { return GetInputItems()[1]; }
};

struct CampfireRecipe {
    ItemId Input, Output;
};

}  // namespace Vantor::Cubora
