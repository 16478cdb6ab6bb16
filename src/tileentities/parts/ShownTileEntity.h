#pragma once

#include <atomic>
#include <memory>

#include "frame/tasks/Priority.h"
#include "shared/util/Relaxed.h"
#include "tileentities/parts/FixedTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;

// A tile entity with a view of its own in the scene. It comes and goes on any thread; its view follows on the main one.
class ShownTileEntity : public FixedTileEntity, public std::enable_shared_from_this<ShownTileEntity> {
public:
    ShownTileEntity() = default;
    // Its column may still be loading, so all that it needs of its cell is taken here.
    ShownTileEntity(IServiceLocator& container, Vector3i worldPos, const BlockData& cell);

    void LateInit() override;
    void UpdateData(const BlockData& cell) override;
    void Dispose() override;
    // Builds the view again, if one is wanted. Main thread.
    void Refresh();
    // Takes the view away.
    void Clear();

protected:
    // Builds the view anew in one of the next frames. A block that is only planned gets none.
    void Show(Priority priority);
    // Main thread.
    virtual void ShowView() = 0;
    virtual void HideView() = 0;

    IServiceLocator* Container = nullptr;
    Relaxed<Direction> Face = Direction::South;

private:
    std::atomic<bool> _isPlanned{false}, _isWanted{false};
};

}  // namespace Vantor::Cubora
