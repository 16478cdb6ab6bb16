/*
 * Keeps rectangles arranged by queueing the controllers whose contents may have changed and
 * working the queue off when asked to settle. A change marks the controllers on its own rectangle
 * and on the unbroken chain of laid-out parents above it, and settling arranges them from the
 * outermost inwards, in rounds, until the queue is empty. Rows and columns share one algorithm
 * with the axis switched: gather the children's wishes, turn them into lengths, then place. Widths
 * come before heights throughout, because a height may depend on the width. Grids use one cell
 * size instead, and fitters size their own rectangle.
 */
#include "engine/ui/Layout.h"

#include "engine/core/Loop.h"

namespace Engine {

REGISTER_COMPONENT(LayoutElement);
REGISTER_COMPONENT(RowLayout);
REGISTER_COMPONENT(ColumnLayout);
REGISTER_COMPONENT(GridLayout);
REGISTER_COMPONENT(SizeFitter);

// The controllers that may have to arrange anew.
class LayoutQueue {
public:
    static void Settle();
    // Several controllers can sit on one rectangle, so the whole linked list is marked. The stale
    // flag makes them arrange even if their size stays the same.
    static void MarkAt(RectTransform* rect) {
        for (LayoutController* layout = rect->_layout; layout; layout = layout->_next) {
            layout->_stale = true;
            layout->Queue();
        }
    }
    static bool HasLayout(const RectTransform* rect) { return rect->_layout != nullptr; }
    static void Add(LayoutController* layout) { _queue.push_back(layout); }
    static void Remove(LayoutController* layout) {
        std::erase(_queue, layout);
        // Settle may be walking this list by index, so the entry is blanked, not erased; erasing
        // would shift the ones still to come.
        std::replace(_round.begin(), _round.end(), layout, static_cast<LayoutController*>(nullptr));
    }

private:
    // Counts the rectangle and its ancestors, so a root has depth 1 and its child 2.
    static int Depth(const LayoutController* layout) {
        int depth = 0;
        for (Transform* t = layout->_rect; t; t = t->Parent()) depth++;
        return depth;
    }
    static void Arrange(LayoutController* layout);

