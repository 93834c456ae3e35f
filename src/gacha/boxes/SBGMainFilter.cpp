/*
 * Builds, places, opens and closes the menu of tiers, and passes the choice on. The entries are
 * made when the menu is first opened; later clicks only move the containers and mark the chosen
 * entry. A choice is stored, announced through OnSetFilterType, applied to the list by sorting,
 * and then drawn in the top areas. mSortInTransition is set while the menu slides and cleared by
 * the tween's callback, and until then opening, closing and choosing are refused.
 */
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGMainTopAreaController.h"
#include "gacha/boxes/SortTypeTileScript_r32.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

// The menu of tiers hangs below its button, which is in the first row of the list and scrolls with it.
void SBGMainController::PlaceSortEntries()
{
    constexpr float kAll = 198 * kUnit, kOthers = 13 * kUnit; // above the middle of the usual screen
    const RecyclingList& list = *homeScrollerController->scroller;
    const List<Ref<RecyclingCell>> cells = list.GetActiveCells();
    // The scroll position counts only while the first row is among the active cells. After that
    // the menu stands where it would without scrolling, to go with the top area that comes over
    // the list. The test for no cells must come before front().
    const float scrolled = !cells.empty() && cells.front()->dataIndex == 0 ? list.GetScrollPosition() : 0;
    // Adds half of what the screen has beyond the usual height of 1365.33. A rect 1565.33 high
    // gives 100, so without scrolling the entry for all tiers is put at 364 and the others at
    // 117.33.
    const float place = scrolled + (rect->GetSize().y - kUsualHeight) / 2;
    const auto put = [](const Ref<SceneObject>& container, float y) {
        const Vector3 before = container->GetTransform().GetLocalPosition();
        container->GetTransform().SetLocalPosition({before.x, y, before.z});
    };
    put(FilterAllContainer, place + kAll);
    put(OtherFilterContainer, place + kOthers);
}

// Runs once, guarded by isSortDropDownPopulated. It adds entries without removing old ones, so a
// second call would double them.
void SBGMainController::BuildSortEntries()
{
    constexpr int kWithoutScrolling = 10;
    constexpr Vector2 kSize = {184 * kUnit, 86}; // high enough for a finger
    // The entry for all tiers counts too: ten entries stand still, eleven can be scrolled.
    sortScrollView->SetComponentEnabled(listActiveSortTypeNew.Count() > kWithoutScrolling);
    for (int i = 0; i < listActiveSortTypeNew.Count(); i++) {
        const Ref<SortTypeTileScript_r32> entry = Instantiate(sortEntryPrefab, SortDropdownRoot);
        Switch(entry, true);
        entry->GetComponent<RectTransform>()->SetSize(kSize);
        const int left = i == 0 ? homeScrollerController->TotalRemainingRewardCount() : homeScrollerController->RemainingCountOnGrid(i);
        const std::string name =
            i == 0 ? ZQXLocalization::Get("!!R32_ALL") : TFUtils::SBGApplyTierColorToString(ZQXLocalization::Fill("!!R32_SBG_TIER", i), i);
        Write(entry->SortName, name);
        Write(entry->rewardLeftText, "(" + ZQXLocalization::Fill("!!R32_SBG_REWARDS_LEFT", left) + ")");
        // OnClickSortOption gets this number back as the filter, where 0 stands for all tiers.
        entry->ButtonIndex = i;
        entry->OnClickCallback = Bind(this, &SBGMainController::OnClickSortOption);
        if (i != 0) continue;
        // The entry was made under SortDropdownRoot, so its place and scale are set anew for its
        // own container.
        entry->GetObject().SetParent(FilterAllContainer);
        entry->GetObject().GetTransform().SetLocalPosition({0, 0, 0});
        entry->GetObject().GetTransform().SetLocalScale({1, 1, 1});
    }
}

void SBGMainController::OnClickSortOpen()
{
    if (mSortInTransition) return;
    // Done at each click, since the list may have been scrolled since the last one.
    PlaceSortEntries();
    // The entries must exist before the loop at the end marks the chosen one.
    if (!std::exchange(isSortDropDownPopulated, true)) BuildSortEntries();
    if (mSortDropDown_Open) return CloseSort();
    mSortInTransition = true;
    // The menu counts as open only when the tween has ended, and clicks in between are dropped by
    // the test above.
    SortDropdownShowTween->PlayWithCallback(Bind(this, [](SBGMainController& self) {
        self.mSortInTransition = false;
        self.mSortDropDown_Open = true;
    }));
    // The entry for all tiers hangs in a container of its own, so both are searched.
    for (const Ref<SceneObject>& root : {SortDropdownRoot, FilterAllContainer})
        for (const Ref<SortTypeTileScript_r32>& entry : root->GetComponentsBelow<SortTypeTileScript_r32>())
            entry->SetSelected(entry->ButtonIndex == mInventorySortFilterInd);
}

void SBGMainController::CloseSort()
{
    mSortInTransition = true;
    SortDropdownHideTween->PlayWithCallback(
        Bind(this, [](SBGMainController& self) { self.mSortInTransition = self.mSortDropDown_Open = false; }));
}

// There can be more than one top area, and they all have to show the same choice.
static void ShowFilter()
{
    for (const Ref<SBGMainTopAreaController>& area : FindEvery<SBGMainTopAreaController>()) area->UpdateDisplayAfterFilter();
}

void SBGMainController::OnClickSortOption(int index)
{
    if (mSortInTransition) return;
    // Closes before the comparison, so choosing the current tier again just shuts the menu.
    CloseSort();
    if (std::exchange(mInventorySortFilterInd, index) == index) return;
    // The new index is already stored, so listeners that call GetFilter() get the new tier.
    OnSetFilterType(index);
    homeScrollerController->SortTier(mInventorySortAscending);
    ShowFilter();
}

void SBGMainController::OnClickSortReverse()
{
    // Only the order of the tiers is reversed, so the click does nothing while a single tier is
    // chosen.
    if (mInventorySortFilterInd != 0) return;
    mInventorySortAscending = !mInventorySortAscending;
    ShowFilter();
    homeScrollerController->SortTier(mInventorySortAscending);
}
