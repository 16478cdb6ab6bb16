#pragma once

#include <cstdint>
#include <string>

#include "shared/types/ColorId.h"
#include "shared/types/PotionData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class LivingCreature;

// An effect on a living creature. The creature's effect manager applies it once and ticks it until it is disposed.
// Times are game ticks.
class Potion {
public:
    struct Dose {
        Orbweave::PotionType type = Orbweave::PotionType::None;
        int level = 0;  // 0 plain, 1 long, 2 strong
        int64_t duration = 0, fullDuration = 0;
        bool isStatusEffect = false;
    };

    explicit Potion(const Dose& dose) : _dose(dose) {}
    virtual ~Potion() = default;

    Orbweave::PotionType PotionType() const { return _dose.type; }
    int Lvl() const { return _dose.level; }
    // What is left, and what it began with; 0 for what works at once.
    int64_t Duration() const { return _dose.duration; }
    void SetDuration(int64_t value) { _dose.duration = value; }
    int64_t FullDuration() const { return _dose.fullDuration; }
    void SetFullDuration(int64_t value) { _dose.fullDuration = value; }  // spare
    // Granted by a beacon, not drunk.
    bool IsStatusEffect() const { return _dose.isStatusEffect; }
    virtual bool IsInstant() const { return false; }
    bool Disposed() const { return _disposed; }
    // As it is stored.
    PotionData ToData() const { return {PotionType(), Lvl(), Duration(), FullDuration()}; }
    std::string ToString() const;  // spare

    virtual void Apply(LivingCreature& target) { _target = &target; }
    // One without a duration waits until something else ends it.
    void Tick(int64_t tick);
    // Ends it before its time.
    void DestroyPotion();
    void Dispose() { _disposed = true; }

    // Of a cauldron full of it.
    static ColorId GetColor(Orbweave::PotionType type);

protected:
    virtual void TickAction(int64_t tick) {}
    // Takes back what Apply gave.
    virtual void Finish() {}
    LivingCreature& Target() const;

private:
    Dose _dose;
    LivingCreature* _target = nullptr;
    bool _disposed = false;
};

}  // namespace Vantor::Cubora
