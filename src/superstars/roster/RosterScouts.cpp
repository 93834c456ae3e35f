// RosterInventoryController: who scouts the faction boss.
#include "superstars/roster/RosterInventoryController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/home/FactionHomeController_r47.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

#include <unordered_set>

using Superstars = RosterInventoryController::Superstars;

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }
static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

// Takes the screen from a mission to a finished list: the bar first, then the pick, the candidates
// and the rows. Without a mission nothing is touched.
void RosterInventoryController::InitialScoutMissionRoster(const Ptr<ScoutMissionInfo>& mission)
{
    if (!mission) return;
    if (scoutMissionProgressbarScript_R53) scoutMissionProgressbarScript_R53->Populate(mission, ScoutMission_ScreenType::ROSTER);
    // Until the player changes something, the mission's own scout is the pick. Afterwards the
    // pending choice wins over the mission, and since the bar has just been filled from the
    // mission, it has to be given that choice again, or emptied if the scout was removed.
    if (!isScoutMissionSSChanged) assignedWrestler = temporaryAssignedWrestler = mission->assignedWrestler;
    else if (temporaryAssignedWrestler) ShowScout(temporaryAssignedWrestler);
    else if (scoutMissionProgressbarScript_R53) scoutMissionProgressbarScript_R53->RemoveSuperstar();
    MakePortraitMaterials();
    // Has to come before the scroll update, which reads the three lists filled here.
    FilterScoutMissionWrestler();
    UpdateScoutMissionScroll();
}

// ---- Who may go

bool RosterInventoryController::GetWrestlerLockStateForScoutMission(const Ptr<WrestlerItem>& wrestler) const
{
    // A superstar without data counts as locked, so callers may use Form once this has returned
    // false. Without requirements everybody else is free; otherwise all of them must be met, not
    // just one.
    if (!wrestler || !wrestler->Form) return true;
    return !scoutSSRequireMulti.empty() && !wrestler->CanHeFightThisMatch(scoutSSRequireMulti, /*matchAll=*/true);
}

// Needs scoutMissionInfo to be set. The talent to reach is that of the scout stored in the
// mission, not of the pending pick: if that one has 500, a superstar with 499 is left out and one
// with 500 stays.
bool RosterInventoryController::ShouldAddWrestlerItemToScroll(const Ptr<WrestlerItem>& wrestler, bool ignoresTalent) const
{
    // The lock test stands first because it turns away null superstars and null forms before the
    // gender test reads them.
    if (GetWrestlerLockStateForScoutMission(wrestler) || !IsOfChosenGender(*wrestler->Form->SSGroup())) return false;
    const Ptr<WrestlerItem> present = scoutMissionInfo->assignedWrestler;
    return ignoresTalent || !present || wrestler->Talent() >= present->Talent();
}

// Splits the candidates into owned, obtainable from loot, and still to be found. The passes build
// on each other through the set of known groups, so their order matters.
void RosterInventoryController::FilterScoutMissionWrestler()
{
    WrestlerToLootDict = GetAvailableWrestlerListInLoot();
    for (Superstars* list : {&scoutMissionOwnedWrestlers, &scoutMissionInLootWrestlers, &scoutMissionNotInLootWrestlers}) list->clear();
    std::unordered_set<std::string_view> known; // groups of which the player has somebody, or a poster
    for (const Ptr<WrestlerItem>& wrestler : Owned().Wrestlers) {
        // Noted even if the superstar is then turned down, so that a group the player owns isn't
        // offered again among the others.
        known.insert(wrestler->Form->GroupID());
        if (ShouldAddWrestlerItemToScroll(wrestler, /*ignoresTalent=*/false)) scoutMissionOwnedWrestlers.Add(wrestler);
    }
    // Superstars made here are the lowest of their group, so they are let in without comparing
    // talent.
    const auto add = [&](Superstars& list, std::string_view group) {
        const Ptr<WrestlerItem> wrestler = MakeLowest(group);
        if (wrestler && ShouldAddWrestlerItemToScroll(wrestler, /*ignoresTalent=*/true)) list.Add(wrestler);
    };
    for (const auto& [group, loot] : WrestlerToLootDict)
        if (!known.contains(group)) add(scoutMissionInLootWrestlers, group);

    // Posters join the known groups only after the loot pass. A group with nothing but a poster
    // can thus still be listed under loot, but no longer under those to be found. Posters with a
    // count of 0 don't matter.
    for (const auto& [poster, count] : Owned().Posters)
        if (const Ptr<WrestlerData> recruit = poster && count > 0 ? poster->WrestlerToRecruit() : nullptr) known.insert(recruit->GroupID());
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        const bool isGrey = group->InventoryPortraitState() == SSGroupData::PortraitState::Grey;
        if (isGrey && !known.contains(group->ID) && !WrestlerToLootDict.Contains(group->ID)) add(scoutMissionNotInLootWrestlers, group->ID);
    }
}

