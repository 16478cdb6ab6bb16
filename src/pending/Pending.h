#pragma once

// Marks an operation whose owner isn't built yet: notes itself once in the log and lets the caller go on.
// `operation` is a literal.
void Pending(const char* operation);
