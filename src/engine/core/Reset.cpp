#include "engine/core/Reset.h"
#include "engine/core/Guard.h"
#include <vector>

namespace {
std::vector<void (*)()>& Resets()
{
    static std::vector<void (*)()> resets;
    return resets;
}
}

OnReload::OnReload(void (*reset)()) { Resets().push_back(reset); }

void ResetClassState()
{
    for (auto reset : Resets()) Guarded("reset of class-wide state", reset);
}
