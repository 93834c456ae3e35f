#include "items/flags/FlagMainController.h"

#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/FlagSlotUI.h"
#include "items/flags/FlagTileScript.h"
#include "items/flags/FlagUI.h"
#include "items/ItemEvents.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

#include <tuple>

DESCRIBE(FlagScrollController) {}
DESCRIBE(FlagMainController)
{
    TEMPLATE("Prefabs/frontEnd_flag_main");
    FIELDS(emptySlot, equipedArea, flagTilePrefab, nothingToShow, measuringBonus, scroller, scrollRect, sortMenu, sortText)
    BUTTONS(OnClickSortOpen)
}

static std::string TitleOfOpenSlot()
{
    const Ref<FlagMainController> screen = FindScreen<FlagMainController>();
    return screen ? screen->GetSlotName() : "";
}
static const ScreenFacts s_facts("frontEnd_flag_main", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &TitleOfOpenSlot});

float FlagScrollController::GetCellViewSize(RecyclingList&, int dataIndex)
{
    const auto row = dataIndex < data.Count() ? As<FlagRowData>(data[size_t(dataIndex)]) : nullptr;
    return row ? row->height : 0;
}

bool FlagTileData::IsThisFlag(std::string_view id, bool unlocked) const
{
    return flagUI && flagUI->isUnlocked == unlocked && flagUI->userFlagData->IsThisFlag(id);
}

// ---- Coming and going

void FlagMainController::Follow(bool isOn)
{
    if (flagManager) {
        flagManager->UnsubscribeNewFlagAddedEvent(Bind(this, &FlagMainController::OnNewFlagAdded));
        flagManager->UnsubscribeFlagUpgradeEvent(Bind(this, &FlagMainController::OnFlagUpgraded));
        flagManager->UnsubscribeFlagEquippedEvent(Bind(this, &FlagMainController::OnFlagEquiped));
        flagManager->UnsubscribeFlagExpireEvent(Bind(this, &FlagMainController::OnFlagExpired));
    }
    flagManager = isOn ? PlayerInfoScript::Resources().playerFlagManager : nullptr;
    if (!flagManager) return;
    flagManager->SubscribeNewFlagAddedEvent(Bind(this, &FlagMainController::OnNewFlagAdded));
    flagManager->SubscribeFlagUpgradeEvent(Bind(this, &FlagMainController::OnFlagUpgraded));
    flagManager->SubscribeFlagEquippedEvent(Bind(this, &FlagMainController::OnFlagEquiped));
    flagManager->SubscribeFlagExpireEvent(Bind(this, &FlagMainController::OnFlagExpired));
}

Routine FlagMainController::PushRoutine(Ptr<ScreenInfo> info)
{
    flagSlotUI = info->Get<Ptr<FlagSlotUI>>("FlagSlotUI");
    equipedFlagData = flagSlotUI->flagSlot->IsActive() ? flagSlotUI->flagSlot->equippedFlag : nullptr;
    Follow(true);
    ICMultiplayerEvent::onFlagsReplaced += Bind(this, &FlagMainController::OnFlagsReplaced);
    co_await UIScreen::PushRoutine(info);
}

void FlagMainController::PostPush()
{
    Populate();
    UIScreen::PostPush();
}

Routine FlagMainController::PopRoutine()
{
    Follow(false);
    ICMultiplayerEvent::onFlagsReplaced -= Bind(this, &FlagMainController::OnFlagsReplaced);
    PlayerInfoScript::Player().flagSortType = currentSortType;
    if (sortMenu) sortMenu->Close();
    co_await UIScreen::PopRoutine();
}

// A flag may have run out while another screen was on top.
void FlagMainController::OnFocus()
{
    const auto isOver = [](const Ref<FlagTileScript>& tile) {
        const Ptr<FlagUI>& entry = tile->GetFlagUI();
        return entry && entry->userFlagData->flagData->durationType == FlagDurationType::Time && entry->GetFlagTimeLeftSeconds() < 1;
    };
    if (ShownTiles().Any(isOver)) Populate();
    UIScreen::OnFocus();
}

