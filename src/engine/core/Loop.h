#pragma once
#include <chrono>
#include <deque>
#include <map>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/core/Scenes.h"

namespace Engine {

// Steps the routines of components and the detached ones.
class RoutineRunner {
public:
    Routine Start(Component* owner, Routine routine);
    void StartLater(Routine routine);
    void Stop(const Component* owner, const Routine& routine);
    void StopAll(const Component* owner);
    // Those due in this frame, in order of start.
    void Step();
    void StepEndOfFrame();
    void Clear();

private:
    enum class Wait { Frame, EndOfFrame, GameTime, RealTime, Other, Object };
    struct Entry {
        std::vector<Routine> stack;  // the innermost runs
        const Component* owner = nullptr;
        Wait wait = Wait::Frame;
        double due = 0;
        int frame = 0;  // of the last step
        Routine other;
        Waitable object;
        bool ended = false;
    };
    using EntryPointer = std::shared_ptr<Entry>;

    void Advance(Entry& entry);
    // Whether the hand-out costs no frame: then the routine goes on at once.
    bool TakeHandOut(Entry& entry);
    bool Due(const Entry& entry) const;
    void End(Entry& entry);
    void StepWhere(bool endOfFrame);

    std::vector<EntryPointer> _entries;
};

// Everything that lives between Start and Stop.
class Loop {
public:
    static Loop& Get();  // throws when the engine isn't running
    static bool Exists();

    explicit Loop(const Options& options);
    ~Loop();
    void Frame(float gameSeconds, float realSeconds);

    void AddRoot(SceneObject* object, int index = -1);
    void RemoveRoot(SceneObject* object);
    void WantsStart(Component& component) { toStart.push_back(&component); }

    Options options;
    std::vector<SceneObject*> roots;
    std::vector<Component*> toStart;
    std::vector<SceneObject*> toDestroy;
    std::vector<Component*> toDestroyComponents;
    std::vector<SceneObject*> graveyard;  // memory that goes at the end of the frame
    std::vector<Component*> componentGraveyard;
    RoutineRunner routines;

    std::vector<std::function<bool()>> busyChecks;

    double now = 0, realNow = 0;
    float delta = 0, realDelta = 0;
    int frame = 0;
    bool quitting = false, exited = false;
    double quitTime = 0;
    int exitCode = 0;

    std::string sceneName;
    struct PendingLoad {
        std::string scene;
        LoadMode mode;
        std::shared_ptr<SceneLoad> background;
    };
    std::vector<PendingLoad> loads;
    uint64_t activations = 0;
    uint64_t components = 0;

private:
    void RunMainQueue();
    void CheckQuit();
    void StartComponents();
    void UpdateComponents();
    void LateUpdateComponents();
    void DestroyMarked();
    void SwitchScene();
    void ShowScene(const std::string& name, LoadMode mode);
    void FreeDead();

    std::vector<Component*> _updating;  // in order of creation
    std::vector<Component*> _lateUpdating;
};

// Calls a hook or handler; an exception is logged with its object and the frame goes on.
template <class Function>
void Guarded(const Object* context, Function&& function) {
    try {
        function();
    } catch (...) {
        Log::Exception(context);
    }
}

}  // namespace Engine
