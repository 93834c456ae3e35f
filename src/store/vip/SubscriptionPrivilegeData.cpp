#include "store/vip/SubscriptionPrivilegeData.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/rows/SSGroupData.h"

TABLE(SubscriptionPrivilegesDataManager, "db_SubsPrivileges.json", TableFormat::Csv)
COLUMNS(SubscriptionPrivilegeData)
{
    COLUMN("ID", ID)
    COLUMN("Type", Type, SubsPrivilegeType::none)
    COLUMN("Value", Value)
    COLUMN("IconTexture", IconTexture)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
    IsVisible = record.Text("IsVisible") == "TRUE";
}

std::string SubscriptionPrivilegeData::GetDescription() const
{
    switch (Type) {
    case SubsPrivilegeType::fc_access:
    case SubsPrivilegeType::healthpack_boost_percent:
    case SubsPrivilegeType::lootbox_bonus_number:
    case SubsPrivilegeType::vip_point_bonus_percent: return ZQXLocalization::Fill(Description, Value);
    case SubsPrivilegeType::jqvs_access:
        if (const Ptr<SSGroupData> superstar = SSGroupDataManager::Instance().GetData(Value))
            return ZQXLocalization::Fill(Description, superstar->Name());
        return ZQXLocalization::Get(Description);
    default: return ZQXLocalization::Get(Description);
    }
}

std::array<int, 3> SubscriptionPrivilegeData::AutoClearTickets() const
{
    std::array<int, 3> tickets{};
    const List<std::string> parts = Split(Value, ',');
    for (size_t i = 0; i < std::min(parts.size(), tickets.size()); ++i) TryParseNumber(parts[i], tickets[i]);
    return tickets;
}
