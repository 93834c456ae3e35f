#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "ui/stack/UIScreen.h"

class RectTransform;
enum class SortTypeEnum : int;

// The player's collection of superstars.
class RosterInventoryController : public UIScreen {
    COMPONENT(RosterInventoryController, UIScreen)
public:
    ENUM_IN_CLASS(TabType, Superstar = 0, Titles, MomentPoster)
    ENUM_IN_CLASS(TabMode, Regular = 0, LT_Boost, SS_Link, Mentor)
    ENUM_IN_CLASS(
        SortType, Stardom = 0, Class, Era, Talent, Level, Shard, CollectionID, Upgrades, Entourage, Skin, Strap, Name, ClassTier, Count)

    ENUM_IN_CLASS(MenuMode, Inventory = 0, WrestlerSelect, PVP_DefenseSelect, PVP_OffenseSelect, FightCard, FactionFeud, FactionMission,
        Invasion_DefenseSelect, EnforcerSelect, Scout_MissionSelect)

    // These stay from one visit to the next.
    static inline TabMode mTabMode = TabMode::Regular;
    static inline TabMode mTabModeInTagMatch = TabMode::Regular;
    static inline SortType mSortType = SortType::Stardom;

    TabMode GetTabMode() const;
    void FlagForFullRefresh();
    void UpdateTitleTabBadge();
    void SortRefreshRoster();
    void UpdateEnforcerScroll();
    static Map<std::string, std::string> GetAvailableWrestlerListInLoot(); // ids of loot, by the group that it can bring
    bool isInFactionBossLineUpSetUp = false;

    // For its tiles
    SortTypeEnum GetPrimarySort() const;
    bool IsWrestlerViewed(std::string_view wrestlerID) const;
    void AddWrestlerAsViewed(std::string_view wrestlerID);
    Ref<RectTransform> GetScrollerRectTransform() const;
    List<std::string> mRequiredSSGroupIDs, mSSStableRequirements; // only these are listed; empty: everybody
    MenuMode mMode = MenuMode::Inventory;
    Event<> onSSTabFocus;
    Map<std::string, std::string> WrestlerToLootDict; // by group: the loot box that holds it
};
