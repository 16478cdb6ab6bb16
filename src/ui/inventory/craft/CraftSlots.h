#pragma once

#include "engine/ui/Text.h"
#include "ui/inventory/craft/RecipeList.h"
#include "ui/inventory/slots/BaseItemViewer.h"

namespace Vantor::Cubora {

// What a recipe makes, and how many of it the backpack's contents would.
class RecipeOutputItemViewer : public BaseItemViewer {
public:
    using BaseItemViewer::Initialize;
    void Initialize(const RecipeOutputInfo& outputInfo, InteractionParams interactionParams);
    void PutToPool() override { ReturnToPool(); }
    void OnPutToPool() override;
};

// A slot that is empty and deaf once it is disposed.
class CraftSlot : public BaseItemViewer {
public:
    void Dispose() override;
};

// A cell of a recipe's pattern, marked while the backpack lacks it.
class RecipeIngredientSlot : public CraftSlot {
public:
    void Fields(Engine::FieldList& fields) override;
    void Dispose() override;
    void SetAvailability(bool isAvailable);
    bool IsMarkedMissing() const { return _ingredientNotAvailableMark->Enabled(); }  // for tests
    Engine::Ref<Engine::Sprite> GetIcon() const { return Icon().GetSprite(); }

private:
    Engine::Ref<Engine::Image> _ingredientNotAvailableMark;
};

// The selected recipe's output with its name.
class CraftOutputPreview : public CraftSlot {
public:
    void Fields(Engine::FieldList& fields) override;
    void Initialize(ShownItem item, InteractionParams interactionParams) override;
    void Dispose() override;
    Engine::RectTransform& GetIconTransform() const { return *Icon().GetRectTransform(); }

private:
    Engine::Ref<Engine::Text> _itemName;
};

}  // namespace Vantor::Cubora
