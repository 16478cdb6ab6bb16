/*
 * Passes the calls for a phone's services to the StandIn in charge and brings its answers back in
 * a later frame. The StandIns form a chain: a new one takes over in its constructor and gives back
 * to the one before in its destructor.
 */
#include "engine/platform/Phone.h"

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace Engine::Phone {

static StandIn* current = nullptr;
static StandIn thisPlatform;

StandIn::StandIn() : _before(std::exchange(current, this)) {}

// Restores without looking at who is in charge, so StandIns must end in the reverse order of their
// making.
StandIn::~StandIn() {
    current = _before;
}

void StandIn::View(const std::string& address, const std::string& type) {
    Log::Warning("No application shows " + type + ": " + address);
}

// The value is already known here; just the callback waits for the main thread. An empty callback
// is skipped.
template <class Answer, class Value>
static void AnswerLater(Answer answer, Value value) {
    if (answer) RunOnMain([answer = std::move(answer), value] { answer(value); });
}

bool HasPermission(const std::string& name) {
    return current->HasPermission(name);
}
void RequestPermission(const std::string& name, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), HasPermission(name));
}
void PickFile(const std::string& type, std::function<void(std::optional<std::string>)> answer) {
    AnswerLater(std::move(answer), current->PickFile(type));
}
bool HasGallery() {
    return current->HasGallery();
}
void SaveToGallery(const std::string& name, std::vector<uint8_t> picture, std::function<void(GalleryResult)> answer) {
    AnswerLater(std::move(answer), current->SaveToGallery(name, picture));
}
void View(const std::string& address, const std::string& type) {
    current->View(address, type);
}
void ShowAlert(const std::string& title, const std::string& text, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), current->ShowAlert(title, text));
}
void Share(const std::string&, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), false);
}
std::optional<std::string> LaunchNotification() {
    return std::nullopt;
}

}  // namespace Engine::Phone
