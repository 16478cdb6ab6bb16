/*
 * Brings the light of one column and its neighbours' borders up to date. Run gathers the nine
 * columns around the centre, reads what each centre cell takes and gives, and collects cells whose
 * light may not fit their surroundings. For block light and then sky light, it darkens what has
 * lost its cause and lets light flow back in, brightest first; at last it copies changes to the
 * arrays that the game reads. Both kinds share a byte: block light in the low four bits, sky light
 * in the high four. The centre is worked on in a private copy, neighbours in place.
 */
#include "native/light/LightRun.h"

namespace Vantor::NativePlugin {

namespace {

constexpr uint8_t BlockMask = 0x0F, SkyMask = 0xF0;
constexpr int MaxLight = 15;
constexpr int LayerCells = 256, SectionCells = 4096;
constexpr int Centre = 4;
// Numbers the nine columns with x fastest: (-1, -1) is 0, the centre 4, (1, 0) is 5 and (0, 1) is
// 7.
constexpr int ColumnAt(int dx, int dz) {
    return Centre + dx + 3 * dz;
}

// The sixteen cells along z at once.
using Row = uint8_t __attribute__((vector_size(16)));

Row LoadRow(const uint8_t* from) {
    Row row;
    std::memcpy(&row, from, sizeof row);
    return row;
}
void StoreRow(uint8_t* to, Row row) {
    std::memcpy(to, &row, sizeof row);
}
Row Max(Row a, Row b) {
    return a > b ? a : b;
}
Row Less(Row a, Row b) {
    // Stops at 0 where plain bytes would wrap round: 3 less 5 is max(3, 5) - 5 = 0.
    return Max(a, b) - b;
}
// The cells next to those of `row` along z; `edge` is the one that lies in the next column.
Row FromBack(const uint8_t* row, uint8_t edge) {
    // Loading one byte early shifts the row; the foreign byte in front is masked out and replaced
    // by `edge`. For the first row that byte lies before the cells, so the caller's array needs
    // room there.
    Row first = {edge};
    return (LoadRow(row - 1) & Row{0, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255}) |
           first;
}
Row FromForward(const uint8_t* row, uint8_t edge) {
    Row last = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, edge};
    return (LoadRow(row + 1) & Row{255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 0}) |
           last;
}
bool Same(Row a, Row b) {
    return std::memcmp(&a, &b, sizeof a) == 0;
}

bool IsUntouched(const LightData* light) {
    // When the array equals itself moved by one cell, all cells equal the first.
    return *light == LightData::ResetLight && std::memcmp(light, light + 1, ChunkCells - 1) == 0;
}

// Calls visit(column, index) for the up to six neighbours of a cell that lie in the nine columns.
template <typename Visit>
void ForNeighbours(int column, int index, Visit visit) {
    // Above and below there is no column to cross into. Sideways the index wraps into the next
    // column: from cell 240 of column 4, x + 1 leads to cell 0 of column 5. Columns at the rim of
    // the nine have no neighbour further out.
    if (index < ChunkCells - LayerCells) visit(column, index + LayerCells);
    if (index >= LayerCells) visit(column, index - LayerCells);
    int x = index >> 4 & 15, z = index & 15;
    if (x < 15)
        visit(column, index + 16);
    else if (column % 3 < 2)
        visit(column + 1, index - 240);
    if (x > 0)
        visit(column, index - 16);
    else if (column % 3 > 0)
        visit(column - 1, index + 240);
    if (z < 15)
        visit(column, index + 1);
    else if (column < 6)
        visit(column + 3, index - 15);
    if (z > 0)
        visit(column, index - 1);
    else if (column >= 3)
        visit(column - 3, index + 15);
}

}  // namespace

