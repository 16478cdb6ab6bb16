#pragma once
#include <string>

namespace Vantor::Cubora {

// The password that keeps the chat off. Only a salted hash of it is stored.
namespace ChatPassword {

bool IsSet();
void Set(const std::string& password);
void Delete();
// Also against the plain text that early versions stored. Nothing matches while none is set.
bool Matches(const std::string& password);

}  // namespace ChatPassword

}  // namespace Vantor::Cubora
