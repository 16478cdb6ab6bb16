#pragma once
#include <cstdint>
#include <string>

namespace Vantor::Cubora {

namespace Helper {

// Players know each other by codes of six letters or more, least significant first. False for what is none.
bool CodePlayerId(const std::string& key, int64_t& id);
std::string DecodePlayerId(int64_t id);
// The digits of these codes; −1 for what is none.
int ToInt(char c);
char ToChar(int n);

}  // namespace Helper

}  // namespace Vantor::Cubora
