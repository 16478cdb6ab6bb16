#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"
#include "tools/spare/playtests/PlayTestContext.h"

namespace Vantor::Orbweave {
struct NetBuildResult;
}

namespace Vantor::Cubora {
class ClientPlayerController;
class IPlayerController;
class Item;
}  // namespace Vantor::Cubora

namespace Vantor::Cubora::PlayTests {

enum class Widget { Button, Toggle, Slider, Scrollbar, Dropdown, TextField };
using WidgetValue = std::variant<int, float, std::string>;

// The scenarios' toolbox. Making one resets the game and opens the scenario's log. Objects are named by a path of
// active objects; times are seconds, of which a slow frame uses up no more than MaxAllowedDeltaTime. What takes time is
// a routine, to be kept in a variable and yielded:
//
//     Routine start = PlayTestUtils::StartGame(PlayTestUtils::CreateContext());
//     co_yield start;
class PlayTestUtils {
public:
    using Routine = Engine::Routine;
    using Vector2 = Engine::Vector2;
    using Name = std::string;
    using Caller = std::source_location;

    static constexpr const char *OutDir = "PlayTestOut", *InputWorldsDir = "PlayTestInput/Worlds";
    static constexpr float MaxAllowedDeltaTime = 0.05f;

    PlayTestUtils(const std::string& suite, const std::string& scenario);
    void LogLine(const std::string& line = "") const;
    // The tree of active objects.
    void LogObject(const Name& name, bool root = true) const;

    // Leaves no object, service, preference or saved world. Refuses unless the engine's data folder is one called
    // "save", as it is only in runs of play tests.
    static void Clear();
    static void ClearObjects();

    static Context CreateContext(bool debug = false, Caller caller = Caller::current());
    static Context UpdateContext(const Context& current, Caller caller = Caller::current());

    // --- Waiting. A sleep takes at least a frame; the others none when their condition holds.
    static Routine Sleep(Context context, float seconds = 0);
    static Routine WaitForActive(Context context, Name name, float timeout = 5, bool exceptionAfterTimeout = true);
    static Routine WaitForDeactive(Context context, Name name, float timeout = 5);
    static Routine WaitForActiveAndSleep(Context context, Name name, float timeout = 5,
                                         bool exceptionAfterTimeout = true, float sleepTime = 0.25f);
    static Routine WaitForSceneActive(Context context, Name name, float timeout = 5);
    static Routine WaitForConditionTrue(Context context, std::function<bool()> condition, float timeout = 5);

    // --- Looking things up
    static bool IsActive(const Name& name);
    static Engine::SceneObject& GetObjectByIndexInParent(const Name& parent, int index);
    static std::optional<std::vector<Engine::SceneObject*>> GetFirstLevelChildren(const Name& parent);

    // --- Widgets. Their listeners are called directly, whatever covers them. A clicked toggle ends up on, and tells
    // so.
    static void Click(Widget kind, Engine::SceneObject* obj);
    static void Click(Widget kind, const Name& name);
    static void SetToggle(Engine::SceneObject* obj);
    static void SetToggle(const Name& name);
    static void SetValue(Widget kind, Engine::SceneObject* obj, const WidgetValue& value);
    static void SetValue(Widget kind, const Name& name, const WidgetValue& value);

    static Routine ClickAndSleep(Context context, Widget kind, Name name, float waitSecs = 0.25f);
    static Routine ClickAndSleep(Context context, Widget kind, Engine::Ref<Engine::SceneObject> obj,
                                 float waitSecs = 0.25f);
    static Routine SetToggleAndWait(Context context, Name name, float waitSecs = 0.25f);
    static Routine SetToggleAndWait(Context context, Engine::Ref<Engine::SceneObject> obj, float waitSecs = 0.25f);
    static Routine SetValueAndWait(Context context, Widget kind, Name name, WidgetValue value, float waitSecs = 0.25f);
    static Routine WaitForActiveAndClick(Context context, Widget kind, Name name, float waitAfter = 0,
                                         float timeout = 5);
    static Routine WaitForActiveAndSetToggle(Context context, Name name, float waitAfter = 0, float timeout = 5);
    static Routine WaitForActiveAndSetValue(Context context, Widget kind, Name name, WidgetValue value,
                                            float waitAfter = 0, float timeout = 5);

    // --- Finger 0, in pixels
    static Routine EmulateTouch(Context context, Vector2 pos, float time = 0.05f);
    static Routine EmulateTouchCenter(Context context, float time = 0.05f);
    static Routine EmulateTouchGesture(Context context, Vector2 start, Vector2 end, float gestureTime);
    // From the screen's centre.
    static Routine EmulateTouchGesture(Context context, Vector2 delta, float gestureTime);
    static Routine TurnAround(Context context, float time);
    static Routine DestroyBlockAtCenter(Context context);
    // Drags the view left, right, up and down for as long as that brings its centre nearer; never fails for missing.
    static Routine LookAtWithGesture(Context context, Engine::Vector3 targetWorldPos,
                                     ClientPlayerController* playerController, float speed = 8, float stopDist = 0.025f,
                                     float timeout = 5);

    // --- The game. It starts with copies of the worlds in a folder below InputWorldsDir, when one is named.
    static Routine StartGame(Context context, std::string takeWorldsFromFolder = {});
    static Routine PlayDefaultWorld(Context context, bool creative);
    // 0: creative and flat; 2: creative and endless; else survival.
    static Routine CreateWorld(Context context, int worldType = 0, std::optional<int> seed = {},
                               std::optional<std::string> name = {});
    static Routine WaitForWorldLoaded(Context context, float timeOut = 20);
    // By teleport, in hops while the place can't be reached at once.
    static Routine TryGetToLocation(Context context, Orbweave::Vector3i pos, ClientPlayerController* player,
                                    int jumpLengthBlocks = 32, int maxTries = 16);
    // As if aimed at the top of the block below.
    static Orbweave::NetBuildResult BuildBlock(IPlayerController& playerController, Orbweave::Vector3i buildPos,
                                               const std::shared_ptr<Item>& buildItem);
    static void TakeItemInHand(std::shared_ptr<Item> item, ClientPlayerController& player);

private:
    // Time since it was made, less what slow frames took too long.
    class Allowance {
    public:
        explicit Allowance(float limit);
        // After each frame that was waited.
        void AfterFrame();
        float Elapsed() const;
        float Limit() const { return _limit; }
        bool Over() const { return Elapsed() >= _limit; }

    private:
        float _start, _limit;
    };

    static std::string TextOf(const Context& context) { return context ? context->ToString() : ""; }
    // A failure of the action is nested into one with this message.
    static void Attempt(const std::string& message, const std::function<void()>& action);
    static void Attempt(const Context& context, const std::function<void()>& action);
    // Without a message it ends quietly when the time is up.
    static Routine WaitUntil(Context context, std::function<bool()> condition, float timeout, std::string message);
    static Routine ActAndSleep(Context context, std::function<void()> action, float waitSecs);
    // One after the other.
    static Routine Chain(std::vector<Routine> steps);

    std::string _log;
};

}  // namespace Vantor::Cubora::PlayTests
