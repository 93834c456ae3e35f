// RosterInventoryController: superstars for a mission of the faction.
#include "superstars/roster/RosterInventoryController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/expeditions/FactionMissionBonusObjectiveScript.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Superstars = RosterInventoryController::Superstars;
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
using Warning = LKPlayerData::DisableWarningType;

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }
static bool IsTaught() { return !LKResourceData::IsBlockComplete(RosterInventoryController::kMissionTutorial); }
static Ptr<FactionPROfficeData> Office()
{
    return FactionManager::HasInstance() ? FactionManager::Instance()->PlayerFaction->PlayerFactionPROffice : nullptr;
}

int RosterInventoryController::TalentOf(const Superstars& team)
{
    int sum = 0;
    for (const Ptr<WrestlerItem>& wrestler : team) sum += wrestler->Talent();
    return sum;
}

// The server knows those who go by their own rung.
std::string RosterInventoryController::GetWrestlerIDToJoinMission(const WrestlerItem& wrestler)
{
    return wrestler.GetWrestlerIDWithSSGroupTierRarity(wrestler.Form->Rarity(), wrestler.Form->Tier());
}
static List<std::string> IdsOf(const Superstars& team)
{
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& wrestler : team) ids.Add(RosterInventoryController::GetWrestlerIDToJoinMission(*wrestler));
    return ids;
}

int RosterInventoryController::missionSlotAmout() const
{
    const Ptr<FactionTiersData> tier = FactionManager::HasInstance() ? FactionManager::Instance()->factionTierData() : nullptr;
    return tier ? tier->SSPerMission : 0;
}

// The faction level from which more of them may go; -1 when there is none.
int RosterInventoryController::GetNextFactionLevelToGetNewSlot() const
{
    int lowest = -1;
    for (const Ptr<FactionTiersData>& tier : FactionTiersDataManager::Instance().GetDatabase())
        if (tier->SSPerMission > missionSlotAmout() && (lowest < 0 || tier->LevelUnlock < lowest)) lowest = tier->LevelUnlock;
    return lowest;
}

// ---- Opening

void RosterInventoryController::RefreshFactionMission()
{
    if (!mMissionReponseData) return;
    FactionMissionResponseData& mission = *mMissionReponseData;
    MakePortraitMaterials();
    Owned().SortWrestlerInventory();
    mWrestlerList = Owned().Wrestlers;
    mWrestlersOnAMission.clear();
    if (const Ptr<FactionPROfficeData> office = Office())
        for (const Ptr<FactionMissionResponseData>& other : office->ListFactionMissionData)
            if (other->slot != mission.slot) mWrestlersOnAMission.AddAll(other->ListSS);
    mMissionData = FactionMissionsData::Find(mMissionId);
    mWrestlerSelected = mission.ListSS;

    mSelectedWrestlerList.clear();
    mOnAMissionWrestlerList.clear();
    mAvailableWrestlerList.clear();
    for (const Ptr<WrestlerItem>& wrestler : mWrestlerList) {
        const std::string id = GetWrestlerIDToJoinMission(*wrestler);
        if (mWrestlerSelected.Contains(id)) mSelectedWrestlerList.Add(wrestler);
        else (mWrestlersOnAMission.Contains(id) ? mOnAMissionWrestlerList : mAvailableWrestlerList).Add(wrestler);
    }
    for (size_t i = 0; i < bonusObjectives.size(); ++i) {
        const bool isThere = i < mission.ListBO.size();
        Switch(bonusObjectives[i], isThere);
        if (isThere) bonusObjectives[i]->Init(mission.ListBO[i], mWrestlerSelected, mMissionReponseData);
    }
    if (IsTaught() && mSortType == SortType::Shard) mSortType = SortType::Talent;

    ForgetMission();
    mission.OnMissionComplete += Bind(this, &ThisClass::OnMissionComplete);
    mission.OnChangeMission += Bind(this, &ThisClass::OnMissionComplete);
    UpdateFactionMission();
}

void RosterInventoryController::ForgetMission()
{
    if (!mMissionReponseData) return;
    mMissionReponseData->OnMissionComplete -= Bind(this, &ThisClass::OnMissionComplete);
    mMissionReponseData->OnChangeMission -= Bind(this, &ThisClass::OnMissionComplete);
}

void RosterInventoryController::OnMissionComplete()
{
    FactionPROfficeData::ShowMissionCompletePopup();
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
}

// ---- The list: who comes along, who could, and who is away

