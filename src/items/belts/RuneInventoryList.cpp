// RuneInventoryScreen_R39: which runes are listed, and how.
#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Button.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneFilterManager_R48.h"
#include "items/belts/RuneInventoryRows.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneSetData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

#include <unordered_set>

using Runes = List<Ptr<RuneItem_R39>>;

// Worn runes are listed only when they are asked for.
Runes RuneInventoryScreen_R39::FilterRuneItems(const Runes& runes) const
{
    const std::unordered_set<std::string> results(filterRuneResult.begin(), filterRuneResult.end());
    Runes passed;
    for (const Ptr<RuneItem_R39>& rune : runes) {
        if (!results.empty() && !results.contains(rune->ID)) continue;
        if (!slotIdFilter.empty() && rune->data->SlotID != slotIdFilter) continue;
        if (rune->IsEquiped() != isActiveInUseFilter) continue;
        if (isActiveNewFilter && !rune->IsNew()) continue;
        passed.Add(rune);
    }
    return passed;
}

// In the order of the table; those without a set come last.
List<RuneInventoryScreen_R39::Section> RuneInventoryScreen_R39::SetupBuffRuneSectionData()
{
    const auto& rows = RuneSetDataManager_R39::Instance().GetDatabase();
    List<Section> sections;
    sections.reserve(rows.size() + 1);
    Map<std::string, int> places;
    for (const Ptr<RuneSetData>& row : rows) {
        places.Set(row->ID, sections.Count());
        sections.Add({row->ID, row, sections.Count(), m_collapsed.Contains(row->ID), {}});
    }
    sections.Add({"", nullptr, sections.Count(), m_collapsed.Contains(""), {}});
    for (const Ptr<RuneItem_R39>& rune : FilterRuneItems(BeltRuneManager_R39::GetBeltRuneManager()->GetRune(RuneType::Buff)))
        sections[size_t(places.Get(rune->data->RuneSetID(), rows.Count()))].RuneItems.Add(rune);
    sections.RemoveIf([](const Section& section) { return section.RuneItems.empty(); });
    return sections;
}