void FlagMainController::OnFlagsReplaced()
{
    Follow(true);
    const Ptr<FlagSlot> slot = flagManager ? flagManager->GetFlagSlot(flagSlotUI->flagSlot->flagSlotData->ID) : nullptr;
    if (!slot) return;
    flagSlotUI->SetUserSlotDataAfterUnlock(slot);
    equipedFlagData = slot->IsActive() ? slot->equippedFlag : nullptr;
    Populate();
}

std::string FlagMainController::GetSlotName() const
{
    return flagSlotUI ? ZQXLocalization::Get(flagSlotUI->flagSlot->flagSlotData->name) : "";
}

// ---- The list

void FlagMainController::Populate()
{
    PopulateEquipedFlag(false);
    RebuildList();

    // Flags that the player has never seen listed are new, once.
    std::string viewed = Preferences::GetText(FlagManager::ViewedFlagKey);
    const List<std::string> seen = Split(viewed, ',');
    for (const Entry& row : scrollerDataList) {
        const std::string& id = row->flagUI->userFlagData->flagData->ID;
        row->flagUI->SetViewed(seen.Contains(id));
        if (!row->flagUI->viewed) viewed += id + ",";
    }
    Preferences::SetText(FlagManager::ViewedFlagKey, viewed);
    TFUtils::SavePlayerPrefs();

    currentSortType = PlayerInfoScript::Player().flagSortType;
    const List<DropDownMenu::Choice> choices = {{int(SortType::Rank), ZQXLocalization::Get("!!PERK_SORT_RANK")},
        {int(SortType::Upgrade), ZQXLocalization::Get("!!PERK_SORT_UPGRADE")}};
    if (sortMenu) sortMenu->Fill(choices, int(currentSortType), Bind(this, &FlagMainController::OnClickSortType));
    DoSortFlagList();
}

void FlagMainController::RebuildList()
{
    scrollerDataList.clear();
    const FlagSlotData& place = *flagSlotUI->flagSlot->flagSlotData;
    for (const Ptr<FlagUI>& flag : flagManager->GetAllAvailableFlag(place.effectType, place.durationType)) {
        const Entry row = New<FlagTileData>();
        row->flagUI = flag;
        row->height = Measure(*flag->userFlagData);
        row->DataPopulateCallback =
            Bind(this, [](FlagMainController& self, Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                if (const Ref<FlagTileScript> tile = cell->GetComponent<FlagTileScript>())
                    tile->Populate(As<FlagTileData>(data)->flagUI, self.flagManager, self.flagSlotUI, &self, false, nullptr);
            });
        scrollerDataList.Add(row);
    }
}

float FlagMainController::Measure(const UserFlagData& flag)
{
    Switch(measuringBonus, true);
    const float height = measuringBonus->MeasureRow(flag);
    Switch(measuringBonus, false);
    return height;
}

void FlagMainController::ShowRows(const List<Entry>& rows, bool keepPosition)
{
    scroller->SetData(rows);
    scroller->Reset(keepPosition);
    Switch(nothingToShow, rows.empty());
}

void FlagMainController::ResetScroller() { scroller->Reset(/*keepPosition=*/true); }

void FlagMainController::PopulateEquipedFlag(bool playsEffect)
{
    Switch(emptySlot, !equipedFlagData);
    Switch(equipedArea, bool(equipedFlagData));
    if (!equipedFlagData) return;
    if (!equipedFlagTile) equipedFlagTile = Instantiate(flagTilePrefab, equipedArea)->GetComponent<FlagTileScript>();
    equipedFlagTile->Populate(New<FlagUI>(equipedFlagData, true, true), flagManager, flagSlotUI, this, true, nullptr);
    Layout::Rebuild(*equipedArea);
    if (playsEffect) equipedFlagTile->PlayEquipShowEffect();
}

// ---- Order

