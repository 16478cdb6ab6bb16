/*
 * Simulates particles: emits them by rate and in bursts, moves them, lets them hit colliders and
 * planes, and measures the box around them. Play enters a system in ParticleRunner's list, whose
 * Step calls Advance with the clock's delta and drops systems that neither emit nor have particles
 * left. Advance emits first, then ages and moves, then measures, and last tells the objects that
 * were hit. Particles live in the object's space unless worldSpace is set, so gravity and hits are
 * converted on the way.
 */
#include "engine/particles/ParticleSystem.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/core/Loop.h"
#include "engine/graphics/Collider.h"

namespace Engine {

REGISTER_COMPONENT(ParticleSystem);

// Steps the systems that are alive.
class ParticleRunner {
public:
    // A system knows its own place in the list, or -1 for none, so adding it twice does nothing
    // and removing it needs no search.
    static void Add(ParticleSystem& system) {
        if (system._index >= 0) return;
        system._index = static_cast<int>(_alive.size());
        _alive.push_back(&system);
    }
    // The place stays empty until the frame's round is over.
    static void Remove(ParticleSystem& system) {
        if (system._index >= 0) _alive[system._index] = nullptr;
        system._index = -1;
    }
    static void Step() {
        // By index, because a step may start another system and so grow the list; the new one
        // still gets its step in this round.
        for (size_t i = 0; i < _alive.size(); i++) {
            ParticleSystem* system = _alive[i];
            if (!system) continue;
            Guarded(system, [&] { system->Advance(Clock::Delta()); });
            if (!system->IsAlive(false)) Remove(*system);
        }
        std::erase(_alive, nullptr);
        for (size_t i = 0; i < _alive.size(); i++) _alive[i]->_index = static_cast<int>(i);
    }

private:
    static inline std::vector<ParticleSystem*> _alive;
};
[[maybe_unused]] static const bool ParticleSystemRegistered =
    RegisterSystem({Phase::Render, -100, nullptr, ParticleRunner::Step, nullptr});

namespace {

struct RangeType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader&) const override {
        auto& range = *static_cast<ParticleRange*>(field);
        range = json.is_array() ? ParticleRange(json.at(0).get<float>(), json.at(1).get<float>()) : json.get<float>();
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<ParticleRange*>(to) = *static_cast<const ParticleRange*>(from);
    }
};

struct GradientType : FieldType {
    void Read(const nlohmann::json& json, void* field, FieldReader& reader) const override {
        auto& keys = static_cast<ColorGradient*>(field)->keys;
        keys.clear();
        auto add = [&](float time, const nlohmann::json& color) {
            FieldTypeOf<Color>().Read(color, &keys.emplace_back(ColorGradient::Key{time, {}}).color, reader);
        };
        // If the first element isn't an array, the whole value is one colour at time 0. Otherwise
        // each element is a pair of time and colour, kept in the order given.
        if (!json.is_array() || json.empty() || !json[0].is_array()) return add(0, json);
        for (const auto& key : json) add(key.at(0), key.at(1));
    }
    void Copy(const void* from, void* to) const override {
        *static_cast<ColorGradient*>(to) = *static_cast<const ColorGradient*>(from);
    }
};

}  // namespace

template <>
const FieldType& PlainFieldType<ParticleRange>() {
    static const RangeType type;
    return type;
}
template <>
const FieldType& PlainFieldType<ColorGradient>() {
    static const GradientType type;
    return type;
}

// Blends between the first key later than `time` and the one before it: with keys at 0 and 0.5,
// time 0.25 gives a factor of 0.5. Times must ascend. Where two keys share a time the colour
// jumps, and the divisor still can't be zero.
Color ColorGradient::At(float time) const {
    if (keys.empty()) return Color::White;
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) next++;
    if (!next) return keys[0].color;
    if (next == keys.size()) return keys.back().color;
    const Key &a = keys[next - 1], &b = keys[next];
    return Lerp(a.color, b.color, (time - a.time) / (b.time - a.time));
}

