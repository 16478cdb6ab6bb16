#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "world/blocks/BlockProperties.h"
#include "world/blocks/IInteractable.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

class ITileEntity;

// What a player's placing of a block is made of.
struct BlockPlacing {
    BlockDataPosition Position;
    Engine::Vector3 LookDirection;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    uint8_t DecorId = 0;
    // From the new cell into the block that was tapped: Down for a tap on a top face.
    Direction NormalDirInv = Direction::None;
    Engine::Vector3 HitPoint;
    IServiceLocator& Container;
};

// A constructed cell on its way into the world.
struct BlockBuilding {
    BlockData BlockToBuild;
    BlockDataPosition Position;
    IServiceLocator& Container;
    // The custom name of the placed item.
    std::string EntityName = "";
    bool IsPlayer = false;
    // An existing tile entity to adopt (blueprints, network copies, moved blocks); else the kind makes its own.
    std::shared_ptr<ITileEntity> TileEntity = nullptr;
    // Only asks whether the block may stand there.
    bool CheckOnly = false;
};

// A kind of block: one shared object that answers for all of its cells in every world. It holds no state of a cell, so
// properties may be read on any thread; the operations that change the world belong to the main thread.
class Block : public IInteractable {
public:
    explicit Block(const BlockProperties& properties) : _properties(properties) {}
    Block(const Block&) = delete;
    Block& operator=(const Block&) = delete;

    const BlockProperties& Properties() const { return _properties; }
    bool IsCube() const { return _properties.IsCube; }
    bool IsCollider() const { return _properties.IsCollider; }
    bool IsTransparent() const {
        return _properties.IsTransparent == Transparency::Transparent ||
               (_properties.IsTransparent == Transparency::OnGoodDevices && IsGoodDevice());
    }
    bool IsTransparentForLight() const { return _properties.IsTransparentForLight; }
    bool IsDestroyable() const { return _properties.IsDestroyable; }
    float Hardness() const { return _properties.Hardness; }
    const ShortList<ToolType>& HarvestTools() const { return _properties.HarvestTools; }
    const ShortList<WeaponType>& HarvestWeapons() const { return _properties.HarvestWeapons; }
    const ShortList<ItemMaterial>& HarvestMaterials() const { return _properties.HarvestMaterials; }
    const ShortList<ItemMaterial>& DiggingAccelerators() const { return _properties.DiggingAccelerators; }  // spare
    Orbweave::SlabType SlabType() const { return _properties.SlabType; }
    bool IsSolid(Direction direction) const {
        return static_cast<int>(_properties.IsSolid) >> static_cast<int>(direction) & 1;
    }
    bool CanLevitate() const { return _properties.CanLevitate; }
    bool DestroyAfterFall() const { return _properties.DestroyAfterFall; }
    bool IsLikeVines() const { return _properties.IsLikeVines; }
    Orbweave::BlockType BlockType() const { return _properties.BlockType; }
    int MaxDecorId() const { return _properties.MaxDecorId; }
    SoundDiggBlockType SoundWhenBlockIsDug() const { return _properties.Dug; }
    SoundDiggBlockType SoundStepBlock() const { return _properties.Stepped.value_or(_properties.Dug); }
    SoundDestroyBlockType SoundWhenBlockIsDestroyed() const { return _properties.Destroyed; }
    SoundBuildBlockType SoundWhenBlockIsBuilt() const { return _properties.Built; }
    SubmeshID SubMeshId() const { return _properties.SubMeshId; }
    uint8_t ExplosionPower() const { return _properties.ExplosionPower; }
    float BlastResistance() const { return _properties.BlastResistance; }
    float FireEncouragement() const { return _properties.FireEncouragement; }
    float Flammability() const { return _properties.Flammability; }
    bool CanGetFireFromLava() const { return _properties.CanGetFireFromLava; }  // spare
    bool SilkTouch() const { return _properties.SilkTouch; }
    uint8_t LightLevel() const { return _properties.LightLevel; }
    uint8_t SkyLightReduction() const { return _properties.SkyLightReduction; }
    uint8_t BlockLightReduction() const { return _properties.BlockLightReduction; }
    bool BuildProtectionEnable() const { return _properties.BuildProtectionEnable; }  // spare
    float BuildCooldown() const { return _properties.BuildCooldown; }                 // spare
    bool CanBeIgnitedWithFlintAndSteel() const { return _properties.CanBeIgnited; }
    uint8_t PowerLevel() const { return _properties.PowerLevel; }
    uint8_t TransmissionDelay() const { return _properties.TransmissionDelay; }

    // A model of the kind's own; empty for a kind that is drawn by its BlockType.
    const std::vector<Engine::Vector3>& Vertices() const { return _model.Vertices; }
    const std::vector<int>& Triangles() const { return _model.Triangles; }
    const std::vector<Engine::Vector2>& Uv() const { return _model.Uv; }

    // The box that the player aims at, relative to the centre of the cell.
    virtual Engine::Box GetBoundBox(const BlockData& data) const;

    // Whether the block drops something for this tool.
    virtual bool CanDrop(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const;
    bool CanDrop(const IPlayerController& playerController) const;
    // Seconds that a dig takes. The player may be missing.
    float DiggingTime(IPlayerController* playerController, ToolType toolType, WeaponType weaponType,
                      ItemMaterial itemMaterial) const;
    virtual bool IsBreakingInstantly(IPlayerController* playerController, ToolType toolType, WeaponType weaponType,
                                     ItemMaterial itemMaterial) const;

    // Starts a piece of furniture under the hammer, else lights a fire.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    // Lights a fire on the tapped face. Without a player nobody's item is asked for or worn.
    virtual bool Ignite(IPlayerController* playerController, const BlockData& blockData, Vector3i blockWorldPos,
                        Engine::Vector3 normal, IServiceLocator& container) const;
    // Turns a TNT cell into a primed TNT.
    static void IgniteTNT(Vector3i blockWorldPos, IServiceLocator& container, IPlayerController* playerController);

    // Placing a block takes two steps. The first makes its cell from where the player stands and taps; false when
    // there is no such cell.
    virtual bool Construct(const BlockPlacing& placing, BlockData& newBlock) const;
    // The same for a block that nobody taps into place.
    virtual bool Construct(Engine::Vector3 lookDirection, ItemId itemId, uint8_t decorId, BlockData& newBlock) const;
    // The second writes it into the world; false when it may not stand there. `sendChanges` says whether the caller
    // still has to announce the changed cell.
    virtual bool Build(const BlockBuilding& building, bool& sendChanges) const;

protected:
    struct Model {
        std::vector<Engine::Vector3> Vertices;
        std::vector<int> Triangles;
        std::vector<Engine::Vector2> Uv;
    };
    void SetModel(Model model) { _model = std::move(model); }

    // How many times faster than a bare hand this tool digs the block, where its type fits.
    virtual float DiggingSpeed(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const;

    // Tills the cell into farmland with a hoe.
    static bool Farm(IPlayerController& playerController, Vector3i blockWorldPos, IServiceLocator& container);

private:
    static bool IsGoodDevice();
    bool IsCanDropByType(ToolType toolType, WeaponType weaponType) const;
    bool IsCanDropByMaterial(ItemMaterial itemMaterial) const;

    BlockProperties _properties;
    Model _model;
};

}  // namespace Vantor::Cubora