namespace {
// What has never been seen comes first, and equal flags keep the order of the table.
using Order = std::tuple<bool, int, bool>;
Order RankOf(const FlagUI& flag) { return {flag.viewed, -flag.userFlagData->flagData->level, !flag.isUnlocked}; }
Order UpgradeOrderOf(const FlagUI& flag) { return {flag.viewed, !flag.isUnlocked, !flag.IsAbleToUpgradeForSort()}; }
} // namespace

void FlagMainController::DoSortFlagList()
{
    List<Entry> rows = scrollerDataList;
    const std::string taught = FlagManager::IsTaught() ? FlagManager::GetTaught(FlagManager::tutorialStepForFlag) : "";
    const int first = taught.empty() ? -1 : rows.FindIndex([&](const Entry& row) { return row->flagUI->userFlagData->IsThisFlag(taught); });
    if (first >= 0) {
        std::swap(rows[0], rows[size_t(first)]);
    } else {
        StableSort(rows, [byUpgrade = currentSortType == SortType::Upgrade](const Entry& a, const Entry& b) {
            const auto orderOf = [&](const Entry& row) { return byUpgrade ? UpgradeOrderOf(*row->flagUI) : RankOf(*row->flagUI); };
            const Order left = orderOf(a), right = orderOf(b);
            return left != right ? left < right : CompareLinguistic(a->flagUI->GetFullFlagName(), b->flagUI->GetFullFlagName()) < 0;
        });
    }
    ShowRows(rows, /*keepPosition=*/false);
    Write(sortText, ZQXLocalization::Get(currentSortType == SortType::Upgrade ? "!!PERK_SORT_UPGRADE" : "!!PERK_SORT_RANK"));
}

void FlagMainController::OnClickSortOpen()
{
    sortMenu->SetChosen(int(currentSortType));
    sortMenu->Toggle();
}

void FlagMainController::OnClickSortType(int index)
{
    if (std::exchange(currentSortType, SortType(index)) != SortType(index)) DoSortFlagList();
}

// ---- News of the flags

void FlagMainController::DisableDimUI()
{
    if (equipedFlagTile) equipedFlagTile->OnHideDimUI();
    for (const Ref<FlagTileScript>& tile : ShownTiles()) tile->OnHideDimUI();
}

// In the tutorial the reply comes within the tap, and its hand has to let go first.
static Routine WaitForTutorial()
{
    if (FlagManager::IsTaught()) co_await Seconds(0.1);
}

Routine FlagMainController::ShowNewFlag(Ptr<UserFlagData> flag)
{
    co_await WaitForTutorial();
    DisableDimUI();
    const std::string& id = flag->flagData->ID;
    for (const Entry& row : scrollerDataList)
        if (row->flagUI->userFlagData->IsThisFlag(id)) row->flagUI->SetUserFlagDataAfterUnlock(flag);
    if (const Ref<FlagTileScript> tile = TileOf(id)) tile->PlayUnlockEffect();
    if (equipedFlagTile) equipedFlagTile->UpdateCurrency();
}

void FlagMainController::OnFlagUpgraded(Ptr<FlagData> before, Ptr<UserFlagData> flag)
{
    UIManager::Instance()->QueuePush("frontEnd_flag_upgraded", New<ScreenInfo>(ScreenInfo{{"oldFlagData", before}, {"upgraded", flag}}));
    DisableDimUI();
    const std::string& id = flag->flagData->ID;
    if (equipedFlagData && equipedFlagData->IsThisFlag(id)) {
        equipedFlagData = flag;
        PopulateEquipedFlag(false);
        for (const Ref<FlagTileScript>& tile : ShownTiles()) tile->UpdateCurrency();
        return;
    }
    for (const Entry& row : scrollerDataList) {
        if (!row->flagUI->userFlagData->IsThisFlag(id)) continue;
        row->flagUI->SetUserFlagDataAfterUnlock(flag);
        row->height = Measure(*flag);
    }
    if (equipedFlagTile) equipedFlagTile->UpdateCurrency();
    ResetScroller();
}

