// RosterInventoryController: order, gender, grouping and filters.
#include "superstars/roster/RosterInventoryController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/panels/RosterStipulationFilterManager_R461.h"
#include "campaign/Chapter_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/RosterBossAttributeFilter_R53.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using SortType = RosterInventoryController::SortType;

// ---- Orders

// By SortType. Under Upgrades the sections bring the order.
static constexpr SortTypeEnum kOrders[] = {SortTypeEnum::Rarity, SortTypeEnum::GemFocus, SortTypeEnum::Era, SortTypeEnum::Talent,
    SortTypeEnum::Level, SortTypeEnum::Shard, SortTypeEnum::CollectionID, SortTypeEnum::Count, SortTypeEnum::Entourage, SortTypeEnum::Skin,
    SortTypeEnum::Strap, SortTypeEnum::Name, SortTypeEnum::ClassTier, SortTypeEnum::Count};
// One entry beyond the 13 sort types, so that Count itself is a valid index. The check catches a
// type added without an order, but not two entries that are swapped.
static_assert(std::size(kOrders) == size_t(SortType::Count) + 1);

// Numbers outside the enum give an empty name. Upgrades needs its own text because its entry in
// kOrders is Count, which stands for no order.
std::string RosterInventoryController::GetSortTypeName(int sortType)
{
    if (sortType < 0 || sortType >= int(SortType::Count)) return "";
    return SortType(sortType) == SortType::Upgrades ? ZQXLocalization::Get("!!SORT_UPGRADE") : SortEntry::GetName(kOrders[sortType]);
}

// Within a class the subclasses stand together.
static const WrestlerComparer::CompareFunction kBySuperstarStyle{
    .text = [](const Ptr<WrestlerItem>& wrestler) { return std::string(wrestler->Form->SSGroup()->SuperstarStyle()); }};

// Uses the same comparison as the sort entry for classes, but without the reversal.
int RosterInventoryController::CompareWrestlersBySuperstarStyle(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second)
{
    return kBySuperstarStyle(first, second);
}

// Builds the entries anew: the chosen order, then talent to part equals, and for Class the style
// as well. They stay in mSorts, where GetPrimarySort reads them.
WrestlerComparer RosterInventoryController::BuildComparer()
{
    mSorts.clear();
    // Upgrades maps to Count and adds nothing here, which leaves talent as the only entry.
    if (const SortTypeEnum order = kOrders[size_t(mSortType)]; order != SortTypeEnum::Count)
        mSorts.Add(New<SortEntry>(order, mReverseSort));
    mSorts.Add(New<SortEntry>(SortTypeEnum::Talent, mReverseSort));
    if (mSortType == SortType::Class) mSorts.Add(New<SortEntry>(kBySuperstarStyle, mReverseSort));
    UpdateSortTypeText();
    return WrestlerComparer(mSorts);
}

// Missions, enforcers and scouts are sorted by one value alone. Where theirs has no use for the player's choice, talent counts.
WrestlerComparer RosterInventoryController::BuildSimpleComparer()
{
    static constexpr SortType kForSlots[] = {
        SortType::Stardom, SortType::Class, SortType::Era, SortType::Talent, SortType::Level, SortType::Name};
    bool isKnown = mSortType != SortType::Upgrades && mSortType != SortType::ClassTier;
    // Missions take nearly the whole enum, the other modes just the six listed. Shard, for
    // example, sorts a faction mission by shards, while for scouts it falls back to talent.
    if (mMode != MenuMode::FactionMission) isKnown = std::ranges::find(kForSlots, mSortType) != std::end(kForSlots);
    mSorts = {New<SortEntry>(isKnown ? kOrders[size_t(mSortType)] : SortTypeEnum::Talent, mReverseSort)};
    // Outside missions the label is left alone when talent stands in for the player's choice.
    if (isKnown || mMode == MenuMode::FactionMission) UpdateSortTypeText();
    return WrestlerComparer(mSorts);
}

