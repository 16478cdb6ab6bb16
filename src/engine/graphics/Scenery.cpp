/*
 * Turns the renderers, cameras and draw lists that were added into draws on a device. DrawFrame
 * goes through the cameras in order; for each, Collect gathers what it sees into `_items` and
 * sorts keys to them in `_places`, and DrawItems walks these keys, merging neighbours that differ
 * only in place. DrawScreen reuses both buffers, so their content lasts only until the next pass.
 * Open has to come before the first frame, as the frame target is made there; with a null device
 * nothing is drawn, but blur callbacks are still served.
 */
#include "engine/graphics/Scenery.h"

#include <bit>

#include "engine/core/Loop.h"

namespace Engine {

namespace {

// Draws are sorted by one number: queue, sorting layer, sorting order, then what keeps the graphics side quick or the
// blending right.
uint64_t KeyOf(int queue, SortingLayer layer, int order, uint32_t rest) {
    // Queue takes 13 bits from bit 50, layer 2 from bit 48, order 16 from bit 32, and `rest` the
    // low 32. The clamps keep a field from spilling into the one above, and adding 32768 puts
    // negative orders first: -1 becomes 32767, 0 becomes 32768.
    return static_cast<uint64_t>(Clamp(queue, 0, 8191)) << 50 | static_cast<uint64_t>(layer) << 48 |
           static_cast<uint64_t>(Clamp(order, -32768, 32767) + 32768) << 32 | rest;
}

// Positive floats are in the order of their bits.
uint32_t NearFirst(float distance) {
    // An orthographic camera gives negative distances behind its eye; with their sign bit set they
    // would sort last, so they are raised to zero.
    return std::bit_cast<uint32_t>(std::max(distance, 0.0f));
}
uint32_t FarFirst(float distance) {
    // Flipping the bits turns the order round: 1.0 gives 0xC07FFFFF and 2.0 the smaller
    // 0xBFFFFFFF, so the farther one comes first.
    return ~NearFirst(distance);
}

constexpr int FirstBlendedQueue = 2501;
// From here on nothing that was drawn before can hide a thing: hands stay whole in front of a wall.
constexpr int ForegroundQueue = 3100;

// What a camera sees, as planes that face inwards, taken from its eye.
struct View {
    Vector3 eye, forward;
    bool orthographic;
    Vector4 planes[6];

