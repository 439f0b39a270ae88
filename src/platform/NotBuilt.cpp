/*
 * Writes one line with the given name to the standard error stream.
 */
#include "platform/NotBuilt.h"

#include <cstdio>

void notBuilt(const char *name)
{
    std::fprintf(stderr, "not built yet: %s\n", name);
}
