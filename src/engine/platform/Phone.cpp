#include "engine/platform/Phone.h"

#include "engine/core/Engine.h"

namespace Engine::Phone {

template <class Answer, class Value>
static void AnswerLater(Answer answer, Value value) {
    if (answer) RunOnMain([answer = std::move(answer), value] { answer(value); });
}

bool HasPermission(const std::string&) {
    return true;
}
void RequestPermission(const std::string&, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), true);
}
void PickFile(const std::string&, std::function<void(std::optional<std::string>)> answer) {
    AnswerLater(std::move(answer), std::nullopt);
}
void SaveToGallery(const std::string&, std::vector<uint8_t>, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), false);
}
void ShowAlert(const std::string&, const std::string&, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), false);
}
void Share(const std::string&, std::function<void(bool)> answer) {
    AnswerLater(std::move(answer), false);
}
std::optional<std::string> LaunchNotification() {
    return std::nullopt;
}

}  // namespace Engine::Phone
