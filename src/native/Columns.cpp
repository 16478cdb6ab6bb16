#include "native/Columns.h"

namespace Vantor::NativePlugin {

namespace {

// The columns with a record: at most nine, guarded by the caller's lock around these calls.
std::vector<Column*>& LiveColumns() {
    static std::vector<Column*> columns;
    return columns;
}

}  // namespace

void CreateNativeChunk(uint8_t SkyStep, uint8_t BlockStep, uint8_t, uint8_t, nChunk Self) {
    if (!Self.me) return;
    DeleteNativeChunk(Self.me);
    auto* column = new Column{Self, std::max<uint8_t>(SkyStep, 1), std::max<uint8_t>(BlockStep, 1)};
    LiveColumns().push_back(column);
    *Self.me = column;
}

void DeleteNativeChunk(void** chunk) {
    Column* column = ColumnOf(chunk);
    if (!column) return;
    std::erase(LiveColumns(), column);
    delete column;
    *chunk = nullptr;
}

// Nothing is kept of a column between two calls.
void nDisposeChunk(int32_t, int32_t) {}

Column* NeighbourOf(const Column& column, int dx, int dz) {
    Vector2i wanted = *column.Record.WorldPos + Vector2i(16 * dx, 16 * dz);
    for (Column* other : LiveColumns())
        if (other->Record.Dimension == column.Record.Dimension && *other->Record.WorldPos == wanted) return other;
    return nullptr;
}

}  // namespace Vantor::NativePlugin
