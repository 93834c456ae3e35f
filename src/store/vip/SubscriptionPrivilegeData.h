#pragma once
#include "data/DataManager.h"

#include <array>

ENUM(SubsPrivilegeType, pve_access = 0, jqvs_access, fc_access, healthpack_boost_percent, lootbox_bonus_number, clear_ticket_bonus_number,
    vip_point_bonus_percent, laurels_club_access, premium_manager_reward, gold_league_loot_coin, none)

// Something that subscribers get.
class SubscriptionPrivilegeData {
public:
    void Populate(const Record& record);
    std::string GetDescription() const;
    std::array<int, 3> AutoClearTickets() const;

    std::string ID;
    SubsPrivilegeType Type = SubsPrivilegeType::none;
    std::string Value, IconTexture, Name, Description; // the last two are text keys
    bool IsVisible = false;                            // in lists
};
class SubscriptionPrivilegesDataManager : public DataManager<SubscriptionPrivilegeData> {
    TABLE_MANAGER(SubscriptionPrivilegesDataManager)
};
