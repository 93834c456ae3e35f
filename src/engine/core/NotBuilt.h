#pragma once

bool ReportNotBuilt(const char* function);

// Marks a body that still has to be written; says so once for each place.
#define NOT_BUILT() \
    do { \
        [[maybe_unused]] static const bool said = ReportNotBuilt(__PRETTY_FUNCTION__); \
    } while (false)
