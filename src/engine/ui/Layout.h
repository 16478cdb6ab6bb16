#pragma once
#include "engine/ui/RectTransform.h"

// Rows, columns and grids. Nobody has to call anything: reading a rectangle lays out first what is stale.
namespace Engine {

// What an element asks of a layout, along one side. Negative: it has no wish.
struct LayoutWish {
    float min = -1, preferred = -1;
    float flexible = -1;  // its share of what is left over
};

// What components implement to tell their wishes: texts, images, layouts.
struct ILayoutElement {
    virtual ~ILayoutElement() = default;
    virtual LayoutWish WidthWish() const = 0;
    // When it is that wide.
    virtual LayoutWish HeightWish(float width) const = 0;
    // The highest number with a wish wins.
    virtual int LayoutPriority() const { return 0; }
};

namespace Layout {
// An element's wishes changed, or it came or went.
void Changed(const Component& element);
// Lays out everything that is stale.
void Settle();
// Lays out this rectangle and all below it, stale or not.
void Rebuild(RectTransform& rect);
LayoutWish WidthWish(const RectTransform& rect);
LayoutWish HeightWish(const RectTransform& rect, float width);
}  // namespace Layout

// Overrides the wishes of what stands beside it.
class LayoutElement final : public Component, public ILayoutElement {
public:
    void Fields(FieldList& fields) override;
    void OnEnable() override { Layout::Changed(*this); }
    void OnDisable() override { Layout::Changed(*this); }
    LayoutWish WidthWish() const override { return _width; }
    LayoutWish HeightWish(float) const override { return _height; }
    int LayoutPriority() const override { return 1; }

    Vector2 Min() const { return {_width.min, _height.min}; }
    // Left where it is by layouts.
    bool Ignored() const { return _ignored; }

private:
    LayoutWish _width, _height;
    bool _ignored = false;
};

enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
constexpr const char* MembersText(Alignment) {
    return "TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight";
}
// The point of a rectangle, as fractions.
constexpr Vector2 PointOf(Alignment alignment) {
    return {static_cast<float>(static_cast<int>(alignment) % 3) / 2,
            1 - static_cast<float>(static_cast<int>(alignment) / 3) / 2};
}

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    void Fields(FieldList& fields);
    bool operator==(const Padding&) const = default;
};

// Places children, or sizes its own rectangle.
class LayoutController : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

protected:
    friend class LayoutQueue;
    friend class RectTransform;
    virtual void Arrange() = 0;
    RectTransform& GetRect() const { return *_rect; }
    // Children that take part: active ones that aren't ignored.
    std::vector<RectTransform*> Members() const;
    // Puts a child's rectangle at a place from the upper left corner.
    static void PlaceChild(RectTransform& child, Vector2 topLeft, Vector2 size);

private:
    void Queue();

    RectTransform* _rect = nullptr;
    LayoutController* _next = nullptr;  // another one on the same object
    Vector2 _arrangedSize{-1, -1};
    bool _stale = true, _queued = false;
};

class LayoutGroup : public LayoutController, public ILayoutElement {
public:
    void Fields(FieldList& fields) override;
    const Engine::Padding& Padding() const { return _padding; }
    void SetPadding(const Engine::Padding& padding);
    Alignment ChildAlignment() const { return _alignment; }

protected:
    Engine::Padding _padding;
    Alignment _alignment = Alignment::TopLeft;
};

// Children side by side, or one below the other.
class LineLayout : public LayoutGroup {
public:
    void Fields(FieldList& fields) override;
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing);  // for tests
    LayoutWish WidthWish() const override;
    LayoutWish HeightWish(float width) const override;

protected:
    explicit LineLayout(bool row);
    void Arrange() override;

private:
    std::vector<LayoutWish> WidthWishes(const std::vector<RectTransform*>& members) const;
    std::vector<LayoutWish> HeightWishes(const std::vector<RectTransform*>& members,
                                         const std::vector<float>& widths) const;
    // What each member gets of the space, along the line or across it.
    std::vector<float> Lengths(const std::vector<LayoutWish>& wishes, float space, bool along, bool expand) const;
    LayoutWish Combine(const std::vector<LayoutWish>& wishes, bool along, float padding) const;

    const bool _row;
    float _spacing = 0;
    // Whether children get the size they wish for, or keep their own.
    bool _controlWidth = true, _controlHeight = true;
    // Whether they fill what is there. Across the line they do unless told otherwise.
    bool _expandWidth, _expandHeight;
};
class RowLayout final : public LineLayout {
public:
    RowLayout() : LineLayout(true) {}
};
class ColumnLayout final : public LineLayout {
public:
    ColumnLayout() : LineLayout(false) {}
};

// Cells of one size, row by row.
class GridLayout final : public LayoutGroup {
public:
    void Fields(FieldList& fields) override;
    Vector2 CellSize() const { return _cellSize; }
    void SetCellSize(Vector2 size);
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing);  // for tests
    // 0: as many as fit.
    void SetColumnCount(int columns);
    int ColumnsFor(float width) const;
    LayoutWish WidthWish() const override;
    LayoutWish HeightWish(float width) const override;

private:
    void Arrange() override;
    Vector2 _cellSize{100, 100}, _spacing;
    int _columns = 0;
};

// Takes the size that its object's contents prefer.
class SizeFitter final : public LayoutController {
public:
    void Fields(FieldList& fields) override;
    bool FitsWidth() const { return _width; }
    bool FitsHeight() const { return _height; }

private:
    void Arrange() override;
    bool _width = false, _height = true;
};

}  // namespace Engine
