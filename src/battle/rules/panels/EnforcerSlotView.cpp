#include "battle/rules/panels/EnforcerSlotView.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/EnforcerSlot.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/text/Fraction.h"

DESCRIBE(EnforcerSlotView)
{
    FIELDS(selectionFrame)
    BUTTONS(OnClick)
    HOLDS(slot, basicFilteredWrestlers, inLootWrestlers)
}

void EnforcerSlotView::Populate(const EnforcerSlot& original, const List<std::string>& groupsInLoot)
{
    slot = New<EnforcerSlot>(original);
    const LKResourceData& owned = PlayerInfoScript::Resources();
    for (const Ptr<WrestlerItem>& wrestler : owned.Wrestlers)
        if (slot->MeetsBasicRequirement(*wrestler)) basicFilteredWrestlers.Add(wrestler);
    for (const std::string& group : groupsInLoot) {
        if (owned.GetWrestlerBySSGroupID(group)) continue;
        const auto wrestler = New<WrestlerItem>(WrestlerItem::GetLowestWrestlerIDOnSSGroup(group), 0);
        if (wrestler->Form && slot->MeetsBasicRequirement(*wrestler)) inLootWrestlers.Add(wrestler);
    }
}

void EnforcerSlotView::Refresh(bool isSelected)
{
    selectionFrame->SetActive(isSelected);
    const Ptr<WrestlerItem>& enforcer = slot->equippedWrestler;
    if (!enforcer) {
        ShowShape("Plus", GemType::None);
        return Show(ZQXLocalization::Get("!!ENFORCER_SLOT_FREE"), "");
    }
    ShowShape(slot->isEnhancedBoostActive() ? "Star" : "Person", enforcer->GetMainGemType());
    const std::string boost = ZQXLocalization::Get(slot->FinalBoostType() == 0 ? "!!ENFORCER_SCORE_BOOST" : "!!ENFORCER_REWARD_BOOST");
    Show(enforcer->Form->Name(), Format(boost, Fraction(slot->FinalBoost() * 100, "0.##")));
}
