/*
 * Keeps the local pose as the source of truth and works out world values from it through the chain
 * of parents. Setters mark the whole subtree stale through Touch, and LocalToWorld rebuilds its
 * cached matrix when next asked. An object's place is either in its parent's `_children` or,
 * without a parent, in the loop's root list, and SetParent moves it between them.
 */
#include "engine/core/Transform.h"

#include "engine/core/Loop.h"

namespace Engine {

REGISTER_COMPONENT(Transform);

void Transform::Fields(FieldList& fields) {
    fields("position", _position)("rotation", _rotation)("scale", _scale);
}

void Transform::SetLocalPosition(Vector3 position) {
    _position = position;
    Touch();
}

void Transform::SetLocalRotation(Quat rotation) {
    _rotation = rotation;
    Touch();
}

void Transform::SetLocalScale(Vector3 scale) {
    _scale = scale;
    Touch();
}

// Goes down even where a child is already stale, because the pose version must rise with every
// change.
void Transform::Touch() {
    _poseVersion++;
    _stale = true;
    OnTouched();
    for (Transform* child : _children) child->Touch();
}

const Matrix4& Transform::LocalToWorld() const {
    // Comes before the stale check, as Place may work out a new `_position` for the matrix to use.
    if (_placedByRect) Place();
    if (_stale) {
        Matrix4 local = Matrix4::Pose(_position, _rotation, _scale);
        _localToWorld = _parent ? _parent->LocalToWorld() * local : local;
        _stale = false;
    }
    return _localToWorld;
}

Vector3 Transform::Position() const {
    return LocalToWorld().Point({});
}

Quat Transform::Rotation() const {
    return _parent ? _parent->Rotation() * _rotation : _rotation;
}

// Multiplies per axis and ignores rotations in between, so it is only approximate when a rotated
// child has an unevenly scaled parent.
Vector3 Transform::LossyScale() const {
    return _parent ? _parent->LossyScale() * _scale : _scale;
}

Vector3 Transform::ToLocal(Vector3 worldPoint) const {
    return LocalToWorld().Inverse().Point(worldPoint);
}

void Transform::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

// Takes the parent's rotation out: for 120 degrees in the world below a parent turned by 90 about
// the same axis, the local value is 30.
void Transform::SetRotation(Quat rotation) {
    SetLocalRotation(_parent ? (_parent->Rotation().Inverse() * rotation).Normalised() : rotation);
}

void Transform::LookAt(Vector3 target, Vector3 up) {
    Vector3 way = target - Position();
    // With the target at the own position there is no direction, so the rotation stays.
    if (way.SqrLength() > 0) SetRotation(Quat::LookRotation(way, up));
}

Transform* Transform::Root() {
    Transform* root = this;
    while (root->_parent) root = root->_parent;
    return root;
}

bool Transform::IsChildOf(const Transform* ancestor) const {
    for (const Transform* t = this; t; t = t->_parent) {
        if (t == ancestor) return true;
    }
    return false;
}

Transform* Transform::Find(const std::string& path) const {
    size_t slash = path.find('/');
    std::string name = path.substr(0, slash);
    for (Transform* child : _children) {
        if (child->GetObject().Name() != name || child->GetObject().Dying()) continue;
        if (slash == std::string::npos) return child;
        // A failed search goes on to the next child of the same name, so "a/b" is found even if
        // only the second "a" has a "b".
        if (Transform* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// Doesn't leave the old place, so the transform must already be out of its former parent's
// children or the root list.
void Transform::Attach(Transform* parent, int index) {
    _parent = parent;
    parent->_children.insert(parent->_children.begin() + Clamp(index, 0, parent->ChildCount()), this);
    Touch();
    parent->OnChildrenChanged();
}

void Transform::Detach() {
    Transform* parent = std::exchange(_parent, nullptr);
    if (!parent) return;
    std::erase(parent->_children, this);
    parent->OnChildrenChanged();
    Touch();
}

void Transform::SetParent(Transform* parent, bool keepWorldPose) {
    AssertMainThread();
    if (parent == _parent) return;
    // IsChildOf also holds for the object itself, so this refuses itself as parent as well as
    // anything below it.
    if (parent && parent->IsChildOf(this)) {
        return Log::Write(LogType::Error, "An object can't be put below itself", this);
    }
    // Read before the tree changes, because world values depend on the old parent.
    Vector3 position = Position(), scale = LossyScale();
    Quat rotation = Rotation();
    SceneObject& object = GetObject();
    if (_parent) {
        Detach();
    } else {
        Loop::Get().RemoveRoot(&object);
    }
    if (parent) {
        object._kept = false;
        Attach(parent, parent->ChildCount());
    } else {
        Loop::Get().AddRoot(&object);
    }
    if (keepWorldPose) {
        // A world scale of 6 below a parent of 2 gives a local 3; an axis where the parent has 0
        // takes the world value undivided. The scale is written without Touch, which the two
        // setters after it call.
        Vector3 outer = parent ? parent->LossyScale() : Vector3::One;
        _scale = {outer.x ? scale.x / outer.x : scale.x, outer.y ? scale.y / outer.y : scale.y,
                  outer.z ? scale.z / outer.z : scale.z};
        SetRotation(rotation);
        SetPosition(position);
    }
    // Comes last, so that hooks run by the change of activity see the new parent and the final
    // pose.
    object.UpdateActive();
}

int Transform::SiblingIndex() const {
    if (_parent) {
        return static_cast<int>(std::find(_parent->_children.begin(), _parent->_children.end(), this) -
                                _parent->_children.begin());
    }
    const auto& roots = Loop::Get().roots;
    return static_cast<int>(std::find(roots.begin(), roots.end(), &GetObject()) - roots.begin());
}

void Transform::SetSiblingIndex(int index) {
    if (!_parent) {
        Loop::Get().RemoveRoot(&GetObject());
        return Loop::Get().AddRoot(&GetObject(), index);
    }
    auto& siblings = _parent->_children;
    std::erase(siblings, this);
    // The index counts without the object itself. A huge one, as from SetAsLastSibling, is clamped
    // to the end.
    siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), this);
    _parent->OnChildrenChanged();
}

}  // namespace Engine
