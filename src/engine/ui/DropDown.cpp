/*
 * Lets the user pick one of several texts from a list that exists only while it is open. Opening
 * copies the inactive list onto a covering canvas of its own and fills it with one toggle per
 * option; closing destroys that cover with all on it. `_shown` alone tells whether the list is
 * open. A toggle, a tap on the cover, new options and disabling all close it through HideList.
 */
#include "engine/ui/DropDown.h"

#include "engine/ui/Canvas.h"

namespace Engine {

REGISTER_COMPONENT(DropDown);

namespace {

// Covers everything around the open list: a tap beside it closes it.
class ListBackdrop final : public Graphic, public IPointerClickHandler {
public:
    std::function<void()> tapped;
    // Draws nothing but still catches taps, as hit tests go by the rectangle and not by what was
    // painted.
    void Paint(Painter&) override {}
    void OnPointerClick(PointerEvent&) override { tapped(); }
};

// Close to the highest order a canvas takes, 32767, with some room left above.
constexpr int ListOrder = 30000;

}  // namespace

void DropDown::Fields(FieldList& fields) {
    Selectable::Fields(fields);
    fields("options", _options)("value", _value)("label", _label)("list", _list)("item", _item);
}

void DropDown::OnEnable() {
    Selectable::OnEnable();
    if (_list) _list->SetActive(false);
    ShowChoice();
}

void DropDown::OnDisable() {
    Selectable::OnDisable();
    HideList();
}

void DropDown::ShowChoice() {
    if (_label) _label->SetText(_value >= 0 && _value < static_cast<int>(_options.size()) ? _options[_value] : "");
}

void DropDown::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    HideList();
    // The choice is clamped to the new options without an event: 4 becomes 2 among three, and -1
    // when there are none.
    SetValueSilently(_value);
}

void DropDown::SetOption(int index, const std::string& text) {
    // An index out of range, negative ones included, throws.
    _options.at(index) = text;
    ShowChoice();
}

void DropDown::SetValueSilently(int value) {
    _value = Clamp(value, -1, static_cast<int>(_options.size()) - 1);
    ShowChoice();
}

void DropDown::SetValue(int value) {
    int before = _value;
    SetValueSilently(value);
    // Compared after clamping, so asking for 9 while the last option is already chosen raises
    // nothing.
    if (_value != before) valueChanged.Raise(_value);
}

void DropDown::OnPointerClick(PointerEvent&) {
    if (CanInteract()) Open() ? HideList() : ShowList();
}

void DropDown::ShowList() {
    if (Open() || !_list || !_item || _options.empty()) return;
    SceneObject* cover = SceneObject::CreateRect("List", &GetTransform());
    _shown = cover;
    cover->SetRenderLayer(GetObject().RenderLayer());
    auto canvas = cover->AddComponent<Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortingOrder(ListOrder);
    cover->AddComponent<GraphicRaycaster>();
    cover->AddComponent<ListBackdrop>()->tapped = [this] { HideList(); };
    // As large as the whole screen, wherever the drop-down stands.
    RectTransform& area = *cover->GetRectTransform();
    // A cover centred at the screen's edge must reach a whole screen to either side, which takes
    // twice the size; 2.2 leaves a margin.
    area.SetSizeDelta(canvas->Root().GetRectTransform()->Size() * 2.2f);

    Ref<SceneObject> list = Instantiate(*_list, &GetTransform());
    RectTransform& frame = Need(list->GetRectTransform());
    // The list keeps its size and place, but for one that would hang out of the screen: it stands above.
    Vector2 size = frame.Size();
    Vector3 place = frame.Position();
    frame.SetParent(&area, true);
    // With both anchors in one point the size delta is the size itself, so the values taken before
    // the move can be put back as they were.
    frame.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    frame.SetSizeDelta(size);
    frame.SetPosition(place);
    if (frame.ScreenRect().y < 0) {
        // Up by both heights: a list of 200 under a drop-down of 40 rises by 240.
        frame.SetAnchoredPosition(frame.AnchoredPosition() + Vector2(0, size.y + Need(GetRectTransform()).Height()));
    }
    // Finds the copy's counterpart of `_item`, which must lie below `_list`, by child indices. For
    // child 2 of child 0 the climb notes 2, 0 and the descent takes 0, then 2.
    Transform* path = &_item->GetTransform();
    std::vector<int> way;  // from the list down to its item
    for (; path != &_list->GetTransform(); path = path->Parent()) way.push_back(path->SiblingIndex());
    Transform* found = &list->GetTransform();
    for (auto step = way.rbegin(); step != way.rend(); ++step) found = found->Child(*step);
    SceneObject& sample = found->GetObject();
    for (int i = 0; i < static_cast<int>(_options.size()); i++) {
        Ref<SceneObject> item = Instantiate(sample, sample.GetTransform().Parent());
        auto toggle = item->GetComponent<Toggle>();
        if (auto text = item->GetComponentInChildren<Engine::Text>(true)) text->SetText(_options[i]);
        toggle->SetOnSilently(i == _value);
        toggle->valueChanged.Add([this, i](bool) {
            // Closed first, so listeners of `valueChanged` find the list shut. Tapping the chosen
            // option again also ends here, and SetValue then raises nothing.
            HideList();
            SetValue(i);
        });
        item->SetActive(true);
    }
    // Hidden only now, as each item is copied from it.
    sample.SetActive(false);
    list->SetActive(true);
}

void DropDown::HideList() {
    if (_shown) Destroy(_shown.Get());
    _shown = nullptr;
}

}  // namespace Engine