    // What is queued while a round runs gathers in _queue and waits for the next round.
    static inline std::vector<LayoutController*> _queue, _round;
    // A Settle called from within an Arrange returns at once, as the round's list is still being
    // walked.
    static inline bool _settling = false;
};

void LayoutQueue::Arrange(LayoutController* layout) {
    // Cleared before arranging, so that a change made meanwhile can queue the controller again for
    // the next round.
    layout->_queued = false;
    Vector2 size = layout->_rect->Size();
    // Queued without a mark and with the size it was last arranged for: there is nothing to do.
    if (!layout->_stale && size == layout->_arrangedSize) return;
    layout->_stale = false;
    Guarded(layout, [&] { layout->Arrange(); });
    // Read again, because a fitter changes its own rectangle; the size before would look like a
    // new change next time.
    layout->_arrangedSize = layout->_rect->Size();
}

void LayoutQueue::Settle() {
    if (_queue.empty() || _settling) return;
    _settling = true;
    constexpr int MostRounds = 50;
    for (int rounds = 0; !_queue.empty(); rounds++) {
        if (rounds == MostRounds) {
            Log::Write(LogType::Error, "Layouts that depend on each other never come to rest", _queue.front());
            // Without this, Queue would take the dropped controllers for queued and ignore them
            // from then on. They stay stale, so a later queueing still arranges them.
            for (LayoutController* layout : _queue) layout->_queued = false;
            _queue.clear();
            break;
        }
        // From the outside in: arranging sizes what lies below.
        _round.swap(_queue);
        // Stable, so controllers of equal depth keep the order in which they were queued.
        std::stable_sort(_round.begin(), _round.end(), [](auto* a, auto* b) { return Depth(a) < Depth(b); });
        for (size_t i = 0; i < _round.size(); i++) {
            if (_round[i]) Arrange(_round[i]);
        }
        _round.clear();
    }
    _settling = false;
}

void Layout::Settle() {
    LayoutQueue::Settle();
}

// The climb ends at the first parent without a layout. A text in a row in a column marks both;
// with a plain rectangle between row and column, the column isn't marked. Elements without a
// rectangle are passed over.
void Layout::Changed(const Component& element) {
    auto* rect = dynamic_cast<RectTransform*>(&element.GetTransform());
    if (!rect) return;
    LayoutQueue::MarkAt(rect);
    // The wishes of layouts follow from what they hold.
    for (auto* parent = dynamic_cast<RectTransform*>(rect->Parent()); parent && LayoutQueue::HasLayout(parent);
         parent = dynamic_cast<RectTransform*>(parent->Parent())) {
        LayoutQueue::MarkAt(parent);
    }
}

// Goes down through rectangles that have no layout too, but a child that isn't a rectangle ends
// the descent there, along with what it holds.
static void MarkBelow(RectTransform& rect) {
    LayoutQueue::MarkAt(&rect);
    for (Transform* child : rect.Children()) {
        if (auto* below = dynamic_cast<RectTransform*>(child)) MarkBelow(*below);
    }
}

void Layout::Rebuild(RectTransform& rect) {
    MarkBelow(rect);
    Settle();
}

// Settles min, preferred and flexible separately, so one component may decide the min and another
// the preferred length. Say a text of priority 0 prefers 80 and a LayoutElement of priority 1 has
// a min of 20 and no other wish: the result is min 20, preferred 80. At equal priority the larger
// wish counts, and disabled components have no say.
static LayoutWish Strongest(const RectTransform& rect, const std::function<LayoutWish(const ILayoutElement&)>& ask) {
    LayoutWish result;
    int minBy = INT_MIN, preferredBy = INT_MIN, flexibleBy = INT_MIN;
    auto take = [](float wish, int priority, float& value, int& by) {
        if (wish < 0 || priority < by) return;
        value = priority > by ? wish : std::max(value, wish);
        by = priority;
    };
    for (Component* component : rect.GetObject().Components()) {
        auto* element = dynamic_cast<ILayoutElement*>(component);
        if (!element || !component->Enabled()) continue;
        LayoutWish wish = ask(*element);
        int priority = element->LayoutPriority();
        take(wish.min, priority, result.min, minBy);
        take(wish.preferred, priority, result.preferred, preferredBy);
        take(wish.flexible, priority, result.flexible, flexibleBy);
    }
    // A min of 50 without a preferred length gives a preferred length of 50; with neither, both
    // stay negative and mean no wish.
    if (result.min > result.preferred) result.preferred = result.min;
    return result;
}

LayoutWish Layout::WidthWish(const RectTransform& rect) {
    return Strongest(rect, [](const ILayoutElement& element) { return element.WidthWish(); });
}

LayoutWish Layout::HeightWish(const RectTransform& rect, float width) {
    return Strongest(rect, [&](const ILayoutElement& element) { return element.HeightWish(width); });
}

void LayoutElement::Fields(FieldList& fields) {
    fields("minWidth", _width.min)("width", _width.preferred)("flexibleWidth", _width.flexible);
    fields("minHeight", _height.min)("height", _height.preferred)("flexibleHeight", _height.flexible);
    fields("ignored", _ignored);
}

void Padding::Fields(FieldList& fields) {
    fields("left", left)("right", right)("top", top)("bottom", bottom);
}

// Links itself at the head of the rectangle's list first, since the marking that follows finds
// controllers through that list.
void LayoutController::OnEnable() {
    _rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (!_rect) return Log::Write(LogType::Error, "A layout needs a rectangle", this);
    _next = std::exchange(_rect->_layout, this);
    Layout::Changed(*this);
}

void LayoutController::OnDisable() {
    if (!_rect) return;
    // Walks the links themselves, not the nodes, so that removing the head needs no case of its
    // own.
    for (LayoutController** at = &_rect->_layout; *at; at = &(*at)->_next) {
        if (*at == this) {
            *at = _next;
            break;
        }
    }
    _next = nullptr;
    _queued = false;
    // The queue holds bare pointers, so a disabled controller has to leave it.
    LayoutQueue::Remove(this);
}

// The flag keeps a controller from standing in the queue twice, however many changes come in
// before it is arranged.
void LayoutController::Queue() {
    if (_queued) return;
    _queued = true;
    LayoutQueue::Add(this);
}

std::vector<RectTransform*> LayoutController::Members() const {
    std::vector<RectTransform*> members;
    for (Transform* child : GetTransform().Children()) {
        auto* rect = dynamic_cast<RectTransform*>(child);
        // Only the child's own active flag counts, not that of its parents. Dying objects can
        // still be among the children, but they take up no room.
        if (!rect || !child->GetObject().ActiveSelf() || child->GetObject().Dying()) continue;
        auto element = child->GetObject().GetComponent<LayoutElement>();
        if (!element || !element->Enabled() || !element->Ignored()) members.push_back(rect);
    }
    return members;
}

// Ties both anchors to the upper left corner, so the size delta is the size itself. Places count
// downwards while anchored positions count upwards, hence the minus. A child of 100 by 40 with its
// pivot in the middle, put at (10, 20), gets the anchored position (60, -40).
void LayoutController::PlaceChild(RectTransform& child, Vector2 topLeft, Vector2 size) {
    Vector2 pivot = child.Pivot();
    child.SetAnchors({0, 1}, {0, 1});
    child.SetSizeDelta(size);
    child.SetAnchoredPosition({topLeft.x + size.x * pivot.x, -topLeft.y - size.y * (1 - pivot.y)});
}

void LayoutGroup::Fields(FieldList& fields) {
    fields("padding", _padding)("alignment", _alignment);
}

void LayoutGroup::SetPadding(const Engine::Padding& padding) {
    if (_padding == padding) return;
    _padding = padding;
    Layout::Changed(*this);
}

LineLayout::LineLayout(bool row) : _row(row), _expandWidth(!row), _expandHeight(row) {}

void LineLayout::Fields(FieldList& fields) {
    LayoutGroup::Fields(fields);
    fields("spacing", _spacing)("controlWidth", _controlWidth)("controlHeight", _controlHeight);
    fields("expandWidth", _expandWidth)("expandHeight", _expandHeight);
}

void LineLayout::SetSpacing(float spacing) {
    _spacing = spacing;
    Layout::Changed(*this);
}

// A child without a wish, or that isn't controlled, keeps its own length.
static LayoutWish OrOwn(LayoutWish wish, bool control, float own) {
    // Equal min and preferred leave nothing to shrink, so such a length changes only where the
    // line expands.
    if (!control) return {own, own, -1};
    if (wish.preferred < 0) return {std::max(wish.min, own), std::max(wish.min, own), wish.flexible};
    // A negative min means no wish; left at -1 it would lower the sums taken over the line.
    wish.min = std::max(wish.min, 0.0f);
    return wish;
}

// The size it keeps. Layouts arrange from the outside in, so one that fits its contents may not have taken it yet.
static float OwnWidth(const RectTransform& member, const LayoutWish& wish) {
    auto fitter = member.GetObject().GetComponent<SizeFitter>();
    // The same floor of 0 as in SizeFitter::Arrange, so that both come to the same width.
    return fitter && fitter->Enabled() && fitter->FitsWidth() ? std::max(wish.preferred, 0.0f) : member.Width();
}

static float OwnHeight(const RectTransform& member, const LayoutWish& wish) {
    auto fitter = member.GetObject().GetComponent<SizeFitter>();
    return fitter && fitter->Enabled() && fitter->FitsHeight() ? std::max(wish.preferred, 0.0f) : member.Height();
}

std::vector<LayoutWish> LineLayout::WidthWishes(const std::vector<RectTransform*>& members) const {
    std::vector<LayoutWish> wishes;
    for (RectTransform* member : members) {
        LayoutWish wish = Layout::WidthWish(*member);
        wishes.push_back(OrOwn(wish, _controlWidth, OwnWidth(*member, wish)));
    }
    return wishes;
}

// Takes the widths the members are about to get, matched by index, not the ones they have now.
std::vector<LayoutWish> LineLayout::HeightWishes(const std::vector<RectTransform*>& members,
                                                 const std::vector<float>& widths) const {
    std::vector<LayoutWish> wishes;
    for (size_t i = 0; i < members.size(); i++) {
        LayoutWish wish = Layout::HeightWish(*members[i], widths[i]);
        wishes.push_back(OrOwn(wish, _controlHeight, OwnHeight(*members[i], wish)));
    }
    return wishes;
}

// Along the line everyone gets the min first, then an equal fraction of the way to the preferred
// length, then a share of what is left by flexible weight. Without spacing, a space of 100 and
// wishes of 20 to 60 and 20 to 80 give a fraction of 0.6 and lengths of 44 and 56. A space of 200
// leaves 60 over; weights of 1 and 2 make that 80 and 120.
std::vector<float> LineLayout::Lengths(const std::vector<LayoutWish>& wishes, float space, bool along,
                                       bool expand) const {
    std::vector<float> lengths;
    if (!along) {
        for (const LayoutWish& wish : wishes) {
            // Across the line members don't compete, so each is measured against the full space.
            // One with a min of 60 in a space of 50 stays at 60 and sticks out.
            lengths.push_back(expand || wish.flexible > 0 ? space : Clamp(space, wish.min, wish.preferred));
        }
        return lengths;
    }
    float min = 0, preferred = 0, flexible = 0;
    for (const LayoutWish& wish : wishes) {
        min += wish.min;
        preferred += wish.preferred;
        flexible += std::max(wish.flexible, expand ? 1.0f : 0.0f);
    }
    space -= _spacing * static_cast<float>(wishes.size() - 1);
    // Below the sum of the mins this stays 0 and the line overflows. Equal sums would divide by
    // zero, so they count as fully grown.
    float shrink = preferred > min ? Clamp01((space - min) / (preferred - min)) : 1;
    float rest = flexible > 0 ? std::max(space - preferred, 0.0f) / flexible : 0;
    for (const LayoutWish& wish : wishes) {
        lengths.push_back(wish.min + (wish.preferred - wish.min) * shrink +
                          rest * std::max(wish.flexible, expand ? 1.0f : 0.0f));
    }
    return lengths;
}

// Lengths add up along the line, while across it the largest decides. Three children of 50 with a
// spacing of 10 and padding of 5 on both sides come to 150 + 20 + 10 = 180.
LayoutWish LineLayout::Combine(const std::vector<LayoutWish>& wishes, bool along, float padding) const {
    // Starting from 0, not -1, an empty line asks for its padding alone.
    LayoutWish all{0, 0, -1};
    for (const LayoutWish& wish : wishes) {
        all.min = along ? all.min + wish.min : std::max(all.min, wish.min);
        all.preferred = along ? all.preferred + wish.preferred : std::max(all.preferred, wish.preferred);
        all.flexible = std::max(all.flexible, wish.flexible);
    }
    if (along && !wishes.empty()) padding += _spacing * static_cast<float>(wishes.size() - 1);
    all.min += padding;
    all.preferred += padding;
    return all;
}

LayoutWish LineLayout::WidthWish() const {
    return Combine(WidthWishes(Members()), _row, _padding.left + _padding.right);
}

// Shares out the given width just as Arrange would, because the children's heights are asked for
// at the widths they would get.
LayoutWish LineLayout::HeightWish(float width) const {
    auto members = Members();
    auto widths = Lengths(WidthWishes(members), width - _padding.left - _padding.right, _row, _expandWidth);
    return Combine(HeightWishes(members, widths), !_row, _padding.top + _padding.bottom);
}

void LineLayout::Arrange() {
    auto members = Members();
    if (members.empty()) return;
    Vector2 space = GetRect().Size() - Vector2(_padding.left + _padding.right, _padding.top + _padding.bottom);
    auto widths = Lengths(WidthWishes(members), space.x, _row, _expandWidth);
    auto heights = Lengths(HeightWishes(members, widths), space.y, !_row, _expandHeight);

    const auto& along = _row ? widths : heights;
    float used = _spacing * static_cast<float>(members.size() - 1);
    for (float length : along) used += length;
    Vector2 point = PointOf(_alignment);
    // Alignment counts its fraction from the bottom, places here count from the top.
    point.y = 1 - point.y;
    // The line starts after its part of the unused space: centred, 200 used of 300 starts at 50.
    // When the members overflow, this is negative and they stick out on both sides.
    float at = (_row ? (space.x - used) * point.x : (space.y - used) * point.y);
    for (size_t i = 0; i < members.size(); i++) {
        float across = _row ? (space.y - heights[i]) * point.y : (space.x - widths[i]) * point.x;
        Vector2 place = _row ? Vector2(at, across) : Vector2(across, at);
        PlaceChild(*members[i], place + Vector2(_padding.left, _padding.top), {widths[i], heights[i]});
        at += along[i] + _spacing;
    }
}

void GridLayout::Fields(FieldList& fields) {
    LayoutGroup::Fields(fields);
    fields("cellSize", _cellSize)("spacing", _spacing)("columns", _columns);
}

void GridLayout::SetCellSize(Vector2 size) {
    if (_cellSize == size) return;
    _cellSize = size;
    Layout::Changed(*this);
}

void GridLayout::SetSpacing(Vector2 spacing) {
    if (_spacing == spacing) return;
    _spacing = spacing;
    Layout::Changed(*this);
}

void GridLayout::SetColumnCount(int columns) {
    if (_columns == columns) return;
    _columns = columns;
    Layout::Changed(*this);
}

int GridLayout::ColumnsFor(float width) const {
    if (_columns > 0) return _columns;
    float step = _cellSize.x + _spacing.x;
    if (step <= 0) return 1;
    // A little more than fits exactly still fits.
    return std::max(1, static_cast<int>((width - _padding.left - _padding.right + _spacing.x + 0.001f) / step));
}

// With a free column count the min is one column and the preferred width is all cells in one row.
// Four cells of 100 with a spacing of 10 ask for 100 and 430; without members only the padding
// remains.
LayoutWish GridLayout::WidthWish() const {
    int count = static_cast<int>(Members().size());
    auto width = [&](int columns) {
        return _padding.left + _padding.right + static_cast<float>(columns) * (_cellSize.x + _spacing.x) -
               (columns ? _spacing.x : 0);
    };
    return {width(_columns ? _columns : std::min(count, 1)), width(_columns ? _columns : count), -1};
}

LayoutWish GridLayout::HeightWish(float width) const {
    // Rows are rounded up: 7 members in 3 columns make (7 + 2) / 3 = 3 rows.
    int columns = ColumnsFor(width), rows = (static_cast<int>(Members().size()) + columns - 1) / columns;
    float height = _padding.top + _padding.bottom + static_cast<float>(rows) * (_cellSize.y + _spacing.y) -
                   (rows ? _spacing.y : 0);
    return {height, height, -1};
}

void GridLayout::Arrange() {
    auto members = Members();
    int count = static_cast<int>(members.size());
    if (!count) return;
    int columns = ColumnsFor(GetRect().Width()), rows = (count + columns - 1) / columns;
    Vector2 step = _cellSize + _spacing;
    // Columns that stay empty don't count, so a single short row is aligned by the cells it has.
    // The spacing after the last cell is taken off.
    Vector2 used = step * Vector2(static_cast<float>(std::min(columns, count)), static_cast<float>(rows)) - _spacing;
    Vector2 space = GetRect().Size() - Vector2(_padding.left + _padding.right, _padding.top + _padding.bottom);
    Vector2 point = PointOf(_alignment);
    Vector2 start = Vector2(_padding.left, _padding.top) + (space - used) * Vector2(point.x, 1 - point.y);
    for (int i = 0; i < count; i++) {
        PlaceChild(*members[i],
                   start + step * Vector2(static_cast<float>(i % columns), static_cast<float>(i / columns)), _cellSize);
    }
}

void SizeFitter::Fields(FieldList& fields) {
    fields("width", _width)("height", _height);
}

// The width is set first, because the preferred height is asked for at the resulting width. A
// rectangle without a wish shrinks to 0 on that side.
void SizeFitter::Arrange() {
    RectTransform& rect = GetRect();
    if (_width) rect.SetSize({std::max(Layout::WidthWish(rect).preferred, 0.0f), rect.Height()});
    if (_height) rect.SetSize({rect.Width(), std::max(Layout::HeightWish(rect, rect.Width()).preferred, 0.0f)});
}

}  // namespace Engine
