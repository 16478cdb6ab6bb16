/*
 * Collects what the engine wants to know about a Linux computer and answers questions about it
 * from memory. Read, which is registered as a system, fills one shared Facts object from the
 * kernel, the environment and the options; the getters then hand out its fields, the texts as
 * references into it. Screen size and clipboard are the parts that change later, and the
 * clipboard's own copy has a mutex. Dpi, the clipboard with a window and the browser ask SDL or
 * the desktop at the time of the call.
 */
#include "engine/platform/Device.h"

#include <SDL2/SDL.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "engine/core/Engine.h"

namespace Engine::Device {

namespace {

struct Facts {
    std::string model, system, processor, language;
    int processors = 1, megabytes = 0;
    int width = 0, height = 0;
    std::vector<std::string> commandLine;
    std::string clipboard;  // without a window
    std::mutex clipboardMutex;
};
Facts facts;

// Finds the first line that begins with the key and has something after its colon: "model name :
// Abc 5" gives "Abc 5". Empty when the file or such a line is missing.
std::string ValueOf(const char* file, const std::string& key) {
    std::ifstream stream(file);
    for (std::string line; std::getline(stream, line);) {
        if (!line.starts_with(key)) continue;
        size_t colon = line.find(':');
        // A missing colon must be caught here, because npos + 1 wraps to 0 and the search would
        // return the key itself.
        size_t start = colon == std::string::npos ? colon : line.find_first_not_of(" \t", colon + 1);
        if (start != std::string::npos) return line.substr(start);
    }
    return {};
}

std::string FirstLine(const char* file) {
    std::ifstream stream(file);
    std::string line;
    std::getline(stream, line);
    return line;
}

// "de_DE.UTF-8" is "de"; the Chinese scripts keep their region.
std::string SystemLanguage() {
    // The first variable that isn't empty decides, even if a later one would name a language. "C"
    // and "POSIX" don't have two letters before the separator, so they end the search with "en".
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string text = value;
        std::string language = text.substr(0, text.find_first_of("_.@"));
        if (language.size() != 2) break;
        if (language == "zh") return text.find("TW") != text.npos || text.find("HK") != text.npos ? "zh-tw" : "zh-cn";
        return language;
    }
    return "en";
}

void Read(const Options& options) {
    utsname names{};
    uname(&names);
    facts.system = std::string(names.sysname) + " " + names.release;
    facts.model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (facts.model.empty()) facts.model = names.machine;
    facts.processor = ValueOf("/proc/cpuinfo", "model name");
    if (facts.processor.empty()) facts.processor = names.machine;
    // The library may answer 0 when it doesn't know the number.
    facts.processors = static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    // Both factors are divided first to keep the product small: 4194304 pages of 4096 bytes are
    // 4096 * 4 = 16384 megabytes.
    facts.megabytes = static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * (sysconf(_SC_PAGESIZE) / 1024));
    facts.language = SystemLanguage();
    facts.width = options.width;
    facts.height = options.height;
    facts.commandLine = options.arguments;
}
[[maybe_unused]] const bool DeviceRegistered = RegisterSystem({Phase::Events, -300, Read});

}  // namespace

int ScreenWidth() {
    return facts.width;
}
int ScreenHeight() {
    return facts.height;
}
void SetScreenSize(int width, int height) {
    facts.width = width;
    facts.height = height;
}

float Dpi() {
    float dpi = 0;
    // SDL can ask a display only while its video part runs.
    bool known = SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0;
    return known ? dpi : 160;
}

const std::string& Model() {
    return facts.model;
}
const std::string& System() {
    return facts.system;
}
const std::string& Processor() {
    return facts.processor;
}
int ProcessorCount() {
    return facts.processors;
}
int SystemMegabytes() {
    return facts.megabytes;
}
// An estimate, not a measurement: half of the main memory.
int GraphicsMegabytes() {
    return facts.megabytes / 2;
}
const std::string& Language() {
    return facts.language;
}
std::string ApplicationId() {
    return "com.vantor.ironholm";
}
const std::vector<std::string>& CommandLine() {
    return facts.commandLine;
}
int AndroidVersion() {
    return 0;
}

std::string Clipboard() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) {
        std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }
    std::lock_guard lock(facts.clipboardMutex);
    return facts.clipboard;
}

void SetClipboard(const std::string& text) {
    // The own copy is kept beside SDL's, so that Clipboard still has the text when video isn't
    // running.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
    std::lock_guard lock(facts.clipboardMutex);
    facts.clipboard = text;
}

bool OpenInBrowser(const std::string& address) {
    if (!address.starts_with("http://") && !address.starts_with("https://")) return false;
    if (Mode() != RunMode::Window) return false;
    // Without a shell, and as a grandchild that nobody has to wait for.
    pid_t child = fork();
    if (child == 0) {
        if (fork() == 0) {
            execlp("xdg-open", "xdg-open", address.c_str(), nullptr);
            // Reached when xdg-open can't be started. Unlike exit, _exit leaves alone the exit
            // handlers and unwritten buffers copied from the game.
            _exit(127);
        }
        _exit(0);
    }
    // The first child ends at once, so this wait is short and leaves no zombie. True means that
    // the first fork worked, not that a browser opened.
    if (child > 0) waitpid(child, nullptr, 0);
    return child > 0;
}

}  // namespace Engine::Device