// Talent is also the answer while no comparer has been built yet.
SortTypeEnum RosterInventoryController::GetPrimarySort() const
{
    const Ptr<SortEntry> first = mSorts.Find([](const Ptr<SortEntry>& sort) { return sort->SortType != SortTypeEnum::Count; });
    return first ? first->SortType : SortTypeEnum::Talent;
}

void RosterInventoryController::UpdateSortTypeText() { Write(sortTypeText, GetSortTypeName(int(mSortType))); }

void RosterInventoryController::UpdateSortDirectionArrow()
{
    // The first part covers Stardom to CollectionID, 0 to 6. Under the remaining orders, such as
    // Skin, the arrow keeps its plain position even when the sort is reversed.
    const bool hasDirection = mSortType <= SortType::CollectionID || mSortType == SortType::Strap || mSortType == SortType::Name;
    const bool isTurned = hasDirection && SortEntry::GetDirection(kOrders[size_t(mSortType)], mReverseSort);
    if (sortReverseArrow) sortReverseArrow->SetLocalEulerAngles({0, 0, isTurned ? 180.0f : 0.0f});
}

void RosterInventoryController::PopulateDropdownMenu()
{
    // CollectionID is offered in the inventory alone, so elsewhere it is replaced before the menu
    // is filled with a choice it wouldn't contain.
    if (mMode != MenuMode::Inventory && mSortType == SortType::CollectionID) mSortType = SortType::Stardom;
    List<DropDownMenu::Choice> choices;
    for (int i = 0; i < int(SortType::Count); ++i) {
        const SortType type = SortType(i);
        if (mMode == MenuMode::EnforcerSelect && type > SortType::Level && type != SortType::Name) continue;
        if (mMode != MenuMode::Inventory && type == SortType::CollectionID) continue;
        // Each choice carries its SortType number, because skipped types make place and number
        // differ: for enforcers, Name is the sixth entry but has number 11.
        choices.Add({i, GetSortTypeName(i)});
    }
    if (sortMenu) sortMenu->Fill(choices, int(mSortType), Bind(this, &ThisClass::OnClickSortType));
}

void RosterInventoryController::OnClickSortOpen()
{
    if (mSortInTransition || !sortMenu) return;
    // Keeps the two menus from being open together; the gender menu does the same in return.
    if (genderMenu) genderMenu->Close();
    // OnClickSortButton changes the order without the menu, so the mark is set again before it
    // opens.
    sortMenu->SetChosen(int(mSortType));
    sortMenu->Toggle();
}

void RosterInventoryController::OnClickSortType(int index)
{
    if (mSortInTransition || index < 0 || index >= int(SortType::Count)) return;
    if (sortMenu) sortMenu->Close();
    mSortType = SortType(index);
    // A choice from the menu is kept with the player's data, unlike a step by OnClickSortButton.
    PlayerInfoScript::Player().rosterSortType = mSortType;
    SortAnew();
}

void RosterInventoryController::OnClickSortButton()
{
    if (mSortInTransition) return;
    // Wraps round at the end: from ClassTier, 12, the next is 13 % 13 = 0, which is Stardom.
    mSortType = SortType((int(mSortType) + 1) % int(SortType::Count));
    SortAnew();
}

void RosterInventoryController::OnClickSortReverseButton()
{
    if (mSortInTransition) return;
    mReverseSort = !mReverseSort;
    SortAnew();
}

void RosterInventoryController::SortAnew()
{
    // Blocks further sort clicks until PanelHideTweenCallback clears it. It must be set before the
    // refresh: without a hide tween the callback runs within that call, and a flag set afterwards
    // would never be cleared.
    mSortInTransition = true;
    UpdateSortTypeText();
    UpdateSortDirectionArrow();
    SortRefreshRoster();
}

// ---- The list goes, is made anew, and comes again

static void PlayThen(const Ref<UITweenController>& tween, const Completion<>& done)
{
    // Without a tween the next step follows at once, so the list is still rebuilt where no
    // animation is set up.
    if (tween) tween->PlayWithCallback(done);
    else done();
}

