#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>
#include <vector>

// Writes the source of a registry with one listener for each event of a hosted world.
namespace Vantor::Cubora::RelayCodeGenerator {

std::string GenerateEventListeners();

// The classes of all events, in the order of their numbers.
std::vector<std::string> FindAllDerivedTypes();
// "ChatMessageEvent" becomes "_chatMessageEvent", "chatMessageEvent" and "chatMessage".
std::string GetTypedPrivateValiable(const std::string& type);
std::string GetTypedLocalValiable(const std::string& type);
std::string GetTypedMessageValiable(const std::string& type);

}  // namespace Vantor::Cubora::RelayCodeGenerator
