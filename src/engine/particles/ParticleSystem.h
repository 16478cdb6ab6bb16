#pragma once
#include "engine/core/Component.h"
#include "engine/core/LayerMask.h"
#include "engine/maths/Maths.h"

namespace Engine {

struct ColliderHit;

// A number that each particle draws for itself. Templates give one number, or two.
struct ParticleRange {
    float min = 0, max = 0;
    ParticleRange() = default;
    ParticleRange(float value) : min(value), max(value) {}
    ParticleRange(float min, float max) : min(min), max(max) {}
    float Draw() const { return min == max ? min : Random::Range(min, max); }
};
template <>
const FieldType& PlainFieldType<ParticleRange>();

// Colours over a time from 0 to 1, with steady changes between them. Templates give one colour, or a list of times with
// their colours: [[0, "#FFFFFF"], [1, "#FFFFFF00"]].
struct ColorGradient {
    struct Key {
        float time = 0;
        Color color = Color::White;
    };
    std::vector<Key> keys;  // in order; none: white
    ColorGradient() = default;
    ColorGradient(Color color) : keys{{0, color}} {}
    Color At(float time) const;
};
template <>
const FieldType& PlainFieldType<ColorGradient>();

enum class ParticleShape { Point, Sphere, Cone, Box, Circle, Shell };  // a shell is a sphere's surface
constexpr const char* MembersText(ParticleShape) {
    return "Point, Sphere, Cone, Box, Circle, Shell";
}

// Stands on the collider's object. Once per frame and particle system that hits it with messages on.
class ParticleCollisionReceiver {
public:
    virtual ~ParticleCollisionReceiver() = default;
    virtual void OnParticleCollision(SceneObject& particles) = 0;
};

// Lets small things fly: smoke, sparks, rain, pieces of a block. A ParticleRenderer beside it shows them; without one
// they fly all the same. Particles leave along the object's z axis unless the shape has a direction of its own. Changed
// settings count for new particles.
class ParticleSystem final : public Component {
public:
    enum class StopBehavior { StopEmitting, StopEmittingAndClear };
    struct Burst {
        float time = 0;  // in the round
        int count = 10;
        void Fields(FieldList& fields) { fields("time", time)("count", count); }
    };
    struct Particle {
        Vector3 position, velocity;  // in the world or below the object
        Vector3 clear;               // no collider up to here
        Color color;
        float size, life, age;  // seconds
        float angle, spin;      // degrees, per second
        Vector3 axis;           // meshes turn about it
    };

    float duration = 5;  // of one round
    bool looping = true;
    bool playAtStart = true;
    float startDelay = 0;
    ParticleRange startLifetime = 5, startSpeed = 5, startSize = 1;
    ParticleRange startAngle, spin;  // degrees, per second
    ColorGradient startColor;        // each particle takes a random place in it
    ColorGradient colorOverLifetime;
    float endSize = 1;  // what the size grows or shrinks to, as a part of it
    float gravity = 0;  // blocks/s², downwards
    float drag = 0;     // part of the speed lost in a second
    float rate = 10;    // particles/s
    std::vector<Burst> bursts;
    int maxParticles = 1000;
    ParticleShape shape = ParticleShape::Cone;
    Vector3 shapeScale = Vector3::One;  // of a sphere or circle with radius 1, a box with sides 1, a cone's end
    float coneAngle = 25;
    bool worldSpace = false;  // particles stay where they are when the object moves

    // Particles stop at the y planes of these places, and at colliders of these layers.
    std::vector<Ref<Transform>> planes;
    LayerMask collidesWith = 0;
    float bounce = 0;  // part of the speed that is left
    bool dieOnHit = false;
    bool sendMessages = false;

    void Fields(FieldList& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true, StopBehavior behavior = StopBehavior::StopEmitting);
    void Clear(bool withChildren = true);
    // As if it had been playing that much longer.
    void Skip(float seconds);
    // From Play until all it emits is gone, or until Stop.
    bool IsPlaying() const { return _playing; }
    // Emitting, or with particles left; children count too.
    bool IsAlive(bool withChildren = true) const;

    const std::vector<Particle>& Particles() const { return _particles; }
    // The size and colour it has now.
    float SizeOf(const Particle& particle) const;
    Color ColorOf(const Particle& particle) const;
    // In the world; zero without particles.
    const Box& Bounds() const { return _bounds; }

private:
    friend class ParticleRunner;
    template <class Function>
    void ForThisAndBelow(bool withChildren, Function function) const;
    void Advance(float seconds);
    void Emit(float from, float to);
    void Add(int count);
    void Move(Particle& particle, float seconds, Vector3 fall);
    void Place(Particle& particle) const;
    void MeasureBounds();
    bool Hit(Vector3 from, Vector3 to, ColliderHit& hit) const;

    std::vector<Particle> _particles;
    std::vector<Ref<SceneObject>> _told;  // in this frame
    Box _bounds;
    float _time = 0;  // since Play, with the delay
    float _owed = 0;  // parts of a particle
    bool _playing = false, _emitting = false;
    int _index = -1;
};

}  // namespace Engine
