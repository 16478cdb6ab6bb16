#pragma once

#include "tileentities/ITileEntity.h"

namespace Vantor::Cubora {

// A tile entity with a name and a place, that one player at a time can use. Kinds override what they do beyond that.
class BaseTileEntity : public ITileEntity {
public:
    BaseTileEntity() = default;
    explicit BaseTileEntity(Vector3i worldPos, std::string tileName = "")
        : _tileName(std::move(tileName)), _worldPos(worldPos) {}

    std::string TileName() const override { return _tileName; }
    void SetTileName(std::string name) override { _tileName = std::move(name); }
    Vector3i WorldPos() const override { return _worldPos; }
    std::vector<std::shared_ptr<Item>> Contents() const override { return {}; }
    IPlayerController* InteractPlayerController() const override { return _user; }

    // False while somebody has it.
    bool Lock(IPlayerController* playerController) override;
    bool UnLock() override;
    void Move(Vector3i newPos) override { _worldPos = newPos; }
    void LateInit() override {}
    void UpdateData(const BlockData&) override {}
    void Dispose() override { Disposed.Raise(); }

protected:
    void SetInteractPlayerController(IPlayerController* playerController) { _user = playerController; }
    // Of its own cell.
    void RaiseOnChange() { OnChange.Raise({_worldPos}); }

private:
    std::string _tileName;
    Vector3i _worldPos;
    IPlayerController* _user = nullptr;
};

}  // namespace Vantor::Cubora
