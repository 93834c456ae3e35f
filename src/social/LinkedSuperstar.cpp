#include "social/LinkedSuperstar.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

static bool IsOfStable(const WrestlerData& row, const std::string& id)
{
    return row.Stables().Any([&](const Ptr<EraAndStableData>& stable) { return stable && stable->ID == id; });
}

Ptr<WrestlerItem> LinkedSuperstar::Owned(const std::string& id)
{
    if (id.empty()) return nullptr;
    Ptr<WrestlerItem> best;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers) {
        if (!superstar->Form) continue;
        if (superstar->Form->ID == id || superstar->Form->GroupID() == id) return superstar;
        if (IsOfStable(*superstar->Form, id) && (!best || superstar->Talent() > best->Talent())) best = superstar;
    }
    return best;
}

Ptr<WrestlerItem> LinkedSuperstar::Any(const std::string& id)
{
    if (const Ptr<WrestlerItem> owned = Owned(id)) return owned;
    WrestlerDataManager& table = WrestlerDataManager::Instance();
    Ptr<WrestlerData> row = table.GetData(id);
    if (!row && !id.empty()) row = table.Find([&](const WrestlerData& one) { return one.GroupID() == id || IsOfStable(one, id); });
    return row ? New<WrestlerItem>(row, 0) : nullptr;
}