void OpticsTable::Read(const Configuration* kinds) {
    for (int id = 0; id < Ids; id++) {
        const Configuration& kind = kinds[id];
        int block = std::min<int>(kind.block_light_reduction, MaxLight);
        int sky = std::min<int>(kind.sky_light_reduction, MaxLight);
        bool passes = kind.light_transparency || block || sky;
        // Variants of a kind let light through alike, but not all of them glow: one pumpkin is carved, one is not.
        for (int decor : {0, 1})
            _kinds[size_t(id + decor * Ids)] = {
                passes ? uint8_t(block | sky << 4) : Opaque,
                std::min<uint8_t>(kinds[Configuration::SlotOf(id, decor)].light_level, MaxLight)};
    }
}

const OpticsTable::Optics& OpticsTable::Of(const BlockData& cell) const {
    BlockData now = Orbweave::LoadCell(cell);
    // Decor ids above 0 share the second half of the table; a blueprint counts as kind 0, whatever
    // id it carries.
    return _kinds[now.IsBlueprint() ? 0 : now._itemId + (now._decorId ? Ids : 0)];
}

template <LightRun::Kind K>
int LightRun::Light(Place place) const {
    return _columns[place.Column].Light[place.Index] >> 4 * K & 15;
}

template <LightRun::Kind K>
void LightRun::SetLight(Place place, int value) {
    LitColumn& column = _columns[place.Column];
    uint8_t& light = column.Light[place.Index];
    light = uint8_t((light & ~(15 << 4 * K)) | value << 4 * K);
    // One bit for each section lets Publish pass over the rest: cell 9000 sets bit 2, as 9000 /
    // 4096 is 2.
    column.Touched |= uint8_t(1 << place.Index / SectionCells);
    _effort.Visited++;
}

// What light loses on its way into a cell.
template <LightRun::Kind K>
int LightRun::Loss(Place place) const {
    uint8_t loss = place.Column == Centre ? _loss[place.Index]
                                          : _optics.Of(_columns[place.Column].Native->Record._blocks[place.Index]).Loss;
    return _step[K] + (loss >> 4 * K & 15);
}

// The light that a cell has of its own.
template <LightRun::Kind K>
int LightRun::Source(Place place) const {
    if (place.Column == Centre) return _source[place.Index] >> 4 * K & 15;
    if (K == Sky) return DirectSkyLight(place);
    return _optics.Of(_columns[place.Column].Native->Record._blocks[place.Index]).Emission;
}

// Sky light falls straight down and loses only what the blocks on its way take.
int LightRun::DirectSkyLight(Place place) const {
    const nChunk& record = _columns[place.Column].Native->Record;
    if (record.Dimension != 0) return 0;
    int light = MaxLight;
    // Starts at the cell itself, so its own loss counts too: with losses of 2 here and 3 above, 10
    // is left.
    for (int index = place.Index; index < ChunkCells && light > 0; index += LayerCells)
        light -= _optics.Of(record._blocks[index]).Loss >> 4;
    return std::max(light, 0);
}

// What a cell gets from its neighbours.
template <LightRun::Kind K>
int LightRun::Inflow(Place place) const {
    int loss = Loss<K>(place);
    if (loss >= MaxLight) return 0;
    int brightest = 0;
    ForNeighbours(place.Column, place.Index, [&](int column, int index) {
        if (const uint8_t* light = _columns[column].Light) brightest = std::max(brightest, light[index] >> 4 * K & 15);
    });
    return std::max(brightest - loss, 0);
}

LightRun::Effort LightRun::Run(Column& column) {
    _effort = {};
    Start(column);
    ReadCentre();
    // Reset light would only be false light to take away, so a fresh column starts from its
    // sources. This needs ReadCentre's values, and FindInCentre must see the result.
    if (IsUntouched(column.Record._light)) std::memcpy(_columns[Centre].Light, _source, ChunkCells);
    FindInCentre();
    FindAtBorders();
    _effort.Found = int32_t(_doubtful.size());
    // Brighten never lowers a cell, so false light must be gone before it. One kind is finished
    // before the next begins: both use the same list of darkened cells, which the second darkening
    // clears.
    DarkenWhatLostItsCause<Block>();
    Brighten<Block>();
    DarkenWhatLostItsCause<Sky>();
    Brighten<Sky>();
    Publish();
    return _effort;
}

