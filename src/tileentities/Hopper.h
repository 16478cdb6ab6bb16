#pragma once
#include "frame/records/Constants.h"
#include "tileentities/Dropper.h"
#include "tileentities/pipes/IHopperPipe.h"

namespace Vantor::Cubora {

class DropableItem;

// Five slots that take items from above and hand them on through the face, one at a time.
class Hopper : public Dropper {
public:
    using Pipe = std::shared_ptr<IHopperPipe>;

    Hopper(IServiceLocator& container, Vector3i position, std::string blockName, Direction face = Direction::Down);

    int Size() const override { return Constants::HOPPER_SIZE; }
    UIElement DefaultUIElement() const override;
    // The ticks between two moves of one sort.
    virtual int HopperDelay() const { return Constants::HOPPER_DELAY; }

    // A signal locks it. Any thread.
    bool Enable() const { return _enable; }
    void SetEnable(bool enable) { _enable = enable; }

    // --- Its work
    void Push(int64_t tick);
    void Pull(int64_t tick);
    // Takes as much of a lying item as fits; true when that was all of it.
    bool Suck(int64_t tick, DropableItem& item);
    // Whether items in that cell lie on it.
    bool Catches(Vector3i cell) const;
    void SetPushDelay(int64_t tick) { _lastPushTick = tick; }
    // From the present tick.
    void RestartPushDelay();

    // --- Its connections; null for none
    static bool IsConnectingToHopper(ItemId item);
    // To the container of this block.
    Pipe GetPipe(ItemId itemId, Vector3i pos) const;
    const Pipe& BackpackToPull();
    const Pipe& BackpackToPush();
    void SetBackpackToPull(Pipe pipe) { _in.Connect(std::move(pipe)); }
    void SetBackpackToPush(Pipe pipe) { _out.Connect(std::move(pipe)); }  // spare
    // A cart came to that cell, or left it.
    void Update(Vector3i worldPos, Pipe pipe);
    // These two have it look again before its next move: at a cell that changed, and at both sides. Any thread.
    void Update(Vector3i worldPos);
    void ResetPipes() { _in.IsStale = _out.IsStale = true; }

    void UpdateData(const BlockData& cell) override;
    void OnPlaced(int16_t dimension) override;
    void Move(Vector3i newPos) override;

protected:
    int64_t _lastPullTick, _lastPushTick, _lastSuckTick;

private:
    struct Side {
        Hopper::Pipe Pipe;
        std::atomic<bool> IsStale = true;

        void Connect(Hopper::Pipe pipe) {
            Pipe = std::move(pipe);
            IsStale = false;
        }
    };

    const Pipe& Connection(Side& side, Vector3i pos);
    bool IsDue(int64_t tick, int64_t last) const;

    Side _in, _out;
    std::atomic<bool> _enable = true;
};

}  // namespace Vantor::Cubora
