/*
 * Turns the command line into engine options, claims a folder for worlds and settings, then runs
 * either the game or one developers' tool. The folder must be claimed before the engine starts.
 * While the claim waits, a box in a child process can tell the player why; it is taken down before
 * a question is asked and before the engine starts.
 */
#include <SDL_messagebox.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <utility>

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"
#include "tools/commands/ToolCommands.h"

// A box that needs no answer. A process of its own shows it, since the system waits for one.
class Notice {
public:
    ~Notice() { Hide(); }
    void Show(const char* title, const char* text) {
        _process = fork();
        // The parent gets the child's number here, or -1 when the fork failed; then no box appears
        // and Hide has nothing to do.
        if (_process != 0) return;
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title, text, nullptr);
        // _exit skips exit handlers and the flushing of output buffers, which the child has only
        // as copies of the parent's.
        _exit(0);
    }
    void Hide() {
        // kill would take 0 or -1 for a whole group of processes, so neither may reach it.
        if (_process <= 0) return;
        kill(_process, SIGKILL);
        // Waiting clears the ended child from the process table, and the reset to -1 makes a
        // second Hide do nothing.
        waitpid(std::exchange(_process, -1), nullptr, 0);
    }

private:
    pid_t _process = -1;
};

static bool IsInvited(const std::vector<std::string>& arguments) {
    const size_t count = arguments.size();
    // The first argument is the program itself. `./play -data Worlds` holds no invitation, as the
    // last word belongs to -data; `./play -log abc` holds one.
    return count > 1 && !arguments[count - 1].starts_with('-') && arguments[count - 2] != "-data";
}

// Asked when the game is running already; the second start is most often a friend's.
static bool WantsAnotherPlayer(const Engine::Options& options) {
    constexpr SDL_MessageBoxButtonData Buttons[] = {
        {SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, 0, "Cancel"},
        {SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, 1, "Another player"},
    };
    std::string text =
        "Ironholm is running already.\nStart it for another player, with worlds and settings of his own?";
    if (IsInvited(options.arguments))
        text += "\nTo follow the invitation yourself, cancel and close the open game first.";
    const SDL_MessageBoxData question{
        SDL_MESSAGEBOX_INFORMATION, nullptr, options.title.c_str(), text.c_str(), std::size(Buttons), Buttons, nullptr,
    };
    int answer = 0;
    return SDL_ShowMessageBox(&question, &answer) == 0 && answer == 1;
}

constexpr const char* Usage = R"(./play [OPTIONS] [INVITATION]
Starts Ironholm, in the world of the friend who sent the invitation if there is one.
    -data FOLDER   keeps worlds and settings there
    -log           prints everything the game notes
    -headless      runs without window, pictures and sound
    --tool         lists the developers' tools
)";

int main(int count, char** arguments) {
    using Vantor::Cubora::DebugVantor;
    namespace Tools = Vantor::Cubora::ToolCommands;

    Engine::Options options{.assets = SOURCE_ASSETS, .arguments = {arguments, arguments + count}};
    auto asked = [&](const char* name) {
        return std::find(options.arguments.begin(), options.arguments.end(), name) != options.arguments.end();
    };
    if (asked("--help") || asked("-help") || asked("-h")) {
        std::fputs(Usage, stdout);
        return 0;
    }
    // The distance to the end is 0 without -data and 1 when nothing follows it; data[1] exists
    // only above that.
    if (auto data = std::ranges::find(options.arguments, "-data"); options.arguments.end() - data > 1)
        options.data = std::filesystem::absolute(data[1]).string();
    const Tools::Arguments tool = Tools::Asked(options.arguments);
    const bool headless = asked("-headless") || !tool.empty();
    options.sound = !headless;
    options.mode = headless ? Engine::RunMode::Headless : Engine::RunMode::Window;
    if (asked("-log")) DebugVantor::Level = DebugVantor::LogLevel::All;

    Notice notice;
    const auto tellOfSaving = [&] {
        constexpr const char* Reason = "Ironholm is still saving your last game. It will start by itself in a moment.";
        std::fprintf(stderr, "%s\n", Reason);
        if (options.mode == Engine::RunMode::Window) notice.Show(options.title.c_str(), Reason);
    };
    // OfPlayer gets the options as they were at first, since the loop overwrites the data folder
    // with each try.
    const Engine::Options first = options;
    for (int player = 2; !Engine::Folders::Claim(options, tellOfSaving); player++) {
        notice.Hide();
        // The question comes once, for player 2; after a yes the loop goes on to players 3, 4 and
        // so on until a claim succeeds.
        if (player == 2 && (headless || !WantsAnotherPlayer(options))) {
            std::fputs("Ironholm is running already. A second game needs a folder of its own: ./play -data FOLDER\n",
                       stderr);
            return 1;
        }
        options.data = Engine::Folders::OfPlayer(player, first);
    }

    notice.Hide();
    Engine::Start(options);
    if (!tool.empty()) {
        int code = Tools::Run(tool);
        Engine::Stop();
        return code;
    }
    Engine::Graphics::SetIcon(Engine::Assets::Load<Engine::Texture>("UI/Menu/Icon")->Pixels());
    Engine::Scenes::Load(0);
    int code = Engine::Run();
    Engine::Stop();
    return code;
}
