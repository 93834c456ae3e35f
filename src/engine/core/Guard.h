#pragma once
#include <string_view>

// Logs the exception that is being handled, with the place that it came from.
void ReportException(std::string_view origin);

// Runs a call of the game from the engine. An error ends that call only: it is logged, and false comes back.
template <class F>
bool Guarded(std::string_view origin, F&& call)
{
    try {
        call();
        return true;
    } catch (...) {
        ReportException(origin);
        return false;
    }
}
