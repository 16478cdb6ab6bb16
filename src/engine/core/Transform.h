#pragma once
#include "engine/core/Component.h"
#include "engine/maths/Maths.h"

namespace Engine {

// Where an object is, and its place in the tree of objects.
class Transform : public Component {
public:
    void Fields(FieldList& fields) override;

    Vector3 LocalPosition() const {
        if (_placedByRect) Place();
        return _position;
    }
    Quat LocalRotation() const { return _rotation; }
    Vector3 LocalScale() const { return _scale; }
    virtual void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalScale(Vector3 scale);
    Vector3 LocalEulerAngles() const { return _rotation.EulerAngles(); }
    void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }

    Vector3 Position() const;
    Quat Rotation() const;
    Vector3 LossyScale() const;
    void SetPosition(Vector3 position);
    void SetRotation(Quat rotation);
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    void SetEulerAngles(Vector3 degrees) { SetRotation(Quat::Euler(degrees)); }
    Vector3 Forward() const { return Rotation() * Vector3::Forward; }
    Vector3 Up() const { return Rotation() * Vector3::Up; }
    Vector3 Right() const { return Rotation() * Vector3::Right; }

    const Matrix4& LocalToWorld() const;
    Vector3 ToWorld(Vector3 localPoint) const { return LocalToWorld().Point(localPoint); }
    Vector3 ToLocal(Vector3 worldPoint) const;
    void LookAt(Vector3 target, Vector3 up = Vector3::Up);
    void Rotate(Vector3 degrees) { SetLocalRotation(_rotation * Quat::Euler(degrees)); }
    // Rises with every change of the pose or that of a parent.
    uint32_t PoseVersion() const { return _poseVersion; }

    Transform* Parent() const { return _parent; }
    // Keeps the pose in the world, or the local values.
    void SetParent(Transform* parent, bool keepWorldPose = true);
    Transform* Root();  // for tests
    const std::vector<Transform*>& Children() const { return _children; }
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Transform* Child(int index) const { return _children.at(index); }
    // By relative path "a/b"; null without one. Inactive ones count.
    Transform* Find(const std::string& path) const;
    bool IsChildOf(const Transform* ancestor) const;

    // Draw and layout order among the children of one parent.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(1 << 30); }

protected:
    // The pose changed: world values are stale here and below.
    void Touch();
    // Layout listens to these.
    virtual void OnTouched() {}
    virtual void OnChildrenChanged() {}
    // Works out the position when it follows from something else.
    virtual void Place() const {}

    bool _placedByRect = false;
    mutable Vector3 _position;
    Quat _rotation = Quat::Identity;
    Vector3 _scale = Vector3::One;

private:
    friend class SceneObject;
    friend class Loop;
    friend void Destroy(SceneObject* object);
    friend void DestroyNow(SceneObject* object);
    friend class Cloner;
    friend class TemplateReader;
    void Attach(Transform* parent, int index);
    void Detach();

    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    mutable Matrix4 _localToWorld;
    mutable bool _stale = true;
    uint32_t _poseVersion = 0;
};

}  // namespace Engine
