/*
 * Shows the counts of the pools as lines of text, refreshed once in FramesBetweenRefreshes updates
 * to spare the formatting in the others.
 */
#include "tools/debug/PoolDebuger.h"

#include <fmt/format.h>

#include "common/pools/PoolBase.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(PoolDebuger);

void PoolDebuger::Fields(Engine::FieldList& fields) {
    fields("chunk", _chunk)("itemViewer", _itemViewer)("chunkletGo", _chunkletGo)("itemGo", _itemGo);
    fields("falingGo", _falingGo)("entity", _entity)("entityGo", _entityGo);
}

void PoolDebuger::OnUpdate() {
    // Looked at before the counter moves on, so the very first update already fills the lines; the
    // next refresh comes 50 updates later.
    const bool due = _counter == 0;
    _counter = (_counter + 1) % FramesBetweenRefreshes;
    if (due) Refresh();
}

void PoolDebuger::Refresh() {
    const auto show = [](Engine::Text& line, const char* label, auto count) {
        line.SetText(fmt::format("{0} pool count {1}", label, count));
    };
    // A pool that doesn't exist is a null pointer and counts as 0. The last two lines below take
    // the size of a container instead, so they don't need this.
    const auto countOf = [](const Pool::PoolBase* pool) { return pool ? pool->HandedOut() : 0; };
    const IPoolManager& pools = *IServiceLocator::Current().PoolManager();
    show(*_chunk, "Chunk", countOf(pools.Chunks()));
    show(*_itemViewer, "Item viewer", countOf(pools.ItemViewers()));
    show(*_chunkletGo, "Chunklet go", countOf(pools.ChunkletGOs()));
    show(*_itemGo, "Item go", countOf(pools.ItemGOs()));
    show(*_falingGo, "Faling go", countOf(pools.FallingGOs()));
    show(*_entity, "Entity", pools.Entity().size());
    show(*_entityGo, "Entity go", pools.EntityGo().size());
}

}  // namespace Vantor::Cubora
