#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What a phone's system offers and this platform doesn't. Every call returns at once, and every callback still comes,
// in a later frame.
namespace Engine::Phone {
bool HasPermission(const std::string& name);
void RequestPermission(const std::string& name, std::function<void(bool granted)> answer);
void PickFile(const std::string& type, std::function<void(std::optional<std::string> path)> answer);
void SaveToGallery(const std::string& name, std::vector<uint8_t> picture, std::function<void(bool saved)> answer);
void ShowAlert(const std::string& title, const std::string& text, std::function<void(bool confirmed)> answer);
void Share(const std::string& text, std::function<void(bool shared)> answer);
// The data text of the notification by which the player opened the application.
std::optional<std::string> LaunchNotification();
}  // namespace Engine::Phone
