#include "world/processes/beacons/Beacon.h"

#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

Engine::Color32 Halfway(Engine::Color32 a, Engine::Color32 b) {
    auto mean = [](int first, int second) { return uint8_t((first + second) / 2); };
    return {mean(a.r, b.r), mean(a.g, b.g), mean(a.b, b.b), mean(a.a, b.a)};
}

}  // namespace

Beacon::Beacon(IServiceLocator& container, Vector3iD worldPos, const BlockData& cell)
    : _container(container), _worldPos(worldPos), _params(BeaconParameters::DecodeState(cell.AdditionalData())) {}

bool Beacon::Contains(const Vector3iD& position) const {
    const Vector3i offset = position.Pos - _worldPos.Pos;
    const int layer = std::max(-offset.y, 0);
    return position.Dim == _worldPos.Dim && layer <= BeaconParameters::MaxLevel && std::abs(offset.x) <= layer &&
           std::abs(offset.z) <= layer;
}

bool Beacon::Enable(BeaconEffectType primary, BeaconEffectType secondary) {
    if (_params.Enabled || !_params.Assembled) return false;
    _params.Enabled = true;
    _params.PrimaryEffect = primary;
    _params.SecondaryEffect = secondary;
    UpdateMultistructure();
    return _params.Enabled;
}

bool Beacon::Disable() {
    if (!std::exchange(_params.Enabled, false)) return false;
    UpdateMultistructure();
    return true;
}

void Beacon::UpdateMultistructure() {
    const BlockDataPosition place = _container.World()->GetBlockDataPosition(_worldPos.Pos, false);
    BlockData cell = place.BlockData();
    if (cell.ItemId() != ItemId::Beacon || place.Chunk->WorldPos().Dimension != _worldPos.Dim) return;
    IsUpdateRequired = false;

    std::vector<BeamData> beams = CheckSight(*place.Chunk);
    _params.SetLevel(beams.empty() ? 0 : CountLayers());
    if (!_params.Assembled) beams.clear();
    if (cell.AdditionalData() != _params.ByteState()) {
        cell.SetAdditionalData(_params.ByteState());
        place.SetBlock(cell, {.Render = true, .Deferred = true});
    }
    if (beams == _beams) return;
    _beams = std::move(beams);
    _container.ParticleManager()->HideBeaconBeam(_worldPos.Pos);
    _container.ParticleManager()->ShowBeaconBeam(_worldPos.Pos, {_beams});
}

std::vector<BeamData> Beacon::CheckSight(const Chunk& chunk) const {
    ColorId colour = ColorId::White;
    std::vector<BeamData> beams{{.Color = Helper::ToColor32(colour), .StartPos = _worldPos, .IsMain = true}};
    for (Vector3i cell = _worldPos.Pos; cell.y < Chunk::SIZE_Y; cell.y++) {
        const BlockData block = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(cell));
        if (!BlockOf(block).IsTransparent() || block.ItemId() == ItemId::Void) return {};
        if (const ColorId dye = Helper::ToColorId(block); dye != ColorId::None && dye != colour) {
            beams.push_back({Halfway(beams.back().Color, Helper::ToColor32(dye)), {cell, _worldPos.Dim}});
            colour = dye;
        }
        beams.back().Length++;
    }
    return beams;
}

int Beacon::CountLayers() const {
    using enum ItemId;
    for (int layer = 1; layer <= BeaconParameters::MaxLevel; layer++)
        for (int x = -layer; x <= layer; x++)
            for (int z = -layer; z <= layer; z++) {
                const ItemId id = _container.World()->GetBlockData(_worldPos.Pos + Vector3i(x, -layer, z)).ItemId();
                if (!Is::OneOf(id, Block_of_Iron, Block_of_Gold, Block_of_Diamond, Block_of_Emerald)) return layer - 1;
            }
    return BeaconParameters::MaxLevel;
}

}  // namespace Vantor::Cubora
