#pragma once
#include <string>
#include <typeinfo>

// What the program can tell of itself, for logs. Any thread.
namespace Engine {
// As the source writes it, with its namespaces.
std::string TypeName(const std::type_info& type);
// One line a frame, from the caller outwards; the `skipped` innermost ones are left out.
std::string StackTrace(int skipped = 0);
}  // namespace Engine
