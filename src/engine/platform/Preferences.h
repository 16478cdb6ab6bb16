#pragma once
#include <string>

// The key-value store of settings. Any thread; saved aside and moved into place.
namespace Engine::Preferences {
bool Has(const std::string& key);
int GetInt(const std::string& key, int fallback = 0);
float GetFloat(const std::string& key, float fallback = 0);
std::string GetText(const std::string& key, const std::string& fallback = "");
void SetInt(const std::string& key, int value);
void SetFloat(const std::string& key, float value);
void SetText(const std::string& key, const std::string& value);
void Delete(const std::string& key);
void DeleteAll();  // spare
void Save();
// Keys whose values lie in a store that only the user can read; plain values move there.
void Protect(const std::string& key);
}  // namespace Engine::Preferences
