#include "ui/text/HeldOfNeeded.h"

#include "core/EngineUtils.h"
#include "engine/core/Format.h"
#include "ui/text/Grouped.h"

std::string HeldAmount(int64_t held)
{
    constexpr int64_t kTooLong = 10'000'000;
    return held < kTooLong ? Grouped(held) : EngineUtils::FormatTruncateLargeNum(double(held));
}

std::string HeldOfNeeded(int64_t held, int64_t needed)
{
    const char* color = held < needed ? "@short" : "@mint";
    return Format("<color={0}>{1}</color>/{2}", color, HeldAmount(held), Grouped(needed));
}
