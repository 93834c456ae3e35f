#include "ui/text/HeldOfNeeded.h"

#include "core/ZQXLocalization.h"

std::string HeldOfNeeded(int64_t held, int64_t needed)
{
    const char* color = held < needed ? "@short" : "@mint";
    return Format(
        "<color={0}>{1}</color>/{2}", color, ZQXLocalization::GetFormattedNumber(held), ZQXLocalization::GetFormattedNumber(needed));
}
