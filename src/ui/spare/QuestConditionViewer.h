#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

class Item;
class ItemViewer;
class QuestCondition;

// One condition of a quest as a row: its item, its text and how far it has come.
class QuestConditionViewer : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void Init(const QuestCondition& condition);

private:
    void ShowItem(std::shared_ptr<const Item> item);

    Engine::Ref<Engine::Text> _conditionDescription, _progressText;
    Engine::Ref<Engine::SceneObject> _progressBar, _itemsContainer;
    Engine::Ref<Engine::Image> _progressFill;
    Engine::Ref<ItemViewer> _itemViewer;  // from the pool
};

}  // namespace Vantor::Cubora
