#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What a phone's system offers and this platform doesn't. Every call returns at once, and every callback still comes,
// in a later frame.
namespace Engine::Phone {
struct GalleryResult {
    bool saved = false;
    std::string path;   // of a picture that was saved
    std::string error;  // may be empty after a failure too
    int errorCode = 0;
};

// Answers for the phone while it lives; by itself as this platform does. Tests derive from it. Main thread.
class StandIn {
public:
    StandIn();
    virtual ~StandIn();
    StandIn(const StandIn&) = delete;

    virtual bool HasPermission(const std::string& name) { return true; }
    virtual bool HasGallery() { return false; }
    virtual GalleryResult SaveToGallery(const std::string& name, const std::vector<uint8_t>& picture) { return {}; }
    virtual std::optional<std::string> PickFile(const std::string& type) { return std::nullopt; }
    virtual bool ShowAlert(const std::string& title, const std::string& text) { return false; }
    virtual void View(const std::string& address, const std::string& type);

private:
    StandIn* const _before;
};

bool HasPermission(const std::string& name);
void RequestPermission(const std::string& name, std::function<void(bool granted)> answer);
void PickFile(const std::string& type, std::function<void(std::optional<std::string> path)> answer);
bool HasGallery();
void SaveToGallery(const std::string& name, std::vector<uint8_t> picture, std::function<void(GalleryResult)> answer);
// Opens a file in the application that the system has for its type.
void View(const std::string& address, const std::string& type);
void ShowAlert(const std::string& title, const std::string& text, std::function<void(bool confirmed)> answer);
void Share(const std::string& text, std::function<void(bool shared)> answer);  // spare
// The data text of the notification by which the player opened the application.
std::optional<std::string> LaunchNotification();
}  // namespace Engine::Phone