    View(const Camera& camera, const Matrix4& toScreen)
        : eye(camera.GetTransform().Position()),
          forward(camera.GetTransform().Forward()),
          orthographic(camera.Orthographic()) {
        // The matrix is stored by columns. Its fourth row plus or minus one of the first three
        // gives the two bounds of clip space on that axis: even i keeps w + row >= 0, odd i keeps
        // w - row >= 0. The planes need no unit length, as Sees asks only for a sign.
        const float* m = toScreen.m;
        for (int i = 0; i < 6; i++) {
            float sign = i % 2 ? -1.0f : 1.0f;
            int row = i / 2;
            planes[i] = {m[3] + sign * m[row], m[7] + sign * m[4 + row], m[11] + sign * m[8 + row],
                         m[15] + sign * m[12 + row]};
        }
    }
    // Tests the corner farthest along each plane's normal, so a box is refused only if it lies
    // wholly outside one plane. Near a corner of the view a box may pass though it is out of
    // sight, which costs a draw but loses nothing.
    bool Sees(const Box& box) const {
        Vector3 c = box.centre - eye, e = box.extents;
        for (const Vector4& p : planes) {
            float reach = std::fabs(p.x) * e.x + std::fabs(p.y) * e.y + std::fabs(p.z) * e.z;
            if (p.x * c.x + p.y * c.y + p.z * c.z + p.w + reach < 0) return false;
        }
        return true;
    }
    // To its nearest point, as if it lay ahead on each axis.
    Vector3 WayTo(const Box& box) const {
        // Max(c, -c) drops the signs. With the eye at the origin, a box at (-10, 0, 3) with
        // extents (2, 1, 1) gives (8, 0, 2); an eye inside the box gives zero.
        Vector3 c = box.centre - eye;
        return Max(Max(c, -c) - box.extents, Vector3{});
    }
    float Distance(Vector3 point) const { return orthographic ? Dot(point - eye, forward) : (point - eye).SqrLength(); }
};

bool IsGoneAt(const Renderer& renderer, Vector3 way, const FogSettings& fog) {
    const auto& materials = renderer.SharedMaterials();
    // One material that is null, has no shader or still shows keeps the whole renderer. The empty
    // list is ruled out first because all_of is true for it.
    return !materials.empty() && std::ranges::all_of(materials, [&](const Ref<Material>& material) {
        return material && material->GetShader() && material->GetShader()->Kind().IsGoneAt(way, fog);
    });
}

// From the eye's place to the picture.
Matrix4 ToScreen(const Camera& camera) {
    // The eye's position is left out, so positions must be made relative to the eye first, as Sees
    // does with a box's centre.
    return camera.Projection() * Matrix4::Pose({}, camera.GetTransform().Rotation().Inverse(), Vector3::One);
}

}  // namespace

Scenery& Scenery::Get() {
    static Scenery scenery;
    return scenery;
}

void Scenery::Add(Renderer& renderer) {
    renderer._index = static_cast<int>(_renderers.size());
    _renderers.push_back(&renderer);
}

void Scenery::Remove(Renderer& renderer) {
    if (renderer._index < 0) return;
    // The last renderer fills the gap, which changes the order of the list. If the renderer is
    // itself the last, these two lines change nothing, and the -1 set at the end still marks it as
    // out.
    _renderers.back()->_index = renderer._index;
    _renderers[renderer._index] = _renderers.back();
    _renderers.pop_back();
    renderer._index = -1;
}

void Scenery::Open(DrawDevice* device, int width, int height) {
    _device = device;
    fog = {};
    SetFrameSize(width, height);
}

void Scenery::Close() {
    _frame = nullptr;
    _device = nullptr;
}

void Scenery::SetFrameSize(int width, int height) {
    if (_frame && _frame->Width() == width && _frame->Height() == height) return;
    _frame = Make<RenderTarget>(width, height);
}

// From near to far: what hides a thing is painted before its turn, and the solids of what is hidden never are.
void Scenery::FindHidden(const Camera& camera) {
    const float halfHeight = std::tan(camera.FieldOfView() / 2 * DegreesToRadians);
    _occlusion.Begin(*_eye, camera.GetTransform().Rotation(), {halfHeight * camera.Aspect(), halfHeight});
    std::ranges::sort(_inView, {}, &InView::distance);
    for (InView& thing : _inView) {
        // Asked before its own solids are added, or a thing could hide itself.
        thing.isHidden = _occlusion.Hides(thing.bounds);
        if (thing.isHidden || thing.mesh->Solids().empty()) continue;
        // Solids are only moved, not turned or scaled, so they fit objects that stand straight and
        // at full size.
        const Vector3 place = thing.renderer->GetTransform().Position();
        for (const Box& solid : thing.mesh->Solids()) _occlusion.AddSolid({place + solid.centre, solid.extents});
    }
}

void Scenery::CollectRenderer(const InView& thing) {
    Renderer& renderer = *thing.renderer;
    Mesh* mesh = thing.mesh;
    const float distance = thing.distance;
    int parts = std::min(mesh->SubMeshCount(), static_cast<int>(renderer._materials.size()));
    for (int part = 0; part < parts; part++) {
        const Material* material = renderer._materials[part].Get();
        if (!material || !material->GetShader() || !mesh->IndexCount(part)) continue;
        int queue = material->RenderQueue();
        // What ignores depth or stands in the foreground would show in front of the solids anyway,
        // so it stays.
        if (thing.isHidden && queue < ForegroundQueue && material->GetShader()->Kind().depth != DepthUse::None)
            continue;
        // Solid things carry the material's number in the upper half, so that equal materials
        // meet, and the top 16 bits of the distance below it, 0x3F80 for 1.0. Blended things need
        // the full distance, as their order decides the colour.
        uint32_t rest =
            queue < FirstBlendedQueue ? material->Number() << 16 | NearFirst(distance) >> 16 : FarFirst(distance);
        _places.push_back(
            {KeyOf(queue, renderer._sortingLayer, renderer._sortingOrder, rest), static_cast<uint32_t>(_items.size())});
        _items.push_back({&renderer, mesh, material, part, nullptr});
    }
}

size_t Scenery::Collect(const Camera& camera) {
    View view(camera, ToScreen(camera));
    // The rays of an orthographic camera don't start at one point, so for it the tests for fog,
    // hiding and facing are left out.
    _eye = sparesUnseen && !view.orthographic ? std::optional(view.eye) : std::nullopt;
    _inView.clear();
    _items.clear();
    _places.clear();
    for (size_t i = 0; i < _renderers.size(); i++) {
        Renderer& renderer = *_renderers[i];
        if (!(camera.Mask() >> renderer.GetObject().RenderLayer() & 1)) continue;
        const float least = renderer._leastDistance;
        if (least > 0 && Distance(view.eye, renderer.GetTransform().Position()) < least) continue;
        Box bounds = renderer.Bounds();
        if (!view.Sees(bounds) || (_eye && IsGoneAt(renderer, view.WayTo(bounds), fog))) continue;
        // Set before the search for hidden things, so what lies behind solids still counts as
        // seen.
        renderer._seenFrame = Clock::Frame();
        Guarded(&renderer, [&] {
            if (Mesh* mesh = renderer.PrepareMesh(camera))
                _inView.push_back({&renderer, mesh, bounds, view.Distance(bounds.centre)});
        });
    }
    if (_eye) FindHidden(camera);
    for (const InView& thing : _inView) CollectRenderer(thing);
    for (DrawList* list : _lists) {
        if (!list->visible || list->space != DrawList::Space::World || !(list->_layers & camera.Mask())) continue;
        // A list without depth is placed by its number instead, so moving it or the camera doesn't
        // change its turn.
        uint32_t rest = list->depth ? FarFirst(view.Distance(list->place.Point({}))) : list->_number;
        _places.push_back(
            {KeyOf(TransparentQueue, SortingLayer::Default, list->order, rest), static_cast<uint32_t>(_items.size())});
        _items.push_back({nullptr, nullptr, nullptr, 0, list});
    }
    std::sort(_places.begin(), _places.end());
    return _places.size();
}

void Scenery::DrawBatches(DrawList& list, uint32_t layers) {
    list.Upload();
    DepthUse depth = list.depth ? DepthUse::Test : DepthUse::None;
    for (const DrawList::Batch& batch : list._batches) {
        // Collect lets a list in if one of its layers matches; each batch still has to match by
        // itself.
        if (!(layers >> batch.layer & 1)) continue;
        const Material* material = batch.material ? batch.material.Get() : Material::DefaultUI().Get();
        if (!material->GetShader()) continue;
        _device->Use(*material, batch.texture.Get(), depth);
        _device->SetPlaces({&list.place, 1});
        _device->SetClip(batch.clip);
        list.Draw(batch);
        drawn.Add(batch.count);
    }
}

size_t Scenery::CountAlike(size_t first) const {
    const Item& item = _items[_places[first].item];
    if (!item.mesh || item.mesh->HasBoneWeights()) return 1;
    // If a shader takes 16 copies, 40 equal neighbours go out as 16, 16 and 8. The count starts at
    // 1, which keeps the loop in DrawItems moving.
    const size_t most = std::min<size_t>(item.material->GetShader()->Kind().Copies(), _places.size() - first);
    size_t count = 1;
    for (; count < most; count++) {
        const Item& next = _items[_places[first + count].item];
        if (next.mesh != item.mesh || next.material != item.material || next.subMesh != item.subMesh) break;
    }
    return count;
}

void Scenery::DrawAlike(std::span<const Place> things) {
    const Item& item = _items[things.front().item];
    Renderer& renderer = *item.renderer;
    auto bones = renderer.BoneMatrices();
    _device->Use(*item.material, !bones.empty());
    if (bones.empty()) {
        _toWorld.clear();
        for (const Place& thing : things) _toWorld.push_back(_items[thing.item].renderer->MeshToWorld());
        _device->SetPlaces(_toWorld);
    } else {
        _device->SetBones(bones);
    }
    std::optional<Vector3> eye;
    // Shaders that show both sides get no eye, as their faces are visible from behind too.
    if (_eye && item.mesh->HasFacingOrders(item.subMesh) && !item.material->GetShader()->Kind().bothSides)
        eye = *_eye - renderer.GetTransform().Position();
    drawn.Add(item.mesh->Draw(item.subMesh, static_cast<int>(things.size()), eye));
}

void Scenery::DrawItems(uint32_t layers) {
    bool inFront = false;
    for (size_t i = 0, alike; i < _places.size(); i += alike) {
        const Item& item = _items[_places[i].item];
        alike = CountAlike(i);
        // The queue is the highest part of the key, so the foreground is one run and a single
        // clear before it is enough. No colour is passed, so what is painted so far stays.
        if (item.material && item.material->RenderQueue() >= ForegroundQueue && !std::exchange(inFront, true))
            _device->Clear(nullptr);
        Guarded(item.renderer,
                [&] { item.list ? DrawBatches(*item.list, layers) : DrawAlike(std::span(_places).subspan(i, alike)); });
    }
}

void Scenery::Draw(Camera& camera) {
    const RenderTarget& target = camera.Target() ? *camera.Target() : Frame();
    if (_device) {
        Collect(camera);
        _device->SetTarget(target);
        Color background = camera.Background();
        _device->Clear(camera.GetClearMode() == Camera::ClearMode::Color ? &background : nullptr);
        _device->SetView(ToScreen(camera), camera.GetTransform().Position(), fog);
        DrawItems(camera.Mask());
    }
    // Done without a device too, since ShowBlur must still answer whoever waits for the picture.
    auto blur = camera.GetObject().GetComponent<BlurEffect>();
    if (blur && blur->Running() && blur->Active()) ShowBlur(*blur, target);
}

void Scenery::ShowBlur(BlurEffect& blur, const RenderTarget& target) {
    Ref<RenderTarget> picture;
    if (_device) {
        // The same look on every screen.
        float size = blur._size * (target.Size().x + target.Size().y) / 3000;
        // At 1920 by 1080 the sides add up to 3000 and the size counts as set; at 3840 by 2160 it
        // doubles.
        picture = _device->Blur(target, size, blur._downsample, blur._iterations);
        _device->Copy(*picture, target.Framebuffer(), target.Width(), target.Height());
    } else {
        picture = Make<RenderTarget>(target.Width() / 2, target.Height() / 2);
    }
    // Emptied before the call, so the callback runs once and can itself ask for another picture.
    if (auto ready = std::exchange(blur._ready, nullptr)) ready(picture);
    picture->Release();
}

void Scenery::DrawScreen() {
    if (!_device) return;
    // `_eye` still belongs to the last camera, which doesn't matter here: lists have no mesh and
    // don't reach DrawAlike.
    _items.clear();
    _places.clear();
    for (DrawList* list : _lists) {
        if (!list->visible || list->space != DrawList::Space::Screen || list->Empty()) continue;
        _places.push_back({KeyOf(TransparentQueue, SortingLayer::Default, list->order, list->_number),
                           static_cast<uint32_t>(_items.size())});
        _items.push_back({nullptr, nullptr, nullptr, 0, list});
    }
    if (_places.empty()) return;
    std::sort(_places.begin(), _places.end());
    Vector2 size = _frame->Size();
    _device->SetTarget(*_frame);
    _device->Clear(nullptr);
    _device->SetView(Matrix4::Orthographic(0, size.x, 0, size.y, -1000, 1000), {}, {});
    DrawItems(~0u);
}

void Scenery::DrawFrame() {
    drawn = {};
    if (_device) {
        _device->SetTarget(*_frame);
        _device->Clear(&Color::Black);
    }
    // Pictures that others show come first.
    _cameraOrder.clear();
    // False sorts before true, so a camera with a target and order 9 goes before screen cameras of
    // 0 and 5. Inserting before the first greater one keeps equals in the order they were added.
    auto place = [](const Camera* camera) { return std::pair(camera->Target() == nullptr, camera->Order()); };
    for (Camera* camera : _cameras) {
        auto later = std::find_if(_cameraOrder.begin(), _cameraOrder.end(),
                                  [&](const Camera* other) { return place(other) > place(camera); });
        _cameraOrder.insert(later, camera);
    }
    for (Camera* camera : _cameraOrder) {
        if (camera->Running()) Guarded(camera, [&] { Draw(*camera); });
    }
    Guarded(nullptr, [&] { DrawScreen(); });
}

}  // namespace Engine