// The best first, and the newest of equal ones.
static void SortBuffRunes(Runes& runes)
{
    struct Entry {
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

void RuneInventoryScreen_R39::AddRows(const Runes& runes, bool isOdd, List<Ptr<ScrollerDataBase>>& rows)
{
    Ptr<RuneInventoryRow> row;
    for (const Ptr<RuneItem_R39>& rune : runes) {
        if (!row || row->Runes.size() == RuneInventoryRow::ITEMS_COUNT_PER_ROW) {
            row = New<RuneInventoryRow>();
            row->isOdd = isOdd;
            row->screen = this;
            row->DataPopulateCallback = Bind(this, &RuneInventoryScreen_R39::PopulateCell);
            rows.Add(row);
        }
        row->Runes.Add(rune);
    }
}

void RuneInventoryScreen_R39::RefreshScrollViewUI(bool keepPosition)
{
    List<Ptr<ScrollerDataBase>> rows;
    m_newCount = currentShowingRuneCount = 0;
    const auto count = [this](const Runes& runes) {
        currentShowingRuneCount += runes.Count();
        for (const Ptr<RuneItem_R39>& rune : runes) m_newCount += rune->IsNew();
    };
    if (skillRuneInventory) {
        Runes runes = FilterRuneItems(BeltRuneManager_R39::GetBeltRuneManager()->GetRune(RuneType::Skill));
        StableSort(runes, [](const Ptr<RuneItem_R39>& a, const Ptr<RuneItem_R39>& b) {
            return std::tie(a->data->SlotID, a->ID) < std::tie(b->data->SlotID, b->ID);
        });
        count(runes);
        AddRows(runes, false, rows);
    } else {
        m_sets = {};
        for (Section& section : SetupBuffRuneSectionData()) {
            count(section.RuneItems);
            const auto heading = New<RuneInventorySection>();
            heading->ID = section.set;
            heading->Title = section.data ? section.data->Name() : ZQXLocalization::Get("!!RUNE_NO_SET");
            heading->Count = section.RuneItems.Count();
            heading->IsHide = section.IsHidden;
            heading->setData = section.data;
            heading->screen = this;
            heading->DataPopulateCallback = Bind(this, &RuneInventoryScreen_R39::PopulateCell);
            rows.Add(heading);
            m_sets.Add(section.set);
            if (section.IsHidden) continue;
            SortBuffRunes(section.RuneItems);
            AddRows(section.RuneItems, m_sets.size() % 2 == 0, rows);
        }
    }
    scroller->SetData(rows);
    scroller->Reset(keepPosition);
    UpdateToggleFilterButton();
}

void RuneInventoryScreen_R39::PopulateCell(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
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
    Write(newLabel, ZQXLocalization::Fill("!!R39_BELT_FILTER_NEW", m_newCount > 99 ? "99+" : std::to_string(m_newCount)));
    if (sellButton) sellButton->SetInteractable(!isActiveInUseFilter && currentShowingRuneCount > 0);
    Switch(nothingToShow, currentShowingRuneCount == 0);
    Write(nothingWords, ZQXLocalization::Get("!!RUNE_NOTHING_LISTED"));
}

void RuneInventoryScreen_R39::ToggleInUseFilter()
{
    if (isMultipleSelect) return; // worn ones cannot be sold
    isActiveInUseFilter = !isActiveInUseFilter;
    isActiveNewFilter = false;
    RefreshScrollViewUI(/*keepPosition=*/true);
}

// What is listed as new has been seen with that.
void RuneInventoryScreen_R39::ToggleNewFilter()
{
    isActiveNewFilter = !isActiveNewFilter;
    isActiveInUseFilter = false;
    RefreshScrollViewUI(/*keepPosition=*/true);
    if (!isActiveNewFilter || m_newCount == 0) return;
    Runes seen;
    for (const Ptr<ScrollerDataBase>& row : scroller->GetData())
        if (const Ptr<RuneInventoryRow> runes = As<RuneInventoryRow>(row)) seen.AddAll(runes->Runes);
    SetRuneSeen(seen);
    if (!BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48::Instance()->UpdateRosterTitleTabBadgeState();
    BadgingSystemManager_R48::Instance()->DispatchRosterBadgeChanged(0);
}

void RuneInventoryScreen_R39::OnClickFilters()
{
    if (filterRuneResult.empty())
        return UIManager::Instance()->QueuePush("frontEnd_medalFilter_r48",
            New<ScreenInfo>(
                ScreenInfo{{"runeInventoryScreenScript", Ref<RuneInventoryScreen_R39>(this)}, {"filter", runeFilterManagerR48}}),
            /*showOnTop=*/true);
    runeFilterManagerR48->ClearAll();
    filterRuneResult = {};
    RefreshScrollViewUI(/*keepPosition=*/true);
}

void RuneInventoryScreen_R39::ApplyRuneFiltersResult(const List<std::string>& ids)
{
    slotIdFilter = "";
    OnSelectSlot("");
    isActiveInUseFilter = isActiveNewFilter = false;
    filterRuneResult = ids;
    UnSelectRune();
    RefreshScrollViewUI(/*keepPosition=*/false);
}

// ---- Sections

void RuneInventoryScreen_R39::OnTapCollapseSection(const std::string& set)
{
    if (!m_collapsed.Remove(set)) m_collapsed.Add(set);
    RefreshScrollViewUI(/*keepPosition=*/true);
}

void RuneInventoryScreen_R39::OnToggleCollapseAll()
{
    const bool isAnyOpen = m_sets.Any([this](const std::string& set) { return !m_collapsed.Contains(set); });
    m_collapsed = isAnyOpen ? m_sets : List<std::string>();
    RefreshScrollViewUI(/*keepPosition=*/false);
}

// ---- New runes

void RuneInventoryScreen_R39::OnFrame()
{
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells()) {
        const Ptr<RuneInventoryRow> row = As<RuneInventoryRow>(cell->GetComponent<ScrollerTileCellView>()->data);
        if (!row) continue;
        for (const Ptr<RuneItem_R39>& rune : row->Runes)
            if (rune->IsNew() && !m_RuneSeenLst.Contains(rune)) m_RuneSeenLst.Add(rune);
    }
}

void RuneInventoryScreen_R39::SetRuneSeen(const Runes& runes)
{
    for (const Ptr<RuneItem_R39>& rune : runes) rune->SetIsNew(false);
}

void RuneInventoryScreen_R39::SeenRuneItem(const Ptr<RuneItem_R39>& rune)
{
    if (!rune->IsNew()) return;
    rune->SetIsNew(false);
    --m_newCount;
    UpdateToggleFilterButton();
}
