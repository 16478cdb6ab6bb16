/*
 * Runs coroutines across frames, each as an entry whose stack holds a routine and the ones it
 * waits for inside. Advance resumes the innermost, and TakeHandOut turns what it yields into a
 * deeper stack level or a wait condition, which Due tests in later passes of StepWhere. Ending an
 * entry only marks it. StepWhere and Clear drop it later, so routines can start and stop one
 * another while the list is walked.
 */
#include "engine/core/Routine.h"

#include "engine/core/Component.h"
#include "engine/core/Loop.h"

namespace Engine {

void Routine::Hold() const {
    if (_frame) _frame.promise().holders.fetch_add(1, std::memory_order_relaxed);
}

// The last holder destroys the coroutine frame, and with it the locals, whose destructors run
// right here.
void Routine::LetGo() {
    if (_frame && _frame.promise().holders.fetch_sub(1, std::memory_order_acq_rel) == 1) _frame.destroy();
    _frame = nullptr;
}

bool Routine::Step() const {
    if (Done()) return false;
    Routine keep = *this;  // it may let go of its last other holder
    auto& promise = _frame.promise();
    // Dropping the old hand-out first lets go of an inner routine it held, and leaves Current
    // empty if the routine now ends.
    promise.current.reset();
    _frame.resume();
    if (promise.error) std::rethrow_exception(promise.error);
    return !_frame.done();
}

const std::any& Routine::Current() const {
    static const std::any nothing;
    return _frame ? _frame.promise().current : nothing;
}

bool Routine::Done() const {
    return !_frame || _frame.done();
}

// The first step runs inside this call, up to the first wait. A finished or empty routine comes
// back without an entry.
Routine RoutineRunner::Start(Component* owner, Routine routine) {
    if (routine.Done()) return routine;
    auto entry = std::make_shared<Entry>();
    entry->owner = owner;
    entry->stack.push_back(routine);
    // One that was stopped goes on where it stood: inside the routine it waited for.
    for (Routine outer = routine; auto* inner = std::any_cast<Routine>(&outer.Current());) {
        // If A was stopped while waiting for B, the stack becomes A, B and B is resumed first. A
        // finished B, or one with an entry of its own, isn't stacked.
        if (inner->Done() || inner->_frame.promise().running) break;
        entry->stack.push_back(*inner);
        outer = *inner;
    }
    // Flag and list entry come before the first step, so the routine can already be found and
    // stopped from within it. Only the outermost routine carries the flag.
    routine._frame.promise().running = true;
    _entries.push_back(entry);
    Advance(*entry);
    return routine;
}

void RoutineRunner::StartLater(Routine routine) {
    if (routine.Done()) return;
    auto entry = std::make_shared<Entry>();
    // Counts as stepped in this frame, so Due refuses it until the frame number changes.
    entry->frame = Clock::Frame();
    routine._frame.promise().running = true;
    entry->stack.push_back(std::move(routine));
    _entries.push_back(std::move(entry));
}

// Matches only the outermost routine of an entry; one that runs nested in another isn't found by
// its own handle.
void RoutineRunner::Stop(const Component* owner, const Routine& routine) {
    for (const auto& entry : _entries) {
        if (!entry->ended && entry->owner == owner && entry->stack.front() == routine) return End(*entry);
    }
}

void RoutineRunner::StopAll(const Component* owner) {
    for (size_t i = 0; i < _entries.size(); i++) {
        EntryPointer entry = _entries[i];
        if (!entry->ended && entry->owner == owner) End(*entry);
    }
}

// The stack stays, so locals live until the entry is dropped and a routine can end itself in
// mid-step. Clearing the flag releases entries that wait for this one.
void RoutineRunner::End(Entry& entry) {
    entry.ended = true;
    if (!entry.stack.empty()) entry.stack.front()._frame.promise().running = false;
}

void RoutineRunner::Advance(Entry& entry) {
    entry.frame = Clock::Frame();
    try {
        while (!entry.ended) {
            Routine top = entry.stack.back();
            bool goesOn = top.Step();
            // The step may have stopped its own entry; its hand-out no longer counts then.
            if (entry.ended) return;
            if (goesOn) {
                if (TakeHandOut(entry)) continue;
                return;
            }
            if (entry.stack.size() == 1) return End(entry);
            // A finished inner routine costs no frame: the loop resumes the one below it at once.
            entry.stack.pop_back();
        }
    } catch (...) {
        // An exception in an inner routine ends the whole entry; the outer ones aren't resumed.
        Log::Exception(entry.owner);
        if (!entry.ended) End(entry);
    }
}

bool RoutineRunner::TakeHandOut(Entry& entry) {
    const std::any& value = entry.stack.back().Current();
    // Stays in force for an empty hand-out and for types not known below.
    entry.wait = Wait::Frame;
    if (auto* seconds = std::any_cast<Seconds>(&value)) {
        entry.wait = Wait::GameTime;
        // With now at 10 and Seconds{0.5}, due is 10.5; frames at 10.2 and 10.4 pass it over, one
        // at 10.6 resumes it. Negative times count as zero, which still waits for the next frame.
        entry.due = Loop::Get().now + std::max(0.0f, seconds->value);
    } else if (auto* real = std::any_cast<RealSeconds>(&value)) {
        entry.wait = Wait::RealTime;
        entry.due = Loop::Get().realNow + std::max(0.0f, real->value);
    } else if (std::any_cast<EndOfFrameT>(&value)) {
        entry.wait = Wait::EndOfFrame;
    } else if (auto* inner = std::any_cast<Routine>(&value)) {
        if (inner->Done()) return true;
        if (inner->_frame.promise().running) {
            entry.wait = Wait::Other;
            entry.other = *inner;
            return false;
        }
        entry.stack.push_back(*inner);
        return true;
    } else if (auto* object = std::any_cast<Waitable>(&value)) {
        if (!*object || !(*object)->Waiting()) return true;
        entry.wait = Wait::Object;
        entry.object = *object;
    }
    return false;
}

bool RoutineRunner::Due(const Entry& entry) const {
    const Loop& loop = Loop::Get();
    // One step per frame, except for end-of-frame waits: those were usually handed out earlier in
    // this same frame and must still run in it.
    if (entry.frame == loop.frame && entry.wait != Wait::EndOfFrame) return false;
    switch (entry.wait) {
        case Wait::GameTime: return loop.now >= entry.due;
        case Wait::RealTime: return loop.realNow >= entry.due;
        case Wait::Other: return entry.other.Done() || !entry.other._frame.promise().running;
        case Wait::Object: return !entry.object->Waiting();
        default: return true;
    }
}

void RoutineRunner::StepWhere(bool endOfFrame) {
    size_t count = _entries.size();  // what starts meanwhile has had its step
    for (size_t i = 0; i < count; i++) {
        // The copy keeps the entry alive and reachable when a step adds to the list and its
        // storage moves.
        EntryPointer entry = _entries[i];
        if (entry->ended || (entry->wait == Wait::EndOfFrame) != endOfFrame) continue;
        try {
            if (!Due(*entry)) continue;
            if (entry->wait == Wait::Other) {
                // What ends by an exception ends those that wait for it.
                if (entry->other._frame.promise().error) {
                    End(*entry);
                    continue;
                }
                entry->other = {};
            }
            entry->object = nullptr;
        } catch (...) {
            Log::Exception(entry->owner);
            End(*entry);
            continue;
        }
        Advance(*entry);
    }
    std::vector<EntryPointer> gone;  // locals' destructors may start or stop others
    for (auto& entry : _entries) {
        if (entry->ended) gone.push_back(std::move(entry));
    }
    // Moved-out slots are null, and erasing them keeps the order of start. The frames die with the
    // local list, when this one is whole again.
    std::erase(_entries, nullptr);
}

void RoutineRunner::Step() {
    StepWhere(false);
}
void RoutineRunner::StepEndOfFrame() {
    StepWhere(true);
}

void RoutineRunner::Clear() {
    for (size_t i = 0; i < _entries.size(); i++) End(*_entries[i]);
    std::vector<EntryPointer> gone;
    // Destructors that start routines now add to a fresh list, not to the one being torn down.
    gone.swap(_entries);
}

Routine StartDetached(Routine routine) {
    Loop::Get().routines.StartLater(routine);
    return routine;
}

void StopDetached(const Routine& routine) {
    // Detached entries have no owner, so null is what finds them.
    Loop::Get().routines.Stop(nullptr, routine);
}

}  // namespace Engine
