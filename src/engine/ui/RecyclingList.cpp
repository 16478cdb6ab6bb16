/*
 * Shows a long list through a few cell objects that are reused as it scrolls. Each late update
 * moves the content, then Update works out which entries the window covers, releases cells outside
 * that range, takes others for the new entries, places them all and raises cellBound for the new
 * ones. Initialize must come first, and as the list starts out cleared, nothing shows before a
 * refill or Insert. _cells stays sorted by entry, which finding the gaps and the visible range
 * rely on.
 */
#include "engine/ui/RecyclingList.h"

#include "engine/core/Loop.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Layout.h"

namespace Engine {

REGISTER_COMPONENT(RecyclingList);

void RecyclingList::Initialize(int poolSize, const std::string& cellTemplate) {
    auto found = Assets::Load<SceneObject>(cellTemplate);
    if (!found) return Log::Write(LogType::Error, "There is no cell template " + cellTemplate, this);
    Initialize(poolSize, *found);
}

void RecyclingList::Initialize(int poolSize, const SceneObject& cellTemplate) {
    if (Initialized()) return Log::Write(LogType::Warning, "The list has its cells already", this);
    _template = const_cast<SceneObject*>(&cellTemplate);
    // The list places the cells; the grid only tells how.
    if (auto grid = Content().GetObject().GetComponent<GridLayout>()) grid->SetEnabled(false);
    // The content hangs on the top edge with its pivot there, so it grows downwards and its
    // anchored y is the distance scrolled, which Top reads.
    Content().SetAnchors({0, 1}, {1, 1});
    Content().SetPivot({0.5f, 1});
    Content().SetAnchoredPosition({});
    Content().SetSizeDelta({});
    for (int i = 0; i < poolSize; i++) _free.push_back(Take());
}

void RecyclingList::OnDestroy() {
    _cells.clear();
}

SceneObject* RecyclingList::Take() {
    while (!_free.empty()) {
        Ref<SceneObject> free = std::move(_free.back());
        _free.pop_back();
        // Pooled objects may have been destroyed meanwhile; those are dropped.
        if (free) return free.Get();
    }
    Ref<SceneObject> made = Instantiate(*_template, &Content());
    // Stays inactive until Update has placed it, so it never shows in the wrong spot.
    made->SetActive(false);
    return made.Get();
}

RecyclingList::Layout RecyclingList::Measure() const {
    Layout layout{{100, 100}, {100, 100}, 0, 0, 0, 1};
    if (auto grid = Content().GetObject().GetComponent<GridLayout>()) {
        const Padding& padding = grid->Padding();
        layout = {grid->CellSize(), grid->CellSize() + grid->Spacing(), padding.left, padding.top,
                  padding.bottom,   grid->ColumnsFor(Content().Width())};
        // The last column has no spacing after it. Three cells of 100 with spacing 10 use 330 - 10
        // = 320; in a content of 400 without padding 80 remain, and an alignment point of 0.5
        // moves the cells 40 to the right. Columns that are too wide don't move left.
        float used = layout.step.x * static_cast<float>(layout.columns) - grid->Spacing().x;
        float rest = Content().Width() - padding.left - padding.right - used;
        layout.left += std::max(rest, 0.0f) * PointOf(grid->ChildAlignment()).x;
    } else if (_template && _template->GetRectTransform()) {
        layout.cell = {Content().Width(), _template->GetRectTransform()->SizeDelta().y};
        layout.step = layout.cell;
    }
    // Update and others divide by the line step, so it mustn't be zero.
    layout.step.y = std::max(layout.step.y, 1.0f);
    return layout;
}

int RecyclingList::Columns() const {
    return Measure().columns;
}

float RecyclingList::Top() const {
    return Content().AnchoredPosition().y;
}

void RecyclingList::SetTop(float top) {
    Content().SetAnchoredPosition({Content().AnchoredPosition().x, Clamp(top, 0.0f, Hidden().y)});
}

void RecyclingList::Resize(const Layout& layout) {
    int lines = LineCount(layout);
    // Spacing lies between lines only. Ten entries in 3 columns make 4 lines; with step 110, cell
    // 100 and padding 5 + 5 the height is 10 + 440 - 10 = 440.
    float height = layout.top + layout.bottom + static_cast<float>(lines) * layout.step.y -
                   (lines ? layout.step.y - layout.cell.y : 0);
    Content().SetSizeDelta({0, height});
}

void RecyclingList::Release(Cell cell) {
    if (!cell.object) return;
    // Raised while the object is still active and before it can be taken for another entry.
    Guarded(this, [&] { cellRecycled.Raise(*cell.object, cell.index); });
    cell.object->SetActive(false);
    _free.push_back(cell.object);
}

// Gives cells to what came into the window, and takes them from what left it.
void RecyclingList::Update() {
    // Handlers of the cell events may call back into the list. A nested call returns here, and the
    // next late update catches up.
    if (!Initialized() || _updating) return;
    _updating = true;
    Layout layout = Measure();
    Resize(layout);
    int first = 0, end = 0;
    float window = Viewport().Height(), top = Top() - layout.top;
    if (!_cleared && window > 0) {
        first = std::max(static_cast<int>(std::floor(top / layout.step.y)), 0) * layout.columns;
        end = Clamp(static_cast<int>(std::ceil((top + window) / layout.step.y)) * layout.columns, 0, _total);
        first = std::min(first, end);
    }
    // Walks a copy, as a cellRecycled handler may change _cells.
    for (const Cell& cell : std::vector(_cells)) {
        if (cell.index < first || cell.index >= end) Release(cell);
    }
    std::erase_if(_cells, [&](const Cell& cell) { return cell.index < first || cell.index >= end; });
    std::vector<Cell> fresh;
    // Indices and cells both ascend, so one pass finds the entries that have no cell yet.
    for (int index = first, known = 0; index < end; index++) {
        while (known < static_cast<int>(_cells.size()) && _cells[known].index < index) known++;
        if (known < static_cast<int>(_cells.size()) && _cells[known].index == index) continue;
        fresh.push_back({Take(), index});
    }
    _cells.insert(_cells.end(), fresh.begin(), fresh.end());
    // Scrolling up appends lower entries behind higher ones.
    std::sort(_cells.begin(), _cells.end(), [](const Cell& a, const Cell& b) { return a.index < b.index; });
    for (const Cell& cell : _cells) {
        if (!cell.object) continue;
        RectTransform& rect = Need(cell.object->GetRectTransform());
        Vector2 place{layout.left + static_cast<float>(cell.index % layout.columns) * layout.step.x,
                      layout.top + static_cast<float>(cell.index / layout.columns) * layout.step.y};
        Vector2 pivot = rect.Pivot();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetSizeDelta(layout.cell);
        // From the top left corner to the cell's pivot, with y negative downwards. Entry 7 of 3
        // columns at step 110 starts at (110, 220); a cell of 100 with pivot 0.5 goes to (160,
        // -270).
        rect.SetAnchoredPosition({place.x + layout.cell.x * pivot.x, -place.y - layout.cell.y * (1 - pivot.y)});
    }
    // Comes last, so that handlers find the cell active, placed and sized.
    for (const Cell& cell : fresh) {
        cell.object->SetActive(true);
        Guarded(this, [&] { cellBound.Raise(*cell.object, cell.index); });
    }
    _updating = false;
}

void RecyclingList::SetTotalCount(int total) {
    _total = std::max(total, 0);
    if (Initialized()) {
        Resize(Measure());
        // Clamps the old place again, since a shorter list may end above it. The content needs its
        // new height first.
        SetTop(Top());
    }
    Update();
}

void RecyclingList::Insert(int index, int count) {
    for (Cell& cell : _cells) {
        // Inserting 2 at entry 5 turns cell 5 into 7 without binding it again; Update then makes
        // cells for 5 and 6 if they are seen.
        if (cell.index >= index) cell.index += count;
    }
    _total += count;
    _cleared = false;
    Update();
}

void RecyclingList::Remove(int index, int count) {
    count = std::min(count, _total - index);
    if (count <= 0) return;
    auto gone = [=](const Cell& cell) { return cell.index >= index && cell.index < index + count; };
    for (const Cell& cell : std::vector(_cells)) {
        if (gone(cell)) Release(cell);
    }
    // Has to happen before the shift, or removed and following cells would share indices.
    std::erase_if(_cells, gone);
    for (Cell& cell : _cells) {
        if (cell.index >= index) cell.index -= count;
    }
    SetTotalCount(_total - count);
}

int RecyclingList::FirstVisible() const {
    return _cells.empty() ? -1 : _cells.front().index;
}
int RecyclingList::LastVisible() const {
    return _cells.empty() ? -1 : _cells.back().index;
}
int RecyclingList::Lines() const {
    if (_cells.empty()) return 0;
    int columns = Columns();
    return LastVisible() / columns - FirstVisible() / columns + 1;
}
std::vector<RecyclingList::Cell> RecyclingList::VisibleCells() const {
    return _cells;
}

void RecyclingList::Refresh() {
    for (const Cell& cell : std::vector(_cells)) Guarded(this, [&] { cellBound.Raise(*cell.object, cell.index); });
}

void RecyclingList::Refill(int first) {
    if (!Initialized()) return;
    // Clear gives back all cells, so the Update below binds even entries that were visible before.
    Clear();
    _cleared = false;
    Layout layout = Measure();
    Resize(layout);
    // From the start, the top padding shows as well; any other line goes right to the window's
    // edge.
    SetTop(first > 0 ? layout.top + static_cast<float>(first / layout.columns) * layout.step.y : 0);
    Update();
}

void RecyclingList::RefillFromEnd(int offset) {
    if (!Initialized()) return;
    Clear();
    _cleared = false;
    Layout layout = Measure();
    Resize(layout);
    int last = std::max(_total - 1 - offset, 0);
    float bottom =
        layout.top + static_cast<float>(last / layout.columns) * layout.step.y + layout.cell.y + layout.bottom;
    // Ten entries as in Resize end at 5 + 330 + 100 + 5 = 440, so a window of 300 starts at 140. A
    // list shorter than the window gives a negative value, which SetTop clamps to 0.
    SetTop(bottom - Viewport().Height());
    Update();
}

void RecyclingList::Clear() {
    Stop();
    StopScrolling();
    _cleared = true;
    Update();
}

void RecyclingList::ScrollTo(int index, float speed) {
    _goal = Clamp(index, 0, std::max(_total - 1, 0));
    _goalSpeed = speed;
}

void RecyclingList::OnLateUpdate() {
    if (_goal >= 0 && Initialized()) {
        Stop();
        Layout layout = Measure();
        // Clamped just as SetTop does. Otherwise a goal among the last lines could never be
        // reached and scrolling would never end.
        float to = Clamp(layout.top + static_cast<float>(_goal / layout.columns) * layout.step.y, 0.0f, Hidden().y);
        SetTop(MoveTowards(Top(), to, _goalSpeed * Clock::Delta()));
        if (Top() == to) StopScrolling();
    }
    ScrollView::OnLateUpdate();
    // Runs after all movement, so the cells fit this frame's place.
    Update();
}

}  // namespace Engine
