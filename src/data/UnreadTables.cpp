#include "data/FlatTable.h"
#include "data/ProtoTable.h"
#include "data/tables/RBELeaderboardsProtobuf.pb.h"
#include "data/tables/RBEMilestonesProtobuf.pb.h"
#include "data/tables/RBEPointMethodsProtobuf.pb.h"
#include "engine/core/NotBuilt.h"

// Tables of the start-up batch whose rows no feature reads yet. They are unpacked and checked in their place like all others,
// so a download that lacks one fails. A manager that names the place takes it over; its line here can go then.

namespace {

using Check = void (*)(const std::string& bytes);

template <class Root>
void CheckFlat(const std::string& bytes)
{
    FlatRoot<Root>(bytes);
}

template <class Message>
void CheckProto(const std::string& bytes)
{
    ReadProto<Message>(bytes);
}

class UnreadTable : public DataTable {
public:
    UnreadTable(const char* name, const char* file, TableFormat format, Check check = nullptr) : m_check(check)
    {
        TableEntry::Name(*this, name, file, format);
    }
    int GetDataCount() const override { return 0; }

private:
    void Clear() override {}
    void ReadBytes(std::shared_ptr<const std::string> bytes) override { m_check(*bytes); }
    void PostLoad() override { NOT_BUILT(); }

    Check m_check;
};

}

#define UNREAD_TABLE(place, Manager, file, format, ...) \
    static DataTable& unread##Manager() \
    { \
        static UnreadTable table(#Manager, file, TableFormat::format __VA_OPT__(, ) __VA_ARGS__); \
        return table; \
    } \
    static const TableEntry entry##Manager(#Manager, &unread##Manager, place, TableEntry::Kind::StandIn);

UNREAD_TABLE(13, DailyMissionDataManager, "db_LeagueDailyMissions.json", NewJson)
UNREAD_TABLE(42, GameAchievementDataDataManager, "db_Achievements.json", OldJson)
UNREAD_TABLE(47, ChatChannelDataManager, "db_ChatChannels.json", OldJson)
UNREAD_TABLE(51, FactionPermissionsDataManager, "db_FactionPermission.json", OldJson)
UNREAD_TABLE(55, RBEPointMethodDataManager, "db_RBEPointMethods.data", Protobuf, CheckProto<RBEPointMethodsProto>)
UNREAD_TABLE(56, RBEPointMethodGroupDataManager, "db_RBEPointMethodGroupEvent.json", NewJson)
UNREAD_TABLE(57, RBEPointMethodGroupDataBonusManager, "db_RBEPointMethodGroupBonus.json", NewJson)
UNREAD_TABLE(58, RBEMilestoneDataManager, "db_RBEMilestones.data", Protobuf, CheckProto<RBEMilestonesProto>)
UNREAD_TABLE(59, RBELeaderboardDataManager, "db_RBELeaderboards.data", Protobuf, CheckProto<RBELeaderboardsProto>)
UNREAD_TABLE(60, RBESegmentDataManager, "db_RBESegments.json", NewJson)
UNREAD_TABLE(61, FactionTiersDataManager, "db_FactionTiers.json", NewJson)
UNREAD_TABLE(72, MonthlyCalendarAlternativeDataManager, "db_MonthlyCalendarAlternative.json", Csv)
UNREAD_TABLE(73, MonthlyCalendarDataManager, "db_MonthlyCalendar.json", Csv)
UNREAD_TABLE(74, MonthlyCalendarBonusDataManager, "db_MonthlyCalendarBonus.json", Csv)
UNREAD_TABLE(79, VersusTourneyDataManager_R36, "db_VersusTourney.json", Csv)
UNREAD_TABLE(80, VersusLeagueDataManager_R36, "db_VersusLeagueConfiguration.json", Csv)
