#include "store/vip/SubscriptionGroupData.h"

#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Text.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

BATCH_TABLE(75, SubscriptionGroupDataManager, "db_SubsGroup.json", TableFormat::Csv)
COLUMNS(SubscriptionGroupData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    for (const char* column : {"PremiumContentKey1", "PremiumContentKey2", "PremiumContentKey3"})
        PremiumContentKeys.Add(record.Text(column));
    SignUpRewards = ReadPairs(record.Text("SignUpRewards"));
    ScheduledRewardIds = SplitAndTrim(record.Text("ScheduledRewardIDs"), ',');
    PrivilegeIds = SplitAndTrim(record.Text("PrivilegeIDs"), ',');
    COLUMN("IconTextureMain", IconTextureMain)
    COLUMN("IconTexture2nd", IconTexture2nd)
    COLUMN("IconTextureSignUp", IconTextureSignUp)
    COLUMN("CarouselID", CarouselID)
    COLUMN("Background", HomeScreenSideBarBackground)
    COLUMN("RejoinExplanation", RejoinExplainationText)
}

void SubscriptionGroupData::SetPremiumContents(const List<Ref<Text>>& labels) const
{
    for (int i = 0; i < labels.Count(); ++i) {
        const std::string key = i < PremiumContentKeys.Count() ? PremiumContentKeys[size_t(i)] : "";
        Write(labels[size_t(i)], key.empty() ? "" : ZQXLocalization::Get(key));
        labels[size_t(i)]->GetObject().GetParent()->SetActive(!key.empty());
    }
}

template <class Manager>
static auto Rows(const List<std::string>& ids)
{
    List<decltype(Manager::Instance().GetData(""))> rows;
    for (const std::string& id : ids)
        if (auto row = Manager::Instance().GetData(id)) rows.Add(row);
    return rows;
}
List<Ptr<SubscriptionPrivilegeData>> SubscriptionGroupData::PrivilegeDatas() const
{
    return Rows<SubscriptionPrivilegesDataManager>(PrivilegeIds);
}
List<Ptr<SubscriptionScheduledRewardData>> SubscriptionGroupData::ScheduleRewardDatas() const
{
    return Rows<SubscriptionScheduledRewardDataManager>(ScheduledRewardIds);
}

Ptr<SSGroupData> SubscriptionGroupData::JQVSGroupData() const
{
    for (const auto& [id, amount] : SignUpRewards)
        if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id))
            return poster->WrestlerToRecruit() ? poster->WrestlerToRecruit()->SSGroup() : nullptr;
    return nullptr;
}