void RosterInventoryController::UpdateFactionMission()
{
    const WrestlerComparer comparer = BuildSimpleComparer();
    mItemList.clear();
    const auto add = [&](std::string_view title, RosterSectionType section, Superstars& list, const Superstars& shown) {
        AddSectionTile(Localized(title), list.Count(), section);
        AddRowTile(shown, Bind(this, &ThisClass::PopulateFactionWrestlerTile));
    };
    for (Superstars* list : {&mSelectedWrestlerList, &mAvailableWrestlerList, &mOnAMissionWrestlerList}) comparer.Sort(*list);
    if (IsTaught()) PutTutorialSuperstarsFirst();
    add("!!PROFFICE_MISSION_SECTION_SELECTED", RosterSectionType::Selected, mSelectedWrestlerList, mSelectedWrestlerList);
    if (mSelectedWrestlerList.empty()) AddEmptyRow();
    add("!!PROFFICE_MISSION_SECTION_AVAILABLE", RosterSectionType::Available, mAvailableWrestlerList,
        FilterListByGender(mAvailableWrestlerList, mSelectGender));
    add("!!PROFFICE_MISSION_SECTION_ONAMISSION", RosterSectionType::RequirementNotMet, mOnAMissionWrestlerList,
        FilterListByGender(mOnAMissionWrestlerList, mSelectGender));

    UpdateFactionMissionButton();
    Write(totalTalentText, EngineUtils::FormatTruncateLargeNum(TalentOf(mSelectedWrestlerList)));
    for (const Ref<FactionMissionBonusObjectiveScript>& objective : bonusObjectives)
        if (objective) objective->OnChangeListSS(IdsOf(mSelectedWrestlerList), /*isFirstFill=*/false);
    ShowItems();
    SetActiveScroll(
        !IsTaught() || !TutorialController::HasInstance() || TutorialController::Instance()->LastEnteredBlock != kMissionTutorial);
}

// The first mission is explained with one of these two.
void RosterInventoryController::PutTutorialSuperstarsFirst()
{
    for (std::string_view group : {"SS_132", "SS_256"}) {
        const auto end = std::stable_partition(mAvailableWrestlerList.begin(), mAvailableWrestlerList.end(),
            [&](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->GroupID() == group; });
        if (end != mAvailableWrestlerList.begin()) return;
    }
}

void RosterInventoryController::PopulateFactionWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (!PopulateWrestlerTile(tile, wrestler, WrestlerTileMode::RosterInventory)) return;
    tile->OnClickCallback = GetOnClickCallBack();
    tile->SetRemoveable(mSelectedWrestlerList.Contains(wrestler) && !mMissionReponseData->IsFrozen());
}

// ---- Buttons

void RosterInventoryController::SetRemoveAllButton(const Ref<SceneObject>& section)
{
    if (!removeAllButton || mMode != MenuMode::FactionMission) return;
    removeAllButton->GetObject().SetParent(section, Keep::Local);
    removeAllButton->GetObject().GetRectTransform().SetAnchoredPosition({0, -13}); // its anchors keep it between two tiles
    Switch(removeAllButton, true);
}

void RosterInventoryController::DisableRemoveAllButton() { Switch(removeAllButton, false); }

void RosterInventoryController::UpdateFactionMissionButton()
{
    const FactionMissionResponseData& mission = *mMissionReponseData;
    const bool isFrozen = mission.IsFrozen(), hasSome = !mSelectedWrestlerList.empty();
    const List<std::string> ids = IdsOf(mSelectedWrestlerList);
    const bool isChanged =
        ids.size() != mission.ListSS.size() || ids.Any([&](const std::string& id) { return !mission.ListSS.Contains(id); });
    const auto allow = [&](const Ref<Button>& button, bool on) {
        if (button) button->SetInteractable(on && !isFrozen);
    };
    allow(joinButton, hasSome);
    allow(removeAllButton, hasSome);
    allow(updateButton, isChanged);
    Switch(joinButton, mission.ListSS.empty());
    Switch(updateButton, !mission.ListSS.empty());
}

// ---- Choosing

static bool HasRoom(const RosterInventoryController& roster)
{
    return roster.mSelectedWrestlerList.Count() < roster.missionSlotAmout() ||
           (roster.mMissionData && roster.mMissionData->MissionType == FactionMissionsData::MissionTypeType::LTEvent);
}

void RosterInventoryController::OnFactionMissionWrestlerSelected(Tile tile)
{
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (!wrestler || mMissionReponseData->IsFrozen()) return;
    if (mSelectedWrestlerList.Remove(wrestler)) {
        mAvailableWrestlerList.Add(wrestler);
        PlaySound(removeWrestlerSound);
        return UpdateFactionMission();
    }
    if (!mAvailableWrestlerList.Contains(wrestler) || !SubscriptionVerification(wrestler->Form)) return;

    if (!HasRoom(*this)) {
        const int level = GetNextFactionLevelToGetNewSlot();
        return ToastController::ShowInformationalToast(level < 0 ? Localized("!!FACTION_MISSION_SLOT_LIMIT_REACHED")
                                                                 : ZQXLocalization::Fill("!!PROFFICE_MISSION_SS_FULL_SLOT_TOOLTIP", level));
    }
    PlaySound(selectWrestlerSound);
    PlaySelection(tile, [wrestler](RosterInventoryController& self) {
        if (!HasRoom(self) || !self.mAvailableWrestlerList.Remove(wrestler)) return; // a second tap during the tween
        wrestler->isJustSelected = true;
        self.mSelectedWrestlerList.Add(wrestler);
        self.UpdateFactionMission();
    });
}