void LightRun::Start(Column& column) {
    _optics.Read(column.Record.blocks_cong);
    _step[Block] = column.BlockStep;
    _step[Sky] = column.SkyStep;
    _doubtful.clear();
    for (int dz = -1; dz <= 1; dz++)
        for (int dx = -1; dx <= 1; dx++) {
            Column* native = dx || dz ? NeighbourOf(column, dx, dz) : &column;
            uint8_t* light = native && HasLight(*native) ? &native->Record._light->_light : nullptr;
            _columns[ColumnAt(dx, dz)] = {native, light, 0};
        }
    // The 16 bytes in front give FromBack room to load one byte before the first cell.
    std::memcpy(_light + 16, column.Record._light, ChunkCells);
    _columns[Centre].Light = _light + 16;
}

// Light arrays start out bright everywhere. That is true of open air only: a column with anything else in it still
// waits for its own run, which will exchange light with its neighbours.
bool LightRun::HasLight(const Column& column) const {
    const nChunk& record = column.Record;
    if (!record.IsBiomeInited) return false;
    if (!IsUntouched(record._light)) return true;
    return record.Dimension == 0 && std::all_of(record._blocks, record._blocks + ChunkCells,
                                                [&](const BlockData& cell) { return _optics.Of(cell).Loss == 0; });
}

void LightRun::ReadCentre() {
    const nChunk& record = _columns[Centre].Native->Record;
    Row direct[16];
    std::fill_n(direct, 16, record.Dimension == 0 ? Row{} + SkyMask : Row{});
    // Goes from the top layer down, so `direct` holds the sky light that is left from above. Of
    // 0xF0, a loss of 3 leaves 0xC0, which joins the cell's emission in the low four bits.
    for (int layer = ChunkCells - LayerCells; layer >= 0; layer -= LayerCells) {
        for (int i = layer; i < layer + LayerCells; i++) {
            const OpticsTable::Optics& optics = _optics.Of(record._blocks[i]);
            _loss[i] = optics.Loss;
            _source[i] = optics.Emission;
        }
        for (int x = 0; x < 16; x++) {
            int row = layer + 16 * x;
            direct[x] = Less(direct[x], LoadRow(_loss + row) & SkyMask);
            StoreRow(_source + row, LoadRow(_source + row) | direct[x]);
        }
    }
}

// Checks sixteen cells at a time against the rule for settled light: the brightest of six
// neighbours less step and loss, or the cell's own source if that is more. CreateNativeChunk makes
// each step at least 1, so cells can't hold up false light in a circle without one of them failing
// here.
void LightRun::FindInCentre() {
    static constexpr uint8_t Dark[ChunkCells] = {};
    auto lightOf = [&](int dx, int dz) {
        const uint8_t* light = _columns[ColumnAt(dx, dz)].Light;
        return light ? light : Dark;
    };
    const uint8_t *own = lightOf(0, 0), *left = lightOf(-1, 0), *right = lightOf(1, 0);
    const uint8_t *back = lightOf(0, -1), *forward = lightOf(0, 1);
    const Row blockStep = Row{} + uint8_t(_step[Block]), skyStep = Row{} + uint8_t(std::min(_step[Sky], MaxLight) << 4);

    for (int row = 0; row < ChunkCells; row += 16) {
        int x = row >> 4 & 15;
        Row around[6] = {
            LoadRow(row < ChunkCells - LayerCells ? own + row + LayerCells : Dark),
            LoadRow(row >= LayerCells ? own + row - LayerCells : Dark),
            LoadRow(x < 15 ? own + row + 16 : right + row - 240),
            LoadRow(x > 0 ? own + row - 16 : left + row + 240),
            FromBack(own + row, back[row + 15]),
            FromForward(own + row, forward[row]),
        };
        Row block = {}, sky = {};
        for (Row light : around) {
            block = Max(block, light & BlockMask);
            sky = Max(sky, light & SkyMask);
        }
        Row loss = LoadRow(_loss + row), source = LoadRow(_source + row), light = LoadRow(own + row);
        block = Max(Less(Less(block, blockStep), loss & BlockMask), source & BlockMask);
        sky = Max(Less(Less(sky, skyStep), loss & SkyMask), source & SkyMask);
        if (Same(block | sky, light)) continue;
        for (int z = 0; z < 16; z++)
            if ((block[z] | sky[z]) != light[z]) _doubtful.push_back({uint16_t(row + z), Centre});
    }
}

