// RuneInventoryScreen_R39: which runes are listed, and how.
#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Button.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneFilterManager_R48.h"
#include "items/belts/plates/RuneInventoryRows.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Runes = List<Ptr<RuneItem_R39>>;

int RuneInventorySectionData::GetCountNew() const
{
    return int(std::ranges::count_if(RuneItems, [](const Ptr<RuneItem_R39>& rune) { return rune->IsNew(); }));
}

// Worn runes are listed only when they are asked for.
Runes RuneInventoryScreen_R39::FilterRuneItems(const Runes& runes, bool inUse, bool isNew) const
{
    Runes passed;
    for (const Ptr<RuneItem_R39>& rune : runes) {
        // An empty filterRuneResult means no filter is set, so buff runes pass this test freely.
        // Skill runes are not held against it even when it is filled.
        if (rune->Type == RuneType::Buff && !filterRuneResult.empty() && !filterRuneResult.contains(rune->ID))
            continue; // found among plates
        if (!slotIdFilter.empty() && rune->data->SlotID != slotIdFilter) continue;
        // An either-or test: with inUse set the unworn runes drop out, without it the worn ones
        // do, so the two kinds never stand in one list.
        if (rune->IsEquiped() != inUse) continue;
        if (isNew && !rune->IsNew()) continue;
        passed.Add(rune);
    }
    return passed;
}

// In the order of the table; those without a set come last. A section stays folded also while it is empty.
void RuneInventoryScreen_R39::SetupBuffRuneSectionData()
{
    allRuneData = BeltRuneManager_R39::GetBeltRuneManager()->GetRune(RuneType::Buff);
    // The section objects stay and just their runes are dropped, because IsHidden lives in them.
    // Making them anew at a refetch would open what the player has folded.
    for (const auto& [set, section] : buffRuneSectionData) section->RuneItems.clear();
    const auto& rows = RuneSetDataManager_R39::Instance().GetDatabase();
    for (const Ptr<RuneItem_R39>& rune : allRuneData) {
        const Ptr<RuneSetData> data = rune->data->SetData();
        const std::string set = data ? data->ID : "";
        Ptr<RuneInventorySectionData> section = buffRuneSectionData.Get(set);
        if (!section) {
            section = New<RuneInventorySectionData>();
            section->Set = data;
            // find gives the end of the table when the set is missing or null, so the weight is
            // then the number of rows. In a table of 12 rows the third set weighs 2 and the runes
            // without a set weigh 12, which puts them last.
            section->SetWeight = int(std::ranges::find(rows, data) - rows.begin());
            buffRuneSectionData.Set(set, section);
        }
        section->RuneItems.Add(rune);
    }
    List<Ptr<RuneInventorySectionData>> sections;
    for (const auto& [set, section] : buffRuneSectionData) sections.Add(section);
    StableSort(sections, [](const auto& a, const auto& b) { return a->SetWeight < b->SetWeight; });
    // The refresh walks this map as it stands, so it is emptied and filled again in order of
    // weight. The section objects outlive the clear because the sorted list holds them too.
    buffRuneSectionData.clear();
    for (const Ptr<RuneInventorySectionData>& section : sections) buffRuneSectionData.Set(section->Set ? section->Set->ID : "", section);
}

// The best first, and the newest of equal ones.
static void SortBuffRunes(Runes& runes)
{
    struct Entry {
        // Stars, rarity, level and creation time, compared in that order. The numbers are negated
        // so that an ascending sort puts the highest first: 5 stars become -5 and come before 4
        // stars as -4, whatever the levels are.
        std::tuple<int, int, int, int64_t> key;
        Ptr<RuneItem_R39> rune;
    };
    std::vector<Entry> entries;
    entries.reserve(runes.size());
    for (const Ptr<RuneItem_R39>& rune : runes)
        entries.push_back({{-rune->data->StarLvl(), -int(rune->data->Rarity()), -rune->Level, -rune->CreatedTime}, rune});
    StableSort(entries, [](const Entry& a, const Entry& b) { return a.key < b.key; });
    for (size_t i = 0; i < entries.size(); ++i) runes[i] = entries[i].rune;
}

// Cuts the runes into rows of four and appends them, so ten runes give rows of 4, 4 and 2. No row
// is carried over between calls, which keeps the next section from filling up the last row of this
// one.
void RuneInventoryScreen_R39::AddRows(const Runes& runes, bool isOdd, List<Ptr<ScrollerDataBase>>& rows)
{
    const auto marked = skillRuneInventory && BadgingSystemManager_R48::HasInstance()
                            ? BadgingSystemManager_R48::Instance()->GetRosterSkillRuneListShouldShowBadge()
                            : BadgingSystemManager_R48::Runes();
    Ptr<RuneInventoryRow> row;
    for (const Ptr<RuneItem_R39>& rune : runes) {
        if (!row || row->Runes.size() == RuneInventoryRow::ITEMS_COUNT_PER_ROW) {
            row = New<RuneInventoryRow>();
            row->isOdd = isOdd;
            row->screen = this;
            row->DataPopulateCallback = Bind(this, &RuneInventoryScreen_R39::OnDataPopulateCallback);
            rows.Add(row);
        }
        row->Runes.Add(rune);
        row->skillRuneBadgeState.push_back(marked.Contains(rune));
    }
}

