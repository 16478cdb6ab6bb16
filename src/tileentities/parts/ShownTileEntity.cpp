/*
 * Turns wishes for a view, voiced on any thread, into main-thread work. Show and Clear set a flag
 * and queue a job that reads it again, so the latest wish wins. While the block is planned, until
 * LateInit, Show does nothing.
 */
#include "tileentities/parts/ShownTileEntity.h"

#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

ShownTileEntity::ShownTileEntity(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : FixedTileEntity(worldPos), Container(&container), Face(cell.FaceDirection()), _isPlanned(cell.IsBlueprint()) {}

void ShownTileEntity::LateInit() {
    _isPlanned = false;
    Show(Priority::MainThreadLow);
}

void ShownTileEntity::UpdateData(const BlockData& cell) {
    if (std::exchange(Face, cell.FaceDirection()) != cell.FaceDirection() && _isWanted) Show(Priority::MainThreadLow);
}

void ShownTileEntity::Dispose() {
    Clear();
    FixedTileEntity::Dispose();
}

void ShownTileEntity::Show(Priority priority) {
    if (_isPlanned) return;
    _isWanted = true;
    Schedule(
        [weak = weak_from_this()] {
            if (const auto self = weak.lock()) self->Refresh();
        },
        priority);
}

void ShownTileEntity::Refresh() {
    if (!_isWanted) return;
    HideView();
    ShowView();
}

void ShownTileEntity::Clear() {
    // A second call finds the flag down and stops; the queued hide keeps the entity alive until it
    // has run.
    if (!_isWanted.exchange(false)) return;
    InvokeInMainThread([self = shared_from_this()] {
        if (!self->_isWanted) self->HideView();
    });
}

}  // namespace Vantor::Cubora