void RosterInventoryController::OnClickRemoveAll()
{
    if (mMissionReponseData->IsFrozen()) return;
    mAvailableWrestlerList.AddAll(std::exchange(mSelectedWrestlerList, {}));
    UpdateFactionMission();
}

// The second objective chooses; talent fills the other places, as far as the first objective gains by it.
void RosterInventoryController::OnClickAutoFill()
{
    Superstars pool = std::exchange(mSelectedWrestlerList, {});
    pool.AddAll(std::exchange(mAvailableWrestlerList, {}));
    if (pool.empty()) return;

    const auto objective = [&](size_t index) -> Ptr<BonusObjectiveTiers> {
        const List<int>& ids = mMissionReponseData->ListBO;
        return index < ids.size() ? FactionMissionBonusObjectiveManager::Instance()->GetBo(ids[index]) : nullptr;
    };
    const Ptr<BonusObjectiveTiers> first = objective(0), second = objective(1);
    Superstars selection = second ? second->GetAutorFillWrestlers(pool) : Superstars();
    const int chosen = selection.Count();
    pool.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return selection.Contains(wrestler); });
    StableSort(pool, [](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return a->Talent() > b->Talent(); });
    for (int free = missionSlotAmout() - chosen; free > 0 && !pool.empty(); --free) {
        selection.Add(pool.front());
        pool.RemoveAt(0);
    }

    // Nobody goes who needs a subscription that the player lacks.
    const auto needed = std::stable_partition(selection.begin(), selection.end(),
        [](const Ptr<WrestlerItem>& wrestler) { return !wrestler->Form->isJQVS() || wrestler->Form->CanBeAccessedByPlayer(); });
    pool.insert(pool.end(), needed, selection.end());
    selection.erase(needed, selection.end());

    const int tier = first ? first->GetTier(selection)->tier : 0;
    while (first && selection.Count() > chosen) {
        Superstars fewer = selection;
        fewer.pop_back();
        if (first->GetTier(fewer)->tier < tier) break;
        pool.Add(selection.back());
        selection = fewer;
    }
    mSelectedWrestlerList = selection;
    mAvailableWrestlerList = pool;
    UpdateFactionMission();
}

// ---- Telling the server

void RosterInventoryController::OnClickJoinUpdate()
{
    if (mMissionReponseData->IsFrozen() || !mSelectActive) return;
    const bool isLeaving = mSelectedWrestlerList.empty();
    const Warning warning = isLeaving ? Warning::LeaveMission : Warning::JoinMission;
    if (PlayerInfoScript::Player().DisableWarnings[size_t(warning)] || (!isLeaving && IsTaught())) return OnFactionMissionJoin();
    const std::string_view title =
        isLeaving ? "!!PROFFICE_MISSION_LEAVE_MISSION_WARNING_TITLE" : "!!PROFFICE_MISSION_JOIN_MISSION_WARNING_TITLE";
    const std::string_view body =
        isLeaving ? "!!PROFFICE_MISSION_LEAVE_MISSION_WARNING_BODY" : "!!PROFFICE_MISSION_JOIN_MISSION_WARNING_BODY";
    SimplePopupController::Instance()->ShowFactionMissionConfirm(Localized(title), Localized(body),
        Bind(this, &ThisClass::OnFactionMissionJoin),
        Bind(this, isLeaving ? &ThisClass::ShowLeaveMissionAgainCallback : &ThisClass::ShowJoinConfirmAgainCallback));
}

void RosterInventoryController::ShowJoinConfirmAgainCallback(bool isSilenced)
{
    PlayerInfoScript::Player().DisableWarnings[size_t(Warning::JoinMission)] = isSilenced;
}
void RosterInventoryController::ShowLeaveMissionAgainCallback(bool isSilenced)
{
    PlayerInfoScript::Player().DisableWarnings[size_t(Warning::LeaveMission)] = isSilenced;
}

void RosterInventoryController::OnFactionMissionJoin()
{
    if (IsTaught()) {
        if (const Ptr<FactionPROfficeData> office = Office())
            office->ListFactionMissionData[0]->SetTutorialMissionJoined(mSelectedWrestlerList);
        return OnBack();
    }
    const Ptr<TFServerOp> request = Multiplayer::JoinFactionMission(
        mMissionReponseData->slot - 1, IdsOf(mSelectedWrestlerList), Bind(this, &ThisClass::JoinOrLeaveFactionMissionCallback));
    Multiplayer::ExecuteWithBlocking(request);
}

// After a refusal, or without an answer, the selection stays and can be sent again.
void RosterInventoryController::JoinOrLeaveFactionMissionCallback(bool succeeded, const Value&)
{
    if (!succeeded || !mMissionReponseData) return;
    PlaySound(joinCompleteSound);
    mMissionReponseData->ChangeListSS(IdsOf(mSelectedWrestlerList));
    OnBack();
}