void ParticleSystem::Fields(FieldList& fields) {
    fields("duration", duration)("looping", looping)("playAtStart", playAtStart)("startDelay", startDelay);
    fields("startLifetime", startLifetime)("startSpeed", startSpeed)("startSize", startSize)("startAngle", startAngle);
    fields("spin", spin)("startColor", startColor)("colorOverLifetime", colorOverLifetime)("endSize", endSize);
    fields("gravity", gravity)("drag", drag)("rate", rate)("bursts", bursts)("maxParticles", maxParticles);
    fields("shape", shape)("shapeScale", shapeScale)("coneAngle", coneAngle)("worldSpace", worldSpace);
    fields.Optional("planes", planes)("collidesWith", collidesWith)("bounce", bounce)("dieOnHit", dieOnHit);
    fields("sendMessages", sendMessages);
}

void ParticleSystem::OnEnable() {
    if (playAtStart) Play(false);
}

// The runner holds bare pointers, so a system that is switched off leaves the list at once.
void ParticleSystem::OnDisable() {
    ParticleRunner::Remove(*this);
    Stop(false, StopBehavior::StopEmittingAndClear);
}

template <class Function>
void ParticleSystem::ForThisAndBelow(bool withChildren, Function function) const {
    // The cast lets const methods such as IsAlive use this too; what they pass in must not change
    // the system.
    function(const_cast<ParticleSystem&>(*this));
    if (!withChildren) return;
    for (const auto& system : GetObject().GetComponentsInChildren<ParticleSystem>()) {
        if (system != this && system) function(*system);
    }
}

// Does nothing to a system that still emits. After a Stop without clearing, time starts over and
// the old particles live on beside the new.
void ParticleSystem::Play(bool withChildren) {
    ForThisAndBelow(withChildren, [](ParticleSystem& system) {
        if (system._emitting || !system.Running()) return;
        system._emitting = system._playing = true;
        system._time = system._owed = 0;
        // Limits the reservation, not the particles: a negative maxParticles would become a huge
        // size here, while above 16384 the vector simply grows.
        system._particles.reserve(Clamp(system.maxParticles, 0, 16384));
        ParticleRunner::Add(system);
    });
}

void ParticleSystem::Stop(bool withChildren, StopBehavior behavior) {
    ForThisAndBelow(withChildren, [&](ParticleSystem& system) {
        system._emitting = system._playing = false;
        if (behavior == StopBehavior::StopEmittingAndClear) system.Clear(false);
    });
}

void ParticleSystem::Clear(bool withChildren) {
    ForThisAndBelow(withChildren, [](ParticleSystem& system) {
        system._particles.clear();
        system._bounds = {};
    });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    bool alive = false;
    ForThisAndBelow(withChildren, [&](ParticleSystem& s) { alive |= s._emitting || !s._particles.empty(); });
    return alive;
}

float ParticleSystem::SizeOf(const Particle& particle) const {
    return particle.size * Lerp(1, endSize, particle.age / particle.life);
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
    if (colorOverLifetime.keys.empty()) return particle.color;
    return particle.color * colorOverLifetime.At(particle.age / particle.life);
}

void ParticleSystem::Skip(float seconds) {
    constexpr float Step = 0.2f;
    for (; seconds > 0; seconds -= Step) Advance(std::min(seconds, Step));
}