// Looks at the cells of a neighbour that touch the lit column: sixteen in each layer, `step` apart.
void LightRun::FindAcross(int column, int ownFirst, int otherFirst, int step) {
    const uint8_t *own = _columns[Centre].Light, *other = _columns[column].Light;
    if (!other) return;
    // Only picks candidates; the later passes decide. Light from 1 to 14 may have come from the
    // centre; 0 or 15 is in doubt only when the centre is brighter by more than a step: 9 beside
    // 0, but not 1 beside 0 for a step of 1.
    auto doubtful = [&](int mine, int its, int loss) { return (its > 0 && its < MaxLight) || mine > its + loss; };
    for (int layer = 0; layer < ChunkCells; layer += LayerCells)
        for (int i = 0; i < 16 * step; i += step) {
            uint8_t mine = own[layer + ownFirst + i], its = other[layer + otherFirst + i];
            if (mine == its && (its == 0 || its == SkyMask)) continue;
            if (doubtful(mine & 15, its & 15, _step[Block]) || doubtful(mine >> 4, its >> 4, _step[Sky]))
                _doubtful.push_back({uint16_t(layer + otherFirst + i), uint8_t(column)});
        }
}

void LightRun::FindAtBorders() {
    // The first index is the centre's edge, the second the neighbour's facing one: x 15 starts at
    // cell 240 and runs along z, z 15 starts at cell 15 and runs along x.
    FindAcross(ColumnAt(1, 0), 240, 0, 1);
    FindAcross(ColumnAt(-1, 0), 0, 240, 1);
    FindAcross(ColumnAt(0, 1), 15, 0, 16);
    FindAcross(ColumnAt(0, -1), 0, 15, 16);
}

template <LightRun::Kind K>
void LightRun::Darken(Place place, int source) {
    _darkened.push_back({place, Light<K>(place)});
    SetLight<K>(place, source);
}

template <LightRun::Kind K>
void LightRun::DarkenWhatLostItsCause() {
    _darkened.clear();
    for (Place place : _doubtful) {
        int light = Light<K>(place);
        // Full sky light next door is direct; whether it still is, that column's own run finds out.
        if (light == 0 || (K == Sky && light == MaxLight && place.Column != Centre)) continue;
        if (light <= Inflow<K>(place)) continue;
        int source = Source<K>(place);
        if (light > source) Darken<K>(place, source);
    }
    // The list grows inside the loop. Going by index and copying the entry keeps both valid when
    // push_back moves the memory.
    for (size_t i = 0; i < _darkened.size(); i++) {
        auto [place, before] = _darkened[i];
        ForNeighbours(place.Column, place.Index, [&, before = before](int column, int index) {
            if (!_columns[column].Light) return;
            Place next{uint16_t(index), uint8_t(column)};
            int light = Light<K>(next);
            // Only light that this cell can have caused goes: from 10 with a step of 1 and no
            // other loss, a neighbour at 9 is darkened, while one at 10 has another cause and
            // stays to light the gap again.
            if (light == 0 || light + _step[K] > before || light + Loss<K>(next) > before) return;
            int source = Source<K>(next);
            if (light > source) Darken<K>(next, source);
        });
    }
}