// Somebody whom the player doesn't own: as shards would bring him, else as he begins.
Ptr<WrestlerItem> RosterInventoryController::MakeLowest(std::string_view group)
{
    // The lowest ID first decides whether the group has anybody to show, and it keeps the tutorial
    // superstar out. It is used for the item itself only if the group names no target for shards.
    // Callers must expect null.
    std::string id = WrestlerItem::GetLowestWrestlerIDOnSSGroup(group);
    if (id.empty() || id == kTutorialSuperstar) return nullptr;
    const Ptr<SSGroupData> row = SSGroupDataManager::Instance().GetData(group);
    const std::string target = row ? row->GetWrestlerIDWithTargetShardRarity() : "";
    return New<WrestlerItem>(target.empty() ? id : target, 0);
}

// ---- The list

void RosterInventoryController::UpdateScoutMissionScroll()
{
    // One comparer serves all three lists, so they share order and direction.
    const WrestlerComparer comparer = BuildSimpleComparer();
    Write(headerText, GetScoutRequirementHeader());
    mItemList.clear();
    // Works on a copy: the picked scout disappears from the rows but stays in
    // scoutMissionOwnedWrestlers, which auto-fill and its button read.
    mWrestlerList = scoutMissionOwnedWrestlers;
    mWrestlerList.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return IsTemporaryAssigned(wrestler); });
    comparer.Sort(mWrestlerList);
    AddRowTile(mWrestlerList, Bind(this, &ThisClass::PopulateScoutMissionWrestlerTile));
    const auto addOthers = [&](std::string_view title, RosterSectionType section, Superstars& list, auto populate) {
        comparer.Sort(list);
        AddSectionTile(Localized(title), list.Count(), section);
        AddRowTile(list, Bind(this, populate));
    };
    addOthers(
        "!!ROSTER_SEC_GET_IN_LOOT", RosterSectionType::Loot, scoutMissionInLootWrestlers, &ThisClass::PopulateLootJumpWrestlerTileR15);
    addOthers(
        "!!ROSTER_SEC_TO_BE_FOUND", RosterSectionType::Find, scoutMissionNotInLootWrestlers, &ThisClass::PopulateGreyedoutWrestlerTileR15);
    ShowItems();
    // Confirming takes both a pick and a change. After a removal the button is therefore off, and
    // so it is while the mission's own scout stands untouched.
    if (scoutMissionConfirmButton) scoutMissionConfirmButton->SetInteractable(temporaryAssignedWrestler && isScoutMissionSSChanged);
    if (scoutMissionAutoFillButton) scoutMissionAutoFillButton->SetInteractable(!scoutMissionOwnedWrestlers.empty());
}

// Joins the needs behind the heading, as in "heading A & B & Female" for two requirements and a
// locked gender. A gender that isn't locked is the player's own filter and is left out.
std::string RosterInventoryController::GetScoutRequirementHeader() const
{
    List<std::string> needs;
    for (const std::string& requirement : scoutSSRequireMulti)
        if (!requirement.empty()) needs.Add(PVEPrepScreenController::GetRequirementText(requirement));
    if (lockGender && mSelectGender == GenderType::Female) needs.Add(Localized("!!GENDER_FILTER_FEMALE"));
    if (lockGender && mSelectGender == GenderType::Male) needs.Add(Localized("!!GENDER_FILTER_MALE"));
    return Localized("!!ROSTER_SEC_REQUIREMENT_MET") + " " + JoinTexts(needs, " & ");
}

// Compares form IDs instead of pointers, so a different item with the same form also counts as the
// pick.
bool RosterInventoryController::IsTemporaryAssigned(const Ptr<WrestlerItem>& wrestler) const
{
    return temporaryAssignedWrestler && wrestler && temporaryAssignedWrestler->Form->ID == wrestler->Form->ID;
}

