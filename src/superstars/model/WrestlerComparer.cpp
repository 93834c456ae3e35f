#include "superstars/model/WrestlerComparer.h"

#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

SortEntry::SortEntry(const Value& record)
    : SortType(SortTypeEnum(TFUtils::LoadInt(record, "Sort", 0))), Reversed(TFUtils::LoadBool(record, "Rv", false))
{
}

static int HigherFirst(int a, int b)
{
    if (a == b) return 0;
    return a > b ? -1 : 1;
}

static int CompareBy(SortTypeEnum type, const WrestlerItem& a, const WrestlerItem& b)
{
    switch (type) {
    case SortTypeEnum::Talent: return HigherFirst(a.Talent(), b.Talent());
    case SortTypeEnum::Level: return HigherFirst(a.Level(), b.Level());
    default: NOT_BUILT(); return 0;
    }
}

int WrestlerComparer::Compare(const WrestlerItem& a, const WrestlerItem& b) const
{
    for (const Ptr<SortEntry>& rule : m_rules)
        if (int order = CompareBy(rule->SortType, a, b)) return rule->Reversed ? -order : order;
    return 0;
}

void WrestlerComparer::Sort(List<Ptr<WrestlerItem>>& superstars) const
{
    std::stable_sort(
        superstars.begin(), superstars.end(), [&](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return Compare(*a, *b) < 0; });
}