void RuneInventoryScreen_R39::RefreshScrollViewUI(bool refetch, bool keepPosition)
{
    // Both paths below add to this list through CountNew, so it has to start empty or the new
    // runes of the last refresh would be counted again. Without refetch the runes at hand are
    // filtered anew, which is enough after a change of filter or fold.
    listNewWithCurrentFilter = {};
    if (skillRuneInventory) RefreshSkillRuneScrollViewUI(refetch, keepPosition);
    else RefreshBuffRuneScrollViewUI(refetch, keepPosition);
}

void RuneInventoryScreen_R39::CountNew(const Runes& runes)
{
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune->IsNew()) listNewWithCurrentFilter.Add(rune->ID);
}

void RuneInventoryScreen_R39::RefreshBuffRuneScrollViewUI(bool refetch, bool keepPosition)
{
    if (refetch) SetupBuffRuneSectionData();
    currentShowingRuneCount = 0;
    List<Ptr<ScrollerDataBase>> rows;
    bool isOdd = true;
    for (const auto& [set, section] : buffRuneSectionData) {
        Runes runes = FilterRuneItems(section->RuneItems, isActiveInUseFilter, isActiveNewFilter);
        if (runes.empty()) continue;
        // Counted before the fold is looked at: with 3 runes in an open section and 5 in a folded
        // one the count is 8, so folded runes still weigh in for the sell button, and CountNew
        // adds their new ones to the label.
        currentShowingRuneCount += runes.Count();
        CountNew(runes);
        const auto heading = New<RuneInventorySection>();
        heading->ID = set;
        heading->Title = section->Set ? section->Set->Name() : ZQXLocalization::Get("!!RUNE_NO_SET");
        heading->Count = runes.Count();
        heading->IsHide = section->IsHidden;
        heading->setData = section->Set;
        heading->screen = this;
        heading->DataPopulateCallback = Bind(this, &RuneInventoryScreen_R39::OnDataPopulateCallback);
        rows.Add(heading);
        // Flipped just for sections that got a heading, so the skipped ones do not break the
        // alternation. The first one shown gets false, the second true.
        isOdd = !isOdd;
        if (section->IsHidden) continue;
        SortBuffRunes(runes);
        AddRows(runes, isOdd, rows);
    }
    UpdateSellAllButtonStatus();
    ShowRows(rows, keepPosition);
}

void RuneInventoryScreen_R39::RefreshSkillRuneScrollViewUI(bool refetch, bool keepPosition)
{
    if (refetch) listSkillRune = BeltRuneManager_R39::GetBeltRuneManager()->GetRune(RuneType::Skill);
    Runes runes = FilterRuneItems(listSkillRune, isActiveInUseFilter, isActiveNewFilter);
    CountNew(runes);
    StableSort(runes, [](const Ptr<RuneItem_R39>& a, const Ptr<RuneItem_R39>& b) {
        return std::tie(a->data->SlotID, a->ID) < std::tie(b->data->SlotID, b->ID);
    });
    List<Ptr<ScrollerDataBase>> rows;
    AddRows(runes, false, rows);
    ShowRows(rows, keepPosition);
}

void RuneInventoryScreen_R39::ShowRows(const List<Ptr<ScrollerDataBase>>& rows, bool keepPosition)
{
    UpdateToggleFilterButton();
    UpdateNewFilterValue(listNewWithCurrentFilter.Count());
    // Headings are rows too, so a list in which each section is folded does not count as empty.
    Switch(nothingToShow, rows.empty());
    Write(nothingWords, ZQXLocalization::Get("!!RUNE_NOTHING_LISTED"));
    scroller->SetData(rows);
    scroller->Reset(keepPosition);
}

void RuneInventoryScreen_R39::OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const auto heading = cell->GetComponent<RuneInventorySectionScript_R39>()) heading->Populate(As<RuneInventorySection>(row));
    else if (const auto runes = cell->GetComponent<RuneInventoryRowScript_R39>()) runes->Populate(As<RuneInventoryRow>(row));
}

// ---- Filters

