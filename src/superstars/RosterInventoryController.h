#pragma once
#include "engine/core/Map.h"
#include "ui/UIScreen.h"

// The player's collection of superstars.
class RosterInventoryController : public UIScreen {
    COMPONENT(RosterInventoryController, UIScreen)
public:
    ENUM_IN_CLASS(TabMode, Regular = 0, LT_Boost, SS_Link, Mentor)
    ENUM_IN_CLASS(
        SortType, Stardom = 0, Class, Era, Talent, Level, Shard, CollectionID, Upgrades, Entourage, Skin, Strap, Name, ClassTier, Count)

    // These stay from one visit to the next.
    static inline TabMode mTabMode = TabMode::Regular;
    static inline TabMode mTabModeInTagMatch = TabMode::Regular;
    static inline SortType mSortType = SortType::Stardom;

    TabMode GetTabMode() const;
    void ShowEverybody(); // no choice of groups and stables
    void UpdateTitleTabBadge();
    void SortRefreshRoster();
    void UpdateEnforcerScroll();
    static Map<std::string, std::string> GetAvailableWrestlerListInLoot(); // ids of loot, by the group that it can bring
    std::string GetTaskTitle() const;                                      // a text key while the player chooses somebody for a task
    bool isInFactionBossLineUpSetUp = false;
};
