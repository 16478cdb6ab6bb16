#pragma once
#include "engine/ui/ScrollView.h"

namespace Engine {

class GridLayout;

// A scroll view over a list or grid of any length that makes only the cells that are seen, and uses them again. Size,
// spacing, padding and columns come from the grid layout on its content.
//
//     list->cellBound.Add(this, &Panel::OnCell);
//     list->Initialize(12, "UI/WikiBanner");
//     list->SetTotalCount(500);
//     list->Refill();
class RecyclingList : public ScrollView {
public:
    void OnLateUpdate() override;
    void OnDestroy() override;

    // Makes the first cells; more follow when the window holds more.
    void Initialize(int poolSize, const std::string& cellTemplate);
    void Initialize(int poolSize, const SceneObject& cellTemplate);
    bool Initialized() const { return _template != nullptr; }

    // A cell shows this entry from now on: fill it.
    Event<SceneObject&, int> cellBound;
    // It is about to show another one, or none.
    Event<SceneObject&, int> cellRecycled;

    int TotalCount() const { return _total; }
    // Cells of entries beyond the end go; the others stay as they are.
    void SetTotalCount(int total);
    // For lists that change while they are seen: cells keep their entries, the view its place and speed.
    void Insert(int index, int count = 1);
    void Remove(int index, int count = 1);  // for tests

    int Columns() const;
    // That are seen, in part or whole.
    int Lines() const;
    // -1 without any.
    int FirstVisible() const;
    int LastVisible() const;
    struct Cell {
        Ref<SceneObject> object;
        int index;
    };
    // In order of their entries.
    std::vector<Cell> VisibleCells() const;

    // Binds each visible cell again.
    void Refresh();
    // Binds all anew, with the entry's line at the top, or at the bottom when counted from the end.
    void Refill(int first = 0);
    void RefillFromEnd(int offset = 0);
    // No cells until the next refill.
    void Clear();
    // Moves there at so many units a second, without coasting on.
    void ScrollTo(int index, float speed);
    void StopScrolling() { _goal = -1; }

private:
    struct Layout {
        Vector2 cell, step;
        float left, top, bottom;
        int columns;
    };
    Layout Measure() const;
    int LineCount(const Layout& layout) const { return (_total + layout.columns - 1) / layout.columns; }
    float Top() const;  // of the window, down from the content's
    void SetTop(float top);
    void Resize(const Layout& layout);
    void Update();
    void Release(Cell cell);
    SceneObject* Take();

    Ref<SceneObject> _template;
    std::vector<Cell> _cells;  // in order of their entries
    std::vector<Ref<SceneObject>> _free;
    int _total = 0, _goal = -1;
    float _goalSpeed = 0;
    bool _cleared = true, _updating = false;
};

}  // namespace Engine
