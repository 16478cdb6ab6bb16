/*
 * Finds where a straight way first meets the enabled colliders. Enabling puts a collider on one
 * shared list; CastAll walks that list, asks each picked collider's Cast and keeps the nearest
 * hit. A box is tested in its own space against three pairs of planes, a mesh as level squares
 * sorted into a grid over its bounds. Both Casts refresh their cached placement when the
 * transform's pose version differs, so they write to the object although they are const.
 */
#include "engine/graphics/Collider.h"

#include "engine/resources/Assets.h"

namespace Engine {

REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(MeshCollider);

// Holds plain pointers, so a collider has to leave through OnDisable before it is destroyed.
static std::vector<Collider*>& All() {
    static std::vector<Collider*> colliders;
    return colliders;
}

void Collider::OnEnable() {
    All().push_back(this);
}
void Collider::OnDisable() {
    std::erase(All(), this);
}

// `hit` is written only when something was met. Of two hits equally far along, the one enabled
// earlier stays.
bool Collider::CastAll(Vector3 from, Vector3 to, uint32_t mask, ColliderHit& hit) {
    bool found = false;
    for (const Collider* collider : All()) {
        // The shift binds tighter than the `&`: mask 32 picks layer 5 and no other.
        if (!(mask >> collider->GetObject().RenderLayer() & 1)) continue;
        ColliderHit next;
        if (!collider->Cast(from, to, next) || (found && next.way >= hit.way)) continue;
        hit = next;
        hit.object = &collider->GetObject();
        found = true;
    }
    return found;
}

bool BoxCollider::Cast(Vector3 from, Vector3 to, ColliderHit& hit) const {
    const Transform& transform = GetTransform();
    if (_pose != transform.PoseVersion()) {
        _pose = transform.PoseVersion();
        _toLocal = transform.LocalToWorld().Inverse();
    }
    Vector3 start = _toLocal.Point(from) - centre, way = _toLocal.Point(to) - centre - start, half = size * 0.5f;
    // `enter` stays below 0 when the way starts inside or has no length, and `leave` begins at 1
    // so that nothing past the end counts. For a unit box at the origin and a way from y = 2 to y
    // = -2, y gives 0.625 and 0.375: enter 0.375, leave 0.625, normal up.
    float enter = -1, leave = 1;
    int side = 0;
    for (int i = 0; i < 3; i++) {
        // Without movement along this axis the division below would be by zero; the start alone
        // decides.
        if (way[i] == 0) {
            if (std::fabs(start[i]) > half[i]) return false;
            continue;
        }
        float a = (-half[i] - start[i]) / way[i], b = (half[i] - start[i]) / way[i];
        if (std::min(a, b) > enter) {
            enter = std::min(a, b);
            side = i;
        }
        leave = std::min(leave, std::max(a, b));
    }
    if (enter < 0 || enter > leave) return false;
    Vector3 outwards;
    outwards[side] = way[side] > 0 ? -1.0f : 1.0f;
    hit = {&GetObject(), from + (to - from) * enter, transform.Rotation() * outwards, enter};
    return true;
}

void MeshCollider::Fields(FieldList& fields) {
    fields.Optional("mesh", _mesh);
}

// Bounds 32 wide put 5 into cell 2 (5 / 32 * 16 = 2.5). The far edge would give 16 and is clamped
// to 15, as is all that lies beyond; a flat extent uses cell 0.
MeshCollider::Cells MeshCollider::CellsOf(Vector3 low, Vector3 high) const {
    Vector3 corner = _bounds.Min(), size = _bounds.Size();
    auto cell = [](float at, float width) {
        return width > 0 ? Clamp(static_cast<int>(at / width * GridSide), 0, GridSide - 1) : 0;
    };
    return {cell(low.x - corner.x, size.x), cell(low.z - corner.z, size.z), cell(high.x - corner.x, size.x),
            cell(high.z - corner.z, size.z)};
}

void MeshCollider::SetMesh(Ref<Mesh> mesh) {
    _mesh = std::move(mesh);
    for (auto& squares : _grid) squares.clear();
    // Has to be set before the loop, because CellsOf measures from these bounds.
    _bounds = _mesh ? _mesh->Bounds() : Box{};
    if (!_mesh) return;
    const auto& vertices = _mesh->Vertices();
    for (int part = 0; part < _mesh->SubMeshCount(); part++) {
        const auto& indices = _mesh->Triangles(part);
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            Vector3 a = vertices.at(indices[i]), b = vertices.at(indices[i + 1]), c = vertices.at(indices[i + 2]);
            Square square{Min(Min(a, b), c), Max(Max(a, b), c)};  // half of it tells the whole
            Cells cells = CellsOf(square.low, square.high);
            for (int z = cells.back; z <= cells.front; z++) {
                for (int x = cells.left; x <= cells.right; x++) {
                    auto& squares = _grid[z * GridSide + x];
                    // The second triangle of a square usually follows the first and has the same
                    // bounds, so a look at the last entry drops it.
                    if (squares.empty() || !(squares.back() == square)) squares.push_back(square);
                }
            }
        }
    }
}

bool MeshCollider::Cast(Vector3 from, Vector3 to, ColliderHit& hit) const {
    const Transform& transform = GetTransform();
    if (_pose != transform.PoseVersion()) {
        _place = transform.Position();
        _pose = transform.PoseVersion();
    }
    // Most drops are still above it.
    const float top = _place.y + _bounds.centre.y + _bounds.extents.y;
    if (from.y > top && to.y > top) return false;
    Vector3 start = from - _place, end = to - _place;
    // A level way ends here, since the height difference is the divisor below.
    if (!_mesh || !_bounds.Overlaps(Box::FromMinMax(Min(start, end), Max(start, end))) || start.y == end.y)
        return false;
    Cells cells = CellsOf(Min(start, end), Max(start, end));
    bool found = false;
    for (int z = cells.back; z <= cells.front; z++) {
        for (int x = cells.left; x <= cells.right; x++) {
            for (const Square& square : _grid[z * GridSide + x]) {
                // From height 10 to 0, a square at 4 is met at (4 - 10) / (0 - 10) = 0.6. A square
                // listed in several cells may come up again, but an equal `way` changes nothing.
                float way = (square.high.y - start.y) / (end.y - start.y);
                if (way < 0 || way > 1 || (found && way >= hit.way)) continue;
                Vector3 point = start + (end - start) * way;
                if (point.x < square.low.x || point.x > square.high.x || point.z < square.low.z ||
                    point.z > square.high.z)
                    continue;
                hit = {&GetObject(), point + _place, start.y > end.y ? Vector3::Up : Vector3::Down, way};
                found = true;
            }
        }
    }
    return found;
}

}  // namespace Engine
