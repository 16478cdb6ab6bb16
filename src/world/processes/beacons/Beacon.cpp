/*
 * Keeps a beacon's state in the extra byte of its own block and derives the beam from the world.
 * Reading goes through Place and Params, changing through Write, so the byte is decoded and
 * brought in line with the level each time. UpdateMultistructure ties this to the sky and the
 * pyramid, and remembers the beam last shown.
 */
#include "world/processes/beacons/Beacon.h"

#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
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

// The lookup goes by position alone, so the dimension is compared afterwards; a beacon at the same
// place in another one is not this one.
BlockDataPosition Beacon::Place() const {
    const BlockDataPosition place = _container.World()->GetBlockDataPosition(_worldPos.Pos, false);
    const bool isHere = place.BlockData().ItemId() == ItemId::Beacon;
    return isHere && place.Chunk->WorldPos().Dimension == _worldPos.Dim ? place : BlockDataPosition();
}

BeaconParameters Beacon::Params() const {
    BeaconParameters params = BeaconParameters::DecodeState(Place().BlockData().AdditionalData());
    // The byte can't hold level 0, so the assembled bit decides. SetLevel also drops effects that
    // the level doesn't allow.
    params.SetLevel(params.Assembled ? params.Level : 0);
    return params;
}

// Two blocks down, x and z may differ by up to 2. Above the beacon the layer is 0, which leaves
// just its own column.
bool Beacon::Contains(const Vector3iD& position) const {
    const Vector3i offset = position.Pos - _worldPos.Pos;
    const int layer = std::max(-offset.y, 0);
    return position.Dim == _worldPos.Dim && layer <= BeaconParameters::MaxLevel && std::abs(offset.x) <= layer &&
           std::abs(offset.z) <= layer;
}

// Looks at the pyramid first, so that the choice is judged by its present state.
bool Beacon::Enable(BeaconEffectType primary, BeaconEffectType secondary) {
    UpdateMultistructure();
    BeaconParameters params = Params();
    if (params.Enabled || !params.Assembled) return false;
    params.Enabled = true;
    params.PrimaryEffect = primary;
    params.SecondaryEffect = secondary;
    Write(params);
    return true;
}

bool Beacon::Disable() {
    BeaconParameters params = Params();
    if (!std::exchange(params.Enabled, false)) return false;
    Write(params);
    return true;
}

void Beacon::Write(BeaconParameters params) {
    params.SetLevel(params.Level);
    const BlockDataPosition place = Place();
    BlockData cell = place.BlockData();
    // An unchanged byte isn't written, which spares a needless block update.
    if (!place.Chunk || cell.AdditionalData() == params.ByteState()) return;
    cell.SetAdditionalData(params.ByteState());
    place.SetBlock(cell, {.Render = true, .Deferred = true});
}

void Beacon::UpdateMultistructure() {
    const BlockDataPosition place = Place();
    // A pyramid may reach into columns that are still to come.
    if (!place.Chunk || !place.Chunk->MeAllNeigboursHaveLight()) return;
    // Cleared only after the wait for light, so a check that came too early stays due.
    IsUpdateRequired = false;

    std::vector<BeamData> beams = CheckSight(*place.Chunk);
    BeaconParameters params = Params();
    if (Rules::KeepsWorld(*_container.GameData())) {
        params.SetLevel(beams.empty() ? 0 : CountLayers());
        Write(params);
    }
    if (!params.Assembled) beams.clear();
    if (beams == _beams) return;
    _beams = std::move(beams);
    _container.ParticleManager()->HideBeaconBeam(_worldPos.Pos);
    _container.ParticleManager()->ShowBeaconBeam(_worldPos.Pos, {_beams});
}

// Climbs from the beacon to the top of the column. A new dye starts a segment with the mean of the
// old and new colours; the same dye again just lengthens it. With the beacon at 60 and the first
// dye at 70, the main segment is 10 long.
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

// Layer n is a square of 2n + 1 blocks a side. A full 3 by 3 above a flawed 5 by 5 gives 1.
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