Routine FlagMainController::ShowEquipped(Ptr<FlagSlot> slot)
{
    co_await WaitForTutorial();
    DisableDimUI();
    equipedFlagData = slot->equippedFlag;
    const Ref<FlagTileScript> tile = equipedFlagData ? TileOf(equipedFlagData->flagData->ID) : nullptr;
    RebuildList();
    for (const Entry& row : scrollerDataList) row->flagUI->SetViewed(true);
    if (tile) co_return tile->PlayEquipHideEffect(); // which sorts the list and shows the top
    PopulateEquipedFlag(true);
    DoSortFlagList();
}

void FlagMainController::OnFlagExpired(Ptr<UserFlagData> flag, Ptr<FlagSlot>, bool isTop)
{
    if (isTop) {
        equipedFlagData = nullptr;
        PopulateEquipedFlag(false);
    } else {
        const auto isOver = [&](const Entry& row) { return row && row->flagUI->userFlagData->IsSameFlag(*flag); };
        scrollerDataList.RemoveIf(isOver);
        List<Entry> shown;
        for (const Ptr<ScrollerDataBase>& row : scroller->GetData())
            if (!isOver(As<FlagTileData>(row))) shown.Add(As<FlagTileData>(row));
        ShowRows(shown, /*keepPosition=*/true);
    }
    FlagManager::AskAgainIfExpired();
}

// ---- Tiles, and what the tutorial points at

List<Ref<FlagTileScript>> FlagMainController::ShownTiles() const
{
    List<Ref<FlagTileScript>> tiles;
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const Ref<FlagTileScript> tile = cell->GetComponent<FlagTileScript>()) tiles.Add(tile);
    return tiles;
}

Ref<FlagTileScript> FlagMainController::TileOf(std::string_view flagId) const
{
    if (equipedFlagData && equipedFlagTile && equipedFlagTile->IsThisFlag(flagId)) return equipedFlagTile;
    for (const Ref<FlagTileScript>& tile : ShownTiles())
        if (tile->IsThisFlag(flagId)) return tile;
    return nullptr;
}

Ref<SceneObject> FlagMainController::PointAt(
    std::string_view flagId, bool unlocked, const Function<Ref<SceneObject>, FlagTileScript&>& part)
{
    const int place = scroller->GetData().FindIndex(
        [&](const Ptr<ScrollerDataBase>& row) { return As<FlagTileData>(row)->IsThisFlag(flagId, unlocked); });
    if (place < 0) return nullptr;
    scroller->myScroller->JumpTo(place);
    for (const Ref<FlagTileScript>& tile : ShownTiles())
        if (tile->IsThisFlag(flagId)) return part(*tile);
    return nullptr;
}

Ref<SceneObject> FlagMainController::GetPVEFlagForTutorial(std::string_view step, std::string_view flagId)
{
    return PointAt(flagId, /*unlocked*/ false, [step](FlagTileScript& tile) -> Ref<SceneObject> {
        if (step == "TapFlag") return tile.GetFlagTapButton();
        if (step == "TapUnlockFlag") return tile.GetFlagUnlockButton();
        return step == "TapEquipFlag" ? tile.GetFlagEquipButton() : nullptr;
    });
}
Ref<SceneObject> FlagMainController::GetPVEUnlockedFlagForTutorial(std::string_view step, std::string_view flagId)
{
    return PointAt(flagId, /*unlocked*/ true, [step](FlagTileScript& tile) -> Ref<SceneObject> {
        if (step == "TapFlagBeforeEquip") return tile.GetFlagTapButton();
        return step == "TapEquipFlag" ? tile.GetFlagEquipButton() : nullptr;
    });
}
Ref<SceneObject> FlagMainController::GetEquippedFlagGo() const { return equipedFlagTile ? equipedFlagTile->GetFlagTapButton() : nullptr; }
Ref<SceneObject> FlagMainController::GetEquippedFlagUpgradeButton() const
{
    return equipedFlagTile ? equipedFlagTile->GetFlagUpgradeButton() : nullptr;
}
void FlagMainController::PreventScroll() { scrollRect->SetComponentEnabled(false); }
void FlagMainController::ResumeScroll() { scrollRect->SetComponentEnabled(true); }
