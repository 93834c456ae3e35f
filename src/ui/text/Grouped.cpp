#include "ui/text/Grouped.h"

#include "core/ZQXLocalization.h"

std::string Grouped(int64_t number) { return ZQXLocalization::GetFormattedNumber(number); }