template <LightRun::Kind K>
void LightRun::Brighten() {
    auto draw = [&](Place place) {
        int light = Inflow<K>(place);
        if (place.Column == Centre) light = std::max(light, Source<K>(place));
        if (light <= Light<K>(place)) return;
        SetLight<K>(place, light);
        _waves[light].push_back(place);
    };
    for (const Darkened& darkened : _darkened) draw(darkened.Cell);
    for (Place place : _doubtful) draw(place);
    // Light loses at least 1 on each step, so what a wave adds goes to a lower one and the list
    // being walked never grows.
    for (int level = MaxLight; level > 0; level--) {
        for (Place place : _waves[level]) {
            // The cell was raised after it was queued here; its entry in a brighter wave has done
            // the spreading.
            if (Light<K>(place) != level) continue;
            ForNeighbours(place.Column, place.Index, [&](int column, int index) {
                if (!_columns[column].Light) return;
                Place next{uint16_t(index), uint8_t(column)};
                int before = Light<K>(next);
                if (before + _step[K] >= level) return;
                int light = level - Loss<K>(next);
                if (light <= before) return;
                SetLight<K>(next, light);
                _waves[light].push_back(next);
            });
        }
        _waves[level].clear();
    }
}

void LightRun::Publish() {
    for (int column = 0; column < 9; column++) {
        // The centre is compared in full: the fresh start in Run fills cells without setting a
        // bit.
        int touched = column == Centre ? 0xFF : _columns[column].Touched;
        for (int section = 0; section < SectionCount; section++)
            if (touched >> section & 1) PublishSection(column, section);
    }
    std::memcpy(_columns[Centre].Native->Record._light, _columns[Centre].Light, ChunkCells);
}

void LightRun::PublishSection(int column, int section) {
    const LitColumn& lit = _columns[column];
    const nChunk& record = lit.Native->Record;
    LightData* shown = record._prevLight;
    for (int word = section * SectionCells; word < (section + 1) * SectionCells; word += 8) {
        if (std::memcmp(shown + word, lit.Light + word, 8) == 0) continue;
        record._isLightDirtyBuf[section] = 1;
        for (int i = word; i < word + 8; i++) {
            if (shown[i]._light == lit.Light[i]) continue;
            Orbweave::StoreLight(shown[i], LightData(lit.Light[i]));
            RaiseFlagsAround(column, i);
        }
    }
}

// A face shows the light of the cells before it, which may lie in the next section.
void LightRun::RaiseFlagsAround(int column, int index) {
    int x = index >> 4 & 15, y = index >> 8, z = index & 15;
    auto outward = [](int at) { return at == 0 ? -1 : at == 15 ? 1 : 0; };
    int dx = outward(x), dy = outward(y & 15), dz = outward(z);
    if (!dx && !dy && !dz) return;
    uint8_t loss = column == Centre ? _loss[index] : _optics.Of(_columns[column].Native->Record._blocks[index]).Loss;
    if (loss == OpticsTable::Opaque) return;
    // The bits of `sides` choose x, y and z, so edges and corners reach diagonal sections too: a
    // cell with x 0 and z 15 raises the left, the forward and the diagonal one. Combinations with
    // an axis of 0 only repeat a flag.
    for (int sides = 1; sides < 8; sides++) {
        int ox = sides & 1 ? dx : 0, oy = sides & 2 ? dy : 0, oz = sides & 4 ? dz : 0;
        int atX = column % 3 + ox, atZ = column / 3 + oz, section = (y >> 4) + oy;
        if (atX < 0 || atX > 2 || atZ < 0 || atZ > 2 || section < 0 || section >= SectionCount) continue;
        if (Column* native = _columns[atX + 3 * atZ].Native) native->Record._isLightDirtyBuf[section] = 1;
    }
}

// The position and the other unnamed arguments don't narrow the work: the whole column is
// examined. An empty slot leaves both counts unwritten.
void nUpdateLightInternal(void** chunk, int32_t, Vector3i, uint8_t, int32_t, int32_t* sources, int32_t* iterations) {
    // Runs never overlap: the caller holds the lock.
    static LightRun run;
    Column* column = ColumnOf(chunk);
    if (!column) return;
    LightRun::Effort effort = run.Run(*column);
    if (sources) *sources = effort.Found;
    if (iterations) *iterations = effort.Visited;
}

}  // namespace Vantor::NativePlugin
