#pragma once
#include "data/DataManager.h"

ENUM(SubsPrivilegeType, pve_access = 0, jqvs_access, fc_access, healthpack_boost_percent, lootbox_bonus_number, clear_ticket_bonus_number,
    vip_point_bonus_percent, laurels_club_access, premium_manager_reward, gold_league_loot_coin, none)

// Something that subscribers get.
class SubscriptionPrivilegeData {
public:
    std::string ID;
    SubsPrivilegeType Type = SubsPrivilegeType::none;
    std::string Value;
    void Populate(const Record& record);
};
class SubscriptionPrivilegesDataManager : public DataManager<SubscriptionPrivilegeData> {
    TABLE_MANAGER(SubscriptionPrivilegesDataManager)
};