void RuneInventoryScreen_R39::UpdateToggleFilterButton()
{
    Switch(inuseMark, isActiveInUseFilter);
    Switch(newMark, isActiveNewFilter);
    Switch(filtersMark, !filterRuneResult.empty());
}

void RuneInventoryScreen_R39::UpdateNewFilterValue(int count)
{
    Write(newLabel, ZQXLocalization::Fill("!!R39_BELT_FILTER_NEW", count > 99 ? "99+" : Grouped(count)));
}

void RuneInventoryScreen_R39::UpdateSellAllButtonStatus()
{
    if (sellButton) sellButton->SetInteractable(!isActiveInUseFilter && currentShowingRuneCount > 0);
}

void RuneInventoryScreen_R39::ToggleInUseFilter()
{
    if (isMultipleSelect) return; // worn ones cannot be sold
    isActiveInUseFilter = !isActiveInUseFilter;
    isActiveNewFilter = false;
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
}

// What is listed as new has been seen with that.
void RuneInventoryScreen_R39::ToggleNewFilter()
{
    isActiveNewFilter = !isActiveNewFilter;
    isActiveInUseFilter = false;
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
    // The marks go after the refresh, since the filter picks runes by IsNew and would find none if
    // they went first. The rows just made stay up; the next refresh with this filter on leaves
    // these runes out.
    if (!isActiveNewFilter || listNewWithCurrentFilter.empty()) return;
    for (const std::string& id : listNewWithCurrentFilter) BeltRuneManager_R39::GetBeltRuneManager()->GetRuneItem(id)->SetIsNew(false);
    BadgingSystemManager_R48::TellRoster();
}

void RuneInventoryScreen_R39::OnClickFilters()
{
    if (filterRuneResult.empty())
        return UIManager::Instance()->QueuePush("frontEnd_medalFilter_r48",
            New<ScreenInfo>(ScreenInfo{{"runeInventoryScreenScript", Ref<RuneInventoryScreen_R39>(this)}}),
            /*showOnTop=*/true);
    runeFilterManagerR48->ClearAll();
    ClearFilters();
}

void RuneInventoryScreen_R39::ClearFilters()
{
    filterRuneResult = {};
    RefreshScrollViewUI(/*refetch=*/true, /*keepPosition=*/true);
}

void RuneInventoryScreen_R39::ApplyRuneFiltersResult(const List<std::string>& ids)
{
    // The slot and both toggles are taken off, so the found runes are not narrowed further by a
    // place or by the new filter. Worn ones still stay out.
    slotIdFilter = "";
    OnSelectSlot("");
    isActiveInUseFilter = isActiveNewFilter = false;
    filterRuneResult = {ids.begin(), ids.end()};
    UnSelectRune();
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/false);
}

// ---- Sections

void RuneInventoryScreen_R39::OnTapCollapseSection(const std::string& set)
{
    const Ptr<RuneInventorySectionData> section = buffRuneSectionData.Get(set);
    if (!section) return;
    section->IsHidden = !section->IsHidden;
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
}

void RuneInventoryScreen_R39::OnToggleCollapseAll()
{
    // One open section is enough to fold them all; they open only when none is open. Sections
    // without a heading at the moment are folded along, as the loop walks the map and not the
    // rows.
    const bool isAnyOpen = std::ranges::any_of(buffRuneSectionData, [](const auto& entry) { return !entry.value->IsHidden; });
    for (const auto& [set, section] : buffRuneSectionData) section->IsHidden = isAnyOpen;
    RefreshScrollViewUI(/*refetch=*/false, /*keepPosition=*/true);
}

// ---- New runes. Those that were scrolled past keep their mark until the player leaves.

bool RuneInventoryScreen_R39::RuneSeenCheck(const Ptr<RuneItem_R39>& rune) const { return !rune->IsNew() || m_RuneSeenLst.Contains(rune); }

void RuneInventoryScreen_R39::SetRuneSeen(const Ptr<RuneItem_R39>& rune)
{
    // Just noted here, with IsNew left as it is, so that the mark does not vanish under the
    // player's eyes while scrolling.
    if (!m_RuneSeenLst.Contains(rune)) m_RuneSeenLst.Add(rune);
}

void RuneInventoryScreen_R39::SetRuneSeen()
{
    for (const Ptr<RuneItem_R39>& rune : std::exchange(m_RuneSeenLst, {})) rune->SetIsNew(false);
}

void RuneInventoryScreen_R39::SeenRuneItem(const Ptr<RuneItem_R39>& rune)
{
    if (!rune->IsNew()) return;
    // The label is brought up to date without a rebuild, so this call alone does not move the
    // tapped rune out of the list under the new filter.
    listNewWithCurrentFilter.Remove(rune->ID);
    rune->SetIsNew(false);
    UpdateNewFilterValue(listNewWithCurrentFilter.Count());
}
