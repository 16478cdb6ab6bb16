/*
 * Logs each operation name to stderr the first time it is seen, from any thread.
 */
#include "pending/Pending.h"

#include <cstdio>

void Pending(const char* operation) {
    static std::mutex mutex;
    static std::unordered_set<std::string_view> noted;
    std::lock_guard lock(mutex);
    // The set compares text, not addresses, so overloads passing the same name print one line
    // between them. It keeps a view, not a copy, so the name must live as long as the set.
    if (noted.insert(operation).second) std::fprintf(stderr, "pending: %s\n", operation);
}
