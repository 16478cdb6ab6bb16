#pragma once
#include <cstdlib>

// The number in that variable of the environment, or the usual one.
inline int FromEnvironment(const char* name, int usual) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : usual;
}
