#pragma once
#include "battle/rules/panels/BattleRuleRow.h"
#include "engine/core/Callback.h"
#include "superstars/Forward.h"

class EnforcerSlot;

// One slot of the enforcer panel. It works on a copy, until the player confirms.
class EnforcerSlotView : public BattleRuleRow {
    COMPONENT(EnforcerSlotView, BattleRuleRow)
public:
    void Populate(const EnforcerSlot& original, const List<std::string>& groupsInLoot);
    void Refresh(bool isSelected);
    void OnClick() { onClick(this); }

    Ptr<EnforcerSlot> slot;
    // Who meets its basic requirement: of the player's, and of those that loot can bring.
    List<Ptr<WrestlerItem>> basicFilteredWrestlers, inLootWrestlers;
    Callback<Ref<EnforcerSlotView>> onClick;
    Ref<SceneObject> selectionFrame;
};
