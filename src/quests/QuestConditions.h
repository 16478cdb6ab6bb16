#pragma once
#include <memory>
#include <string>

#include "engine/core/Event.h"
#include "shared/types/BlockData.h"
#include "shared/types/ConditionType.h"
#include "shared/types/EntityId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// Of a quest, and of each of its conditions.
enum class Status : int32_t { Inactive = 0, Active = 1, Complete = 2 };

// One thing that a quest asks for. Each kind has an Update, which counts an action of the player if it matches.
class QuestCondition {
public:
    // What a condition of any kind is made with.
    struct Terms {
        Orbweave::ConditionType ConditionType = Orbweave::ConditionType::None;
        int QuestId = 0, ConditionId = 0;
        int RequiredProgress = 0;
    };
    using Template = std::shared_ptr<const Item>;

    explicit QuestCondition(const Terms& terms);
    virtual ~QuestCondition() = default;

    const Orbweave::ConditionType ConditionType;
    Cubora::Status Status = Cubora::Status::Inactive;
    int CurrentProgress = 0, RequiredProgress;
    // Of a journey: where it was set, and the corner of the chunk to reach.
    Vector3i FinishBlockPosition;
    Vector2i FinishChunkPosition;
    // Comes again with every further match.
    Engine::Event<QuestCondition&> ConditionCompleted;

    // In the player's language.
    std::string Description() const;
    // The item that stands for it in the panels; null for most kinds.
    virtual Template ShownItem() const { return nullptr; }

    void Activate() { Status = Cubora::Status::Active; }
    // Each kind takes the pair that it goes by. Equal numbers complete it.
    virtual void DeserializeProgress(int currentProgress, int requiredProgress);
    virtual void DeserializeProgress(Vector3i, Vector2i) {}
    // Inactive, and without progress.
    virtual std::shared_ptr<QuestCondition> Clone() const = 0;

protected:
    Terms OwnTerms() const { return {ConditionType, _questId, _conditionId, RequiredProgress}; }
    void Count(int step);
    void RaiseComplete();

private:
    const int _questId, _conditionId;
};

// Picking up or making so many of an item.
class QuestCollectCondition : public QuestCondition {
public:
    QuestCollectCondition(const Terms& terms, Template requiredItem, bool ignoreDecorId)
        : QuestCondition(terms), RequiredItem(std::move(requiredItem)), IgnoreDecorId(ignoreDecorId) {}

    const Template RequiredItem;
    const bool IgnoreDecorId;

    void Update(const Item& item, int count);
    Template ShownItem() const override { return RequiredItem; }
    std::shared_ptr<QuestCondition> Clone() const override;
};

class QuestEatCondition : public QuestCondition {
public:
    QuestEatCondition(const Terms& terms, Template requiredItem)
        : QuestCondition(terms), RequiredItem(std::move(requiredItem)) {}

    const Template RequiredItem;

    void Update(const Item& eaten);
    std::shared_ptr<QuestCondition> Clone() const override;
};

class QuestKillCondition : public QuestCondition {
public:
    QuestKillCondition(const Terms& terms, EntityId requiredEntity)
        : QuestCondition(terms), RequiredEntity(requiredEntity) {}

    const EntityId RequiredEntity;

    void Update(EntityId killed);
    std::shared_ptr<QuestCondition> Clone() const override;  // spare
};

class QuestUseOnEntityCondition : public QuestCondition {
public:
    QuestUseOnEntityCondition(const Terms& terms, Template requiredItem, EntityId requiredEntity, Template gainingItem,
                              bool ignoreDecorId)
        : QuestCondition(terms),
          RequiredItem(std::move(requiredItem)),
          RequiredEntity(requiredEntity),
          GainingItem(std::move(gainingItem)),
          IgnoreDecorId(ignoreDecorId) {}

    const Template RequiredItem;
    const EntityId RequiredEntity;
    // What the player gets out of it, as wool from shearing.
    const Template GainingItem;
    const bool IgnoreDecorId;

    void Update(const Item& usedItem, EntityId usedEntity);
    Template ShownItem() const override { return GainingItem; }
    std::shared_ptr<QuestCondition> Clone() const override;
};

class QuestUseOnBlockCondition : public QuestCondition {
public:
    struct Leniency {
        bool IgnoreItemDecorId = false, IgnoreBlockDecorId = false;
    };

    QuestUseOnBlockCondition(const Terms& terms, Template requiredItem, BlockData requiredBlock, Leniency leniency)
        : QuestCondition(terms),
          RequiredItem(std::move(requiredItem)),
          RequiredBlock(requiredBlock),
          _leniency(leniency) {}

    const Template RequiredItem;
    // The void stands for any block.
    const BlockData RequiredBlock;

    // The hand may be empty.
    void Update(const Item* usedItem, const BlockData& usedBlock);
    std::shared_ptr<QuestCondition> Clone() const override;

private:
    const Leniency _leniency;
};

// Reaching a chunk.
class QuestMoveCondition : public QuestCondition {
public:
    explicit QuestMoveCondition(const Terms& terms, Vector3i finishBlockPos = {}, Vector2i finishChunkPos = {});

    void Update(Vector2i currentChunkPos);
    void DeserializeProgress(int, int) override {}
    void DeserializeProgress(Vector3i finishBlockPos, Vector2i finishChunkPos) override;
    std::shared_ptr<QuestCondition> Clone() const override;
};

// Its type says where.
class QuestBuyCondition : public QuestCondition {
public:
    using QuestCondition::QuestCondition;

    void Update() { Count(1); }
    std::shared_ptr<QuestCondition> Clone() const override;
};

}  // namespace Vantor::Cubora