void ParticleSystem::Advance(float seconds) {
    if (seconds <= 0) return;
    // Negative during the delay: with a delay of 1 and a step from 0.9 to 1.1, Emit gets -0.1 and
    // 0.1.
    float from = _time - startDelay;
    _time += seconds;
    if (_emitting && _time >= startDelay) Emit(from, _time - startDelay);
    Vector3 fall = Vector3::Down * (gravity * seconds);
    if (!worldSpace) fall = GetTransform().Rotation().Inverse() * fall;
    for (size_t i = 0; i < _particles.size();) {
        Particle& particle = _particles[i];
        particle.age += seconds;
        if (particle.age < particle.life) Move(particle, seconds, fall);
        // Asked again because Move may end a life on a hit. The last particle then fills the gap
        // and i stays, so that one comes next; the order isn't kept.
        if (particle.age < particle.life) {
            i++;
        } else {
            particle = _particles.back();
            _particles.pop_back();
        }
    }
    if (!_emitting && _particles.empty()) _playing = false;
    MeasureBounds();
    // Receivers are called after the loop because they may stop or clear this system.
    for (size_t i = 0; i < _told.size(); i++) {
        if (!_told[i]) continue;
        for (const auto& receiver : _told[i]->GetComponents<ParticleCollisionReceiver>()) {
            if (receiver) receiver->OnParticleCollision(GetObject());
        }
    }
    _told.clear();
}

// What is due after `from` until `to`, in seconds since the first round's start.
void ParticleSystem::Emit(float from, float to) {
    float round = std::max(duration, 0.01f), end = looping ? to : std::min(to, round);
    for (const Burst& burst : bursts) {
        float due = burst.time;
        // Moves the burst to its first turn at or after `from`: with rounds of 2 seconds and a
        // burst at 0.5, 4.4 leads to 4.5.
        if (looping && from > due) due += std::ceil((from - due) / round) * round;
        // The first frame begins at 0.
        if ((due > from || from <= 0) && due <= end) Add(burst.count);
    }
    // The fraction is carried over: at rate 20, 0.125 seconds owe 2.5, so 2 are added and 0.5
    // waits; the next such step owes 3.
    _owed += rate * std::max(end - std::max(from, 0.0f), 0.0f);
    int whole = static_cast<int>(_owed);
    _owed -= static_cast<float>(whole);
    Add(whole);
    if (!looping && to >= round) _emitting = false;
}

void ParticleSystem::Add(int count) {
    // Particles beyond the limit are dropped, not put off. If the limit was lowered below the
    // living number, the count is negative and none are added.
    count = std::min(count, maxParticles - static_cast<int>(_particles.size()));
    for (int i = 0; i < count; i++) {
        Particle particle;
        Place(particle);
        particle.color = startColor.At(startColor.keys.size() > 1 ? Random::Value() : 0);
        particle.size = startSize.Draw();
        particle.life = std::max(startLifetime.Draw(), 0.001f);
        particle.age = 0;
        particle.angle = startAngle.Draw();
        particle.spin = spin.Draw();
        particle.axis = Random::OnUnitSphere();
        _particles.push_back(particle);
    }
}

void ParticleSystem::Place(Particle& particle) const {
    Vector3 at, way = Vector3::Forward;
    if (shape == ParticleShape::Sphere) {
        at = way = Random::OnUnitSphere();
        // The cube root fills the ball evenly: half the radius holds an eighth of the volume, and
        // 0.125 gives 0.5.
        at = at * std::cbrt(Random::Value());
    } else if (shape == ParticleShape::Shell) {
        at = way = Random::OnUnitSphere();
    } else if (shape == ParticleShape::Circle) {
        Vector2 flat = Random::InUnitCircle();
        at = Vector3(flat);
        way = at.Normalised();
    } else if (shape == ParticleShape::Cone) {
        Vector2 flat = Random::InUnitCircle();
        at = Vector3(flat);
        // The lean grows from the middle to the rim, where it reaches coneAngle: at 45 degrees,
        // the rim point (1, 0) flies along (1, 0, 1).
        way = Vector3(flat * std::tan(coneAngle * DegreesToRadians), 1).Normalised();
    } else if (shape == ParticleShape::Box) {
        at = {Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f)};
    }
    particle.position = at * shapeScale;
    particle.velocity = way * startSpeed.Draw();
    if (worldSpace) {
        particle.position = GetTransform().ToWorld(particle.position);
        particle.velocity = GetTransform().Rotation() * particle.velocity;
    }
    particle.clear = particle.position;
}