void RosterInventoryController::SortRefreshRoster() { PlayThen(refreshHideTween, Bind(this, &ThisClass::PanelHideTweenCallback)); }

// The middle of each refresh, while the old list is hidden. Sort, gender and grouping changes all
// end up here.
void RosterInventoryController::PanelHideTweenCallback()
{
    const bool isMission = mMode == MenuMode::FactionMission;
    if (mSwapInProgress && !isMission) UpdateTeamMemberPortrait();
    // Clicks are accepted again from here on, while the list is still coming back. mSwapInProgress
    // lasts longer, until the show tween has ended.
    mSortInTransition = mSelectGenderInTransition = false;
    if (isMission) UpdateFactionMission();
    else Populate();
    PlayThen(refreshShowTween, Bind(this, [](RosterInventoryController& self) { self.mSwapInProgress = false; }));
}

// ---- Gender

std::string RosterInventoryController::GetSelectGenderTypeName(int genderType)
{
    switch (SelectGenderType(genderType)) {
    case SelectGenderType::All: return ZQXLocalization::Get("!!ALL");
    case SelectGenderType::Male: return ZQXLocalization::Get("!!GENDER_FILTER_MALE");
    case SelectGenderType::Female: return ZQXLocalization::Get("!!GENDER_FILTER_FEMALE");
    default: return "";
    }
}

// Turns a gender into its number in the menu, the reverse of kGenders. Whatever is neither male
// nor female is shown as All.
static int ChoiceOf(GenderType gender)
{
    using enum RosterInventoryController::SelectGenderType;
    return int(gender == GenderType::Male ? Male : gender == GenderType::Female ? Female : All);
}

void RosterInventoryController::PopulateSelectGenderDropdownMenu()
{
    List<DropDownMenu::Choice> choices;
    for (int i = 0; i < int(SelectGenderType::Count); ++i) choices.Add({i, GetSelectGenderTypeName(i)});
    if (genderMenu) genderMenu->Fill(choices, ChoiceOf(mSelectGender), Bind(this, &ThisClass::OnClickSelectGenderType));
    // With a locked gender the menu is still filled, but its button can't be used.
    if (genderButton) genderButton->SetInteractable(!lockGender);
}

void RosterInventoryController::UpdateSelectGenderTypeText() { Write(genderText, GetSelectGenderTypeName(ChoiceOf(mSelectGender))); }

void RosterInventoryController::OnClickSelectGenderOpen()
{
    if (mSelectGenderInTransition || lockGender || !genderMenu) return;
    if (sortMenu) sortMenu->Close();
    genderMenu->SetChosen(ChoiceOf(mSelectGender));
    genderMenu->Toggle();
}

void RosterInventoryController::OnClickSelectGenderType(int index)
{
    // The range check also guards the lookup in kGenders below.
    if (mSelectGenderInTransition || index < 0 || index >= int(SelectGenderType::Count)) return;
    if (genderMenu) genderMenu->Close();
    static constexpr GenderType kGenders[] = {GenderType::Universal, GenderType::Male, GenderType::Female}; // by SelectGenderType
    mSelectGender = kGenders[index];
    // A flag of its own, so the gender menu and the sort menu don't block each other. The end of
    // the hide tween clears both.
    mSelectGenderInTransition = true;
    UpdateSelectGenderTypeText();
    UpdateSortDirectionArrow();
    SortRefreshRoster();
}

// Some quests have foes of either gender, and the player's side follows them.
void RosterInventoryController::OnClickSwitchGenderType()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    PlayerInfoScript::Instance()->SwitchGenderType();
    // The filter follows the loadout as it is after the switch. Without a quest or a loadout it
    // keeps its value.
    if (const Ptr<QuestLoadoutData> loadout = quest ? quest->SetLoadout() : nullptr) mSelectGender = loadout->WrestlerGender();
    UpdateSSRequirement();
    if (genderMenu) genderMenu->Close();
    // Called directly, so the list changes without being hidden first; the show tween still plays.
    PanelHideTweenCallback();
    UpdateSelectGenderTypeText();
}

