#include "events/contests/superstars/CSSData_R44.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostData.h"
#include "engine/core/Sort.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "ui/TemplateParts.h"

CSSData_R44::CSSData_R44(std::string_view id) : cssIdentifier(id), mCSSIdentifierData(GetCSSIdentifierData(id)) {}

Ptr<ICSSIdentifierData_R44> CSSData_R44::GetCSSIdentifierData(std::string_view cssID)
{
    if (cssID.empty()) return nullptr;
    if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(cssID, /*allowNull=*/true)) return group;
    return EraAndStableDataManager::Instance().GetData(cssID, /*allowNull=*/true);
}

// ---- Who counts as it

bool CSSData_R44::IsCSS(const WrestlerData& superstar) const
{
    return superstar.Stables().Any([this](const Ptr<EraAndStableData>& stable) { return stable && stable->ID == cssIdentifier; }) ||
           (superstar.SSGroup() && IsCSS(superstar.SSGroup()->ID));
}

bool CSSData_R44::IsCSS(std::string_view groupID) const
{
    if (groupID.empty()) return false;
    return groupID == cssIdentifier || WrestlerLinksDataManager::Instance().GetSSLinkList(groupID).Any(
                                           [this](const Ptr<EraAndStableData>& link) { return link && link->ID == cssIdentifier; });
}

bool CSSData_R44::isCSSIdentifierGroup() const { return SSGroupDataManager::Instance().ContainsKey(cssIdentifier); }

void CSSData_R44::GetCSSOwnedID()
{
    const std::string group = FreeCSSData_R44(cssFreePosterID).FreeCSSGroupID();
    if (group.empty()) return;
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(group)) CSSOwnedID = owned->Form->ID;
}

const std::string& FreeCSSData_R44::FreeCSSGroupID()
{
    if (!mFreeCSSGroupID.empty()) return mFreeCSSGroupID;
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(FreeCSSPosterID);
    const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr;
    if (recruit) mFreeCSSGroupID = recruit->GroupID();
    return mFreeCSSGroupID;
}

// ---- Where it earns more

void CSSData_R44::AddTour(const Ptr<ICSSTour_R44>& tour)
{
    if (cssTours.Contains(tour)) return;
    mostRecentStartTour = std::max(mostRecentStartTour, tour->GetTourStartTimeForCSS());
    cssTours.Add(tour);
}
void CSSData_R44::AddTask(const Ptr<RBEPointMethodEntry>& task)
{
    if (cssTasks.Contains(task)) return;
    if (const Ptr<RBEPointMethodData> row = task->Data())
        mostRecentStartTour = std::max(mostRecentStartTour, row->GetStartTimestampForCSS());
    cssTasks.Add(task);
}
void CSSData_R44::AddBoostAttributeData(const Ptr<BoostData>& boost)
{
    if (!boostedAttributeList.Contains(boost)) boostedAttributeList.Add(boost);
}
void CSSData_R44::SortTours()
{
    if (std::exchange(isSorted, true)) return;
    StableSort(cssTours, [](const Ptr<ICSSTour_R44>& a, const Ptr<ICSSTour_R44>& b) { return a->CompareTo(*b) < 0; });
}

// ---- Its looks

void CSSData_R44::LoadCSSTexture(const Ref<Image>& image) const
{
    if (mCSSIdentifierData) mCSSIdentifierData->GetCSSTexture(image, nullptr);
}
void CSSData_R44::LoadCSSSelectedInfo(const Ref<Text>& name, const Ref<Text>& title) const
{
    if (!mCSSIdentifierData) return;
    Write(name, mCSSIdentifierData->GetCSSName());
    Write(title, mCSSIdentifierData->GetCSSTitle());
}
