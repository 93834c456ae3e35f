#include "superstars/mentors/MentorCollectionController_R49.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Text.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/MentorRows.h"
#include "superstars/mentors/MentorTitle_R49.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MentorCollectionController_R49)
{
    TEMPLATE("Prefabs/frontEnd_mentor_collection_r49");
    FIELDS(mMultiScroller, statMultiScroller, mentorListGroup, mentorStatsGroup)
    OPTIONAL_FIELDS(noMentorGroup, descriptionText, tabs)
    BUTTONS(OnClickCollection, OnClickStats)
}

void MentorCollectionController_R49::ShowMentorCollection(Callback<> recruited)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_mentor_collection_r49", New<ScreenInfo>(ScreenInfo{{"recruitSSCallback", std::move(recruited)}}), /*showOnTop=*/true);
}

Routine MentorCollectionController_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    recruitSSCallback = info ? info->TryGet<Callback<>>("recruitSSCallback") : nullptr;
    if (tabs) tabs->OnClickTab(0, /*suppressEvent=*/true);
    OnClickTab(0);
    PopulateData(/*keepPosition=*/false);
    GetMentorStatData();
    co_await UIScreen::PushRoutine(info);
}
void MentorCollectionController_R49::OnFocus()
{
    PopulateData(/*keepPosition=*/true);
    PopulateMentorStat();
    UIScreen::OnFocus();
}

void MentorCollectionController_R49::OnClickTab(int index)
{
    Switch(mentorListGroup, index == 0);
    Switch(mentorStatsGroup, index != 0);
    PopulateMentorStat();
    Write(descriptionText, ZQXLocalization::Get(index == 0 ? "!!R49_MENTOR_COLLECTION_DESC" : "!!R49_MENTOR_STAT_DESC"));
}

// ---- The lists

// Sections stay, with those that the player has closed, and the first mentor of each goes on naming it.
void MentorCollectionController_R49::FileInto(Sections& sections) const
{
    for (const Ptr<MentorCollectionSectionData>& section : sections) section->listMentor.clear();
    for (const Ptr<MentorItemData>& mentor : listMentor) {
        int place = sections.FindIndex([&](const auto& section) { return section->ID == mentor->SectionId; });
        if (place < 0) {
            place = sections.Count();
            sections.Add(New<MentorCollectionSectionData>(mentor));
        }
        sections[place]->listMentor.Add(mentor);
    }
    StableSort(sections, MentorSectionComparer());
}

template <class AddMentors>
static List<Ptr<MultiViewScrollerData>> RowsOf(
    const List<Ptr<MentorCollectionSectionData>>& sections, const Callback<Ptr<MentorCollectionSectionData>>& tapped, AddMentors addMentors)
{
    List<Ptr<MultiViewScrollerData>> rows;
    for (const Ptr<MentorCollectionSectionData>& section : sections) {
        if (section->listMentor.empty()) continue;
        const auto heading = New<MentorCollectionSectionRowData>();
        heading->sectionData = section;
        heading->DataPopulateCallback = [tapped](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell) {
            cell->GetComponent<MentorCollectionSectionRow_R49>()->Populate(As<MentorCollectionSectionRowData>(row)->sectionData, tapped);
        };
        rows.Add(heading);
        if (!section->IsHide) addMentors(rows, section->listMentor);
    }
    return rows;
}

void MentorCollectionController_R49::PopulateData(bool keepPosition)
{
    listMentor = TrainerDataManager::Instance().GetAllMentor();
    Switch(noMentorGroup, listMentor.empty());
    if (listMentor.empty()) return;
    StableSort(listMentor, MentorItemComparer{MENTOR_SORT::MENTOR_COLLECTION});
    FileInto(listMentorSection);

    const Callback<> recruited = Bind(this, &MentorCollectionController_R49::RecruitedWrestlerCallback);
    const Callback<const Ref<MentorTitle_R49>&> view = [](const Ref<MentorTitle_R49>& tile) { tile->OnClickViewButton(); };
    const auto addPairs = [&](List<Ptr<MultiViewScrollerData>>& rows, const List<Ptr<MentorItemData>>& mentors) {
        for (const Ptr<MultiViewScrollerData>& row : MentorCollectionRowData::InPairs(mentors, recruited, view)) rows.Add(row);
    };
    mMultiScroller->SetData(RowsOf(listMentorSection, Bind(this, &MentorCollectionController_R49::OnTapCollapseSection), addPairs));
    mMultiScroller->Reset(keepPosition);
}

void MentorCollectionController_R49::PopulateMentorStat()
{
    if (listMentor.empty() || !mentorStatsGroup->IsActive()) return;
    FileInto(listMentorStatSection);
    const Value& stats = TrainerDataManager::Instance().MentorStats;
    const auto addFigures = [&](List<Ptr<MultiViewScrollerData>>& rows, const List<Ptr<MentorItemData>>& mentors) {
        for (const Ptr<MentorItemData>& mentor : mentors) {
            mentor->UpdateMentorStat(stats[mentor->wrestler->Form->GroupID()]);
            const auto row = New<MentorStatRowData_R49>();
            row->Mentor = mentor;
            row->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
                cell->GetComponent<MentorStatTile_R49>()->Populate(*As<MentorStatRowData_R49>(data)->Mentor);
            };
            rows.Add(row);
        }
    };
    statMultiScroller->SetData(
        RowsOf(listMentorStatSection, Bind(this, &MentorCollectionController_R49::OnTapCollapseSection), addFigures));
    statMultiScroller->Reset(/*keepPosition=*/true);
}

void MentorCollectionController_R49::OnTapCollapseSection(const Ptr<MentorCollectionSectionData>& section)
{
    section->IsHide = !section->IsHide;
    if (listMentorSection.Contains(section)) PopulateData(/*keepPosition=*/true);
    else PopulateMentorStat();
}

// ---- News

void MentorCollectionController_R49::GetMentorStatData()
{
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::GetMentorStats(Bind(this, [](MentorCollectionController_R49& self, bool success, const Value&) {
            if (success) self.PopulateMentorStat();
        })));
}

void MentorCollectionController_R49::RecruitedWrestlerCallback()
{
    PopulateData(/*keepPosition=*/true);
    GetMentorStatData();
    if (UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>()) recruitSSCallback();
}
