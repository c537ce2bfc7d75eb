/*
 * Prints the message, then aborts: no destructor or exit handler runs.
 */
#include "Core/Fatal.h"

#include <cstdio>
#include <cstdlib>

void Platform::fatal(const QString& message)
{
    std::fprintf(stderr, "%s\n", qUtf8Printable(message));
    std::abort();
}
