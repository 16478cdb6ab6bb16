#pragma once
#include <optional>

#include "shared/types/Vector3i.h"
#include "ui/tutorial/TutorialStageBase.h"
#include "ui/tutorial/TutorialSteps.h"

namespace Vantor::Cubora {
class CubeCursor;
}

namespace Vantor::Cubora::Tutorial {

// Teaches the backpack, building and digging: the player takes a grass block, places it in a marked cell beside them
// and digs it out again. No other cell can be changed meanwhile.
class TutorialStageBuilding : public TutorialStageBase {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnUpdate() override;

    void Begin() override;
    void Finish(Ending ending = {}) override;

    // Whether the open backpack is part of the lesson now.
    bool TeachesInventory() const;
    // A free cell on solid ground beside a point, at its height and not around a corner.
    static std::optional<Orbweave::Vector3i> GetSuitableAdjacentPos(Orbweave::Vector3i center);

protected:
    void OnStepStarted(TutorialStepBase* step) override;
    void OnStepFinished(TutorialStepBase* step) override;

private:
    void OfferBlock();
    void FollowInventory();
    void PrepareBuilding();
    // Takes the player to the nearest place with free ground beside it; false when there is none.
    bool ChooseTarget();
    bool TryStandAt(Orbweave::Vector3i column);
    void Mark(Orbweave::Vector3i cell);
    void WatchTarget();
    void OnTargetChanged(bool isSolid);
    void PlaceIcon(Engine::Image& icon, Engine::Vector3 point) const;

    Engine::Ref<TutorialStepClick> _stepEnterInventory, _stepClickBlock, _stepExitInventory;
    Engine::Ref<TutorialStepBase> _stepBuildBlock, _stepDestroyBlock;
    Engine::Ref<Engine::SceneObject> _cubeCursorTemplate;
    float _resizeAnimSpd = 5, _resizeAnimAmp = 0.05f;
    Engine::Ref<Engine::Image> _buildIcon, _destroyIcon;

    Orbweave::Vector3i _buildTargPos;
    Engine::Ref<Engine::Image> _background;
    Engine::Ref<CubeCursor> _cubeCursor;
    Engine::Subscriber _whileBuilding;
};

}  // namespace Vantor::Cubora::Tutorial
