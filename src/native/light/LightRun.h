#pragma once
#include "native/Columns.h"

namespace Vantor::NativePlugin {

// What each block kind does to light. Losses are laid out like LightData: block light low, sky light high.
class OpticsTable {
public:
    struct Optics {
        uint8_t Loss = 0;
        uint8_t Emission = 0;
    };
    static constexpr uint8_t Opaque = 0xFF;

    void Read(const Configuration* kinds);
    const Optics& Of(const BlockData& cell) const;

private:
    static constexpr int Ids = 256;

    // The plain kinds, then the decorated ones.
    std::array<Optics, 2 * Ids> _kinds;
};

// Brings one column and its neighbours' borders up to date.
//
// Light is the one solution of two rules: a cell holds at least the light of its own source, and at least what its
// brightest neighbour has left after the step and after what the cell itself takes away. Every step loses light, so a
// run needs to know neither what changed nor where: it looks for cells that break a rule, darkens those whose light
// has no cause any more, and lets the rest flow in again.
class LightRun {
public:
    struct Effort {
        int32_t Found = 0;    // cells that broke a rule
        int32_t Visited = 0;  // cells that were darkened or brightened
    };
    Effort Run(Column& column);

private:
    enum Kind { Block, Sky };

    // A cell of the nine columns around the one that is lit.
    struct Place {
        uint16_t Index;
        uint8_t Column;
    };
    struct Darkened {
        Place Cell;
        int Before;
    };
    struct LitColumn {
        Column* Native = nullptr;
        uint8_t* Light = nullptr;  // the array a run works in; null when the column has no light to give or take
        uint8_t Touched = 0;       // sections written by this run
    };

    void Start(Column& column);
    void ReadCentre();
    void FindInCentre();
    void FindAcross(int column, int ownFirst, int otherFirst, int step);
    void FindAtBorders();
    bool HasLight(const Column& column) const;

    template <Kind K>
    int Light(Place place) const;
    template <Kind K>
    void SetLight(Place place, int value);
    template <Kind K>
    int Loss(Place place) const;
    template <Kind K>
    int Source(Place place) const;
    template <Kind K>
    int Inflow(Place place) const;
    template <Kind K>
    void Darken(Place place, int source);
    template <Kind K>
    void DarkenWhatLostItsCause();
    template <Kind K>
    void Brighten();
    int DirectSkyLight(Place place) const;

    void Publish();
    void PublishSection(int column, int section);
    void RaiseFlagsAround(int column, int index);

    OpticsTable _optics;
    std::array<LitColumn, 9> _columns;
    int _step[2] = {1, 1};
    // The lit column's own cells; a row of its light may be read one cell too far on either side.
    alignas(16) uint8_t _loss[ChunkCells];
    alignas(16) uint8_t _source[ChunkCells];
    alignas(16) uint8_t _light[16 + ChunkCells + 16] = {};
    std::vector<Place> _doubtful;
    std::vector<Darkened> _darkened;
    std::array<std::vector<Place>, 16> _waves;  // cells that just got light of this level
    Effort _effort;
};

}  // namespace Vantor::NativePlugin