// Universal as the choice lets everybody through. Otherwise the gender must be equal, so a group
// that is itself Universal doesn't pass a choice of Male.
bool RosterInventoryController::IsOfChosenGender(const SSGroupData& group) const
{
    return mSelectGender == GenderType::Universal || group.Gender() == mSelectGender;
}

// Works on a copy and by the gender it is given, so neither the caller's list nor mSelectGender
// plays a part in the outcome.
RosterInventoryController::Superstars RosterInventoryController::FilterListByGender(const Superstars& list, GenderType gender)
{
    Superstars result = list;
    if (gender != GenderType::Universal)
        result.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) { return wrestler->Form->SSGroup()->Gender() != gender; });
    return result;
}

// ---- Groupings

void RosterInventoryController::OnClickGroupButton(int tabMode)
{
    // A reference, so that the assignment below reaches the right field: tag matches remember
    // their grouping apart from other matches.
    TabMode& present = bTagTeamMatch ? mTabModeInTagMatch : mTabMode;
    if (present == TabMode(tabMode) || mSortInTransition) return;
    // Links need at least two superstars. With one, the player gets a message and the grouping
    // stays as it was.
    if (TabMode(tabMode) == TabMode::SS_Link && mPlayerSSCount < 2)
        return ShowMessageToast(ZQXLocalization::Get("!!ROSTER_BTN_LINK_WARNING"));
    present = TabMode(tabMode);
    mSortInTransition = true;
    SortRefreshRoster();
}

// ---- Filters: what the moves of a superstar can do

bool RosterInventoryController::IsRosterFilterR46Available() const
{
    // One fitting rule in the chapter is enough. IDs without data are passed over, and without a
    // chapter the filter isn't available.
    return chapterR46 && chapterR46->ScoringRules.Any([](const std::string& id) {
        const Ptr<BattleScoreData> rule = BattleScoreDataManager::Instance().GetData(id);
        return rule && rule->IsMeetRequirementForRosterFilter();
    });
}

bool RosterInventoryController::IsRosterFilterR46Active() const
{
    // Picks alone don't suffice: if the present chapter has no fitting rule, what was picked
    // earlier has no effect.
    return stipulationFilter && !stipulationFilter->listBattleScore.empty() && IsRosterFilterR46Available();
}

bool RosterInventoryController::HasBossAttributeFilterActive() const
{
    return isInFactionBossLineUpSetUp && bossAttributeFilter && !bossAttributeFilter->activeFilterList.empty();
}

void RosterInventoryController::PopulateFilters()
{
    // Availability implies that chapterR46 is set, which is why it can be read here without
    // another test.
    if (stipulationFilter && IsRosterFilterR46Available()) stipulationFilter->Populate(chapterR46->ScoringRules, this);
    // The event manager is asked only while a line-up against the boss is set up. Without a boss
    // its filter isn't filled.
    const Ref<BossEventManager> events = isInFactionBossLineUpSetUp ? BossEventManager::Instance() : nullptr;
    const Ptr<BossItem> boss = events ? events->GetHighestLevelBoss() : nullptr;
    if (bossAttributeFilter && boss) bossAttributeFilter->Populate(boss, this);
}

void RosterInventoryController::ShowFilters()
{
    Switch(stipulationFilter, IsRosterFilterR46Available());
    Switch(bossAttributeFilter, isInFactionBossLineUpSetUp);
}

// Both filters must agree, and one that isn't active lets everybody through. The tests for
// activity come first because they also make sure that the filter exists before its list is read.
bool RosterInventoryController::PassesFilters(WrestlerItem& wrestler) const
{
    if (IsRosterFilterR46Active() && !wrestler.CanTriggerBattleScoring(stipulationFilter->listBattleScore)) return false;
    return !HasBossAttributeFilterActive() || wrestler.CanTriggerMove(bossAttributeFilter->activeFilterList);
}