void RosterInventoryController::PopulateScoutMissionWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (PopulateWrestlerTile(tile, wrestler, WrestlerTileMode::RosterInventory)) tile->OnClickCallback = GetOnClickCallBack();
}

// ---- Choosing

void RosterInventoryController::ShowScout(const Ptr<WrestlerItem>& wrestler)
{
    // Both fields and the changed mark are set before the bar is looked for, so the choice holds
    // even where there is no bar. The superstar must not be null.
    isScoutMissionSSChanged = true;
    assignedWrestler = temporaryAssignedWrestler = wrestler;
    wrestler->isJustSelected = true;
    if (!scoutMissionProgressbarScript_R53) return;
    scoutMissionProgressbarScript_R53->EquipSuperstar(wrestler);
    scoutMissionProgressbarScript_R53->UpdateProgressBar(scoutMissionInfo->GetNewTalent(*wrestler));
}

void RosterInventoryController::OnClickScoutMissionSuperstarSelectedCallback(Tile tile)
{
    const Ptr<WrestlerItem> wrestler = tile->Wrestler;
    if (!wrestler || !SubscriptionVerification(wrestler->Form)) return;
    PlaySound(selectWrestlerSound);
    // The superstar is captured, not the tile, so the one that was tapped is chosen whatever the
    // tile holds by then.
    PlaySelection(tile, [wrestler](RosterInventoryController& self) { self.OnSelectScoutMissionSuperstarComplete(wrestler); });
}

void RosterInventoryController::OnSelectScoutMissionSuperstarComplete(const Ptr<WrestlerItem>& wrestler)
{
    ShowScout(wrestler);
    UpdateScoutMissionScroll();
}

// Reorders the list it is given. The sort is stable, so of talents 300, 500 and 500 the 500 that
// stood first is returned; an empty list gives null.
Ptr<WrestlerItem> RosterInventoryController::GetHighestTalentSuperstar(Superstars& list)
{
    StableSort(list, [](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return a->Talent() > b->Talent(); });
    return list.empty() ? nullptr : list.front();
}

void RosterInventoryController::OnClickAutoFillScoutMissionSS()
{
    const Ptr<WrestlerItem> best = GetHighestTalentSuperstar(scoutMissionOwnedWrestlers);
    // The owned list still includes the pick. If that is already the best, nothing is done, and
    // the change mark stays as it was.
    if (best && !IsTemporaryAssigned(best)) OnSelectScoutMissionSuperstarComplete(best);
}

void RosterInventoryController::OnClickRemoveSuperstarButton()
{
    // A removal is a change too. Without this mark the next InitialScoutMissionRoster would bring
    // the mission's scout back.
    isScoutMissionSSChanged = true;
    assignedWrestler = temporaryAssignedWrestler = nullptr;
    if (scoutMissionProgressbarScript_R53) scoutMissionProgressbarScript_R53->RemoveSuperstar();
    UpdateScoutMissionScroll();
}

void RosterInventoryController::OnConfirmSelectScoutMissionSS()
{
    if (!assignedWrestler || !scoutMissionInfo || !mSelectActive) return;
    const Ref<BossEventManager> events = BossEventManager::Instance();
    // Without an event manager the phase counts as over. The end time itself is already too late.
    const bool isPhase = events && events->InScoutMissionPhase(), isInTime = TFUtils::EpochTime() < scoutMissionInfo->endTime;
    if (!isPhase || !isInTime) {
        // If the phase still runs, only this mission's time can be up, so the day has passed.
        // Outside the phase the message is that scouting has ended, whatever the clock says.
        const std::string message = Localized(isPhase ? "!!R53_DAY_HAS_PASSED" : "!!R53_SCOUT_MISSION_IS_ENDED");
        const Callback<> close = Bind(this, &ThisClass::OnBack);
        UIManager::Instance()->QueuePush(
            "frontend_scout_mission_notification_popup", New<ScreenInfo>(ScreenInfo{{"Message", message}, {"Callback", close}}));
        return;
    }
    // The choice is handed to the bar on the faction's home screen. If that screen or its bar
    // isn't there, this screen stays open.
    const Ref<FactionHomeController_r47> home = UIManager::Instance()->TryGetScreen<FactionHomeController_r47>();
    if (!home || !home->scoutMissionBar) return;
    home->scoutMissionBar->SetSuperStar(assignedWrestler);
    home->scoutMissionBar->shouldShowEquipVFX = true;
    OnBack();
}