void ParticleSystem::Move(Particle& particle, float seconds, Vector3 fall) {
    particle.velocity += fall;
    // Held at zero, as a drag of 8 over 0.2 seconds would give -0.6 and turn the particle around.
    if (drag > 0) particle.velocity *= std::max(1 - drag * seconds, 0.0f);
    particle.angle += particle.spin * seconds;
    particle.position += particle.velocity * seconds;
    if (planes.empty() && !collidesWith) return;

    // What vanishes on a hit need not be exact: slow snow looks ahead in a few frames only.
    constexpr float Coarse = 0.2f;
    // No stretch goes untested, since `clear` stays behind: at 0.06 a frame, the fourth frame
    // tests the whole 0.24.
    if (dieOnHit && (particle.position - particle.clear).SqrLength() < Coarse * Coarse) return;
    Vector3 from = std::exchange(particle.clear, particle.position);
    const Transform& place = GetTransform();
    ColliderHit hit;
    if (!Hit(worldSpace ? from : place.ToWorld(from), worldSpace ? particle.position : place.ToWorld(particle.position),
             hit))
        return;
    // An object is told once a step, however many particles strike it. Planes come without an
    // object and get no message.
    if (sendMessages && hit.object && std::find(_told.begin(), _told.end(), hit.object) == _told.end())
        _told.emplace_back(hit.object);
    if (dieOnHit) {
        particle.age = particle.life;
        return;
    }
    constexpr float Off = 0.002f;  // above the surface, to meet it again
    Vector3 point = hit.point + hit.normal * Off, normal = hit.normal;
    if (!worldSpace) {
        point = place.ToLocal(point);
        normal = place.Rotation().Inverse() * normal;
    }
    particle.position = particle.clear = point;
    // Mirrors the velocity at the surface, then slows it: (3, -4, 0) on level ground with bounce
    // 0.5 becomes (1.5, 2, 0).
    particle.velocity = (particle.velocity - normal * (2 * Dot(particle.velocity, normal))) * bounce;
    particle.spin *= bounce;
}

// Takes world positions and looks for the nearest hit. `way` is the covered part of the path, by
// which colliders and planes are compared.
bool ParticleSystem::Hit(Vector3 from, Vector3 to, ColliderHit& hit) const {
    bool found = collidesWith && Collider::CastAll(from, to, collidesWith, hit);
    for (const auto& surface : planes) {
        if (!surface) continue;
        Plane plane(surface->Up(), surface->Position());
        float above = plane.Side(from), below = plane.Side(to);
        // Counts crossings from the upper side to the lower; a path that starts below passes. From
        // 3 above to 1 below, the plane is met at 3 / 4 = 0.75.
        if (above < 0 || below >= 0 || (found && above / (above - below) > hit.way)) continue;
        hit.way = above / (above - below);
        hit = {nullptr, from + (to - from) * hit.way, plane.normal, hit.way};
        found = true;
    }
    return found;
}

void ParticleSystem::MeasureBounds() {
    _bounds = {};
    if (_particles.empty()) return;
    Vector3 low = _particles[0].position, high = low;
    float size = 0;
    for (const Particle& particle : _particles) {
        low = Min(low, particle.position);
        high = Max(high, particle.position);
        size = std::max(size, particle.size);
    }
    Box box = Box::FromMinMax(low, high);
    // Pads by the whole size, as a turned square's corners reach 0.71 of it from the centre.
    box.extents += Vector3::One * (size * std::max(endSize, 1.0f));
    if (worldSpace) {
        _bounds = box;
        return;
    }
    // Starts as a point at the centre, so the world's origin isn't taken in, then grows by the
    // eight turned corners. The bits of `corner` choose the sides: 5 gives (1, -1, 1).
    _bounds = Box(GetTransform().ToWorld(box.centre), {});
    for (int corner = 0; corner < 8; corner++) {
        Vector3 side{corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f, corner & 4 ? 1.0f : -1.0f};
        _bounds.Include(GetTransform().ToWorld(box.centre + box.extents * side));
    }
}

}  // namespace Engine
