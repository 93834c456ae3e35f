#include "superstars/hub/RewardRedirectList.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "superstars/hub/TrainersTokenTileController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ShardConversionPopupController.h"
#include "superstars/shards/ShardsSeekingController_R56.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

#include <algorithm>

using Tile = TrainersTokenTileController;

DESCRIBE(RewardRedirectList)
{
    FIELDS(linkRoot)
    OPTIONAL_FIELDS(scroller, prefabTile)
}

static constexpr int kRowsInSight = 3;

int RewardRedirectList::Populate(const std::string& itemID, float configureWidth, const Ptr<WrestlerItem>& mCurrentWrestler,
    bool forceCheckPoster, bool ignoreDelChild, bool sendAnalytics)
{
    if (m_itemID == itemID && GetChildCount() > 0) return GetChildCount();
    m_itemID = itemID;
    if (!ignoreDelChild) CleanTiles();
    m_rowWidth = configureWidth;
    m_sendsReports = sendAnalytics;
    if (mCurrentWrestler && !forceCheckPoster) {
        PopulateRedirectToGachaScreen(mCurrentWrestler);
    } else AddSources(RewardSources(itemID, mCurrentWrestler ? mCurrentWrestler->Form->SSGroup() : nullptr));
    const int rows = GetChildCount();
    if (scroller) scroller->SetComponentEnabled(rows > kRowsInSight);
    return rows;
}

void RewardRedirectList::CleanTiles()
{
    for (const Ref<Tile>& tile : GetObject().GetComponentsBelow<Tile>()) DestroySoon(tile->GetObject());
}

int RewardRedirectList::GetChildCount() const
{
    const auto& rows = linkRoot->ChildrenInPlace();
    return int(std::count_if(rows.begin(), rows.end(), [](const SceneObject* row) { return !row->IsMarked(); }));
}

void RewardRedirectList::UpdateScrollerEnableStatus()
{
    if (!scroller) return;
    float height = 0;
    for (const Ref<SceneObject>& row : linkRoot->Children()) height += row->GetRectTransform().GetSize().y;
    scroller->SetComponentEnabled(linkRoot->GetParent()->GetRectTransform().GetSize().y < height);
}

// ---- Rows

void RewardRedirectList::AddRow(const Callback<Tile&>& fill)
{
    const Ref<SceneObject> row = Instantiate(prefabTile, linkRoot);
    const Ref<Tile> tile = row->GetComponent<Tile>();
    if (!tile) return;
    fill(*tile);
    tile->sendAnalytics = m_sendsReports;
    if (m_rowWidth != -1) tile->ConfigureMinWidth(m_rowWidth);
}

void RewardRedirectList::AddSources(RewardSources sources)
{
    const Ref<BottomMenuController> menu = BottomMenuController::Instance();
    const auto isOpen = [&](MenuType place) { return menu && menu->IsMenuUnlocked(place); };
    for (const auto& match : sources.OnTheRoad()) AddRow([&](Tile& row) { row.PopulateTheRoadQuest(match); });
    if (isOpen(MenuType::FightCard))
        for (const auto& match : sources.InFightCards()) AddRow([&](Tile& row) { row.PopulateFightCard(match); });
    if (isOpen(MenuType::PVECircuitSelect_Missions))
        for (const auto& match : sources.InTours()) AddRow([&](Tile& row) { row.PopulateLTToursQuest(match); });
    if (const auto contest = sources.LowestMilestone()) AddRow([&](Tile& row) { row.PopulateRBE_Milestone(*contest); });
    if (const auto contest = sources.LowestRanks()) AddRow([&](Tile& row) { row.PopulateRBE_Leaderboard(*contest); });
    if (GetChildCount() > 0 || !isOpen(MenuType::LeagueHub)) return;
    if (const auto step = sources.OnTheTrack()) AddRow([&](Tile& row) { row.PopulateTrack(*step); }); // where nothing else has it
}

// ---- Loot

void RewardRedirectList::PopulateRedirectToGachaScreen(const Ptr<WrestlerItem>& superstar)
{
    m_loot.clear();
    const Ref<BottomMenuController> menu = BottomMenuController::Instance();
    if (!menu || !menu->IsMenuUnlocked(MenuType::Gacha)) return;
    for (const auto& [id, reward] : RosterInventoryController::GetAvailableWrestlerListInLoot_R56(superstar)) {
        const Ptr<GachaEventData> gacha = GachaEventDataManager::Instance().GetData(id);
        if (!gacha) continue;
        if (GachaManager::Exist(id)) {
            AddRow([&](Tile& row) { row.PopulateGacha_R56(gacha); });
        } else m_loot.Add(gacha);
    }
    if (!m_loot.empty()) GachaManager::GetGachaDetails(Bind(this, &RewardRedirectList::OnGetGachaDetails));
}

void RewardRedirectList::OnGetGachaDetails(bool ok, const Value&)
{
    for (const Ptr<GachaEventData>& gacha : std::exchange(m_loot, {}))
        if (ok && GachaManager::Exist(gacha->ID)) AddRow([&](Tile& row) { row.PopulateGacha_R56(gacha); });
    if (rowsCameLate) return rowsCameLate();
    if (!shardsSeekingPopup)
        if (const auto popup = As<ShardConversionPopupController>(UIManager::Instance()->TopScreen()))
            shardsSeekingPopup = popup->shardsSeekingTab;
    if (shardsSeekingPopup) shardsSeekingPopup->RefreshMiscSection(GetChildCount());
}
